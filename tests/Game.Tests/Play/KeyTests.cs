/*
 * Plays charts with keys or fingers that come early, late or in odd order, and checks that slides
 * and holds forgive what they should. Strokes are written as a small script: Play begins the
 * chart, hands one word after another to Do, and waits until all notes are judged. Do moves to the
 * frame in the word, then presses or lifts a key or toggles the pause. The tests then compare
 * Judged or the counts in Record, so a chart must run to its end before they look.
 */
using Lanelight.Content;
using Lanelight.Engine;
using Lanelight.Play;
using static Lanelight.Play.NoteResultType;

namespace Lanelight.Game.Tests.Play;

/// <summary>Hands that aren't exact: on the keyboard, along slides and across a pause. A bar has 120 frames.</summary>
public sealed class KeyTests : LivePlayTest
{
    /// <summary>
    /// One slide that climbs a lane every quarter of a bar, at frames 0, 30, 60 and 90, and ends in
    /// lane 5 at frame 120.
    /// </summary>
    const string Stairs = "#00111:03000000 #00112:00030000 #00113:00000300 #00114:00000003 #00215:04";

    /// <summary>
    /// Frames count on from the start of bar 1 past its end: 120 is the start of bar 2 and 240 that
    /// of bar 3. Most strokes are a few frames off the note, and the key of the next lane may come
    /// before or after the old one goes up.
    /// </summary>
    [Theory]
    // The old key of a slide comes up before the next goes down.
    [InlineData("#00111:03 #00214:03 #00314:04", "+1@0 -1@119 +4@120 -4@240")]
    [InlineData("#00111:03 #00214:03 #00314:04", "+1@0 -1@115 +4@122 -4@240")]
    [InlineData("#00111:03 #00214:04", "+1@0 -1@117 +4@120 -4@123")]
    // Neighbouring lanes, whose pieces the finger passes before their keys are pressed.
    [InlineData(Stairs, "+1@0 +2@30 -1@31 +3@60 -2@61 +4@90 -3@91 +5@118 -4@119 -5@120")]
    [InlineData(Stairs, "+1@0 +2@33 -1@34 +3@63 -2@64 +4@93 -3@94 +5@120 -4@121 -5@123")]
    [InlineData("#00111:0304 #00112:00030000", "+1@0 -1@29 +2@31 -2@58 +1@59 -1@61")]
    // A tap in the lane where the slide goes next.
    [InlineData("#00111:03 #00115:0001 #00215:04", "+1@0 +5@60 -5@64 +5@110 -1@112 -5@120")]
    // The key of a flick end is pressed when that end can only just be judged.
    [InlineData("#00111:03 #00115:0007", "+1@0 +5@53 -1@54 -5@60")]
    [InlineData("#00111:03 #00112:0007", "+1@0 +2@54 -1@55 -2@60")]
    // Two slides at once.
    [InlineData("#00116:03 #00112:0003 #00212:04 #00118:05 #00114:0005 #00214:06", "+0@0 +6@0 -0@58 -6@59 +4@60 +2@61 -2@120 -4@120")]
    // Pauses: the keys come back in the pause or after it, in any order.
    [InlineData("#00111:03 #00214:03 #00314:04", "+1@0 pause@50 -1 +1 resume +4@120 -1@121 -4@240")]
    [InlineData("#00111:03 #00211:03 #00311:04", "+1@0 pause@50 -1 resume +1@60 -1@240")]
    [InlineData("#00111:03 #00214:03 #00314:04", "+1@0 pause@50 resume +4@120 -1@121 -4@240")]
    [InlineData("#00111:01 #00155:01 #00255:01", "+1@0 +5@0 -1@4 pause@50 -5 +5 resume -5@120")]
    [InlineData("#00151:01 #00155:01 #00251:01 #00255:02", "+1@0 +5@0 pause@50 -1 -5 +5 +1 resume -1@120 -5@120")]
    public void Keys_play_it_perfectly(string chart, string strokes)
    {
        Play(chart, strokes);

        // Compares with as many Perfects as the chart has notes, so a piece that was never judged
        // fails the test as well as a poor one.
        Assert.Equal(Enumerable.Repeat(Perfect, Record.maxNoteCount), Judged.Select(judged => judged.Result));
    }

    /// <summary>
    /// The hold ends at frame 60, half way through the bar, so -4 lifts the key at frame 56. Three
    /// frames either way are still Perfect, four aren't, and at eight frames late the end is judged
    /// at all.
    /// </summary>
    [Theory]
    [InlineData("#00151:0101", -4, Great)]
    [InlineData("#00151:0101", -3, Perfect)]
    [InlineData("#00151:0101", 3, Perfect)]
    [InlineData("#00151:0101", 8, Bad)]
    [InlineData("#00151:0102", 3, Perfect)]
    [InlineData("#00151:0102", 4, Great)]
    public void A_release_is_judged_at_the_keys_own_moment(string chart, int framesLate, NoteResultType result)
    {
        Play(chart, $"+1@0 -1@{60 + framesLate}");

        Assert.Equal(result, Judged[^1].Result);
    }

