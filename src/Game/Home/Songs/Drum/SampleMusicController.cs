using System.Collections;
using Lanelight.Content;

namespace Lanelight.Home;

/// <summary>Plays a song's chorus in place of the menu's music, and holds the bundles of the last few that were loaded.</summary>
public sealed class SampleMusicController : SingletonComponent<SampleMusicController>
{
    const float BGM_FADE_TIME = 0.2f;
    const int ON_MEMORY_SAMPLE_MUSIC_LIMIT = 6;

    /// <summary>The held bundles with their cues, in the order of their loading.</summary>
    readonly OrderedDictionary<string, string> sampleCueNameMap = [];

    /// <summary>The cue that is to play once it has loaded; only the latest request counts.</summary>
    string? awaitedCue;

    public IReadOnlyList<string> sampleMusicList => sampleCueNameMap.Keys;

    static SoundManager Sound => SoundManager.Instance;

    /// <summary>A chorus that plays already goes on; one that can't be loaded leaves the music as it is.</summary>
    public void PlaySampleMusic(string cueName, uint musicId)
    {
        if (musicId is 98 or 99)
            return;
        if (Sound.IsExistBgm(cueName))
        {
            Play(cueName);
            return;
        }
        awaitedCue = cueName;
        var bundle = AssetBundleNames.GetInGameChorusBundleName(musicId);
        if (!sampleCueNameMap.TryAdd(bundle, cueName))
            return;
        if (sampleMusicList.Count > ON_MEMORY_SAMPLE_MUSIC_LIMIT)
            Release(sampleMusicList[0]);
        StartRoutine(LoadAndPlay(bundle, cueName));
    }

    /// <summary>A chorus that is still loading won't play.</summary>
    public void CancelPending() => awaitedCue = null;

    /// <summary>Releases the held bundles. The chorus that plays is kept, or else stopped at once.</summary>
    public void RemoveAllSoundBundle(bool isRemoveCurrentBgm)
    {
        CancelPending();
        foreach (var (bundle, cue) in sampleCueNameMap.Reverse().ToList())
        {
            if (cue == Sound.CurrentPlayingBGMName)
            {
                if (!isRemoveCurrentBgm)
                    continue;
                Sound.CurrentBGMResource!.Stop();
            }
            Release(bundle);
        }
    }

    /// <summary>A chorus that has played to its end begins again.</summary>
    protected override void OnUpdate()
    {
        if (Sound.CurrentBGMResource?.source is { Status: SoundStatus.PlayEnded } music && sampleCueNameMap.ContainsValue(music.Cue))
            Sound.PlayBGM(music.Cue, BGM_FADE_TIME, 0);
    }

    IEnumerator LoadAndPlay(string bundle, string cueName)
    {
        yield return Sound.LoadSoundBundleAsync(bundle);
        // It may have been released while it was loading.
        if (!sampleCueNameMap.ContainsKey(bundle) || !Sound.IsExistBgm(cueName))
            Release(bundle);
        else if (awaitedCue == cueName)
            Play(cueName);
    }

    void Play(string cueName)
    {
        CancelPending();
        Sound.PlayBGMNoRewind(cueName, BGM_FADE_TIME, 0);
    }

    void Release(string bundle)
    {
        Sound.RemoveSoundBundle(bundle);
        sampleCueNameMap.Remove(bundle);
    }
}
