/*
 * Tests a live with others from the player's side, with the master's part played by a second
 * RoomClient in the same process. Meet puts both into a new room, and GoTo leads them through
 * vote, draw, ready, registration and download, stopping where the player waits for the master.
 * The master acts through Write, which changes the room's properties, and Reach, which sets flags
 * in its own state; both return once the player's client has received the change. Deliver does
 * that waiting by pumping both clients. Between these calls the master is silent, which some tests
 * use as the failure itself.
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

namespace Lanelight.Flows;

/// <summary>From the vote to the result as an ordinary member, behind a master who is a scripted room client.</summary>
public sealed class RoomMemberFlows : FlowTest
{
    /// <summary>
    /// The song the master draws. The player votes for 24, so the two can't be confused when the
    /// start data is checked.
    /// </summary>
    const uint Song = 7;

    /// <summary>
    /// One client for the whole test. Meet disconnects it and connects it anew for each room.
    /// </summary>
    readonly RoomClient master = new();
    readonly Caller account;
    /// <summary>
    /// Set by Meet to a new id each time, and needed later to register the live and to check the
    /// record.
    /// </summary>
    string roomId = "";

    public RoomMemberFlows()
    {
        StartAtHome();
        Play("levels");
        account = Task.Run(() => Caller.Register(Server.Address)).Result;
    }

    /// <summary>
    /// Named after what the player waits for, in the order in which GoTo gets there. A stage added
    /// here needs its own exit in GoTo, or it would run on to the end as Download does.
    /// </summary>
    enum Stage { Vote, Draw, Ready, Registration, Download }

    static RoomClient Own => RoomNetwork.Instance.Client;

    public override void Dispose()
    {
        master.Disconnect();
        base.Dispose();
    }

    [Fact]
    public void A_member_plays_the_masters_draw_at_its_own_difficulty()
    {
        GoTo(Stage.Download);
        Reach(MULTIPLAY_STATE_DONWLOAD_COMPLETE);
        Play("wait for InGameManager");

        var (start, record) = (RhythmGameStartData.Instance, MatchingDataFile.ReadMatchingData()!);
        // The song is the master's, the difficulty the player's own choice from "ready hard".
        Assert.Equal((Song, "hard", RhythmGamePlayMode.Multi), (start.MusicId, start.Difficulty, start.PlayMode));
        // The sequence number 3 and the live type are those that Register sent. The master comes
        // first in the members and keeps expert, without affecting the player's hard.
        Assert.Equal((roomId, 3u, "random_match"), (record.roomId, record.liveSequenceCount, record.liveType));
        Assert.Equal([(0u, "expert"), (1u, "hard")],
            record.members!.Values.Select(member => (member.displayIndex, member.musicDifficulty)));
    }

    [Theory]
    [InlineData(true, "Mara has lost the connection.")]
    [InlineData(false, "The connection to the others broke off.")]
    public void A_master_who_leaves_or_falls_silent_at_any_stage_ends_the_wait(bool leaves, string message)
    {
        // Each stage starts from a new room within one session, so anything left over from the
        // room before would show in the next round.
        foreach (var stage in Enum.GetValues<Stage>())
        {
            GoTo(stage);
            if (leaves)
            {
                master.Disconnect();
                // The player's client becomes master when it learns that Mara has gone. In the
                // other case nothing is done at all: nobody pumps the master during the script,
                // and its silence has to be noticed.
                Deliver(() => Own.IsMaster);
            }
            ConfirmAndLeave(message);
        }
    }

    [Fact]
    public void Being_minimised_at_any_stage_ends_in_one_dialog()
    {
        foreach (var stage in (Stage[])[Stage.Vote, Stage.Draw, Stage.Ready, Stage.Registration])
        {
            GoTo(stage);
            Scene.Pause(true);
            Scene.Pause(false);
            ConfirmAndLeave("You were away for too long and lost the others.");
        }
    }

    [Fact]
    public void Being_minimised_in_the_song_leaves_the_room_and_leads_home()
    {
        GoIntoTheSong();
        Scene.Pause(true);
        Scene.Pause(false);
        // Seen from the master's side: the player has really left the room and hasn't merely
        // closed the screen.
        Deliver(() => master.Room!.Players.Count == 1);
        Play("""
            gone PauseDialog
            tap ConfirmCommonDialog/ConfirmButton
            wait for ScreenLayerHome
            """);
        // The song's music has ended with it, so the menu has to start its own.
        Until(() => Content.SoundManager.Instance.IsPlayingBGM);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_result_outlasts_an_end_of_the_program_while_it_waits_for_the_others_and_a_cancel(bool cancels)
    {
        var play = GoIntoTheSong();
        // Ends the song by calling its outro and the end of the clear animation, so that nobody
        // has to play it. The master never finishes, which keeps the player waiting for the
        // others.
        Scene.Find<MultiPlayFlow>()!.OutroAnimation();
        play.OnGameClearAnimationFinished();
        Play("wait for \"Waiting for the others to finish.\"");
        if (cancels)
        {
            // In this case the sending itself fails, and the player gives up on trying again. The
            // result must be kept all the same.
            Server.Order("fail POST suite/user/{user}/multiroom/{room} 500");
            Play("""
                allow multiroom
                wait for ConfirmCommonDialog
                tap ConfirmCommonDialog/ConfirmButton
                wait for SelectableCommonDialog
                tap SelectableCommonDialog/CancelButton
                wait for ScreenLayerHome
                """);
        }
        // Nothing has been paid yet, so the experience found after the restart can have come from
        // the late result alone.
        Assert.Equal(0u, UserDataManager.Instance.UserInfo!.exp);

        Start("device");
        Play("""
            wait 1.5
            tap Title/Touch
            wait for "The result of Salt & Citrus has arrived*"
            tap ConfirmCommonDialog/ConfirmButton
            wait for ScreenLayerHome
            """);
        Assert.NotEqual(0u, UserDataManager.Instance.UserInfo!.exp);
        Assert.Null(PersistentDataUtility.LoadUnsentResults()?.entries);
    }

    [Fact]
    public void A_download_is_tried_seven_times_before_the_room_is_left()
    {
        GoTo(Stage.Registration);
        Play("allow assetbundle\nwait 1");
        // Seven failures are ordered before Register, because the member begins its download once
        // the master reports the registration.
        for (var i = 0; i < 7; i++)
            Server.Order($"fail GET assetbundle/{PlayContent.MusicBundle} 503");
        Register();
        // The first try and five repeats each end in an offer to try again, and the sixth tap
        // starts the seventh try. When that fails too, the message is a different one and leads
        // out of the room.
        for (var i = 0; i < 6; i++)
            Play("wait for \"The download broke off.*\"\ntap ConfirmCommonDialog/ConfirmButton\nwait 0.3");
        ConfirmAndLeave("The download keeps breaking off.*");
    }

    /// <summary>
    /// The message may end in a star to match a longer text. After one tap no dialog may remain, so
    /// a second one for the same loss would fail here.
    /// </summary>
    void ConfirmAndLeave(string message)
    {
        Play($"""
            wait for "{message}"
            tap ConfirmCommonDialog/ConfirmButton
            expect ScreenLayerMultiPlayLiveLevelSelect
            gone ConfirmCommonDialog
            gone Stamps
            """);
        Assert.Null(Own.Room);
    }

    /// <summary>Up to where the player waits for the master to do that stage.</summary>
    void GoTo(Stage stage)
    {
        // Each stage builds on the ones before it, so the method runs through them in order and
        // returns at the one asked for.
        Meet();
        ScreenManager.Instance.ChangeUIScreen(MenuScreenType.MultiPlayMusicSelect);
        Play("expect MultiPlayMusicSelect/UserCell0 \"Mara\"");
        if (stage == Stage.Vote)
            return;

        // The song of the last live is still in the room, and must not be taken for the draw.
        Reach(MULTIPLAY_STATE_SELECTED_MUSIC | MULTIPLAY_STATE_SHUFFLE_READY, (KEY_SELECTED_MUSIC_ID, $"{Song}"));
        Play("vote 24\nwait 1");
        if (stage == Stage.Draw)
            return;

        // The draw names the song and whose vote it was, and is written before the flags that
        // announce it.
        Write((KEY_THEME_MUSIC_ID, $"{Song}"), (KEY_THEME_SELECTED_USER_ID, $"{account.Account.userId}"));
        Reach(MULTIPLAY_STATE_SHUFFLE_MUSIC | MULTIPLAY_STATE_DECIDED_MUSIC);
        Play("ready hard");
        if (stage == Stage.Ready)
            return;

        // The difficulty 3 is what the match record later shows as "expert". It travels together
        // with the flags, so the player never sees the start without it.
        Reach(MULTIPLAY_STATE_READY_LIVE | MULTIPLAY_STATE_START_LIVE, (KEY_MUSIC_DIFFICULTY, 3));
        Play("expect ScreenLayerMultiPlayLoading");
        if (stage == Stage.Registration)
            return;

        Register();
        Play("wait for \"100%\"");
    }

    /// <summary>
    /// Both flags are set at once, so the player doesn't have to wait for the master a second time.
    /// Loading a song takes long, hence the greater patience.
    /// </summary>
    InGameManager GoIntoTheSong()
    {
        GoTo(Stage.Download);
        Reach(MULTIPLAY_STATE_DONWLOAD_COMPLETE | MULTIPlAY_STATE_WAIT_MUSIC_START);
        Until(() => Scene.Find<InGameManager>()?.GameStateCurrent_.IsPlaying() == true, Drive.Driver.LongPatience);
        return Scene.Find<InGameManager>()!;
    }

    void Register()
    {
        // The sequence number here has to be the one written into the room below, since the
        // player's live is looked up by both.
        var live = new MultiRoom { roomId = roomId, seq = 3, liveType = "random_match", musicId = Song, multiDifficulty = 1 };
        (live.master, live.member1) = (account.Account.userId, Own.LocalPlayer.UserId);
        // The room is registered with the server first and announced afterwards, with the flag
        // last. The player acts on the flag and must find the rest in place.
        Task.Run(() => account.Call<EmptyResponse>(HttpMethod.Post, "multiroom", live)).Wait();
        Write((KEY_LIVE_SEQUENCE_COUNT, 3));
        Reach(MULTIPLAY_STATE_CREATE_ROOM_INFO_FINISHED);
    }

    /// <summary>A new room of two, as matching leaves it.</summary>
    void Meet()
    {
        master.Disconnect();
        var mine = master.LocalPlayer.Properties;
        // Reach adds flags to those already set. Without this, a new room would begin with the
        // states of the last one.
        mine.Clear();
        (roomId, mine[KEY_USER_ID], mine[KEY_USER_NAME]) = ($"{Guid.NewGuid()}", $"{account.Account.userId}", "Mara");
        master.Connect(Server.Address, RealTimeNetworkBase.USE_RELAY_VERSION,
            new Dictionary<string, string> { ["X-Signature"] = account.Account.hash!, ["X-Token"] = account.Token! });
        Deliver(() => master.IsConnected);
        master.CreateRoom(roomId, new(5, [], []));
        Deliver(() => master.Room != null);

        Play("wait 1");
        var lobby = new LobbyManager();
        var door = new SceneObject("Door", lobby);
        Scene.Add(door);
        // Set before connecting, so that the callback is there when the lobby is entered.
        lobby.onJoinedLobby = () => lobby.JoinRoomInvite(roomId);
        lobby.ConnectRelayLobby("test");
        Deliver(() => lobby.IsConnectRoom);
        // The lobby object was needed just to get in; the room itself lives on in the player's
        // client.
        door.DestroyNow();
        Deliver(() => master.Room!.Players.Count == 2);

        var party = master.Room!.Players.Select((player, i) => VaskRoomMember.Of(new(player), i));
        // Five entries for the five places: the two players and three empty ones.
        var table = MultiPlayUtil.SerializeRoomMemberInfo([.. party, new(), new(), new()]);
        // The room starts with 24 as its song, chosen by the player, as if left from an earlier
        // live. The master's draw has to replace both values.
        Write((KEY_ROOM_ID, roomId), (KEY_LIVE_DIFFICULTY_ID, "1"), (KEY_MEMBER_INFO_JSON, table),
            (KEY_THEME_MUSIC_ID, "24"), (KEY_THEME_SELECTED_USER_ID, $"{Own.LocalPlayer.UserId}"));
    }

    /// <summary>
    /// Returns when the player's copy of the room holds each changed value, so a flag raised after
    /// it can't overtake the data.
    /// </summary>
    void Write(params (string Key, object Value)[] changes)
    {
        foreach (var (key, value) in changes)
            master.Room!.Properties[key] = value;
        master.PushRoomProperties();
        Deliver(() => changes.All(change => change.Value.Equals(Own.Room!.Properties[change.Key])));
    }

    void Reach(int flags, params (string Key, object Value)[] changes)
    {
        var mine = master.LocalPlayer.Properties;
        foreach (var (key, value) in changes)
            mine[key] = value;
        // Flags add up: a state of 1 with flag 2 becomes 3, so stages already reached stay
        // reached. The other changes go out in the same push.
        mine[KEY_MULTI_PLAY_STATE] = mine.Int(KEY_MULTI_PLAY_STATE) | flags;
        master.PushPlayerProperties();
        // Passes when all the given flags have arrived, whatever others are set. It reads the
        // state of the room's master, so it needs Mara still to be that.
        Deliver(() => (Own.Room!.Master.Properties.Int(KEY_MULTI_PLAY_STATE) & flags) == flags);
    }

    /// <summary>The game's time stands still until a message has arrived, so that a busy machine runs into none of its limits.</summary>
    void Deliver(Func<bool> hasArrived) => Assert.True(SpinWait.SpinUntil(() =>
    {
        // Both clients are pumped, since an answer to one may depend on the other. The limit of 30
        // seconds is real time, and running into it fails the test.
        master.Dispatch();
        Own.Dispatch();
        return hasArrived();
    }, TimeSpan.FromSeconds(30)));
}
