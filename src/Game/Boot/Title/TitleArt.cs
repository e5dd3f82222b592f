using Lanelight.Content;
using Lanelight.Engine.Formats;

namespace Lanelight.Boot;

/// <summary>The pictures of the title. They are read while the window opens, since they are the first that are seen.</summary>
static class TitleArt
{
    static Task<(Texture Background, Dictionary<string, SpriteAtlas> Atlases)>? loading;

    public static Texture Ground => Loaded.Background;

    /// <summary>The logo and all that lies on the road.</summary>
    public static SpriteAtlas Parts => Loaded.Atlases["Atlas/Title/TitleAtlas"];

    public static void Load() => loading ??= Background.Run(Read);

    /// <summary>A member of this band in small: "anim001" stands, 002 blinks, 003 jumps, 004 and 005 wave.</summary>
    public static SpriteAtlas FigureOf(string band) => Loaded.Atlases[$"Atlas/Title/{band}"];

    static (Texture Background, Dictionary<string, SpriteAtlas> Atlases) Loaded
    {
        get
        {
            Load();
            return loading!.Result;
        }
    }

    static (Texture, Dictionary<string, SpriteAtlas>) Read()
    {
        using var bundle = new Bundle(ContentFolder.FileOf("builtin/title"));
        var ground = Background.Run(() => new Texture(Engine.Formats.Picture.FromBytes(bundle.Read("Images/Title/background"))));
        var atlases = bundle.Entries.Where(entry => entry.Type == AssetType.Atlas).AsParallel()
            .ToDictionary(entry => entry.Name, entry => new SpriteAtlas(entry.Name, Atlas.FromBytes(bundle.Read(entry))));
        return (ground.Result, atlases);
    }
}
