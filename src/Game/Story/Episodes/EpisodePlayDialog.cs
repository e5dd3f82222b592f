/*
 * Offers an episode with or without voices, opens the scenario screen for the choice and reports a
 * first reading to the server. The opener shows the dialog, then calls SetData and
 * RegisterCallbackEpisodePlayed; what they store is read only after a button press. A press closes
 * the dialog and opens the scenario with ReportRead as its end callback. ReportRead sends a
 * request if the player's episode is still unread, and a successful answer goes on to the
 * registered callback.
 */
using Lanelight.Cards;
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Protocol;

namespace Lanelight.Story;

/// <summary>Plays an unlocked episode, with or without voices. Its callbacks run when the story ends, long after it has closed.</summary>
public sealed class EpisodePlayDialog : ConfirmCommonDialog, ITemplate
{
    /// <summary>
    /// Both fields stay in use after the dialog has closed, since ReportRead and the answer's
    /// handler still read them.
    /// </summary>
    MasterEpisode episodeData = new();
    Action<MasterEpisode, SuitePutUserEpisodeResponse>? episodePlayedCallback;

    public static new SceneObject Template()
    {
        var (text, hasVoices) = (Label("Text", Type.Body).Within(560, 3), ClientConfig.IsAdditionalVoiceDL);
        var dialog = new EpisodePlayDialog { ContentsText = text };
        var silent = Button("WithoutVoice", Look.Second, Word("story_readWithoutVoice")).Calls(dialog.OnClickPlayWithoutVoiceButton);
        var voiced = Button("WithVoice", Look.Primary, Word("story_readWithVoice")).Calls(dialog.OnClickPlayWithVoiceButton);
        // With the voice flag set the note is left empty and the text stands at 50 instead of 72.
        // Both buttons are offered in either case.
        return Window(dialog, DialogSize.M, null, Group("Contents",
            text.At(0, hasVoices ? 50 : 72),
            Label("Note", Type.Caption, hasVoices ? "" : Word("story_voiceNote")).Within(560).At(0, 4),
            Row(24, silent, voiced).At(0, -72)));
    }

    public void SetData(MasterEpisode episode) => episodeData = episode;

    /// <summary>The callback hears of a first reading, once the server has answered.</summary>
    public void RegisterCallbackEpisodePlayed(Action<MasterEpisode, SuitePutUserEpisodeResponse> callback) =>
        episodePlayedCallback = callback;

    public void OnClickPlayWithVoiceButton() => CloseAfter(() => playEpisode(isPlayVoice: true));

    public void OnClickPlayWithoutVoiceButton() => CloseAfter(() => playEpisode(isPlayVoice: false));

    void playEpisode(bool isPlayVoice)
    {
        // SetData must have named an episode whose card is in the master data with a resource set;
        // the ! operators check nothing at run time.
        var set = DeckUtility.GetMasterSituationData(episodeData.situationId)!.resourceSetName!;
        ScreenManager.Instance.Open<ScreenLayerEvent>(screen => screen.SetScenario(
            AssetBundleNames.GetCharacterResourceSetBundleName(set), episodeData.scenarioId!,
            isPlayVoice ? AssetBundleNames.GetEpisodeVoiceBundleName(set) : "", ReportRead));
    }

    /// <summary>
    /// The music comes back first, whatever the checks below find. An episode already read sends no
    /// request, so the callback isn't invoked for a repeated reading.
    /// </summary>
    void ReportRead()
    {
        StoryScreens.PlayMenuMusic();
        if (UserDataManager.Instance.EpisodeMap is not { } unlocked)
            Log.Error("The player has no episodes, though this one is unlocked");
        else if (unlocked.Get(episodeData.episodeId) is not { } own)
            Log.Error($"The player doesn't have episode {episodeData.episodeId}, though it is unlocked");
        else if (EpisodeCell.IsUnread(own))
            VaskAPIExecutor.Instance.Execute(new PutSuiteUserEpisodeAPI(episodeData.episodeId), onFinishReadEpisodeAPI,
                afterInterruptionType: APICoreParam.AfterInterruptionType.Restart);
    }

    void onFinishReadEpisodeAPI(APICore<ReadUserEpisodeRequest, SuitePutUserEpisodeResponse> read)
    {
        if (!read.Succeeded(out var answer))
        {
            Log.Error($"The reading of an episode wasn't counted: {read.CurrentState}");
            return;
        }
        // Reached only on success: a failed request leaves both the callback and the header
        // untouched.
        episodePlayedCallback?.Invoke(episodeData, answer);
        ScreenManager.Instance.UpdateHeader();
    }
}
