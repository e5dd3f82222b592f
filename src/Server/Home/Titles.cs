using Lanelight.Protocol;
using Lanelight.Server.Calls;
using Lanelight.Server.Players;
using static Lanelight.Protocol.GameDefine;

namespace Lanelight.Server.Home;

/// <summary>The titles that a player earns by playing. Their conditions are worded in degrees.csv; events give the others.</summary>
sealed class Titles(Call call, Player player)
{
    /// <summary>The night ends at this hour, in the time zone of the server's machine.</summary>
    const int Dawn = 5;

    /// <summary>Each must come true in a call whose answer carries the changed tables, or the game won't hear of its title.</summary>
    static readonly Dictionary<uint, Predicate<Titles>> Conditions = new()
    {
        [2] = my => my.Scores.Any() || my.Count("SELECT count(*) FROM lives_played WHERE player = ?1") > 0,
        [3] = my => my.Rank >= 5,
        [4] = my => my.Rank >= 20,
        [5] = my => my.Rank >= 50,
        [6] = my => my.Count("SELECT sum(at_night) FROM lives_played WHERE player = ?1") >= 20,
        [7] = my => my.HasPlayedEveryBand(),
        [8] = my => my.Count("SELECT max(total) FROM lives_played WHERE player = ?1") >= 10,
        [9] = my => my.Scores.Any(IsFullCombo),
        [10] = my => my.ExpertScores.Any(IsFullCombo),
        [11] = my => my.ExpertScores.Any(my.IsRankS),
        [12] = my => my.HasReadAllOf(BandIdName.Ebbenhall),
        [13] = my => my.HasReadAllOf(BandIdName.Corvanta),
        [14] = my => my.HasReadAllOf(BandIdName.Tamberlux),
        [15] = my => my.HasReadAllOf(BandIdName.Solvinette),
        [16] = my => my.HasReadAllOf(BandIdName.Nightvane),
        [17] = my => my.Count("SELECT count(*) FROM read_talks WHERE player = ?1") >= 10,
        [18] = my => my.Things >= 10,
        [19] = my => my.LivesTogether >= 1,
        [20] = my => my.LivesTogether >= 100,
    };

    uint Rank => player.Gamedata.rank;

    int Things => player.Tables.userAreaItemMap!.entries?.Values.DistinctBy(thing => thing.areaItemCategory).Count() ?? 0;

    long LivesTogether => Count("SELECT sum(together) FROM lives_played WHERE player = ?1");

    IEnumerable<UserMusicScore> Scores => player.Tables.userMusicScoreList!.entries ?? [];

    IEnumerable<UserMusicScore> ExpertScores => Scores.Where(score => score.musicDifficulty == "expert");

    /// <summary>Gives every title of the world whose condition holds by now. Each call that changes anything ends with this.</summary>
    public void Grant()
    {
        foreach (var (id, isEarned) in Conditions)
            if (call.Master.masterDegreeMap!.IsExist(id) && !player.Tables.userDegreeMap!.IsExist(id) && isEarned(this))
                player.Give(nameof(ResourceType.degree), id, 1);
    }

    public void CountLive(uint musicId, bool isTogether)
    {
        var local = TimeZoneInfo.ConvertTime(DateTimeOffset.FromUnixTimeMilliseconds((long)call.Now), call.World.Clock.LocalTimeZone);
        call.Database.Do("""
            INSERT INTO lives_played VALUES (?1, ?2, 1, ?3, ?4)
            ON CONFLICT DO UPDATE SET total = total + 1, together = together + ?3, at_night = at_night + ?4
            """, player.Id, musicId, isTogether ? 1 : 0, local.Hour < Dawn ? 1 : 0);
    }

    static bool IsFullCombo(UserMusicScore score) => score.clearStatus == nameof(ClearStatus.full_combo);

    long Count(string query) => call.Database.Number(query, player.Id);

    bool IsRankS(UserMusicScore score) => call.Master.masterMusicDifficultyList!.entries!.Any(chart =>
        chart.musicId == score.musicId && chart.difficulty == score.musicDifficulty
            && chart.RankOf(score.highScore ?? 0) == LiveClearRank.S);

    /// <summary>Bands that only play together now and then don't count.</summary>
    bool HasPlayedEveryBand()
    {
        var played = call.Master.masterMusicList!.entries!.Where(song => Scores.Any(score => score.musicId == song.musicId));
        return player.Tables.userBandRankMap!.entries!.Keys.All(band => played.Any(song => song.bandId == band));
    }

    bool HasReadAllOf(BandIdName band) => player.BandStory((uint)band) is var (all, open)
        && open.entries?.Count(chapter => chapter.status == UserStory.STATUS_ALREADY_READ) >= all.entries!.Count;
}
