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
    const int MostUnderruns = 3;

    /// <summary>Below a millisecond nothing is corrected; what is off comes back within some seconds, by less than can be heard.</summary>
    const double SteeredDrift = 0.001;
    const double SteeringPerSecond = 0.2;

    readonly Mixer mixer;
    readonly GCHandle self;
    readonly float[] buffer = new float[16384 * 2];
    readonly Lock opening = new();
    SDL_AudioStream* stream;
    SilentOutput? silence;
    int frames;
    bool isSteered;
    int recentUnderruns;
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
    public int Underruns { get; private set; }

    /// <summary>Frames that the device takes at a time; 0 without one.</summary>
    public int BufferFrames => frames;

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
            return;
        }

        int got;
        SDL_GetAudioDeviceFormat(SDL_GetAudioStreamDevice(stream), &format, &got);
        frames = got;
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
        Steer(target);
        CountUnderruns();
    }

    void Steer(SDL_AudioStream* target)
    {
        var drift = mixer.Clock.Drift;
        isSteered |= Math.Abs(drift) > SteeredDrift;
        if (isSteered)
            SDL_SetAudioStreamFrequencyRatio(target, (float)(1 - Math.Clamp(drift, -0.25, 0.25) * SteeringPerSecond));
    }

    void CountUnderruns()
    {
        if (mixer.Clock.Lateness <= (double)frames / Mixer.SampleRate)
            return;
        Underruns++;
        var now = mixer.RealMoment;
        if (now - countedSince > 10)
            (recentUnderruns, countedSince) = (0, now);
        if (++recentUnderruns == MostUnderruns && frames < LongestFrames)
            ThreadPool.QueueUserWorkItem(static output => output.TakeLongerBuffers(), this, preferLocal: false);
    }

    void TakeLongerBuffers()
    {
        lock (opening)
        {
            if (stream == null)
                return;
            Close();
            Open(frames * 2);
            Log.Information($"Sound comes in gaps; buffers hold {frames} frames now");
        }
    }
}
