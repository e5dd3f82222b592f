/*
 * Runs one step of the results: the boosts' large effect appears first, then the small label, and
 * at the end the drop item counts its amounts up. Play takes a continuation that is called
 * directly when no boosts were spent, and otherwise travels through the routine into the drop
 * item. Template leaves both parts hidden, so the routine fills each with its numbers before
 * Present switches it on.
 */
using System.Collections;
using Lanelight.Content;
using Lanelight.Events;
using static Lanelight.Results.ResultTemplates;

namespace Lanelight.Results;

/// <summary>Announces the boosts that a live has spent, then lets its drops multiply.</summary>
public sealed class LiveBoostShow : Component, ITemplate
{
    public required LiveBoostResultEffect Effect { get; init; }
    public required LiveBoostLabelSmall SmallLabel { get; init; }

    public static SceneObject Template()
    {
        var show = new LiveBoostShow
        {
            Effect = LiveBoostResultEffect.Template().Hidden().Get<LiveBoostResultEffect>()!,
            SmallLabel = LiveBoostLabelSmall.Template().At(SheetX - 116, -323).KeepsBottom().Hidden().Get<LiveBoostLabelSmall>()!,
        };
        // Below the drops that it is about to multiply, and beside the members.
        var plate = Group("Plate", show.Effect).At(SheetX, -318).KeepsBottom().Sized(0.6f);
        return Group("LiveBoost", show.SmallLabel, plate).Add(new Panel()).Add(show);
    }

    /// <summary>Goes on at once for a live without boosts.</summary>
    public void Play(LiveResultTransferData record, LiveResultDropItem dropItem, Action then)
    {
        if (record.HasUsedLiveBoost)
            StartRoutine(playLiveBoostAnimation(record, dropItem, then));
        else
            then();
    }

    IEnumerator playLiveBoostAnimation(LiveResultTransferData record, LiveResultDropItem dropItem, Action then)
    {
        Effect.Setup(record.LbUseCount, record.LbBonus);
        SmallLabel.Setup(record.LbUseCount, record.LbBonus);
        yield return Present(Effect, "SE_LIVEBOOST_DISPLAY");
        yield return Present(SmallLabel, "SE_LIVEBOOST_SLIDE");
        // The continuation is handed on instead of called here, so the caller goes on only when
        // the amounts have been counted up.
        dropItem.ToMultiplyLiveBoostRatio(then);
    }

    /// <summary>
    /// Yielding the returned wait holds the routine until the part's animation is over, which keeps
    /// the label from appearing during the effect.
    /// </summary>
    static Wait Present(SceneObject part, string sound)
    {
        SoundManager.Instance.PlaySEOneShot(sound);
        part.Active = true;
        return SceneObjectUtility.WaitForAnimation(part.Get<Animator>()!, 0);
    }
}
