/*
 * Demonstrates drawing features side by side, each kept in motion so that its edges and limits can
 * be seen. Small components drive the motion from Time.Frame: Sways moves text beneath a still
 * panel, Breathes feeds a number to whatever setter it was given, and Waves rewrites a mesh.
 * Speeds are therefore counted in frames, not seconds.
 */
using System.Numerics;

namespace Lanelight.DevTools;

/// <summary>Textures that repeat, panels that clip and mask, covers with holes, blur, bands and lines.</summary>
static class DrawingPage
{
    /// <summary>
    /// Skip(1) leaves out the first FillDirection value; the others stand 170 apart from x = -170.
    /// </summary>
    public static SceneObject Template() => Group("Drawing",
        KitPage.Sheet("Clip and mask", -327, 122, 600, 240,
            Words("Clipped", new Panel { Clips = true, ClipSize = new Vector2(220, 110) }).At(-145, -25),
            Words("Masked", new Panel { Mask = Art.Image("icon_header_star"), ClipSize = new Vector2(150, 150) }).At(135, -20)),
        KitPage.Sheet("Blur and holes", 320, 122, 614, 240, Blurred().At(-150, -25), Covered().At(150, -25)),
        KitPage.Sheet("Fill", -327, -170, 600, 300,
            [.. Enum.GetValues<FillDirection>().Skip(1).Select((direction, i) => Filling(direction).At(-170 + i * 170, -20))]),
        KitPage.Sheet("Bands and lines", 320, -170, 614, 300, new SceneObject("Band", new Waves()).At(0, -30)));

    static SceneObject Words(string name, Panel panel)
    {
        var words = Label("Words", Type.Strong, string.Concat(Enumerable.Repeat("seven lanes, one light, ", 12))).Within(420, 9);
        return Group(name, Fill("Ground", Palette.Sun, 420, 300), words).Add(panel).Add(new Sways { Moved = words });
    }

    sealed class Sways : Component
    {
        public required SceneObject Moved { get; init; }

        /// <summary>
        /// Swings between -90 and 90, once in about 314 frames (2π / 0.02). The words move while
        /// the panel stays, which shows where the clip or mask cuts.
        /// </summary>
        protected override void OnUpdate() => Moved.X = MathF.Sin(Time.Frame * 0.02f) * 90;
    }

    static SceneObject Blurred()
    {
        var image = Fill("Blurred", Color.White, 200, 120);
        // Texture and Region are taken together, since the region says which part of the texture
        // holds the icon.
        image.Texture = Art.Image("icon_header_star")!.Texture;
        image.Region = Art.Image("icon_header_star")!.Region;
        return image.Object.Add(new Breathes(value => image.Blur = value));
    }

    static SceneObject Covered()
    {
        var cover = new HoleCover
        {
            Color = Palette.Night.WithAlpha(0.7f),
            Width = 240,
            Height = 130,
            Hole = Art.Image("icon_header_star"),
            HoleSize = new Vector2(120, 120)
        };
        // The factor 1.5 takes the hole's scale from 0 up to 1.5, past its plain size.
        return Group("Covered", Picture("Below", "button_primary_normal", 220, 62),
            new SceneObject("Cover", cover).Add(new Breathes(value => cover.HoleScale = value * 1.5f)));
    }

    static SceneObject Filling(FillDirection direction)
    {
        var sprite = Picture(direction.ToString(), "icon_money_middle", 120, 120);
        sprite.Fill = direction;
        return sprite.Object.Add(new Breathes(value => sprite.FillAmount = value));
    }

    /// <summary>Runs a number from 0 to 1 and back.</summary>
    sealed class Breathes(Action<float> set) : Component
    {
        /// <summary>
        /// At frame 0 the cosine is 1 and the result 0; near frame 105 it is -1 and the result 1;
        /// near frame 209 it is back at 0.
        /// </summary>
        protected override void OnUpdate() => set(0.5f - 0.5f * MathF.Cos(Time.Frame * 0.03f));
    }

    /// <summary>A band whose points are written anew in every step, and the line between its ends.</summary>
    sealed class Waves : Component
    {
        const int Rows = 24;

        /// <summary>
        /// The mesh is made for Rows rows, and each takes two points, an upper and a lower one.
        /// </summary>
        readonly StripMesh band = new(Rows) { Texture = Texture.White, Color = Palette.Sky };
        readonly Line line = new() { StartWidth = 6, EndWidth = 2, Color = Palette.Coral };

        protected override void OnWake() => Object.Add(band).Add(line);

        protected override void OnUpdate()
        {
            var points = band.Rewrite();
            for (var row = 0; row < Rows; row++)
            {
                // Dividing by Rows - 1 puts the ends exactly at -250 and 250: row 23 gives -250 +
                // 23 * 500 / 23. The float 500f keeps the division from rounding.
                var x = -250 + row * 500f / (Rows - 1);
                var y = MathF.Sin(row * 0.5f + Time.Frame * 0.05f) * 40;
                (points[row * 2], points[row * 2 + 1]) = (new Vector2(x, y + 12), new Vector2(x, y - 12));
            }
            // Comes after the loop because it reads points that the loop has just written.
            line.Set(points[0], points[^1]);
        }
    }
}
