/*
 * Joins the songs table with what the songs' own files say, and writes rooms, stamps, songs,
 * charts and shop offers into the shared master data. AddTo is the way in: it fills the tables
 * that need no song first, then makes an instance whose methods build one row at a time. Row looks
 * up bands in master, and the score limits read card parameters from it, so masterBandMap and
 * masterCharacterSituationMap must be filled before AddTo runs. All score limits, for one player
 * or for a room, come from LeastScore.
 */
using Lanelight.Protocol;

namespace Lanelight.Studio.World;

/// <summary>What a song's own files say: the name is that of its folder.</summary>
public sealed record Song(uint Id, string Name, string Title, string Band, string Words, string Music, SongChart[] Charts);

public sealed record SongChart(string Difficulty, uint Level, uint Notes);

/// <summary>Songs, what can be won with them, where they are sold, and the rooms to play them in together.</summary>
sealed class Music(SuiteMasterGetResponse master, Tables tables)
{
    public static void AddTo(SuiteMasterGetResponse master, Tables tables, IReadOnlyList<Song> songs)
    {
        // Splits one table in two: rows with a dayOfWeek go to the weekly map, the rest to the
        // everyday one. A side without rows gives an empty map, since a lookup answers a missing
        // key with an empty sequence.
        var rooms = tables["rooms"].ToLookup(entry => entry["dayOfWeek"] != "");
        master.masterMultiLiveDifficultyMap = new()
        {
            entries = rooms[false].Select(entry => entry.As<MasterMultiLiveDifficulty>("dayOfWeek", "description", "resourceName"))
                .ToOrdered(room => room.id, room => room),
        };
        master.masterWeeklyMultiLiveDifficultyMap = new()
        {
            entries = rooms[true].Select(WeeklyRoom).ToOrdered(room => room.id, room => room),
        };
        master.masterStampMap = new() { entries = tables.ById<MasterStamp>("stamps", row => row.stampId) };

        var music = new Music(master, tables);
        // An inner join: a row whose musicId has no loaded song is left out, and so is a song
        // without a row. The result keeps the order of the table.
        var known = tables["songs"]
            .Join(songs, entry => entry.Number("musicId"), song => song.Id, (entry, song) => (Entry: entry, Song: song))
            .ToList();
        master.masterMusicList = new() { entries = [.. known.Select(song => music.Row(song.Entry, song.Song))] };
        master.masterMusicDifficultyList = new()
        {
            entries = [.. known.SelectMany(song => song.Song.Charts.Select(chart => music.Chart(song.Song, chart)))],
        };
        master.masterMusicShopMap = new()
        {
            entries = tables["songs"].Where(entry => entry["material"] != "").ToOrdered(entry => entry.Number("musicId"), music.Offer),
        };
    }

    MasterMusicGetResponse Row(Entry entry, Song song)
    {
        var row = entry.As<MasterMusicGetResponse>("material", "price");
        (row.musicTitle, row.lyricist, row.composer) = (song.Title, song.Words, song.Music);
        row.bgmId = row.bgmFile = song.Name;
        // The song names its band in text, so the spelling must match bandName exactly. A miss
        // stops the build with the song's score.txt named as the place to look.
        row.bandId = master.masterBandMap!.entries!.Values.FirstOrDefault(band => band.bandName == song.Band)?.bandId
            ?? throw new BadAssetException($"assets/songs/{song.Name}/score.txt", 1, $"assets/world/bands.csv has no '{song.Band}'");
        // The loop below writes this song's id into the rows, so it relies on All making new ones
        // at each call; shared rows would all end up with the id of the last song.
        row.achievements = [.. tables.All<MasterMusicAchievement>("achievements")];
        foreach (var achievement in row.achievements)
            achievement.musicId = row.musicId;
        return row;
    }

