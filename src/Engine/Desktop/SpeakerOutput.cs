using System.Globalization;
using System.Runtime.CompilerServices;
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

    const int BytesPerFrame = 2 * sizeof(float);

    internal const string ThreadName = "Sound";

    /// <summary>The system's setting for how many milliseconds shall wait in the server.</summary>
    internal const string QueueSetting = "PULSE_LATENCY_MSEC";

    /// <summary>Held while a connection begins that <see cref="QueueSetting"/> must count for, or must not.</summary>
    internal static readonly Lock Connecting = new();

    /// <summary>In frames: after so long a silence, nothing is missed while the device opens anew.</summary>
    const int Silence = Mixer.SampleRate / 10;

    /// <summary>How long a closing game waits for the device. One that the system has suspended lets nobody go.</summary>
    static readonly TimeSpan Patience = TimeSpan.FromSeconds(0.8);

    /// <summary>Seconds between two looks for a device that has gone, such as with its sound server.</summary>
    const double SearchInterval = 2;

    /// <summary>Needed where a sound server takes 1024 frames at a time whatever it is asked for, as some do in virtual machines.</summary>
    const int LongPortions = 2048;

    /// <summary>How long the length that a busy machine needed counts: it may have been busy for once.</summary>
    static readonly TimeSpan Remembered = TimeSpan.FromDays(30);

    readonly Mixer mixer;
    readonly string? record;
    readonly bool isBusy;
    readonly Thread thread;
    readonly Intake intake = new();
    SDL_AudioStream* stream;
    SoundFeed? feed;
    SilentOutput? silence;
    volatile bool isOver;
    TapOutput? taps;
    int openedFrames;

    /// <summary>Frames that must wait so that there are no gaps.</summary>
    int neededFrames;
    int recentGaps;
    double countedSince;

    /// <summary>The system's sound that the first device belongs to; none where there was no device.</summary>
    string? driver;

    /// <summary>The name of the device that is heard. The system may put another in its place.</summary>
    string? device;

    /// <summary>How many devices have that name.</summary>
    int namesakes;
    double nextSearch = double.NegativeInfinity;

    /// <summary>Whether the system's sound has ever begun, with a device or without.</summary>
    bool hasBegun;

    /// <summary>Seconds that a device has to begin. They double each time, since wireless headphones may need longer.</summary>
    double patience = SearchInterval;

    /// <param name="mixer">The live mixer.</param>
    /// <param name="record">The file that keeps how much sound must wait on this machine.</param>
    /// <param name="isBusy">Whether the processor has more to do than it should, such as the work of a graphics card.</param>
    public SpeakerOutput(Mixer mixer, string? record = null, bool isBusy = false)
    {
        (this.mixer, this.record, this.isBusy) = (mixer, record, isBusy);
        thread = new Thread(Run) { IsBackground = true, Name = ThreadName };
        thread.Start();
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
        for (StopFeed(); !isOver; Thread.Sleep(Intake.Pause))
        {
            if (mixer.RealMoment > nextSearch)
                LookForDevice();
            if (feed != null)
                KeepPlaying(feed);
            else if (HasDeviceBegun())
                BeginFeed();
        }
        taps?.Dispose();
        CloseDevice();
        silence?.Dispose();
    }

    void KeepPlaying(SoundFeed feed)
    {
        feed.Step();
        intake.Look(mixer.Clock.Taken, mixer.RealMoment);
        if (intake.IsBottomless)
        {
            LoseDevice("The sound device takes all at once and plays nothing.");
            CloseDevice();
            nextSearch = double.PositiveInfinity;
            return;
        }
        if (intake.HasStopped)
        {
            LoseDevice("The sound device takes nothing.");
            AwaitDevice();
            return;
        }
        if (intake.IsStarved && neededFrames < LongPortions)
            Need(LongPortions);
        WatchForGaps();
        if (neededFrames > openedFrames
            && (intake.IsStarved || neededFrames >= Urgent * openedFrames || mixer.SilentFrames > Silence))
            OpenAnew();
        if (mixer.IsPrompt && HasQueue && TapOutput.IsPossible)
            taps ??= new TapOutput(mixer);
        else if (taps is { IsOver: true })
            taps = null;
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
        using var _ = Connecting.EnterScope();
        openedFrames = neededFrames;
        // It stays, for the device that the system may put in the place of this one.
        if (HasQueue)
            SDL_setenv_unsafe(QueueSetting, $"{openedFrames * 1000.0 / Mixer.SampleRate:0}", 1);
        SDL_SetHint(SDL_HINT_AUDIO_DEVICE_SAMPLE_FRAMES, $"{(HasQueue ? PortionFrames : openedFrames / 2)}");
        var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = 2, freq = Mixer.SampleRate };
        // The dummy driver sleeps whole milliseconds a buffer, which is far from real time.
        if (SDL_GetCurrentAudioDriver() is not (null or "dummy"))
            stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, null, 0);
        nextSearch = mixer.RealMoment + (stream == null ? SearchInterval : patience);
        if (stream == null)
            return;
        driver = SDL_GetCurrentAudioDriver();
        AwaitDevice();
        PutSoundFirst();
        SDL_ResumeAudioStreamDevice(stream);
    }

    /// <summary>A song's time runs on without a device, also while one is looked for, or takes its time to begin or end.</summary>
    void StopFeed()
    {
        feed?.Dispose();
        feed = null;
        if (silence != null)
            return;
        mixer.Clock.Begin(double.PositiveInfinity);
        silence = new SilentOutput(mixer);
    }

    /// <summary>Gives the device silence. It plays once it has taken more of that than fills its own buffers.</summary>
    void AwaitDevice()
    {
        StopFeed();
        SDL_ClearAudioStream(stream);
        var nothing = new byte[2 * openedFrames * BytesPerFrame];
        fixed (byte* data = nothing)
            SDL_PutAudioStreamData(stream, (nint)data, nothing.Length);
    }

    bool HasDeviceBegun() => stream != null && SDL_GetAudioStreamQueued(stream) < openedFrames * BytesPerFrame;

    void BeginFeed()
    {
        silence?.Dispose();
        silence = null;
        SDL_ClearAudioStream(stream);
        SDL_AudioSpec format;
        int got;
        SDL_GetAudioDeviceFormat(SDL_GetAudioStreamDevice(stream), &format, &got);
        BufferFrames = got;
        // A server fills three quarters of its queue, and asks for more when half is left.
        // Without one, one buffer is heard while the next waits.
        var queue = (double)openedFrames / Mixer.SampleRate;
        mixer.Latency = HasQueue ? queue / 2 : 2.0 * got / format.freq;
        mixer.Clock.Begin(HasQueue ? queue * 3 / 4 : mixer.Latency);
        intake.Begin(mixer.Clock.Taken, mixer.RealMoment);
        feed = new SoundFeed(mixer, stream);
        feed.Step();
        patience = SearchInterval;
        nextSearch = mixer.RealMoment + SearchInterval;
    }

    void LoseDevice(string reason)
    {
        Log.Information($"The game goes on in silence. {reason}");
        (BufferFrames, mixer.Latency) = (0, 0);
        nextSearch = mixer.RealMoment + SearchInterval;
        StopFeed();
        taps?.GiveUp();
        taps = null;
    }

    /// <summary>
    /// Where the device has gone or takes nothing, all is begun anew until one plays: a server that was started again isn't noticed,
    /// and the devices of one that has gone may stay listed.
    /// </summary>
    void LookForDevice()
    {
        nextSearch = mixer.RealMoment + SearchInterval;
        if (feed != null && IsDeviceThere())
            return;
        if (feed != null)
            LoseDevice("The sound device has gone.");
        var (pipeWire, pulse) = (SoundServer.PipeWire, SoundServer.PulseAudio);
        // SDL tries PipeWire first, unless it is told otherwise, and would wait for it even after its end.
        if (pipeWire == false && (driver ?? SDL_GetHint(SDL_HINT_AUDIO_DRIVER)) is null or "pipewire")
            return;
        // Only a server brings a first device later on, and ALSA prints eight lines each time that it finds none.
        if (hasBegun && driver == null && pipeWire != true && pulse != true)
            return;
        if (stream != null)
            patience *= 2;
        if (hasBegun && !End())
            return;
        // Until the last device could be closed, its server may have gone on.
        Begin(mayHang: SoundServer.PipeWire == false || SoundServer.PulseAudio == false);
        if (!hasBegun && stream == null)
            LoseDevice($"There is no sound device. {SDL_GetError()}");
        hasBegun = true;
    }

    /// <summary>Begins the system's sound. The game must go on reading events while that waits for a server.</summary>
    void Begin(bool mayHang)
    {
        if (mayHang)
            SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        else
            lock (Window.Events)
                SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        if (driver == null)
            neededFrames = Recall();
        Open();
    }

    /// <summary>Ends the system's sound, unless the main thread is held up: it may have been left to that to part with a device.</summary>
    bool End()
    {
        CloseDevice();
        if (!SDL_RunOnMainThread(&DoNothing, 0, true))
            return false;
        lock (Window.Events)
            SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        SDL_SetHint(SDL_HINT_AUDIO_DRIVER, driver);
        return true;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void DoNothing(nint _)
    {
    }

    /// <summary>A device that has gone seems to play on until the system puts another in its place, which has threads of its own.</summary>
    bool IsDeviceThere()
    {
        var (before, expected) = (device, namesakes);
        device = SDL_GetAudioDeviceName(SDL_GetAudioStreamDevice(stream));
        if (device != before)
        {
            PutSoundFirst();
            expected = 1;
        }
        int count;
        var devices = SDL_GetAudioPlaybackDevices(&count);
        namesakes = 0;
        for (var i = 0; i < count; i++)
            namesakes += SDL_GetAudioDeviceName(devices[i]) == device ? 1 : 0;
        SDL_free(devices);
        return namesakes >= expected;
    }

    void CloseDevice()
    {
        StopFeed();
        if (stream != null)
            SDL_DestroyAudioStream(stream);
        stream = null;
        device = null;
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
        Need(neededFrames * 2);
        recentGaps = 0;
    }

    void Need(int frames)
    {
        neededFrames = frames;
        Background.Run(() => Remember(frames));
    }

    void OpenAnew()
    {
        CloseDevice();
        Open();
        Log.Information($"{openedFrames} frames of sound wait in the device now");
    }

    int Recall()
    {
        var usualFrames = !isBusy ? ShortestFrames : HasServer && TapOutput.IsPossible ? ServerFrames : BusyFrames;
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
