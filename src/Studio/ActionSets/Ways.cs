using Lanelight.Protocol;
using Lanelight.Studio.Areas;

namespace Lanelight.Studio.ActionSets;

/// <summary>Finds ways over an area's grid: short, with few turns, and round the cells where others may be standing.</summary>
sealed class Ways(AreaFile area, HashSet<IntVector2> othersStands)
{
    const int CellCost = 10, TurnCost = 4, OthersStandCost = 45, OwnMemberCost = 200;

    static readonly IntVector2[] Steps = [new(1, 0), new(0, 1), new(-1, 0), new(0, -1)];

    /// <summary>Every cell of the way, both ends included; none when walls, seats or high steps leave no way.</summary>
    public List<IntVector2>? Find(IntVector2 from, IntVector2 to, HashSet<IntVector2> ownMembers)
    {
        PriorityQueue<Trail, (int Cost, int Serial)> open = new([(new Trail(from, default, 0, null), (0, 0))]);
        HashSet<(IntVector2, IntVector2)> seen = [];
        for (var serial = 1; open.TryDequeue(out var trail, out _);)
        {
            if (trail.Cell == to)
                return trail.Cells();
            if (!seen.Add((trail.Cell, trail.Heading)))
                continue;
            foreach (var step in Steps.Where(step => CanStep(trail.Cell, trail.Cell + step, to)))
            {
                var next = trail.Cell + step;
                var cost = trail.Cost + CellCost + (step == trail.Heading ? 0 : TurnCost)
                    + (othersStands.Contains(next) ? OthersStandCost : 0) + (ownMembers.Contains(next) ? OwnMemberCost : 0);
                open.Enqueue(new(next, step, cost, trail), (cost, serial++));
            }
        }
        return null;
    }

    /// <summary>The ends of a way and the cells where it turns or its slope changes.</summary>
    public List<IntVector2> Corners(List<IntVector2> way) =>
        [.. way.Where((cell, i) => i == 0 || i == way.Count - 1 || Stride(way[i - 1], cell) != Stride(cell, way[i + 1]))];

    (IntVector2, int) Stride(IntVector2 from, IntVector2 to) => (to - from, area.StepsAt(to) - area.StepsAt(from));

    bool CanStep(IntVector2 from, IntVector2 next, IntVector2 goal) =>
        area[next] != AreaFile.Blocked && (area[next] != AreaFile.Seat || next == goal)
        && Math.Abs(area.StepsAt(next) - area.StepsAt(from)) <= 1;

    sealed record Trail(IntVector2 Cell, IntVector2 Heading, int Cost, Trail? Before)
    {
        public List<IntVector2> Cells() => [.. Before?.Cells() ?? [], Cell];
    }
}
