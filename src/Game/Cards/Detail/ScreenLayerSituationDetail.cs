/*
 * Shows one card on a menu screen and saves the player's choice of picture on leaving. Open hands
 * over the card and the mode; OnInitComponent then forgets any earlier choice and calls
 * setupContents, which fills title, facts, episodes and buttons and loads the picture. Special
 * training comes back to setupContents through a callback, which switches the loaded picture
 * instead of loading it again. The handlers share UserSituation, and illustStatus carries the
 * choice until OnExiting lets KeepChoice send it.
 */
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Protocol;
using Lanelight.Story;
using Lanelight.Tutorial;
using static Lanelight.Client.APICoreParam;
using static Lanelight.Protocol.SituationSpecialTrainingResourceStatus;

namespace Lanelight.Cards;

/// <summary>Only in the default mode can the card be trained and its episodes be read.</summary>
public enum SituationDetailViewMode { Default, WaitingRoom, ItemInfo, OthersProfile }

/// <summary>One card in full: its picture, its values, its skill and episodes, and the ways to train it.</summary>
public sealed class ScreenLayerSituationDetail : ScreenLayer, IMenuScreen
{
    const float ColumnX = 389;

    readonly SituationCard picture = SituationCard.Template();
    readonly SpecialTrainingManager specialTrainingManager = new();
    readonly CardTitle cardTitle = CardTitle.Template().At(ColumnX, 237).Get<CardTitle>()!;
    readonly CardFacts facts = CardFacts.Template().At(ColumnX, 7);
    readonly SituationEpisodeController situationEpisodeController = SituationEpisodeController.Template(CardFacts.Width).At(ColumnX, -223);
    readonly VaskUIButton changeImageButton =
        Button("ChangeImageButton", Look.Quiet, Word("cardDetail_otherPicture"), 210, SmallButtonHeight);
    /// <summary>
    /// This button and the next share one place; setupAnyTrainingButton keeps just one of them
    /// active.
    /// </summary>
    readonly VaskUIButton trainingButton = Button("TrainingButton", Look.Primary, Word("cardDetail_train"), CardFacts.Width, 66);
    readonly VaskUIButton specialTrainingButton =
        Button("SpecialTrainingButton", Look.Gold, Word("cardDetail_special"), CardFacts.Width, 66);

    /// <summary>None until the player switches the picture.</summary>
    string? illustStatus;

    public static ScreenLayerData Record { get; } =
        ScreenLayerData.Page(MenuScreenType.SituationDetail, Template, "header_title_cardDetail");

    /// <summary>An owned card, another player's, or a placeholder from <see cref="SituationUtility"/>.</summary>
    public UserSituation? UserSituation { get; set; }

    public SituationDetailViewMode ViewMode { get; set; }

    /// <summary>Pushes the screen with a card.</summary>
    public static void Open(UserSituation card, SituationDetailViewMode viewMode = SituationDetailViewMode.Default) =>
        ScreenManager.Instance.Open<ScreenLayerSituationDetail>(screen => (screen.UserSituation, screen.ViewMode) = (card, viewMode));

    static SceneObject Template()
    {
        var screen = new ScreenLayerSituationDetail();
        // When the controller reports a raised card, only the facts are redrawn; the picture and
        // the training buttons stay as they are.
        screen.situationEpisodeController.OnCardRaised = screen.ShowFacts;
        return Group("SituationDetail", Group("Contents",
            screen.cardTitle,
            screen.facts,
            screen.situationEpisodeController,
            screen.trainingButton.Calls(screen.OnClickTrainingButton).At(ColumnX, -316),
            screen.specialTrainingButton.Calls(screen.OnClickSpecialTrainingButton).At(ColumnX, -316),
            RoundButton("ExpandButton", "thin_grow").Calls(screen.picture.OnClickSituationExpandButton).At(-621, -330),
            screen.changeImageButton.Calls(screen.OnClickChangeImageButton).At(-478, -328),
            screen.picture)).Add(screen.specialTrainingManager).Add(screen);
    }

    /// <summary>
    /// Flips between the two pictures. It serves the player's click and also the end of a special
    /// training, so both leave a choice to be saved.
    /// </summary>
    public void OnClickChangeImageButton()
    {
        picture.Show(picture.Illust == normal ? after_training : normal);
        // Read after Show, when Illust names the new picture. It is kept as text because it is
        // compared with the card's illust and goes into the request's path.
        illustStatus = picture.Illust.ToString();
    }

    public void OnClickTrainingButton() => ScreenLayerPracticeBase.Open<ScreenLayerSituationTraining>(UserSituation!.situationId);

    public void OnClickSpecialTrainingButton()
    {
        // Setup has to come before the click is passed on, as it hands over the card, the
        // picture's two texture loaders and what to do after the training.
        specialTrainingManager.Setup(UserSituation!, picture.NormalTextureLoader, picture.AfterTrainingTextureLoader,
            () => setupContents(isAfterSpecialTraining: true));
        specialTrainingManager.OnClickSpecialTrainingButton();
    }

