namespace Lanelight.Frame;

partial class Templates
{
    /// <summary>The whole template of a thumbnail: its picture as a button, a mark while it loads, and the parts over both.</summary>
    public static SceneObject Thumbnail(ThumbnailBase kind, params SceneObject[] parts) =>
        Thumbnail(kind, ThumbnailBase.Side, ThumbnailBase.Side, parts);

    public static SceneObject Thumbnail(ThumbnailBase kind, float width, float height, params SceneObject[] parts)
    {
        var picture = New(kind.GetType().Name).Put(new Image { Width = width, Height = height });
        var loading = Group("Loading", Picture("Tray", "tray", width - 6, height - 6), LoadingLanes("Lanes", 0.6f)).Hidden();
        var pressed = Picture("Pressed", "glow", width, height).Tinted(Palette.Paper.WithAlpha(0.6f)).Hidden();
        return picture.Object.AddChildren([loading, pressed, .. parts])
            .Add(new BoxCollider()).Add(new VaskUIButton { EnableWidget = pressed, ClickSE = ClickSEType.Decide1 }).Add(kind);
    }

    /// <summary>The mark on a thumbnail's upper left corner; hidden until something is new.</summary>
    public static SceneObject NewMark() => Group("New",
        Picture("Plate", "leaning_small", 66, 28).Tinted(Palette.Pink),
        Label("Text", Type.Strong.Sized(16).In(Palette.Paper), Word("word_new")).Within(50)).At(-58, 76).Hidden();
}
