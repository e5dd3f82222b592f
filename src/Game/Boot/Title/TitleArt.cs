using Lanelight.Content;

namespace Lanelight.Boot;

/// <summary>The pictures of the title. They are read while the window opens, since they are the first that are seen.</summary>
static class TitleArt
{
    static readonly PictureBook Book = new(ContentFolder.FileOf("builtin/title"));

    public static Texture Ground => Book.Picture("Images/Title/background").Texture;

    /// <summary>The logo and all that lies on the road.</summary>
    public static SpriteAtlas Parts => Book.Atlas("Atlas/Title/TitleAtlas");

    public static void Load()
    {
        Background.Run(static () => Ground);
        Background.Run(static () => Parts);
    }

    /// <summary>A member of this band in small: "anim001" stands, 002 blinks, 003 jumps, 004 and 005 wave.</summary>
    public static Task<SpriteAtlas> LoadFigure(string band) => Background.Run(() => Book.Atlas("Atlas/Title/" + band));
}
