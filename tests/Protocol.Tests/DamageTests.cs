/*
 * Feeds the codec damaged messages and checks that it either refuses them or reads something it
 * can write again, without using much memory. Try fills one sample for each message type, lets
 * Damage spoil a copy by a numbered seed, and measures Read. The seed alone decides the damage as
 * long as the message types stay the same, so a failing number can be run again. A second test
 * walks the message classes to show that none contains itself.
 */
namespace Lanelight.Protocol.Tests;

public class DamageTests
{
    static readonly QovProtoSerializer Codec = new();

    static readonly List<Type> Messages =
        [.. typeof(QovSerializer).Assembly.GetTypes().Where(type => type.IsDefined(typeof(MessageAttribute), inherit: false))];

    [Fact]
    public void Damaged_messages_are_refused_or_understood_at_a_price_that_fits_their_size() => Try(Enumerable.Range(0, 20_000));

    /// <summary>No data can nest deeper than the classes do, so the codec needs no limit of its own.</summary>
    [Fact]
    public void No_message_holds_itself()
    {
        foreach (var message in Messages)
            Descend(message, []);

        static void Descend(Type type, Type[] above)
        {
            // Above holds only the path down to this type, so a class may appear twice side by
            // side, but not within itself.
            Assert.DoesNotContain(type, above);
            foreach (var kind in type.GetProperties().Select(member => member.PropertyType))
                foreach (var part in (Type?[])[kind, kind.GetElementType(), .. kind.GenericTypeArguments])
                    if (part is not null && Messages.Contains(part))
                        Descend(part, [.. above, type]);
        }
    }

    /// <summary>Each seed damages one message in its own way; whatever still decodes must be a whole message.</summary>
    internal static void Try(IEnumerable<int> seeds)
    {
        var samples = Messages.ConvertAll(type => (Key: Codec.GetKeyImpl(type), Data: Write(Codec.GetKeyImpl(type), Filled.Of(type))));
        foreach (var seed in seeds)
        {
            var random = new Random(seed);
            var (key, data) = samples[random.Next(samples.Count)];
            data = Damage(data, random);

            // The counter belongs to this thread, so Read must do its work here for the difference
            // to mean anything.
            var allocated = GC.GetAllocatedBytesForCurrentThread();
            var message = Read(key, data);
            allocated = GC.GetAllocatedBytesForCurrentThread() - allocated;

            // The limit grows with the input: a message of 100 bytes may cost less than 40,000. A
            // length field that claims far more than is there would break it if memory were taken
            // on trust.
            Assert.True(allocated < 20_000 + 200 * data.Length, $"Seed {seed}: {allocated} bytes for {data.Length}");
            if (message is not null)
                Assert.Equal(Write(key, message), Write(key, Read(key, Write(key, message))!));
        }
    }

    /// <summary>
    /// Makes one to three changes to a copy, so the shared samples stay whole for later seeds.
    /// </summary>
    static byte[] Damage(byte[] data, Random random)
    {
        List<byte> damaged = [.. data];
        for (var times = random.Next(1, 4); times > 0; times--)
        {
            var start = random.Next(damaged.Count + 1);
            // Gives 0 to 11 bytes and never more than remain after start. When start is at the
            // end, Next(1) gives 0 and the ranges below stay valid.
            var length = random.Next(Math.Min(12, damaged.Count - start + 1));
            switch (random.Next(5))
            {
                case 0:
                    damaged.RemoveRange(start, length);
                    break;
                case 1:
                    damaged.RemoveRange(start, damaged.Count - start);
                    break;
                case 2:
                    damaged.InsertRange(random.Next(damaged.Count + 1), damaged.GetRange(start, length));
                    break;
                case 3:
                    // Bytes with the top bit set keep a varint going, so a run of them tests
                    // overlong numbers and lengths.
                    damaged.InsertRange(start, Enumerable.Repeat((byte)0xFF, length));
                    break;
                default:
                    damaged.Insert(start, (byte)random.Next(256));
                    break;
            }
        }
        return [.. damaged];
    }

    /// <summary>Null when the data is refused; any other failure is a fault of the codec.</summary>
    static object? Read(int key, byte[] data)
    {
        try
        {
            var reader = new ProtoReader(data);
            return Codec.Deserialize(key, null, reader)!;
        }
        catch (DecodingException)
        {
            return null;
        }
    }

    static byte[] Write(int key, object message)
    {
        using var writer = new ProtoWriter();
        Codec.Serialize(key, message, writer);
        return writer.ToArray();
    }
}
