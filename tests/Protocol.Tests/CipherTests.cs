/*
 * Checks the AES wrapper by round trips, by input it has to turn down, and by one fixed
 * ciphertext. The ISO 10126 padding holds random bytes, so enciphering a text twice gives
 * different results and tests compare deciphered texts only.
 */
using System.Security.Cryptography;

namespace Lanelight.Protocol.Tests;

public class CipherTests
{
    const string Key = "sixteen letters!";

    /// <summary>
    /// Padding adds at least one byte, so a text of 16 bytes needs a second block and gives 32.
    /// </summary>
    [Theory]
    [InlineData(0, 16)]
    [InlineData(15, 16)]
    [InlineData(16, 32)]
    public void Texts_fill_whole_blocks_and_come_back(int length, int enciphered)
    {
        var text = RandomNumberGenerator.GetBytes(length);

        var secret = Make(Key).Encrypt(text, 0)!;

        Assert.Equal(enciphered, secret.Length);
        // Without a vector the key's bytes serve as one, so both forms read each other's output.
        // The next line skips four leading bytes by the offset.
        Assert.Equal(text, Make(Key, Key).DecryptBytes(secret, 0));
        Assert.Equal(text, Make(Key).DecryptBytes([1, 2, 3, 4, .. secret], 4));
    }

    [Fact]
    public void What_can_not_be_deciphered_is_null()
    {
        // 17 bytes are not a whole number of blocks; further down, offset 2 lies beyond a text of
        // one byte.
        Assert.Null(Make(Key).DecryptBytes(new byte[17], 0));
        Assert.Null(Make(Key).DecryptBytes(null, 0));
        Assert.Null(Make(Key).Encrypt([1], 2));
    }

    [Fact]
    public void Keys_and_vectors_have_their_lengths()
    {
        Assert.Equal("Key must be exactly 16 bytes long!", Assert.Throws<ArgumentException>(() => Make("short")).Message);
        Assert.Equal("IV must be exactly 16 bytes long!", Assert.Throws<ArgumentException>(() => Make(Key, "short")).Message);
    }

    [Fact]
    public void Calls_are_enciphered_as_the_server_knows_it() =>
        Assert.Equal("lanes"u8, Ciphers.Calls.DecryptBytes(Convert.FromHexString("226cd4ace488a08e9bbb2e7aef869103"), 0)!);

    static AESCrypt Make(string key, string? vector = null) =>
        new(key, vector is null ? null : System.Text.Encoding.UTF8.GetBytes(vector), 128, CipherMode.CBC, PaddingMode.ISO10126);
}
