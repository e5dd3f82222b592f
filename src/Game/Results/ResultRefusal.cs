using Lanelight.Client;
using static Lanelight.Client.APICoreParam;

namespace Lanelight.Results;

/// <summary>A result that the server has refused would be refused for ever, so it is not offered for sending again.</summary>
static class ResultRefusal
{
    public static bool IsRefusal(int status) => status is 400 or 404 or 409;

    public static void TellIfRefused(this APICoreParam request) =>
        request.ErrorHandlingMessageChange = static (http, _) => IsRefusal(http.ResultInfo.StatusCode)
            ? new(Word("result_refused"), AfterErrorDetectionType.Ok, AfterInterruptionType.Stay)
            : null;
}
