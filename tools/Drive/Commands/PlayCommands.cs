/*
 * Plays songs through a component that a Performer object makes anew for each loaded scene. The
 * commands differ only in the factory they pass to From, which swaps the Performer and serves the
 * present scene at once. The factory runs again at later loads, so it must not depend on anything
 * that ends with a scene.
 */
using Lanelight.Engine;
using Lanelight.Play;

namespace Lanelight.Drive;

/// <summary>Commands that play songs.</summary>
static class PlayCommands
{
    /// <summary>
    /// The skill is read when the factory first runs, inside From, so an unknown one still ends
    /// this very command.
    /// </summary>
    [Command("perform SKILL", "plays this song and all later ones: perfect, great, miss, or so many milliseconds late")]
    static void Perform(Driver _, string skill) =>
        From(() => PlayerHand.From(skill) ?? throw new ScriptException("A hand plays perfect, great, miss, or some milliseconds late"));

    /// <summary>
    /// KeyPlayer counts in seconds: a JITTER of 20 becomes 0.02.
    /// </summary>
    [Command("perform keys JITTER SEED", "plays them on the keyboard, every press and release up to JITTER milliseconds early or late")]
    static void PerformWithKeys(Driver _, float jitter, int seed) => From(() => new KeyPlayer(jitter / 1000, seed));

    [Command("perform lanes KEYS", "the same, but with wrong keys: 1113555 plays each lane, from 0, with the key of the lane that stands there")]
    static void PerformWithWrongKeys(Driver _, string keys)
    {
        if (keys.Length != 7 || keys.Any(key => key is < '0' or > '6'))
            throw new ScriptException("It takes seven lanes, from 0 to 6");
        // The place in the list is the lane and the value the key: 1113555 becomes 1, 1, 1, 3, 5,
        // 5, 5, so lane 0 is played with the key of lane 1.
        From(() => new KeyPlayer(0, 0) { LanesPressed = [.. keys.Select(key => key - '0')] });
    }

    [Command("perform bounce MILLISECONDS", "the same with the right keys, each tapped twice with that time between")]
    static void PerformWithDoubleTaps(Driver _, float pause) => From(() => new KeyPlayer(0, 0) { Bounce = pause / 1000 });

    /// <summary>Puts a fresh player of this kind into every scene from now on, in place of any earlier kind.</summary>
    static void From(Func<Component> newHand)
    {
        Scene.Find<Performer>()?.Object.DestroyNow();
        Scene.Add(new SceneObject(nameof(Performer), new Performer(newHand))).Get<Performer>()!.TakeNewHand();
    }

    sealed class Performer(Func<Component> newHand) : Component
    {
        SceneObject? hand;

        public void TakeNewHand()
        {
            hand?.DestroyNow();
            hand = new SceneObject("Hand", newHand());
            Object.AddChild(hand);
        }

        protected override void OnWake()
        {
            // The object has to outlive scene changes, or nobody would be left to answer
            // Scene.Loaded.
            Scene.Keep(Object);
            Scene.Loaded += TakeNewHand;
        }

        protected override void OnDestroy() => Scene.Loaded -= TakeNewHand;
    }
}
