/*
 * Builds the scene tree of the gacha page and keeps the parts that the rest of the class fills.
 * Template creates the screen and hangs its contents under componentRoot, which can be switched as
 * a whole. List holds the scrolling cells behind a clipping panel, and Frame stays fixed over the
 * resting place with a larger logo and the time left of the nearest cell. Both are placed from
 * ListX and ListY, so they have to move together.
 */
namespace Lanelight.Gacha;

partial class ScreenLayerGachaTop
{
    /// <summary>Where the chosen cell rests; the list's cells run out of the screen's left edge.</summary>
    const float ListX = -541, ListY = 84;

    readonly GachaExecutor executor = new();
    readonly SceneObject componentRoot = Group("Contents");
    readonly SceneObject screenParent = Group("Screens");
    /// <summary>
    /// A cell is 84 high, which leaves gaps of 20. The same height turns scroll positions into
    /// indices and back, so both follow when it changes.
    /// </summary>
    readonly Grid grid = Group("Grid").Put(new Grid { Arrangement = GridArrangement.Vertical, CellHeight = 104 });
    readonly VaskScrollView scrollView;
    readonly Image activeCellLogoImage = GachaCell.Logo("Logo", 250).At(8, -9);
    readonly TimeLeftSetter activeCellTimeLeft = GachaCell.TimeLeft().At(84, -46);
    readonly Image logoImage = GachaCell.Logo("PageLogo", 520).At(-170, 196).KeepsTop();
    readonly Label labelExpire = Label("Period", Type.Strong.Sized(17).In(Palette.Sun)).ToTheRight().Within(400).At(-198, 31);
    readonly Label labelDescription = Label("Description", Type.Row.Sized(17).In(Palette.Paper)).ToTheRight().Within(400, 3).At(-198, -13);
    readonly GachaPayments payments = GachaPayments.Template();

    /// <summary>
    /// Made here because a field initializer can't read grid, another instance field.
    /// </summary>
    ScreenLayerGachaTop() => scrollView = new() { CellGrid = grid, SnapType = VaskScrollView.ListSnapType.Near, IsEnableSpring = true };

    static SceneObject Template()
    {
        var screen = new ScreenLayerGachaTop();
        var about = Group("About",
            Picture("Plate", "tray", 440, 100).Tinted(Palette.Night.WithAlpha(0.82f)),
            screen.labelExpire,
            screen.labelDescription);
        // The backdrops come first and the sparks next, so that the texts, the list and the
        // buttons lie over both.
        screen.componentRoot.AddChildren(
            screen.screenParent,
            Sparks(),
            screen.logoImage,
            about.At(-140, -176).KeepsBottom(),
            screen.List(),
            screen.Frame(),
            Button("Rates", Look.Quiet, Word("gacha_top_rates"), 130, SmallButtonHeight)
                .Calls(screen.OnClickInfoButton).At(-562, -326).KeepsBottom(),
            Button("Featured", Look.Quiet, Word("gacha_top_featured"), 150, SmallButtonHeight)
                .Calls(screen.OnClickMemberDetailButton).At(-410, -326).KeepsBottom(),
            screen.payments);
        // The executor and the screen sit on the root, so hiding componentRoot doesn't switch off
        // the object that carries them.
        return Group("GachaTop", screen.componentRoot).Add(screen.executor).Add(screen);
    }

    /// <summary>The gaps between the cells scroll the list too.</summary>
    SceneObject List()
    {
        // The window reaches from 194 above the resting place to 366 below it (-86 ± 280), so more
        // of the following cells is visible than of the earlier ones.
        var view = new Panel { Clips = true, ClipCenter = new(0, -86), ClipSize = new(GachaCell.Width + 20, 560) };
        // Takes its size and offset from the clip, so the touch area matches the visible window.
        var gaps = Group("Touch").Add(new BoxCollider { Size = view.ClipSize, Offset = view.ClipCenter }).Put(new GestureTrigger());
        GestureTriggerUtility.RegisterScrollViewGestureTriggerCallback(scrollView, gaps);
        return Group("List", gaps, grid).Add(view).Add(scrollView).At(ListX, ListY);
    }

    /// <summary>Lies over the cell that the list rests on.</summary>
    SceneObject Frame() => Group("ActiveCell",
        Picture("Edge", "leaning", GachaCell.Width + 50, GachaCell.Height + 22).Tinted(Palette.Sun),
        Picture("Plate", "leaning", GachaCell.Width + 40, GachaCell.Height + 12).Tinted(Palette.Violet),
        GachaCell.Shine(GachaCell.Width + 40, GachaCell.Height + 12),
        activeCellLogoImage,
        activeCellTimeLeft).Add(new Panel()).At(ListX + 8, ListY);

    static ParticleSystem Sparks() => Group("Sparks").At(140, 20).Put(new ParticleSystem
    {
        Image = Art.Image("spark"),
        Blend = Blend.Additive,
        Loops = true,
        Rate = 7,
        Area = new(1000, 620),
        Lifetime = (1.2f, 2.2f),
        Size = (14, 40),
        Speed = (8, 30),
        Direction = (70, 110),
        SizeOverLife = [(0, 0), (0.4f, 1), (1, 0)],
    });
}
