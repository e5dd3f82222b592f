using Lanelight.Content;

namespace Lanelight.Play;

/// <summary>Where the files of the song that is played lie.</summary>
static class PlayContent
{
    public const string SoundBundle = "sound/ingame";

    public static string MusicBundle => AssetBundleNames.GetInGameBgmBundleName(RhythmGameStartData.Instance.BgmId);

    /// <summary>Loads the play's sounds for the menus, unless they are there.</summary>
    public static System.Collections.IEnumerator LoadSounds()
    {
        if (!SoundManager.Instance.IsSoundBundleLoaded(SoundBundle))
            yield return SoundManager.Instance.LoadSoundBundleAsync(SoundBundle);
    }

    /// <summary>The chart of the chosen difficulty; empty when there is none.</summary>
    public static string ReadChart()
    {
        var start = RhythmGameStartData.Instance;
        var asset = start.BMSFileName.Replace(".bms", ".txt");
        var bundleName = AssetBundleNames.GetMusicScoreBundleName(start.MusicId);
        var chart = AssetLoaderManager.Instance.CreateAssetLoader(bundleName).LoadResource<string>(asset);
        AssetLoaderManager.Instance.Dispose(bundleName, false);
        if (chart == null)
            Log.Error($"The chart '{asset}' can't be read");
        return chart ?? "";
    }
}
