/*
 * Tests the skeletal character models and the small stage figures: building, copying, overlapping
 * loads, animation callbacks, and poses measured on the skeleton. Loaded fetches a character's
 * data, Built makes a model of it in the scene, and Stage sets up an SDFigure. The class steps the
 * program itself, and between constructor and Dispose it gathers logged errors in a list that the
 * tests compare.
 */
using System.Numerics;
using Lanelight.Content;
using Lanelight.Engine;

namespace Lanelight.Game.Tests.Content;

public sealed class SmallFigureTests : IDisposable
{
    readonly List<string> errors = [];

    public SmallFigureTests()
    {
        App.Begin();
        Log.Written += Remember;
    }

    /// <summary>
    /// Log.Written outlives this object. Without unsubscribing, each finished test would go on
    /// receiving the errors of later ones.
    /// </summary>
    public void Dispose()
    {
        Log.Written -= Remember;
        App.Begin();
    }

    /// <summary>
    /// The values are set on a bare template, and the build has to pick them up: order 5 + 3 = 8,
    /// and the two colours multiplied to (1, 0, 0, 0.5). The group order of 100 must leave the
    /// renderer's own order at 8.
    /// </summary>
    [Fact]
    public void What_is_set_before_a_model_is_built_shows_afterwards()
    {
        var model = VaskSkeletalModelCharacter.Template();
        (model.BaseColor, model.MultiplicationColor) = (new Color(1, 1, 1, 0.5f), new Color(1, 0, 0));
        (model.SortingOrder, model.OrderInLayerOffset, model.SortingLayerName) = (5, 3, "MapUpper");
        model.BuildFromCharacterCacheData(Loaded(7), new Vector2(0.5f), isCacheJson: false);
        model.SetOrderInLayerOfGroup(100);

        var renderer = model.Get<SkeletonRenderer>()!;
        Assert.Equal((8, "MapUpper", new Color(1, 0, 0, 0.5f)), (renderer.Order, renderer.SortingLayer.Name, model.Skeleton!.Color));
        Assert.Equal((new Vector2(400, 500), new Vector2(0.5f)), (model.PixcelSize, model.Object.Scale));
        // 200 is half of the 400 shown at scale 0.5, so X goes down to 0.25 while Y stays.
        model.Width = 200;
        Assert.Equal(new Vector2(0.25f, 0.5f), model.Object.Scale);
    }

    /// <summary>
    /// With duplicateModel the util parks a copy, and the first model stays in use. The bundles are
    /// destroyed after dressing, so the heights also show that finished models don't depend on
    /// them.
    /// </summary>
    [Fact]
    public void Copies_of_the_parked_model_become_other_people_and_leave_earlier_ones_as_they_are()
    {
        var (first, util) = (Built(0), VaskSkeletalUtil.Instance);
        util.AddCacheModel("BaseModel", first, duplicateModel: true);
        var (shortOne, tallOne) = (Dressed(25), Dressed(20));
        util.DestroyCharacterBundleAll();
        Step(2);

        Assert.True(Height(shortOne) < Height(first) && Height(first) < Height(tallOne));
        Assert.Null(util.GetCharacterLoader("00025"));
        var parked = util.GetCacheModel("BaseModel")!;
        // Without duplicateModel the given model itself is parked: it becomes inactive, and the
        // one parked before is gone after a frame.
        util.AddCacheModel("BaseModel", tallOne, duplicateModel: false);
        Step();
        Assert.Equal((false, false), (parked.Exists(), tallOne.Object.Active));
        Assert.Empty(errors);

        // A copy of the parked model is switched on here before it is dressed. Only this copy gets
        // the new character data, so one parked model can serve several characters.
        VaskSkeletalModelCharacter Dressed(uint id)
        {
            var copy = Scene.Add(util.GetCacheModel("BaseModel")!.Copy()).Get<VaskSkeletalModelCharacter>()!;
            copy.Object.Active = true;
            copy.BuildTextureCharacterCacheData(Loaded(id), VaskSkeletalModel.SCALE_RATIO);
            return copy;
        }
        static float Height(VaskSkeletalModel model) => model.Skeleton!.PlaceOf("head").Y;
    }

