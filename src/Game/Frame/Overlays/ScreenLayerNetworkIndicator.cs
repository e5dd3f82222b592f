/*
 * Builds and runs a small waiting plate that stays transparent for a moment, fades in, and can
 * grow to hold a download bar. Template makes the tree and fills the component's fields, which
 * OnInitComponent, OnUpdate and Arrange then use without null checks. Each showing starts without
 * the bar; a call to UpdateDownloadProgress brings it in. The transmitting variant shares all of
 * this and differs in its screen type and record.
 */
namespace Lanelight.Frame;

/// <summary>Tells that the program waits for the network, and how far a download is.</summary>
public class ScreenLayerNetworkIndicator(MenuScreenType screenType) : HeldScreenLayer(screenType), IMenuScreen
{
    const float BG_HEIGHT_FULL = 100, BG_HEIGHT = 70, NOTICE_OBJECT_POS_Y_FULL = 64, NOTICE_OBJECT_POS_Y = 30;
    const float DotTime = 0.3f;

    /// <summary>Seconds that a wait may last unannounced: most answers are there sooner, and a plate would only flash.</summary>
    const float Patience = 0.3f;

    const string Appearing = "Appear";

    static readonly string[] Dots = ["", ".", "..", "..."];

    /// <summary>The dots that follow the word for waiting.</summary>
    Label? noticeLabel;
    SceneObject? window;
    SceneObject? noticeObject;
    Sprite? backGroundObject;
    GaugeController? oneProgress;
    float periodTimer;
    int periodPat;

    public static ScreenLayerData Record { get; } =
        new(MenuScreenType.NetworkIndicator, DisplayLayerType.Layer_TopMost, () => Template(new(MenuScreenType.NetworkIndicator)))
        {
            StartAnimationType = ScreenInAnimType.AlphaIn,
            ExitAnimationType = ScreenOutAnimType.AlphaOut,
            EnableTapScreenAnimation = true,
        };

    /// <summary>A small plate at the lower right corner, with the seven lanes hopping on it.</summary>
    protected static SceneObject Template(ScreenLayerNetworkIndicator screen)
    {
        var plate = Picture("BackGround", "toast", 270, BG_HEIGHT);
        // The pivot at the bottom edge makes the plate grow upwards when Arrange raises its height
        // from 70 to 100.
        plate.Pivot = new(0.5f, 0);
        var words = Label("Word", Type.Strong.In(Palette.Paper), Word("network_connecting")).ToTheRight().At(-24, 0);
        var dots = Label("Dots", Type.Strong.In(Palette.Paper)).ToTheRight().At(words.Width - 22, 0);
        var notice = Group("Notice", LoadingLanes("Lanes", 0.7f).At(-76, 0), words, dots).At(0, NOTICE_OBJECT_POS_Y);
        var progress = Gauge("Progress", 200, 10).At(0, 24);

        (screen.backGroundObject, screen.noticeLabel, screen.noticeObject, screen.oneProgress) = (plate, dots, notice, progress);
        // This panel's alpha fades plate, words and bar together.
        screen.window = Group("Window", plate, notice, progress).Add(new Panel());
        // The plate is 270 wide and centred at -155, so it spans -290 to -20 from the anchored
        // corner.
        var place = Group("Place", screen.window.At(-155, 20))
            .Add(new CameraAnchor { Horizonal = CameraAnchor.SideHorizonal.Right, Vertical = CameraAnchor.SideVertical.Bottom });
        return Group(screen.GetType().Name, place).Add(new Panel()).Add(screen);
    }

    /// <summary>Shows the bar, until the next showing.</summary>
    public void UpdateDownloadProgress(float progress)
    {
        Arrange(withProgress: true);
        oneProgress!.Init(0, 1, progress);
    }

    protected override void OnInitComponent()
    {
        (periodTimer, periodPat) = (0, 0);
        // An earlier showing may have left the bar on.
        Arrange(withProgress: false);
        window!.Get<Panel>()!.Alpha = 0;
        window.FadeTo(1, 0.15f, Ease.Linear).After(Patience).Named(Appearing);
    }

    /// <summary>
    /// Without this, a wait that ends within Patience would still start the fade-in while the
    /// screen is leaving.
    /// </summary>
    protected override void OnExiting() => window!.StopTween(Appearing);

    protected override void OnUpdate()
    {
        periodTimer += Time.Delta;
        // The tolerance accepts a sum of frame times that rounding leaves just under 0.3. Time
        // beyond the step is dropped, and after three dots (3 + 1) % 4 leads back to none.
        if (periodTimer >= DotTime - 1e-4f)
            (periodTimer, periodPat) = (0, (periodPat + 1) % Dots.Length);
        noticeLabel!.SetText(Dots[periodPat]);
    }

    void Arrange(bool withProgress)
    {
        oneProgress!.Object.Active = withProgress;
        backGroundObject!.Height = withProgress ? BG_HEIGHT_FULL : BG_HEIGHT;
        // Without the bar the notice sits at 30 + 5 = 35; the 30 set in Template lasts only until
        // OnInitComponent.
        noticeObject!.Y = withProgress ? NOTICE_OBJECT_POS_Y_FULL : NOTICE_OBJECT_POS_Y + 5;
    }
}

/// <summary>Tells that the program waits for the room service.</summary>
public sealed class ScreenLayerTransmitting() : ScreenLayerNetworkIndicator(MenuScreenType.Transmitting), IMenuScreen
{
    /// <summary>
    /// The copy keeps layer and animations, but type and template must both be replaced, or the
    /// base screen would be built.
    /// </summary>
    public static new ScreenLayerData Record { get; } = ScreenLayerNetworkIndicator.Record with
    {
        ScreenType = MenuScreenType.Transmitting,
        ScreenTemplate = () => Template(new ScreenLayerTransmitting()),
    };
}
