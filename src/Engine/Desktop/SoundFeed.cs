using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Lanelight.Engine.Desktop;

/// <summary>
/// Fills the native stream that a device empties. It mixes ahead, so that no collection of garbage is heard, which
/// stops all threads that run managed code; while the mixer is prompt, the device asks for each buffer as it needs it.
/// </summary>
sealed unsafe class SoundFeed : IDisposable
{
    /// <summary>Frames mixed ahead: longer than collections take, and too short to be noticed at a button.</summary>
    public const int Reserve = 12 * Mixer.BlockFrames;

    const int BytesPerFrame = 2 * sizeof(float);

    /// <summary>Seconds within which two looks count as one.</summary>
    const double Together = 0.0005;

    readonly Mixer mixer;
    readonly SDL_AudioStream* stream;
    readonly GCHandle self;
    readonly float[] buffer = new float[16384 * 2];
    readonly Pace pace = new();
    bool isAsked;

    public SoundFeed(Mixer mixer, SDL_AudioStream* stream)
    {
        this.mixer = mixer;
        this.stream = stream;
        self = GCHandle.Alloc(this);
    }

    /// <summary>Frames that wait in the stream.</summary>
    public int Waiting => SDL_GetAudioStreamQueued(stream) / BytesPerFrame;

    /// <summary>Keeps the reserve full. One thread calls it every few milliseconds.</summary>
    public void Step()
    {
        if (isAsked != mixer.IsPrompt)
            LetDeviceAsk(!isAsked);
        while (!isAsked && Waiting < Reserve)
            Mix(Mixer.BlockFrames);
    }

    public void Dispose()
    {
        LetDeviceAsk(false);
        self.Free();
    }

    /// <summary>When it returns, no request is under way any more: only one thread mixes at a time.</summary>
    void LetDeviceAsk(bool asks)
    {
        isAsked = asks;
        if (asks)
            SDL_SetAudioStreamGetCallback(stream, &Asked, GCHandle.ToIntPtr(self));
        else
            SDL_SetAudioStreamGetCallback(stream, null, 0);
    }

    /// <summary>The device wants more than what waits in the stream.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Asked(nint feed, SDL_AudioStream* _, int missing, int __)
    {
        if (missing > 0)
            ((SoundFeed)GCHandle.FromIntPtr(feed).Target!).Mix(missing / BytesPerFrame);
    }

    /// <summary>How much waits, and when. A collection between the two would look as if the device had stood still.</summary>
    (int Waiting, double Moment) Look()
    {
        while (true)
        {
            var (moment, waiting) = (mixer.RealMoment, Waiting);
            if (mixer.RealMoment - moment < Together)
                return (waiting, moment);
        }
    }

    void Mix(int frames)
    {
        var sound = buffer.AsSpan(0, Math.Min(frames * 2, buffer.Length));
        var (waiting, moment) = Look();
        mixer.Fill(sound, waiting, moment);
        fixed (float* data = sound)
            SDL_PutAudioStreamData(stream, (nint)data, sound.Length * sizeof(float));
        SDL_SetAudioStreamFrequencyRatio(stream, (float)pace.Follow(mixer.Clock.Drift, sound.Length / 2.0 / Mixer.SampleRate));
    }
}
