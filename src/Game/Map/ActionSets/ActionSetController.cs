using Lanelight.Protocol;

namespace Lanelight.Map;

/// <summary>Plans the action sets of the area that is shown, and hands their parts to the characters when they are due.</summary>
public sealed class ActionSetController : Component
{
    public enum ActionSetPlanPlayMode
    {
        /// <summary>As if they had been running since their start time.</summary>
        Reproduction,

        /// <summary>From their beginning; characters who are on the map walk to their first cell.</summary>
        Blend,
    }

    /// <summary>The minutes for which the clock will call.</summary>
    readonly HashSet<TimeHourMinute> clockEvents = [];

    MapController.InstantiateCharacterMethod instantiaceCharacter = null!;

    public MapClock MapClock { get; private set; } = null!;

    public MapController RefMapController { get; private set; } = null!;

    /// <summary>Those that have not started yet.</summary>
    public List<UseActionSetPlanData> Plans { get; } = [];

    /// <summary>The plans whose assets are still to be loaded.</summary>
    public Queue<UseActionSetPlanData> LoadQueue { get; } = [];

    /// <summary>The running action sets by their ids.</summary>
    public Dictionary<uint, ActionSetPlayer> CurrentPlayers { get; } = [];

    public static int ConverTimeValue(int hourValue, int minuteValue) => hourValue * 100 + minuteValue;

    public void Init(MapController mapController, MapClock mapClock, MapController.InstantiateCharacterMethod instantiaceCharacter) =>
        (RefMapController, MapClock, this.instantiaceCharacter) = (mapController, mapClock, instantiaceCharacter);

    /// <summary>Leaves out those that are planned or running already.</summary>
    public void AddPlans(UserActionSet[]? actionSets, uint areaId)
    {
        foreach (var actionSet in actionSets ?? [])
        {
            if (isExistActionSetPlan(actionSet.actionSetId) || isExistPlayingActionSet(actionSet.actionSetId))
                continue;
            var plan = new UseActionSetPlanData { areaId = areaId, userActionSet = actionSet };
            Plans.Add(plan);
            registerArraivalEvent(plan.timeFrom.hour, plan.timeFrom.minute);
            LoadQueue.Enqueue(plan);
        }
    }

    /// <summary>Starts the area's plans that are due, and drops those of other areas.</summary>
    public void PlayPlan(uint areaId, int mapStartHour, int mapStartMinute, ActionSetPlanPlayMode planPlayMode)
    {
        Plans.RemoveAll(plan => plan.areaId != areaId || isExistPlayingActionSet(plan.actionSetId));
        var hasSpawned = false;
        foreach (var plan in Plans.FindAll(plan => plan.TimeFromValue <= ConverTimeValue(mapStartHour, mapStartMinute)))
        {
            Plans.Remove(plan);
            if (plan.data is not { IsPlayable: true } data)
            {
                Log.Error(plan.data == null ? $"plan data is null:{plan.actionSetId}" : $"Action set {plan.actionSetId} can't be played");
                continue;
            }
            hasSpawned |= SpawnCast(data);
            if (createPlayer(data, plan.userActionSet))
                Start(CurrentPlayers[data.actionSetId], plan.timeFrom, planPlayMode);
        }
        if (hasSpawned)
            RefMapController.CurrentAreaDataController?.ReattachDynamicObjectEvent();
    }

    public void CleanPlans()
    {
        foreach (var (hour, minute) in clockEvents)
            MapClock.RemoveTimeEvent(hour, minute, arrivalActionSetPlanTime);
        clockEvents.Clear();
        Plans.Clear();
        LoadQueue.Clear();
    }

    public void DestroyPlayer() => CurrentPlayers.Clear();

    /// <summary>The step that a part has come to: 0 while it is only planned, -1 when there is no such part to wait for.</summary>
    public int GetSyncTargetPathNumber(int actionSetId, int characterId)
    {
        if (actionSetId < 0)
            return -1;
        if (!CurrentPlayers.TryGetValue((uint)actionSetId, out var player))
            return isExistActionSetPlan((uint)actionSetId) ? 0 : -1;
        foreach (var part in player.detailPlayers)
            if (part.detail.characterId == characterId)
                return part.currentPathIndex;
        return -1;
    }

    /// <summary>Empty when the action set isn't running.</summary>
    public string GetReadScenarioStatus(uint actionSetId) => CurrentPlayers.GetValueOrDefault(actionSetId)?.userActionSet.status ?? "";

    public void AlreadyReadScenario(uint actionSetId)
    {
        if (CurrentPlayers.GetValueOrDefault(actionSetId) is not { IsUnread: true } player)
            return;
        player.userActionSet.status = UserActionSet.ACTION_SET_STATUS_ALREADY_READ;
        foreach (var part in player.detailPlayers)
            part.chara.HideNewIcon();
    }

    public bool isExistActionSetPlan(uint actionSetId) => Plans.Exists(plan => plan.actionSetId == actionSetId);

