using System.Numerics;
using Lanelight.Boot;
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Engine;
using Lanelight.Frame;
using Lanelight.Play;

namespace Lanelight.Game.Tests.Play;

/// <summary>
/// The real scene of a play, past its opening, with a chart of the test's own at 120 beats a minute: a bar takes two
/// seconds. Music runs along in silence, as fast as the test steps.
/// </summary>
public abstract class LivePlayTest : DeviceTest
{
    protected const int BarSteps = 192;

    /// <summary>Nothing is drawn here; the journeys' plays load their pictures.</summary>
    protected LivePlayTest() => TextureMemory.LoadsAhead = false;

    protected List<(int Lane, JudgeNoteType Type, NoteResultType Result)> Judged { get; } = [];

    protected static InGameManager Game => Scene.Find<InGameManager>()!;

    protected static InGameRecord Record => Game.InGameRecord_;

    protected static RhythmGameStartData Start => RhythmGameStartData.Instance;

    /// <summary>Whether the deck's members stand on the stage. Loading their pictures and voices takes most of a test's time.</summary>
    protected bool HasBand { get; set; }

    public override void Dispose()
    {
        base.Dispose();
        TextureMemory.LoadsAhead = true;
        GC.SuppressFinalize(this);
    }

    /// <summary>Up to where a test may still change what was chosen: the play's scene comes with the next step.</summary>
    protected static void Choose(int song, string difficulty, int? players = null)
    {
        App.Begin();
        Scene.Register(SceneNames.RhythmGame, () => RhythmGameScene.Build());
        DirectPlay.Load(song, difficulty, players);
        StepUntil(() => UserDataManager.Instance?.UserInfo != null);
    }

    /// <summary>Opens a song's play up to its first pass.</summary>
    protected void Open(int song = 7, string difficulty = "easy", Action? prepare = null, int? players = null)
    {
        Choose(song, difficulty, players);
        if (!HasBand)
            Start.DeckUserSituationArray = [.. Start.DeckUserSituationArray.Select(member => member with { UserSituationData = null })];
        if (prepare != null)
        {
            // The saved settings would replace what the test prepares.
            SettingsManager.Instance.Remove();
            prepare();
        }
        StepUntil(() => Scene.Find<InGameManager>()?.GameStateCurrent_ >= GameState.PlayingNone);
    }

    /// <summary>Begins a play of just these lines, with this piece of music.</summary>
    protected void Begin(string[] lines, string music = "salt-and-citrus", Action? prepare = null, int? players = null)
    {
        Open(prepare: prepare, players: players);
        var loading = SoundManager.Instance.StartRoutine(SoundManager.Instance.LoadSoundBundleAsync("sound/chorus007"));
        Start.BgmId = music;
        StepUntil(() => loading.HasEnded);
        Game.OnJudgeNote += (lane, type, result, _) => Judged.Add(((int)lane, type, result));
        Game.Begin(PlayableChart.Read(PlayTest.Chart(lines!), Start.GameStyle));
        Game.MusicManager_.LoadMusic();
        Game.ChangeGameState(GameState.PlayingNone);
        Step();
    }

    /// <summary>Until a touch made now is judged so many frames after a place of the song.</summary>
    protected static void StepTo(int position, int framesLate = 0) =>
        StepUntil(() => Game.NoteManager_.SecondsSince(position) * Time.StepsPerSecond >= framesLate - 0.5);

    protected static Vector2 Lane(float lane) =>
        Vector2.Lerp(Game.ScreenPointOf((int)lane), Game.ScreenPointOf(Math.Min(6, (int)lane + 1)), lane - (int)lane);

    protected static void Press(float lane, int finger = 1)
    {
        Input.Press(finger, Lane(lane));
        Step();
    }

    protected static void Move(float lane, int finger = 1, float up = 0)
    {
        Input.Move(finger, Lane(lane) + new Vector2(0, up * Display.Width / 2));
        Step();
    }

    protected static void Lift(int finger = 1)
    {
        Input.Lift(finger);
        Step();
    }

    /// <summary>What the program says when the play has ended, after this.</summary>
    protected static string Outcome(Action? last = null)
    {
        var output = Console.Out;
        using var text = new StringWriter();
        Console.SetOut(text);
        last?.Invoke();
        StepUntil(() => App.IsEnding);
        Console.SetOut(output);
        return text.ToString().Trim();
    }

    protected override bool Ignores(LogEntry error) => error.Text.StartsWith("There is no cue");
}
