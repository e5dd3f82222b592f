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
        .. new CueSheet([new Cue("sample", [new byte[] { 1 }])]).ToBytes(),
    ]);

    readonly ConcurrentDictionary<string, ulong> hashes = new();
    readonly ConcurrentBag<BadAssetException> faults = [];
    readonly Lock counting = new();
    int built, done, toldPercent;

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

        // Shuffled, heavy and light assets mix, so that their count tells how far the work is.
        var parcels = bundles.Shuffle().AsParallel().Select(bundle => Open(bundle.Key, bundle.Value)).OfType<Parcel>().ToList();
        // These have only lost assets. Not every system replaces a file that is open, so they are written once all are closed.
        parcels.FindAll(parcel => parcel.Missing.Count == 0).ForEach(Write);
        var work = parcels.SelectMany(parcel => parcel.Missing.Select(i => (parcel, i))).ToList();
        // One asset for each core: a picture on its way takes tens of megabytes.
        Parallel.ForEach(Partitioner.Create(work, EnumerablePartitionerOptions.NoBuffering),
            new ParallelOptions { MaxDegreeOfParallelism = Environment.ProcessorCount }, asset =>
            {
                Fill(asset.parcel, asset.i);
                CountDone(work.Count);
            });
        return faults.IsEmpty ? built : throw new BadAssetsException(faults);
    }

    void CountDone(int all)
    {
        lock (counting)
        {
            var percent = ++done * 10 / all * 10;
            if (percent > toldPercent && all >= LongBuild)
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

    /// <summary>What is still good of the last build stays; null where all is, or an input is missing.</summary>
    Parcel? Open(string file, List<IStep> steps)
    {
        if (steps.SelectMany(step => step.Inputs).FirstOrDefault(input => !hashes.ContainsKey(input) && !File.Exists(input)) is { } missing)
        {
            faults.Add(BadAssetException.Missing(missing));
            return null;
        }
        var sources = steps.ConvertAll(Fingerprint);
        using var last = OpenLast(file);
        BundleEntry? Kept(int i) =>
            last?.Find(steps[i].Asset) is { } e && e.Name == steps[i].Asset && e.Source == sources[i] ? e : null;

        if (last?.Entries.Count == steps.Count && Enumerable.Range(0, steps.Count).All(i => Kept(i) != null))
            return null;

        var data = Enumerable.Range(0, steps.Count).Select(i => Kept(i) is { } entry ? TryRead(last!, entry) : null);
        return new Parcel(file, steps, sources, [.. data]);
    }

    /// <summary>Whoever makes a bundle's last asset writes the bundle.</summary>
    void Fill(Parcel parcel, int i)
    {
        parcel.Data[i] = Make(parcel.Steps[i]);
        if (parcel.CountMade() == parcel.Missing.Count && !parcel.Data.Contains(null))
            Write(parcel);
    }

    static void Write(Parcel parcel)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(parcel.File)!);
        Bundle.Write(parcel.File, parcel.Steps.Select((step, i) =>
            new BundleAsset(step.Asset, step.Type, parcel.Data[i]!, parcel.Sources[i])));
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
        var file = Path.Combine(output, ".lock");
        while (true)
        {
            try
            {
                return new FileStream(file, FileMode.OpenOrCreate, FileAccess.Write, FileShare.None);
            }
            // On a full disk there is none to wait for.
            catch (IOException) when (File.Exists(file))
            {
                Thread.Sleep(100);
            }
        }
    }

    /// <summary>A bundle on its way, with the data of each step as soon as it is there.</summary>
    sealed record Parcel(string File, List<IStep> Steps, List<ulong> Sources, byte[]?[] Data)
    {
        int made;

        public IReadOnlyList<int> Missing { get; } = [.. Enumerable.Range(0, Data.Length).Where(i => Data[i] == null)];

        public int CountMade() => Interlocked.Increment(ref made);
    }
}
