namespace Lanelight.Events;

/// <summary>Base of what an event brings to its screen out of its own bundle. It owns those pictures.</summary>
public abstract class LimitedEventTopScreenBase : Component
{
    public required IReadOnlyDictionary<string, Texture> UseResources { private get; init; }

    public Texture? GetResource(string name) => UseResources.GetValueOrDefault(name);

    /// <summary>Frees the pictures with the object.</summary>
    public void Destory()
    {
        Object.DestroyNow();
        foreach (var resource in UseResources.Values)
            resource.Dispose();
    }
}

/// <summary>The picture behind an event's screen, and the lights that rise and sink before it, each out of step.</summary>
public sealed class StoryEventTopScreen : LimitedEventTopScreenBase
{
    public const string GroundName = "bg_eventtop", LightName = "light";

    static readonly (float X, float Y, float Size)[] Lights = [(-614, 60, 120), (-72, 222, 130), (-626, -110, 170), (-566, 200, 90)];

    public static SceneObject Template(IReadOnlyDictionary<string, Texture> resources)
    {
        var screen = new StoryEventTopScreen { UseResources = resources };
        var lights = Lights.Select((light, index) =>
            Group($"Light{index}").Add(new Image { Texture = screen.GetResource(LightName), Width = light.Size, Height = light.Size })
                .At(light.X, light.Y));
        return Group("screen", Ground("Ground", screen.GetResource(GroundName)), Group("Lights", [.. lights])).Add(screen);
    }

    protected override void OnStart()
    {
        foreach (var (index, light) in Object.Child("Lights")!.Children.Index())
            light.MoveTo(light.Position with { Y = light.Y + 12 }, 1.75f + (0.2f * index), Ease.QuadInOut).Repeat(LoopMode.PingPong);
    }
}
