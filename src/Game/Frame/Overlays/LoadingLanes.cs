namespace Lanelight.Frame;

/// <summary>Shows pictures in turn, round after round, after a moment without any: most waits are over by then.</summary>
public sealed class PictureRound : Component
{
    /// <summary>Seconds.</summary>
    const float Patience = 0.25f;

    SpriteImage?[]? images;
    float passed;

    /// <summary>Names of the pictures; "{0}" stands for the two digits of each.</summary>
    public required string Names { get; init; }

    public required int Count { get; init; }

    /// <summary>Seconds that a round takes.</summary>
    public required float Duration { get; init; }

    protected override void OnEnable() => (passed, Get<Sprite>()!.Image) = (-Patience, null);

    protected override void OnUpdate()
    {
        images ??= [.. Enumerable.Range(0, Count).Select(i => Art.Image(Names.Replace("{0}", $"{i:00}")))];
        passed = (passed + Time.UnscaledDelta) % Duration;
        if (passed >= 0)
            Get<Sprite>()!.Image = images[(int)(passed / Duration * Count)];
    }
}

partial class Templates
{
    /// <summary>What is seen while something is awaited: seven lanes that hop one after the other.</summary>
    public static SceneObject LoadingLanes(string name, float scale = 1)
    {
        var lanes = Picture(name, "loading_00");
        lanes.Object.Add(new PictureRound { Names = "loading_{0}", Count = 12, Duration = 1.1f }).Sized(scale);
        return lanes;
    }
}
