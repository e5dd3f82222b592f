/*
 * Lists the player's materials and practice tickets as tiles, with a third tab that holds just a
 * note. Template gives the first two pages their loaders, and OnInitComponent builds those pages
 * and shows the chosen one. Both loaders pass their entries as pairs of id and quantity to Fill,
 * which does the work for either page. The index of the chosen tab is the state that the tabs and
 * the pages share.
 */
using System.Collections;
using Lanelight.Client;
using static Lanelight.Protocol.GameDefine;

namespace Lanelight.Cards;

/// <summary>What the player holds besides cards, on three tabs. It opens on the tab that was chosen last.</summary>
public sealed class ScreenLayerInventory : ScreenLayer, IMenuScreen
{
    const int Columns = 3;
    /// <summary>
    /// A cell is 404 by 154, and the tile in it 394 by 144, which leaves gaps of 10.
    /// </summary>
    const float PageWidth = 1212, PageHeight = 530, CellWidth = PageWidth / Columns, CellHeight = InventoryCell.Height + 10;

    readonly TabController tabController =
        Tabs("Tabs", 1212, Word("inventory_materials"), Word("inventory_tickets"), Word("inventory_eventItems")).At(0, 237).KeepsTop();

    readonly GridScrollPage materialPage = Page("Materials", "inventory_empty");
    readonly GridScrollPage ticketPage = Page("Tickets", "inventory_empty");
    readonly GridScrollPage eventPage = Page("EventItems", "inventory_eventItemsElsewhere");
    int selectedTabIndex;

    public static ScreenLayerData Record { get; } = ScreenLayerData.Page(MenuScreenType.Inventory, Template, "header_title_inventory");

    static SceneObject Template()
    {
        var screen = new ScreenLayerInventory();
        screen.tabController.OnActiveTab = screen.onClickTab;
        screen.materialPage.Initialize(screen, screen.onLoadCellsMaterial);
        // The event page gets no loader and is never built, so it has no tiles.
        screen.ticketPage.Initialize(screen, screen.onLoadCellsPracticeTicket);
        return Group("Inventory",
            PagePlate(),
            screen.tabController,
            Group("Pages", screen.materialPage, screen.ticketPage, screen.eventPage).At(0, -71)).Add(screen);
    }

    protected override void OnInitComponent()
    {
        ScreenManager.Instance.SetBackButtonEventToDefault();
        tabController.Init(selectedTabIndex);
        materialPage.Build();
        ticketPage.Build();
        changePage();
    }

    static GridScrollPage Page(string name, Phrase whenEmpty)
    {
        // The grid's place is the centre of its first cell, at the top left: (404 - 1212) / 2 =
        // -404 across and (530 - 154) / 2 = 188 up.
        var grid = Group("Grid").At((CellWidth - PageWidth) / 2, (PageHeight - CellHeight) / 2)
            .Put(new Grid { CellWidth = CellWidth, CellHeight = CellHeight, CellsPerLine = Columns });
        var view = ScrollArea(name, PageWidth, PageHeight, grid).Grows();
        return view.Object.Parent!.AddChild(EmptyNote("Empty", "icon_inventory", whenEmpty).KeepsBottom())
            .Put(new GridScrollPage { Grid = grid, ScrollView = view });
    }

    static IEnumerator Fill(GridScrollPage page, ResourceType type, string prefix, IEnumerable<(uint Id, uint Quantity)>? held)
    {
        var grid = page.Grid.Object;
        // The old tiles must be gone at once, or they would be laid out and counted with the new
        // ones below.
        grid.DestroyChildrenNow();
        // A list that isn't there counts as empty, and things used up, with quantity 0, get no
        // tile.
        foreach (var (id, quantity) in held?.Where(thing => thing.Quantity > 0) ?? [])
        {
            var cell = WidgetUtil.InstantiateTemplate(InventoryCell.Template, grid, prefix + id);
            cell.Add(new DragToScroll { View = page.ScrollView }).Get<InventoryCell>()!.Setup(type, id, quantity);
        }
        page.Grid.Reposition();
        page.Object.Child("Empty")!.Active = grid.Children.Count == 0;
        // This makes the method an iterator, as the loaders must return one. It never pauses, so
        // the page fills in a single step.
        yield break;
    }

    IEnumerator onLoadCellsMaterial(Grid grid) => Fill(materialPage, ResourceType.item, "material",
        UserDataManager.Instance.ItemList?.entries?.Select(item => (item.itemId, item.quantity)));

    IEnumerator onLoadCellsPracticeTicket(Grid grid) => Fill(ticketPage, ResourceType.practice_ticket, "practiceTicket",
        UserDataManager.Instance.PracticeTickets?.entries?.Select(ticket => (ticket.practiceTicketId, ticket.quantity)));

    void onClickTab(TabButton tab)
    {
        selectedTabIndex = tab.TabIndex;
        changePage();
    }

    void changePage()
    {
        // The order of the pages must match the order of the words given to the tabs, since only
        // the index links them.
        foreach (var (i, page) in new[] { materialPage, ticketPage, eventPage }.Index())
            page.Object.Active = i == selectedTabIndex;
    }
}
