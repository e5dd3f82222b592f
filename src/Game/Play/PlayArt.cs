using System.Collections;
using Lanelight.Content;

namespace Lanelight.Play;

/// <summary>The play's pictures, by the names under which the build files them.</summary>
static class PlayArt
{
    static readonly PictureBook Book = new(ContentFolder.FileOf("builtin/play"));

    /// <summary>May be called beside the main thread.</summary>
    public static SpriteAtlas Atlas(string name) => Book.Atlas(name);

    /// <summary>Reads the atlases of a play with these notes and of its result, beside the main thread.</summary>
    public static void ReadAhead(int skin) => Book.ReadAhead("Atlas/Play/", NoteTemplates.SkinPath(skin));

    /// <summary>A picture of its own, in its natural size.</summary>
    public static SpriteImage Picture(string name) => Book.Picture(name);

    /// <summary>Sends all that was asked for to the graphics card, so that no first drawing costs anything.</summary>
    public static IEnumerator MakeReady() => Texture.ReadyInPortions(TextureMemory.Loaded.Where(static texture => !texture.IsSent));

    /// <summary>Keeps all textures loaded as long as the play lasts, and unloads them when it is destroyed.</summary>
    public sealed class Keeper : Component
    {
        protected override void OnWake() => TextureMemory.KeepsAll = true;

        protected override void OnDestroy()
        {
            TextureMemory.KeepsAll = false;
            TextureMemory.UnloadOlder();
        }
    }
}
