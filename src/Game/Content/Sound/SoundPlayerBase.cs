/*
 * Holds a fixed pool of sound places and one volume for them. A subclass must call
 * createResourcePool before volumes are set or updates run, since the pool is null until then.
 * Each update advances the places, which drives their fades and end callbacks.
 */
namespace Lanelight.Content;

/// <summary>Plays one kind of sound at the volume that the player of the game gave it.</summary>
public abstract class SoundPlayerBase : Component
{
    /// <summary>Which cue sheet holds a cue; shared with the sound manager.</summary>
    IReadOnlyDictionary<string, string> queSheetDictionary = new Dictionary<string, string>();

    protected SoundResourcePool resourcePool { get; private set; } = null!;

    protected float defaultVolume { get; private set; } = 1;

    public void SetReferenceQueSheetDictionary(IReadOnlyDictionary<string, string> dictionary) => queSheetDictionary = dictionary;

    public bool IsExistBgm(string bgmId) => queSheetDictionary.ContainsKey(bgmId);

    public void SetDefaultVolume(float masterVolume, float optionVolume)
    {
        // Master 0.5 and option 0.8 give 0.4, which also goes to sounds already playing.
        defaultVolume = masterVolume * optionVolume;
        ChangeVolume(defaultVolume);
    }

    public void ChangeVolume(float volume)
    {
        foreach (var resource in resourcePool.All)
            resource.ChangeVolume(volume);
    }

    protected override void OnUpdate()
    {
        foreach (var resource in resourcePool.All)
            resource.Advance();
    }

    protected void createResourcePool(int poolSize) => resourcePool = new SoundResourcePool(poolSize);

    /// <summary>
    /// Empty for an unknown cue, which VoicePlayer.Play takes as no voice and returns null.
    /// </summary>
    protected string getQueueSheetName(string name) => queSheetDictionary.GetValueOrDefault(name, "");

    protected void ForEachPlaying(Action<SoundResource> action)
    {
        foreach (var resource in resourcePool.All)
            if (resource.IsPlaying())
                action(resource);
    }
}
