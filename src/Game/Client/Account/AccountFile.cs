using System.Security.Cryptography;
using Lanelight.Protocol;

namespace Lanelight.Client;

public enum UserAccountLoadState { None, Succeeded, LoadOrDeserializeCryptedAccountDataFailed, DeserializeAccountDataToObjectFailed }

/// <summary>
/// The account's file. It lies among ten others that look like it and hold nothing. Since it is the player's only key, there is a
/// second copy, whose checksum tells which of the two is sound.
/// </summary>
partial class UserAccountManager
{
    const string userAccountFileName = "EhNfQ7brV3f3cCIcW9O4OaZxwC0V6UH1";

    static readonly string[] dummyFiles =
    [
        "RpkeApEuvIzZiQDwRhwd2xpcQEMOuW9q", "o7vIIByrdzTNzH2F4xsREBD8yl3PcGhI", "cVygEOM0wIMcC7xPEEZftvzZr0alFKNw",
        "A0cuO07dwcCc89pfqvq9XfaV5Ulgnq6k", "VRaY01cRiyPwi0RcwJbN7GnNfg8bC7Ua", "tLZPT16Luj0d6rL8KAFn6R0yndQCx2Gb",
        "gotje9j25nzv8VcCTZUvWXepZS0nq17P", "W0bHT2R4FRJnHgvCCOBsETU4X6eDPqhu", "hAk7HEhj3LYMyJcsvSXaEL9GO6asOYfq",
        "rWkFCrLUIgFhaT3JBEfXZI2obAR43RyY",
    ];

    static readonly QovSerializer serializer = new();

    readonly Lazy<AESCrypt> crypt = new(() => Ciphers.Account);
    UserPostResponse? userAccountDataCache;

    public UserAccountLoadState GetUserAccountLoadState { get; private set; }

    /// <summary>Whether the server's account couldn't be written yet; <see cref="OverwriteAccountData"/> tries again.</summary>
    public bool HasUnsavedAccount { get; private set; }

    static string userAccountFilePath => Path.Combine(PlayerFolder.Path, userAccountFileName);

    static string CopyPath => userAccountFilePath + ".copy";

    public static bool HasAccountIn(string folder) =>
        File.Exists(Path.Combine(folder, userAccountFileName)) || File.Exists(Path.Combine(folder, userAccountFileName + ".copy"));

    /// <summary>Makes the account of another folder that of the present one, which has none, if its key is the right one.</summary>
    /// <param name="isRight">Asked beside the main thread.</param>
    public bool BringAccountFrom(string folder, Func<string, bool> isRight)
    {
        if (ReadFile(Path.Combine(folder, userAccountFileName)) is not { } data || crypt.Value.DecryptBytes(data, 0) is not { } record)
            return false;
        try
        {
            return serializer.Deserialize<UserPostResponse>(record).hash is { } key && isRight(key) && SaveAccountData(record, isAPI: false);
        }
        catch (DecodingException e)
        {
            Log.Warning($"The account in {folder} can't be read: {e.Message}");
            return false;
        }
    }

    /// <summary>None when this device has no account, or when <see cref="GetUserAccountLoadState"/> says that it can't be read.</summary>
    public UserPostResponse? LoadAccountData()
    {
        if (userAccountDataCache != null || !HasAccountIn(PlayerFolder.Path))
            return userAccountDataCache;

        var (file, copy) = (ReadFile(userAccountFilePath), ReadFile(CopyPath));
        // The copy is written first, so a sound one is never the older of the two.
        var isCopySound = copy is { Length: > SHA256.HashSizeInBytes } && copy.SequenceEqual(WithChecksum(copy[SHA256.HashSizeInBytes..]));
        var data = isCopySound ? copy![SHA256.HashSizeInBytes..] : file;
        userAccountDataCache = Decode(data);
        if (userAccountDataCache != null && (!isCopySound || file?.SequenceEqual(data!) != true))
            Mend(data!);
        return userAccountDataCache;
    }

    /// <summary>Forgets what has been read, so that the present folder's account is read next.</summary>
    public void ForgetAccountData() =>
        (userAccountDataCache, HasUnsavedAccount, GetUserAccountLoadState) = (null, false, UserAccountLoadState.None);

