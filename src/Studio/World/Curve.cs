/*
 * Fills in the experience steps between those given in a table. Of yields the steps of one kind in
 * rising order, and ToOrdered turns such a sequence into a map that keeps its order.
 */
namespace Lanelight.Studio.World;

/// <summary>Experience by step: what stands between two given steps grows evenly from one to the other.</summary>
static class Curve
{
    public readonly record struct Step(uint Number, uint Exp, uint Recover);

    /// <summary>
    /// Runs only as the result is enumerated, so faults appear then. The kind needs at least one
    /// line.
    /// </summary>
    public static IEnumerable<Step> Of(Tables tables, string kind)
    {
        var given = tables["experience"].Where(entry => entry["kind"] == kind).ToList();
        // Each pair stops short of its last step, with which the next pair begins; the final step
        // is added after the loop.
        foreach (var (from, to) in given.Zip(given.Skip(1)))
        {
            var (first, last) = (from.Number("step"), to.Number("step"));
            if (last <= first)
                throw to.Fault("steps must rise");
            for (var step = first; step < last; step++)
                yield return new(
                    step, Grown(from.Number("exp"), to.Number("exp"), (step - first) / (double)(last - first)), RecoverOf(from));
        }
        yield return new(given[^1].Number("step"), given[^1].Number("exp"), RecoverOf(given[^1]));
    }

    /// <summary>
    /// Rounds to tens, with halves going to the even side: halfway from 0 to 250 is 125, which
    /// gives 120. The cast to double lets experience fall as well as rise.
    /// </summary>
    static uint Grown(uint from, uint to, double share) => (uint)Math.Round((from + ((to - (double)from) * share)) / 10) * 10;

    static uint RecoverOf(Entry entry) => entry["recoverValue"] == "" ? 0 : entry.Number("recoverValue");

    /// <summary>
    /// Two items with the same key make this throw.
    /// </summary>
    public static OrderedDictionary<TKey, T> ToOrdered<TItem, TKey, T>(
        this IEnumerable<TItem> items, Func<TItem, TKey> key, Func<TItem, T> make)
        where TKey : notnull => new(items.Select(item => KeyValuePair.Create(key(item), make(item))));
}
