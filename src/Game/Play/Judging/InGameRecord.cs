namespace Lanelight.Play;

/// <summary>What one play has come to so far: score, life, combo and every judgement. The result screens read it.</summary>
public sealed class InGameRecord(RhythmGamePlayMode mode)
{
    public int score { get; private set; }

    /// <summary>The score of all players together, as last heard in a co-op play.</summary>
    public int ReserveTotalScore { get; set; }

    /// <summary>Life.</summary>
    public int iPower { get; private set; }

    /// <summary>The life at the start, to which a continue fills it up.</summary>
    public int PlayerMaxLife { get; private set; }
    public int maxIPower { get; private set; }

    /// <summary>Judgements that the chart gives.</summary>
    public int maxNoteCount
    {
        get;
        set
        {
            field = value;
            noteResultLogList.EnsureCapacity(value);
        }
    }
    public int maxCombo { get; private set; }
    public int currentCombo { get; private set; }
    public int perfectCombo { get; private set; }

    public int perfectCount { get; private set; }
    public int greatCount { get; private set; }
    public int goodCount { get; private set; }
    public int badCount { get; private set; }
    public int missCount { get; private set; }

    public List<NoteResultType> noteResultLogList { get; } = [];

    /// <summary>Seconds for which damage is ignored.</summary>
    public float ImmortalityTimer { get; set; }

    public bool IsSinglePlayGameOver { get; set; }
    public bool IsMultiPlayGameOver { get; private set; }
    public bool IsGameOverEffectPlayed { get; set; }

    public int AllJudgeCount_ => perfectCount + greatCount + goodCount + badCount + missCount;
    public bool IsEndAllNoteJudge_ => AllJudgeCount_ == maxNoteCount;

    /// <summary>Every note of the chart in one unbroken combo.</summary>
    public bool IsFullCombo => maxNoteCount > 0 && currentCombo == maxNoteCount;

    public void InitHitPoint(int targetIPower, int maxLife) => (iPower, PlayerMaxLife, maxIPower) = (targetIPower, targetIPower, maxLife);

    public void AddScore(int addScore) => score += addScore;

    /// <summary>Heals or hurts and returns the new life. After a game over nothing heals; while immortal nothing hurts.</summary>
    public int AddIPower(int value)
    {
        if (value > 0 && (IsMultiPlayGameOver || IsSinglePlayGameOver))
            return 0;
        if (value < 0 && ImmortalityTimer > 0)
            value = 0;

        iPower = Math.Clamp(iPower + value, 0, maxIPower);
        if (iPower == 0 && mode == RhythmGamePlayMode.Multi)
            IsMultiPlayGameOver = true;
        else if (iPower == 0)
            IsSinglePlayGameOver = true;
        return iPower;
    }

    public void FullRecoveryIPower() => iPower = PlayerMaxLife;

    /// <summary>Lengthens the combo, or breaks it when negative; returns by how much it changed.</summary>
    public int AddCombo(int combo)
    {
        if (combo < 0)
        {
            var lost = currentCombo;
            currentCombo = 0;
            return -lost;
        }
        currentCombo += combo;
        maxCombo = Math.Max(maxCombo, currentCombo);
        return combo;
    }

    public void AddNoteCount(NoteResultType result)
    {
        noteResultLogList.Add(result);
        perfectCombo = result == NoteResultType.Perfect ? perfectCombo + 1 : 0;
        switch (result)
        {
            case NoteResultType.Perfect: perfectCount++; break;
            case NoteResultType.Great: greatCount++; break;
            case NoteResultType.Good: goodCount++; break;
            case NoteResultType.Bad: badCount++; break;
            case NoteResultType.Miss: missCount++; break;
        }
    }
}
