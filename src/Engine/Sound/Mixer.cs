using Lanelight.Engine.Formats;

namespace Lanelight.Engine;

/// <summary>
/// Adds up all that sounds, 48,000 stereo frames a second. Given the real clock, it is live: an output empties it on
/// a thread of its own. Without one it mixes along with the game's steps, 800 frames each, in silence or to a file.
/// </summary>
public sealed class Mixer : IDisposable
{
    public const int SampleRate = 48000;

    internal const int BlockFrames = 256;

    /// <summary>
    /// Of full scale, while a sound server adds music and taps up. At usual volumes neither needs so much; at the highest, a tap on a
    /// loud beat may cut a sample or two off.
    /// </summary>
    const float MusicShare = 0.65f, TapShare = 0.7f;

    readonly Func<double>? clock;
    readonly Decoder? decoder;
    readonly MixClock mixClock = new();
    readonly Limiter limiter = new();
    readonly Dictionary<string, SoundBank> banks;
    readonly HashSet<(string, string)> missing = [];
    readonly List<SoundSource> sources;
    readonly List<SoundSource> held = [];
    readonly List<Deck> told = new(256);

    /// <summary>Held while the wishes of a step change hands. The mixing thread never waits for it.</summary>
    readonly Lock handover = new();
    Deck[] decks = [];
    double? begun;
    long mixed;

    /// <summary>Before its start, a mixer has been silent for ever.</summary>
    long sounded = -SampleRate;

    public Mixer(Func<double>? clock = null)
    {
        (this.clock, banks, sources) = (clock, [], []);
        decoder = clock == null ? null : new Decoder();
        Taps = clock == null ? this : new Mixer(this);
    }

    Mixer(Mixer main) => (clock, decoder, banks, sources, Taps) = (main.clock, main.decoder, main.banks, main.sources, this);

    /// <summary>The mixer through which the game is heard.</summary>
    public static Mixer Main { get; set; } = new();

    /// <summary>
    /// Whether sounds must be heard as soon as the device allows, as taps in a play. Usually an output mixes ahead, so that nothing
    /// that holds the program up leaves a gap. Change it a tenth of a second before it matters: what was mixed ahead plays out first.
    /// </summary>
    public bool IsPrompt { get; set; }

    /// <summary>A mix of the same banks for what answers a tap, where an output has a quicker way for it.</summary>
    public Mixer Taps { get; }

    /// <summary>Whether a sound that answers a tap belongs into <see cref="Taps"/>; at any other time it does into the usual mix.</summary>
    public bool WantsTapsApart => IsPrompt && Taps.HasOwnOutput;

    /// <summary>Whether an output takes the <see cref="Taps"/>, or still did a second ago.</summary>
    internal bool HasOwnOutput { get; set; }

    /// <summary>Seconds between the device's taking a sound and its being heard; 0 without an output.</summary>
    public double Latency { get; internal set; }

    /// <summary>Raised with all that a mixer without a real clock mixes, such as for a <see cref="WavWriter"/>.</summary>
    public event Action<ReadOnlySpan<float>>? Mixed;

    /// <summary>Raised when a mixer without a real clock begins, or ends, work that a live one leaves to other threads.</summary>
    public event Action<bool>? WorksOnMainThread;

    /// <summary>The number of frames that had been mixed at the moment of the present step.</summary>
    internal double Now { get; private set; }

    internal IReadOnlyList<SoundSource> Sources => sources;

    internal MixClock Clock => mixClock;

    /// <summary>Frames since the last that sounded.</summary>
    internal long SilentFrames => mixed - sounded;

    internal double RealMoment => clock?.Invoke() ?? 0;

    float Share => !Taps.HasOwnOutput ? 1 : Taps == this ? TapShare : MusicShare;

    /// <summary>Makes a sheet's cues playable under a name; an earlier bank of that name goes.</summary>
    public SoundBank Load(string name, CueSheet sheet)
    {
        var bank = banks[name] = new SoundBank(name, sheet);
        decoder?.Add(bank.Recordings.Where(static recording => !recording.IsStreamed));
        return bank;
    }

    public SoundBank? Find(string name) => banks.GetValueOrDefault(name);

    /// <summary>Drops a bank; what plays goes on to its end.</summary>
    public void Unload(string name) => banks.Remove(name);

