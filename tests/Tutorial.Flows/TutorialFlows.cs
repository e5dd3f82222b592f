/*
 * Plays the tutorial against the built-in server and disturbs it with restarts, stray input, lost
 * connections and refused requests. A test calls Begin to start the game at a state, plays
 * commands that cause the trouble, and ends with Finish, which does as the tutorial asks until the
 * next state is reached. Most of the proof lies in Finish: "follow" throws if the player gets
 * stuck.
 */
using Lanelight.Boot;
using Lanelight.Drive;
using Lanelight.Engine;
using Lanelight.Protocol;
using Lanelight.Tutorial;
using static Lanelight.Protocol.TutorialState;

namespace Lanelight.Flows;

/// <summary>Whatever happens at a step of the tutorial, the player who then does what it asks comes to its next state.</summary>
public sealed class TutorialFlows : BuiltInServerTest
{
    /// <summary>
    /// Doubled braces stay as single ones, so Chapter reads "POST
    /// suite/user/{user}/mainstory/{chapter}", with its placeholders left in.
    /// </summary>
    const string Player = "suite/user/{user}", Chapter = $"POST {Player}/mainstory/{{chapter}}", Areas = $"GET {Player}/area";
    const string Result = $"PUT {Player}/music/{{music}}", Talk = $"POST {Player}/area/{{area}}/actionset/{{set}}";
    const string Name = "PUT user/{user}", Words = "POST validation/ngword";

    const string AnyError = "allow e";

    /// <summary>The checkpoints at which the game waits for the player.</summary>
    public static TheoryData<TutorialState, string> Steps => new()
    {
        { start, "entry" },
        { live, "entry confirm play result" },
        { read_story_1, "storyTop story confirm play" },
        { area_talk, "worldMap enterCafe play" },
        { read_story_2, "entry storyTop story confirm play guid" },
    };

    [Theory]
    [MemberData(nameof(Steps))]
    public void The_program_may_end_at_any_checkpoint(TutorialState state, string checkPoints)
    {
        // "follow" doesn't count a checkpoint as reached on the title screen, so after each
        // restart the player must first get back into the game. The checkpoints have to be listed
        // in the order of play, as "follow" ends at once if the tutorial is already further.
        Begin(state);
        foreach (var checkPoint in checkPoints.Split(' '))
            Play($"follow {state} {checkPoint}", "wait 0.5", "restart");
        Finish(state);
    }

    [Theory]
    [MemberData(nameof(Steps))]
    public void Stray_taps_and_keys_neither_lead_out_nor_block(TutorialState state, string checkPoints)
    {
        Begin(state);
        // So that a seed's moves meet the same screens, however fast this machine loads.
        Game.WaitForLoading = TimeSpan.FromSeconds(5);
        // The position in the list serves as the seed, so each checkpoint gets moves of its own,
        // and the same ones in every run.
        foreach (var (seed, checkPoint) in checkPoints.Split(' ').Index())
            Play($"follow {state} {checkPoint}", "key Escape", $"roam 4 {seed}");
        Finish(state);
    }

    /// <summary>Neither the scene nor the answer to its report comes. Back in the list, the player sends the report again.</summary>
    [Theory]
    [InlineData(read_story_1)]
    [InlineData(read_story_2)]
    public void A_line_that_drops_as_a_chapter_begins_does_not_end_the_tutorial(TutorialState state)
    {
        Begin(state);
        // The server goes off once the chapter can be played and before it is begun, so the start
        // itself still works.
        Play(AnyError, $"follow {state} play", "server off", "tap WithoutVoice", "tap ConfirmCommonDialog/ConfirmButton");
        // The server has to be back before "Try again" is tapped, or the report would be lost once
        // more.
        Play("gone ScreenLayerEvent", "wait 1", "server on", "tap \"Try again\"", "expect GetRewardItemDialog");
        Finish(state);
    }

    /// <summary>Each request is refused once, and once more it is carried out but its answer is lost.</summary>
    [Theory]
    [InlineData(start, Areas, Chapter, Words, Name)]
    [InlineData(live, Name, "GET user/{user}", Result)]
    [InlineData(read_story_1, Chapter)]
    [InlineData(area_talk, Areas, Talk)]
    [InlineData(read_story_2, Chapter, Areas)]
    public void Every_request_may_fail(TutorialState state, params string[] requests)
    {
        Begin(state);
        // All failures are set up before the first step, two for each request: the start state has
        // four requests and so eight failures that Finish must get past.
        Play([.. requests.SelectMany(request => new[] { $"server fail {request} 500", $"server fail {request} cut" }), AnyError]);
        Finish(state);
    }

    [Theory]
    [InlineData(start, Name, "cut")]
    [InlineData(read_story_1, Chapter, "cut")]
    [InlineData(area_talk, Talk, "cut")]
    [InlineData(read_story_2, Chapter, "500")]
    [InlineData(area_talk, Areas, "500")]
    public void The_player_may_decline_to_try_again(TutorialState state, string request, string how)
    {
        Begin(state);
        // "on to" waits until the button has stayed free to touch for a second. Escape then
        // declines, and Finish shows that the step can still be done.
        Play(AnyError, $"server fail {request} {how}", "on to \"Try again\"", "key Escape", "gone \"Try again\"");
        Finish(state);
    }

    [Fact]
    public void Giving_up_the_download_of_the_opening_begins_it_again()
    {
        const int Tries = 4;
        Begin(start);
        // The refusals must outlast the tries that the game makes by itself, or "Try again"
        // wouldn't appear.
        Play([AnyError, .. Enumerable.Repeat("server fail GET assetbundle/sound/voice/scenario/mainstory1 500", Tries)]);
        Play("on to \"Try again\"", "key Escape", "expect Title/Touch");
        Finish(start);
    }

    [Fact]
    public void A_result_that_was_kept_on_the_device_passes_the_live_at_the_next_start()
    {
        Begin(live);
        // One refusal with 500 leaves the result unsent. The test stops at the notice without
        // tapping it and restarts, so the result can only come from the device.
        Play(AnyError, $"server fail {Result} 500", "follow live result", "on to ConfirmCommonDialog/ConfirmButton");
        Play("restart", "on to ConfirmCommonDialog/ConfirmButton", "expect \"The result of *\"", "on to Home/Stories");

        Assert.True(TutorialManager.Instance.IsAt(read_story_1, "storyTop"));
        // Finishes from read_story_1, not live, because the kept result has already moved the
        // tutorial on.
        Finish(read_story_1);
    }

    [Fact]
    public void A_refused_result_begins_the_live_again()
    {
        Begin(live);
        // Unlike a 500, a 400 is final: the notice leads back to the title, and Finish has to play
        // the live again.
        Play(AnyError, $"server fail {Result} 400", "on to \"This result can't be counted*\"", "key Escape", "expect Title/Touch");
        Finish(live);
    }

    void Begin(TutorialState state) => Start("--tutorial", $"{state}");

    /// <summary>
    /// Adding 1 relies on the order of the enum's values, so they must stay in the order of play.
    /// After the last state the tutorial is complete, and the player must also get to Home/Live.
    /// </summary>
    void Finish(TutorialState state)
    {
        Play($"follow {state + 1} entry");
        if (TutorialManager.Instance.IsComplete)
            Play("on to Home/Live");
    }
}
