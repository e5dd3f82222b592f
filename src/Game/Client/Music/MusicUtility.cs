/*
 * Turns the texts of tables and scores into enum values and looks up what the player owns and has
 * achieved. Unknown texts never throw; they fall back to the lowest value. The player's data is
 * read from UserDataManager on each call, and lists that aren't there count as empty.
 */
using static Lanelight.Protocol.GameDefine;

namespace Lanelight.Client;

/// <summary>Difficulties and results of songs, from the texts that stand for them.</summary>
public static class MusicUtility
{
    /// <summary>
    /// Only the exact lower-case names match. MusicData files its charts under the result, so the
    /// fallback also decides which chart an unknown name stands for.
    /// </summary>
    public static DifficultyType ConvertStringToDifficulty(string? difficulty)
    {
        switch (difficulty)
        {
            case "easy": return DifficultyType.easy;
            case "normal": return DifficultyType.normal;
            case "hard": return DifficultyType.hard;
            case "expert": return DifficultyType.expert;
        }
        Log.Error($"Unknown difficulty '{difficulty}' counts as easy");
        return DifficultyType.easy;
    }

    public static ClearStatus ConvertStringToClearStatus(string? status)
    {
        switch (status)
        {
            case "not_cleared": return ClearStatus.not_cleared;
            case "cleared": return ClearStatus.cleared;
            case "full_combo": return ClearStatus.full_combo;
        }
        Log.Error($"Unknown clear status '{status}' counts as not_cleared");
        return ClearStatus.not_cleared;
    }

    /// <summary>
    /// False as well while there is no inventory list.
    /// </summary>
    public static bool IsOwned(uint musicId) =>
        UserDataManager.Instance.MusicInventoryList?.entries?.Any(owned => owned.musicId == musicId) ?? false;

    /// <summary>The player's best result on a chart.</summary>
    public static ClearStatus GetPlayClearStatus(uint musicId, DifficultyType difficultyType)
    {
        var scores = UserDataManager.Instance.MusicScoreList?.entries ?? [];
        // Takes the first entry that fits and doesn't compare several, so it relies on one score
        // for each song and difficulty.
        var best = Array.Find(scores, score => score.musicId == musicId &&
            string.Equals(score.musicDifficulty, difficultyType.ToString(), StringComparison.OrdinalIgnoreCase));
        // Doesn't use ConvertStringToClearStatus, because that would log an error for null, and a
        // chart without a score is an ordinary case here.
        return best?.clearStatus switch
        {
            "cleared" => ClearStatus.cleared,
            "full_combo" => ClearStatus.full_combo,
            _ => ClearStatus.not_cleared,
        };
    }
}
