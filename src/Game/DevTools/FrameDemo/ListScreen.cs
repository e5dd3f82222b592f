/*
 * Puts three kinds of list side by side: a long one fed by a model, a horizontal strip that
 * settles on a cell, and a vertical one that loops. Template builds them, and OnInitComponent
 * fills the model and wires the strips to their page dots, scroll bar and band names. The looping
 * strip keeps a fixed set of cells, and firstBand records how far the bands have moved through
 * them. The record and row types at the end serve the long list alone.
 */
using System.Numerics;

namespace Lanelight.DevTools;

/// <summary>A list of a thousand rows, one that settles on its cells and springs back, and one without an end.</summary>
sealed class ListScreen : ScreenLayer
{
    /// <summary>
    /// Each entry is both the text on a cell and the end of its image name, so a new band needs an
    /// image called name_plate_ and its name.
    /// </summary>
    static readonly string[] Bands = ["corv", "ebbenhall", "tbx", "solvin", "nightvane"];

    public static ScreenLayerData Record { get; } = FrameScene.Sliding(MenuScreenType.PresentList, Template, "Lists");

    public required ThousandRows Rows { get; init; }
    public required VaskScrollView Snapping { get; init; }
    public required VaskScrollView Endless { get; init; }
    public required PageController Dots { get; init; }
    public required VaskScrollBar Bar { get; init; }

    /// <summary>
    /// The band shown by the first cell. It is never wrapped when it changes, so it may be negative
    /// or beyond the list, and ShowBands wraps it on reading.
    /// </summary>
    int firstBand;

    protected override void OnInitComponent()
    {
        // Clearing first makes a repeated initialisation replace the rows instead of doubling
        // them. The view is loaded only after the model is full.
        Rows.entriesFilteredModel.Clear();
        Rows.entriesFilteredModel.AddRange(Present.Thousand);
        Rows.loadEntriesView();

        Snapping.Init(Bands.Length, () => Dots.Init(Bands.Length));
        // Comes after Snapping.Init, so that the limit is read from a strip that has been set up.
        Bar.Init(Snapping.GridPositionLimit, Snapping.CellGrid.CellWidth);
        Snapping.OnScrollCallback = Snapping.OnDragCallback = () => Bar.UpdateScrollBarPosition(Snapping.CellGrid.Object.X);
        // The grid moves left as the list advances, hence the minus sign. At X = -600 with cells
        // 300 wide the result is 2, the third dot, and rounding absorbs a small remainder.
        Snapping.OnFinishScrollCallback = grid => Dots.ChangeIconIndex((int)MathF.Round(-grid.Object.X / grid.CellWidth));

        // The count is that of the cells, nine, and not of the five bands. ShowBands does the
        // first filling once the strip is ready.
        Endless.Init(Endless.CellGrid.Object.Children.Count, ShowBands);
        Endless.OnAdjustListPositionCallback = Endless.OnSwitchCellInDraggingCallback = (count, direction) =>
        {
            // Moving forward by two cells adds 2 and moving back subtracts it, after which the
            // cells are filled again from the new start.
            firstBand += direction == VaskScrollView.CellSwitchDirection.Forward ? count : -count;
            ShowBands();
        };
    }

    /// <summary>The cells stay, and the bands go through them.</summary>
    void ShowBands()
    {
        var cells = Endless.CellGrid.Object.Children;
        for (var i = 0; i < cells.Count; i++)
        {
            // In C# the remainder of a negative number is negative, so the length is added and the
            // remainder taken again. With firstBand -1 and i 0: -1 % 5 = -1, plus 5 is 4, which
            // gives "nightvane". With firstBand 7 and i 4: 11 % 5 = 1, which gives "ebbenhall".
            var band = Bands[((firstBand + i) % Bands.Length + Bands.Length) % Bands.Length];
            cells[i].Get<Sprite>()!.Image = Art.Image($"name_plate_{band}");
            cells[i].GetBelow<Label>()!.Text = band;
        }
    }

