namespace Lanelight.Frame;

/// <summary>A count on the corner of a button; it shows only when there is something to count.</summary>
public sealed class VaskUIBadge : Component
{
    public required Label Label { get; init; }

    public void SetText(string text)
    {
        Label.Text = text;
        Object.Active = text is not ("" or "0");
    }
}

partial class Templates
{
    /// <summary>Hidden until it has a text: a number, or "!".</summary>
    public static VaskUIBadge Badge(string name)
    {
        var label = Label("Count", Type.Strong.Sized(16).In(Palette.Paper)).Within(24);
        var badge = Picture(name, "badge");
        badge.Object.AddChild(label).Active = false;
        return badge.Object.Put(new VaskUIBadge { Label = label });
    }
}
