/*
 * Keeps one hidden mark per drawn emote type and switches between them. Play hides the current
 * mark and then shows the child named after the wanted type.
 */
using static Lanelight.Protocol.ActionSetBalloon;

namespace Lanelight.Map;

/// <summary>Shows at most one mark at a balloon's corner.</summary>
public sealed class BalloonEmoteController : Component
{
    /// <summary>
    /// A type added here also needs an "emote_" sprite of its name in the atlas.
    /// </summary>
    static readonly BalloonEmoteType[] Drawn =
        [BalloonEmoteType.Talk, BalloonEmoteType.Joy, BalloonEmoteType.Shy, BalloonEmoteType.DarkAura];

    SceneObject? currentObject;

    public static BalloonEmoteController Template() => Group("Marks", Array.ConvertAll(Drawn, Mark)).Put(new BalloonEmoteController());

    /// <summary>A type that has no mark leaves none.</summary>
    public void Play(BalloonEmoteType emoteType)
    {
        currentObject?.Active = false;
        currentObject = Object.Child($"{emoteType}");
        currentObject?.Active = true;
    }

    /// <summary>
    /// The name must stay the type's own, since Play finds the mark by it.
    /// </summary>
    static SceneObject Mark(BalloonEmoteType type) =>
        Group($"{type}").Add(new Sprite { Image = MapSprites.Atlas[$"emote_{type}"], Width = 44, Height = 44 }).Hidden();
}
