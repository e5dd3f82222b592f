using Lanelight.Client;
using Lanelight.Protocol;

namespace Lanelight.Cards;

/// <summary>
/// What the training and the skill practice share: the ticket list, the preview of the level that the choice reaches, and the
/// three buttons.
/// </summary>
public abstract class ScreenLayerPracticeBase(
    SituationPracticeTicketScrollViewControllerBase ticketList, Phrase levelCaption, float gaugeWidth) : ScreenLayer
{
    /// <summary>The middles and widths of the screen's two columns.</summary>
    protected const float Left = -343, LeftWidth = 600, Right = 308, RightWidth = 670;

    readonly LevelChange level = LevelChange.Template(levelCaption);
    readonly ExpMeter meter = ExpMeter.Template(gaugeWidth);

    /// <summary>The part of the gauge that the card has already; the paler rest is the preview.</summary>
    readonly Sprite heldExpBar = Picture("Held", "gauge_pink", gaugeWidth, ExpMeter.Height);
    readonly VaskUIButton decideButton = Button("DecideButton", Look.Primary, Word("practice_start"), 298);
    readonly VaskUIButton autoButton = Button("AutoButton", Look.Second, Word("practice_auto"), 170);
    readonly VaskUIButton resetButton = Button("ResetButton", Look.Quiet, Word("practice_reset"), 170);

    public uint situationId { get; set; }

    public MenuScreenType PrevScreenType { get; set; }

    /// <summary>Whether more experience would still count.</summary>
    public bool TakesMore => !CheckAfterLevelMax() && !CheckCurrentLevelMax();

    protected SituationPracticeTicketScrollViewControllerBase ticketScrollViewController => ticketList;

    protected CardTitle Title { get; } = CardTitle.Template().Get<CardTitle>()!;

    protected SceneObject noTicketsObj { get; } = EmptyNote("NoTickets", "sign_story", "practice_noTickets", 560);

    /// <summary>The card as it is stored now.</summary>
    protected UserSituation Owned =>
        DeckUtility.GetUserSituationData(situationId) ?? throw new InvalidOperationException($"The player has no card {situationId}");

    protected MasterCharacterSituation Card => DeckUtility.GetMasterSituationData(situationId)!;

    protected CardGrowth Growth => SituationUtility.Growth(Owned)!.Value;

    /// <summary>The level that this screen raises, as it is stored now.</summary>
    protected abstract LevelProgress Progress { get; }

    /// <summary>The experience from there to the limit.</summary>
    protected abstract int NeedExp { get; }

    /// <summary>Pushes one of the two screens with a card.</summary>
    public static void Open<T>(uint situationId) where T : ScreenLayerPracticeBase, IMenuScreen
    {
        var opener = ScreenManager.Instance.CurrentScreenType;
        ScreenManager.Instance.Open<T>(screen =>
        {
            screen.Init(situationId);
            screen.PrevScreenType = opener;
        });
    }

    public void Init(uint situationId) => this.situationId = situationId;

    /// <summary>Whether the choice raises the level to its limit.</summary>
    public bool CheckAfterLevelMax() => !Progress.IsAtLimit && Progress.Plus(getTotalExp()).IsAtLimit;

    public bool CheckCurrentLevelMax() => Progress.IsAtLimit;

    /// <summary>The count of one kind with which the choice reaches the limit, as far as it is held; never fewer than now.</summary>
    public uint CalcSelectMaxTicketCount(uint itemId) =>
        NeedExp > 0 && ticketList.CellList.LastOrDefault(row => row.PracticeTicketId == itemId) is { } cell
            ? Math.Min(cell.TicketCount, cell.SelectedCount + TicketChoice.CountFor(NeedExp - ticketList.TotalExp, cell.ExpValue))
            : 0;

    public abstract void OnClickResetButton();

    public abstract void OnClickAutoSelectButton();

    /// <summary>The experience of the present choice.</summary>
    protected abstract uint getTotalExp();

    /// <summary>Shows what else the level would bring.</summary>
    protected abstract void ShowEffect(uint afterLevel);

    protected override void OnBoot()
    {
        base.OnBoot();
        ScreenManager.Instance.ShowCoverBg("normalBG");
    }

    protected override void OnInitComponent()
    {
        ScreenManager.Instance.SetBackButtonEventToDefault();
        ticketList.RegisterCallbackChangeItemSelectedCount(ShowPreview);
        Title.SetSize(CardTitle.size_normal with { X = LeftWidth });
        Title.Setup(MasterDataManager.Instance.GetMasterCharacterInfo(Card.characterId)!, Card);
    }

    protected override void OnExit() => ticketList.ResetData();

    protected virtual void onFinishCreateTickets()
    {
        noTicketsObj.Active = ticketList.CellList.Count == 0;
        EnableChoiceButtons(ticketList.CellList.Count > 0);
    }

    /// <summary>Shows the tickets that are held now, none of them chosen.</summary>
    protected void ReloadTickets()
    {
        ticketList.Init(onFinishCreateTickets, this);
        ticketList.ResetData();
    }

    protected void EnableChoiceButtons(bool hasChoice) => autoButton.Enabled = resetButton.Enabled = hasChoice;

    protected void ShowPreview()
    {
        var (now, totalExp) = (Progress, getTotalExp());
        var after = now.Plus(totalExp);
        updateExpLabel(totalExp);
        level.Show(now, after.Level);
        meter.Show(after);
        heldExpBar.FillAmount = after.IsAtLimit ? 1 : after.Level > now.Level ? 0 : (float)now.Exp / now.ExpOfLevel;
        updateDecideButtonState(totalExp);
        ShowEffect(after.Level);
    }

    /// <summary>The levels over the gauge, around the group's place.</summary>
    protected SceneObject PreviewTemplate()
    {
        (meter.ExpGauge.GaugeSprite.Alpha, heldExpBar.Fill) = (0.45f, FillDirection.Horizontal);
        meter.ExpGauge.Object.AddChild(heldExpBar);
        return Group("Preview", level.At(-gaugeWidth / 2, 18), meter.At(0, -36));
    }

    protected SceneObject ButtonsTemplate(Action decide) => Row(
        resetButton.Calls(OnClickResetButton),
        autoButton.Calls(OnClickAutoSelectButton),
        decideButton.Calls(decide)).At(Right, -314);

    void updateExpLabel(uint exp) => meter.GainedLabel.Text = $"{exp:N0}";

    void updateDecideButtonState(uint totalExp) => decideButton.Enabled = totalExp > 0 && !CheckCurrentLevelMax();
}
