/*
 * Plays songs through a hand, a component that a Performer object makes anew for each loaded
 * scene. The two commands only choose the factory for that hand and give it to From, which removes
 * the earlier Performer, adds a new one and gives the present scene its hand at once.
 */
using Lanelight.Engine;
using Lanelight.Play;

namespace Lanelight.Drive;

/// <summary>Commands that play songs.</summary>
static class Performing
{
    [Command("perform SKILL", "plays this song and all later ones: perfect, great, miss, or so many milliseconds late")]
    static void Perform(Driver _, string skill) =>
        From(() => PlayerHand.From(skill) ?? throw new ScriptException("A hand plays perfect, great, miss, or some milliseconds late"));

    [Command("perform keys JITTER SEED", "plays them on the keyboard, every press and release up to JITTER milliseconds early or late")]
    static void PerformWithKeys(Driver _, float jitter, int seed) => From(() => new KeyPlayer(jitter / 1000, seed));

    /// <summary>From now on every scene gets a fresh hand of this kind, in place of any earlier kind.</summary>
    static void From(Func<Component> newHand)
    {
        // The earlier Performer goes first, and its OnDestroy leaves Scene.Loaded; otherwise both
        // would go on making hands.
        Scene.Find<Performer>()?.Object.DestroyNow();
        // Scene.Loaded speaks only for later scenes, so the present one needs this call.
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
            Scene.Keep(Object);
            Scene.Loaded += TakeNewHand;
        }

        protected override void OnDestroy() => Scene.Loaded -= TakeNewHand;
    }
}
