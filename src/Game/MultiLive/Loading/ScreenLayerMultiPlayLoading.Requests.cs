/*
 * Makes the two server calls of the loading stage and then starts the play. The master sends the
 * first, which registers the live, before the downloads; every member sends the second once all
 * have finished loading, and its success fades out into the rhythm game. Both keep their call in
 * request, so that DropRequest can abort it when the room breaks off, and answers that still
 * arrive are checked against IsBrokenOff.
 */
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Home;
using Lanelight.Play;
using Lanelight.Protocol;
using static Lanelight.Client.APICoreParam;
using static Lanelight.Client.OfferContentController;

namespace Lanelight.MultiLive;

/// <summary>What the server is told: the live by the master, and its start by every member.</summary>
partial class ScreenLayerMultiPlayLoading
{
    const int ERROR_CODE_ROOM_DAY_OF_WEEK_INVALID = 410;
    const float FadeTime = 0.5f;

    /// <summary>The room's dialog has told the player, or will.</summary>
    static readonly APIErrorHandleActionAssign Untold = new("", AfterErrorDetectionType.Through, AfterInterruptionType.Stay);

    APICoreParam? request;

    void executeCreateRoomAPI()
    {
        // Has to precede the building of the request, which sends the new count as seq.
        Room.LiveSequenceCount++;
        request = new CreateRoomAPI(setupCreateRoomAPIRequest()).Send(_ => OnRegistered());
        request.OnInterruption = returnLiveSelect;
        request.ErrorHandlingMessageChange = (_, _) => IsBrokenOff ? Untold : null;
    }

    MultiRoom setupCreateRoomAPIRequest()
    {
        // The ids are nullable so that ElementAtOrDefault gives null, not 0, for a missing member.
        // In a room of three, member1 and member2 are filled, member3 and member4 are null.
        List<ulong?> others = [.. Party.Select(seat => seat.Member.NumericalUserId).Where(id => id != Room.MyPlayer.UserId)];
        return new()
        {
            roomId = localMatchingData.roomId,
            seq = Room.LiveSequenceCount,
            liveType = localMatchingData.liveType,
            musicId = StartData.MusicId,
            multiDifficulty = localMatchingData.liveDifficultyId,
            master = Room.MyPlayer.UserId,
            member1 = others.ElementAtOrDefault(0),
            member2 = others.ElementAtOrDefault(1),
            member3 = others.ElementAtOrDefault(2),
            member4 = others.ElementAtOrDefault(3),
        };
    }

    /// <summary>Without the room there is nothing to ask the server for, or to try again.</summary>
    void DropRequest()
    {
        request?.Abort();
        // Also closes the dialogs on the API layer, whose answers would act on a room that is
        // gone.
        foreach (var question in Screens.GetLayerObject(VaskAPIExecutor.Instance.DialogLayer)!.GetAllBelow<SelectableCommonDialog>())
            question.Close();
    }

    void executePreProcessApi()
    {
        request = UserMusicPreProcessAPI.ForComingPlay(localMatchingData.liveType ?? "", localMatchingData.roomId)
            .Send(_ => successPreProcessCallback());
        request.OnInterruption = disconnectedPlayer;
        request.ErrorHandlingMessageChange = (http, _) => onErrorHandlingMessageChangeForPreProcess(http.ResultInfo.StatusCode);
    }

    /// <summary>
    /// A 412 or 423 makes this player leave the room. A 410 means the weekly level's day is over,
    /// which is told only if BreakOff returns true. Any other status gives null while the room
    /// stands, and Untold once it has broken off.
    /// </summary>
    APIErrorHandleActionAssign? onErrorHandlingMessageChangeForPreProcess(int status)
    {
        if (status is 412 or 423)
            disconnectedPlayer();
        else if (status != ERROR_CODE_ROOM_DAY_OF_WEEK_INVALID)
            return IsBrokenOff ? Untold : null;
        else if (BreakOff())
            Dialogs.Tell("word_error", "dialog_weekdayRoomInvalidError_message", returnLiveSelect);
        return Untold;
    }

    /// <summary>Leaves the room at once, so that the others' play doesn't wait for this one.</summary>
    void disconnectedPlayer()
    {
        Room.DisconnectRelay(true);
        onErrorDisconnected();
    }

    /// <summary>From here on it is the play that tells of a lost connection.</summary>
    void successPreProcessCallback()
    {
        // The answer can arrive after the room has broken off, and then no play may start.
        if (IsBrokenOff)
            return;
        Room.onErrorDisconected = null;
        Screens.DisableTapScreen(this);
        SoundManager.Instance.StopBGM(FadeTime);
        Screens.FadeOut(0, FadeTime, startRhythmGame);
    }

    void startRhythmGame()
    {
        SoundManager.Instance.StopBGM(0);
        SampleMusicController.Instance.RemoveAllSoundBundle(isRemoveCurrentBgm: true);
        PreRhythmGame.LoadScene();
        App.StaysAwake = false;
        // Each member tracks the song, but only the master tracks the live, so a live of five
        // players counts once.
        TrackEvent(TrackCategory.Live, LIVE_PLAY_MUSIC_EVENT_NAME, StartData.MusicTitle, StartData.Difficulty, 1);
        if (Room.IsMaster)
            TrackEvent(TrackCategory.Live, LIVE_PLAY_EVENT_NAME, LIVE_PLAY_EVENT_PARAM_MULTI, "", 1);
    }
}
