/*
 * Effects take one of two paths. Play and PlayLoop draw a resource from the shared pool and return
 * it, so the caller can fade out that very sound later. PlayOneShot returns nothing and sends its
 * sounds through two resources of their own, which OnWake creates along with the pool and which
 * must therefore exist before the first sound.
 */
namespace Lanelight.Content;

/// <summary>Sound effects: some that can be followed, and one-shots, which nobody stops.</summary>
public sealed class SePlayer : SoundPlayerBase
{
    const int SE_RESOUCE_POOL_SIZE = 12;

    /// <summary>In a play, dozens of taps a second ring out over each other.</summary>
    const int OneShotLayers = 32;

    SoundResource oneShotResource = null!;
    SoundResource tapResource = null!;

    /// <summary>
    /// The mixer is asked at each call, so taps can change route between two shots.
    /// </summary>
    public void PlayOneShot(string cueName, float pitch, float volume) =>
        (Mixer.Main.WantsTapsApart ? tapResource : oneShotResource)
            .Play(getQueueSheetName(cueName), cueName, defaultVolume * volume, pitch);

    public SoundResource Play(string cueName, float volume, float pitch, float pan, int seekTime)
    {
        var resource = resourcePool.getNewResource();
        // PlayLoop sets this flag on resources of the same pool, so it is set both ways.
        resource.source.Loop = false;
        resource.Play(getQueueSheetName(cueName), cueName, defaultVolume * volume, pitch, pan, seekTime);
        return resource;
    }

    public SoundResource PlayLoop(string cueName, float volume, float fadeTime)
    {
        var resource = resourcePool.getNewResource();
        resource.source.Loop = true;
        // Rises from silence: with a default volume of 0.8 and volume 0.5 it ends at 0.4.
        resource.PlayFade(getQueueSheetName(cueName), cueName, 0, defaultVolume * volume, fadeTime, isVolumeZeroStop: false);
        return resource;
    }

    public void Stop(SoundResource? resource, float fadeTime)
    {
        if (resource != null && resource.IsPlaying())
            resource.FadeOut(fadeTime);
    }

    /// <summary>
    /// Fades every playing match, so overlapping copies of a cue end together.
    /// </summary>
    public void Stop(string cueName, float fadeTime) => ForEachPlaying(resource =>
    {
        if (resource.source.Cue == cueName)
            Stop(resource, fadeTime);
    });

    public void AllStop() => ForEachPlaying(static resource => resource.Stop());

    public void Pause() => ForEachPlaying(static resource => resource.Pause());

    public void Resume() => ForEachPlaying(static resource => resource.Resume());

    protected override void OnWake()
    {
        createResourcePool(SE_RESOUCE_POOL_SIZE);
        oneShotResource = new SoundResourcePool(1, OneShotLayers).getNewResource();
        tapResource = new SoundResourcePool(1, OneShotLayers, Mixer.Main.Taps).getNewResource();
    }
}
