/*
 * Shows the timing adjustment on a slider that spans -30 to 30 frames and writes each change into
 * RhythmGameStartData. The adjust button leads from the ready dialog to the measuring one and on
 * to the result, which may lead back to measuring. Only Decide stores a measured value, so leaving
 * the result dialog in another way keeps the old one. The static slider helpers also serve
 * RhythmAdjustDoneDialog, so a change to them shows in both places.
 */
namespace Lanelight.Play;

/// <summary>The timing adjustment in frames: set by hand, or measured in three dialogs.</summary>
public sealed class LiveCoreSettingsJudgement : SettingRow
{
    public const int JudgementAdjustRange = 30;

    const float SliderWidth = 200;
    const DisplayLayerType Layer = DisplayLayerType.Layer_DialogTop;

    readonly Label label = Label("Value", Type.Strong.Sized(24)).ToTheLeft();
    readonly Slider slider = TimingSlider(SliderWidth);

    /// <summary>A slider with a mark at no adjustment.</summary>
    public static Slider TimingSlider(float width)
    {
        var slider = Slider("Slider", width);
        var mark = Fill("Middle", Palette.Ink3, 2, 26);
        slider.Object.AddChild(mark);
        mark.Object.SiblingIndex = 1;
        return slider;
    }

    /// <summary>The slider between buttons that move it by a frame, and a button that takes the adjustment away.</summary>
    public static SceneObject WithSteps(Slider slider, Action onClickDefault)
    {
        VaskUIButton Step(string name, string sign, int frames) => StepButton(name, sign).Calls(() =>
        {
            // RhythmAdjustDoneDialog disables its slider while it opens, and the step buttons must
            // then rest too.
            if (slider.Enabled)
                slider.Value = SliderValueOf(FramesAt(slider.Value) + frames);
        });
        var steps = Row(20, Step("Down", "thin_minus", -1), slider, Step("Up", "thin_plus", 1));
        return Row(8, steps, RoundButton("Default", "thin_reset").Calls(onClickDefault));
    }

    /// <summary>
    /// The middle, 0.5, is no adjustment: 0.75 gives 0.25 * 60 = 15 frames, and 0 gives -30.
    /// </summary>
    public static int FramesAt(float sliderValue) => (int)MathF.Round((sliderValue - 0.5f) * (2 * JudgementAdjustRange));

    /// <summary>
    /// The inverse of FramesAt: 15 frames give 45 / 60 = 0.75. The 2f keeps the division from being
    /// one of whole numbers.
    /// </summary>
    public static float SliderValueOf(int frames) => (frames + JudgementAdjustRange) / (2f * JudgementAdjustRange);

    public override void Init()
    {
        slider.Value = SliderValueOf(Start.JudgementAdjustValue);
        label.Text = $"{Start.JudgementAdjustValue}";
        // Set last, so the first Init writes nothing back through it.
        slider.OnChange = OnValueChanged;
    }

    public void OnValueChanged(float v) => label.Text = $"{Start.JudgementAdjustValue = FramesAt(v)}";

    public void OnClickAdjustButton() => Dialogs.Show<RhythmAdjustReadyDialog>(Measure, layer: Layer);

    protected override SceneObject[] Parts() =>
    [
        Caption("dialog_liveSettings_judgement", ControlsStart),
        WithSteps(slider, () => slider.Value = SliderValueOf(0)).At(ControlsStart + 190, 0),
        label.At(564, 0),
        Button("Adjust", Look.Second, Word("dialog_liveSettings_adjust"), 220, 52).Calls(OnClickAdjustButton).At(686, 0),
    ];

    void Measure()
    {
        var dialog = Dialogs.Show<RhythmAdjustDialog>(layer: Layer);
        // The result is 0 both for perfect taps and for none, so HasTap has to tell them apart.
        dialog.RegisterCallbackAdjustResult(frames => ShowResult(dialog.HasTap ? frames : null));
    }

    /// <summary>Without any tap there are no frames, and the timing offered is the present one.</summary>
    void ShowResult(int? frames)
    {
        var done = Dialogs.Show<RhythmAdjustDoneDialog>(cancel: Measure, layer: Layer);
        done.judgeValue = frames ?? Start.JudgementAdjustValue;
        if (frames == null)
            done.TellOfNoTap();
        done.RegisterCallbackDecide(Decide);
    }

    void Decide(int frames)
    {
        Start.JudgementAdjustValue = frames;
        Init();
    }
}
