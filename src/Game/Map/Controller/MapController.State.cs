using System.Collections;
using Lanelight.Boot;
using Lanelight.Client;
using Lanelight.Protocol;
using Lanelight.Tutorial;
using static Lanelight.Client.APICoreParam;

namespace Lanelight.Map;

/// <summary>Who and what is in each area of the player's town.</summary>
public sealed class GetUserAreaCharacterAPI() : APICaller<UserAreaCharacterRequest, UserAreaCharacterResponse>(Method.GET, new())
{
    protected override string Path => $"suite/user/{PlayerId}/area";
}

/// <summary>The map state: what the server has said of each area, with the changes that the player has made since.</summary>
partial class MapController
{
    UserAreaCharacterResponse mapAPIResponseData = new() { userAreaMap = new() { entries = [] } };
    UserAreaList? stashUserAreaList;

    /// <summary>
    /// Whether the next area change asks who is where now. Until all talks have been read nobody moves, so that whoever was seen in one
    /// area doesn't wait in the next.
    /// </summary>
    bool isAreaAPIDirty;

    OrderedDictionary<uint, UserAreaResponse> Areas => (mapAPIResponseData.userAreaMap ??= new()).entries ??= [];

    bool HasUnreadTalk => Areas.Values.Any(area =>
        (area.actionSets ?? []).Any(talk => talk.status == UserActionSet.ACTION_SET_STATUS_UNREAD));

    IEnumerable<uint> PutAreaItemIds => Areas.Values.SelectMany(area => area.areaItemIds ?? []).Distinct();

    /// <summary>Fetches the map state. The routine ends only once a request has succeeded; giving up leads to the title.</summary>
    public IEnumerator ExecuteLocationCharacterAPI()
    {
        var isSuccess = false;
        VaskAPIExecutor.Instance.Execute(new GetUserAreaCharacterAPI(), request => isSuccess = onFinishMapInitAPI(request),
            afterInterruptionType: AfterInterruptionType.Restart);
        while (!isSuccess)
            yield return null;
    }

    /// <summary>After the tutorial, the map opens where the most interesting talk waits.</summary>
    public void SetupBootArea()
    {
        if (TutorialManager.Instance.IsComplete && actionSetSelector.GetBootArea(mapAPIResponseData) is > 0 and var areaId)
            NextAreaId = CurrentAreaId = areaId;
    }

    /// <summary>Plans the area's action sets, and queues their assets for loading.</summary>
    public void PostProcAreaAPI(uint areaId)
    {
        if (areaId == PrevAreaId)
            actionSetController.DestroyPlayer();
        actionSetController.AddPlans(GetAreaResponseInfo(areaId)?.actionSets, areaId);
    }

    /// <summary>Each area replaces only the lists that it brings.</summary>
    public void ReplaceUserAreaResponse(UserAreaList? userAreaList)
    {
        foreach (var changed in userAreaList?.entries ?? [])
        {
            var area = Areas[changed.areaId] = GetAreaResponseInfo(changed.areaId) ?? new() { areaId = changed.areaId };
            area.actionSets = changed.actionSets ?? area.actionSets;
            area.areaItemIds = changed.areaItemIds ?? area.areaItemIds;
        }
    }

    /// <summary>Keeps the answer to a placing until <see cref="PlayAreaItemFocusCamera"/> has shown it.</summary>
    public void StashUserAreaResponse(UserAreaList userAreaList) => stashUserAreaList = userAreaList;

    public bool IsPutAreaItem(uint areaItemId) => PutAreaItemIds.Contains(areaItemId);

    /// <summary>The ids of all items that stand in the town, as a copy.</summary>
    public Dictionary<uint, bool> DuplicatePutAreaItemMap() => PutAreaItemIds.ToDictionary(id => id, _ => true);

    /// <summary>What stands on this item's spawn point now, which may be the item itself.</summary>
    public MasterAreaItem? GetInstallationSameSpawnPointAreaItem(uint areaItemId) => Master.GetMasterAreaItem(areaItemId) is { } item
        ? PlacedIn(item.areaId).FirstOrDefault(placed => placed.spawnPoint == item.spawnPoint)
        : null;

    public UserAreaResponse? GetAreaResponseInfo(uint areaId) => Areas.GetValueOrDefault(areaId);

    /// <summary>Puts an item's new level in place of its old one, if that stands in the town.</summary>
    public void AreaItemLevelUp(uint areaItemId)
    {
        if (Master.GetMasterAreaItem(areaItemId) is not { } item || GetAreaResponseInfo(item.areaId)?.areaItemIds is not { } ids)
            return;
        var index = Array.FindIndex(ids, id => Master.GetMasterAreaItem(id)?.categoryId == item.categoryId);
        if (index < 0)
            return;
        (ids[index], isAreaAPIDirty) = (areaItemId, true);
        if (item.areaId == CurrentAreaId)
            Screens.StartRoutine(areaItemLevelUp(item));
    }

    /// <summary>Ids that the master table doesn't have are left out.</summary>
    IEnumerable<MasterAreaItem> PlacedIn(uint areaId) =>
        (GetAreaResponseInfo(areaId)?.areaItemIds ?? []).Select(Master.GetMasterAreaItem).OfType<MasterAreaItem>();

    bool onFinishMapInitAPI(APICore<UserAreaCharacterRequest, UserAreaCharacterResponse> request)
    {
        if (!request.Succeeded(out var state))
        {
            PauseWorld();
            return false;
        }
        (mapAPIResponseData, isAreaAPIDirty) = (state, false);
        ReplaceUserAreaResponse(MenuBootData.Instance?.TestAreas);
        ResumeWorld();
        return true;
    }
}
