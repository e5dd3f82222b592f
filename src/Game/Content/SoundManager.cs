using System.Collections;
using Lanelight.Engine.Formats;

namespace Lanelight.Content;

/// <summary>Plays the game's music and effects by the names of their cues, each kind at the volume that the player gave it.</summary>
public sealed class SoundManager : SingletonComponent<SoundManager>
{
    const int SE_RESOUCE_POOL_SIZE = 12;

    readonly Dictionary<string, string> queSheetDictionary = [];
    readonly Dictionary<string, string[]> bundleNameCueSheetMap = [];
    readonly SoundResource[] sePool = [.. Enumerable.Range(0, SE_RESOUCE_POOL_SIZE).Select(_ => new SoundResource(new SoundSource()))];
    readonly SoundSource oneShots = new(layers: SE_RESOUCE_POOL_SIZE);
    float seVolume = 1;
    readonly List<SoundSource> paused = new(SE_RESOUCE_POOL_SIZE + 1);

    /// <summary>The music that plays, or played last.</summary>
    public SoundResource CurrentBGMResource { get; } = new(new SoundSource());

    /// <summary>Also while it is paused; not after its end.</summary>
    public bool IsPlayingBGM => CurrentBGMResource.IsPlaying;

    /// <summary>Makes the sounds of a bundle known, read beside the game. One that can't be had is logged.</summary>
    public IEnumerator LoadSoundBundleAsync(string bundleName)
    {
        if (bundleNameCueSheetMap.ContainsKey(bundleName))
            yield break;
        var load = Background.Run(() => Read(bundleName));
        while (!load.IsCompleted)
            yield return null;
        if (load.IsCompletedSuccessfully)
            Register(bundleName, load.Result);
        else
            Log.Error($"SoundManager LoadSoundBundleAsync Error:{bundleName}", load.Exception?.InnerException);
    }

    public void RemoveSoundBundle(string bundleName)
    {
        if (!bundleNameCueSheetMap.Remove(bundleName, out var sheets))
            return;
        foreach (var sheet in sheets)
        {
            foreach (var cue in Mixer.Main.Find(sheet)?.Cues ?? [])
                queSheetDictionary.Remove(cue);
            Mixer.Main.Unload(sheet);
        }
    }

    public bool ExistsCueName(string cueName) => queSheetDictionary.ContainsKey(cueName);

    public void SetOptionVolume(float master, float bgm, float se, float voice)
    {
        CurrentBGMResource.SetOptionVolume(master * bgm);
        foreach (var resource in sePool)
            resource.SetOptionVolume(master * se);
        seVolume = master * se;
    }

    /// <summary>Starts a piece of music over, some milliseconds in if wished.</summary>
    public void PlayBGM(string cueName, float fadeTime, long seekTime) =>
        CurrentBGMResource.Play(SheetOf(cueName), cueName, 1, fadeTime, loops: false, seekTime / 1000.0);

    public void StopBGM(float fadeTime) => CurrentBGMResource.FadeVolume(CurrentBGMResource.Volume, 0, fadeTime, isVolumeZeroStop: true);

    public void StopAll(float fadeTime)
    {
        StopBGM(fadeTime);
        foreach (var resource in sePool)
            resource.source.Stop();
        oneShots.Stop();
    }

    /// <summary>Holds all that plays at this moment, but one-shots; what begins later is heard. False lets just those go on.</summary>
    public void Pause(bool isPause)
    {
        if (!isPause)
        {
            foreach (var source in paused)
                source.Resume();
            paused.Clear();
            return;
        }
        Hold(CurrentBGMResource);
        foreach (var resource in sePool)
            Hold(resource);
    }

    public void PlaySEOneShot(string cueName, float volume = 1)
    {
        oneShots.Play(SheetOf(cueName), cueName);
        oneShots.Volume = volume * seVolume;
    }

    /// <summary>None when too many effects play already.</summary>
    public SoundResource? PlaySELoop(string cueName, float volume, float fadeTime)
    {
        var free = Array.Find(sePool, static resource => !resource.IsPlaying);
        free?.Play(SheetOf(cueName), cueName, volume, fadeTime, loops: true);
        return free;
    }

    protected override void OnUpdate()
    {
        CurrentBGMResource.Step();
        foreach (var resource in sePool)
            resource.Step();
    }

    void Hold(SoundResource resource)
    {
        if (!resource.IsPlaying || resource.source.IsPaused)
            return;
        resource.source.Pause();
        paused.Add(resource.source);
    }

    string SheetOf(string cueName) => queSheetDictionary.GetValueOrDefault(cueName, "");

    void Register(string bundleName, (string Name, CueSheet Sheet)[] sheets)
    {
        foreach (var (name, sheet) in sheets)
            foreach (var cue in Mixer.Main.Load(name, sheet).Cues)
                queSheetDictionary.TryAdd(cue, name);
        bundleNameCueSheetMap[bundleName] = [.. sheets.Select(sheet => sheet.Name)];
    }

    static (string, CueSheet)[] Read(string bundleName)
    {
        using var bundle = new Bundle(ContentFolder.FileOf(bundleName));
        return [.. bundle.Entries.Where(entry => entry.Type == AssetType.CueSheet)
            .Select(entry => (entry.Name, CueSheet.FromBytes(bundle.Read(entry))))];
    }
}
