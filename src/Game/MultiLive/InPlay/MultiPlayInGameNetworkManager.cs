using System.Collections;
using Lanelight.Play;
using Lanelight.Protocol;
using static Lanelight.Protocol.RoomKeys;
using MemberInfo = Lanelight.Protocol.SocketRhythmGameAllUserInfoData.MemberInfo;

namespace Lanelight.MultiLive;

/// <summary>
/// Keeps the members' plays in step. Once a second each sends its state to the master, and the master tells all states to everybody.
/// Each member remembers what it was told, so that any of them can go on as the master.
/// </summary>
public sealed class MultiPlayInGameNetworkManager : PlayPart
{
    MultiPlayRoomGameResult currentRoomResult = new();
    Routine? loop;

    public required RhythmGameNetworkManager Network { get; init; }
    public required SituationSkillNetworkManager Skills { get; init; }
    public required MultiPlayScoreGauge Gauge { get; init; }

    InGameRecord Record => InGameManager_.InGameRecord_;

    FeverTimeManager Fever => InGameManager_.FeverTimeManager;

    ulong Me => Network.MyPlayer.UserId;

    public override void OnAwakeStart()
    {
        Gauge.SetMyDisplayIndex(Network.GetMyDisplayIndex());
        currentRoomResult = MultiPlayRoomGameResult.Empty(Network.GetRoomMemberArray() ?? []);
        Network.OnRecvRhythmGameUserInfoCallbackList.Add(onRecvRhythmGameUserInfoData);
        Network.OnReceiveRhythmGameAllUserInfoDataCallbackList.Add(onReceiveRhythmGameAllUserInfoData);
        loop = StartRoutine(Exchange());
    }

    /// <summary>A member who has become the master broadcasts at once.</summary>
    public void StartSendAllUserInfoCoroutine()
    {
        if (loop == null || !Network.IsMaster)
            return;
        loop.Stop();
        loop = StartRoutine(Exchange());
    }

    /// <summary>The master leaves what it knows of everybody's play in the room. The others keep it, should the master be gone by now.</summary>
    public void UploadRoomResult()
    {
        RhythmGameClearData.Instance.OthersAsSeen = currentRoomResult;
        if (!Network.IsMaster)
            return;
        if (currentRoomResult.entries.ContainsKey($"{Me}"))
            currentRoomResult.entries[$"{Me}"] = MultiPlayRoomGameResultUser.Of(MultiPlaySocketSender.ResultOf(Record));
        Network.SetRoomCustomProperty(KEY_INGAME_RESULT_JSON, JsonMapper.ToJson(currentRoomResult), true);
    }

    IEnumerator Exchange()
    {
        while (Network.IsConnect)
        {
            var own = MultiPlaySocketSender.StateOf(Record, Fever.MyFeverPoint, Skills.PlayedSkillNote, Skills.IsSkillFailed);
            Skills.ResetMemberFlagsAfterSendToMaster();
            if (Network.IsMaster)
                sendAllUserInfoFromMaster(own);
            else
                Network.Sender.SendRhythmGameUserInfo(own);
            yield return Wait.Seconds(SocketMessages.USER_STATE_UPDATE_INTERVAL);
        }
    }

    /// <summary>A broadcast names one skill, so there is one more for each further skill that waits.</summary>
    void sendAllUserInfoFromMaster(SocketRhythmGameUserInfoData own)
    {
        if (Network.GetUserInfo(Me) is { } master)
        {
            master.SocketUserInfoData = own;
            Skills.onReceiveMasterPlayerFromMemberInfo(master);
        }
        var feverPoints = Fever.GetFeverPointFromMaster(Network.GetMyDisplayIndex());
        MemberInfo[] members =
        [
            .. from member in Network.UserInfoDictionary.Values
               let state = member.SocketUserInfoData
               select new MemberInfo(state.UserId, member.DisplayIndex, state.CurrentComboCount, state.Life, state.MaxLife, state.Score,
                   feverPoints[member.DisplayIndex]),
        ];
        do
            Network.Sender.SendRhythmGameAllUserInfoData(Skills.NextBroadcast(members));
        while (Skills.HasUntoldSkill);
    }

    /// <summary>A member whose play hasn't begun has no life to show yet.</summary>
    void onRecvRhythmGameUserInfoData(MultiPlayRhythmGameSyncUserInfo member)
    {
        var (index, state) = (member.DisplayIndex, member.SocketUserInfoData);
        if (!Network.IsMaster || state.UserId == Me)
            return;
        Gauge.PlayerScoreArray[index] = state.Score;
        updateScoreInfo();
        updateUserInfo(state);
        Fever.UpdateFeverPointForOneMember(index, state.FeverPoint);
        if (state.MaxLife > 0)
            InGameManager_.SDCharaContoller.UpdateLife(index, state.Life, state.MaxLife);
        Skills.onReceiveMasterPlayerFromMemberInfo(member);
    }

    /// <summary>Of its own entry a member takes the fever points alone: they count when the master has them.</summary>
    void onReceiveRhythmGameAllUserInfoData(SocketRhythmGameAllUserInfoData all)
    {
        Span<int> feverPoints = stackalloc int[RealTimeNetworkBase.MAX_PLAYERS];
        foreach (var told in all.MemberInfoDictionary)
        {
            feverPoints[told.DisplayIndex] = told.FeverPoint;
            if (told.UserId != Me)
                Remember(told);
        }
        updateScoreInfo();
        Fever.UpdateFeverPointFromMasterReceived(feverPoints);
        InGameManager_.SDCharaContoller.UpdateLifeRateForMember(
            from told in all.MemberInfoDictionary
            where told.UserId != Me && told.MaxLife > 0
            select (told.DisplayIndex, told.Life, told.MaxLife));
        Skills.onReceiveMemberPlayerFromAllPlayerInfo(all);
    }

    void Remember(MemberInfo told)
    {
        var state = new SocketRhythmGameUserInfoData(told.UserId, told.CurrentComboCount, told.Life, told.MaxLife, told.Score);
        Gauge.PlayerScoreArray[told.DisplayIndex] = told.Score;
        Network.GetUserInfo(told.UserId)?.SocketUserInfoData = state;
        updateUserInfo(state);
    }

    void updateScoreInfo()
    {
        var score = InGameManager_.UIManager_.Score_;
        score.UpdateTotalScore(Record.score);
        score.UpdateScoreGauge(Record.score);
    }

    /// <summary>The longest combo is the longest that a message has caught.</summary>
    void updateUserInfo(SocketRhythmGameUserInfoData state)
    {
        var key = $"{state.UserId}";
        if (currentRoomResult.entries.TryGetValue(key, out var before))
            currentRoomResult.entries[key] = new(state.UserId, Math.Max(before.maxCombo, state.CurrentComboCount), 0, state.Score,
                state.PerfectCount, state.GreatCount, state.GoodCount, state.BadCount, state.MissCount);
    }
}
