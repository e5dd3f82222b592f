namespace Lanelight.Protocol;

/// <summary>An array while its elements arrive; what it began with stays untouched.</summary>
struct ArrayBuilder<T>(T[]? items)
{
    T[]? items = items;
    int count = items?.Length ?? 0;

    readonly bool IsFull => items is null || count == items.Length;

    /// <summary>Makes room for the run of elements that begins here.</summary>
    public void MakeRoom(ProtoReader reader, uint tag)
    {
        if (IsFull)
            Grow(reader.CountRun(tag));
    }

    public void Add(T item)
    {
        if (IsFull)
            Grow(4);
        items![count++] = item;
    }

    /// <summary>Null when there was nothing to begin with and nothing came.</summary>
    public readonly T[]? ToArray() => IsFull ? items : items![..count];

    /// <summary>At least doubles what is there, so that many short runs cost no more than a long one.</summary>
    void Grow(int run)
    {
        var larger = new T[count + Math.Max(run, count)];
        items.AsSpan(0, count).CopyTo(larger);
        items = larger;
    }
}
