namespace Lanelight.Frame;

/// <summary>
/// The face of a button: its picture, which exists as "…_normal", "…_pressed" and mostly "…_disabled", and the colour of
/// its words, which sink with the face. No picture: only the words show.
/// </summary>
public sealed record Look(string Picture, Color Ink, float Sink = 0)
{
    SpriteImage? normal, pressed, disabled;

    /// <summary>What to press next. A screen has one of these, at its lower right.</summary>
    public static readonly Look Primary = new("button_primary", Palette.Paper, 4);

    /// <summary>The other way on.</summary>
    public static readonly Look Second = new("button_second", Palette.Paper, 4);

    /// <summary>For a button that pays or draws.</summary>
    public static readonly Look Gold = new("button_gold", Palette.Paper, 4);

    /// <summary>For a button that goes back, closes or sorts.</summary>
    public static readonly Look Quiet = new("button_quiet", Palette.Ink, 4);

    /// <summary>For a small round button with a sign instead of words.</summary>
    public static readonly Look Round = new("round", Palette.Ink);
    public static readonly Look Back = new("back", Palette.Paper);

    public static readonly Look CheckOn = new("check_on", Palette.Ink), CheckOff = new("check_off", Palette.Ink);
    public static readonly Look RadioOn = new("radio_on", Palette.Ink), RadioOff = new("radio_off", Palette.Ink);
    public static readonly Look ChoiceOn = new("choice_on", Palette.Paper), ChoiceOff = new("", Palette.Ink2);
    public static readonly Look TabOn = new("tab_on", Palette.Paper), TabOff = new("tab_off", Palette.Ink2);
    public static readonly Look List = new("list", Palette.Ink), Knob = new("knob", Palette.Ink);

    public SpriteImage? In(ButtonState state) => Picture.Length == 0 ? null : state switch
    {
        ButtonState.Pressed => pressed ??= Art.Image(Picture + "_pressed"),
        ButtonState.Disabled => disabled ??= Art.Find(Picture + "_disabled") ?? In(ButtonState.Normal),
        _ => normal ??= Art.Image(Picture + "_normal"),
    };
}
