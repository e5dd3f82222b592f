using Lanelight.Protocol;

namespace Lanelight.Server.Town;

/// <summary>What could happen in an area, the first choice in front, and what does. Every set plays all day.</summary>
/// <param name="Talks">Unread ones come first.</param>
sealed record Gathering(uint AreaId, List<MasterActionSet> Talks, List<MasterActionSet> Alone)
{
    /// <summary>What an area holds at most: conversations, as many members who are busy alone, and members altogether.</summary>
    const int MostOfAKind = 3, MostMembers = 12;

    public List<MasterActionSet> Present { get; private init; } = [];

    int Members => Present.Sum(set => set.characterIds!.Length);

    /// <summary>
    /// Shares the members out, so that each is in one place only, and so that the emptiest area has as many as possible: the areas choose
    /// in every order, of which the best counts. The first area always has its first choice.
    /// </summary>
    public static List<Gathering> Share(List<Gathering> areas) => OrdersOf(areas[1..])
        .Select(others => Share(others.Prepend(areas[0])))
        .MaxBy(shared => shared.Min(area => area.Present.Exists(PlayerTown.IsTalk) ? area.Members : 0))!;

    static IEnumerable<IEnumerable<Gathering>> OrdersOf(List<Gathering> areas) => areas is []
        ? [[]]
        : areas.SelectMany(first => OrdersOf(areas.FindAll(area => area != first)).Select(others => others.Prepend(first)));

    /// <summary>First a talk for every area, then whatever fits where the fewest are.</summary>
    static List<Gathering> Share(IEnumerable<Gathering> inOrder)
    {
        HashSet<uint> busy = [];
        var areas = inOrder.Select(area => area with { Present = [] }).ToList();
        areas.ForEach(area => area.Admit(area.Talks, busy));
        while (areas.OrderBy(area => area.Members).Any(area => area.Admit(area.Talks, busy) || area.Admit(area.Alone, busy)))
        {
        }
        return areas;
    }

    /// <summary>Takes the first set whose members are all free, unless there are enough of its kind.</summary>
    bool Admit(List<MasterActionSet> waiting, HashSet<uint> busy)
    {
        var room = Present.Count(waiting.Contains) < MostOfAKind ? MostMembers - Members : 0;
        if (waiting.Find(set => set.characterIds!.Length <= room && !busy.Overlaps(set.characterIds)) is not { } next)
            return false;
        Present.Add(next);
        busy.UnionWith(next.characterIds!);
        return true;
    }
}
