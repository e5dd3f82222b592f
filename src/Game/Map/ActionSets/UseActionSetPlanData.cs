using Lanelight.Content;
using Lanelight.Protocol;

namespace Lanelight.Map;

/// <summary>An action set that is to start in an area once its asset is loaded.</summary>
public sealed class UseActionSetPlanData
{
    public required uint areaId { get; init; }

    /// <summary>The map state's own record.</summary>
    public required UserActionSet userActionSet { get; init; }

    public uint actionSetId => userActionSet.actionSetId;

    public TimeHourMinute timeFrom { get; } = new(MapClock.DAILY_START_HOUR, MapClock.DAILY_START_MINUTE);

    public TimeHourMinute timeTo { get; } = new(MapClock.DAILY_END_HOUR, MapClock.DAILY_END_MINUTE);

    /// <summary>None until it is loaded.</summary>
    public ActionSetData? data { get; set; }

    public int TimeFromValue => ActionSetController.ConverTimeValue(timeFrom.hour, timeFrom.minute);

    public int timeToValue => ActionSetController.ConverTimeValue(timeTo.hour, timeTo.minute);

    /// <summary>Reads <see cref="data"/> from the action set's open bundle. False when it isn't there.</summary>
    public bool Load(AssetLoader? loader)
    {
        var bytes = loader?.LoadResource<byte[]>(ActionSetData.AssetName(actionSetId));
        data = bytes == null ? null : new QovSerializer().Deserialize<ActionSetData>(bytes);
        return data != null;
    }
}
