namespace Lanelight.Play;

/// <summary>What a hit is worth. All of it is single precision, in the order written: other players compute the same.</summary>
public static class ScoreUtility
{
    const float ADJUST_CONST_VALUE = 3;
    const float DebugParameter = 3000;
    const float RateAfterGameOver = 0.1f;

    static readonly (int Combo, float Rate)[] ComboRates =
    [
        (20, 1.00f), (50, 1.01f), (100, 1.02f), (150, 1.03f), (200, 1.04f), (250, 1.05f),
        (300, 1.06f), (400, 1.07f), (500, 1.08f), (600, 1.09f), (700, 1.10f),
    ];

    /// <summary>The worth of one note before its judgement, combo, skill and fever.</summary>
    public static float BaseScore { get; private set; }

    public static void InitBaseScore(int maxNoteCount) =>
        BaseScore = calcTotalParameter() * GetScoreRateByMusicPlayLevel((int)RhythmGameStartData.Instance.PlayLevel)
            / maxNoteCount * ADJUST_CONST_VALUE;

    /// <summary>After a game over in a co-op play, notes count a tenth.</summary>
    public static float GetBaseScore(InGameRecord record) => record.IsMultiPlayGameOver ? BaseScore * RateAfterGameOver : BaseScore;

    /// <summary>Performance, technique and visual of the whole deck.</summary>
    public static float calcTotalParameter()
    {
        if (RhythmGameStartData.Instance.RhythmGameMode == RhythmGameMode.Debug)
            return DebugParameter;

        var (performance, technique, visual) = (0f, 0f, 0f);
        foreach (var member in RhythmGameStartData.Instance.DeckUserSituationArray)
        {
            performance += member.Performance;
            technique += member.Technique;
            visual += member.Visual;
        }
        return performance + visual + technique;
    }

    public static float GetScoreRateByMusicPlayLevel(int playLevel) => (playLevel - 5) * 0.01f + 1;

    public static float GetResultTypeCorrectionRate(NoteResultType result)
    {
        switch (result)
        {
            case NoteResultType.Perfect: return 1.1f;
            case NoteResultType.Great: return 0.8f;
            case NoteResultType.Good: return 0.5f;
            case NoteResultType.Bad or NoteResultType.Miss: return 0;
            default:
                Log.Error($"There is no judgement {result}");
                return 0;
        }
    }

    public static float GetComboCorrectionRate(int combo)
    {
        foreach (var (upTo, rate) in ComboRates)
            if (combo <= upTo)
                return rate;
        return 1.11f;
    }

    /// <summary>The points of one judgement: cut after the combo's rate, and again after that of skills and fever.</summary>
    public static int Points(float correctedScore, float comboRate, float scoreUpRate) =>
        (int)(scoreUpRate * (int)(comboRate * correctedScore));
}

/// <summary>What a bad hit costs.</summary>
public static class DamageUtility
{
    const int MissDamage = -100;
    const int BadDamage = -60;

    public static void CalcDamage() =>
        (RhythmGameStartData.Instance.MissDamage, RhythmGameStartData.Instance.BadDamage) = (MissDamage, BadDamage);

    public static int CalcBasePowerPoint(NoteResultType result) => result switch
    {
        NoteResultType.Miss => RhythmGameStartData.Instance.MissDamage,
        NoteResultType.Bad => RhythmGameStartData.Instance.BadDamage,
        _ => 0,
    };
}
