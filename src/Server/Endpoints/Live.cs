/*
 * Handles the start of a live and its continuation. Begin only records what was announced in
 * begun_lives, while Continue takes stars at once; both first check that the song exists.
 */
using Lanelight.Protocol;
using Lanelight.Server.Calls;
using static Lanelight.Server.Calls.Endpoint;

namespace Lanelight.Server.Endpoints;

/// <summary>Playing a song.</summary>
sealed class Live : EndpointGroup
{
    public override IEnumerable<Endpoint> Endpoints =>
    [
        Post<UserMusicPreProcessRequest, EmptyResponse>("user/{user}/music/{music}", Begin),
        Post("user/{user}/music/{music}/continue", Continue),
    ];

    /// <summary>Nothing is spent yet: a live that is given up costs no boosts.</summary>
    static EmptyResponse Begin(Call call, UserMusicPreProcessRequest live)
    {
        RequireSong(call);
        // The match is exact, and a missing type is refused too, before anything is recorded.
        if (live.liveType is not ("free_live" or "random_match" or "weekly_random_match" or "private" or "weekly_private"))
            throw new Refusal(400, "unknown_live_type");
        // The statement names no columns, so the values must keep the table's order. REPLACE
        // overwrites a row with the same key.
        call.Database.Do("REPLACE INTO begun_lives VALUES (?1, ?2, ?3, ?4, ?5)",
            call.Player.Id, call.Number("music"), live.liveType, live.eventId, live.liveBoostUseCount);
        return new();
    }

    static UserGamedata Continue(Call call)
    {
        RequireSong(call);
        call.Player.Take(nameof(GameDefine.ResourceType.star), 0, GameDefine.CONTINUE_STAR);
        return call.Player.Gamedata;
    }

    /// <summary>
    /// All is also true for an empty list, so without songs in the master data each request is
    /// refused.
    /// </summary>
    static void RequireSong(Call call)
    {
        if (call.Master.masterMusicList!.entries!.All(song => song.musicId != call.Number("music")))
            throw Refusal.NotFound("music");
    }
}
