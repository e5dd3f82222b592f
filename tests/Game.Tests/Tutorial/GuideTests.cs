/*
 * Checks the tutorial's pointing arrow with its darkened surroundings and hole, and the window
 * that turns through slides. Most highlight tests place a button at (300, -200), call Point to
 * have the manager show the arrow there, step frames and compare positions. The manager keeps one
 * highlight and hands it out again, so several tests look at what a second call resets. The slide
 * tests press the window's buttons directly and read its state as one short text from Shown.
 */
using System.Numerics;
using Lanelight.Content;
using Lanelight.Engine;
using Lanelight.Frame;
using Lanelight.Game.Tests.Frame;
using Lanelight.Tutorial;
using static Lanelight.Frame.Templates;

namespace Lanelight.Game.Tests.Tutorial;

/// <summary>The highlight and the slide window.</summary>
public sealed class GuideTests : FrameTest
{
    readonly TutorialManager manager = new();
    readonly VaskUIButton button = Button("Target", Look.Primary, "Live").At(300, -200);
    int clicks;

    public GuideTests()
    {
        Scene.Add(new SceneObject("Tutorial", manager));
        Open();
        Screens.GetLayerObject(DisplayLayerType.Layer_UI)!.AddChild(button.Calls(() => clicks++));
    }

    /// <summary>
    /// Angles run clockwise from the top: 0 is above, 90 to the right, 180 below. For angle 0 the
    /// arrow rests 100 above the button, at (300, -100).
    /// </summary>
    [Theory]
    [InlineData(0, 0, 1)]
    [InlineData(90, 1, 0)]
    [InlineData(180, 0, -1)]
    public void The_arrow_bounces_on_its_side_of_the_target_also_when_it_is_used_again(float angle, float x, float y)
    {
        var first = Point(0, 45);
        // Leaves the first arrow in the middle of its movement, so the second call has to begin it
        // anew for the other direction.
        Seconds(0.45);
        var highlight = Point(0, angle);
        var direction = new Vector3(x, y, 0);
        Assert.Same(first, highlight);
        AssertNear(button.Object.Position + direction * 100, highlight.arrowObject.Position);
        Assert.False(highlight.grayoutObject.Object.Active);

        Seconds(0.7);
        // ToList makes the 120 steps happen here. The extremes along the direction must then be 25
        // outwards and 25 back.
        var offsets = Enumerable.Range(0, 120).Select(_ =>
        {
            Step();
            return highlight.animArrowObject.Object.Position;
        }).ToList();
        AssertNear(direction * 25, offsets.MaxBy(offset => Vector3.Dot(offset, direction)));
        AssertNear(direction * -25, offsets.MinBy(offset => Vector3.Dot(offset, direction)));
    }

    [Fact]
    public void A_touch_reaches_the_real_button_through_hole_and_copy_until_a_guide_text_takes_it()
    {
        var highlight = Point(200, 0);
        highlight.HighLightObject(button);
        // The second call for the same button must not add a second copy, which Assert.Single
        // would reject.
        highlight.HighLightObject(button);
        var copy = Assert.Single(highlight.Object.Children, child => child.Name == "Target");
        AssertNear(button.Object.Position, copy.Position);
        Assert.Equal(100, copy.GetBelow<Label>()!.Depth);
        // The copy lies at the same place, yet the button itself is still what a touch there
        // finds.
        Assert.Same(button.Object, Scene.ObjectAt(button));

        var answers = 0;
        // From here the text takes the tap: answers rises to one and the button's own counter
        // stays at zero.
        highlight.SetTextWindow("tutorial_slideWindow_liveButton", default, () => answers++);
        Tap(button);
        Assert.Equal((0, 1), (clicks, answers));

        // Pointing anew also removes the copy left from the last use.
        Point(0, 0);
        Assert.False(copy.Exists());
        Assert.Same(button.Object, Scene.ObjectAt(button));
    }

    [Fact]
    public void Arrow_hole_and_copy_go_along_with_a_button_at_the_edge_of_a_window_that_changes_its_shape()
    {
        Screens.GetLayerObject(DisplayLayerType.Layer_UI)!.AddChild(Group("Corner", button).KeepsBottom());
        var highlight = Point(200, 0);
        highlight.HighLightObject(button);
        Display.Resize(1334, 1000);
        Step();
        // The group keeps to the bottom edge, so the taller display carries the button from -200
        // down to -325. Copy, hole and arrow must follow in the same step, the arrow still 100
        // above.
        var place = new Vector3(300, -325, 0);
        AssertNear(place, highlight.Object.Child("Target")!.Position);
        AssertNear(place, highlight.maskObject.Object.Position);
        AssertNear(place + new Vector3(0, 100, 0), highlight.arrowObject.Position);
        Assert.Equal(-325, highlight.grayoutObject.HoleCenter.Y, 0.1f);
    }

