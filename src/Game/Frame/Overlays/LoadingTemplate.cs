/*
 * Builds the object tree of the loading screen and describes it in Record, with its layer and its
 * fades in and out. Template works from the inside out, because controllers receive the parts they
 * drive when they are made; the screen component comes last and takes references to them. The
 * background stands beside the contents, not in them, so the ground can already cover while the
 * contents are still faded out.
 */
using System.Numerics;
using Lanelight.Content;

namespace Lanelight.Frame;

partial class ScreenLayerLoading
{
    static readonly Vector2 PageSize = new(960, 540), ComicSize = new(660, 440);

    public static ScreenLayerData Record { get; } = new(MenuScreenType.Loading, DisplayLayerType.Layer_Loading, Template)
    {
        StartAnimationType = ScreenInAnimType.AlphaIn,
        ExitAnimationType = ScreenOutAnimType.AlphaOut,
    };

    static SceneObject Template()
    {
        var ground = Fill("Ground", Palette.Dusk, 1334, 1000);
        ground.Object.Add(new BoxCollider());
        var picture = Ground("Picture", null);
        var rays = Picture("Rays", "rays", 1700, 1700);
        rays.Color = Palette.Grape.WithAlpha(0.12f);
        var background = Group("Background", ground, picture, rays)
            .Put(new LoadingBgController { LoadingBg = picture, NormalBgRotationObject = rays });

        var comicTitle = Label("Title", Type.Page.In(Palette.Paper)).Within(PageSize.X).At(0, ComicSize.Y / 2 + 34);
        var comicPicture = new SceneObject("Comic") { Layer = RenderLayer.UI }.Add(new Image { Size = ComicSize })
            .Put(new UITextureLoader { AdjustTextureSize = false, DoCache = false, ShowIndicator = false });
        var comicFrame = PictureFrame(ComicSize);
        var comic = Group("ComicWindow", comicTitle, comicPicture, comicFrame)
            .Put(new ComicController { ComicTitle = comicTitle, ComicTexLoader = comicPicture, Frame = comicFrame });

        // Empty until LoadBandIntroduction puts the pages in. It clips to the size of one page, so
        // the neighbours, 960 to either side, show only while they slide through.
        var strip = Group("Strip").Put(new Panel { Clips = true, ClipSize = PageSize });
        var touch = Group("Touch").Put(new GestureTrigger());
        touch.Object.Add(new BoxCollider { Size = PageSize });
        var dots = Group("Dots").At(0, -PageSize.Y / 2 - 24).Put(new PageController());
        var bands = Group("BandIntroduction", touch, dots, strip, PictureFrame(PageSize)).At(0, 56)
            .Put(new BandIntroductionController { PageController = dots, ScrollPanel = strip });
        // Connected only here, because the handler belongs to the controller, whose group already
        // needs the touch object as a child.
        touch.On(GestureKind.DragEnd, bands.OnSwipeEnd);

        var percent = Label("Percent", Type.Strong.In(Palette.Paper)).ToTheLeft().Within(80).At(300, 26);
        var bar = Gauge("Bar", 600, 14);
        var word = Label("Word", Type.Strong.In(Palette.Paper), Word("loading_downloading")).ToTheRight().At(-300, 26);
        var gauge = Group("Gauge", Picture("Plate", "plate_dark", 810, 80).At(75, 10), word, percent, bar);
        // The x of 0 doesn't last: Show moves the lanes to 394 beside the gauge, or to 75 without
        // it, which cancels the group's -75 and puts them in the middle.
        var lanes = LoadingLanes("Lanes", 0.9f).At(0, 8);
        var progress = Group("Progress", gauge, lanes).At(ProgressX, -305);

        // The screen sets this panel's alpha to 0 when it opens and fades it in after a moment. It
        // reads the panel without a null check, so the contents must keep one.
        var contents = Group("Contents", comic, bands, progress).Add(new Panel());
        return Group("Loading", background, contents).Add(new Panel()).Add(new ScreenLayerLoading
        {
            Contents = contents,
            DownloadProgressGaugeObj = gauge,
            DownloadProgress = bar,
            DownloadLabel = percent,
            DownloadWord = word,
            Lanes = lanes,
            BandIntroduction = bands,
            Comic = comic,
            Background = background,
        });
    }

    /// <summary>A panel of its own keeps the frame in front of pages that are clipped.</summary>
    static SceneObject PictureFrame(Vector2 size) => Picture("Frame", "cover_frame", size.X + 12, size.Y + 12).Object.Add(new Panel());
}
