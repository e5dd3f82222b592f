/*
 * Follows the tutorial's progress through its states and their checkpoints, and the slides that
 * features show after it. Initialize jumps to the entry of a named state, Next goes one checkpoint
 * on and GoNextState one state on. Tests read the place as "state:checkpoint" from Position, and
 * count the reports of completion by listening to the log.
 */
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Engine;
using Lanelight.Game.Tests.Client;
using Lanelight.Tutorial;

namespace Lanelight.Game.Tests.Tutorial;

public sealed class TutorialManagerTests : ClientTest
{
    readonly TutorialManager manager = new();
    int achievements;

    public TutorialManagerTests()
    {
        Scene.Add(new SceneObject("Tutorial", manager));
        Log.Written += CountAchievements;
    }

    string Position => $"{manager.CurrentTutorialState}:{manager.CurrentCheckPointName}";

    /// <summary>
    /// Stops listening before the base is taken down, so entries written while it closes are not
    /// counted.
    /// </summary>
    public override void Dispose()
    {
        Log.Written -= CountAchievements;
        base.Dispose();
    }

    [Fact]
    public void Next_walks_the_whole_road_and_reports_its_end_once()
    {
        manager.Initialize("start");
        List<string> road = [Position];
        // Next returns false at the end, which stops the loop. GoNextState is then called once
        // more to show that the achievement isn't reported again.
        while (manager.Next())
            road.Add(Position);
        manager.GoNextState();

        Assert.Equal(23, road.Distinct().Count());
        // After the last checkpoint of a state, Next moves to the entry of the following one.
        Assert.Equal(["live:result", "read_story_1:entry"], road[5..7]);
        Assert.Equal(["read_story_2:guid", "end:entry"], road[^2..]);
        Assert.Equal((true, false, 1), (manager.IsComplete, manager.Prev(), achievements));
    }

    [Theory]
    [InlineData("start", "live:entry", 0)]
    [InlineData("area_talk", "read_story_2:entry", 0)]
    [InlineData("read_story_2", "end:entry", 1)]
    [InlineData("end", "end:entry", 0)]
    public void A_status_resumes_at_its_entry_and_the_next_state_begins_at_its_own(string status, string next, int reports)
    {
        manager.Initialize("live");
        // Moves off the entry first, so that a checkpoint kept from the earlier state would show.
        manager.Next();
        manager.Initialize(status);
        Assert.Equal($"{status}:entry", Position);
        manager.GoNextState();
        Assert.Equal((next, reports), (Position, achievements));
    }

    [Theory]
    [InlineData("End")]
    [InlineData("6")]
    [InlineData(null)]
    public void An_unknown_status_is_reported_and_leads_nowhere(string? status)
    {
        // Starts from a completed tutorial, so the test also shows that a bad status clears this.
        // Names must match in case, and a number is not taken for a state.
        manager.Initialize("end");
        manager.Initialize(status);
        manager.GoNextState();
        Assert.Equal(("none:", false, false), (Position, manager.IsComplete, manager.Next()));
        Assert.Contains("[TutorialManager Jump] not found", Assert.Single(Errors));
    }

    [Fact]
    public void Each_feature_shows_its_slides_once_and_only_after_the_tutorial()
    {
        Open();
        manager.Initialize("read_story_2");
        manager.ShowSeparateTutorialSlide(SeparateTutorialSlideType.Exchange);
        Assert.Null(Scene.Find<TutorialSlideWindow>());
        Assert.Null(PersistentDataUtility.LoadTutorialCacheData());

        manager.CompleteForce();
        var types = Enum.GetValues<SeparateTutorialSlideType>();
        // Goes through all types twice, yet one window for each is expected, less one type that
        // opens none.
        foreach (var type in types.Concat(types))
            manager.ShowSeparateTutorialSlide(type);
        Assert.Equal(types.Length - 1, Scene.FindAll<TutorialSlideWindow>().Count);
        StepUntil(() => SpotAssetManager.Instance.IsIdle);
        Assert.Empty(Errors);
    }

    void CountAchievements(LogEntry entry) => achievements += entry.ToString().Contains("achievement tutorial") ? 1 : 0;
}
