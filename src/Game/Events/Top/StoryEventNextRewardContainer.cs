/*
 * Tells the player what comes next and how far off it is. Setup finds the first chapter and the
 * first reward beyond the player's points, then shows for each either its details or a caption
 * that all are done, and passes the reward table to the RewardRoad below it, if there is one.
 * Template builds the plate for the event's screen; the class is open, so a subclass can supply
 * other parts and its own wording through MissingText.
 */
using Lanelight.Client;
using Lanelight.Protocol;
using Lanelight.Story;

namespace Lanelight.Events;

/// <summary>The next reward and the next chapter that lie ahead of the player's points, and how many are missing to each.</summary>
public class StoryEventNextRewardContainer : Component
{
    /// <summary>
    /// The road is built narrower by this factor and then enlarged by it. At a width of 626 it is
    /// made about 347 wide and appears 486 wide, with its stops 1.4 times larger.
    /// </summary>
    const float RoadSize = 1.4f;

    public required SceneObject NextRewardContainer { get; init; }
    public required Label NextRewardName { get; init; }
    public required Label RequireRewardPoint { get; init; }
    public required Label LabelRewardComplete { get; init; }
    public required SceneObject NextStoryContainer { get; init; }
    public required Label RequireStoryPoint { get; init; }
    public required Label LabelStoryComplete { get; init; }
    public required SceneObject AllComplete { get; init; }

    /// <summary>
    /// Both are set by Setup, and null means that nothing lies ahead.
    /// </summary>
    protected MasterStoryEventStory? nextEventStory { get; private set; }
    protected MasterEventPointReward? nextEventReward { get; private set; }

    /// <summary>The plate of the event's screen, where the next reward lies on a road of those before and after it.</summary>
    public static StoryEventNextRewardContainer Template(float width, float height)
    {
        // Edges of the content around the plate's centre. For 626 by 430 they are -285, 285, 181
        // and -181.
        var (left, right, top, bottom) = (28 - (width / 2), (width / 2) - 28, (height / 2) - 34, 34 - (height / 2));
        var name = Label("Name", Type.Row.In(Palette.Ink2)).ToTheRight().Within(220).At(left + 138, top);
        var (toReward, toStory) = (Missing().At(right, top), Missing().At(right, bottom));
        // Each container shares its place with the caption that replaces it. AllComplete may lie
        // where the missing reward points stand, since it shows only when that container is
        // hidden; its plate is 140 wide, so 70 in from the edge makes it end flush right.
        var container = new StoryEventNextRewardContainer
        {
            NextRewardContainer = Group("Reward", Title("storyEvent_nextReward").At(left, top), name, toReward),
            NextRewardName = name,
            RequireRewardPoint = toReward,
            LabelRewardComplete = Title("storyEvent_rewardsComplete").At(left, top),
            NextStoryContainer = Group("Story", Title("storyEvent_nextStory").At(left, bottom), toStory),
            RequireStoryPoint = toStory,
            LabelStoryComplete = Title("storyEvent_storiesComplete").At(left, bottom),
            AllComplete = CompleteMark().At(right - 70, top),
        };
        return Plate("Next", width, height).Object.AddChildren(
        [
            RewardRoad.Template((width - 140) / RoadSize).Object.Sized(RoadSize).At(0, 26),
            Fill("Line", Palette.Line, width - 56, 2).At(0, bottom + 30),
            .. container.Parts,
        ]).Put(container);

        static Label Missing() => Label("Missing", Type.Strong.Sized(18).In(Palette.Pink)).ToTheLeft().Within(200);
    }

    protected SceneObject[] Parts => [NextRewardContainer, LabelRewardComplete, NextStoryContainer, LabelStoryComplete, AllComplete];

    /// <summary>
    /// Both go by the order of their tables; what lies at exactly these points counts as reached. A chapter that an earlier turn of the
    /// event has opened is passed over.
    /// </summary>
    public virtual void Setup(uint eventId, ulong currentEventPoint)
    {
        // An unknown event gives empty tables, which Setup then shows as complete.
        var tiers = MasterDataManager.Instance.GetMasterEvent(eventId)?.pointRewards ?? [];
        var chapters = MasterDataManager.Instance.GetMasterStoryEvent(eventId)?.stories ?? [];
        // With chapters at 100, 300 and 600 and 300 points, the third is picked and 300 are
        // missing. If its seq is among those already reached, there is no next chapter.
        nextEventStory = chapters.FirstOrDefault(chapter => currentEventPoint < chapter.releasePt
            && StorySelectableEventStory.ReachedIn(eventId).All(reached => reached.seq != chapter.seq));
        // The same tier that RewardRoad marks as next: it counts the leading tiers up to these
        // points, and this is the first one past them.
        nextEventReward = tiers.FirstOrDefault(tier => currentEventPoint < tier.point);

        (NextStoryContainer.Active, LabelStoryComplete.Object.Active) = (nextEventStory != null, nextEventStory == null);
        (NextRewardContainer.Active, LabelRewardComplete.Object.Active) = (nextEventReward != null, nextEventReward == null);
        AllComplete.Active = nextEventStory == null && nextEventReward == null;
        // The points are unsigned, but the difference can't wrap: a chapter or reward is picked
        // only if it lies above the current points.
        if (nextEventStory is { } story)
            RequireStoryPoint.Text = MissingText(story.releasePt - currentEventPoint);
        if (nextEventReward is { } reward)
        {
            RequireRewardPoint.Text = MissingText(reward.point - currentEventPoint);
            NextRewardName.Text = EventRewardCell.Describe(reward.rewardType, reward.rewardId, reward.rewardQuantity);
        }
        // Gets the whole table even when all is reached, so that the road can show the last stops
        // and a full bar. A layout without a road is passed over.
        Object.GetBelow<RewardRoad>()?.Setup(tiers, currentEventPoint);
    }

    protected virtual string MissingText(ulong points) => Word("storyEvent_toGo", Word("commonEvent_point", $"{points:#,##0}"));

    protected static Label Title(string key) => Label("Title", Type.Strong, Word(key)).ToTheRight();

    protected static SceneObject CompleteMark() => Group("AllComplete",
        Picture("Plate", "leaning_small", 140, 34).Tinted(Palette.Mint),
        Label("Text", Type.Strong.Sized(18).In(Palette.Paper), Word("storyEvent_allComplete")).Within(116));
}
