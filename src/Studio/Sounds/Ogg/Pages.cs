/*
 * Collects packets in `segments` and `body` until `EndPage` writes them out behind a header and
 * empties both. `Add` ends a page by itself when the next packet's segments no longer fit; callers
 * end the others, and the last with `last` set.
 */
using System.Buffers.Binary;

namespace Lanelight.Studio.Sounds.Ogg;

/// <summary>Puts packets into the pages of an Ogg stream.</summary>
sealed class Pages
{
    const int MostSegments = 255;

    static readonly uint[] Sums = [.. Enumerable.Range(0, 256).Select(i =>
    {
        var sum = (uint)i << 24;
        for (var bit = 0; bit < 8; bit++)
            sum = (sum & 0x80000000) != 0 ? sum << 1 ^ 0x04c11db7 : sum << 1;
        return sum;
    })];

    readonly MemoryStream output = new();
    readonly List<byte> segments = [], body = [];
    long position;
    uint number;

    /// <param name="samples">How many samples the stream has given once this packet is decoded.</param>
    public void Add(byte[] packet, long samples)
    {
        if (segments.Count + packet.Length / 255 + 1 > MostSegments)
            EndPage();
        // Zero is included, because only a segment below 255 ends a packet: 510 bytes give 255,
        // 255, 0, and an empty packet gives a single 0.
        for (var left = packet.Length; left >= 0; left -= 255)
            segments.Add((byte)Math.Min(left, 255));
        body.AddRange(packet);
        position = samples;
    }

    public void EndPage(bool last = false)
    {
        var page = new byte[27 + segments.Count + body.Count];
        "OggS"u8.CopyTo(page);
        page[5] = (byte)((number == 0 ? 2 : 0) | (last ? 4 : 0));
        BinaryPrimitives.WriteInt64LittleEndian(page.AsSpan(6), position);
        BinaryPrimitives.WriteUInt32LittleEndian(page.AsSpan(14), 1);
        BinaryPrimitives.WriteUInt32LittleEndian(page.AsSpan(18), number++);
        page[26] = (byte)segments.Count;
        segments.CopyTo(page, 27);
        body.CopyTo(page, 27 + segments.Count);
        // The checksum covers the whole page with its own four bytes still zero, so it has to come
        // after everything else is filled in.
        BinaryPrimitives.WriteUInt32LittleEndian(page.AsSpan(22), page.Aggregate(0u, (sum, value) => sum << 8 ^ Sums[sum >> 24 ^ value]));
        output.Write(page);
        segments.Clear();
        body.Clear();
    }

    public byte[] ToBytes() => output.ToArray();
}
