/*
 * Draws a figure slot by slot from the joints and the pose that the rest of the class works out.
 * For each visible slot a grid is laid over its picture, its points are bent along a limb, swung
 * with a spring or left rigid, and the bone's matrix places them. Joints are blended between the
 * last two steps, while pictures and opacity are taken from the pose as it stands. The first
 * visible drawing retains the atlases, and ReleaseTextures gives them back.
 */
using System.Numerics;

namespace Lanelight.Engine;

/// <summary>Each slot is a small grid of triangles: one cell on a bone, rows along a limb, rows and columns where it swings.</summary>
partial class Skeleton
{
    const int LimbRows = 14, SwingRows = 7, SwingColumns = 6;

    /// <summary>How much wider hair and cloth spread as they are lifted.</summary>
    const float Flare = 0.006f;

    /// <summary>
    /// One buffer for all figures, so slots must be drawn one after another. It has the 56 points
    /// of the swinging grid; the bending one needs 30 and must not outgrow it.
    /// </summary>
    static readonly Vertex[] Points = new Vertex[(SwingRows + 1) * (SwingColumns + 1)];
    static readonly Grid Rigid = new(1, 1), Bending = new(1, LimbRows), Swinging = new(SwingColumns, SwingRows);

    /// <summary>
    /// Keeps Retain and Release in pairs, however often a figure is drawn or released.
    /// </summary>
    bool holdsAtlases;

    /// <summary>Draws in units of the skeleton's size, between the last two steps.</summary>
    public void Draw(Canvas canvas, float alpha)
    {
        if (Color.A * alpha <= 0)
            return;
        HoldAtlases();
        var before = canvas.Transform;
        canvas.Transform = Placement * before;
        // The length of the matrix's second row, which a flip leaves positive.
        var pixelsPerUnit = new Vector2(canvas.Transform.M21, canvas.Transform.M22).Length();
        var slots = Data.File.Slots;
        var hidden = IsSeenFromBehind ? SlotSide.Front : SlotSide.Back;
        for (var i = 0; i < slots.Length; i++)
        {
            if (slots[i].Side == hidden || Data.Attachments[i][PictureOf(i)] is not { } picture)
                continue;
            var opacity = Math.Clamp(Pose[Channel.OfSlot(bones.Length, i) + Channel.Alpha], 0, 1);
            if (opacity > 0)
                Draw(canvas, slots[i], picture, Color.Premultiplied(alpha * opacity), pixelsPerUnit);
        }
        canvas.Transform = before;
    }

    /// <summary>Gives up its share of the textures, until it is drawn again.</summary>
    public void ReleaseTextures()
    {
        if (!holdsAtlases)
            return;
        holdsAtlases = false;
        foreach (var atlas in Data.Atlases)
            atlas.Release();
    }

    void HoldAtlases()
    {
        if (holdsAtlases)
            return;
        holdsAtlases = true;
        foreach (var atlas in Data.Atlases)
            atlas.Retain();
    }

    int PictureOf(int slot)
    {
        var picture = (int)Pose[Channel.OfSlot(bones.Length, slot) + Channel.Picture];
        // Only the open picture is swapped, so an eye that an animation has closed or changed
        // stays as it is. Update lets untilBlink run below zero for about BlinkSeconds.
        return untilBlink < 0 && Data.File.Blink is { } blink && blink.Slot == slot && blink.Open == picture ? blink.Closed : picture;
    }

