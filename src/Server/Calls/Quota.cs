namespace Lanelight.Server.Calls;

/// <summary>Lets each of many do something only so often within some time, which begins with the first.</summary>
/// <param name="time">In milliseconds of the world's clock.</param>
sealed class Quota<T>(World world, int most, ulong time) where T : notnull
{
    readonly Dictionary<T, (int Count, ulong Until)> used = [];

    /// <summary>Counts one more, and returns false if that is too often.</summary>
    public bool Take(T who)
    {
        var now = world.Present().Now;
        lock (used)
        {
            if (!used.TryGetValue(who, out var own) || IsOver(own.Until))
            {
                foreach (var (old, _) in used.Where(other => IsOver(other.Value.Until)))
                    used.Remove(old);
                own = (0, now + time);
            }
            if (own.Count >= most)
                return false;
            used[who] = (own.Count + 1, own.Until);
            return true;
        }

        // What lies further ahead was counted by a clock that has been set back.
        bool IsOver(ulong until) => until <= now || until > now + time;
    }

    public void Forget(T who)
    {
        lock (used)
            used.Remove(who);
    }
}
