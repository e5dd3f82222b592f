using System.Security.Cryptography;
using System.Text;

namespace Lanelight.Protocol;

/// <summary>Enciphers the bodies of the game server's calls and the device's own files.</summary>
public sealed class AESCrypt
{
    const int BlockSize = 128;

    readonly Aes _aesAlgo = Aes.Create();

    /// <param name="iv">Where it is null, the key serves.</param>
    /// <param name="keySize">In bits.</param>
    public AESCrypt(byte[] key, byte[]? iv, int keySize, CipherMode mode, PaddingMode padding)
    {
        iv ??= key;
        if (key.Length != keySize / 8)
            throw new ArgumentException($"Key must be exactly {keySize / 8} bytes long!");
        if (iv.Length != BlockSize / 8)
            throw new ArgumentException($"IV must be exactly {BlockSize / 8} bytes long!");

        _aesAlgo.Mode = mode;
        _aesAlgo.KeySize = keySize;
        _aesAlgo.BlockSize = BlockSize;
        _aesAlgo.Padding = padding;
        _aesAlgo.Key = key;
        _aesAlgo.IV = iv;
    }

    public AESCrypt(string key, byte[]? iv, int keySize, CipherMode mode, PaddingMode padding)
        : this(Encoding.UTF8.GetBytes(key), iv, keySize, mode, padding)
    {
    }

    /// <summary>Enciphers what follows the offset; null when that fails.</summary>
    public byte[]? Encrypt(byte[]? plainTextBytes, int offset) => Transform(plainTextBytes, offset, CreateEncryptor);

    /// <summary>
    /// Deciphers what follows the offset; null when that fails, and for nothing at all: a ciphertext has a block at
    /// least.
    /// </summary>
    public byte[]? DecryptBytes(byte[]? cipherTextBytes, int offset) =>
        cipherTextBytes?.Length == offset ? null : Transform(cipherTextBytes, offset, _aesAlgo.CreateDecryptor);

    public ICryptoTransform CreateEncryptor() => _aesAlgo.CreateEncryptor();

    static byte[]? Transform(byte[]? data, int offset, Func<ICryptoTransform> create)
    {
        if (data is null || offset < 0 || offset > data.Length)
            return null;
        try
        {
            using var transform = create();
            return transform.TransformFinalBlock(data, offset, data.Length - offset);
        }
        catch (CryptographicException)
        {
            return null;
        }
    }
}
