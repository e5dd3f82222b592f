/*
 * Drives VaskDeformModel frame by frame through loading, motions, fades, lip movement, transition
 * tables and release. The constructor puts a UI root and a manager object into the scene. Add
 * hangs a figure under that root, and Load goes on from there: it runs the load routine to its
 * end, turns rendering on and steps one frame. Run starts its routines on the shared
 * VaskDeformUtil, so loaders and LastResult are common to the figures of a test. The tests then
 * let frames pass with Step, Seconds or Watch and compare bounds, parameters, callback counts and
 * the Errors list.
 */
using System.Collections;
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Engine;
using Lanelight.Engine.Deforming;
using Lanelight.Engine.Formats;
using Lanelight.Frame;
using Lanelight.Game.Tests.Frame;

namespace Lanelight.Game.Tests.Content;

public sealed class HalfFigureTests : FrameTest
{
    readonly SceneObject root = new("UI Root", new UIRoot());
    readonly MasterDataManager master = new();

    public HalfFigureTests()
    {
        Scene.Add(root);
        Scene.Add(new SceneObject("Managers", new SoundManager(), master));
    }

    /// <summary>
    /// The assignment inside the argument creates a plain model when none is given, so the returned
    /// figure is the very one that went into the scene. Nothing is loaded yet; a caller either runs
    /// a load or, as the debug test does, passes a model with its files already set.
    /// </summary>
    VaskDeformModel Add(VaskDeformModel? figure = null)
    {
        root.AddChild(new SceneObject("Figure", figure ??= new()));
        return figure;
    }

    /// <summary>
    /// A load may fail, as it does for "099_casual", so Voice is reached with "?." and callers that
    /// care must check IsLoadSuccess themselves. The closing step lets one frame pass with
    /// rendering on before bounds are read.
    /// </summary>
    VaskDeformModel Load(string key = "001_casual")
    {
        var figure = Add();
        Run(figure.LoadModelFromLocalCache(key));
        figure.IsRender = true;
        figure.Voice?.SetLipSyncParam(true, 1, VaskDeformVoice.Mouth);
        Step();
        return figure;
    }

    /// <summary>
    /// Steps frames until the routine has ended, so what follows can rely on its result. A test
    /// that needs a load half done must start the routine itself instead.
    /// </summary>
    static void Run(IEnumerator steps)
    {
        var routine = VaskDeformUtil.Instance.StartRoutine(steps);
        StepUntil(() => routine.HasEnded);
    }

    /// <summary>
    /// Takes one sample after each frame. The spread runs the lazy Select here, so all frames have
    /// passed when the list is returned. Waiting for background work before each step keeps the
    /// samples independent of thread timing. The figure must be loaded, because Parameters is read
    /// without a null check.
    /// </summary>
    static List<float> Watch(VaskDeformModel figure, string parameter, int steps) => [.. Enumerable.Range(0, steps).Select(_ =>
    {
        Background.WaitForIdle(TimeSpan.FromSeconds(5));
        Step();
        return figure.Parameters![parameter];
    })];

    /// <summary>
    /// The renderer must still be on the figure. After Destroy the release test expects default
    /// bounds from it, not a missing component.
    /// </summary>
    static Box Shown(VaskDeformModel figure) => figure.Get<DeformRenderer>()!.Bounds;

    /// <summary>
    /// Each tuple is one row: the motion that was playing, and the transitions that may follow it.
    /// The same After may be given twice, which the test for doubled rows relies on.
    /// </summary>
    static VaskDeformMotionTransitionData Table(params (string After, TransitionData[] Then)[] rows) =>
        new("nod", new([.. rows.Select(row => new TransitionElementPair(row.After, new(row.Then)))]));

