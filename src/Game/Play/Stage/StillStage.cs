using System.Numerics;

namespace Lanelight.Play;

/// <summary>The band's stage behind the lanes, with the crowd before it.</summary>
static class StillStage
{
    /// <summary>Rows of the crowd from the back to the front: height on the screen, size, distance from one to the next, and how dark they are.</summary>
    static readonly (float Y, float Size, float Step, float Light)[] Rows =
        [(452, 0.42f, 28, 0.9f), (508, 0.58f, 36, 0.8f), (578, 0.78f, 48, 0.7f), (668, 1.05f, 66, 0.6f)];

    const int Fans = 6;

    /// <summary>How far the crowd reaches in from either side. Each row hides the feet of the one behind, the lanes hide the rest.</summary>
    const float Room = 290;

    /// <summary>The bands' stages in the order of their ids; others play on the last one.</summary>
    static readonly string[] Stages = ["corv", "ebbenhall", "tbx", "solvin", "nightvane"];

    public static SceneObject Build(uint bandId)
    {
        var stage = Stages[Math.Clamp((int)bandId, 1, Stages.Length) - 1];
        var backdrop = PlayTemplates.Whole("Backdrop", $"Images/BMS/Stage/{stage}", Display.ManualWidth, 750);
        var veil = Fill("Veil", Palette.Night.WithAlpha(0.34f), 1500, 1100);
        // What a narrow window shows above and below the drawing.
        var ground = Fill("Ground", Palette.Night, 1500, 1100);
        return Group("Stage", ground, backdrop, veil, Crowd()).Add(new UIRoot());
    }

    /// <summary>Nearer rows are larger.</summary>
    static SceneObject Crowd()
    {
        var atlas = PlayArt.Atlas("Atlas/Play/StageAtlas");
        var chance = new Random(5);
        var crowd = Group("Crowd").Add(new Panel { Depth = 1 });
        foreach (var (y, size, step, light) in Rows)
        {
            for (var side = 0; side < 2; side++)
                for (var x = -10 + chance.NextSingle() * step / 2; x < Room; x += step * (0.85f + 0.35f * chance.NextSingle()))
                {
                    var at = new Vector2(side == 0 ? x : Display.ManualWidth - x, y + chance.NextSingle() * 14 - 7);
                    var fan = new SceneObject("Fan").Put(new Sprite
                    {
                        Image = atlas[$"fan_{chance.Next(Fans)}"],
                        Color = new Color(light, light, light),
                        Pivot = new Vector2(0.5f, 110 / 240f),
                    }).AtNaturalSize().Placed(at.X, at.Y);
                    fan.Object.Scale = new Vector2(size);
                    crowd.AddChild(fan);
                }
        }
        return crowd;
    }
}
