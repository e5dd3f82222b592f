using System.Collections;
using System.Collections.Concurrent;
using Lanelight.Content;

namespace Lanelight.Play;

/// <summary>The play's pictures, by the names under which the build files them.</summary>
static class PlayArt
{
    static readonly PictureBook Book = new(ContentFolder.FileOf("builtin/play"));

    /// <summary>The atlases that were asked for since the play began.</summary>
    static readonly ConcurrentDictionary<string, SpriteAtlas> Wanted = [];

    /// <summary>May be called beside the main thread.</summary>
    public static SpriteAtlas Atlas(string name) => Wanted.GetOrAdd(name, static name => Book.Atlas(name));

    /// <summary>A picture of its own, in its natural size.</summary>
    public static SpriteImage Picture(string name) => Book.Picture(name);

    /// <summary>Comes first when a play is built. The component keeps all textures loaded, and unloads them when it is destroyed.</summary>
    public static Component Begin()
    {
        Wanted.Clear();
        return new Keeper();
    }

    /// <summary>Sends all that the play has asked for to the graphics card.</summary>
    public static IEnumerator MakeReady() =>
        Texture.ReadyInPortions(TextureMemory.Loaded.Union(Wanted.Values.SelectMany(static atlas => atlas.Pages)));

    sealed class Keeper : Component
    {
        protected override void OnWake() => TextureMemory.KeepsAll = true;

        protected override void OnDestroy()
        {
            TextureMemory.KeepsAll = false;
            TextureMemory.UnloadOlder();
        }
    }
}
