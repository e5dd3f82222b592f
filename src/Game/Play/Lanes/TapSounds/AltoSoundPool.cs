using Lanelight.Engine.Formats;

namespace Lanelight.Play;

/// <summary>Short WAV files, decoded when they are loaded and played straight on the mixer.</summary>
public sealed class AltoSoundPool
{
    const int Layers = 8;
    const string Cue = "tap";

    readonly SoundSource source = new(layers: Layers);
    readonly List<string> banks = [];

    public void initialize(float volume) => source.Volume = volume;

    /// <summary>Returns the sound's id; -1 for a file that isn't there or holds no sound.</summary>
    public int loadWavFile(string path)
    {
        if (!File.Exists(path))
            return -1;
        try
        {
            if (Mixer.Main.Load(path, new CueSheet([new Cue(Cue, [File.ReadAllBytes(path)])])).LengthOf(Cue) > 0)
            {
                banks.Add(path);
                return banks.Count - 1;
            }
            Mixer.Main.Unload(path);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error($"The tap sound '{path}' can't be read", e);
        }
        return -1;
    }

    public void play(int soundId) => source.Play(banks[soundId], Cue);

    public void release()
    {
        banks.ForEach(Mixer.Main.Unload);
        banks.Clear();
    }
}
