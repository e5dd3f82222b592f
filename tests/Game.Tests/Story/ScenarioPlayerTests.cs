/*
 * Plays small hand-made scenes on the real event screen and checks their timing, pages, faces,
 * captions and ways out. A test fills the shared scene through Add, Effect, Stage and Talk, then
 * calls Play, which loads the models, sets the first layout and waits until the player runs. From
 * there it taps, presses back or uses the menu, and measures with StepUntil, whose result is in
 * seconds. The last few tests open whole story screens instead, to see what their caller is told
 * and what is freed.
 */
using Lanelight.Content;
using Lanelight.DevTools;
using Lanelight.Engine;
using Lanelight.Frame;
using Lanelight.Home;
using Lanelight.Protocol;
using Lanelight.Story;
using static Lanelight.Protocol.ScenarioCharacterLayout;
using static Lanelight.Protocol.ScenarioSnippet;
using static Lanelight.Protocol.ScenarioSnippetSpecialEffect;
using Layout = Lanelight.Protocol.ScenarioSnippetCharacterLayout;

namespace Lanelight.Game.Tests.Story;

/// <summary>Scenes put together step by step, on the real screen, with Isolde on stage and Dario in the wings.</summary>
public sealed class ScenarioPlayerTests : ScenarioTest
{
    /// <summary>
    /// Nobody is a character without a model, for steps that refer to something missing.
    /// </summary>
    const int Isolde = 1, Dario = 2, Nobody = 99;

    readonly ScenarioSceneData scene = new()
    {
        appearCharacters = [new(Isolde, ""), new(Dario, "002_casual"), new(Isolde, "001_stage")],
        firstLayout = [new(Side.Left, Isolde)],
    };

    readonly ScenarioPlayer player = ScenarioPlayer.Template();
    readonly ScenarioCast cast;
    /// <summary>
    /// Counts how often the end was reported, so that an end told twice is noticed too.
    /// </summary>
    int ends;

    /// <summary>
    /// The cast puts its models into the player's layer, and the player looks up actors in the
    /// cast's tables. It also asks the cast whether models are still loading.
    /// </summary>
    public ScenarioPlayerTests()
    {
        var layer = Screens.GetLayerObject(DisplayLayerType.Layer_Event)!;
        layer.AddChild(player.Object.SetLayerBelow(layer.Layer));
        cast = new(player.modelLayer, _ => null);
        player.SetReferenceEventCharacter(cast.Characters, cast.AllResources);
        player.IsLoadingModels = () => cast.IsLoading;
    }

    ScenarioMenu Menu => player.scenarioMenu;

    [Fact]
    public void Steps_start_together_or_wait_for_all_before_them()
    {
        Add(ActionType.None, delay: 1, together: true);
        Add(ActionType.None, delay: 2, together: true);
        Add(ActionType.None, together: true);
        Add(ActionType.None);
        Play();
        // The sequence id equals the number of steps started. The first three start at once,
        // whatever their delays, and the fourth waits.
        Assert.Equal(3, player.CurrentSequenceId);
        // The longest delay decides, 2 seconds and not 1 + 2. The end follows a quarter of a
        // second after the last step.
        Assert.Equal(2, StepUntil(() => player.CurrentSequenceId == 4), 0.06);
        Assert.Equal(0.25, StepUntil(() => ends == 1), 0.06);
    }

    [Theory]
    [InlineData(false, 3)]
    [InlineData(true, 0.5)]
    public void Skip_mode_drops_delays_and_halves_fades(bool skips, double seconds)
    {
        Effect(EffectType.BlackIn, 1, delay: 2);
        Play();
        if (skips)
            Menu.OnClickSkipMode();
        // The delay of 2 and the fade of 1 make 3 seconds. Skipping drops the delay, even one
        // already running, and halves the fade to 0.5. The quarter second at the end stays in both
        // cases.
        Assert.Equal(seconds + 0.25, StepUntil(() => ends == 1), 0.12);
    }

