using Lanelight.Content;
using Lanelight.Engine;
using Lanelight.Play;

namespace Lanelight.Game.Tests.Play;

/// <summary>The game's own songs, from their first note to what the program says in the end.</summary>
public sealed class WholeSongTests : LivePlayTest
{
    static readonly Key[] Lanes = [Key.S, Key.D, Key.F, Key.Space, Key.J, Key.K, Key.L];

    public static TheoryData<int> Songs =>
        [.. Directory.GetFiles(Path.Combine(ContentFolder.Path, "musicscore")).Select(file => int.Parse(Path.GetFileNameWithoutExtension(file))).Order()];

    [Theory]
    [MemberData(nameof(Songs))]
    public void A_hand_that_hits_everything_gets_all_that_a_song_can_give(int song)
    {
        Open(song, "expert");
        Scene.Add(new SceneObject("Hand", new PlayerHand(0)));
        var perfect = ScoreUtility.BaseScore * ScoreUtility.GetResultTypeCorrectionRate(NoteResultType.Perfect);
        var score = Enumerable.Range(1, Record.maxNoteCount).Sum(combo => ScoreUtility.Points(perfect, ScoreUtility.GetComboCorrectionRate(combo), 1));

        Assert.Equal($"full combo {score}", Outcome());
        Assert.Empty(Errors);
    }

    [Theory]
    [InlineData(5, "normal")]
    [InlineData(7, "expert")]
    [InlineData(24, "hard")]
    public void Keys_alone_can_play_every_note_of_a_song(int song, string difficulty)
    {
        Open(song, difficulty);
        var moves = Read(Game.NoteManager_.Chart);
        foreach (var move in moves)
        {
            StepUntil(() => Game.NoteManager_.SecondsSince(move.At) >= -0.5 / Time.StepsPerSecond);
            if (move.IsDown)
                Input.KeyDown(Lanes[move.Lane]);
            else
                Input.KeyUp(Lanes[move.Lane]);
        }
        Assert.StartsWith("full combo", Outcome());
    }

    /// <summary>Every press and release in their order. A tapped key comes up soon; a slide goes from key to key.</summary>
    static List<(int At, int Lane, bool IsDown)> Read(PlayableChart chart)
    {
        const int Tap = 8;
        List<(int At, int Lane, bool IsDown)> moves = [];
        foreach (var note in chart.Moments.SelectMany(moment => moment.informationList_))
        {
            var lane = (int)note.buttonType_;
            moves.Add((note.AbsolutePos, lane, true));
            foreach (var piece in note.slideNoteList.Where(piece => (int)piece.buttonType_ != lane))
            {
                moves.Add((piece.AbsolutePos, (int)piece.buttonType_, true));
                moves.Add((piece.AbsolutePos + 1, lane, false));
                lane = (int)piece.buttonType_;
            }
            var end = note.slideNoteList is [.., var last] ? last.AbsolutePos
                : note.GameNoteType == GameNoteType.Long ? note.AfterNoteAbsolutePos : note.AbsolutePos + Tap;
            moves.Add((end, lane, false));
        }
        return [.. moves.OrderBy(move => move.At)];
    }
}
