namespace Lanelight.Protocol;

/// <summary>
/// An answer that brings the player's tables that its call has changed: the server fills them in, the game takes
/// them over.
/// </summary>
public interface IUpdatesResources
{
    SuiteUserGetResponse? updateResources { get; set; }
}
