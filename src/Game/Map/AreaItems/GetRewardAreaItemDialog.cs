/*
 * Presents a town item as a reward. Template lays out the thumbnail, texts and one talk cell, and
 * SetupRewards fills them from the item's master entry, or logs an error and closes when there is
 * none.
 */
using Lanelight.Client;
using Lanelight.Events;

namespace Lanelight.Map;

/// <summary>Shows a thing for the town that the player has been given, and who will talk about it.</summary>
public sealed class GetRewardAreaItemDialog : RewardDialog, ITemplate, IRewardNotice<uint>
{
    public required AreaItemThumbnail Thumb { get; init; }
    public required Label Level { get; init; }
    public required Label ItemName { get; init; }
    public required Label DescriptionLabel { get; init; }
    /// <summary>
    /// The same cell as in the detail dialog's list, but never locked here, so the names stay
    /// visible.
    /// </summary>
    public required AreaShopCpTalkCell Characters { get; init; }

    public static new SceneObject Template()
    {
        const float Left = -130, Width = 510;
        var dialog = new GetRewardAreaItemDialog
        {
            Thumb = AreaItemThumbnail.Template(-270, 62),
            Level = Label("Level", Type.Strong.In(Palette.Pink)).ToTheRight().At(Left, 116),
            ItemName = Label("Name", Type.Heading).ToTheRight().Within(Width).At(Left, 78),
            DescriptionLabel = Label("Description", Type.Body.In(Palette.Ink2)).ToTheRight().Within(Width, 2).At(Left, 26),
            Characters = AreaShopCpTalkCell.Template().At(0, -130).Get<AreaShopCpTalkCell>()!,
        };
        // The rays share the thumbnail's centre at (-270, 62); move both together.
        var contents = Group("Contents",
            Rays("Rays", 270).At(-270, 62), dialog.Thumb, dialog.Level, dialog.ItemName, dialog.DescriptionLabel, dialog.Characters);
        return Window(dialog, DialogSize.L, "word_reward", contents, "dialog_button_ok");
    }

    public void SetupRewards(uint areaItemId)
    {
        if (MasterDataManager.Instance.GetMasterAreaItem(areaItemId) is not { } item)
        {
            Log.Error($"There is no area item {areaItemId}");
            Close();
            return;
        }
        Thumb.Show(areaItemId);
        (ItemName.Text, DescriptionLabel.Text) = (item.areaItemName ?? "", item.description ?? "");
        Level.Text = Word("word_lv") + item.level;
        Characters.Setup(item);
        // Null and an empty list both fail the pattern, so the row is hidden when nobody talks
        // about the thing. Setup accepts either.
        Characters.Object.Active = item.characterIds is [_, ..];
    }
}
