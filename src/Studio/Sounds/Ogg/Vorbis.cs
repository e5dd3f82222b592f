using System.Numerics;
using NVorbis;

namespace Lanelight.Studio.Sounds.Ogg;

/// <summary>
/// Writes short sounds of one channel as Ogg Vorbis. Each recording gets codebooks of its own, so that a word of a
/// second takes a few kilobytes with all that belongs to it.
/// </summary>
public sealed class Vorbis
{
    /// <summary>Samples of a block; blocks overlap by half.</summary>
    const int Block = 512, Half = Block / 2;

    /// <summary>Bins that are coded alike.</summary>
    const int Partition = 16, Partitions = Half / Partition;

    /// <summary>Steps of the noise floor: this many decibels, up to full scale at 127.</summary>
    const double FloorStep = 139.45 / 255 * 2;

    /// <summary>Where the noise floor is given; between the bins it runs straight.</summary>
    static readonly int[] Posts = [0, Half, 3, 6, 9, 12, 16, 20, 25, 31, 38, 47, 57, 69, 84, 102, 124, 150, 182, 220];

    static readonly float[] Window = [.. Enumerable.Range(0, Block).Select(i =>
        (float)Math.Sin(Math.PI / 2 * Math.Pow(Math.Sin(Math.PI * (i + 0.5) / Block), 2)))];

    static readonly float[][] Waves = [.. Enumerable.Range(0, Half).Select(k => Enumerable.Range(0, Block).Select(i =>
        (float)(Math.Cos(2 * Math.PI / Block * (i + 0.5 + Half / 2.0) * (k + 0.5)) * Window[i] * 4 / Block)).ToArray())];

    /// <summary>A block once it is decided: the floor's steps, and the whole numbers left of the spectrum.</summary>
    sealed record Frame(int[]? Floor, int[] Numbers);

    readonly Codebook floorBook = new(128), kindBook = new(36, values: 2);

    /// <summary>How each kind of partition is coded: the first pass is coarse, the second fine.</summary>
    readonly Codebook?[][] passes =
    [
        [null, null, null, null, null, Codebook.OfNumbers(1, 7, 17)],
        [
            null, Codebook.OfNumbers(4, 1), Codebook.OfNumbers(2, 2), Codebook.OfNumbers(2, 4),
            Codebook.OfNumbers(2, 8), Codebook.OfNumbers(2, 8),
        ],
    ];

    readonly double[] finesse;

    /// <summary>High tones hide more noise than low ones: 4 dB an octave.</summary>
    Vorbis(int rate, double finesse) => this.finesse =
        [.. Posts.Select(post => finesse - 4 * Math.Max(0, Math.Log2((post + 0.5) * rate / Block / 2500)))];

    /// <param name="finesse">Decibels between the sound and the noise of its coding: 12 is rough, 20 fine.</param>
    public static byte[] Encode(Sound sound, double finesse) => new Vorbis(sound.Rate, finesse).Write(sound.Rate, sound.Channels[0]);

    public static Sound Decode(byte[] recording)
    {
        using var reader = new VorbisReader(new MemoryStream(recording)) { ClipSamples = false };
        var (channels, length) = (reader.Channels, (int)reader.TotalSamples);
        var sound = Sound.Silence(reader.SampleRate, channels, length);
        var buffer = new float[4096 * channels];
        for (int at = 0, read; at < length && (read = reader.ReadSamples(buffer) / channels) > 0; at += read)
            for (var i = 0; i < read && at + i < length; i++)
                for (var c = 0; c < channels; c++)
                    sound.Channels[c][at + i] = buffer[(i * channels) + c];
        return sound;
    }

    public static int SamplesOf(byte[] recording)
    {
        using var reader = new VorbisReader(new MemoryStream(recording));
        return (int)reader.TotalSamples;
    }

    public static double SecondsOf(byte[] recording)
    {
        using var reader = new VorbisReader(new MemoryStream(recording));
        return reader.TotalTime.TotalSeconds;
    }

    /// <exception cref="BadAssetException">Nothing in the file can be played.</exception>
    public static byte[] Read(string file)
    {
        var recording = File.ReadAllBytes(file);
        try
        {
            if (SamplesOf(recording) > 0)
                return recording;
        }
        catch (Exception e) when (e is ArgumentException or InvalidDataException)
        {
        }
        throw new BadAssetException(file, 1, "the recording is damaged, or not Ogg Vorbis");
    }

    byte[] Write(int rate, float[] samples)
    {
        var frames = Enumerable.Range(0, samples.Length / Half + 2).Select(n => Analyse(samples, (n - 1) * Half)).ToList();
        foreach (var frame in frames)
            Code(frame, (book, symbol) => book.Count(symbol), (_, _) => { });
        foreach (var book in Books())
            book.Finish();

        var pages = new Pages();
        pages.Add(Identification(rate), 0);
        pages.EndPage();
        pages.Add(Comment(), 0);
        pages.Add(Setup(), 0);
        pages.EndPage();
        for (var n = 0; n < frames.Count; n++)
        {
            var packet = new BitWriter();
            packet.Write(false);
            Code(frames[n], (book, symbol) => book.Write(packet, symbol), packet.Write);
            pages.Add(packet.ToPacket(), Math.Min(n * Half, samples.Length));
        }
        pages.EndPage(last: true);
        return pages.ToBytes();
    }

