using System.Numerics;

namespace Lanelight.Engine.Deforming;

/// <summary>
/// How a figure is put together and how its parameters bend it. Units are those of its drawings, y downwards, 0, 0 in the middle
/// of the canvas; the centre of a part's picture lies at 0, 0 of its deformer. Parts stand from back to front.
/// </summary>
public sealed record DeformRig(Vector2 Canvas, RigParameter[] Parameters, Deformer[] Deformers, Opening[] Openings, RigPart[] Parts)
{
    public byte[] ToBytes() => Packing.Write(writer =>
    {
        writer.Write(Canvas);
        writer.Write(Parameters, parameter => parameter.Write(writer));
        writer.Write(Deformers, deformer => deformer.Write(writer));
        writer.Write(Openings, opening => opening.Write(writer));
        writer.Write(Parts, part => part.Write(writer));
    });

    /// <exception cref="InvalidDataException">The bytes are no rig.</exception>
    public static DeformRig FromBytes(byte[] data) => Packing.Read(data, "rig", reader => new DeformRig(
        reader.ReadVector(), reader.ReadArray(RigParameter.Read), reader.ReadArray(Deformer.Read),
        reader.ReadArray(Opening.Read), reader.ReadArray(RigPart.Read)));
}

/// <summary>A named number that moves the figure. A stepped one chooses between pictures, so it is never blended.</summary>
public sealed record RigParameter(string Name, float Min, float Max, float Rest, bool IsStepped = false)
{
    internal void Write(BinaryWriter writer)
    {
        writer.Write(Name);
        writer.WriteAll(Min, Max, Rest);
        writer.Write(IsStepped);
    }

    internal static RigParameter Read(BinaryReader reader) =>
        new(reader.ReadString(), reader.ReadSingle(), reader.ReadSingle(), reader.ReadSingle(), reader.ReadBoolean());
}

/// <summary>
/// A joint of the figure. Its warps act, in order, on all that hangs on it; then its parent's do. The root's parent is -1.
/// </summary>
public sealed record Deformer(int Parent, Warp[] Warps)
{
    internal void Write(BinaryWriter writer)
    {
        writer.Write(Parent);
        writer.Write(Warps, warp => warp.Write(writer));
    }

    internal static Deformer Read(BinaryReader reader) => new(reader.ReadInt32(), reader.ReadArray(Warp.Read));
}

public enum PartFit : byte
{
    /// <summary>The picture as it is drawn, cut into a grid of triangles.</summary>
    Grid,

    /// <summary>Only that part of the picture which shows through an opening.</summary>
    Inside,

    /// <summary>The picture, drawn along y = 0 and bent onto an opening's upper edge.</summary>
    Top,

    /// <summary>The picture, drawn along y = 0 and bent onto an opening's lower edge.</summary>
    Bottom,
}

/// <summary>One layer of the figure: a picture of a texture slot as a mesh.</summary>
public sealed record RigPart(string Id, int Slot, string Picture, int Deformer)
{
    public PartFit Fit { get; init; }

    /// <summary>Index of the opening that the part is fitted to, if it is.</summary>
    public int Opening { get; init; }

    /// <summary>The largest size of a cell of the part's grid.</summary>
    public Vector2 Cell { get; init; } = new(1000);

    /// <summary>How far a part inside an opening reaches over the opening's edge: an outline, when it lies behind the others.</summary>
    public float Outset { get; init; }

    /// <summary>The factors that, multiplied, give the part's opacity.</summary>
    public Factor[] Shown { get; init; } = [];

    /// <summary>
    /// The part's own warps, which act before those of its deformer. Inside an opening they move the picture, not the edge.
    /// </summary>
    public Warp[] Warps { get; init; } = [];

    internal void Write(BinaryWriter writer)
    {
        writer.Write(Id);
        writer.Write(Slot);
        writer.Write(Picture);
        writer.Write(Deformer);
        writer.Write((byte)Fit);
        writer.Write(Opening);
        writer.WriteAll(Cell.X, Cell.Y, Outset);
        writer.Write(Shown, factor => factor.Write(writer));
        writer.Write(Warps, warp => warp.Write(writer));
    }

    internal static RigPart Read(BinaryReader reader) => new(
        reader.ReadString(), reader.ReadInt32(), reader.ReadString(), reader.ReadInt32())
    {
        Fit = (PartFit)reader.ReadByte(),
        Opening = reader.ReadInt32(),
        Cell = reader.ReadVector(),
        Outset = reader.ReadSingle(),
        Shown = reader.ReadArray(Factor.Read),
        Warps = reader.ReadArray(Warp.Read),
    };
}
