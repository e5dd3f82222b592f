/*
 * Checks the rules of rooms, lobbies and calls against a RoomService in memory, without a server
 * or network. A Person connects to the service and stores the events sent to it: Ask sends a
 * request and returns what has been heard, and Take looks without asking. Arrive makes such a
 * person, and Trio fills a room with three, the first of whom is master. News piles up until
 * someone looks, so the order of the looks decides what an assertion sees. Backlog, which limits
 * unread news, and Allowance, which limits the rate of requests, are tried on their own.
 */
using Lanelight.Protocol.Rooms;
using Lanelight.Server.Rooms;
using static Lanelight.Protocol.Rooms.RoomEvent;
using static Lanelight.Protocol.Rooms.RoomRequest;

namespace Lanelight.Server.Tests;

public sealed class RoomRuleTests
{
    static readonly Introduction Somebody = new("Somebody", Table("rank", "7"));
    /// <summary>
    /// Holds three players and has two properties, of which only status is listed for the lobby.
    /// </summary>
    static readonly RoomOptions Three = new(3, new(Table("status", 0)) { ["secret"] = RoomValue.Of(1) }, ["status"]);

    readonly RoomService service = new();
    /// <summary>
    /// Each arrival needs a user id of its own, because a second connection with the same id
    /// replaces the first.
    /// </summary>
    ulong lastUser;

    [Fact]
    public void Random_joins_fill_matching_rooms_one_after_another()
    {
        // The first six rooms each miss the later search in one respect: closed, hidden, another
        // status, another size, another lobby or another version.
        Arrive().Ask(new CreateRoom("closed", Three with { IsOpen = false }, Somebody));
        Arrive().Ask(new CreateRoom("hidden", Three with { IsVisible = false }, Somebody));
        Arrive().Ask(new CreateRoom("playing", Three with { Properties = Table("status", 1) }, Somebody));
        Arrive().Ask(new CreateRoom("larger", Three with { MaxPlayers = 4 }, Somebody));
        Arrive("other").Ask(new CreateRoom("elsewhere", Three, Somebody));
        Arrive(version: "v2").Ask(new CreateRoom("newer", Three, Somebody));
        Arrive().Ask(new CreateRoom("first", Three, Somebody));
        Arrive().Ask(new CreateRoom("second", Three, Somebody));

        // The rooms do have secret set to 1, but it is not a listed key, so a search for it finds
        // nothing.
        Assert.Equal([new JoinFailed(JoinKind.Random)], Arrive().Ask(new JoinRandomRoom(Table("secret", 1), 3, Somebody)));
        // The query is lazy, so the five joins run one by one when the list is made below. Both
        // matching rooms hold their creator and have two free seats, which leaves none for the
        // fifth.
        var found = Enumerable.Range(0, 5).Select(_ => Arrive().Ask(new JoinRandomRoom(Table("status", 0), 3, Somebody))[0]);
        Assert.Equal(["first", "first", "second", "second", null], found.Select(news => (news as RoomJoined)?.Name).ToList());
    }

    [Fact]
    public void Two_who_search_at_the_same_moment_meet()
    {
        // The name and options say what to open when nothing matches. The second search would open
        // spare, but it finds the room that the first has just opened.
        var search = new JoinRandomRoom(Table("status", 0), 3, Somebody, "opened", Three);
        var (first, second) = (Arrive().Ask(search)[0], Arrive().Ask(search with { Name = "spare" })[0]);
        Assert.Equal([("opened", true), ("opened", false)], ((RoomEvent[])[first, second]).Cast<RoomJoined>().Select(room => (room.Name, room.IsNew)));
    }

