using System.Numerics;
using Lanelight.Client;
using Lanelight.Protocol;
using Lanelight.Story;

namespace Lanelight.Map;

/// <summary>
/// Runs the town behind the home screen, one area at a time. Other screens may pause, cover and lock it at any time, also
/// while it still boots. What must come to an end while the map sleeps runs on the screen manager.
/// </summary>
public sealed partial class MapController : Component, IScenarioReferrer
{
    public const int TIMEZONE_MORNING_START = 7, TIMEZONE_DAYTIME_START = 11, TIMEZONE_EVENING_START = 16, TIMEZONE_NIGHT_START = 19;

    const uint NoArea = 99999;
    const float CoverAlpha = 0.5f, CoverSeconds = 0.2f;

    public enum WorldState { NormalProgress, Pause }

    public delegate MapObjectCharacter? InstantiateCharacterMethod(uint characterId, string characterResourceId);

    static readonly WeakComponent<MapController> instance = new();

    readonly MapClock mapClock = new();
    readonly ActionSetController actionSetController = new();
    readonly ActionSetSelector actionSetSelector = new();
    readonly AreaChangeEffecter areaChangeEffecter = AreaChangeEffecter.Template();
    readonly SceneObject UILayerRoot = Group("UILayerRoot");
    readonly Image coverFader = Fill("Cover", Palette.Night.WithAlpha(0), 1500, 1100).Hidden();

    /// <summary>Lies over the area and its balloons, and takes all their touches while it is on.</summary>
    readonly SceneObject touchShield = Group("TouchShield").Add(new BoxCollider { Size = new(1500, 1100) }).Hidden();

    /// <summary>The map of the menus that are open; none in any other scene.</summary>
    public static MapController? Instance => instance.Target;

    public MapCamera MapCamera { get; } = MapCamera.Template();

    public MapTalkBalloonController TalkBalloonController { get; } = new();

    public uint CurrentAreaId { get; private set; }

    /// <summary>The area that the last change has left.</summary>
    public uint PrevAreaId { get; private set; } = NoArea;

    /// <summary>The area that is being loaded, or else the current one.</summary>
    public uint NextAreaId { get; private set; }

    /// <summary>None until the first area is built, and for a moment between two areas.</summary>
    public AreaDataController? CurrentAreaDataController { get; private set; }

    /// <summary>The characters in the area, by their ids.</summary>
    public Dictionary<uint, MapObjectCharacter> SpawnCharacters { get; } = [];

    /// <summary>The town is shown in daylight at every hour of its clock.</summary>
    public DailyTimeZone CurrentDailyTimeZone => DailyTimeZone.DayTime;

    public WorldState CurrentWorldState { get; private set; }

    /// <summary>Runs when an area has been built in which there is a talk to show; see <see cref="PlayCouplingFocusCamera"/>.</summary>
    public Action? OnPlayFocusCamera { private get; set; }

    /// <summary>Runs after each area has been built.</summary>
    public Action? OnInstantiateArea { private get; set; }

    /// <summary>Runs when the player's tables have what a talk has brought.</summary>
    public Action? OnTalkCounted { private get; set; }

    static ScreenManager Screens => ScreenManager.Instance;

    static MasterDataManager Master => MasterDataManager.Instance;

    /// <summary>The controller, and beside its object all that lies over the area without scrolling.</summary>
    public static (MapController Map, SceneObject[] Objects) Template()
    {
        var map = instance.Target = new MapController();
        var root = Group("MapScreenRoot", map.MapCamera).Add(map.mapClock).Add(map.actionSetController).Add(map.TalkBalloonController);
        map.UILayerRoot.AddChild(Group("Lock", map.coverFader, map.touchShield).Add(new Panel { Depth = 4 }));
        map.actionSetController.Init(map, map.mapClock, map.InstantiateCharacter);
        return (map, [root.Add(map), map.UILayerRoot, map.areaChangeEffecter]);
    }

    /// <summary>The clock stands at the start of the day until the first area is built.</summary>
    public void BootInit(uint bootAreaId)
    {
        (PrevAreaId, NextAreaId, CurrentAreaId) = (NoArea, bootAreaId, bootAreaId);
        mapClock.Init(MapClock.DAILY_START_TIME, null);
        mapClock.StopClock();
    }

    public void InitComponent()
    {
        Object.SetLayerBelow(MapLayers.Map);
        TalkBalloonController.Init(UILayerRoot, SpawnCharacters, MapCamera, Screens.GetBackCamera()!, mapClock);
    }

