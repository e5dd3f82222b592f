using Lanelight.Server.Calls;

namespace Lanelight.Server.Lives;

/// <summary>What a player chose for the live that they began last. Its result uses it up.</summary>
/// <param name="Season">In which it began.</param>
/// <param name="EventId">The event that was open then, if the live counts for one; else 0.</param>
sealed record BegunLive(uint MusicId, string LiveType, int Season, uint EventId, uint Boosts)
{
    public const string Solo = "free_live";

    public void Keep(Call call) => call.Database.Do(
        "REPLACE INTO begun_lives (player, music, live_type, season, event, boosts) VALUES (?1, ?2, ?3, ?4, ?5, ?6)",
        call.Player.Id, MusicId, LiveType, Season, EventId, Boosts);

    /// <summary>None when the player hasn't announced this song, as in the tutorial and in the lives of stories.</summary>
    public static BegunLive? Take(Call call, uint musicId) => call.Database.List(
        row => new BegunLive(musicId, row.GetString(0), row.GetInt32(1), (uint)row.GetInt64(2), (uint)row.GetInt64(3)),
        "DELETE FROM begun_lives WHERE player = ?1 AND music = ?2 RETURNING live_type, season, event, boosts", call.Player.Id, musicId)
        .SingleOrDefault();
}
