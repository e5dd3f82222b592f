namespace Lanelight.Play;

/// <summary>How well a note was hit; a higher value is a better hit.</summary>
public enum NoteResultType { None = -1, Miss, Bad, Good, Great, Perfect }

/// <summary>What was judged.</summary>
public enum JudgeNoteType { None = -1, Normal, LongMiss, LongEnd, Flick, LongFront, LongEndFlick, Slide }
