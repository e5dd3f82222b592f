/*
 * Works the settings' dialogs by touch and checks what they change, save and play. The constructor
 * opens a play and pauses it, and the tests show a dialog over it, reach its controls by their
 * path in the scene with Find, and touch them with Tap or Choose. Results are read from the start
 * data, from the saved data or from the sound mixer. One test goes further and begins a second
 * play, to see the saved settings at work there.
 */
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Engine;
using Lanelight.Frame;
using Lanelight.Play;
using static Lanelight.Protocol.LiveCoreSettingsProtoData;

namespace Lanelight.Game.Tests.Play;

/// <summary>The settings' dialogs, opened over a paused play, which brings all that they need.</summary>
public sealed class SettingsTests : LivePlayTest
{
    public SettingsTests()
    {
        Open();
        Game.ChangeGameState(GameState.PauseNone);
    }

    [Fact]
    public void Each_row_changes_the_next_play()
    {
        // Starting from the defaults, one tap up takes the speed from 5 to 5.5 and one tap down
        // the note size to 0.9. What the dialog saves reaches the play that Begin opens below.
        Dialogs.Show<RhythmGameSettingDialog>();
        Tap("LiveSettingsHiSpeed/Up", "LiveSettingsNoteSize/Down", "LiveSettingsNoteSkin/Up", "LiveSettingsJudgeSE/Up");
        Choose("LiveSettingsNoteColor", 0);
        foreach (var row in (string[])["LiveSettingsSyncLine", "LiveSettingsSkillWindow", "LiveCoreSettingsCutIn",
            "LiveCoreSettingsGameStyle"])
            Choose(row, 1);
        Choose("LiveCoreSettingsLightMode", 0);
        Find("LiveCoreSettingsJudgement/Row/Row/Slider").Get<Slider>()!.Value = 0.6f;
        Find("LiveVolumeSettings/Music/Slider").Get<Slider>()!.Value = 0;
        Tap("Buttons/Row/CloseButton");

        // This must come before Begin, which otherwise empties the deck's places, and the cut-in
        // needs a member. Begin gets no prepare here, since that would remove the SettingsManager
        // and with it the saved settings.
        HasBand = true;
        Begin(["#00116:0001000000000000000000000000000000", "#00211:08", "#00213:01", "#00313:01", "#00411:01"]);
        // Ten frames before bar 1 the first note is still on its way, so its size, lane and
        // picture can be looked at.
        StepTo(BarSteps, -10);

        var note = Game.NoteManager_.ActiveNotes[0];
        Assert.Equal(3.25f, NoteUtility.ArrivalSecondsAtBasicTempo);
        Assert.Equal(0.9f, Game.ButtonManager_.NoteSettingScale, 0.001f);
        Assert.Equal(6, (int)note.targetButton!.ButtonType_);
        Assert.Same(PlayArt.Atlas("Images/BMS/Skin01/RhythmGameSprites")["note_normal_16_6"], note.CachedSprite_.Image);
        // The two notes at the start of bar 2 are a pair that a sync line could join.
        Assert.DoesNotContain(Game.NoteManager_.SyncLines.All, line => line.Object.Active);
        // The judgement slider at 0.6 shifts the song's time against the music by six frames, give
        // or take one.
        Assert.Equal(6, (Game.GetInGameSec() - Time.Delta - Game.MusicManager_.PlaybackTime) * Time.StepsPerSecond, 1.0);
        // At zero the music is nearly silent, but its volume stays above nothing.
        Assert.InRange(SoundManager.Instance.CurrentBGMResource!.source.Volume, 0.00001f, 0.001f);
        Assert.Null(Scene.Find<PsylliumObject>());

        StepTo(2 * BarSteps);
        // The skill note of channel 11 is on lane 1, which the mirrored style turns into lane 5.
        // Lane 3, pressed later, mirrors onto itself.
        Press(5);
        Step(2);
        Assert.Equal(InGameCutinController.CutinType.Skill, Game.InGameCutInController.CurrentCutin);
        Assert.False(Game.InGameCutInController.ElementLeft.Texture.IsLive);
        Assert.False(Game.StackNoticeManager.SkillPlayer.Object.Active);

        Lift();
        StepTo(3 * BarSteps);
        Press(3);
        Assert.Contains("perfect2", Mixer.Main.Sources.Select(source => source.Cue));
    }

