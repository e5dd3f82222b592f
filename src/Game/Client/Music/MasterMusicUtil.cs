/*
 * Joins the song list and the chart list of the master data, which are separate tables linked by
 * musicId, into MusicData objects. Both lists are read anew on each call, and a missing one counts
 * as empty, so callers get empty lists or null rather than an exception. The song list decides
 * what exists: charts whose song isn't in it are left out. The remaining methods turn a
 * difficulty, a tag or a song into the names of words, sprites and bundles.
 */
using Lanelight.Protocol;

namespace Lanelight.Client;

/// <summary>Songs and their charts as the master data lists them, and how they are shown.</summary>
public static class MasterMusicUtil
{
    /// <summary>The pictures of a jacket's bundle.</summary>
    public const string JACKET_IMAGE_NAME = "jacket", JACKET_THUMB_NAME = "thumb";

    const string TAG_ORIGINAL_SPRITE_NAME = "bg_tag_blue", TAG_ANIME_SPRITE_NAME = "bg_tag_orange";

    static MasterMusicGetResponse[] Songs => MasterDataManager.Instance.LoadMasterData()?.masterMusicList?.entries ?? [];

    public static List<MusicData> GetMusicDataList()
    {
        // Grouping once spares a walk through all charts for each song. A lookup answers an
        // unknown key with an empty sequence, so a song without charts stays in the list.
        var charts = AllCharts().ToLookup(chart => chart.musicId);
        return [.. Songs.Select(song => WithCharts(song, charts[song.musicId]))];
    }

    /// <summary>
    /// Null for an id that isn't in the song list. If an id occurred twice, the first song would be
    /// taken.
    /// </summary>
    public static MusicData? GetMusicData(uint musicId) =>
        Array.Find(Songs, song => song.musicId == musicId) is { } song ? WithCharts(song, GetMusicDifficultyList(musicId)) : null;

    /// <summary>
    /// The list is new on each call, so callers may sort or shorten it without touching the master
    /// data.
    /// </summary>
    public static List<MasterMusicDifficultyGetResponse> GetMusicDifficultyList(uint musicId) =>
        Array.Exists(Songs, song => song.musicId == musicId) ? [.. AllCharts().Where(chart => chart.musicId == musicId)] : [];

    public static MasterMusicDifficultyGetResponse? GetMusicDifficulty(uint musicId, string difficulty)
    {
        // Letter case is ignored, so "EXPERT" from a button and "expert" from the enum find the
        // same chart.
        if (GetMusicDifficultyList(musicId).Find(chart =>
            string.Equals(chart.difficulty, difficulty, StringComparison.OrdinalIgnoreCase)) is { } found)
            return found;
        // An unknown song ends here as well, since its chart list is empty.
        Log.Error("<MasterMusicUtil.MasterMusicDifficultyGetResponse> MasterMusicDifficultyGetResponse is null " +
            $":music id = {musicId}, difficulty = {difficulty}");
        return null;
    }

    public static MasterMusicDifficultyGetResponse? GetMusicDifficulty(uint musicId, DifficultyType difficulty) =>
        GetMusicDifficulty(musicId, difficulty.ToString());

    /// <summary>
    /// Gives the capitals that GetDifficultySpriteName asks for: hard becomes "HARD", and from that
    /// comes "button_difficulty_hard_on".
    /// </summary>
    public static string ConvertToString(DifficultyType difficultyType) => difficultyType.ToString().ToUpperInvariant();

    /// <summary>The face of a difficulty's button. It takes the name in capitals alone.</summary>
    public static string GetDifficultySpriteName(string? difficultyType) =>
        difficultyType is "EASY" or "NORMAL" or "HARD" or "EXPERT" ? $"button_difficulty_{difficultyType.ToLowerInvariant()}_on" : "";

    /// <summary>
    /// The tag Normal is shown as an original song and Anime as a cover. A tag that can't be parsed
    /// is logged by TagEnumValue on each reading and gets an empty label.
    /// </summary>
    public static string GetTagLabel(MusicData musicData) => musicData.TagEnumValue switch
    {
        MusicData.MusicTagType.Normal => WordingManager.LoadWord("word_musicTag_original"),
        MusicData.MusicTagType.Anime => WordingManager.LoadWord("word_musicTag_cover"),
        _ => "",
    };

    public static string GetTagBackgroundSpriteName(MusicData musicData) => musicData.TagEnumValue switch
    {
        MusicData.MusicTagType.Normal => TAG_ORIGINAL_SPRITE_NAME,
        MusicData.MusicTagType.Anime => TAG_ANIME_SPRITE_NAME,
        _ => "",
    };

    public static string GetJacketAssetBundleName(uint musicId) =>
        "musicjacket/" + Array.Find(Songs, song => song.musicId == musicId)?.jacketImage;

    static MasterMusicDifficultyGetResponse[] AllCharts() => MasterDataManager.Instance.GetMasterMusicDifficultyList()?.entries ?? [];

    static MusicData WithCharts(MasterMusicGetResponse song, IEnumerable<MasterMusicDifficultyGetResponse> charts)
    {
        var music = new MusicData(song);
        // Order matters, as a later chart replaces an earlier one of the same difficulty. With the
        // bgmFile "abc" and the difficulty "hard" the chart's file becomes "abc_hard.bms".
        foreach (var chart in charts)
            music.AddDifficulty(song.bgmFile ?? "", chart.difficulty ?? "", chart.playLevel);
        return music;
    }
}
