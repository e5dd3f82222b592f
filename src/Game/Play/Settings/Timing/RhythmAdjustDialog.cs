using System.Collections;
using Lanelight.Content;

namespace Lanelight.Play;

/// <summary>Measures four taps against the second and fourth beats of a song's second and third bars. Lane keys tap too.</summary>
public sealed class RhythmAdjustDialog : ConfirmCommonDialog, ITemplate
{
    const int Taps = 4, PROGRESS_PER_FRAME = 160;

    /// <summary>Each beat has half a bar around it, less a margin at both ends, in units of progress.</summary>
    const int WindowLength = TimingSong.MUSIC_BAR_DIVISION / 2, Margin = 20;
    const float Silence = 0.5f, Reverberation = 1;

    readonly TimingSong song = TimingSong.Pad();
    readonly Label[] resultLabels = [.. Enumerable.Range(1, Taps).Select(tap => Label($"Result{tap}", Type.Page).Within(110))];
    readonly int?[] judgements = new int?[Taps];
    Action<int>? adjustResultCallback;
    Routine? steps;
    bool touched;

    /// <summary>Whether any tap fell near a beat.</summary>
    public bool HasTap => judgements.Any(static frames => frames != null);

    /// <summary>Frames by which the taps came early on average; 0 without any.</summary>
    int Result => (int)Math.Round(judgements.Average() ?? 0);

    public static new SceneObject Template()
    {
        var dialog = new RhythmAdjustDialog();
        dialog.song.Object.Add(new BoxCollider()).Add(new VaskRhythmAdjustButton { onPressDelegate = dialog.onPressRhythmArea });
        var about = Label("About", Type.Body, Word("dialog_rhythmAdjust_tap")).Within(780, 2);
        var results = dialog.resultLabels.Select(label => Picture("Slot", "choice_rail", 130, 50).Object.AddChild(label));
        var contents = Column(20, about, dialog.song, Row(24, [.. results]));
        dialog.ConfirmButton.Look = Look.Quiet;
        return Window(dialog, DialogSize.L, "dialog_rhythmAdjust_title", contents, "dialog_rhythmAdjust_stop");
    }

    public void RegisterCallbackAdjustResult(Action<int> callback) => adjustResultCallback = callback;

    public override void Open()
    {
        base.Open();
        steps = StartRoutine(Measure());
    }

    public override void Close()
    {
        steps?.Stop();
        song.Stop();
        base.Close();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (!LaneKeys.WentDown)
            return;
        // Space taps along here.
        MainKey.Use(Object);
        onPressRhythmArea();
    }

    protected override void OnLateUpdate() => touched = false;

    /// <summary>Ends the measurement with the taps that it has so far.</summary>
    protected override void onPressConfirmButton()
    {
        adjustResultCallback?.Invoke(Result);
        base.onPressConfirmButton();
    }

    void onPressRhythmArea()
    {
        if (SoundManager.Instance.IsSoundBundleLoaded(PlayContent.SoundBundle))
            SoundManager.Instance.PlaySEOneShot("perfect1");
        song.Flash();
        touched = true;
    }

    IEnumerator Measure()
    {
        yield return song.Start("short2", Silence);
        while (!song.IsOver)
        {
            Judge(song.Progress - TimingSong.MUSIC_BAR_DIVISION);
            yield return null;
        }
        MarkMissedBefore(Taps);
        yield return Wait.Seconds(Reverberation);
        onPressConfirmButton();
    }

    /// <summary>Only the first tap of a window counts. The progress counts from the second bar.</summary>
    void Judge(int progress)
    {
        var (window, position) = Math.DivRem(progress, WindowLength);
        if (window is < 0 or >= Taps || position is < Margin or > WindowLength - Margin)
            return;
        MarkMissedBefore(window);
        if (!touched || judgements[window] != null)
            return;
        judgements[window] = (WindowLength / 2 - position) / PROGRESS_PER_FRAME;
        resultLabels[window].Text = $"{judgements[window]}";
        resultLabels[window].Object.PopFrom(1.6f, 0.25f);
    }

    void MarkMissedBefore(int window)
    {
        for (var i = 0; i < window; i++)
            if (judgements[i] == null)
                resultLabels[i].Text = "-";
    }
}

/// <summary>Answers when a finger comes down, not when it lifts.</summary>
public sealed class VaskRhythmAdjustButton : Component, ITouchable
{
    public required Action onPressDelegate { get; init; }

    public void OnPress(bool isPressed)
    {
        if (isPressed)
            onPressDelegate();
    }
}
