/*
 * Shows one dropped resource as a tray with its thumbnail, its amount and a cover. Setup fills the
 * cell and makes its whole panel transparent, and Play, which must come after it, makes the panel
 * visible again.
 */
using Lanelight.Protocol;
using static Lanelight.Frame.ThumbnailBase;

namespace Lanelight.Events;

/// <summary>A dropped item that stays hidden until it is played: then it pops out of a white flash.</summary>
public sealed class DropItemCell : Component, ITemplate
{
    readonly SceneObject icon = Group("Icon");
    readonly Label quantityLabel = Label("Quantity", Type.Strong).ToTheLeft().At(48, -36);
    readonly Sprite flashCover = Picture("Flash", "plate", 108, 108);

    public static SceneObject Template()
    {
        var cell = new DropItemCell();
        return Group("DropItemCell", Picture("Back", "tray", 108, 108), cell.icon, cell.quantityLabel, cell.flashCover)
            .Add(new Panel()).Add(cell);
    }

    public void Setup(UserDropResource drop)
    {
        (flashCover.Alpha, Get<Panel>()!.Alpha) = (1, 0);
        // The thumbnail's own amount is left out because quantityLabel shows it, and only above 1.
        PlayerResourceUtility.CreateThumbnail(drop.resourceType ?? "", drop.resourceId, drop.quantity, icon, ThumbnailSizeType.SM)
            ?.WithoutQuantity().DisableCollider();
        (quantityLabel.Object.Active, quantityLabel.Text) = (drop.quantity > 1, $"×{drop.quantity:N0}");
    }

    public void Play()
    {
        Get<Panel>()!.Alpha = 1;
        // The cover waits 0.1 s before it fades, so the cell appears covered first.
        flashCover.Object.FadeTo(0, 0.5f, Ease.Linear).After(0.1f);
        Object.PopFrom(1.3f, 0.25f);
    }
}