    [Fact]
    public void The_speed_wraps_around_and_has_finer_steps_for_who_finds_them()
    {
        Dialogs.Show<RhythmGameSettingDialog>();
        float After(float speed, string button)
        {
            Start.HiSpeed = speed;
            Tap($"LiveSettingsHiSpeed/{button}");
            return Start.HiSpeed;
        }
        // Up from 10 goes to 1 and down from 1 goes to 10. A speed beyond the top, such as 10.7,
        // also goes up to 1, but down by the usual half to 10.2.
        Assert.Equal([1, 10, 1, 10.2f, 5],
            [After(10, "Up"), After(1, "Down"), After(10.7f, "Up"), After(10.7f, "Down"), After(8, "Default")]);

        (Start.IsSyncLineEnabled, Start.NoteSize, Start.NoteColor, Start.IsShowSkillWindow) = (false, 150, true, -1);
        Start.GameLightMode = GameLightMode.LightLevel_1;
        // With this combination of settings the top is 11 and a step is 0.1: 10.4 goes up to 10.5.
        Assert.Equal([1, 11, 10.5f], [After(11, "Up"), After(1, "Down"), After(10.4f, "Up")]);

        Tap("Urawaza");
        Assert.False(Find("LiveCoreSettingsGameStyle").Active);
        Tap("Urawaza", "Urawaza");
        Assert.Equal((true, false), (Find("LiveCoreSettingsGameStyle").Active, Find("LiveCoreSettingsCutIn").Active));
    }

    [Fact]
    public void A_knob_stands_at_its_value_although_that_was_set_before_the_window_opened()
    {
        Dialogs.Show<RhythmGameSettingDialog>();

        // The music's value is 0.2 at first, so the knob has to stand at a fifth of the bar's
        // width.
        var slider = Find("LiveVolumeSettings/Music/Slider").Get<Slider>()!;
        Assert.Equal(0.2f * slider.Foreground!.Width, slider.Thumb!.X, 0.01f);
    }

    [Fact]
    public void Opening_the_settings_silences_nothing_that_is_fading_in()
    {
        var crowd = SoundManager.Instance.PlaySELoop("SE_RHYTHM_GAYA", 1, 0.5f);
        // Two steps leave the sound early in its fade when the dialog opens. A dialog that wrote
        // back the volume of that moment would keep it too low.
        Step(2);
        Dialogs.Show<RhythmGameSettingDialog>();
        Step(60);
        Assert.InRange(crowd.source.Volume, 0.1f, 1);
    }

    [Theory]
    [InlineData("OkButton", 5.5f)]
    [InlineData("CancelButton", 5)]
    public void The_speeds_own_dialog_saves_only_what_was_decided_but_the_tick_at_once(string button, float saved)
    {
        var hasStarted = false;
        Dialogs.Show<HiSpeedSettingDialog>(() => hasStarted = true);

        // The tick is made before either button, so Cancel has to keep it while dropping the speed
        // of 5.5.
        Tap("LiveSettingsHiSpeed/Up", "NeverShow", button);

        Assert.Equal((saved, button == "OkButton"), (PersistentDataUtility.LoadLiveSettingsData()!.hiSpeed, hasStarted));
        Assert.True(PersistentDataUtility.LoadInAppCacheData()!.isNeverShowHiSpeedDialog);
    }

    /// <summary>As when the time of a co-op room runs out.</summary>
    [Fact]
    public void Settings_are_saved_and_a_measurement_ends_whoever_closes_their_dialogs()
    {
        var before = SoundManager.Instance.CurrentPlayingBGMName;
        var settings = Dialogs.Show<RhythmGameSettingDialog>();
        Tap("LiveSettingsHiSpeed/Up", "Adjust");
        // The button can't be used at once, and a tap before that would be lost.
        StepUntil(() => Scene.Find<RhythmAdjustReadyDialog>()!.OkButton.Enabled);
        Tap("RhythmAdjustReadyDialog/Window/Buttons/Row/OkButton");
        StepUntil(() => Scene.Find<RhythmAdjustReadyDialog>() == null);
        StepUntil(() => SoundManager.Instance.CurrentPlayingBGMName == "short2");
        Step(60);
        Assert.True(Mixer.Main.IsPrompt);

        // Both are closed by code instead of by their buttons, so saving the speed, ending the
        // mixer's prompt mode and bringing back the earlier music must hang on the closing itself.
        Scene.Find<RhythmAdjustDialog>()!.Close();
        settings.Close();
        Step(60);

        Assert.Equal((false, before), (Mixer.Main.IsPrompt, SoundManager.Instance.CurrentPlayingBGMName));
        Assert.Equal(5.5f, PersistentDataUtility.LoadLiveSettingsData()!.hiSpeed);
    }

