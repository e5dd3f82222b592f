using Lanelight.Protocol;

namespace Lanelight.Story;

/// <summary>One chapter in the list. A touch that begins on it drags the list.</summary>
public sealed class StoryCell : Component, ITemplate
{
    /// <summary>A player's record of a chapter. Event chapters go by event and seq, the others by story id.</summary>
    public sealed record StoryData(string storyType, string? status, uint storyId = 0, uint bandId = 0, uint eventId = 0, uint seq = 0)
    {
        /// <summary>Null for a chapter that is unknown or not published yet.</summary>
        public Chapter? FindChapter() => storyType switch
        {
            UserStory.STORY_TYPE_MAIN => Chapter.OfMainStory(storyId),
            UserStory.STORY_TYPE_BAND => Chapter.OfBandStory(bandId, storyId),
            _ => Chapter.OfEventStory(eventId, seq),
        };
    }

    const float Width = 520, Height = 76;

    readonly Label caption = Label("Caption", Type.Strong.Sized(16)).ToTheRight().Within(340);
    readonly Label title = Label("Title", Type.Strong.Sized(22)).ToTheRight().Within(390);
    readonly SceneObject newObj = NewMark();
    readonly SceneObject lockObj = Picture("Lock", "thin_lock").Tinted(Palette.Ink2).Hidden();
    readonly Sprite bgSprite = Picture("Plate", "leaning", Width, Height);
    readonly Sprite bgSpriteActive = Picture("Active", "leaning", Width, Height).Tinted(Palette.Pink).Hidden();
    readonly Sprite pressed = Picture("Pressed", "leaning", Width, Height).Tinted(Palette.Pink.WithAlpha(0.15f)).Hidden();
    GestureTrigger? trigger;
    Action<StoryCell>? onClick;

    public StoryData Story { get; private set; } = new(UserStory.STORY_TYPE_MAIN, UserStory.STATUS_LOCK);

    /// <summary>Null for a chapter that the game's tables don't have: it shows nothing and can't be read.</summary>
    public Chapter? Chapter { get; private set; }

    public bool IsLock { get => lockObj.Active; set => lockObj.Active = value; }

    public bool IsNew { get => newObj.Active; set => newObj.Active = value; }

    public static SceneObject Template()
    {
        var cell = new StoryCell();
        var button = new VaskUIButton { EnableWidget = cell.pressed, ClickSE = ClickSEType.Decide1 }.Calls(cell.OnClickCell);
        return Group(nameof(StoryCell),
            Picture("Shadow", "leaning", Width, Height).Tinted(Palette.Night.WithAlpha(0.2f)).At(0, -4),
            cell.bgSprite,
            cell.bgSpriteActive,
            cell.pressed,
            cell.caption.At(-222, 16),
            cell.title.At(-226, -11),
            cell.newObj.At(206, 0),
            cell.lockObj.At(212, 0))
            .Add(new Panel()).Add(new BoxCollider { Size = new(Width, Height) }).Add(button).Add(cell);
    }

    /// <summary>The cell must stand below its scroll view by now.</summary>
    public void Setup(StoryData story, Action<StoryCell>? onClick)
    {
        (Story, Chapter, this.onClick) = (story, story.FindChapter(), onClick);
        (caption.Text, title.Text) = (Chapter?.Caption ?? "", Chapter?.Title ?? "");
        (IsNew, IsLock) = (story.status == UserStory.STATUS_UNREAD, story.status == UserStory.STATUS_LOCK);
        bgSprite.Color = IsLock ? Palette.Line : Palette.Paper;
        ReleaseSelect();
        if (trigger == null && Object.GetAbove<VaskScrollView>() is { } list)
            GestureTriggerUtility.RegisterScrollViewGestureTriggerCallback(list, trigger = Object.Put(new GestureTrigger()));
    }

    public void Select() => (bgSpriteActive.Object.Active, caption.Color, title.Color) = (true, Palette.Paper, Palette.Paper);

    public void ReleaseSelect() => (bgSpriteActive.Object.Active, caption.Color, title.Color) = (false, Palette.Ink2, Palette.Ink);

    public void OnClickCell() => onClick?.Invoke(this);
}
