/*
 * Feeds a small text-defined figure to the skeleton code and checks parse faults, the easing
 * between animations, events, tracks, skins, arms and texture lifetime. Most tests get a running
 * figure from Figure, which parses Text, ties the shared atlas to it and steps one frame, so a
 * pose and a state exist before the first assertion. They then drive its state or the scene and
 * read bone places or recorded events. The numbers asserted are worked out from Text, so a changed
 * bone or key there changes the expectations in several tests.
 */
using System.Numerics;
using Lanelight.Engine.Formats;

namespace Lanelight.Engine.Tests;

public sealed class SkeletonTests : EngineTest
{
    /// <summary>
    /// Times inside an animation are percentages of its length: the event at 50 in a one-second
    /// cycle falls at 0.5 s. Values such as body x -40 are added to the bone's rest place, so y 20
    /// on body means a height of 120.
    /// </summary>
    const string Text = """
        size 100 200
        bone root - 0 0
        bone body root 0 100
        bone reach body 0 100
        bone handle root 30 70
        arm hand body 0 50 reach 1.2
        slot eyes body shows open closed
        skin holding
          hand holds handle
        animation left 1 cycle
          body x -40
        animation right 1 cycle mix .5
          body x 40
          event 50 Half way
        animation away 1
          seen from back
          body x 10
        animation up 1
          body y linear 0 20
          with holding
          body y 5
        animation far 1
          reach x 500
        """;

    /// <summary>
    /// The 64 bytes are 4 by 4 pixels at 4 bytes each. The sprite is named after the slot and one
    /// of the looks it shows, joined by an underscore.
    /// </summary>
    readonly SkeletonAtlas atlas = new(
        new Atlas(1, [new Picture(4, 4, new byte[64])], [new AtlasSprite("eyes_open", 0, 0, 0, 4, 4)]),
        new Dictionary<string, Vector2>(), skin: "");

    /// <summary>
    /// The faulty text is parsed as a second source after the valid one, so it may refer to root
    /// and body and collide with names declared there. Lines are counted from 1 within that second
    /// source and blank ones count too, which is why the case with an empty line expects 3. In a
    /// cycle, 0 and 100 are the same moment, so two keys there contradict each other.
    /// </summary>
    [Theory]
    [InlineData("bone leg hip 0 0", 1, "no bone 'hip'")]
    [InlineData("bone root - 0 0", 1, "already")]
    [InlineData("bone leg root 0", 1, "too early")]
    [InlineData("arm paw body 0 120 reach 1", 1, "below")]
    [InlineData("animation nod 0", 1, "more than 0")]
    [InlineData("animation left 1", 1, "already")]
    [InlineData("animation nod 1\n  body y 50:1 20:2", 2, "later")]
    [InlineData("animation nod 1 cycle\n  body y 0:1 100:2", 2, "same moment")]
    [InlineData("animation nod 1\n\n  body at 4", 3, "no pair")]
    [InlineData("animation nod 1\n  body y NaN", 2, "no number")]
    [InlineData("animation nod 1\n  body y", 2, "too early")]
    [InlineData("animation nod 1\n  eyes shows shut", 2, "'shut'")]
    [InlineData("animation nod 1\n  use nod", 2, "no other pose")]
    [InlineData("animation nod 1\n  with drums", 2, "no skin")]
    [InlineData("animation nod 1\n  with", 2, "too early")]
    [InlineData("animation nod 1 mix -1", 1, "shorter than 0")]
    [InlineData("hair tail body 0 0 10 20 12 30", 1, "faster than")]
    public void A_mistake_is_reported_with_its_file_and_line(string text, int line, string what)
    {
        var fault = Assert.Throws<SkeletonException>(() => SkeletonFile.Parse([("bones.txt", Text), ("more.txt", text)]));

        Assert.Equal(("more.txt", line), (fault.File, fault.Line));
        Assert.Contains(what, fault.What);
    }

    /// <summary>
    /// The second change comes after 12 steps, well inside the half second (30 steps) that right
    /// takes to mix in, so easing has to begin from a half-way place. The last run of 40 steps is
    /// long enough to finish it.
    /// </summary>
    [Fact]
    public void A_change_eases_from_wherever_the_figure_is_but_turning_round_is_immediate()
    {
        var figure = Figure("left");
        List<float> places = [];
        foreach (var (name, steps) in new[] { ("right", 12), ("left", 5), ("right", 40) })
        {
            figure.State!.SetAnimation(0, name, loop: true);
            for (var i = 0; i < steps; i++)
            {
                Step();
                places.Add(figure.Skeleton!.PlaceOf("body").X);
            }
        }
        // The first place after the change is still -40, because mixing starts at the present pose
        // rather than at the target.
        Assert.Equal((-40, 40), (places[0], places[^1]));
        // Without easing one pair would differ by up to 80; spread over 30 steps the average is
        // below 3, which leaves room for a curve that is steeper in the middle.
        Assert.All(places.Zip(places.Skip(1)), pair => Assert.InRange(pair.Second - pair.First, -5, 5));

        // The figure faces the other way in this animation, so blending is skipped and x is 10
        // after a single step.
        figure.State!.SetAnimation(0, "away", loop: false);
        Step();
        Assert.Equal((10, true), (figure.Skeleton!.PlaceOf("body").X, figure.Skeleton.IsSeenFromBehind));
    }

