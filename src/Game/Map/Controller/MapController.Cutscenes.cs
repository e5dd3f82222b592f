using System.Collections;
using System.Numerics;
using Lanelight.Content;
using Lanelight.Protocol;

namespace Lanelight.Map;

/// <summary>The camera's scenes: the glide to a talk when an area is entered, and the placing of an item.</summary>
partial class MapController
{
    public enum ControlState { Normal, Cutscene }

    public enum CutsceneType { None, FocusCoupling, PutAreaItem, PutReturnAreaItem }

    const float GroupZoom = 1.192f, ItemZoom = 1, FocusDelay = 0.5f, FocusSeconds = 1;

    /// <summary>World units from the feet to where the camera looks, and to where the placing effect bursts.</summary>
    static readonly Vector3 FocusRise = new(0, 0.4f, 0), EffectRise = new(0, 0.25f, 0);

    /// <summary>Holds off taps for the whole placing scene, whatever the area changes within it do.</summary>
    readonly object placingScene = new();

    MasterAreaItem? putAreaItem, replaceAreaItem;
    Action? onFinishPutAreaItem;
    uint backupAreaId;

    public ControlState CurrentControlState => CurrentCutsceneType == CutsceneType.None ? ControlState.Normal : ControlState.Cutscene;

    public CutsceneType CurrentCutsceneType { get; private set; }

    /// <summary>Glides to the talk that the selector prefers, if the area is waiting for that; then the camera is the player's.</summary>
    public void PlayCouplingFocusCamera()
    {
        if (CurrentCutsceneType != CutsceneType.FocusCoupling || MapCamera.IsFocusing)
            return;
        if (actionSetSelector.GetFocusActionSet(actionSetController) is { } talk)
        {
            // The tutorial darkens all but the talk, which has to be in its usual place.
            Box[] things = Tutorial.IsComplete ? [OutlineOf(talk), .. ShopsNear(OutlineOf(talk).Center)] : [];
            MapCamera.FocusTarget(MiddleOf(talk) + FocusRise, GroupZoom, FocusDelay, FocusSeconds, onFinishFocusCamera, things);
        }
        else
            onFinishFocusCamera();
    }

    /// <summary>
    /// Shows how an item that the server has placed appears on its spawn point, in whichever area, and returns to where the player
    /// was. Give the server's answer to <see cref="StashUserAreaResponse"/> first.
    /// </summary>
    public void PlayAreaItemFocusCamera(uint areaItemId, Action? onFinish)
    {
        var item = Master.GetMasterAreaItem(areaItemId) ?? throw new ArgumentException($"There is no area item {areaItemId}");
        (putAreaItem, onFinishPutAreaItem, CurrentCutsceneType) = (item, onFinish, CutsceneType.PutAreaItem);
        replaceAreaItem = GetInstallationSameSpawnPointAreaItem(areaItemId) is { } other && other != item ? other : null;
        Screens.DisableTapScreen(placingScene);
        MapCamera.FreeScroll();
        MapCamera.BackupPosition();
        backupAreaId = CurrentAreaId;
        Screens.StartRoutine(Load(GetCache(areaItemCacheMap, areaItemId)));
        if (item.areaId != CurrentAreaId)
        {
            ChangeArea(item.areaId, default);
            return;
        }
        ContinueCutscene();
        ResumeWorld();
    }

    static Vector3 MiddleOf(ActionSetPlayer talk) =>
        talk.detailPlayers.Aggregate(Vector3.Zero, (sum, part) => sum + part.chara.Object.WorldPosition) / talk.detailPlayers.Count;

    static Box OutlineOf(ActionSetPlayer talk)
    {
        var all = talk.detailPlayers[0].chara.Outline;
        foreach (var part in talk.detailPlayers)
            all = all.Joined(part.chara.Outline);
        return all;
    }

    /// <summary>The area's shops, beginning with the nearest to a place.</summary>
    Box[] ShopsNear(Vector2 place)
    {
        List<Box> shops = [];
        foreach (var shop in CurrentAreaDataController!.Shops)
        {
            var outline = shop.Outline;
            var isNearest = shops.Count > 0 && Vector2.Distance(outline.Center, place) < Vector2.Distance(shops[0].Center, place);
            shops.Insert(isNearest ? 0 : shops.Count, outline);
        }
        return [.. shops];
    }

    /// <summary>Goes on with the placing scene in the area that has just been built, or else looks for a talk to show.</summary>
    void ContinueCutscene()
    {
        if (CurrentCutsceneType == CutsceneType.PutAreaItem)
        {
            deactiveReplaceItems();
            // A pin could cover the item. The area is built anew at the scene's end, and has its icons again.
            CurrentAreaDataController?.HideIconObjects();
            Screens.StartRoutine(putAreaItemCutscene(putAreaItem!));
        }
        else if (CurrentCutsceneType == CutsceneType.PutReturnAreaItem)
        {
            MapCamera.RestorePosition();
            Screens.StartRoutine(putReturnAreaItemCutscene());
        }
        else if (actionSetSelector.ExistsFocusActionSet(actionSetController))
        {
            CurrentCutsceneType = CutsceneType.FocusCoupling;
            MapCamera.SetScrollMode(MapCamera.ScrollMode.FocusTarget);
            OnPlayFocusCamera?.Invoke();
        }
        else
            onFinishFocusCamera();
    }

