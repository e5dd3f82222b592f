using System.Collections;
using System.Numerics;
using Lanelight.Content;

namespace Lanelight.Map;

/// <summary>Loading, and the way from one area to the next. Only the shown area stays cached, but all characters and items do.</summary>
partial class MapController
{
    const string baseCharacterModelName = "BaseModel", BaseResourceId = "00000", DefaultResourceId = "00001";

    /// <summary>Seconds for which the screen stays covered at least between two areas.</summary>
    const float ShortestDark = 0.25f;

    /// <summary>Bytes of an area's pictures that go to the graphics card in one step.</summary>
    const int UploadPerStep = 6 << 20;

    readonly Dictionary<uint, AreaCacheData> areaCacheMap = [];
    readonly Dictionary<uint, AreaItemCacheData> areaItemCacheMap = [];
    readonly Dictionary<string, CharacterCacheData> characterCacheMap = [];
    Routine? areaChangeRoutine;
    Vector3 nextAreaCameraPosition;
    bool hasLoadFailed;

    /// <summary>From the start of an area change until the next area is built.</summary>
    public bool IsChangingArea { get; private set; }

    static VaskSkeletalModelCharacter? BaseModel =>
        VaskSkeletalUtil.Instance.GetCacheModel(baseCharacterModelName)?.Get<VaskSkeletalModelCharacter>();

    /// <summary>Closes the screen around a point of the interface, builds the area and opens it again. Taps are held off.</summary>
    public void ChangeArea(uint nextAreaId, Vector3 fadeCenter)
    {
        Screens.DisableTapScreen(this);
        (PrevAreaId, NextAreaId, IsChangingArea) = (CurrentAreaId, nextAreaId, true);
        if (areaChangeEffecter.CurrentState is AreaChangeEffecter.State.None or AreaChangeEffecter.State.FadeIn)
            areaChangeEffecter.FadeOut(fadeCenter, PauseWorld);
        SoundManager.Instance.PlaySEOneShot("SE_AREA_CHANGE");
        TalkBalloonController.Hide();
        TalkBalloonController.SetActive(false);
        areaChangeRoutine?.Stop();
        areaChangeRoutine = Screens.StartRoutine(goNextArea());
    }

    /// <summary>
    /// Loads an area with its planned action sets, their characters and its items, side by side. After a failure the player is
    /// told and led to the title, and the routine never ends.
    /// </summary>
    public IEnumerator LoadAreaResources(uint areaId)
    {
        TextureMemory.MakeRoom();
        yield return null;
        var area = GetCache(areaCacheMap, areaId);
        var items = PlacedIn(areaId).Select(item => GetCache(areaItemCacheMap, item.areaItemId));
        var loads = loadActionSets().Concat(items).Append(area).Distinct().Select(cache => Screens.StartRoutine(Load(cache))).ToList();
        try
        {
            while (!loads.TrueForAll(load => load.HasEnded) || hasLoadFailed)
                yield return null;
        }
        finally
        {
            // A later change closes the bundle of an area that was given up, which its load must not take for a failure.
            loads.ForEach(load => load.Stop());
        }
        if (BaseModel == null)
            ParkBaseModel();
    }

    /// <summary>Sends a loaded area's pictures to the graphics card and builds its scenery, a little in each step.</summary>
    public IEnumerator PrepareArea(uint areaId)
    {
        var area = GetCache(areaCacheMap, areaId);
        while (!area.ReadyInParts(UploadPerStep))
            yield return null;
        area.BuildAhead();
        yield return null;
        // The first character of a program takes ten times as long to build as the others; this one is dropped.
        MapObjectCharacter.Template();
    }

    /// <summary>Frees the area and all that is cached, before the menus are left. Calling it again does nothing.</summary>
    public void Unload()
    {
        areaChangeRoutine?.Stop();
        (UILayerRoot.Active, Object.Active) = (false, false);
        CurrentAreaDataController?.Unload();
        ForEachCharacter(character => character.Model.Unload());
        SpawnCharacters.Clear();
        foreach (var cache in areaCacheMap.Values.Concat<IMapResourceCacheData>(areaItemCacheMap.Values).Concat(characterCacheMap.Values))
            cache.Destroy();
        areaCacheMap.Clear();
        areaItemCacheMap.Clear();
        characterCacheMap.Clear();
    }

    protected override void OnDestroy() => Unload();

    static T GetCache<T>(Dictionary<uint, T> caches, uint id) where T : IMapResourceCacheData, new()
    {
        if (!caches.TryGetValue(id, out var cache))
            (caches[id] = cache = new T()).Init(id);
        return cache;
    }

    CharacterCacheData GetCache(string resourceId)
    {
        if (!characterCacheMap.TryGetValue(resourceId, out var cache))
            (characterCacheMap[resourceId] = cache = new()).Init(resourceId);
        return cache;
    }

    /// <summary>Without a resource id, the character's own look.</summary>
    CharacterCacheData CharacterCache(uint characterId, string resourceId) =>
        GetCache(resourceId.Length > 0 ? resourceId : Master.GetMasterCharacterInfo(characterId)?.sdAssetBundleName ?? DefaultResourceId);

