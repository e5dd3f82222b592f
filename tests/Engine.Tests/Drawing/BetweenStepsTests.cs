using System.Numerics;

namespace Lanelight.Engine.Tests;

/// <summary>On monitors that aren't at 60 Hz, pictures show moments between the last two steps.</summary>
public class BetweenStepsTests : EngineTest
{
    /// <summary>Where the picture half-way between the last two steps shows an object.</summary>
    static Vector2 Shown(SceneObject item) => Scene.PlaceNodes(0.5f)[item.NodeIndex].World.Translation;

    [Fact]
    public void Places_are_blended_but_for_what_was_just_made_shown_or_set_with_jump()
    {
        var (item, below) = (new SceneObject("item"), new SceneObject("below"));
        Step();
        Scene.Add(item.AddChild(below));
        item.X = 100;
        below.Y = 10;
        Assert.Equal(new Vector2(100, 10), Shown(below));
        Step();
        (item.X, below.Y) = (200, 20);
        Assert.Equal(new Vector2(150, 15), Shown(below));

        Step();
        item.Jump();
        (item.X, below.Y) = (300, 30);
        Assert.Equal(new Vector2(300, 30), Shown(below));

        item.Active = false;
        Step();
        item.Active = true;
        item.X = 0;
        Assert.Equal(new Vector2(0, 30), Shown(below));
    }

    [Fact]
    public void A_turn_goes_the_shorter_way()
    {
        var item = Scene.Add(new SceneObject("item") { Rotation = 350 });
        Step();
        item.Rotation = 10;
        var shown = Scene.PlaceNodes(0.5f)[item.NodeIndex].World;
        Assert.Equal((1f, 0f), (shown.M11, MathF.Round(shown.M12, 4)));
    }

    [Fact]
    public void A_scrolled_lists_edges_stand_still()
    {
        var panel = new Panel { Clips = true, ClipSize = new(100, 100) };
        var list = Scene.Add(new SceneObject("list", panel));
        Step();
        list.Y += 30;
        panel.ClipOffset -= new Vector2(0, 30);
        var (place, frame) = (Shown(list), Scene.Panels[^1].Frame);
        Assert.Equal(0, place.Y + frame.Center.Y);
    }

    [Fact]
    public void Points_of_meshes_are_blended()
    {
        MovingPoints points = new(1);
        Time.Advance();
        points.Rewrite()[0] = new(10, 0);
        points.Jump();
        Scene.PlaceNodes(0.5f);
        Assert.Equal(10, points.Shown(0).X);

        Time.Advance();
        points.Rewrite()[0] = new(15, 0);
        points.Rewrite()[0] = new(20, 0);
        Assert.Equal(15, points.Shown(0).X);
        Time.Advance();
        Assert.Equal(20, points.Shown(0).X);
    }
}
