/*
 * Seats members in one room, holds its options, and decides who hears what. RoomService calls it
 * for joins, leaves and requests; changes reach the members through Tell, and the lobby through
 * Announce when its list may differ. Nothing here locks, so calls must come one at a time, as they
 * do under RoomService's lock. Master throws for an empty room, so it may be read only while
 * somebody is seated.
 */
using Lanelight.Protocol.Rooms;

namespace Lanelight.Server.Rooms;

/// <summary>The rules inside one room. Tables are replaced, never changed, because events that wait to be sent share them.</summary>
sealed class Room(string name, Lobby lobby, RoomOptions options)
{
    readonly List<Member> members = [];
    RoomOptions state = options;
    /// <summary>
    /// Only grows, so a number is not given twice: when 1 and 2 have come and 2 has left, the next
    /// is 3.
    /// </summary>
    int lastNumber;

    public string Name => name;

    public Lobby Lobby => lobby;

    public bool IsEmpty => members.Count == 0;

    public bool HasPlace => state.IsOpen && members.Count < state.MaxPlayers;

    public IReadOnlyList<Member> Members => members;

    public IReadOnlyDictionary<string, RoomValue> Properties => state.Properties;

    /// <summary>The master is the person who has been here longest.</summary>
    public Member Master => members.Find(member => member.IsPerson) ?? members[0];

    /// <summary>What the lobby shows of the room, if it shows it.</summary>
    public RoomListing? Listing() => IsEmpty || !state.IsVisible ? null : new(
        name, members.Count, state.MaxPlayers, state.IsOpen, state.Properties.Where(entry => IsListed(entry.Key)).ToDictionary());

    /// <summary>
    /// A wish for 0 players fits a room of any size, one for 4 only a room for 4. An expected
    /// property under an unlisted key fails the match even if its value is equal.
    /// </summary>
    public bool Matches(RoomRequest.JoinRandomRoom wish) =>
        HasPlace && state.IsVisible && (wish.MaxPlayers == 0 || wish.MaxPlayers == state.MaxPlayers)
        && wish.Expected.All(entry => IsListed(entry.Key) && entry.Value == state.Properties.GetValueOrDefault(entry.Key));

    /// <summary>The player of that number, if the asker has the right to kick it.</summary>
    public Member? Kickable(Member asker, int number) =>
        asker == Master ? members.Find(member => member != asker && member.Player.Number == number) : null;

    public void Add(Member member, Introduction player)
    {
        member.Room = this;
        member.Player = new(++lastNumber, member.UserId, player.Name, new(player.Properties));
        // Told before the newcomer is in the list, so it doesn't hear of its own arrival; its
        // entry comes with RoomJoined, whose players are gathered after the Add.
        Tell(new RoomEvent.PlayerJoined(member.Player));
        members.Add(member);
        PlayerEntry[] players = [.. members.Select(each => each.Player)];
        member.Hear(new RoomEvent.RoomJoined(name, state, players, lastNumber, Master.Player.Number, IsNew: lastNumber == 1));
        lobby.Announce(this);
    }

    public void Remove(Member member)
    {
        member.Room = null;
        // Must precede the news: the leaver then hears none of it, and Master already names the
        // successor.
        members.Remove(member);
        if (!IsEmpty)
            Tell(new RoomEvent.PlayerLeft(member.Player.Number, Master.Player.Number));
        lobby.Announce(this);
    }

    public void Push(Member writer, RoomRequest.PushPlayer push)
    {
        if (Limits.Merge(writer.Player.Properties, push.Properties) is not { } merged)
            return;
        writer.Player = writer.Player with { Properties = merged };
        Tell(new RoomEvent.PlayerChanged(writer.Player.Number, push.Properties));
    }

    public void Push(Member writer, RoomRequest.PushRoom push)
    {
        if (writer != Master || Limits.Merge(state.Properties, push.Properties) is not { } merged || lobby.HasNumberOfAnother(merged, this))
        {
            // A refused push is answered to the writer alone, with all properties as they still
            // stand; an accepted one sends everybody just the pushed ones.
            writer.Hear(new RoomEvent.RoomChanged(writer.Player.Number, state.Properties));
            return;
        }
        // Compared before state is replaced, since afterwards both sides would be the same.
        // Changes to unlisted keys don't reach the lobby.
        var changesListing = state.ListedKeys.Any(key => merged.GetValueOrDefault(key) != state.Properties.GetValueOrDefault(key));
        state = state with { Properties = merged };
        Tell(new RoomEvent.RoomChanged(writer.Player.Number, push.Properties));
        if (changesListing)
            lobby.Announce(this);
    }

    public void Set(RoomRequest.SetDoor door)
    {
        state = state with { IsOpen = door.IsOpen ?? state.IsOpen, IsVisible = door.IsVisible ?? state.IsVisible };
        Tell(new RoomEvent.DoorChanged(state.IsOpen, state.IsVisible));
        lobby.Announce(this);
    }

    public void Relay(Member sender, RoomRequest.Call call)
    {
        if (!Limits.Allow(call))
            return;
        // Master means one listener, even if that is the sender; Others skips the sender; any
        // other target includes it.
        var news = new RoomEvent.Called(sender.Player.Number, call.View, call.Method, call.Arguments);
        if (call.Target == CallTarget.Master)
            Master.Hear(news);
        else
            Tell(news, except: call.Target == CallTarget.Others ? sender : null);
    }

    bool IsListed(string key) => state.ListedKeys.Contains(key);

    void Tell(RoomEvent news, Member? except = null)
    {
        foreach (var member in members)
            if (member != except)
                member.Hear(news);
    }
}
