using System.Numerics;
using Lanelight.Client;
using Lanelight.Content;

namespace Lanelight.Frame;

/// <summary>
/// What templates are made of. Each method builds a part with its name; parts are placed by their middle unless they
/// say otherwise, and later ones lie in front. Units are those of the interface: 1334 across, 750 high at 16:9.
/// </summary>
public static partial class Templates
{
    /// <summary>An object that only holds others.</summary>
    public static SceneObject Group(string name, params SceneObject[] parts) => New(name).AddChildren(parts);

    /// <summary>A menu picture in its own size. <see cref="Sprite.ImageName"/> exchanges it for another.</summary>
    public static Sprite Picture(string name, string image) =>
        New(name).Put(new Sprite { FindImage = Art.Image, ImageName = image }).AtNaturalSize();

    /// <summary>A menu picture stretched to a size: plates, bars, rails.</summary>
    public static Sprite Picture(string name, string image, float width, float height) =>
        New(name).Put(new Sprite { FindImage = Art.Image, ImageName = image, Width = width, Height = height });

    /// <summary>A picture of fixed size that is loaded from a bundle, and stays cached.</summary>
    public static UITextureLoader LoadedPicture(string name, float width, float height) => New(name)
        .Add(new Image { Width = width, Height = height })
        .Put(new UITextureLoader { ShowIndicator = false, UnloadAssetBundle = false, AdjustTextureSize = false });

    /// <summary>A picture with rounded corners in a white frame.</summary>
    public static SceneObject Framed(Image picture) =>
        Group("Framed", picture, Picture("Frame", "cover_frame", picture.Width + 12, picture.Height + 12));

    /// <summary>The place for a band's logo, which <see cref="LoadLogo"/> fills.</summary>
    public static UITextureLoader BandLogo(float width) => LoadedPicture("Logo", width, width * 220 / 420);

    /// <summary>Calls back also when the logo can't be loaded.</summary>
    public static void LoadLogo(this UITextureLoader logo, uint bandId, Action<ItemElement>? onFinish = null) =>
        logo.Load(AssetBundleNames.GetBandLogoBundleName(bandId), "logoL", onFinish, onFinish);

    /// <summary>The white plate that lies below the parts of a page, with its soft shadow.</summary>
    public static Sprite Plate(string name, float width, float height) => Picture(name, "plate_large", width, height);

    /// <summary>A plate from below the header to the lower margin, whatever the window's height.</summary>
    public static Sprite PagePlate(float width = 1286) => Plate("Plate", width, 630).Grows().At(0, -36);

    /// <summary>What a list shows in place of its entries while it has none: a faint sign over some words.</summary>
    public static SceneObject EmptyNote(string name, string sign, Phrase words, float width = 900)
    {
        var message = Label("Message", Type.Body.In(Palette.Ink2), words.Text).At(0, -24);
        (message.Pivot, message.Overflow, message.Width) = (new(0.5f, 1), Overflow.ResizeHeight, width);
        return Group(name, Picture("Sign", sign, 120, 120).Tinted(Color.White.WithAlpha(0.6f)).At(0, 48), message);
    }

    /// <summary>A half-transparent plate, for a list through which the ground shines.</summary>
    public static Sprite Veil(string name, float width, float height) =>
        Picture(name, "tray", width, height).Tinted(Palette.Paper.WithAlpha(0.5f));

    /// <summary>A box of one colour.</summary>
    public static Image Fill(string name, Color color, float width, float height) =>
        New(name).Put(new Image { Texture = Texture.White, Color = color, Width = width, Height = height });

    /// <summary>One line of words as wide as it comes out. Where the room is limited, call <see cref="Within"/>.</summary>
    public static Label Label(string name, Type type, string text = "") => New(name).Put(new Label
    {
        Text = text,
        Font = type.Font,
        FontSize = type.Size,
        Color = type.Color,
        Overflow = Overflow.Resize,
        Height = type.Size * 1.25f,
    });

    /// <summary>Keeps a label within a width and a number of lines; a longer text is written smaller.</summary>
    public static Label Within(this Label label, float width, int lines = 1)
    {
        label.Overflow = Overflow.Shrink;
        label.MaxLines = lines;
        (label.Width, label.Height) = (width, MathF.Ceiling(lines * label.FontSize * 1.25f));
        return label;
    }

    /// <summary>Lets a label show its text as it is, colour marks too: for all that players have written.</summary>
    public static Label AsWritten(this Label label)
    {
        label.ShowsBrackets = true;
        return label;
    }

    /// <summary>Draws an outline of this width around a label's letters.</summary>
    public static Label Outlined(this Label label, Color color, float width)
    {
        (label.Effect, label.EffectColor, label.EffectDistance) = (TextEffect.Outline, color, width);
        return label;
    }

    /// <summary>Lets a label start at its place instead of standing around it.</summary>
    public static Label ToTheRight(this Label label)
    {
        (label.Align, label.Pivot) = (Align.Left, new Vector2(0, 0.5f));
        return label;
    }

    /// <summary>Lets a label end at its place instead of standing around it.</summary>
    public static Label ToTheLeft(this Label label)
    {
        (label.Align, label.Pivot) = (Align.Right, new Vector2(1, 0.5f));
        return label;
    }

    /// <summary>The text of a key, in the player's language.</summary>
    public static string Word(string key) => WordingManager.LoadWord(key);

    /// <summary>The text of a key, with the values in place of {0}, {1} and so on.</summary>
    public static string Word(string key, params ReadOnlySpan<object?> values) => string.Format(Word(key), values);

    /// <summary>Puts a component's object somewhere and gives the component back.</summary>
    public static T At<T>(this T part, float x, float y) where T : Component
    {
        part.Object.At(x, y);
        return part;
    }

    public static T Tinted<T>(this T part, Color color) where T : Widget
    {
        part.Color = color;
        return part;
    }

    /// <summary>Switches a part off until its code shows it.</summary>
    public static SceneObject Hidden(this SceneObject part)
    {
        part.Active = false;
        return part;
    }

    public static T Hidden<T>(this T part) where T : Component
    {
        part.Object.Active = false;
        return part;
    }

    static SceneObject New(string name) => new(name) { Layer = RenderLayer.UI };
}
