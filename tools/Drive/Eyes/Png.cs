/*
 * Encodes a picture's pixels as PNG and writes them to a path, replacing any file there.
 */
using System.Runtime.InteropServices;
using Lanelight.Engine.Formats;
using SkiaSharp;

namespace Lanelight.Drive;

static class Png
{
    public static void Write(Picture picture, string path)
    {
        var info = new SKImageInfo(picture.Width, picture.Height, SKColorType.Rgba8888, SKAlphaType.Premul);
        // Native code reads the array through a bare address, so the collector must not move it
        // until the copy is made.
        var pinned = GCHandle.Alloc(picture.Pixels, GCHandleType.Pinned);
        try
        {
            using var image = SKImage.FromPixelCopy(info, pinned.AddrOfPinnedObject());
            using var file = File.Create(path);
            using var encoded = image.Encode(SKEncodedImageFormat.Png, 100);
            encoded.SaveTo(file);
        }
        finally
        {
            pinned.Free();
        }
    }
}
