using System.IO.Hashing;
using Lanelight.Engine.Formats;

namespace Lanelight.Studio;

/// <summary>An asset that is already made: a small one that is checked against so many files that every build compiles it.</summary>
public sealed record ReadyStep(string Bundle, string Asset, AssetType Type, byte[] Data) : IStep
{
    public IReadOnlyList<string> Inputs => [];

    public string Settings => $"{XxHash3.HashToUInt64(Data)}";

    public byte[] Build() => Data;
}
