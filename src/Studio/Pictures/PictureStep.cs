using System.Globalization;
using Lanelight.Engine.Formats;

namespace Lanelight.Studio.Pictures;

/// <summary>One drawing as a picture of its own, whole, so that its size is the drawing's.</summary>
public sealed class PictureStep(string bundle, string asset, string file, float scale) : IStep
{
    public string Bundle => bundle;
    public string Asset => asset;
    public AssetType Type => AssetType.Picture;
    public IReadOnlyList<string> Inputs => [file];
    public string Settings => scale.ToString(CultureInfo.InvariantCulture);

    public byte[] Build()
    {
        using var pixels = Drawing.Load(file).Paint(scale);
        return new Picture(pixels.Width, pixels.Height, pixels.Bytes, scale).ToBytes();
    }
}
