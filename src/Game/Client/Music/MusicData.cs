using Lanelight.Protocol;

namespace Lanelight.Client;

/// <summary>The charts of a song, by the names under which tables and scores know them.</summary>
public enum DifficultyType { easy, normal, hard, expert, max }

/// <summary>A song together with its charts.</summary>
public sealed class MusicData(MasterMusicGetResponse masterMusicData)
{
    public enum MusicTagType { Invalid, Normal, Anime }

    readonly OrderedDictionary<DifficultyType, (string FileName, uint PlayLevel)> charts = [];

    public uint MusicId => masterMusicData.musicId;
    public string Title => masterMusicData.musicTitle ?? "";

    /// <summary>The cue of its music, and of the part that is played where songs are chosen.</summary>
    public string BgmId => masterMusicData.bgmId ?? "";
    public string BgmChorousId => $"{masterMusicData.bgmId}_chorus";
    public string BgmFileName => masterMusicData.bgmFile ?? "";
    public string Lyricist => masterMusicData.lyricist ?? "";
    public string Composer => masterMusicData.composer ?? "";
    public string Arranger => masterMusicData.arranger ?? "";
    public string JacketImage => masterMusicData.jacketImage ?? "";
    public string Tag => masterMusicData.tag ?? "";
    public string Description => masterMusicData.description ?? "";
    public uint BandId => masterMusicData.bandId;
    public uint Seq => masterMusicData.seq;
    public ulong PublishedAt => masterMusicData.publishedAt;
    public ulong ClosedAt => masterMusicData.closedAt;
    public string HowToGet => masterMusicData.howToGet ?? "";

    public MusicTagType TagEnumValue
    {
        get
        {
            if (Enum.TryParse<MusicTagType>(Tag, ignoreCase: true, out var tag))
                return tag;
            Log.Error($"<MusicData.TagEnumValue> invalid tag type : tag = {Tag}");
            return MusicTagType.Invalid;
        }
    }

    /// <summary>Adds a chart; of two of one difficulty the later counts.</summary>
    public void AddDifficulty(string fileName, string difficulty, uint playLevel) =>
        charts[MusicUtility.ConvertStringToDifficulty(difficulty)] = ($"{fileName}_{difficulty}.bms", playLevel);

    public string GetFileName(DifficultyType type) => ChartOf(type, "difficulty is not exists").FileName;

    /// <summary>The chart whose commands move the stage.</summary>
    public string GetCommandFileName() => BgmFileName + "_command.bms";

    public uint GetPlayLevel(DifficultyType type) => ChartOf(type, "play level is not exists").PlayLevel;

    public bool Has(DifficultyType type) => charts.ContainsKey(type);

    public List<DifficultyType> GetDifficultyTypeList() => [.. charts.Keys];

    (string FileName, uint PlayLevel) ChartOf(DifficultyType type, string complaint)
    {
        if (charts.TryGetValue(type, out var chart))
            return chart;
        Log.Error(complaint);
        return ("", 0);
    }
}
