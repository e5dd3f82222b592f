namespace Lanelight.Boot;

/// <summary>
/// Keeps the collector's pauses short. Left alone it lets ten megabytes gather in generation 1, and then stops the game for more
/// than a step to move them; no setting of the project changes that.
/// </summary>
sealed class ShortCollections : Component
{
    /// <summary>Collections of generation 0 whose survivors may gather.</summary>
    const int MostGathered = 2;

    (int Young, int Middle) counted;

    protected override void OnWake() => Scene.Keep(Object);

    protected override void OnUpdate()
    {
        if (GC.CollectionCount(1) != counted.Middle)
            counted = (GC.CollectionCount(0), GC.CollectionCount(1));
        else if (GC.CollectionCount(0) - counted.Young >= MostGathered)
            GC.Collect(1);
    }
}
