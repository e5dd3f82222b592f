using Lanelight.Cards;
using Lanelight.Content;

namespace Lanelight.Play;

/// <summary>Where the files of the song that is played lie.</summary>
public static class PlayContent
{
    public const string SoundBundle = "sound/ingame";

    /// <summary>What members call out in cut-ins.</summary>
    public static IReadOnlyList<string> VoiceBundles { get; } =
        ["sound/ingamecutin/combo", "sound/ingamecutin/skill", "sound/ingamecutin/fever"];

    public static string MusicBundle => AssetBundleNames.GetInGameBgmBundleName(RhythmGameStartData.Instance.BgmId);

    /// <summary>Loads the play's sounds for the menus, unless they are there.</summary>
    public static System.Collections.IEnumerator LoadSounds()
    {
        if (!SoundManager.Instance.IsSoundBundleLoaded(SoundBundle))
            yield return SoundManager.Instance.LoadSoundBundleAsync(SoundBundle);
    }

    static string ChartBundle => AssetBundleNames.GetMusicScoreBundleName(RhythmGameStartData.Instance.MusicId);

    /// <summary>
    /// Every bundle that the coming play opens, to be fetched before its scene is loaded. The members are those of the
    /// deck, unless a room names others.
    /// </summary>
    public static List<string> Bundles(IEnumerable<StageMember>? members = null)
    {
        var start = RhythmGameStartData.Instance;
        List<string> bundles =
            [SoundBundle, MusicBundle, ChartBundle, Client.MasterMusicUtil.GetJacketAssetBundleName(start.MusicId), .. VoiceBundles];
        if (start.remoteTestMusicFlag)
            bundles.Remove(MusicBundle);
        if (!Tutorial.TutorialManager.Instance.IsComplete)
            bundles.Add(AssetBundleNames.GetTutorialSlideResourceBundleName());
        foreach (var member in members ?? StageMember.OfDeck(start))
            bundles.AddRange(member.FigureBundle, member.CutinBundle);
        return [.. bundles.Distinct()];
    }

    /// <summary>The pictures of the main deck's cards, and all that the play opens. The song "short" has no bundle.</summary>
    public static IEnumerable<string> BundlesWithMainDeck() => DeckUtility.GetMainDeckCharacterSituationIdArray()
        .Select(id => DeckUtility.GetMasterSituationData(id)?.resourceSetName).OfType<string>()
        .Select(AssetBundleNames.GetCharacterResourceSetBundleName)
        .Union(Bundles())
        .Except([AssetBundleNames.GetInGameBgmBundleName("short")]);

    /// <summary>The chart of the chosen difficulty; empty when there is none.</summary>
    public static string ReadChart() => Read(RhythmGameStartData.Instance.BMSFileName) ?? "";

    /// <summary>The chart that moves the stage; none when there is none.</summary>
    public static string? ReadCommandChart() => Read(RhythmGameStartData.Instance.BMSCommandFileName);

    static string? Read(string fileName)
    {
        if (RhythmGameStartData.Instance.rgMusicScoreRemotemode)
        {
            Log.Error("Charts are fetched from outside only in developer builds");
            return null;
        }
        var asset = fileName.Replace(".bms", ".txt");
        var chart = AssetLoaderManager.Instance.CreateAssetLoader(ChartBundle).LoadResource<string>(asset);
        AssetLoaderManager.Instance.Dispose(ChartBundle, false);
        if (chart == null)
            Log.Error($"The chart '{asset}' can't be read");
        return chart;
    }
}
