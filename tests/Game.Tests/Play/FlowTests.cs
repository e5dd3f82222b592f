/*
 * Drives whole plays step by step through what may disturb them: pauses, lost focus, a resized
 * window, stumbling music, an empty life or a missing song. A test opens a song, lets steps pass
 * and looks at the game's state, at the judgements or at the text from Outcome, which names how
 * the play ended and its score. Where PlayerHand is added it plays the notes, so that a judgement
 * short of Perfect points to the disturbance. Scene, mixer, input and log are reached statically,
 * so a handler that a test adds has to come off again.
 */
using System.Numerics;
using Lanelight.Boot;
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Engine;
using Lanelight.Frame;
using Lanelight.Play;

namespace Lanelight.Game.Tests.Play;

public sealed class FlowTests : LivePlayTest
{
    /// <summary>A bar of each kind, again and again.</summary>
    static readonly string[] Busy = [.. Enumerable.Range(0, 4).SelectMany(i => (string[])
    [
        $"#00{i * 2 + 1}11:01020102", $"#00{i * 2 + 1}55:0100000100010002",
        $"#00{i * 2 + 2}14:03000000", $"#00{i * 2 + 2}12:00030000", $"#00{i * 2 + 2}13:00000400",
    ])];

    /// <summary>Music of 20 seconds.</summary>
    const string Short = "salt-and-citrus_chorus";

    static AbstractDialog? Dialog => Scene.Find<AbstractDialog>();

    /// <summary>
    /// There is a source only once the song's music is loaded, so this can't be used before Begin
    /// or its like is through.
    /// </summary>
    static SoundSource Music => SoundManager.Instance.CurrentBGMResource!.source;

    /// <summary>
    /// Down and up get a step each, so the game sees both. A tap of Escape therefore moves the play
    /// on by up to two steps.
    /// </summary>
    static void TapKey(Key key)
    {
        Input.KeyDown(key);
        Step();
        Input.KeyUp(key);
        Step();
    }

    /// <summary>
    /// Waits until a dialog is shown and 40 steps longer, as it doesn't take taps at once. The
    /// dialog must be a SelectableCommonDialog, or the cast throws.
    /// </summary>
    static void Choose(Func<SelectableCommonDialog, VaskUIButton> button)
    {
        StepUntil(() => Dialog is { CurrentState: AbstractDialog.DialogState.Show });
        Step(40);
        var place = Game.UICamera_.ToScreen(button((SelectableCommonDialog)Dialog!).Object.WorldPosition);
        Input.Press(99, new(place.X, place.Y));
        Input.Lift(99);
        Step(2);
    }

    [Fact]
    public void A_play_may_be_paused_at_any_moment_and_loses_nothing()
    {
        Begin(Busy);
        Scene.Add(new SceneObject("Hand", new PlayerHand(0)));

        for (var pauses = 0; !Record.IsEndAllNoteJudge_; pauses++)
        {
            // Between 7 and 11 steps pass from one pause to the next, so the pauses fall on ever
            // different points of taps, holds and slides.
            Step(7 + pauses % 5);
            TapKey(Key.Escape);
            Assert.True(Game.GameStateCurrent_.IsPaused());
            // Neither the music nor the notes may move in 20 paused steps; a drift in one of them
            // would add up over the many pauses and spoil judgements.
            var (heard, notes) = (Music.Time, Game.NoteManager_.MusicPos);
            Step(20);
            Assert.Equal((heard, notes), (Music.Time, Game.NoteManager_.MusicPos));
            TapKey(Key.Escape);
            StepUntil(() => Dialog == null);
        }

        // Compares with an empty list, so a failure shows the very judgements that went wrong.
        Assert.Equal([], Judged.Where(judged => judged.Result != NoteResultType.Perfect));
    }

    /// <summary>
    /// Follows what happens on minimising and coming back. ResumeAll wakes the mixer as a whole,
    /// but the song must stay paused until the player presses Escape.
    /// </summary>
    [Fact]
    public void After_the_window_was_minimised_the_play_waits_for_the_player()
    {
        Begin(Busy);
        Step(100);
        Scene.Pause(true);
        Mixer.Main.PauseAll();
        Mixer.Main.ResumeAll();
        Scene.Pause(false);

        Step(60);
        Assert.Equal((GameState.PauseSound, true), (Game.GameStateCurrent_, Music.IsPaused));
        TapKey(Key.Escape);
        Assert.Equal((GameState.PlayingSound, false), (Game.GameStateCurrent_, Music.IsPaused));
    }

    [Fact]
    public void Another_window_that_takes_the_keyboard_pauses_the_song_once()
    {
        Begin(Busy);
        Step(100);
        Scene.Focus(false);
        Step(2);
        Assert.Equal((GameState.PauseSound, true), (Game.GameStateCurrent_, Music.IsPaused));

        // Back by a click that leaves the focus where it is.
        TapKey(Key.Escape);
        // The focus is still away during these 60 steps. A loss that was already answered mustn't
        // pause the song again.
        Step(60);
        Assert.Equal((GameState.PlayingSound, false), (Game.GameStateCurrent_, Music.IsPaused));
    }

