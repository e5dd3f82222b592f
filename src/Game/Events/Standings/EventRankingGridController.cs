/*
 * Fills a scrolling list with a ranking's rows and then brings the player's own row to the middle.
 * LoadData hands the AddRows iterator to Build, which clears the old rows first and then runs it
 * step by step on the runner. The list counts as built only when AddRows has ended, and that
 * includes the wait for its tab to show.
 */
using System.Collections;
using Lanelight.Protocol;

namespace Lanelight.Events;

/// <summary>The rows of one ranking. When they stand and show, it scrolls to the player's own.</summary>
public sealed class EventRankingGridController() : EventList(524)
{
    const float RowHeight = EventRankingCell.Height + 8;

    public required SceneObject NoData { get; init; }

    /// <summary>What stands in place of the rows when there are none.</summary>
    public required Label NoDataLabel { get; init; }

    public static EventRankingGridController Template(string name, string noDataKey)
    {
        var words = Label("NoData", Type.Body.In(Palette.Ink2), Word(noDataKey));
        var noData = Column(24, Picture("Sign", "thin_crown", 96, 96).Tinted(Palette.Line), words).At(0, -60).Hidden();
        var list = new EventRankingGridController { NoData = noData, NoDataLabel = words };
        list.Page(name, EventRankingCell.Width, noData);
        return list;
    }

    public void LoadData(RankingUserList? list, Component runner) => Build(AddRows(list?.entries ?? []), runner);

    IEnumerator AddRows(RankingUser[] rows)
    {
        NoData.Active = rows is [];
        foreach (var (index, row) in rows.Index())
        {
            AddRow<EventRankingCell>(0, (index * RowHeight) + (EventRankingCell.Height / 2), row.ownFlg ? "own" : "cell").Setup(row);
            // Pauses after rows 0, 4, 8 and so on: the first step makes one row, the later ones up
            // to four.
            if (index % 4 == 0)
                yield return null;
        }
        // On a hidden tab the rows are made but the scroll waits here, and IsBuilt stays false
        // until the tab has been shown.
        while (!Object.ActiveInScene)
            yield return null;
        if (Array.FindLastIndex(rows, row => row.ownFlg) is >= 0 and var own)
            ScrollToMiddle(own, rows.Length);
    }

    void ScrollToMiddle(int row, int rows)
    {
        var shown = View.Panel.ClipSize.Y;
        // Held at 0 or more, since Clamp throws when its upper bound lies under the lower one:
        // four rows take up 440, less than a view of 524.
        var end = Math.Max(0, ((rows - 1) * RowHeight) + EventRankingCell.Height - shown);
        // With 20 rows in a view of 524, end is 19 * 112 + 104 - 524 = 1708. Row 10 then goes to
        // 1120 - 210 = 910, while row 0 is held at 0 and row 19 at 1708.
        var myRankPos = Math.Clamp((row * RowHeight) - ((shown - EventRankingCell.Height) / 2), 0, end);
        // Move takes a distance and not a place, so each step passes the difference from where the
        // view is now.
        View.Object.Animate(View.Object.Y, myRankPos, 0.15f, y => View.Move(y - View.Object.Y), Ease.Linear)
            .After(0.05f).Then(View.RestrictWithinBounds);
    }
}
