using Lanelight.Content;
using Lanelight.Engine;
using Lanelight.Play;

namespace Lanelight.Game.Tests.Play;

/// <summary>The game's own songs, from their first note to what the program says in the end.</summary>
public sealed class WholeSongTests : LivePlayTest
{
    public static TheoryData<int> Songs =>
        [.. Directory.GetFiles(Path.Combine(ContentFolder.Path, "musicscore")).Select(file => int.Parse(Path.GetFileNameWithoutExtension(file))).Order()];

    public static IEnumerable<object[]> Charts =>
        from int song in Songs.Select<object[], object>(row => row[0])
        from difficulty in new[] { "easy", "normal", "hard", "expert" }
        select new object[] { song, difficulty };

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
    [MemberData(nameof(Charts))]
    public void Keys_that_are_up_to_30_ms_off_keep_the_combo(int song, string difficulty)
    {
        Open(song, difficulty);
        var broken = new List<string>();
        Game.OnJudgeNote += (lane, type, result, _) =>
        {
            if (result < NoteResultType.Great)
                broken.Add($"{result} for {type} on lane {(int)lane} in bar {Game.NoteManager_.MusicPos / BarSteps:0.00}");
        };
        Scene.Add(new SceneObject("Keys", new KeyPlayer(0.03, seed: song)));

        var outcome = Outcome();

        Assert.Empty(broken);
        Assert.StartsWith("full combo", outcome);
    }
}
