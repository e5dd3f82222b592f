/*
 * Plays whole rooms through the real client, from matching to the results, and checks what happens
 * when members stall, leave or send nonsense. The road holds the server, the peers and the passing
 * of time, and tests move on by waiting until a condition holds. Server guests act by themselves,
 * while peers made by Enter or JoinPeers send what a test passes to Write and Send. Begin opens a
 * play and records the skills performed in it. Errors logged during a test are gathered and fail
 * it at the end.
 */
using Lanelight.Client;
using Lanelight.Engine;
using Lanelight.Frame;
using Lanelight.MultiLive;
using Lanelight.MultiLive.Rooms;
using Lanelight.Play;
using Lanelight.Protocol;
using static Lanelight.Protocol.MultiPlayState;
using static Lanelight.Protocol.PlayerKeys;
using static Lanelight.Protocol.RoomKeys;
using static Lanelight.Tests.CoopRoad;
using MemberInfo = Lanelight.Protocol.SocketRhythmGameAllUserInfoData.MemberInfo;

namespace Lanelight.Game.Tests.MultiLive;

/// <summary>Rooms and plays on a real server, with its guests and with people who say what a test has them say.</summary>
public sealed partial class CoopPlayTests : IDisposable
{
    const uint Song = 24;

    readonly CoopRoad road = new();
    readonly List<string> errors = [];
    /// <summary>
    /// Filled by the callback that Begin registers, in the order in which skills are performed.
    /// </summary>
    readonly List<(int Member, bool IsEncore)> skills = [];

    public CoopPlayTests() => Log.Written += Remember;

    /// <summary>
    /// Looked up at each use, as are the client and the scores below, so a test can use them across
    /// a change of scene or connection.
    /// </summary>
    static InGameManager Play => CoopRoad.Game;

    static RoomClient Own => RoomNetwork.Instance.Client;

    static int[] Scores => Scene.Find<MultiPlayScoreGauge>()!.PlayerScoreArray;

    /// <summary>
    /// Stops listening before the road is taken down, so errors logged by the shutdown do not
    /// count. The assertion comes last, because a failure there must not keep the road from being
    /// disposed.
    /// </summary>
    public void Dispose()
    {
        Log.Written -= Remember;
        road.Dispose();
        Assert.Empty(errors);
    }

    [Fact]
    public void Four_guests_play_a_song_with_the_player_and_stay_for_another()
    {
        road.QuickMatch(level: 4);
        road.Until(() => Room.Players.Count == 5);
        road.LeadToTheStage(Song);
        Begin(DifficultyType.hard);
        Scene.Add(new SceneObject("Hand", new PlayerHand(0)));
        road.Until(() => Play.FeverTimeManager.FeverTimeState == FeverTimeState.FeverLevel_1);
        road.Until(() => Play.GameStateCurrent_ >= GameState.GameClearAnimStart);

        // Copies the scores while the gauge is still in the scene, since Scores searches for it
        // and the menu is loaded further down.
        int[] shown = [.. Scores];
        // Each of the five members performs once, in whatever order, and one of them performs the
        // encore.
        Assert.Equal([0, 1, 2, 3, 4], skills.Where(skill => !skill.IsEncore).Select(skill => skill.Member).Order());
        Assert.Single(skills, skill => skill.IsEncore);
        Assert.Equal(shown.Sum(), Play.InGameRecord_.ReserveTotalScore);
        // Place 0 is the player. The guests must score between half and double of that to pass for
        // fellow players.
        Assert.All(shown, score => Assert.InRange(score, shown[0] / 2, shown[0] * 2));

        road.Until(() => Scene.Name == SceneNames.Menu);
        var (hub, results) = (MultiPlayMenuSocketManager.FindOrCreate(), new Dictionary<ulong, SocketOnePersonResultData>());
        // The callback is added before the client is unpaused, because calls held back during the
        // pause arrive as soon as it ends. Keying by user id makes a repeated result replace the
        // earlier one.
        hub.OnReceiveOnePersonResultCallbackList.Add(result => results[result.UserId] = result);
        Own.IsPaused = false;
        road.Until(() => results.Count == 4);
        var left = MultiPlayUtil.DeserializeRoomGameResult(Room.RoomProperties.Text(KEY_INGAME_RESULT_JSON))!;
        // The room's table keeps the members in the order of the gauge. The single results arrive
        // in no fixed order, so both sides are sorted for the comparison after this one.
        Assert.Equal(shown, left.entries.Values.Select(entry => entry.score));
        Assert.Equal(shown[1..].Order(), results.Values.Select(result => result.Score).Order());

        // Ends the round as its master: hand out the results, report both result states, wait for
        // everybody to finish, then return to matching. Leading to the stage again shows that the
        // room can be used for a second song.
        hub.SendAllUserResult(results.Values);
        VaskRelayUtil.AddMyMultiPlayState(Room, MULTIPLAY_STATE_RESULT_SHOW_READY | MULTIPLAY_STATE_RESULT_FINISH);
        road.Until(() => Room.CheckAllMemberSameState(MULTIPLAY_STATE_RESULT_FINISH, 0));
        Room.SetMultiPlayState(MULTIPLAY_STATE_MATCHING);
        road.Until(() => Room.Players.All(player => Room.GetMultiPlayState(player) == MULTIPLAY_STATE_MATCHING));
        road.LeadToTheStage(Song);
    }

