/*
 * Answers the editor's buttons with requests for the selected deck, and redraws values, bonds and
 * glows from the player's data. Of the overrides, onInitCallback wires the recommendation, and the
 * two setup callbacks both lead to ShowValues, with null for an empty slot. The owner registers
 * callbacks to hear of a deletion or a recommendation. Making a deck the main one takes two calls,
 * the choice and then a fetch of the player's data, and enableMainDeckButton blocks further
 * presses meanwhile.
 */
using Lanelight.Client;
using Lanelight.Protocol;
using static Lanelight.Client.APICoreParam;
using static Lanelight.Protocol.GameDefine;

namespace Lanelight.Cards;

/// <summary>The deck viewer of the editor: the deck's values and bonds, and the buttons that rename, delete, fill and choose it.</summary>
public sealed partial class DeckEditViewer : DeckViewerBase
{
    Action? onFinishDeleteDeckCallback;
    Action<UserDeck, UserDeck>? onFinishRecommendDeckForEditCallback;
    Action<UserDeck>? onFinishRecommendDeckForCreateCallback;

    /// <summary>False from the press on the button until the player has heard how it went.</summary>
    bool enableMainDeckButton = true;

    public void RegisterOnFinishDeleteDeckCallback(Action callback) => onFinishDeleteDeckCallback = callback;

    /// <param name="onEdited">Gets the deck before and after a recommendation.</param>
    /// <param name="onCreated">Gets the deck that a recommendation made in an empty slot.</param>
    public void RegisterOnFinishRecommendEditCallback(Action<UserDeck, UserDeck> onEdited, Action<UserDeck> onCreated) =>
        (onFinishRecommendDeckForEditCallback, onFinishRecommendDeckForCreateCallback) = (onEdited, onCreated);

    public void OnClickMainDeckSetting()
    {
        // Checked before the flag is touched, so an incomplete deck is explained and leaves the
        // button usable.
        if (!DeckUtility.IsComplete(SelectedDeck))
        {
            Dialogs.Tell("word_error", "dialog_deckEditNotEnoughMemberError_message");
            return;
        }
        if (!enableMainDeckButton)
            return;
        enableMainDeckButton = false;
        var player = UserDataManager.Instance.RegistrationInfo;
        // The name and the tutorial status go along as they are; only mainDeck carries something
        // new.
        var choice =
            new UserPutRequest { userName = player?.userName, mainDeck = SelectedDeckId, tutorialStatus = player?.tutorialStatus };
        new PutUserAPI(choice).Send(_ => OnMainDeckAccepted(), AfterErrorDetectionType.Ok, AfterInterruptionType.Restart);
    }

    public void OnClickDeleteDeckButton() => Dialogs.Ask("dialog_deckEditDeleteDeck_title", "dialog_deckEditDeleteDeck_message", () =>
        VaskAPIExecutor.Instance.Execute(new DeleteUserDeckAPI(SelectedDeckId), OnDeleted, null,
            AfterErrorDetectionType.Ok, AfterInterruptionType.Restart));

    public void OnClickDeckNameEdit() => Dialogs.Show<DeckNameEditDialog>().Init(SelectedDeckId, DeckName, onSucceedUpdateDeckName);

    /// <summary>Fills the selected deck with the player's strongest cards, those of a band first; 0 prefers none.</summary>
    public void onClickDeckRecommendButton(int bandId)
    {
        if (DeckRecommendation.For((uint)bandId) is not { } request)
            return;
        // Read before saving, because SelectedDeck gives the new deck afterwards. Null means that
        // the slot was empty, which decides between the two callbacks below.
        var before = SelectedDeck;
        request.deckName = DeckName;
        new EditUserDeckAPI(request, SelectedDeckId).Save(() =>
        {
            var after = SelectedDeck!;
            SetDeckInfo(after);
            LoadStoryEventPointBanner();
            if (before == null)
                onFinishRecommendDeckForCreateCallback?.Invoke(after);
            else
                onFinishRecommendDeckForEditCallback?.Invoke(before, after);
        });
    }

    /// <summary>
    /// The effects are added before the banner loads, as that call already stops and starts glows
    /// on these thumbnails.
    /// </summary>
    protected override void onInitCallback()
    {
        DeckRecommendManager.RegisterCallbackOnClickDeckRecommendButton(onClickDeckRecommendButton);
        foreach (var thumbnail in MemberThumbnailController.MemberThumbnailArray)
            thumbnail.AddStoryEventEffect();
        LoadStoryEventPointBanner();
    }