    /// <summary>
    /// In the first row no key comes back, so the two later pieces of the slide are missed. In the
    /// second, a key two lanes away is pressed in the pause and must not take over the hold.
    /// </summary>
    [Theory]
    [InlineData("#00111:03 #00214:03 #00314:04", "+1@0 -1@60")]
    [InlineData("#00151:01 #00251:01", "+1@0 pause@50 -1 +3 resume -3@120")]
    public void A_hold_that_no_key_comes_back_to_is_lost(string chart, string strokes)
    {
        Play(chart, strokes);

        Assert.Equal((1, Record.maxNoteCount - 1), (Record.perfectCount, Record.missCount));
    }

    /// <summary>
    /// The same with a finger: it leaves during the pause and touches again only when the song is
    /// running, yet the piece at bar 2 and the end at bar 3 stay perfect.
    /// </summary>
    [Fact]
    public void A_finger_that_comes_back_after_a_pause_goes_on_with_its_slide()
    {
        Begin(["#00111:03", "#00211:03", "#00311:04"]);
        StepTo(BarSteps);
        Press(1);
        Do("pause@40");
        Lift();
        Do("resume");

        Press(1);
        StepTo(3 * BarSteps);
        Lift();

        Assert.Equal(3, Record.perfectCount);
    }

    /// <summary>
    /// The slide goes from lane 1 to a flick end in lane 5, within 15, 30 or 60 frames. The quick
    /// way across looks much like a flick, but the end must wait for the real one.
    /// </summary>
    [Theory]
    [InlineData("#00115:0007000000000000")]
    [InlineData("#00115:00070000")]
    [InlineData("#00115:0007")]
    public void Following_a_slide_sideways_is_not_its_flick(string end)
    {
        Begin(["#00111:03", end]);
        Scene.Add(new SceneObject("Hand", new PlayerHand(0)));

        StepUntil(() => Record.IsEndAllNoteJudge_);

        Assert.Equal(2, Record.perfectCount);
    }

    /// <summary>
    /// The first note is missed on purpose and must leave the names in sight. The hit on the second
    /// fades them out, and 60 steps are time enough for that while the third note is still to come.
    /// </summary>
    [Fact]
    public void The_lanes_name_their_keys_until_a_note_was_hit()
    {
        Begin(["#00111:01", "#00211:01", "#00311:01"]);
        var names = Scene.Find<KeyNames>()!.Get<Panel>()!;
        StepTo(2 * BarSteps - 20);
        Assert.Equal((1, 1), (names.Alpha, Record.missCount));

        Do("+1@120");
        Step(60);
        Assert.Equal((0, 1), (names.Alpha, Record.perfectCount));
    }

    /// <summary>
    /// An adjustment of 30 sixtieths holds the music back for half a second. The few steps here
    /// stay well within that, so resuming mustn't start the music early.
    /// </summary>
    [Fact]
    public void A_song_that_still_waits_does_so_after_a_pause_too()
    {
        Begin(["#00111:01"], prepare: () => Start.JudgementAdjustValue = 30);
        Step(5);

        Do("pause");
        Do("resume");
        Step(5);

        Assert.False(Game.MusicManager_.HasStarted);
        Assert.Equal(0, SoundManager.Instance.CurrentBGMResource!.source.Time);
    }

    void Play(string chart, string strokes)
    {
        Begin(chart.Split(' '));
        foreach (var stroke in strokes.Split(' '))
            Do(stroke);
        StepUntil(() => Record.IsEndAllNoteJudge_);
    }

    /// <summary>"+1@30" presses lane 1's key 30 frames into bar 1, "-1" lifts it; without a frame, it takes its time.</summary>
    static void Do(string stroke)
    {
        // A word without "@" has one part, so no time passes before its stroke.
        var words = stroke.Split('@');
        if (words is [_, var frame])
            StepTo(BarSteps, int.Parse(frame));

        // The lane is a single digit, turned into a number by subtracting the character '0'.
        if (words[0] is ['+', var down])
            Input.KeyDown(LaneKeys.KeyOf(down - '0'));
        else if (words[0] is ['-', var up])
            Input.KeyUp(LaneKeys.KeyOf(up - '0'));
        else
        {
            // Pause and resume are the same key, so the word serves to check the result: the state
            // must match it within one step, and a toggle that went the wrong way is noticed.
            Input.KeyDown(Key.Escape);
            Input.KeyUp(Key.Escape);
            StepUntil(() => Game.GameStateCurrent_.IsPaused() == (words[0] == "pause"), atMost: 1);
        }
        // In a pause the song stands still, so strokes there can't be timed by frames. Forty steps
        // follow each one instead, also before the Escape that resumes.
        if (Game.GameStateCurrent_.IsPaused())
            Step(40);
    }
}