    [Fact]
    public void Events_and_ends_are_told_once_in_each_cycle_however_long_the_step()
    {
        var state = Figure("right").State!;
        List<string> heard = [];
        state.Event += passed => heard.Add($"{passed.Name} {passed.Text}");
        state.Complete += entry => heard.Add(entry.Animation.Name);
        // One call spans two cycles: events at 0.5 and 1.5 s, ends at 1 and 2 s. The one frame
        // already run by Figure adds too little to reach the event at 2.5 s.
        state.Update(2.2f);
        Assert.Equal(["Half way", "right", "Half way", "right"], heard);

        heard.Clear();
        // Changing the animation from inside an event must drop what is left of the old one. Five
        // seconds of right would otherwise report more events and ends, and up, which doesn't
        // loop, may report its end just once in three updates.
        state.Event += _ => state.SetAnimation(0, "up", loop: false);
        for (var i = 0; i < 3; i++)
            state.Update(5);
        Assert.Equal(["Half way", "up"], heard);
    }

    [Fact]
    public void A_higher_track_overrides_only_what_it_names_and_a_skin_chooses_its_lines()
    {
        var figure = Figure("left");
        // A time that is not a number must not spoil the pose: the track runs as if from 0, and
        // after 30 steps y has gone half of the way to 20, giving 100 + 10.
        figure.State!.SetAnimation(4, "up", loop: false).TrackTime = float.NaN;
        Step(30);
        Assert.Equal(110, figure.Skeleton!.PlaceOf("body").Y, 0.01f);

        figure.Skeleton.SetSkin("holding");
        figure.Skeleton.FlipX = true;
        Step();
        // Track 4 names just y, so x still comes from left on track 0, mirrored from -40 to 40.
        // With the skin on, its own y line of 5 replaces the moving one, hence 105.
        Assert.Equal(new Vector2(40, 105), figure.Skeleton.PlaceOf("body"));
    }

    [Fact]
    public void A_hand_stays_on_what_it_holds_and_an_arm_stretches_only_so_far()
    {
        var (holding, reaching) = (Figure("right", "holding"), Figure("far"));

        // Body has moved to x 40, but handle hangs from root and stays at (30, 70); the hand must
        // follow handle and not body.
        Assert.Equal(0, Vector2.Distance(new Vector2(30, 70), holding.Skeleton!.PlaceOf("hand")), 0.01f);
        // The target is 500 away, so the hand stops at the arm's length of 50 times 1.2, which is
        // 60 to the side of body.
        Assert.Equal(0, Vector2.Distance(new Vector2(60, 100), reaching.Skeleton!.PlaceOf("hand")), 0.01f);
    }

    [Fact]
    public void Textures_go_with_the_last_figure_that_shows_them()
    {
        var first = Figure("left");
        var second = first.Object.Copy();
        Root.AddChild(second);
        var renderer = new Renderer(new NoGraphics());
        // Drawing comes before the atlas is asked about its textures, with both figures in the
        // scene as users of it.
        renderer.Draw(1);
        Assert.NotSame(first.Skeleton, second.Get<SkeletonAnimation>()!.Skeleton);

        first.Object.Destroy();
        Step();
        // Disposing while the second figure still uses the atlas must not take its textures away;
        // they go once that figure has been destroyed and a frame has passed.
        atlas.Dispose();
        Assert.True(atlas.HoldsTextures);

        second.Destroy();
        Step();
        Assert.False(atlas.HoldsTextures);
    }

    /// <summary>
    /// Sharing goes by the text and not by the name, so the two different names must still yield
    /// one instance.
    /// </summary>
    [Fact]
    public void TwoBundlesWithTheSameTextShareItsFile() =>
        Assert.Same(SkeletonFile.Parse("one.txt", Text), SkeletonFile.Parse("another.txt", $"{Text}"));

    /// <summary>
    /// The skin and the starting animation are set before the object joins the scene, since it
    /// begins with them. The step then lets the figure build its Skeleton and State, which callers
    /// use without a null check.
    /// </summary>
    SkeletonAnimation Figure(string animation, string skin = "")
    {
        var asset = new SkeletonDataAsset(SkeletonFile.Parse("bones.txt", Text));
        asset.Atlases[0] = atlas;
        var figure = new SkeletonAnimation { SkeletonDataAsset = asset, StartingAnimation = animation, StartingLoop = true };
        figure.InitialSkinName = skin;
        Root.AddChild(new SceneObject("Figure", new SkeletonRenderer(), figure) { Layer = RenderLayer.UI });
        Step();
        return figure;
    }

    sealed class NoGraphics : IGraphics
    {
        /// <summary>
        /// Hands out the same non-zero handle for every texture, so a test can tell that textures
        /// are held but not which one is which.
        /// </summary>
        public nint CreateTexture(int width, int height, bool asTarget) => 1;

        public void Upload(nint texture, PixelBox area, ReadOnlySpan<byte> pixels) { }

        public void DestroyTexture(nint texture) { }

        public void SetTarget(Texture? target) { }

        public void Clear(Color color) { }

        public void Draw(Texture texture, ReadOnlySpan<Vertex> vertices, ReadOnlySpan<int> indices, Blend blend, PixelBox? clip) { }

        public Picture ReadView() => throw new NotSupportedException();

        public void Present() { }
    }
}
