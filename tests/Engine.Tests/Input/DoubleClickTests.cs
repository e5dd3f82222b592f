/*
 * Checks which clicks count when the thing under the finger changes between them. The constructor
 * lays two clickable boxes of one size over each other; the one added later, first, gets the
 * clicks until it is switched off. Clicks that were let through gather by name in clicked. Click
 * itself takes two steps, so with Step(n) in between, two clicks lie n + 2 steps apart.
 */
namespace Lanelight.Engine.Tests;

public class DoubleClickTests : EngineTest
{
    readonly List<string> clicked = [];
    readonly SceneObject first;

    public DoubleClickTests()
    {
        _ = Add("next");
        first = Add("first");
    }

    /// <summary>
    /// From click to click it is 17, 28 or 34 steps, so the hold on the uncovered box must end
    /// between the last two.
    /// </summary>
    [Theory]
    [InlineData(15, 3, "first")]
    [InlineData(26, 3, "first")]
    [InlineData(32, 3, "first next")]
    // Somewhere else a click is meant for what is there.
    [InlineData(15, 60, "first next")]
    public void What_the_first_half_of_a_double_click_uncovers_gets_no_click(int steps, int away, string expected)
    {
        Click(0);
        first.Active = false;
        Step(steps);
        Click(away);

        Assert.Equal(expected, string.Join(' ', clicked));
    }

    [Fact]
    public void A_target_that_stays_gets_every_click()
    {
        Click(0);
        Click(3);
        Click(0);
        Assert.Equal(["first", "first", "first"], clicked);
    }

    [Fact]
    public void Only_a_click_that_counted_holds_off_the_next()
    {
        Click(0);
        first.Active = false;
        foreach (var _ in (int[])[1, 2, 3, 4])
        {
            Step(10);
            Click(0);
        }
        // The clicks come 12, 24, 36 and 48 steps after the first. If the two ignored ones renewed
        // the hold, the one at 36 would be lost as well.
        Assert.Equal(["first", "next", "next"], clicked);
    }

    [Fact]
    public void A_series_of_clicks_that_outlasts_its_target_reaches_the_next_only_after_a_moment()
    {
        Click(0);
        var cover = Add("cover");
        foreach (var _ in (int[])[1, 2])
        {
            Step(12);
            Click(0);
        }
        cover.Active = first.Active = false;
        foreach (var _ in (int[])[1, 2, 3])
        {
            Step(12);
            Click(0);
        }
        // The last three clicks come 14, 28 and 42 steps after the final one on the cover, and
        // just the third gets through. Counted from the very first click, all three would have.
        Assert.Equal(["first", "next"], clicked);
    }

    [Fact]
    public void A_click_on_a_mere_cover_holds_off_none_on_what_it_covered()
    {
        var cover = new SceneObject("cover", new BoxCollider { Size = new(300, 300) }) { Layer = RenderLayer.UI };
        Root.AddChild(cover);
        Click(0);
        cover.Active = false;
        Step(12);
        Click(0);
        Assert.Equal(["first"], clicked);
    }

    SceneObject Add(string name)
    {
        var item = new SceneObject(name, new BoxCollider { Size = new(300, 300) }, new Clicked { Call = () => clicked.Add(name) })
        {
            Layer = RenderLayer.UI,
        };
        Root.AddChild(item);
        return item;
    }

    void Click(float x)
    {
        Input.Press(1, Screen(x, 0));
        Input.Lift(1);
        Step(2);
    }

    sealed class Clicked : Component, ITouchable
    {
        public required Action Call { get; init; }

        void ITouchable.OnClick() => Call();
    }
}