    /// <summary>
    /// The callback for "Fly" comes first and gets null, so whoever waits for it is released.
    /// "Walk" plays on and reports two rounds. With the time scale at 0 another 90 frames must add
    /// nothing.
    /// </summary>
    [Fact]
    public void An_unknown_animation_is_one_error_and_leaves_nobody_waiting()
    {
        var model = Built(1);
        List<string?> heard = [];
        model.ChangeAnimation("Walk", loop: true, entry => heard.Add(entry!.Animation.Name));

        Assert.Null(model.ChangeAnimation("Fly", loop: false, entry => heard.Add(entry?.Animation.Name)));
        Step(90);
        model.AnimationTimeScale = 0;
        Step(90);

        Assert.Equal([null, "Walk", "Walk"], heard);
        Assert.Equal(["Animation not found: Fly"], errors);
    }

    [Fact]
    public void Loads_that_overlap_each_get_their_own_result()
    {
        List<uint> built = [];
        // ToList starts the three loads before the first frame, so that they overlap. Left lazy,
        // each pass of the loop below would start them anew.
        var loads = new uint[] { 3, 99, 26 }.Select(id =>
        {
            var model = Scene.Add(VaskSkeletalModelCharacter.Template()).Get<VaskSkeletalModelCharacter>()!;
            return model.StartRoutine(model.LoadModelFromLocalChache(id, _ => built.Add(id)));
        }).ToList();
        for (var i = 0; i < 100 && loads.Exists(load => !load.HasEnded); i++)
        {
            Background.WaitForIdle(TimeSpan.FromSeconds(10));
            Step();
        }

        // The order in which loads finish isn't fixed, so the ids are sorted first. 99 has no
        // data: its callback stays out, and the error names it with five digits.
        Assert.Equal([3u, 26u], built.Order());
        Assert.Contains("[Character]loader is null:00099", errors);
    }

    /// <summary>
    /// The bundle itself loads, but the resource step fails. Asking again must fail again with a
    /// second error, not pass as already done.
    /// </summary>
    [Fact]
    public void A_bundle_without_build_data_fails_every_time()
    {
        var assets = new CharacterCacheData();
        assets.Init("model");

        Assert.Equal([true, false, false], new[] { assets.LoadBundle(), assets.LoadResource(), assets.LoadResource() });
        Assert.Equal(["[Character]buildData is null:model", "[Character]buildData is null:model"], errors);
    }

    /// <summary>
    /// The animation walks on the spot, so the way covered so far is added to the foot's place to
    /// see it against the ground. A foot counts as standing if it moves less than 0.1 between two
    /// frames. With 60 steps there are 61 places and 60 distances, of which at least 27 must be
    /// that small.
    /// </summary>
    [Theory]
    [InlineData("Walk", 25)]
    [InlineData("Walk", 20)]
    [InlineData("Backwalk", 25)]
    [InlineData("Backwalk", 20)]
    public void Each_foot_stands_still_on_the_ground_for_nearly_half_of_a_walk(string name, uint member)
    {
        var model = Built(member);
        var walk = model.ChangeAnimation(name, loop: true)!.Animation;
        var (steps, travel) = ((int)(walk.Duration / Time.Delta), walk.Travel / walk.Duration * Time.Delta);
        foreach (var foot in new[] { "foot_l", "foot_r" })
        {
            // The Select steps the program, so ToList is needed: the Zip below reads the places
            // twice and would otherwise step through further frames.
            var places = Enumerable.Range(0, steps + 1).Select(i =>
            {
                Step();
                return model.Skeleton!.PlaceOf(foot) + travel * i;
            }).ToList();
            Assert.InRange(places.Zip(places.Skip(1), Vector2.Distance).Count(moved => moved < 0.1f), steps * 0.44, steps);
        }
    }

