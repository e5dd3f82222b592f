/*
 * Fills the two lists of an event's rewards, in small steps that Build runs on the runner. The
 * points list sets its tiers at a fixed distance and is rebuilt at each LoadData, since its marks
 * depend on the player's points. The places list walks down with a running top, because its bands
 * differ in height, and it keeps its rows when the same array comes again.
 */
using System.Collections;
using Lanelight.Protocol;

namespace Lanelight.Events;

/// <summary>The rewards for points, one below the other.</summary>
public sealed class EventTotalEventPointRewardGridController() : EventList(440)
{
    public static EventTotalEventPointRewardGridController Template() =>
        new EventTotalEventPointRewardGridController().Page("Points", EventTotalEventPointRewardCell.Width)
            .Get<EventTotalEventPointRewardGridController>()!;

    public void LoadData(MasterEventPointReward[] tiers, ulong totalEventPoint, Component runner) =>
        Build(AddRows(tiers, totalEventPoint), runner);

    IEnumerator AddRows(MasterEventPointReward[] tiers, ulong totalEventPoint)
    {
        const float Step = EventRewardCell.Height + 8;
        foreach (var (index, tier) in tiers.Index())
        {
            // The place given is the row's middle: tier 2 stands at 2 * 112 + 52 = 276.
            AddRow<EventTotalEventPointRewardCell>(0, (index * Step) + (EventRewardCell.Height / 2)).Setup(tier, totalEventPoint);
            if (index % 4 == 0)
                yield return null;
        }
    }
}

/// <summary>The rewards for places: a caption for each band of places, and below it its rewards in two columns.</summary>
public sealed class EventRankingRewardScrollViewController() : EventList(440)
{
    const float CAPTION_POS_X = -520, CAPTION_HEIGHT = 48, CAPTION_MARGIN_Y = 12;
    /// <summary>
    /// The cells are 496 wide, so with their middles at -262 and 246 a gap of 12 stays between the
    /// columns.
    /// </summary>
    const float HALF_CELL_WIDTH = 254, ADJUST_CELL_POS_X = -8, ADJUST_CELL_POS_Y = 12;

    MasterEventRankingReward[]? shown;

    public static EventRankingRewardScrollViewController Template() =>
        new EventRankingRewardScrollViewController().Page("Places", -2 * CAPTION_POS_X).Get<EventRankingRewardScrollViewController>()!;

    /// <summary>Makes the rows, unless all of them stand already.</summary>
    public void LoadData(MasterEventRankingReward[] rewards, Component runner)
    {
        // This compares the array itself and not its contents. A build that hasn't come to its end
        // leaves IsBuilt false, so the rows are then made anew.
        if (IsBuilt && rewards == shown)
            return;
        shown = rewards;
        Build(AddBands(rewards), runner);
    }

    IEnumerator AddBands(MasterEventRankingReward[] rewards)
    {
        // The upper edge of what comes next. For a first band of three rewards the caption stands
        // at 24, the first pair at 100 and the third reward alone in the left column at 216; the
        // next band begins at 292.
        var top = 0f;
        // GroupBy doesn't sort, so bands come in the order in which their first rewards stand in
        // the array. Only fromRank parts them, and the caption takes toRank from the first reward.
        foreach (var band in rewards.GroupBy(reward => reward.fromRank))
        {
            AddRow<EventRankingRewardCaptionCell>(CAPTION_POS_X, top + (CAPTION_HEIGHT / 2), "caption").SetText(Caption(band.First()));
            top += CAPTION_HEIGHT;
            foreach (var pair in band.Chunk(2))
            {
                foreach (var (column, reward) in pair.Index())
                    AddRow<EventRankingRewardCell>((column == 0 ? -HALF_CELL_WIDTH : HALF_CELL_WIDTH) + ADJUST_CELL_POS_X,
                        top + (EventRewardCell.Height / 2)).Setup(reward);
                top += EventRewardCell.Height + ADJUST_CELL_POS_Y;
                yield return null;
            }
            top += CAPTION_MARGIN_Y;
        }
    }

    static string Caption(MasterEventRankingReward band) => band.fromRank == band.toRank
        ? Place(band.fromRank)
        : Place(band.fromRank) + Word("word_betweenFrom") + Place(band.toRank);

    static string Place(uint rank) => Word("commonEvent_ranking_personal", $"{rank:#,##0}");
}