    /// <summary>Pauses all that sounds at this moment, as when the window is out of sight.</summary>
    public void PauseAll()
    {
        foreach (var source in sources)
        {
            if (source.IsPaused || source.Status is not (SoundStatus.Playing or SoundStatus.Preparing))
                continue;
            source.Pause();
            held.Add(source);
        }
        EndStep();
    }

    /// <summary>Resumes what <see cref="PauseAll"/> has paused. What the game itself had paused stays so.</summary>
    public void ResumeAll()
    {
        foreach (var source in held)
            source.Resume();
        held.Clear();
        EndStep();
    }

    /// <summary>Begins a step of the game: all sounds tell their time as of its moment.</summary>
    public void BeginStep(double moment)
    {
        if (clock == null)
            MixUntil(moment);
        else
            Now = Math.Max(Now, mixClock.FramesAt(moment));
        if (Taps != this)
            Taps.BeginStep(moment);
    }

    /// <summary>Hands over what the step asked for. It is heard from the next buffer on.</summary>
    public void EndStep()
    {
        if (Taps != this)
            Taps.EndStep();
        foreach (var deck in decks)
            if (deck.LetGo())
                Tell(deck);
        if (told.Count == 0)
            return;
        lock (handover)
            foreach (var deck in told)
                deck.HandOver();
        told.Clear();
    }

    public void Dispose() => decoder?.Dispose();

    /// <summary>An output asks for the next frames, while some of those before still wait to be taken, at this moment or a given one.</summary>
    internal void Fill(Span<float> frames, int waiting = 0, double? moment = null)
    {
        if (clock != null)
            mixClock.Mark(moment ?? RealMoment, mixed - waiting);
        if (handover.TryEnter())
        {
            try
            {
                foreach (var deck in decks)
                    deck.Listen();
            }
            finally
            {
                handover.Exit();
            }
        }
        frames.Clear();
        while (frames.Length > 0)
        {
            var block = frames[..Math.Min(frames.Length, BlockFrames * 2)];
            foreach (var deck in decks)
                deck.Mix(block, mixed);
            limiter.Apply(block, Share);
            mixed += block.Length / 2;
            if (block.ContainsAnyExcept(0f))
                sounded = mixed;
            frames = frames[block.Length..];
        }
    }

    internal void Add(SoundSource source, Deck[] more)
    {
        sources.Add(source);
        decks = [.. decks, .. more];
    }

    /// <summary>The next recording of a cue. One that doesn't exist is logged once, however often it is asked for.</summary>
    internal Recording? Take(string bank, string cue)
    {
        var sound = Find(bank)?.Take(cue);
        if (sound == null && missing.Add((bank, cue)))
            Log.Error($"There is no cue '{cue}' in the sounds '{bank}'");
        return sound;
    }

    /// <summary>Sees to it that a sound is decoded in time, and gives the stream through which a long one comes.</summary>
    internal RecordingStream? Prepare(Recording? sound, double start, bool loops)
    {
        var stream = sound is { IsStreamed: true } ? new RecordingStream(sound, start, loops) { FillsItself = decoder == null } : null;
        if (decoder == null)
            DecodeNow(sound, stream);
        else if (stream != null)
            decoder.Add(stream);
        return stream;
    }

    internal void Tell(Deck deck)
    {
        if (!told.Contains(deck))
            told.Add(deck);
    }

    void DecodeNow(Recording? sound, RecordingStream? stream)
    {
        WorksOnMainThread?.Invoke(true);
        if (stream == null)
            sound?.Prepare();
        else
            stream.Fill();
        WorksOnMainThread?.Invoke(false);
    }

    void MixUntil(double moment)
    {
        WorksOnMainThread?.Invoke(true);
        EndStep();
        begun ??= moment;
        Span<float> block = stackalloc float[BlockFrames * 2];
        for (var due = (long)Math.Round((moment - begun.Value) * SampleRate) - mixed; due > 0; due -= block.Length / 2)
        {
            block = block[..(int)Math.Min(due * 2, block.Length)];
            Fill(block);
            Mixed?.Invoke(block);
        }
        Now = mixed;
        WorksOnMainThread?.Invoke(false);
    }
}
