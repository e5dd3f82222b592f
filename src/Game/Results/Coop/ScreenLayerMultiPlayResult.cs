using System.Collections;
using Lanelight.Client;
using Lanelight.MultiLive;
using Lanelight.Play;
using Lanelight.Protocol;
using static Lanelight.Client.OfferContentController;
using static Lanelight.Protocol.GameDefine;

namespace Lanelight.Results;

/// <summary>
/// Follows every co-op play, inside its room. The members agree on their results, each sends their own to the server, and then the
/// show begins. Without the room the result is still sent, from the local record, and the player goes home. The device keeps that
/// form from the start, since the wait for the others may be long and the program may end in it.
/// </summary>
public sealed partial class ScreenLayerMultiPlayResult : ScreenLayer, IMenuScreen
{
    const float LoadingPatience = 5;

    LiveResultTransferData resultTransferData = null!;
    MatchingData? localMatchingData;

    static ScreenManager Screens => ScreenManager.Instance;

    static RhythmGameStartData Song => RhythmGameStartData.Instance;

    static InGameRecord Play => RhythmGameClearData.Instance.UserInGameRecord!;

    MultiPlayResultRelayManager Room => Exchange.Room;

    protected override void OnInitComponent()
    {
        localMatchingData = MatchingDataFile.ReadMatchingData();
        UnsentResults.Keep(RequestWithoutRoom());
        resultTransferData = LiveResultTransferData.BeforeResult();
        var header = ScreenLayerResultHeader.Add();
        header.SetupMusicInfo(Song.MusicId, resultTransferData.BeforeClearStatus);
        header.ShowBackground(false);

        Exchange.Setup(localMatchingData);
        SetupPresentation();
    }

    protected override void OnFinishStartAnimation()
    {
        if (!Room.IsConnectRoom || Exchange.Members.Count == 0)
        {
            onErrorDisconected();
            return;
        }
        Room.onErrorDisconected = _ => onErrorDisconected();
        Exchange.Begin(() => StartRoutine(SendResult()));
    }

    /// <summary>From here on the room is needed for stamps only, so its loss shows nothing.</summary>
    IEnumerator SendResult()
    {
        Room.onErrorDisconected = null;
        Exchange.Stop();
        ProgressLogger.Log(ProgressLogger.ProgressType.ReadyClearAPI, "");
        yield return APIManager.Instance.WaitFinishUpdateAPI();

        resultTransferData = LiveResultTransferData.BeforeResult();
        resultTransferData.MultiPlayTotalScore = Exchange.TotalScore;
        resultTransferData.ClearRank = MasterDataManager.Instance.GetMultiLiveClearRank(Song, Exchange.TotalScore);
        var request = RequestFor(Exchange.TotalScore);
        (request.perfectCount, request.greatCount) = ((uint)Play.perfectCount, (uint)Play.greatCount);
        (request.goodCount, request.badCount, request.missCount) = ((uint)Play.goodCount, (uint)Play.badCount, (uint)Play.missCount);
        executeLiveClearAPI(request, onFinishLiveClearAPI);
    }

    /// <summary>The live is named by the local record, which outlasts the connection and which no other member can change.</summary>
    UserMultiRoomRequest RequestFor(uint total) => new()
    {
        roomId = localMatchingData?.roomId,
        seq = localMatchingData?.liveSequenceCount ?? 0,
        liveType = localMatchingData?.liveType?.ToLowerInvariant(),
        multiDifficulty = localMatchingData?.liveDifficultyId ?? 0,
        musicId = Song.MusicId,
        musicDifficulty = Song.Difficulty.ToLowerInvariant(),
        eventId = Song.StoryEventId,
        score = (uint)Play.score,
        combo = (uint)Play.maxCombo,
        clearRank = OwnRank.Letter(),
        clearStatus = Play.maxCombo == Play.maxNoteCount ? nameof(ClearStatus.full_combo)
            : Play.IsMultiPlayGameOver ? nameof(ClearStatus.not_cleared)
            : nameof(ClearStatus.cleared),
        multiScore = total,
        multiClearRank = MasterDataManager.Instance.GetMultiLiveClearRank(Song, total).Letter(),
    };

    /// <summary>With the total as the play last showed it.</summary>
    UserMultiRoomRequest RequestWithoutRoom() => RequestFor((uint)Play.ReserveTotalScore);

    static LiveClearRank OwnRank => MasterDataManager.Instance.GetLiveClearRank(Song.MusicId, Song.Difficulty, (uint)Play.score);

    void executeLiveClearAPI(UserMultiRoomRequest request, Action<SuiteUserMultiRoom> onPaid) =>
        VaskAPIExecutor.Instance.Execute(new SuiteClearMultiLiveAPI(request), sent =>
        {
            if (sent.Succeeded(out var answer))
                onPaid(answer);
        }, onErrorLiveClearAPI).TellIfRefused();

    void onFinishLiveClearAPI(SuiteUserMultiRoom answer)
    {
        resultTransferData.Take(answer);
        DropItem.Init(resultTransferData);
        DropItem.InstantiateThumbnail(answer.drops, resultTransferData.ClearRank);
        var hasFailed = resultTransferData.ClearRank == LiveClearRank.D;
        if (Room.IsMaster)
            TrackEvent(TrackCategory.Live, LIVE_MULTI_RESULT_EVENT_NAME, Song.MusicTitle,
                hasFailed ? LIVE_MULTI_RESULT_EVENT_PARAM_FAILED : LIVE_MULTI_RESULT_EVENT_PARAM_CLEAR, 1);
        StartRoutine(stateProcess());
    }

    static IEnumerator WaitForLoadingScreen()
    {
        ProgressLogger.Log(ProgressLogger.ProgressType.WaitReleaseLoading, "");
        for (var time = 0f; Screens.IsActiveScreen(MenuScreenType.Loading); time += Time.Delta)
        {
            if (time >= LoadingPatience)
            {
                Log.Error("waitAllUserStateResultShowReady LoadingScreen Timeout.");
                Log.Error("ReleaseLoadingScreenForce");
                Screens.ReleaseLoadingScreenForce();
                yield break;
            }
            yield return null;
        }
    }

    void onErrorDisconected()
    {
        Room.onErrorDisconected = null;
        Exchange.Stop();
        MatchingWaitMessageObject.Active = false;
        DisconnectedMessageManager.Instance.ShowDisconnectedDialog("word_error", "multiPlay_roomNetworkError_messageToHome",
            () => executeLiveClearAPI(RequestWithoutRoom(), _ => moveToHome()));
    }

    /// <summary>Home fetches the tables again, since the server may have paid; if not, the next log-in sends the result.</summary>
    void onErrorLiveClearAPI()
    {
        RhythmGameClearData.Instance.RhythmGameInterruptedFlag = true;
        moveToHome();
    }

    void moveToHome()
    {
        Room.Quit();
        Screens.UpdateHeader();
        ScreenLayerResultHeader.Dismiss();
        AfterLiveController.GoHome();
    }
}
