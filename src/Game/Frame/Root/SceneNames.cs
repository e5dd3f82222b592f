namespace Lanelight.Frame;

/// <summary>The game's scenes, by the names under which they are loaded.</summary>
public static class SceneNames
{
    public const string Title = "Title";
    public const string Menu = "Menu";
    public const string PreRhythmGame = "PreRhythmGame";
    public const string RhythmGame = "RhythmGame";
}