    void Draw(Canvas canvas, SlotSetup slot, Attachment picture, Vector4 color, float pixelsPerUnit)
    {
        var (bone, box, region) = (bones[slot.Bone], picture.Box, picture.Region);
        var joint = Shown(slot.Bone);
        var grid = slot.Bends ? Bending : bone.Spring != null ? Swinging : Rigid;
        // Reach gives a limb's end and bulge in its parent's units, so a bending slot is measured
        // from the parent's place and needs a bone that has a parent.
        var world = slot.Bends ? Shown(bone.Parent).World : joint.World;
        var origin = Data.Places[slot.Bends ? bone.Parent : slot.Bone];
        var length = Vector2.Distance(origin, Data.Places[slot.Bone]);

        for (var i = 0; i < grid.Shares.Length; i++)
        {
            var share = grid.Shares[i];
            var point = new Vector2(box.Left + box.Width * share.X, box.Top - box.Height * share.Y) - origin;
            if (slot.Bends)
                point = Bent(point, joint, length);
            else if (bone.Spring is { } spring)
                point = Swung(point, spring, joint.Bulge);
            var uv = new Vector2(Between.At(region.Left, region.Right, share.X), Between.At(region.Top, region.Bottom, share.Y));
            Points[i] = new Vertex(Vector2.Transform(point, world), color, uv);
        }
        var texture = picture.Atlas.Pages[picture.Page].FittingScale(box.Width * pixelsPerUnit, region.Right - region.Left);
        canvas.Triangles(texture, Points.AsSpan(0, grid.Shares.Length), grid.Corners);
    }

    /// <summary>Lays a point of the straight limb along its curve; what reaches beyond the joints goes straight on.</summary>
    static Vector2 Bent(Vector2 point, in Joint limb, float length)
    {
        var t = Math.Clamp(-point.Y / length, 0, 1);
        // A quadratic Bézier curve from the origin over Bulge to End, by repeated blending; second
        // - first is its direction at t. The lower bound avoids dividing by zero where the curve
        // has no direction.
        var (first, second) = (limb.Bulge * t, Between.At(limb.Bulge, limb.End, t));
        var along = (second - first) / MathF.Max((second - first).Length(), 0.001f);
        // The middle term is zero between the joints. For a length of 10, a point at Y -12 has t 1
        // and lands 2 beyond End.
        return Between.At(first, second, t) + along * (-point.Y - t * length) + new Vector2(-along.Y, along.X) * point.X;
    }

    static Vector2 Swung(Vector2 point, Spring spring, Vector2 swing)
    {
        var distance = spring.OnlyBelow ? -point.Y : point.Length();
        // From 10 to 30, a point at distance 20 has share 0.5 and takes 0.375 of the swing; at 30
        // it takes all of it, and further out up to about 1.5 times.
        var share = Math.Clamp((distance - spring.From) / (spring.To - spring.From), 0, 1.3f);
        // Lifted by 10, a point 20 from the middle moves out by 1.2 at full share; pressed down,
        // it moves in by a third of that.
        var spread = swing.Y * (swing.Y > 0 ? Flare : Flare / 3);
        return point + new Vector2(swing.X + point.X * spread, swing.Y * 0.6f) * share * (0.5f + 0.5f * share);
    }

    Joint Shown(int bone)
    {
        // Without an update in this frame there is no movement to blend, and the older joints
        // would only pull the figure back.
        if (lastUpdate != Time.Frame || Scene.Share >= 1)
            return joints[bone];
        var (from, to, share) = (jointsBefore[bone], joints[bone], Scene.Share);
        return new Joint
        {
            World = Between.At(from.World, to.World, share),
            End = Between.At(from.End, to.End, share),
            Bulge = Between.At(from.Bulge, to.Bulge, share),
        };
    }

    /// <summary>The points of a picture, as shares of its width and height from the top left, and the triangles between them.</summary>
    sealed class Grid
    {
        public Grid(int columns, int rows)
        {
            var across = columns + 1;
            Shares = new Vector2[across * (rows + 1)];
            for (var i = 0; i < Shares.Length; i++)
                Shares[i] = new Vector2((float)(i % across) / columns, (float)(i / across) / rows);
            Corners = Engine.Corners.Grid(across, rows + 1);
        }

        public Vector2[] Shares { get; }

        public int[] Corners { get; }
    }
}
