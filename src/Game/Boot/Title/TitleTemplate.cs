/*
 * Builds the title scene in code and ties it to its controller. Build puts the Title group into
 * the UI layer of the menu frame and sets the lasting managers before it. Template makes the
 * parts, hands the controller those it needs later, and connects the three touch areas to its
 * methods. Motion holds the clips, which find the parts by their names and call back into the
 * controller, so control passes from clip to method and on to the next clip.
 */
using System.Numerics;

namespace Lanelight.Boot;

/// <summary>The first scene: the evening bay, the bands on their road of lights, and all managers that stay from here on.</summary>
partial class TitleController
{
    const int Notes = 9;

    /// <summary>The bands' singers, from left to right.</summary>
    static readonly int[] Singers = [1, 6, 11, 21, 16];

    public static IEnumerable<SceneObject> Build(bool showsSplash)
    {
        var roots = MenuFrame.Build([ScreenLayerNetworkIndicator.Record]).ToList();
        // Relies on the frame's first root holding the UI layer; without it the scene can't be
        // built.
        roots[0].Child(nameof(DisplayLayerType.Layer_UI))!.AddChild(Template(showsSplash));
        return [LastingManagers.Build(), .. roots];
    }

    static SceneObject Template(bool showsSplash)
    {
        var road = Group("Road");
        // Spreads the notes evenly over one run: note 3 of 9 begins a third of the way along.
        for (var i = 0; i < Notes; i++)
            road.AddChild(Part("Note", "note_pink").Object.Add(new RunningNote { Time = RunningNote.Seconds * i / Notes }));
        // Place 2 is the middle, at x 0. Place 4 stands at x 244 and y -289, 16 lower than the
        // middle, and its delay is 0.52 s against 0.2 s for place 0.
        for (var i = 0; i < Singers.Length; i++)
            road.AddChild(Figure(i).At((i - 2) * 122, -273 - 8 * Math.Abs(i - 2)));

        var logo = Group("Logo", Part("Shade", "logo_shade").At(0, 189), Part("Letters", "logo").At(-7, 199).Object.Sized(0.84f));
        var call = Part("Start", "touch_plate").At(0, -323).KeepsBottom();
        var words = Label("Words", Type.Page.Sized(28).In(Palette.Paper), Word("title_touchToStart"));
        words.LetterSpacing = 7;
        call.Object.AddChild(words).Add(new Panel());

        var touch = Group("Touch").Add(new BoxCollider { Size = new Vector2(1500, 1100) }).Put(new VaskUIButton());
        var version = Label("Version", Type.Caption.Sized(14).In(Palette.Paper.WithAlpha(0.75f))).ToTheRight().At(20, -20);
        var menu = RoundButton("MenuButton", "thin_menu").At(-50, -50);
        var animator = new Animator { Controller = Motion() };
        // The road stays inactive even without a splash, until PlaySplash turns it on.
        var splash = SplashTemplate();
        (splash.Active, road.Active) = (showsSplash, false);
        var title = new TitleController
        {
            versionLabel = version,
            titleAnimator = animator,
            titleButton = touch,
            splashRootObject = splash,
            Road = road,
        };
        // Found by the name that SplashTemplate gives the ground. The controller has to exist
        // before its methods can be connected.
        splash.Child("Night")!.Get<VaskUIButton>()!.Calls(title.TouchSplash);
        touch.Calls(title.TouchToStartPressed);
        menu.Calls(title.OnClickTitleMenuButton);
        return Group("Title", Ground("Ground", TitleArt.Ground), touch, road, logo, call,
            AtCorner("VersionCorner", version, CameraAnchor.SideHorizonal.Left),
            AtCorner("MenuCorner", menu, CameraAnchor.SideHorizonal.Right), splash)
            .Add(title).Add(animator);
    }

    static Sprite Part(string name, string picture) =>
        new SceneObject(name) { Layer = RenderLayer.UI }.Put(new Sprite { Image = TitleArt.Parts[picture] }).AtNaturalSize();

    /// <summary>Stands on its place, with its shadow.</summary>
    static SceneObject Figure(int place) => Group($"Singer{place}", Part("Shadow", "shadow"))
        .Add(new Panel())
        .Add(new TitleFigure { Member = Singers[place], Delay = 0.2f + 0.08f * place, Lead = place * 2 });

    /// <summary>
    /// The calls at the end of show_title and touch_to_start carry the flow onward; the latter
    /// starts the log-in. The idle clip ends at the opacity it began with, so its loop shows no
    /// jump.
    /// </summary>
    static AnimatorController Motion() => new AnimatorController(
        new Clip("show_title", 0.9f)
            .Move("Logo", (0, new Vector2(0, 320)), (0.7f, default, Ease.BackOut))
            .Fade("Start", (0, 0), (0.6f, 0), (0.9f, 1))
            .Call(0.45f, nameof(PlayVoiceTitleCall))
            .Call(0.9f, nameof(onFinishTitleShowAnimation)),
        SplashClip(),
        new Clip("idle", 1.8f, loops: true).Fade("Start", (0, 1), (0.9f, 0.45f, Ease.QuadInOut), (1.8f, 1, Ease.QuadInOut)),
        new Clip("touch_to_start", 0.6f)
            .Fade("Start", (0, 1), (0.1f, 0), (0.2f, 1), (0.3f, 0), (0.4f, 1), (0.6f, 0))
            .Scale("Logo", (0, 1), (0.12f, 1.04f, Ease.QuadOut), (0.5f, 1, Ease.QuadInOut))
            .Call(0.6f, nameof(onFinishTouchToStartAnimation)));

    /// <summary>
    /// The anchor holds the group at the top of its side, so the part's own position is an offset
    /// from that corner, such as (-50, -50) for the menu button.
    /// </summary>
    static SceneObject AtCorner(string name, SceneObject part, CameraAnchor.SideHorizonal side) => Group(name, part)
        .Add(new CameraAnchor { Horizonal = side, Vertical = CameraAnchor.SideVertical.Top });
}
