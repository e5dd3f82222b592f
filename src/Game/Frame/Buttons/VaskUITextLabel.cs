namespace Lanelight.Frame;

/// <summary>A line of a text that code writes, in the usual style.</summary>
public sealed class VaskUITextLabel : Component
{
    public required Label Label { get; init; }

    public void InitStandard() =>
        (Label.FontSize, Label.Color, Label.MaxLines, Label.Depth) = (24, ColorUtility.GetVaskBlack(), 1, 1);

    public void Init(string text, int width, int height) => (Label.Text, Label.Width, Label.Height) = (text, width, height);

    public int GetHeight() => (int)Label.Height;
}
