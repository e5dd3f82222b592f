using System.Globalization;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Lanelight.Engine.Desktop;

/// <summary>
/// Plays a live mixer through the system's speakers, or in silence where there are none. Little sound waits in the device; where the
/// machine can't keep up, more does as soon as nothing sounds, and from the start the next time. Then taps have a way of their own.
/// </summary>
public sealed unsafe partial class SpeakerOutput : IDisposable
{
    /// <summary>Frames that wait in the device when it is full.</summary>
    const int ShortestFrames = 512;
    const int BusyFrames = 960;
    const int LongestFrames = 4096;

    /// <summary>What waits in a busy machine's sound server: longer than its processors stall.</summary>
    const int ServerFrames = 3840;

    /// <summary>Frames that a sound server's queue is given at a time. Long portions would leave it half empty.</summary>
    const int PortionFrames = 128;

    /// <summary>When so much more is needed, gaps are so frequent that one for a new start of the device is better.</summary>
    const int Urgent = 4;

    /// <summary>So many gaps within ten seconds are too many.</summary>
    const int MostGaps = 3;

    internal const string ThreadName = "Sound";

    /// <summary>The system's setting for how many milliseconds shall wait in the server.</summary>
    const string QueueSetting = "PULSE_LATENCY_MSEC";

    /// <summary>In frames: after so long a silence, nothing is missed while the device opens anew.</summary>
    const int Silence = Mixer.SampleRate / 10;

    /// <summary>How long a closing game waits for the device. One that the system has suspended lets nobody go.</summary>
    static readonly TimeSpan Patience = TimeSpan.FromSeconds(0.8);

    /// <summary>Seconds between two looks for a device that has gone, such as with its sound server.</summary>
    const double SearchInterval = 2;

    /// <summary>How long the length that a busy machine needed counts: it may have been busy for once.</summary>
    static readonly TimeSpan Remembered = TimeSpan.FromDays(30);

    readonly Mixer mixer;
    readonly string? record;
    readonly bool isBusy;
    readonly Thread thread;
    readonly ManualResetEventSlim begun = new();
    SDL_AudioStream* stream;
    SoundFeed? feed;
    SilentOutput? silence;
    volatile bool isOver;
    TapOutput? taps;
    int usualFrames;
    int openedFrames;

    /// <summary>Frames that must wait so that there are no gaps.</summary>
    int neededFrames;
    int recentGaps;
    double countedSince;

    /// <summary>The system's sound that the first device belongs to; none where there was no device.</summary>
    string? driver;
    double searchedAt;

    /// <param name="mixer">The live mixer.</param>
    /// <param name="record">The file that keeps how much sound must wait on this machine.</param>
    /// <param name="isBusy">Whether the processor has more to do than it should, such as the work of a graphics card.</param>
    public SpeakerOutput(Mixer mixer, string? record = null, bool isBusy = false)
    {
        (this.mixer, this.record, this.isBusy) = (mixer, record, isBusy);
        thread = new Thread(Run) { IsBackground = true, Name = ThreadName };
        thread.Start();
        // Opening may take a server its time; nobody waits for that.
        begun.Wait();
    }

    /// <summary>Gaps that could be heard, since the start.</summary>
    public int Gaps { get; private set; }

    /// <summary>Frames that the device takes at a time; 0 without one.</summary>
    public int BufferFrames { get; private set; }

    static bool HasServer => SDL_GetCurrentAudioDriver() == "pulseaudio";

    bool HasQueue => HasServer && openedFrames > ShortestFrames;

    public void Dispose()
    {
        isOver = true;
        if (thread.Join(Patience))
            SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }

    void Run()
    {
        // The threads that the system's sound begins here are as urgent.
        SDL_SetCurrentThreadPriority(SDL_ThreadPriority.SDL_THREAD_PRIORITY_TIME_CRITICAL);
        SDL_SetHint(SDL_HINT_AUDIO_DEVICE_STREAM_ROLE, "game");
        SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        begun.Set();
        usualFrames = !isBusy ? ShortestFrames : HasServer && TapOutput.IsPossible ? ServerFrames : BusyFrames;
        neededFrames = Recall();
        for (Open(); !isOver; Thread.Sleep(5))
        {
            if (driver != null && mixer.RealMoment - searchedAt > SearchInterval)
                LookForDevice();
            if (feed == null)
                continue;
            feed.Step();
            WatchForGaps();
            if (neededFrames >= Urgent * openedFrames || (neededFrames > openedFrames && mixer.SilentFrames > Silence))
                OpenAnew();
            if (mixer.IsPrompt && HasQueue && TapOutput.IsPossible)
                taps ??= new TapOutput(mixer);
            else if (taps is { IsOver: true })
                taps = null;
        }
        taps?.Dispose();
        silence?.Dispose();
        CloseDevice();
    }

