using Lanelight.Client;
using Lanelight.Drive;
using Lanelight.Engine;
using Lanelight.Frame;
using Lanelight.Results;

namespace Lanelight.Bench.Results;

/// <summary>
/// A newcomer's first twenty lives, on the keyboard and none too exact: the rank of each, the windows that open from its result to
/// home, and the boosts that are left.
/// </summary>
static class FirstLives
{
    const int Lives = 20;

    /// <param name="jitter">Milliseconds by which a key may come early or late.</param>
    [Measure("first lives")]
    public static void Run(int boosts = 3, int jitter = 60)
    {
        using var driver = new Driver(new DriveOptions(""));
        driver.Play(["player newcomer"]);
        if (boosts > 1)
            driver.Play([
                "tap StaminaView", "tap LBSettingButton", $"tap Use{boosts}", "tap LiveBoostExpendDialog/ConfirmButton",
                "tap StarShopDialog/ConfirmButton",
            ]);

        List<AbstractDialog> windows = [];
        driver.Stepped += _ => windows.AddRange(
            Scene.FindAll<AbstractDialog>().Where(dialog => dialog.CurrentState >= AbstractDialog.DialogState.PlayOpenAnimation).Except(windows));
        for (var live = 1; live <= Lives; live++)
        {
            var (song, difficulty) = (live % 2 == 0 ? 7 : 24, live <= 6 ? "easy" : live <= 14 ? "normal" : "hard");
            driver.Play([$"perform keys {jitter} {live}", $"live {song} {difficulty}", "wait for ScreenLayerSoloLiveResult/Next"]);
            windows.Clear();
            var rank = SoloClearJudgement.Rank;
            driver.Play(["on to Home/Live"]);
            Console.WriteLine($"{live,2}  song {song,2} {difficulty,-6}  {rank}  {windows.Count,2} windows  "
                + $"{UserDataManager.Instance.LiveBoost!.liveBoost,2} boosts  "
                + string.Join(", ", windows.CountBy(window => window.Object.Name).Select(kind => $"{kind.Value} {kind.Key}")));
        }
    }
}