    [Fact]
    public void Guests_never_lead_and_leave_with_the_last_person()
    {
        road.Server.Order("guests 2");
        road.QuickMatch();
        road.Until(() => Room.Players.Count == 3);
        // This peer joins after both guests. When the player disconnects, the two guests and the
        // peer remain, and the peer must become master although the guests have been there longer.
        var other = Enter(peer => peer.JoinRoom(Room.MyRoom!.Name));
        Room.DisconnectRelay(true);
        road.Until(() => other.Room!.Players.Count == 3 && other.IsMaster);

        other.LeaveRoom();
        road.Until(() => other.Room == null);
        other.JoinLobby(LobbyName);
        road.Until(() => other.State == RoomClientState.InLobby);
        // The guests alone do not keep the room open, so the lobby has nothing to list.
        Assert.Empty(other.RoomList);
    }

    [Fact]
    public void A_member_who_stalls_is_kicked_and_a_server_that_goes_away_gives_one_dialog()
    {
        road.Server.Order("guests 2");
        road.QuickMatch();
        road.Until(() => Room.Players.Count == 3);
        road.LeadToTheStage(Song);
        road.Server.Order("guest stalls");
        // Opens the play directly, because Begin would wait for the music and miss the message
        // shown while the stalled guest is awaited.
        road.OpenPlay(Song, DifficultyType.easy);
        road.Until(() => Scene.Find<OtherUserWaitMessage>() != null);
        // The play must start before the limit at which a client gives up. By then the stalled
        // guest has been removed, leaving two of three players.
        road.Until(() => Play.GameStateCurrent_ == GameState.PlayingSound, atMost: RealTimeNetworkBase.GIVE_UP_SECOND - 1);
        Assert.Equal(2, Own.Room!.Players.Count);
        Assert.Null(Scene.Find<OtherUserWaitMessage>());

        // The fever asks for the points of whoever began the play, also of who has left since.
        var gone = Assert.Single(Play.Members, member => Own.Room.Players.All(player => player.UserId != member.UserId));
        // With the points of the two who remain the fever fails, and with those of all three who
        // began it reaches level 1.
        Assert.Equal(FeverTimeState.FeverTimeFailed, FeverOf(Play.Members.Where(member => member != gone)));
        Assert.Equal(FeverTimeState.FeverLevel_1, FeverOf(Play.Members));

        road.Server.Order("off");
        road.Until(() => Play.GameStateCurrent_ == GameState.PauseNone);
        // Gives a second dialog the time to appear, so that finding a single one means something.
        road.Pass(1);
        Assert.Single(Play.Object.GetAllBelow<ConfirmCommonDialog>()).ConfirmButton.OnClickEvent!();
        road.Until(() => Scene.Name == SceneNames.Menu);
        Assert.True(RhythmGameClearData.Instance.RhythmGameInterruptedFlag);
    }

