/*
 * Works as a lottery: Weight says how many lots a drop gets for this difficulty and deck, and each
 * box draws from the whole pot, so several boxes may hold the same thing.
 */
using Lanelight.Protocol;

namespace Lanelight.Server.Lives;

/// <summary>Draws what a live drops.</summary>
static class Drops
{
    /// <summary>The coins, then one entry for each box. Every amount is a multiple of the boosts' rate.</summary>
    public static PlayerResourceList Draw(World world, LivePay pay, IReadOnlyList<Performer> deck, uint rate)
    {
        // At least one lot must come of this, since GetItems refuses an empty pot.
        LiveDrop[] lots = [.. world.LivePay.drops!.SelectMany(drop => Enumerable.Repeat(drop, Weight(drop, pay.difficulty, deck)))];
        return new()
        {
            entries =
            [
                new() { resourceType = nameof(GameDefine.ResourceType.coin), quantity = pay.coins * rate },
                .. world.Random.GetItems(lots, (int)pay.boxes).Select(drop => new PlayerResource
                {
                    resourceType = drop.resourceType,
                    resourceId = drop.resourceId,
                    quantity = drop.quantity * rate,
                }),
            ],
        };
    }

    static int Weight(LiveDrop drop, string? difficulty, IReadOnlyList<Performer> deck)
    {
        var each = (int)(difficulty switch { "easy" => drop.easy, "normal" => drop.normal, "hard" => drop.hard, _ => drop.expert });
        // The attribute is tested first, so a drop that also names a band ignores the band. With a
        // weight of 3 and two matching cards it gets 6 lots; with none matching it can't drop.
        return drop.attribute != null ? each * deck.Count(member => member.Card.attribute == drop.attribute)
            : drop.bandId != 0 ? each * deck.Count(member => member.BandId == drop.bandId)
            : each;
    }
}
