/*
 * Shows a single thing through one ReceivedPresentCell, which Template lays out for a plain
 * receipt. Init fills the cell through InitFromType, which for a costume also rearranges it and
 * lights the circle. InitForReward builds on Init and swaps the text for a description. The layout
 * changes start from the places set in Template, so each dialog is meant to be set up once.
 */
using Lanelight.Protocol;
using static Lanelight.Frame.ThumbnailBase;

namespace Lanelight.Events;

/// <summary>Shows one thing that the player has received, or a new costume in a circle of light.</summary>
public sealed class PresentReceiveSingleDialog : ConfirmCommonDialog, ITemplate
{
    public enum UseType { ReceivePresent, GetCostume }

    public PresentReceiveSingleDialog() => disableColliderTiming = DisableColliderTiming.Closed;

    public required ReceivedPresentCell Cell { get; init; }
    public required SceneObject CircleEffect { get; init; }

    public static new SceneObject Template()
    {
        // Stays hidden unless InitFromType is called with GetCostume.
        var circle = RewardDialog.Rays("CircleEffect", 250).At(0, 44).Hidden();
        var thumbnail = Group("Thumbnail").At(0, 44);
        var prefix = Label("Prefix", Type.Heading.Sized(24)).Within(540).At(0, -46);
        var name = Label("Name", Type.Heading.Sized(24)).Within(540).At(0, -76);
        var cell = Group("Cell", circle, thumbnail, prefix, name)
            .Put(new ReceivedPresentCell { ThumbnailRoot = thumbnail, PrefixLabel = prefix, NameLabel = name });
        var text = Label("Text", Type.Body.In(Palette.Ink2), Word("dialog_presentReceiveSingle_description")).Within(540);

        return Window(new PresentReceiveSingleDialog { Cell = cell, CircleEffect = circle, ContentsText = text },
            DialogSize.M, "dialog_presentReceiveSingle_title", Group("Contents", cell, text.At(0, -112)), "dialog_button_ok");
    }

    public void Init(PlayerResource resource) => InitFromType(UseType.ReceivePresent, resource);

    /// <summary>Shows a reward that can still be won, and what it does.</summary>
    public void InitForReward(PlayerResource reward)
    {
        // Read before Init, so that the label can be put back here afterwards, wherever the cell's
        // Setup leaves it.
        var namePlace = Cell.PrefixLabel.Object.Y;
        Init(reward);
        ContentsText!.Text = PlayerResourceUtility.GetResourceDescription(reward.resourceType ?? "", reward.resourceId);
        // Without a description the text stays empty and the labels stay where Init left them.
        if (ContentsText.Text == "")
            return;
        ContentsText.Within(540, 3).At(0, -106);
        Cell.PrefixLabel.Object.Y = namePlace;
    }

    public void InitFromType(UseType useType, PlayerResource resource)
    {
        Cell.Setup(resource, useType == UseType.GetCostume ? ThumbnailSizeType.L : ThumbnailSizeType.M);
        // What follows is for a costume only. The tuple reads both texts before it writes, so the
        // name label gets the prefix before that is cleared.
        if (useType != UseType.GetCostume)
            return;
        // The larger picture takes the first line's room.
        (Cell.NameLabel.Text, Cell.PrefixLabel.Text) = (Cell.PrefixLabel.Text, "");
        ContentsText!.Within(540, 2).At(0, -113);
        Cell.Object.Y = 10;
        Cell.Thumbnail?.At(0, -5);
        // Relative, unlike the places set above: 44 becomes 39, and a second call would lower it
        // further.
        CircleEffect.Y -= 5;
        CircleEffect.Active = true;
    }
}
