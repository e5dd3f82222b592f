/*
 * Offers two tiles, one for the event's chapters and one for its badge exchange. Template builds
 * both and ties their taps to a menu instance, which the event's screen then fills: Setup first,
 * for the id, music and badge count, and after it SetupStoryBadge and ShowLimitBalloon from the
 * server's answer. The tap handlers use the id that Setup stored.
 */
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Protocol;
using Lanelight.Story;
using static Lanelight.Protocol.UserStoryEventTopResponse;

namespace Lanelight.Events;

/// <summary>The two ways out of an event's screen: to its chapters, and to the exchange for its badges.</summary>
public sealed class StoryEventBasicMenu : Component
{
    const float TileWidth = 281, TileHeight = 84, TextX = -52;

    readonly SceneObject newStoryBadgeSprite = NewMark().At(-108, 40);
    readonly CurrencyIcon eventBadgeImage = CurrencyIcon.Template(64).At(-96, 0);
    readonly Label eventBadgeCountLabel = Label("Count", Type.Heading.Sized(24).In(Palette.Coral)).ToTheRight().Within(170).At(TextX, -14);
    readonly Label eventBadgeBalloonLimitLabel = Label("Limit", Type.Strong.Sized(16).In(Palette.Paper)).Within(170);
    readonly SceneObject eventBadgeBalloon;
    uint eventId;
    SoundAssetBundleFileElement? bgmElement;

    /// <summary>
    /// Built in the constructor because the balloon contains eventBadgeBalloonLimitLabel, and a
    /// field initializer can't refer to another instance field.
    /// </summary>
    StoryEventBasicMenu() => eventBadgeBalloon =
        Group("Balloon", Picture("Plate", "leaning_small", 196, 30).Tinted(Palette.Pink), eventBadgeBalloonLimitLabel).At(36, 50);

    static MasterDataManager Master => MasterDataManager.Instance;

    public static SceneObject Template()
    {
        var menu = new StoryEventBasicMenu();
        var story = Plate("Story", TileWidth, TileHeight).Object.AddChildren(
            Picture("Back", "box", 58, 58).Tinted(Palette.Line).At(-96, 0),
            Picture("Sign", "thin_book", 42, 42).Tinted(Palette.Grape).At(-96, 0),
            Label("Title", Type.Strong, Word("storyEvent_story")).ToTheRight().Within(170).At(TextX, 14),
            Label("Hint", Type.Caption, Word("storyEvent_storyHint")).ToTheRight().Within(170).At(TextX, -14),
            menu.newStoryBadgeSprite);
        var exchange = Plate("Exchange", TileWidth, TileHeight).Object.AddChildren(
            menu.eventBadgeImage,
            Label("Title", Type.Strong, Word("storyEvent_exchange")).ToTheRight().Within(170).At(TextX, 14),
            menu.eventBadgeCountLabel,
            menu.eventBadgeBalloon);
        // The menu component sits on the row that holds both tiles, so destroying its object
        // removes them together.
        return Row(Pressable(story, menu.OnClickEventStoryButton), Pressable(exchange, menu.OnClickEventBadgeExchangeButton)).Add(menu);
    }

    public void Setup(uint eventId, SoundAssetBundleFileElement? bgmElement)
    {
        (this.eventId, this.bgmElement) = (eventId, bgmElement);
        eventBadgeImage.ShowBadge(eventId);
        var badge = Master.GetMasterEventItemByEventId(eventId);
        // An event without a badge item asks for the count of item id 0.
        eventBadgeCountLabel.Text = $"{UserDataMoneyUtility.GetEventItemBadges((int)(badge?.eventItemId ?? 0)):#,##0}";
    }

    /// <summary>
    /// One unread chapter is enough. A missing list gives null, which the comparison with true
    /// turns into a hidden mark.
    /// </summary>
    public void SetupStoryBadge(UserStoryEventTopResponse top) =>
        newStoryBadgeSprite.Active = top.userStoryEventStories?.entries?.Any(chapter => chapter.status == UserStory.STATUS_UNREAD) == true;

    /// <summary>Once no more badges can be won, it says how long they can be spent.</summary>
    public void ShowLimitBalloon(UserStoryEventTopResponse top)
    {
        var hasEnded = top.eventStatus is EVENT_STATUS_COLLECTION or EVENT_STATUS_RESULT;
        // Null while the event is open or before it starts, and also when the master data lacks
        // the event; in each case the balloon stays hidden.
        var end = hasEnded ? Master.GetMasterEvent(eventId)?.eventExchangesEndAt : null;
        eventBadgeBalloon.Active = end != null;
        // Written even when the balloon is hidden; the 0 only stands in for the missing time and
        // isn't seen.
        eventBadgeBalloonLimitLabel.Text = Word("word_expire", new DateTimeUtc(end ?? 0).Text);
    }

    public void OnClickEventStoryButton()
    {
        // The event's music goes along, so that the chapter list can use the same piece.
        ScreenLayerStorySelect.Open(ScreenLayerStorySelect.ShowMode.EventStory, eventId, bgmElement);
        ScreenManager.Instance.ShowCoverBg("normalBG");
    }

    public void OnClickEventBadgeExchangeButton() => ScreenLayerEventBadgeExchange.Open(Master.GetMasterEvent(eventId));
}
