using Lanelight.Client;
using Lanelight.Protocol;
using static Lanelight.Frame.ThumbnailBase;
using static Lanelight.Protocol.GameDefine;

namespace Lanelight.Events;

/// <summary>A reward of an event as a row: its picture, which tells more when it is tapped or held, and its name.</summary>
public abstract class EventRewardCell : Component
{
    public const float Height = 104;

    readonly SceneObject thumbnailParent = Group("Thumbnail").Sized(0.92f);
    readonly Label description = Label("Description", Type.Heading.Sized(24)).ToTheRight();

    /// <summary>A reward's name, and how many there are if more than one.</summary>
    public static string Describe(string? rewardType, uint rewardId, uint quantity) =>
        PlayerResourceUtility.GetResourceName(rewardType ?? "", rewardId)
        + (quantity > 1 ? $" {Word("word_countNum", $"{quantity:#,##0}")}" : "");

    /// <summary>The whole template of a row whose picture stands at this place.</summary>
    protected SceneObject Row(float width, float pictureX, params SceneObject[] parts) =>
        Picture(GetType().Name, "tray", width, Height).Object
            .AddChildren([thumbnailParent.At(pictureX, 0), description.Within(370).At(pictureX + 64, 0), .. parts]).Add(this);

    protected void Show(string? rewardType, uint rewardId, uint quantity)
    {
        var type = MasterDataManager.Instance.ConvertPlayerResourceTypeToEnumType(rewardType);
        description.Text = Describe(rewardType, rewardId, quantity);
        if (PlayerResourceUtility.CreateThumbnail(type, rewardId, 1, thumbnailParent, ThumbnailSizeType.SM) is not { } thumbnail)
            return;
        thumbnail.WithoutQuantity().AddDragScrollView();
        if (!PlayerResourceUtility.HasDetails(type))
            thumbnail.DisableCollider();
        thumbnail.Button?.OnClickEvent = thumbnail.Button.OnLongPressEventList = onClickThumbnail;

        void onClickThumbnail() => PlayerResourceUtility.TapResourceInfo(type, rewardId, thumbnail.Object);
    }
}

/// <summary>A reward for so many points, marked when the player has them.</summary>
public sealed class EventTotalEventPointRewardCell : EventRewardCell, ITemplate
{
    public const float Width = 1044;

    readonly Label eventPoint = Label("Points", Type.Page).ToTheLeft().Within(250).At(-236, 0);

    readonly SceneObject getSprite = Group("Reached",
        Picture("Plate", "pill", 170, 44).Tinted(Palette.Mint),
        Picture("Check", "thin_check").Tinted(Palette.Paper).At(-56, 0),
        Label("Text", Type.Strong.In(Palette.Paper), Word("eventReward_reached")).Within(104).At(16, 0)).At(410, 0);

    public static SceneObject Template()
    {
        var cell = new EventTotalEventPointRewardCell();
        return cell.Row(Width, -140, cell.eventPoint, cell.getSprite);
    }

    public void Setup(MasterEventPointReward row, ulong totalEventPoint)
    {
        Show(row.rewardType, row.rewardId, row.rewardQuantity);
        eventPoint.Text = Word("commonEvent_point", $"{row.point:#,##0}");
        getSprite.Active = totalEventPoint >= row.point;
        eventPoint.Color = getSprite.Active ? Palette.Ink3 : Palette.Ink;
    }
}

/// <summary>A reward for a band of places.</summary>
public sealed class EventRankingRewardCell : EventRewardCell, ITemplate
{
    public static SceneObject Template() => new EventRankingRewardCell().Row(496, -192);

    public void Setup(MasterEventRankingReward row) => Show(row.rewardType, row.rewardId, row.rewardQuantity);
}

/// <summary>Names a band of places; it begins at its own place.</summary>
public sealed class EventRankingRewardCaptionCell : Component, ITemplate
{
    readonly Label caption = Label("Caption", Type.Heading.In(Palette.Grape)).ToTheRight().At(52, 0);

    public static SceneObject Template()
    {
        var cell = new EventRankingRewardCaptionCell();
        return Group("Caption", Picture("Crown", "thin_crown").Tinted(Palette.Sun).At(30, 0), cell.caption).Add(cell);
    }

    public void SetText(string text) => caption.Text = text;
}