    void onChangeArea(IMapObjectPlace place)
    {
        SoundManager.Instance.PlaySEOneShot("decide_1");
        nextAreaCameraPosition = place.NextAreaCameraPosition;
        ChangeArea(place.NextAreaId, MiddleInUI(place.WorldPosition, place is MapObjectIconBase ? default : place.Size));
    }

    IEnumerator goNextArea()
    {
        actionSetController.CleanPlans();
        var loading = Screens.StartRoutine(LoadNextAreaResourcesAsync(NextAreaId));
        try
        {
            while (areaChangeEffecter.CurrentState != AreaChangeEffecter.State.FadeOutFinished)
                yield return null;
            var opensAt = Time.RealTime + ShortestDark;
            while (!loading.HasEnded)
                yield return null;
            LeaveArea();
            yield return PrepareArea(NextAreaId);
            EnterNextArea();
            do
                yield return null;
            while (Time.RealTime < opensAt);
            yield return MapBgController.UntilSharp();
        }
        finally
        {
            loading.Stop();
        }
        areaChangeEffecter.FadeIn(default);
        Screens.ReleaseTapClaim(this);
    }

    /// <summary>A placing scene goes by the state that it began with, so that its item doesn't stand there before it is put.</summary>
    IEnumerator LoadNextAreaResourcesAsync(uint areaId)
    {
        var hasJustOpened = GetAreaResponseInfo(areaId)?.actionSets is not { Length: > 0 };
        if ((isAreaAPIDirty || hasJustOpened) && putAreaItem == null)
            yield return ExecuteLocationCharacterAPI();
        PostProcAreaAPI(areaId);
        yield return LoadAreaResources(areaId);
    }

    /// <summary>Takes the shown area down. Its pictures are freed, unless it is to be built again.</summary>
    void LeaveArea()
    {
        actionSetController.DestroyPlayer();
        SpawnCharacters.Clear();
        if (NextAreaId != CurrentAreaId)
            CurrentAreaDataController?.Unload();
        CurrentAreaDataController?.Object.Destroy();
        CurrentAreaDataController = null;
        foreach (var left in areaCacheMap.Values.Where(cache => cache.areaId != NextAreaId).ToList())
        {
            left.Destroy();
            areaCacheMap.Remove(left.areaId);
        }
    }

    /// <summary>Objects wake only in an active map, so one that sleeps is woken for the length of the build.</summary>
    void EnterNextArea()
    {
        var wasActive = Object.Active;
        SetActive(true);
        (var cameraPosition, nextAreaCameraPosition, CurrentAreaId) = (nextAreaCameraPosition, default, NextAreaId);
        IsChangingArea = false;
        InstantiateArea(CurrentAreaId, cameraPosition);
        SetActive(wasActive);
    }

    /// <summary>Reads the planned action sets, which are a few kilobytes, and returns the assets that their characters need.</summary>
    List<IMapResourceCacheData> loadActionSets()
    {
        List<IMapResourceCacheData> characters = BaseModel == null ? [GetCache(BaseResourceId)] : [];
        HashSet<AssetLoader> opened = [];
        while (actionSetController.LoadQueue.TryDequeue(out var plan))
        {
            var loader = AssetLoaderManager.Instance.CreateAssetLoader(AssetBundleNames.GetActionSetBundleName(plan.actionSetId));
            opened.Add(loader);
            if (plan.Load(loader))
                characters.AddRange(plan.data!.details.Select(part => CharacterCache(part.characterId, part.characterResouceId)));
            else
                onLoadError();
        }
        foreach (var loader in opened)
            AssetLoaderManager.Instance.Dispose(loader, false);
        return characters;
    }

    IEnumerator Load(IMapResourceCacheData cache)
    {
        for (var opening = cache.LoadBundleAsync(this, onLoadError); opening.MoveNext();)
            yield return null;
        for (var reading = cache.LoadResourceAsync(this, onLoadError); !hasLoadFailed && reading.MoveNext();)
            yield return null;
    }

    /// <summary>Every character is a copy of this model with other textures.</summary>
    void ParkBaseModel()
    {
        var model = VaskSkeletalModelCharacter.Template();
        model.BuildFromCharacterCacheData(GetCache(BaseResourceId), MapObjectCharacter.SkeletalCharacterScaleRatio, isCacheJson: true);
        VaskSkeletalUtil.Instance.AddCacheModel(baseCharacterModelName, model, duplicateModel: false);
    }

    /// <summary>One dialog, however many loads fail.</summary>
    void onLoadError()
    {
        if (hasLoadFailed)
            return;
        hasLoadFailed = true;
        Log.Error("onLocationResourceLoadError!!");
        Dialogs.Tell("dialog_loadMapError_title", "dialog_loadMapError_body", () => Scene.Load(SceneNames.Title),
            layer: DisplayLayerType.Layer_TopMost);
    }
}
