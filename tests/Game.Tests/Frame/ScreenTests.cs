/*
 * Drives the screen manager through pushes, changes and steps back, and checks which screens show,
 * whether taps are held and what the history keeps. Each test registers its screens with Open or
 * OpenAt, calls the manager, then lets frames pass with Step or Seconds before it looks, because
 * switches and animations run over several frames. What is on show is read from the scene tree by
 * object name, so a template's root is mostly named after its screen type. The small ScreenLayer
 * classes at the end record or hold up single stages of a screen's life.
 */
using Lanelight.Engine;
using Lanelight.Frame;

namespace Lanelight.Game.Tests.Frame;

public sealed class ScreenTests : FrameTest
{
    /// <summary>
    /// Tests pick their screens by index, also in inline data, so a 2 there means Types[2]. Twelve
    /// are needed to overrun a history of ten.
    /// </summary>
    static readonly MenuScreenType[] Types = [.. Enum.GetValues<MenuScreenType>().Where(type => type > MenuScreenType.Header).Take(12)];

    /// <summary>
    /// The root takes the type's name because Shown and Find look screens up by it. The template is
    /// a function, so each call builds a fresh tree.
    /// </summary>
    static ScreenLayerData Screen(MenuScreenType type, ScreenInAnimType start = default, ScreenOutAnimType exit = default) =>
        new(type, DisplayLayerType.Layer_UI, () => new SceneObject(type.ToString(), new Plain()).AddChild(new SceneObject("Part")))
        {
            StartAnimationType = start,
            ExitAnimationType = exit,
        };

    /// <summary>
    /// Joins the names of all active screens, so an equality with one name also proves that no
    /// second screen was left on.
    /// </summary>
    static string Shown => string.Join(",", Find("UI Root/Layer_UI").Children.Where(screen => screen.Active).Select(screen => screen.Name));

    static bool TapsAreHeld => Find("UI Root/Layer_TopMost/NetworkingCoverCollider").Active;

    /// <summary>
    /// After twelve pushes Types[11] shows. The loop goes back ten times, from Types[10] down to
    /// Types[1]. Types[0] has dropped out of the history by then, so one more step back stays on
    /// Types[1] and reports no error.
    /// </summary>
    [Fact]
    public void The_way_back_is_ten_screens_long()
    {
        Open([.. Types.Select(type => Screen(type))]);
        foreach (var type in Types)
        {
            Screens.PushUIScreen(type);
            Step(5);
        }

        for (var i = Types.Length - 2; i >= 1; i--)
        {
            Screens.BackUIScreen();
            Step(5);
            Assert.Equal(Types[i].ToString(), Shown);
        }
        Screens.BackUIScreen();
        Step(5);
        Assert.Equal(Types[1].ToString(), Shown);
        Assert.Equal(MenuScreenType.None, Screens.GetPrevScreenType());
        Assert.Empty(Errors);
    }

    /// <summary>
    /// The push puts Types[0] behind Types[1], and the change then swaps Types[1] for Types[2]
    /// without adding an entry. So the step back lands on Types[0]. The second change to Types[2]
    /// asks for the current screen: it only reports an error and must not disturb the step back
    /// that follows at once.
    /// </summary>
    [Fact]
    public void A_change_leaves_no_trace_on_the_way_back()
    {
        Open(Screen(Types[0]), Screen(Types[1]), Screen(Types[2]));
        Screens.ChangeUIScreen(Types[0]);
        Step(5);
        Screens.PushUIScreen(Types[1]);
        Step(5);
        Screens.ChangeUIScreen(Types[2]);
        Step(5);
        Screens.ChangeUIScreen(Types[2]);
        Screens.BackUIScreen();
        Step(5);

        Assert.Equal(Types[0].ToString(), Shown);
        Assert.Equal(["ChangeUIScreen Same Screen not change."], Errors);
    }