    /// <summary>
    /// During the opening animation the lost focus changes nothing yet. It has to be remembered and
    /// take effect when the state reaches PlayingNone.
    /// </summary>
    [Fact]
    public void A_song_doesnt_begin_while_the_player_is_in_another_window()
    {
        Open();
        Game.ChangeGameState(GameState.OPLastAnimStart);
        Scene.Focus(false);
        Step(2);
        Assert.Equal(GameState.OPLastAnimStart, Game.GameStateCurrent_);

        Game.ChangeGameState(GameState.PlayingNone);
        Step(60);
        Assert.True(Game.GameStateCurrent_.IsPaused());
    }

    [Fact]
    public void A_song_doesnt_begin_for_who_left_while_it_still_loaded()
    {
        Choose(song: 7, "easy");
        Scene.Focus(false);
        // While the game's scene isn't there, Find gives null and the comparison is false, so the
        // wait goes on through the loading.
        StepUntil(() => Scene.Find<InGameManager>()?.GameStateCurrent_ >= GameState.PlayingNone);
        Step(60);
        Assert.True(Game.GameStateCurrent_.IsPaused());
    }

    /// <summary>
    /// The volume is saved before the song opens, and the listener takes the highest sample up to
    /// one second into the music. A start at full volume, however short, would show up as a peak.
    /// </summary>
    [Fact]
    public void A_song_begins_at_the_volume_of_a_play()
    {
        PersistentDataUtility.SaveLiveVolumeSettingsData(new() { bgmVolume = 0.0001f });
        var loudest = 0f;
        void Listen(ReadOnlySpan<float> frames) => loudest = Math.Max(loudest, frames.ToArray().Max());
        Open(song: 1);

        Mixer.Main.Mixed += Listen;
        StepUntil(() => Game.MusicManager_ is { HasStarted: true, PlaybackTime: > 1 });
        Mixer.Main.Mixed -= Listen;
        Assert.Equal(0, loudest, 0.001f);
    }

    /// <summary>
    /// With others in the play the song can't wait for one of them, so losing the focus has no
    /// effect.
    /// </summary>
    [Fact]
    public void A_coop_song_goes_on_without_the_keyboard()
    {
        Begin(Busy, players: 5);
        Step(100);
        Scene.Focus(false);
        Step(20);
        Assert.Equal(GameState.PlayingSound, Game.GameStateCurrent_);
    }

    [Fact]
    public void A_window_that_changes_its_shape_in_mid_song_keeps_all_lanes_in_sight_and_loses_no_note()
    {
        Begin(Busy);
        Scene.Add(new SceneObject("Hand", new PlayerHand(0)));
        Step(90);
        var before = FromMiddle();

        // Goes to another shape in mid song. Lanes must keep their places relative to the middle
        // when measured in window widths, so the picture scales with the width and not with the
        // height.
        Display.Resize(1000, 750);
        Assert.All(FromMiddle().Zip(before), lane => Assert.Equal(0, Vector2.Distance(lane.First, lane.Second), 0.001f));
        StepUntil(() => Record.IsEndAllNoteJudge_);
        Assert.Equal([], Judged.Where(judged => judged.Result != NoteResultType.Perfect));

        // In widths of the window.
        static Vector2[] FromMiddle() => [.. Enumerable.Range(0, BMSDefine.GameButtonCount)
            .Select(lane => (Game.ScreenPointOf(lane) - new Vector2(Display.Width, Display.Height) / 2) / Display.Width)];
    }

    [Theory]
    [InlineData(0)]
    [InlineData(10)]
    [InlineData(-10)]
    public void Notes_keep_their_distance_to_the_music_also_after_it_stumbled(int adjustment)
    {
        // The adjustment counts in sixtieths of a second: 10 moves the notes ahead of the music by
        // about 0.167 seconds. The tolerance of 0.0161 is just under one such frame.
        Begin(Busy, prepare: () => Start.JudgementAdjustValue = adjustment);
        // A pass moves the notes to where they belong when the picture is seen and the next touch comes.
        double Lead() => Game.GetInGameSec() - Time.Delta - Music.Time - adjustment / 60.0;

        Step(60);
        Assert.Equal(0, Lead(), 0.0161);

        // Stops the source behind the game's back, so the notes run on without it. After the music
        // resumes, 90 steps must be enough to bring both together again.
        Music.Pause();
        Step(12);
        Music.Resume();
        Step(90);
        Assert.Equal(0, Lead(), 0.0161);
    }

    [Fact]
    public void A_perfect_play_ends_as_a_full_combo()
    {
        Begin(["#00111:0102"], Short);
        Scene.Add(new SceneObject("Hand", new PlayerHand(0)));

        Assert.Matches("^full combo [1-9][0-9]+$", Outcome());
        Assert.Equal(2, RhythmGameClearData.Instance.UserInGameRecord!.maxCombo);
    }

