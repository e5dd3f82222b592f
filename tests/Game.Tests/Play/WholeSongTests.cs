/*
 * Plays every song in the content folder to its end, by a hand or by keys, and compares the
 * judgements and the printed outcome with what is expected. The tests open a play with Open,
 * listen to OnJudgeNote and add a player object to the scene; Outcome or StepUntil then runs the
 * game. The test with the hand works out the score a second time from the deck, the level and the
 * skills.
 */
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Drive;
using Lanelight.Engine;
using Lanelight.Play;

namespace Lanelight.Game.Tests.Play;

/// <summary>The game's own songs, from their first note to what the program says in the end.</summary>
public sealed class WholeSongTests : LivePlayTest
{
    /// <summary>
    /// File names have to be plain numbers, or int.Parse throws before any test has run.
    /// </summary>
    public static TheoryData<int> Songs =>
    [
        .. Directory.GetFiles(Path.Combine(ContentFolder.Path, "musicscore"))
            .Select(file => int.Parse(Path.GetFileNameWithoutExtension(file))).Order(),
    ];

    public static IEnumerable<object[]> Charts =>
        from int song in Songs.Select<object[], object>(row => row[0])
        from difficulty in new[] { "easy", "normal", "hard", "expert" }
        select new object[] { song, difficulty };

    [Theory]
    [MemberData(nameof(Songs))]
    public void A_hand_that_hits_everything_gets_all_that_a_song_can_give(int song)
    {
        // Without members there would be no skills, and the callback below reads each member's
        // UserSituationData.
        HasBand = true;
        Open(song, "expert");
        Scene.Add(new SceneObject("Hand", new PlayerHand(0)));
        var (parameters, level) = (Start.DeckUserSituationArray.Sum(member => member.Performance + member.Technique + member.Visual),
            Start.PlayLevel);
        // One note's share of the deck's strength for a perfect hit, before combo and skill. Each
        // level above 5 adds a hundredth: level 25 gives 1.2.
        var perfect = parameters * ((level - 5f) * 0.01f + 1) / Record.maxNoteCount * 3 * 1.1f;
        var (combo, score, raised, rate) = (0, 0, 0, 1f);
        List<int> members = [];
        var (rateBefore, begun) = (1f, 0L);

        // A skill doesn't count for the note that sets it off; one that had to wait begins between two notes.
        Game.SituationSkillManager_.RegisterPlaySituationSkillCallback((data, _) =>
        {
            var member = Start.DeckUserSituationArray[data.charaIndex];
            var row = MasterDataManager.Instance.GetMasterSituationSkillEffectWithSituationIdAndSkillLevel(
                member.UserSituationData!.situationId, member.SituationSkillLevel)!;
            (rateBefore, begun) = (rate, Time.Frame);
            // Only skills that raise the score by a rate change the factor, so a value of 50 makes
            // 1.5; others leave it at 1.
            rate = row is { activateEffectType: "score", activateEffectValueType: "rate" } ? 1 + row.activateEffectValue / 100 : 1;
            members.Add(data.charaIndex);
        });
        Game.SituationSkillManager_.RegisterFinishSituationSkillCallback(() => rate = 1);
        Game.OnJudgeNote += (_, _, _, _) =>
        {
            // A skill begun in this very frame was set off by this note, which still gets the rate
            // from before. Setting begun to 0 afterwards lets other notes of the same frame have
            // the new rate. Points are cut after the combo's factor and again after the skill's.
            score += (int)((begun == Time.Frame ? rateBefore : rate) * (int)(ScoreUtility.GetComboCorrectionRate(++combo) * perfect));
            raised += rate > 1 ? 1 : 0;
            begun = 0;
        };

        var outcome = Outcome();

        Assert.Equal($"full combo {score}", outcome);
        Assert.InRange((uint)score, Start.MusicDifficulty!.scoreS, uint.MaxValue);
        Assert.InRange(raised, 10, combo / 2);
        // The first five skills come from five different members in any order, and the sixth from
        // place 2.
        Assert.Equal([0, 1, 2, 3, 4, 2], [.. members.Take(5).Order(), members[5]]);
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
        // The song's number as seed keeps the key player's deviations the same from run to run.
        Scene.Add(new SceneObject("Keys", new KeyPlayer(0.03, seed: song)));

        var outcome = Outcome();

        // Checked before the outcome, so that a failure lists the broken notes with lane and bar.
        Assert.Empty(broken);
        Assert.StartsWith("full combo", outcome);
    }

    [Fact]
    public void Three_keys_play_three_lanes()
    {
        Open(1, "expert");
        // Most lanes have no key, and the many misses would otherwise use up the life before the
        // last note.
        Record.ImmortalityTimer = float.PositiveInfinity;
        HashSet<int> touched = [];
        Game.OnJudgeNote += (lane, type, result, _) =>
        {
            // A slide's finger may pass over a lane without its key.
            if (result > NoteResultType.Miss && type != JudgeNoteType.Slide)
                touched.Add((int)lane);
        };
        // Each place is a lane and its value the lane whose key is pressed for it: 0 to 2 use 1, 3
        // uses itself, and 4 to 6 use 5.
        Scene.Add(new SceneObject("Keys", new KeyPlayer(0, seed: 1) { LanesPressed = [1, 1, 1, 3, 5, 5, 5] }));

        StepUntil(() => Record.IsEndAllNoteJudge_);

        Assert.Equal([1, 3, 5], touched.Order());
        Assert.InRange(Record.missCount, Record.maxNoteCount / 2, Record.maxNoteCount);
    }
}