    [Fact]
    public void A_lobby_shows_listed_keys_until_the_room_is_empty()
    {
        var (watcher, owner) = (Arrive(), Arrive());
        var name = Assert.IsType<RoomJoined>(owner.Ask(new CreateRoom("", Three, Somebody))[0]).Name;
        owner.Ask(new PushRoom(Table("status", 2)));

        Assert.NotEmpty(name);
        Assert.Equal(Table("status", 2), Assert.IsType<ListChanged>(watcher.Take()[^1]).Listing!.Properties);
        Assert.Equal([new RoomLeft()], owner.Ask(new LeaveRoom()));
        Assert.Equal([new ListChanged(name, null)], watcher.Take());
        Assert.Equal([new JoinFailed(JoinKind.Named)], watcher.Ask(new JoinRoom(name, null, Somebody)));
    }

    [Fact]
    public void Full_and_closed_rooms_and_taken_names_are_refused()
    {
        var (a, b, _) = Trio();
        // Options let a join open a missing room, but they do not help when the room exists and is
        // full.
        Assert.Equal([new JoinFailed(JoinKind.Named)], Arrive().Ask(new JoinRoom("room", Three, Somebody)));
        Assert.Equal([new JoinFailed(JoinKind.Create)], Arrive().Ask(new CreateRoom("room", Three, Somebody)));
        b.Ask(new LeaveRoom());
        a.Ask(new SetDoor(false, null));
        Assert.Equal([new JoinFailed(JoinKind.Named)], b.Ask(new JoinRoom("room", null, Somebody)));
        a.Ask(new SetDoor(true, null));
        // Player numbers are not used again: 1 to 3 were given out, so b, who was 2, returns as 4.
        Assert.Equal(4, Assert.IsType<RoomJoined>(b.Ask(new JoinRoom("room", null, Somebody))[0]).You);
    }

    [Fact]
    public void A_number_finds_the_room_that_had_it_first_for_as_long_as_that_lives()
    {
        static RoomOptions Numbered(string number) => Three with { Properties = Table("password", number), ListedKeys = ["password"] };
        var (stranger, owner, watcher) = (Arrive("private"), Arrive("private"), Arrive("private"));
        stranger.Ask(new CreateRoom("old", Numbered("11111"), Somebody));
        owner.Ask(new CreateRoom("new", Numbered("22222"), Somebody));
        watcher.Take();

        // The refused writer is answered with the properties that still hold, so it learns that
        // its room keeps 11111.
        var answer = Assert.IsType<RoomChanged>(Assert.Single(stranger.Ask(new PushRoom(Table("password", "22222")))));
        Assert.Equal(RoomValue.Of("11111"), answer.Properties["password"]);
        Assert.Equal([new JoinFailed(JoinKind.Create)], watcher.Ask(new CreateRoom("late", Numbered("22222"), Somebody)));
        Assert.Empty(watcher.Take());
        Assert.IsType<RoomChanged>(Assert.Single(owner.Ask(new PushRoom(Table("password", "22222")))));

        // The owner was alone, so leaving ends the room and frees its number for the stranger.
        owner.Ask(new LeaveRoom());
        stranger.Ask(new PushRoom(Table("password", "22222")));
        Assert.Equal(Table("password", "22222"), Assert.IsType<ListChanged>(watcher.Take()[^1]).Listing!.Properties);
        foreach (var name in (string[])["a", "b"])
            Assert.IsType<RoomJoined>(Arrive("private").Ask(new CreateRoom(name, Numbered(""), Somebody))[0]);
    }

    [Fact]
    public void Only_the_master_kicks_and_the_next_takes_over()
    {
        var (a, b, c) = Trio();
        Assert.Empty(b.Ask(new Kick(3)));
        service.Disconnect(a.Member);
        // Number 2 has become master, so the request that did nothing before now works. The
        // departure of 1 comes first because b has not looked since.
        Assert.Equal([new PlayerLeft(1, Master: 2), new PlayerLeft(3, Master: 2)], b.Ask(new Kick(3)));
        Assert.Equal(new Dropped(DisconnectCause.DisconnectedByServer), c.Take()[^1]);
        Assert.Empty(c.Ask(new JoinRoom("room", null, Somebody)));
    }

