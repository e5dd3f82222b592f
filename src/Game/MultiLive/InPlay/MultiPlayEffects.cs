/*
 * Plays the short announcements of a co-op live: the word for a reached or missed target, and the
 * line about a combo bonus. For the words, the base class owns the frame in Run: it dims the
 * screen, hands over to Present of the subclass, and then shrinks the word and lifts the dimming.
 * The bonus line is separate and only slides through. OnWake hides or moves away what Play will
 * bring in, so it has to come first, and each Play calls its callback once the whole run is over.
 */
using System.Collections;
using System.Numerics;
using Lanelight.Play;

namespace Lanelight.MultiLive;

/// <summary>A word that comes letter by letter over a dimmed screen, and then shrinks to a place of rest.</summary>
public abstract class MultiPlayWordEffect : Component
{
    const float DimSeconds = 0.25f, Advance = 104;

    public required Image Dimmer { get; init; }

    /// <summary>Holds the letters, and nothing else.</summary>
    public required SceneObject Letters { get; init; }

    /// <summary>
    /// The place of rest for the group of letters as a whole; the letters keep their places within
    /// it.
    /// </summary>
    public Vector3 LastPosition { get; init; } = new(0, 250, 0);

    public bool PlayOnAwake { get; init; }

    public void Play(Action? onFinished = null) => StartRoutine(Run(onFinished));

    protected static Image NewDimmer() => Fill("Dimmer", Color.Black.WithAlpha(0), Display.ManualWidth, 1000);

    /// <summary>
    /// Makes one label for each character, centred around zero. Five letters stand at -208, -104,
    /// 0, 104 and 208; dividing by 2f keeps an even number centred too, so four stand at -156, -52,
    /// 52 and 156.
    /// </summary>
    protected static SceneObject NewLetters(string key, Color color)
    {
        var word = Word(key);
        return Group("Letters", [.. word.Select((letter, i) =>
            Label($"{i}", new Type(130, Fonts.Heavy, color), $"{letter}").Outlined(Palette.Night, 4)
            .At(Advance * (i - (word.Length - 1) / 2f), 0).Object)]);
    }

    /// <summary>From the beginning of the dimming until the word has stood long enough.</summary>
    protected abstract IEnumerator Present(float dimSeconds);

    /// <summary>
    /// The letter is active at once but fully transparent, so during the delay it is there without
    /// being seen. It must carry a Label.
    /// </summary>
    protected static void FadeIn(SceneObject letter, float seconds, float delay = 0)
    {
        (letter.Active, letter.Get<Label>()!.Alpha) = (true, 0);
        letter.FadeTo(1, seconds, Ease.Linear).After(delay);
    }

    protected override void OnWake()
    {
        Dimmer.Object.Active = false;
        foreach (var letter in Letters.Children)
            letter.Active = false;
        // Has to follow the hiding above, because the run makes the dimmer active again.
        if (PlayOnAwake)
            Play();
    }

    IEnumerator Run(Action? onFinished)
    {
        (Dimmer.Object.Active, Dimmer.Alpha) = (true, 0);
        Dimmer.Object.FadeTo(0.5f, DimSeconds, Ease.Linear);
        // Present begins together with the dimming and doesn't follow it, so each subclass waits
        // out dimSeconds itself before its letters come.
        yield return Present(DimSeconds);
        // The three movements start together and take equally long, so a single wait covers them.
        // The letters stay visible at their place of rest; only the dimmer is switched off.
        Dimmer.Object.FadeTo(0, DimSeconds, Ease.Linear);
        Letters.MoveTo(LastPosition, DimSeconds, Ease.CubicOut);
        Letters.ScaleTo(0.3f, DimSeconds, Ease.CubicOut);
        yield return Wait.Seconds(DimSeconds);
        Dimmer.Object.Active = false;
        onFinished?.Invoke();
    }
}

/// <summary>The room has reached its target: all letters land at once, in light and paper.</summary>
public sealed class MultiPlayClearEffect : MultiPlayWordEffect
{
    const float LandSeconds = 0.1f, StandSeconds = 1.5f;

    public required SceneObject PaperParticle { get; init; }

    /// <summary>The rays behind the word, with its sparkles.</summary>
    public required SceneObject LightObject { get; init; }

    public static SceneObject Template()
    {
        var atlas = PlayArt.Atlas("Atlas/Play/EffectAtlas");
        var sparkles = new ParticleSystem
        {
            Image = atlas["spark_star"],
            StartColor = Palette.Sun,
            Burst = 40,
            Lifetime = (0.5f, 1.2f),
            Size = (24, 64),
            Speed = (150, 520),
            SizeOverLife = [(0, 1), (1, 0)],
        };
        var rays = new Sprite { Atlas = atlas, ImageName = "rays", Width = 760, Height = 760, Color = Palette.Sun };
        // Rays and sparkles share one hidden group, so Present can switch both with a single flag.
        var light = Group("Light", new SceneObject("Rays", rays), new SceneObject("Sparkles", sparkles)).Hidden();
        var (dimmer, papers, letters) = (NewDimmer(), Overlays.Papers().Hidden(), NewLetters("multiPlay_effect_clear", Palette.Sun));
        return Group(nameof(MultiPlayClearEffect), dimmer, light, papers, letters)
            .Add(new MultiPlayClearEffect { Dimmer = dimmer, Letters = letters, PaperParticle = papers, LightObject = light });
    }

