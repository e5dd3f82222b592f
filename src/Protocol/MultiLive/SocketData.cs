using static Lanelight.Protocol.SocketDataCore.SocketMessageType;

namespace Lanelight.Protocol;

/// <summary>What the members of a co-op room tell each other; <see cref="SocketMessages"/> puts it on the wire.</summary>
public abstract record SocketDataCore(SocketDataCore.SocketMessageType MessageType)
{
    public enum SocketMessageType
    {
        RHYTHM_GAME_USER_INFO, RHYTHM_GAME_ALL_USER_INFO, RHYTHM_GAME_USER_RESULT, RHYTHM_GAME_ALL_USER_RESULT, KICK,
        CURRENT_MUSIC_DIFFICULTY, STAMP, MATCHING_FINISH, DOWNLOAD_PROGRESS, MAX,
    }
}

/// <summary>A member's play as it stands, sent to the master once a second.</summary>
/// <param name="PlayedSkillNote">The number of the skill note that it has hit since its last message; 0 for none.</param>
/// <param name="IsSkillFailed">Whether it has missed its skill note since then.</param>
public sealed record SocketRhythmGameUserInfoData(
    ulong UserId, int CurrentComboCount = 0, int Life = 0, int MaxLife = 0, int Score = 0, int MissCount = 0, int BadCount = 0,
    int GoodCount = 0, int GreatCount = 0, int PerfectCount = 0, int FeverPoint = 0, int PlayedSkillNote = 0, bool IsSkillFailed = false)
    : SocketDataCore(RHYTHM_GAME_USER_INFO);

/// <summary>The master's broadcast of all members' plays.</summary>
/// <param name="SkillPlayedIndex">The display index of a member whose skill has begun, told once; -1 for none.</param>
/// <param name="EncoreSkillPlayerIndex">Who gets the sixth skill note, told once; -1 for nobody but the master.</param>
/// <param name="SkillNotePassingThroughCount">How many skill notes their owners have hit or missed.</param>
/// <param name="SkillCharaArray">The display index that each skill note belongs to.</param>
public sealed record SocketRhythmGameAllUserInfoData(
    IReadOnlyList<SocketRhythmGameAllUserInfoData.MemberInfo> MemberInfoDictionary, int SkillPlayedIndex, int EncoreSkillPlayerIndex,
    int SkillNotePassingThroughCount, int[] SkillCharaArray) : SocketDataCore(RHYTHM_GAME_ALL_USER_INFO)
{
    public sealed record MemberInfo(
        ulong UserId, int DisplayIndex, int CurrentComboCount, int Life, int MaxLife, int Score, int FeverPoint);
}

/// <summary>A member's result, sent to the master.</summary>
public sealed record SocketOnePersonResultData(
    ulong UserId, int MaxCombo, int MaxNotes, int Score, int MissCount, int BadCount, int GoodCount, int GreatCount, int PerfectCount)
    : SocketDataCore(RHYTHM_GAME_USER_RESULT);

/// <summary>All results as the master has collected them.</summary>
public sealed record SocketAllUserResultData(IReadOnlyList<SocketOnePersonResultData> UserResultList)
    : SocketDataCore(RHYTHM_GAME_ALL_USER_RESULT);

public sealed record SocketKickData(string? UserId) : SocketDataCore(KICK);

/// <param name="CurrentDifficulty">From 0 for easy to 3 for expert.</param>
public sealed record SocketCurrentMusicDifficultyData(ulong UserId, int CurrentDifficulty) : SocketDataCore(CURRENT_MUSIC_DIFFICULTY);

/// <param name="StampId">As the sender chose it: the tables may lack it.</param>
public sealed record SocketStampData(ulong UserId, uint StampId) : SocketDataCore(STAMP);

public sealed record SocketMatchingFinishData(ulong UserId) : SocketDataCore(MATCHING_FINISH);

/// <param name="DownloadProgress">From 0 to 1.</param>
public sealed record SocketDownloadProgressData(ulong UserId, float DownloadProgress) : SocketDataCore(DOWNLOAD_PROGRESS);