    MasterMusicShop Offer(Entry entry) => new()
    {
        musicShopId = entry.Number("musicId"),
        shopId = tables["shops"].First(shop => shop["shopType"] == MasterShop.SHOP_TYPE_MUSIC).Number("shopId"),
        seq = entry.Number("seq"),
        musicId = entry.Number("musicId"),
        costs = Town.Costs(entry.Number("material"), entry.Number("price")),
    };

    MasterMusicDifficultyGetResponse Chart(Song song, SongChart chart)
    {
        uint Of(string rank) => LeastScore(chart.Difficulty, chart.Level, rank, FirstDeck);
        var made = new MasterMusicDifficultyGetResponse
        {
            musicId = song.Id,
            difficulty = chart.Difficulty,
            playLevel = chart.Level,
            notesQuantity = chart.Notes,
            scoreS = Of("scoreS"),
            scoreA = Of("scoreA"),
            scoreB = Of("scoreB"),
            scoreC = Of("scoreC"),
        };
        // Keyed by room id over both kinds of room, so an everyday room and a weekly one can't
        // share an id.
        made.multiLiveScoreMap = tables["rooms"].ToOrdered(room => room.Number("id"), room => Scores(song, chart, room));
        return made;
    }

    /// <summary>A rank's share of what so many parameters score with every note perfect, without combo or skills; in hundreds.</summary>
    uint LeastScore(string line, uint level, string rank, double parameters)
    {
        var percent = tables["difficulties"].First(entry => entry["difficulty"] == line).Number(rank);
        // Level 5 is the neutral point: each level above it adds one percent and each below takes
        // one away. The 5.0 keeps the sum in floating point, so levels under 5 don't wrap round as
        // unsigned numbers would.
        var perfect = parameters * 3 * 1.1 * (1 + ((level - 5.0) / 100));
        // Rounds to whole hundreds before multiplying back. With 10000 parameters, level 25 and 50
        // percent: 10000 * 3 * 1.1 * 1.2 = 39600, half of it is 19800, and 198 * 100 gives 19800.
        return (uint)Math.Round(perfect * percent / 100 / 100) * 100;
    }

    /// <summary>All parameters of the deck that a new player begins with.</summary>
    double FirstDeck => tables["newcomer"].Where(gift => gift["resourceType"] == "situation").Take(5)
        .Select(gift => master.masterCharacterSituationMap!.Get(gift.Number("resourceId"))!.parameterMap![1])
        .Sum(card => card.performance + card.technique + card.visual);

    static MasterWeeklyMultiLiveDifficulty WeeklyRoom(Entry entry)
    {
        var room = entry.As<MasterWeeklyMultiLiveDifficulty>();
        room.multiLiveDifficultyType = TypeOf(entry);
        return room;
    }

    /// <summary>
    /// Null marks an everyday room; otherwise the day is appended as the table spells it.
    /// </summary>
    static string? TypeOf(Entry room) => room["dayOfWeek"] == "" ? null : $"weekly_{room["dayOfWeek"]}";

    /// <summary>
    /// For five players of the strength that the room asks for. All charts of a song have the same, since members who play different
    /// ones share a target and a rank.
    /// </summary>
    MasterMultiLiveScore Scores(Song song, SongChart chart, Entry room)
    {
        // Uses the "team" row of the difficulties and the song's lowest chart level, so the chart
        // at hand has no influence. If the room asks for 30000 and the first deck has 12000, five
        // players count as 150000; a room that asks for less than the first deck has is raised to
        // it.
        uint Of(string rank) => LeastScore("team", song.Charts.Min(static chart => chart.Level), rank,
            5 * Math.Max(FirstDeck, room.Number("requiredTotalParam")));
        return new()
        {
            musicId = song.Id,
            musicDifficulty = chart.Difficulty,
            multiLiveDifficultyId = room.Number("id"),
            scoreS = Of("scoreS"),
            scoreA = Of("scoreA"),
            scoreB = Of("scoreB"),
            scoreC = Of("scoreC"),
            multiLiveDifficultyType = TypeOf(room),
        };
    }
}
