using Lanelight.Protocol;
using static Lanelight.Protocol.GameDefine;

namespace Lanelight.Cards;

/// <summary>The slot that the player is about to fill.</summary>
/// <param name="SituationId">The card that is in it now; 0 when it is empty.</param>
/// <param name="DeckName">The name that the deck gets if it doesn't exist yet.</param>
public sealed record DeckEditTargetData(uint SituationId, uint DeckId, string DeckName, DeckMemberType MemberType);

/// <summary>A deck after a card has been put into one of its slots.</summary>
/// <param name="EmptiesAnotherSlot">Whether another card of the same character has had to leave.</param>
public sealed record SlotChange(UserDeck Deck, bool EmptiesAnotherSlot)
{
    /// <summary>A card that is in the deck already swaps places with the slot's card. The stored deck stays as it is.</summary>
    public static SlotChange Of(DeckEditTargetData target, uint chosenId)
    {
        var stored = DeckUtility.GetUserDeckData(target.DeckId) ?? new() { deckName = target.DeckName };
        var deck = new UserDeck { deckId = target.DeckId, deckName = stored.deckName };
        var emptiesAnotherSlot = false;
        foreach (var slot in DeckUtility.StageOrder)
        {
            var id = DeckUtility.GetDeckMemberSituationId(stored, slot);
            if (slot == target.MemberType)
                id = chosenId;
            else if (id == chosenId)
                id = DeckUtility.GetDeckMemberSituationId(stored, target.MemberType);
            else if (CharacterOf(id) == CharacterOf(chosenId))
                (id, emptiesAnotherSlot) = (0, true);
            DeckUtility.SetDeckSituationId(deck, slot, id);
        }
        return new(deck, emptiesAnotherSlot);
    }

    static uint? CharacterOf(uint situationId) => DeckUtility.GetMasterSituationData(situationId)?.characterId;
}
