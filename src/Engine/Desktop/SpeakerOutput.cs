using System.Globalization;
using SDL;
using static SDL.SDL3;

namespace Lanelight.Engine.Desktop;

/// <summary>
/// Plays a live mixer through the system's speakers, or in silence where there are none. It asks for short buffers;
/// where the machine can't keep up, it takes longer ones as soon as nothing sounds, and from the start the next time.
/// </summary>
public sealed unsafe class SpeakerOutput : IDisposable
{
    const int ShortestFrames = 256;
    const int LongestFrames = 2048;

    /// <summary>So many gaps within ten seconds are too many.</summary>
    const int MostGaps = 3;

    /// <summary>In frames: after so long a silence, nothing is missed while the device opens anew.</summary>
    const int Silence = Mixer.SampleRate / 4;

    /// <summary>How long the length that a busy machine needed counts: it may have been busy for once.</summary>
    static readonly TimeSpan Remembered = TimeSpan.FromDays(30);

    readonly Mixer mixer;
    readonly string? record;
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
    /// <param name="record">The file that keeps the length of buffers which this machine needs.</param>
    public SpeakerOutput(Mixer mixer, string? record = null)
    {
        (this.mixer, this.record) = (mixer, record);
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
            feed?.Step();
            WatchForGaps();
            if (feed != null && wantedFrames != openedFrames && mixer.SilentFrames > Silence)
                TakeLongerBuffers();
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
        SDL_SetHint(SDL_HINT_AUDIO_DEVICE_SAMPLE_FRAMES, openedFrames.ToString(CultureInfo.InvariantCulture));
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
        // One buffer is heard while the next waits.
        mixer.Latency = 2.0 * got / format.freq;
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

    void TakeLongerBuffers()
    {
        Close();
        Open();
        Log.Information($"Sound came in gaps; buffers hold {BufferFrames} frames now");
    }

    int Recall()
    {
        try
        {
            return File.Exists(record) && DateTime.UtcNow - File.GetLastWriteTimeUtc(record) < Remembered
                && int.TryParse(File.ReadAllText(record), CultureInfo.InvariantCulture, out var frames)
                ? Math.Clamp(frames, ShortestFrames, LongestFrames)
                : ShortestFrames;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return ShortestFrames;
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
            Log.Information($"The length of sound buffers isn't kept: {e.Message}");
        }
    }
}
