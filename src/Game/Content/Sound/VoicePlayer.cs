namespace Lanelight.Content;

/// <summary>Spoken lines.</summary>
public sealed class VoicePlayer : SoundPlayerBase
{
    const int VOICE_RESOUCE_POOL_SIZE = 8;

    /// <summary>None when no sheet holds the line: characters then go on without a voice.</summary>
    public SoundResource? Play(string cueName, float volume) => Play(cueName, null, volume);

    public SoundResource? Play(string cueName, SoundResource.SoundResourceEventHandler? onFinished, float volume)
    {
        if (getQueueSheetName(cueName) is not { Length: > 0 } sheet)
            return null;
        var resource = resourcePool.getNewResource();
        resource.Play(sheet, cueName, defaultVolume * volume, 0, onFinished: onFinished);
        return resource;
    }

    /// <summary>Also a line that came to its end by itself.</summary>
    public void Stop(SoundResource? resource)
    {
        if (resource != null && (resource.IsPlaying() || resource.source.Status == SoundStatus.PlayEnded))
            resource.Stop();
    }

    public void AllStop()
    {
        foreach (var resource in resourcePool.All)
            Stop(resource);
    }

    public void Pause() => ForEachPlaying(static resource => resource.Pause());

    public void Resume() => ForEachPlaying(static resource => resource.Resume());

    protected override void OnWake() => createResourcePool(VOICE_RESOUCE_POOL_SIZE);
}
