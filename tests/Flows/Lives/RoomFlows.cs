/*
 * Tests searching, creating, joining and leaving rooms from the player's side. The program under
 * test runs as usual and is driven by Play, while Open and Enter bring in other people, each a
 * RoomClient with a freshly registered account. Those clients react to nothing by themselves: they
 * are pumped just while Enter waits for a step, and afterwards stay in their room silent until
 * they disconnect. Several tests build on that silence, as with a master who never starts or a
 * member who never answers. Dispose disconnects everyone who was brought in.
 */
using Lanelight.Client;
using Lanelight.Engine;
using Lanelight.Frame;
using Lanelight.MultiLive;
using Lanelight.MultiLive.Rooms;
using Lanelight.Protocol;
using Lanelight.Protocol.Rooms;
using static Lanelight.MultiLive.VaskRoomProperties;
using static Lanelight.Protocol.RoomKeys;

namespace Lanelight.Flows;

/// <summary>A new player at the levels of rooms, among other people who are bare clients of the room service.</summary>
public sealed class RoomFlows : FlowTest
{
    /// <summary>
    /// Filled by Enter before a person connects, so that someone whose connection or join fails is
    /// disconnected as well.
    /// </summary>
    readonly List<RoomClient> people = [];

    /// <summary>
    /// Guests are there from the start; a test that needs the player to be alone in a room sends
    /// the order "guests 0".
    /// </summary>
    public RoomFlows() : base(hasGuests: true)
    {
        StartAtHome();
        Play("levels");
    }

    /// <summary>
    /// The program's own connection, as opposed to those in people. Tests read it to see whether a
    /// room or a connection is left over.
    /// </summary>
    static RoomClient Own => RoomNetwork.Instance.Client;

    public override void Dispose()
    {
        people.ForEach(person => person.Disconnect());
        base.Dispose();
    }

    [Fact]
    public void Each_refusal_of_a_number_says_why_and_leaves_the_dialog_for_another_try()
    {
        // Each room differs from a joinable one in a single respect. This one has one place, which
        // its creator already fills.
        Open("00001", places: 1);
        Open("00002", (KEY_STATUS, Status.END_MATCHING));
        Open("00003", (KEY_CLIENT_VERSION, "0.0"));
        Open("00004", (KEY_LIVE_DIFFICULTY_ID, "4"));
        // The remainder lies between 0 and 6, so the id lies between 101 and 107. A day number of
        // 3 gives 106, and 6 wraps round to 102.
        var ofAnotherDay = 101 + ((TimeUtility.GetNowDayOfWeekAsUInt() + 2) % 7);
        Open("00005", (KEY_ROOM_TYPE, RoomType.Weekly), (KEY_LIVE_DIFFICULTY_ID, $"{ofAnotherDay}"));
        // The one room with nothing wrong, for the last try after all the refusals.
        Open("00006");
        Play("tap LevelSelect/Private\ntap PrivateRoomTopDialog/Join");
        (string Number, string Answer)[] refusals =
        [
            ("99999", "No room with this number*"), ("00001", "This room is full."), ("00002", "They've begun*"), ("00003", "*another version*"),
            ("00004", "160,000"), ("00005", "No room with this number*"),
        ];
        // The dialog for the number has to survive each answer, because Join taps into it again in
        // the next round without opening it.
        foreach (var (number, answer) in refusals)
        {
            Join(number);
            Play($"expect \"{answer}\"\nshot refused-{number}\ntap ConfirmButton\ngone ConfirmButton");
        }
        // The number is typed with a space and still finds room 00006. There the player is no
        // master, so no Start is shown.
        Join("00 006");
        Play("expect ScreenLayerMultiPlayMatching\ngone Matching/Start");
    }

