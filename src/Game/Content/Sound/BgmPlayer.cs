namespace Lanelight.Content;

/// <summary>Music: one piece fades into the next, and one may step aside for another and come back.</summary>
public sealed class BgmPlayer : SoundPlayerBase
{
    const int BGM_RESOUCE_POOL_SIZE = 4;

    bool isPushedBGM;

    /// <summary>The music that plays, or played last.</summary>
    public SoundResource? CurrentResource { get; private set; }

    /// <summary>The music before it, or the one that stepped aside.</summary>
    public SoundResource? BeforeResource { get; private set; }

    public bool isPlaying()
    {
        foreach (var resource in resourcePool.All)
            if (resource.IsPlaying())
                return true;
        return false;
    }

    /// <summary>The old and the new music cross-fade. The piece that plays starts again.</summary>
    public void ChangeBGM(string cueName, float fadeTime, int seekTime)
    {
        DropPushed();
        StopBGM(fadeTime, isVolumeZeroStop: true);
        PlayBGM(cueName, fadeTime, seekTime);
    }

    public void PlayBGM(string cueName, float fadeTime, int seekTime)
    {
        BeforeResource = CurrentResource;
        CurrentResource = resourcePool.getNewResource();
        CurrentResource.PlayFade(getQueueSheetName(cueName), cueName, 0, defaultVolume, fadeTime,
            isVolumeZeroStop: true, seekTime: seekTime);
    }

    /// <summary>Fades out and stops, or waits there.</summary>
    public void StopBGM(float fadeTime, bool isVolumeZeroStop)
    {
        if (CurrentResource is { } current && current.IsPlaying())
            current.FadeOut(fadeTime, isVolumeZeroStop);
    }

    /// <summary>Lets the music that plays step aside for another piece. Only one is remembered.</summary>
    public void PushBGM(string cueName, float fadeTime, int seekTime)
    {
        if (CurrentResource is not { } current || !current.IsPlaying())
            return;
        DropPushed();
        StopBGM(fadeTime, isVolumeZeroStop: false);
        PlayBGM(cueName, fadeTime, seekTime);
        isPushedBGM = true;
    }

    public void PopBGM(float fadeTime)
    {
        if (!isPushedBGM || BeforeResource is not { } before || !before.IsPlaying())
            return;
        StopBGM(fadeTime, isVolumeZeroStop: true);
        CurrentResource = before;
        before.Resume();
        before.FadeVolume(0, defaultVolume, fadeTime, isVolumeZeroStop: false);
        isPushedBGM = false;
    }

    public void AllStop(float fadeTime) => ForEachPlaying(resource => resource.FadeOut(fadeTime));

    public void Pause() => CurrentResource?.Pause();

    public void Resume() => CurrentResource?.Resume();

    /// <summary>Nobody could bring it back any more.</summary>
    void DropPushed()
    {
        if (isPushedBGM)
            BeforeResource?.Stop();
        isPushedBGM = false;
    }

    protected override void OnWake() => createResourcePool(BGM_RESOUCE_POOL_SIZE);
}
