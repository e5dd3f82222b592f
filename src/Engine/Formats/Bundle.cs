using System.IO.Hashing;
using System.Text;
using Microsoft.Win32.SafeHandles;

namespace Lanelight.Engine.Formats;

public enum AssetType : byte { Data, Text, Picture, Atlas, CueSheet, Font, SkeletonAtlas }

/// <summary>
/// Where an asset lies in its bundle's file, and what its bytes must sum to.
/// Source tells builds apart: what it was made from.
/// </summary>
public sealed record BundleEntry(string Name, AssetType Type, long Offset, int Length, ulong Checksum, ulong Source);

/// <summary>An asset on its way into a bundle.</summary>
public sealed record BundleAsset(string Name, AssetType Type, byte[] Data, ulong Source = 0);

/// <summary>A resource file can't be used; the message names the file, the asset and what is wrong.</summary>
public sealed class DamagedFileException(string message, Exception? cause = null) : IOException(message, cause);

/// <summary>
/// One file of assets, found by name: an index, then the assets as the game uses them.
/// Opening reads the index alone; each asset's checksum is tested when it is read. Any number of threads may read at once.
/// </summary>
public sealed class Bundle : IDisposable
{
    /// <summary>The text asset that names, one a line, the bundles that this one needs.</summary>
    public const string DependenciesAsset = "dependencies";

    const uint Magic = 0x32424c4c;
    const int HeaderLength = 16;

    readonly SafeFileHandle file;
    volatile bool isShared;
    readonly Dictionary<string, BundleEntry> entries = new(StringComparer.Ordinal);

    public string Path { get; }

    public IReadOnlyCollection<BundleEntry> Entries => entries.Values;

    /// <summary>Names of the bundles that must be loaded whenever this one is used.</summary>
    public string[] Dependencies => entries.TryGetValue(DependenciesAsset, out var list)
        ? Encoding.UTF8.GetString(Read(list)).Split('\n', StringSplitOptions.RemoveEmptyEntries)
        : [];

    public Bundle(string path)
    {
        Path = path;
        file = File.OpenHandle(path, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete);
        try
        {
            ReadIndex();
        }
        catch (Exception e) when (e is not DamagedFileException)
        {
            file.Dispose();
            throw new DamagedFileException($"{path}: the index can't be read", e);
        }
        catch
        {
            file.Dispose();
            throw;
        }
    }

    /// <summary>Finds an asset by its name; its last extension may be left out, with its folders or without.</summary>
    public BundleEntry? Find(string name)
    {
        if (entries.TryGetValue(name, out var entry))
            return entry;

        foreach (var candidate in entries.Values)
        {
            var bare = System.IO.Path.ChangeExtension(candidate.Name, null);
            if (bare == name || System.IO.Path.GetFileName(bare) == name)
                return candidate;
        }
        return null;
    }

    public byte[] Read(BundleEntry entry)
    {
        var data = ReadAt(entry.Offset, entry.Length);
        if (data.Length < entry.Length)
            throw new DamagedFileException($"{Path}: '{entry.Name}' ends too early");
        if (XxHash3.HashToUInt64(data) != entry.Checksum)
            throw new DamagedFileException($"{Path}: '{entry.Name}' is damaged");
        return data;
    }

    public byte[] Read(string name) => Read(Known(name));

    /// <summary>A section of the file that holds the asset, readable also after the bundle was closed.</summary>
    public FileSection Locate(BundleEntry entry)
    {
        var section = new FileSection(file, entry.Offset, entry.Length);
        if (section.Checksum() != entry.Checksum)
            throw new DamagedFileException($"{Path}: '{entry.Name}' is damaged");
        isShared = true;
        return section;
    }

    public FileSection Locate(string name) => Locate(Known(name));

    /// <summary>A file of which sections were given away is closed by the collector, once nobody knows them.</summary>
    public void Dispose()
    {
        if (!isShared)
            file.Dispose();
    }

    BundleEntry Known(string name) => Find(name) ?? throw new FileNotFoundException($"{Path} has no asset '{name}'");

    void ReadIndex()
    {
        using var header = new BinaryReader(new MemoryStream(ReadAt(0, HeaderLength)));
        if (header.ReadUInt32() != Magic)
            throw new DamagedFileException($"{Path} is not a bundle");
        var length = header.ReadInt32();
        var checksum = header.ReadUInt64();
        var index = ReadAt(HeaderLength, length);
        if (XxHash3.HashToUInt64(index) != checksum)
            throw new DamagedFileException($"{Path}: the index is damaged");

        var start = HeaderLength + length;
        var end = RandomAccess.GetLength(file);
        using var reader = new BinaryReader(new MemoryStream(index));
        for (var count = reader.ReadInt32(); count > 0; count--)
        {
            var entry = new BundleEntry(reader.ReadString(), (AssetType)reader.ReadByte(),
                start + reader.ReadInt64(), reader.ReadInt32(), reader.ReadUInt64(), reader.ReadUInt64());
            if (entry.Offset + entry.Length > end)
                throw new DamagedFileException($"{Path}: '{entry.Name}' ends too early");
            entries.Add(entry.Name, entry);
        }
    }

    /// <summary>Reads bytes from the bundle's file; fewer than asked for where the file ends.</summary>
    internal byte[] ReadAt(long offset, int length)
    {
        var data = new byte[Math.Min(length, Math.Max(0, RandomAccess.GetLength(file) - offset))];
        var got = 0;
        while (got < data.Length && RandomAccess.Read(file, data.AsSpan(got), offset + got) is > 0 and var more)
            got += more;
        return data;
    }

    /// <summary>Writes a bundle beside the target file and renames it, so that no reader meets half a bundle.</summary>
    public static void Write(string path, IEnumerable<BundleAsset> assets)
    {
        var all = assets.OrderBy(a => a.Name, StringComparer.Ordinal).ToList();
        var index = Index(all);
        var side = path + ".new";
        using (var writer = new BinaryWriter(File.Create(side)))
        {
            writer.Write(Magic);
            writer.Write(index.Length);
            writer.Write(XxHash3.HashToUInt64(index));
            writer.Write(index);
            foreach (var asset in all)
                writer.Write(asset.Data);
        }
        File.Move(side, path, overwrite: true);
    }

    static byte[] Index(List<BundleAsset> assets)
    {
        using var memory = new MemoryStream();
        using var writer = new BinaryWriter(memory, Encoding.UTF8);
        writer.Write(assets.Count);
        var offset = 0L;
        foreach (var (name, type, data, source) in assets)
        {
            writer.Write(name);
            writer.Write((byte)type);
            writer.Write(offset);
            writer.Write(data.Length);
            writer.Write(XxHash3.HashToUInt64(data));
            writer.Write(source);
            offset += data.Length;
        }
        return memory.ToArray();
    }
}
