using System.Numerics;

namespace Lanelight.Play;

/// <summary>
/// Judges slides by where they are seen. For each tempo of the song it knows the heights that a note has in the frames
/// around its arrival, and what a touch is worth there.
/// </summary>
public sealed class SlideNoteManager : PlayComponent
{
    /// <summary>Judgements of the frames before the arrival, going back, and of those from it on.</summary>
    static readonly NoteResultType[] Results =
    [
        NoteResultType.Perfect, NoteResultType.Perfect, NoteResultType.Perfect,
        NoteResultType.Great, NoteResultType.Great, NoteResultType.Great, NoteResultType.Good, NoteResultType.Bad,
    ];

    readonly Dictionary<int, SlideResultData[]> judgeDictionary = [];

    /// <summary>Done once, when lanes and chart are there.</summary>
    public void Init()
    {
        foreach (var bpm in InGameManager_.NoteManager_.Tempos)
            judgeDictionary[bpm] = TableFor(bpm);
    }

    /// <summary>The judgement of something that is seen at this height; none when it is too far from the line.</summary>
    public NoteResultType Judge(float posY)
    {
        var table = judgeDictionary[InGameManager_.NoteManager_.CurrentBpm];
        var middle = table.Length / 2;
        // Between two heights the one further from the line counts.
        for (var i = 0; i < middle; i++)
            if (table[i].y >= posY && posY > table[i + 1].y)
                return table[i].result;
        for (var i = table.Length - 1; i >= middle; i--)
            if (table[i].y <= posY && posY < table[i - 1].y)
                return table[i].result;
        return NoteResultType.None;
    }

    SlideResultData[] TableFor(int bpm)
    {
        var arrival = NoteUtility.GetNoteArrivalSeconds(InGameManager_.NoteManager_.BasicBpm, bpm);
        var framesToButton = (int)MathF.Ceiling(arrival / BMSDefine.OneFrameIntervalIn60 - 0.001f);
        var table = new SlideResultData[Results.Length * 2];
        for (var i = 0; i < Results.Length; i++)
        {
            table[Results.Length - 1 - i] = new SlideResultData(HeightAt(framesToButton - 1 - i, arrival), Results[i]);
            table[Results.Length + i] = new SlideResultData(HeightAt(framesToButton + i, arrival), Results[i]);
        }
        return table;
    }

    float HeightAt(int frame, float arrival)
    {
        var lane = InGameManager_.ButtonManager_.GetGirlButton(ButtonType.Button_03_BMS_1P_03)!;
        var start = InGameManager_.NoteStartPosList[(int)lane.ButtonType_];
        var share = frame * BMSDefine.OneFrameIntervalIn60 / arrival;
        return NoteUtility.CalcNotePosition(share, new Vector2(start.X, start.Y), lane.ShowPos_).Y;
    }

    readonly record struct SlideResultData(float y, NoteResultType result);
}
