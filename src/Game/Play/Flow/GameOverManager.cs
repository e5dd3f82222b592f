using System.Collections;
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Protocol;
using static Lanelight.Client.OfferContentController;

namespace Lanelight.Play;

/// <summary>What happens when a player's life has run out: the music stops, and the player goes on for stars or gives up.</summary>
public sealed class GameOverManager : PlayComponent
{
    const float StopDelay = 0.05f;

    public required ContinueCountDown CountDown { get; init; }

    public void GameOver()
    {
        Offer();
        SoundManager.Instance.PlaySEOneShot("SE_RHYTHM_GAMEOVER");
        StartRoutine(StopSound());
    }

    void Offer() => Dialogs.Show<RhythmGameContinueDialog>(Continue, GiveUp).Setup(InGameManager_.MusicManager_);

    /// <summary>Who then thinks better of it is asked again.</summary>
    void Continue()
    {
        if (RhythmGameContinueDialog.Stars < GameDefine.CONTINUE_STAR)
            Dialogs.Tell("dialog_rhythmgameGameOverLackOfStar_title", "dialog_rhythmgameGameOverLackOfStar_message", Offer);
        else
            VaskAPIExecutor.Instance.Execute(new PostUserMusicContinueAPI(RhythmGameStartData.Instance.MusicId),
                OnFinishContinueAPI, Offer, showLoadingIndicator: false);
    }

    void OnFinishContinueAPI(APICore<EmptyRequest, UserGamedata> request)
    {
        if (!request.Succeeded())
        {
            Log.Error($"onFinishContinueAPI > state = {request.Result?.state}");
            return;
        }
        CountDown.Play();
        TrackEvent(TrackCategory.SpendItems, SPENDSTAR_EVENT_NAME, SPENDSTAR_EVENT_PARAM_CONTINUE, eventValue: GameDefine.CONTINUE_STAR);
    }

    void GiveUp() => Dialogs.Ask("dialog_rhythmgameGameOverRetire_title", "dialog_rhythmgameGameOverRetire_message",
        InGameManager_.EscapeGame, Offer, "dialog_button_yes", "dialog_button_no");

    /// <summary>The last hit may still be heard.</summary>
    static IEnumerator StopSound()
    {
        yield return Wait.Seconds(StopDelay);
        SoundManager.Instance.Pause(true);
    }
}
