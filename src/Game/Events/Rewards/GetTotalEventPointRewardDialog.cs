/*
 * Announces one reward for event points with a picture, its name and the points that were needed.
 * Template builds the window with an empty place for the picture, and SetupReward fills it by the
 * reward's type.
 */
using Lanelight.Client;
using Lanelight.Protocol;
using static Lanelight.Frame.ThumbnailBase;
using static Lanelight.Protocol.GameDefine;

namespace Lanelight.Events;

/// <summary>Shows a reward that the player's event points have reached, and how many points it took.</summary>
public sealed class GetTotalEventPointRewardDialog : RewardDialog, ITemplate
{
    public required SceneObject ThumbPos { get; init; }
    public required Label ItemLabel { get; init; }
    public required Label MessageLabel { get; init; }

    public static new SceneObject Template()
    {
        var dialog = new GetTotalEventPointRewardDialog
        {
            ThumbPos = Group("Thumbnail").At(0, 46),
            ItemLabel = Label("Item", Type.Heading.Sized(24)).Within(540).At(0, -62),
            MessageLabel = Label("Message", Type.Body.In(Palette.Ink2)).Within(540).At(0, -108),
        };
        var contents = Group("Contents", Rays("Rays", 236).At(0, 46), dialog.ThumbPos, dialog.ItemLabel, dialog.MessageLabel);
        return Window(dialog, DialogSize.M, "dialog_eventReward_title", contents, "dialog_button_ok");
    }

    public void SetupReward(PlayerResource reward, ulong needEventPoint)
    {
        // Converted once, so that the name, the amount and the picture below all go by the same
        // enum value.
        var type = MasterDataManager.Instance.ConvertPlayerResourceTypeToEnumType(reward.resourceType);
        var name = PlayerResourceUtility.GetResourceName(type, reward.resourceId);
        // Only these types are named with their amount, for instance 5,000 coins; any other shows
        // its name alone.
        var isCounted = type is ResourceType.coin or ResourceType.star or ResourceType.item or ResourceType.event_item
            or ResourceType.practice_ticket or ResourceType.gacha_ticket;
        ItemLabel.Text = isCounted ? Word("word_itemCount", name, $"{reward.quantity:#,##0}") : name;
        MessageLabel.Text = Word("dialog_eventReward_description", $"{needEventPoint:#,##0}");

        // A degree has its own image instead of a common thumbnail. The other branch allows for a
        // type that yields no thumbnail.
        if (type == ResourceType.degree)
            PlayerResourceUtility.CreateDegreeImageBody(reward.resourceId, ThumbPos, ThumbnailSizeType.M).DisableCollider();
        else
            PlayerResourceUtility.CreateThumbnail(type, reward.resourceId, reward.quantity, ThumbPos, ThumbnailSizeType.M)
                ?.DisableCollider();
    }
}
