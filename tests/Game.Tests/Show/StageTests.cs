/*
 * Checks what happens on stage around the notes: the members' places and motions, the crowd's
 * colours, the cut-ins, the background and the rehearsal before a song. Tests either open a whole
 * song or begin a tiny chart, and Command then gives that chart its stage commands. Positions
 * count 192 steps to a bar, and waiting is done by stepping frames. The constructor asks for a
 * band, which one test takes back before it opens the play. Several tests end by checking that no
 * error was logged.
 */
using Lanelight.Boot;
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Engine;
using Lanelight.Frame;
using Lanelight.Game.Tests.Play;
using Lanelight.Play;
using Lanelight.Protocol;
using Lanelight.Tutorial;
using static Lanelight.Play.InGameCutinController;
using static Lanelight.Play.InGameSDChara;

namespace Lanelight.Game.Tests.Show;

/// <summary>The band, the crowd and the cut-ins, and the set-up that brings them.</summary>
public sealed class StageTests : LivePlayTest
{
    public StageTests() => HasBand = true;

    static InGameSDCharaContoller Band => Game.SDCharaContoller;

    static PsylliumManager Crowd => Game.PsylliumManager!;

    static InGameCutinController Cutins => Game.InGameCutInController;

    [Fact]
    public void The_rehearsal_reaches_no_listener_and_the_record_stays_the_one_of_the_wake()
    {
        // The scene is set up by hand here because the listeners have to be attached before the
        // rehearsal begins.
        App.Begin();
        Scene.Register(SceneNames.RhythmGame, () => RhythmGameScene.Build());
        DirectPlay.Load(7, "easy");
        StepUntil(() => Scene.Find<InGameManager>() != null);
        List<string> heard = [];
        var record = Record;
        // A value that the rehearsal would not produce by itself, so that a record reset or
        // replaced by it would show.
        record.ImmortalityTimer = 500;
        Game.OnJudgeNote += (_, _, result, _) => heard.Add($"{result}");
        Game.OnLifeChanged += (life, _) => heard.Add($"life {life}");
        Game.UIManager_.Score_.OnTotalScoreChanged += (before, after) => heard.Add($"score {before} {after}");
        Game.SituationSkillManager_.RegisterPlaySituationSkillCallback((_, _) => heard.Add("skill"));

        // Both waits are needed: without the first, the second would be satisfied before the
        // rehearsal had begun.
        StepUntil(() => Game.IsRehearsing);
        StepUntil(() => !Game.IsRehearsing);

        // Only the opening values are told. No judgement and no skill of the rehearsal gets
        // through.
        Assert.Equal(["score 0 0", "life 1000"], heard);
        Assert.Same(record, Record);
        // The judgement count is back at zero and the maximum is that of the real chart.
        Assert.Equal((500, 0, Game.NoteManager_.Chart.NoteCount), (record.ImmortalityTimer, record.AllJudgeCount_, record.maxNoteCount));
        Assert.Equal((1, 1), (Game.Field.Alpha, Game.MusicManager_.HitVolume));
        Assert.DoesNotContain(Game.Object.GetAllBelow<TapEffect>(), static spark => spark.Enabled);
        Assert.True(Game.NoteManager_.IsEmpty);
    }

