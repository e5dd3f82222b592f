using Lanelight.Engine.Formats;
using Lanelight.Studio.Sounds.Ogg;

namespace Lanelight.Studio.Sounds;

/// <summary>Effects and voices. Each is made when its table has changed: no recording has to be kept.</summary>
public static class SoundSteps
{
    public static IEnumerable<IStep> All() =>
        EffectTable.Sheets().Select(sheet => (IStep)new EffectStep(sheet.Bundle, sheet.Name))
            .Concat(LineTable.Read().GroupBy(line => (line.Bundle, line.Sheet))
                .Select(lines => new VoiceStep(lines.Key.Bundle, [.. lines])));
}

/// <summary>A sheet of the table of effects.</summary>
sealed record EffectStep(string Bundle, string Asset) : IStep
{
    const int Rate = 48000;

    public AssetType Type => AssetType.CueSheet;

    public IReadOnlyList<string> Inputs => [EffectTable.File];

    public byte[] Build()
    {
        var cues = EffectTable.Read().Where(effect => effect.Sheet == Asset).AsParallel().AsOrdered().Select(effect =>
        {
            var sounds = effect.Play(Rate).ToList();
            return new Cue(effect.Name, [.. sounds.Select(sound => Vorbis.Encode(sound, 16))])
            {
                LoopEnd = effect.LoopSeconds > 0 ? sounds[0].Length : 0,
            };
        });
        return new CueSheet([.. cues]).ToBytes();
    }
}

/// <summary>All that is said in one cue sheet.</summary>
sealed record VoiceStep(string Bundle, Utterance[] Lines) : IStep
{
    const int Rate = 24000;

    public string Asset => Lines[0].Sheet ?? "Voices." + Bundle.Split('/')[^1];

    public AssetType Type => AssetType.CueSheet;

    public IReadOnlyList<string> Inputs => [Cast.File];

    /// <summary>The lines come from tables that hold much else: only what is said here counts.</summary>
    public string Settings =>
        $"{Utterance.Level}\n" + string.Join('\n', Lines.Select(line => $"{line.Cue} {string.Join(',', line.Speakers)} {line.Face} {line.Text}"));

    public byte[] Build()
    {
        var cast = Cast.Read();
        return new CueSheet([.. Lines.AsParallel().AsOrdered()
            .Select(line => new Cue(line.Cue, [Vorbis.Encode(line.Say(cast, Rate), 9)]) { Streamed = true })]).ToBytes();
    }
}
