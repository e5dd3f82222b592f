using Lanelight.Cards;

namespace Lanelight.MultiLive;

/// <summary>What the screens of a room look like: a night stage with five podiums. A cell's place is the middle of its podium.</summary>
public static class RoomStage
{
    /// <summary>Heights within a cell: the middle of the leader card, and of the name plate.</summary>
    public const float CardY = 104, PlateY = -92;

    const float CellWidth = 256;

    /// <summary>Puts the stage behind the menus, where it stays until another screen asks for its own ground.</summary>
    public static void ShowFloor() => ScreenManager.Instance.ShowCoverBg("coopBG");

    /// <summary>The row of the five cells.</summary>
    public static Grid CellGrid(float y = -110) =>
        Group("Members").At(-2 * CellWidth, y).Put(new Grid { CellWidth = CellWidth, CountsInactive = true });

    internal static Sprite Podium() => Picture("Podium", "podium_1").At(0, -10);

    internal static Sprite NamePlate() => Picture("Plate", "bg_user_1", 213, 76).At(0, PlateY);

    /// <summary>In the upper half of the plate; the lower half is left for a title or a state.</summary>
    internal static Label NameLabel() => Label("Name", Type.Strong.Sized(21)).AsWritten().Within(176).At(8, PlateY + 18);

    internal static SceneObject CardRoot() => Group("Card").At(0, CardY).Sized(0.9f);

    /// <summary>Puts a member's leader card below a <see cref="CardRoot"/>.</summary>
    internal static CardThumbnail AddCard(SceneObject root, string name) =>
        WidgetUtil.InstantiateTemplate(() => CardThumbnail.LeaningTemplate(name, 196, 224), root, name).Get<CardThumbnail>()!;

    /// <summary>The row of buttons at the lower edge, at the same height on all screens of a room.</summary>
    internal static SceneObject Foot(params SceneObject[] parts) => Group("Foot", parts).At(0, -323).KeepsBottom();
}
