using System.Collections;
using Lanelight.Cards;
using Lanelight.Play;
using Lanelight.Protocol;
using static Lanelight.MultiLive.VaskRoomProperties;
using static Lanelight.Protocol.MultiPlayState;
using static Lanelight.Protocol.RoomKeys;

namespace Lanelight.MultiLive;

/// <summary>From everybody being ready to the loading screen: the master's mark, then the records for the play and its result.</summary>
partial class ScreenLayerMultiPlayDeckSelect
{
    /// <summary>The waits count from the start of the count-down, so a silent member has some seconds beyond its end.</summary>
    IEnumerator waitAllUserStateStartLive()
    {
        yield return startLimitedTimeCountDown();
        yield return Room.IsMaster ? Room.WaitForAll(MULTIPLAY_STATE_READY_LIVE) : Room.WaitForMaster(MULTIPLAY_STATE_START_LIVE);

        // A cancel may have crossed the master's mark: the difficulty that shows now is the one that is announced and played.
        showPassedLimitedTimeDialog();
        Room.EnableMultiPlayStateStartLive();
        Room.SetRoomSettingForLiveStart();
        difficultyManager.SaveSelectedDifficulty();
        messageObject.Active = false;
        yield return Room.WaitForAll(MULTIPLAY_STATE_START_LIVE);

        WriteMatchingData();
        FillStartData();
        Screens.ChangeUIScreen(MenuScreenType.MultiPlayLoading);
    }

    void WriteMatchingData()
    {
        var (file, room) = (new MatchingDataFile(), Room.RoomProperties);
        file.SetMatchingData(new()
        {
            roomId = room.Text(KEY_ROOM_ID),
            members = new(Party.Select(seat => KeyValuePair.Create(seat.Member.userId, RecordOf(seat.Member, seat.Index)))),
            liveDifficultyId = room.Id(KEY_LIVE_DIFFICULTY_ID),
            matchingMode = $"{(MatchingMode)room.Int(KEY_MATCHING_MODE)}".ToLowerInvariant(),
            liveType = $"{GetLiveType(Room)}".ToLowerInvariant(),
        });
        file.WriteMatchingData();
    }

    static LocalMatchingDataMember RecordOf(VaskSyncMatchingUserInfo member, int displayIndex) => new()
    {
        userId = member.NumericalUserId,
        userName = member.userName,
        displayIndex = (uint)displayIndex,
        leaderSituationId = member.Leader.situationId,
        leaderSituationLevel = member.LeaderLevel,
        leaderSpecialTrainingStatus = member.Party.lsts,
        leaderIllustStatus = member.Party.lis,
        musicDifficulty = $"{member.musicDifficulty}",
        sdResourceName = member.sdResourceName,
    };

    void FillStartData()
    {
        var start = RhythmGameStartData.Instance;
        start.Choose(themeMusicData!, Difficulty);
        (start.PlayMode, start.RhythmGameTargetData) = (RhythmGamePlayMode.Multi, new(Room.getMultiLiveScore(Difficulty)?.scoreC ?? 0));
        DeckUtility.SetupRhythmGameDeckUserSituation(DeckUtility.PlacedAreaItems);
    }
}