    /// <summary>
    /// Runs one fever from ready to start and returns its outcome. Each member passed in is given
    /// the points of level 1, and the others are given nothing.
    /// </summary>
    static FeverTimeState FeverOf(IEnumerable<StageMember> passing)
    {
        var fever = Play.FeverTimeManager;
        fever.StartFeverTimeCommand(GameCommandType.FeverReady);
        foreach (var member in passing)
            fever.UpdateFeverPointForOneMember(member.Index, FeverTimeManager.FEVER_LEVEL_1_POINT);
        fever.StartFeverTimeCommand(GameCommandType.FeverStart);
        return fever.FeverTimeState;
    }

    [Fact]
    public void A_master_who_never_gets_ready_is_given_up()
    {
        // The peer is master but never writes a state, so the play cannot begin. The player must
        // get a dialog and lose the connection.
        JoinPeers(1);
        road.OpenPlay(Song, DifficultyType.easy);
        road.Until(() => Scene.Find<ConfirmCommonDialog>() != null);
        Assert.False(Own.IsConnected);
    }

    [Fact]
    public void A_member_goes_on_where_the_master_who_left_has_stopped()
    {
        var (master, third) = JoinPeers(2) is [var a, var b] ? (a, b) : default;
        // Listens before the master sends anything, so the first entry is the master's broadcast
        // and later ones come from the player who takes over.
        var heard = new Broadcasts(third);
        road.Peers.ForEach(peer => Write(peer, (KEY_MULTI_PLAY_STATE, MULTIPlAY_STATE_WAIT_MUSIC_START)));
        Begin(DifficultyType.easy);
        // The members score 7, 1007 and 2007 by their place in the room.
        MemberInfo[] members =
            [.. master.Room!.Players.Select((player, i) => new MemberInfo(player.UserId, i, 0, 900, 1000, 1000 * i + 7, 0))];
        // Member 0 performs a skill, and the order of performers for the play is set to 0, 3, 4,
        // 2, 1.
        Send(master, new SocketRhythmGameAllUserInfoData(members, 0, -1, 1, [0, 3, 4, 2, 1]));
        road.Until(() => skills.Count == 1);
        // Place 1 is the player, whose score stays at 0 and is not taken from the master's 1007.
        // Places 3 and 4 are empty.
        Assert.Equal([7, 0, 2007, 0, 0], Scores);

        master.Disconnect();
        // The second broadcast is the first one the player sends as master.
        road.Until(() => heard.Count == 2);
        Send(third, new SocketRhythmGameUserInfoData(third.LocalPlayer.UserId, Score: 5000, PlayedSkillNote: 4));
        road.Pass(9);

        var later = heard[1..];
        // The new master keeps the order it was given. After 0 come 3 and 4, where nobody sits, so
        // the next to perform is 2. That must be announced once, not repeated in each broadcast.
        Assert.All(later, all => Assert.Equal([0, 3, 4, 2, 1], all.SkillCharaArray));
        // The master who left keeps the last known 7, and the third member's own report has raised
        // 2007 to 5000.
        Assert.Equal([7, 0, 5000], later[^1].MemberInfoDictionary.Select(member => member.Score));
        Assert.Equal(2, Assert.Single(later, all => all.SkillPlayedIndex >= 0).SkillPlayedIndex);
        // The encore goes to member 2, who has the highest score. It is announced by now, but the
        // list of skills does not hold it yet.
        Assert.Equal(2, Assert.Single(later, all => all.EncoreSkillPlayerIndex >= 0).EncoreSkillPlayerIndex);
        Assert.Equal([(0, false), (2, false)], skills);
    }