    void onFinishFocusCamera()
    {
        CurrentCutsceneType = CutsceneType.None;
        MapCamera.FreeScroll();
    }

    /// <summary>The item that gives way leaves, and so do those who talk about it.</summary>
    void deactiveReplaceItems()
    {
        if (replaceAreaItem is not { } replaced)
            return;
        CurrentAreaDataController?.FindAreaItem(replaced.areaItemId)?.Visible(false);
        ForEachCharacter(character =>
        {
            if (Master.GetMasterActionSetMap()?.Get(character.ActionSetId) is not { actionSetType: MasterActionSet.TYPE_AREAITEM } talk
                || Master.GetMasterAreaItem(talk.areaItemId)?.categoryId != replaced.categoryId)
                return;
            TalkBalloonController.Hide(character.CharacterId);
            character.Deactive();
        });
    }

    /// <summary>Waits by the clock and not for the camera, which stands still while the map sleeps.</summary>
    IEnumerator putAreaItemCutscene(MasterAreaItem item)
    {
        var spawn = CurrentAreaDataController?.GetAreaItemSpawnObject(item.spawnPoint);
        var assets = GetCache(areaItemCacheMap, item.areaItemId);
        if (spawn != null)
            MapCamera.FocusTarget(spawn.instantiateParent.WorldPosition + FocusRise, ItemZoom, FocusDelay, FocusSeconds, null);
        yield return Wait.Seconds(FocusDelay + FocusSeconds + 0.5f);
        for (var waited = 0f; assets.itemTemplate == null && waited < 5; waited += Time.Delta)
            yield return null;
        if (spawn.Exists() && assets.itemTemplate != null)
            Put(spawn, assets);
        yield return Wait.Seconds(1);

        CurrentCutsceneType = CutsceneType.PutReturnAreaItem;
        ReplaceUserAreaResponse(stashUserAreaList);
        stashUserAreaList = null;
        ChangeArea(backupAreaId, default);
    }

    static void Put(MapObjectAreaItem spawn, AreaItemCacheData assets)
    {
        spawn.InstantiateObject(assets);
        spawn.PlaySpawnAnimation();
        var effect = WidgetUtil.InstantiateTemplate(PutAreaItemEffect, spawn, "Eff");
        effect.WorldPosition = spawn.instantiateParent.WorldPosition + EffectRise;
        SoundManager.Instance.PlaySEOneShot("SE_AREA_ITEM_INSTALLATION");
    }

    /// <summary>Sparks that burst from a new item. They go with the area, which is built anew a second later.</summary>
    static SceneObject PutAreaItemEffect() =>
        Group("Eff", Sparks(Palette.Sun), Sparks(Palette.Pink), Sparks(Palette.Sky), Sparks(Palette.Paper));

    static SceneObject Sparks(Color color) => Group("Sparks").Add(new ParticleSystem
    {
        Image = Art.Image("spark"),
        SortingLayer = MapLayers.Icon,
        Burst = 11,
        Duration = 0.1f,
        Lifetime = (0.6f, 1.1f),
        Size = (28, 70),
        Distance = (30, 70),
        Speed = (120, 360),
        Spin = (-180, 180),
        Gravity = new(0, -260),
        StartColor = color,
        SizeOverLife = [(0, 0.3f), (0.15f, 1), (1, 0)],
    });

    IEnumerator putReturnAreaItemCutscene()
    {
        yield return Wait.Seconds(0.6f);
        finishPutAreaItem();
    }

    void finishPutAreaItem()
    {
        var onFinish = onFinishPutAreaItem;
        (putAreaItem, replaceAreaItem, onFinishPutAreaItem) = (null, null, null);
        Screens.ReleaseTapClaim(placingScene);
        onFinishFocusCamera();
        onFinish?.Invoke();
    }

    /// <summary>Every level has a look of its own, so the item is always built anew.</summary>
    IEnumerator areaItemLevelUp(MasterAreaItem item)
    {
        var assets = GetCache(areaItemCacheMap, item.areaItemId);
        yield return Load(assets);
        if (assets.itemTemplate == null || CurrentAreaDataController?.FindAreaItemFromCategory(item.categoryId) is not { } spawn)
            yield break;
        spawn.InstantiateObject(assets);
        if (CurrentWorldState == WorldState.Pause)
            spawn.PauseAnimation();
    }
}