    [Fact]
    public void Only_the_master_writes_the_room_and_sets_its_door()
    {
        var (a, b, _) = Trio();
        // A refused write is answered to the writer alone, with the value that holds. A refused
        // change of the door brings no answer at all.
        var answer = Assert.IsType<RoomChanged>(Assert.Single(b.Ask(new PushRoom(Table("status", 1)))));
        Assert.Equal(RoomValue.Of(0), answer.Properties["status"]);
        Assert.Empty(b.Ask(new SetDoor(false, false)));
        Assert.Empty(a.Take());
    }

    [Theory]
    [InlineData(CallTarget.All, 1, 1, 1)]
    [InlineData(CallTarget.Others, 0, 1, 1)]
    [InlineData(CallTarget.Master, 1, 0, 0)]
    public void Calls_reach_their_target(CallTarget target, params int[] heard)
    {
        var (a, b, c) = Trio();
        // The elements are evaluated from left to right, so the call is made before b and c look.
        Assert.Equal(heard, new[] { a.Ask(new Call(target, 1, "Wave", [])).Length, b.Take().Length, c.Take().Length });
    }

    [Fact]
    public void Outsiders_and_rubbish_reach_nobody()
    {
        var (a, b, _) = Trio();
        var (outsider, huge) = (Arrive(), new string('x', 20_000));
        // These are well formed and fail only because the outsider is in no room.
        RoomRequest[] sound = [new Call(0, 1, "Wave", []), new PushRoom(Table("status", 1)), new SetDoor(false, false), new Kick(2)];
        RoomRequest?[] rubbish =
        [
            null, new PushPlayer(null!), new PushPlayer(Table("a", huge)), new PushPlayer(Table(huge, 1)), new PushRoom(Table("a", huge)),
            new PushRoom(new() { ["a"] = null! }), new Call(0, 1, null!, []), new Call(0, 1, "Wave", null!),
            new Call((CallTarget)9, 1, "", []),
            new Call(0, 1, "Wave", [new(Text: huge)]), new Call(0, 1, "Wave", [new(Float: float.NaN)]), new JoinLobby(null!),
            new CreateRoom(null!, Three, Somebody), new CreateRoom("new", null!, Somebody), new JoinRoom(null!, null, Somebody),
            new JoinRoom("new", Three, null!), new JoinRandomRoom(null!, 0, Somebody),
        ];

        Assert.All(sound.Concat(rubbish), request => Assert.All(outsider.Ask(request), news => Assert.IsType<JoinFailed>(news)));
        // This sender is a member of the room, so here it is the content that has to be refused.
        Array.ForEach(rubbish, request => b.Ask(request));
        Assert.Empty(a.Take());
    }

    [Fact]
    public void An_account_that_comes_again_replaces_itself()
    {
        var (a, b, _) = Trio();
        var again = new Person(service, b.Member.UserId, "v1");
        // The old connection was dropped when the new one came. Its late disconnect must neither
        // tell the room a second time nor remove the new connection.
        service.Disconnect(b.Member);

        Assert.IsType<Dropped>(Assert.Single(b.Take()));
        Assert.Equal([new PlayerLeft(2, Master: 1)], a.Take());
        Assert.IsType<RoomJoined>(again.Ask(new JoinRoom("room", null, Somebody))[^1]);
    }

    [Fact]
    public void A_lobbys_list_is_made_anew_only_after_a_room_in_it_has_changed()
    {
        var (watcher, owner) = (Arrive(), Arrive());
        RoomListing[] List() => ((LobbyJoined)watcher.Ask(new JoinLobby("public"))[0]).Rooms;
        owner.Ask(new CreateRoom("room", Three, Somebody));
        var before = List();
        // Getting the very same array shows that the list was not built again.
        Assert.Same(before, List());
        owner.Ask(new PushRoom(Table("status", 2)));
        Assert.Equal(Table("status", 2), Assert.Single(List()).Properties);
        owner.Ask(new LeaveRoom());
        Assert.Empty(List());
    }