    [Fact]
    public void Rubbish_and_floods_from_a_member_leave_the_masters_play_sound()
    {
        road.Server.Order("guests 1");
        road.QuickMatch();
        road.Until(() => Room.Players.Count == 2);
        var rogue = Enter(peer => peer.JoinRoom(Room.MyRoom!.Name));
        // Fills the player properties with false, oversized and broken values, among them the user
        // id of the player.
        Write(rogue, (KEY_MULTI_PLAY_STATE, MULTIPLAY_STATE_RESULT_SHOW_READY - 1), (KEY_USER_ID, $"{Own.LocalPlayer.UserId}"),
            (KEY_USER_NAME, new string('W', 5000)), (KEY_LEADER_SITUATION_ID, 5),
            (KEY_MY_PARTY_INFO_JSON, "{\"lslv\":[" + new string('1', 9000)),
            (KEY_LEADER_SD_RESOURCE_NAME, "../../x"), (KEY_SITUATION_SKILL_LEVEL, 77), (KEY_MUSIC_DIFFICULTY, -4),
            (KEY_BONDS_EFFECT_SKILL_EFFECT_RATE_VALUE, 1e30f), (KEY_SELECTED_MUSIC_ID, "31337"));
        // Waits for the third player's state to differ from 0, which shows that the properties
        // have arrived.
        road.Until(() => Room.Players is [_, _, var third] && Room.GetMultiPlayState(third) != 0);
        var seen = new VaskSyncMatchingUserInfo(Room.Players[2]);
        // The user id is that of the connection and not the one claimed, the name of 5000 letters
        // is cut to 10, and the difficulty of -4 reads as easy.
        Assert.Equal((rogue.LocalPlayer.UserId, 10, DifficultyType.easy),
            (seen.NumericalUserId, seen.userName.Length, seen.musicDifficulty));
        // Whatever music id was sent, the one read must belong to a known song.
        Assert.NotNull(MasterMusicUtil.GetMusicData(uint.Parse(seen.SelectedMusicId)));

        road.LeadToTheStage(Song);
        Begin(DifficultyType.easy);
        // Sends 200 reports in one go, each claiming a skill note. No more than two skills of this
        // member may come of them.
        for (var i = 0; i < 200; i++)
            Send(rogue, new SocketRhythmGameUserInfoData(rogue.LocalPlayer.UserId, Score: 9, PlayedSkillNote: 1));
        // Claims a huge score in the name of the guest at place 1. The range checked below shows
        // that the guest keeps a score of their own.
        Send(rogue, new SocketRhythmGameUserInfoData(Own.Room!.Players[1].UserId, Score: SocketMessages.LargestNumber));
        road.Pass(12);

        Assert.Equal(2, skills.Count(skill => skill.Member == 2));
        Assert.InRange(Scores[1], 1, 1_000_000);
        Assert.Equal(3, Play.SDCharaContoller.Object.GetAllBelow<InGameSDChara>().Count);
    }

    [Fact]
    public void A_lobby_answers_again_and_lists_private_rooms_of_one_name()
    {
        var joined = 0;
        Lobby.onJoinedLobby = () => joined++;
        // Names the same lobby twice in a row, since a second request for it must call back as
        // well. Index supplies the place, so the calls must add up to 1, 2 and 3.
        foreach (var (count, name) in new[] { LobbyName, LobbyName, LobbyNames.PRIVATE_ROOM_LOBBY_NAME }.Index())
        {
            Lobby.ConnectRelayLobby(name);
            road.Until(() => joined == count + 1);
        }
        Lobby.CreateRoom(VaskRoomProperties.MatchingMode.PRIVATE, "12345", VaskRoomProperties.RoomType.Weekly, 101, "Ours", "weekly_1");
        road.Until(() => Room.IsConnectRoom);
        Assert.Equal(VaskRoomProperties.LiveType.WEEKLY_PRIVATE, VaskRoomProperties.GetLiveType(Room));
        Room.SetMultiPlayState(MULTIPLAY_STATE_MATCHING);
        // Leaves guests the time to come in. The player must still be alone, as this room is
        // private.
        road.Pass(6);
        Assert.Single(Room.Players);

        // The peer keeps the room alive when the player goes back to the lobby, so the search has
        // a room with one player to find.
        Enter(peer => peer.JoinRoom(Room.MyRoom!.Name));
        Lobby.ConnectRelayLobby(LobbyNames.PRIVATE_ROOM_LOBBY_NAME);
        road.Until(() => joined >= 4 && Own.State == RoomClientState.InLobby);
        // Reuses the counter as a signal: it is at least 4 by now, so 0 can come from the finished
        // search alone.
        Lobby.SearchRooms(() => joined = 0, null);
        road.Until(() => joined == 0);
        Assert.Equal(("12345", 1), Lobby.SearchedRoomResultData.Select(room => (room.password, room.playerCount)).Single());
        Lobby.CreateRoom(VaskRoomProperties.MatchingMode.PRIVATE, "54321", VaskRoomProperties.RoomType.Normal, 1, "Ours", "");
        road.Until(() => Room.IsConnectRoom);
    }