    [Fact]
    public void A_member_takes_over_from_the_master_and_a_leaver_ends_the_room_only_after_matching()
    {
        // The order of joining decides what follows: Al, the player, Bo, Cy. When Al leaves, the
        // player is next in line and gets Start, with Bo and Cy in the cells behind.
        var master = Open("00001");
        Play("tap LevelSelect/Private\ntap PrivateRoomTopDialog/Join");
        Join("00001");
        Play("expect ScreenLayerMultiPlayMatching");
        var second = Enter("Bo", person => person.JoinRoom("00001"));
        Enter("Cy", person => person.JoinRoom("00001"));

        master.Disconnect();
        Play("wait for Matching/Start\nexpect MatchingUserCell_1/Name Bo\nexpect MatchingUserCell_2/Name Cy");
        // Cy moves up from cell 2 to cell 1 and the freed cell waits again. No dialog appears,
        // since a loss during matching is ordinary.
        second.Disconnect();
        Play("wait for MatchingUserCell_2/Spinner\nexpect MatchingUserCell_1/Name Cy\ngone ConfirmCommonDialog");

        // Cy never answers the end of matching, and is kicked.
        Play("""
            tap Matching/Start
            wait for "Cy has lost the connection."
            tap ConfirmButton
            expect LevelSelect/Search
            """);
        // The screen must be gone altogether, not just hidden behind the level selection.
        Assert.False(ScreenManager.Instance.IsInstantiatedScreen(MenuScreenType.MultiPlayMatching));
    }

    [Fact]
    public void The_stamp_window_keeps_the_last_ten_and_survives_files_that_no_longer_fit()
    {
        // Eleven entries, one more than the history keeps, and 999 is a stamp that can't be shown.
        PersistentDataUtility.SaveStampHistoryCacheData([999, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10]);
        // Neither number is a page that exists, so the window has to open on one that does.
        PersistentDataUtility.SaveStampLastPageCacheData([7, -1]);
        Server.Order("guests 0");
        Play("""
            tap LevelSelect/Search
            tap StampSelect/Stamps
            gone NextPage
            tap stampIcon14
            expect MatchingUserCell_0/StampBody
            tap StampSelect/Stamps
            tap StampSelect/Tab1
            expect NoStamps
            tap StampSelect/Tab2
            tap stampIcon5
            gone StampBody
            tap StampSelect/Stamps
            wait 0.5
            key Escape
            gone StampSelect/Tray
            wait 1
            expect ScreenLayerMultiPlayMatching
            """);
        // From 1 to 10, the new 14 pushes out the oldest, 1. Then 5, already in the list, moves to
        // the end and isn't entered twice. The unknown 999 has gone, which leaves exactly ten.
        Assert.Equal([2, 3, 4, 6, 7, 8, 9, 10, 14, 5], PersistentDataUtility.LoadStampHistoryCacheData()!);
        Assert.Equal(2, PersistentDataUtility.LoadStampLastTabCacheData());

        // Each shows, however soon it follows the last.
        foreach (var stamp in (uint[])[1, 2])
            MultiPlayMenuSocketManager.Find()!.OnRecvStamp!(new(UserDataManager.Instance.UserInfo!.userId, stamp));
        Assert.Equal(2u, Scene.Find<StampBody>()!.StampId);
    }

    [Fact]
    public void A_weekly_room_is_refused_once_its_day_is_over()
    {
        // The weekly level is chosen while its day still lasts; the clock moves on just
        // afterwards.
        Play("tap LevelSelect/Tab1");
        Server.Order("time +1d");
        var isHeard = false;
        // The order changes the server's clock, and the client has to hear from the server before
        // it can notice. Without waiting for this answer, the search could start while the client
        // still believes in the old day.
        VaskAPIExecutor.Instance.Execute(new GetServerSystemAPI(), _ => isHeard = true);
        Until(() => isHeard);
        Play("""
            tap LevelSelect/Search
            expect ConfirmCommonDialog "Another day"
            tap ConfirmButton
            expect ScreenLayerMultiPlayEntrance
            """);

        MasterCommonConfig[] term = [new() { commonConfigType = "Weekly_Multi_Valid_Term", value = "TRUE", startAt = 10, endAt = 12 }];
        // Both ends are outside the term: with 10 and 12 as its bounds, 11 is within and 10 and 12
        // are not. The value "TRUE" also shows that capitals are accepted.
        Assert.Equal([false, true, false], new ulong[] { 10, 11, 12 }.Select(now => RoomLevels.IsWeeklyTerm(term, now)));
    }

