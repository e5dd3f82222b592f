/*
 * Runs several room clients against a local server and checks what each of them is told. A Person
 * owns a client and, as its listener, turns events into lines of text that tests compare. Events
 * reach a Person when its client is dispatched, which happens inside Until, so tests must wait
 * through Until or Hears for anything to arrive. Enter brings a regular client into the common
 * room, and EnterRaw brings in a bare socket that can misbehave.
 */
using System.Net.WebSockets;
using System.Text;
using Lanelight.MultiLive.Rooms;
using Lanelight.Protocol.Rooms;
using Lanelight.Server;

namespace Lanelight.Game.Tests.MultiLive;

/// <summary>The room service over real connections.</summary>
public sealed class RoomClientTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("lanelight-rooms-").FullName;
    /// <summary>
    /// Holds everyone made by Connect, for Until to dispatch and Dispose to disconnect.
    /// </summary>
    readonly List<Person> people = [];
    readonly LocalServer server;

    public RoomClientTests() => server = LocalServer.Start(new(folder, ServerOptions.BuiltContent));

    /// <summary>
    /// Clients go first, then the server, and the folder last, since the server was started on it.
    /// </summary>
    public void Dispose()
    {
        people.ForEach(person => person.Client.Disconnect());
        server.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    [Theory]
    [InlineData("X-Signature")]
    [InlineData("X-Token")]
    public async Task A_connection_must_prove_its_account(string forged)
    {
        var headers = await Account();
        // The replacement is genuine but belongs to another account, so the connection must fail
        // because signature and token do not match.
        headers[forged] = (await Account())[forged];
        var person = Connect(headers);

        await Hears(person, "disconnected");
        Assert.Equal(["can't connect 1023", "disconnected"], person.Heard);
    }

    [Fact]
    public async Task Connecting_again_at_once_leaves_one_sound_connection()
    {
        var headers = await Account();
        var person = Connect(headers);
        await Hears(person, "ready");
        // Nothing is dispatched within this loop. Of the five rounds, the person hears of one
        // disconnection and one new connection.
        for (var i = 0; i < 5; i++)
        {
            person.Client.Disconnect();
            person.Client.Connect(server.Address, "v1", headers);
        }
        await Until(() => person.Heard.Count == 3);
        Assert.Equal(["ready", "disconnected", "ready"], person.Heard);
    }

    [Fact]
    public async Task Calls_keep_their_order_and_types_through_a_pause()
    {
        var (a, b) = (await Enter(), await Enter());
        // Covers text beyond ASCII, numbers, arrays, a null and a dictionary, whose types must
        // survive as well as their values.
        object?[] values = ["é", 1, true, 2f, new[] { "a", "" }, new[] { -1 }, null, new Dictionary<string, string> { ["Key"] = "v" }];
        b.Client.IsPaused = true;
        for (var i = 0; i < 100; i++)
            a.Client.Call(CallTarget.All, 1, $"call {i}", values);
        // The sender hears its own calls. Waiting for the last one also dispatches b, whose list
        // must stay empty during the pause.
        await Hears(a, "call 99");
        Assert.Empty(b.Heard);

        b.Client.IsPaused = false;
        await Hears(b, "call 99");
        Assert.Equal(Enumerable.Range(0, 100).Select(i => $"call {i}"), b.Heard);
        Assert.Equal(values, b.Arguments);
    }

    [Fact]
    public async Task Pushes_reach_everybody_and_spare_what_is_not_pushed_yet()
    {
        var (a, b) = (await Enter(), await Enter());
        var (ofA, ofB) = (a.Client.Room!.Properties, b.Client.Room!.Properties);
        Assert.Equal("7", b.Client.Room.Master.Properties["rank"]);
        (ofA["song"], ofA["status"]) = ("", 1);
        a.Client.PushRoomProperties();
        // Changes the song after the push but before its echo is dispatched. The echo carries the
        // older text and must not overwrite this one.
        ofA["song"] = "drawn";
        await Hears(a, "room changed");
        Assert.Equal(["drawn", 1], new[] { ofA["song"], ofA["status"] });

        a.Client.PushRoomProperties();
        // Serves as a marker. "room changed" is in a's list already, so waiting for it again would
        // return at once. This push follows the room's, so b has the new song when it hears of it.
        a.Client.PushPlayerProperties();
        await Hears(a, "1 changed");
        await Hears(b, "1 changed");
        Assert.Equal("drawn", ofB["song"]);
    }

    [Fact]
    public async Task However_many_changes_come_while_a_push_is_unanswered_one_more_tells_of_them()
    {
        var (a, b) = (await Enter(), await Enter());
        // No answer is dispatched during the loop, so the first push carries 0 and the other
        // hundred calls must merge into one that ends at 100.
        for (var i = 0; i <= 100; i++)
        {
            a.Client.Room!.Properties["party"] = $"{i}";
            a.Client.PushRoomPropertiesOnce();
        }
        await Until(() => b.Client.Room!.Properties.Text("party") == "100");
        Assert.Equal(2, b.Heard.Count(line => line == "room changed"));
    }

    [Fact]
    public void The_echo_of_a_push_does_not_undo_a_later_one()
    {
        var table = new RoomProperties { ["count"] = 1 };
        var first = table.Push();
        table["count"] = 2;
        table.Push();
        // The first push held 1. Its echo arrives when 2 has been pushed too, so the table must
        // stay at 2.
        table.Merge(first, answersPush: true);
        Assert.Equal(2, table["count"]);
    }

    [Fact]
    public async Task The_master_leaves_the_next_kicks_and_the_server_goes_away()
    {
        var (a, b, c) = (await Enter(), await Enter(), await Enter());
        a.Client.LeaveRoom();
        await Hears(a, "ready");
        await Hears(b, "1 left");
        // The new master is announced before the departure of the old one.
        Assert.Equal(["master 2", "1 left"], b.Heard[^2..]);

        // With the old master gone, b is at place 0 and c at place 1.
        b.Client.Kick(b.Client.Room!.Players[1]);
        await Hears(c, "failed 1041");
        server.Order("off");
        await Hears(b, "disconnected");
        // Losing the server gives one failure as well as the disconnection, and the client is back
        // in its first state.
        Assert.Single(b.Heard, line => line.StartsWith("failed"));
        Assert.Equal(RoomClientState.Created, b.Client.State);
    }

    [Fact]
    public async Task Members_who_are_killed_or_silent_or_send_rubbish_cost_the_others_nothing()
    {
        // The sockets join one after another, so the numbers follow the order of entry, with a as
        // 1.
        var a = await Enter();
        using WebSocket killed = await EnterRaw(a, 2), silent = await EnterRaw(a, 3), garbled = await EnterRaw(a, 4);
        using var oversized = await EnterRaw(a, 5);
        killed.Abort();
        await Send(garbled, Ask("""{"$type":"nonsense"}"""), Ask("""{"$type":"call","arguments":[7]}"""), "}{");
        // The server may close the socket while the oversized message is still being sent, so an
        // exception here is accepted.
        await Record.ExceptionAsync(() => Send(oversized, new string('x', 2 * RoomWire.LargestMessage)));

        // All four must be gone, including the silent one, which did nothing after joining. The
        // call that follows shows that the room still works.
        await Until(() => a.Client.Room!.Players.Count == 1);
        a.Client.Call(CallTarget.Master, 1, "still here");
        await Hears(a, "still here");
    }

    /// <summary>
    /// Registers a new account on each call, so two calls give headers that do not belong together.
    /// </summary>
    async Task<Dictionary<string, string>> Account()
    {
        var caller = await Caller.Register(server.Address);
        return new() { ["X-Signature"] = caller.Account.hash!, ["X-Token"] = caller.Token! };
    }

    Person Connect(Dictionary<string, string> headers)
    {
        var person = new Person();
        people.Add(person);
        // The listener and the rank are set before connecting, so no event is missed and others
        // see the rank from the start.
        person.Client.Listen(person);
        person.Client.LocalPlayer.Properties["rank"] = "7";
        person.Client.Connect(server.Address, "v1", headers);
        return person;
    }

    async Task<Person> Enter()
    {
        var person = Connect(await Account());
        await Hears(person, "ready");
        person.Client.JoinLobby("public");
        await Until(() => person.Client.State == RoomClientState.InLobby);
        // The first to enter creates the room and becomes its master, and later ones join it.
        person.Client.JoinRoom("room", orCreate: new(5, [], []));
        await Until(() => person.Client.Room != null);
        // Forgets the lines of the entry itself, so a test sees what happened afterwards.
        person.Heard.Clear();
        return person;
    }

    /// <summary>A member that says only what the test has it say.</summary>
    async Task<WebSocket> EnterRaw(Person witness, int number)
    {
        var socket = new ClientWebSocket { Options = { Proxy = null } };
        foreach (var (name, value) in await Account())
            socket.Options.SetRequestHeader(name, value);
        await socket.ConnectAsync(new Uri($"ws://{server.Address.Authority}/{RoomWire.Path}?version=v1"), default);
        var join = Ask("""{"$type":"join","name":"room","player":{"name":"","properties":{}}}""");
        // Speaks the JSON protocol of SignalR by hand: the handshake, a ping and the request to
        // join, all in one message.
        await Send(socket, """{"protocol":"json","version":1}""", """{"type":6}""", join);
        // The number must be the next one the room gives out, or this wait runs into its limit.
        await Hears(witness, $"{number} joined");
        return socket;
    }

    /// <summary>
    /// Wraps a request as a SignalR invocation of Ask. The single braces are JSON text and the
    /// double ones insert the request.
    /// </summary>
    static string Ask(string request) => $$"""{"type":1,"target":"Ask","arguments":[{"request":{{request}} }]}""";

    /// <summary>
    /// SignalR ends each record with the character 1E, so the last one needs it as well.
    /// </summary>
    static Task Send(WebSocket socket, params string[] messages) =>
        socket.SendAsync(Encoding.UTF8.GetBytes(string.Join('\u001e', messages) + '\u001e'), WebSocketMessageType.Text, true, default);

    /// <summary>
    /// Looks through everything heard so far, so a line that came earlier ends the wait at once.
    /// </summary>
    Task Hears(Person person, string line) => Until(() => person.Heard.Contains(line));

    /// <summary>
    /// Checks the condition, waits 5 milliseconds and dispatches every client, again and again.
    /// After a minute the delay is cancelled and its exception fails the test.
    /// </summary>
    async Task Until(Func<bool> isDone)
    {
        using var patience = new CancellationTokenSource(TimeSpan.FromMinutes(1));
        while (!isDone())
        {
            await Task.Delay(5, patience.Token);
            people.ForEach(person => person.Client.Dispatch());
        }
    }

    sealed class Person : IRoomListener
    {
        public RoomClient Client { get; } = new();

        public List<string> Heard { get; } = [];

        /// <summary>
        /// Holds the arguments of the latest call, replaced by each new one.
        /// </summary>
        public object?[] Arguments { get; private set; } = [];

        public void OnConnectedToMaster() => Heard.Add("ready");

        public void OnPlayerJoined(RoomPlayer player) => Heard.Add($"{player.Number} joined");

        public void OnMasterSwitched(RoomPlayer master) => Heard.Add($"master {master.Number}");

        public void OnPlayerLeft(RoomPlayer player) => Heard.Add($"{player.Number} left");

        public void OnPlayerPropertiesChanged(RoomPlayer player, IReadOnlyCollection<string> keys) =>
            Heard.Add($"{player.Number} changed");

        public void OnRoomPropertiesChanged(IReadOnlyCollection<string> keys) => Heard.Add("room changed");

        /// <summary>
        /// The cause is written as its number, as in "can't connect 1023", and stands apart from
        /// the "failed" of a connection lost later.
        /// </summary>
        public void OnFailedToConnect(DisconnectCause cause) => Heard.Add($"can't connect {cause:D}");

        public void OnConnectionFailed(DisconnectCause cause) => Heard.Add($"failed {cause:D}");

        public void OnDisconnected() => Heard.Add("disconnected");

        public void OnCall(RoomPlayer sender, int view, string method, object?[] arguments)
        {
            Heard.Add(method);
            Arguments = arguments;
        }
    }
}
