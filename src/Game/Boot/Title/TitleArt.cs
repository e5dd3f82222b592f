using Lanelight.Content;
using Lanelight.Engine.Formats;

namespace Lanelight.Boot;

/// <summary>The pictures of the title. They are read while the window opens, since they are the first that are seen.</summary>
static class TitleArt
{
    static readonly Lazy<Bundle> Source = new(static () => new Bundle(ContentFolder.FileOf("builtin/title")));
    static Task<Texture>? ground;
    static Task<SpriteAtlas>? parts;

    public static Texture Ground => ReadGround().Result;

    /// <summary>The logo and all that lies on the road.</summary>
    public static SpriteAtlas Parts => ReadParts().Result;

    public static void Load()
    {
        ReadGround();
        ReadParts();
    }

    /// <summary>A member of this band in small: "anim001" stands, 002 blinks, 003 jumps, 004 and 005 wave.</summary>
    public static Task<SpriteAtlas> LoadFigure(string band) => Background.Run(() => Read(band));

    static Task<Texture> ReadGround() => ground ??= Background.Run(
        () => new Texture(Engine.Formats.Picture.FromBytes(Source.Value.Read("Images/Title/background"))));

    static Task<SpriteAtlas> ReadParts() => parts ??= Background.Run(() => Read("TitleAtlas"));

    static SpriteAtlas Read(string atlas) => new(atlas, Atlas.FromBytes(Source.Value.Read("Atlas/Title/" + atlas)));
}
