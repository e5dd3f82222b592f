using Lanelight.Protocol;
using Lanelight.Server.Calls;
using static Lanelight.Server.Calls.Endpoint;

namespace Lanelight.Server.Cards;

/// <summary>A player's ten decks. Any of them may have empty slots or be missing, but for the main deck.</summary>
sealed class DeckEndpoints : EndpointGroup
{
    public override IEnumerable<Endpoint> Endpoints =>
    [
        Put<EditUserDeckRequest, EditUserDeckResponse>("suite/user/{user}/deck/{deck}", Edit) with { IsIdempotent = true },
        Delete("suite/user/{user}/deck/{deck}", Remove) with { IsIdempotent = true },
        Get("user/{user}/deck.map", List),
    ];

    /// <summary>Refuses a deck that couldn't play as the main deck.</summary>
    public static UserDeck Complete(UserDeck deck) =>
        DeckRules.CardsOf(deck).Contains(0u) ? throw new Refusal(409, DeckRules.MainDeckIncomplete) : deck;

    /// <summary>
    /// Counts a live for each bond whose characters have all played it. A new level shows in every deck that has the bond, also beside a
    /// card that the world has no longer.
    /// </summary>
    public static void GrowBonds(Call call, HashSet<uint> characters)
    {
        var bonds = call.Player.Tables.userBondsList!.entries ?? [];
        foreach (var own in bonds)
        {
            if (call.Master.masterBondsMap!.Get(own.bondsId) is not { } bond || !characters.IsSupersetOf(bond.characters!))
                continue;
            own.bonds++;
            own.level = bond.bondsLevel!.Keys.Last(level => DeckRules.LivesForBond((int)level) <= own.bonds);
        }
        ListBondEffects(call);
    }

    /// <summary>
    /// Brings the decks up to the present world: cards that it has no longer go, and new bonds count. The main deck stays complete: the
    /// highest of the player's other cards step in, and where those are too few, a newcomer's.
    /// </summary>
    public static void FollowWorld(Call call)
    {
        var (player, world) = (call.Player, call.Master.masterCharacterSituationMap!);
        foreach (var deck in player.Tables.userDeckMap!.entries!.Values)
        {
            var cards = DeckRules.CardsOf(deck);
            if (Array.TrueForAll(cards, id => id == 0 || world.IsExist(id)))
                continue;
            cards = Array.ConvertAll(cards, id => world.IsExist(id) ? id : 0);
            if (deck.deckId == player.Gamedata.mainDeck)
                Fill(cards);
            (deck.leader, deck.member1, deck.member2, deck.member3, deck.member4) = (cards[0], cards[1], cards[2], cards[3], cards[4]);
        }
        ListBondEffects(call);

        void Fill(uint[] cards)
        {
            var owned = player.Tables.userSituationMap!.entries!.Values.OrderByDescending(card => card.level).Select(card => card.situationId);
            uint[] spare = [.. owned.Where(world.IsExist), .. call.World.Newcomer().userSituationMap!.entries!.Keys];
            while (Array.IndexOf(cards, 0u) is >= 0 and var slot)
            {
                cards[slot] = spare.First(id => !cards.Any(other => world.Get(other)?.characterId == world.Get(id)!.characterId));
                if (!player.Tables.userSituationMap.IsExist(cards[slot]))
                    player.Give(nameof(GameDefine.ResourceType.situation), cards[slot], 1);
            }
        }
    }

    static void ListBondEffects(Call call)
    {
        foreach (var deck in call.Player.Tables.userDeckMap!.entries!.Values)
            deck.bondsEffectIds = DeckRules.BondEffects(call.Master, call.Player.Tables.userBondsList!.entries ?? [],
                [.. DeckRules.CardsOf(deck).Select(call.Master.masterCharacterSituationMap!.Get).OfType<MasterCharacterSituation>()
                    .Select(card => card.characterId)]);
    }

    /// <summary>Creates or replaces a deck. A member that is left out is an empty slot; a name that is left out stays.</summary>
    static EditUserDeckResponse Edit(Call call, EditUserDeckRequest request)
    {
        var (id, tables) = (DeckId(call), call.Player.Tables);
        var deck = new UserDeck
        {
            deckId = id,
            deckName = Texts.Public(Texts.Name(request.deckName, GameDefine.DECK_NAME_LENGTH))
                ?? tables.userDeckMap!.Get(id)?.deckName ?? throw new Refusal(400, "empty_name"),
            leader = request.leader ?? 0,
            member1 = request.member1 ?? 0,
            member2 = request.member2 ?? 0,
            member3 = request.member3 ?? 0,
            member4 = request.member4 ?? 0,
        };
        deck.bondsEffectIds = DeckRules.BondEffects(call.Master, tables.userBondsList!.entries ?? [], CharactersOf(call, deck));
        (tables.userDeckMap!.entries ??= [])[id] = id == call.Player.Gamedata.mainDeck ? Complete(deck) : deck;
        // The game may hold an unfinished main deck of its own, which even an unchanged table must replace.
        call.Player.SendAgain(nameof(tables.userDeckMap));
        return new();
    }

    static SuiteUserGetResponse Remove(Call call)
    {
        var (id, decks) = (DeckId(call), call.Player.Tables.userDeckMap!);
        if (id == call.Player.Gamedata.mainDeck)
            throw new Refusal(409, DeckRules.MainDeckIncomplete);
        decks.entries?.Remove(id);
        return new() { userDeckMap = decks };
    }

    static UserDeckMapGetResponse List(Call call)
    {
        int Count(string name, uint usual) => (int)Math.Min(call.Query(name) ?? usual, GameDefine.DeckCount);
        var decks = (call.Player.Tables.userDeckMap!.entries ?? []).OrderBy(entry => entry.Key);
        return new() { entries = new(decks.Skip(Count("offset", 0)).Take(Count("limit", GameDefine.DeckCount))) };
    }

    /// <summary>Refuses a card that isn't the player's, and a character who would stand twice.</summary>
    static HashSet<uint> CharactersOf(Call call, UserDeck deck)
    {
        HashSet<uint> characters = [];
        foreach (var id in DeckRules.CardsOf(deck).Where(id => id != 0))
        {
            if (!call.Player.Tables.userSituationMap!.IsExist(id) || call.Master.masterCharacterSituationMap!.Get(id) is not { } card)
                throw new Refusal(409, DeckRules.CardNotOwned);
            if (!characters.Add(card.characterId))
                throw new Refusal(409, DeckRules.CharacterTwice);
        }
        return characters;
    }

    static uint DeckId(Call call) =>
        call.Number("deck") is var id and >= 1 and <= GameDefine.DeckCount ? id : throw Refusal.NotFound("deck");
}
