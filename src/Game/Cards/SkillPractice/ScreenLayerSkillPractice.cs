/*
 * Raises the skill of one owned card with duplicates or tickets, which lie on two tabs.
 * currentPageType decides which of the two sources the experience, the buttons and the result
 * dialog read. Each choice runs through ShowPreview, for which getTotalExp gives the experience of
 * the open page. Opening a page clears the choice on both, and closing the result dialog loads
 * what may have been spent anew before it clears the choice again.
 */
using Lanelight.Protocol;
using Lanelight.Tutorial;
using static Lanelight.Frame.ColorUtility;

namespace Lanelight.Cards;

/// <summary>Raises a card's skill level with duplicates or with tickets. Changing the tab drops the choice.</summary>
public sealed class ScreenLayerSkillPractice()
    : ScreenLayerPracticeBase(new SituationSkillPracticeTicketScrollViewController(), "skillPractice_level", gaugeWidth: 544), IMenuScreen
{
    /// <summary>
    /// The values are tab indices: onClickTab casts TabIndex straight to this type, so their order
    /// must match the order of the titles given to Tabs.
    /// </summary>
    public enum PageType { WaitingRoom, SkillPracticeTicket }

    readonly CardThumbnail cardThumbnail = CardThumbnail.Template().Get<CardThumbnail>()!;
    readonly SkillText skill = SkillText.Template(356);
    readonly TabController tabController = Tabs("Tabs", RightWidth - 48, Word("skillPractice_waitingRoom"), Word("skillPractice_tickets"));
    readonly SkillPracticeWaitingRoomPage waitingRoomController = SkillPracticeWaitingRoomPage.Template();
    readonly SceneObject pageSkillPracticeTicket = Group("TicketPage");
    /// <summary>
    /// Starts as WaitingRoom, the zero of its type, so whatever asks before the first ShowPage
    /// reads the duplicates.
    /// </summary>
    PageType currentPageType;

    public static ScreenLayerData Record { get; } = ScreenLayerData.Page(MenuScreenType.SkillPractice, Template, "skillPractice_title");

    protected override LevelProgress Progress => Growth.Skill;

    protected override int NeedExp => SituationUtility.NeedExpForSkillLevelMax(situationId);

    bool IsInWaitingRoom => currentPageType == PageType.WaitingRoom;

    /// <summary>
    /// Clears the hidden page too, so that no choice is left there to turn up when its tab is
    /// opened.
    /// </summary>
    public override void OnClickResetButton()
    {
        waitingRoomController.ResetSelect();
        ticketScrollViewController.ResetData();
        Refresh();
    }

    /// <summary>
    /// Both pages get the experience still missing to the highest skill level. The buttons needn't
    /// be updated for the duplicates, since those depend on what is listed and not on what is
    /// chosen.
    /// </summary>
    public override void OnClickAutoSelectButton()
    {
        if (IsInWaitingRoom)
            waitingRoomController.SelectCovering(NeedExp);
        else
            ticketScrollViewController.SelectCovering(NeedExp);
        ShowPreview();
    }

    public void OnClickPracticeButton()
    {
        var question = IsInWaitingRoom ? new Phrase(QuestionAboutCards()) : "dialog_situationTrainingPreTraining_message";
        var dialog = Dialogs.Ask("dialog_situationTrainingPreTraining_title", question, onPressPrePracticeDialogOK);
        // The question about cards brings its own colour marks, which the colour of the label is
        // multiplied with. Any colour but white would tint them.
        if (IsInWaitingRoom)
            dialog.SetContentsTextColorWhite();
    }

    protected override void OnInitComponent()
    {
        base.OnInitComponent();
        cardThumbnail.ShowPlain(Owned, ThumbnailBase.ThumbnailSizeType.L);
        tabController.Init((int)PageType.WaitingRoom);
        ReloadTickets();
        // The duplicates arrive over several frames, so ShowPage below can still find the list
        // empty. The callback sets the buttons once the entries are there.
        waitingRoomController.Init(situationId, updateButtonsStatus);
        ShowPage(PageType.WaitingRoom);
        TutorialManager.Instance.ShowSeparateTutorialSlide(SeparateTutorialSlideType.SkillPractice);
    }

    protected override void OnExit()
    {
        base.OnExit();
        waitingRoomController.OnExit();
    }

    /// <summary>The buttons follow the open page instead.</summary>
    protected override void onFinishCreateTickets() { }

    /// <summary>
    /// Must read the same page as onPressPrePracticeDialogOK, since the dialog shows this sum
    /// beside the entries that it sends.
    /// </summary>
    protected override uint getTotalExp() =>
        IsInWaitingRoom ? waitingRoomController.CalcExpFromSelectedThumbnails() : ticketScrollViewController.TotalExp;

    /// <summary>
    /// Compares with the level that the card has now: at skill level 2, a choice that reaches 3
    /// marks the growing part, and one that stays at 2 doesn't.
    /// </summary>
    protected override void ShowEffect(uint afterLevel) =>
        skill.updateSkillDescription(situationId, afterLevel, afterLevel > Owned.skillLevel);

    static SceneObject Template()
    {
        var screen = new ScreenLayerSkillPractice();
        screen.tabController.OnActiveTab = screen.onClickTab;
        screen.waitingRoomController.RegisterCallbackThumbnailClick(screen.onClickWaitingRoomThumbnail);
        // Sorting loads the list anew, so both the preview and the buttons have to follow it.
        screen.waitingRoomController.RegisterCallbackFinishedSorting(screen.Refresh);
        return Group(nameof(ScreenLayerSkillPractice),
            screen.Title.At(Left, 241),
            Group("Card",
                Plate("Plate", LeftWidth, 237),
                screen.cardThumbnail.At(-192, 0),
                screen.skill.At(96, 0)).At(Left, 69),
            Group("Growth",
                Plate("Plate", LeftWidth, 202),
                screen.PreviewTemplate()).At(Left, -166),
            Group("Choice",
                Plate("Plate", RightWidth, 492),
                screen.tabController.At(0, 272),
                screen.waitingRoomController,
                screen.pageSkillPracticeTicket.AddChildren(screen.ticketScrollViewController.Build(460), screen.noTicketsObj))
                .At(Right, -21),
            screen.ButtonsTemplate(screen.OnClickPracticeButton)).Add(screen);
    }

    void onClickTab(TabButton tab) => ShowPage((PageType)tab.TabIndex);

    void ShowPage(PageType page)
    {
        currentPageType = page;
        (waitingRoomController.Contents.Active, pageSkillPracticeTicket.Active) = (IsInWaitingRoom, !IsInWaitingRoom);
        // Comes after currentPageType is set, because the refresh at its end reads the preview and
        // the buttons from the open page.
        OnClickResetButton();
    }

    void onClickWaitingRoomThumbnail(CardThumbnail thumbnail)
    {
        // A chosen card passes even when TakesMore is false, so that a full choice can still be
        // undone; a card not yet chosen needs TakesMore.
        if (thumbnail.IsSelected() || TakesMore)
            thumbnail.Select(isForceSelect: false);
        ShowPreview();
    }

    void Refresh()
    {
        ShowPreview();
        updateButtonsStatus();
    }

    void updateButtonsStatus()
    {
        // Calls the base version by name, since the override in this class is empty. That keeps
        // tickets that finish loading from setting the buttons while the duplicates are open.
        if (IsInWaitingRoom)
            EnableChoiceButtons(waitingRoomController.GetThumbnailList().Count > 0);
        else
            base.onFinishCreateTickets();
    }

    /// <summary>Warns when cards of three stars or more would be spent.</summary>
    string QuestionAboutCards()
    {
        // After an automatic choice the warning can come only from copies of the card itself, as
        // SelectCovering takes other cards up to two stars.
        var question = $"{StringColorTypeDictionary[StringColorType.Black]}{Word("dialog_skillPracticePrePractice_message1")}[-]";
        return waitingRoomController.GetSelectedThumbnailList().Exists(entry => entry.CharacterSituation.rarity > 2)
            ? $"{question}\n\n{StringColorTypeDictionary[StringColorType.Pink]}{Word("dialog_skillPracticePrePractice_message2")}[-]"
            : question;
    }

    /// <summary>
    /// The source that isn't open is passed as null, which the dialog takes as nothing spent.
    /// </summary>
    void onPressPrePracticeDialogOK() => Dialogs.Show<SkillPracticeResultDialog>(onPressDialogButton).Init(situationId, getTotalExp(),
        IsInWaitingRoom ? null : ticketScrollViewController.CellList,
        IsInWaitingRoom ? waitingRoomController.GetSelectedThumbnailList() : null);

    void onPressDialogButton()
    {
        // A practice with tickets spends no duplicates, so their list is only built again when
        // they were the source.
        if (IsInWaitingRoom)
            waitingRoomController.Init(situationId, updateButtonsStatus);
        ReloadTickets();
        OnClickResetButton();
    }
}
