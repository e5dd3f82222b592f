using Lanelight.Engine.Formats;

namespace Lanelight.Engine.Deforming;

/// <summary>Where the assets of one deforming model lie. Texture i belongs to slot i; physics and transition are optional.</summary>
public sealed record VaskDeformBuildData(BundlePathData model, BundlePathData physics, BundlePathData[] textures,
    BundlePathData transition, BundlePathData[] motions, BundlePathData[] expressions)
{
    /// <summary>Its name in every character's bundle.</summary>
    public const string AssetName = "buildData";

    public byte[] ToBytes() => Packing.Write(writer =>
    {
        model.Write(writer);
        physics.Write(writer);
        writer.Write(textures, path => path.Write(writer));
        transition.Write(writer);
        writer.Write(motions, path => path.Write(writer));
        writer.Write(expressions, path => path.Write(writer));
    });

    /// <exception cref="InvalidDataException">The bytes are no build data.</exception>
    public static VaskDeformBuildData FromBytes(byte[] data) => Packing.Read(data, "build data", static reader => new VaskDeformBuildData(
        BundlePathData.Read(reader), BundlePathData.Read(reader), reader.ReadArray(BundlePathData.Read),
        BundlePathData.Read(reader), reader.ReadArray(BundlePathData.Read), reader.ReadArray(BundlePathData.Read)));
}
