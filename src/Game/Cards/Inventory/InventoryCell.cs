/*
 * A tile of the inventory grid, with a thumbnail, a name and an info sign. Template builds it
 * empty, and Setup must follow to give it a thing to show. Setup keeps the type and id, because a
 * later tap needs them together with the thumbnail to open the details.
 */
using static Lanelight.Protocol.GameDefine;

namespace Lanelight.Cards;

/// <summary>One kind of thing that the player holds, with how many. A tap anywhere on it tells what it is for.</summary>
public sealed class InventoryCell : Component, ITemplate
{
    public const float Height = 144;

    readonly SceneObject thumbnailRoot = Group("Thumbnail").At(-124, 0);
    readonly Label itemName = Label("Name", Type.Strong).ToTheRight().Within(180, 3).At(-46, 0);
    uint resourceItemId;

    public ResourceType ResourceType { get; private set; }

    public ThumbnailBase? Thumbnail { get; private set; }

    public static SceneObject Template()
    {
        var cell = new InventoryCell();
        var pressed = Picture("Pressed", "tray_chosen", 394, Height).Hidden();
        var button = new VaskUIButton { EnableWidget = pressed, ClickSE = ClickSEType.Decide1 }.Calls(cell.OnClickDetailButton);
        // Holding the tile does the same as tapping it.
        button.OnLongPressEventList = cell.OnClickDetailButton;
        var info = Picture("Info", "round_normal").Object.AddChild(Picture("Sign", "thin_info").Tinted(Look.Round.Ink)).At(162, 0);
        return Picture("Cell", "tray", 394, Height).Object
            .AddChildren(pressed, cell.thumbnailRoot, cell.itemName, info)
            .Add(new BoxCollider()).Add(button).Add(cell);
    }

    public void Setup(ResourceType resourceType, uint resourceItemId, uint quantity)
    {
        (ResourceType, this.resourceItemId) = (resourceType, resourceItemId);
        Thumbnail = PlayerResourceUtility.CreateThumbnail(resourceType, resourceItemId, quantity, thumbnailRoot,
            ThumbnailBase.ThumbnailSizeType.M);
        // With its own collider off, the thumbnail leaves touches to the button of the whole tile.
        Thumbnail?.DisableCollider();
        itemName.Text = PlayerResourceUtility.GetResourceName(resourceType, resourceItemId);
    }

    public void OnClickDetailButton()
    {
        // There is no thumbnail before Setup, or when none could be made for the type. The tile
        // then shows what it has, and a tap does nothing.
        if (Thumbnail != null)
            PlayerResourceUtility.ShowDetails(ResourceType, resourceItemId, Thumbnail);
    }
}
