using Lanelight.Engine.Formats;

namespace Lanelight.Studio.Sounds;

/// <summary>The effects of menus and play, a cue sheet for each sheet of the table.</summary>
public static class SoundSteps
{
    const string Effects = "assets/sounds/effects.txt";

    public static IEnumerable<IStep> All() =>
    [
        new EffectStep("sound/ingame", "RhythmGameSE", Effects),
    ];
}

sealed record EffectStep(string Bundle, string Asset, string File) : IStep
{
    const int Rate = 48000;

    public AssetType Type => AssetType.CueSheet;

    public IReadOnlyList<string> Inputs => [File];

    public byte[] Build()
    {
        var effects = EffectTable.Read(File).Where(effect => effect.Sheet == Asset).ToList();
        var cues = effects.AsParallel().AsOrdered()
            .Select(effect => new Cue(effect.Name, [.. effect.Play(Rate).Select(sound => Vorbis.Encode(sound, 0.4f))]));
        return new CueSheet([.. cues]).ToBytes();
    }
}