    [Fact]
    public void Everybody_keeps_their_hands_on_the_instrument_while_playing()
    {
        // Looked up by the atlas's skin, so a skin without an entry ends the test with an
        // exception.
        var holds = new Dictionary<string, (string Hand, string Grip)[]>
        {
            ["vocals"] = [("hand_r", "mic")],
            ["guitar"] = [("hand_l", "strum"), ("hand_r", "fret")],
            ["bass"] = [("hand_l", "strum"), ("hand_r", "fret")],
            ["keys"] = [("hand_l", "kit_l"), ("hand_r", "kit_r")],
            ["drums"] = [("hand_l", "kit_l"), ("hand_r", "kit_r")],
        };
        // The member number is filled up to three digits, so member 7 gives "sd007002".
        var everybody = Enumerable.Range(1, 25).Select(member => Stage(AssetLoaderManager.Instance
            .CreateAssetLoader($"characters/livesd/sd{member:D3}002").LoadResource<SkeletonAtlas>(SDFigure.AssetName))).ToList();
        for (var step = 0; step < 240; step++)
        {
            // Everybody gets the same time before the one step that they share, so the poses
            // measured below belong to the same moment. The time runs from 0 to 239 / 30, about
            // 7.97.
            everybody.ForEach(figure => figure.KeepTime(step / 30.0, 0.5f));
            Step();
            foreach (var figure in everybody)
                foreach (var (hand, grip) in holds[figure.Atlas!.Skin])
                    Assert.InRange(Vector2.Distance(figure.Skeleton.PlaceOf(hand), figure.Skeleton.PlaceOf(grip)), 0, 2);
        }
    }

    /// <summary>
    /// The events stand in the order in which they must come, and joining what was heard also
    /// catches one that comes twice. The row without events expects one error, and there too
    /// NormalizedTime must reach 1.
    /// </summary>
    [Theory]
    [InlineData("chara_flickNote", "OnNoteEffectAnimEnd")]
    [InlineData("chara_longnote_after", "OnNoteEffectAnimEnd")]
    [InlineData("chara_note_spin", "OnNoteEffectAnimEnd")]
    [InlineData("chara_noteSyncJump", "OnNoteEffectAnimEnd")]
    [InlineData("chara_longNoteStart", "PlayEffectTouchingLongNote")]
    [InlineData("chara_TrainingJump", "changeSpriteTrainingAppeal")]
    [InlineData("chara_appealJump", "OnStartJumpAppeal OnSpriteChangeJumpAppeal OnFinishJumpAppeal")]
    [InlineData("chara_loginJump", "OnStartJumpAppeal OnSpriteChangeJumpAppeal OnLoginJumpKick OnFinishJumpAppeal")]
    [InlineData("chara_fly", "")]
    public void A_motion_calls_what_its_screen_waits_for_also_without_an_atlas(string motion, string events)
    {
        var (figure, heard) = (Stage(null), new List<string>());
        foreach (var name in events.Split(' '))
            figure.On(name, () => heard.Add(name));

        figure.Play(motion);
        Step(70);

        Assert.Equal((events, 1), (string.Join(' ', heard), figure.NormalizedTime));
        Assert.Equal(events.Length == 0 ? 1 : 0, errors.Count);
    }

    static SDFigure Stage(SkeletonAtlas? atlas) =>
        Scene.Add(new SceneObject("Figure")).Put(new SDFigure { Atlas = atlas, HoldsInstrument = true });

    /// <summary>
    /// The bundle has to be loaded before its resource; "&amp;&amp;" keeps that order and stops at
    /// the first failure.
    /// </summary>
    static CharacterCacheData Loaded(uint id)
    {
        var assets = new CharacterCacheData();
        assets.Init(id);
        Assert.True(assets.LoadBundle() && assets.LoadResource());
        return assets;
    }

    static VaskSkeletalModelCharacter Built(uint id)
    {
        var model = Scene.Add(VaskSkeletalModelCharacter.Template()).Get<VaskSkeletalModelCharacter>()!;
        model.BuildFromCharacterCacheData(Loaded(id), VaskSkeletalModel.SCALE_RATIO, isCacheJson: true);
        return model;
    }

    static void Step(int steps = 1)
    {
        for (var i = 0; i < steps; i++)
            App.Step();
    }

    /// <summary>
    /// The lock keeps the list whole when several threads log at once.
    /// </summary>
    void Remember(LogEntry entry)
    {
        if (entry.Level == LogLevel.Error)
            lock (errors)
                errors.Add(entry.Text);
    }
}
