namespace Lanelight.Frame;

/// <summary>A count on the corner of a button; it shows only when there is something to count, and hops now and then.</summary>
public sealed class VaskUIBadge : Component
{
    const float HopHeight = 6, HopTime = 0.3f, Period = 3;

    float time, height;

    public required Label Label { get; init; }

    public void SetText(string text)
    {
        Label.Text = text;
        Object.Active = text is not ("" or "0");
    }

    protected override void OnUpdate()
    {
        time = (time + Time.Delta) % Period;
        var share = MathF.Max(0, time - (Period - HopTime)) / HopTime;
        var wanted = 4 * HopHeight * share * (1 - share);
        if (wanted != height)
            (Object.Y, height) = (Object.Y + wanted - height, wanted);
    }
}

partial class Templates
{
    /// <summary>Makes a badge that is hidden until it has a text: a number, or "!".</summary>
    public static VaskUIBadge Badge(string name)
    {
        var label = Label("Count", Type.Strong.Sized(16).In(Palette.Paper)).Within(24);
        var badge = Picture(name, "badge");
        badge.Object.AddChild(label).Active = false;
        return badge.Object.Put(new VaskUIBadge { Label = label });
    }
}
