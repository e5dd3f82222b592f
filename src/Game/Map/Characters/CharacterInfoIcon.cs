/*
 * Builds a hidden parent with the picture as its child, so that the endless hop moves only the
 * child and the parent's own position stays free to be set.
 */
namespace Lanelight.Map;

/// <summary>The "new" mark that hops over a character whose talk is unread.</summary>
public sealed class CharacterInfoIcon : Component
{
    public required SpriteRenderer iconSprite { get; init; }

    /// <summary>
    /// Passed straight to the sprite, which alone is drawn.
    /// </summary>
    public int Depth { get => iconSprite.Order; set => iconSprite.Order = value; }

    public static CharacterInfoIcon Template()
    {
        var sprite = MapSprites.Sprite("Sprite", MapSprites.Atlas["mark_new"], MapSprites.Foot, MapLayers.Icon).Object
            .Add(new PositionTweener { To = new(0, 14, 0), Duration = 0.45f, Loop = LoopMode.PingPong, Curve = Ease.QuadOut });
        return new SceneObject("NewMark").AddChild(sprite)
            .Put(new CharacterInfoIcon { iconSprite = sprite.Get<SpriteRenderer>()! }).Hidden();
    }
}
