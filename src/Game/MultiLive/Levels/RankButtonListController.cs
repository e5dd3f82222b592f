/*
 * Runs a horizontal carousel of room levels, either the everyday ones or those of one weekday.
 * Template wires up touch and arrows, and Init makes a button for each level, sets the scroll
 * callbacks and jumps to the saved place. The scroll position is the only record of the choice:
 * CurrentButtonIndex is worked out from it, and arrows, page icons and the saved index follow from
 * that. Arrows, taps and drags all move the grid, and onScrollButtonList restyles the buttons as
 * it goes. OnExit saves the choice and has to come before DestoryRankButton, which empties the
 * list.
 */
using System.Numerics;
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Protocol;
using static Lanelight.MultiLive.VaskRoomProperties;

namespace Lanelight.MultiLive;

/// <summary>A carousel of levels. The one in the middle is the choice; its neighbours shrink, straighten and stand back.</summary>
public sealed class RankButtonListController : Component
{
    const float CURRENT_BUTTON_SCALE = 0.8f, CURRENT_BUTTON_ANGLE = -10, NOT_CURRENT_BUTTON_POSITION_OFFSET = 70;
    const float CellWidth = 350;

    readonly List<MultiPlayRankButton> rankButtonList = [];
    readonly ArrowButton arrowBackward = Arrow("Previous", ArrowButton.ArrowDirectionType.Left).At(-228, 0);
    readonly ArrowButton arrowForward = Arrow("Next", ArrowButton.ArrowDirectionType.Right).At(228, 0);
    readonly PageController pageController = Group("Pages").At(0, -216).Put(new PageController());
    readonly VaskScrollView scrollView = new()
    {
        CellGrid = Group("Cells").Put(new Grid { CellWidth = CellWidth }),
        ScrollType = VaskScrollView.ListScrollType.Horizontal,
        SnapType = VaskScrollView.ListSnapType.Near,
        ScrollMovementMin = 16,
        ScrollMovementMax = 34,
    };

    public required RoomType RoomType { get; init; }

    public int ListCount => rankButtonList.Count;

    /// <summary>The one nearest to the middle, also during a move; none in an empty carousel.</summary>
    public MultiPlayRankButton? CurrentButton => rankButtonList.ElementAtOrDefault(CurrentButtonIndex);

    /// <summary>
    /// The grid moves left as the list advances, hence the minus: at X = -400, 400 / 350 is 1.14,
    /// which rounds to index 1. The clamp covers a drag past either end, and the inner Max keeps
    /// the upper bound at 0 for an empty list, since Math.Clamp throws when it lies below the lower
    /// one.
    /// </summary>
    int CurrentButtonIndex => Math.Clamp((int)MathF.Round(-scrollView.CellGrid.Object.X / CellWidth), 0, Math.Max(0, ListCount - 1));

    public static RankButtonListController Template(RoomType roomType)
    {
        var list = new RankButtonListController { RoomType = roomType };
        // Takes drags that start beside the buttons; those that start on a button go through the
        // trigger that createCell puts there.
        var touch = Group("Touch").Add(new BoxCollider { Size = new(1334, 380) }).Put(new GestureTrigger());
        GestureTriggerUtility.RegisterScrollViewGestureTriggerCallback(list.scrollView, touch);
        list.arrowForward.RegisterOnClickEvent(list.OnClickArrowForward);
        list.arrowBackward.RegisterOnClickEvent(list.OnClickArrowBack);
        return Group($"{roomType}Rooms", touch, list.scrollView.CellGrid, list.pageController, list.arrowBackward, list.arrowForward)
            .Add(list.scrollView).Put(list);
    }

    /// <summary>Builds the buttons and turns to the level that was looked at last. Day and term count for weekly levels only.</summary>
    public void Init(uint dayOfWeek, bool isOutOfTerm)
    {
        var total = RoomLevels.MainDeckTotal;
        // A weekly carousel out of term gets no buttons at all, and the steps below then run with
        // a count of 0.
        if (RoomType == RoomType.Normal)
            RoomLevels.Everyday.ForEach(level => createCell($"RankButton{level.id}", level, null, total));
        else if (!isOutOfTerm)
            RoomLevels.OfDay(dayOfWeek).ForEach(level => createWeeklyCell(level, total));

        // The buttons have to exist by now, as ListCount counts them.
        scrollView.Init(ListCount);
        scrollView.OnScrollCallback = scrollView.OnDragCallback = onScrollButtonList;
        scrollView.OnBeginDragCallback = onBeginDrag;
        // The arrows are hidden when a drag or a commanded move starts, and come back only here,
        // once the new place is known.
        scrollView.OnFinishScrollCallback = _ => setActiveArrow(true);
        // A single level needs no paging, so it is passed as 0 pages.
        pageController.Init(ListCount > 1 ? ListCount : 0);

        var cache = PersistentDataUtility.LoadInAppCacheData() ?? new();
        var saved = RoomType == RoomType.Weekly ? cache.lastSelectedWeeklyMultiPlayRoomIndex : cache.lastSelectedMultiPlayRoomIndex;
        // The saved index may come from a longer list, such as another weekday's: a saved 4 in a
        // list of 3 falls back to the first level.
        scrollView.ScrollToPositionNoInterval(PlaceOf(saved < ListCount ? (int)saved : 0));
        // Styles the buttons and picks the page icon for the starting place, before any scroll has
        // happened.
        onScrollButtonList();
    }