    protected override void onSetupDeckInfoCallback(UserDeck currentDeck) => ShowValues(currentDeck);

    protected override void onSetupNotExistDeckInfoCallback() => ShowValues(null);

    void ShowValues(UserDeck? deck)
    {
        var cards = DeckUtility.OwnedCardsOf(deck);
        // The null test comes first, so an empty slot is not taken for the main deck, and deckId
        // is read only from a deck that exists.
        var isMain = deck != null && deck.deckId == DeckUtility.GetMainUserDeck()?.deckId;
        MainDeckSettingButton.Enabled = cards.Count == DeckMemberMaxCount;
        (MainDeckSettingButton.Look, MainDeckSettingButton.Label!.Text) =
            isMain ? (Look.Quiet, Word("deck_isMain")) : (Look.Primary, Word("deck_makeMain"));
        // Off for a slot without owned cards and for the main deck, so another deck has to become
        // the main one before this one can go.
        DeckDeleteButton.Enabled = cards.Count > 0 && !isMain;
        BondsInfo.SetupBondsLabel(deck);
        BondsInfo.UpdateMoreInfoButtonState();

        long Sum(SituationParameter kind) => cards.Sum(card => SituationUtility.GetParameter(card, kind));
        long[] sums = [Sum(SituationParameter.Performance), Sum(SituationParameter.Technique), Sum(SituationParameter.Visual)];
        var total = sums[0] + sums[1] + sums[2];
        (DeckLifeLabel.Text, DeckParameterTotalLabel.Text) = (Life, $"{total:N0}");
        // With sums of 40,000, 30,000 and 30,000 the total is 100,000, and the bars stand at 1,
        // 0.75 and 0.75. Math.Min caps a larger share, and Math.Max avoids a division by zero when
        // there are no cards.
        for (var i = 0; i < sums.Length; i++)
        {
            Parameters[i].Value.Text = $"{sums[i]:N0}";
            // The bars compare the three with each other: a full one is two fifths of the total.
            Parameters[i].Bar.Play(Math.Min(1, 2.5f * sums[i] / Math.Max(1, total)), delay: 0, duration: 0.25f);
        }
    }

    /// <summary>The choice holds from here on, even if the player's tables can't be fetched: the next play must use this deck.</summary>
    void OnMainDeckAccepted()
    {
        UserDataManager.Instance.UserInfo?.mainDeck = SelectedDeckId;
        VaskAPIExecutor.Instance.Execute(new SuiteUserAPI(), OnMainDeckFetched);
    }

    void OnMainDeckFetched(APICore<SuiteUserGetRequest, SuiteUserGetResponse> request)
    {
        // Redrawn before the check, since OnMainDeckAccepted has already stored the choice and the
        // page has to show it even when the fetch failed. The button is freed at once on failure,
        // otherwise by the dialog's callback.
        DeckSelector.SetupDeckSelectUI();
        SetDeckInfo(SelectedDeck);
        LoadStoryEventPointBanner();
        if (!request.Succeeded())
        {
            enableMainDeckButton = true;
            Log.Error("get user data error.");
            return;
        }
        Dialogs.Tell("dialog_deckEditMainBandSelected_title", Phrase.Of("dialog_deckEditMainBandSelected_message", DeckName),
            () => enableMainDeckButton = true).ContentsText!.AsWritten();
    }

    void OnDeleted(APICore<EmptyRequest, SuiteUserGetResponse> request)
    {
        // On failure nothing is redrawn, and the deck stays on the page. On success the slot is
        // shown as empty before the owner's callback runs, so the callback finds the page already
        // updated.
        if (!request.Succeeded())
        {
            Dialogs.Tell("word_error", "dialog_deckEditDeleteDeckError_message");
            return;
        }
        Dialogs.Tell("dialog_deckEditDeleteDeckDone_title", "dialog_deckEditDeleteDeckDone_message");
        SetupNotExistDeckInfo();
        onFinishDeleteDeckCallback?.Invoke();
    }

    void onSucceedUpdateDeckName() => DeckNameLabel.Text = SelectedDeck?.deckName ?? DeckName;
}
