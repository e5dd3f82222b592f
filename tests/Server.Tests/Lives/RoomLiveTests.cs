/*
 * Checks who may register a live for a room and who may start it. Join only creates a player,
 * Gather puts players into a room, Register tells the server of a live and Begin starts its song.
 * The order matters, because a start is judged against the room's latest registered live by
 * player, song and live type, and for a weekly room also by the day.
 */
using System.Net;
using Lanelight.Protocol;
using static System.Net.HttpStatusCode;

namespace Lanelight.Server.Tests;

public sealed class RoomLiveTests : ServerTest
{
    const uint Song = 9;

    [Fact]
    public async Task Only_those_whom_the_master_has_registered_begin_a_rooms_latest_live()
    {
        var (master, member, stranger) = (await Join(), await Join(), await Join());
        Gather("room", master, member);
        // The member is in the room, but no live has been registered yet.
        Assert.Equal(PreconditionFailed, await Begin(member));
        Assert.Equal(Forbidden, await Register(stranger, Live(master, stranger)));
        Assert.Equal(OK, await Register(master, Live(master, member)));
        // Naming oneself master is not enough: the stranger is not in the room, and the member is
        // not its master.
        Assert.Equal([Forbidden, Forbidden], [await Register(stranger, Live(stranger, master, seq: 2)), await Register(member, Live(member, master))]);

        Assert.Equal([OK, OK, PreconditionFailed], [await Begin(master), await Begin(member), await Begin(stranger)]);
        Assert.Equal(PreconditionFailed, await Begin(member, song: 24));
        Assert.Equal(PreconditionFailed, await Begin(member, "weekly_private"));

        Gather("room", stranger);
        await Register(master, Live(master, stranger, seq: 2));
        // Live 2 has taken the place of live 1, so the member who could start the earlier one no
        // longer can.
        Assert.Equal([PreconditionFailed, OK], [await Begin(member), await Begin(stranger)]);
    }

    [Fact]
    public async Task A_master_who_left_can_neither_take_nor_skip_the_lives_to_come()
    {
        var (first, second, absent) = (await Join(), await Join(), await Join());
        Gather("room", first, second);
        // Sequence numbers may leave gaps, even up to four billion. They bind only the master who
        // used them: the next master begins at 1 below and is accepted.
        foreach (var seq in (uint[])[1, 2, 4_000_000_000])
            Assert.Equal(OK, await Register(first, Live(first, second, seq)));
        Gather("elsewhere", first);

        var live = Live(second, first, seq: 1);
        live.member2 = absent.Account.userId;
        Assert.Equal(OK, await Register(second, live));
        // Being named in the live does not put a player into the room: the first has moved
        // elsewhere and the absent one was never there.
        Assert.Equal([OK, PreconditionFailed, PreconditionFailed], [await Begin(second), await Begin(first), await Begin(absent)]);
        Assert.Equal(Conflict, await Register(second, live));
    }

    [Fact]
    public async Task A_rooms_next_song_is_its_latest_also_after_the_clock_was_set_back()
    {
        var (master, member) = (await Join(), await Join());
        Gather("room", master, member);
        Server.Order("time 2031-05-05T12:00");
        await Register(master, Live(master, member));
        Assert.Equal(OK, await Begin(member));

        // By the server's clock the second live now comes an hour before the first, so picking the
        // latest by time would keep the old song.
        Server.Order("time 2031-05-05T11:00");
        var next = Live(master, member, seq: 2);
        next.musicId = 24;
        await Register(master, next);
        Assert.Equal([OK, PreconditionFailed], [await Begin(member, song: 24), await Begin(member)]);
    }

    /// <summary>
    /// The first case is a Monday. In UTC, Monday begins on Sunday at 10:00 for the zone 14 hours
    /// ahead and ends on Tuesday at 12:00 for the zone 12 hours behind. Tuesday 11:00 is therefore
    /// still open, while Tuesday 13:00 and Sunday 09:00 are not.
    /// </summary>
    [Theory]
    [InlineData("2031-05-05T12:00", OK)]
    [InlineData("2031-05-06T11:00", OK)]
    [InlineData("2031-05-06T13:00", Gone)]
    [InlineData("2031-05-04T09:00", Gone)]
    public async Task Mondays_room_is_open_while_it_is_monday_somewhere(string time, HttpStatusCode status)
    {
        Server.Order($"time {time}");
        var (master, member) = (await Join(), await Join());
        Gather("room", master, member);
        var live = Live(master, member);
        (live.liveType, live.multiDifficulty) = ("weekly_private", 102);
        await Register(master, live);
        Assert.Equal(status, await Begin(member, "weekly_private"));
    }

    Task<Caller> Join() => Caller.Register(Server.Address);

    static MultiRoom Live(Caller master, Caller member, uint seq = 1) => new()
    {
        roomId = "room",
        seq = seq,
        liveType = "private",
        musicId = Song,
        multiDifficulty = 1,
        master = master.Account.userId,
        member1 = member.Account.userId,
    };

    static async Task<HttpStatusCode> Register(Caller caller, MultiRoom live) =>
        (await caller.Call<EmptyResponse>(HttpMethod.Post, "multiroom", live)).Status;

    static async Task<HttpStatusCode> Begin(Caller caller, string liveType = "private", uint song = Song) =>
        (await caller.Call<EmptyResponse>(HttpMethod.Post, $"user/{caller.Account.userId}/music/{song}",
            new UserMusicPreProcessRequest { liveType = liveType, roomId = "room" })).Status;
}