    Frame Analyse(float[] samples, int start)
    {
        Span<float> block = stackalloc float[Block];
        var (from, to) = (Math.Max(0, start), Math.Min(samples.Length, start + Block));
        block.Clear();
        if (to > from)
            samples.AsSpan(from, to - from).CopyTo(block[(from - start)..]);

        var spectrum = new float[Half];
        for (var k = 0; k < Half; k++)
            spectrum[k] = Product(block, Waves[k]);

        var floor = Posts.Select((post, i) => FloorAt(spectrum, i)).ToArray();
        var curve = Curve(floor);
        var numbers = new int[Half];
        for (var k = 0; k < Half; k++)
        {
            // what lies just above half a step is cheaper left out, and nobody hears it
            var value = spectrum[k] / curve[k];
            numbers[k] = Math.Abs(value) < 0.62 ? 0 : (int)Math.Round(Math.Clamp(value, -127, 127));
        }
        return new Frame(numbers.Any(number => number != 0) ? floor : null, numbers);
    }

    static float Product(ReadOnlySpan<float> one, ReadOnlySpan<float> other)
    {
        var sum = Vector<float>.Zero;
        for (var i = 0; i < one.Length; i += Vector<float>.Count)
            sum += new Vector<float>(one[i..]) * new Vector<float>(other[i..]);
        return Vector.Sum(sum);
    }

    /// <summary>The noise that the sound around a post hides, and never less than what can be heard at all.</summary>
    int FloorAt(float[] spectrum, int index)
    {
        var post = Posts[index];
        var reach = Math.Max(2, post / 6);
        var (from, to) = (Math.Max(0, post - reach), Math.Min(Half, post + reach + 1));
        var power = 0.0;
        for (var k = from; k < to; k++)
            power += spectrum[k] * spectrum[k];
        var level = Math.Max(Decibel.FromFactor(Math.Sqrt(power / (to - from))) - finesse[index] + 5, -88);
        return (int)Math.Clamp(Math.Round(127 + level / FloorStep), 0, 127);
    }

    /// <summary>
    /// The floor at each bin, exactly as a player draws it: straight lines in whole steps, past the posts that lie
    /// where they were expected.
    /// </summary>
    static float[] Curve(int[] floor)
    {
        var curve = new float[Half];
        var used = new bool[Posts.Length];
        used[0] = used[1] = true;
        for (var i = 2; i < Posts.Length; i++)
            if (Surprise(floor, i) != 0)
            {
                var (low, high) = Neighbours(i);
                used[i] = used[low] = used[high] = true;
            }
        var order = Enumerable.Range(0, Posts.Length).Where(i => used[i]).OrderBy(i => Posts[i]).ToArray();
        for (var i = 0; i + 1 < order.Length; i++)
        {
            var (x0, x1) = (Posts[order[i]], Posts[order[i + 1]]);
            var (y, y1) = (floor[order[i]] * 2, floor[order[i + 1]] * 2);
            var (width, slope, error) = (x1 - x0, (y1 - y) / (x1 - x0), 0);
            var (side, rest) = (y1 < y ? slope - 1 : slope + 1, Math.Abs(y1 - y) - Math.Abs(slope) * width);
            for (var x = x0; x < x1; x++)
            {
                curve[x] = (float)(1.0649863e-07 * Math.Pow(10, y * (139.45255 / 255) / 20));
                error += rest;
                y += error >= width ? side : slope;
                error -= error >= width ? width : 0;
            }
        }
        return curve;
    }

    /// <summary>Says a frame in symbols of the books and in plain bits; used to count, then to write.</summary>
    void Code(Frame frame, Action<Codebook, int> say, Action<uint, int> bits)
    {
        bits(frame.Floor is null ? 0u : 1, 1);
        if (frame.Floor is null)
            return;
        bits((uint)frame.Floor[0], 7);
        bits((uint)frame.Floor[1], 7);
        for (var i = 2; i < Posts.Length; i++)
            say(floorBook, Surprise(frame.Floor, i));

        var kinds = Enumerable.Range(0, Partitions).Select(n => KindOf(frame.Numbers.AsSpan(n * Partition, Partition))).ToArray();
        for (var pass = 0; pass < passes.Length; pass++)
            for (var n = 0; n < Partitions; n++)
            {
                if (pass == 0 && n % 2 == 0)
                    say(kindBook, kinds[n] * 6 + kinds[n + 1]);
                if (passes[pass][kinds[n]] is not { } book)
                    continue;
                for (var k = n * Partition; k < (n + 1) * Partition; k += book.Values)
                    say(book, book.SymbolOf(Part(frame.Numbers.AsSpan(k, book.Values), pass, kinds[n])));
            }
    }

