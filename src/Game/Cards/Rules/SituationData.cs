using Lanelight.Protocol;
using static Lanelight.Protocol.GameDefine;

namespace Lanelight.Cards;

/// <summary>A row of a list of cards.</summary>
public sealed class SituationData(UserSituation userSituation, MasterCharacterSituation characterSituation)
{
    /// <summary>Raised whenever <see cref="IsSelected"/> is set, also to what it was.</summary>
    public event Action<bool>? isSelectedChanged;

    public UserSituation UserSituation => userSituation;

    public MasterCharacterSituation CharacterSituation => characterSituation;

    public bool IsSelected
    {
        get;
        set
        {
            field = value;
            isSelectedChanged?.Invoke(value);
        }
    }

    /// <summary>Whether the card is in the deck that is being edited.</summary>
    public bool IsUsed { get; set; }

    public bool IsLeader { get; set; }

    /// <summary>Selects the row, or ends its selection.</summary>
    public void Select() => IsSelected = !IsSelected;
}

/// <summary>What cards are sorted by, worked out once for each.</summary>
public sealed class SortSituation(UserSituation owned, MasterCharacterSituation card)
{
    public UserSituation userSituation { get; } = owned;

    public MasterCharacterSituation masterCharacterSituation => card;

    public MasterCharacterInfo? masterCharacterInfo { get; init; }

    public uint paramPerformance { get; } = SituationUtility.GetParameter(owned, SituationParameter.Performance);

    public uint paramTechnique { get; } = SituationUtility.GetParameter(owned, SituationParameter.Technique);

    public uint paramVisual { get; } = SituationUtility.GetParameter(owned, SituationParameter.Visual);

    public int paramSum => (int)(paramPerformance + paramTechnique + paramVisual);
}