    [Fact]
    public void What_is_replaced_missing_or_unknown_never_holds_up_the_scene()
    {
        scene.appearCharacters = [.. scene.appearCharacters, new(Nobody, "")];
        // Nobody is put first, so that a failure there would also keep Isolde from her place.
        scene.firstLayout = [new(Side.Right, Nobody), .. scene.firstLayout];
        Effect(EffectType.BlackOut, 1);
        // Starts while the fade to black is still running and takes its place.
        Effect(EffectType.WhiteIn, 0.2f, together: true);
        Effect(EffectType.ChangeBackground, picture: "bg00001");
        // The missing picture comes right after one that exists, and the background must still be
        // shown at the end.
        Effect(EffectType.ChangeBackground, picture: "bg99999", together: true);
        Effect(EffectType.ShakeWindow, 1);
        Stage(new(Nobody, Layout.ActionType.Apper, Side.Left, Side.Left, default));
        Stage(new(Dario, Layout.ActionType.Apper, Side.Right, Side.Right, default));
        // Dario is sent off while he is still coming in, and the later step has to win.
        Stage(new(Dario, Layout.ActionType.Hide, Side.None, Side.Left, default), together: true);
        // The 9 here and in the next step is no known kind of action; such a step has to count as
        // finished.
        Stage(new(Isolde, (Layout.ActionType)9, Side.None, Side.None, default));
        Add((ActionType)9);
        // Neither the speaker nor the voices can be found, so the page has to end without them in
        // automatic mode.
        Talk("Who?", Nobody).voices = [new(Nobody, "no such voice", 1), new(Isolde, "nor this", 1)];
        player.IsPlayVoice = true;
        Play();
        Menu.OnClickAutoMode();
        Assert.InRange(StepUntil(() => ends == 1), 3, 6);
        Assert.True(player.background.IsShown);
        Assert.False(cast.Characters[Dario].IsOnStage);
    }

    [Fact]
    public void A_page_moves_lips_and_faces_with_its_letters_and_a_tap_brings_the_rest()
    {
        // The last number of a motion counts letters here: smile is due at the fifth and shy at
        // the twentieth.
        Talk("One two three four five", Isolde).motions =
            [new(Isolde, "nod", "sad", 0), new(Isolde, "", "smile", 5), new(Isolde, "", "shy", 20)];
        scene.layoutData.Add(new() { characterId = Isolde, motionName = "bow" });
        // Starts with the page but would wait 20 seconds, so it is still pending when the page is
        // closed.
        Add(ActionType.CharacterMotion, scene.layoutData.Count - 1, delay: 20, together: true);
        Play();
        var (actor, window) = (cast.Characters[Isolde], player.talkWindow);
        string Face() => actor.Model.Expression!.currentMotion.name;
        float Mouth() => actor.Model.Parameters![VaskDeformVoice.Mouth];

        StepUntil(() => window.GetVisibleWords() == "One ");
        // The speaker is brought forward to -5 while talking and goes back to 0 afterwards.
        Assert.Equal(("sad", "nod", -5, true), (Face(), actor.Model.Motion!.currentMotion.name, actor.Object.Z, Mouth() > 0.5f));
        StepUntil(() => window.GetVisibleWords() == "One t");
        Assert.Equal("smile", Face());
        // The first tap shows the rest of the page. This passes the twentieth letter, so the last
        // face comes at once and the mouth closes.
        Tap(window.Object);
        Seconds(0.2);
        Assert.Equal(("shy", 0), (Face(), Mouth()));
        // The second tap closes the page, and the scene ends without waiting for the bow.
        Tap(window.Object);
        Assert.InRange(StepUntil(() => ends == 1), 0, 0.4);
        Assert.Equal(0, actor.Object.Z);
        Assert.NotEqual("bow", actor.Model.Motion.currentMotion.name);
    }

    [Fact]
    public void Faces_timed_by_seconds_come_by_the_clock_and_stop_with_the_page()
    {
        var talk = Talk("Hi", Isolde);
        talk.motionChangeFactor = ScenarioSnippetTalk.MotionChangeFactor.PlayTime;
        // With PlayTime the same numbers are seconds. The entry for Nobody in between must not
        // stop those after it.
        talk.motions = [new(Isolde, "", "sad", 0), new(Nobody, "nod", "", 0.5f), new(Isolde, "", "smile", 1), new(Isolde, "", "shy", 2)];
        // Keeps the scene going beyond the second at which the shy face would have been due.
        Add(ActionType.None, delay: 3);
        Play();
        string Face() => cast.Characters[Isolde].Model.Expression!.currentMotion.name;

        Assert.Equal("sad", Face());
        Assert.InRange(StepUntil(() => Face() == "smile"), 0.95, 1.05);
        Tap(player.talkWindow.Object);
        StepUntil(() => ends == 1);
        Assert.Equal("smile", Face());
        Assert.Empty(Errors);
    }

    [Fact]
    public void Playing_from_another_step_drops_the_page_and_the_fade_that_were_running()
    {
        Effect(EffectType.BlackOut, 5);
        Talk("First", Isolde);
        // Lets the page start while the five-second fade is still running.
        scene.snippets[^1].progressType = ProgressType.Now;
        Talk("Passed over", Isolde);
        Talk("Last", Isolde);
        Play();
        StepUntil(() => player.talkWindow.GetVisibleWords() == "Fi");

        // The new callback adds 10 and the old one 1, so a total of exactly 10 shows that the old
        // one was not called.
        player.PlayAt(3, () => ends += 10);
        StepUntil(() => player.talkWindow.endIconObj.Active);
        // The single entry in the log is the last page; the one broken off and the one passed over
        // are not in it.
        Assert.Equal(("Last", 1), (player.talkWindow.GetVisibleWords(), player.talkLogWindow.Cells.Count));
        Tap(player.talkWindow.Object);
        Assert.InRange(StepUntil(() => ends > 0), 0, 0.4);
        Assert.Equal(10, ends);
        Assert.Empty(Errors);
    }

