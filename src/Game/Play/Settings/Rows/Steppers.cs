/*
 * Rows whose value moves by one step per press, with a label between two buttons. StepperRow lays
 * out the controls and runs each press in the same order: first the change, then Init to show the
 * new value, so a subclass's Step needn't touch the label. The subclasses read and write
 * RhythmGameStartData and decide the size of a step and its ends. The speed row also depends on
 * values that other rows set.
 */
using System.Globalization;
using Lanelight.Content;
using Lanelight.Protocol;

namespace Lanelight.Play;

/// <summary>A value between a down and an up button, which wraps around at its ends.</summary>
public abstract class StepperRow(Phrase caption) : SettingRow
{
    /// <summary>
    /// From a start of 124 and a width of 236 the middle is 242 and the reach 96, so the buttons
    /// stand at 146 and 338.
    /// </summary>
    const float Middle = ControlsStart + ControlsWidth / 2, Reach = ControlsWidth / 2 - 22;

    protected Label label { get; } = Label("Value", Type.Strong.Sized(24)).Within(ControlsWidth - 100).At(Middle, 0);

    /// <summary>What its default button does; none for a row without one.</summary>
    protected virtual Action? OnPressDefaultButton => null;

    protected virtual (string Down, string Up) Signs => ("thin_minus", "thin_plus");

    protected override SceneObject[] Parts()
    {
        SceneObject[] parts =
        [
            Caption(caption, ControlsStart),
            Picture("Rail", "choice_rail", ControlsWidth, 44).At(Middle, 0),
            label,
            Control("Down", Signs.Down, () => Step(-1)).At(Middle - Reach, 0),
            Control("Up", Signs.Up, () => Step(1)).At(Middle + Reach, 0),
        ];
        return OnPressDefaultButton is { } reset ? [.. parts, Control("Default", "thin_reset", reset).At(Middle + Reach + 52, 0)] : parts;
    }

    /// <summary>One step up (1) or down (-1).</summary>
    protected abstract void Step(int direction);

    /// <summary>
    /// Passing one end lands exactly on the other, with no remainder carried over: a note size of
    /// 150 + 10 gives 50, and 50 - 10 gives 150.
    /// </summary>
    protected static int Wrapped(int value, int least, int most) => value > most ? least : value < least ? most : value;

    VaskUIButton Control(string name, string sign, Action change) => StepButton(name, sign).Calls(() =>
    {
        change();
        Init();
    });
}

/// <summary>The notes' speed, in halves up to 10; one combination of other settings unlocks tenths up to 11.</summary>
public sealed class LiveSettingsHiSpeed() : StepperRow("dialog_liveSettings_hiSpeed")
{
    const float Slowest = 1;

    protected override Action OnPressDefaultButton => () => Start.HiSpeed = GameDefine.SETTING_DEFAULT_VALUE_HI_SPEED;

    /// <summary>
    /// All five must match at once. It is asked anew at each press, so changing one of those rows
    /// alters the next step.
    /// </summary>
    static bool IsFine => Start is
    {
        IsSyncLineEnabled: false, NoteSize: 150, NoteColor: true, IsShowSkillWindow: -1,
        GameLightMode: LiveCoreSettingsProtoData.GameLightMode.LightLevel_1,
    };

    public override void Init() => label.Text = Start.HiSpeed.ToString("F1", CultureInfo.InvariantCulture);

    protected override void Step(int direction)
    {
        var (addValue, fastest) = IsFine ? (0.1f, 11) : (0.5f, 10);
        if (IsFine)
            SoundManager.Instance.PlaySEOneShot("SE_RESULT_REWARD");
        // Rounding to one decimal keeps the errors of repeated 0.1 steps from adding up. The
        // dialog's hidden button needs a clean 10.5.
        var speed = MathF.Round(Start.HiSpeed + direction * addValue, 1);
        // In halves, 10 goes up to 1 and 1 goes down to 10. The upper end is tested only on the
        // way up, so a speed of 11 left from the fine steps goes down to 10.5 and doesn't jump.
        Start.HiSpeed = direction > 0 && speed > fastest ? Slowest : speed < Slowest ? fastest : speed;
    }
}

public sealed class LiveSettingsNoteSize() : StepperRow("dialog_liveSettings_noteSize")
{
    const int MIN = 50, MAX = 150;

    protected override Action OnPressDefaultButton => () => Start.NoteSize = GameDefine.SETTING_DEFAULT_VALUE_NOTE_SIZE;

    public override void Init() => label.Text = Word("dialog_liveSettings_percent", Start.NoteSize);

    protected override void Step(int direction) => Start.NoteSize = Wrapped(Start.NoteSize + direction * 10, MIN, MAX);
}

/// <summary>The notes' skin, by its name and one of its notes.</summary>
public sealed class LiveSettingsNoteSkin() : StepperRow("dialog_liveSettings_noteSkin")
{
    /// <summary>
    /// The highest skin, itself included, so there are seven from 0 to 6.
    /// </summary>
    const int Range = 6;

    readonly Sprite sample = Group("Sample").Put(new Sprite { Width = 78, Height = 34 });

    protected override (string Down, string Up) Signs => ("thin_left", "thin_right");

    public override void Init()
    {
        // An unknown number is shown as it is, without a sample. A step from 9 leads to 0 in
        // either direction, since both 8 and 10 lie above the range.
        var isKnown = Start.NoteSkin is >= 0 and <= Range;
        label.Text = isKnown ? Word($"dialog_liveSettings_noteSkin{Start.NoteSkin}") : $"{Start.NoteSkin}";
        sample.Image = isKnown ? NoteTemplates.SampleOf(Start.NoteSkin) : null;
    }

    protected override SceneObject[] Parts()
    {
        // The label's place is read before the label moves aside for the sample.
        var (middle, parts) = (label.Object.X, base.Parts());
        (label.FontSize, label.Color) = (18, Palette.Paper);
        label.Within(68).At(middle + 31, 0);
        var ground = Picture("Ground", "plate_dark", 142, 36).At(middle, 0);
        // The label is taken out and added again at the end, after the dark plate, so that the
        // plate doesn't cover it.
        return [.. parts.Where(part => part != label.Object), ground, sample.At(middle - 35, 0), label];
    }

    protected override void Step(int direction) => Start.NoteSkin = Wrapped(Start.NoteSkin + direction, 0, Range);
}

/// <summary>The set of hit sounds; each step plays its Perfect.</summary>
public sealed class LiveSettingsJudgeSE() : StepperRow("dialog_liveSettings_judgeSE")
{
    /// <summary>
    /// The highest index, counted from 0. The label and the sound names count from 1, so index 3
    /// shows 4 and plays perfect4.
    /// </summary>
    const int JudgeSERange = 3;

    static SoundManager Sounds => SoundManager.Instance;

    public override void Init() => label.Text = $"{Start.JudgeSEIndex + 1}";

    protected override void OnWake() => Sounds.StartRoutine(PlayContent.LoadSounds());

    protected override void Step(int direction)
    {
        Start.JudgeSEIndex = Wrapped(Start.JudgeSEIndex + direction, 0, JudgeSERange);
        // Loading starts in OnWake and may still be under way. The step then changes the set
        // without a sound.
        if (Sounds.IsSoundBundleLoaded(PlayContent.SoundBundle))
            Sounds.PlaySEOneShot($"perfect{Start.JudgeSEIndex + 1}");
    }
}
