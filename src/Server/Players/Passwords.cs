using System.Collections.Concurrent;
using System.Security.Cryptography;
using System.Text;
using Lanelight.Server.Calls;

namespace Lanelight.Server.Players;

sealed record HashedPassword(byte[] Salt, byte[] Hash);

/// <summary>Hashes and checks take-over passwords, one at a time, so that guessing keeps at most one processor busy.</summary>
sealed class Passwords(World world)
{
    const int Rounds = 100_000, HashLength = 32, SaltLength = 16, MostTries = 10;

    /// <summary>Tries are forgotten so long after the first, in milliseconds.</summary>
    const ulong Memory = 15 * 60 * 1000;

    /// <summary>
    /// Checks beyond these are refused at once, so that a flood leaves no backlog. A household may check its passwords together, but who
    /// guesses leaves places to others.
    /// </summary>
    const int MostWaiting = 32, MostOfOneNetwork = 8;

    static readonly HashedPassword Nobodys = new(new byte[SaltLength], new byte[HashLength]);

    readonly SemaphoreSlim turn = new(1);
    readonly Quota<(string Id, string Address)> tries = new(world, MostTries, Memory);
    readonly ConcurrentDictionary<ulong, bool> choosing = [];
    readonly Neighbours askers = new(MostOfOneNetwork);
    int checking;

    /// <summary>Takes one new password at a time from each player, so that nobody else waits for the rest.</summary>
    public async Task<HashedPassword> Hash(ulong player, string password)
    {
        if (!choosing.TryAdd(player, true))
            throw new Refusal(429, "too_many_passwords");
        try
        {
            var salt = RandomNumberGenerator.GetBytes(SaltLength);
            return new(salt, await Hash(password, salt));
        }
        finally
        {
            choosing.TryRemove(player, out _);
        }
    }

    /// <summary>Refuses all but the right password. An id that nobody has is refused in the same way, after the same time.</summary>
    /// <param name="address">Of who tries: guesses from elsewhere don't keep an owner out.</param>
    public async Task Check(string id, string address, string password, HashedPassword? right)
    {
        var hasPlace = askers.Enter(address) & Interlocked.Increment(ref checking) <= MostWaiting;
        try
        {
            if (!hasPlace || !tries.Take((id, address)))
                throw new Refusal(429, "too_many_tries");
            right ??= Nobodys;
            if (!CryptographicOperations.FixedTimeEquals(await Hash(password, right.Salt), right.Hash))
                throw Refusal.NotFound("transfer");
            tries.Forget((id, address));
        }
        finally
        {
            Interlocked.Decrement(ref checking);
            askers.Leave(address);
        }
    }

    async Task<byte[]> Hash(string password, byte[] salt)
    {
        await turn.WaitAsync();
        try
        {
            return await Task.Factory.StartNew(
                () => Rfc2898DeriveBytes.Pbkdf2(Encoding.UTF8.GetBytes(password), salt, Rounds, HashAlgorithmName.SHA256, HashLength),
                TaskCreationOptions.LongRunning);
        }
        finally
        {
            turn.Release();
        }
    }
}
