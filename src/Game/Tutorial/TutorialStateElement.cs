using Lanelight.Protocol;

namespace Lanelight.Tutorial;

/// <summary>One step of the tutorial: a checkpoint within a state, and the keys of its neighbours.</summary>
public sealed record TutorialStateElement(TutorialState state, string checkPointName)
{
    public string Key => KeyOf(state, checkPointName);

    /// <summary>Empty in every element: the tutorial only moves forward.</summary>
    public string prevKey { get; init; } = "";

    /// <summary>Empty in the last element.</summary>
    public string nextKey { get; init; } = "";

    public static string KeyOf(TutorialState state, string checkPointName) =>
        state == TutorialState.none ? "" : $"{state}{checkPointName}";
}
