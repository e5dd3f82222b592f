using System.Text;
using Lanelight.Content;
using Lanelight.Engine.Formats;

namespace Lanelight.Play;

/// <summary>Where the files of the song that is played lie.</summary>
static class PlayContent
{
    public const string SoundBundle = "sound/ingame";

    public static string MusicBundle => AssetBundleNames.GetInGameBgmBundleName(RhythmGameStartData.Instance.BgmId);

    /// <summary>The chart of the chosen difficulty; empty when there is none.</summary>
    public static string ReadChart()
    {
        var start = RhythmGameStartData.Instance;
        var asset = start.BMSFileName.Replace(".bms", ".txt");
        try
        {
            using var bundle = new Bundle(ContentFolder.FileOf(AssetBundleNames.GetMusicScoreBundleName(start.MusicId)));
            return Encoding.UTF8.GetString(bundle.Read(asset));
        }
        catch (IOException e)
        {
            Log.Error($"The chart '{asset}' can't be read", e);
            return "";
        }
    }
}
