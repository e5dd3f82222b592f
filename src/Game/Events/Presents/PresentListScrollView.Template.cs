/*
 * Builds the widget tree of one list and the PresentListScrollView that drives it. Template makes
 * the scroll area, pager and arrows first, hands them to the component's required properties, and
 * then ties the buttons to its click methods. The list starts without cells; Init fills it when
 * the first page has come.
 */
using System.Numerics;
using static Lanelight.Frame.ArrowButton;

namespace Lanelight.Events;

partial class PresentListScrollView
{
    /// <summary>
    /// A row is 104 high with a gap of 8, so the grid steps by 112.
    /// </summary>
    const float ViewHeight = 440, RowHeight = PresentCell.Height + 8, FooterY = -320;

    static readonly Vector2 PAGE_ARROW_MOVEMENT = new(20, 0), ARROW_SCALE = new(0.5f), ARROW_COLLIDER_SIZE = new(250, 150);
    static readonly Vector2 LEFT_ARROW_POSITION = new(-84.8f, -8.6f), RIGHT_ARROW_POSITION = new(89.3f, -10);

    /// <summary>The cells on the screen's plate, and below it the page numbers between their arrows.</summary>
    public static PresentListScrollView Template(ListType kind)
    {
        var isWaiting = kind == ListType.NotReceived;
        // Puts the first cell's centre at (440 - 104) / 2 = 168, so that its upper edge, 52
        // higher, meets the view's edge at 220.
        var grid = Group("Grid").At(0, (ViewHeight - PresentCell.Height) / 2)
            .Put(new Grid { Arrangement = GridArrangement.Vertical, CellHeight = RowHeight });
        var view = ScrollArea("Presents", PresentCell.Width, ViewHeight, grid).Grows();
        var empty = EmptyNote("Empty", "sign_present", isWaiting ? "present_noneWaiting" : "present_noneReceived");

        var page = Label("CurrentPage", Type.Heading).ToTheLeft().Within(40);
        var pages = Label("MaxPage", Type.Heading.In(Palette.Ink2)).ToTheRight().Within(40);
        var left = PageArrow("ArrowButtonLeft", ArrowDirectionType.Left, LEFT_ARROW_POSITION, -PAGE_ARROW_MOVEMENT);
        var right = PageArrow("ArrowButtonRight", ArrowDirectionType.Right, RIGHT_ARROW_POSITION, PAGE_ARROW_MOVEMENT);
        var pager = Group("Pager",
            Picture("Plate", "plate_round", 264, 56),
            page.At(-16, 0),
            Label("Slash", Type.Heading.In(Palette.Ink3), "/"),
            pages.At(16, 0),
            Group("Arrows", left, right).At(-2, 9));

        var list = new PresentListScrollView
        {
            Kind = kind,
            ScrollView = view,
            PresentCellGrid = grid,
            EmptyMessage = empty,
            CurrentPageLabel = page,
            MaxPageLabel = pages,
            LeftArrowButton = left,
            RightArrowButton = right,
            BulkReceiveButton = isWaiting ? Button("ReceiveAll", Look.Primary, Word("present_receiveAll"), 264) : null,
        };
        // The click methods belong to the list, so they can be tied only once it exists.
        left.RegisterOnClickEvent(list.OnClickLeftArrow);
        right.RegisterOnClickEvent(list.OnClickRightArrow);

        var root = Group($"{kind}", view.Object.Parent!.At(-10, -26), empty.At(0, -20), pager.At(0, FooterY).KeepsBottom());
        // The received list has null here and gets no button; setPage allows for that too.
        if (list.BulkReceiveButton is { } button)
            root.AddChild(button.Calls(list.OnClickReceivePresentBulk).At(511, FooterY).KeepsBottom());
        return root.Put(list);
    }

    static ArrowButton PageArrow(string name, ArrowDirectionType direction, Vector2 place, Vector2 swing)
    {
        var arrow = Arrow(name, direction).At(place.X, place.Y);
        arrow.Object.Scale = ARROW_SCALE;
        // The tween runs between zero and the swing, which is -20 across for the left arrow and 20
        // for the right, so the two mirror each other.
        arrow.SetTweenPosition(default, swing);
        arrow.SetColliderSize(ARROW_COLLIDER_SIZE);
        return arrow;
    }
}
