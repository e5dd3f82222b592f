using Lanelight.Protocol;
using Lanelight.Server.Calls;
using static Lanelight.Server.Calls.Endpoint;

namespace Lanelight.Server.Home;

/// <summary>What the home screen and its menu ask for: log-in bonuses, and the title that the player wears.</summary>
sealed class HomeEndpoints : EndpointGroup
{
    public override IEnumerable<Endpoint> Endpoints =>
    [
        Put("suite/user/{user}/loginbonus/{id}", ReceiveLoginBonus),
        Put("user/{user}/degree/{id}", WearTitle),
    ];

    static SuiteUserLoginBonus ReceiveLoginBonus(Call call) => new() { bonus = call.Player.LoginBonuses.Receive(call.Number("id")) };

    static UserGamedata WearTitle(Call call)
    {
        var player = call.Player;
        player.Gamedata.degree = player.Tables.userDegreeMap!.Get(call.Number("id"))?.degreeId ?? throw Refusal.NotFound("degree");
        return player.Gamedata;
    }
}
