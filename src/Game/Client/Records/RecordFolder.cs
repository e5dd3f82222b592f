using System.Collections.Concurrent;
using Lanelight.Protocol;

namespace Lanelight.Client;

/// <summary>Small enciphered records in one folder. What can't be read counts as missing, and is reported.</summary>
sealed class RecordFolder(Func<string> folder, Func<AESCrypt> cipher)
{
    static readonly QovSerializer Serializer = new();

    /// <summary>The content of a record that is to be deleted.</summary>
    static readonly byte[] Nothing = [];

    readonly Lazy<AESCrypt> crypt = new(cipher);

    /// <summary>Contents on their way to the disk, by path.</summary>
    readonly ConcurrentDictionary<string, byte[]> unwritten = new();
    readonly Lock writing = new();

    public bool Has(string name) =>
        unwritten.TryGetValue(PathOf(name), out var data) ? data != Nothing : File.Exists(PathOf(name));

    /// <summary>Writes the record beside the main thread: the disk may take longer than a step. None leaves the file as it is.</summary>
    public void Save(string name, object? record)
    {
        if (Encode(name, record) is { } path)
            Background.Run(() => Write(path));
    }

    /// <returns>Whether the record is safe on the disk.</returns>
    public bool SaveNow(string name, object? record) => Encode(name, record) is { } path && Write(path);

    /// <summary>Writes what isn't on the disk yet. Whatever the disk refuses now is lost.</summary>
    public void FinishSaving()
    {
        foreach (var (path, data) in unwritten)
            if (!Write(path))
                unwritten.TryRemove(new(path, data));
    }

    public T? Load<T>(string name, string kind)
    {
        try
        {
            if (!Has(name))
                return default;
            var data = unwritten.GetValueOrDefault(PathOf(name)) ?? File.ReadAllBytes(PathOf(name));
            return Serializer.Deserialize<T>(crypt.Value.DecryptBytes(data, 0)!);
        }
        catch (Exception e)
        {
            Log.Error($"PersistentDataUtility : load is failed : type = {kind}", e);
            return default;
        }
    }

    /// <summary>The record is gone at once, and its file beside the main thread.</summary>
    public void Delete(string name)
    {
        var path = PathOf(name);
        unwritten[path] = Nothing;
        Background.Run(() => Write(path));
    }

    /// <returns>The path to write; none without a record.</returns>
    string? Encode(string name, object? record)
    {
        if (record == null)
            return null;
        unwritten[PathOf(name)] = crypt.Value.Encrypt(Serializer.Serialize(record), 0)!;
        return PathOf(name);
    }

    /// <summary>Writes what is the latest by now. What a full disk doesn't take stays in memory, and so in use.</summary>
    bool Write(string path)
    {
        lock (writing)
        {
            if (!unwritten.TryGetValue(path, out var data))
                return true;
            try
            {
                if (data == Nothing)
                    File.Delete(path);
                else
                    WholeFile.Write(path, data);
                unwritten.TryRemove(new(path, data));
                return true;
            }
            catch (Exception e)
            {
                Log.Error("save is failed", e);
                return false;
            }
        }
    }

    string PathOf(string name) => Path.Combine(folder(), name);
}
