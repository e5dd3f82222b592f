using Lanelight.Protocol;

namespace Lanelight.Map;

/// <summary>A running action set.</summary>
/// <param name="userActionSet">The map state's own record, so that a new status shows there too.</param>
public sealed record ActionSetPlayer(ActionSetData data, UserActionSet userActionSet, List<ActionSetDetailPlayer> detailPlayers)
{
    public bool IsUnread => userActionSet.status == UserActionSet.ACTION_SET_STATUS_UNREAD;
}

/// <summary>How far one character has come with its part; the character writes it as it plays.</summary>
public sealed class ActionSetDetailPlayer
{
    public enum PathOptionEffectState { Ready, Executing, Executed }

    public required uint actionSetId { get; init; }

    public required ActionSetDetail detail { get; init; }

    public required MapObjectCharacter chara { get; init; }

    public required ActionSetController controller { get; init; }

    /// <summary>The number of steps, when a part that plays once was over before it could start.</summary>
    public int currentPathIndex { get; set; }

    /// <summary>Map seconds spent in the current step.</summary>
    public float timeProgress { get; set; }

    public float beforeTimeProgress { get; set; }

    public PathOptionEffectState balloonState { get; set; }

    public PathOptionEffectState emoteState { get; set; }

    public bool isFinish { get; set; }

    public ActionSetPath CurrentPath => detail.actionPaths[currentPathIndex];
}
