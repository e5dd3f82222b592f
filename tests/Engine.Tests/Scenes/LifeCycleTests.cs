/*
 * Checks in which order objects wake, start, update and are destroyed, and how scenes replace each
 * other. Watched makes objects whose Witness writes every callback it gets into the shared diary
 * and then runs an optional action, which tests use to interfere from inside a callback. After
 * stepping frames they compare the diary, as one joined string or by counting lines. Clearing it
 * midway leaves out the entries of the setup.
 */
namespace Lanelight.Engine.Tests.Scenes;

public class LifeCycleTests : EngineTest
{
    readonly List<string> diary = [];

    SceneObject Watched(string name, Action<string>? then = null) => new(name, new Witness(diary) { Then = then });

    /// <summary>
    /// Passing 0 gives the whole diary, and Count - 4 its last four entries.
    /// </summary>
    string Since(int index) => string.Join(", ", diary.Skip(index));

    [Fact]
    public void A_tree_stands_before_it_wakes_and_has_woken_when_the_call_returns()
    {
        string? seen = null;
        // Keeps the result of the first callback, the parent's wake, which shows that the child
        // can already be found at that moment.
        var parent = Watched("parent", what => seen ??= Scene.Find("parent/child")?.Name);
        parent.AddChild(Watched("child"));
        Assert.Empty(diary);

        Scene.Add(parent);

        Assert.Equal("child", seen);
        // The whole tree wakes before any of it is enabled, so an enable callback may rely on
        // woken relatives.
        Assert.Equal("parent wake, child wake, parent enable, child enable", Since(0));
    }

    [Fact]
    public void Start_comes_after_the_caller_has_set_up_and_before_the_first_update()
    {
        var made = Scene.Add(Watched("a"));
        diary.Clear();
        // Waking and enabling happened inside Scene.Add; starting waits for the frame, so a caller
        // can still set fields in between.
        diary.Add("caller sets up");
        Step();
        Assert.Equal("caller sets up, a start, a update, a late", Since(0));
        Assert.True(made.Exists());
    }

    [Fact]
    public void What_is_made_in_an_update_starts_before_it_is_drawn_and_updates_from_the_next_step_on()
    {
        Scene.Add(Watched("maker", what =>
        {
            // The lookup makes sure that one object is made, although the action runs at every
            // update.
            if (what == "update" && Scene.Find("made") == null)
                Scene.Add(Watched("made"));
        }));
        diary.Clear();
        Step();
        // The new object is started and gets its late call in the same frame but misses the update
        // round that is under way.
        Assert.Equal("maker start, maker update, made wake, made enable, made start, maker late, made late", Since(0));
        diary.Clear();
        Step();
        Assert.Equal("maker update, made update, maker late, made late", Since(0));
    }

    [Fact]
    public void What_the_end_of_a_tween_makes_starts_before_it_updates()
    {
        // Ends of tweens come before the updates of a frame, so this object, unlike one made in an
        // update, takes a full part in the frame at once.
        Root.MoveTo(default, 0).Then(() => Scene.Add(Watched("made")));
        Step();
        Assert.Equal("made wake, made enable, made start, made update, made late", Since(0));
    }

    [Fact]
    public void What_is_off_wakes_when_it_is_first_switched_on_with_its_parent()
    {
        var parent = Watched("parent");
        parent.Active = false;
        parent.AddChild(Watched("child"));
        Scene.Add(parent);
        Step();
        Assert.Empty(diary);

        // Switching on for the first time wakes and starts the child; later switches bring just
        // disable and enable.
        parent.Active = true;
        Step();
        parent.Active = false;
        Step();
        parent.Active = true;

        Assert.Equal(1, diary.Count(line => line == "child wake"));
        Assert.Equal(1, diary.Count(line => line == "child start"));
        Assert.Equal("parent disable, child disable, parent enable, child enable", Since(diary.Count - 4));
    }

    [Fact]
    public void An_object_may_switch_itself_off_as_it_wakes()
    {
        var shy = new SceneObject("shy");
        // The witness is added separately because its action needs the object to exist first.
        // Going off during wake means that neither enable nor start follows.
        shy.Add(new Witness(diary) { Then = what => { if (what == "wake") shy.Active = false; } });
        Scene.Add(shy);
        Step();
        Assert.Equal("shy wake", Since(0));
    }