    [Fact]
    public void An_entrance_waits_for_its_costume_and_the_old_one_goes()
    {
        // Isolde already stands on the left in her other costume, so this entrance has to replace
        // a figure and not only add one.
        Stage(new(Isolde, Layout.ActionType.Apper, Side.Right, Side.Center, default)
        {
            costumeType = "001_stage",
            expressionName = "wink",
        });
        Play();
        StepUntil(() => ends == 1);
        var actor = cast.Characters[Isolde];
        Assert.Equal(("001_stage", "wink", 0), (actor.CostumeType, actor.Model.Expression!.currentMotion.name, actor.Object.X));
        // Both costumes are figures of their own in the cast, and only the new one may be on
        // stage.
        Assert.Equal([actor], cast.AllResources.Values.Where(each => each.IsOnStage));
        Assert.Empty(Errors);
    }

    [Fact]
    public void A_caption_waits_for_a_tap_once_it_has_come_or_a_second_in_automatic_mode()
    {
        Effect(EffectType.Telop);
        Effect(EffectType.Telop);
        Play();
        // This tap comes while the caption is still appearing and must not close it later.
        Tap(player.Object);
        Seconds(3);
        // One step started and the caption fully there: without a tap it stays, even after three
        // seconds.
        Assert.Equal((1, TelopPlayer.PlayState.StartFinish), (player.CurrentSequenceId, player.telopPlayer.playState));
        Tap(player.Object);
        Menu.OnClickAutoMode();
        StepUntil(() => player.telopPlayer.playState == TelopPlayer.PlayState.StartFinish);
        // In automatic mode the second caption goes by itself, one second after it has come in
        // full.
        Assert.Equal(1, StepUntil(() => player.telopPlayer.playState == TelopPlayer.PlayState.End), 0.05);
    }

    [Fact]
    public void Skipping_to_the_end_can_be_taken_back_and_still_asks_for_the_name()
    {
        Talk("And you are?", Isolde);
        Add(ActionType.InputName);
        player.isDemoMode = true;
        Play();
        Menu.OnClickAutoMode();
        // Back works in stages: the first press ends automatic mode and hides the controls, the
        // second brings them back, and the third asks whether to skip.
        Back();
        Seconds(0.5);
        Assert.Equal((false, true), (Menu.IsAutoMode, Menu.IsHideUI));
        Back();
        Seconds(0.5);
        Assert.Equal((false, false, null), (Menu.IsAutoMode, Menu.IsHideUI, Scene.Find<AbstractDialog>()));

        Back();
        Seconds(0.5);
        Tap(Scene.Find<SelectableCommonDialog>()!.OkButton);
        Seconds(0.5);
        // Skipping stops at the question for the name, so the end has not been reported yet.
        Assert.Equal((0, true), (ends, Scene.Find<EditUserNameDialog>() != null));
    }

    [Fact]
    public void A_scene_that_ends_under_the_question_takes_it_away_and_ends_once()
    {
        Add(ActionType.None, delay: 0.5f);
        Play();
        Menu.OnClickAllSkipButton();
        // The scene is over after about 0.75 seconds, while the question is still open and
        // unanswered.
        Seconds(1.5);
        Assert.Equal((1, null), (ends, Scene.Find<AbstractDialog>()));
    }

    [Fact]
    public void The_screen_tells_its_caller_and_the_map_in_order_and_frees_its_content()
    {
        // One object plays both the caller and the map, so their calls land in one list and their
        // order can be compared.
        var map = new Map();
        var screen = StoryScenes.Open(screen =>
            screen.SetKickCharacter(map, map, () => map.Calls.Add("exiting"), () => map.Calls.Add("exited")));
        (screen.NextScreen, screen.OnFinishScenario) = (MenuScreenType.StorySelect, () => map.Calls.Add("finished"));
        StepUntil(() => screen.ScenarioPlayer.IsPlaying);
        // The name is noted while the scene is loaded, because the music is looked for again after
        // the screen has closed.
        var music = AssetBundleNames.GetScenarioBgmBundleName(screen.ScenarioPlayer.CurrentSceneData!.firstBgm);
        Assert.True(SoundManager.Instance.IsSoundBundleLoaded(music) && App.StaysAwake);
        screen.ScenarioPlayer.scenarioMenu.OnClickSkipMode();
        StepUntil(() => !screen.Object.Active);

        // The map is hidden first and shown again only after the finish was reported; the exit
        // callbacks enclose the release of the selection.
        Assert.Equal(["map False", "finished", "map True", "returned", "exiting", "released", "exited"], map.Calls);
        Assert.Equal((MenuScreenType.StorySelect, 0), (Screens.CurrentScreenType, screen.ScenarioPlayer.modelLayer.Children.Count));
        Assert.False(SoundManager.Instance.IsSoundBundleLoaded(music) || App.StaysAwake);
        Assert.Empty(Errors);
    }

