using Lanelight.Protocol;

namespace Lanelight.Server.Gacha;

/// <summary>Draws cards by the rates that the game publishes: first the rarity, then a card of it by weight.</summary>
static class Lottery
{
    /// <summary>The cards of one spin. A guarantee for one card holds for the last.</summary>
    public static IEnumerable<MasterGachaDetail> Spin(MasterGacha gacha, MasterGachaPaymentMethod method, Random random)
    {
        for (var card = 1; card <= method.count; card++)
            yield return Draw(gacha, method.GuaranteesOneCard && card < method.count ? 0 : method.GuaranteedRarity, random);
    }

    static MasterGachaDetail Draw(MasterGacha gacha, uint guaranteedRarity, Random random)
    {
        var rarity = Pick(gacha.rates!, row => gacha.RateOf(row.rarityIndex, guaranteedRarity), random).rarityIndex;
        return Pick(gacha.details!, card => card.rarityIndex == rarity ? card.weight : 0, random);
    }

    static T Pick<T>(T[] choices, Func<T, double> weightOf, Random random)
    {
        var (point, passed) = (random.NextDouble() * choices.Sum(weightOf), 0.0);
        foreach (var choice in choices)
            if ((passed += weightOf(choice)) > point)
                return choice;
        throw new InvalidOperationException("A gacha has nothing to draw");
    }
}
