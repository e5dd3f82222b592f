using Lanelight.Content;
using Lanelight.Engine.Formats;

namespace Lanelight.Boot;

/// <summary>The pictures of the title. They are read while the window opens, since they are the first that are seen.</summary>
static class TitleArt
{
    static readonly PictureBook Book = new(ContentFolder.FileOf("builtin/title"));

    public static Texture Ground => Book.Picture("Images/Title/background").Texture;

    /// <summary>The logo and all that lies on the road.</summary>
    public static SpriteAtlas Parts => Book.Atlas("Atlas/Title/TitleAtlas");

    public static IPicture? Icon => Book.Pixels("Images/Title/icon");

    public static void Load()
    {
        Background.Run(static () => Ground);
        Background.Run(static () => Parts.Prepare());
    }

    /// <summary>Also reads the skeleton, so that making the figure costs the main thread nothing.</summary>
    public static Task<SkeletonAtlas?> LoadSinger(int member) => Background.Run(() =>
    {
        SDFigure.Prepare();
        return SDFigure.ReadBuiltIn<SkeletonAtlas>($"singer{member}");
    });
}
