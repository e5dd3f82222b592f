using Lanelight.Protocol;
using Lanelight.Server.Calls;
using static Lanelight.Server.Calls.Endpoint;

namespace Lanelight.Server.Endpoints;

/// <summary>Playing a song.</summary>
static class Live
{
    public static IEnumerable<Endpoint> All =>
    [
        Post("user/{user}/music/{music}/continue", Continue),
    ];

    static UserGamedata Continue(Call call)
    {
        call.Player.Take(nameof(GameDefine.ResourceType.star), 0, GameDefine.CONTINUE_STAR);
        return call.Player.Gamedata;
    }
}