    /// <summary>Builds an area whose assets are loaded. A camera position of zero stands for the area's default.</summary>
    public void InstantiateArea(uint nextAreaId, Vector3 cameraPosition)
    {
        if (GetCache(areaCacheMap, nextAreaId).areaTemplate is not { } template)
        {
            Log.Error("LoadLocation locationPrefab is null");
            return;
        }
        var area = CurrentAreaDataController =
            WidgetUtil.InstantiateTemplate(template, Object, AreaData.AssetOf(nextAreaId)).Get<AreaDataController>()!;
        foreach (var item in PlacedIn(nextAreaId))
            area.GetAreaItemSpawnObject(item.spawnPoint)?.InstantiateObject(GetCache(areaItemCacheMap, item.areaItemId));

        TalkBalloonController.SetActive(true);
        actionSetController.PlayPlan(nextAreaId, mapClock.Hour, mapClock.Minute, ActionSetController.ActionSetPlanPlayMode.Reproduction);
        area.FinalizeMapObjects(CurrentDailyTimeZone, MapCamera.screenCollider);
        (area.OnChangeArea, area.OnClickCharacter, area.OnEnterShop) = (onChangeArea, onClickCharacter, onEnterShop);

        var start = cameraPosition == default ? area.defaultPosition : new(cameraPosition.X, cameraPosition.Y);
        MapCamera.Setup(start, area.scrollMin, area.scrollMax, ShopsNear(start * new Vector2(1, -1)));
        ContinueCutscene();
        OnInstantiateArea?.Invoke();
        ResumeWorld();
    }

    /// <summary>The first area's characters stand there from its first picture on.</summary>
    public void InitInstanceObjects() => ForEachCharacter(character => character.ForceColorFadeComplete());

    /// <returns>None when the character's assets aren't loaded.</returns>
    public MapObjectCharacter? InstantiateCharacter(uint characterId, string characterResourceId)
    {
        var assets = CharacterCache(characterId, characterResourceId);
        if (assets.buildData == null || BaseModel is not { } baseModel)
        {
            Log.Error($"LoadArea boneCharaAsset is null. charaResourceId={assets.characterResourceId}");
            return null;
        }
        var area = CurrentAreaDataController!;
        var character = WidgetUtil.InstantiateTemplate(MapObjectCharacter.Template, area.DynamicObjectParent, $"MapCharacter{characterId}")
            .Get<MapObjectCharacter>()!;
        character.DuplicateSetup(characterId, baseModel, assets, this, area.mapGridData, mapClock, null, MapCamera.screenCollider);
        return SpawnCharacters[characterId] = character;
    }

    /// <summary>Darkens the map for a screen that lies over it.</summary>
    public void ShowCover() => FadeCover(CoverAlpha);

    public void HideCover() => FadeCover(0);

    public void PauseWorld()
    {
        (CurrentWorldState, mapClock.TimeScale) = (WorldState.Pause, 0);
        ForEachCharacter(character => character.PauseAnimation());
        CurrentAreaDataController?.PauseAreaItemAnimation();
    }

    public void ResumeWorld()
    {
        (CurrentWorldState, mapClock.TimeScale) = (WorldState.NormalProgress, 1);
        ForEachCharacter(character => character.ResumeAnimation(1));
        CurrentAreaDataController?.ResumeAreaItemAnimation(1);
    }

    /// <summary>A map that sleeps takes no steps and draws nothing.</summary>
    public void SetActive(bool isActive)
    {
        if (!isActive)
            sleep();
        (UILayerRoot.Active, Object.Active) = (isActive, isActive);
        if (isActive)
            ResumeWorld();
    }

    /// <summary>Switches scrolling, zooming and all taps of the map; also for a finger that is down already.</summary>
    public void SetEnableFingerScroll(bool isEnable)
    {
        touchShield.Active = !isEnable;
        foreach (var receiver in MapCamera.screenCollider.Receivers)
            receiver.Enabled = isEnable;
    }

    /// <summary>Stops and darkens the map and takes its touches, for a screen that shows it as its background.</summary>
    public void Lock()
    {
        PauseWorld();
        ShowCover();
        SetEnableFingerScroll(false);
    }

    /// <summary>Undoes <see cref="Lock"/>, and each of its three steps.</summary>
    public void Free()
    {
        ResumeWorld();
        HideCover();
        SetEnableFingerScroll(true);
    }

    /// <summary>From a world position in the area to interface units from the middle of the view.</summary>
    public Vector3 MapToUIPosition(Vector3 mapPosition) =>
        Screens.GetCamera()!.FromCamera(MapCamera.viewCamera, mapPosition) * Screens.WidgetRatio;

    protected override void OnPause(bool paused)
    {
        if (!Screens.IsActiveScreen(MenuScreenType.Home))
            return;
        if (paused)
            PauseWorld();
        else
            ResumeWorld();
    }

    void sleep()
    {
        TalkBalloonController.Hide();
        ForEachCharacter(character => character.ForceColorFadeComplete());
        PauseWorld();
    }

    void FadeCover(float alpha) => Screens.Object.Animate(coverFader.Alpha, alpha, CoverSeconds, SetCover, Ease.Linear).Named("MapCover");

    void SetCover(float alpha) => (coverFader.Alpha, coverFader.Object.Active) = (alpha, alpha > 0);

    void ForEachCharacter(Action<MapObjectCharacter> change)
    {
        foreach (var character in SpawnCharacters.Values)
            change(character);
    }

    /// <summary>The middle of something that stands at this world position, in the interface.</summary>
    Vector3 MiddleInUI(Vector3 foot, Vector2 size) => MapToUIPosition(foot + new Vector3(0, size.Y / 2 * Screens.UiRootScale, 0));
}