    static SceneObject Template()
    {
        var list = DynamicList("Rows", 400, 500, topSpacing: 6, cellSpacing: 8);
        var rows = list.Object.Put(new ThousandRows { DynamicScrollView = list, EntryTemplate = ThousandRow.Template });

        var snapping = Strip("Snapping", VaskScrollView.ListScrollType.Horizontal, 300, 5, new Vector2(300, 200));
        var endless = Strip("Endless", VaskScrollView.ListScrollType.Vertical, 76, 9, new Vector2(260, 480));
        // The middle cell lies in the middle of the view.
        endless.CellGrid.Object.Parent!.Y = 4 * 76;
        var dots = Group("Dots").At(30, -125).Put(new PageController());
        var rail = Picture("Rail", "rail", 240, 8).At(30, 60);
        var thumb = Picture("Thumb", "gauge_pink", 48, 8);
        rail.Object.AddChild(thumb);
        var bar = rail.Object.Put(new VaskScrollBar { ScrollBarBackground = rail, ScrollBarForground = thumb });

        // The long list is placed through its parent, as its component sits inside the whole
        // control. Strip puts its component on the outermost group, so those two are placed
        // directly.
        return Group("ListScreen", Plate("Plate", 1260, 580).At(0, -40),
            list.Object.Parent!.At(-390, -40), snapping.Object.At(30, -40), dots, rail, endless.Object.At(430, -40))
            .Add(new ListScreen { Rows = rows, Snapping = snapping, Endless = endless, Dots = dots, Bar = bar });
    }

    /// <summary>
    /// The direction also picks the behaviour: a vertical strip loops over a fixed set of cells,
    /// and a horizontal one has ends and springs back.
    /// </summary>
    static VaskScrollView Strip(string name, VaskScrollView.ListScrollType type, float step, int cells, Vector2 size)
    {
        var isEndless = type == VaskScrollView.ListScrollType.Vertical;
        var grid = Group("Grid").Put(new Grid
        {
            Arrangement = isEndless ? GridArrangement.Vertical : GridArrangement.Horizontal,
            CellWidth = step,
            CellHeight = step,
        });
        // Clip cuts off what lies outside the view, and Place carries any starting offset. That
        // leaves the grid's own position to scrolling alone, which the scroll bar and the dots
        // read from it.
        var view = Group(name, Group("Clip", Group("Place", grid)).Add(new Panel { Clips = true, ClipSize = size })).Put(new VaskScrollView
        {
            CellGrid = grid,
            ScrollType = type,
            SnapType = VaskScrollView.ListSnapType.Near,
            LoopType = isEndless ? VaskScrollView.ListLoopType.Loop : VaskScrollView.ListLoopType.None,
            FixedNumberCell = isEndless,
            IsEnableSpring = !isEndless,
        });
        for (var i = 0; i < cells; i++)
        {
            var plate = Picture($"Cell{i}", $"name_plate_{Bands[i % Bands.Length]}", 220, 54);
            plate.Object.AddChild(Label("Name", Type.Strong.In(Palette.Paper), Bands[i % Bands.Length]));
            // The collider and the trigger sit on every cell, so that a drag begun on a cell
            // reaches the strip. The view must exist by now, as it is passed to the registration.
            plate.Object.Add(new BoxCollider());
            GestureTriggerUtility.RegisterScrollViewGestureTriggerCallback(view, plate.Object.Put(new GestureTrigger()));
            grid.Object.AddChild(plate);
        }
        return view;
    }
}

sealed record Present(int Number)
{
    /// <summary>
    /// Built once, with numbers from 1 to 1000, and shared by each opening of the screen.
    /// </summary>
    public static readonly Present[] Thousand = [.. Enumerable.Range(1, 1000).Select(number => new Present(number))];
}

sealed class ThousandRows : DynamicScrollController<Present, ThousandRow>
{
    protected override void bindEntry(ThousandRow entryView, Present entryModel) => entryView.Show(entryModel.Number);
}

sealed class ThousandRow : Component, IDynamicScrollEntryView
{
    public required Label Number { get; init; }

    /// <summary>
    /// Relies on this component sitting on the tray's own object, where Template puts it, since the
    /// sprite is looked up there.
    /// </summary>
    public Widget GetUIWidget() => Get<Sprite>()!;

    public void DestroyView() { }

    public void Show(int number)
    {
        // Writing into a stack buffer avoids a new string each time a row is filled. Sixteen
        // characters always suffice: "Row " takes 4 and the longest int, with its sign, takes 11.
        Span<char> text = stackalloc char[16];
        text.TryWrite($"Row {number}", out var length);
        Number.SetText(text[..length]);
    }

    public static SceneObject Template()
    {
        var number = Label("Number", Type.Row).ToTheRight().Within(200).At(-170, 0);
        var tray = Picture("Tray", "tray", 390, 64);
        tray.Object.AddChildren(number, Button("Take", Look.Gold, "Take", 120, SmallButtonHeight).At(120, 2));
        return tray.Object.Add(new ThousandRow { Number = number });
    }
}
