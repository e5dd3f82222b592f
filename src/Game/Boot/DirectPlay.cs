using System.Collections;
using Lanelight.Cards;
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Play;
using Lanelight.Protocol;
using Lanelight.Tutorial;

namespace Lanelight.Boot;

/// <summary>Plays one song at once, with the regular demo player's deck but no menus or server, and tells in a line how it ended.</summary>
public static class DirectPlay
{
    const string Name = "DirectPlay";

    /// <summary>Loads the play in place of the title; what usually follows it ends the program.</summary>
    /// <param name="song">The song's id.</param>
    /// <param name="difficulty">The name of one of its charts.</param>
    /// <param name="players">For a co-op play without a network, how many take part; none for a solo play.</param>
    public static void Load(int song, string difficulty, int? players = null)
    {
        if (players is { } seats)
            Scene.Register(SceneNames.RhythmGame, () => RhythmGameScene.Build(play => play.Add(new PracticeRoom(seats))));
        Scene.Register(Name, () =>
            [LastingManagers.Build(), new SceneObject("Starter", new Starter((uint)song, difficulty, players != null))]);
        Scene.Register(SceneNames.Menu, static () => [new SceneObject("Report", new Report())]);
        Scene.Load(Name);
    }

    sealed class Starter(uint song, string difficulty, bool isCoop) : Component
    {
        protected override void OnStart() => StartRoutine(BeginPlay());

        IEnumerator BeginPlay()
        {
            // Without a title before it, the play would open while all its code is still being linked.
            while (CodeLoader.IsLoading)
                yield return null;
            var reading = Background.Run(ReadWorld);
            yield return Wait.Until(() => reading.IsCompleted);
            UserDataManager.Instance.UpdateAll(reading.Result);
            TutorialManager.Instance.CompleteForce();
            var start = RhythmGameStartData.Instance;
            start.PlayMode = isCoop ? RhythmGamePlayMode.Multi : RhythmGamePlayMode.Single;
            // Without a server nothing can be paid for, so a game over is final.
            (UserDataManager.Instance.UserInfo!.freeStar, UserDataManager.Instance.UserInfo.paidStar) = (0, 0);
            DeckUtility.SetupRhythmGameDeckUserSituation(null);
            if (MasterMusicUtil.GetMusicData(song) is { } data && Enum.TryParse<DifficultyType>(difficulty, out var type)
                && data.GetDifficultyTypeList().Contains(type))
            {
                start.Choose(data, type);
                Scene.Load(SceneNames.RhythmGame);
                yield break;
            }
            var songs = MasterDataManager.Instance.LoadMasterData()!.masterMusicList!.entries!
                .Select(known => $"{known.musicId,4}  {known.musicTitle}");
            Log.Error($"There is no song {song} on {difficulty}. A song is easy, normal, hard or expert, and the songs are:\n"
                + string.Join('\n', songs));
            App.Quit(2);
        }

        static SuiteUserGetResponse ReadWorld()
        {
            MasterDataManager.Instance.UseBuiltTables();
            var player = File.ReadAllBytes(Path.Combine(ContentFolder.Path, "world", "regular.bin"));
            return new QovSerializer().Deserialize<SuiteUserGetResponse>(player);
        }
    }

    sealed class Report : Component
    {
        protected override void OnStart()
        {
            var end = RhythmGameClearData.Instance;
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
