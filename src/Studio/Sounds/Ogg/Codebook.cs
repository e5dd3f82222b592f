namespace Lanelight.Studio.Sounds.Ogg;

/// <summary>
/// The words for a set of symbols, the shorter the more often a symbol comes. Count all symbols first, then
/// finish the book, then write. A symbol stands for one thing or, in a book of numbers, for several that lie side
/// by side, each from −most to most steps.
/// </summary>
sealed class Codebook(int symbols, int values = 1, int most = 0, int step = 1)
{
    const int LongestWord = 24;

    readonly int[] counts = new int[symbols];
    readonly int[] lengths = new int[symbols];
    readonly uint[] words = new uint[symbols];

    public static Codebook OfNumbers(int values, int most, int step = 1) =>
        new((int)Math.Pow(2 * most + 1, values), values, most, step);

    public int Values => values;

    /// <summary>The symbol of numbers that lie side by side; the first counts least.</summary>
    public int SymbolOf(ReadOnlySpan<int> numbers)
    {
        var symbol = 0;
        for (var i = values - 1; i >= 0; i--)
            symbol = symbol * (2 * most + 1) + numbers[i] / step + most;
        return symbol;
    }

    public void Count(int symbol) => counts[symbol]++;

    public void Write(BitWriter writer, int symbol) => writer.Write(words[symbol], lengths[symbol]);

    /// <summary>Decides the words; symbols that never came get none.</summary>
    public void Finish()
    {
        // a book needs two words to be one
        for (var i = 0; counts.Count(count => count > 0) < 2; i++)
            counts[i] = Math.Max(1, counts[i]);

        // when a word gets too long, the rare symbols count for more
        for (var floor = 1; !TryShareOut(floor); floor *= 2)
            continue;
        NameWords();
    }

    /// <summary>Joins the two rarest groups again and again: each joint makes their words a bit longer.</summary>
    bool TryShareOut(int floor)
    {
        var queue = new PriorityQueue<int[], (long, int)>();
        for (var i = 0; i < symbols; i++)
            if (counts[i] > 0)
                queue.Enqueue([i], (Math.Max(floor, counts[i]), i));
        Array.Clear(lengths);
        while (queue.Count > 1)
        {
            queue.TryDequeue(out var first, out var rare);
            queue.TryDequeue(out var second, out var next);
            int[] joined = [.. first!, .. second!];
            foreach (var symbol in joined)
                if (++lengths[symbol] > LongestWord)
                    return false;
            queue.Enqueue(joined, (rare.Item1 + next.Item1, joined[0]));
        }
        return true;
    }

    /// <summary>Each symbol in turn takes the lowest word of its length that is still free.</summary>
    void NameWords()
    {
        var free = new uint?[LongestWord + 1];
        free[0] = 0;
        for (var i = 0; i < symbols; i++)
        {
            if (lengths[i] == 0)
                continue;
            var depth = lengths[i];
            while (free[depth] is null)
                depth--;
            var word = free[depth]!.Value;
            free[depth] = null;
            for (var below = depth + 1; below <= lengths[i]; below++)
                free[below] = word | 1u << (32 - below);
            words[i] = Turned(word, lengths[i]);
        }
    }

    /// <summary>Words are read from their highest bit on, but written from the lowest.</summary>
    static uint Turned(uint word, int length)
    {
        var turned = 0u;
        for (var i = 0; i < length; i++)
            turned |= (word >> (31 - i) & 1) << i;
        return turned;
    }

    public void WriteHeader(BitWriter writer)
    {
        writer.Write(0x564342, 24);
        writer.Write((uint)values, 16);
        writer.Write((uint)symbols, 24);
        writer.Write(false);
        writer.Write(true);
        foreach (var length in lengths)
        {
            writer.Write(length > 0);
            if (length > 0)
                writer.Write((uint)length - 1, 5);
        }
        writer.Write(most > 0 ? 1u : 0, 4);
        if (most == 0)
            return;

        writer.Write(Float(-most * step), 32);
        writer.Write(Float(step), 32);
        writer.Write(7, 4);
        writer.Write(false);
        for (var i = 0; i <= 2 * most; i++)
            writer.Write((uint)i, 8);
    }

    /// <summary>A whole number as sign, exponent and mantissa.</summary>
    static uint Float(int number) => (number < 0 ? 0x80000000 : 0) | 788u << 21 | (uint)Math.Abs(number);
}
