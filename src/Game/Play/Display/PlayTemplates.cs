using System.Numerics;
using Lanelight.Client;

namespace Lanelight.Play;

/// <summary>Parts of the play's display, placed as they were drawn: in units from the top left of 1334 by 750.</summary>
static class PlayTemplates
{
    public static SpriteAtlas Atlas => PlayArt.Atlas("Atlas/Play/PlayAtlas");

    /// <summary>A picture in its own size, its middle at this place.</summary>
    public static Sprite Shown(string name, string image, float x, float y) =>
        Sprite(name, image).AtNaturalSize().Placed(x, y);

    /// <summary>A picture stretched to a box that is given by its upper left corner.</summary>
    public static Sprite Stretched(string name, string image, float left, float top, float width, float height)
    {
        var sprite = Sprite(name, image).Placed(left, top + height / 2);
        (sprite.Width, sprite.Height, sprite.Pivot) = (width, height, new Vector2(0, 0.5f));
        return sprite;
    }

    public static Image Whole(string name, string picture, float width, float height) => new SceneObject(name).Put(new Image
    {
        Texture = PlayArt.Picture(picture).Texture,
        Width = width,
        Height = height,
    });

    /// <summary>The song's cover; it may take some frames to appear.</summary>
    public static Image Jacket(float size)
    {
        var jacket = new SceneObject("Jacket").Put(new Image { Width = size, Height = size });
        var bundle = MasterMusicUtil.GetJacketAssetBundleName(RhythmGameStartData.Instance.MusicId);
        jacket.Object.Put(new Content.UITextureLoader { AdjustTextureSize = false }).Load(bundle, MasterMusicUtil.JACKET_IMAGE_NAME);
        return jacket;
    }

    public static Label Text(string name, string text, float size, Font font, Color color, float x, float y) =>
        Label(name, new Type(size, font, color), text).Placed(x, y);

    public static T Placed<T>(this T part, float x, float y) where T : Component => part.At(x - Display.ManualWidth / 2, 375 - y);

    public static SpriteImage? Image(string name) => Atlas[name];

    static Sprite Sprite(string name, string image) => new SceneObject(name).Put(new Sprite { Atlas = Atlas, ImageName = image });
}
