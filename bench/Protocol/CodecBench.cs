using BenchmarkDotNet.Attributes;
using Google.Protobuf;
using Lanelight.Protocol;
using ProtoBuf.Meta;

namespace Lanelight.Bench.Protocol;

/// <summary>Our codec beside the two that .NET programs usually take, on the same master bundle.</summary>
[MemoryDiagnoser, MaxIterationCount(20)]
public class CodecBench
{
    readonly QovSerializer ours = new();
    readonly RuntimeTypeModel protobufNet = RuntimeTypeModel.Create();
    readonly SuiteMasterGetResponse bundle = MasterData.Make();
    readonly Google.Bundle googleBundle;
    readonly byte[] bytes;

    public CodecBench()
    {
        bytes = ours.Serialize(bundle);
        googleBundle = Google.Bundle.Parser.ParseFrom(bytes);
        Teach(typeof(SuiteMasterGetResponse));
        protobufNet.CompileInPlace();

        foreach (var other in (byte[][])[EncodeProtobufNet(), EncodeGoogle()])
            if (!ours.Serialize(ours.Deserialize<SuiteMasterGetResponse>(other)).AsSpan().SequenceEqual(bytes))
                throw new InvalidOperationException("The codecs don't agree");
    }

    [Benchmark(Baseline = true)]
    public object Decode() => ours.Deserialize<SuiteMasterGetResponse>(bytes);

    [Benchmark]
    public object DecodeProtobufNet() => protobufNet.Deserialize<SuiteMasterGetResponse>(bytes.AsSpan());

    [Benchmark]
    public object DecodeGoogle() => Google.Bundle.Parser.ParseFrom(bytes);

    [Benchmark]
    public byte[] Encode() => ours.Serialize(bundle);

    [Benchmark]
    public byte[] EncodeProtobufNet()
    {
        using var stream = new MemoryStream();
        protobufNet.Serialize(stream, bundle);
        return stream.ToArray();
    }

    [Benchmark]
    public byte[] EncodeGoogle() => googleBundle.ToByteArray();

    /// <summary>Declares our classes to protobuf-net's run-time model.</summary>
    void Teach(Type type)
    {
        if (protobufNet.IsDefined(type))
            return;
        var meta = protobufNet.Add(type, applyDefaultBehaviour: false);
        foreach (var member in type.GetProperties())
            if (member.GetCustomAttributes(typeof(FieldAttribute), inherit: true) is [FieldAttribute field])
            {
                meta.Add(field.Number, member.Name);
                var element = member.PropertyType.GetElementType() ?? typeof(int);
                foreach (var part in (Type[])[member.PropertyType, .. member.PropertyType.GenericTypeArguments, element])
                    if (part.IsDefined(typeof(MessageAttribute), inherit: false))
                        Teach(part);
            }
    }
}
