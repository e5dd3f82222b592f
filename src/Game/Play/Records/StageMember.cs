using Lanelight.Cards;
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Protocol;

namespace Lanelight.Play;

/// <summary>Someone on the stage: a member of the deck, or in a co-op play a player's leader.</summary>
/// <param name="Index">The display index, 0 to 4 from the left.</param>
/// <param name="UserId">The player whom the member belongs to.</param>
/// <param name="UserName">That player's name.</param>
/// <param name="SituationId">The member's card.</param>
/// <param name="Illust">Which of the card's pictures its owner shows: "normal" or "after_training".</param>
/// <param name="SdResourceName">The small figure, in the costume that the member wears.</param>
public sealed record StageMember(int Index, ulong UserId, string UserName, uint SituationId, string Illust, string SdResourceName)
{
    /// <summary>The first cards of the members 1 and 21 to 24.</summary>
    static readonly uint[] DebugCards = [11, 211, 221, 231, 241];

    /// <summary>The factor that its owner's bonds give to the member's skill; only a room tells it.</summary>
    public float SkillEffectUpRate { get; init; } = 1;

    /// <summary>The card's master row; none when the tables lack it.</summary>
    public MasterCharacterSituation? Card => DeckUtility.GetMasterSituationData(SituationId);

    public string FigureBundle => AssetBundleNames.GetLiveSDCharacterBundleName(SdResourceName);

    public string CutinBundle => AssetBundleNames.GetInGameCharacterResourceSetBundleName(Card?.resourceSetName ?? "");

    /// <summary>The members of a solo play. A slot without a card stays empty.</summary>
    public static List<StageMember> OfDeck(RhythmGameStartData start)
    {
        if (start.RhythmGameMode == RhythmGameMode.Debug)
            return [.. DebugCards.Select((card, i) => new StageMember(i, 1, "debug man.", card, "normal", "sd001001"))];

        var (userId, name) = (UserDataManager.Instance.UserInfo?.userId ?? 0, UserDataManager.Instance.RegistrationInfo?.userName ?? "");
        List<StageMember> members = [];
        foreach (var (index, member) in start.DeckUserSituationArray.Index())
            if (member.UserSituationData is { } card)
                members.Add(new(index, userId, name, card.situationId, card.illust ?? "", CostumeUtility.SmallFigureOf(card.situationId)));
        return members;
    }
}

/// <summary>What a co-op play needs of its room. The play looks for a component with this interface in its own scene.</summary>
public interface IPlayRoom
{
    /// <summary>One for each player who takes part.</summary>
    IReadOnlyList<StageMember> Members { get; }

    /// <summary>Whether that player was in the room when the play's scene woke; they may have left since.</summary>
    bool HasBegun(StageMember member);

    /// <summary>Whether this player deals out the skill notes.</summary>
    bool IsMaster { get; }

    /// <summary>The number of the skill note that this player hit last; the room clears it when it has told the others.</summary>
    int PlayedSkillNote { get; set; }

    /// <summary>Whether this player has missed a skill note; the room clears it likewise.</summary>
    bool IsSkillFailed { get; set; }

    int GetMyDisplayIndex();
}
