using System.Runtime.CompilerServices;

namespace Lanelight.Engine;

/// <summary>What the game wants of a deck.</summary>
struct Wish
{
    /// <summary>Counts the sounds that were put on the deck, so that nobody mistakes one for the next.</summary>
    public int Play;
    public Recording? Sound;
    public RecordingStream? Stream;
    public double Start;
    public bool Loops;
    public float Left;
    public float Right;
    public double Speed;
    public bool IsPaused;
    public bool IsStopped;

    public void Put(Recording? sound, RecordingStream? stream, double start, bool loops)
    {
        Stop();
        Play++;
        (Sound, Stream, Start, Loops) = (sound, stream, start, loops);
        (IsPaused, IsStopped) = (false, sound == null);
    }

    public void Stop()
    {
        IsStopped = true;
        Stream?.Close();
    }

    /// <summary>
    /// Sets volume, pan and pitch. The middle keeps its full volume on both sides; towards one side, only the other gets quieter.
    /// </summary>
    public void Tune(float volume, float pan, float pitch)
    {
        volume *= Sound?.Volume ?? 0;
        Left = volume * MathF.Cos(Math.Max(0, pan) * MathF.PI / 2);
        Right = volume * MathF.Cos(Math.Max(0, -pan) * MathF.PI / 2);
        Speed = pitch == 0 ? 1 : Math.Pow(2, pitch / 1200);
    }
}

/// <summary>A stretch of mixing, in frames, during which a sound moved on evenly; it tells the sound's time.</summary>
readonly record struct Run(int Play, long From, long To, double Time, double Speed)
{
    public double At(double frame) => Time + (Math.Clamp(frame, From, To) - From) * Speed / Mixer.SampleRate;
}

/// <summary>
/// One sound as it plays. The game's thread writes the wish, which the mixer hands over at the end of a step;
/// everything else belongs to the mixing thread.
/// </summary>
sealed class Deck
{
    /// <summary>Sounds that start, pause or stop within a recording take 5 ms, so that nothing clicks.</summary>
    const float FadePerFrame = 1 / (0.005f * Mixer.SampleRate);
    const int GlideFrames = Mixer.SampleRate / Time.StepsPerSecond;

    public Wish Wish;

    Wish told;
    bool isNews;

    Wish now;
    bool isOn;
    bool isMoving;
    long place;
    double time;
    float fade;
    float left;
    float right;
    int glide;
    Resampler resampler;
    double power;

    volatile int ended;
    volatile int silent;
    volatile int version;
    Run run;

    /// <summary>Whether the sound that was put on last came to its end.</summary>
    public bool HasEnded => ended == Wish.Play;

    public bool IsReady => IsDecoded(Wish);

    public float Level { get; private set; }

    /// <summary>Where in its recording the sound is at a frame of the mixer, in seconds; null before it has begun.</summary>
    public double? TimeAt(double frame)
    {
        Run read;
        int before;
        do
        {
            before = version;
            read = run;
            Thread.MemoryBarrier();
        }
        while (before != version || (before & 1) != 0);
        return read.Play == Wish.Play ? read.At(frame) : null;
    }

    /// <summary>Forgets a sound that will not be heard again, with its recording and its stream, and tells whether it did.</summary>
    public bool LetGo()
    {
        if (silent != Wish.Play || Wish.Sound is not { IsDamaged: false })
            return false;
        (Wish.Sound, Wish.Stream) = (null, null);
        return true;
    }

    /// <summary>Called under the mixer's lock, like <see cref="Listen"/>.</summary>
    public void HandOver() => (told, isNews) = (Wish, true);

    public void Listen()
    {
        if (!isNews)
            return;
        isNews = false;
        if (told.Play != now.Play)
            PutOn();
        else if ((told.Left, told.Right) != (now.Left, now.Right))
            glide = GlideFrames;
        if (told.Speed != now.Speed)
            isMoving = false;
        now = told;
    }

    void PutOn()
    {
        isOn = !told.IsStopped;
        isMoving = false;
        (time, place) = (told.Start, -1);
        (left, right, glide, fade) = (told.Left, told.Right, 0, 0);
        (resampler, power, Level) = (default, 0, 0);
    }

