using System.Numerics;

namespace Lanelight.Studio.Sounds;

/// <summary>
/// What makes a voice someone's own. Size is the length of the throat and mouth beside a tall man's, turned
/// round: 1 for him, 1.17 for most women, 1.3 for a small girl.
/// </summary>
public sealed record Timbre(double Size, double Hertz)
{
    /// <summary>0 is clear, 1 a whisper.</summary>
    public double Breath { get; init; } = 0.15;
    /// <summary>Decibels of edge: negative for soft voices.</summary>
    public double Edge { get; init; }
    /// <summary>How far long tones tremble, in hundredths of a semitone.</summary>
    public double Vibrato { get; init; } = 35;
    /// <summary>How fast the person speaks, beside the others.</summary>
    public double Pace { get; init; } = 1;
}

/// <summary>A consonant and a vowel on a tone. `At` is where the vowel begins: the consonant comes before.</summary>
public sealed record Syllable(string Consonant, char Vowel, double At, double Length, double Hertz)
{
    /// <summary>The pitch at its end; 0 keeps it.</summary>
    public double To { get; init; }
    public double Force { get; init; } = 1;

    /// <summary>Reads "na", "sho" or "a".</summary>
    public static (string Consonant, char Vowel)? Read(string text) =>
        text.Length is > 0 and < 4 && Voice.HasVowel(text[^1]) && Voice.HasConsonant(text[..^1]) ? (text[..^1], text[^1]) : null;
}

/// <summary>
/// Sings or speaks syllables. The vocal cords give a row of harmonics, each as strong as the mouth lets it
/// through at that moment; breath and hiss are noise that passes the same mouth.
/// </summary>
public sealed class Voice(Timbre timbre, int rate, int seed)
{
    const int Formants = 8;
    const double FrameSeconds = 0.005;

    /// <summary>Resonances of a tall man's mouth, in Hertz.</summary>
    static readonly Dictionary<char, double[]> Vowels = new()
    {
        ['a'] = [730, 1150, 2500, 3400],
        ['e'] = [480, 1850, 2520, 3450],
        ['i'] = [290, 2250, 2950, 3550],
        ['o'] = [480, 880, 2420, 3300],
        ['u'] = [320, 860, 2300, 3250],
    };

    /// <summary>Where the mouth starts from, how long that takes, how much of the voice and which hiss come out.</summary>
    sealed record Onset(double[] Mouth, double Seconds, double Voiced, double Hiss = 0, double HissHertz = 0, double Gap = 0);

    static readonly Dictionary<string, Onset> Onsets = new()
    {
        [""] = new([0, 0, 0], 0, 1),
        ["m"] = new([260, 1050, 2200], 0.07, 0.32),
        ["n"] = new([270, 1500, 2500], 0.06, 0.32),
        ["l"] = new([340, 1250, 2800], 0.055, 0.5),
        ["r"] = new([400, 1200, 1650], 0.06, 0.55),
        ["y"] = new([280, 2200, 2950], 0.065, 0.6),
        ["w"] = new([300, 680, 2250], 0.065, 0.5),
        ["b"] = new([220, 800, 2250], 0.05, 0.1, 0.15, 900),
        ["d"] = new([240, 1700, 2600], 0.045, 0.1, 0.25, 3800),
        ["g"] = new([240, 1950, 2200], 0.05, 0.1, 0.25, 2100),
        ["p"] = new([300, 800, 2250], 0.07, 0, 0.35, 1000, 0.045),
        ["t"] = new([320, 1750, 2650], 0.075, 0, 0.5, 4600, 0.045),
        ["k"] = new([320, 1950, 2250], 0.08, 0, 0.5, 2200, 0.045),
        ["h"] = new([0, 0, 0], 0.06, 0, 0.3, 1500),
        ["s"] = new([320, 1700, 2600], 0.1, 0, 0.42, 6800),
        ["sh"] = new([320, 1850, 2500], 0.1, 0, 0.5, 3300),
        ["ch"] = new([320, 1850, 2500], 0.1, 0, 0.5, 3600, 0.04),
        ["v"] = new([250, 1100, 2300], 0.06, 0.35, 0.08, 7000),
        ["z"] = new([280, 1700, 2600], 0.07, 0.3, 0.25, 6500),
        ["j"] = new([260, 1900, 2550], 0.07, 0.25, 0.3, 3400),
        ["f"] = new([320, 1100, 2300], 0.08, 0, 0.16, 7200),
    };

