/*
 * Lets the player choose practice tickets for one card and see what they would do to its level and
 * parameters. The buttons change the selection and then call ShowPreview; the overrides supply the
 * total experience and update the parameter bars. Training is confirmed first, then done by
 * TrainingResultDialog, whose button leads back here to reload the tickets. The card's picture
 * loads separately, with a loading sign in its place until it arrives.
 */
using Lanelight.Content;
using Lanelight.Protocol;
using Lanelight.Tutorial;

namespace Lanelight.Cards;

/// <summary>Raises a card's level with practice tickets.</summary>
public sealed class ScreenLayerSituationTraining()
    : ScreenLayerPracticeBase(new SituationTrainingTicketScrollViewController(), "practice_level", gaugeWidth: 340), IMenuScreen
{
    const float ArtHeight = 451;

    readonly UITextureLoader cardImageTextureLoader =
        Fill("Art", Color.White, LeftWidth - 10, ArtHeight - 10).Object.Put(new UITextureLoader { AdjustTextureSize = false });
    readonly OnCardInfo onCardInfo = OnCardInfo.Template().Get<OnCardInfo>()!;
    readonly SceneObject loadingObject = LoadingLanes("Loading", 1);
    readonly ParameterPreview parameters = ParameterPreview.Template();

    public static ScreenLayerData Record { get; } = ScreenLayerData.Page(MenuScreenType.SituationTraining, Template, "practice_title");

    protected override LevelProgress Progress => Growth.Level;

    protected override int NeedExp => SituationUtility.NeedExpForLevelMax(situationId);

    public override void OnClickResetButton()
    {
        ticketScrollViewController.ResetData();
        ShowPreview();
    }

    public override void OnClickAutoSelectButton()
    {
        // The target is the experience for the card's highest level, not for the next one.
        ticketScrollViewController.SelectCovering(NeedExp);
        ShowPreview();
    }

    public void OnClickTrainingButton() =>
        Dialogs.Ask("dialog_situationTrainingPreTraining_title", "dialog_situationTrainingPreTraining_message",
            onPressPreTrainingDialogOK);

    protected override void OnInitComponent()
    {
        base.OnInitComponent();
        // The tickets come before the preview, because its total is taken from the ticket list.
        ReloadTickets();
        ShowPreview();
        LoadArt();
        TutorialManager.Instance.ShowSeparateTutorialSlide(SeparateTutorialSlideType.Practice);
    }

    protected override void OnExit()
    {
        base.OnExit();
        cardImageTextureLoader.ClearTexture();
    }

    protected override uint getTotalExp() => ticketScrollViewController.TotalExp;

    /// <summary>
    /// The bars compare the owned card as it is now with the level that the selected tickets would
    /// reach.
    /// </summary>
    protected override void ShowEffect(uint afterLevel) => parameters.Show(Owned, afterLevel);

    static SceneObject Template()
    {
        // The instance comes first, since the parts laid out below are its own fields; it is added
        // to the finished group at the end.
        var screen = new ScreenLayerSituationTraining();
        screen.cardImageTextureLoader.ClearTexture();
        return Group(nameof(ScreenLayerSituationTraining),
            Group("Card",
                Picture("Plate", "plate", LeftWidth - 10, ArtHeight - 10),
                screen.cardImageTextureLoader,
                screen.onCardInfo.Object.Sized(LeftWidth / OnCardInfo.Width),
                screen.loadingObject).At(Left, 53),
            screen.Title.At(Left, -229),
            Group("Growth",
                Plate("Plate", RightWidth, 186),
                screen.PreviewTemplate().At(-139, 0),
                Fill("Line", Palette.Line, 2, 146).At(54, 0),
                screen.parameters.At(194, 0)).At(Right, 186),
            Group("Choice",
                Plate("Plate", RightWidth, 344),
                screen.ticketScrollViewController.Build(3 * PracticeTicketCellBase.Height),
                screen.noTicketsObj).At(Right, -95),
            screen.ButtonsTemplate(screen.OnClickTrainingButton)).Add(screen);
    }

    void LoadArt()
    {
        OnCardInfo.Prepare(Card);
        (onCardInfo.Object.Active, loadingObject.Active) = (false, true);
        // The loading sign is switched on before this call: if the picture came at once, doing it
        // afterwards would hide the card again.
        cardImageTextureLoader.Load(AssetBundleNames.GetCharacterResourceSetBundleName(Card.resourceSetName ?? ""),
            AssetBundleNames.GetSituationImageFileName(SituationUtility.ConvertIllustNameToTrainingStatus(Owned.illust)),
            onFinishCharaImageLoad);
    }

    void onFinishCharaImageLoad(ItemElement element)
    {
        // Filled in while still hidden, so that the card doesn't appear with old or blank details.
        onCardInfo.SetInfo(situationId, Owned);
        (onCardInfo.Object.Active, loadingObject.Active) = (true, false);
    }

    /// <summary>
    /// The experience and the tickets are read when the player confirms, not when the question is
    /// opened.
    /// </summary>
    void onPressPreTrainingDialogOK() =>
        Dialogs.Show<TrainingResultDialog>(onPressDialogButton).Init(situationId, getTotalExp(), ticketScrollViewController.CellList);

    /// <summary>
    /// Training uses up tickets, so the list is reloaded before the preview is worked out from it.
    /// The picture isn't requested again.
    /// </summary>
    void onPressDialogButton()
    {
        ReloadTickets();
        ShowPreview();
    }
}
