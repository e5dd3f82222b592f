/*
 * Sorts the notes of a chart into lanes and kinds. ChartNotes asks these predicates which notes to
 * pair as long notes, which to chain as slides and where a chain ends. It also uses a lane's
 * numeric value as an array index, so the order of the members matters.
 */
namespace Lanelight.Protocol.Charts;

/// <summary>Where a note belongs: lanes 0 to 6 from the left, the pause button, or nowhere. The other keys have no lane.</summary>
public enum ButtonType
{
    None = -1,
    /// <summary>
    /// Is 0 because None is -1; a member inserted before the seventh lane would shift the indices.
    /// </summary>
    Button_00_BMS_1P_SC,
    Button_01_BMS_1P_01,
    Button_02_BMS_1P_02,
    Button_03_BMS_1P_03,
    Button_04_BMS_1P_04,
    Button_05_BMS_1P_05,
    Button_06_BMS_1P_06,
    Button_07_BMS_1P_07,
    Button_08_BMS_2P_01,
    Button_09_BMS_2P_02,
    Button_10_BMS_2P_03,
    Button_11_BMS_2P_04,
    Button_12_BMS_2P_05,
    Button_13_BMS_2P_06,
    Button_14_BMS_2P_07,
    Button_15_BMS_2P_SC,
    Pause,
}

/// <summary>Which kind of moving head shows a note.</summary>
public enum FrontNoteType { None = -1, Normal, Long, Flick, SlideA, SlideB }

/// <summary>How a note is played.</summary>
public enum GameNoteType
{
    /// <summary>
    /// An unset value is 0, thus Normal and not None.
    /// </summary>
    None = -1, Normal, Long, Flick, LongEndFlick, SlideA, SlideB, SlideEndA, SlideEndB, SlideEndFlickA, SlideEndFlickB,
}

public enum GameNoteAdditionalType { None, Fever, Skill }

/// <summary>What follows a note's head.</summary>
public enum AfterNoteType { None = -1, Normal, Flick, SlideAfter, SlideEnd }

public static class ChartKinds
{
    public static GameNoteAdditionalType GetGameNoteAdditionalTypeWithSoundValue(string soundValue)
    {
        // Fever is tested first and wins if a name holds both words; "fever_note_flick" gives
        // Fever. Case counts.
        if (soundValue.Contains(BMSDefine.NoteAttributeFever, StringComparison.Ordinal))
            return GameNoteAdditionalType.Fever;
        return soundValue.Contains(BMSDefine.NoteAttributeSkill, StringComparison.Ordinal)
            ? GameNoteAdditionalType.Skill
            : GameNoteAdditionalType.None;
    }

    /// <summary>
    /// Guards the index into the seven open long notes: None would be -1 and Pause 16.
    /// </summary>
    public static bool IsLane(this ButtonType button) =>
        button is >= ButtonType.Button_00_BMS_1P_SC and <= ButtonType.Button_06_BMS_1P_06;

    /// <summary>
    /// Long can be a start or an end; only the order within the lane tells which.
    /// </summary>
    public static bool IsLong(this GameNoteType type) => type is GameNoteType.Long or GameNoteType.LongEndFlick;

    public static bool IsSlideA(this GameNoteType type) =>
        type is GameNoteType.SlideA or GameNoteType.SlideEndA or GameNoteType.SlideEndFlickA;

    public static bool IsSlideB(this GameNoteType type) =>
        type is GameNoteType.SlideB or GameNoteType.SlideEndB or GameNoteType.SlideEndFlickB;

    public static bool IsSlideFlickEnd(this GameNoteType type) =>
        type is GameNoteType.SlideEndFlickA or GameNoteType.SlideEndFlickB;

    /// <summary>
    /// Must cover the flick ends too, or Chain would run on into the next slide.
    /// </summary>
    public static bool IsSlideEnd(this GameNoteType type) =>
        type is GameNoteType.SlideEndA or GameNoteType.SlideEndB || type.IsSlideFlickEnd();
}
