/*
 * Times the result screens of a solo live without playing one. In each of two rounds Measure has
 * Finish make up a record and load the menu scene, then presses on through verdict, score sheet
 * and rewards. Each screen is looked up right before its stage, since only the stages before it
 * bring it up.
 */
using Lanelight.Bench.Frame;
using Lanelight.Boot;
using Lanelight.Client;
using Lanelight.Engine;
using Lanelight.Frame;
using Lanelight.Play;
using Lanelight.Results;

namespace Lanelight.Bench.Results;

/// <summary>The worst step of each stage after a live, the first time and again.</summary>
static class ResultSteps
{
    [Measure("results")]
    public static void Run() => MenuSteps.Run(Measure);

    static void Measure(Session session)
    {
        foreach (var round in (string[])["first", "second"])
        {
            Console.WriteLine($"{round} live");
            Report("menu scene", Finish, 1);
            Report("verdict, drops", () => { }, 9);
            Report("score sheet", Scene.Find<ScreenLayerSoloLiveResult>()!.OnClickMyDetailButton, 2);
            Report("rewards", Scene.Find<LiveResultMyScore>()!.OnClickNextButton, 5);
        }

        void Report(string name, Action act, int seconds) => MenuSteps.Report(session, name, act, seconds);
    }

    static void Finish()
    {
        // Song, record and first screen are set before the scene is loaded, so that the menu finds
        // them when it starts.
        RhythmGameStartData.Instance.Choose(MasterMusicUtil.GetMusicData(7)!, DifficultyType.expert);
        var record = new InGameRecord(RhythmGamePlayMode.Single) { maxNoteCount = 400 };
        record.AddScore(987_654);
        record.AddCombo(400);
        RhythmGameClearData.Instance.UserInGameRecord = record;
        MenuBootData.Instance.BootMenuScreenType = MenuScreenType.SoloLiveResult;
        Scene.Load(SceneNames.Menu);
    }
}