    /// <summary>
    /// The music lasts 20 seconds, about ten bars, so bars 900 and 999 are never reached. Five
    /// notes are written, but one Perfect and one Miss are what must be counted, and the play has
    /// to end without waiting for the far bars.
    /// </summary>
    [Theory]
    [InlineData(null)]
    [InlineData(2)]
    public void Notes_that_the_music_leaves_behind_count_as_missed_and_the_play_still_ends(int? players)
    {
        Begin(["#00111:01", "#90011:01", "#00252:01", "#99955:01", "#00013:01"], Short, players: players);
        Scene.Add(new SceneObject("Hand", new PlayerHand(0)));
        // In a room the play goes on without life.
        if (players != null)
            Record.AddIPower(-Record.iPower);

        Assert.StartsWith("clear", Outcome());
        var record = RhythmGameClearData.Instance.UserInGameRecord!;
        Assert.Equal((1, 1), (record.perfectCount, record.missCount));
    }

    /// <summary>
    /// Nobody plays, so misses use up the life. OK on the offer leads to a confirmation, which
    /// Escape closes; after Cancel, one more OK ends the play. The interrupted flag must be set and
    /// the failed result logged exactly once.
    /// </summary>
    [Fact]
    public void Without_life_the_player_may_go_on_for_stars_or_give_up()
    {
        Begin([.. Enumerable.Range(1, 3).Select(bar => $"#00{bar}11:01010101")]);

        StepUntil(() => Record.iPower == 0);
        Step(30);
        Assert.True(Music.IsPaused);
        Choose(static dialog => dialog.OkButton);
        StepUntil(() => Dialog is ConfirmCommonDialog { CurrentState: AbstractDialog.DialogState.Show });
        Step(15);
        TapKey(Key.Escape);
        Choose(static dialog => dialog.CancelButton);

        List<LogEntry> logged = [];
        Log.Written += logged.Add;
        var outcome = Outcome(() => Choose(static dialog => dialog.OkButton));
        // Takes the handler off the static event. This works although the expression makes a new
        // delegate, because delegates with the same target and method are equal.
        Log.Written -= logged.Add;
        Assert.Equal("game over 0", outcome);
        Assert.True(RhythmGameClearData.Instance.RhythmGameInterruptedFlag);
        Assert.Single(logged, entry => entry.Text.Contains("Free Live Result") && entry.Text.Contains("Failed"));
    }

    /// <summary>
    /// Leaving a play must undo what it switched on: lane keys no longer turn into touches, and the
    /// mixer goes back from its prompt mode.
    /// </summary>
    [Fact]
    public void After_a_play_that_ended_at_the_title_no_lane_key_touches_anything_and_no_tap_needs_short_queues()
    {
        Begin(["#00111:01"]);
        Assert.True(Mixer.Main.IsPrompt);
        Scene.Register(SceneNames.Title, static () => [new SceneObject("Title")]);
        Scene.Load(SceneNames.Title);
        StepUntil(static () => Scene.Name == SceneNames.Title);

        Input.KeyDown(LaneKeys.KeyOf(3));
        Step();
        Assert.True(Touches.Now.IsEmpty);
        Assert.False(Mixer.Main.IsPrompt);
    }

    [Theory]
    [InlineData("no-such-chart.bms", null)]
    [InlineData(null, "no-such-music")]
    public void A_song_without_notes_or_music_is_refused(string? chart, string? music)
    {
        App.Begin();
        Scene.Register(SceneNames.RhythmGame, () =>
        {
            // Swaps the names while the scene is being built, after DirectPlay.Load was called. A
            // null keeps the song's own value, so each row breaks one thing and leaves the other
            // whole.
            var start = RhythmGameStartData.Instance;
            (start.BMSFileName, start.BgmId) = (chart ?? start.BMSFileName, music ?? start.BgmId);
            return RhythmGameScene.Build();
        });
        DirectPlay.Load(7, "easy");
        StepUntil(() => Dialog is { CurrentState: AbstractDialog.DialogState.Show });
        Step(15);

        Assert.Equal("interrupted 0", Outcome(() => TapKey(Key.Escape)));
    }

    /// <summary>
    /// One row asks for a song that exists, but not in that difficulty, the other for an unknown
    /// number. Both must end the program with a nonzero code and a single error that lists songs to
    /// choose from.
    /// </summary>
    [Theory]
    [InlineData(7, "difficult")]
    [InlineData(999, "easy")]
    public void Asking_for_a_song_that_does_not_exist_names_those_that_do_and_ends_with_an_error(int song, string difficulty)
    {
        App.Begin();
        DirectPlay.Load(song, difficulty);
        StepUntil(() => App.IsEnding);

        Assert.NotEqual(0, App.ExitCode);
        Assert.Contains("Paper Planets", Assert.Single(Errors));
    }
}