    [Fact]
    public void Out_of_term_no_weekly_room_is_offered()
    {
        // Changes the client's loaded data and not the server's. The script then leaves the level
        // selection and enters it again, so that the screen is set up with the new values.
        foreach (var term in MasterDataManager.Instance.GetMasterCommonConfigMap()!.entries!.Values)
            term.value = "false";
        Play("""
            tap Header/BackButton
            wait for MultiPlayEntrance/TalkWindow
            tap MultiLive
            tap LevelSelect/Tab1
            expect LevelSelect/OutOfTerm
            gone LevelSelect/Balloon
            shot out-of-term
            """);
        // The tab can still be opened to explain itself, but the button must not start a search.
        Assert.False(Scene.Find("Search")!.Get<VaskUIButton>()!.Enabled);
        Play("tap LevelSelect/Private\ntap PrivateRoomTopDialog/Create\ntap \"Today only\"\nshot out-of-term-private");
        Assert.False(Scene.Find<PrivateRoomCreateDialog>()!.OkButton.Enabled);
    }

    [Fact]
    public void A_weekly_private_room_gets_a_new_number_when_its_own_is_taken()
    {
        // Copy is the way to learn the number the dialog has drawn. Opening a room with it makes
        // the player's own attempt collide.
        Play("tap LevelSelect/Private\ntap PrivateRoomTopDialog/Create\ntap \"Today only\"\ntap PrivateRoomCreateDialog/Copy");
        var taken = Clipboard.Text;
        Open(taken);
        Play("""
            tap PrivateRoomCreateDialog/OkButton
            expect "Another room has this number.*"
            shot number-taken
            tap ConfirmButton
            tap PrivateRoomCreateDialog/Copy
            tap PrivateRoomCreateDialog/OkButton
            expect MatchingUserCell_0/State Ready
            shot weekly-private
            """);
        var room = Scene.Find<VaskMatchingManager>()!;
        // The clipboard now holds the number copied after the collision, so this checks that the
        // room was created with the number the dialog showed last.
        Assert.Equal((LiveType.WEEKLY_PRIVATE, Clipboard.Text), (GetLiveType(room), room.RoomProperties.Text(KEY_PASSWORD)));
        Assert.True(RoomLevels.IsOpenToday(RoomType.Weekly, room.RoomProperties.Id(KEY_LIVE_DIFFICULTY_ID)));
    }

    /// <summary>The room's answers are held back, so that the search is still running however fast the server is.</summary>
    [Fact]
    public void A_search_that_is_cancelled_or_minimised_leaves_no_connection_and_the_next_one_works()
    {
        Server.Order("guests 0");
        // Two rounds, one for each way to cancel; the second also proves that a search can follow
        // a cancelled one.
        foreach (var cancel in (string[])["tap SearchRoomDialog/CancelButton", "key Escape"])
        {
            BeginSearch();
            Play($"{cancel}\ngone SearchRoomDialog");
            Assert.Equal(RoomClientState.Created, Own.State);
        }
        // The same interruption is tried at three points, each with its own message: while
        // searching, when the room is entered but its screen isn't ready, and inside matching with
        // the stamp window open.
        BeginSearch();
        Minimise();
        // Lets the answers through again, or the next search would wait for ever.
        Own.IsPaused = false;
        Play("expect \"The room's door is stuck*\"\ntap ConfirmButton\ntap LevelSelect/Search");

        // Stops at the first moment a room exists, before the script can wait for the matching
        // screen.
        Until(() => Own.Room != null);
        Minimise();
        Play("expect \"The connection to the others broke off.\"\ntap ConfirmButton\ntap LevelSelect/Search");

        Play("expect MatchingUserCell_0/State Ready\ntap StampSelect/Stamps");
        Minimise();
        Play("expect \"You were away*\"\nshot minimised\ntap ConfirmButton\nexpect LevelSelect/Search\ngone StampSelect");

        // Calls the button's handler directly and holds the answers back in the same step, so that
        // no frame runs in between in which an answer could be handled.
        void BeginSearch()
        {
            Play("wait 1");
            Scene.Find<ScreenLayerMultiPlayLiveLevelSelect>()!.OnClickOKButton();
            Own.IsPaused = true;
            Play("shot searching");
        }

        // The state is checked between the two calls, because the connection has to be dropped on
        // going away and not on coming back.
        static void Minimise()
        {
            Scene.Pause(true);
            Assert.Equal(RoomClientState.Created, Own.State);
            Scene.Pause(false);
        }
    }

