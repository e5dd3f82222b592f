/*
 * Extends the next-reward display with a thumbnail for the reward and a cover for the chapter.
 * Template builds the two halves, with their completion labels, and hands them over as the parts
 * that the base class works with. Setup lets the base class run first and then adds pictures for
 * the reward and story that it leaves in nextEventReward and nextEventStory.
 */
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

    public static StoryEventNextRewardResultContainer Template(float width)
    {
        var (thumbnail, cover) = (Group("Thumbnail").At(-280, 0).Sized(0.9f), LoadedPicture("Cover", 120, 76));
        // The widths follow from the places below: 150 from -226 ends at -76, before the cover's
        // edge at -60, and 238 from 74 ends at 312, inside the plate.
        var (rewardName, storyName, toReward, toStory) = (Name(150), Name(238), Missing(150), Missing(238));
        var container = new StoryEventNextRewardResultContainer
        {
            NextRewardContainer = Group("Reward", thumbnail, Words(rewardName, toReward).At(-226, 0)),
            ThumbnailRoot = thumbnail,
            NextRewardName = rewardName,
            RequireRewardPoint = toReward,
            LabelRewardComplete = Title("storyEvent_rewardsComplete").Within(240, 2).At(-313, 0),
            NextStoryContainer = Group("Story", Framed(cover.Texture), Words(storyName, toStory).At(74, 0)),
            NextStoryImage = cover,
            NextStoryName = storyName,
            RequireStoryPoint = toStory,
            LabelStoryComplete = Title("storyEvent_storiesComplete").Within(220, 2).At(-50, 0),
            AllComplete = CompleteMark().At(250, 0),
        };
        return Plate("Next", width, 120).Object.AddChildren(container.Parts).Put(container);

        static Label Name(float room) => Label("Name", Type.Strong.Sized(18)).ToTheRight().Within(room).At(0, 28);

        static Label Missing(float room) => Label("Missing", Type.Heading.In(Palette.Pink)).ToTheRight().Within(room).At(0, -3);

        static SceneObject Words(Label name, Label missing) =>
            Group("Words", name, missing, Label("Unit", Type.Caption, Word("storyEvent_result_pointsToGo")).ToTheRight().At(0, -29));
    }

    public override void Setup(uint eventId, ulong currentEventPoint)
    {
        // Must come first, because the code below reads the next reward and story after it.
        base.Setup(eventId, currentEventPoint);
        if (nextEventReward is { } reward)
            PlayerResourceUtility.CreateThumbnail(reward.rewardType ?? "", reward.rewardId, reward.rewardQuantity, ThumbnailRoot,
                ThumbnailBase.ThumbnailSizeType.SM)?.WithoutQuantity().DisableCollider();
        // Without a next story, or a chapter for it, the name and cover are left as they are.
        if (nextEventStory is not { } story || Chapter.OfEventStory(eventId, story.seq) is not { } chapter)
            return;
        NextStoryName.Text = Word("storyEvent_result_requireNextEventFormat", story.title);
        NextStoryImage.Load(chapter.CoverBundle, chapter.CoverFile);
    }

    /// <summary>
    /// Gives the bare number, such as 1,234, because the "Unit" label below it supplies the words.
    /// </summary>
    protected override string MissingText(ulong points) => $"{points:#,##0}";
}