    [Theory]
    [InlineData(true, VaskDeformVoice.LipMode.SyncVoice)]
    [InlineData(false, VaskDeformVoice.LipMode.Manual)]
    public void Lips_follow_the_voice_or_without_voices_the_letters(bool withVoices, VaskDeformVoice.LipMode lips)
    {
        var screen = StoryScenes.Open("main002", withVoices);
        StepUntil(() => screen.ScenarioPlayer.IsPlaying);
        screen.ScenarioPlayer.scenarioMenu.OnClickAutoMode();
        // The one talking is recognised by standing in front of the others, at a negative depth.
        EventCharacter? Speaker() => screen.EventCharacters.Values.FirstOrDefault(actor => actor.Object.Z < 0);
        StepUntil(() => Speaker()?.Model.Parameters![VaskDeformVoice.Mouth] > 0.5f);
        Assert.Equal(lips, Speaker()!.Model.Voice!.LipControlMode);
        Assert.Empty(Errors);
    }

    [Fact]
    public void A_scene_that_is_not_there_leads_back_without_counting_as_read()
    {
        var screen = StoryScenes.Open(screen => screen.SetScenario(AssetBundleNames.MainStoryAssetBundleName, "none", ""));
        screen.OnFinishScenario = () => ends++;
        StepUntil(() => Scene.Find<ConfirmCommonDialog>() != null);
        Seconds(0.5);
        Tap(Scene.Find<ConfirmCommonDialog>()!.ConfirmButton);
        StepUntil(() => !screen.Object.Active);
        // The finish callback must not have run, since it is what would count the scene as read.
        Assert.Equal((0, MenuScreenType.Home), (ends, Screens.CurrentScreenType));
    }

    /// <summary>
    /// The models load in a routine while the first layout waits for them, and the steps begin only
    /// once that layout stands. On return the player is running, so times measured afterwards start
    /// with the first step.
    /// </summary>
    void Play()
    {
        cast.Enqueue(scene);
        player.StartRoutine(cast.LoadModels());
        player.AttachSceneData(scene);
        player.CreateFirstLayout(() => player.Play(() => ends++));
        StepUntil(() => player.IsPlaying);
    }

    /// <summary>
    /// Without together a step waits until those before it have finished; with it, it starts
    /// alongside them.
    /// </summary>
    void Add(ActionType kind, int index = 0, float delay = 0, bool together = false) => scene.snippets.Add(
        new() { actionType = kind, referenceIndex = index, delay = delay, progressType = together ? default : ProgressType.WaitFinished });

    void Effect(EffectType type, float seconds = 0, float delay = 0, string picture = "", bool together = false)
    {
        // The count is taken before the effect is added, which makes it the index of that effect.
        // Stage and Talk rely on the same order.
        Add(ActionType.SpecialEffect, scene.specialEffectData.Count, delay, together);
        scene.specialEffectData.Add(new() { effectType = type, duration = seconds, stringValSub = picture });
    }

    void Stage(Layout layout, bool together = false)
    {
        Add(ActionType.CharacerLayout, scene.layoutData.Count, 0, together);
        scene.layoutData.Add(layout);
    }

    /// <summary>
    /// Returns the page so that a test can still give it motions or voices before Play.
    /// </summary>
    ScenarioSnippetTalk Talk(string words, int speaker)
    {
        Add(ActionType.Talk, scene.talkData.Count);
        scene.talkData.Add(new() { body = words, talkCharacters = [new(speaker)] });
        return scene.talkData[^1];
    }

    sealed class Map : IKickCharacter, IScenarioReferrer
    {
        public List<string> Calls { get; } = [];

        public string HaveScenarioId { get; } = StoryScenes.All().Last().Id;

        /// <summary>
        /// Cuts the leading word off the id, so actionset12 gives 12. The last scene of the tables
        /// must have such an id, or the parsing throws.
        /// </summary>
        public uint ActionSetId => uint.Parse(HaveScenarioId["actionset".Length..]);

        public QuestStatusData[]? HaveQuests => null;

        public void ReleaseSelect() => Calls.Add("released");

        public void SetActive(bool isActive) => Calls.Add($"map {isActive}");

        public void OnReturnFromEventScreen() => Calls.Add("returned");
    }
}
