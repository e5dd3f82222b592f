namespace Lanelight.Engine.Formats;

/// <summary>Where an asset lies. An empty bundle name stands for no asset.</summary>
public sealed record BundlePathData(string bundleName = "", string fileName = "")
{
    public void Write(BinaryWriter writer)
    {
        writer.Write(bundleName);
        writer.Write(fileName);
    }

    public static BundlePathData Read(BinaryReader reader) => new(reader.ReadString(), reader.ReadString());
}