    public void OnClickArrowForward() => MoveTo(CurrentButtonIndex + 1);

    public void OnClickArrowBack() => MoveTo(CurrentButtonIndex - 1);

    /// <summary>
    /// Empty for an everyday carousel, whose buttons hold null here; OfType drops those.
    /// </summary>
    public List<MasterWeeklyMultiLiveDifficulty> GetRoomWeeklyMultiLiveDifficultyList() =>
        [.. rankButtonList.Select(button => button.WeeklyMultiLiveDifficultyMaster).OfType<MasterWeeklyMultiLiveDifficulty>()];

    /// <summary>Remembers the level in the middle.</summary>
    public void OnExit() => PersistentDataUtility.ChangeInAppCacheData(cache =>
    {
        if (RoomType == RoomType.Weekly)
            cache.lastSelectedWeeklyMultiPlayRoomIndex = (uint)CurrentButtonIndex;
        else
            cache.lastSelectedMultiPlayRoomIndex = (uint)CurrentButtonIndex;
    });

    public void DestoryRankButton()
    {
        // Both have to go together, or a later Init would add its buttons behind destroyed ones
        // and count them too.
        scrollView.DestoryCell();
        rankButtonList.Clear();
    }

    /// <summary>
    /// The grid position that brings a button to the middle, the reverse of CurrentButtonIndex:
    /// index 2 lies at -700.
    /// </summary>
    static Vector2 PlaceOf(int index) => new(-index * CellWidth, 0);

    MultiPlayRankButton createCell(string name, MasterMultiLiveDifficulty level, MasterWeeklyMultiLiveDifficulty? weekly, uint deckTotal)
    {
        var cell = WidgetUtil.InstantiateTemplate(MultiPlayRankButton.Template, scrollView.CellGrid.Object, name)
            .Get<MultiPlayRankButton>()!;
        // A deck that meets the requirement exactly is enough.
        cell.Init(level, weekly, deckTotal >= level.requiredTotalParam);
        cell.Button.Calls(() => onClickRankButton(cell));
        GestureTriggerUtility.RegisterScrollViewGestureTriggerCallback(scrollView, cell.Button.Object.Put(new GestureTrigger()));
        rankButtonList.Add(cell);
        return cell;
    }

    void createWeeklyCell(MasterWeeklyMultiLiveDifficulty level, uint deckTotal)
    {
        // The weekly row is turned into an ordinary level as well, so that the button reads name,
        // bonus and requirement the same way for both kinds.
        var cell = createCell($"WeeklyRankButton{level.id}", new(level), level, deckTotal);
        WidgetUtil.InstantiateTemplate(RankButtonWeeklyDecoration.Template, cell.OptionalRoot, "decoration")
            .Get<RankButtonWeeklyDecoration>()!.Init(level.dayOfWeek);
    }

    void onClickRankButton(MultiPlayRankButton button)
    {
        // The middle button is chosen already, so a tap on it moves nothing. An unlocked neighbour
        // waits until the list stands still.
        if (button == CurrentButton || (!button.IsLocked && scrollView.CurrentScrollState != VaskScrollView.ScrollState.None))
            return;
        SoundManager.Instance.PlaySEOneShot("decide_1");
        MoveTo(rankButtonList.IndexOf(button));
    }

    void MoveTo(int index)
    {
        scrollView.ScrollToCommandedPosition(PlaceOf(Math.Clamp(index, 0, ListCount - 1)));
        setActiveArrow(false);
    }

    void onBeginDrag()
    {
        SoundManager.Instance.PlaySEOneShot("SE_UI_SCROLL");
        setActiveArrow(false);
    }

    void onScrollButtonList()
    {
        foreach (var cell in rankButtonList)
        {
            // The cell's signed distance from the middle. Halfway to the next place, at x = 175,
            // away is 0.5, which gives an angle of -5 and a shift of 35; from 350 on, away stays
            // at 1 and the cell stands straight.
            var x = scrollView.CellGrid.Object.X + cell.Object.X;
            var away = Math.Min(1, MathF.Abs(x) / CellWidth);
            cell.Object.Scale = new Vector2(Between.At(1, CURRENT_BUTTON_SCALE, away));
            cell.Object.Rotation = CURRENT_BUTTON_ANGLE * (1 - away);
            // Shifts the button inside its cell, outwards on the side where it stands. The cell
            // itself must keep its X, because the distance above is measured from it.
            cell.Button.Object.X = MathF.CopySign(NOT_CURRENT_BUTTON_POSITION_OFFSET * away, x);
            // The tolerance of 1 allows for rounding, and the glow goes out as soon as the button
            // leaves the middle.
            cell.setSelectGuide(MathF.Abs(x) < 1);
        }
        pageController.ChangeIconIndex(CurrentButtonIndex);
    }

    /// <summary>An arrow shows only where there is a level to turn to.</summary>
    void setActiveArrow(bool isActive)
    {
        // With a single level or none, neither condition holds and both arrows stay hidden.
        Switch(arrowBackward, CurrentButtonIndex > 0);
        Switch(arrowForward, CurrentButtonIndex < ListCount - 1);

        void Switch(ArrowButton arrow, bool leadsOn)
        {
            arrow.ResetPosition();
            if (isActive && leadsOn)
                arrow.Show();
            else
                arrow.Hide();
        }
    }
}
