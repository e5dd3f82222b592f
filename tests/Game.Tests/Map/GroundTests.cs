/*
 * Drives the map's components one engine step at a time and checks their state in between. A test
 * puts a component into the scene, sets it going and lets time pass through Step or Seconds from
 * the base class. Callbacks write a number into one list, so a single assertion shows which of
 * them ran, how often and in what order.
 */
using System.Numerics;
using Lanelight.Engine;
using Lanelight.Game.Tests.Frame;
using Lanelight.Map;

namespace Lanelight.Game.Tests.Map;

/// <summary>The map's clock and camera, and the effect between two areas.</summary>
public sealed class GroundTests : FrameTest
{
    readonly List<int> heard = [];

    [Fact]
    public void The_clock_fires_each_minute_once_in_order_and_only_the_first_of_a_new_day()
    {
        var clock = Scene.Add(new SceneObject("Clock", new MapClock())).Get<MapClock>()!;
        clock.Init(22 * 3600 + 53 * 60, null);
        foreach (var key in (int[])[2253, 2254, 2255, 2256, 2257, 2259, 700, 701])
            clock.AddTimeEvent(key / 100, key % 100, Hear);
        // This Hear is a new delegate, but it equals the one added above because target and method
        // are the same.
        clock.RemoveTimeEvent(22, 55, Hear);
        Seconds(10);

        (clock.TimeSpeed, clock.TimeScale) = (210 * Time.StepsPerSecond, 1);
        // One step now adds 210 seconds, from 22:53:00 to 22:56:30. The clock started in minute
        // 2253 and 2255 was removed, which leaves 2254 and 2256.
        Step();
        Assert.Equal([2254, 2256], heard);

        // Another 210 seconds would end at 23:00:00, but the clock then reads 60 seconds past its
        // daily start. 2257 and 2259, passed on the way, stay uncalled, and so does 700.
        Step();
        Assert.Equal([2254, 2256, 701], heard);
        Assert.Equal(MapClock.DAILY_START_TIME + 60, clock.ClockTime, 1f);
    }

    [Fact]
    public void Time_for_which_the_whole_game_stood_still_is_no_time_on_the_map()
    {
        var clock = Scene.Add(new SceneObject("Clock", new MapClock())).Get<MapClock>()!;
        clock.Init(12 * 3600, null);
        clock.TimeScale = 1;
        Step();
        var step = clock.ProgressTime;

        // The step after the skip must add as much as the one before it, so the clock shows two
        // steps and not an hour more.
        Time.Skip(3600);
        Step();

        Assert.Equal((step, 12 * 3600 + 2 * step), (clock.ProgressTime, clock.ClockTime));
    }

    [Theory]
    [InlineData(3000, 2000, 1.75f)]
    [InlineData(3000, 900, 1.2f)]
    public void The_view_stays_within_the_area_however_it_is_dragged_and_pinched(float width, float height, float firstZoom)
    {
        var camera = CameraIn(width, height);
        Assert.Equal(firstZoom, camera.Pinch, 0.001f);

        camera.OnDragScrollCollider(new(GestureKind.Drag, default) { TouchCount = 1, Delta = new(900, -900) });
        Seconds(1);
        camera.OnPinchScrollCollider(new(GestureKind.Pinch, default) { TouchCount = 2, Pinch = -5000 });
        Step();

        // Height 2000 gives 2000 / 750 = 2.67, cut to 2, and height 900 gives 1.2. The scroll
        // position is then half a view of 1334 by 750, times the zoom, away from the area's
        // corner.
        Assert.Equal(MathF.Min(2, height / 750), camera.Pinch, 0.001f);
        Assert.True(Vector2.Distance(new Vector2(667, 375) * camera.Pinch, camera.ScrollPosition) < 0.1f);
    }

    [Fact]
    public void Focus_moves_run_in_turn_and_a_dropped_one_neither_moves_nor_ends_the_next()
    {
        var camera = CameraIn(3000, 2000);
        void Focus(int x) => camera.FocusTarget(new Vector3(x, -900, 0) * Display.UnitScale, 1, 0, 1, () => heard.Add(x));
        Focus(700);
        Seconds(0.5);
        // Drops the move to 700 halfway. The two queued next take about a second each, so neither
        // has ended after 0.9 seconds and both have after 2.1. The pinch made meanwhile leaves the
        // zoom at 1.
        camera.FreeScroll();
        Focus(2000);
        Focus(1000);
        camera.OnPinchScrollCollider(new(GestureKind.Pinch, default) { TouchCount = 2, Pinch = 100 });

        Seconds(0.9);
        Assert.Empty(heard);
        Seconds(1.2);
        Assert.Equal([2000, 1000], heard);
        Assert.Equal((1000, 1), ((int)MathF.Round(camera.ScrollPosition.X), camera.Pinch));
    }

    [Fact]
    public void A_fade_between_areas_that_is_replaced_does_not_call_back()
    {
        var effect = Scene.Add(AreaChangeEffecter.Template()).Get<AreaChangeEffecter>()!;
        effect.FadeIn(default, () => heard.Add(1));
        Seconds(0.2);
        // Replaces the fade after 0.2 seconds, so the 1 of its callback must never reach the list.
        effect.FadeOut(default, () => heard.Add(2));
        Seconds(1);

        Assert.Equal([2], heard);
        Assert.Equal((AreaChangeEffecter.State.FadeOutFinished, true), (effect.CurrentState, effect.maskTexture.IsLive));
    }

    static MapCamera CameraIn(float width, float height)
    {
        Open();
        var camera = MapCamera.Template();
        Screens.Object.AddChild(camera);
        camera.Setup(new(width / 2, height / 2), default, new(width, height));
        return camera;
    }

    void Hear(int hour, int minute) => heard.Add(hour * 100 + minute);
}
