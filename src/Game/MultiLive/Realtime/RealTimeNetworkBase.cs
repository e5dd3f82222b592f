using System.Collections;
using Lanelight.MultiLive.Rooms;
using Lanelight.Play;
using static Lanelight.Protocol.MultiPlayState;
using static Lanelight.Protocol.PlayerKeys;
using static Lanelight.Protocol.RoomKeys;

namespace Lanelight.MultiLive;

/// <summary>
/// What each co-op screen, and the play, has of the room. All managers share one connection, which outlasts them; each hears the
/// room while its object is active. Every operation is harmless outside a room.
/// </summary>
public abstract partial class RealTimeNetworkBase : Component
{
    public const string USE_RELAY_VERSION = "v1.0";
    public const int MAX_PLAYERS = 5;

    /// <summary>Seconds of a wait for all members: until it is reported as slow, until it fails, until the master kicks.</summary>
    public const float DELAY_NOTICE_SECOND = 3, TIMEOUT_SECOND = 40, KICK_SECOND = 40, RESULT_WAIT_SECOND = 20;

    /// <summary>A wait that lasts so long has a master who lags or doesn't kick; the connection is then given up as failed.</summary>
    public const float GIVE_UP_SECOND = 60;

    const int OnTheWayOut = MULTIPLAY_STATE_KICKING | MULTIPLAY_STATE_KICKED;

    readonly HashSet<RoomPlayer> kicked = [];

    public RoomClient Client => field ??= RoomNetwork.Instance.Client;

    public bool IsConnect => Client.IsConnected;

    public bool IsConnectRoom =>
        NetworkDetailState == RoomClientState.InRoom && !CheckMultiPlayState(MyMultiPlayState, MULTIPLAY_STATE_KICKING);

    public bool IsMaster => Client.IsMaster;

    public RoomClientState NetworkDetailState => Client.State;

    public JoinedRoom? MyRoom => Client.Room;

    public RoomPlayer MyPlayer => Client.LocalPlayer;

    /// <summary>The room's players in the order of their coming; none outside a room.</summary>
    public IReadOnlyList<RoomPlayer> Players => MyRoom?.Players ?? [];

    /// <summary>For reading; empty outside a room.</summary>
    public RoomProperties RoomProperties => MyRoom?.Properties ?? new();

    public int MyMultiPlayState => GetMultiPlayState(MyPlayer);

    /// <summary>Set when any player leaves, until a screen clears it.</summary>
    public bool IsAnyUserDisconnected { get; set; }

    /// <summary>The last failure, until a wait for all members completes.</summary>
    public RealTimeNetworkErrorInfo LastError { get; private set; } = new();

    /// <summary>The last failure, for the handlers.</summary>
    protected RealTimeNetworkErrorInfo errorInfo { get; private set => LastError = field = value; } = new();

    /// <summary>Does nothing while a connection is up or under way.</summary>
    public void ConnectRelay() => RoomNetwork.Instance.Connect(USE_RELAY_VERSION);

    public void DisconnectRelay(bool isClearPlayerProperty)
    {
        if (isClearPlayerProperty)
            MyPlayer.Properties.Clear();
        Client.Disconnect();
    }

    /// <summary>Being minimised takes a member out of the room, and so does coming back.</summary>
    public void ApplicationPauseBackGroundProcess(bool isPause, Action? onDisconnect)
    {
        DisconnectRelay(true);
        onDisconnect?.Invoke();
    }

    public int GetMultiPlayState(RoomPlayer player) => player.Properties.Int(KEY_MULTI_PLAY_STATE);

    /// <summary>Replaces the own flag word, and pushes it.</summary>
    public void SetMultiPlayState(int state) => SetPlayerCustomProperty(MyPlayer, KEY_MULTI_PLAY_STATE, state, true);

    /// <summary>Another player may have written any type: <see cref="VaskSyncMatchingUserInfo"/> has all of it checked.</summary>
    public object? GetPlayerCustomProperty(RoomPlayer player, string key) => player.Properties[key];

    /// <summary>A push sends the whole table. Nobody writes another player's: that stays in the copy on this machine.</summary>
    public void SetPlayerCustomProperty(RoomPlayer player, string key, object? value, bool raise_event)
    {
        player.Properties[key] = value;
        if (raise_event && player == MyPlayer)
            Client.PushPlayerProperties();
    }

    /// <summary>Whether the player has not published its properties.</summary>
    public bool IsNullPlayerCustomProperty(RoomPlayer player) => !player.Properties.Contains(KEY_USER_ID);

    /// <summary>The account that the player proved to the service; 0 while it has published no properties.</summary>
    public ulong GetUserId(RoomPlayer player) => IsNullPlayerCustomProperty(player) ? 0 : player.UserId;

    public RoomPlayer? SearchPlayer(ulong userId) => userId == 0 ? null : Players.FirstOrDefault(player => GetUserId(player) == userId);

    public bool IsMatchedUser(ulong userId) => SearchPlayer(userId) != null;