    /// <summary>
    /// Makes an encoded record this device's account. One that can't be written stays in use and can be written later; one
    /// that is damaged changes nothing.
    /// </summary>
    /// <param name="isAPI">It is enciphered as the server sent it.</param>
    public bool SaveAccountData(byte[] bytes, bool isAPI)
    {
        try
        {
            var plain = isAPI ? Ciphers.Calls.DecryptBytes(bytes, 0)! : bytes;
            userAccountDataCache = serializer.Deserialize<UserPostResponse>(plain);
            HasUnsavedAccount = true;
            var data = crypt.Value.Encrypt(plain, 0)!;
            WriteBoth(data);
            HasUnsavedAccount = false;
            WriteDummyFiles(data);
            return true;
        }
        catch (Exception e)
        {
            Log.Error("The account can't be saved", e);
            return false;
        }
    }

    /// <summary>Writes the record again, after the player's name has changed or a write has failed.</summary>
    public bool OverwriteAccountData() =>
        userAccountDataCache is { } record && SaveAccountData(serializer.Serialize(record), isAPI: false);

    /// <summary>Begins without an account. The old file is only set aside, for the case that somebody misses it.</summary>
    public void DeleteAccountData()
    {
        File.Delete(CopyPath);
        if (File.Exists(userAccountFilePath))
            File.Move(userAccountFilePath, UnusedAsidePath());
        ForgetAccountData();
    }

    /// <summary>The file may hold the only key to its account, so one that was set aside is never overwritten.</summary>
    static string UnusedAsidePath() => Enumerable.Range(1, int.MaxValue)
        .Select(number => $"{userAccountFilePath}.{DateTime.Now:yyyy-MM-dd}.{number}.old")
        .First(path => !File.Exists(path));

    /// <summary>Before another account takes its place.</summary>
    static void KeepCopyOfAccountFile()
    {
        try
        {
            if (File.Exists(userAccountFilePath))
                File.Copy(userAccountFilePath, UnusedAsidePath());
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error("The former account can't be set aside", e);
        }
    }

    /// <summary>None when it isn't there or can't be read.</summary>
    static byte[]? ReadFile(string path)
    {
        try
        {
            return File.Exists(path) ? File.ReadAllBytes(path) : null;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error("The account's file can't be read", e);
            return null;
        }
    }

    UserPostResponse? Decode(byte[]? data)
    {
        if (crypt.Value.DecryptBytes(data, 0) is not { } bytes)
        {
            Log.Error("LoadOrDeserializeCryptedAccountDataFailed");
            GetUserAccountLoadState = UserAccountLoadState.LoadOrDeserializeCryptedAccountDataFailed;
            return null;
        }
        try
        {
            var record = serializer.Deserialize<UserPostResponse>(bytes);
            GetUserAccountLoadState = UserAccountLoadState.Succeeded;
            return record;
        }
        catch (DecodingException e)
        {
            Log.Error("DeserializeAccountDataToObjectFailed", e);
            GetUserAccountLoadState = UserAccountLoadState.DeserializeAccountDataToObjectFailed;
            return null;
        }
    }

    static void WriteBoth(byte[] data)
    {
        WholeFile.Write(CopyPath, WithChecksum(data));
        WholeFile.Write(userAccountFilePath, data);
    }

    static byte[] WithChecksum(byte[] data) => [.. SHA256.HashData(data), .. data];

    /// <summary>One of the two was damaged, or comes from a version that kept only one.</summary>
    static void Mend(byte[] sound)
    {
        try
        {
            WriteBoth(sound);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The account has only one sound file: {e.Message}");
        }
    }

    static void WriteDummyFiles(byte[] data)
    {
        try
        {
            foreach (var name in dummyFiles)
            {
                for (var i = 0; i < data.Length; i++)
                    data[i] += (byte)Random.Shared.Next(255);
                using var file = PrivateFiles.Create(Path.Combine(PlayerFolder.Path, name));
                file.Write(data);
            }
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error("The account's neighbours can't be written", e);
        }
    }
}
