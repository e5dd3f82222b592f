namespace Lanelight.Play;

/// <summary>Objects of one kind that are made before the music and used again; a chart that needs more gets more.</summary>
public sealed class NotePool<T> where T : Component
{
    readonly Func<string, T> make;
    readonly string name;
    readonly Stack<T> free;

    /// <summary>Makes the first ones, each with a name of its own.</summary>
    public NotePool(string name, int count, Func<string, T> make)
    {
        (this.name, this.make) = (name, make);
        free = new Stack<T>(count);
        for (var i = 0; i < count; i++)
            Make();
    }

    public List<T> All { get; } = [];

    public T Take()
    {
        if (free.Count == 0)
            Make();
        return free.Pop();
    }

    public void Give(T item) => free.Push(item);

    void Make()
    {
        var made = make($"{name}_{All.Count + 1}");
        All.Add(made);
        free.Push(made);
    }
}
