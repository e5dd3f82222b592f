using Lanelight.Client;
using Lanelight.Protocol;

namespace Lanelight.Results;

/// <summary>Sends the result of a solo live, and is answered with all that it pays. It may be executed again after a failure.</summary>
public sealed class MusicClearAPI(UnsentResult result)
    : KeptResultAPI<MusicClearRequest, SuiteUserMusic>(APICoreParam.Method.PUT, result.request!, result)
{
    /// <summary>A new result; the device keeps it from now until the server has answered it.</summary>
    public MusicClearAPI(uint musicId, MusicClearRequest request) : this(UnsentResults.Keep(musicId, request)) { }

    protected override string Path => $"suite/user/{Kept.userId}/music/{Kept.musicId}";
}
