using Lanelight.Cards;
using Lanelight.Client;
using Lanelight.Protocol;

namespace Lanelight.Results;

/// <summary>Who plays in which band.</summary>
public static class BandUtility
{
    /// <summary>With the leader in the middle.</summary>
    public static List<uint> GetBandMemberCharacterIdList(uint bandId)
    {
        if (MasterDataManager.Instance.GetMasterBand(bandId) is { } band)
            return MembersOf(band);
        Log.Error(nameof(GetBandMemberCharacterIdList));
        return [];
    }

    /// <summary>All bands that a card's character plays in, irregular ones too.</summary>
    public static List<uint> GetBandIdListUserSituationBelongs(uint situationId) =>
        DeckUtility.GetMasterSituationData(situationId) is { } card && MasterDataManager.Instance.GetMasterBandMap()?.entries is { } bands
            ? [.. bands.Where(band => MembersOf(band.Value).Contains(card.characterId)).Select(static band => band.Key)]
            : [];

    static List<uint> MembersOf(MasterBand band) => [band.member1, band.member2, band.leader, band.member3, band.member4];
}
