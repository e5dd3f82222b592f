namespace Lanelight.Frame;

/// <summary>The face of a button: its picture, which exists as "…_normal", "…_pressed" and mostly "…_disabled", and its words.</summary>
public sealed record Look(string Picture, Color Ink)
{
    SpriteImage? normal, pressed, disabled;

    public SpriteImage? In(ButtonState state) => state switch
    {
        ButtonState.Pressed => pressed ??= Art.Image(Picture + "_pressed"),
        ButtonState.Disabled => disabled ??= Art.Find(Picture + "_disabled") ?? In(ButtonState.Normal),
        _ => normal ??= Art.Image(Picture + "_normal"),
    };

    /// <summary>What to press next. A screen has one of these, at its lower right.</summary>
    public static readonly Look Primary = new("button_primary", Palette.Paper);

    /// <summary>The other way on.</summary>
    public static readonly Look Second = new("button_second", Palette.Paper);

    /// <summary>Pays or draws.</summary>
    public static readonly Look Gold = new("button_gold", Palette.Paper);

    /// <summary>Back, close, sort.</summary>
    public static readonly Look Quiet = new("button_quiet", Palette.Ink);

    /// <summary>A small round one with a sign instead of words.</summary>
    public static readonly Look Round = new("round", Palette.Ink);
}
