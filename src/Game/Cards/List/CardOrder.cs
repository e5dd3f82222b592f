using Lanelight.Client;
using Lanelight.Protocol;
using static Lanelight.Cards.ConstantValue;

namespace Lanelight.Cards;

/// <summary>What cards are sorted by. The numbers are saved with the player's choice, and the names end the keys of their texts.</summary>
public enum SortKey { paramAll, paramPerformance, paramTechnique, paramVisual, timestamp, rarity, level, skillLevel }

public static class ConstantValue
{
    public enum SortingOrder { desc, asc }
}

/// <summary>Filter and order of the card list.</summary>
public static class CardOrder
{
    /// <summary>The entries that have one of the attributes and belong to one of the bands. The others lose their selection.</summary>
    public static List<SituationData> setupShowData(IEnumerable<SituationData> entries, IReadOnlyList<SituationAttribute> attributes,
        IReadOnlyList<MasterBand> bands)
    {
        var attributeNames = attributes.Select(attribute => attribute.ToString()).ToHashSet(StringComparer.OrdinalIgnoreCase);
        var bandIds = bands.Select(band => band.bandId).ToHashSet();
        List<SituationData> shown = [];
        foreach (var entry in entries)
        {
            var card = entry.CharacterSituation;
            var bandId = MasterDataManager.Instance.GetMasterCharacterInfo(card.characterId)?.bandId ?? 0;
            if (attributeNames.Contains(card.attribute ?? "") && bandIds.Contains(bandId))
                shown.Add(entry);
            else if (entry.IsSelected)
                entry.IsSelected = false;
        }
        return shown;
    }

    /// <summary>Stable in both directions: entries with equal keys keep their order.</summary>
    public static IEnumerable<SituationData> setupSort(IEnumerable<SituationData> entries, SortKey key, SortingOrder order) =>
        order == SortingOrder.asc ? entries.OrderBy(entry => ValueOf(entry, key)) : entries.OrderByDescending(entry => ValueOf(entry, key));

    public static ulong ValueOf(SituationData entry, SortKey key)
    {
        SortSituation Row() => new(entry.UserSituation, entry.CharacterSituation);
        return key switch
        {
            SortKey.paramAll => (ulong)Row().paramSum,
            SortKey.paramPerformance => Row().paramPerformance,
            SortKey.paramTechnique => Row().paramTechnique,
            SortKey.paramVisual => Row().paramVisual,
            SortKey.rarity => entry.CharacterSituation.rarity,
            SortKey.level => entry.UserSituation.level,
            SortKey.skillLevel => entry.UserSituation.skillLevel,
            _ => entry.UserSituation.createdAt,
        };
    }
}
