/*
 * Writes a picture to a path as PNG, encoding straight from its pixel array.
 */
using System.Runtime.InteropServices;
using Lanelight.Engine.Formats;
using SkiaSharp;

namespace Lanelight.Drive;

static class Png
{
    /// <summary>The usual packing takes longer than drawing the picture.</summary>
    static readonly SKPngEncoderOptions Quick = new(SKPngEncoderFilterFlags.Sub, zLibLevel: 1);

    public static void Write(Picture picture, string path)
    {
        var info = new SKImageInfo(picture.Width, picture.Height, SKColorType.Rgba8888, SKAlphaType.Premul);
        var pinned = GCHandle.Alloc(picture.Pixels, GCHandleType.Pinned);
        try
        {
            // The pixmap copies nothing: it reads the array through this address, so the pin must
            // last until encoding ends.
            using var pixels = new SKPixmap(info, pinned.AddrOfPinnedObject());
            using var file = File.Create(path);
            // Failure comes back as false, which would otherwise pass unnoticed.
            if (!pixels.Encode(file, Quick))
                throw new IOException($"{path} can't be written");
        }
        finally
        {
            pinned.Free();
        }
    }
}