    readonly Random random = new(seed);

    internal static bool HasVowel(char vowel) => Vowels.ContainsKey(vowel);

    internal static bool HasConsonant(string consonant) => Onsets.ContainsKey(consonant);

    struct Frame
    {
        public double Hertz, Voiced, Breath, Hiss, HissHertz;
        public double F1, F2, F3, F4;
    }

    /// <summary>The sound begins at time 0 and lasts until the last syllable has faded, or as long as asked.</summary>
    public Sound Sing(IReadOnlyList<Syllable> syllables, double seconds = 0)
    {
        seconds = Math.Max(seconds, syllables.Max(syllable => syllable.At + syllable.Length) + 0.15);
        var frames = new Frame[(int)(seconds / FrameSeconds) + 2];
        for (var i = 0; i < syllables.Count; i++)
            Shape(frames, syllables[i], i > 0 ? syllables[i - 1] : null, i + 1 < syllables.Count ? syllables[i + 1] : null);
        Smooth(frames);

        var samples = new float[(int)(seconds * rate)];
        Hum(frames, samples);
        Hiss(frames, samples);
        return new Sound(rate, samples);
    }

    void Shape(Frame[] frames, Syllable syllable, Syllable? before, Syllable? after)
    {
        var (onset, vowel) = (Onsets[syllable.Consonant], Vowels[syllable.Vowel]);
        var start = Math.Max(before?.At + 0.03 ?? 0, syllable.At - onset.Seconds);
        var end = syllable.At + syllable.Length;
        var joined = after is not null && after.At - Onsets[after.Consonant].Seconds <= end + 0.02;
        var tremble = random.NextDouble() * 6;

        for (var i = (int)(start / FrameSeconds); i < frames.Length && i * FrameSeconds < end + 0.12; i++)
        {
            var time = i * FrameSeconds - syllable.At;
            ref var frame = ref frames[i];
            var sung = Math.Clamp(time / syllable.Length, 0, 1);
            var glide = before is not null && syllable.At - before.At - before.Length < 0.05 ? Math.Exp(-(time + 0.05) / 0.03) : 0;
            var shake = timbre.Vibrato * Math.Clamp((time - 0.22) / 0.3, 0, 1) * Math.Sin(2 * Math.PI * 5.6 * time + tremble);
            var target = syllable.Hertz * Math.Pow(syllable.To > 0 ? syllable.To / syllable.Hertz : 1, sung);
            frame.Hertz = target * Math.Pow(2, shake / 1200) * Math.Pow((before?.Hertz ?? target) / target, Math.Clamp(glide, 0, 1));

            // from the consonant's mouth to the vowel's
            var open = time < 0 ? 0 : 1 - Math.Exp(-time / 0.022);
            double Move(int n) => vowel[n] + (n < 3 && onset.Mouth[n] > 0 ? (onset.Mouth[n] - vowel[n]) * (1 - open) : 0);
            (frame.F1, frame.F2, frame.F3, frame.F4) = (Move(0), Move(1), Move(2), vowel[3]);

            var fade = time > syllable.Length && !joined ? Math.Exp(-(time - syllable.Length) / 0.025) : 1;
            var swell = 0.85 + 0.15 * Math.Sin(Math.PI * Math.Min(1, sung + 0.2));
            frame.Voiced = syllable.Force * fade
                * (time < 0 ? onset.Voiced : Math.Min(1, onset.Voiced + (1 - onset.Voiced) * (time + 0.006) / 0.03) * swell);
            frame.Breath = frame.Voiced * timbre.Breath;
            if (time < 0 && onset.Hiss > 0 && time + onset.Seconds >= onset.Gap)
                (frame.Hiss, frame.HissHertz) = (onset.Hiss * syllable.Force, onset.HissHertz);
            else
                frame.Hiss = 0;
        }
    }

