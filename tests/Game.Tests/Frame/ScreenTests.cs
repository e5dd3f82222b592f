using Lanelight.Engine;
using Lanelight.Frame;

namespace Lanelight.Game.Tests.Frame;

public sealed class ScreenTests : FrameTest
{
    static readonly MenuScreenType[] Types = [.. Enum.GetValues<MenuScreenType>().Where(type => type > MenuScreenType.Header).Take(12)];

    static ScreenLayerData Screen(MenuScreenType type, ScreenInAnimType start = default, ScreenOutAnimType exit = default) =>
        new(type, DisplayLayerType.Layer_UI, () => new SceneObject(type.ToString(), new Plain()).AddChild(new SceneObject("Part")))
        {
            StartAnimationType = start,
            ExitAnimationType = exit,
        };

    static string Shown => string.Join(",", Find("UI Root/Layer_UI").Children.Where(screen => screen.Active).Select(screen => screen.Name));

    static bool TapsAreHeld => Find("UI Root/Layer_TopMost/NetworkingCoverCollider").Active;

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
            Assert.Equal(1, screen.Get<Panel>()?.Alpha ?? 1);
        }
    }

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

    [Fact]
    public void A_failing_screen_can_be_left()
    {
        Open(Screen(Types[0]) with { ScreenTemplate = () => new SceneObject("Broken", new Broken()).AddChild(new SceneObject("Part")) }, Screen(Types[1]));
        Screens.ChangeUIScreen(Types[0]);
        Step(5);
        Assert.False(TapsAreHeld);
        Screens.ChangeUIScreen(Types[1]);
        Step(5);
        Assert.Equal(Types[1].ToString(), Shown);
        Assert.NotEmpty(Errors);
    }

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

    sealed class Plain : ScreenLayer;

    sealed class Slow : ScreenLayer
    {
        public List<string> Told { get; } = [];

        public void GetReady() => screenBootDone();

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
