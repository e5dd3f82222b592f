using Lanelight.Client;
using Lanelight.Protocol;

namespace Lanelight.Results;

/// <summary>Sends the result of a solo live, and is answered with all that it pays. It may be executed again after a failure.</summary>
public sealed class MusicClearAPI(UnsentResult result)
    : APICaller<MusicClearRequest, SuiteUserMusic>(APICoreParam.Method.PUT, result.request!)
{
    /// <summary>A new result; the device keeps it from now until the server has answered it.</summary>
    public MusicClearAPI(uint musicId, MusicClearRequest request) : this(UnsentResults.Keep(musicId, request)) { }

    public bool IsSuccess { get; private set; }

    /// <summary>The server has said no, and would do so every time.</summary>
    public bool IsRefused { get; private set; }

    /// <summary>The result is one of an earlier session, so that the tables in its answer may be out of date.</summary>
    public bool IsLate { private get; init; }

    protected override string Path => $"suite/user/{result.userId}/music/{result.musicId}";

    protected override string? RequestId => result.requestId;

    protected override void Store(SuiteUserMusic answer)
    {
        if (!IsLate)
            base.Store(answer);
    }

    protected override void onCallBack(APICore<MusicClearRequest, SuiteUserMusic> apiCore)
    {
        (IsSuccess, IsRefused) = (apiCore.Succeeded(), ResultRefusal.IsRefusal(apiCore.HttpInfo.ResultInfo.StatusCode));
        if (IsSuccess || IsRefused)
            UnsentResults.Forget(result);
        base.onCallBack(apiCore);
    }
}
