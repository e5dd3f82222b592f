using System.Collections;
using Lanelight.Client;
using Lanelight.MultiLive.Rooms;
using Lanelight.Protocol.Rooms;
using static Lanelight.MultiLive.VaskRoomProperties;
using static Lanelight.Protocol.MultiPlayState;
using static Lanelight.Protocol.RoomKeys;

namespace Lanelight.MultiLive;

/// <summary>The way into a room: it connects, publishes the player, joins a lobby, and searches, creates or joins rooms there.</summary>
public sealed class LobbyManager : RealTimeNetworkBase
{
    const float RetrySeconds = 1, SearchPatience = 5, RereadSeconds = 0.3f;
    const int Rereads = 3;

    static readonly string[] ListedKeys =
    [
        KEY_PASSWORD, KEY_MATCHING_MODE, KEY_STATUS, KEY_OWNER_NAME, KEY_MEMBER_INFO_JSON, KEY_ROOM_TYPE, KEY_LIVE_DIFFICULTY_ID,
        KEY_ROOM_ID, KEY_CLIENT_VERSION,
    ];

    VaskSyncMatchingUserInfo? _userInfo;
    int _connectRetryCount;
    int _maxConnectRetryCount = 1;
    string joinLobbyName = "";
    Routine? searchRoomCoroutine;

    public RealTimeNetworkHandler? onJoinedLobby { get; set; }

    /// <summary>A room was entered, or created.</summary>
    public RealTimeNetworkHandler? onJoinedRoom { get; set; }

    /// <summary>Connecting has failed for good, or the connection broke.</summary>
    public RealTimeNetworkExceptionHandler? onErrorDisconnected { get; set; }
    public RealTimeNetworkExceptionHandler? onRelayJoinRoomFailed { get; set; }
    public RealTimeNetworkExceptionHandler? onRelayRandomJoinFailed { get; set; }
    public RealTimeNetworkExceptionHandler? onErrorCreateRoom { get; set; }

    public NetworkRetryStatus ConnectRetryStatus { get; private set; }

    /// <summary>What the last search found.</summary>
    public List<VaskSearchedRoomData> SearchedRoomResultData { get; private set; } = [];

    public void Initialize(bool forceDisconnect)
    {
        if (forceDisconnect)
            DisconnectRelay(true);
    }

    /// <summary>
    /// Tells that no room could be reached. The room service turns away without a word whom the server wouldn't serve either, such as a
    /// game with the tables of yesterday. So an ordinary request asks first, whose failure tells the player what helps.
    /// </summary>
    public static void TellFailure() => VaskAPIExecutor.Instance.Execute(new GetUserAPI(new()), request =>
    {
        if (request.Succeeded())
            Dialogs.Tell("word_error", "multiPlay_roomEntryRelayError_message", layer: DisplayLayerType.Layer_TopMost);
    }, errorDialogType: APICoreParam.AfterErrorDetectionType.Ok);

    /// <summary>One attempt, answered by <see cref="onJoinedLobby"/> also when the player is connected or in that lobby already.</summary>
    public void ConnectRelayLobby(string lobbyName)
    {
        joinLobbyName = lobbyName;
        connectLobby(VaskSyncMatchingUserInfo.Mine, 1);
    }

    /// <param name="maxConnectTry">0 tries without end.</param>
    public void connectLobby(VaskSyncMatchingUserInfo info, int maxConnectTry)
    {
        (_userInfo, _connectRetryCount, _maxConnectRetryCount, ConnectRetryStatus) = (info, 0, maxConnectTry, NetworkRetryStatus.NONE);
        Connect();
    }

    public IEnumerator RetryConnect(float wait_time)
    {
        ConnectRetryStatus = NetworkRetryStatus.DOING;
        yield return Wait.Seconds(wait_time);
        _connectRetryCount++;
        Connect();
        ConnectRetryStatus = NetworkRetryStatus.WAIT_RESPONSE;
    }

    /// <summary>The service knows the room by its id, so that any number of rooms may bear the same name.</summary>
    public void CreateRoom(MatchingMode matchingMode, string password, RoomType roomType, uint multiLiveDifficultyId, string roomName,
        string liveDifficultyType)
    {
        var room = NewRoom(matchingMode, password, roomType, multiLiveDifficultyId, roomName, liveDifficultyType);
        Client.CreateRoom(room.roomId, CreateRoomOptions(room));
    }

    public static VaskRoomMember[] CreateDefaultRoomMemberForOwner(ulong userId) =>
        [new() { uid = $"{userId}", rank = "1", lsi = "" }, .. Enumerable.Repeat(new VaskRoomMember(), MAX_PLAYERS - 1)];

    public RoomOptions CreateRoomOptions(VaskRoomProperties room) => new(MAX_PLAYERS, Table(
        (KEY_STATUS, room.status),
        (KEY_COMMENT, room.comment),
        (KEY_PASSWORD, room.password),
        (KEY_MATCHING_MODE, room.matchingMode),
        (KEY_OWNER_NAME, _userInfo!.userName),
        (KEY_MEMBER_INFO_JSON, room.roomPartyJson),
        (KEY_ROOM_TYPE, room.roomType),
        (KEY_LIVE_DIFFICULTY_ID, room.multiLiveDifficultyId),
        (KEY_LIVE_SEQUENCE_COUNT, room.liveSequenceCount),
        (KEY_ROOM_NAME, room.roomName),
        (KEY_MATCHING_USER_MAP, room.matchingUserMap),
        (KEY_ROOM_ID, room.roomId),
        (KEY_LIVE_DIFFICULTY_TYPE, room.liveDifficultyType),
        (KEY_CLIENT_VERSION, room.clientVersion)), ListedKeys);

