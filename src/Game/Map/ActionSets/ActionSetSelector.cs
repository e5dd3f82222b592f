using Lanelight.Cards;
using Lanelight.Client;
using Lanelight.Protocol;

namespace Lanelight.Map;

/// <summary>
/// Chooses the area that the map opens on and the talk that the camera turns to. It prefers members of the main deck, unread
/// talks and groups; among equals it draws lots.
/// </summary>
public sealed class ActionSetSelector
{
    /// <summary>Focus choices since the boot area was chosen; only the first cares for the deck.</summary>
    uint focusCount;

    /// <summary>0 when there is no preference. An area is the likelier, the more of the best action sets it has.</summary>
    public uint GetBootArea(UserAreaCharacterResponse areaResponse)
    {
        focusCount = 0;
        var deck = DeckCharacters();
        if (deck.Count == 0)
            return 0;

        List<(uint AreaId, int Rank)> ranked = [];
        foreach (var area in areaResponse.userAreaMap?.entries?.Values.Where(IsUnlocked) ?? [])
            foreach (var actionSet in area.actionSets ?? [])
            {
                if (MasterDataManager.Instance.GetMasterActionSet(actionSet.actionSetId)?.characterIds is not { Length: > 0 } cast)
                    continue;
                var (hasDeckMember, isSingle) = (TakeOne(deck, cast), cast.Length == 1);
                if (hasDeckMember || IsKnown(actionSet))
                    ranked.Add((area.areaId, Rank(!hasDeckMember, !IsUnread(actionSet), isSingle)));
            }
        return Draw(Best(ranked));

        static bool IsUnlocked(UserAreaResponse area) => UserDataManager.Instance.IsUnlockArea(area.areaId);
    }

    public bool ExistsFocusActionSet(ActionSetController contoller) => contoller.CurrentPlayers.Values.Any(OpensScenario);

    public ActionSetPlayer? GetFocusActionSet(ActionSetController contoller)
    {
        var candidates = contoller.CurrentPlayers.Values.Where(OpensScenario).ToList();
        return candidates.Count == 0 ? null : Draw(focusCount++ == 0 ? getFocusList1st(candidates) : getFocusList(candidates));
    }

    /// <summary>Talks with a member of the deck, unread before groups.</summary>
    static List<ActionSetPlayer> getFocusList1st(List<ActionSetPlayer> couplingList)
    {
        var deck = DeckCharacters();
        var withDeck = couplingList.FindAll(talk => TakeOne(deck, talk.detailPlayers.Select(part => part.detail.characterId)));
        return withDeck.Count == 0
            ? getFocusList(couplingList)
            : Best(withDeck.ConvertAll(talk => (talk, Rank(false, !talk.IsUnread, talk.detailPlayers.Count < 2))));
    }

    /// <summary>Groups before unread.</summary>
    static List<ActionSetPlayer> getFocusList(List<ActionSetPlayer> couplingList) => Best(couplingList
        .FindAll(talk => IsKnown(talk.userActionSet))
        .ConvertAll(talk => (talk, Rank(false, talk.detailPlayers.Count < 2, !talk.IsUnread))));

    static bool OpensScenario(ActionSetPlayer talk) =>
        talk.detailPlayers is [{ detail: { reactionType: ActionSetDetail.ReactionType.Scenario, reactionTypeBelongId.Length: > 0 } }, ..];

    static bool IsUnread(UserActionSet actionSet) => actionSet.status == UserActionSet.ACTION_SET_STATUS_UNREAD;

    static bool IsKnown(UserActionSet actionSet) =>
        IsUnread(actionSet) || actionSet.status == UserActionSet.ACTION_SET_STATUS_ALREADY_READ;

    static List<uint> DeckCharacters()
    {
        var characters = new List<uint>();
        foreach (var card in DeckUtility.GetMainDeckCharacterSituationIdArray())
            if (DeckUtility.GetMasterSituationData(card) is { } situation)
                characters.Add(situation.characterId);
        return characters;
    }

    /// <summary>Whether one of the cast is in the deck. The first is taken out: a member speaks for one action set only.</summary>
    static bool TakeOne(List<uint> deck, IEnumerable<uint> cast) => cast.Any(deck.Remove);

    /// <summary>Lower is better; each drawback outweighs all that follow it.</summary>
    static int Rank(bool worst, bool bad, bool slight) => (worst ? 4 : 0) + (bad ? 2 : 0) + (slight ? 1 : 0);

    static List<T> Best<T>(List<(T Item, int Rank)> ranked)
    {
        var lowest = int.MaxValue;
        foreach (var (_, rank) in ranked)
            lowest = Math.Min(lowest, rank);
        return ranked.FindAll(each => each.Rank == lowest).ConvertAll(each => each.Item);
    }

    static T? Draw<T>(List<T> lots) => lots.Count == 0 ? default : lots[Random.Shared.Next(lots.Count)];
}
