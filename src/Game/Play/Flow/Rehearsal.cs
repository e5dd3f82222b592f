using System.Collections;
using System.Numerics;
using Lanelight.Content;

namespace Lanelight.Play;

/// <summary>
/// Plays every kind of note once behind the title board, unseen and unheard, so that nothing must be compiled, made
/// or sent to the graphics card any more when the first real note comes.
/// </summary>
sealed class Rehearsal(InGameManager play)
{
    /// <summary>Drawn, but not to be seen.</summary>
    public const float Faint = 0.002f;
    const long FirstSource = 2000;
    const double StepSeconds = 1 / 30.0;
    const double Length = 3;

    /// <summary>How much of the chart a frame plays: the title board waits for its end.</summary>
    const int StepsInFrame = 6;

    const string Chart = """
        #BPM 240
        #WAV01tap.wav
        #WAV02flick.wav
        #WAV03skill.wav
        #WAV04slide_a.wav
        #WAV05slide_end_a.wav
        #00116:0103
        #00118:0102
        #00151:0101
        #00152:0102
        #00114:0400
        #00115:0004
        #00214:0500
        #00213:0001
        """;

    public IEnumerator Run()
    {
        var preparing = Prepare();
        yield return play.SideBySide([PlayArt.MakeReady(), PutFingersDown()]);
        play.BeginRehearsal(PlayableChart.Read(Chart, default));
        var parts = play.Object.GetAllBelow<PlayPart>().Select(static part => part.Rehearse());
        yield return play.SideBySide([PlayNotes(), ShowNumbers(), .. parts]);
        play.UIManager_.Combo_.Hide();
        yield return PlayArt.MakeReady();
        while (!preparing.IsCompleted)
            yield return null;
    }

    /// <summary>Binds every animation, and decodes the sounds and the song beside the main thread: that leaves garbage.</summary>
    Task Prepare()
    {
        foreach (var animator in play.Object.GetAllBelow<Animator>(withInactive: true))
            animator.BindAll();
        string[] bundles = [PlayContent.SoundBundle, PlayContent.MusicBundle, .. PlayContent.VoiceBundles];
        var sounds = bundles.SelectMany(SoundManager.Instance.BanksOf).ToList();
        return Background.Run(() => sounds.ForEach(static bank => bank.Decode()));
    }

    IEnumerator PlayNotes()
    {
        play.MusicManager_.HitVolume = 0;
        play.Field.Alpha = Faint;
        var glows = play.Object.GetAllBelow<SkillGlow>(withInactive: true);
        glows.ForEach(static glow => glow.Object.Active = true);
        for (var (second, step) = (0.0, 1); second < Length; second += StepSeconds, step++)
        {
            for (var lane = 0; lane < BMSDefine.GameButtonCount; lane++)
                Touch(play.ButtonManager_.GetGirlButton((ButtonType)lane)!, lane);
            play.NoteManager_.ExecUpdate(second);
            play.Reflect();
            if (step % StepsInFrame == 0)
                yield return null;
        }
        play.Object.GetAllBelow<TapEffect>().ForEach(static spark => spark.Stop());
        glows.ForEach(static glow => glow.Object.Active = false);
        play.Field.Alpha = 1;
        play.MusicManager_.HitVolume = 1;
    }

    /// <summary>Every figure of the combo in each of its colours, and the points of a hit as long as they can get.</summary>
    IEnumerator ShowNumbers()
    {
        foreach (var combo in (int[])[12, 34, 56, 78, 90, 134, 256, 178, 190, 1234, 5678, 9000])
        {
            play.UIManager_.Combo_.ExecUpdate(combo);
            yield return null;
        }
        foreach (var points in play.AddScoreManager.AddScoreObjectArray)
            points.Play(888888);
    }

    /// <summary>Real touches take their way through the engine once; the lanes don't answer yet.</summary>
    IEnumerator PutFingersDown()
    {
        for (var phase = 0; phase < 3; phase++)
        {
            for (var lane = 0; lane < BMSDefine.GameButtonCount; lane++)
                if (phase == 0)
                    Input.Press(FirstSource + lane, play.ScreenPointOf(lane));
                else if (phase == 1)
                    Input.Move(FirstSource + lane, play.ScreenPointOf(lane) + new Vector2(0, Display.Width * 0.05f));
                else
                    Input.Lift(FirstSource + lane);
            yield return null;
        }
    }

    /// <summary>A finger for each lane takes what comes, flicks, and lets go in time.</summary>
    void Touch(GamePlayButton lane, int finger)
    {
        var place = play.ScreenPointOf(finger);
        if (lane.GetTouchBeganNote(finger) == null)
        {
            if (play.NoteManager_.GetMoveEndTimeNearestZeroNote(lane.ButtonType_) != null)
                lane.ExecTouchBegan(place, finger);
            return;
        }
        lane.ExecTouchMoved(place + new Vector2(0, Display.Width * 0.05f), finger);
        if (lane.CalculateTouchEndedJudge(finger) == NoteResultType.Perfect)
            lane.ExecTouchEnded(place, finger);
    }
}
