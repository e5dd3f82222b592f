namespace Lanelight.Protocol.Charts;

/// <summary>One note of the chart. Positions count 192 steps to a bar.</summary>
public sealed class NoteInformation
{
    public const int StepsPerBar = 192;

    /// <summary>Judgements of the chart up to and with this note's.</summary>
    public int index_ { get; set; }

    public bool isSlideNoteHead { get; set; }
    public ButtonType buttonType_ { get; set; }
    public FrontNoteType FireNoteType { get; init; }
    public GameNoteType GameNoteType { get; init; }
    public AfterNoteType AfterNoteType { get; set; } = AfterNoteType.None;
    public GameNoteAdditionalType GameNoteAdditionalType { get; init; }
    public GameNoteAdditionalType GameNoteAdditionalTypeLongNoteEnd { get; set; }

    /// <summary>1 for the chart's first skill note; 0 for other notes.</summary>
    public int SkillNoteIndex { get; init; }

    /// <summary>The name of the note's sound; of a tempo change the tempo in hexadecimal.</summary>
    public string SoundValue { get; init; } = "";
    public List<string> SoundValueList { get; init; } = [];
    public int CCNum { get; init; }

    public int BarIndex { get; init; }
    public int Numerator { get; init; }
    public int Denominator { get; init; } = 1;

    public int AbsolutePos { get; private init; }

    /// <summary>Seconds from the start of the chart's first bar, as its lines time it. The play goes by positions.</summary>
    public float Seconds { get; private init; }

    /// <summary>The line of the chart's text, from 1.</summary>
    public int Line { get; private init; }

    /// <summary>Where a long note ends, or the next note of a slide stands.</summary>
    public int AfterNoteAbsolutePos { get; set; }

    /// <summary>Whether the note lies between the eighths.</summary>
    public bool ShortRhythmUnder8beat => Numerator * 8 % Denominator > 0;
    public bool AfterNoteShortRhythmUnder8beat { get; set; }

    /// <summary>The rest of a slide, for its first note.</summary>
    public List<NoteInformation> slideNoteList { get; } = [];

    /// <summary>How many judgements the note gives when it is played.</summary>
    public int JudgementCount => GameNoteType switch
    {
        GameNoteType.None => 0,
        GameNoteType.Long => 2,
        _ => 1 + slideNoteList.Count,
    };

    public bool IsTempoChange => CCNum == NoteDataBMSBuilder.TempoChannel;

    /// <summary>Beats a minute from this tempo change on.</summary>
    public int NewTempo => Convert.ToInt32(SoundValue, 16);

    public static NoteInformation From(in BMSNoteMaterial material, ButtonType button, float barStart, int skillNoteIndex) => new()
    {
        Seconds = barStart + material.divdedValue_,
        Line = material.Line,
        buttonType_ = button,
        FireNoteType = material.fireNoteType_,
        GameNoteType = material.gameNoteType_,
        GameNoteAdditionalType = material.gameNoteAdditionalType_,
        SkillNoteIndex = skillNoteIndex,
        SoundValue = material.soundValue,
        SoundValueList = material.soundValueList,
        CCNum = material.ccNum,
        BarIndex = material.barIndex,
        Numerator = material.numerator_,
        Denominator = material.denominator_,
        AbsolutePos = material.barIndex * StepsPerBar + material.numerator_ * StepsPerBar / material.denominator_,
    };
}
