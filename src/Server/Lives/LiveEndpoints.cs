/*
 * Takes a live from its start to its pay. Begin checks that the player may play and keeps their
 * choices as a BegunLive; Finish or FinishTogether then has Payment.Settle take that record and
 * pay by it. Without a matching record a result is still paid, but without boosts or event points.
 * A solo result is checked against the requests already paid, while a co-op result is first
 * claimed from its room, which supplies the song.
 */
using Lanelight.Protocol;
using Lanelight.Server.Calls;
using Lanelight.Server.Events;
using Lanelight.Server.Rooms;
using static Lanelight.Protocol.UserStoryEventTopResponse;
using static Lanelight.Server.Calls.Endpoint;

namespace Lanelight.Server.Lives;

/// <summary>Playing a song.</summary>
sealed class LiveEndpoints(RoomService rooms) : EndpointGroup
{
    public override IEnumerable<Endpoint> Endpoints =>
    [
        Post<UserMusicPreProcessRequest, EmptyResponse>("user/{user}/music/{music}", Begin) with { IsIdempotent = true },
        Post<MultiRoom, EmptyResponse>("multiroom", (call, live) => RoomLive.Register(call, live, rooms)),
        Post("user/{user}/music/{music}/continue", Continue) with { Access = Access.PlayerInLive },
        Put<MusicClearRequest, SuiteUserMusic>("suite/user/{user}/music/{music}", Finish) with { Access = Access.PlayerInLive },
        Post<UserMultiRoomRequest, SuiteUserMultiRoom>("suite/user/{user}/multiroom/{room}", FinishTogether)
            with { Access = Access.PlayerInLive },
    ];

    /// <summary>Nothing is spent yet: a live that is given up costs no boosts.</summary>
    static EmptyResponse Begin(Call call, UserMusicPreProcessRequest live)
    {
        RequireSong(call);
        if (live.liveType != BegunLive.Solo && !RoomLive.IsLiveType(live.liveType))
            throw new Refusal(400, "unknown_live_type");
        if (live.liveType == BegunLive.Solo)
        {
            RequireOwnSong(call);
        }
        else
        {
            // A penalty closes co-op lives only; solo ones stay open.
            BadPlay.RequireNoPenalty(call);
            RoomLive.TakeSeat(call, live, call.Number("music"));
        }
        // The event is settled now, not when the result comes. An unknown event or one that isn't
        // open doesn't stop the live, which then counts for none.
        var eventId = Turn.Of(call, live.eventId)?.PhaseAt(call.Now) == EVENT_STATUS_OPEN ? live.eventId : 0;
        new BegunLive(call.Number("music"), live.liveType!, call.Season, eventId, live.liveBoostUseCount).Keep(call);
        return new();
    }

    static UserGamedata Continue(Call call)
    {
        RequireSong(call);
        call.Player.Take(nameof(GameDefine.ResourceType.star), 0, GameDefine.CONTINUE_STAR);
        return call.Player.Gamedata;
    }

    /// <summary>The rank follows from the score, whatever the request says.</summary>
    static SuiteUserMusic Finish(Call call, MusicClearRequest result)
    {
        RequireSong(call);
        RequireOwnSong(call);
        // Must come before Settle, so that a result sent twice is refused before it gives
        // anything.
        RequireUnpaid(call);
        return Payment.Settle<SuiteUserMusic>(
            call, new(call.Number("music"), result.musicDifficulty, result.score, result.combo, result.clearStatus)
            {
                Notes = result.perfectCount + result.greatCount + result.goodCount + result.badCount + result.missCount,
            });
    }

    /// <summary>Song and level are those that the master has registered, and the team's rank follows from its total.</summary>
    static SuiteUserMultiRoom FinishTogether(Call call, UserMultiRoomRequest result)
    {
        var live = RoomLive.Claim(call, result);
        var outcome = new LiveOutcome(live.MusicId, result.musicDifficulty, result.score, result.combo, result.clearStatus);
        var chart = Payment.ChartOf(call, outcome);
        // The team's total can't be less than the player's own score: a reported total of 0 with
        // an own score of 250,000 is judged as 250,000.
        var team = live.Judge(call, chart, Math.Max(result.multiScore, result.score));
        var paid = Payment.Settle<SuiteUserMultiRoom>(call, outcome with { Team = team });
        // Comes after the pay, so an idle player still gets this live's rewards, and a penalty
        // only bars later ones. In a chart of 500 notes, 450 misses count as idle. Keep the call
        // out of the next line: where there is no event response, ?. skips the right-hand side
        // too, and the strike would go uncounted.
        var wasIdle = BadPlay.Judge(call, chart, result.missCount);
        paid.storyEventResponse?.isBadUser = wasIdle;
        return paid;
    }

    /// <summary>Also notes the result as paid, which a later refusal undoes.</summary>
    static void RequireUnpaid(Call call)
    {
        // A request that is already noted is ignored and returns no row, which is how the check
        // below knows it.
        const string Note = "INSERT OR IGNORE INTO paid_results (player, request) VALUES (?1, ?2) RETURNING number";
        // Keeps the player's newest 100 notes: OFFSET 100 finds the 101st, and that one goes with
        // all before it. With 100 or fewer the subquery is null and nothing is deleted.
        const string DropOlder = """
            DELETE FROM paid_results WHERE player = ?1 AND number <=
                (SELECT number FROM paid_results WHERE player = ?1 ORDER BY number DESC LIMIT 1 OFFSET 100)
            """;
        if (call.RequestId != "" && call.Database.Find(Note, call.Player.Id, call.RequestId) == null)
            throw new Refusal(409, ClientErrorResponse.ERROR_CODE_RESULT_PAID);
        call.Database.Do(DropOlder, call.Player.Id);
    }

    static void RequireSong(Call call)
    {
        if (call.Master.masterMusicList!.entries!.All(song => song.musicId != call.Number("music")))
            throw Refusal.NotFound("music");
    }

    /// <summary>Only in a co-op live may a player play a song that they don't own.</summary>
    static void RequireOwnSong(Call call)
    {
        // Comparing with true makes a missing list count as owning nothing.
        if (call.Player.Tables.userMusicInventoryList!.entries?.Any(song => song.musicId == call.Number("music")) != true)
            throw new Refusal(409, "music_not_owned");
    }
}