    [Fact]
    public void The_tutorials_song_is_short_waits_for_its_slides_and_costs_no_life()
    {
        Choose(24, "easy");
        TutorialManager.Instance.Initialize("live");
        (Start.BMSFileName, Start.BMSCommandFileName) = ("paper-planets_easy_tutorial.bms", "paper-planets_command_tutorial.bms");

        StepUntil(() => Scene.Find<TutorialSlideWindow>() != null);
        // Two seconds with the slides open must not start the music; closing them does.
        Step(120);
        Assert.False(Game.MusicManager_.HasStarted);
        Scene.Find<TutorialSlideWindow>()!.OnClickCloseButton();
        StepUntil(() => Game.MusicManager_.HasStarted);
        // Suspending must not stop the tutorial's song, for the misses awaited next have to keep
        // coming.
        Game.Suspend();
        // Twelve misses at the usual 100 each would use up all 1000 of the life, so a full life
        // afterwards shows that they cost nothing.
        StepUntil(() => Record.missCount > 11);

        Assert.Equal(("paper-planets_tutorial", 1000), (SoundManager.Instance.CurrentPlayingBGMName, Record.iPower));
        Assert.Equal("clear 0", Outcome());
        Assert.Empty(Errors);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    public void Fewer_than_five_players_stand_around_the_middle_before_the_fevers_curtains(int players)
    {
        Open(players: players);

        var places = Enumerable.Range(0, players).Select(static index => Band[index]!.Object.X).ToList();
        // Equal only if the places rise from left to right and no two are the same.
        Assert.Equal(places.Order().Distinct(), places);
        // A sum of zero puts the group around the middle; a single player stands exactly at 0.
        Assert.Equal(0, places.Sum(), 0.01);
        var curtains = Scene.Find<FeverTimeDisplayController>()!.Curtains[0].Parent!.Get<Panel>()!;
        // The higher queue is drawn later, so the band appears in front of the curtains.
        Assert.True(curtains.StartingQueue < Band.Panel.StartingQueue);
    }

    [Fact]
    public void Commands_move_the_members_who_are_free_and_colour_the_crowd()
    {
        Begin(["#00112:02", "#00911:01"]);
        // The motion, the colour and the spotlight come in the second half of bar 0, at 96. The
        // motion is commanded once more at 192 + 24 = 216, while the second member is busy with
        // the flick.
        Command("#WAV01chara_sway.wav", "#WAV02psy_color_colorful.wav", "#WAV03spot_on.wav", "#00011:0001", "#00015:0002",
            "#00016:0003", "#00111:0001000000000000");

        StepTo(192);
        Assert.Equal("chara_sway", Band[1]!.Body.CurrentState);
        Assert.Equal([true, false], [Band[0]!.SpotLight.IsActive, Band[1]!.SpotLight.IsActive]);
        // The pattern has seven colours, and the eighth stick is white.
        Assert.Equal([.. PsylliumColorTable.ColorfulPattern, PsylliumColorTable.White], Crowd.Sticks.Take(8).Select(stick => stick.Color));

        Press(2);
        Move(2, up: 0.1f);
        StepTo(220);
        // The command at 216 has passed by now, but the member's own flick motion was not
        // interrupted by it.
        Assert.Equal("chara_flickNote", Band[1]!.Body.CurrentState);
    }

    [Fact]
    public void A_skill_colours_the_crowd_and_afterwards_the_former_colour_is_back()
    {
        Begin(["#00911:01"]);
        // Green comes at 0 and red at 96, which is one second in at 120 BPM, while the skill still
        // has the crowd.
        Command("#WAV01psy_color_green.wav", "#WAV02psy_color_red.wav", "#00015:01000200");
        Step(2);
        Game.SituationSkillManager_.AddOtherPlayerSituationSkillToPlayListForMultiPlay(2, new SituationSkillMaster { duration = 1.5f }, 1);

        StepTo(120);
        Assert.Equal(Color.FromBytes(255, 102, 174), Crowd.Sticks[0].Color);
        StepTo(192);
        // The skill ended after about a second and a half. Green returns, the colour from before
        // it; the red commanded meanwhile is not taken up.
        Assert.Equal(PsylliumColorTable.Green, Crowd.Sticks[0].Color);
    }

    [Fact]
    public void Members_stagger_at_low_life_and_recover_when_it_is_full_again()
    {
        Begin(["#00911:01"]);
        // From 1000 the life falls to 250 and then returns to 1000. The order matters, since the
        // second change starts from the first.
        foreach (var (change, status) in new[] { (-750, ActionStatus.Pinch), (750, ActionStatus.Normal) })
        {
            Record.AddIPower(change);
            // The life was changed on the record directly, so the stage is told of it here.
            Game.ShowLife();
            Assert.All(Enumerable.Range(0, 5), index => Assert.Equal(status, Band[index]!.CurrentActionStatus));
        }
    }

    [Fact]
    public void The_beat_does_not_drift()
    {
        Open();
        List<float> beats = [];
        Game.StageCommandManager.OnBpm2Beat += () => beats.Add(Game.NoteManager_.MusicBeats);
        Record.ImmortalityTimer = 500;
        StepUntil(() => beats.Count == 20);
        // The first call comes at beat 0 and the twentieth at 19 × 2 = 38. An error that added up
        // would show here, even one of a hundredth of a beat per call.
        Assert.Equal(38, beats[^1], 0.1);
    }

    [Theory]
    [InlineData(LiveCoreSettingsProtoData.CharacterCutIn.Default, true)]
    [InlineData(LiveCoreSettingsProtoData.CharacterCutIn.Off, false)]
    public void Combo_cutins_wait_and_a_skill_takes_over_and_drops_them(LiveCoreSettingsProtoData.CharacterCutIn mode, bool isShown)
    {
        Begin(["#00911:01"], prepare: () => Start.CharacterCutIn = mode);
        Cutins.RegisterCutin(CutinType.Combo, 0, ExecuteType.WaitQueue);
        Cutins.RegisterCutin(CutinType.Combo, 0, ExecuteType.WaitQueue);
        Cutins.RegisterCutin(CutinType.Combo, 0, ExecuteType.WaitQueue);
        // One combo cut-in is over within 300 frames, so one that is still current comes from the
        // queue.
        Step(300);
        // With cut-ins turned off they still take their turns, but no picture is shown.
        Assert.Equal((CutinType.Combo, isShown), (Cutins.CurrentCutin, Cutins.ElementRight.Texture.IsLive));

        // The fourth member's only partner on this stage is the leader.
        Cutins.RegisterCutin(CutinType.Skill, 3, ExecuteType.ForceExecuteClearQueue);
        Assert.False(Cutins.ElementRight.Texture.IsLive);
        Assert.Same(Cutins.SmallPictureOf(2), Cutins.ElementLeft.Texture.Texture);
        Assert.True(SoundManager.Instance.ExistsCueName("skillCPStart_016018"));
        // The skill's cut-in lasts between 265 and 280 frames. Nothing follows it, which shows
        // that a combo still waiting was dropped.
        Step(265);
        Assert.Equal(CutinType.Skill, Cutins.CurrentCutin);
        Step(15);
        Assert.Null(Cutins.CurrentCutin);
    }

    [Fact]
    public void All_partners_have_lines_for_each_other()
    {
        HasBand = false;
        Open();
        var voices = SoundManager.Instance.StartRoutine(SoundManager.Instance.LoadSoundBundleAsync("sound/ingamecutin/skill"));
        // The names can be looked up only once the bundle has been loaded.
        StepUntil(() => voices.HasEnded);

        // A cue carries the speaker's and the partner's number in three digits each, so 16 and 18
        // give 016018.
        Assert.All(MasterDataManager.Instance.CouplingTable!, bond => Assert.All(bond.Value, partner =>
            Assert.True(SoundManager.Instance.ExistsCueName($"skillCPStart_{bond.Key:D3}{partner:D3}"))));
    }

    [Fact]
    public void Notes_pass_over_the_combo_and_the_judgement()
    {
        Begin(["#00113:01"]);
        // Ten frames before its time the note is still on its way and therefore among the active
        // ones.
        StepTo(BarSteps, -10);

        var note = Game.NoteManager_.ActiveNotes[0].CachedSprite_;
        // The order decides only within one layer, so both are compared. Inactive words are
        // included because hardly any are showing at this moment.
        Assert.All(Game.UIManager_.Words.Object.GetAllBelow<Drawable>(withInactive: true), word =>
            Assert.True(word.Object.Layer == note.Object.Layer && word.Order < note.Order));
    }

    [Fact]
    public void A_cutin_rests_in_a_pause()
    {
        Begin(["#00911:01"]);
        Cutins.RegisterCutin(CutinType.Combo, 0, ExecuteType.WaitQueue);
        Game.ChangeGameState(GameState.PauseSound);
        Step(300);
        // The cut-in stays current through a pause longer than its own length, while its picture
        // stands still.
        Assert.Equal((CutinType.Combo, false), (Cutins.CurrentCutin, Cutins.ElementLeft.Texture.IsLive));

        Game.ChangeGameState(GameState.PlayingSound);
        Step(300);
        Assert.Null(Cutins.CurrentCutin);
    }

    [Theory]
    [InlineData(LiveCoreSettingsProtoData.GameLightMode.LightLevel_1, false)]
    [InlineData(LiveCoreSettingsProtoData.GameLightMode.LightLevel_2, true)]
    public void The_light_mode_has_neither_glow_sticks_nor_lamps(LiveCoreSettingsProtoData.GameLightMode mode, bool hasThem)
    {
        Open(prepare: () => Start.GameLightMode = mode, players: 1);
        Assert.Equal((hasThem, hasThem), (Scene.Find<PsylliumObject>() != null, Scene.Find<EffectStageLightManager>() != null));

        // The points count only between these two commands, and 80 are enough for the one player.
        Game.FeverTimeManager.StartFeverTimeCommand(GameCommandType.FeverReady);
        Game.FeverTimeManager.UpdateFeverPointForOneMember(0, 80);
        Game.FeverTimeManager.StartFeverTimeCommand(GameCommandType.FeverStart);
        Step(60);
        var background = Game.StageManager.BgManager;
        // The fever's background must appear in both modes, also where the sticks and lamps are
        // left out.
        Assert.NotSame(background.NormalBgTexture, background.BgTextureObject.Texture);
        Assert.Empty(Errors);
    }

    [Fact]
    public void What_is_missing_of_the_show_is_logged_and_the_song_is_played()
    {
        Open(prepare: () =>
        {
            // One thing after another is made unfindable: the command chart, the figure, the
            // pictures and voices of a card, and a whole card of the deck.
            Start.BMSCommandFileName = "nothing.bms";
            var card = MasterDataManager.Instance.GetMasterCharacterSituation()!.Get(164)!;
            (card.resourceSetName, card.sdResourceName, card.costumeId, card.characterId) = ("nobody", "nobody", 0, 99);
            Start.DeckUserSituationArray[0] = new DeckUserSituationData { UserSituationData = new() { situationId = 9999 } };
        });
        // The hand plays the notes, so the full combo below shows that the song itself did not
        // suffer.
        Scene.Add(new SceneObject("Hand", new PlayerHand(0)));
        StepUntil(() => Band[1]!.Body.CurrentState == "chara_zun");

        Assert.StartsWith("full combo", Outcome());
        foreach (var missing in new[] { "nothing.txt", "livesd/nobody", "ingameresourceset/nobody", "voices", "card 9999", "no skill 0" })
            Assert.Contains(Errors, error => error.Contains(missing));
        // Each gap has to be noticed and logged by name; an exception that was merely caught would
        // show here.
        Assert.DoesNotContain(Errors, error => error.Contains("Exception"));
    }

    [Fact]
    public void A_debug_play_has_five_members_and_skills_of_its_own_and_no_game_over()
    {
        Begin(["#00911:01"], prepare: () => Start.RhythmGameMode = RhythmGameMode.Debug);

        Assert.All(Enumerable.Range(0, 5), index => Assert.NotNull(Band[index]!.Body.Atlas));
        Assert.DoesNotContain(null, Game.SituationSkillManager_.SituationSkillList);
        // Takes away exactly what is left, so the life is 0 and an ordinary play would be lost.
        Record.AddIPower(-Record.iPower);
        Step(5);
        Assert.Equal(GameState.PlayingSound, Game.GameStateCurrent_);
        Assert.Empty(Errors);
    }

    [Fact]
    public void Every_song_commands_motions_of_its_own_that_the_figures_have()
    {
        Open();
        List<string> repertoires = [];
        foreach (int song in WholeSongTests.Songs.Select<object[], object>(row => row[0]))
        {
            Start.Choose(MasterMusicUtil.GetMusicData((uint)song)!, DifficultyType.easy);
            // The motions are sorted by how often a song uses them. Joined into one line they make
            // a fingerprint, so two songs with the same motions still differ if their favourites
            // do.
            var motions = NoteBatchInformationListFactory.Instance_.CreateNoteBatchInformationList(PlayContent.ReadCommandChart()!)
                .SelectMany(batch => batch.informationList_).Select(note => note.SoundValue).Where(name => name.StartsWith("chara_"))
                .CountBy(name => name).OrderByDescending(motion => motion.Value).Select(motion => motion.Key).ToList();
            // A motion that the figure does not have would leave an error line, which the end of
            // the test looks for.
            motions.ForEach(Band[0]!.PlayAnimation);
            repertoires.Add(string.Join(' ', motions));
        }
        Assert.Distinct(repertoires);
        Assert.Empty(Errors);
    }

    /// <summary>
    /// The tempo line is put in front of the given lines, and the whole is read as one command
    /// chart.
    /// </summary>
    static void Command(params string[] lines) =>
        Game.CommandNoteManager_.createCommandNoteInformationList(string.Join('\n', ["#BPM 120", .. lines]));
}