    /// <summary>Nothing in a mouth jumps.</summary>
    static void Smooth(Frame[] frames)
    {
        for (var i = 1; i < frames.Length; i++)
        {
            ref var frame = ref frames[i];
            var last = frames[i - 1];
            if (frame.F1 == 0)
                (frame.F1, frame.F2, frame.F3, frame.F4, frame.Hertz) = (last.F1, last.F2, last.F3, last.F4, last.Hertz);
            if (last.F1 == 0)
                continue;
            frame.Voiced = last.Voiced + (frame.Voiced - last.Voiced) * 0.45;
            frame.Breath = last.Breath + (frame.Breath - last.Breath) * 0.6;
            frame.F1 = last.F1 + (frame.F1 - last.F1) * 0.4;
            frame.F2 = last.F2 + (frame.F2 - last.F2) * 0.4;
            frame.F3 = last.F3 + (frame.F3 - last.F3) * 0.4;
        }
    }

    void Hum(Frame[] frames, float[] samples)
    {
        var top = Math.Min(rate * 0.46, 13000);
        var most = (int)(top / Math.Max(50, frames.Where(frame => frame.Hertz > 0).Min(frame => frame.Hertz))) + 1;
        var (now, next) = (new (float Re, float Im)[most + 1], new (float Re, float Im)[most + 1]);
        var (phase, perFrame, drift) = (0.0, FrameSeconds * rate, 1.0);
        Span<float> cos = stackalloc float[Vector<float>.Count];
        Span<float> sin = stackalloc float[Vector<float>.Count];
        Span<float> part = stackalloc float[Vector<float>.Count];
        Harmonics(frames[0], now, top);
        for (var i = 0; i + 1 < frames.Length; i++)
        {
            Harmonics(frames[i + 1], next, top);
            drift = 0.9 * drift + 0.1 * (1 + (random.NextDouble() - 0.5) * 0.035);
            var (first, last) = ((int)Math.Round(i * perFrame), Math.Min(samples.Length, (int)Math.Round((i + 1) * perFrame)));
            for (var n = first; n < last; n += cos.Length)
            {
                // as many samples at once as the processor takes
                var count = Math.Min(cos.Length, last - n);
                for (var lane = 0; lane < count; lane++)
                {
                    part[lane] = (float)((n + lane - first) / perFrame);
                    phase += 2 * Math.PI * (frames[i].Hertz + (frames[i + 1].Hertz - frames[i].Hertz) * part[lane]) * drift / rate;
                    (sin[lane], cos[lane]) = ((float)Math.Sin(phase), (float)Math.Cos(phase));
                }
                if (frames[i].Voiced + frames[i + 1].Voiced < 1e-5)
                    continue;
                var sum = Sum(now, next, Math.Min(most, (int)(top / frames[i].Hertz)), new(cos), new(sin), new(part));
                for (var lane = 0; lane < count; lane++)
                    samples[n + lane] += sum[lane];
            }
            (now, next) = (next, now);
        }
    }

    /// <summary>Each harmonic turns once more than the one before.</summary>
    static Vector<float> Sum((float Re, float Im)[] now, (float Re, float Im)[] next, int count,
        Vector<float> cos, Vector<float> sin, Vector<float> part)
    {
        var (re, im, sum) = (Vector<float>.One, Vector<float>.Zero, Vector<float>.Zero);
        for (var k = 1; k <= count; k++)
        {
            (re, im) = ((re * cos) - (im * sin), (re * sin) + (im * cos));
            sum += (re * (new Vector<float>(now[k].Re) + (part * (next[k].Re - now[k].Re))))
                - (im * (new Vector<float>(now[k].Im) + (part * (next[k].Im - now[k].Im))));
        }
        return sum;
    }

