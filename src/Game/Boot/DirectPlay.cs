using Lanelight.Client;
using Lanelight.Play;
using Lanelight.Protocol;
using Lanelight.Tutorial;

namespace Lanelight.Boot;

/// <summary>Plays one song at once, without menus or an account, and tells in a line how it ended.</summary>
public static class DirectPlay
{
    const string Name = "DirectPlay";
    const float Parameter = 2000;

    /// <summary>Loads the play in place of the title; what usually follows it ends the program.</summary>
    public static void Load(int song, string difficulty)
    {
        Scene.Register(Name, () => [LastingManagers.Build(), new SceneObject("Starter", new Starter((uint)song, difficulty))]);
        Scene.Register(SceneNames.Menu, static () => [new SceneObject("Report", new Report())]);
        Scene.Load(Name);
    }

    sealed class Starter(uint song, string difficulty) : Component
    {
        protected override void OnWake()
        {
            MasterDataManager.Instance.UseBuiltTables();
            TutorialManager.Instance.CompleteForce();
            var start = RhythmGameStartData.Instance;
            start.DeckUserSituationArray = [.. Enumerable.Repeat(
                new DeckUserSituationData { Performance = Parameter, Technique = Parameter, Visual = Parameter }, GameDefine.DeckMemberMaxCount)];
            if (MasterMusicUtil.GetMusicData(song) is { } data && Enum.TryParse<DifficultyType>(difficulty, out var type) && data.GetDifficultyTypeList().Contains(type))
                start.Choose(data, type);
            else
                Log.Error($"There is no song {song} on {difficulty}");
        }

        protected override void OnStart() => Scene.Load(SceneNames.RhythmGame);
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
