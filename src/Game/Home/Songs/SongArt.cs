using Lanelight.Client;
using Lanelight.Content;

namespace Lanelight.Home;

/// <summary>How a song shows wherever it is chosen: its jacket, its band's name and its colours.</summary>
public static class SongArt
{
    static readonly Lazy<Dictionary<string, (Color, Color, Color)>> Colours = new(ReadColours);

    /// <summary>A strip of the jacket, above its lettering, behind a white window of that size, for a white plate.</summary>
    public static UITextureLoader LeaningJacket(string window, float width, float height)
    {
        var jacket = LoadedPicture("Jacket", width, height);
        var cut = 1 - height / width;
        jacket.Texture.Region = new(0, cut * 0.2f, 1, 1 - cut * 0.8f);
        jacket.Object.AddChild(Picture("Window", window));
        return jacket;
    }

    /// <summary>Mirrors a leaning plate, so that it leans as the drum does.</summary>
    public static Sprite LeaningBack(Sprite plate)
    {
        plate.Object.Scale = new(-1, 1);
        return plate;
    }

    /// <summary>The jacket before it stays for the moment of reading this one, but not while this one is downloaded.</summary>
    public static void LoadJacket(this UITextureLoader loader, MusicData song, string picture)
    {
        var bundle = MasterMusicUtil.GetJacketAssetBundleName(song.MusicId);
        if (AssetBundleManager.Instance.CheckNeedsDownload(bundle))
            loader.ClearTexture();
        loader.Load(bundle, picture);
    }

    /// <summary>The band's name in the band's colour.</summary>
    public static void ShowBandOf(this Label label, MusicData song)
    {
        var band = MasterDataManager.Instance.GetMasterBand(song.BandId);
        (label.Text, label.Color) = (band?.bandName ?? "", band?.color is { Length: > 0 } color ? Color.FromHex(color) : Palette.Ink2);
    }

    public static (Color Light, Color Main, Color Deep) ColoursOf(MusicData? song) =>
        Colours.Value.GetValueOrDefault(song?.JacketImage ?? "", Palette.OfBand(""));

    static Dictionary<string, (Color, Color, Color)> ReadColours() =>
        (TextResources.Load("builtin/menu", "Data/JacketColours") ?? "").Split('\n')
            .Select(line => line.Split('#')[0].Split(' ', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries))
            .Where(words => words.Length == 4)
            .ToDictionary(words => words[0], words => (Color.FromHex(words[1]), Color.FromHex(words[2]), Color.FromHex(words[3])));
}
