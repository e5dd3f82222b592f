using System.Collections;
using Lanelight.Client;
using Lanelight.MultiLive;
using Lanelight.Play;
using Lanelight.Protocol;
using static Lanelight.MultiLive.RealTimeNetworkBase;
using static Lanelight.Protocol.MultiPlayState;

namespace Lanelight.Results;

/// <summary>
/// Brings all members of a room to the same results: each reports to the master, the master hands the full set round, and all wait
/// until all hold it. The first full set is final, whoever is the master afterwards.
/// </summary>
public sealed class ResultExchange : Component
{
    const float ResendSeconds = 1;

    readonly HashSet<ulong> scoreReceivedMember = [];
    MultiPlayMenuSocketManager? socketManager;
    Action? onAgreed;
    Routine? step;
    bool hasAllResults;

    public required MultiPlayResultRelayManager Room { get; init; }

    /// <summary>In the order of the party table.</summary>
    public IReadOnlyList<MultiPlayResultUserInfo> Members { get; private set; } = [];

    /// <summary>The scores of all members, also of those who have left.</summary>
    public uint TotalScore => (uint)Members.Sum(static member => member.ResultData.Score);

    static InGameRecord Play => RhythmGameClearData.Instance.UserInGameRecord!;

    /// <summary>Reads the members and listens for their results. The room's events are still held back when it is called.</summary>
    public void Setup(MatchingData? localMatchingData)
    {
        Members =
        [
            .. from slot in Room.GetRoomMemberArray() ?? []
               where !slot.IsEmpty
               let name = localMatchingData?.members?.GetValueOrDefault(slot.uid)?.userName ?? ""
               select new MultiPlayResultUserInfo(slot.UserId, name, slot.idx, slot.ssid, uint.Parse(slot.lsi!))
               {
                   IsConnected = Room.IsMatchedUser(slot.UserId),
               },
        ];
        if (Members.Any(static member => !member.IsConnected))
            Room.Client.SetOpen(true);
        VaskRelayUtil.SubMyMultiPlayState(Room, MULTIPLAY_STATE_RESULT_FINISH);

        socketManager = MultiPlayMenuSocketManager.FindOrCreate();
        socketManager.OnReceiveOnePersonResultCallbackList.Add(onReceiveOtherUserResult);
        socketManager.OnReceiveAllUserResultCallbackList.Add(onReceiveAllUserResult);
    }

    /// <param name="then">Called once, when every member who is still here holds the full set.</param>
    public void Begin(Action then)
    {
        onAgreed = then;
        Room.onMasterClientSwiched = _ => initSyncMember();
        initSyncMember();
    }

    /// <summary>Nothing is sent, heard or reported after this.</summary>
    public void Stop()
    {
        step?.Stop();
        Room.onMasterClientSwiched = null;
        socketManager?.OnReceiveOnePersonResultCallbackList.Remove(onReceiveOtherUserResult);
        socketManager?.OnReceiveAllUserResultCallbackList.Remove(onReceiveAllUserResult);
    }

    public MultiPlayResultUserInfo? MemberOf(ulong userId) => Members.FirstOrDefault(member => member.UserId == userId);

    /// <summary>Every new master begins the time limits anew.</summary>
    void initSyncMember()
    {
        step?.Stop();
        step = StartRoutine(Synchronise());
    }

    IEnumerator Synchronise()
    {
        if (!hasAllResults)
            yield return Room.IsMaster ? waitAllUserStateResultWait() : ReportToMaster();
        hasAllResults = true;
        if (Room.IsMaster)
            socketManager!.SendAllUserResult(Members.Select(static member => member.ResultData));
        VaskRelayUtil.AddMyMultiPlayState(Room, MULTIPLAY_STATE_RESULT_SHOW_READY);

        ProgressLogger.Log(ProgressLogger.ProgressType.WaitMember, "");
        var everybody = Members.Select(static member => member.UserId);
        for (var time = 0f; !Room.CheckMemberSameState(everybody, MULTIPLAY_STATE_RESULT_SHOW_READY, time); time += Time.Delta)
            yield return null;
        onAgreed!();
    }

    /// <summary>Again and again, since the master may still be playing. One who never answers is given up.</summary>
    IEnumerator ReportToMaster()
    {
        for (float time = 0, due = 0; !hasAllResults; time += Time.Delta)
        {
            if (time >= GIVE_UP_SECOND)
                Room.Client.Abandon();
            if (time >= due)
            {
                socketManager!.SendOnePersonResult(Play);
                due += ResendSeconds;
            }
            yield return null;
        }
    }

    IEnumerator waitAllUserStateResultWait()
    {
        var own = MultiPlaySocketSender.ResultOf(Play);
        onReceiveOtherUserResult(own);
        MemberOf(own.UserId)?.IsGameOver = Play.IsMultiPlayGameOver;

        for (var time = 0f; !hasAllResults && Members.Where(IsAwaited).ToList() is [_, ..] late; time += Time.Delta)
        {
            if (time >= RESULT_WAIT_SECOND)
                late.ForEach(member => Room.KickPlayer(Room.SearchPlayer(member.UserId)!));
            yield return null;
        }
        if (!hasAllResults)
            FillInLeavers();
    }

    bool IsAwaited(MultiPlayResultUserInfo member) =>
        (member.IsConnected = Room.IsMatchedUser(member.UserId)) && !scoreReceivedMember.Contains(member.UserId);

    /// <summary>
    /// Who sent no result counts with what the play's master or this game last knew of them. Scores only rise, so the higher is the later.
    /// </summary>
    void FillInLeavers()
    {
        var roomGameResult = MultiPlayUtil.DeserializeRoomGameResult(Room.RoomProperties.Text(RoomKeys.KEY_INGAME_RESULT_JSON));
        foreach (var member in Members.Where(member => !scoreReceivedMember.Contains(member.UserId)))
            if (new[] { roomGameResult, RhythmGameClearData.Instance.OthersAsSeen }
                .Select(seen => seen?.entries.GetValueOrDefault($"{member.UserId}")).MaxBy(static entry => entry?.score) is { } last)
                member.ResultData = new(member.UserId, last.maxCombo, last.maxNotes, last.score,
                    last.missCount, last.badCount, last.goodCount, last.greatCount, last.perfectCount);
    }

    void onReceiveOtherUserResult(SocketOnePersonResultData result)
    {
        if (hasAllResults || MemberOf(result.UserId) is not { } member)
            return;
        member.ResultData = result;
        scoreReceivedMember.Add(member.UserId);
    }

    void onReceiveAllUserResult(SocketAllUserResultData all)
    {
        foreach (var result in all.UserResultList)
            onReceiveOtherUserResult(result);
        hasAllResults = true;
    }
}
