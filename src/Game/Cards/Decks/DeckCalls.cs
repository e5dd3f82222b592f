using Lanelight.Client;
using Lanelight.Protocol;
using static Lanelight.Client.APICoreParam;
using static Lanelight.Protocol.GameDefine;

namespace Lanelight.Cards;

/// <summary>Creates or replaces a deck. A member that is left out is an empty slot.</summary>
public sealed class EditUserDeckAPI(EditUserDeckRequest request, uint deckId)
    : APICaller<EditUserDeckRequest, EditUserDeckResponse>(Method.PUT, request)
{
    protected override string Path => $"suite/user/{PlayerId}/deck/{deckId}";

    /// <summary>A card that the player doesn't own, like the 0 of an empty slot, is left out.</summary>
    public static void SetEditUserDeckRequestSituationId(EditUserDeckRequest apiRequest, uint? situationId, DeckMemberType memberType) =>
        Set(apiRequest, memberType, DeckUtility.GetUserSituationData(situationId ?? 0)?.situationId);

    public static bool IsExistAllMemberInEditUserDeckAPIRequest(EditUserDeckRequest apiRequest) =>
        apiRequest is { leader: not null, member1: not null, member2: not null, member3: not null, member4: not null };

    public static EditUserDeckRequest createRequest(DeckEditInfo deckEditInfo)
    {
        var made = new EditUserDeckRequest { deckName = deckEditInfo.DeckName };
        foreach (var (memberType, situationId) in deckEditInfo.DeckSituationIds)
            Set(made, memberType, situationId);
        return made;
    }

    /// <summary>The request that gives a deck this name and keeps its members; without a deck it has none.</summary>
    public static EditUserDeckRequest RequestFor(UserDeck? deck, string? deckName)
    {
        var made = new EditUserDeckRequest { deckName = deckName };
        foreach (var slot in DeckUtility.StageOrder)
            SetEditUserDeckRequestSituationId(made, DeckUtility.GetDeckMemberSituationId(deck ?? new(), slot), slot);
        return made;
    }

    /// <summary>
    /// Sends it, and calls back once the player's tables hold the deck. The player is told why the server refuses a deck.
    /// </summary>
    public void Save(Action onStored, AfterErrorDetectionType errorDialogType = AfterErrorDetectionType.Ok,
        AfterInterruptionType afterInterruptionType = AfterInterruptionType.Restart) =>
        Send(_ => onStored(), errorDialogType, afterInterruptionType).ErrorHandlingMessageChange = (_, error) =>
            ReasonFor(error.Response?.errorCode) is { } key ? new(Word(key), AfterErrorDetectionType.Ok, afterInterruptionType) : null;

    static string? ReasonFor(string? errorCode) => errorCode switch
    {
        DeckRules.CardNotOwned => "dialog_deckEditRefused_cardNotOwned",
        DeckRules.CharacterTwice => "dialog_deckEditRefused_characterTwice",
        DeckRules.MainDeckIncomplete => "dialog_deckEditNotEnoughMemberError_message",
        _ => null,
    };

    static void Set(EditUserDeckRequest request, DeckMemberType memberType, uint? situationId)
    {
        switch (memberType)
        {
            case DeckMemberType.Leader: request.leader = situationId; break;
            case DeckMemberType.Member1: request.member1 = situationId; break;
            case DeckMemberType.Member2: request.member2 = situationId; break;
            case DeckMemberType.Member3: request.member3 = situationId; break;
            case DeckMemberType.Member4: request.member4 = situationId; break;
        }
    }
}

public sealed class DeleteUserDeckAPI(uint deckId) : APICaller<EmptyRequest, SuiteUserGetResponse>(Method.DELETE, new())
{
    protected override string Path => $"suite/user/{PlayerId}/deck/{deckId}";

    protected override void Store(SuiteUserGetResponse answer) => UserDataManager.Instance.UpdateAll(answer);
}

/// <summary>Reads a page of the player's decks. An offset or a limit of -1 is left out.</summary>
public sealed class GetUserDeckMapAPI(UserDeckMapGetRequest request, int offset, int limit)
    : APICaller<UserDeckMapGetRequest, UserDeckMapGetResponse>(Method.GET, request)
{
    protected override string Path => $"user/{PlayerId}/deck.map" + (offset, limit) switch
    {
        (-1, -1) => "",
        (_, -1) => $"?offset={offset}",
        (-1, _) => $"?limit={limit}",
        _ => $"?offset={offset}&limit={limit}",
    };
}

/// <summary>One edit of a deck, from which <see cref="EditUserDeckAPI.createRequest"/> makes a request.</summary>
public sealed class DeckEditInfo
{
    public enum UserSituationType { None, Leader, Member1, Member2, Member3, Member4 }

    public uint DeckId { get; set; }

    public string DeckName { get; set; } = "";

    public Dictionary<DeckMemberType, uint> DeckSituationIds { get; set; } = [];

    public DeckMemberType EditTargetMemberType { get; set; }

    public uint EditTargetSituationId { get; set; }

    public void Init()
    {
        (DeckId, DeckName, EditTargetMemberType, EditTargetSituationId) = (0, "", DeckMemberType.Invalid, 0);
        DeckSituationIds.Clear();
    }
}

/// <summary>Changes the player's main deck.</summary>
public sealed class PutUserAPI(UserPutRequest request) : APICaller<UserPutRequest, UserPutResponse>(Method.PUT, request)
{
    protected override string Path => $"user/{PlayerId}/";
}