    protected override void OnBoot()
    {
        ScreenManager.Instance.ShowCoverBg("normalBG");
        screenBootDone();
    }

    protected override void OnInitComponent()
    {
        // The picture is not to queue behind the thumbnails of a list that has left.
        SpotAssetManager.Instance.AbortAll();
        TutorialManager.Instance.ShowSeparateTutorialSlide(SeparateTutorialSlideType.SituationDetail);
        ScreenManager.Instance.SetBackButtonEventToDefault();
        // A choice left from an earlier visit would otherwise be saved for the card shown now.
        illustStatus = null;
        setupContents(isAfterSpecialTraining: false);
    }

    protected override void OnExiting() => KeepChoice();

    /// <summary>
    /// Sends the chosen picture if there is something to save.
    /// </summary>
    protected internal override void KeepChoice()
    {
        // Another player's card is not ours to change, and null means that the picture was never
        // switched. Switching twice leads back to the saved picture, so that sends nothing either.
        // The null test also has to stand before UserSituation is read, which may be missing if no
        // card was shown.
        if (ViewMode == SituationDetailViewMode.OthersProfile || illustStatus == null || illustStatus == UserSituation!.illust)
            return;
        VaskAPIExecutor.Instance.Execute(new PutUserSituationIllustAPI(UserSituation, illustStatus),
            afterInterruptionType: AfterInterruptionType.Restart);
    }

    protected override void OnExit() => picture.Clear();

    /// <summary>
    /// Fills the whole screen from UserSituation, at entry and again after special training.
    /// </summary>
    void setupContents(bool isAfterSpecialTraining)
    {
        // Training and episodes replace the table of cards, and lead back here.
        if (ViewMode == SituationDetailViewMode.Default)
            UserSituation = DeckUtility.GetUserSituationData(UserSituation?.situationId ?? 0) ?? UserSituation;
        // Leaves before any widget is touched when there is no card or the master table doesn't
        // know it.
        if (UserSituation is not { } owned || DeckUtility.GetMasterSituationData(owned.situationId) is not { } card)
        {
            Log.Error($"The card detail can't show the card {UserSituation?.situationId}");
            return;
        }

        setupAnyTrainingButton(owned, card);
        ShowFacts();
        situationEpisodeController.Setup(owned);
        if (ViewMode != SituationDetailViewMode.Default)
            situationEpisodeController.DisableButtons();
        cardTitle.Setup(MasterDataManager.Instance.GetMasterCharacterInfo(card.characterId)!, card);

        // At entry the button waits for the callback of Load, so the player can't switch to a
        // picture that isn't there yet. After special training both are already loaded.
        changeImageButton.Enabled = isAfterSpecialTraining;
        if (!isAfterSpecialTraining)
        {
            picture.Load(owned, card, () => changeImageButton.Enabled = true);
            return;
        }
        // The stars depend on the training status, which has just changed, so the overlay is drawn
        // anew before the picture switches.
        picture.OnCardInfo.SetInfo(card.situationId, owned);
        OnClickChangeImageButton();
    }

    /// <summary>
    /// Another player's card shows the plain values of its level, because the additions counted
    /// here are those of this player.
    /// </summary>
    void ShowFacts() => facts.Show(UserSituation!, withAdditions: ViewMode != SituationDetailViewMode.OthersProfile);

    void setupAnyTrainingButton(UserSituation owned, MasterCharacterSituation card)
    {
        var isOwn = ViewMode == SituationDetailViewMode.Default;
        // At level 50 of 50 the special training takes the place of the normal one; at 49 it
        // doesn't. In the other modes the normal button stays visible but disabled.
        var offersSpecial = isOwn && owned.level >= SituationUtility.GetLevelLimit(owned);
        (trainingButton.Object.Active, trainingButton.Enabled) = (!offersSpecial, isOwn);
        specialTrainingButton.Object.Active = offersSpecial;
        // A card at its limit that is already trained, or that has no training data, keeps the
        // golden button in view but disabled.
        specialTrainingButton.Enabled = !SituationUtility.IsTrained(owned) && card.training != null;
    }
}

/// <summary>Saves which of a card's two pictures stands for it.</summary>
public sealed class PutUserSituationIllustAPI(UserSituation userSituation, string illustState)
    : APICaller<EmptyRequest, UserSituation>(Method.PUT, new())
{
    /// <summary>
    /// The card and the picture's name travel in the path, and so the request body is empty.
    /// </summary>
    protected override string Path => $"user/{PlayerId}/situation/{userSituation.situationId}/illust/{illustState}";

    /// <summary>
    /// Puts the card from the answer into the player's local data, so that it carries the new
    /// choice without another download.
    /// </summary>
    protected override void Store(UserSituation answer) => UserDataManager.Instance.UpdateUserSituation(answer);
}
