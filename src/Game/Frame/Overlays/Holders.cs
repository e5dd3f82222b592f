namespace Lanelight.Frame;

/// <summary>Who holds an overlay or the tap cover. A component or scene object that has been destroyed holds nothing.</summary>
sealed class Holders
{
    readonly HashSet<object> holders = new(ReferenceEqualityComparer.Instance);

    public int Count
    {
        get
        {
            holders.RemoveWhere(static holder =>
                holder is Component part && !part.Exists() || holder is SceneObject item && !item.Exists());
            return holders.Count;
        }
    }

    public void Add(object holder) => holders.Add(holder);

    public bool Remove(object holder) => holders.Remove(holder);

    public void Clear() => holders.Clear();
}
