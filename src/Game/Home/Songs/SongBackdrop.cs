/*
 * Paints a gradient, six beams and 26 motes behind a page. Show sets the three colours, at once or
 * by a tween, and Draw reads them whenever it paints. The motes keep no state: each one's size and
 * place follow from its index and the clock.
 */
using System.Numerics;
using Lanelight.Client;

namespace Lanelight.Home;

/// <summary>The ground of a page in a song's three colours, with leaning beams and motes that drift upwards.</summary>
public sealed class SongBackdrop : Widget
{
    const float FadeTime = 0.4f, Lean = 0.176f;
    const int Motes = 26;

    /// <summary>Points: top left, top right, bottom right, bottom left.</summary>
    static readonly int[] Corners = [0, 1, 3, 1, 2, 3];

    /// <summary>
    /// X is a beam's left edge at the height 0; Draw shifts it right at the top and left at the
    /// bottom.
    /// </summary>
    static readonly (float X, float Width, float Alpha)[] Beams =
        [(-660, 150, 0.1f), (-450, 40, 0.14f), (-180, 260, 0.07f), (160, 60, 0.12f), (380, 210, 0.08f), (640, 70, 0.12f)];

    readonly SpriteImage mote = Art.Image("song_dot")!;
    (Color Light, Color Main, Color Deep) colours = SongArt.ColoursOf(null);

    public static SongBackdrop Template() => Group("Backdrop").Add(new FillsView()).Put(new SongBackdrop());

    public void Show(MusicData? song, bool fades = false)
    {
        // The colours as they are now, even halfway through a fade, so a quick change of song goes
        // on from there without a jump.
        var (from, to) = (colours, SongArt.ColoursOf(song));
        // A tween still running would go on writing its own colours over the new ones.
        Object.StopTween("Tint");
        if (!fades)
            colours = to;
        else
            Object.Animate(0, 1, FadeTime, share => colours = (Color.Blend(from.Light, to.Light, share),
                Color.Blend(from.Main, to.Main, share), Color.Blend(from.Deep, to.Deep, share)), Ease.QuadOut).Named("Tint");
    }

    protected override void Draw(Canvas canvas, float alpha)
    {
        var box = Bounds;
        // Main stands at both ends of the edge that the two triangles share, so the ground runs
        // evenly from Light at the top left to Deep at the bottom right.
        canvas.Triangles(Texture.White,
        [
            Point(box.Left, box.Top, colours.Light, alpha),
            Point(box.Right, box.Top, colours.Main, alpha),
            Point(box.Right, box.Bottom, colours.Deep, alpha),
            Point(box.Left, box.Bottom, colours.Main, alpha),
        ], Corners);
        // With a top at 360 the shift is about 63.
        var lean = box.Top * Lean;
        foreach (var (x, width, strength) in Beams)
            canvas.Triangles(Texture.White,
            [
                Point(x + lean, box.Top, colours.Light, alpha * strength),
                Point(x + lean + width, box.Top, colours.Light, alpha * strength),
                Point(x - lean + width, box.Bottom, colours.Light, alpha * strength),
                Point(x - lean, box.Bottom, colours.Light, alpha * strength),
            ], Corners);
        for (var i = 0; i < Motes; i++)
            DrawMote(canvas, i, alpha);
    }

    /// <summary>Irrational steps scatter the motes evenly. Each fades in at the lower edge and out at the upper one.</summary>
    void DrawMote(Canvas canvas, int index, float alpha)
    {
        // From 6 to just under 30: index 2 gives 1.51, of which 0.51 is kept, so the size is about
        // 18.
        var size = 6 + index * 0.755f % 1 * 24;
        // Larger motes rise faster: one of size 24 needs 100 seconds for the full height. The sum
        // is cut to its fraction before the cast, so a long running time costs no precision.
        var risen = (float)((index * 0.414 + Time.RealTime * size / 2400) % 1);
        var place = new Vector2(Bounds.Left + index * 0.618f % 1 * Width, Bounds.Bottom + risen * Height);
        // The sine is 0 at both edges, so the leap from top to bottom isn't seen.
        canvas.Quad(mote.Texture, Box.Around(place, new(size)), mote.Region, Color.White, alpha * 0.16f * MathF.Sin(risen * MathF.PI));
    }

    /// <summary>
    /// The colour is multiplied by alpha beforehand, and the fixed texture point suits the plain
    /// white texture.
    /// </summary>
    static Vertex Point(float x, float y, Color color, float alpha) =>
        new(new(x, y), new Vector4(color.R, color.G, color.B, 1) * alpha, new(0.5f));
}
