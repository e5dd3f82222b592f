using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Lanelight.Engine.Desktop;

/// <summary>
/// Plays a live mixer through the system's speakers. It asks for short buffers and takes longer ones only when the
/// machine can't keep up. Its pace follows the game's clock, since two crystals never agree: otherwise notes and music
/// would be some hundredths of a second apart at the end of a song.
/// </summary>
public sealed unsafe class SpeakerOutput : IDisposable
{
    const int ShortestFrames = 256;
    const int LongestFrames = 2048;
    const int BytesPerFrame = 2 * sizeof(float);

    /// <summary>So many gaps within ten seconds are too many.</summary>
    const int MostGaps = 3;

    /// <summary>In seconds. As long as it stays below, samples reach the device untouched.</summary>
    const double SteeredDrift = 0.001;

    readonly Mixer mixer;
    readonly GCHandle self;
    readonly float[] buffer = new float[16384 * 2];
    readonly Lock opening = new();
    SDL_AudioStream* stream;
    SilentOutput? silence;
    bool isSteered;
    double pace;
    int recentGaps;
    double countedSince;

    public SpeakerOutput(Mixer mixer)
    {
        this.mixer = mixer;
        self = GCHandle.Alloc(this);
        SDL_SetHint(SDL_HINT_AUDIO_DEVICE_STREAM_ROLE, "game");
        SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        Open(ShortestFrames);
    }

    /// <summary>Gaps that could be heard, since the start.</summary>
    public int Gaps { get; private set; }

    /// <summary>Frames that the device takes at a time; 0 without one.</summary>
    public int BufferFrames { get; private set; }

    public void Dispose()
    {
        lock (opening)
        {
            Close();
            self.Free();
        }
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }

    void Open(int wanted)
    {
        SDL_SetHint(SDL_HINT_AUDIO_DEVICE_SAMPLE_FRAMES, wanted.ToString());
        var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = 2, freq = Mixer.SampleRate };
        // The dummy driver sleeps whole milliseconds a buffer, which is far from real time.
        if (SDL_GetCurrentAudioDriver() is not (null or "dummy"))
            stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, &Feed, GCHandle.ToIntPtr(self));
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
        SDL_ResumeAudioStreamDevice(stream);
    }

    void Close()
    {
        silence?.Dispose();
        if (stream != null)
            SDL_DestroyAudioStream(stream);
        stream = null;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Feed(nint output, SDL_AudioStream* stream, int bytes, int _) =>
        ((SpeakerOutput)GCHandle.FromIntPtr(output).Target!).Feed(stream, bytes / BytesPerFrame);

    void Feed(SDL_AudioStream* target, int wanted)
    {
        if (wanted <= 0)
            return;
        var sound = buffer.AsSpan(0, Math.Min(wanted * 2, buffer.Length));
        mixer.Fill(sound);
        fixed (float* data = sound)
            SDL_PutAudioStreamData(target, (nint)data, sound.Length * sizeof(float));
        Steer(target, sound.Length / 2.0 / Mixer.SampleRate);
        WatchForGaps();
    }

    /// <summary>Learns the device's own pace, and on top of it brings back within seconds what is off.</summary>
    void Steer(SDL_AudioStream* target, double seconds)
    {
        var drift = mixer.Clock.Drift;
        isSteered |= Math.Abs(drift) > SteeredDrift;
        if (!isSteered)
            return;
        pace = Math.Clamp(pace + 0.05 * drift * seconds, -0.05, 0.05);
        SDL_SetAudioStreamFrequencyRatio(target, (float)(1 - pace - Math.Clamp(0.5 * drift, -0.02, 0.02)));
    }

    void WatchForGaps()
    {
        if (mixer.Clock.Gaps == Gaps)
            return;
        Gaps = mixer.Clock.Gaps;
        var now = mixer.RealMoment;
        if (now - countedSince > 10)
            (recentGaps, countedSince) = (0, now);
        if (++recentGaps == MostGaps && BufferFrames < LongestFrames)
            ThreadPool.QueueUserWorkItem(static output => output.TakeLongerBuffers(), this, preferLocal: false);
    }

    void TakeLongerBuffers()
    {
        lock (opening)
        {
            if (stream == null)
                return;
            Close();
            Open(BufferFrames * 2);
            Log.Information($"Sound came in gaps; buffers hold {BufferFrames} frames now");
        }
    }
}
