namespace Lanelight.Protocol;

/// <summary>A stage of the tutorial. The names are the values of <see cref="UserRegistration.tutorialStatus"/>.</summary>
public enum TutorialState { none, start, live, read_story_1, area_talk, read_story_2, end }
