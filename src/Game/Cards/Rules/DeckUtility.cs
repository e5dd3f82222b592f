using System.Collections.Immutable;
using Lanelight.Client;
using Lanelight.Map;
using Lanelight.Play;
using Lanelight.Protocol;
using static Lanelight.Protocol.GameDefine;

namespace Lanelight.Cards;

/// <summary>Decks: who stands where, what they are worth together, and what a play gets of them. An empty slot holds the id 0.</summary>
public static class DeckUtility
{
    /// <summary>The slots as they stand on the stage, from left to right.</summary>
    public static readonly ImmutableArray<DeckMemberType> StageOrder =
        [DeckMemberType.Member3, DeckMemberType.Member1, DeckMemberType.Leader, DeckMemberType.Member2, DeckMemberType.Member4];

    /// <summary>The area items that stand in the town, for every total that includes their boosts. Null while there is no town.</summary>
    public static IReadOnlyDictionary<uint, bool>? PlacedAreaItems => MapController.Instance?.DuplicatePutAreaItemMap();

    static MasterCharacterSituationMap? Cards => MasterDataManager.Instance.GetMasterCharacterSituation();

    public static MasterCharacterSituation? GetMasterSituationData(uint situationId) => Cards?.Get(situationId);

    public static UserSituation? GetUserSituationData(uint situationId) => UserDataManager.Instance.Situation?.Get(situationId);

    public static UserDeck? GetUserDeckData(uint deckId) => UserDataManager.Instance.Deck?.Get(deckId);

    public static UserDeck? GetMainUserDeck() => GetUserDeckData(UserDataManager.Instance.UserInfo?.mainDeck ?? 0);

    public static UserSituation? GetCurrentDeckLeaderUserSituation() => GetUserSituationData(GetMainUserDeck()?.leader ?? 0);

    /// <summary>The five slots as they stand on the stage, from left to right: the leader in the middle.</summary>
    public static uint[] GetDeckCharacterSituationIdArray(UserDeck deck) =>
        [deck.member3, deck.member1, deck.leader, deck.member2, deck.member4];

    public static uint[] GetMainDeckCharacterSituationIdArray() => GetDeckCharacterSituationIdArray(GetMainUserDeck() ?? new());

    public static uint GetDeckMemberSituationId(UserDeck deck, DeckMemberType memberType)
    {
        switch (memberType)
        {
            case DeckMemberType.Leader: return deck.leader;
            case DeckMemberType.Member1: return deck.member1;
            case DeckMemberType.Member2: return deck.member2;
            case DeckMemberType.Member3: return deck.member3;
            case DeckMemberType.Member4: return deck.member4;
            default:
                Log.Error($"<DeckUtility.GetDeckMemberUserSituationId> invalid member type : type = {memberType}");
                return 0;
        }
    }

    /// <summary>No card empties the slot.</summary>
    public static void SetDeckSituationId(UserDeck deck, DeckMemberType memberType, uint? situationId)
    {
        var id = situationId ?? 0;
        switch (memberType)
        {
            case DeckMemberType.Leader: deck.leader = id; break;
            case DeckMemberType.Member1: deck.member1 = id; break;
            case DeckMemberType.Member2: deck.member2 = id; break;
            case DeckMemberType.Member3: deck.member3 = id; break;
            case DeckMemberType.Member4: deck.member4 = id; break;
        }
    }

    public static bool IsExistSituationInDeck(UserDeck deck, ulong userSituationId) =>
        GetDeckCharacterSituationIdArray(deck).Any(id => id == userSituationId);

    public static bool IsExistAllMemberInDeck(UserDeck deck) =>
        GetDeckCharacterSituationIdArray(deck).All(id => Cards?.IsExist(id) == true);

    /// <summary>The deck's cards that the player owns, in the order of the stage; none without a deck.</summary>
    public static List<UserSituation> OwnedCardsOf(UserDeck? deck) =>
        [.. GetDeckCharacterSituationIdArray(deck ?? new()).Select(GetUserSituationData).OfType<UserSituation>()];

    /// <summary>Whether a deck can play: it exists, and the player owns a card for each of its slots.</summary>
    public static bool IsComplete(UserDeck? deck) => OwnedCardsOf(deck).Count == DeckMemberMaxCount;

    /// <summary>Without the boosts of area items.</summary>
    public static uint GetDeckTotalParameter(UserDeck deck) =>
        (uint)OwnedCardsOf(deck).Sum(card => SituationUtility.GetParameterTotal(card.situationId));

    public static uint GetMainDeckTotalParameter() => GetDeckTotalParameter(GetMainUserDeck() ?? new());

    /// <summary>Each card is rounded by itself.</summary>
    public static uint GetDeckTotalParameterIncludeAreaItemBonus(UserDeck deck, IReadOnlyDictionary<uint, bool>? putAreaItemMap)
    {
        if (Cards is not { entries.Count: > 0 } cards)
        {
            Log.Error("[GetDeckTotalParameterIncludeAreaItemBonus] MasterCharacterSituationMap is not exist");
            return 0;
        }
        return (uint)GetDeckCharacterSituationIdArray(deck).Where(cards.IsExist)
            .Sum(id => SituationUtility.GetParameterTotalIncludeAreaItemBonus(id, putAreaItemMap));
    }

    /// <summary>Of another player's cards, whose episodes and area items aren't known here.</summary>
    public static uint GetDeckTotalParameterForOther(IEnumerable<UserSituation> userSituationArray) =>
        (uint)userSituationArray.Sum(card => SituationUtility.ParametersAt(card.situationId, card.level) is { } values
            ? values.performance + values.technique + values.visual
            : 0);

    /// <summary>Hands the main deck to the next play, in the order of the stage. The deck must be complete.</summary>
    public static void SetupRhythmGameDeckUserSituation(IReadOnlyDictionary<uint, bool>? putAreaItemMap)
    {
        var start = RhythmGameStartData.Instance;
        start.UserDeck = GetMainUserDeck();
        start.DeckUserSituationArray = [.. GetMainDeckCharacterSituationIdArray().Select(id => ForPlay(id, putAreaItemMap))];
    }

    static DeckUserSituationData ForPlay(uint situationId, IReadOnlyDictionary<uint, bool>? putAreaItemMap)
    {
        if (GetUserSituationData(situationId) is not { } owned || GetMasterSituationData(situationId) is not { } card)
            throw new InvalidOperationException($"The main deck holds the card {situationId}, which the player doesn't own");
        return new()
        {
            UserSituationData = owned,
            SituationSkillId = card.situationSkillId,
            SituationSkillLevel = owned.skillLevel,
            Performance = SituationUtility.GetParameterIncludeAreaItemBonus(owned, SituationParameter.Performance, putAreaItemMap),
            Technique = SituationUtility.GetParameterIncludeAreaItemBonus(owned, SituationParameter.Technique, putAreaItemMap),
            Visual = SituationUtility.GetParameterIncludeAreaItemBonus(owned, SituationParameter.Visual, putAreaItemMap),
        };
    }
}
