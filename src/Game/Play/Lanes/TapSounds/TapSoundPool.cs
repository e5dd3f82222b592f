namespace Lanelight.Play;

/// <summary>The four tap sounds that may lie in the data folder, by judgement. Those that aren't there stay silent.</summary>
public sealed class TapSoundPool : IDisposable
{
    public const string Folder = "ast/Android/tap";

    readonly VaskAndroidJavaObject soundPool = new(nameof(AltoSoundPool));
    readonly Dictionary<NoteResultType, int> soundIdDic = [];
    readonly int playHashCode;

    public TapSoundPool(float volume)
    {
        playHashCode = soundPool.LoadMethod_Void_Int(nameof(AltoSoundPool.play));
        soundPool.Call(nameof(AltoSoundPool.initialize), volume);
        for (var result = NoteResultType.Perfect; result >= NoteResultType.Bad; result--)
        {
            var file = Path.Combine(FileUtility.GetPersistentDataPath(), Folder, $"hit_{result}.wav".ToLowerInvariant());
            soundIdDic[result] = (int)soundPool.Call(nameof(AltoSoundPool.loadWavFile), file)!;
        }
    }

    public void Play(NoteResultType result)
    {
        if (soundIdDic.GetValueOrDefault(result, -1) is var id and not -1)
            soundPool.Call_Void(playHashCode, id);
    }

    public void Dispose()
    {
        soundPool.Call(nameof(AltoSoundPool.release));
        soundPool.Dispose();
    }
}
