namespace Lanelight.Protocol.Charts;

/// <summary>One filled cell of a chart's line.</summary>
public readonly struct BMSNoteMaterial : IComparable<BMSNoteMaterial>
{
    public required int barIndex { get; init; }

    /// <summary>The cell's index in its line; the denominator is the number of cells.</summary>
    public required int numerator_ { get; init; }
    public required int denominator_ { get; init; }

    /// <summary>Seconds from the start of the bar.</summary>
    public float divdedValue_ { get; init; }

    public FrontNoteType fireNoteType_ { get; init; }
    public GameNoteType gameNoteType_ { get; init; }
    public GameNoteAdditionalType gameNoteAdditionalType_ { get; init; }

    /// <summary>The name behind the cell's code; of a tempo change, the tempo in hexadecimal.</summary>
    public string soundValue { get; init; }

    /// <summary>The number of the line's channel.</summary>
    public int ccNum { get; init; }

    /// <summary>All sounds of this moment.</summary>
    public List<string> soundValueList { get; init; }

    /// <summary>The line of the chart's text, from 1.</summary>
    public int Line { get; init; }

    /// <summary>The cell's place in the bar, from 0 to 1.</summary>
    public float Share => (float)numerator_ / denominator_;

    /// <summary>By position, not by time: after a tempo rise inside a bar, a later cell may have an earlier time.</summary>
    public int CompareTo(BMSNoteMaterial other) =>
        ((long)numerator_ * other.denominator_).CompareTo((long)other.numerator_ * denominator_);
}

/// <summary>What one lane, or one kind of sound, holds in a bar, in the order of position.</summary>
public sealed record BMSBarDataWithButton(ButtonType buttonType_)
{
    public List<BMSNoteMaterial> noteList_ { get; } = [];

    /// <summary>Puts the material at its position and returns the index; what is already there stays.</summary>
    public int Insert(in BMSNoteMaterial material)
    {
        var index = noteList_.BinarySearch(material);
        if (index >= 0)
            return index;
        noteList_.Insert(~index, material);
        return ~index;
    }
}

/// <summary>One bar as the chart's lines give it.</summary>
public sealed class BMSBarData
{
    /// <summary>In the order in which the chart first names them.</summary>
    public List<BMSBarDataWithButton> bmsNoteList_ { get; } = [];

    /// <summary>How long the bar is against one of four beats.</summary>
    public float magnification_ { get; set; } = 1;

    /// <summary>The tempo when the bar's first line was read.</summary>
    public required int bpm_ { get; init; }

    /// <summary>Seconds that the bar takes at the tempos of its own cells; 0 without any.</summary>
    public float barSecTime_ { get; set; }

    public BMSBarDataWithButton ListOf(ButtonType button)
    {
        var known = bmsNoteList_.Find(list => list.buttonType_ == button);
        if (known == null)
            bmsNoteList_.Add(known = new BMSBarDataWithButton(button));
        return known;
    }
}
