using Lanelight.Server.Calls;

namespace Lanelight.Server.Lives;

/// <summary>What a player chose for the live that they began last. Its result uses it up.</summary>
sealed record BegunLive(uint MusicId, string LiveType, uint EventId, uint Boosts)
{
    public const string Solo = "free_live";

    public void Keep(Call call) =>
        call.Database.Do("REPLACE INTO begun_lives VALUES (?1, ?2, ?3, ?4, ?5)", call.Player.Id, MusicId, LiveType, EventId, Boosts);

    /// <summary>None when the player hasn't announced this song, as in the tutorial and in the lives of stories.</summary>
    public static BegunLive? Take(Call call, uint musicId) => call.Database.List(
        row => new BegunLive(musicId, row.GetString(0), (uint)row.GetInt64(1), (uint)row.GetInt64(2)),
        "DELETE FROM begun_lives WHERE player = ?1 AND music = ?2 RETURNING live_type, event, boosts", call.Player.Id, musicId)
        .SingleOrDefault();
}