    static int KindOf(ReadOnlySpan<int> numbers)
    {
        var most = 0;
        foreach (var number in numbers)
            most = Math.Max(most, Math.Abs(number));
        return most switch { 0 => 0, 1 => 1, 2 => 2, <= 4 => 3, <= 8 => 4, _ => 5 };
    }

    /// <summary>Large numbers are said in two passes: how many seventeens, then the rest.</summary>
    static ReadOnlySpan<int> Part(ReadOnlySpan<int> numbers, int pass, int kind)
    {
        if (kind < 5)
            return numbers;
        var parts = new int[numbers.Length];
        for (var i = 0; i < parts.Length; i++)
        {
            var coarse = (int)Math.Round(numbers[i] / 17.0) * 17;
            parts[i] = pass == 0 ? coarse : numbers[i] - coarse;
        }
        return parts;
    }

    /// <summary>How far a post lies from the line between its neighbours, with the likely distances first.</summary>
    static int Surprise(int[] floor, int index)
    {
        var (low, high) = Neighbours(index);
        var (rise, width) = (floor[high] - floor[low], Posts[high] - Posts[low]);
        var expected = floor[low] + Math.Sign(rise) * (Math.Abs(rise) * (Posts[index] - Posts[low]) / width);
        var (distance, room) = (floor[index] - expected, Math.Min(128 - expected, expected));
        if (distance < 0)
            return distance < -room ? room - distance - 1 : -1 - 2 * distance;
        return distance >= room ? distance + room : 2 * distance;
    }

    /// <summary>The nearest posts on both sides among those that come before it.</summary>
    static (int Low, int High) Neighbours(int index)
    {
        var (low, high) = (0, 1);
        for (var i = 2; i < index; i++)
        {
            if (Posts[i] < Posts[index] && Posts[i] > Posts[low])
                low = i;
            if (Posts[i] > Posts[index] && Posts[i] < Posts[high])
                high = i;
        }
        return (low, high);
    }

    IEnumerable<Codebook> Books() => [floorBook, kindBook, .. passes.SelectMany(books => books).OfType<Codebook>()];

    static byte[] Identification(int rate)
    {
        var packet = Header(1);
        packet.Write(0, 32);
        packet.Write(1, 8);
        packet.Write((uint)rate, 32);
        for (var i = 0; i < 3; i++)
            packet.Write(0, 32);
        packet.Write((uint)Math.Log2(Block), 4);
        packet.Write((uint)Math.Log2(Block), 4);
        packet.Write(true);
        return packet.ToPacket();
    }

    static byte[] Comment()
    {
        var packet = Header(3);
        packet.Write(0, 32);
        packet.Write(0, 32);
        packet.Write(true);
        return packet.ToPacket();
    }

    static BitWriter Header(uint kind)
    {
        var packet = new BitWriter();
        packet.Write(kind, 8);
        packet.Write("vorbis");
        return packet;
    }

    byte[] Setup()
    {
        var packet = Header(5);
        var books = Books().ToList();
        packet.Write((uint)books.Count - 1, 8);
        foreach (var book in books)
            book.WriteHeader(packet);

        // no transforms in time
        packet.Write(0, 6);
        packet.Write(0, 16);
        WriteFloor(packet);
        WriteResidue(packet, books);

        // one mapping: one channel, one floor, one residue
        packet.Write(0, 6);
        packet.Write(0, 16);
        packet.Write(false);
        packet.Write(false);
        packet.Write(0, 2);
        packet.Write(0, 8);
        packet.Write(0, 8);
        packet.Write(0, 8);

        // one mode, whose blocks are all alike
        packet.Write(0, 6);
        packet.Write(false);
        packet.Write(0, 16);
        packet.Write(0, 16);
        packet.Write(0, 8);
        packet.Write(true);
        return packet.ToPacket();
    }

    /// <summary>Three groups of six posts, all of one class with one book.</summary>
    static void WriteFloor(BitWriter packet)
    {
        packet.Write(0, 6);
        packet.Write(1, 16);
        packet.Write(3, 5);
        for (var i = 0; i < 3; i++)
            packet.Write(0, 4);
        packet.Write(5, 3);
        packet.Write(0, 2);
        packet.Write(1, 8);
        packet.Write(1, 2);
        packet.Write((uint)Math.Log2(Half), 4);
        foreach (var post in Posts.Skip(2))
            packet.Write((uint)post, (int)Math.Log2(Half));
    }

    void WriteResidue(BitWriter packet, List<Codebook> books)
    {
        packet.Write(0, 6);
        packet.Write(1, 16);
        packet.Write(0, 24);
        packet.Write(Half, 24);
        packet.Write(Partition - 1, 24);
        packet.Write(6 - 1, 6);
        packet.Write((uint)books.IndexOf(kindBook), 8);
        for (var kind = 0; kind < 6; kind++)
        {
            packet.Write((passes[0][kind] is null ? 0u : 1) | (passes[1][kind] is null ? 0u : 2), 3);
            packet.Write(false);
        }
        for (var kind = 0; kind < 6; kind++)
            foreach (var book in passes.Select(pass => pass[kind]).OfType<Codebook>())
                packet.Write((uint)books.IndexOf(book), 8);
    }
}
