using Lanelight.Client;
using Lanelight.Protocol;

namespace Lanelight.Results;

/// <summary>Sends the result of a solo live, and is answered with all that it pays.</summary>
public sealed class MusicClearAPI(uint musicId, MusicClearRequest request)
    : APICaller<MusicClearRequest, SuiteUserMusic>(APICoreParam.Method.PUT, request)
{
    public bool IsSuccess { get; private set; }

    protected override string Path => $"suite/user/{PlayerId}/music/{musicId}";

    protected override void Store(SuiteUserMusic answer)
    {
        base.Store(answer);
        IsSuccess = true;
    }
}
