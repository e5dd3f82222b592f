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
        StartRoutine(StopSound());
    }

    void Offer() => DialogManager.Instance.ShowSelectableDialog(PlayDialogs.Layer, Continue, GiveUp, DialogManager.eDialogType.RhythmGameContinueDialog);

    /// <summary>Who then thinks better of it is asked again.</summary>
    void Continue()
    {
        if (RhythmGameContinueDialog.Stars < GameDefine.CONTINUE_STAR)
            PlayDialogs.ShowLackOfStar(Offer);
        else
            VaskAPIExecutor.Instance.Execute(new PostUserMusicContinueAPI(RhythmGameStartData.Instance.MusicId), OnFinishContinueAPI, Offer, showLoadingIndicator: false);
    }

    void OnFinishContinueAPI(APICore<EmptyRequest, UserGamedata> request)
    {
        if (request.CurrentState != APIState.SuccessComplete)
        {
            Log.Error($"onFinishContinueAPI > state = {request.Result!.state}");
            return;
        }
        CountDown.Play();
        TrackEvent(TrackCategory.SpendItems, SPENDSTAR_EVENT_NAME, SPENDSTAR_EVENT_PARAM_CONTINUE, eventValue: GameDefine.CONTINUE_STAR);
    }

    void GiveUp() => PlayDialogs.ShowRetire(InGameManager_.EscapeGame, Offer);

    /// <summary>The last hit may still be heard.</summary>
    static IEnumerator StopSound()
    {
        yield return Wait.Seconds(StopDelay);
        SoundManager.Instance.Pause(true);
    }
}
