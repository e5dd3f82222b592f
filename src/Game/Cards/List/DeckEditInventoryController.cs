using System.Collections;
using Lanelight.Client;
using Lanelight.Protocol;
using static Lanelight.Cards.ConstantValue;
using static Lanelight.Frame.ThumbnailBase;

namespace Lanelight.Cards;

/// <summary>A screen that shows the card list and answers its thumbnails.</summary>
public interface ICardListHost
{
    void onClickThumbnail(CardThumbnail thumbnail);

    void onLongPressThumbnail(CardThumbnail thumbnail);
}

/// <summary>
/// The player's cards in a scrolling grid of recycled thumbnails. A visit is <see cref="InitScroll"/>, a load for each choice of
/// the sort bar, and <c>DestroyScroll</c>.
/// </summary>
public sealed class DeckEditInventoryController : DynamicScrollController<SituationData, CardThumbnail>
{
    /// <summary>An entry for each card, for each card that has duplicates, or for each duplicate.</summary>
    public enum SituationInventoryViewMode { Default, WaitingRoom, WaitingRoomForSkillPractice }

    const float BalloonRoom = 28;

    readonly SceneObject allFilteredMessage = EmptyNote("AllFiltered", "sign_members", "cardList_allFiltered", 560).Hidden();
    SituationInventoryViewMode viewMode;
    SortKey sortIndex;

    public ThumbnailSizeType ThumbnailSize { get; init; }

    /// <summary>Runs whenever a thumbnail takes on an entry.</summary>
    public Action<CardThumbnail, SituationData>? BindEntryCallback { private get; set; }

    /// <summary>
    /// The list around its object's place, with the scroll bar to the right. Thumbnails are 128 wide in size M, 96 in SM.
    /// </summary>
    public static DeckEditInventoryController Template(float width, float height, float cellSpacing = 24,
        ThumbnailSizeType size = ThumbnailSizeType.M)
    {
        var list = DynamicList("CardList", width, height, topSpacing: 4, cellSpacing);
        var cards =
            new DeckEditInventoryController { DynamicScrollView = list, EntryTemplate = CardThumbnail.Template, ThumbnailSize = size };
        return list.Object.Parent!.AddChild(cards.allFilteredMessage).Put(cards);
    }

    /// <summary>For a list that lies on a white plate.</summary>
    public DeckEditInventoryController OnPlate()
    {
        DynamicScrollView.Fades();
        return this;
    }

    /// <summary>Lets the list follow the window's height.</summary>
    public DeckEditInventoryController Growing()
    {
        DynamicScrollView.Grows();
        allFilteredMessage.KeepsBottom();
        return this;
    }

    /// <summary>
    /// Reads the player's cards and makes the thumbnails, one row a frame. Start it on the host, so that it ends with it.
    /// </summary>
    public IEnumerator InitScroll(ICardListHost host, SituationInventoryViewMode viewMode, int cellsPerRow, int visibleRows,
        Action? onFinishInit)
    {
        DestroyScroll();
        (this.viewMode, allFilteredMessage.Active) = (viewMode, false);
        entriesModel.AddRange(Entries(viewMode));
        if (viewMode == SituationInventoryViewMode.WaitingRoomForSkillPractice)
            DynamicScrollView.Container.TopSpacing = BalloonRoom;

        entriesPerRow = cellsPerRow;
        instantiatedEntries = Math.Min(cellsPerRow * (visibleRows + SpareRows), entriesModel.Count + cellsPerRow);
        for (var i = 0; i < instantiatedEntries; i++)
        {
            entriesView.Add(CreateThumbnail(host, $"thumb{i}"));
            if (i % cellsPerRow == 0)
                yield return null;
        }
        initScroll();
        onFinishInit?.Invoke();
    }

    /// <summary>Shows the entries as the sort bar says.</summary>
    public void LoadSituationList(SituationSortManager sortBar, Action? onFinishFilteredDataLoad = null,
        Action? onFinishThumbnailLoad = null) =>
        LoadSituationList(sortBar.GetSortingOrder(), sortBar.GetCheckedRadioButtonIndex(), sortBar.GetShowCheckBoxAttributeList(),
            sortBar.GetShowCheckBoxMasterBandList(), onFinishFilteredDataLoad, onFinishThumbnailLoad);

