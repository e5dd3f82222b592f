/*
 * Plays a demonstration as a routine that Open starts: Demonstrate waits for the song to begin,
 * then follows its progress frame by frame and hands each new beat to Mark, which lights a number
 * and may flash the pad. The song holds the place of the menus' music meanwhile, so its end, the
 * OK button and Close all lead to song.Stop. These may overlap, because a second Stop does
 * nothing.
 */
using System.Collections;

namespace Lanelight.Play;

/// <summary>Shows how the timing is measured: a short song counts its beats, and the pad flashes on those to tap.</summary>
public sealed class RhythmAdjustReadyDialog : SelectableCommonDialog, ITemplate
{
    const int Beats = 4, MarkedBars = 2;

    readonly TimingSong song = TimingSong.Pad();
    readonly Label[] counts =
        [.. Enumerable.Range(1, Beats).Select(beat => Label($"Beat{beat}", Type.Page.Sized(40), $"{beat}").Within(90))];
    Routine? steps;

    public static new SceneObject Template()
    {
        var dialog = new RhythmAdjustReadyDialog();
        var about = Label("About", Type.Body, Word("dialog_rhythmAdjust_ready")).Within(780, 2);
        var contents = Column(20, about, dialog.song, Row(24, [.. dialog.counts.Select(count => count.Object)]));
        return Window(dialog, DialogSize.L, "dialog_rhythmAdjust_title", contents, "dialog_rhythmAdjust_start");
    }

    public override void Open()
    {
        OkButton.Enabled = false;
        base.Open();
        ShowCount(-1);
        steps = StartRoutine(Demonstrate());
    }

    public override void Close()
    {
        StopSong();
        base.Close();
    }

    /// <summary>The measuring song begins before this dialog closes.</summary>
    protected override void OnPressOKButton()
    {
        StopSong();
        base.OnPressOKButton();
    }

    IEnumerator Demonstrate()
    {
        yield return song.Start("short", silence: 0);
        // The button stays off until Start has ended, even if that ended early because the cue
        // didn't load.
        OkButton.Enabled = true;
        for (var shown = -1; !song.IsOver;)
        {
            // A beat is 19200 / 4 = 4800 units, so progress 12000 gives beat 2. Floor keeps the
            // time before the first beat at -1, where a plain cast would round -0.5 up to 0.
            var beat = (int)Math.Floor((double)song.Progress * Beats / TimingSong.MUSIC_BAR_DIVISION);
            if (beat > shown)
                Mark(shown = beat);
            yield return null;
        }
        song.Stop();
    }

    void Mark(int beat)
    {
        // Beats 0 to 7 are shown; from beat 8 on, -1 clears the count while the song runs out.
        var isMarked = beat < MarkedBars * Beats;
        ShowCount(isMarked ? beat % Beats : -1);
        if (isMarked && IsToTap(beat))
            song.Flash();
    }

    void ShowCount(int now)
    {
        for (var beat = 0; beat < Beats; beat++)
        {
            counts[beat].Color = IsToTap(beat) ? Palette.Pink : beat == now ? Palette.Ink : Palette.Ink3;
            counts[beat].Object.ScaleTo(beat == now ? 1.35f : 1, 0.12f).Named("Count");
        }
    }

    /// <summary>
    /// Beats count from 0 here, so the numbers 2 and 4 are the ones to tap.
    /// </summary>
    static bool IsToTap(int beat) => beat % 2 == 1;

    void StopSong()
    {
        // The routine goes first, or one that is still loading could take over the music after
        // song.Stop had found nothing to bring back.
        steps?.Stop();
        song.Stop();
    }
}
