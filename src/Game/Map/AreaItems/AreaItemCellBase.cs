using Lanelight.Client;
using Lanelight.Protocol;
using static Lanelight.Client.APICoreParam;

namespace Lanelight.Map;

/// <summary>A row about one thing at one level: its picture, name and effect, and the button that tells more.</summary>
public abstract class AreaItemCellBase : Component
{
    protected readonly AreaItemThumbnail thumb = AreaItemThumbnail.Template(0, 0);
    protected readonly Label nameLabel = Label("Name", Type.Heading.Sized(24)).ToTheRight();
    protected readonly Label effectLabel = Label("Effect", Type.Row.In(Palette.Ink2)).ToTheRight();
    protected readonly Label levelLabel = Label("Level", Type.Strong.Sized(18).In(Palette.Pink)).ToTheRight();
    protected readonly VaskUIButton infoButton = RoundButton("Info", "thin_info");

    protected AreaItemCellBase() => infoButton.Calls(OnClickInfoButton);

    public MasterAreaItem MasterAreaItem { get; private set; } = new();

    public uint AreaItemId => MasterAreaItem.areaItemId;

    public void OnClickInfoButton() => Dialogs.Show<AreaItemDetailDialog>().Init(AreaItemId);

    /// <param name="level">What the player has; below the thing's own level, the row is about an upgrade.</param>
    protected void Show(MasterAreaItem item, uint level)
    {
        MasterAreaItem = item;
        (nameLabel.Text, effectLabel.Text) = (item.areaItemName ?? "", item.description ?? "");
        levelLabel.Text = level < item.level ? Word("areaShop_levelChange", level, item.level) : Word("word_levelAndNum", level);
        thumb.Show(item.areaItemId);
    }
}

/// <summary>Puts a thing on its spawn point. The answer is for the map, not for the player's tables.</summary>
public sealed class AreaItemPutAPI(uint areaId, uint areaItemId) : APICaller<UserAreaItemRequest, UserAreaList>(Method.PUT, new())
{
    protected override string Path => $"/user/{PlayerId}/area/{areaId}/item/{areaItemId}";

    /// <summary>Places a thing, and lets the map show that while the screen's parts are hidden and the map is uncovered.</summary>
    public static void PlaceAndShow(MasterAreaItem item, SceneObject componentRoot, Action onFinishPutAreaItem) =>
        new AreaItemPutAPI(item.areaId, item.areaItemId).Send(areas =>
        {
            var map = MapController.Instance!;
            map.StashUserAreaResponse(areas);
            componentRoot.Active = false;
            map.HideCover();
            map.PlayAreaItemFocusCamera(item.areaItemId, () =>
            {
                componentRoot.Active = true;
                map.Lock();
                onFinishPutAreaItem();
            });
        }, afterInterruptionType: AfterInterruptionType.Restart);
}
