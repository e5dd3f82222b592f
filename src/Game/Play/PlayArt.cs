using Lanelight.Content;

namespace Lanelight.Play;

/// <summary>The play's pictures, by the names under which the build files them. They stay in memory once used.</summary>
static class PlayArt
{
    static readonly PictureBook Book = new(ContentFolder.FileOf("builtin/play"));

    /// <summary>May be called beside the main thread.</summary>
    public static SpriteAtlas Atlas(string name) => Book.Atlas(name);

    /// <summary>A picture of its own, in its natural size.</summary>
    public static SpriteImage Picture(string name) => Book.Picture(name);

    /// <summary>Sends all that was loaded to the graphics card, one picture in a frame.</summary>
    public static System.Collections.IEnumerator MakeReady() => Book.MakeReady();
}
