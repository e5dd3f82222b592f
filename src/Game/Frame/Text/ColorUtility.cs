/*
 * Holds the colours chosen in code in two forms: tags that StringUtility puts around the digits in
 * a label's text, and Color values. Shades written as 0 to 255 go through GetColorWithHex, while
 * the difficulty colours reach the constructor as fractions. GetPlayerColor picks from the
 * players' list by place. The fields are set once, when the type is initialised, and need no call
 * beforehand.
 */
namespace Lanelight.Frame;

/// <summary>
/// Colours that the code gives to words, numbers and players at run time; templates take theirs from the <see cref="Palette"/>.
/// </summary>
public static class ColorUtility
{
    /// <summary>
    /// Each value needs an entry in the dictionary below: StringUtility indexes it directly, so a
    /// missing one throws KeyNotFoundException.
    /// </summary>
    public enum StringColorType { Pink, Black, Gray, Red, Green, NegativeBlue, Orange }

    /// <summary>Begins a run of the colour in a label's text; "[-]" ends it.</summary>
    public static readonly IReadOnlyDictionary<StringColorType, string> StringColorTypeDictionary = new Dictionary<StringColorType, string>
    {
        [StringColorType.Pink] = "[FF3B72]",
        [StringColorType.Black] = "[505050]",
        [StringColorType.Gray] = "[AAAAAA]",
        [StringColorType.Red] = "[FE2349]",
        [StringColorType.Green] = "[00C000]",
        [StringColorType.NegativeBlue] = "[32ADFF]",
        [StringColorType.Orange] = "[F8D248]",
    };

    /// <summary>
    /// Differs from WHITE_ALPHA_1 in opacity alone, so a fade between the two stays white.
    /// </summary>
    public static readonly Color WHITE_ALPHA_0 = Color.White.WithAlpha(0);
    public static readonly Color WHITE_ALPHA_0_5 = Color.White.WithAlpha(0.5f);
    public static readonly Color WHITE_ALPHA_1 = Color.White;
    public static readonly Color BLACK_ALPHA_0 = Color.Black.WithAlpha(0);
    public static readonly Color BLACK_ALPHA_0_5 = Color.Black.WithAlpha(0.5f);
    public static readonly Color BLACK_ALPHA_1 = Color.Black;

    public static readonly Color BANDCOLOR_Corvanta = GetColorWithHex(255, 59, 114, 255);
    public static readonly Color BANDCOLOR_Ebbenhall = GetColorWithHex(255, 0, 0, 255);
    public static readonly Color BANDCOLOR_Tamberlux = GetColorWithHex(255, 168, 0, 255);
    public static readonly Color BANDCOLOR_Solvinette = GetColorWithHex(0, 192, 48, 255);
    public static readonly Color BANDCOLOR_Nightvane = GetColorWithHex(72, 68, 160, 255);

    /// <summary>
    /// Parts here run from 0 to 1: the (1, 0.8, 0.2) of Hard is what GetColorWithHex makes of 255,
    /// 204, 51.
    /// </summary>
    public static readonly Color DIFFICULTYCOLOR_Easy = new(0.2f, 0.4f, 1);
    public static readonly Color DIFFICULTYCOLOR_Normal = new(0.4f, 1, 0.2f);
    public static readonly Color DIFFICULTYCOLOR_Hard = new(1, 0.8f, 0.2f);
    public static readonly Color DIFFICULTYCOLOR_Expert = new(1, 0.2f, 0.2f);
    public static readonly Color DIFFICULTYCOLORBORDER_Easy = new(0, 0.2f, 1);
    public static readonly Color DIFFICULTYCOLORBORDER_Normal = new(0, 0.8f, 0.2f);
    public static readonly Color DIFFICULTYCOLORBORDER_Hard = new(1, 0.6f, 0.2f);
    public static readonly Color DIFFICULTYCOLORBORDER_Expert = new(0.8f, 0, 0);

    /// <summary>Of the players in a room, in their order.</summary>
    public static readonly IReadOnlyList<Color> playerColorList =
        [Get1PlayerRedColor(), Get2PlayerBlueColor(), Get3PlayerOrangeColor(), Get4PlayerGreenColor(), Get5PlayerPurpleColor()];

    public static Color GetVaskPinkColor() => GetColorWithHex(255, 59, 114, 255);

    /// <summary>
    /// The shade of the Black tag, as 80 is hex 50; change one without the other and text coloured
    /// in the two ways no longer matches.
    /// </summary>
    public static Color GetVaskBlack() => GetColorWithHex(80, 80, 80, 255);

    /// <summary>
    /// Equals the NegativeBlue tag: 32ADFF is 50, 173, 255.
    /// </summary>
    public static Color GetParameterDownBlue() => GetColorWithHex(50, 173, 255, 255);

    /// <summary>
    /// Equals the Red tag, FE2349, and not the first player's red.
    /// </summary>
    public static Color GetParameterNegativeRed() => GetColorWithHex(254, 35, 73, 255);

    public static Color Get1PlayerRedColor() => GetColorWithHex(255, 57, 90, 255);

    public static Color Get2PlayerBlueColor() => GetColorWithHex(0, 144, 255, 255);

    public static Color Get3PlayerOrangeColor() => GetColorWithHex(255, 120, 0, 255);

    public static Color Get4PlayerGreenColor() => GetColorWithHex(0, 166, 105, 255);

    public static Color Get5PlayerPurpleColor() => GetColorWithHex(180, 49, 255, 255);

    /// <summary>Each part from 0 to 255.</summary>
    public static Color GetColorWithHex(int r, int g, int b, int a) => new(r / 255f, g / 255f, b / 255f, a / 255f);

    public static Color GetPlayerColor(int playerDisplayOrder)
    {
        // Places count from 0: 0 gives the first player's red and 4 the purple, while -1 and 5
        // fall through.
        if (playerDisplayOrder >= 0 && playerDisplayOrder < playerColorList.Count)
            return playerColorList[playerDisplayOrder];
        // A place out of range is logged and answered with white, so the caller gets a colour and
        // no exception.
        Log.Error($"/***** ColorUtility.GetPlayerColor *****/ invalid user index : index = {playerDisplayOrder}");
        return WHITE_ALPHA_1;
    }
}
