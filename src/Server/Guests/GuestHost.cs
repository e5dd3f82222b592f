using Lanelight.Protocol;
using Lanelight.Server.Calls;
using Lanelight.Server.Rooms;
using static Lanelight.Protocol.MultiPlayState;

namespace Lanelight.Server.Guests;

/// <summary>
/// Sends guests into a public room whose player has waited alone, and takes them out when its last person has left. They act only
/// when a person does, or on the master's beats, so they keep pace with a game however fast it runs.
/// </summary>
sealed class GuestHost : EndpointGroup, IRoomAttendant
{
    const double FirstWait = 3, NextWait = 1;

    /// <summary>A room gets its guests from so many of the weakest whose decks it admits.</summary>
    const int Candidates = 10;

    readonly Dictionary<Room, Visit> visits = [];
    readonly World world;
    volatile int most = 4;
    volatile uint song;
    string? mishap;

    public GuestHost(World world, ServerOptions options, RoomService rooms)
    {
        this.world = world;
        if (options.HasGuests)
            rooms.Employ(this);
    }

    public override IEnumerable<Order> Orders =>
    [
        new("guests choose SONG", "guests choose this song; 0 lets them choose", SetSong),
        new("guests COUNT", "at most so many guests join a public room", call => most = (int)call.Number("COUNT")),
        new("guest leaves", "the guest who came last loses the connection", _ => mishap = "leaves"),
        new("guest stalls", "the guest who came last stays, but does nothing more", _ => mishap = "stalls"),
    ];

    public void Attend(RoomService service, Room room, double seconds)
    {
        if (!room.Members.Any(member => member.IsPerson))
        {
            if (visits.Remove(room, out var over))
                over.Guests.ForEach(guest => guest.Leave());
            return;
        }
        if (!room.Lobby.Key.Name.StartsWith(LobbyNames.PUBLIC_ROOM_LOBBY_NAME, StringComparison.Ordinal))
            return;

        var visit = visits.GetValueOrDefault(room) ?? (visits[room] = new());
        CauseMishap(visit.Guests);
        visit.Guests.RemoveAll(guest => !guest.IsSeated);
        visit.Waited = WantsGuest(room, visit) ? visit.Waited + seconds : 0;
        if (visit.Waited >= (visit.Guests is [] ? FirstWait : NextWait))
            Invite(service, room, visit);
        visit.Guests.ForEach(guest => guest.Act(seconds));
    }

    /// <summary>Two people who have found each other are left alone.</summary>
    bool WantsGuest(Room room, Visit visit) =>
        room.HasPlace && visit.Guests.Count < most && (visit.Guests.Count > 0 || room.Members.Count == 1)
        && (Guest.StateOf(room.Master) & (MULTIPLAY_STATE_MATCHING | MULTIPLAY_STATE_MATCHING_FINISHED)) == MULTIPLAY_STATE_MATCHING;

    void Invite(RoomService service, Room room, Visit visit)
    {
        var master = world.Present().Master;
        var level = Guest.IdIn(room, RoomKeys.KEY_LIVE_DIFFICULTY_ID);
        var required = master.masterMultiLiveDifficultyMap?.Get(level)?.requiredTotalParam
            ?? master.masterWeeklyMultiLiveDifficultyMap?.Get(level)?.requiredTotalParam ?? 0;
        var free = world.Guests.All.Where(profile => !service.IsConnected(profile.userId))
            .Select(profile => new GuestDeck(profile, master)).Where(deck => deck.Power >= required)
            .OrderBy(deck => deck.Power).Take(Candidates).ToArray();
        visit.Waited = 0;
        if (free.Length > 0)
            visit.Guests.Add(new Guest(service, room, free[Random.Shared.Next(free.Length)], world.Guests, ChooseSong));
    }

    void SetSong(Call call)
    {
        var wish = call.Number("SONG");
        if (wish != 0 && call.Master.masterMusicList!.entries!.All(known => known.musicId != wish))
            throw Refusal.NotFound("song");
        song = wish;
    }

    /// <summary>Nobody asks for the song that all have just played.</summary>
    uint ChooseSong(uint played)
    {
        if (song != 0)
            return song;
        var others = world.Present().Master.masterMusicList!.entries!.Where(other => other.musicId != played);
        return Random.Shared.GetItems([.. others], 1)[0].musicId;
    }

    void CauseMishap(List<Guest> guests)
    {
        if (guests is not [.., var last] || Interlocked.Exchange(ref mishap, null) is not { } what)
            return;
        if (what == "leaves")
            last.Leave();
        else
            last.IsStalled = true;
    }

    sealed class Visit
    {
        public List<Guest> Guests { get; } = [];

        /// <summary>Seconds for which the room has wanted another guest.</summary>
        public double Waited { get; set; }
    }
}
