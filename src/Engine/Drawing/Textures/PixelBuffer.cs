using System.Runtime.InteropServices;
using Lanelight.Engine.Formats;

namespace Lanelight.Engine;

/// <summary>
/// Unpacked pixels on their way to the graphics card. They lie outside the collector's heap, so that their memory is
/// free as soon as they are disposed.
/// </summary>
sealed unsafe class PixelBuffer : SafeHandle
{
    const int SketchShare = 8;

    /// <summary>
    /// Held by the thread that unpacks a large picture. One at a time is as fast, and each takes as much memory again meanwhile.
    /// </summary>
    static readonly Lock LargeOnes = new();

    readonly int width, height;

    PixelBuffer(int width, int height) : base(0, ownsHandle: true)
    {
        (this.width, this.height) = (width, height);
        SetHandle((nint)FreshPages.Allocate(width * height * 4));
    }

    public override bool IsInvalid => handle == 0;

    /// <summary>A picture's pixels, with half the width and height for each reduction, or two thirds for the first.</summary>
    public static PixelBuffer Of(IPicture picture, int reductions, bool losesThird)
    {
        // The main thread has the pool's threads help it. If these waited for it at the lock, both would stand still for seconds.
        if (picture.Width * picture.Height * 4 < Texture.Large || !Thread.CurrentThread.IsThreadPoolThread)
            return Reduced(picture, reductions, losesThird);
        lock (LargeOnes)
            return Reduced(picture, reductions, losesThird);
    }

    public static PixelBuffer Clear(int width, int height)
    {
        var buffer = new PixelBuffer(width, height);
        buffer.Rows(0, height).Clear();
        return buffer;
    }

    /// <summary>The pattern that shows where a picture is missing.</summary>
    public static PixelBuffer Checks(int width, int height)
    {
        const uint Dark = 0xff3c003c, Pink = 0xffff00ff;
        var buffer = new PixelBuffer(width, height);
        for (var y = 0; y < height; y++)
        {
            var row = buffer.Row(y);
            for (var x = 0; x < width; x++)
                row[x] = (x / 8 + y / 8) % 2 == 0 ? Dark : Pink;
        }
        return buffer;
    }

    /// <summary>A copy of an eighth of the width and height, from four samples for each pixel.</summary>
    public Picture Sketch()
    {
        var (across, down) = (width / SketchShare, height / SketchShare);
        var sketch = new byte[across * down * 4];
        for (var y = 0; y < down; y++)
        {
            var above = Row(y * height / down + 2);
            var below = Row(y * height / down + 5);
            var row = MemoryMarshal.Cast<byte, uint>(sketch.AsSpan(y * across * 4, across * 4));
            for (var x = 0; x < across; x++)
            {
                var left = x * width / across;
                row[x] = Average(above[left + 2], above[left + 5], below[left + 2], below[left + 5]);
            }
        }
        return new Picture(across, down, sketch);
    }

    /// <summary>The pixels of some rows, valid until the buffer is disposed or collected.</summary>
    public Span<byte> Rows(int first, int count) => new((byte*)handle + first * width * 4, count * width * 4);

    protected override bool ReleaseHandle()
    {
        FreshPages.Free((void*)handle, width * height * 4);
        return true;
    }

    Span<uint> Row(int y) => MemoryMarshal.Cast<byte, uint>(Rows(y, 1));

    static PixelBuffer Reduced(IPicture picture, int reductions, bool losesThird)
    {
        var buffer = new PixelBuffer(picture.Width, picture.Height);
        picture.CopyTo(buffer.Rows(0, picture.Height));
        for (var i = 0; i < reductions; i++)
        {
            using var larger = buffer;
            buffer = i == 0 && losesThird ? larger.WithoutThird() : larger.Halved();
        }
        return buffer;
    }

    PixelBuffer Halved()
    {
        var half = new PixelBuffer(width / 2, height / 2);
        for (var y = 0; y < half.height; y++)
        {
            var above = Row(y * 2);
            var below = Row(y * 2 + 1);
            var row = half.Row(y);
            for (var x = 0; x < row.Length; x++)
                row[x] = Average(above[x * 2], above[x * 2 + 1], below[x * 2], below[x * 2 + 1]);
        }
        return half;
    }

    /// <summary>Four pixels for each block of nine, where the graphics card would take its samples.</summary>
    PixelBuffer WithoutThird()
    {
        var smaller = new PixelBuffer(width / 3 * 2, height / 3 * 2);
        for (var y = 0; y < smaller.height; y++)
        {
            var near = Row(y / 2 * 3 + y % 2 * 2);
            var middle = Row(y / 2 * 3 + 1);
            var row = smaller.Row(y);
            for (int x = 0, from = 0; x < row.Length; x += 2, from += 3)
            {
                row[x] = Blend(near[from], near[from + 1], middle[from], middle[from + 1]);
                row[x + 1] = Blend(near[from + 2], near[from + 1], middle[from + 2], middle[from + 1]);
            }
        }
        return smaller;
    }

    /// <summary>Nine sixteenths of the first pixel, three of each of the next two, one of the last. See <see cref="Average"/>.</summary>
    static uint Blend(uint a, uint b, uint c, uint d)
    {
        const uint Two = 0x00ff00ff, Rounding = 0x00080008;
        var even = 9 * (a & Two) + 3 * ((b & Two) + (c & Two)) + (d & Two) + Rounding;
        var odd = 9 * (a >> 8 & Two) + 3 * ((b >> 8 & Two) + (c >> 8 & Two)) + (d >> 8 & Two) + Rounding;
        return even >> 4 & Two | (odd >> 4 & Two) << 8;
    }

    /// <summary>Rounded, for two of the four channels at a time.</summary>
    static uint Average(uint a, uint b, uint c, uint d)
    {
        const uint Two = 0x00ff00ff, Rounding = 0x00020002;
        var even = (a & Two) + (b & Two) + (c & Two) + (d & Two) + Rounding;
        var odd = (a >> 8 & Two) + (b >> 8 & Two) + (c >> 8 & Two) + (d >> 8 & Two) + Rounding;
        return even >> 2 & Two | (odd >> 2 & Two) << 8;
    }
}
