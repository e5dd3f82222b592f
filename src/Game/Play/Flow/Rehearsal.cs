using System.Collections;
using System.Numerics;

namespace Lanelight.Play;

/// <summary>
/// Plays every kind of note once behind the title board, unseen and unheard, so that nothing must be compiled, made
/// or sent to the graphics card any more when the first real note comes.
/// </summary>
sealed class Rehearsal(InGameManager play)
{
    /// <summary>Drawn, but not to be seen.</summary>
    const float Faint = 0.002f;
    const double StepSeconds = 1 / 30.0;
    const double Length = 3;

    /// <summary>Seconds until the effects of the last hits are gone.</summary>
    const float LastSparks = 0.6f;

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
        yield return PlayArt.MakeReady();
        play.MusicManager_.HitVolume = 0;
        play.Begin(PlayableChart.Read(Chart, default));
        play.Field.Alpha = Faint;
        for (var second = 0.0; second < Length; second += StepSeconds)
        {
            for (var lane = 0; lane < BMSDefine.GameButtonCount; lane++)
                Touch(play.ButtonManager_.GetGirlButton((ButtonType)lane)!, lane);
            play.NoteManager_.ExecUpdate(second);
            play.Reflect();
            yield return null;
        }
        yield return Wait.Seconds(LastSparks);
        play.Field.Alpha = 1;
        play.MusicManager_.HitVolume = 1;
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
