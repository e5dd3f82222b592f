using Lanelight.Content;
using Lanelight.Protocol;
using Lanelight.Story;

namespace Lanelight.Events;

/// <summary>The next reward and the next chapter side by side after a live, each with its picture.</summary>
public sealed class StoryEventNextRewardResultContainer : StoryEventNextRewardContainer
{
    public required SceneObject ThumbnailRoot { get; init; }
    public required Label NextStoryName { get; init; }
    public required UITextureLoader NextStoryImage { get; init; }
    public required Label StoryUnit { get; init; }

    public static StoryEventNextRewardResultContainer Template(float width)
    {
        var (thumbnail, cover) = (Group("Thumbnail").At(-280, 0).Sized(0.9f), LoadedPicture("Cover", 120, 76));
        var (rewardName, storyName, toReward, toStory) = (Name(150), Name(238), Missing(150), Missing(238));
        var storyUnit = Unit();
        var container = new StoryEventNextRewardResultContainer
        {
            NextRewardContainer = Group("Reward", thumbnail, Words(rewardName, toReward, Unit()).At(-226, 0)),
            ThumbnailRoot = thumbnail,
            NextRewardName = rewardName,
            RequireRewardPoint = toReward,
            LabelRewardComplete = Title("storyEvent_rewardsComplete").Within(240, 2).At(-313, 0),
            NextStoryContainer = Group("Story", Framed(cover.Texture), Words(storyName, toStory, storyUnit).At(74, 0)),
            NextStoryImage = cover,
            NextStoryName = storyName,
            StoryUnit = storyUnit,
            RequireStoryPoint = toStory,
            LabelStoryComplete = Title("storyEvent_storiesComplete").Within(220).At(-50, 0),
            AllComplete = CompleteMark().At(250, 0),
        };
        return Plate("Next", width, 120).Object.AddChildren(container.Parts).Put(container);

        static Label Name(float room) => Label("Name", Type.Strong.Sized(18)).ToTheRight().Within(room).At(0, 28);

        static Label Missing(float room) => Label("Missing", Type.Heading.In(Palette.Pink)).ToTheRight().Within(room).At(0, -3);

        static Label Unit() => Label("Unit", Type.Caption, Word("storyEvent_result_pointsToGo")).ToTheRight().At(0, -29);

        static SceneObject Words(params SceneObject[] lines) => Group("Words", lines);
    }

    public override void Setup(uint eventId, ulong currentEventPoint, UserStoryEventStoryList? openStories)
    {
        base.Setup(eventId, currentEventPoint, openStories);
        if (nextEventReward is { } reward)
            PlayerResourceUtility.CreateThumbnail(reward.rewardType ?? "", reward.rewardId, reward.rewardQuantity, ThumbnailRoot,
                ThumbnailBase.ThumbnailSizeType.SM)?.WithoutQuantity().DisableCollider();
        if (nextEventStory is not { } story || Chapter.OfEventStory(eventId, story.seq) is not { } chapter)
            return;
        NextStoryName.Text = Word("storyEvent_result_requireNextEventFormat", story.title);
        if (IsStoryReady)
            StoryUnit.Text = Word("storyEvent_result_readOnPage");
        NextStoryImage.Load(chapter.CoverBundle, chapter.CoverFile);
    }

    protected override string MissingText(ulong points) => $"{points:#,##0}";
}
