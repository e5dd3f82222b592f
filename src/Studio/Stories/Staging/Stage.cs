using static Lanelight.Protocol.ScenarioCharacterLayout;

namespace Lanelight.Studio.Stories;

/// <summary>Who is on stage, from left to right. Those who are there share its width evenly.</summary>
sealed class Stage
{
    /// <summary>How many half-figures stand side by side without covering each other.</summary>
    public const int Room = 3;

    static readonly Side[][] Spreads =
        [[], [Side.Center], [Side.LeftInside, Side.RightInside], [Side.Left, Side.Center, Side.Right]];

    readonly List<Role> row = [];

    public IReadOnlyList<Role> Row => row;

    public bool IsFull => row.Count == Room;

    public bool Has(Role who) => row.Contains(who);

    public Side SideOf(Role who) => Spreads[row.Count][row.IndexOf(who)];

    /// <summary>The wing through which somebody comes and goes; whoever stands between others fades on the spot.</summary>
    /// <param name="whenAlone">Somebody alone takes the right wing, unless this is the left.</param>
    public Side WingOf(Role who, Side whenAlone = Side.Right) => SideOf(who) switch
    {
        _ when row.Count == 1 => whenAlone == Side.Left ? Side.LeftOver : Side.RightOver,
        Side.Left or Side.LeftInside => Side.LeftOver,
        Side.Right or Side.RightInside => Side.RightOver,
        _ => Side.Center,
    };

    /// <summary>Negative when the other stands to the left.</summary>
    public int DirectionTo(Role other, Role from) => row.IndexOf(other) - row.IndexOf(from);

    /// <summary>Without a side, a newcomer joins on the right.</summary>
    public void Add(Role who, Side side) =>
        row.Insert(side switch { Side.Left => 0, Side.Center => (row.Count + 1) / 2, _ => row.Count }, who);

    public void Replace(Role leaving, Role coming) => row[row.IndexOf(leaving)] = coming;

    public void Remove(Role who) => row.Remove(who);
}
