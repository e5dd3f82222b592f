using Lanelight.Protocol;

namespace Lanelight.Client;

/// <summary>Small enciphered records in one folder. What can't be read counts as missing, and is reported.</summary>
sealed class RecordFolder(Func<string> folder, Func<AESCrypt> cipher)
{
    static readonly QovSerializer Serializer = new();

    readonly Lazy<AESCrypt> crypt = new(cipher);

    public bool Has(string name) => File.Exists(PathOf(name));

    /// <summary>None leaves the file as it is.</summary>
    /// <returns>Whether the record is safe on the disk.</returns>
    public bool Save(string name, object? record)
    {
        if (record == null)
            return false;
        try
        {
            WholeFile.Write(PathOf(name), crypt.Value.Encrypt(Serializer.Serialize(record), 0));
            return true;
        }
        catch (Exception e)
        {
            Log.Error("save is failed", e);
            return false;
        }
    }

    public T? Load<T>(string name, string kind)
    {
        try
        {
            return Has(name) ? Serializer.Deserialize<T>(crypt.Value.DecryptBytes(File.ReadAllBytes(PathOf(name)), 0)!) : default;
        }
        catch (Exception e)
        {
            Log.Error($"PersistentDataUtility : load is failed : type = {kind}", e);
            return default;
        }
    }

    public void Delete(string name) => File.Delete(PathOf(name));

    string PathOf(string name) => Path.Combine(folder(), name);
}
