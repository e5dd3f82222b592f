/*
 * Builds the stamp window and moves it between closed and open. The button, the dimmed background
 * and the back key all go through OnClickOpenButton to changeWindowStatus, which alone sets
 * Status. Open and Close place the window at once; Opening and Closing slide it and, on arrival,
 * call changeWindowStatus again with the resting status. At each step anchorUpdated derives the
 * fading from the height.
 */
using System.Numerics;

namespace Lanelight.MultiLive;

/// <summary>The window's parts, and its way up from the lower edge of the view and back.</summary>
partial class StampSelector : ITemplate
{
    public enum WindowStatus { Close, Opening, Open, Closing }

    const float ClosedY = -55, OpenY = 120, SlideSeconds = 0.2f, Dimming = 0.4f;

    readonly CameraAnchor windowAnchor = new() { Vertical = CameraAnchor.SideVertical.Bottom, PixelOffset = new(0, ClosedY) };
    readonly Image bgFader = Fill("Blocker", Color.Black.WithAlpha(0), 1500, 1500);
    readonly BoxCollider fillCollider = new();
    readonly Panel drawer = new();
    readonly SceneObject balloon = Group("Balloon",
        Picture("Disc", "song_dot", 36, 36).Tinted(Palette.Pink),
        Picture("Sign", "thin_bubble", 24, 24)).At(64, 22).Add(new Panel());
    readonly VaskUIButton openButton = Button("Stamps", Look.Quiet, Word("stamp_button"), 150, 52);
    readonly TabController tabController =
        Tabs("Tabs", 540, Word("stamp_tab_standard"), Word("stamp_tab_rare"), Word("stamp_tab_history"));
    readonly PageController pageController = Group("Pages").At(0, -62).Put(new PageController());
    readonly Label notHaveMessage = Label("NoStamps", Type.Body.In(Palette.Ink2), Word("stamp_noRare"));
    readonly VaskUIButton prevPageButton = RoundButton("PreviousPage", "thin_left").At(-612, 0);
    readonly VaskUIButton nextPageButton = RoundButton("NextPage", "thin_right").At(612, 0);

    public WindowStatus Status { get; private set; }

    public static SceneObject Template()
    {
        var window = new StampSelector();
        // The tray has a collider of its own, so that a tap between the icons doesn't reach the
        // blocker behind it and close the window.
        var tray = Plate("Tray", 1294, 160).At(0, -25).Object.Add(new BoxCollider()).AddChildren(
            window.standard.Grid,
            window.rare.Grid,
            window.history.Grid,
            window.notHaveMessage,
            window.pageController,
            window.prevPageButton.Calls(window.PrevPage),
            window.nextPageButton.Calls(window.NextPage));
        window.openButton.Calls(window.OnClickOpenButton).At(-552, 107).Object.AddChild(window.balloon);
        window.bgFader.Object.Add(window.fillCollider)
            .Add(new VaskUIButton { ClickSE = ClickSEType.Cancel }.Calls(window.OnClickOpenButton));
        var drawer = Group("Drawer", tray, window.tabController.At(0, 81)).Add(window.drawer);
        return Group("StampSelector", window.bgFader, Group("Window", drawer, window.openButton).Add(window.windowAnchor)).Add(window);
    }

    /// <summary>
    /// A press in the middle of a slide turns it round: Opening becomes Closing, and Closing
    /// becomes Opening.
    /// </summary>
    public void OnClickOpenButton() =>
        changeWindowStatus(Status is WindowStatus.Opening or WindowStatus.Open ? WindowStatus.Closing : WindowStatus.Opening);

    /// <summary>Late, so that the header's back button is still covered when it hears of the same key.</summary>
    protected override void OnLateUpdate()
    {
        // The key counts only when the window has come to rest open and nothing lies over its
        // button.
        if (BackKey.WentDown && Status == WindowStatus.Open && SceneObjectUtility.IsForemostObject(openButton))
            OnClickOpenButton();
    }

    void changeWindowStatus(WindowStatus status)
    {
        var isUp = status is WindowStatus.Opening or WindowStatus.Open;
        (Status, fillCollider.Enabled, drawer.Object.Active) = (status, isUp, status != WindowStatus.Close);
        bgFader.Enabled = status != WindowStatus.Close;
        // A slide still under way would go on writing the height against the new one.
        Object.StopTweens();
        if (status is WindowStatus.Open or WindowStatus.Close)
        {
            anchorUpdated(isUp ? OpenY : ClosedY);
            return;
        }
        // Status is already Opening here, which ShowCurrentPage needs to show icons; called while
        // still closed, it would leave the shelves hidden.
        if (isUp)
            ShowCurrentPage();
        // Starts at the present height rather than at an end, so that a slide turned round doesn't
        // jump.
        var slide = Object.Animate(windowAnchor.PixelOffset.Y, isUp ? OpenY : ClosedY, SlideSeconds, anchorUpdated, Ease.BackOut);
        slide.Then(() =>
        {
            // A slide that was stopped hasn't arrived, and must not put its resting status over
            // the newer one.
            if (slide.HasArrived)
                changeWindowStatus(isUp ? WindowStatus.Open : WindowStatus.Close);
        });
    }

    /// <summary>Everything that fades follows the window's height; the balloon pops when the window swings beyond its rest.</summary>
    void anchorUpdated(float y)
    {
        // 0 at -55 and 1 at 120. Halfway, at 32.5, the drawer's alpha is 0.5, the dimming 0.2 and
        // the balloon already gone.
        var share = (y - ClosedY) / (OpenY - ClosedY);
        windowAnchor.PixelOffset = new(0, y);
        // The BackOut curve runs past its goal, so the share can leave 0 to 1; alpha must not.
        drawer.Alpha = Math.Clamp(share, 0, 1);
        bgFader.Color = Color.Black.WithAlpha(Dimming * drawer.Alpha);
        balloon.Get<Panel>()!.Alpha = 1 - drawer.Alpha;
        // The balloon has shrunk to nothing after a third of the way up. Swinging below the rest
        // makes it larger: a share of -0.1 gives 1.3.
        balloon.Scale = new Vector2(Math.Max(0, 1 - 3 * share));
    }
}
