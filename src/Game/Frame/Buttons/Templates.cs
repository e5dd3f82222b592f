namespace Lanelight.Frame;

partial class Templates
{
    /// <summary>Heights of buttons: in dialogs and pages, and in rows of a list.</summary>
    public const float ButtonHeight = 62, SmallButtonHeight = 44;

    public static VaskUIButton Button(string name, Look look, string text = "", float width = 236, float height = ButtonHeight)
    {
        var face = Picture(name, $"{look.Picture}_normal", width, height);
        var label = Label("Label", new Type(MathF.Round(height * 0.39f), Fonts.Heavy, look.Ink), text).Within(width - height * 0.6f);
        face.Object.AddChild(label);
        return face.Object.Put(new VaskUIButton { Look = look, Label = label, ClickSE = ClickSEType.Decide1 });
    }
}
