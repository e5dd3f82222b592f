/*
 * Flies one gain from where it pops out to its gauge. SetItemInfo picks the pictures, texts and
 * colour and comes before Play, which makes two moves in a row while a routine opens and shuts the
 * belt. At the landing Play only reports to its caller; the chip stays until Destroy is called,
 * which waits for the sparks, reports again and removes the object.
 */
using System.Collections;
using System.Numerics;
using static Lanelight.Protocol.GameDefine;

namespace Lanelight.Map;

/// <summary>One gain of a talk. The id is the band's for band experience.</summary>
public sealed record RewardData(ResourceType itemType, int itemId, int quantity);

/// <summary>A gain on its way: it pops out, shows its amount on a belt at a turning point, and dives into its gauge.</summary>
public sealed class AreaRewardChip : Component, ITemplate
{
    const float LegSeconds = 0.75f, BeltWidth = 130;

    /// <summary>By band id from 1 on: how its chip's pictures and its colours are named.</summary>
    static readonly (string Pictures, string Colours)[] Bands =
        [("corv", "corv"), ("ebbenhall", "ebbenhall"), ("tamb", "tbx"), ("solvin", "solvin"), ("nightvane", "nightvane")];

    readonly Sprite back = Picture("back", "");
    readonly Label amount = Label("amount", Type.Strong).At(0, -34);

    readonly NameBeltContainer nameBelt = new()
    {
        BeltSprite = Picture("Belt", "rankexp_2", 0, 44),
        NameLabel = Label("Text", Type.Heading.In(Palette.Paper)).Within(BeltWidth - 50),
        MaxBeltSize = BeltWidth,
    };

    /// <summary>
    /// Started by Play. Its 2 × 0.75 = 1.5 seconds cover both legs of the flight, and the last
    /// sparks may live up to 0.5 seconds longer.
    /// </summary>
    readonly ParticleSystem effect = new()
    {
        Image = Art.Image("spark"),
        PlaysByItself = false,
        StaysBehind = true,
        Duration = 2 * LegSeconds,
        Rate = 26,
        Lifetime = (0.3f, 0.5f),
        Size = (16, 34),
        Distance = (10, 34),
        Speed = (20, 80),
        SizeOverLife = [(0, 0.4f), (0.2f, 1), (1, 0)],
    };

    /// <summary>
    /// Null until SetItemInfo has been called.
    /// </summary>
    public RewardData Reward { get; private set; } = null!;

    public static SceneObject Template()
    {
        var chip = new AreaRewardChip();
        var belt = Group("NameBelt", chip.nameBelt.BeltSprite, chip.nameBelt.NameLabel).Add(chip.nameBelt);
        chip.back.Object.Sized(1.7f);
        // Later children lie in front, so the belt comes out from behind the picture and the
        // amount is on top.
        return Group("Chip", Group("Effect").Add(chip.effect), belt, chip.back, chip.amount).Add(chip);
    }

    /// <summary>A kind of reward that has no look gives an empty chip.</summary>
    public void SetItemInfo(RewardData reward)
    {
        Reward = reward;
        // Band 3 takes Bands[2]: pictures named "tamb", colours named "tbx". The range keeps the
        // index inside the table, so band 6 falls to the next case and looks like rank experience.
        // The "is var" always matches and only names the pair.
        var (picture, belt, color) = reward switch
        {
            { itemType: ResourceType.band_exp, itemId: >= 1 and <= 5 } when Bands[reward.itemId - 1] is var (name, colours) =>
                ($"bandexp_{name}_1", $"bandexp_{name}_2", Palette.OfBand(colours).Main),
            { itemType: ResourceType.band_exp or ResourceType.rank_exp } => ("rankexp_1", "rankexp_2", Palette.Pink),
            { itemType: ResourceType.coin } => ("icon_money_middle", "rankexp_2", Palette.Pink),
            { itemType: ResourceType.item } => ("sign_present", "rankexp_2", Palette.Grape),
            _ => ("", "", Color.White),
        };
        back.ImageName = picture;
        back.AtNaturalSize();
        // An item has its amount below the picture, as "×3", and a word on the belt. Other kinds
        // have the bare number on the belt, and a kind without a look has neither.
        var (isItem, getFont) = (reward.itemType == ResourceType.item, nameBelt.NameLabel);
        amount.Text = isItem ? $"×{reward.quantity:N0}" : "";
        nameBelt.SetBeltSpriteName(belt);
        nameBelt.SetNameText(isItem ? Word("word_rewardItemName") : picture.Length > 0 ? $"{reward.quantity}" : "");
        getFont.Outlined(color, 3);
        effect.StartColor = reward.itemType == ResourceType.band_exp ? color : Color.White;
    }

    /// <param name="finalPoint">Asked when the chip turns, since its gauge may still be moving before that.</param>
    public void Play(Vector3 startPoint, Vector3 pathPoint, Func<Vector3> finalPoint, Action<AreaRewardChip> onFinished)
    {
        (Object.Position, Object.Scale) = (startPoint, Vector2.Zero);
        Object.Jump();
        effect.Play();
        StartRoutine(OpenBelt(0.2f, 0.75f, isFlip: pathPoint.X >= 0));
        Object.ScaleTo(1, 0.25f, Ease.Linear);
        Object.MoveTo(pathPoint, LegSeconds, Ease.CubicOut).Then(() =>
        {
            // The shrinking runs from 0.5 to 0.8 seconds of a leg of 0.75, so about a sixth of the
            // size is left at the landing.
            Object.ScaleTo(0, 0.3f, Ease.Linear).After(0.5f);
            Object.MoveTo(finalPoint(), LegSeconds, Ease.QuartIn).Then(() => onFinished(this));
        });
    }

    /// <summary>Goes when its last spark has.</summary>
    public void Destroy(Action onDestroyed) => StartRoutine(FadeAway(onDestroyed));

    /// <summary>
    /// The belt opens 0.2 seconds after the start and closes at 0.95, so it is out when the chip
    /// turns at 0.75. A chip that turns right of the middle, or on it, has its belt flipped.
    /// </summary>
    IEnumerator OpenBelt(float delayTime, float viewTime, bool isFlip)
    {
        nameBelt.BeltSprite.Object.X = isFlip ? -22 : 22;
        yield return Wait.Seconds(delayTime);
        nameBelt.Open(isFlip: isFlip);
        yield return Wait.Seconds(viewTime);
        nameBelt.Close();
    }

    IEnumerator FadeAway(Action onDestroyed)
    {
        while (effect.IsPlaying)
            yield return null;
        // The caller hears of it while the object still exists. If the sparks are gone already, no
        // frame is waited for.
        onDestroyed();
        Object.Destroy();
    }
}
