using Lanelight.Engine.Formats;

namespace Lanelight.Engine;

/// <summary>A picture as sprites show it: a part of a texture with its size in design units and its stretchable middle.</summary>
public sealed class SpriteImage
{
    public required string Name { get; init; }

    public required Texture Texture { get; init; }

    /// <summary>
    /// The part of the texture that holds the picture's pixels; <see cref="Content"/> says where they lie in the full picture.
    /// </summary>
    public required Region Region { get; init; }

    public required float Width { get; init; }

    public required float Height { get; init; }

    /// <summary>The pixels' place in the picture, in units from its bottom left.</summary>
    public required Box Content { get; init; }

    /// <summary>The edges that keep their size when the picture is stretched.</summary>
    public (float Left, float Top, float Right, float Bottom) Border { get; init; }

    public bool HasBorder => Border != default;

    public static SpriteImage Of(Texture texture, float scale = 1) => new()
    {
        Name = "",
        Texture = texture,
        Region = Region.Whole,
        Width = texture.Width / scale,
        Height = texture.Height / scale,
        Content = new Box(0, 0, texture.Width / scale, texture.Height / scale),
    };

    /// <summary>A sprite image of a whole picture, in its natural size.</summary>
    public static SpriteImage Of(Picture picture) => Of(new Texture(picture), picture.Scale);

    public static SpriteImage Missing { get; } = Of(Texture.Missing);
}

/// <summary>Pictures that are loaded together and found by name.</summary>
public sealed class SpriteAtlas : IDisposable
{
    readonly Dictionary<string, SpriteImage> images;
    readonly Texture[] pages;

    /// <param name="onDemand">Each page is unpacked when it is first needed, instead of all of them now.</param>
    public SpriteAtlas(string name, Atlas atlas, bool onDemand = false)
    {
        Name = name;
        pages = onDemand ? [.. atlas.Pages.Select(page => new Texture(page) { Name = name })] : Texture.Unpacked(atlas, name);
        images = atlas.Sprites.ToDictionary(sprite => sprite.Name, sprite => Image(sprite, atlas.Scale));
    }

    SpriteAtlas(string name) => (Name, images, pages, IsMissing) = (name, [], [], true);

    public static SpriteAtlas Missing(string name) => new(name);

    public string Name { get; }

    /// <summary>
    /// Whether this stands in for an atlas that can't be loaded: all of its pictures show as missing, without further reports.
    /// </summary>
    public bool IsMissing { get; }

    public IReadOnlyList<Texture> Pages => pages;

    public IReadOnlyCollection<SpriteImage> Images => images.Values;

    /// <summary>The named picture, if it has one. Who asks for it will show it, so its page is prepared.</summary>
    public SpriteImage? Find(string name)
    {
        var image = images.GetValueOrDefault(name);
        image?.Texture.Prepare();
        return image;
    }

    /// <summary>The named picture. One that is missing is reported and shows as such; no name at all shows nothing.</summary>
    public SpriteImage? this[string name]
    {
        get
        {
            if (name.Length == 0)
                return null;
            if (Find(name) is { } image)
                return image;
            if (!IsMissing)
                Log.Error($"The atlas '{Name}' has no picture '{name}'");
            return images[name] = SpriteImage.Missing;
        }
    }

    /// <summary>As <see cref="Texture.Prepare"/>, for all pages.</summary>
    public void Prepare()
    {
        foreach (var page in pages)
            page.Prepare();
    }

    public void Ready()
    {
        foreach (var page in pages)
            page.Ready();
    }

    /// <summary>As <see cref="Texture.ReadyInParts"/>, page after page.</summary>
    public bool ReadyInParts(int bytes) => pages.All(page => page.ReadyInParts(bytes));

    public void Dispose()
    {
        foreach (var page in pages)
            page.Dispose();
    }

    SpriteImage Image(AtlasSprite sprite, float scale)
    {
        var page = pages[sprite.Page];
        float left = sprite.X, top = sprite.Y;
        return new SpriteImage
        {
            Name = sprite.Name,
            Texture = page,
            Region = new Region(left / page.Width, top / page.Height,
                (left + sprite.Width) / page.Width, (top + sprite.Height) / page.Height),
            Width = sprite.FullWidth / scale,
            Height = sprite.FullHeight / scale,
            Content = new Box(sprite.OffsetX / scale, (sprite.FullHeight - sprite.OffsetY - sprite.Height) / scale,
                sprite.Width / scale, sprite.Height / scale),
            Border = (sprite.BorderLeft / scale, sprite.BorderTop / scale,
                sprite.BorderRight / scale, sprite.BorderBottom / scale),
        };
    }
}