    /// <summary>
    /// Checks the costumes of the built table and "026_casual" besides. Each figure is destroyed
    /// before the next is loaded, so they don't pile up in the scene, and the key is part of the
    /// failure message because one test covers them all.
    /// </summary>
    [Fact]
    public void Every_costume_has_a_figure_that_stands_on_the_screens_edge_also_while_it_jumps()
    {
        master.UseBuiltTables();
        foreach (var key in master.GetMasterCostumeMap()!.entries!.Values.Select(costume => costume.assetBundleName!).Append("026_casual"))
        {
            var figure = Load(key);
            Assert.True(Shown(figure) is { Top: > 200 and < 385, Width: > 200 }, $"{key}: {Shown(figure)}");
            figure.Motion!.ChangeMotion("hop");
            // At 60 frames a second this is about 0.38 s into the hop. The bottom must still lie
            // below -375 then, or a gap would show under the jumping figure.
            Step(23);
            Assert.True(Shown(figure).Bottom < -375, key);
            figure.Object.DestroyNow();
        }
        Assert.Empty(Errors);
    }

    [Fact]
    public void Every_motion_ends_with_open_eyes_and_a_frame_allocates_nothing()
    {
        var figure = Load();
        figure.Expression!.ChangeMotion("smile");
        foreach (var name in figure.Motion!.GetMotionNameList())
        {
            figure.Motion.ChangeMotion(name);
            // The extra 0.1 s carries the figure past the motion's last frame, so isFinished can
            // be expected.
            Seconds(figure.Motion[name]!.Duration + 0.1);
            Assert.True(figure.Motion.currentMotion.isFinished, name);
            // A blink may be under way just now, so the highest value of 40 frames counts: one
            // frame with the eye fully open is enough, and a value above 1 fails as well.
            Assert.Equal(1, Watch(figure, EyeBlink.LeftEye, 40).Max());
        }
        figure.Motion.ChangeMotion("cheer");
        // Read after ChangeMotion, so that what starting a motion allocates doesn't count. Plain
        // steps are used instead of Watch, which would allocate its own list. The counter covers
        // this thread alone.
        var before = GC.GetAllocatedBytesForCurrentThread();
        Step(200);
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }

    /// <summary>
    /// Both models use the same character loader. The atlas is fetched before the first model goes,
    /// so that its first page can be checked afterwards: it must not be disposed while the second
    /// model still draws with it. The third load shows that the loader still serves newcomers.
    /// </summary>
    [Fact]
    public void Releasing_one_of_two_models_of_a_member_leaves_the_other_whole()
    {
        var (first, second) = (Load(), Load());
        var pictures = VaskDeformUtil.Instance.GetCharacterLoader("001_casual")!.LoadResource<SpriteAtlas>("layers")!;
        first.Destroy();
        first.UnloadAssetBundles();
        Step();

        Assert.Equal((false, default, false), (first.IsLoadSuccess, Shown(first), pictures.Pages[0].IsDisposed));
        Assert.Null(VaskDeformUtil.Instance.GetModelLoader(""));
        Assert.True(Shown(second).Height > 700);
        Assert.True(Load().IsLoadSuccess);
        Assert.Empty(Errors);
    }

    /// <summary>
    /// The load is started on the figure and not through Run, which would step it to its end. Two
    /// frames leave it midway. The 20 frames after Destroy give a stray callback time to show up,
    /// and calls must still be 0.
    /// </summary>
    [Fact]
    public void A_release_ends_a_load_that_is_under_way()
    {
        var (figure, calls) = (Add(), 0);
        var loading = figure.StartRoutine(figure.LoadModelFromLocalCache("002_casual", _ => calls++));
        Background.WaitForIdle(TimeSpan.FromSeconds(5));
        Step(2);
        figure.Destroy();
        Step(20);
        Assert.Equal((true, false, 0), (loading.HasEnded, figure.IsLoadSuccess, calls));
        Assert.Empty(Errors);
    }

    /// <summary>
    /// The four expected errors are the missing costume, the unknown motion, the unknown voice and
    /// the broken motion file. An unknown motion returns -1 and leaves "nod" playing.
    /// </summary>
    [Fact]
    public void What_is_missing_is_one_error_line_each_and_nobody_is_left_waiting()
    {
        Assert.False(Load("099_casual").IsLoadSuccess);
        Assert.Single(Errors);

        var (figure, ends) = (Load(), 0);
        figure.Motion!.ChangeMotion("nod");
        Assert.Equal((-1, "nod"), (figure.Motion.ChangeMotion("moonwalk"), figure.Motion.currentMotion.name));
        // The two callbacks add different amounts, so the sum tells which ones ran: 1 means the
        // last one, once; 10 would be the other, and 11 both.
        figure.Voice!.Play("silence", 1, () => ends += 10, _ => ends++);
        Assert.False(figure.Motion.LoadMotion("broken.motion", [1, 2, 3]));
        Seconds(4);
        Assert.Equal((1, 4), (ends, Errors.Count));
    }

