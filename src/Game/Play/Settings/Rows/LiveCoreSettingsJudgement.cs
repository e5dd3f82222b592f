namespace Lanelight.Play;

/// <summary>The timing adjustment in frames: set by hand, or measured in three dialogs.</summary>
public sealed class LiveCoreSettingsJudgement : SettingRow
{
    public const int JudgementAdjustRange = 30;

    const float SliderWidth = 350;
    const DisplayLayerType Layer = DisplayLayerType.Layer_DialogTop;

    readonly Label label = Label("Value", Type.Strong.Sized(24)).ToTheLeft();
    readonly Slider slider = TimingSlider(SliderWidth);

    /// <summary>Called when the measuring songs are over, which play at the volumes of a play.</summary>
    public Action? OnMeasured { get; set; }

    /// <summary>A slider with a mark at no adjustment.</summary>
    public static Slider TimingSlider(float width)
    {
        var slider = Slider("Slider", width);
        var mark = Fill("Middle", Palette.Ink3, 2, 26);
        slider.Object.AddChild(mark);
        mark.Object.SiblingIndex = 1;
        return slider;
    }

    public static int FramesAt(float sliderValue) => (int)MathF.Round((sliderValue - 0.5f) * (2 * JudgementAdjustRange));

    public static float SliderValueOf(int frames) => (frames + JudgementAdjustRange) / (2f * JudgementAdjustRange);

    public override void Init()
    {
        slider.Value = SliderValueOf(Start.JudgementAdjustValue);
        label.Text = $"{Start.JudgementAdjustValue}";
        slider.OnChange = OnValueChanged;
    }

    public void OnValueChanged(float v) => label.Text = $"{Start.JudgementAdjustValue = FramesAt(v)}";

    public void OnClickAdjustButton() => Dialogs.Show<RhythmAdjustReadyDialog>(Measure, OnMeasured, layer: Layer);

    protected override SceneObject[] Parts() =>
    [
        Caption("dialog_liveSettings_judgement", ControlsStart),
        slider.At(ControlsStart + 10 + SliderWidth / 2, 0),
        label.At(ControlsStart + SliderWidth + 78, 0),
        Button("Adjust", Look.Second, Word("dialog_liveSettings_adjust"), 220, 52).Calls(OnClickAdjustButton).At(686, 0),
    ];

    void Measure()
    {
        var dialog = Dialogs.Show<RhythmAdjustDialog>(layer: Layer);
        dialog.RegisterCallbackAdjustResult(frames => ShowResult(dialog.HasEnoughTaps ? frames : null));
    }

    /// <summary>With too few taps there are no frames, and the timing offered is the present one.</summary>
    void ShowResult(int? frames)
    {
        OnMeasured?.Invoke();
        var done = Dialogs.Show<RhythmAdjustDoneDialog>(cancel: Measure, layer: Layer);
        done.judgeValue = frames ?? Start.JudgementAdjustValue;
        if (frames == null)
            done.TellOfFewTaps();
        done.RegisterCallbackDecide(Decide);
    }

    void Decide(int frames)
    {
        Start.JudgementAdjustValue = frames;
        Init();
    }
}
