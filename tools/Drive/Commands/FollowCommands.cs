using System.Numerics;
using Lanelight.Engine;
using Lanelight.Frame;
using Lanelight.Map;
using Lanelight.Protocol;
using Lanelight.Tutorial;

namespace Lanelight.Drive;

/// <summary>Commands for a player who does what the game asks, by taps: agrees, turns pages, skips scenes and follows arrows.</summary>
static class FollowCommands
{
    /// <summary>The targets that lead on, the most urgent first.</summary>
    static readonly string[] WaysOn =
    [
        "VoiceDLConfirmDialog/CancelButton", "ReviewRequestDialog/CancelButton", "WithoutVoice", "OkButton", "ConfirmButton",
        "CloseButton", "TutorialSlideWindow/Next", "TutorialSlideWindow/Close", "TutorialHighlight/TextWindow", "Title/Touch",
        "I agree", "ScenarioMenu/End", "ScenarioMenu/MenuButton", "ShowAgain",
        "ScreenLayerSoloLiveResult/Next", "ScreenLayerMultiPlayResult/Next", "ScreenLayerLiveReward/Next", "ScreenLayerLiveReward/Skip",
        "ResultEventPointController/Next", "ResultEventPointController/Skip", "LoginBonus/Skip",
    ];

    /// <summary>Steps from one look at the screen to the next.</summary>
    const int Pause = 6;

    [Command("follow STATE CHECKPOINT", "does what the tutorial asks, by taps, until it has come at least so far")]
    static void Follow(Driver driver, TutorialState state, string checkPoint) => GoOn(driver, () =>
        TutorialManager.Instance is { } tutorial && Scene.Name != SceneNames.Title && tutorial.HasReached(state, checkPoint)
            ? null
            : $"The tutorial stays at {TutorialManager.Instance?.CurrentTutorialState} {TutorialManager.Instance?.CurrentCheckPointName}");

    [Command("on to TARGET", "taps through results, scenes, pages and notices until that can be touched")]
    static void OnTo(Driver driver, string target)
    {
        GoOn(driver, () => StaysFree() ? null : $"'{target}' doesn't come");

        // For a second: a notice may be on its way.
        bool StaysFree()
        {
            for (var steps = 0; PointOf(target) != null; steps += Pause)
            {
                if (steps >= Time.StepsPerSecond)
                    return true;
                driver.Step(Pause);
            }
            return false;
        }
    }

    static void GoOn(Driver driver, Func<string?> complaint)
    {
        for (var looks = 0; complaint() is { } reason; looks++)
        {
            if (looks * Pause > Driver.LongPatience * Time.StepsPerSecond)
                throw new ScriptException(reason);
            if (App.IsEnding)
                driver.Start();
            TakeStep(driver);
            driver.Step(Pause);
        }
    }

    /// <summary>Taps what leads on, if anything does, and returns its path.</summary>
    internal static string? TakeStep(Driver driver)
    {
        const string Name = "EditUserNameDialog/Name";
        if (PointOf(Name) != null)
        {
            driver.Play([$"tap {Name}", .. Enumerable.Repeat("key Backspace", 12), "type Hana", "tap \"That's me\""]);
            return Name;
        }
        if ((WaysOn.Select(PointOf).FirstOrDefault(point => point != null) ?? WhereTheArrowPoints()) is not { } way)
            return null;
        var path = Scene.ObjectAt(way)?.Path;
        if (!TouchTarget.IsTooSoonAfterClick(way))
            TouchCommands.Tap(driver, way);
        return path;
    }

    internal static Vector2? PointOf(string target) =>
        ScreenReader.Find(target).FirstOrDefault(item => TouchTarget.Obstacle(item) == null) is { } free ? TouchTarget.Middle(free) : null;

    /// <summary>The place that the tutorial's arrow points to. In the town that is the middle of a group, any of whom will do.</summary>
    static Vector2? WhereTheArrowPoints()
    {
        if (!ScreenReader.IsAtRest)
            return null;
        if (Scene.Find<TutorialHighlightHUD>() != null)
            return PointOf($"{nameof(MapObjectCharacter)}/Collider");
        return Scene.Find<TutorialHighlight>()?.maskObject.Object is { } hole
            && Camera.Of(hole.Layer)?.ToScreen(hole.WorldPosition) is { } at
            ? new(at.X, at.Y)
            : null;
    }
}
