namespace Lanelight.Frame;

/// <summary>A stack that drops its oldest entry when a push makes it too large.</summary>
public sealed class LimitedStack<T>(int maxStacks) where T : class
{
    readonly List<T> list = [];

    public int Count => list.Count;

    /// <summary>From the oldest, at 0, to the top.</summary>
    public T this[int index] => list[index];

    public void Push(T item)
    {
        list.Add(item);
        if (list.Count > maxStacks)
            list.RemoveAt(0);
    }

    public T? Pop()
    {
        var top = Peek();
        if (top != null)
            list.RemoveAt(list.Count - 1);
        return top;
    }

    public T? Peek() => list.Count == 0 ? null : list[^1];

    public void Clear() => list.Clear();
}
