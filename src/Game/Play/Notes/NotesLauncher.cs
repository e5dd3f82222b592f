namespace Lanelight.Play;

/// <summary>Marks the place from which notes come.</summary>
public sealed class NotesLauncher : Component
{
    /// <summary>How far towards their buttons notes begin: 0 at this place, 1 at the button.</summary>
    public float LaunchDistanceRate { get; init; }
}
