namespace Lanelight.Frame;

/// <summary>The colours of everything outside a play. Nothing else in the menus names a colour.</summary>
public static class Palette
{
    /// <summary>The inks of words: the main, the second and the faint one.</summary>
    public static readonly Color Ink = Color.FromHex("241B4B");
    public static readonly Color Ink2 = Color.FromHex("625A8C");
    public static readonly Color Ink3 = Color.FromHex("A39DC4");

    /// <summary>White and its neighbours: plates, the ground of a page, hairlines and empty rails.</summary>
    public static readonly Color Paper = Color.White;
    public static readonly Color Mist = Color.FromHex("F4F2FC");
    public static readonly Color Line = Color.FromHex("DFDAF2");
    public static readonly Color Tray = Color.FromHex("ECE8F8");

    /// <summary>Covers and dark plates.</summary>
    public static readonly Color Night = Color.FromHex("100B2A");
    public static readonly Color Dusk = Color.FromHex("231853");
    public static readonly Color Violet = Color.FromHex("4B2F9B");

    /// <summary>The accent of the one thing to press.</summary>
    public static readonly Color Pink = Color.FromHex("FF4C83");
    public static readonly Color Coral = Color.FromHex("FF8055");

    public static readonly Color Sun = Color.FromHex("FFC42E");
    public static readonly Color Sky = Color.FromHex("2FB6F6");
    public static readonly Color Mint = Color.FromHex("22CDA2");
    public static readonly Color Grape = Color.FromHex("7F5CFF");

    /// <summary>The colours of what can't be used now: its face and its words.</summary>
    public static readonly Color Off = Color.FromHex("E4E0F0");
    public static readonly Color OffInk = Color.FromHex("B4AED0");

    /// <summary>Words on gold, and the rims of white ones.</summary>
    public static readonly Color GoldInk = Color.FromHex("8A4300");
    public static readonly Color GoldRim = Color.FromHex("B65C00");

    /// <summary>The colour of memories.</summary>
    public static readonly Color OldPaper = Color.FromHex("FBEBD3");

    /// <summary>The ground of a list's chosen row.</summary>
    public static readonly Color Chosen = Color.FromHex("FFF1F5");

    /// <summary>The band's light, main and deep colour; bands are known by the names that they are stored under.</summary>
    public static (Color Light, Color Main, Color Deep) OfBand(string band) => band switch
    {
        "corv" => (Color.FromHex("FF8A9B"), Color.FromHex("D81E4A"), Color.FromHex("3A0A1E")),
        "ebbenhall" => (Color.FromHex("BDEB9A"), Color.FromHex("3DA35D"), Color.FromHex("123A2A")),
        "tbx" => (Color.FromHex("8CF0FF"), Color.FromHex("12AEDD"), Color.FromHex("0B2E5C")),
        "solvin" => (Color.FromHex("FFE08A"), Color.FromHex("FF9A1F"), Color.FromHex("6B2A06")),
        "nightvane" => (Color.FromHex("D6B8FF"), Color.FromHex("8A4DF0"), Color.FromHex("25104F")),
        _ => (Tray, Grape, Dusk),
    };

    public static Color OfAttribute(string attribute) => attribute switch
    {
        "powerful" => Color.FromHex("FF4C5E"),
        "cool" => Color.FromHex("3D8BFF"),
        "pure" => Color.FromHex("2CC48A"),
        "happy" => Color.FromHex("FFA51F"),
        _ => Ink2,
    };

    public static Color OfDifficulty(string difficulty) => difficulty switch
    {
        "easy" => Color.FromHex("3D9BFF"),
        "normal" => Color.FromHex("2CC48A"),
        "hard" => Color.FromHex("FFA51F"),
        "expert" => Color.FromHex("FF3D66"),
        _ => Ink2,
    };
}