    public void JoinOrCreateRoom(VaskRoomProperties roomProperties) =>
        Client.JoinRoom(roomProperties.roomId, CreateRoomOptions(roomProperties));

    public void JoinRoom(VaskSearchedRoomData roomData) => Client.JoinRoom(roomData.roomName);

    public void JoinRoomInvite(string roomId) => Client.JoinRoom(roomId);

    /// <summary>Joins the lobby's oldest public room of that level that is still matching, or opens one.</summary>
    public void JoinRoomQuickMatch(RoomType roomType, uint multiLiveDifficultyId)
    {
        var room = NewRoom(MatchingMode.RANDOM_MATCH, "", roomType, multiLiveDifficultyId, "",
            RoomLevels.LiveDifficultyTypeOf(roomType, multiLiveDifficultyId));
        Client.JoinRandomRoom(Table(
            (KEY_MATCHING_MODE, MatchingMode.RANDOM_MATCH),
            (KEY_ROOM_TYPE, roomType),
            (KEY_LIVE_DIFFICULTY_ID, $"{multiLiveDifficultyId}"),
            (KEY_STATUS, Status.MATHING)), MAX_PLAYERS, room.roomId, CreateRoomOptions(room));
    }

    /// <summary>Lists the lobby's rooms, in place of any search that still runs; it fails when no lobby is joined in time.</summary>
    public void SearchRooms(RealTimeNetworkHandler? completeSearchRooms, Action? onErrorSearchRooms)
    {
        StopSearchRooms();
        searchRoomCoroutine = StartRoutine(Search(completeSearchRooms, onErrorSearchRooms));
    }

    /// <summary>A quick match needs no list, since the service picks the room: the search is complete at once.</summary>
    public void SearchRoomsQuick(RealTimeNetworkHandler? completeSearchRooms)
    {
        StopSearchRooms();
        completeSearchRooms?.Invoke();
    }

    public void StopSearchRooms() => searchRoomCoroutine?.Stop();

    public override void OnConnectedToMaster() => Client.JoinLobby(joinLobbyName);

    public override void OnJoinedLobby()
    {
        ConnectRetryStatus = NetworkRetryStatus.FINISHED;
        SetMultiPlayState(MULTIPLAY_STATE_LOBBY);
        onJoinedLobby?.Invoke();
    }

    public override void OnJoinedRoom() => onJoinedRoom?.Invoke();

    public override void OnJoinFailed(JoinKind kind)
    {
        base.OnJoinFailed(kind);
        (kind == JoinKind.Create ? onErrorCreateRoom : kind == JoinKind.Named ? onRelayJoinRoomFailed : onRelayRandomJoinFailed)
            ?.Invoke(errorInfo);
    }

    public override void OnFailedToConnect(DisconnectCause cause) => OnConnectionFailed(cause);

    public override void OnConnectionFailed(DisconnectCause cause)
    {
        base.OnConnectionFailed(cause);
        ConnectRetryStatus = NetworkRetryStatus.FINISHED;
        if (_maxConnectRetryCount == 0 || _connectRetryCount + 1 < _maxConnectRetryCount)
            StartRoutine(RetryConnect(RetrySeconds));
        else
            onErrorDisconnected?.Invoke(errorInfo);
    }

    /// <summary>A minimised game stands still while its connection lives: it would lead a room that can never start.</summary>
    protected override void OnPause(bool paused)
    {
        if (paused)
            Client.Abandon();
    }

    VaskRoomProperties NewRoom(MatchingMode matchingMode, string password, RoomType roomType, uint multiLiveDifficultyId, string roomName,
        string liveDifficultyType)
    {
        var party = MultiPlayUtil.SerializeRoomMemberInfo(CreateDefaultRoomMemberForOwner(_userInfo!.NumericalUserId));
        return new($"{Guid.NewGuid()}", matchingMode, "room_comment", password, party, roomType,
            $"{multiLiveDifficultyId}", 0, roomName, [], liveDifficultyType);
    }

    /// <summary>Whichever of the three applies leads to the lobby.</summary>
    void Connect()
    {
        Client.LeaveRoom();
        Client.JoinLobby(joinLobbyName);
        ConnectRelay();
        MyPlayer.Name = _userInfo!.userName;
        _userInfo.WriteTo(MyPlayer.Properties);
    }

    IEnumerator Search(RealTimeNetworkHandler? complete, Action? fail)
    {
        SearchedRoomResultData = [];
        for (var time = 0f; NetworkDetailState != RoomClientState.InLobby; time += Time.Delta)
        {
            if (time > SearchPatience)
            {
                fail?.Invoke();
                yield break;
            }
            yield return null;
        }
        for (var i = 0; i < Rereads && Client.RoomList.Count == 0; i++)
            yield return Wait.Seconds(RereadSeconds);
        SearchedRoomResultData = [.. Client.RoomList.Select(VaskSearchedRoomData.Of)];
        yield return null;
        complete?.Invoke();
    }

    static Dictionary<string, RoomValue> Table(params (string Key, object Value)[] entries) =>
        entries.ToDictionary(entry => entry.Key, entry => RoomValue.Of(entry.Value));
}