    [Fact]
    public void One_that_removes_itself_as_it_wakes_takes_no_steps_and_its_siblings_wake_all_the_same()
    {
        var parent = new SceneObject("parent");
        // Assigned null first so that the action can capture the variable before the object is
        // there.
        SceneObject brief = null!;
        brief = Watched("brief", _ => brief.Destroy());
        parent.AddChildren(brief.AddChild(Watched("below")), Watched("next"));
        Scene.Add(parent);
        Step();
        // What lies below the removed object never wakes. The object itself hears destroy but no
        // disable, since it was never enabled.
        Assert.Equal("brief wake, next wake, next enable, next start, next update, next late, brief destroy", Since(0));
    }

    [Fact]
    public void A_failing_callback_ends_alone()
    {
        Scene.Add(Watched("bad", what =>
        {
            if (what == "update")
                throw new InvalidOperationException("broken");
        }));
        Scene.Add(Watched("good"));
        Step(2);
        Assert.Equal(2, diary.Count(line => line == "good update"));
        // Two errors in two steps: the failing component isn't switched off, and the objects after
        // it still get their update.
        Assert.Equal(2, Errors.Count);
        Assert.Contains("broken", Errors[0]);
    }

    [Fact]
    public void Destroyed_objects_leave_their_parent_at_once_and_hear_of_it_at_the_frames_end()
    {
        var parent = Scene.Add(new SceneObject("parent"));
        var child = Watched("child");
        parent.AddChild(child);
        diary.Clear();

        child.Destroy();
        // The second call must have no effect; the diary later holds one disable and one destroy.
        child.Destroy();

        Assert.Empty(parent.Children);
        Assert.False(child.Exists());
        Assert.False(child.Get<Witness>().Exists());
        // A destroyed object can't be attached again, even before it has heard of its end.
        child.SetParent(parent);
        Assert.Empty(diary);
        Assert.Empty(parent.Children);
        Step();
        Assert.Equal("child disable, child destroy", Since(0));

        // Whoever still holds it may go on using it.
        child.Active = true;
        child.SetParent(parent);
        child.Position = new(1, 2, 3);
        child.DestroyNow();
        Assert.Empty(parent.Children);
    }

    [Fact]
    public void A_component_may_destroy_its_own_object_and_still_finish_its_step()
    {
        var finished = false;
        var brief = new SceneObject("brief");
        brief.Add(new Witness(diary)
        {
            Then = what =>
        {
            // DestroyNow raises disable and destroy while it runs, and these reach this same
            // action, so they must be let through without destroying again.
            if (what != "update")
                return;
            brief.DestroyNow();
            finished = brief.Find("nothing") == null;
        }
        });
        Scene.Add(brief);
        Step(2);
        Assert.True(finished);
        Assert.Empty(Errors);
        Assert.Equal(1, diary.Count(line => line == "brief update"));
    }

    [Fact]
    public void Only_survivors_cross_into_the_next_scene_which_stands_whole_before_it_wakes()
    {
        var kept = Scene.Add(Watched("kept"));
        Scene.Keep(kept);
        var left = Scene.Add(Watched("left"));
        string? seen = null;
        // The builder returns both objects before either wakes, so the first can find the second
        // during its wake.
        Scene.Register("next", () => [Watched("first", _ => seen ??= Scene.Find("second")?.Name), Watched("second")]);

        Scene.Load("next");
        // Load merely notes the wish; the present scene lives on until the next step.
        Assert.True(left.Exists());
        Step();

        Assert.False(left.Exists());
        Assert.True(kept.Exists());
        Assert.Equal("next", Scene.Name);
        Assert.Equal("second", seen);
        Assert.Contains("second start", diary);
        // Crossing over must not wake a kept object a second time.
        Assert.Equal(1, diary.Count(line => line == "kept wake"));

        Scene.Register("broken", () => throw new InvalidOperationException());
        // An unknown name and a failing builder each log one error and leave the present scene
        // standing.
        foreach (var impossible in (string[])["nowhere", "broken"])
        {
            Scene.Load(impossible);
            Step();
        }
        Assert.Equal("next", Scene.Name);
        Assert.Equal(2, Errors.Count);
    }

    [Fact]
    public void A_large_scene_is_built_in_several_frames_while_the_present_one_runs_on()
    {
        var present = Scene.Add(Watched("present"));
        // Each null ends the building for one frame. Two of them take two steps, and the third
        // step completes the scene and swaps it in.
        Scene.Register("large", static () => [null, new SceneObject("first"), null, new SceneObject("second")]);

        Scene.Load("large");
        Step(2);
        Assert.True(present.Exists());
        // What has been built so far stays out of reach until the swap.
        Assert.Null(Scene.Find("first"));
        Step();

        Assert.False(present.Exists());
        Assert.Equal(["first", "second"], Scene.Roots.Select(static root => root.Name));
    }
}
