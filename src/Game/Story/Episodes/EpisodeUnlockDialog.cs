/*
 * Shows the materials and card level that an episode needs and enables the OK button only if the
 * player meets them all. Setup fills the texts and passes each cost to ShowCost, which adds a
 * thumbnail for a new material and tells whether the player owns enough. The dialog sends no
 * request itself: pressing OK closes it and hands over to the opener's callback.
 */
using Lanelight.Cards;
using Lanelight.Client;
using Lanelight.Protocol;

namespace Lanelight.Story;

/// <summary>What an episode costs, beside what the player has. It can be accepted only with all of it, at the needed card level.</summary>
public sealed class EpisodeUnlockDialog : SelectableCommonDialog, ITemplate
{
    const float MaterialSpacing = 180;

    readonly Label messageLabel = Label("Message", Type.Body).Within(560);
    readonly Label needLevelLabel = Label("Level", Type.Strong).Within(560);
    readonly SceneObject needMaterialPlace = Group("Materials");
    /// <summary>
    /// Its count also places the thumbnails and centres their row. Nothing empties it, so Setup
    /// counts on a single call per dialog.
    /// </summary>
    readonly HashSet<uint> shownMaterials = [];

    public static new SceneObject Template()
    {
        var dialog = new EpisodeUnlockDialog();
        return Window(dialog, DialogSize.M, "dialog_episodeConfirm_title", Group("Contents",
            dialog.messageLabel.At(0, 104),
            dialog.needMaterialPlace.At(0, 4),
            dialog.needLevelLabel.At(0, -96)), "episode_unlock");
    }

    public void Setup(MasterEpisode masterEpisode, UserSituation userSituation)
    {
        var hasLevel = userSituation.level >= masterEpisode.releaseLevel;
        messageLabel.Text = Word("dialog_episodeUnlock_message", masterEpisode.title);
        needLevelLabel.Text = Word("dialog_episodeUnlock_needLevelLabel", masterEpisode.releaseLevel);
        needLevelLabel.Color = hasLevel ? Palette.Ink2 : ColorUtility.GetParameterNegativeRed();

        // Starts as true, so an episode without costs depends on the card level alone.
        var hasCosts = true;
        // The &= operator doesn't short-circuit, so ShowCost still runs, and shows its material,
        // after an earlier cost has failed.
        foreach (var cost in masterEpisode.costs?.entries ?? [])
            hasCosts &= ShowCost(cost);
        OkButton.Enabled = hasLevel && hasCosts;
        // The row is laid out for three; fewer are centred too.
        needMaterialPlace.X = (3 - shownMaterials.Count) * MaterialSpacing / 2;
    }

    protected override void OnPressOKButton() => CloseThen(onPressOK);

    /// <summary>Returns whether the player can pay this cost.</summary>
    bool ShowCost(PlayerResource cost)
    {
        if (!StringUtility.CompareStringToLower(cost.resourceType, nameof(GameDefine.ResourceType.item)))
        {
            Log.Error($"Only materials can unlock an episode, not a {cost.resourceType}");
            return false;
        }
        if (cost.quantity == 0)
            return false;
        var owned = UserDataManager.Instance.GetItemQuantity(cost.resourceId);
        // Add returns false for a material that is already in the row, which keeps it from getting
        // a second thumbnail.
        if (shownMaterials.Add(cost.resourceId))
            AddThumbnail(cost, owned);
        return owned >= cost.quantity;
    }

    void AddThumbnail(PlayerResource cost, uint owned)
    {
        var thumbnail = ThumbnailFactory.Instantiate<MaterialThumbnail>(needMaterialPlace, "material");
        thumbnail.Setup(cost.resourceId);
        thumbnail.RegisterClickCallback(static shown => shown.ShowDetailAboveDialog(), static shown => shown.ShowDetailAboveDialog());
        thumbnail.SetQuantity(owned, cost.quantity);
        thumbnail.SetThumbnailSize(ThumbnailBase.ThumbnailSizeType.M);
        thumbnail.LoadThumbnail();
        // The count already includes this material, so three stand at -180, 0 and 180. With two,
        // Setup moves the row by (3 - 2) * 180 / 2 = 90, and they end up at -90 and 90.
        thumbnail.At(MaterialSpacing * (shownMaterials.Count - 2), 0);
    }
}
