using System.Globalization;
using SDL;
using static SDL.SDL3;

namespace Lanelight.Engine.Desktop;

/// <summary>
/// Plays a live mixer through the system's speakers, or in silence where there are none. Little sound waits in the
/// device; where the machine can't keep up, more does as soon as nothing sounds, and from the start the next time.
/// </summary>
public sealed unsafe class SpeakerOutput : IDisposable
{
    /// <summary>Frames that the device takes at a time, unless it has no queue of its own.</summary>
    const int PortionFrames = 256;

    /// <summary>Frames between the device's taking a sound and its being heard.</summary>
    const int ShortestFrames = 2 * PortionFrames;
    const int BusyFrames = 2048;
    const int LongestFrames = 4096;

    /// <summary>When so much more is needed, gaps are so frequent that one for a new start of the device is better.</summary>
    const int Urgent = 4;

    /// <summary>So many gaps within ten seconds are too many.</summary>
    const int MostGaps = 3;

    /// <summary>In frames: after so long a silence, nothing is missed while the device opens anew.</summary>
    const int Silence = Mixer.SampleRate / 4;

    /// <summary>How long the length that a busy machine needed counts: it may have been busy for once.</summary>
    static readonly TimeSpan Remembered = TimeSpan.FromDays(30);

    readonly Mixer mixer;
    readonly string? record;
    readonly int usualFrames;
    readonly Thread thread;
    readonly ManualResetEventSlim begun = new();
    SDL_AudioStream* stream;
    SoundFeed? feed;
    SilentOutput? silence;
    volatile bool isOver;
    int openedFrames;
    int wantedFrames;
    int recentGaps;
    double countedSince;

    /// <param name="mixer">The live mixer.</param>
    /// <param name="record">The file that keeps how much sound must wait on this machine.</param>
    /// <param name="isBusy">Whether the processor has more to do than it should, such as the work of a graphics card.</param>
    public SpeakerOutput(Mixer mixer, string? record = null, bool isBusy = false)
    {
        (this.mixer, this.record, usualFrames) = (mixer, record, isBusy ? BusyFrames : ShortestFrames);
        thread = new Thread(Run) { IsBackground = true, Name = "Sound" };
        thread.Start();
        // Opening may take a server its time; nobody waits for that.
        begun.Wait();
    }

    /// <summary>Gaps that could be heard, since the start.</summary>
    public int Gaps { get; private set; }

    /// <summary>Frames that the device takes at a time; 0 without one.</summary>
    public int BufferFrames { get; private set; }

    public void Dispose()
    {
        isOver = true;
        thread.Join();
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }

    void Run()
    {
        // The threads that the system's sound begins here are as urgent.
        SDL_SetCurrentThreadPriority(SDL_ThreadPriority.SDL_THREAD_PRIORITY_TIME_CRITICAL);
        SDL_SetHint(SDL_HINT_AUDIO_DEVICE_STREAM_ROLE, "game");
        SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        begun.Set();
        FreeFromSlowThreads();
        wantedFrames = Recall();
        for (Open(); !isOver; Thread.Sleep(5))
        {
            if (feed == null)
                continue;
            feed.Step();
            WatchForGaps();
            if (wantedFrames != openedFrames
                && (mixer.SilentFrames > Silence || wantedFrames >= Urgent * openedFrames))
                OpenAnew();
        }
        Close();
    }

    /// <summary>
    /// Under Linux, the thread that watches for new devices holds the sound server's connection at each buffer. Its priority is
    /// the lowest there is, so that on busy cores all sound waited for it.
    /// </summary>
    static void FreeFromSlowThreads()
    {
        if (!OperatingSystem.IsLinux())
            return;
        foreach (var thread in Directory.GetDirectories("/proc/self/task"))
            if (File.ReadAllText($"{thread}/comm").StartsWith("PulseHotplug", StringComparison.Ordinal))
                SDL_SetLinuxThreadPriority(long.Parse(Path.GetFileName(thread), CultureInfo.InvariantCulture), -10);
    }

    void Open()
    {
        openedFrames = wantedFrames;
        // A sound server has a queue. Many short portions fill it up better than a few long ones, and are heard as soon.
        var hasQueue = SDL_GetCurrentAudioDriver() == "pulseaudio" && openedFrames > ShortestFrames;
        if (hasQueue)
            SDL_setenv_unsafe("PULSE_LATENCY_MSEC", $"{(openedFrames - PortionFrames) * 1000 / Mixer.SampleRate}", 1);
        SDL_SetHint(SDL_HINT_AUDIO_DEVICE_SAMPLE_FRAMES, $"{(hasQueue ? PortionFrames : openedFrames / 2)}");
        var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = 2, freq = Mixer.SampleRate };
        // The dummy driver sleeps whole milliseconds a buffer, which is far from real time.
        if (SDL_GetCurrentAudioDriver() is not (null or "dummy"))
            stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, null, 0);
        if (stream == null)
        {
            Log.Information($"No sound device; the game goes on in silence: {SDL_GetError()}");
            silence = new SilentOutput(mixer);
            (BufferFrames, mixer.Latency) = (0, 0);
            return;
        }

        int got;
        SDL_GetAudioDeviceFormat(SDL_GetAudioStreamDevice(stream), &format, &got);
        BufferFrames = got;
        // Without a queue, one buffer is heard while the next waits.
        mixer.Latency = hasQueue ? (double)openedFrames / Mixer.SampleRate : 2.0 * got / format.freq;
        mixer.Clock.Queue = mixer.Latency;
        feed = new SoundFeed(mixer, stream);
        feed.Step();
        SDL_ResumeAudioStreamDevice(stream);
    }

    void Close()
    {
        silence?.Dispose();
        feed?.Dispose();
        if (stream != null)
            SDL_DestroyAudioStream(stream);
        stream = null;
        (silence, feed) = (null, null);
    }

    void WatchForGaps()
    {
        if (mixer.Clock.Gaps == Gaps)
            return;
        Gaps = mixer.Clock.Gaps;
        if (mixer.SilentFrames > Silence)
            return;
        var now = mixer.RealMoment;
        if (now - countedSince > 10)
            (recentGaps, countedSince) = (0, now);
        if (++recentGaps != MostGaps || wantedFrames >= LongestFrames)
            return;
        wantedFrames *= 2;
        recentGaps = 0;
        Background.Run(() => Remember(wantedFrames));
    }

    void OpenAnew()
    {
        Close();
        Open();
        Log.Information($"Sound came in gaps; it waits for {mixer.Latency * 1000:0} ms now");
    }

    int Recall()
    {
        try
        {
            return File.Exists(record) && DateTime.UtcNow - File.GetLastWriteTimeUtc(record) < Remembered
                && int.TryParse(File.ReadAllText(record), CultureInfo.InvariantCulture, out var frames)
                ? Math.Clamp(frames, usualFrames, LongestFrames)
                : usualFrames;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return usualFrames;
        }
    }

    void Remember(int frames)
    {
        if (record == null)
            return;
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(record)!);
            File.WriteAllText(record, frames.ToString(CultureInfo.InvariantCulture));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Information($"How long sound must wait isn't kept: {e.Message}");
        }
    }
}