    /// <summary>
    /// The two ways out are the player's own, by trying Back again after some seconds, and waiting
    /// until the silent master is given up.
    /// </summary>
    [Theory]
    [InlineData("wait 4\ntap Header/BackButton")]
    [InlineData("wait for \"The connection to the others broke off.\"\ntap ConfirmButton")]
    public void A_full_room_whose_master_writes_rubbish_and_never_starts_holds_nobody(string wayOut)
    {
        // A name of 900 brackets, a member table with a list in place of an id, and a fraction as
        // the song. The room must still open, under the name "Private room".
        Open("00001", (KEY_ROOM_NAME, new string('[', 900)), (KEY_MEMBER_INFO_JSON, "[{\"uid\":[]}]"), (KEY_THEME_MUSIC_ID, 1.5f));
        // Al, these three and the player fill the five places. The first tap on Back then leaves
        // the player in the room, which is why a way out has to be tested.
        foreach (var name in (string[])["Bo", "Cy", "Di"])
            Enter(name, person => person.JoinRoom("00001"));
        Play("tap LevelSelect/Private\ntap PrivateRoomTopDialog/Join");
        Join("00001");
        Play("expect Matching/RoomName \"Private room\"\ntap Header/BackButton\nwait 1\nexpect ScreenLayerMultiPlayMatching");
        Play($"{wayOut}\nexpect LevelSelect/Search");
    }

    /// <summary>
    /// Needs the join dialog to be open. The tap gives the field the focus, and the text is then
    /// set on whatever has the focus.
    /// </summary>
    void Join(string number)
    {
        Play("tap PrivateRoomJoinDialog/Number");
        TextInput.Focused!.Value = number;
        Play("tap PrivateRoomJoinDialog/OkButton");
    }

    /// <summary>
    /// Five places unless a test says otherwise.
    /// </summary>
    RoomClient Open(string number, params (string Key, object Value)[] changes) => Open(number, 5, changes);

    RoomClient Open(string number, int places, params (string Key, object Value)[] changes)
    {
        (string Key, object Value)[] usual =
        [
            (KEY_ROOM_ID, number), (KEY_PASSWORD, number), (KEY_MATCHING_MODE, MatchingMode.PRIVATE), (KEY_LIVE_DIFFICULTY_ID, "1"),
            (KEY_CLIENT_VERSION, ClientConfig.ClientVersionShort),
        ];
        // UnionBy keeps the first entry for a key, so a change replaces the usual value: with the
        // version "0.0" passed in, the real one is dropped. Swapping the two lists would silently
        // ignore the changes.
        var table = changes.UnionBy(usual, entry => entry.Key).ToDictionary(entry => entry.Key, entry => RoomValue.Of(entry.Value));
        return Enter("Al", person => person.CreateRoom(number, new RoomOptions(places, table, [.. table.Keys])));
    }

    /// <summary>
    /// Brings a new person as far as being in a room, and returns the client so that a test can
    /// make it leave. The join action may create a room or enter one; it runs once the person is in
    /// the lobby for private rooms. Registration runs on another thread, and this one blocks until
    /// it is done.
    /// </summary>
    RoomClient Enter(string name, Action<RoomClient> join)
    {
        var (caller, person) = (Task.Run(() => Caller.Register(Server.Address)).Result, new RoomClient());
        people.Add(person);
        person.LocalPlayer.Properties[PlayerKeys.KEY_USER_ID] = $"{caller.Account.userId}";
        person.LocalPlayer.Properties[PlayerKeys.KEY_USER_NAME] = name;
        person.LocalPlayer.Properties[PlayerKeys.KEY_MULTI_PLAY_STATE] = MultiPlayState.MULTIPLAY_STATE_MATCHING;
        person.Connect(Server.Address, RealTimeNetworkBase.USE_RELAY_VERSION,
            new Dictionary<string, string> { ["X-Signature"] = caller.Account.hash!, ["X-Token"] = caller.Token! });
        Await(() => person.IsConnected);
        person.JoinLobby(LobbyNames.PRIVATE_ROOM_LOBBY_NAME);
        Await(() => person.State == RoomClientState.InLobby);
        join(person);
        Await(() => person.Room != null);
        return person;

        // A bare client handles messages and keeps its time just when told to, so both are done at
        // each check of the condition. Once the last wait ends, nobody does this for the person
        // any more.
        void Await(Func<bool> condition) => Until(() =>
        {
            person.Dispatch();
            person.Advance(Time.Delta);
            return condition();
        });
    }
}
