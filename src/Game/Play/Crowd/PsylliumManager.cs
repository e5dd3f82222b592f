/*
 * Makes a hidden stick for each marker on waking; ExecStart then shows those for normal play and
 * registers for fever and skill events. From there ExecUpdate restarts the swing at each new bar,
 * while chart commands, fevers and skills change movement and colour. Two flags decide the mode,
 * and changeColor remembers a pattern only when neither is set, so that the chart's colour can
 * come back later.
 */
using static Lanelight.Play.PsylliumColorTable;
using static Lanelight.Play.PsylliumObject;

namespace Lanelight.Play;

/// <summary>
/// The crowd's glow sticks, one at each marker below it. They swing anew with each bar and follow the command chart;
/// during a skill they take its member's colour, and in a fever they jump, in another colour each bar.
/// </summary>
public sealed class PsylliumManager : PlayPart
{
    public enum PsylliumMode { Normal, Skill, Fever }

    /// <summary>
    /// Filled once, in marker order; a stick's index here decides its share of a pattern.
    /// </summary>
    readonly List<PsylliumObject> psylliumList = [];
    /// <summary>
    /// Reused for each change of colour, so beforeColorArray must not come to refer to them.
    /// </summary>
    readonly Color[] feverColorArray = new Color[1], skillColorArray = new Color[1];

    /// <summary>The chart's last pattern, which comes back after a skill or a fever.</summary>
    IReadOnlyList<Color> beforeColorArray = DefaultPattern;
    bool isFeverTime;
    bool isSkillPlaying;
    int beforeProgress;
    int feverColorIndex;

    public required Func<PsylliumObject> PsylliumPrefab { get; init; }

    public IReadOnlyList<PsylliumObject> Sticks => psylliumList;

    public PsylliumMode Mode => isSkillPlaying ? PsylliumMode.Skill : isFeverTime ? PsylliumMode.Fever : PsylliumMode.Normal;

    /// <summary>
    /// Idle at first, though the sticks themselves have no movement until the first PlayMove.
    /// CrowdMotion reads this for the height of the bounce.
    /// </summary>
    public PsylliumMoveMode MoveMode { get; private set; }

    public override void ExecStart()
    {
        foreach (var stick in psylliumList)
            stick.Object.Active = stick.Pattern is PsylliumPattern.Normal or PsylliumPattern.Mirror;
        changeColor(DefaultPattern, false);
        InGameManager_.FeverTimeManager.RegisterCallbackFeverTimeCommandChanged(onFeverCommandChanged);
        InGameManager_.SituationSkillManager_.RegisterPlaySituationSkillCallback(onPlaySkill);
        InGameManager_.SituationSkillManager_.RegisterFinishSituationSkillCallback(onFinishedSkill);
    }

    /// <summary>The sticks go out before the music; the chart's first colour lights them again.</summary>
    public void FadeOut() => changeColor(BlackPattern, true);

    public override void ExecUpdate(float deltaTime)
    {
        var progress = (int)InGameManager_.NoteManager_.MusicBeatProgress;
        // The whole beat falls only when a new bar begins, for instance from 3 to 0.
        if (progress < beforeProgress)
            BeginBar();
        beforeProgress = progress;
    }

    public override void OutroAnimation() => PlayMove(PsylliumMoveMode.Cheer);

    public void PlayMove(PsylliumMoveMode mode)
    {
        MoveMode = mode;
        // The sticks need the new mode before play, which starts whichever one they hold.
        foreach (var stick in psylliumList)
            stick.ChangeMode(mode);
        play();
    }

    public void OnExecuteCommandNote(CommandNoteInformation note)
    {
        // In a fever the chart's commands are dropped, not kept for afterwards.
        if (isFeverTime || !note.SoundValue.StartsWith("psy_", StringComparison.Ordinal))
            return;
        // A colour command keeps the movement but still starts it anew.
        PlayMove(note.SoundValue switch
        {
            "psy_move_idle" => PsylliumMoveMode.Idle,
            "psy_move_sway" => PsylliumMoveMode.Sway,
            "psy_move_jump" => PsylliumMoveMode.Jump,
            "psy_move_cheer" => PsylliumMoveMode.Cheer,
            _ => MoveMode,
        });
        // During a skill a colour command is lost too, while a movement still counts.
        if (Mode == PsylliumMode.Normal && PatternOf(note.SoundValue) is { } pattern)
            changeColor(pattern, false);
    }

    protected override void OnWake()
    {
        foreach (var (i, marker) in Object.GetAllBelow<PsylliumPos>().Index())
        {
            var stick = PsylliumPrefab();
            (stick.Object.Name, stick.Pattern, stick.Object.Active) = ($"psy_{i}", marker.GetPsylliumPattern(), false);
            if (stick.Pattern is PsylliumPattern.Mirror or PsylliumPattern.Mirror_HeatUp)
                stick.Object.Scale = new(-1, 1);
            // As the marker's child, the stick takes on the place, tilt and size of the hand.
            marker.Object.AddChild(stick.Object.SetLayerBelow(marker.Object.Layer));
            psylliumList.Add(stick);
        }
    }

    void BeginBar()
    {
        play();
        // Counts on outside fevers too, so a fever opens with whichever colour the bars have
        // reached.
        feverColorIndex = (feverColorIndex + 1) % ColorfulPattern.Count;
        if (isFeverTime)
            ShowFeverColor();
    }

    void ShowFeverColor()
    {
        feverColorArray[0] = ColorfulPattern[feverColorIndex];
        changeColor(feverColorArray, false);
    }

    /// <summary>A movement of one second spans a bar.</summary>
    void play()
    {
        // A bar of four beats lasts 240 / BPM seconds: at 120 BPM the speed is 0.5 and the
        // one-second clip takes two.
        foreach (var stick in psylliumList)
            stick.Play(InGameManager_.NoteManager_.CurrentBpm / 240f);
    }

    void changeColor(IReadOnlyList<Color> colorArray, bool isSmooth)
    {
        // Callers set their flag before they call, which keeps fever and skill colours out of the
        // memory.
        if (Mode == PsylliumMode.Normal)
            beforeColorArray = colorArray;
        for (var i = 0; i < psylliumList.Count; i++)
            psylliumList[i].ChangeColor(colorArray[i % colorArray.Count], isSmooth);
    }

    void onFeverCommandChanged(GameCommandType command, FeverTimeState before, FeverTimeState after)
    {
        // Reaching the second level changes nothing, so the jumping and the changing colours go
        // on.
        if (before == FeverTimeState.FeverTimeFailed || after == FeverTimeState.FeverLevel_2)
            return;
        // When a fever ends only the colour is put back; the sticks jump on until another movement
        // is set.
        isFeverTime = after == FeverTimeState.FeverLevel_1;
        if (isFeverTime)
        {
            PlayMove(PsylliumMoveMode.Jump);
            ShowFeverColor();
        }
        else
            changeColor(beforeColorArray, false);
    }

    void onPlaySkill(SituationSkillData skill, bool isEncore)
    {
        isSkillPlaying = true;
        // An empty place gives id 0, and with it the default colour.
        skillColorArray[0] = ColorOfCharacter(InGameManager_.MemberAt(skill.charaIndex)?.Card?.characterId ?? 0);
        changeColor(skillColorArray, false);
    }

    void onFinishedSkill()
    {
        isSkillPlaying = false;
        // In a fever the next bar brings the next colour by itself.
        if (!isFeverTime)
            changeColor(beforeColorArray, false);
    }
}
