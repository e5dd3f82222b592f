/*
 * Gathers bits in `pending` and hands each full byte to a list; `ToPacket` fills up the last one
 * with zeros.
 */
using System.Text;

namespace Lanelight.Studio.Sounds.Ogg;

/// <summary>Packs numbers into bytes from their lowest bit on, as Vorbis wants them.</summary>
sealed class BitWriter
{
    readonly List<byte> bytes = [];
    ulong pending;
    int count;

    public void Write(uint value, int bits)
    {
        // At most 7 bits wait here, so 32 more fit; bits of `value` above `bits` would spill into
        // the next number.
        pending |= (ulong)value << count;
        for (count += bits; count >= 8; count -= 8, pending >>= 8)
            bytes.Add((byte)pending);
    }

    public void Write(bool flag) => Write(flag ? 1u : 0, 1);

    public void Write(string text)
    {
        foreach (var letter in Encoding.ASCII.GetBytes(text))
            Write(letter, 8);
    }

    public byte[] ToPacket()
    {
        if (count > 0)
            bytes.Add((byte)pending);
        return [.. bytes];
    }
}
