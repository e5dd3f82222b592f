using System.Numerics;
using Lanelight.Engine.Formats;

namespace Lanelight.Engine;

/// <summary>
/// What makes a skeleton somebody: the pictures of the slots, and where this figure's joints are. Its textures are on the
/// graphics card until the last skeleton that shows them goes, so that releasing one figure never takes them from another.
/// </summary>
/// <param name="pictures">A sprite's offset counts from the figure's origin to its top left corner, downwards.</param>
/// <param name="skin">The skin in which the figure does what it does best, such as "guitar"; may be empty.</param>
public sealed class SkeletonAtlas(Atlas pictures, IReadOnlyDictionary<string, Vector2> joints, string skin) : IDisposable
{
    /// <summary>In a small window, most places show figures at two fifths of their pictures' size at most.</summary>
    readonly Texture[] pages = Texture.Unpacked(pictures, "small figure", Texture.UnpackedSmall);
    int users;

    /// <summary>Bones that lie elsewhere than the skeleton says; their children move with them.</summary>
    public IReadOnlyDictionary<string, Vector2> Joints => joints;

    public string Skin => skin;

    public IReadOnlyList<Texture> Pages => pages;

    public bool HoldsTextures => pages.Any(page => page.IsLoaded);

    public static SkeletonAtlas FromBytes(byte[] data)
    {
        using var reader = new BinaryReader(new MemoryStream(data));
        var (skin, joints) = (reader.ReadString(), new Dictionary<string, Vector2>());
        for (var count = reader.ReadInt32(); count > 0; count--)
            joints[reader.ReadString()] = new Vector2(reader.ReadSingle(), reader.ReadSingle());
        return new SkeletonAtlas(Atlas.FromBytes(data, (int)reader.BaseStream.Position), joints, skin);
    }

    public byte[] ToBytes()
    {
        using var memory = new MemoryStream();
        using var writer = new BinaryWriter(memory);
        writer.Write(skin);
        writer.Write(joints.Count);
        foreach (var (name, place) in joints)
        {
            writer.Write(name);
            writer.Write(place.X);
            writer.Write(place.Y);
        }
        writer.Write(pictures.ToBytes());
        return memory.ToArray();
    }

    /// <summary>As <see cref="Texture.ReadyInParts"/>, page after page, before a step builds and shows a figure.</summary>
    public bool ReadyInParts(int bytes) => pages.All(page => page.ReadyInParts(bytes));

    /// <summary>Frees the textures, unless a skeleton still shows them: then they go with the last one.</summary>
    public void Dispose()
    {
        if (users > 0)
            return;
        foreach (var page in pages)
            page.UnloadWithCopies();
    }

    internal void Retain()
    {
        users++;
        foreach (var page in pages)
            page.HasSteadySize = true;
    }

    internal void Release()
    {
        users--;
        Dispose();
    }

    internal Attachment? Find(string name)
    {
        if (pictures.Sprites.FirstOrDefault(sprite => sprite.Name == name) is not { } found)
            return null;
        var (page, scale) = (pictures.Pages[found.Page], pictures.Scale);
        float left = found.X, top = found.Y;
        return new Attachment(this, found.Page,
            new Region(left / page.Width, top / page.Height, (left + found.Width) / page.Width, (top + found.Height) / page.Height),
            new Box(found.OffsetX / scale, -(found.OffsetY + found.Height) / scale, found.Width / scale, found.Height / scale));
    }
}

/// <summary>A picture that a slot can show, and the box that it fills in the figure as drawn.</summary>
sealed record Attachment(SkeletonAtlas Atlas, int Page, Region Region, Box Box);
