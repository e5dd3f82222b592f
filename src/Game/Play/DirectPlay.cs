/*
 * Registers two scenes and loads the first, whose objects include start data that StartOf fills
 * from the song's chart bundle. Starter then moves on to the rhythm game scene, which finds its
 * song, deck and rank scores in that data. The second scene takes the name "Menu", so a play that
 * returns there reaches Report, which prints the outcome with the score and quits.
 */
using System.Globalization;
using System.Text;
using Lanelight.Content;
using Lanelight.Engine.Formats;
using Lanelight.Protocol;

namespace Lanelight.Play;

/// <summary>Plays one song at once, without menus or an account, and tells in a line how it ended.</summary>
public static class DirectPlay
{
    const string Name = "DirectPlay";
    const float Parameter = 2000;

    /// <summary>Of a perfect play: the least scores of the ranks C, B, A and S.</summary>
    static readonly float[] RankShares = [0.3f, 0.5f, 0.72f, 0.9f];

    /// <summary>Loads the play in place of the title; what usually follows it ends the program.</summary>
    public static void Load(int song, string difficulty)
    {
        Scene.Register(Name, () => [new SceneObject("Managers", new VaskSoundManager(), new DialogManager(), StartOf(song, difficulty), new RhythmGameClearData(), new Starter())]);
        Scene.Register("Menu", static () => [new SceneObject("Report", new Report())]);
        Scene.Load(Name);
    }

    static RhythmGameStartData StartOf(int song, string difficulty)
    {
        var start = new RhythmGameStartData
        {
            MusicId = (uint)song,
            Difficulty = difficulty,
            DeckUserSituationArray = [.. Enumerable.Repeat(
                new DeckUserSituationData { Performance = Parameter, Technique = Parameter, Visual = Parameter }, GameDefine.DeckMemberMaxCount)],
        };
        // FileNotFoundException is an IOException, so a song without a chart of this difficulty
        // also ends up here. The start data is returned even then, with song, difficulty and deck
        // set but whatever ReadChart had not reached left at its defaults.
        try
        {
            ReadChart(start);
        }
        catch (IOException e)
        {
            Log.Error($"The song {song} can't be played on {difficulty}", e);
        }
        return start;
    }

    /// <summary>The chart's own first lines tell what the menus would.</summary>
    static void ReadChart(RhythmGameStartData start)
    {
        using var bundle = new Bundle(ContentFolder.FileOf(PlayContent.ChartBundleOf(start.MusicId)));
        var ending = $"_{start.Difficulty}.txt";
        var asset = bundle.Entries.Select(entry => entry.Name).FirstOrDefault(name => name.EndsWith(ending, StringComparison.Ordinal))
            ?? throw new FileNotFoundException($"There is no chart '{ending}'");
        var lines = Encoding.UTF8.GetString(bundle.Read(asset)).Split('\n', StringSplitOptions.TrimEntries);
        // The first line that begins with the key wins, and the rest of it is the value: "#TITLE
        // Foo" gives "Foo". A missing header gives an empty string.
        string Header(string key) => lines.FirstOrDefault(line => line.StartsWith(key, StringComparison.Ordinal))?[key.Length..].Trim() ?? "";

        // With difficulty "expert", an asset "song_expert.txt" gives the BgmId "song" and the
        // BMSFileName "song_expert.bms".
        start.BgmId = asset[..^ending.Length];
        start.BMSFileName = asset.Replace(".txt", ".bms");
        start.MusicTitle = Header("#TITLE");
        start.PlayLevel = uint.TryParse(Header("#PLAYLEVEL"), CultureInfo.InvariantCulture, out var level) ? level : 0;
        // Comes after PlayLevel is set, because RanksOf scales its scores by that level; a level
        // that can't be parsed counts as 0.
        start.MusicDifficulty = RanksOf(start);
    }

    static MasterMusicDifficultyGetResponse RanksOf(RhythmGameStartData start)
    {
        // Every note perfect, with a middling combo rate; how many notes there are doesn't matter.
        var perfect = GameDefine.DeckMemberMaxCount * 3 * Parameter * ScoreUtility.GetScoreRateByMusicPlayLevel((int)start.PlayLevel) * 3 * 1.1f * 1.04f;
        // The cast drops the fraction, so a perfect score of 1,000,000 puts rank C at 300,000.
        uint Share(int rank) => (uint)(perfect * RankShares[rank]);
        return new MasterMusicDifficultyGetResponse { musicId = start.MusicId, difficulty = start.Difficulty, scoreC = Share(0), scoreB = Share(1), scoreA = Share(2), scoreS = Share(3) };
    }

    sealed class Starter : Component
    {
        protected override void OnStart() => Scene.Load(RhythmGameScene.Name);
    }

    sealed class Report : Component
    {
        protected override void OnStart()
        {
            var end = RhythmGameClearData.Instance;
            // The full combo must be tested before the plain clear, which would match it too. A
            // play that was left without a game over falls to the last arm, where a missing record
            // prints as score 0.
            var (outcome, record) = end switch
            {
                { UserInGameRecord: { IsFullCombo: true } cleared } => ("full combo", cleared),
                { UserInGameRecord: { } cleared } => ("clear", cleared),
                { LeftInGameRecord: { IsSinglePlayGameOver: true } left } => ("game over", left),
                _ => ("interrupted", end.LeftInGameRecord),
            };
            Console.WriteLine($"{outcome} {record?.score ?? 0}");
            App.Quit();
        }
    }
}
