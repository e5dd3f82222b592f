using Lanelight.Engine.Formats;

namespace Lanelight.Studio.Pictures;

/// <summary>A small table that belongs to pictures, such as the joints of a figure: taken as it is.</summary>
public sealed class TextStep(string bundle, string asset, string file) : IStep
{
    public string Bundle => bundle;
    public string Asset => asset;
    public AssetType Type => AssetType.Text;
    public IReadOnlyList<string> Inputs => [file];

    public byte[] Build() => File.ReadAllBytes(file);
}