    [Theory]
    [InlineData(ScreenInAnimType.None, ScreenOutAnimType.None)]
    [InlineData(ScreenInAnimType.SlideIn_Right, ScreenOutAnimType.SlideOut_Left)]
    [InlineData(ScreenInAnimType.AlphaIn, ScreenOutAnimType.AlphaOut)]
    [InlineData(ScreenInAnimType.ScaleIn, ScreenOutAnimType.ScaleOut)]
    [InlineData(ScreenInAnimType.None, ScreenOutAnimType.SlideOut_Left)]
    public void Taps_come_through_and_screens_stand_still_after_every_animation(ScreenInAnimType start, ScreenOutAnimType exit)
    {
        Open(Screen(Types[0], start, exit), Screen(Types[1], start, exit));
        // The third visit returns to a screen that has already played its exit, so an offset,
        // scale or alpha left over from that animation would show up here.
        foreach (var type in (MenuScreenType[])[Types[0], Types[1], Types[0]])
        {
            Screens.ChangeUIScreen(type);
            if (exit != ScreenOutAnimType.None)
                Assert.True(TapsAreHeld);
            Seconds(0.6);

            Assert.Equal(type.ToString(), Shown);
            Assert.False(TapsAreHeld);
            var screen = Find(type.ToString());
            Assert.Equal((0, 0, 1), (screen.X, screen.Y, screen.Scale.X));
            // A screen without a Panel has no alpha to go wrong and counts as fully opaque.
            Assert.Equal(1, screen.Get<Panel>()?.Alpha ?? 1);
        }
    }

    /// <summary>
    /// Three steps after each call the slide is still under way, so the sign of X tells the side:
    /// positive when pushed, negative when the same kind of animation plays for a step back.
    /// </summary>
    [Fact]
    public void A_screen_comes_in_from_the_other_side_on_the_way_back()
    {
        Open(Screen(Types[0], ScreenInAnimType.SlideIn_Right), Screen(Types[1], ScreenInAnimType.SlideIn_Right));
        Screens.PushUIScreen(Types[0]);
        Seconds(0.5);
        Screens.PushUIScreen(Types[1]);
        Step(3);
        Assert.True(Find(Types[1].ToString()).X > 0);
        Seconds(0.5);
        Screens.BackUIScreen();
        Step(3);
        Assert.True(Find(Types[0].ToString()).X < 0);
    }

    /// <summary>
    /// Without waiting for the exit, Types[1] comes in while Types[0] still fades. Four steps later
    /// Types[0] is wanted again, and the end of its old fade must not switch it off or leave it in
    /// a leaving state.
    /// </summary>
    [Fact]
    public void A_screen_that_is_asked_for_while_it_leaves_comes_again()
    {
        Open(Screen(Types[0], exit: ScreenOutAnimType.AlphaOut), Screen(Types[1]));
        Screens.ChangeUIScreen(Types[0]);
        Seconds(0.3);
        Screens.PushUIScreen(Types[1], isWaitExitAnimation: false);
        Step(4);
        Screens.BackUIScreen(isWaitExitAnimation: false);
        Seconds(0.6);

        Assert.Equal(Types[0].ToString(), Shown);
        Assert.False(TapsAreHeld);
        Assert.Equal(ScreenLayer.State.Playing, Find(Types[0].ToString()).Get<ScreenLayer>()!.ScreenLayerState);
    }

    /// <summary>
    /// The boot runs inside ChangeUIScreen, since its entry is there before any step. Slow doesn't
    /// end its boot by itself, so its Part stays hidden for ten steps, until GetReady lets init and
    /// start follow in that order. The argument is gone from the manager once the screen has
    /// started.
    /// </summary>
    [Fact]
    public void A_screen_boots_unseen_reads_its_argument_and_then_shows()
    {
        Open(Screen(Types[0]) with { ScreenTemplate = () => new SceneObject("Slow", new Slow()).AddChild(new SceneObject("Part")) });
        Screens.BootArgObject = "ranking";
        Screens.ChangeUIScreen(Types[0]);
        var slow = Find("Slow").Get<Slow>()!;
        Assert.Equal(["boot ranking"], slow.Told);
        Step(10);
        Assert.False(Find("Slow/Part").Active);

        slow.GetReady();
        Step(5);
        Assert.True(Find("Slow/Part").Active);
        Assert.Equal(["boot ranking", "init", "start"], slow.Told);
        Assert.Null(Screens.BootArgObject);
    }