    /// <summary>
    /// The result is the mean distance from the beats at 2.5, 3.5, 4.5 and 5.5 in frames, positive
    /// for early taps. One tap 0.3 seconds early among four gives 18 / 4 = 4.5. In the fourth row
    /// 1.5, 2.7 and 6.2 don't count, and 2.39 and 5.39 are both 6.6 frames early; beats without a
    /// tap are left out of the mean.
    /// </summary>
    [Theory]
    [InlineData(true, 0, 2.5, 3.5, 4.5, 5.5)]
    [InlineData(true, -6, 2.6, 3.6, 4.6, 5.6)]
    [InlineData(true, 4, 2.2, 3.5, 4.5, 5.5)]
    [InlineData(true, 6, 1.5, 2.39, 2.7, 5.39, 6.2)]
    [InlineData(false, 0)]
    public void The_first_tap_near_each_beat_is_measured_and_then_the_music_comes_back(bool isAny, int frames, params double[] taps)
    {
        var (before, measured) = (SoundManager.Instance.CurrentPlayingBGMName, (int?)null);
        var dialog = Dialogs.Show<RhythmAdjustDialog>();
        dialog.RegisterCallbackAdjustResult(result => measured = result);
        var music = dialog.Object.GetBelow<MusicManager>()!;

        foreach (var tap in taps)
        {
            // The key is noticed in the next step, so waiting ends up to one and a half frames
            // early and the tap falls within half a frame of its time.
            StepUntil(() => music.HasStarted && music.PlaybackTime + 1.5 * Time.Delta > tap);
            Input.KeyDown(Key.F);
            Input.KeyUp(Key.F);
        }
        StepUntil(() => measured != null);

        Assert.Equal(frames, measured!.Value, tolerance: frames == 0 ? 0 : 1.0);
        Assert.Equal(isAny, dialog.HasTap);
        Assert.Equal(before, SoundManager.Instance.CurrentPlayingBGMName);
        Assert.Empty(Errors);
    }

    [Fact]
    public void Tap_sounds_of_the_data_folder_play_and_missing_or_damaged_ones_stay_silent()
    {
        // Great gets a real sound, Good a file with nothing but the first four letters of a
        // header, and Perfect no file. The writer is closed before the pool is made, so that the
        // file is complete.
        var folder = Directory.CreateDirectory(Path.Combine(App.DataFolder, TapSoundPool.Folder)).FullName;
        using (var wav = new WavWriter(Path.Combine(folder, "hit_great.wav")))
            wav.Write([.. Enumerable.Repeat(0.5f, 4800)]);
        File.WriteAllText(Path.Combine(folder, "hit_good.wav"), "RIFF");
        // Everything else must be quiet, because the peak is taken from the whole mix.
        SoundManager.Instance.SetOptionVolume(0, 0, 0, 0);
        SoundManager.Instance.StopAll(0);
        Step(60);
        using var pool = new TapSoundPool(volume: 0.5f);
        var loudest = 0f;
        Mixer.Main.Mixed += frames => loudest = frames.ToArray().Append(loudest).Max();

        pool.Play(NoteResultType.Perfect);
        pool.Play(NoteResultType.Good);
        Step(10);
        Assert.Equal(0, loudest, 0.001f);

        pool.Play(NoteResultType.Great);
        Step(10);
        // Samples of 0.5 at a volume of 0.5 give 0.25.
        Assert.Equal(0.25f, loudest, 0.02f);
    }

    /// <summary>
    /// Throwing here names the missing path, where a null would only fail later.
    /// </summary>
    static SceneObject Find(string path) => Scene.Find(path) ?? throw new ArgumentException($"There is no '{path}'");

    static void Choose(string row, int answer) => Tap($"{row}/Choice/Answers/radioButton_{answer}");

    static void Tap(params string[] paths)
    {
        foreach (var path in paths)
        {
            // The wait lets a dialog that has just been opened settle before its place is read.
            // Press and lift go in together, and the two steps after them let the touch take
            // effect.
            Step(20);
            var place = Game.UICamera_.ToScreen(Find(path).WorldPosition);
            Input.Press(1, new(place.X, place.Y));
            Input.Lift(1);
            Step(2);
        }
    }
}
