namespace Lanelight.Frame;

partial class Templates
{
    /// <summary>Heights of buttons: in dialogs and pages, and in rows of a list.</summary>
    public const float ButtonHeight = 62, SmallButtonHeight = 44;

    public static VaskUIButton Button(string name, Look look, string text = "", float width = 236, float height = ButtonHeight)
    {
        var face = Picture(name, $"{look.Picture}_normal", width, height);
        var size = MathF.Min(MathF.Round(height * 0.39f), Type.Heading.Size);
        var label = Label("Label", new Type(size, Fonts.Heavy, look.Ink), text).Within(width - height * 0.6f);
        face.Object.AddChild(label);
        face.Object.Add(new BoxCollider());
        return face.Object.Put(new VaskUIButton { Look = look, Label = label, ClickSE = ClickSEType.Decide1 });
    }

    /// <summary>A round button of 44 with a sign: "thin_close", "thin_menu".</summary>
    public static VaskUIButton RoundButton(string name, string sign)
    {
        var face = Picture(name, "round_normal");
        var mark = Picture("Sign", sign);
        mark.Color = Look.Round.Ink;
        face.Object.AddChild(mark).Add(new BoxCollider());
        return face.Object.Put(new VaskUIButton { Look = Look.Round, Sign = mark, ClickSE = ClickSEType.Decide1 });
    }

    /// <summary>A round button that counts every tap, however quickly they follow each other.</summary>
    public static VaskUIButton StepButton(string name, string sign)
    {
        var button = RoundButton(name, sign);
        button.EnableDoubleTap = true;
        return button;
    }

    /// <summary>Makes a whole plate a button, which takes on a tint while it is pressed.</summary>
    public static SceneObject Pressable(SceneObject plate, Action click)
    {
        var size = plate.Get<Widget>()!.Size;
        var pressed = Picture("Pressed", "tray", size.X, size.Y).Tinted(Palette.Ink3.WithAlpha(0.3f)).Hidden();
        return plate.AddChild(pressed).Add(new BoxCollider())
            .Add(new VaskUIButton { EnableWidget = pressed, ClickSE = ClickSEType.Decide1 }.Calls(click));
    }

    /// <summary>A button that is a picture with nothing on it.</summary>
    public static VaskUIButton PictureButton(string name, Look look)
    {
        var face = New(name).Put(new Sprite { Image = look.In(ButtonState.Normal) }).AtNaturalSize();
        face.Object.Add(new BoxCollider());
        return face.Object.Put(new VaskUIButton { Look = look, ClickSE = ClickSEType.Decide1 });
    }
}
