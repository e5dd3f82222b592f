using Lanelight.Client;
using Lanelight.Protocol;

namespace Lanelight.MultiLive;

/// <summary>The master tells the server who is going to play which live of a room.</summary>
public sealed class CreateRoomAPI(MultiRoom request) : APICaller<MultiRoom, EmptyResponse>(APICoreParam.Method.POST, request)
{
    protected override string Path => "multiroom";
}
