/*
 * Checks tweens started by calls on an object, such as MoveTo and Animate, then the ScaleTweener
 * component and the easing curves. The constructor puts one object with a panel into the scene,
 * and each test steps frames of a sixtieth of a second, comparing values and the number of
 * reported ends. A duration of 0.1 s therefore takes six steps, and three steps are its middle.
 */
using System.Numerics;

namespace Lanelight.Engine.Tests;

public class TweenTests : EngineTest
{
    readonly SceneObject item = new("item", new Panel());

    public TweenTests() => Root.AddChild(item);

    [Fact]
    public void It_begins_from_what_it_finds_after_its_delay_and_ends_exactly()
    {
        List<float> seen = [];
        item.MoveTo(new(100, 0, 0), 0.1f, Ease.Linear).After(0.1f).Then(() => seen.Add(item.X));
        Step(3);
        // Moved during the delay, which lasts six steps. The tween reads its start afterwards, so
        // its middle is 70, between 40 and 100, and not 50.
        item.X = 40;
        Step(3);
        Assert.Equal(40, item.X, 3);
        Step(3);
        Assert.Equal(70, item.X, 3);
        Step(4);
        Assert.Equal([100f], seen);
    }

    /// <summary>
    /// A duration is rounded up to whole steps: 0.21 s is 12.6 steps and ends in the 13th, while 0
    /// still takes one. BackOut overshoots on its way, so the exact last value can't come from luck
    /// with the curve.
    /// </summary>
    [Theory]
    [InlineData(0, 1)]
    [InlineData(0.2f, 12)]
    [InlineData(0.21f, 13)]
    public void A_number_ends_with_its_exact_value_and_one_report(float seconds, int steps)
    {
        List<float> values = [];
        var ends = 0;
        item.Animate(0.1f, 0.7f, seconds, values.Add, Ease.BackOut).Then(() => ends++);
        Step(steps - 1);
        Assert.Equal(0, ends);
        Step(5);
        Assert.Equal(1, ends);
        // One value per step, with none at creation and none after the end.
        Assert.Equal(steps, values.Count);
        Assert.Equal(0.7f, values[^1]);
    }

    [Fact]
    public void One_that_is_replaced_or_stopped_reports_its_end_too()
    {
        List<string> ends = [];
        var first = item.Animate(0, 1, 1, _ => { }).Named("MoveHeader").Then(() => ends.Add("first"));
        Step();
        // Using a name again on the same object stops the earlier tween. Its Then still runs, so
        // code waiting on it isn't left hanging, and HasArrived tells a stop from a real arrival.
        item.Animate(0, 1, 1, _ => { }).Named("MoveHeader").Then(() => ends.Add("second"));
        item.FadeTo(0, 0.05f).Then(() => ends.Add("fade"));
        Step();
        Assert.Equal(["first"], ends);
        Assert.False(first.HasArrived);

        item.StopTween("MoveHeader");
        Step(5);
        Assert.Equal(["first", "second", "fade"], ends);
        Assert.Equal(0, item.Get<Panel>()!.Alpha);
    }

    [Fact]
    public void It_rests_with_its_object_and_is_gone_with_it()
    {
        var ends = 0;
        item.ScaleTo(2, 0.1f, Ease.Linear).Then(() => ends++);
        Step(3);
        item.Active = false;
        Step(30);
        Assert.Equal(1.5f, item.Scale.X, 3);
        item.Active = true;
        Step(1);
        // Unlike stopping, destroying the object drops the tween without calling Then.
        item.Destroy();
        Step(30);
        Assert.Equal(0, ends);
    }

    [Fact]
    public void Loops_go_on_and_real_time_ignores_the_games()
    {
        Time.Scale = 0;
        var value = 0f;
        // With the game's time at a standstill only the unscaled tween moves. After 8 steps it has
        // gone six up and two back, 6 - 2 = 4; after 14 it is two steps into the next round, at 2.
        item.Animate(0, 6, 0.1f, now => value = now, Ease.Linear).Repeat(LoopMode.PingPong).Unscaled();
        // Its delay can't pass while time stands, so even the first value must not be reported.
        item.Animate(0, 6, 0.1f, _ => Assert.Fail("time stands")).After(0.01f);
        Step(8);
        Assert.Equal(4, value, 2);
        Step(6);
        Assert.Equal(2, value, 2);
    }

    [Fact]
    public void A_shake_ends_where_it_began()
    {
        item.At(5, 6);
        item.Shake(new(8, 8), 0.1f);
        Step(3);
        // The strength of 8 bounds the offset to either side of 5, giving -3 to 13.
        Assert.InRange(item.X, -3, 13);
        Step(3);
        Assert.Equal(new Vector3(5, 6, 0), item.Position);
    }

    [Fact]
    public void A_tweener_plays_forwards_and_back_and_reports_each_end()
    {
        var finished = 0;
        var tweener = new ScaleTweener { Enabled = false, To = new(2), Duration = 0.1f, OnFinish = () => finished++ };
        item.Add(tweener);
        Step(5);
        Assert.Equal(1, item.Scale.X);

        tweener.PlayForward();
        Step(3);
        Assert.Equal(1.5f, item.Scale.X, 3);
        Step(3);
        // Reaching the end switches the component off by itself; PlayReverse and PlayForward start
        // it again.
        Assert.Equal((2f, 1, false), (item.Scale.X, finished, tweener.Enabled));

        tweener.PlayReverse();
        Step(6);
        Assert.Equal((1f, 2), (item.Scale.X, finished));

        tweener.PlayForward();
        Step(3);
        // Switching off by hand pauses at the present value and doesn't count as an end.
        tweener.Enabled = false;
        Step(9);
        Assert.Equal((1.5f, 2), (MathF.Round(item.Scale.X, 3), finished));
        tweener.ResetToBeginning();
        Assert.Equal(1, item.Scale.X);

        // A duration of 0 must arrive in the next step without dividing by zero.
        tweener.Duration = 0;
        tweener.PlayForward();
        Step();
        Assert.Equal((2f, 3), (item.Scale.X, finished));
    }

    [Fact]
    public void A_tweener_shows_its_first_value_before_its_object_is_seen()
    {
        var made = new SceneObject("made", new ScaleTweener { From = Vector2.Zero, Delay = 0.1f });
        // The object joins while tweens are being run inside a frame. Its scale must already be
        // From by the end of that step, despite the delay, or it would be drawn once at full size.
        Root.MoveTo(default, 0).Then(() => Root.AddChild(made));
        Step();
        Assert.Equal(0, made.Scale.X);
    }

    [Fact]
    public void Every_curve_runs_from_exactly_0_to_exactly_1()
    {
        // Curves are found by their return type, so a new one is covered without being listed
        // here. The range at the middle leaves room for those that overshoot.
        foreach (var method in typeof(Ease).GetMethods().Where(method => method.ReturnType == typeof(float)))
        {
            var curve = method.CreateDelegate<Curve>();
            Assert.Equal((0f, 1f), (curve(0), curve(1)));
            Assert.InRange(curve(0.5f), -0.2f, 1.2f);
        }
    }
}