    /// <summary>
    /// Broken throws both when it is set up and when it leaves. Neither may keep the tap cover up
    /// or block the change to the next screen; the exceptions must end up in Errors instead.
    /// </summary>
    [Fact]
    public void A_failing_screen_can_be_left()
    {
        static SceneObject BrokenTree() => new SceneObject("Broken", new Broken()).AddChild(new SceneObject("Part"));
        Open(Screen(Types[0]) with { ScreenTemplate = BrokenTree }, Screen(Types[1]));
        Screens.ChangeUIScreen(Types[0]);
        Step(5);
        Assert.False(TapsAreHeld);
        Screens.ChangeUIScreen(Types[1]);
        Step(5);
        Assert.Equal(Types[1].ToString(), Shown);
        Assert.NotEmpty(Errors);
    }

    /// <summary>
    /// Holds are kept per owner and not counted: first takes the cover twice, yet a single release
    /// ends its hold, and the cover then stays for second alone. After the forced release no
    /// earlier hold counts, so one hold and release by second ends with the cover off.
    /// </summary>
    [Fact]
    public void The_tap_cover_stays_while_anybody_holds_it()
    {
        Open();
        object first = new(), second = new(), stranger = new();
        Screens.DisableTapScreen(first);
        Screens.DisableTapScreen(first);
        Screens.DisableTapScreen(second);
        Screens.EnableTapScreen(first);
        Assert.True(TapsAreHeld);
        Screens.EnableTapScreen(second);
        Assert.False(TapsAreHeld);

        Screens.DisableTapScreen(first);
        Screens.EnableTapScreen(stranger);
        Assert.False(TapsAreHeld);
        Screens.EnableTapScreenForce();
        Screens.DisableTapScreen(second);
        Screens.EnableTapScreen(second);
        Assert.False(TapsAreHeld);
    }

    [Theory]
    [InlineData(ScreenOutAnimType.None)]
    [InlineData(ScreenOutAnimType.SlideOut_Left)]
    public void Taps_are_held_in_every_step_of_a_switch(ScreenOutAnimType exit)
    {
        OpenAt(Screen(Types[0], exit: exit), Screen(Types[1], ScreenInAnimType.SlideIn_Right));
        Screens.PushUIScreen(Types[1]);
        // Both conditions are needed: until the new screen has started, the old one may still be
        // leaving, and after that X differs from 0 while the new one slides in. The cover must be
        // up in each of these steps and gone in the very step where the screen stands still.
        while (!HasStarted(Types[1]) || Find(Types[1].ToString()).X != 0)
        {
            Assert.True(TapsAreHeld);
            Step();
        }
        Assert.False(TapsAreHeld);
    }

    /// <summary>
    /// Types[0] fades out for longer than five steps, so the second call arrives while the push of
    /// Types[1] still waits. Types[1] must then never start or enter the history: a push or change
    /// to Types[2] has Types[0] behind it, and a step back returns to Types[0] with nothing behind
    /// it.
    /// </summary>
    [Theory]
    [InlineData("push", 2, 0)]
    [InlineData("change", 2, 0)]
    [InlineData("back", 0, null)]
    public void A_switch_that_is_overtaken_shows_nothing(string second, int shown, int? behind)
    {
        OpenAt(Screen(Types[0], exit: ScreenOutAnimType.AlphaOut), Screen(Types[1]), Screen(Types[2]));
        Screens.PushUIScreen(Types[1]);
        Step(5);
        if (second == "push")
            Screens.PushUIScreen(Types[2]);
        else if (second == "change")
            Screens.ChangeUIScreen(Types[2]);
        else
            Screens.BackUIScreen();
        Seconds(1);

        Assert.Equal((Types[shown].ToString(), false, false), (Shown, HasStarted(Types[1]), TapsAreHeld));
        Assert.Equal(behind is { } index ? Types[index] : MenuScreenType.None, Screens.GetPrevScreenType());
        Screens.BackUIScreen();
        Assert.Equal(MenuScreenType.None, Screens.GetPrevScreenType());
    }

