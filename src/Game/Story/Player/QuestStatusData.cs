namespace Lanelight.Story;

public enum QuestStatus { None, Acceptable, Accepting, Complete, Finished }

/// <summary>An errand that somebody on the map has for the player.</summary>
public sealed record QuestStatusData(int id = 0, QuestStatus currentStatus = QuestStatus.None);
