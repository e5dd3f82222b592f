/*
 * Connects a card's two episode cells with the dialogs and requests behind them. Setup finds the
 * card's episodes and fills the cells; a press goes through Choose, which opens the unlock dialog
 * for a locked episode and the play dialog for an open one. A successful unlock leads straight on
 * to the play dialog. After a first reading OnPlayed refreshes the marks, announces the gains and
 * rewards, and finally tells the host through OnCardRaised.
 */
using Lanelight.Cards;
using Lanelight.Client;
using Lanelight.Protocol;
using static Lanelight.Client.APICoreParam;
using static Lanelight.Protocol.GameDefine;

namespace Lanelight.Story;

/// <summary>
/// The panel with a card's two episodes; it unlocks them, plays them and tells what a first reading has brought. A screen
/// puts <see cref="Template"/> into its own and calls <see cref="Setup"/> at each of its set-ups.
/// </summary>
public sealed class SituationEpisodeController : Component
{
    /// <summary>
    /// Compared with the HTTP status of a failed unlock to choose its error message.
    /// </summary>
    const int UNLOCK_EPISODE_ERROR_NOT_ENOUGH = 409;
    const float CellGap = 8;

    /// <summary>
    /// The card from the latest Setup; the unlock dialog checks its level, and the dialog about
    /// raised values is given it.
    /// </summary>
    UserSituation userSituation = new();

    public required EpisodeCell Standard { get; init; }

    public required EpisodeCell Memorial { get; init; }

    /// <summary>The card's values have risen. The server says so only after the hosting screen has been set up again.</summary>
    public Action? OnCardRaised { get; set; }

    /// <summary>Two cells side by side, <see cref="EpisodeCell.Height"/> high, around the object's place.</summary>
    public static SituationEpisodeController Template(float width = 510)
    {
        // The gap is taken off before halving: a width of 510 gives two cells of (510 - 8) / 2 =
        // 251.
        var standard = EpisodeCell.Template("Standard", "episode_standard", (width - CellGap) / 2);
        var memorial = EpisodeCell.Template("Memorial", "episode_memorial", (width - CellGap) / 2);
        var panel = new SituationEpisodeController { Standard = standard, Memorial = memorial };
        standard.Button.Calls(panel.OnClickEpisodeButton);
        memorial.Button.Calls(panel.OnClickMemorialEpisodeButton);
        return Group("Episodes", Row(CellGap, standard, memorial)).Put(panel);
    }

    /// <summary>
    /// A card that isn't in the master data, or has no episodes, gives both cells null, and Choose
    /// then ignores their presses.
    /// </summary>
    public void Setup(UserSituation userSituation)
    {
        this.userSituation = userSituation;
        var episodes = DeckUtility.GetMasterSituationData(userSituation.situationId)?.episodes?.entries ?? [];
        Standard.Setup(OfType(EpisodeType.Standard));
        Memorial.Setup(OfType(EpisodeType.Memorial));

        // If several episodes have the same type, the last one in the list is taken.
        MasterEpisode? OfType(EpisodeType type) =>
            episodes.LastOrDefault(episode => StringUtility.CompareStringToLower(episode.episodeType, type.ToString()));
    }

    /// <summary>For a card that is only looked at, until the next <see cref="Setup"/>.</summary>
    public void DisableButtons()
    {
        Standard.Disable();
        Memorial.Disable();
    }

    public void OnClickEpisodeButton() => Choose(Standard);

    public void OnClickMemorialEpisodeButton() => Choose(Memorial);

    void Choose(EpisodeCell cell)
    {
        // The cell's state is read at the press, so an episode unlocked since the last Setup can
        // go straight to the play dialog.
        if (cell.Episode is not { } episode)
            return;
        if (cell.IsLocked)
            Dialogs.Show<EpisodeUnlockDialog>(() => Unlock(episode)).Setup(episode, userSituation);
        else
            OfferToPlay(episode, "dialog_episodeConfirm_title", "dialog_episodeConfirm_message");
    }

    void Unlock(MasterEpisode episode)
    {
        var request = VaskAPIExecutor.Instance.Execute(new PostSuiteUserEpisodeAPI(episode.episodeId), onFinishUnlockEpisodeAPI,
            afterInterruptionType: AfterInterruptionType.Restart);
        // Only this status gets its own message; for any other the function returns null and
        // offers no replacement.
        request.ErrorHandlingMessageChange = (http, _) => http.ResultInfo.StatusCode == UNLOCK_EPISODE_ERROR_NOT_ENOUGH
            ? new(Word("dialog_episodeUnlockedError_message"), AfterErrorDetectionType.Ok, AfterInterruptionType.Restart)
            : null;

        // A local function, so that it can still reach the episode when the answer arrives.
        void onFinishUnlockEpisodeAPI(APICore<UnlockUserEpisodeRequest, SuitePostUserEpisodeResponse> unlock)
        {
            if (!unlock.Succeeded(out _))
            {
                Log.Error($"An episode wasn't unlocked: {unlock.CurrentState}");
                return;
            }
            // The cells are refreshed before the play dialog is offered, so they already reflect
            // the unlock if the player declines to read.
            UpdateMarks();
            OfferToPlay(episode, "dialog_episodeUnlocked_title", "dialog_episodeUnlocked_message");
        }
    }

    /// <summary>
    /// Text, callback and episode are set after the dialog is shown, which is early enough because
    /// it uses them only once a button is pressed.
    /// </summary>
    void OfferToPlay(MasterEpisode episode, string titleKey, string messageKey)
    {
        var dialog = Dialogs.Show<EpisodePlayDialog>(title: titleKey);
        dialog.ContentsText!.Text = Word(messageKey, episode.title);
        dialog.RegisterCallbackEpisodePlayed(OnPlayed);
        dialog.SetData(episode);
    }

    void OnPlayed(MasterEpisode episode, SuitePutUserEpisodeResponse answer)
    {
        UpdateMarks();
        // One gain is enough for the dialog: (0, 0, 5) shows it, and only (0, 0, 0) is logged as
        // an error. The rewards and OnCardRaised follow in both cases.
        if ((episode.appendPerformance, episode.appendTechnique, episode.appendVisual) == (0, 0, 0))
            Log.Error("An episode was read for the first time and gives nothing");
        else
            Dialogs.Queue<SituationParamUpDialog>(title: "dialog_episodeParamUp_title")
                .Init(userSituation, episode.appendPerformance, episode.appendTechnique, episode.appendVisual);
        UserGameDataUtility.NotifyCompleteRewards(answer.rewards, "dialog_episodeRead_title");
        OnCardRaised?.Invoke();
    }

    void UpdateMarks()
    {
        Standard.UpdateMarks();
        Memorial.UpdateMarks();
    }
}