    public bool isExistPlayingActionSet(uint actionSetId) => CurrentPlayers.ContainsKey(actionSetId);

    void registerArraivalEvent(int hour, int minute)
    {
        if (clockEvents.Add(new(hour, minute)))
            MapClock.AddTimeEvent(hour, minute, arrivalActionSetPlanTime);
    }

    void arrivalActionSetPlanTime(int mapClockHour, int mapClockMinute)
    {
        if (clockEvents.Remove(new(mapClockHour, mapClockMinute)))
            MapClock.RemoveTimeEvent(mapClockHour, mapClockMinute, arrivalActionSetPlanTime);
        // During a change the plans are the next build's, also when that is of this area again.
        if (Plans.Count > 0 && !RefMapController.IsChangingArea)
            PlayPlan(RefMapController.CurrentAreaId, mapClockHour, mapClockMinute, ActionSetPlanPlayMode.Blend);
    }

    /// <returns>Whether anybody had to be made.</returns>
    bool SpawnCast(ActionSetData data)
    {
        var hasSpawned = false;
        foreach (var detail in data.details)
            if (!RefMapController.SpawnCharacters.ContainsKey(detail.characterId))
                hasSpawned |= instantiaceCharacter(detail.characterId, detail.characterResouceId) != null;
        return hasSpawned;
    }

    /// <summary>Gives every character its part, or none of them.</summary>
    bool createPlayer(ActionSetData data, UserActionSet userActionSet)
    {
        var cast = RefMapController.SpawnCharacters;
        if (data.details.Find(detail => !cast.ContainsKey(detail.characterId)) is { } missing)
        {
            Log.Warning($"Action set {data.actionSetId} is left out: character {missing.characterId} isn't on the map");
            return false;
        }
        var parts = data.details.ConvertAll(detail => new ActionSetDetailPlayer
        {
            actionSetId = data.actionSetId,
            detail = detail,
            chara = cast[detail.characterId],
            controller = this,
        });
        foreach (var part in parts)
            part.chara.AttachActionSetDetail(part, onFinishActionSetDetailPlayer);
        CurrentPlayers[data.actionSetId] = new(data, userActionSet, parts);
        return true;
    }

    /// <summary>A busy character starts its part by itself later. Of the others, the foremost carries the "new" mark.</summary>
    void Start(ActionSetPlayer player, TimeHourMinute timeFrom, ActionSetPlanPlayMode mode)
    {
        var (marked, nearest) = (default(MapObjectCharacter), 0);
        foreach (var part in player.detailPlayers.Where(part => part.chara.ActionSetState == MapObjectCharacter.ActionSetPlayState.Ready))
        {
            var first = part.detail.actionPaths[0].cellPosition;
            if (first.x + first.y >= nearest && part.detail.reactionType == ActionSetDetail.ReactionType.Scenario)
                (marked, nearest) = (part.chara, first.x + first.y);
            if (mode == ActionSetPlanPlayMode.Blend)
                StartFrom(first, part.chara);
            else
                Reproduce(part, MapClock.ClockTime - (timeFrom.hour * 3600 + timeFrom.minute * 60));
        }
        if (player.IsUnread)
            marked?.ShowNewIcon();
    }

    static void StartFrom(IntVector2 first, MapObjectCharacter chara)
    {
        if (chara.CurrentState == MapObjectCharacter.State.NotBirth)
            chara.SetCellPosition(first.x, first.y);
        chara.PlayOrBlendActionSet();
    }

    /// <summary>Starts a part where it would be after so many map seconds.</summary>
    static void Reproduce(ActionSetDetailPlayer part, float elapsed)
    {
        var paths = part.detail.actionPaths;
        var loops = part.detail.playType == ActionSetDetail.PlayType.Loop;
        var index = 0;
        while (index < paths.Count && elapsed >= paths[index].durationTick * MapClock.TICK_UNIT)
        {
            elapsed -= paths[index].durationTick * MapClock.TICK_UNIT;
            index = loops ? (index + 1) % paths.Count : index + 1;
        }

        var cell = paths[Math.Min(index, paths.Count - 1)].cellPosition;
        part.currentPathIndex = index;
        part.chara.SetCellPosition(cell.x, cell.y);
        if (index < paths.Count)
            part.chara.PlayActionSet(elapsed);
        else
            part.chara.CancelAttachedDetailPlayer();
    }

    void onFinishActionSetDetailPlayer(ActionSetDetailPlayer part)
    {
        if (part.chara is { ActionSetDetailPlayerQueueCount: 0, CurrentState: MapObjectCharacter.State.NotBirth } gone
            && RefMapController.SpawnCharacters.Remove(gone.CharacterId))
            gone.Object.Destroy();
        if (CurrentPlayers.TryGetValue(part.actionSetId, out var player) && player.detailPlayers.TrueForAll(each => each.isFinish))
            CurrentPlayers.Remove(part.actionSetId);
    }
}