    /// <summary>
    /// Under Linux, a buffer passes through several threads, and on busy cores each of them waits for its turn. So all of them go
    /// before ordinary ones, if the system lets them, or else get a high priority; one has the lowest of its own accord.
    /// In a play, this must leave next to no garbage.
    /// </summary>
    internal static void PutSoundFirst()
    {
        const int RoundRobin = 2, NotForNewThreads = 0x40000000, Priority = 1, Otherwise = -20;
        if (!OperatingSystem.IsLinux())
            return;
        Span<byte> start = stackalloc byte[6];
        foreach (var folder in Directory.EnumerateDirectories("/proc/self/task"))
        {
            try
            {
                using var name = File.OpenHandle($"{folder}/comm");
                RandomAccess.Read(name, start, 0);
                var isForSound = start.SequenceEqual("Sound\n"u8) || start.SequenceEqual("SDLAud"u8) || start.StartsWith("Pulse"u8)
                    || start.SequenceEqual("thread"u8);
                var thread = int.Parse(Path.GetFileName(folder.AsSpan()), CultureInfo.InvariantCulture);
                if (isForSound && sched_setscheduler(thread, RoundRobin | NotForNewThreads, Priority) != 0)
                    SDL_SetLinuxThreadPriority(thread, Otherwise);
            }
            catch (IOException)
            {
                // The thread has ended meanwhile.
            }
        }
    }

    [LibraryImport("libc")]
    private static partial int sched_setscheduler(int thread, int policy, in int priority);

    void Open()
    {
        openedFrames = neededFrames;
        var hasQueue = HasQueue;
        var queue = (double)openedFrames / Mixer.SampleRate;
        if (hasQueue)
            SDL_setenv_unsafe(QueueSetting, $"{queue * 1000:0}", 1);
        SDL_SetHint(SDL_HINT_AUDIO_DEVICE_SAMPLE_FRAMES, $"{(hasQueue ? PortionFrames : openedFrames / 2)}");
        var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = 2, freq = Mixer.SampleRate };
        // The dummy driver sleeps whole milliseconds a buffer, which is far from real time.
        if (SDL_GetCurrentAudioDriver() is not (null or "dummy"))
            stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, null, 0);
        // Other connections say for themselves how much shall wait.
        SDL_unsetenv_unsafe(QueueSetting);
        if (stream == null)
        {
            GoOnInSilence();
            return;
        }

        silence?.Dispose();
        silence = null;
        int got;
        SDL_GetAudioDeviceFormat(SDL_GetAudioStreamDevice(stream), &format, &got);
        BufferFrames = got;
        // A server fills three quarters of its queue, and asks for more when half is left.
        // Without one, one buffer is heard while the next waits.
        mixer.Latency = hasQueue ? queue / 2 : 2.0 * got / format.freq;
        mixer.Clock.Begin(hasQueue ? queue * 3 / 4 : mixer.Latency);
        driver = SDL_GetCurrentAudioDriver();
        feed = new SoundFeed(mixer, stream);
        feed.Step();
        PutSoundFirst();
        SDL_ResumeAudioStreamDevice(stream);
    }

    /// <summary>A song's time runs on without a device, also while one is looked for.</summary>
    void GoOnInSilence()
    {
        if (silence != null)
            return;
        Log.Information($"No sound device; the game goes on in silence: {SDL_GetError()}");
        silence = new SilentOutput(mixer);
        (BufferFrames, mixer.Latency) = (0, 0);
    }

    /// <summary>Where the device has gone, all is begun anew until there is one again: a server that was started again isn't noticed.</summary>
    void LookForDevice()
    {
        searchedAt = mixer.RealMoment;
        int devices;
        SDL_free(SDL_GetAudioPlaybackDevices(&devices));
        if (devices > 0 && feed != null)
            return;
        CloseDevice();
        GoOnInSilence();
        lock (Window.Events)
        {
            SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
            SDL_SetHint(SDL_HINT_AUDIO_DRIVER, driver);
            SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        }
        Open();
    }

    void CloseDevice()
    {
        feed?.Dispose();
        if (stream != null)
            SDL_DestroyAudioStream(stream);
        stream = null;
        feed = null;
    }

    void WatchForGaps()
    {
        if (mixer.Clock.Gaps == Gaps)
            return;
        Gaps = mixer.Clock.Gaps;
        // One that nobody heard is no reason for more.
        if (mixer.SilentFrames > Silence)
            return;
        var now = mixer.RealMoment;
        if (now - countedSince > 10)
            (recentGaps, countedSince) = (0, now);
        if (++recentGaps != MostGaps || neededFrames * 2 > LongestFrames)
            return;
        neededFrames *= 2;
        recentGaps = 0;
        Background.Run(() => Remember(neededFrames));
    }

    void OpenAnew()
    {
        CloseDevice();
        Open();
        Log.Information($"Sound waits for {mixer.Latency * 1000:0} ms in the device now");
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
