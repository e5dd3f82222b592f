namespace Lanelight.Protocol;

/// <summary>What the server holds a deck to, and what it works out for it.</summary>
public static class DeckRules
{
    /// <summary>Error codes of a deck that is refused.</summary>
    public const string CardNotOwned = "card_not_owned", CharacterTwice = "character_twice", MainDeckIncomplete = "main_deck_incomplete";

    /// <summary>The ids of a deck's five cards, the leader's first; 0 stands for an empty slot.</summary>
    public static uint[] CardsOf(UserDeck deck) => [deck.leader, deck.member1, deck.member2, deck.member3, deck.member4];

    /// <summary>How many lives in all the characters of a bond must have played together for it to have this level.</summary>
    public static int LivesForBond(int level) => 5 * level * (level - 1);

    /// <summary>
    /// The effects of the player's bonds whose characters all stand in a deck, each at the level that the bond has reached.
    /// </summary>
    public static uint[] BondEffects(SuiteMasterGetResponse master, IEnumerable<UserBonds> bonds, IReadOnlyCollection<uint> characters) =>
    [
        .. from reached in bonds
           let bond = master.masterBondsMap!.Get(reached.bondsId)
           where bond?.characters?.All(characters.Contains) == true
           let level = bond.bondsLevel?.Values.LastOrDefault(step => step.level <= reached.level)
           where level != null
           select level.bondsEffectId,
    ];
}
