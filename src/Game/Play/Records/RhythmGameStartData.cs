using Lanelight.Client;
using Lanelight.MultiLive;
using Lanelight.Protocol;

namespace Lanelight.Play;

public enum RhythmGamePlayMode { Single, Multi }

public enum RhythmGameMode { Normal, Debug }

/// <summary>
/// Everything that a play must know before it begins: the song and its chart, the deck, the player's settings.
/// The menus fill it in; it keeps its values from play to play.
/// </summary>
public sealed class RhythmGameStartData : SingletonComponent<RhythmGameStartData>
{
    /// <summary>The leader's place in the deck and on the stage.</summary>
    public const int LeaderIndex = 2;

    public uint MusicId { get; set; }
    public string MusicTitle { get; set; } = "";

    /// <summary>The song's cue, and the key of its bundle.</summary>
    public string BgmId { get; set; } = "";

    /// <summary>The chart of the chosen difficulty, and the one that moves the stage.</summary>
    public string BMSFileName { get; set; } = "";
    public string BMSCommandFileName { get; set; } = "";

    /// <summary>Whose song it is; its stage is shown.</summary>
    public uint BandId { get; set; }
    public string Lyricist { get; set; } = "";
    public string Composer { get; set; } = "";
    public string Arranger { get; set; } = "";

    /// <summary>"easy", "normal", "hard" or "expert".</summary>
    public string Difficulty { get; set; } = "easy";
    public uint PlayLevel { get; set; }

    public UserDeck? UserDeck { get; set; }

    /// <summary>As they stand on the stage, the leader in the middle.</summary>
    public DeckUserSituationData[] DeckUserSituationArray { get; set; } = [];

    public float HiSpeed { get; set; } = GameDefine.SETTING_DEFAULT_VALUE_HI_SPEED;

    /// <summary>Percent.</summary>
    public int NoteSize { get; set; } = GameDefine.SETTING_DEFAULT_VALUE_NOTE_SIZE;
    public int NoteSkin { get; set; }

    /// <summary>Notes between the eighths have a colour of their own.</summary>
    public bool NoteColor { get; set; }

    /// <summary>Which of the four sets of hit sounds.</summary>
    public int JudgeSEIndex { get; set; }
    public bool IsSyncLineEnabled { get; set; } = true;

    /// <summary>1 shows skill notices, -1 hides them.</summary>
    public int IsShowSkillWindow { get; set; } = 1;
    public LiveCoreSettingsProtoData.GameStyle GameStyle { get; set; }
    public LiveCoreSettingsProtoData.GameLightMode GameLightMode { get; set; }

    /// <summary>Sixtieths of a second by which the music starts later than the notes; negative: the notes later.</summary>
    public int JudgementAdjustValue { get; set; } = GameDefine.SETTING_DEFAULT_VALUE_JUDGEMENT;
    public LiveCoreSettingsProtoData.CharacterCutIn CharacterCutIn { get; set; }

    /// <summary>Change of life for a miss and for a bad hit.</summary>
    public int MissDamage { get; set; }
    public int BadDamage { get; set; }

    public RhythmGamePlayMode PlayMode { get; set; }
    public RhythmGameMode RhythmGameMode { get; set; }
    public MasterRhythmGameTargetData? RhythmGameTargetData { get; set; }

    /// <summary>The song at the chosen difficulty, with the scores of its ranks; none before a song is chosen.</summary>
    public MasterMusicDifficultyGetResponse? MusicDifficulty { get; set; }

    /// <summary>Of the room, in a co-op play: everyday rooms know their difficulty by its id, the others by its type.</summary>
    public VaskRoomProperties.RoomType RoomType { get; set; }
    public uint MultiLiveDifficultyId { get; set; }
    public string MultiLiveDifficultyType { get; set; } = "";

    /// <summary>The story event that the play counts for; 0 for none.</summary>
    public uint StoryEventId { get; set; }

    /// <summary>A developer's switch: the song has no bundle, so none is fetched or loaded.</summary>
    public bool remoteTestMusicFlag { get; set; }

    /// <summary>A developer's switch: the chart is to come from a storage server. There is none, so the play finds no chart.</summary>
    public bool rgMusicScoreRemotemode { get; set; }

    /// <summary>Takes over all that the tables say about a song and one of its charts.</summary>
    public void Choose(MusicData song, DifficultyType difficulty)
    {
        (MusicId, MusicTitle, BgmId, BandId) = (song.MusicId, song.Title, song.BgmId, song.BandId);
        (Lyricist, Composer, Arranger) = (song.Lyricist, song.Composer, song.Arranger);
        (BMSFileName, BMSCommandFileName) = (song.GetFileName(difficulty), song.GetCommandFileName());
        (Difficulty, PlayLevel) = (difficulty.ToString(), song.GetPlayLevel(difficulty));
        MusicDifficulty = MasterMusicUtil.GetMusicDifficulty(song.MusicId, difficulty);
    }
}

/// <summary>The score to reach: that of rank C.</summary>
public sealed record MasterRhythmGameTargetData(uint targetScore);

/// <summary>A member of the deck as the play needs her, the bonuses of the player's area items counted in.</summary>
public sealed record DeckUserSituationData
{
    public UserSituation? UserSituationData { get; init; }
    public uint SituationSkillId { get; init; }
    public uint SituationSkillLevel { get; init; }
    public float Performance { get; init; }
    public float Technique { get; init; }
    public float Visual { get; init; }
}
