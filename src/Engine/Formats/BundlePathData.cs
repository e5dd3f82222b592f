namespace Lanelight.Engine.Formats;

/// <summary>Where an asset lies. An empty bundle name stands for no asset.</summary>
public sealed record BundlePathData(string bundleName = "", string fileName = "");