    /// <summary>
    /// Registers the callback between opening the play, which provides the skill manager, and the
    /// start of the music, so that no skill is missed.
    /// </summary>
    void Begin(DifficultyType difficulty)
    {
        road.OpenPlay(Song, difficulty);
        Play.SituationSkillManager_.RegisterPlaySituationSkillCallback((skill, isEncore) => skills.Add((skill.charaIndex, isEncore)));
        road.Until(() => Play.GameStateCurrent_ == GameState.PlayingSound);
    }

    /// <summary>The first peer is the master; the player comes second, before any other.</summary>
    List<RoomClient> JoinPeers(int count)
    {
        // The peer creates the room before the player asks to join it, which fixes the order of
        // the players. The others enter one by one afterwards.
        var master = Enter(peer => peer.CreateRoom("room", new(5, [], [])));
        Lobby.onJoinedLobby = () => Lobby.JoinRoomInvite("room");
        Lobby.ConnectRelayLobby(LobbyName);
        road.Until(() => Room.IsConnectRoom);
        while (road.Peers.Count < count)
            Enter(peer => peer.JoinRoom("room"));
        road.Until(() => master.Room!.Players.Count == count + 1);

        // Fills the party up to five places with blank members. With two peers, for example, three
        // people are followed by two blanks.
        var party = master.Room!.Players.Select((player, i) => VaskRoomMember.Of(new(player), i))
            .Concat(Enumerable.Repeat(new VaskRoomMember(), 5));
        var table = master.Room.Properties;
        (table[KEY_ROOM_ID], table[KEY_LIVE_DIFFICULTY_ID]) = ("room", "1");
        table[KEY_MEMBER_INFO_JSON] = MultiPlayUtil.SerializeRoomMemberInfo([.. party.Take(5)]);
        master.PushRoomProperties();
        // The player's copy of the table arrives over the network, so the peers are handed back
        // once it is complete.
        road.Until(() => !Room.IsNullRoomCustomProperty());
        return road.Peers;
    }

    /// <summary>
    /// Registers an account, connects with its signature and token, and returns once the join has
    /// put the peer in a room. Registration runs on the thread pool because this thread blocks on
    /// its result.
    /// </summary>
    RoomClient Enter(Action<RoomClient> join)
    {
        var (caller, peer) = (Task.Run(() => Caller.Register(road.Server.Address)).Result, new RoomClient());
        road.Peers.Add(peer);
        peer.LocalPlayer.Properties[KEY_USER_ID] = $"{caller.Account.userId}";
        peer.Connect(road.Server.Address, RealTimeNetworkBase.USE_RELAY_VERSION,
            new Dictionary<string, string> { ["X-Signature"] = caller.Account.hash!, ["X-Token"] = caller.Token! });
        road.Until(() => peer.IsConnected);
        join(peer);
        road.Until(() => peer.Room != null);
        return peer;
    }

    /// <summary>
    /// Sets all changes first and pushes once, so that they go out together.
    /// </summary>
    static void Write(RoomClient peer, params (string Key, object Value)[] changes)
    {
        foreach (var (key, value) in changes)
            peer.LocalPlayer.Properties[key] = value;
        peer.PushPlayerProperties();
    }

    /// <summary>
    /// Messages of a play use this view, while those about results are sent to the relay view.
    /// </summary>
    static void Send(RoomClient peer, SocketDataCore message) => peer.Call(SocketMessages.Write(SocketMessages.PLAY_VIEW_ID, message));

    void Remember(LogEntry entry)
    {
        // Errors about missing cues are passed over, and any other error fails the test on
        // disposal.
        if (entry.Level == LogLevel.Error && !entry.Text.StartsWith("There is no cue"))
            errors.Add(entry.ToString());
    }

    sealed class Broadcasts : List<SocketRhythmGameAllUserInfoData>, IRoomListener
    {
        public Broadcasts(RoomClient peer) => peer.Listen(this);

        public void OnCall(RoomPlayer sender, int view, string method, object?[] arguments)
        {
            // Reads each call as if the master had sent it, because the master changes during the
            // test. Messages of other kinds are skipped.
            if (SocketMessages.Read(method, arguments, sender.UserId, isFromMaster: true) is SocketRhythmGameAllUserInfoData all)
                Add(all);
        }
    }
}
