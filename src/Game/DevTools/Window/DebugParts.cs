using System.Numerics;
using Lanelight.Client;

namespace Lanelight.DevTools;

/// <summary>What the developers' windows are made of. Their words stand in the code, since no player reads them.</summary>
static class DebugParts
{
    /// <summary>Not on the title, where calls in a player's name would fail, and tables and bundles may be missing.</summary>
    public static bool HasPlayer => Scene.Name != SceneNames.Title && UserDataManager.Instance.UserInfo is { userId: > 0 };

    /// <summary>A small button, named by its words without their blanks.</summary>
    public static VaskUIButton Key(string text, Action click, float width = 190) =>
        Button(text.Replace(" ", ""), Look.Quiet, text, width, SmallButtonHeight).Calls(click);

    /// <summary>A value between the two buttons that step it, after its caption. The object is called as the caption is.</summary>
    public static SceneObject Stepper(string caption, Label value, Action down, Action up) => Group(caption.Replace(" ", ""),
        Label("Caption", Type.Row, caption).ToTheRight().Within(190).At(-400, 0),
        RoundButton("Down", "thin_minus").Calls(down).At(-180, 0),
        value.At(40, 0),
        RoundButton("Up", "thin_plus").Calls(up).At(260, 0));

    public static Label Value(int lines = 1) => Label("Value", Type.Strong).AsWritten().Within(380, lines);

    /// <summary>A block of white lines that hangs from its upper left corner.</summary>
    public static Label Lines(string name, float width, int lines, float size = 16)
    {
        var label = Label(name, Type.Caption.Sized(size).In(Palette.Paper)).AsWritten().Within(width, lines);
        (label.Align, label.Pivot) = (Align.Left, new Vector2(0, 1));
        return label;
    }

    /// <summary>A small dark button at the upper edge of the view, so far to the right of its middle.</summary>
    public static SceneObject EdgeButton(string text, float x, Action click)
    {
        var plate = Picture("Button", "plate_dark", 64, 36).Object.AddChild(Label("Text", Type.Strong.Sized(15).In(Palette.Paper), text));
        return Group(text, Pressable(plate, click).At(x, -20)).Add(new CameraAnchor { Vertical = CameraAnchor.SideVertical.Top });
    }

    /// <summary>One step through a ring of so many values.</summary>
    public static int Turn(int index, int by, int count) => (index + by + count) % count;
}
