using System.Numerics;

namespace Lanelight.Gacha;

/// <summary>The lights and effects that the reveal's scenes share.</summary>
static class RevealParts
{
    public static readonly Vector2 WholeView = new(1500, 1100);

    /// <summary>The light of a rarity: cool white, gold, or the pink of the prism.</summary>
    public static Color LightOf(int stars) => stars switch
    {
        4 => Color.Blend(Palette.Pink, Palette.Paper, 0.3f),
        3 => Palette.Sun,
        _ => Color.Blend(Palette.Sky, Palette.Paper, 0.5f),
    };

    /// <summary>A group that fades as one. Panels are drawn in their order, and in front of all their parent's own widgets.</summary>
    public static SceneObject Sheet(string name, params SceneObject[] parts) => Group(name, parts).Add(new Panel());

    public static Image Veil(string name, Color color) => Fill(name, color, WholeView.X, WholeView.Y);

    public static Sprite Shining(this Sprite sprite)
    {
        sprite.Blend = Blend.Additive;
        return sprite;
    }

    public static Sprite Glow(string name, float size, Color color) => Picture(name, "glow", size, size).Tinted(color).Shining();

    public static SceneObject Rays(string name, float size, Color color, float degreesPerSecond) =>
        Picture(name, "rays", size, size).Tinted(color).Shining().Object
            .Add(new SimpleRotate { RotateVector = degreesPerSecond / Time.StepsPerSecond });

    /// <summary>Rays of three colours that turn against each other.</summary>
    public static SceneObject PrismRays(string name, float size) => Sheet(name,
        Rays("Pink", size, Palette.Pink, 16),
        Rays("Sky", size * 0.9f, Palette.Sky, -11),
        Rays("Sun", size * 0.7f, Palette.Sun.WithAlpha(0.7f), 27));

    /// <summary>Sparks that rush into the middle for as long as they are switched on.</summary>
    public static ParticleSystem Gathering(string name, Color color) => Group(name).Hidden().Put(new ParticleSystem
    {
        Image = Art.Image("spark"),
        Blend = Blend.Additive,
        StartColor = color,
        Loops = true,
        Rate = 70,
        Lifetime = 0.6f,
        Size = (18, 54),
        Distance = (560, 760),
        Speed = (-950, -750),
        SizeOverLife = [(0, 0), (0.3f, 1), (1, 0)],
    });

    /// <summary>Bursts from the middle each time it is switched on.</summary>
    public static SceneObject Confetti(RevealArt art, string name, int each, params Color[] colors)
    {
        string[] papers = ["paper_star", "paper_slip", "paper_note", "paper_wave"];
        return Group(name, [.. papers.Select((paper, i) => Group(paper).Add(new ParticleSystem
        {
            Image = art.Find(paper),
            StartColor = colors[i % colors.Length],
            Burst = each,
            Lifetime = (1.8f, 3),
            Size = (18, 40),
            Distance = (180, 420),
            Speed = (120, 460),
            Gravity = new(0, -240),
            Angle = (0, 360),
            Spin = (-260, 260),
            SizeOverLife = [(0, 0), (0.05f, 1), (0.8f, 1), (1, 0)],
        }))]).Hidden();
    }

    /// <summary>Stars in a row, named "Star0" and so on, from the group's place to the right.</summary>
    public static SceneObject Stars(int count, float size) => Group("Stars",
        [.. Enumerable.Range(0, count).Select(i => Picture($"Star{i}", "icon_rarity_yellow", size, size).At(i * size * 0.95f, 0).Object)]);

    /// <summary>A button without a picture that takes every tap.</summary>
    public static SceneObject TapArea(string name, Action tap) =>
        Group(name).Add(new BoxCollider { Size = WholeView }).Add(new VaskUIButton().Calls(tap));

    /// <summary>Something comes from nowhere, a little too large, and settles.</summary>
    public static Clip Pop(this Clip clip, string path, float time) =>
        clip.Scale(path, (time, 0f), (time, 2.2f), (time + 0.22f, 1f, Ease.BackOut));

    /// <summary>A ring of light runs outwards and fades.</summary>
    public static Clip Wave(this Clip clip, string path, float time, float scale) => clip
        .Scale(path, (time, 0.5f), (time + 0.6f, scale, Ease.CubicOut))
        .Fade(path, (time, 0), (time, 1), (time + 0.6f, 0));

    public static Clip Sound(this Clip clip, float time, string cue) => clip.Call(time, nameof(GachaSpinScene.OnPlaySE), cue);
}
