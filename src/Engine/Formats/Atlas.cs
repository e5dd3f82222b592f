using System.Text;

namespace Lanelight.Engine.Formats;

/// <summary>
/// A named part of an atlas page, in pixels. The full size is what a widget counts with; the offset says where
/// the part lies in it. Inside, transparent margins have been cut off; outside (a negative offset), a shadow or
/// glow reaches over the widget's edge. The borders belong to the part: they keep their size when it is stretched,
/// and so do the distances from the part's edges to those of the full size.
/// </summary>
public sealed record AtlasSprite(string Name, int Page, int X, int Y, int Width, int Height)
{
    public int BorderLeft { get; init; }
    public int BorderTop { get; init; }
    public int BorderRight { get; init; }
    public int BorderBottom { get; init; }

    public int FullWidth { get; init; } = Width;
    public int FullHeight { get; init; } = Height;
    public int OffsetX { get; init; }
    public int OffsetY { get; init; }
}

/// <summary>Pictures packed on a few pages. Scale says how many pixels one design unit has.</summary>
public sealed record Atlas(float Scale, IReadOnlyList<IPicture> Pages, IReadOnlyList<AtlasSprite> Sprites)
{
    public byte[] ToBytes()
    {
        using var memory = new MemoryStream();
        using (var writer = new BinaryWriter(memory, Encoding.UTF8, leaveOpen: true))
        {
            writer.Write(Scale);
            writer.Write(Sprites.Count);
            foreach (var sprite in Sprites)
                Write(writer, sprite);
            writer.Write(Pages.Count);
            foreach (var page in Pages)
                page.Pack().Write(writer);
        }
        return memory.ToArray();
    }

    /// <summary>Its pages stay packed.</summary>
    public static Atlas FromBytes(byte[] data, int start = 0)
    {
        using var reader = new BinaryReader(new MemoryStream(data) { Position = start });
        var scale = reader.ReadSingle();
        var sprites = new AtlasSprite[reader.ReadInt32()];
        for (var i = 0; i < sprites.Length; i++)
            sprites[i] = ReadSprite(reader);
        var pages = new IPicture[reader.ReadInt32()];
        for (var i = 0; i < pages.Length; i++)
            pages[i] = PackedPicture.Read(reader, data);
        return new Atlas(scale, pages, sprites);
    }

    static void Write(BinaryWriter writer, AtlasSprite sprite)
    {
        writer.Write(sprite.Name);
        ReadOnlySpan<int> numbers =
        [
            sprite.Page, sprite.X, sprite.Y, sprite.Width, sprite.Height,
            sprite.BorderLeft, sprite.BorderTop, sprite.BorderRight, sprite.BorderBottom,
            sprite.FullWidth, sprite.FullHeight, sprite.OffsetX, sprite.OffsetY,
        ];
        foreach (var number in numbers)
            writer.Write((short)number);
    }

    static AtlasSprite ReadSprite(BinaryReader reader)
    {
        var name = reader.ReadString();
        int Next() => reader.ReadInt16();
        return new AtlasSprite(name, Next(), Next(), Next(), Next(), Next())
        {
            BorderLeft = Next(),
            BorderTop = Next(),
            BorderRight = Next(),
            BorderBottom = Next(),
            FullWidth = Next(),
            FullHeight = Next(),
            OffsetX = Next(),
            OffsetY = Next(),
        };
    }
}
