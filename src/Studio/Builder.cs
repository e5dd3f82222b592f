using System.Collections.Concurrent;
using System.IO.Hashing;
using System.Text;
using Lanelight.Engine.Formats;

namespace Lanelight.Studio;

/// <summary>
/// Runs steps and packs what they make into bundles. Bundles remember what each asset was made from,
/// so that a change costs only what hangs on it.
/// </summary>
public sealed class Builder(string output)
{
    /// <summary>So many assets take some seconds to make.</summary>
    const int LongBuild = 100;

    /// <summary>What the formats write, seen on samples: other changes to their code leave assets as they are.</summary>
    static readonly ulong Formats = XxHash3.HashToUInt64((byte[])
    [
        .. new Atlas(1, [new Picture(1, 1, new byte[4])], [new AtlasSprite("sample", 0, 1, 2, 3, 4)]).ToBytes(),
        .. new Picture(1024, 512, new byte[1024 * 512 * 4]) { IsLossy = true }.ToBytes(),
        .. new CueSheet([new Cue("sample", [[1]])]).ToBytes(),
    ]);

    readonly ConcurrentDictionary<string, ulong> hashes = new();
    readonly ConcurrentBag<BadAssetException> faults = [];
    readonly Lock counting = new();
    int built, packed, toldPercent;

    /// <summary>Is told each further tenth of the work, in per cent; a build that has little to make tells nothing.</summary>
    public Action<int>? Progress { get; init; }

    /// <returns>How many assets had to be made.</returns>
    /// <exception cref="BadAssetsException">Some can't be made; the bundles without them are built.</exception>
    public int Build(IEnumerable<IStep> steps)
    {
        Directory.CreateDirectory(output);
        using var turn = WaitForTurn();

        var bundles = Sorted(steps);
        foreach (var file in Directory.EnumerateFiles(output, "*.bundle", SearchOption.AllDirectories))
            if (!bundles.ContainsKey(file))
                File.Delete(file);

        // Shuffled, heavy and light bundles mix, so that their count tells how far the work is.
        var shuffled = Partitioner.Create(bundles.Shuffle(), EnumerablePartitionerOptions.NoBuffering);
        Parallel.ForEach(shuffled, bundle =>
        {
            Pack(bundle.Key, bundle.Value);
            CountPacked(bundles.Count);
        });
        return faults.IsEmpty ? built : throw new BadAssetsException(faults);
    }

    void CountPacked(int all)
    {
        lock (counting)
        {
            var percent = ++packed * 10 / all * 10;
            if (percent > toldPercent && built >= LongBuild)
                Progress?.Invoke(toldPercent = percent);
        }
    }

    Dictionary<string, List<IStep>> Sorted(IEnumerable<IStep> steps)
    {
        try
        {
            return steps.GroupBy(s => s.Bundle).ToDictionary(b => FileOf(b.Key), b => b.ToList());
        }
        catch (BadAssetException fault)
        {
            throw new BadAssetsException([fault]);
        }
    }

    void Pack(string file, List<IStep> steps)
    {
        if (steps.SelectMany(step => step.Inputs).FirstOrDefault(input => !hashes.ContainsKey(input) && !File.Exists(input)) is { } missing)
        {
            faults.Add(BadAssetException.Missing(missing));
            return;
        }
        var sources = steps.ConvertAll(Fingerprint);
        var assets = new BundleAsset?[steps.Count];

        using (var last = OpenLast(file))
        {
            BundleEntry? Kept(int i) =>
                last?.Find(steps[i].Asset) is { } e && e.Name == steps[i].Asset && e.Source == sources[i] ? e : null;

            if (last?.Entries.Count == steps.Count && Enumerable.Range(0, steps.Count).All(i => Kept(i) != null))
                return;

            Parallel.For(0, steps.Count, i =>
            {
                var data = (Kept(i) is { } entry ? TryRead(last!, entry) : null) ?? Make(steps[i]);
                if (data != null)
                    assets[i] = new BundleAsset(steps[i].Asset, steps[i].Type, data, sources[i]);
            });
        }

        if (assets.Contains(null))
            return;
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        Bundle.Write(file, assets!);
    }

    byte[]? Make(IStep step)
    {
        try
        {
            var data = step.Build();
            Interlocked.Increment(ref built);
            return data;
        }
        catch (BadAssetException fault)
        {
            faults.Add(fault);
            return null;
        }
        catch (AggregateException many) when (many.InnerExceptions.All(e => e is BadAssetException))
        {
            foreach (var fault in many.InnerExceptions)
                faults.Add((BadAssetException)fault);
            return null;
        }
    }

    /// <summary>Reads contents, not dates: a fresh checkout has new dates only.</summary>
    ulong Fingerprint(IStep step)
    {
        var hash = new XxHash3();
        hash.Append(Encoding.UTF8.GetBytes(step.Settings));
        foreach (var type in step.Tools.Prepend(step.GetType()))
            hash.Append(BitConverter.GetBytes(HashOfCode(type.Namespace!.Split('.')[^1])));
        foreach (var file in step.Inputs)
        {
            hash.Append(Encoding.UTF8.GetBytes(file));
            hash.Append(BitConverter.GetBytes(HashOfFile(file)));
        }
        return hash.GetCurrentHashAsUInt64();
    }

    ulong HashOfFile(string file) => hashes.GetOrAdd(file, f => XxHash3.HashToUInt64(File.ReadAllBytes(f)));

    /// <summary>The sources stand for the program: they are the same in every configuration, and finer than a whole assembly.</summary>
    ulong HashOfCode(string area) => hashes.GetOrAdd("code of " + area, _ =>
    {
        var folder = $"src/Studio/{area}";
        var files = Directory.Exists(folder) ? Directory.EnumerateFiles(folder, "*.cs", SearchOption.AllDirectories) : [];
        return files.Order(StringComparer.Ordinal).Aggregate(Formats, (sum, file) => unchecked(sum * 31 + HashOfFile(file)));
    });

    string FileOf(string bundle) => Path.Combine(output, bundle.Replace('/', Path.DirectorySeparatorChar) + ".bundle");

    static Bundle? OpenLast(string file)
    {
        try
        {
            return File.Exists(file) ? new Bundle(file) : null;
        }
        catch (DamagedFileException)
        {
            return null;
        }
    }

    /// <summary>Damaged parts of the last build are made again.</summary>
    static byte[]? TryRead(Bundle last, BundleEntry entry)
    {
        try
        {
            return last.Read(entry);
        }
        catch (DamagedFileException)
        {
            return null;
        }
    }

    /// <summary>Two builds of the same folder take turns.</summary>
    FileStream WaitForTurn()
    {
        while (true)
        {
            try
            {
                return new FileStream(Path.Combine(output, ".lock"), FileMode.OpenOrCreate, FileAccess.Write, FileShare.None);
            }
            catch (IOException)
            {
                Thread.Sleep(100);
            }
        }
    }
}
