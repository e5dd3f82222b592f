using System.Security.Cryptography;
using System.Text;
using Lanelight.Server.Calls;

namespace Lanelight.Server.Players;

sealed record HashedPassword(byte[] Salt, byte[] Hash);

/// <summary>Hashes and checks take-over passwords, one at a time, so that guessing keeps at most one processor busy.</summary>
sealed class Passwords(World world)
{
    const int Rounds = 100_000, HashLength = 32, SaltLength = 16, TriesPerId = 10;

    /// <summary>An id's tries are forgotten so long after the first, in milliseconds.</summary>
    const ulong Memory = 15 * 60 * 1000;

    /// <summary>Checks beyond these are refused at once, so that a flood leaves no backlog.</summary>
    const int MostWaiting = 32;

    static readonly HashedPassword Nobodys = new(new byte[SaltLength], new byte[HashLength]);

    readonly SemaphoreSlim turn = new(1);
    readonly Dictionary<string, (int Count, ulong Until)> tries = [];
    int checking;

    public async Task<HashedPassword> Hash(string password)
    {
        var salt = RandomNumberGenerator.GetBytes(SaltLength);
        return new(salt, await Hash(password, salt));
    }

    /// <summary>Refuses all but the right password. An id that nobody has is refused in the same way, after the same time.</summary>
    public async Task Check(string id, string password, HashedPassword? right)
    {
        try
        {
            if (Interlocked.Increment(ref checking) > MostWaiting)
                throw new Refusal(429, "too_many_tries");
            CountTry(id);
            right ??= Nobodys;
            if (!CryptographicOperations.FixedTimeEquals(await Hash(password, right.Salt), right.Hash))
                throw Refusal.NotFound("transfer");
            lock (tries)
                tries.Remove(id);
        }
        finally
        {
            Interlocked.Decrement(ref checking);
        }
    }

    void CountTry(string id)
    {
        var now = world.Present().Now;
        lock (tries)
        {
            if (!tries.TryGetValue(id, out var made) || made.Until <= now)
            {
                foreach (var (old, _) in tries.Where(other => other.Value.Until <= now))
                    tries.Remove(old);
                made = (0, now + Memory);
            }
            tries[id] = made.Count < TriesPerId ? (made.Count + 1, made.Until) : throw new Refusal(429, "too_many_tries");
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
