namespace Lanelight.Play;

/// <summary>Shows the measured timing, which the player may correct, take, or measure again.</summary>
public sealed class RhythmAdjustDoneDialog : SelectableCommonDialog, ITemplate
{
    /// <summary>Seconds without a tap after which the player is no longer tapping along.</summary>
    const double Rest = 2.5;

    readonly Label about = Label("About", Type.Body, Word("dialog_rhythmAdjust_done")).Within(560, 3);
    readonly Label label = Label("Value", Type.Page.Sized(56)).Within(200);
    readonly Slider slider = LiveCoreSettingsJudgement.TimingSlider(350);
    Action<int>? decideCallback;
    double lastTap;

    /// <summary>Frames by which the player taps early; negative for late.</summary>
    public int judgeValue
    {
        get;
        set
        {
            field = value;
            label.Text = $"{value}";
            slider.Value = LiveCoreSettingsJudgement.SliderValueOf(value);
        }
    }

    public static new SceneObject Template()
    {
        var dialog = new RhythmAdjustDoneDialog { judgeValue = 0 };
        dialog.slider.OnChange = dialog.OnValueChanged;
        var contents = Column(24,
            dialog.about,
            dialog.label,
            LiveCoreSettingsJudgement.WithSteps(dialog.slider, dialog.OnClickDefaultButton));
        return Window(dialog, DialogSize.M, "dialog_rhythmAdjust_doneTitle", contents, "dialog_rhythmAdjust_take",
            "dialog_rhythmAdjust_again");
    }

    public void RegisterCallbackDecide(Action<int> callback) => decideCallback = callback;

    /// <summary>A tap that was still meant for the pad doesn't move the slider.</summary>
    public override void Open()
    {
        slider.Enabled = false;
        lastTap = Time.RealTime;
        base.Open();
    }

    public void TellOfNoTap() => about.Text = Word("dialog_rhythmAdjust_none");

    public void OnValueChanged(float v) => judgeValue = LiveCoreSettingsJudgement.FramesAt(v);

    public void OnClickDefaultButton() => judgeValue = 0;

    /// <summary>Whoever goes on tapping the beat with Space doesn't take a timing that they haven't seen.</summary>
    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (!LaneKeys.WentDown)
            return;
        if (Time.RealTime - lastTap < Rest)
            MainKey.Use(Object);
        lastTap = Time.RealTime;
    }

    protected override void onFinishOpenAnimationCallback() => slider.Enabled = true;

    /// <summary>Leaves the timing as it was. If the key measured once more, it would never lead out.</summary>
    protected override void onHardwareBackKeyProcess()
    {
        if (BackKeyProcess.Accepts(CancelButton))
            Close();
    }

    protected override void OnPressOKButton()
    {
        decideCallback?.Invoke(judgeValue);
        base.OnPressOKButton();
    }
}
