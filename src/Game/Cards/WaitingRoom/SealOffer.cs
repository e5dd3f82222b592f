using Lanelight.Client;

namespace Lanelight.Cards;

/// <summary>How many duplicates some cards have, and the seals that they would bring.</summary>
public readonly record struct SealOffer(long Cards, long Seals)
{
    public static SealOffer For(IEnumerable<SituationData> entries) => entries.Aggregate(new SealOffer(), (sum, entry) =>
    {
        long duplicates = entry.UserSituation.duplicateCount;
        var each = MasterDataManager.Instance.GetMasterCharacterRarityMap()?.Get(entry.CharacterSituation.rarity)?.seal ?? 0;
        return new(sum.Cards + duplicates, sum.Seals + each * duplicates);
    });
}
