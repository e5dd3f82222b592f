/*
 * Checks what the sprite components pass on to their SpriteRenderer: size, colour, order, layer
 * and blend for a group, an order handed down the object tree, and the frames of a timed
 * animation. Each test builds a small scene, sets values on the leading component and reads the
 * renderers.
 */
using System.Numerics;
using Lanelight.Content;
using Lanelight.Engine;
using Lanelight.Engine.Formats;

namespace Lanelight.Game.Tests.Content;

public sealed class SpriteRendererTests : IDisposable
{
    /// <summary>
    /// The scene is static and shared, so App.Begin runs before and after each test to keep objects
    /// from leaking into the next.
    /// </summary>
    public SpriteRendererTests() => App.Begin();

    public void Dispose() => App.Begin();

    [Fact]
    public void A_group_follows_its_leader_and_a_template_takes_effect_at_wake()
    {
        var member = new VaskSpriteRenderer { OrderInLayerOffset = 1, defaultMaterial = VaskSpriteRenderer.MaterialType.Additive };
        var leader = new VaskSpriteRenderer
        {
            PixcelSize = new Vector2(100),
            BaseColor = new Color(0.5f, 0.5f, 0.5f),
            OrderInLayerOffset = 2,
            groupSprites = [member],
        };
        var (front, back) = (new SpriteRenderer(), new SpriteRenderer { Image = Frame(), UnitSize = 1 });
        Scene.Add(new SceneObject("Leader", back, leader).AddChildren(new SceneObject("Member", front, member)));

        leader.MultiplicationColor = Color.Clear;
        leader.SetOrderInLayerOfGroup(10);
        leader.SetSortingLayerNameOfGroup("MapUpper");

        // The image is 2 by 1, so a size of 100 needs a scale of 50 by 100. Multiplying by Clear
        // takes only the alpha to 0.
        Assert.Equal((new Vector2(50, 100), new Color(0.5f, 0.5f, 0.5f, 0)), (leader.Object.Scale, back.Color));
        // The leader adds its offset to the order, 10 + 2 = 12, and the member adds its own on
        // top, 12 + 1 = 13.
        Assert.Equal((12, 12, 13), (back.Order, member.SortingOrder, front.Order));
        Assert.Equal(("MapUpper", Blend.Additive), (front.SortingLayer.Name, front.Blend));
    }

    [Fact]
    public void An_order_goes_down_the_tree_until_an_object_has_no_renderer()
    {
        var (child, beyondGap) = (new SpriteRenderer(), new SpriteRenderer());
        var order = new SpriteRendererOrder { containChilds = true, OrderInLayerOffset = 1 };
        Scene.Add(new SceneObject("Top", new SpriteRenderer(), order)
            .AddChildren(new SceneObject("Child", child), new SceneObject("Gap").AddChildren(new SceneObject("Beyond", beyondGap))));

        // The child gets 6 + 1 = 7. "Gap" has no renderer and ends the descent, so the object
        // below it keeps 0.
        order.OrderInLayer = 6;

        Assert.Equal((7, 0), (child.Order, beyondGap.Order));
    }

    [Fact]
    public void Frames_show_for_their_times_and_then_the_renderer_is_off()
    {
        var data = new SpriteRendererAnimationData { sprites = [Frame(), Frame(), Frame()], waitTimeList = [0, 0.09f, 0.19f] };
        var renderer = new SpriteRenderer();
        var animation = new SpriteRendererAnimation { spriteRenderer = renderer, animationData = data };
        Scene.Add(new SceneObject("Spark", renderer, data, animation));
        Assert.False(renderer.Enabled);

        List<SpriteImage?> shown = [];
        // Takes one sample per step. The limit of 100 ends the loop if the renderer never switches
        // off.
        for (animation.Play(); renderer.Enabled && shown.Count < 100; App.Step())
            shown.Add(renderer.Image);

        Assert.Equal([0, 6, 12], data.sprites.Select(sprite => shown.Count(seen => seen == sprite)));
        Assert.Equal(19, shown.Count);
    }

    static SpriteImage Frame() => SpriteImage.Of(new Picture(2, 1, new byte[8]));
}
