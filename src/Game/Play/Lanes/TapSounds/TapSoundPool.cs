/*
 * Loads one sound id per judgement through reflection at construction, then plays each tap through
 * a delegate bound once, until disposal releases the pool.
 */
namespace Lanelight.Play;

/// <summary>The four tap sounds that may lie in the data folder, by judgement. Those that aren't there stay silent.</summary>
public sealed class TapSoundPool : IDisposable
{
    public const string Folder = "ast/Android/tap";

    readonly VaskAndroidJavaObject soundPool_ = new(nameof(AltoSoundPool));
    readonly Dictionary<NoteResultType, int> soundIdDic_ = [];
    readonly int playHashCode_;

    public TapSoundPool(float volume)
    {
        playHashCode_ = soundPool_.LoadMethod_Void_Int(nameof(AltoSoundPool.play));
        soundPool_.Call(nameof(AltoSoundPool.initialize), volume);
        for (var result = NoteResultType.Perfect; result >= NoteResultType.Bad; result--)
        {
            // The enum name is lowercased whatever the culture, so Perfect looks for
            // hit_perfect.wav.
            var file = Path.Combine(FileUtility.GetPersistentDataPath(), Folder, $"hit_{result}.wav".ToLowerInvariant());
            soundIdDic_[result] = (int)soundPool_.Call(nameof(AltoSoundPool.loadWavFile), file)!;
        }
    }

    public void Play(NoteResultType result)
    {
        // A judgement outside Perfect to Bad has no entry, so it falls back to -1 and plays
        // nothing.
        if (soundIdDic_.GetValueOrDefault(result, -1) is var id and not -1)
            soundPool_.Call_Void(playHashCode_, id);
    }

    public void Dispose()
    {
        // The wrapper's Dispose only clears its cached delegates, so release has to be called
        // here.
        soundPool_.Call(nameof(AltoSoundPool.release));
        soundPool_.Dispose();
    }
}