    /// <summary>
    /// The second fade takes the place of the first before a frame has passed. With a duration of
    /// 0, FadeColor calls back within the call, while FadeOpacity does so only after stepping. Half
    /// a second outlasts the first fade's 0.1 s, so "replaced" would have turned up by then.
    /// </summary>
    [Fact]
    public void A_fade_waits_a_frame_and_one_that_is_replaced_never_calls_back()
    {
        var (figure, calls) = (Load(), new List<string>());
        figure.FadeOpacity(0, 0.1f, () => calls.Add("replaced"));
        figure.FadeOpacity(0, 0, () => calls.Add("faded"));
        figure.FadeColor(0.5f, 0.5f, 0.5f, 0, () => calls.Add("dimmed"));
        Assert.Equal(["dimmed"], calls);
        Seconds(0.5);
        Assert.Equal(["dimmed", "faded"], calls);
    }

    /// <summary>
    /// Loudness 0.04 leaves a level of 0.125 as it is. Loudness 0.2 lifts it to 0.648, about 0.6 of
    /// the way to 1, whereas silence takes 0.9 down by just half, to 0.45.
    /// </summary>
    [Theory]
    [InlineData(0, 0.03f, 0)]
    [InlineData(0.125f, 0.04f, 0.125f)]
    [InlineData(0.125f, 0.2f, 0.648f)]
    [InlineData(0.9f, 0, 0.45f)]
    [InlineData(0.95f, 0.25f, 0.975f)]
    public void The_mouth_opens_faster_than_it_closes(float before, float loudness, float next) =>
        Assert.Equal(next, VaskDeformVoice.NextLevel(before, loudness), 0.001f);

    /// <summary>
    /// The voice bundle has to be loaded before the motion names a cue of it. The 300 frames are 5
    /// s, longer than the line, so by the end the mouth is back at 0, lip sync is off and "nod" is
    /// the current motion.
    /// </summary>
    [Fact]
    public void Lips_follow_the_voice_or_the_hand_and_a_motion_can_wait_for_the_voice()
    {
        var figure = Load("026_casual");
        Run(SoundManager.Instance.LoadSoundBundleAsync(AssetBundleNames.GetSystemDeformVoiceBundleName(26)));
        figure.Motion!.ChangeMotion("nod", "voice_026_smile", 1);
        Assert.Equal("", figure.Motion.currentMotion.name);
        var mouth = Watch(figure, VaskDeformVoice.Mouth, 300);
        Assert.InRange(mouth.Max(), 0.7f, 1);
        Assert.Equal((0, "nod", VaskDeformVoice.LipSyncState.None),
            (mouth[^1], figure.Motion.currentMotion.name, figure.Voice!.CurrentLipSyncState));

        // By hand, one call must hold over several frames: 0.7 is read twice running, and after
        // ResetLip both samples are 0.
        figure.Voice.LipControlMode = VaskDeformVoice.LipMode.Manual;
        figure.Voice.MoveLipManual(0.7f);
        Assert.Equal([0.7f, 0.7f], Watch(figure, VaskDeformVoice.Mouth, 2));
        figure.Voice.ResetLip();
        Assert.Equal([0, 0], Watch(figure, VaskDeformVoice.Mouth, 2));
    }

