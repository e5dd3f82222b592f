namespace Lanelight.Events;

/// <summary>The sign of one live boost, lit or empty.</summary>
public sealed class StaminaObject : Component
{
    public required Sprite EmptySprite { get; init; }
    public required Sprite ActiveSprite { get; init; }

    /// <summary>So many lit signs side by side, around the group's place.</summary>
    public static SceneObject Signs(uint count, float size) =>
        Row(-0.3f * size, [.. Enumerable.Range(0, (int)count).Select(_ => Template(size))]);

    public void On() => (ActiveSprite.Object.Active, EmptySprite.Object.Active) = (true, false);

    public void Off() => (ActiveSprite.Object.Active, EmptySprite.Object.Active) = (false, true);

    static SceneObject Template(float size)
    {
        var empty = Picture("Empty", "icon_boost", size, size).Tinted(Palette.Ink.WithAlpha(0.2f)).Hidden();
        var active = Picture("Active", "icon_boost", size, size);
        return Group("Boost", empty, active).Add(new StaminaObject { EmptySprite = empty, ActiveSprite = active });
    }
}
