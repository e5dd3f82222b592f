/*
 * Defines the developers' calls that read, change and delete the player's debug date, and the one
 * that resets the player. Each class hands its HTTP method and an empty request to APICaller and
 * builds its path from PlayerId.
 */
using Lanelight.Client;
using Lanelight.Protocol;
using static Lanelight.Client.APICoreParam;

namespace Lanelight.DevTools;

public sealed class GetUserDebugDateAPI() : APICaller<EmptyRequest, UserDebugDateResponse>(Method.GET, new())
{
    protected override string Path => $"user/{PlayerId}/debug/date";
}

/// <param name="date">Milliseconds since 1970.</param>
public sealed class ChangeUserDebugDateAPI(ulong date) : APICaller<EmptyRequest, UserDebugDateResponse>(Method.PUT, new())
{
    /// <summary>
    /// The date travels in the path, since the request itself is an EmptyRequest.
    /// </summary>
    protected override string Path => $"user/{PlayerId}/debug/date/{date}";
}

public sealed class DeleteUserDebugDateAPI() : APICaller<EmptyRequest, UserDebugDateResponse>(Method.DELETE, new())
{
    protected override string Path => $"user/{PlayerId}/debug/date";
}

/// <summary>Puts the player back to their beginning.</summary>
public sealed class DebugUserPostAPI() : APICaller<DebugUserPostRequest, DebugUserPostResponse>(Method.POST, new())
{
    protected override string Path => $"debug/user/{PlayerId}";
}
