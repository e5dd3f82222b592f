using Lanelight.Protocol;
using Lanelight.Server.Calls;
using static Lanelight.Server.Calls.Endpoint;

namespace Lanelight.Server.Cards;

/// <summary>What the members wear. A member has a row exactly while the player has chosen a costume for them.</summary>
sealed class CostumeEndpoints : EndpointGroup
{
    public override IEnumerable<Endpoint> Endpoints =>
    [
        Put("suite/user/{user}/character/{character}/costume/{costume}", Dress) with { Access = Access.PlayerInLive, IsIdempotent = true },
        Delete("suite/user/{user}/character/{character}/costume", Reset) with { Access = Access.PlayerInLive, IsIdempotent = true },
    ];

    static SuiteUserCharacter Dress(Call call)
    {
        var (character, costume) = (call.Number("character"), call.Number("costume"));
        if (call.Master.masterCostumeMap!.Get(costume)?.characterId != character)
            throw Refusal.NotFound("costume");
        if (!call.Player.Tables.userCostumeMap!.IsExist(costume))
            throw new Refusal(400, "costume_not_owned");

        var dressed =
            new UserCharacter { userCharacterId = character, userId = call.Player.Id, characterId = character, costumeId = costume };
        (call.Player.Tables.userCharacterMap!.entries ??= [])[character] = dressed;
        SendAgain(call);
        return new() { userCharacter = dressed };
    }

    static SuiteUserCharacter Reset(Call call)
    {
        if (!call.Master.masterCharacterInfoMap!.IsExist(call.Number("character")))
            throw Refusal.NotFound("character");
        call.Player.Tables.userCharacterMap!.entries?.Remove(call.Number("character"));
        SendAgain(call);
        return new();
    }

    /// <summary>A game that repeats the request, as the answer was lost, doesn't know of the change yet.</summary>
    static void SendAgain(Call call) => call.Player.SendAgain(nameof(SuiteUserGetResponse.userCharacterMap));
}
