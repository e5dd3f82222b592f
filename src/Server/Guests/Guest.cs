using Lanelight.Protocol;
using Lanelight.Protocol.Rooms;
using Lanelight.Server.Rooms;
using static Lanelight.Protocol.MultiPlayState;
using static Lanelight.Protocol.PlayerKeys;
using Steps = System.Collections.Generic.IEnumerable<System.Func<bool>>;

namespace Lanelight.Server.Guests;

/// <summary>
/// A guest in a room: a member like any other, who sends what a game sends, live after live, but is never the master. Its road is
/// written as a script, which yields what it waits for.
/// </summary>
sealed class Guest
{
    /// <summary>From the moment when all are ready to the first sound.</summary>
    const double MusicDelay = 1;

    /// <summary>About as long as a game shows the draw of the song.</summary>
    const double ShuffleSeconds = 9;

    /// <summary>Stamps of assets/world for coming, for getting ready, and for after the song.</summary>
    static readonly uint[] Greetings = [1, 1, 14], Cheers = [2, 9, 10], Thanks = [3, 4, 5, 6];

    readonly RoomService service;
    readonly Room room;
    readonly GuestDeck deck;
    readonly GuestList list;
    readonly Func<uint, uint> chooseSong;
    readonly Member member;
    readonly IEnumerator<Func<bool>> road;
    GuestPlay? play;
    uint played;
    bool hasAllResults;
    double now;

    /// <param name="chooseSong">Its next song after the one that it played last, or after none.</param>
    public Guest(RoomService service, Room room, GuestDeck deck, GuestList list, Func<uint, uint> chooseSong)
    {
        (this.service, this.room, this.deck, this.list, this.chooseSong) = (service, room, deck, list, chooseSong);
        member = service.Connect(deck.UserId, room.Master.Version, Hear, isPerson: false);
        service.Ask(member, new RoomRequest.JoinRoom(room.Name, null, deck.Introduce()));
        road = Road().GetEnumerator();
        road.MoveNext();
    }

    /// <summary>False once it has left or was kicked.</summary>
    public bool IsSeated => member.Room != null;

    public bool IsStalled { get; set; }

    IEnumerable<Member> People => room.Members.Where(other => other.IsPerson);

    public static int StateOf(Member member) => member.Player.Properties.GetValueOrDefault(KEY_MULTI_PLAY_STATE)?.Int ?? 0;

    public static uint IdIn(Room room, string key) => uint.TryParse(room.Properties.GetValueOrDefault(key)?.Text, out var id) ? id : 0;

    /// <summary>Goes on as far as it can.</summary>
    public void Act(double seconds)
    {
        now += seconds;
        while (!IsStalled && road.Current())
            road.MoveNext();
    }

    public void Leave() => service.Disconnect(member);

    Steps Road()
    {
        while (true)
            foreach (var step in Match().Concat(ChooseSong()).Concat(GetReady()).Concat(Load()).Concat(Play()).Concat(StayForMore()))
                yield return step;
    }

    Steps Match()
    {
        yield return After(0.25, 0.5);
        Push((KEY_MULTI_PLAY_STATE, MULTIPLAY_STATE_MATCHING), (KEY_SELECTED_MUSIC_ID, ""));
        MaybeStamp(Greetings);
        yield return MasterAt(MULTIPLAY_STATE_MATCHING_FINISHED);
        Reach(MULTIPLAY_STATE_MATCHING_FINISHED);
    }

    Steps ChooseSong()
    {
        yield return SoonAfter(MULTIPLAY_STATE_SELECTED_MUSIC, atLatest: After(5, 11));
        yield return After(0.25, 1.5);
        Reach(MULTIPLAY_STATE_SELECTED_MUSIC, (KEY_SELECTED_MUSIC_ID, $"{chooseSong(played)}"));
        yield return After(0.5, 0.5);
        Reach(MULTIPLAY_STATE_SHUFFLE_READY);
        yield return MasterAt(MULTIPLAY_STATE_SHUFFLE_MUSIC);
        Reach(MULTIPLAY_STATE_SHUFFLE_MUSIC | MULTIPLAY_STATE_DECIDED_MUSIC, (KEY_MUSIC_DIFFICULTY, deck.Difficulty));
    }

    Steps GetReady()
    {
        yield return SoonAfter(MULTIPLAY_STATE_READY_LIVE, atLatest: After(ShuffleSeconds + 1, ShuffleSeconds + 6));
        yield return After(0.25, 1.5);
        Reach(MULTIPLAY_STATE_READY_LIVE);
        MaybeStamp(Cheers);
        yield return MasterAt(MULTIPLAY_STATE_START_LIVE);
        Reach(MULTIPLAY_STATE_START_LIVE);
    }

