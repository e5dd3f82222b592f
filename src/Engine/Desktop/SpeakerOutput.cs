using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Lanelight.Engine.Desktop;

/// <summary>
/// Plays a live mixer through the system's speakers, or in silence where there are none. It asks for short buffers
/// and takes longer ones only when the machine can't keep up.
/// </summary>
public sealed unsafe class SpeakerOutput : IDisposable
{
    const int ShortestFrames = 256;
    const int LongestFrames = 2048;
    const int BytesPerFrame = 2 * sizeof(float);

    /// <summary>So many gaps within ten seconds are too many.</summary>
    const int MostGaps = 3;

    readonly Mixer mixer;
    readonly GCHandle self;
    readonly float[] buffer = new float[16384 * 2];
    readonly Lock opening = new();
    readonly Pace pace = new();
    SDL_AudioStream* stream;
    SilentOutput? silence;
    int askedFrames;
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
        askedFrames = wanted;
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
        SDL_SetAudioStreamFrequencyRatio(target, (float)pace.Follow(mixer.Clock.Drift, sound.Length / 2.0 / Mixer.SampleRate));
        WatchForGaps();
    }

    void WatchForGaps()
    {
        if (mixer.Clock.Gaps == Gaps)
            return;
        Gaps = mixer.Clock.Gaps;
        var now = mixer.RealMoment;
        if (now - countedSince > 10)
            (recentGaps, countedSince) = (0, now);
        if (++recentGaps == MostGaps && askedFrames < LongestFrames)
            ThreadPool.QueueUserWorkItem(static output => output.TakeLongerBuffers(), this, preferLocal: false);
    }

    void TakeLongerBuffers()
    {
        lock (opening)
        {
            if (stream == null)
                return;
            Close();
            Open(askedFrames * 2);
            recentGaps = 0;
            Log.Information($"Sound came in gaps; buffers hold {BufferFrames} frames now");
        }
    }
}