    /// <summary>
    /// An argument belongs to the screen asked for right after it was set. An overlay shown during
    /// the switch doesn't use it up, and a push that overtakes that screen doesn't inherit it.
    /// </summary>
    [Fact]
    public void A_boot_argument_reaches_its_own_screen_only_and_a_wrong_type_is_reported()
    {
        OpenAt(Screen(Types[0], exit: ScreenOutAnimType.AlphaOut), With<Reading>(Types[1]), Screen(Types[2]),
            ScreenLayerNetworkIndicator.Record);
        // Goes to a screen and back to Types[0], with meanwhile run while Types[0] still fades
        // out. The result is what Reading found at its latest boot, so a null after "ranking"
        // proves that it booted again.
        string? Visit(object? argument, Action meanwhile, MenuScreenType first)
        {
            Screens.BootArgObject = argument;
            Screens.PushUIScreen(first);
            meanwhile();
            Seconds(0.5);
            Screens.BackUIScreen();
            Seconds(0.5);
            return Find(Types[1].ToString()).Get<Reading>()!.Argument;
        }

        Assert.Equal("ranking", Visit("ranking", () => Screens.ShowNetworkIndicatorScreen(this), Types[1]));
        // The 7 was meant for Types[2], which is overtaken. Reading therefore boots with nothing,
        // and no wrong type is reported.
        Assert.Null(Visit(7, () => Screens.PushUIScreen(Types[1]), Types[2]));
        Assert.Empty(Errors);
        // Here the 7 does reach Reading, which asks for a string: it gets null, and the mismatch
        // is reported.
        Assert.Null(Visit(7, () => { }, Types[1]));
        Assert.Equal(["Reading boots with a String, but was given a Int32"], Errors);
    }

    /// <summary>
    /// Each entry in the history keeps its own subject, as it stood when the screen was left.
    /// Before the three steps back, the entries behind Types[0] are Telling with the changed
    /// "second", Types[2], and Telling with "first". So the steps add the changed text, nothing,
    /// and "first" to the list, although one Telling instance serves all of them.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_screen_is_told_what_to_show_before_it_boots_and_on_the_way_back(bool waits)
    {
        OpenAt(Screen(Types[0], exit: ScreenOutAnimType.AlphaOut), Telling.Record, Screen(Types[2], exit: ScreenOutAnimType.AlphaOut));
        Visit(() => Screens.Open<Telling>(screen => screen.Subject = "first", waits));
        Visit(() => Screens.PushUIScreen(Types[2]));
        Visit(() => Screens.BackUIScreen());
        Visit(() => Screens.PushUIScreen(Types[2]));
        Visit(() => Screens.Open<Telling>(screen => screen.Subject = "second", waits));
        Find(Types[1].ToString()).Get<Telling>()!.Subject = "second, changed by the player";
        Visit(() => Screens.PushUIScreen(Types[0]));
        for (var i = 0; i < 3; i++)
            Visit(() => Screens.BackUIScreen());

        Assert.Equal(["first", "first", "second", "second, changed by the player", "first"], Find(Types[1].ToString()).Get<Telling>()!.Shown);

        static void Visit(Action go)
        {
            go();
            Seconds(0.5);
        }
    }

    /// <summary>
    /// Whatever exit animation is set, half a second later the old screen still shows and takes
    /// taps, since it ends its exit by hand. Leave puts the cover back within the same call, so no
    /// tap slips in before Types[1] shows.
    /// </summary>
    [Theory]
    [InlineData(ScreenOutAnimType.None)]
    [InlineData(ScreenOutAnimType.AlphaOut)]
    [InlineData(ScreenOutAnimType.Original)]
    public void A_screen_that_ends_its_exit_itself_gets_taps_until_then(ScreenOutAnimType exit)
    {
        OpenAt(With<Lingering>(Types[0]) with { ExitAnimationType = exit }, Screen(Types[1]));
        Screens.PushUIScreen(Types[1]);
        Seconds(0.5);
        Assert.Equal((Types[0].ToString(), false), (Shown, TapsAreHeld));
        Find(Types[0].ToString()).Get<Lingering>()!.Leave();
        Assert.True(TapsAreHeld);
        Step(5);
        Assert.Equal((Types[1].ToString(), false), (Shown, TapsAreHeld));
    }

    /// <summary>
    /// Nobody releases anything here: destroying the owner has to end its holds, whether it was
    /// given as a component, as for the cover, or as a scene object, as for the overlay.
    /// </summary>
    [Fact]
    public void A_destroyed_owner_holds_neither_cover_nor_overlay()
    {
        Open(ScreenLayerNetworkIndicator.Record);
        var owner = Scene.Add(new SceneObject("Owner", new Panel()));
        Screens.DisableTapScreen(owner.Get<Panel>()!);
        Screens.ShowNetworkIndicatorScreen(owner);
        Seconds(0.5);
        owner.Destroy();
        Seconds(0.5);
        Assert.Equal((false, false), (TapsAreHeld, Screens.IsActiveScreen(MenuScreenType.NetworkIndicator)));
    }

