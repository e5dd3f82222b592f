using Lanelight.Protocol;
using Lanelight.Server.Calls;
using static Lanelight.Server.Calls.Endpoint;

namespace Lanelight.Server.Endpoints;

/// <summary>Playing a song.</summary>
sealed class Live : EndpointGroup
{
    public override IEnumerable<Endpoint> Endpoints =>
    [
        Post("user/{user}/music/{music}/continue", Continue),
    ];

    static UserGamedata Continue(Call call)
    {
        if (call.Master.masterMusicList!.entries!.All(song => song.musicId != call.Number("music")))
            throw Refusal.NotFound("music");
        call.Player.Take(nameof(GameDefine.ResourceType.star), 0, GameDefine.CONTINUE_STAR);
        return call.Player.Gamedata;
    }
}