    /// <summary>
    /// No ChangeMotion follows the attaching, yet the chain has reached "hop" after 1.5 s: "Hi"
    /// differs from "hi" in case and doesn't lead to "wave", and of the two ExitTime entries the
    /// later is taken. The doubled "nod" row and the missing voice give one error each.
    /// </summary>
    [Fact]
    public void A_table_chains_motions_takes_a_transition_once_and_keeps_the_first_of_two_rows()
    {
        var motions = Load().Motion!;
        var table = Table(
            ("nod", [new(TransitionType.ExitTime, "bow"), new(TransitionType.ExitTime, "hop"),
                new(TransitionType.StringValue, "wave", stringValue: "hi")]),
            ("nod", []),
            ("hop", [new(TransitionType.ExitTime, "bow", voiceName: "unheard")]));
        Assert.True(motions.AttachTransitionData(table));
        motions.SetTransitionString("Hi");
        Seconds(1.5);
        Assert.Equal("hop", motions.currentMotion.name);
        Seconds(3);
        Assert.Collection(Errors, error => Assert.Contains("second row", error), error => Assert.Contains("unheard", error));

        // Combining adds a row and keeps those already attached: "hi" now leads from "nod" to
        // "wave" by the old table, and the new row leads on to "sigh".
        motions.CombineTransitionData(Table(("wave", [new(TransitionType.ExitTime, "sigh")])));
        motions.ChangeMotion("nod");
        motions.SetTransitionString("hi");
        Seconds(2.5);
        Assert.Equal("sigh", motions.currentMotion.name);
    }

    [Fact]
    public void A_model_can_be_built_at_once_from_files_and_sits_where_its_anchors_say()
    {
        // The atlas scale of 0.01 matches the sizes: 1200 by 1600 becomes a picture of 12 by 16,
        // whose 768 bytes are 12 * 16 * 4.
        var rig = new DeformRig(new(1200, 1600), [], [new(-1, [])], [], [new("all", 0, "all", 0)]);
        var figure = Add(new VaskDeformModel
        {
            horizonal = VaskDeformModel.SideHorizonal.Left,
            modelFile = new("model", rig.ToBytes()),
            textures = [new("all", new Atlas(0.01f, [new Picture(12, 16, new byte[768])], [new("all", 0, 0, 0, 12, 16)]))],
            motionFiles = [new("folder/idle.motion.bytes", new DeformMotion(1, []).ToBytes()),
                new("idle.motion", new DeformMotion(2, []).ToBytes())],
        });
        // Builds the model within the call, without a routine, so the file fields must have been
        // set before.
        figure.LoadModelForDebugMode();
        figure.IsRender = true;
        Step();
        // Both file names come down to "idle", with or without folder and ".bytes". The later file
        // wins, hence a single name and a duration of 2.
        Assert.Equal(("idle", 2), (figure.Motion!.GetMotionNameList().Single(), figure.Motion["idle"]!.Duration));
        // The size keeps the rig's shape, 703 being three quarters of about 937.5. Taking 0.3 off
        // the height keeps it away from a half, where rounding could go either way.
        Assert.Equal([-375, 703, 937],
            ((float[])[Shown(figure).Center.X, Shown(figure).Width, Shown(figure).Height - 0.3f]).Select(size => MathF.Round(size)));
    }

    /// <summary>
    /// LastResult is shared by the loads, so each callback must read it at once; after both have
    /// ended it could tell of only one of them. The first load is left running while Run steps the
    /// second.
    /// </summary>
    [Fact]
    public void Loads_that_run_together_each_find_their_own_result()
    {
        var (cache, results) = (VaskDeformUtil.Instance, new Dictionary<string, VaskDeformUtil.LoadResultState>());
        cache.StartRoutine(cache.LoadCharacterBundleAsync("099", () => results["missing"] = cache.LastResult.resultState));
        Run(cache.LoadBaseBundles(() => results["base"] = cache.LastResult.resultState));
        Step(5);
        Assert.Equal((VaskDeformUtil.LoadResultState.Error, VaskDeformUtil.LoadResultState.Success),
            (results["missing"], results["base"]));
        // The base bundles are loaded by now, so the routine ends as it is started, without a
        // frame.
        Assert.True(cache.StartRoutine(cache.LoadBaseBundles()).HasEnded);

        cache.DestroyCharacterLoaderAll();
        Assert.Equal((false, false), (cache.checkCache("deform/model"), AssetLoaderManager.Instance.Exists("deform/model")));
    }
}
