using System.Numerics;
using Lanelight.Client;

namespace Lanelight.Story;

public sealed partial class TalkWindow
{
    const float FrameHeight = 154, NameInset = 44;

    /// <summary>The frame, which is scaled to open and to close.</summary>
    public required SceneObject WindowObject { get; init; }

    public required Sprite frameSprite { get; init; }

    public required Sprite nameFrameSprite { get; init; }

    public required Label nameLabel { get; init; }

    public required Label wordsLabel { get; init; }

    public required Sprite autoSprite { get; init; }

    /// <summary>Names the mode, beside its sign.</summary>
    public required Label autoLabel { get; init; }

    public required SceneObject endIconObj { get; init; }

    public required BoxCollider clickCollider { get; init; }

    /// <summary>In a taller window it grows with the figures, up to this width.</summary>
    public float maxWindowWidth { get; init; } = 1226;

    /// <summary>Shows the end icon in automatic mode too.</summary>
    public bool isAutoTextModeEndSign { get; init; }

    /// <summary>Shows the member's ready-made name plate instead of a written name.</summary>
    public bool usesNamePlate { get; init; }

    /// <summary>Whether Enter and Space count as taps on it. In a menu they are for the buttons beside the member.</summary>
    public required bool isTurnedByKeys { get; init; }

    /// <summary>Across the screen's lower edge, with two large lines; a tap anywhere goes on.</summary>
    public static TalkWindow StoryTemplate() =>
        Template(1226, Type.Body.Sized(26), margin: 62, textTop: 35, tapArea: new(3000, 2000), isTurnedByKeys: true);

    /// <summary>Below one figure of a menu, with three lines.</summary>
    public static TalkWindow MenuTemplate() =>
        Template(520, Type.Body, margin: 40, textTop: 43, tapArea: new(520, FrameHeight), isTurnedByKeys: false);

    static TalkWindow Template(float width, Type type, float margin, float textTop, Vector2 tapArea, bool isTurnedByKeys)
    {
        var (left, right) = (-width / 2, width / 2);
        var frame = Picture("Frame", "text_window_tbx", width, FrameHeight);
        var name = Label("Name", Type.Heading.In(Palette.Paper)).AsWritten().ToTheRight().At(NameInset, 0);
        var plate = Picture("NamePlate", "name_plate_tbx", 200, 54).At(left + margin - 22, FrameHeight / 2 + 3);
        plate.Pivot = new(0, 0.5f);
        plate.Object.AddChild(name);

        var words = Label("Words", type).AsWritten().ToTheRight().At(left + margin, textTop);
        (words.Pivot, words.Overflow, words.Width) = (new(0, 1), Overflow.ResizeHeight, width - 2 * margin - 30);
        words.LineSpacing = type.Size * 0.2f;

        var auto = Picture("Auto", "thin_skip", 26, 26).At(right - 56, 56).Tinted(Palette.Pink);
        var mode = Label("Mode", Type.Strong.Sized(16).In(Palette.Pink)).ToTheLeft().At(-20, 0);
        auto.Object.AddChild(mode);
        var lanes = EndIcon().At(right - 62, -52);
        var tap = Fill("ClickArea", Color.Clear, tapArea.X, tapArea.Y).Object.Put(new BoxCollider());
        var inner = Group("Window", frame, plate, words, auto, lanes);

        var window = new TalkWindow
        {
            WindowObject = inner,
            frameSprite = frame,
            nameFrameSprite = plate,
            nameLabel = name,
            wordsLabel = words,
            autoSprite = auto,
            autoLabel = mode,
            endIconObj = lanes,
            clickCollider = tap,
            maxWindowWidth = width,
            isTurnedByKeys = isTurnedByKeys,
        };
        tap.Object.Put(new VaskUIButton { EnableDoubleTap = true }).Calls(window.OnClick);
        return Group("TalkWindow", inner, tap).Add(new Panel())
            .Add(new CameraAnchor { Horizonal = CameraAnchor.SideHorizonal.None, Vertical = CameraAnchor.SideVertical.Bottom })
            .Put(window);
    }

    /// <summary>Three bars that hop in turn while the reader may go on.</summary>
    public static SceneObject EndIcon() => Group("EndIcon", Lane(0, Palette.Pink), Lane(1, Palette.Coral), Lane(2, Palette.Sun));

    static SceneObject Lane(int index, Color color)
    {
        var bar = Picture($"Lane{index}", "pill", 8, 18).At(index * 13, 0);
        (bar.Color, bar.Pivot) = (color, new(0.5f, 0));
        return bar.Object.Add(new ScaleTweener
        {
            From = new(1, 0.5f),
            Duration = 0.45f,
            Delay = index * 0.12f,
            Curve = Ease.QuadOut,
            Loop = LoopMode.PingPong,
        });
    }

    /// <summary>Frame and plate take the colours of the speaker's band; who has none gets Nightvane's violet.</summary>
    void ShowSpeaker(uint? bandId, string name)
    {
        var band = UserGameDataUtility.PictureNameOf(bandId ?? 0) ?? "nightvane";
        frameSprite.Image = Art.Image($"text_window_{band}");
        if (usesNamePlate)
        {
            nameFrameSprite.Image = Art.Image($"name_{characterId:D2}");
            nameFrameSprite.AtNaturalSize();
            return;
        }
        (nameFrameSprite.Image, nameLabel.Text) = (Art.Image($"name_plate_{band}"), name);
        nameFrameSprite.Width = nameLabel.PrintedSize.X + 2 * NameInset;
    }

    /// <summary>Turns each blank at which the label would wrap into a line break, so the length stays the same.</summary>
    string BreakLines(string words)
    {
        var (shown, letters) = (wordsLabel.Text, words.ToCharArray());
        float HeightUpTo(int end)
        {
            wordsLabel.SetText(letters.AsSpan(0, end));
            return wordsLabel.PrintedSize.Y;
        }

        for (var blank = 1; blank < letters.Length; blank++)
        {
            if (letters[blank] != ' ')
                continue;
            var end = words.IndexOfAny([' ', '\n'], blank + 1);
            if (HeightUpTo(blank) < HeightUpTo(end < 0 ? letters.Length : end))
                letters[blank] = '\n';
        }
        wordsLabel.Text = shown;
        return new(letters);
    }
}
