/*
 * Holds the fixed colours of the glow sticks and finds one by character id or by chart command.
 * Ids count from 1: id 25 takes the last of the 25 entries, while 26 is past the end and 0 wraps
 * round to the largest uint, so both get the default. PatternOf returns shared lists, and null
 * tells the caller that the text names no colour. PsylliumManager deals a list out by index modulo
 * its count, so no pattern may be empty.
 */
namespace Lanelight.Play;

/// <summary>The colours of glow sticks. A pattern of several is spread over the sticks in turn.</summary>
public static class PsylliumColorTable
{
    /// <summary>
    /// Static initialisers run from top to bottom, so the colours must stay above the patterns that
    /// copy them.
    /// </summary>
    public static readonly Color DefaultColor = Color.FromBytes(191, 238, 240);
    public static readonly Color Black = Color.Black;
    public static readonly Color White = Color.White;
    /// <summary>
    /// PsylliumObject deepens these before showing them: 190 beside a peak of 255 comes out at
    /// about 105.
    /// </summary>
    public static readonly Color Red = Color.FromBytes(255, 190, 190);
    public static readonly Color Green = Color.FromBytes(190, 255, 190);
    public static readonly Color Blue = Color.FromBytes(190, 190, 255);
    public static readonly Color Orange = Color.FromBytes(255, 214, 198);
    public static readonly Color Skyblue = Color.FromBytes(160, 255, 255);
    public static readonly Color Purple = Color.FromBytes(255, 190, 255);
    public static readonly Color Yellow = Color.FromBytes(255, 255, 151);
    /// <summary>
    /// Must come after Purple, whose value it takes.
    /// </summary>
    public static readonly Color Pink = Purple;

    /// <summary>In the order of the characters' ids, a band in each line.</summary>
    static readonly Color[] charaColorTable = Array.ConvertAll("""
        FA3503 0063AA F94287 FFAA1F 8378B3
        FF0A34 2ADFA6 FFB3F8 B51C23 FFFCDC
        FFD929 CC0066 FF9329 CCF6FF 336699
        FF66AE 00CED1 F9F2AA 517052 F1CEFD
        D800FF 00CED1 FF3300 FF0099 E6E6E6
        """.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries), static hex => Color.FromHex(hex));

    public static IReadOnlyList<Color> DefaultPattern { get; } = [DefaultColor];
    /// <summary>
    /// The sticks are blended additively, so black adds no light and a smooth change to it makes
    /// them vanish.
    /// </summary>
    public static IReadOnlyList<Color> BlackPattern { get; } = [Black];
    public static IReadOnlyList<Color> WhitePattern { get; } = [White];
    public static IReadOnlyList<Color> RedPattern { get; } = [Red];
    public static IReadOnlyList<Color> GreenPattern { get; } = [Green];
    public static IReadOnlyList<Color> BluePattern { get; } = [Blue];
    public static IReadOnlyList<Color> OrangePattern { get; } = [Orange];
    public static IReadOnlyList<Color> SkybluePattern { get; } = [Skyblue];
    public static IReadOnlyList<Color> PurplePattern { get; } = [Purple];
    public static IReadOnlyList<Color> YellowPattern { get; } = [Yellow];
    public static IReadOnlyList<Color> PinkPattern { get; } = [Pink];
    /// <summary>
    /// The order matters: a fever steps through it by one each bar, and after Red comes White
    /// again.
    /// </summary>
    public static IReadOnlyList<Color> ColorfulPattern { get; } = [White, Pink, Yellow, Skyblue, Green, Blue, Red];

    /// <summary>A character without a colour of its own has the default one.</summary>
    public static Color ColorOfCharacter(uint characterId) =>
        characterId - 1 < charaColorTable.Length ? charaColorTable[characterId - 1] : DefaultColor;

    /// <summary>The pattern that a command of the chart asks for; none for any other text.</summary>
    public static IReadOnlyList<Color>? PatternOf(string command) => command switch
    {
        "psy_color_default" => DefaultPattern,
        "psy_color_white" => WhitePattern,
        "psy_color_red" => RedPattern,
        "psy_color_green" => GreenPattern,
        "psy_color_blue" => BluePattern,
        "psy_color_orange" => OrangePattern,
        "psy_color_skyblue" => SkybluePattern,
        "psy_color_purple" => PurplePattern,
        "psy_color_yellow" => YellowPattern,
        "psy_color_pink" => PinkPattern,
        "psy_color_colorful" => ColorfulPattern,
        _ => null,
    };
}
