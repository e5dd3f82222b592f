/*
 * Shows what a live's spent boosts brought, in three forms: a large plate, a small line that
 * slides in, and an effect over the result. Each has a Template that builds it and a Setup that
 * takes the boosts spent and the rate. Setup only writes texts, while the movement of the last two
 * comes from the clip in their animator. The rate's text is made in one place, Times, so that it
 * reads the same in each form.
 */
using System.Numerics;

namespace Lanelight.Events;

/// <summary>The boosts that a live has spent and the rate that they brought, as a plate below the rewards.</summary>
public sealed class LiveBoostLabelLarge : Component, ITemplate
{
    /// <summary>
    /// Made with the component, so that Template can place the same labels that Setup later writes
    /// to.
    /// </summary>
    public Label LbCountLabel { get; } = Label("Count", Type.Heading.In(Palette.Paper)).At(-74, 0);
    public Label RateLabel { get; } = Label("Rate", Type.Page.In(Palette.Sun)).ToTheLeft().Within(68).At(122, 0);

    public static SceneObject Template()
    {
        var tile = new LiveBoostLabelLarge();
        return Picture("LiveBoostLabelLarge", "plate_dark", 280, 56).Object.AddChildren(
            Picture("Icon", "icon_boost", 48, 48).At(-108, 0),
            tile.LbCountLabel,
            tile.RateLabel,
            Label("Caption", Type.Row.Sized(18).In(Palette.Paper), Word("live_reward_liveBoostEffectText")).Within(100)).Add(tile);
    }

    public void Setup(uint lbCount, uint lbBonus) => (LbCountLabel.Text, RateLabel.Text) = ($"{lbCount}", Times(lbBonus));

    /// <summary>
    /// Puts the number before the translated times word, with no space between them.
    /// </summary>
    internal static string Times(uint rate) => $"{rate}{Word("word_times")}";
}

/// <summary>The same in one line. It slides in when it is switched on; its animator tells when it has arrived.</summary>
public sealed class LiveBoostLabelSmall : Component, ITemplate
{
    public Label LbCountLabel { get; } = Label("Count", Type.Strong.In(Palette.Paper)).At(-66, 0);
    public Label TextLabel { get; } = Label("Text", Type.Row.Sized(18).In(Palette.Paper)).Within(90).At(0, 0);
    public Label RateLabel { get; } = Label("Rate", Type.Heading.In(Palette.Sun)).ToTheLeft().Within(56).At(106, 0);

    public static SceneObject Template()
    {
        var line = new LiveBoostLabelSmall();
        var chip = Picture("Chip", "plate_dark", 240, 40).Object
            .AddChildren(Picture("Icon", "icon_boost", 38, 38).At(-94, 0), line.LbCountLabel, line.TextLabel, line.RateLabel)
            .Add(new Panel());
        // The line comes from 80 units to the left in 0.3 seconds and is fully visible after half
        // of that. The tracks find their target by the name "Chip", so the name has to match the
        // picture above.
        var slide = new Clip("live_boost_label_in", 0.3f)
            .Move("Chip", (0, new Vector2(-80, 0)), (0.3f, Vector2.Zero, Ease.BackOut))
            .Fade("Chip", (0, 0), (0.15f, 1));
        // The animator sits on the outer group because the clip looks for the chip below it. The
        // group's own place stays free for the screen to set.
        return Group("LiveBoostLabelSmall", chip).Add(line).Add(new Animator { Controller = new AnimatorController(slide) });
    }

    public void Setup(uint lbCount, uint lbBonus) =>
        (LbCountLabel.Text, TextLabel.Text, RateLabel.Text) = ($"{lbCount}", Word("word_reward"), LiveBoostLabelLarge.Times(lbBonus));
}

/// <summary>
/// Announces the boosts of a live over its result: the words pop up when it is switched on, a second copy of them flares
/// out, and both leave. Its animator tells when that is over.
/// </summary>
public sealed class LiveBoostResultEffect : Component, ITemplate
{
    /// <summary>
    /// The first copy is the words that stay, the second the flare. Each needs its own labels, as
    /// they stand in two separate groups.
    /// </summary>
    public required IReadOnlyList<(Label Count, Label Text, Label Rate)> Copies { get; init; }

    public static SceneObject Template()
    {
        var effect = new LiveBoostResultEffect { Copies = [Labels(), Labels()] };
        // The words grow to full size in 0.25 seconds, hold until 0.9 and are gone at 1.1. The
        // flare stays unseen until 0.24, appears at 0.25 just as the words reach full size, then
        // grows to 1.6 times and fades out by 0.7. Changing the first growth means moving the
        // flare's start with it.
        var pop = new Clip("live_boost_effect", 1.1f)
            .Scale("Words", (0, 0), (0.25f, 1, Ease.BackOut))
            .Fade("Words", (0, 1), (0.9f, 1), (1.1f, 0))
            .Scale("Flare", (0, 1), (0.25f, 1), (0.7f, 1.6f, Ease.QuadOut))
            .Fade("Flare", (0, 0), (0.24f, 0), (0.25f, 0.7f), (0.7f, 0));
        // Given to the words alone, so the flare consists of the icon and texts without a dark
        // plate.
        var plate = Picture("Plate", "leaning", 430, 156).Tinted(Palette.Dusk.WithAlpha(0.92f)).At(-20, 0);
        return Group("LiveBoostResultEffect", Words("Words", effect.Copies[0], plate), Words("Flare", effect.Copies[1]))
            .Add(effect).Add(new Animator { Controller = new AnimatorController(pop) });

        // Both copies use the same places and sizes, so the flare starts exactly over the words.
        static (Label, Label, Label) Labels() =>
            (Large("Count", 44).At(-96, -36), Large("Text", 32).At(56, 44), Large("Rate", 84).At(56, -22));

        // The colour hangs on the name: "Rate" gets the accent, other names the plain one.
        static Label Large(string name, float size) => Label(name, Type.Page.Sized(size).In(name == "Rate" ? Palette.Sun : Palette.Paper));

        // The extra objects come first in the group, ahead of the icon and labels that belong on
        // top of them.
        static SceneObject Words(string name, (Label Count, Label Text, Label Rate) labels, params SceneObject[] behind) =>
            Group(name, [.. behind, Picture("Icon", "icon_boost", 130, 130).At(-140, 0), labels.Count, labels.Text, labels.Rate])
                .Add(new Panel());
    }

    public void Setup(uint lbCount, uint lbBonus)
    {
        // Both copies get the same texts, or the flare would differ from the words that it grows
        // out of.
        foreach (var (count, text, rate) in Copies)
            (count.Text, text.Text, rate.Text) =
                ($"{lbCount}", Word("live_reward_liveBoostEffectText"), LiveBoostLabelLarge.Times(lbBonus));
    }
}
