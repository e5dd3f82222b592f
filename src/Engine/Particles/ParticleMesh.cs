/*
 * Turns a system's living particles into textured quads, two triangles each, for the canvas.
 * ParticleSystem ages and moves the Particle values in its steps; drawing only reads them and
 * works out size, colour and place anew for each picture. All systems share one static vertex
 * buffer, which each batch overwrites from the start, so drawing must not overlap on two threads.
 */
using System.Numerics;

namespace Lanelight.Engine;

struct Particle
{
    public Vector2 Position;

    /// <summary>Where it was a step ago, for drawing in between.</summary>
    public Vector2 Before;
    public Vector2 Velocity;
    public float Age;
    public float Lifetime;
    public float Size;
    public float Angle;
    public float Spin;
    public Color Color;
}

/// <summary>Makes one mesh of all particles of a system.</summary>
static class ParticleMesh
{
    const int MostAtOnce = 1024;

    static readonly Vertex[] Vertices = new Vertex[MostAtOnce * 4];
    /// <summary>
    /// The corner order never changes, so it is made once: quad 1 gives 4, 5, 6, 4, 6, 7.
    /// </summary>
    static readonly int[] Corners = Engine.Corners.Of(MostAtOnce,
        static i => [i * 4, i * 4 + 1, i * 4 + 2, i * 4, i * 4 + 2, i * 4 + 3]);

    public static void Draw(Canvas canvas, Span<Particle> particles, ParticleSystem system, float alpha)
    {
        // Cuts off full batches in order until the rest fits the buffer: 2500 particles go as
        // 1024, 1024 and 452.
        for (; particles.Length > MostAtOnce; particles = particles[MostAtOnce..])
            Draw(canvas, particles[..MostAtOnce], system, alpha);

        var image = system.Image;
        var texture = image?.Texture ?? Texture.White;
        var region = image?.Region ?? Region.Whole;
        // Where the pixels lie around the picture's middle, for a width of 1.
        var content = image == null ? new Box(-0.5f, -0.5f, 1, 1) : new Box(
            image.Content.Left / image.Width - 0.5f, (image.Content.Bottom - image.Height / 2) / image.Width,
            image.Content.Width / image.Width, image.Content.Height / image.Width);

        for (var i = 0; i < particles.Length; i++)
        {
            ref var particle = ref particles[i];
            // Stays from 0 to below 1: Fly drops particles that reach their lifetime, and Add
            // keeps that at 0.001 or more.
            var life = particle.Age / particle.Lifetime;
            var size = particle.Size * (system.SizeOverLife.Length == 0 ? 1 : Frames.Between(system.SizeOverLife, life));
            var color = particle.Color * system.Color;
            if (system.ColorOverLife.Length > 0)
                color *= Frames.Between(system.ColorOverLife, life);

            var tint = color.Premultiplied(alpha);
            var middle = Between.At(particle.Before, particle.Position, Scene.Share);
            var (sin, cos) = MathF.SinCos(particle.Angle * (MathF.PI / 180));
            var across = new Vector2(cos, sin) * size;
            var up = new Vector2(-sin, cos) * size;
            // The top left corner; at size 10, angle 0 and no image it lies 5 left of and 5 above
            // the middle.
            var corner = middle + across * content.Left + up * content.Top;
            var (right, down) = (across * content.Width, up * -content.Height);

            Vertices[i * 4] = new Vertex(corner, tint, new Vector2(region.Left, region.Top));
            Vertices[i * 4 + 1] = new Vertex(corner + right, tint, new Vector2(region.Right, region.Top));
            Vertices[i * 4 + 2] = new Vertex(corner + right + down, tint, new Vector2(region.Right, region.Bottom));
            Vertices[i * 4 + 3] = new Vertex(corner + down, tint, new Vector2(region.Left, region.Bottom));
        }
        // Passes on only what this batch filled; behind it may lie vertices of a larger one.
        canvas.Triangles(texture, Vertices.AsSpan(0, particles.Length * 4), Corners.AsSpan(0, particles.Length * 6));
    }
}
