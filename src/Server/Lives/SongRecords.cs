using Lanelight.Protocol;
using Lanelight.Server.Calls;
using Lanelight.Server.Players;
using static Lanelight.Protocol.GameDefine;

namespace Lanelight.Server.Lives;

/// <summary>A player's bests on each chart, and the goals that they have reached with each song.</summary>
static class SongRecords
{
    /// <summary>Keeps what is better than before and pays the goals that are new; returns those and their rewards, or neither.</summary>
    /// <param name="isTutorial">Its chart is short: a combo is measured by the notes that came.</param>
    public static (UserMusicAchievementList? Reached, PlayerResourceList? Rewards) Keep(
        Call call, MasterMusicDifficultyGetResponse chart, LiveOutcome outcome, LiveClearRank rank, bool isTutorial)
    {
        var wasCarried = outcome is { Team: not null, ClearStatus: nameof(ClearStatus.not_cleared) };
        if (!wasCarried && outcome.ClearStatus is not (nameof(ClearStatus.cleared) or nameof(ClearStatus.full_combo)))
            throw new Refusal(400, "unknown_clear_status");
        KeepBests(call.Player, outcome);
        return Grant(call, chart.musicId, [.. GoalsOf(chart.difficulty, isTutorial ? outcome.Notes : chart.notesQuantity, outcome, rank)]);
    }

    /// <summary>A co-op score has the team's fever in it, so it is no high score.</summary>
    static void KeepBests(Player player, LiveOutcome outcome)
    {
        var scores = player.Tables.userMusicScoreList!;
        var best = scores.entries?
            .FirstOrDefault(score => score.musicId == outcome.MusicId && score.musicDifficulty == outcome.Difficulty);
        if (best == null)
        {
            best = new() { userId = player.Id, musicId = outcome.MusicId, musicDifficulty = outcome.Difficulty };
            scores.entries = [.. scores.entries ?? [], best];
        }
        if (outcome.Team == null)
            best.highScore = Math.Max(best.highScore ?? 0, outcome.Score);
        best.maxCombo = Math.Max(best.maxCombo, outcome.Combo);
        if (!Enum.TryParse<ClearStatus>(best.clearStatus, out var held) || held < Enum.Parse<ClearStatus>(outcome.ClearStatus!))
            best.clearStatus = outcome.ClearStatus;
    }

    /// <summary>A rank also reaches the goals of those below it.</summary>
    static IEnumerable<string> GoalsOf(string? difficulty, uint notes, LiveOutcome outcome, LiveClearRank rank)
    {
        for (var reached = rank; reached <= LiveClearRank.C; reached++)
            yield return $"score_rank_{reached.Letter()}";
        if (outcome.Combo > 0 && outcome.Combo * 2L >= notes)
            yield return $"combo_{difficulty}";
        if (outcome.ClearStatus == nameof(ClearStatus.full_combo))
            yield return $"full_combo_{difficulty}";
    }

    static (UserMusicAchievementList?, PlayerResourceList?) Grant(Call call, uint musicId, HashSet<string?> reached)
    {
        var held = call.Player.Tables.userMusicAchievementList!;
        reached.ExceptWith(held.entries?.Where(goal => goal.musicId == musicId).Select(goal => goal.achievementType) ?? []);
        var song = call.Master.masterMusicList!.entries!.First(song => song.musicId == musicId);
        if (song.achievements?.Where(goal => reached.Contains(goal.achievementType)).ToList() is not { Count: > 0 } goals)
            return default;

        UserMusicAchievement[] marks = [.. goals.Select(goal =>
            new UserMusicAchievement { userId = call.Player.Id, musicId = musicId, achievementType = goal.achievementType })];
        var rewards = new PlayerResourceList
        {
            entries = [.. goals.Select(goal => new PlayerResource
            {
                resourceType = goal.rewardType,
                resourceId = goal.rewardId,
                quantity = goal.quantity,
            })],
        };
        held.entries = [.. held.entries ?? [], .. marks];
        call.Player.Give(rewards);
        return (new() { entries = marks }, rewards);
    }
}
