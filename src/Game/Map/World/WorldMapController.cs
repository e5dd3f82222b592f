/*
 * Runs the world map: it places an icon for each known area, points out where the player is and
 * carries out the change to another area. Initialize refreshes the icons, the cursor and the
 * camera, and starts the tutorial step if it is due. A tap on an unlocked icon reaches
 * onAreaChange, which either goes straight home or changes the map's area and plays a fade. The
 * end of the fade hides the town and opens the home screen, and the next Initialize shows the town
 * again.
 */
using System.Numerics;
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Protocol;
using Lanelight.Tutorial;

namespace Lanelight.Map;

/// <summary>The whole town on one picture, with an icon for each area. The icons are made once and refreshed at every visit.</summary>
public sealed class WorldMapController : Component
{
    const uint TutorialArea = 1;

    static readonly Vector2 MapSize = new(1920, 1440), DefaultStart = new(667, 500);

    /// <summary>The header covers the view's upper edge, so that the player's area begins this far below its middle.</summary>
    static readonly Vector2 HeaderRoom = new(0, 60);

    /// <summary>The middle of each area's square on the picture, from its upper left corner. An area without one isn't shown.</summary>
    static readonly Dictionary<uint, Vector2> AreaPositions = new()
    {
        [1] = new(1030, 730),
        [2] = new(560, 400),
        [3] = new(1330, 570),
        [4] = new(1130, 290),
        [5] = new(450, 880),
    };

    readonly WorldMapCamera worldMapCamera = WorldMapCamera.Template();
    readonly AreaChangeEffecter areaChageEffect = AreaChangeEffecter.Template();
    readonly SceneObject uiParent = Group("Town"), areaIconRoot = Group("Areas"), currentAreaCursor = Cursor();
    /// <summary>
    /// The icons by area id, filled by CreateArea and reused by later calls of Initialize.
    /// </summary>
    readonly Dictionary<uint, WorldMapArea> areas = [];

    /// <summary>
    /// Placed by its middle, (960, -720), so that its upper left corner is at the origin. A
    /// position (x, y) on the picture is therefore at (x, -y) in the scene, which is why Y is
    /// negated below.
    /// </summary>
    public UITextureLoader BgTexture { get; } = LoadedPicture("Picture", MapSize.X, MapSize.Y).At(MapSize.X / 2, -MapSize.Y / 2);

    static ScreenManager Screens => ScreenManager.Instance;

    static TutorialManager Tutorial => TutorialManager.Instance;

    public static WorldMapController Template()
    {
        var world = new WorldMapController();
        world.uiParent.AddChildren(world.worldMapCamera, world.BgTexture, world.areaIconRoot, world.currentAreaCursor);
        return Group("Contents", world.uiParent, world.areaChageEffect).Put(world);
    }

    public void Initialize()
    {
        uiParent.SetLayerBelow(WorldMapCamera.Layer).Active = true;
        areaChageEffect.Reset();
        // Masters without a position are skipped, and a missing table gives no icons at all.
        foreach (var master in MasterDataManager.Instance.GetMasterAreaMap()?.entries?.Values.AsEnumerable() ?? [])
            if (AreaPositions.TryGetValue(master.areaId, out var position))
                Refresh(areas.GetValueOrDefault(master.areaId) ?? CreateArea(master, position));

        // Without a map the id is 0, which has no position, so the cursor is hidden and here is
        // (0, 0).
        currentAreaCursor.Active = AreaPositions.TryGetValue(MapController.Instance?.CurrentAreaId ?? 0, out var here);
        currentAreaCursor.At(here.X - 70, -here.Y - 25).Sized(0).ScaleTo(1, 0.25f, Ease.BackOut).After(0.3f).Named("Hop");
        // For a player in area 1 the camera starts at (1030, 730 - 60) = (1030, 670).
        worldMapCamera.Setup(currentAreaCursor.Active ? here - HeaderRoom : DefaultStart, Vector2.Zero, MapSize);
        // Comes last, since the tutorial reads the camera's position and switches off icons that
        // Refresh has just enabled.
        if (Tutorial.IsAt(TutorialState.area_talk, "worldMap"))
            processTutorial();
    }