    /// <summary>
    /// The papers start with the dimming and aren't stopped here. The letters follow after 0.25
    /// seconds, land in 0.1 and stand for 1.5; with the closing 0.25 of Run the whole effect takes
    /// 2.1 seconds.
    /// </summary>
    protected override IEnumerator Present(float dimSeconds)
    {
        PaperParticle.Active = true;
        yield return Wait.Seconds(dimSeconds);
        foreach (var letter in Letters.Children)
        {
            FadeIn(letter, LandSeconds);
            // Starts at four times the size and shrinks while the letter fades in, which makes it
            // seem to fall onto the screen from the front.
            letter.Sized(4).ScaleTo(1, LandSeconds, Ease.Linear);
        }
        yield return Wait.Seconds(LandSeconds);
        LightObject.Active = true;
        yield return Wait.Seconds(StandSeconds);
        // The light goes out before Run moves the word, since it isn't part of Letters and would
        // stay behind in the middle.
        LightObject.Active = false;
    }
}

/// <summary>The room has missed its target: the letters drop one after another.</summary>
public sealed class MultiPlayFailedEffect : MultiPlayWordEffect
{
    const float Apart = 0.125f, FallSeconds = 0.1f, FadeSeconds = 0.025f, Height = 500, StandSeconds = 1;

    public static SceneObject Template()
    {
        var (dimmer, letters) = (NewDimmer(), NewLetters("multiPlay_effect_failed", Color.FromHex("58C6FF")));
        return Group(nameof(MultiPlayFailedEffect), dimmer, letters).Add(new MultiPlayFailedEffect { Dimmer = dimmer, Letters = letters });
    }

    protected override IEnumerator Present(float dimSeconds)
    {
        yield return Wait.Seconds(dimSeconds);
        // The loop doesn't wait: all letters are set off in the same frame, and their delays keep
        // them apart. The third one, with index 2, starts after 0.25 seconds.
        foreach (var (i, letter) in Letters.Children.Index())
        {
            FadeIn(letter, FadeSeconds, Apart * i);
            // Only the height changes; X is the place that NewLetters gave the letter.
            letter.At(letter.X, Height).MoveTo(new Vector3(letter.X, 0, 0), FallSeconds, Ease.Linear).After(Apart * i);
        }
        // The last letter sets the length. With six letters it starts after 0.625 seconds and
        // lands at 0.725, and the word then stands for one second more, 1.725 in all.
        yield return Wait.Seconds(Apart * (Letters.Children.Count - 1) + FallSeconds + StandSeconds);
    }
}

/// <summary>A line about a bonus that comes down from above the screen, rests, and leaves below it.</summary>
public sealed class MultiPlayComboAttackBonusEffect : Component
{
    const float animationDuration = 1, textStopDuration = 1, afterAnimationDuration = 1, Beyond = 1000;

    Vector3 textLabelDefaultPosition;

    public required Label TextLabel { get; init; }

    public static SceneObject Template()
    {
        var text = Label("Text", new Type(64, Fonts.Heavy, Palette.Sun), Word("multiPlay_effect_comboBonus")).Outlined(Palette.Night, 4);
        return Group(nameof(MultiPlayComboAttackBonusEffect), text).Add(new MultiPlayComboAttackBonusEffect { TextLabel = text });
    }

    public void Play(Action? onFinished = null) => StartRoutine(Run(onFinished));

    protected override void OnWake()
    {
        // The place from Template is kept before the label is moved out of sight; in the other
        // order the line would come to rest above the screen.
        textLabelDefaultPosition = TextLabel.Object.Position;
        TextLabel.Object.Y = Beyond;
    }

    /// <summary>
    /// The line takes one second to come, rests for one and leaves in one. The callback follows
    /// after a further second with nothing to see, four seconds after the start.
    /// </summary>
    IEnumerator Run(Action? onFinished)
    {
        TextLabel.Object.MoveTo(textLabelDefaultPosition, animationDuration, Ease.CubicOut);
        yield return Wait.Seconds(animationDuration + textStopDuration);
        // Leaves straight down: the copy keeps the other coordinates of the resting place and
        // changes only Y, to -1000.
        TextLabel.Object.MoveTo(textLabelDefaultPosition with { Y = -Beyond }, animationDuration, Ease.CubicIn);
        yield return Wait.Seconds(animationDuration);
        TextLabel.Enabled = false;
        yield return Wait.Seconds(afterAnimationDuration);
        onFinished?.Invoke();
    }
}
