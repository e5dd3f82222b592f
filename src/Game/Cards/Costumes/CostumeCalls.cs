using Lanelight.Client;
using Lanelight.Protocol;

namespace Lanelight.Cards;

/// <summary>Dresses a member in a costume that the player owns.</summary>
public sealed class PutUserCharacterAPI(uint characterId, uint costumeId)
    : APICaller<EmptyRequest, SuiteUserCharacter>(APICoreParam.Method.PUT, new())
{
    protected override string Path => $"/suite/user/{PlayerId}/character/{characterId}/costume/{costumeId}";
}

/// <summary>Takes the choice back, so that the member wears what <see cref="CostumeUtility.GetDefaultCostume"/> says.</summary>
public sealed class DeleteUserCharacterAPI(uint characterId)
    : APICaller<EmptyRequest, SuiteUserCharacter>(APICoreParam.Method.DELETE, new())
{
    protected override string Path => $"/suite/user/{PlayerId}/character/{characterId}/costume";
}
