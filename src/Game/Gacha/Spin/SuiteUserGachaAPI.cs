using Lanelight.Client;
using Lanelight.Protocol;

namespace Lanelight.Gacha;

/// <summary>Pays for one spin and draws its cards. Sent again after a failure, it gets the same cards and pays nothing more.</summary>
public sealed class SuiteUserGachaAPI(UserGachaRequest request)
    : APICaller<UserGachaRequest, SuiteUserGachaResponse>(APICoreParam.Method.PUT, request)
{
    protected override string Path => $"suite/user/{PlayerId}/gacha/{Request.gachaId}";
}
