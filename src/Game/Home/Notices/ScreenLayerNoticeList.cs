/*
 * Sorts the server's notices by kind and shows a tab with a scrolling page for each kind.
 * OnInitComponent converts and groups the answer, then builds either the tabs or a note that there
 * is nothing. A press on a cell opens the detail screen with that cell's notice.
 */
using Lanelight.Protocol;

namespace Lanelight.Home;

/// <summary>The titles and first words of the server's notices, with a tab for each kind that has any.</summary>
public sealed class ScreenLayerNoticeList : ScreenLayer, IMenuScreen
{
    const float Width = 1206, Height = 520, CellHeight = 120, Between = 10, TabWidth = 240;

    public static ScreenLayerData Record { get; } = ScreenLayerData.Page(MenuScreenType.NoticeList, Template, "notice_title");

    /// <summary>Set by whoever opens the screen.</summary>
    public NoticeListResponse? ApiResponse { private get; set; }

    SceneObject Pages => Object.Child("Pages")!;

    static SceneObject Template() =>
        Group("NoticeList", PagePlate(), Group("Pages")).Add(new ScreenLayerNoticeList());

    protected override void OnInitComponent()
    {
        ScreenManager.Instance.SetBackButtonEventToDefault();
        // Each showing builds the content anew, so the former content has to go first; the first
        // time there is none.
        Pages.Children.FirstOrDefault()?.DestroyNow();
        // From gives null for an unknown kind, and OfType drops it. Tabs follow the order of the
        // enum, while notices within a kind keep the server's order.
        var kinds = (ApiResponse?.noticeList ?? []).Select(NoticeData.From).OfType<NoticeData>()
            .GroupBy(notice => notice.Type).OrderBy(kind => kind.Key).ToList();
        WidgetUtil.InstantiateTemplate(() => kinds is [] ? EmptyNote("None", "sign_notice", "notice_none") : Tabbed(kinds),
            Pages, "Notices");
    }

    /// <summary>
    /// Needs at least one kind, because the first page is opened at once.
    /// </summary>
    static SceneObject Tabbed(List<IGrouping<NoticeData.NoticeType, NoticeData>> kinds)
    {
        // The left edge stays at -615 however many tabs there are: two are 480 wide, with their
        // middle at 240 - 615 = -375.
        var width = TabWidth * kinds.Count;
        var tabs = Tabs("Tabs", width, [.. kinds.Select(kind => NoticeData.TitleOf(kind.Key))]).At(width / 2 - 615, 237).KeepsTop();
        var pages = kinds.ConvertAll(kind =>
            ScrollArea($"tab_{kind.Key}", Width, Height, [.. kind.Select(NoticeTitleCell)]).Grows().Object.Parent!.At(-10, -68));
        // Tabs and pages are both made from kinds in the same order, so a tab's index is also its
        // page's.
        tabs.OnActiveTab = tab => onClickTab(tab.TabIndex);
        tabs.Init(0);
        // The direct call hides the other pages without relying on Init to raise the event.
        onClickTab(0);
        return Group("Notices", [tabs, .. pages]);

        void onClickTab(int index)
        {
            foreach (var page in pages)
                page.Active = page == pages[index];
        }
    }

    /// <summary>
    /// Rows count from 0 at the top: the first cell lies at (520 - 120) / 2 = 200, the next ones at
    /// 70 and -60.
    /// </summary>
    static SceneObject NoticeTitleCell(NoticeData notice, int row)
    {
        var pressed = Picture("Pressed", "tray_chosen", Width, CellHeight).Hidden();
        return Picture($"TitleCell_{notice.NoticeId}", "tray", Width, CellHeight).Object.AddChildren(
                pressed,
                Picture("Sign", "sign_notice").Object.Sized(0.9f).At(62 - Width / 2, 0),
                Label("Title", Type.Heading.Sized(24), notice.Title).AsWritten().ToTheRight().Within(Width - 210).At(124 - Width / 2, 19),
                Label("Opening", Type.Row.In(Palette.Ink2), notice.Opening).AsWritten().ToTheRight().Within(Width - 210)
                    .At(124 - Width / 2, -19),
                Picture("Arrow", "thin_right").Tinted(Palette.Ink3).At(Width / 2 - 40, 0))
            .Add(new BoxCollider())
            .Put(new VaskUIButton { EnableWidget = pressed, ClickSE = ClickSEType.Decide1 })
            .Calls(() => OnClickTitleCell(notice))
            .At(0, (Height - CellHeight) / 2 - row * (CellHeight + Between));
    }

    static void OnClickTitleCell(NoticeData notice) =>
        ScreenManager.Instance.Open<ScreenLayerNoticeDetail>(screen => screen.CurrentNoticeData = notice);
}
