/*
 * Builds a figure's atlas from drawn sheets and refuses parts that its skeleton has no use for.
 * Build reads the skeleton's text first, because both the parts and the joints are checked against
 * it, then packs the parts' pixels into pages and turns the whole into bytes. A part is tied to a
 * slot by its name alone, so names must be unique across the sheets.
 */
using System.Globalization;
using System.Numerics;
using Lanelight.Engine;
using Lanelight.Engine.Formats;
using Lanelight.Studio.Pictures;

namespace Lanelight.Studio.Skeletons;

/// <summary>The parts of some sheets and a figure's joints as one atlas, checked against the skeleton that will show them.</summary>
public sealed class SkeletonAtlasStep(string bundle, string asset, Sheets sheets, float scale) : IStep
{
    const int Gutter = AtlasStep.Gutter;

    /// <summary>The text that declares bones, slots and skins.</summary>
    public required string SkeletonText { get; init; }

    public required IReadOnlyList<string> SheetFiles { get; init; }

    /// <summary>None where all joints are as the skeleton says.</summary>
    public string? JointsText { get; init; }

    public string Bundle => bundle;
    public string Asset => asset;
    public AssetType Type => AssetType.SkeletonAtlas;
    public IReadOnlyList<string> Inputs => JointsText == null ? [SkeletonText, .. SheetFiles] : [SkeletonText, JointsText, .. SheetFiles];
    public string Settings => scale.ToString(CultureInfo.InvariantCulture);
    public IEnumerable<Type> Tools => [typeof(Packer)];

    public byte[] Build()
    {
        var skeleton = SkeletonStep.Read(SkeletonText);
        var parts = SheetFiles.SelectMany(file => sheets.PartsOf(file, scale)).ToList();
        foreach (var part in parts)
        {
            if (!skeleton.Slots.Any(slot => slot.Pictures.Contains(part.Name)))
                throw new BadAssetException(part.File, part.Line, $"no slot of {SkeletonText} shows '{part.Name}'");
            // First finds the earliest part of that name, so the error points to the later one, in
            // the order of SheetFiles.
            if (parts.First(other => other.Name == part.Name) != part)
                throw new BadAssetException(part.File, part.Line, $"there already is a part '{part.Name}'");
        }
        var (joints, skin) = ReadJoints(skeleton);
        return new SkeletonAtlas(Pack(parts), joints, skin).ToBytes();
    }

    (Dictionary<string, Vector2> Joints, string Skin) ReadJoints(SkeletonFile skeleton)
    {
        // Without a skin line the skin stays empty, and a bone without a line gets no entry. Of
        // two lines for the same bone the last counts.
        var (joints, skin) = (new Dictionary<string, Vector2>(), "");
        foreach (var line in JointsText == null ? [] : Line.Read(JointsText))
        {
            if (line.Name == "skin")
                skin = skeleton.Skins.Any(known => known.Name == line.Rest) ? line.Rest : throw line.Wrong("there is no such skin");
            else if (skeleton.Bones.Any(bone => bone.Name == line.Name))
                joints[line.Name] = new Vector2((float)line.Double(1), (float)line.Double(2));
            else
                throw line.Wrong($"{SkeletonText} has no bone '{line.Name}'");
        }
        return (joints, skin);
    }

    /// <summary>The gutters stay clear: no part ends in a hard edge.</summary>
    Atlas Pack(List<SheetPart> parts)
    {
        // The places must come back in the order of these sizes, since Zip below pairs them with
        // the parts by position.
        var packed = Packer.Pack([.. parts.Select(part => (part.Area.Width + 2 * Gutter, part.Area.Height + 2 * Gutter))]);
        var pages = packed.Pages.Select(size => new Picture(size.Width, size.Height, new byte[size.Width * size.Height * 4], scale)
        {
            IsLossy = true,
        }).ToList();
        var sprites = new List<AtlasSprite>();
        foreach (var (part, place) in parts.Zip(packed.Places))
        {
            var (page, left, top, row) = (pages[place.Page], place.X + Gutter, place.Y + Gutter, part.Area.Width * 4);
            // A page is wider than a part, so each row is copied by itself. With left 5, top 3 and
            // a page 256 wide, row 2 starts at byte ((3 + 2) * 256 + 5) * 4 = 5140.
            for (var y = 0; y < part.Area.Height; y++)
                part.Pixels.AsSpan(y * row, row).CopyTo(page.Pixels.AsSpan(((top + y) * page.Width + left) * 4));
            var sprite = new AtlasSprite(part.Name, place.Page, left, top, part.Area.Width, part.Area.Height);
            // Packing loses where the part lay, so its area's corner goes along as the offset.
            sprites.Add(sprite with { OffsetX = part.Area.Left, OffsetY = part.Area.Top });
        }
        return new Atlas(scale, pages, sprites);
    }
}
