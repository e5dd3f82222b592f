namespace Lanelight.Protocol.Charts;

/// <summary>Fixed numbers and words of a play.</summary>
public static class BMSDefine
{
    public const string NoteTypeFlick = "flick";
    public const string NoteTypeFeverFlick = "fever_note_flick";
    public const string NoteTypeSlideA = "slide_a";
    public const string NoteTypeSlideEndA = "slide_end_a";
    public const string NoteTypeSlideEndFlickA = "slide_end_flick_a";
    public const string NoteTypeSlideB = "slide_b";
    public const string NoteTypeSlideEndB = "slide_end_b";
    public const string NoteTypeSlideEndFlickB = "slide_end_flick_b";
    public const string NoteAttributeFever = "fever";
    public const string NoteAttributeSkill = "skill";

    public const int GameButtonCount = 7;
    public const int FingerIdMax = 15;

    public const int DefaultLifeValue = 1000;
    public const int MaxLifeValue = 2000;

    /// <summary>Seconds without damage after a continue.</summary>
    public const float ContinueImmortalityTime = 1;

    /// <summary>Squared distance, in world units, within which a touch belongs to a lane.</summary>
    public const float CollisionSquared = 6.7599993f;

    /// <summary>How much wider the lane is where a slide is let go.</summary>
    public const float SweetCollisionRate = 1.08f;

    /// <summary>A flick is longer than this share of the screen's extent.</summary>
    public const float FlickNotesJudgeDistanceRate = 0.05f;

    /// <summary>Passes within which a touched flick note must be flicked.</summary>
    public const int FlickNotesMissFrame = 6;

    /// <summary>Frames by which the judgement of a release is wider than that of a touch.</summary>
    public const int TOUCH_UP_SWEET_FRAME = 1;

    /// <summary>World units from the middle to the right edge of a screen of 16:9; narrower ones shrink the lanes.</summary>
    public const float BaseScreenWidth = 9.578571f;

    public const float OneFrameIntervalIn60 = 1 / 60f;
    public const float DefaultNoteBasePosZ = -9;
    public const float NoteAddPosZRate = 0.001f;
    public const float SyncLineDefaultWidth = 0.28f;

    /// <summary>Steps of a bar by which two positions may differ and still be one moment.</summary>
    public const float SyncJudgeSecond = 0.00075f;

    public static readonly System.Numerics.Vector2 NoteStartScale = new(0.01f);
}
