namespace Lanelight.Frame;

/// <summary>The face of a button: its picture, which exists as "…_normal", "…_pressed" and "…_disabled", and its words.</summary>
public sealed record Look(string Picture, Color Ink)
{
    /// <summary>What to press next. A screen has one of these, at its lower right.</summary>
    public static readonly Look Primary = new("button_primary", Palette.Paper);

    /// <summary>The other way on.</summary>
    public static readonly Look Second = new("button_second", Palette.Paper);

    /// <summary>Pays or draws.</summary>
    public static readonly Look Gold = new("button_gold", Palette.Paper);

    /// <summary>Back, close, sort.</summary>
    public static readonly Look Quiet = new("button_quiet", Palette.Ink);
}