    public object? GetRoomCustomProperty(string key) => MyRoom?.Properties[key];

    /// <summary>A push sends the whole table. The service takes it from the master only.</summary>
    public void SetRoomCustomProperty(string key, object? value, bool raise_event)
    {
        MyRoom?.Properties[key] = value;
        if (raise_event)
            Client.PushRoomProperties();
    }

    /// <summary>Whether there is no room, or it is no co-op room.</summary>
    public bool IsNullRoomCustomProperty() => GetRoomCustomProperty(KEY_ROOM_ID) is not string;

    /// <summary>The party table, checked as <see cref="MultiPlayUtil.DeserializeRoomMemberInfo"/> says; null without one.</summary>
    public VaskRoomMember[]? GetRoomMemberArray() => MultiPlayUtil.DeserializeRoomMemberInfo(RoomProperties.Text(KEY_MEMBER_INFO_JSON));

    /// <summary>Who stands on the stage, by the local record of the live.</summary>
    public List<StageMember> GetStageMembers()
    {
        var party = GetRoomMemberArray() ?? [];
        return
        [
            .. from member in MatchingDataFile.ReadMatchingData()?.members?.Values.AsEnumerable() ?? []
               orderby member.displayIndex
               select new StageMember((int)member.displayIndex, member.userId, member.userName ?? "", member.leaderSituationId,
                   member.leaderIllustStatus ?? "", member.sdResourceName ?? "")
               {
                   SkillEffectUpRate = Array.Find(party, slot => slot.UserId == member.userId)?.lbeseur ?? 1,
               },
        ];
    }

    /// <summary>Only the master kicks, and each member once.</summary>
    public void KickPlayer(RoomPlayer kickPlayer)
    {
        if (!IsMaster || kickPlayer == MyPlayer || !kicked.Add(kickPlayer))
            return;
        Mark(kickPlayer, MULTIPLAY_STATE_KICKING);
        Client.Kick(kickPlayer);
        OnKickPlayer(kickPlayer);
    }

    public void SetKicked(RoomPlayer player) => Mark(player, MULTIPLAY_STATE_KICKED);

    /// <summary>Whether every player is at a flag; never outside a room. It stops at the first who is not.</summary>
    /// <param name="time">Seconds that the caller has waited, see <see cref="checkPlayerState"/>; with 0 nobody is kicked.</param>
    public bool CheckAllMemberSameState(int mState, float time)
    {
        for (var i = 0; i < Players.Count; i++)
            if (!checkPlayerState(Players[i], mState, time))
                return false;
        return MyRoom != null;
    }

    /// <summary>
    /// Whether a player is at a flag, or on its way out. One who isn't is kicked by the master after <see cref="KICK_SECOND"/>; after
    /// <see cref="GIVE_UP_SECOND"/> the own connection fails, so that nobody waits for ever.
    /// </summary>
    public bool checkPlayerState(RoomPlayer player, int mState, float time)
    {
        if (IsNullPlayerCustomProperty(player) || CheckMultiPlayState(GetMultiPlayState(player), mState | OnTheWayOut))
            return true;
        if (time >= GIVE_UP_SECOND)
            Client.Abandon();
        else if (time >= KICK_SECOND)
            KickPlayer(player);
        return false;
    }

    /// <summary>A routine that ends when every member is at a flag, or after <see cref="TIMEOUT_SECOND"/>.</summary>
    public IEnumerator WaitForAllMemberMultiPlayState(int multiPlayState, RealTimeNetworkExceptionHandler? errorHadler,
        RealTimeNetworkHandler? delayHandler, RealTimeNetworkHandler? completeHandler)
    {
        for (var time = 0f; !CheckAllMemberSameState(multiPlayState, time);)
        {
            if (time < DELAY_NOTICE_SECOND && time + Time.Delta >= DELAY_NOTICE_SECOND)
                delayHandler?.Invoke();
            if ((time += Time.Delta) >= TIMEOUT_SECOND)
            {
                errorHadler?.Invoke(errorInfo = RealTimeNetworkErrorInfo.WaitTimedOut);
                yield break;
            }
            yield return null;
        }
        LastError = new();
        completeHandler?.Invoke();
    }

    /// <summary>A routine that ends when all who remain are at a flag. Without a room it never does; a dialog takes over.</summary>
    public IEnumerator WaitForAll(int multiPlayState)
    {
        for (var time = 0f; !CheckAllMemberSameState(multiPlayState, time); time += Time.Delta)
            yield return null;
    }

    /// <summary>A member's routine that ends when the master is at a flag. It gives up a master who never gets there.</summary>
    public IEnumerator WaitForMaster(int multiPlayState)
    {
        for (var time = 0f; MyRoom == null || !checkPlayerState(MyRoom.Master, multiPlayState, time); time += Time.Delta)
            yield return null;
    }

    void Mark(RoomPlayer player, int flag) =>
        SetPlayerCustomProperty(player, KEY_MULTI_PLAY_STATE, AddMultiPlayState(GetMultiPlayState(player), flag), true);
}