    [Fact]
    public void An_arrow_that_went_with_its_parent_is_made_anew()
    {
        // With the button as parent the arrow is destroyed along with it, so the manager must
        // notice that its kept highlight is gone before handing it out again.
        manager.ShowUIHighlightArrow(default, button, 0, 0, 0, 80);
        button.Object.Destroy();
        Step();
        Assert.True(manager.ShowUIHighlightArrow(default, null, 0, 0, 0, 80).Exists());
    }

    [Fact]
    public void A_following_highlight_shrinks_with_the_map_and_goes_with_its_target()
    {
        var map = Camera.Of(MenuFrame.Back)!;
        var hud = Scene.Add(new SceneObject("Map")).Put(new TutorialHighlightHUD());
        hud.Setup(button, map, Camera.Of(RenderLayer.UI)!, 850, 450, 210);
        // Doubling the camera's size halves everything on screen: (300, -200) becomes (150, -100),
        // the distance 210 becomes 105 and the hole of 850 by 450 becomes 425 by 225.
        map.Size = 2;
        Step();
        var highlight = Scene.Find<TutorialHighlight>()!;
        AssertNear(new(150, -100 + 105, 0), highlight.arrowObject.Position);
        AssertNear(new(150, -100, 0), new(highlight.grayoutObject.HoleCenter, 0));
        Assert.Equal(new(425, 225), highlight.grayoutObject.HoleSize);

        button.Object.Destroy();
        Step(2);
        Assert.False(highlight.Exists() || hud.Exists());
    }

    [Fact]
    public void Slides_turn_one_at_a_time_and_close_once_from_the_last()
    {
        var finished = 0;
        var window = TutorialUtility.ShowSlides("tutorial_slideTitle_e", () => finished++, "tutorial_E1", "tutorial_E2", "tutorial_E3");
        Assert.Equal("1/3 Next", Shown(window));
        // There is nothing before the first page, so this does nothing. Of the two calls that
        // follow only the first counts, as the page is still turning at the second.
        window.OnClickPrev();
        window.OnClickNext();
        window.OnClickNext();
        Assert.Equal("2/3 Prev Next", Shown(window));
        Seconds(0.3);
        window.OnClickNext();
        // Comes while the third page is still sliding in, so it must neither close the window nor
        // call back.
        window.OnClickCloseButton();
        Seconds(0.3);
        window.OnClickNext();
        Assert.Equal(("3/3 Prev Close", 0), (Shown(window), finished));
        // Pages are numbered from zero, so page2 is the third, and it must have come to rest in
        // the middle.
        Assert.Equal(0, Find("page2").WorldPosition.X, 0.001);

        window.OnClickCloseButton();
        window.OnClickCloseButton();
        Seconds(0.3);
        Assert.Equal((1, false), (finished, window.Exists()));
    }

    /// <summary>
    /// Until the asset is there the window reads 1/0 and offers Next. If it can't be loaded, Close
    /// takes that place, so the player isn't held in a window without pages.
    /// </summary>
    [Theory]
    [InlineData("RuleSlideBuildData", "1/3 Next")]
    [InlineData("Missing", "1/0 Close")]
    public void Build_data_brings_the_pages_or_else_a_way_out(string asset, string shown)
    {
        var window = TutorialUtility.CreateSlideWindow("", null);
        window.CreatePageFromBuildData("event/snowed_in/slide", asset);
        Assert.Equal("1/0 Next", Shown(window));
        StepUntil(() => SpotAssetManager.Instance.IsIdle);
        Assert.Equal(shown, Shown(window));
    }

    [Fact]
    public void A_page_that_cannot_be_had_still_counts()
    {
        var window = TutorialUtility.ShowSlides("tutorial_slideTitle_a", null, "missing", "tutorial_A1");
        StepUntil(() => SpotAssetManager.Instance.IsIdle);
        Seconds(0.2);
        Assert.Equal("1/2 Next", Shown(window));
        Assert.Equal(TextureLoader.StandIn, Find("page0").Get<Image>()!.Texture);
        Assert.NotEqual(TextureLoader.StandIn, Find("page1").Get<Image>()!.Texture);
    }

    /// <summary>
    /// Uses one number for both sides of the hole; with 0 the darkening stays off.
    /// </summary>
    TutorialHighlight Point(int mask, float angle) =>
        manager.ShowUIHighlightArrow(button.Object.WorldPosition, null, mask, mask, angle, 100);

    /// <summary>
    /// Joins the page label with the names of the active buttons, in the order Prev, Next, Close,
    /// for example "2/3 Prev Next".
    /// </summary>
    static string Shown(TutorialSlideWindow window) => string.Join(' ', new[] { window.buttonPrev, window.buttonNext, window.buttonClose }
        .Where(shown => shown.Object.Active).Select(shown => shown.Object.Name).Prepend(window.pageNumberLabel.Text));

    /// <summary>
    /// Allows half a unit, because a movement sampled once a frame need not hit its extreme
    /// exactly.
    /// </summary>
    static void AssertNear(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 0.5f, $"{actual} is not {expected}");
}