    [Fact]
    public void An_overlay_goes_whenever_its_new_owner_lets_go_of_it()
    {
        Open(ScreenLayerNetworkIndicator.Record);
        // The overlay is asked for again three steps after its release, and let go after 0 to 19
        // further steps. Trying each length makes the release fall into different stages of the
        // overlay's leaving and coming, and it must be gone in the end each time.
        for (var held = 0; held < 20; held++)
        {
            Screens.ShowNetworkIndicatorScreen(this);
            Seconds(0.5);
            Screens.ReleaseNetworkIndicatorScreen(this);
            Step(3);
            Screens.StartRoutine(Hold(held));
            Seconds(1.5);
            Assert.False(Screens.IsActiveScreen(MenuScreenType.NetworkIndicator), $"held for {held} steps");
        }

        // With 0 steps it shows and releases the overlay without a pause in between.
        System.Collections.IEnumerator Hold(int steps)
        {
            Screens.ShowNetworkIndicatorScreen(this);
            for (var i = 0; i < steps; i++)
                yield return null;
            Screens.ReleaseNetworkIndicatorScreen(this);
        }
    }

    /// <summary>
    /// Keeps the type's name on the root, so Find works as with Screen, but puts a T there in place
    /// of Plain.
    /// </summary>
    static ScreenLayerData With<T>(MenuScreenType type) where T : ScreenLayer, new() =>
        Screen(type) with { ScreenTemplate = () => new SceneObject(type.ToString(), new T()).AddChild(new SceneObject("Part")) };

    /// <summary>
    /// Compares by the order of the State members, so any state after Playing counts as started
    /// too.
    /// </summary>
    static bool HasStarted(MenuScreenType type) => Find(type.ToString()).Get<ScreenLayer>()!.ScreenLayerState >= ScreenLayer.State.Playing;

    /// <summary>The first of them is current.</summary>
    static void OpenAt(params ScreenLayerData[] screens)
    {
        Open(screens);
        // The wait lets the first screen settle, so that its exit can play and the cover is off
        // when the test proper begins. At least one screen must be given.
        Screens.ChangeUIScreen(screens[0].ScreenType);
        Seconds(0.5);
    }

    sealed class Reading : ScreenLayer
    {
        public string? Argument { get; private set; }

        /// <summary>
        /// Overwrites Argument at each boot, also with null, so a value from an earlier visit can't
        /// be taken for a new one.
        /// </summary>
        protected override void OnBoot()
        {
            Argument = HasBootArg(out string? given) ? given : null;
            screenBootDone();
        }
    }

    sealed class Telling : ScreenLayer, IMenuScreen
    {
        /// <summary>
        /// Bound to Types[1], so a test that registers it has to leave that type to it.
        /// </summary>
        public static ScreenLayerData Record => With<Telling>(Types[1]);

        public string? Subject { get; set; }

        public List<string?> Shown { get; } = [];

        /// <summary>
        /// Notes the subject at boot and not later, which proves that it was set before the boot.
        /// The list grows with each visit.
        /// </summary>
        protected override void OnBoot()
        {
            Shown.Add(Subject);
            screenBootDone();
        }
    }

    sealed class Lingering : ScreenLayer
    {
        public void Leave() => screenExitDone();

        /// <summary>
        /// Takes the end of the exit into its own hands; the switch then waits for Leave.
        /// </summary>
        protected override void OnExiting() => exitModeManual();
    }

    sealed class Plain : ScreenLayer;

    sealed class Slow : ScreenLayer
    {
        public List<string> Told { get; } = [];

        public void GetReady() => screenBootDone();

        /// <summary>
        /// Leaves out screenBootDone on purpose, so the screen stays in its boot until GetReady is
        /// called.
        /// </summary>
        protected override void OnBoot() => Told.Add($"boot {ScreenManager.Instance.BootArgObject}");

        protected override void OnInitComponent() => Told.Add("init");

        protected override void OnScreenStart() => Told.Add("start");
    }

    sealed class Broken : ScreenLayer
    {
        protected override void OnInitComponent() => throw new InvalidOperationException("broken");

        protected override void OnExiting() => throw new InvalidOperationException("broken");
    }
}
