namespace Lanelight.Protocol;

/// <summary>An array while its elements arrive; what it began with stays untouched.</summary>
struct Growing<T>(T[]? items)
{
    T[]? items = items;
    int count = items?.Length ?? 0;

    public readonly bool IsFull => items is null || count == items.Length;

    /// <summary>Makes room for a run of elements. Runs that keep coming double it, so that many cost no more than one.</summary>
    public void Grow(int run)
    {
        var larger = new T[count + Math.Max(run, count)];
        items.AsSpan(0, count).CopyTo(larger);
        items = larger;
    }

    public void Add(T item)
    {
        if (IsFull)
            Grow(4);
        items![count++] = item;
    }

    /// <summary>Null when there was nothing to begin with and nothing came.</summary>
    public readonly T[]? ToArray() => IsFull ? items : items![..count];
}
