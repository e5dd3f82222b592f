/*
 * Shows animations, a gauge, screen-wide effects and a scrolling column on one page. Template
 * builds the parts first, then the screen that holds them, and last the buttons, because their
 * actions call into both. When the screen is initialised the column, gauge and name belt start by
 * themselves, while the other effects wait for their buttons or run on their own. Blur and the
 * colour effect reach beyond this page, so leaving it switches them off.
 */
using System.Numerics;

namespace Lanelight.DevTools;

/// <summary>What moves, glows and blurs, each at a tap; and a column whose cells come and go.</summary>
sealed class EffectScreen : ScreenLayer
{
    public static ScreenLayerData Record { get; } = FrameScene.Sliding(MenuScreenType.Event, Template, "Effects");

    /// <summary>
    /// Decides whether the next press of the blur button attaches or detaches.
    /// </summary>
    bool isBlurred;

    public required GridScrollView Column { get; init; }
    public required GaugeController Gauge { get; init; }
    public required NameBeltContainer Belt { get; init; }
    public required PostColorAdjuster Memory { get; init; }

    protected override void OnInitComponent()
    {
        // The column gets a way to make a cell, the number of entries and a way to fill one. The
        // filler works from the index alone and keeps nothing in the cell, so any cell can stand
        // for any entry: index 0 becomes "Cell 1".
        Column.Init(Cell, 200, static (cell, index) => cell.GetBelow<Label>()!.Text = $"Cell {index + 1}");
        StartRoutine(Column.Show());
        // Init sets the range from 0 to 100 and the start at 0, so it must come before Play, which
        // moves the gauge to 70.
        Gauge.Init(GaugeType.Normal, 0, 100, 0);
        Gauge.Play(70, 0.3f, 0.8f);
        Belt.Open();
    }

    protected override void OnExiting()
    {
        // The blur belongs to the screen manager and not to this page, so it would stay over the
        // next screen if it were not detached here.
        Memory.Active(false);
        ScreenManager.Instance.DetachBlur();
    }

    void Blur()
    {
        isBlurred = !isBlurred;
        if (isBlurred)
            ScreenManager.Instance.AttachBlurToBackCamera(1, 1, 2, 0.5f);
        else
            ScreenManager.Instance.DetachBlur(0.5f);
    }

    static SceneObject Template()
    {
        var medal = Picture("Medal", "rank").At(-60, 60);
        // Put returns the component, which the button needs for EffectPlay. Add, used for the star
        // and the rays, returns the object and suits components that nobody calls later.
        var emphasis = medal.Object.Put(new AnimationCloneEmphasisEffect());
        var star = Picture("Star", "icon_header_star").At(60, 60);
        star.Object.Add(new AlphaBlinker { PlayOnAwake = true, BlinkSpeed = 4, BlinkInfluence = 3 });
        var rays = Picture("Rays", "loading_05").At(180, 60);
        rays.Object.Add(new SimpleRotate { RotateVector = 2 });

        var belt = Picture("Belt", "name_plate_nightvane", 0, 54).At(-110, -60);
        var name = Label("Name", Type.Strong.In(Palette.Paper), "Nightvane").At(0, -60);
        var nameBelt = Group("NameBelt", belt, name).Put(new NameBeltContainer { BeltSprite = belt, NameLabel = name });
        var gauge = Gauge("Gauge", 300, 16).At(60, -140);
        // Starts disabled, so the page opens in its usual colours and the first press of "Memory"
        // turns the effect on.
        var memory = Group("Veil").Put(new PostColorAdjuster { Enabled = false });
        memory.Object.Layer = RenderLayer.UI;

        // Created before the buttons because "Blur" is bound to this instance, which is attached
        // to the group at the end.
        var screen = new EffectScreen { Column = ColumnOfCells(), Gauge = gauge, Belt = nameBelt, Memory = memory };
        SceneObject Does(string what, Action action) => Button(what, Look.Quiet, what, 220).Calls(action);
        return Group("EffectScreen", Plate("Plate", 1240, 560).At(0, -30),
            Column(Does("Emphasis", emphasis.EffectPlay), Does("Release", () => ReleaseAnimationController.StartReleaseAnimation(medal)),
                Does("Blur", screen.Blur), Does("Memory", () => memory.Active(!memory.Enabled))).At(-440, -30),
            medal, star, rays, nameBelt, gauge, screen.Column.Object.At(430, -30), memory).Add(screen);
    }

    static GridScrollView ColumnOfCells()
    {
        var frame = Picture("Frame", "tray", 300, 440);
        var grid = Group("Grid").Put(new Grid { Arrangement = GridArrangement.Vertical, CellWidth = 280, CellHeight = 60 });
        var list = ScrollArea("List", 280, 420, grid);
        // The offset matches the sizes above: 300 - 20 = 280 and 440 - 20 = 420. Change the frame,
        // the list and the offset together.
        var adjuster = list.Object.Put(new ScrollViewSizeAdjuster { FrameWidget = frame, Grid = grid, SizeOffset = new Vector2(-20, -20) });
        return Group("Cells", frame, list.Object.Parent!)
            .Put(new GridScrollView { ListScrollView = list, ListGrid = grid, ClipRangeWidget = frame, ScrollViewSizeAdjuster = adjuster });
    }

    static SceneObject Cell()
    {
        // At 260 by 52 the plate is smaller than the grid's 280 by 60 step, which leaves 8 between
        // one cell and the next. The label has to stay below the plate, as the filler looks for it
        // there.
        var plate = Picture("Cell", "plate_page", 260, 52);
        plate.Object.AddChild(Label("Name", Type.Row));
        return plate;
    }
}
