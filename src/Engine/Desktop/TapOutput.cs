using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Lanelight.Engine.Desktop;

/// <summary>
/// A second connection to the sound server, on which hardly anything waits: taps are heard at once, while enough of the music
/// waits on the first for no gap to come. It lasts as long as the mixer is prompt, and until its last sound has rung out.
/// </summary>
sealed partial class TapOutput : IDisposable
{
    const string Library = "libpulse-simple.so.0";
    const int BytesPerFrame = 2 * sizeof(float);

    /// <summary>Frames that wait in the server.</summary>
    const int QueueFrames = 720;
    const int PortionFrames = 96;

    /// <summary>In frames: so long after the last sound no more come, however late the game's last prompt step was.</summary>
    const int Patience = Mixer.SampleRate;

    readonly Mixer mixer;
    readonly Thread thread;
    volatile bool isEnding;

    public TapOutput(Mixer mixer)
    {
        this.mixer = mixer;
        thread = new Thread(Run) { IsBackground = true, Name = SpeakerOutput.ThreadName };
        thread.Start();
    }

    /// <summary>Whether this system has what it needs.</summary>
    public static bool IsPossible { get; } = NativeLibrary.TryLoad(Library, out _);

    public bool IsOver => !thread.IsAlive;

    /// <summary>Where the server has stood still, its connection may take nothing more, and so can't be awaited.</summary>
    public void GiveUp()
    {
        isEnding = true;
        mixer.Taps.HasOwnOutput = false;
    }

    public void Dispose()
    {
        isEnding = true;
        thread.Join();
    }

    void Run()
    {
        SDL_SetCurrentThreadPriority(SDL_ThreadPriority.SDL_THREAD_PRIORITY_TIME_CRITICAL);
        var connection = Connect(out var error);
        if (connection == 0)
        {
            Log.Information($"Taps are heard along with the music; the sound server's error is {error}");
            return;
        }
        SpeakerOutput.PutSoundFirst();
        if (!isEnding)
            mixer.Taps.HasOwnOutput = true;
        Pass(connection);
        // After one that was given up, another may have begun.
        if (!isEnding)
            mixer.Taps.HasOwnOutput = false;
        pa_simple_free(connection);
    }

    /// <summary>The setting for the music's connection would count for more than what this one asks for.</summary>
    static nint Connect(out int error)
    {
        const int Playback = 1, Floats = 5;
        const uint Usual = uint.MaxValue;
        using var _ = SpeakerOutput.Connecting.EnterScope();
        var setting = SDL_getenv_unsafe(SpeakerOutput.QueueSetting);
        SDL_unsetenv_unsafe(SpeakerOutput.QueueSetting);
        var connection = pa_simple_new(null, null, Playback, null, "Taps", new Format(Floats, Mixer.SampleRate, 2), 0,
            new Queue(Usual, QueueFrames * BytesPerFrame, Usual, PortionFrames * BytesPerFrame, Usual), out error);
        SDL_setenv_unsafe(SpeakerOutput.QueueSetting, setting, 1);
        return connection;
    }

    void Pass(nint connection)
    {
        var taps = mixer.Taps;
        Span<float> sound = stackalloc float[PortionFrames * 2];
        for (var idle = 0; idle < Patience && !isEnding; idle += PortionFrames)
        {
            taps.Fill(sound);
            if (pa_simple_write(connection, sound, PortionFrames * BytesPerFrame, out _) != 0)
                return;
            if (mixer.IsPrompt || taps.SilentFrames == 0)
                idle = 0;
        }
    }

    [LibraryImport(Library, StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint pa_simple_new(string? server, string? name, int direction, string? device, string stream,
        in Format format, nint map, in Queue queue, out int error);

    [LibraryImport(Library)]
    private static partial int pa_simple_write(nint connection, ReadOnlySpan<float> data, nuint bytes, out int error);

    [LibraryImport(Library)]
    private static partial void pa_simple_free(nint connection);

    readonly record struct Format(int Kind, uint Rate, byte Channels);

    /// <summary>In bytes.</summary>
    readonly record struct Queue(uint Most, uint Wanted, uint BeforeStart, uint LeastRequest, uint Recorded);
}
