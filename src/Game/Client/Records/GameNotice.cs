using Lanelight.Protocol;

namespace Lanelight.Client;

/// <summary>Which gachas the player has seen; the others are marked as new.</summary>
public sealed class GameNotice : Component
{
    const int CHECK_GACHALIST_MAX = 24;

    GameNoticeData? data;

    public void Load() => data = PersistentDataUtility.LoadGameNoticeData() ?? new();

    public bool ExistsKnownGacha(uint gachaId) => data?.checkedGachaIds?.Contains(gachaId) ?? false;

    /// <summary>Forgets the oldest when there are too many. Whoever has registered some saves once at the end.</summary>
    public void RegisterKnownGacha(uint gachaId)
    {
        var known = (data ??= new()).checkedGachaIds ??= [];
        known.Add(gachaId);
        if (known.Count > CHECK_GACHALIST_MAX)
            known.RemoveAt(0);
    }

    public void Save() => PersistentDataUtility.SaveGameNoticeData(data);
}