    /// <summary>Filters, sorts and shows from the top, all within the call. A card that the filter hides loses its selection.</summary>
    public void LoadSituationList(SortingOrder sortingOrder, SortKey sortIndex, IReadOnlyList<SituationAttribute> showAttributeList,
        IReadOnlyList<MasterBand> showBandList, Action? onFinishFilteredDataLoad = null, Action? onFinishThumbnailLoad = null)
    {
        // While the thumbnails are still being made, the load that follows them will bring the new choice.
        if (entriesView.Count < instantiatedEntries)
            return;
        this.sortIndex = sortIndex;
        clear();
        var shown = CardOrder.setupShowData(entriesModel, showAttributeList, showBandList);
        entriesFilteredModel.AddRange(CardOrder.setupSort(shown, sortIndex, sortingOrder));
        allFilteredMessage.Active = shown.Count == 0 && entriesModel.Count > 0;
        onFinishFilteredDataLoad?.Invoke();
        loadEntriesView();
        onFinishThumbnailLoad?.Invoke();
    }

    /// <summary>The shown entries, in their order.</summary>
    public List<SituationData> GetThumbnailList() => [.. entriesFilteredModel];

    public List<SituationData> GetSelectedThumbnailList() => entriesFilteredModel.FindAll(entry => entry.IsSelected);

    public List<CardThumbnail> GetThumbnailViewList() => [.. entriesView];

    public void EnableThumbnailButton() => entriesView.ForEach(thumbnail => thumbnail.EnableButton());

    protected override void bindEntry(CardThumbnail view, SituationData entry)
    {
        var card = entry.UserSituation;
        if (sortIndex <= SortKey.paramVisual)
            view.SetSortValue((int)CardOrder.ValueOf(entry, sortIndex));
        else if (sortIndex == SortKey.skillLevel)
            view.SetSkillLevel(card.skillLevel);
        else
            view.SetLevel(card.level);

        view.Setup(entry, null, null);
        view.LoadThumbnail();
        if (viewMode == SituationInventoryViewMode.WaitingRoom)
            view.SetCount(card.duplicateCount);
        BindEntryCallback?.Invoke(view, entry);
        view.SetCardInfo(card.situationId, card.trainingStatus);
    }

    static IEnumerable<SituationData> Entries(SituationInventoryViewMode viewMode)
    {
        foreach (var owned in UserDataManager.Instance.Situation?.entries?.Values.AsEnumerable() ?? [])
        {
            if (DeckUtility.GetMasterSituationData(owned.situationId) is not { } card)
            {
                Log.Error($"mcs {owned.situationId} is null.");
                continue;
            }
            if (viewMode == SituationInventoryViewMode.Default)
            {
                yield return new(owned, card);
                continue;
            }
            var copies = viewMode == SituationInventoryViewMode.WaitingRoom ? Math.Min(1, owned.duplicateCount) : owned.duplicateCount;
            for (var i = 0; i < copies; i++)
                yield return new(SituationUtility.GetWaitingRoomModeUserSituation(owned), card);
        }
    }

    CardThumbnail CreateThumbnail(ICardListHost host, string name)
    {
        var thumbnail = CreateNewEntryView(name);
        thumbnail.SetThumbnailSize(ThumbnailSize);
        if (viewMode != SituationInventoryViewMode.Default)
        {
            thumbnail.SetupSelectMode();
            thumbnail.IsWaitingRoomMode = true;
            thumbnail.CountValueContainer.Active = viewMode == SituationInventoryViewMode.WaitingRoom;
        }

        var button = thumbnail.Button!;
        button.Calls(() => host.onClickThumbnail(thumbnail));
        button.OnLongPressEventList += () => host.onLongPressThumbnail(thumbnail);
        return thumbnail;
    }
}
