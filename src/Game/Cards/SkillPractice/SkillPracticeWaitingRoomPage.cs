/*
 * Lists the player's duplicates and keeps the choice among them. Init and the sort button load the
 * entries through DeckEditInventory, and a click goes out to the registered callback, whose owner
 * decides whether the thumbnail may be chosen. The choice lives only in IsSelected of the entries,
 * from which the experience is summed anew at each call. Init must have set situationId before the
 * experience or an automatic choice is asked for.
 */
using Lanelight.Protocol;
using static Lanelight.Cards.DeckEditInventoryController;

namespace Lanelight.Cards;

/// <summary>The duplicates that a skill practice can spend, each copy a thumbnail of its own.</summary>
public sealed class SkillPracticeWaitingRoomPage : Component, ICardListHost
{
    const int CellsPerRow = 4, VisibleRows = 4;

    readonly SituationSortManager sortManager = SituationSortManager.Template();
    readonly SceneObject emptyMemberMessage = EmptyNote("Empty", "sign_members", "waitingRoom_empty", 560).At(0, -20);
    Action<CardThumbnail>? onClickWaitingRoomThumbnail;
    Action? onFinishedSortingCallback;
    Routine? loading;
    uint situationId;

    public DeckEditInventoryController DeckEditInventory { get; } = DeckEditInventoryController.Template(616, 404).OnPlate();

    /// <summary>All that the page shows. Its own object stays active, so that a change of tabs doesn't end its loading.</summary>
    public SceneObject Contents => Object.Children[0];

    /// <summary>
    /// Looked up at each call, so that it follows the card's state after a practice. Throws if the
    /// card isn't owned or the master data lacks it.
    /// </summary>
    CardGrowth Target => SituationUtility.Growth(DeckUtility.GetUserSituationData(situationId))!.Value;

    public static SkillPracticeWaitingRoomPage Template()
    {
        var page = new SkillPracticeWaitingRoomPage();
        page.sortManager.RegisterCallbackOnClickSortButton(page.onClickSortButton);
        page.DeckEditInventory.BindEntryCallback = page.onBindEntry;
        return Group("WaitingRoom", Group("Contents",
            Label("Hint", Type.Caption, Word("skillPractice_hint")).ToTheRight().Within(270).At(-308, 206),
            page.sortManager.At(146, 206),
            page.DeckEditInventory.At(-4, -32),
            page.emptyMemberMessage)).Put(page);
    }

    /// <summary>Lists the duplicates anew, over a few frames.</summary>
    public void Init(uint situationId, Action onDataLoadFinish)
    {
        this.situationId = situationId;
        sortManager.Init();
        // Counts over all cards of the player, so the note is right at once and needn't wait for
        // the list.
        emptyMemberMessage.Active = SituationUtility.CountDuplicates() == 0;
        // Ends a loading that still runs from an earlier Init, so that two don't fill the same
        // list.
        loading?.Stop();
        // The entries are requested in the callback of InitScroll, not beside it, and
        // onDataLoadFinish is handed on to that request.
        loading = StartRoutine(DeckEditInventory.InitScroll(this, SituationInventoryViewMode.WaitingRoomForSkillPractice,
            CellsPerRow, VisibleRows, () => DeckEditInventory.LoadSituationList(sortManager, null, onDataLoadFinish)));
    }

    public void OnExit() => DeckEditInventory.DestroyScroll();

    public void RegisterCallbackThumbnailClick(Action<CardThumbnail> callback) => onClickWaitingRoomThumbnail = callback;

    public void RegisterCallbackFinishedSorting(Action callback) => onFinishedSortingCallback = callback;

    public List<SituationData> GetThumbnailList() => DeckEditInventory.GetThumbnailList();

    public List<SituationData> GetSelectedThumbnailList() => DeckEditInventory.GetSelectedThumbnailList();

    public uint CalcExpFromSelectedThumbnails()
    {
        // Read once, as each use of Target looks the card up and builds its growth again.
        var target = Target;
        return (uint)GetSelectedThumbnailList().Sum(entry => target.SkillExpFrom(entry.CharacterSituation));
    }

    public void ResetSelect() => GetSelectedThumbnailList().ForEach(entry => entry.IsSelected = false);

    /// <summary>Replaces the choice: copies of the card itself, then cards of one star, then of two, until the need is covered.</summary>
    public void SelectCovering(long need)
    {
        ResetSelect();
        var (target, entries) = (Target, GetThumbnailList());
        // The sort is stable: within one rarity the cards keep the order that the player sees.
        var cheap = entries.Where(entry => entry.CharacterSituation.rarity <= 2).OrderBy(entry => entry.CharacterSituation.rarity);
        // Union gives the copies of the card first and skips them in the second group, so a copy
        // with one star isn't counted twice.
        foreach (var entry in entries.Where(IsCopyOfTarget).Union(cheap))
        {
            // Tested before each card, so a need of zero chooses none, while the last card may
            // overshoot. With a need of 250 and cards worth 100 each, three are chosen: 150, 50
            // and -50 remain, and the fourth isn't reached.
            if (need <= 0)
                return;
            entry.IsSelected = true;
            need -= target.SkillExpFrom(entry.CharacterSituation);
        }
    }

    public void onClickThumbnail(CardThumbnail thumbnail) => onClickWaitingRoomThumbnail?.Invoke(thumbnail);

    public void onLongPressThumbnail(CardThumbnail thumbnail) { }

    bool IsCopyOfTarget(SituationData entry) => entry.CharacterSituation.situationId == situationId;

    void onBindEntry(CardThumbnail thumbnail, SituationData entry) => thumbnail.SetSameMemberBonusBalloon(IsCopyOfTarget(entry));

    /// <summary>
    /// Ends in the sorting callback, not in the one given to Init, which serves only its own
    /// loading.
    /// </summary>
    void onClickSortButton() => DeckEditInventory.LoadSituationList(sortManager, null, onFinishedSortingCallback);
}
