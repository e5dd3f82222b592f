using Lanelight.Protocol;

namespace Lanelight.Play;

public enum FeverTimeState { None, FeverLevel_1, FeverLevel_2, FeverTimeFailed }

/// <summary>
/// The fever of a co-op play: during its chance all collect points, and when each has enough, notes score double until
/// its end. A player alone never has one: the manager then removes its object and goes on answering that there is none.
/// </summary>
public sealed class FeverTimeManager : PlayComponent
{
    public const int FEVER_LEVEL_1_POINT = FeverRules.PointsNeeded;
    public const float FEVER_LEVEL_1_SCORE_RATE = FeverRules.ScoreRate;

    /// <summary>The best known points of each player, and who has enough; by display index.</summary>
    readonly int[] feverPointArray = new int[GameDefine.DeckMemberMaxCount];
    readonly FeverTimeState[] feverStatePassConditionsArray = new FeverTimeState[GameDefine.DeckMemberMaxCount];
    Action<GameCommandType, FeverTimeState, FeverTimeState>? onFeverCommandChanged;
    Action<int, FeverTimeState, int>? onFeverStatePassConditionsChanged;

    /// <summary>What a great or perfect fever note gives; 0 at a difficulty that has no fever.</summary>
    int notePoints;

    public FeverTimeState FeverTimeState { get; private set; }

    /// <summary>The last command of the chart.</summary>
    public GameCommandType FeverTimeCommandType { get; private set; }

    /// <summary>Of each member, by display index.</summary>
    public IReadOnlyList<int> FeverPoints => feverPointArray;

    public int MyFeverPoint { get; private set; }

    /// <summary>Seconds since the fever succeeded; 0 outside one.</summary>
    public float FeverTimer { get; private set; }

    /// <summary>How many fever notes a player must hit.</summary>
    public int FeverChanceNeedNoteCount => NotesFor(FEVER_LEVEL_1_POINT);

    public float GetFeverTimeScoreRate() => FeverTimeState == FeverTimeState.FeverLevel_1 ? FEVER_LEVEL_1_SCORE_RATE : 1;

    /// <summary>The listener gets the command, and the state before and after it.</summary>
    public void RegisterCallbackFeverTimeCommandChanged(Action<GameCommandType, FeverTimeState, FeverTimeState> callback) =>
        onFeverCommandChanged += callback;

    /// <summary>The listener gets a player's display index, whether he has passed, and how many notes he still needs.</summary>
    public void RegisterCallbackFeverStatePassConditionsChanged(Action<int, FeverTimeState, int> callback) =>
        onFeverStatePassConditionsChanged += callback;

    /// <summary>The music has come to a command of the chart.</summary>
    public void StartFeverTimeCommand(GameCommandType command)
    {
        if (notePoints == 0)
            return;
        var before = FeverTimeState;
        FeverTimeCommandType = command;
        if (command == GameCommandType.FeverStart)
            EndChance(HaveAllPassed() ? FeverTimeState.FeverLevel_1 : FeverTimeState.FeverTimeFailed);
        else if (command == GameCommandType.FeverEnd)
            EndChance(FeverTimeState.None);

        onFeverCommandChanged?.Invoke(command, before, FeverTimeState);
        if (command == GameCommandType.FeverReady && before == FeverTimeState.None)
            checkFeverPointProgressChange();
    }

    public void JudgeFeverNote(NoteResultType result)
    {
        if (result < NoteResultType.Great || notePoints == 0)
            return;
        MyFeverPoint += notePoints;
        checkFeverPointProgressChange();
    }

    /// <summary>A player's points have become known. They never fall, and what comes after the chance is too late.</summary>
    public void UpdateFeverPointForOneMember(int displayIndex, int feverPoint)
    {
        if (FeverTimeCommandType != GameCommandType.FeverReady || (uint)displayIndex >= feverPointArray.Length)
            return;
        feverPointArray[displayIndex] = Math.Max(feverPointArray[displayIndex], feverPoint);
        if (feverPointArray[displayIndex] < FEVER_LEVEL_1_POINT || feverStatePassConditionsArray[displayIndex] != FeverTimeState.None)
            return;
        feverStatePassConditionsArray[displayIndex] = FeverTimeState.FeverLevel_1;
        onFeverStatePassConditionsChanged?.Invoke(displayIndex, FeverTimeState.FeverLevel_1, 0);
    }

    /// <summary>The master counts his own points in, and gets all of them for his broadcast.</summary>
    public IReadOnlyList<int> GetFeverPointFromMaster(int masterDisplayIndex)
    {
        UpdateFeverPointForOneMember(masterDisplayIndex, MyFeverPoint);
        return feverPointArray;
    }

    /// <summary>The points of the master's broadcast, by display index.</summary>
    public void UpdateFeverPointFromMasterReceived(ReadOnlySpan<int> feverPoints)
    {
        for (var i = 0; i < feverPoints.Length; i++)
            UpdateFeverPointForOneMember(i, feverPoints[i]);
    }

    protected override void OnWake()
    {
        var start = RhythmGameStartData.Instance;
        if (start.PlayMode == RhythmGamePlayMode.Single)
            Object.Destroy();
        else
            notePoints = FeverRules.PointsOfNote(start.Difficulty);
    }

    protected override void OnUpdate()
    {
        if (FeverTimeState is FeverTimeState.FeverLevel_1 or FeverTimeState.FeverLevel_2)
            FeverTimer += Time.Delta;
    }

    bool HaveAllPassed()
    {
        var passed = 0u;
        for (var i = 0; i < feverStatePassConditionsArray.Length; i++)
            if (feverStatePassConditionsArray[i] == FeverTimeState.FeverLevel_1)
                passed |= 1u << i;
        return InGameManager_.IsEverybody(passed);
    }

    void EndChance(FeverTimeState outcome)
    {
        (FeverTimeState, MyFeverPoint, FeverTimer) = (outcome, 0, 0);
        Array.Clear(feverPointArray);
        Array.Clear(feverStatePassConditionsArray);
    }

    void checkFeverPointProgressChange()
    {
        var me = InGameManager_.SituationSkillManager_.GetMyDisplayIndex();
        onFeverStatePassConditionsChanged?.Invoke(me, feverStatePassConditionsArray[me], NotesFor(FEVER_LEVEL_1_POINT - MyFeverPoint));
    }

    int NotesFor(int points) => notePoints == 0 || points <= 0 ? 0 : (points + notePoints - 1) / notePoints;
}
