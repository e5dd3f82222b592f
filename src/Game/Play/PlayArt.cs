using System.Collections.Concurrent;
using Lanelight.Content;
using Lanelight.Engine.Formats;

namespace Lanelight.Play;

/// <summary>The play's pictures, by the names under which the build files them. They stay in memory once used.</summary>
static class PlayArt
{
    static readonly Lazy<Bundle> Bundle = new(static () => new Bundle(ContentFolder.FileOf("builtin/play")));
    static readonly ConcurrentDictionary<string, Lazy<SpriteAtlas>> Atlases = [];
    static readonly ConcurrentDictionary<string, Lazy<SpriteImage>> Pictures = [];

    /// <summary>May be called beside the main thread.</summary>
    public static SpriteAtlas Atlas(string name) => Atlases.GetOrAdd(name, static name =>
        new(() => new SpriteAtlas(name, Engine.Formats.Atlas.FromBytes(Bundle.Value.Read(name))))).Value;

    /// <summary>A picture of its own, in its natural size.</summary>
    public static SpriteImage Picture(string name) => Pictures.GetOrAdd(name, static name =>
        new(() =>
        {
            var picture = Engine.Formats.Picture.FromBytes(Bundle.Value.Read(name));
            return SpriteImage.Of(new Texture(picture), picture.Scale);
        })).Value;
}
