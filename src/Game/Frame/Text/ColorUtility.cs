namespace Lanelight.Frame;

/// <summary>Colours that the code gives to words and numbers at run time, out of the <see cref="Palette"/>.</summary>
public static class ColorUtility
{
    public enum StringColorType { Pink, Black, Gray, Red, Green, NegativeBlue, Orange }

    public static readonly Color WHITE_ALPHA_0 = Color.Clear;
    public static readonly Color WHITE_ALPHA_0_5 = Color.White.WithAlpha(0.5f);
    public static readonly Color WHITE_ALPHA_1 = Color.White;
    public static readonly Color BLACK_ALPHA_0 = Color.Black.WithAlpha(0);
    public static readonly Color BLACK_ALPHA_0_5 = Color.Black.WithAlpha(0.5f);
    public static readonly Color BLACK_ALPHA_1 = Color.Black;

    static readonly Color[] PlayerColors =
        [Palette.Pink, Palette.Sky, Palette.Sun, Palette.Mint, Palette.Grape];

    /// <summary>Begins a run of this colour in a label's text; "[-]" ends it.</summary>
    public static string TagOf(StringColorType type) => type switch
    {
        StringColorType.Pink => "[FF4C83]",
        StringColorType.Gray => "[A39DC4]",
        StringColorType.Red => "[FF3D66]",
        StringColorType.Green => "[2CC48A]",
        StringColorType.NegativeBlue => "[2FB6F6]",
        StringColorType.Orange => "[FFA51F]",
        _ => "[241B4B]",
    };

    public static Color GetVaskPinkColor() => Palette.Pink;

    public static Color GetVaskBlack() => Palette.Ink;

    public static Color GetParameterDownBlue() => Palette.Sky;

    public static Color GetParameterNegativeRed() => Palette.OfDifficulty("expert");

    /// <summary>Of the five players in a room, from 0.</summary>
    public static Color GetPlayerColor(int playerDisplayOrder)
    {
        if (playerDisplayOrder >= 0 && playerDisplayOrder < PlayerColors.Length)
            return PlayerColors[playerDisplayOrder];
        Log.Error($"invalid user index : index = {playerDisplayOrder}");
        return Color.White;
    }
}
