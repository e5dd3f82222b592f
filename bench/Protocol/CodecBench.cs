/*
 * Times QovSerializer in both directions on one bundle from MasterData, with the memory allocated.
 * The constructor encodes the bundle once, outside the timed methods, to give Decode its input.
 */
using BenchmarkDotNet.Attributes;
using Lanelight.Protocol;

namespace Lanelight.Bench.Protocol;

/// <summary>The codec on a large master bundle.</summary>
[MemoryDiagnoser, MaxIterationCount(20)]
public class CodecBench
{
    readonly QovSerializer serializer = new();
    readonly SuiteMasterGetResponse bundle = MasterData.Make();
    readonly byte[] bytes;

    public CodecBench() => bytes = serializer.Serialize(bundle);

    [Benchmark]
    public object Decode() => serializer.Deserialize<SuiteMasterGetResponse>(bytes);

    [Benchmark]
    public byte[] Encode() => serializer.Serialize(bundle);
}