    /// <summary>A pin that says where the player is; its tip is at its place.</summary>
    static SceneObject Cursor() => Group("Cursor",
        Picture("Rim", "icon_areataeget", 62, 66).At(0, 26),
        Picture("Pin", "icon_areataeget_pink", 50, 53).At(0, 27),
        Results.ResultTemplates.Tag("Here", "worldMap_here", 130).At(-30, 72));

    WorldMapArea CreateArea(MasterArea master, Vector2 position)
    {
        var area = areas[master.areaId] = WidgetUtil.InstantiateTemplate(WorldMapArea.Template, areaIconRoot, $"Area{master.areaId}")
            .At(position.X, -position.Y).Get<WorldMapArea>()!;
        // The icon passes its drags to the camera's trigger, so the map can also be moved from
        // there.
        area.SetupArea(master, worldMapCamera.screenCollider);
        return area;
    }

    void Refresh(WorldMapArea area)
    {
        var isUnlocked = UserDataManager.Instance.IsUnlockArea(area.AreaId);
        // Must run before the balloons are made, because it removes those of the last visit.
        area.Initialize(isUnlocked);
        area.OnAreaChange = isUnlocked ? onAreaChange : null;
        // Only action sets with two or more characters get a balloon, and only in an unlocked
        // area; without a map there are none.
        foreach (var set in MapController.Instance?.GetAreaResponseInfo(area.AreaId)?.actionSets ?? [])
            if (isUnlocked
                && MasterDataManager.Instance.GetMasterActionSetMap()?.Get(set.actionSetId)?.characterIds is { Length: >= 2 } cast)
                area.CreateBalloon(cast, isNew: false);
    }

    /// <summary>
    /// Area 1 must have an icon, as it is looked up by a plain index that throws when the key is
    /// missing.
    /// </summary>
    void processTutorial()
    {
        foreach (var area in areas.Values.Where(area => area.AreaId != TutorialArea))
            area.DisableTap();
        // Halfway there, both the player's area and the one to go to are in view.
        worldMapCamera.SetPosition((worldMapCamera.ScrollPosition + AreaPositions[TutorialArea]) / 2);
        var picture = areas[TutorialArea].AreaTexture.Object;
        Tutorial.DestoryUIHighlightArrow();
        Tutorial.ShowUIHighlightArrow(picture.WorldPosition, picture, 384, 384, 45, 180);
        Tutorial.Next();
    }

    void onAreaChange(WorldMapArea area)
    {
        if (Tutorial.CurrentTutorialState == TutorialState.area_talk)
            Tutorial.DestoryUIHighlightArrow();
        // With no map, or with the area the player is already in, there is nothing to change, so
        // it goes home without the fade.
        if (MapController.Instance is not { } map || map.CurrentAreaId == area.AreaId)
        {
            GoHome();
            return;
        }
        Screens.HideCoverBg();
        map.HideCover();
        map.PauseWorld();
        map.ChangeArea(area.AreaId, default);
        // The effect gets a mask only if the silhouette has loaded; the fade runs either way,
        // because going home depends on its end.
        if (area.AreaMaskTexture is { Texture: { } silhouette } mask)
        {
            areaChageEffect.MaskTextureBody = SpriteImage.Of(silhouette, silhouette.Scale);
            areaChageEffect.SetMaskTextureSize(mask.Width, mask.Height);
        }
        areaChageEffect.FadeOut(mapToUIPosition(area.Object.WorldPosition), onFinishFadeOut);
    }

    void onFinishFadeOut()
    {
        uiParent.Active = false;
        GoHome();
    }

    static void GoHome() => Screens.ChangeUIScreen(MenuScreenType.Home, isWaitExitAnimation: false);

    /// <summary>
    /// The map and the interface have different cameras, so the icon's place is carried from one to
    /// the other and scaled to widget units.
    /// </summary>
    Vector3 mapToUIPosition(Vector3 position) =>
        Screens.GetCamera()!.FromCamera(worldMapCamera.viewCamera, position) * Screens.WidgetRatio;
}
