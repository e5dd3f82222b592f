using System.Numerics;

namespace Lanelight.Engine.Deforming;

/// <summary>
/// One figure of textured meshes in layers. Set its parameters, call <see cref="Update"/>, and a <see cref="DeformRenderer"/> shows it.
/// It only refers to the pictures of its texture slots, so several models can share them.
/// </summary>
public sealed class DeformModel
{
    readonly DeformRig rig;
    readonly PosedWarps[] deformers;
    readonly PosedOpening[] openings;
    readonly PartMesh?[] meshes;
    readonly float[] opacities;
    readonly Color[] colors;
    long updatedIn = long.MinValue;

    public DeformModel(DeformRig rig)
    {
        this.rig = rig;
        Parameters = new DeformParameters(rig.Parameters);
        deformers = Array.ConvertAll(rig.Deformers, deformer => new PosedWarps(deformer.Warps));
        openings = Array.ConvertAll(rig.Openings, opening => new PosedOpening(opening));
        PartIds = Array.ConvertAll(rig.Parts, part => part.Id);
        meshes = new PartMesh?[rig.Parts.Length];
        opacities = Array.ConvertAll(rig.Parts, _ => 1f);
        colors = Array.ConvertAll(rig.Parts, _ => Color.White);
    }

    /// <summary>The canvas's width and height, in the units of the figure's drawings.</summary>
    public Vector2 CanvasSize => rig.Canvas;

    public DeformParameters Parameters { get; }

    /// <summary>The ids of the figure's parts, from back to front.</summary>
    public IReadOnlyList<string> PartIds { get; }

    /// <summary>Transforms the canvas (0, 0 in its middle, y downwards) to the units of the renderer's object.</summary>
    public Matrix3x2 Matrix { get; set; } = Matrix3x2.CreateScale(1, -1);

    /// <summary>The box that the figure covered at the last update, in the units of the renderer's object.</summary>
    public Box Bounds
    {
        get
        {
            Box? all = null;
            foreach (var mesh in meshes)
                if (mesh is { Shown: > 0 })
                    all = all?.Joined(mesh.Bounds) ?? mesh.Bounds;
            return all ?? default;
        }
    }

    /// <summary>Gives the parts of a texture slot their pictures; none releases them.</summary>
    public void SetTexture(int slot, SpriteAtlas? pictures)
    {
        for (var i = 0; i < meshes.Length; i++)
        {
            var part = rig.Parts[i];
            if (part.Slot == slot)
                meshes[i] = pictures?[part.Picture] is { } image ? new PartMesh(part, image, OpeningOf(part)) : null;
        }
    }

    public void SetTextureColor(int slot, float r, float g, float b)
    {
        for (var i = 0; i < colors.Length; i++)
            if (rig.Parts[i].Slot == slot)
                colors[i] = new Color(r, g, b);
    }

    /// <summary>Sets the opacity of the part with this id. An id that no part has is ignored.</summary>
    public void SetPartOpacity(string id, float opacity)
    {
        for (var i = 0; i < opacities.Length; i++)
            if (rig.Parts[i].Id == id)
                opacities[i] = Math.Clamp(opacity, 0, 1);
    }

    /// <summary>Bends the meshes as the parameters say. Allocates nothing.</summary>
    public void Update()
    {
        var values = Parameters.Values;
        foreach (var deformer in deformers)
            deformer.Pose(values);
        foreach (var opening in openings)
            opening.Pose(values);
        var (place, jumps) = (Matrix, updatedIn < Time.Frame - 1);
        foreach (var mesh in meshes)
            mesh?.Deform(values, rig.Deformers, deformers, place, jumps);
        updatedIn = Time.Frame;
    }

    /// <summary>The opacity of its most opaque part.</summary>
    internal float Opacity => opacities.Length == 0 ? 0 : opacities.Max();

    /// <summary>Draws the parts with their opacities multiplied by <paramref name="alpha"/>.</summary>
    internal void Draw(Canvas canvas, float alpha)
    {
        var pixelsPerUnit = MathF.Sqrt(MathF.Abs((Matrix * canvas.Transform).GetDeterminant()));
        for (var i = 0; i < meshes.Length; i++)
            if (meshes[i] is { Shown: > 0 } mesh && opacities[i] > 0)
                mesh.Draw(canvas, colors[i], opacities[i] * alpha, pixelsPerUnit);
    }

    PosedOpening? OpeningOf(RigPart part) => part.Fit == PartFit.Grid ? null : openings[part.Opening];
}

/// <summary>
/// The values of one model's parameters, each kept within its range. A name that the rig lacks reads 0 and can't be written.
/// </summary>
public sealed class DeformParameters
{
    readonly RigParameter[] kinds;
    readonly Dictionary<string, int> indices = [];
    readonly float[] values;
    readonly float[] saved;

    internal DeformParameters(RigParameter[] kinds)
    {
        this.kinds = kinds;
        for (var i = 0; i < kinds.Length; i++)
            indices[kinds[i].Name] = i;
        values = Array.ConvertAll(kinds, kind => kind.Rest);
        saved = [.. values];
    }

    public float this[string name] => IndexOf(name) is >= 0 and var index ? values[index] : 0;

    /// <summary>Moves the named parameter this share of the way to the value.</summary>
    public void Set(string name, float value, float weight = 1)
    {
        if (IndexOf(name) is >= 0 and var index)
            Set(index, value, weight);
    }

    public void Save() => values.CopyTo(saved, 0);

    public void Restore() => saved.CopyTo(values, 0);

    internal ReadOnlySpan<RigParameter> Kinds => kinds;

    internal ReadOnlySpan<float> Values => values;

    internal ReadOnlySpan<float> Saved => saved;

    internal int IndexOf(string name) => indices.GetValueOrDefault(name, -1);

    internal void Set(int index, float value, float weight)
    {
        var kind = kinds[index];
        values[index] = Math.Clamp(Between.At(values[index], value, kind.IsStepped ? MathF.Round(weight) : weight), kind.Min, kind.Max);
    }
}