    [Theory]
    [InlineData(0, 1000, 5000)]
    [InlineData(1_000_000, 3, 3)]
    [InlineData(5_000_000, 1, 1)]
    public async Task A_connection_that_reads_nothing_is_given_up_for_what_waits_and_for_what_is_being_sent(int letters, int fewest, int most)
    {
        var (backlog, sent, reads) = (new Backlog(), new List<RoomEvent>(), new TaskCompletionSource());
        var news = new Called(1, 1, "Wave", [RoomValue.Of(new string('x', letters))]);
        // The returned task stays open until reads is set, which imitates a connection that does
        // not finish its first send.
        Task Send(List<RoomEvent> batch)
        {
            sent.AddRange(batch);
            return reads.Task;
        }

        backlog.Add(news);
        var delivery = backlog.Deliver(Send, CancellationToken.None);
        // Counts the messages accepted up to the first refusal, the one added above included;
        // 10,000 is only a stop. With 5,000,000 letters nothing fits beside the first, although
        // that one is already being sent, so what is under way counts too.
        var taken = 1 + Enumerable.Range(0, 10_000).TakeWhile(_ => backlog.Add(news)).Count();
        Assert.InRange(taken, fewest, most);

        reads.SetResult();
        while (sent.Count < taken)
            await Task.Yield();
        // Space may come back only a moment after the last send, hence the wait. SpinUntil stops
        // at its first success, so exactly one more message is added, and the delivery still hands
        // it over after End.
        Assert.True(SpinWait.SpinUntil(() => backlog.Add(news), 10_000));
        backlog.End();
        await delivery;
        Assert.Equal(taken + 1, sent.Count);
    }

    static Dictionary<string, RoomValue> Table(string key, object value) => new() { [key] = RoomValue.Of(value) };

    [Theory]
    [InlineData(100, 300)]
    [InlineData(16_000, 19)]
    public void A_flood_waits_for_the_next_second_and_the_sooner_the_larger_it_is(int bytes, int passed)
    {
        var allowance = new Allowance();
        // Finds the number of the first request that has to wait. Here 300 small ones come to only
        // 30,000 bytes but 19 large ones to 304,000, so the count weighs as well as the size.
        Assert.Equal(passed, Enumerable.Range(1, 1000).First(_ => allowance.Spend(bytes, now: 5000) > 0));
        // The wait lasts until the next full second: 6000 - 5400 = 600 milliseconds, and at 6000
        // there is none.
        Assert.Equal((600, 0), (allowance.Spend(bytes, now: 5400), allowance.Spend(bytes, now: 6000)));
    }

    Person Arrive(string lobby = "public", string version = "v1")
    {
        var person = new Person(service, ++lastUser, version);
        person.Ask(new JoinLobby(lobby));
        person.Take();
        return person;
    }

    (Person, Person, Person) Trio()
    {
        Person[] trio = [Arrive(), Arrive(), Arrive()];
        // The first join opens the room, which makes that person number 1 and master; the others
        // become 2 and 3. The news is cleared only after all have joined, or the earlier ones
        // would still hold the arrivals of the later.
        Array.ForEach(trio, person => person.Ask(new JoinRoom("room", Three, Somebody)));
        Array.ForEach(trio, person => person.Take());
        return (trio[0], trio[1], trio[2]);
    }

    /// <summary>A member without a connection.</summary>
    sealed class Person
    {
        readonly List<RoomEvent> heard = [];
        readonly RoomService service;

        public Person(RoomService service, ulong id, string version) =>
            (this.service, Member) = (service, service.Connect(id, version, heard.Add));

        public Member Member { get; }

        /// <summary>Returns what was heard since the last look, apart from changes to the lobby's list.</summary>
        public RoomEvent[] Ask(RoomRequest? request)
        {
            service.Ask(Member, request);
            // Take empties the whole store, so list changes heard until now are dropped here. A
            // test that wants to see them has to call Take before it asks.
            return [.. Take().Where(news => news is not ListChanged)];
        }

        public RoomEvent[] Take()
        {
            RoomEvent[] taken = [.. heard];
            heard.Clear();
            return taken;
        }
    }
}