    /// <summary>Adds the sound's next frames to a block that begins at a frame of the mixer.</summary>
    [SkipLocalsInit]
    public void Mix(Span<float> block, long frame)
    {
        if (!isOn)
            silent = now.Play;
        if (!isOn || !IsDecoded(now))
            return;
        var isFading = now.IsPaused || now.IsStopped;
        if (isFading && fade == 0)
        {
            isOn = !now.IsStopped;
            return;
        }
        Begin(frame);

        var frames = block.Length / 2;
        if (isFading)
            frames = Math.Min(frames, (int)MathF.Ceiling(fade / FadePerFrame));
        Span<float> sound = stackalloc float[frames * 2];
        var got = Read(sound);
        sound = sound[..(got * 2)];

        Measure(sound);
        Add(sound, block, isFading);
        time += got * now.Speed / Mixer.SampleRate;
        if (got < frames || (isFading && fade == 0))
            Halt(frame + got, got < frames && (now.Stream?.IsComplete ?? true));
    }

    static bool IsDecoded(in Wish wish) => wish.Stream?.IsReady ?? wish.Sound!.IsReady;

    void Begin(long frame)
    {
        if (place < 0)
        {
            place = (long)(now.Start * now.Sound!.Rate);
            // A recording's own beginning is its attack: fading it in would blunt it.
            fade = place == 0 ? 1 : 0;
        }
        if (isMoving)
            return;
        isMoving = true;
        Publish(new Run(now.Play, frame, long.MaxValue, time, now.Speed));
    }

    /// <summary>Stops the sound at a frame: it was paused, has run out of data for the moment, or is at its end.</summary>
    void Halt(long frame, bool isEnd)
    {
        isMoving = false;
        Publish(run with { To = frame });
        Level = 0;
        if (!isEnd)
            return;
        isOn = false;
        ended = now.Play;
    }

    void Publish(Run value)
    {
        version++;
        Thread.MemoryBarrier();
        run = value;
        Thread.MemoryBarrier();
        version++;
    }

    int Read(Span<float> frames)
    {
        var step = now.Speed * now.Sound!.Rate / Mixer.SampleRate;
        return step == 1 && !resampler.IsPrimed ? ReadRecorded(frames) : resampler.Read(frames, step, this);
    }

    /// <summary>The next frames as recorded, loops unrolled. Fewer than asked for at the end, or when a stream ran dry.</summary>
    internal int ReadRecorded(Span<float> frames)
    {
        if (now.Stream != null)
            return now.Stream.Read(frames);

        var sound = now.Sound!;
        var end = now.Loops ? sound.LoopEnd : sound.Length;
        var done = 0;
        while (done < frames.Length)
        {
            var count = (int)Math.Min((end - place) * 2, frames.Length - done);
            if (count > 0)
            {
                sound.Read((int)place, frames.Slice(done, count));
                place += count / 2;
                done += count;
            }
            else if (now.Loops && end > sound.LoopStart)
                place = sound.LoopStart;
            else
                break;
        }
        return done / 2;
    }

    void Measure(ReadOnlySpan<float> sound)
    {
        var sum = 0f;
        for (var i = 0; i < sound.Length; i += 2)
            sum += sound[i] * sound[i];
        // A memory of some 20 ms: the length of a step, whatever the length of the blocks.
        power += (sum - power * sound.Length / 2) / (sound.Length / 2 + GlideFrames);
        Level = (float)Math.Sqrt(Math.Max(0, power));
    }

    void Add(ReadOnlySpan<float> sound, Span<float> block, bool isFading)
    {
        var frames = sound.Length / 2;
        if (frames == 0)
            return;
        var (fromLeft, fromRight) = (left * fade, right * fade);
        fade = Math.Clamp(fade + (isFading ? -frames : frames) * FadePerFrame, 0, 1);
        Glide(frames);
        var (stepLeft, stepRight) = ((left * fade - fromLeft) / frames, (right * fade - fromRight) / frames);

        for (var i = 0; i < sound.Length; i += 2)
        {
            fromLeft += stepLeft;
            fromRight += stepRight;
            block[i] += sound[i] * fromLeft;
            block[i + 1] += sound[i + 1] * fromRight;
        }
    }

    void Glide(int frames)
    {
        var share = frames >= glide ? 1 : (float)frames / glide;
        left += (now.Left - left) * share;
        right += (now.Right - right) * share;
        glide = Math.Max(0, glide - frames);
    }
}
