namespace Lanelight.Protocol;

/// <summary>During a fever's chance each player collects points; when all have enough, notes score more until its end.</summary>
public static class FeverRules
{
    public const int PointsNeeded = 80;
    public const float ScoreRate = 2;

    /// <summary>What a great or perfect fever note gives; 0 at a difficulty that has no fever.</summary>
    public static int PointsOfNote(string? difficulty) =>
        difficulty switch { "easy" => 20, "normal" => 12, "hard" => 6, "expert" => 4, _ => 0 };
}