    Steps Load()
    {
        yield return MasterAt(MULTIPLAY_STATE_CREATE_ROOM_INFO_FINISHED);
        Reach(MULTIPLAY_STATE_CREATE_ROOM_INFO_FINISHED);
        for (var progress = 0f; progress < 1;)
        {
            yield return After(0.25, 0.25);
            progress = Math.Min(1, progress + 0.15f + (0.35f * Random.Shared.NextSingle()));
            Send(SocketMessages.RELAY_VIEW_ID, new SocketDownloadProgressData(deck.UserId, progress));
        }
        Reach(MULTIPLAY_STATE_DONWLOAD_COMPLETE);
    }

    /// <summary>Of a song that doesn't exist it plays nothing, and reports that.</summary>
    Steps Play()
    {
        yield return MasterAt(MULTIPlAY_STATE_WAIT_MUSIC_START);
        played = IdIn(room, RoomKeys.KEY_THEME_MUSIC_ID);
        var chart = list.ChartOf(played, deck.DifficultyName) ?? new();
        (play, hasAllResults) = (new(deck, chart), false);
        Reach(MULTIPlAY_STATE_WAIT_MUSIC_START);
        yield return () => room.Members.All(other => Has(other, MULTIPlAY_STATE_WAIT_MUSIC_START));

        for (var start = now + MusicDelay; !play.IsOver && !hasAllResults;)
        {
            Send(SocketMessages.PLAY_VIEW_ID, play.PlayUpTo(now - start));
            yield return After(SocketMessages.USER_STATE_UPDATE_INTERVAL, SocketMessages.USER_STATE_UPDATE_INTERVAL);
        }
        while (!hasAllResults)
        {
            Send(SocketMessages.RELAY_VIEW_ID, play.Result);
            var again = After(1, 1);
            yield return () => hasAllResults || again();
        }
        Reach(MULTIPLAY_STATE_RESULT_SHOW_READY);
    }

    /// <summary>Its flags stay until every person has seen them and has gone back to matching.</summary>
    Steps StayForMore()
    {
        yield return SoonAfter(MULTIPLAY_STATE_RESULT_FINISH, atLatest: After(3, 7));
        MaybeStamp(Thanks);
        Reach(MULTIPLAY_STATE_RESULT_FINISH);
        yield return () => !People.Any(person => Has(person, MULTIPlAY_STATE_WAIT_MUSIC_START));
        Push((KEY_MULTI_PLAY_STATE, MULTIPLAY_STATE_LOBBY));
    }

    void Hear(RoomEvent news)
    {
        if (news is not RoomEvent.Called call || call.Sender != room.Master.Player.Number)
            return;
        var message = SocketMessages.Read(call.Method, Array.ConvertAll(call.Arguments, value => value.Value), room.Master.UserId, true);
        if (message is SocketRhythmGameAllUserInfoData broadcast)
            play?.Hear(broadcast);
        hasAllResults |= message is SocketAllUserResultData;
    }

    static bool Has(Member member, int flag) => CheckMultiPlayState(StateOf(member), flag);

    Func<bool> MasterAt(int flag) => () => Has(room.Master, flag);

    /// <summary>It takes its time, unless all people are waiting at that flag.</summary>
    Func<bool> SoonAfter(int flag, Func<bool> atLatest) => () => atLatest() || People.All(person => Has(person, flag));

    Func<bool> After(double atLeast, double atMost)
    {
        var due = now + atLeast + ((atMost - atLeast) * Random.Shared.NextDouble());
        return () => now >= due;
    }

    void Reach(int flag, params (string Key, object Value)[] others) =>
        Push([(KEY_MULTI_PLAY_STATE, AddMultiPlayState(StateOf(member), flag)), .. others]);

    void Push(params (string Key, object Value)[] changes) =>
        service.Ask(member, new RoomRequest.PushPlayer(changes.ToDictionary(change => change.Key, change => RoomValue.Of(change.Value))));

    void MaybeStamp(uint[] stamps)
    {
        if (Random.Shared.Next(3) == 0)
            Send(SocketMessages.RELAY_VIEW_ID, new SocketStampData(deck.UserId, stamps[Random.Shared.Next(stamps.Length)]));
    }

    void Send(int view, SocketDataCore message) => service.Ask(member, SocketMessages.Write(view, message));
}
