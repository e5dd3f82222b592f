/*
 * Tests sounds that are mostly calculated, so that the right answer is known beforehand: Vorbis
 * coding, loudness, mastering, singing and speech. Tone makes the sine waves, and Ratio measures
 * how far a decoded sound strays from its source. Coding loses detail, so samples are held to a
 * ratio, while lengths must match exactly.
 */
using CsCheck;
using Lanelight.Studio.Sounds;
using Lanelight.Studio.Sounds.Ogg;

namespace Lanelight.Studio.Tests.Sounds;

public class SoundTests
{
    [Theory]
    [InlineData(24000, 997, 0.5)]
    [InlineData(24000, 5000, 0.02)]
    [InlineData(48000, 60, 1.0)]
    public void ARecordingComesBackAsItWas(int rate, double hertz, double force)
    {
        var sound = Tone(rate, hertz, force, 0.4, channels: 1);

        var again = Vorbis.Decode(Vorbis.Encode(sound, 16));

        // Ratio compares only as far as the shorter sound goes, so the lengths come first. Above
        // 15 dB the tone has over 31 times the power of the noise.
        Assert.Equal(sound.Length, again.Length);
        Assert.True(Ratio(sound, again) > 15, $"{Ratio(sound, again):0.0} dB above the noise");
    }

    [Fact]
    public void EverySoundCanBeWrittenAndRead() =>
        Gen.Select(Gen.Float[-1, 1].Array[1, 3000], Gen.Float[0, 1]).Sample((samples, force) =>
        {
            // Lengths go down to a single sample, and a force near 0 makes the sound almost
            // silent.
            var sound = new Sound(32000, [.. samples.Select(sample => sample * force)]);
            Assert.Equal(samples.Length, Vorbis.Decode(Vorbis.Encode(sound, 10)).Length);
        }, iter: 60);

    [Fact]
    public void ARecordingThatCannotBePlayedIsNamed()
    {
        var recording = Vorbis.Encode(Tone(24000, 997, 0.5, 0.4, channels: 1), 16);
        var file = Path.GetTempFileName();
        try
        {
            File.WriteAllBytes(file, recording);
            // Read returns the file's own bytes, not samples or a new encoding.
            Assert.Equal(recording, Vorbis.Read(file));
            // Nothing at all, only the beginning, and all but the beginning: each has to be
            // refused with the file's name.
            foreach (var damaged in new[] { [], recording[..100], recording[100..] })
            {
                File.WriteAllBytes(file, damaged);
                Assert.StartsWith($"{file}(1): error", Assert.Throws<BadAssetException>(() => Vorbis.Read(file)).Message);
            }
        }
        finally
        {
            File.Delete(file);
        }
    }

    [Fact]
    public void LoudnessIsThatOfTheStandard()
    {
        // a tone of 997 Hz on both sides at −23 dB has −23 LUFS
        Assert.Equal(-23, Loudness.Of(Tone(48000, 997, Decibel.ToFactor(-23), 5)), 0.1);
        // A single channel counts as if it came from both sides; counted once, it would be about 3
        // dB lower.
        Assert.Equal(-23, Loudness.Of(Tone(48000, 997, Decibel.ToFactor(-23), 5, channels: 1)), 0.1);
    }

    [Fact]
    public void AMasterHasItsLoudnessAndKeepsBelowItsPeak()
    {
        // The fixed seed gives the same noise in each run. Its bursts come four times a second and
        // stand far above the quiet tone, so the master has to be made loud while its peaks are
        // held down.
        var random = new Random(1);
        var mix = Tone(48000, 220, 0.05, 2);
        for (var i = 0; i < mix.Length; i += 12000)
            for (var n = 0; n < 800; n++)
                mix.Channels[0][i + n] += mix.Channels[1][i + n] = (float)(random.NextDouble() - 0.5);

        var master = Limiter.Master(mix, -14, -1);

        Assert.Equal(-14, Loudness.Of(master), 0.1);
        Assert.Equal(-1, Decibel.FromFactor(Loudness.Peak(master)), 0.25);
    }

    [Theory]
    [InlineData('a', 220)]
    [InlineData('i', 440)]
    [InlineData('u', 130)]
    public void AVoiceSingsTheToneThatItIsGiven(char vowel, double hertz)
    {
        var timbre = new Timbre(1.1, 200) { Vibrato = 0, Breath = 0.1 };
        // Takes 0.4 seconds of the voice from 0.3 on. Likeness reads up to index 5999 + lag, at
        // most 6256 for 130 Hz, so it stays within the 9600 samples.
        var samples = new Voice(timbre, 24000, 1).Sing([new Syllable("n", vowel, 0.1, 0.8, hertz)])
            .Channels[0].AsSpan(7200, 9600).ToArray();

        // the wave is most like itself one swing later
        double Likeness(int lag) => Enumerable.Range(0, 6000).Sum(i => (double)samples[i] * samples[i + lag]);
        // Lags from 0.7 to 1.4 swings leave out none and two, at which the wave is like itself as
        // well.
        var swing = Enumerable.Range((int)(24000 / hertz * 0.7), (int)(24000 / hertz * 0.7)).MaxBy(Likeness);

        Assert.Equal(24000 / hertz, swing, 1.0);
    }

    [Fact]
    public void ASentenceHasASyllableForEachVowelThatIsHeard()
    {
        var (calm, quick) = (new Timbre(1, 120), new Timbre(1, 120) { Pace = 1.3 });

        double Seconds(Timbre timbre, string text) => new Speech(timbre, 1).Say(text, "smile", 16000).Seconds;

        Assert.True(Seconds(calm, "Good morning harbour") > Seconds(calm, "Good"));
        Assert.True(Seconds(quick, "Good morning harbour") < Seconds(calm, "Good morning harbour"));
        // Text without a vowel still has to give a sound of some length.
        Assert.True(Seconds(calm, "...") > 0);
    }

    /// <summary>
    /// The samples are calculated anew for each channel, so the channels are equal but separate
    /// arrays, and a test can change one without the other.
    /// </summary>
    static Sound Tone(int rate, double hertz, double force, double seconds, int channels = 2) =>
        new(rate, [.. Enumerable.Range(0, channels).Select(_ => Enumerable.Range(0, (int)(rate * seconds))
            .Select(i => (float)(force * Math.Sin(2 * Math.PI * hertz * i / rate))).ToArray())]);

    /// <summary>
    /// Gives the power of the wanted sound over that of the error, in decibels. If the two are the
    /// same, the error is zero and the result is infinite, which passes as well.
    /// </summary>
    static double Ratio(Sound wanted, Sound got)
    {
        var noise = wanted.Channels[0].Zip(got.Channels[0], (a, b) => (double)(a - b) * (a - b)).Sum();
        return 10 * Math.Log10(wanted.Channels[0].Sum(sample => (double)sample * sample) / noise);
    }
}