    /// <summary>What the cords give and the mouth lets through, for each harmonic: strength and delay.</summary>
    void Harmonics(in Frame frame, (float Re, float Im)[] result, double top)
    {
        Array.Clear(result);
        if (frame.Hertz <= 0 || frame.Voiced < 1e-5)
            return;
        Span<double> formants = stackalloc double[Formants];
        Span<double> widths = stackalloc double[Formants];
        Mouth(frame, formants, widths);
        // the higher the tone, the higher the cords' own emphasis
        var emphasis = Math.Max(420, frame.Hertz * 1.7);
        var power = 1e-9;
        for (var k = 1; k < result.Length && k * frame.Hertz < top; k++)
        {
            var hertz = k * frame.Hertz;
            var source = hertz / emphasis / (1 + Math.Pow(hertz / emphasis, 2)) * Math.Pow(hertz / 1000, timbre.Edge / 20);
            var (re, im) = (source * frame.Voiced * 0.22, 0.0);
            for (var f = 0; f < Formants; f++)
            {
                // a resonance: F² / (F² − f² + i f B)
                var square = formants[f] * formants[f];
                var (a, b) = (square - hertz * hertz, hertz * widths[f]);
                var size = square / (a * a + b * b);
                (re, im) = ((re * a + im * b) * size, (im * a - re * b) * size);
            }
            result[k] = ((float)re, (float)im);
            power += (re * re) + (im * im);
        }

        // an i lets far less through than an a: people sing it louder, nearly as loud
        var even = (float)Math.Pow(power / (frame.Voiced * frame.Voiced) / 0.3, -0.38);
        for (var k = 1; k < result.Length; k++)
            result[k] = (result[k].Re * even, result[k].Im * even);
    }

    void Mouth(in Frame frame, Span<double> formants, Span<double> widths)
    {
        // singers open the mouth until its first resonance lies on the tone
        formants[0] = Math.Max(frame.F1 * timbre.Size, frame.Hertz * 1.04);
        formants[1] = Math.Max(frame.F2 * timbre.Size, formants[0] + 250);
        formants[2] = Math.Max(frame.F3 * timbre.Size, formants[1] + 350);
        formants[3] = frame.F4 * timbre.Size;
        for (var f = 4; f < Formants; f++)
            formants[f] = (500 + 1000 * f) * 0.95 * timbre.Size;
        for (var f = 0; f < Formants; f++)
            widths[f] = (70 + 0.035 * formants[f]) * (1 + timbre.Breath);
        widths[0] += 0.15 * Math.Max(0, frame.Hertz - 150);
    }

    /// <summary>Noise through the mouth's first three resonances, and one more for the hiss between the teeth.</summary>
    void Hiss(Frame[] frames, float[] samples)
    {
        Span<(double Low, double Band)> states = stackalloc (double, double)[4];
        Span<double> speeds = stackalloc double[4];
        var perFrame = FrameSeconds * rate;
        for (var i = 0; i + 1 < frames.Length; i++)
        {
            ref readonly var frame = ref frames[i];
            ref readonly var next = ref frames[i + 1];
            if (frame.Breath + frame.Hiss + next.Breath + next.Hiss < 1e-5)
                continue;
            Span<double> hertz = [frame.F1 * timbre.Size, frame.F2 * timbre.Size, frame.F3 * timbre.Size,
                Math.Max(frame.HissHertz, next.HissHertz) * Math.Sqrt(timbre.Size)];
            for (var f = 0; f < 4; f++)
                speeds[f] = 2 * Math.Sin(Math.PI * Math.Min(hertz[f], rate / 6.5) / rate);

            var (first, last) = ((int)Math.Round(i * perFrame), Math.Min(samples.Length, (int)Math.Round((i + 1) * perFrame)));
            for (var n = first; n < last; n++)
            {
                var part = (n - first) / perFrame;
                var noise = random.NextDouble() * 2 - 1;
                var (breath, hiss) = (frame.Breath + (next.Breath - frame.Breath) * part, frame.Hiss + (next.Hiss - frame.Hiss) * part);
                var sum = 0.0;
                for (var f = 0; f < 4; f++)
                {
                    ref var state = ref states[f];
                    state.Low += speeds[f] * state.Band;
                    state.Band += speeds[f] * (noise - state.Low - state.Band * (f == 3 ? 0.7 : 0.2));
                    sum += state.Band * (f == 3 ? hiss : breath * 0.12);
                }
                samples[n] += (float)(sum * 0.5);
            }
        }
    }
}
