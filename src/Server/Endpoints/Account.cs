using Lanelight.Protocol;
using Lanelight.Server.Calls;
using static Lanelight.Server.Calls.Endpoint;

namespace Lanelight.Server.Endpoints;

/// <summary>A player's account: made, logged in, read.</summary>
static class Account
{
    public static IEnumerable<Endpoint> All =>
    [
        Post<UserPostRequest, UserPostResponse>("user", Register) with { Access = Access.Anyone },
        Put<UserAuthRequest, EmptyResponse>("user/{user}/auth", LogIn) with { Access = Access.Account },
        Get("user/{user}", call => call.Player.Tables.user!),
        Get("suite/user/{user}", call => call.Player.Tables),
    ];

    static UserPostResponse Register(Call call, UserPostRequest device)
    {
        var (player, signature) = call.Accounts.Create();
        player.Begin(call.World.Newcomer(), call.Now);
        player.Registration.clientVersion = device.clientVersion;
        player.Registration.platform = device.platform;
        player.Registration.deviceModel = device.deviceModel;
        player.Registration.operatingSystem = device.operatingSystem;
        player.Save();
        return new()
        {
            userId = player.Id,
            hash = signature,
            userName = player.Registration.userName,
            clientVersion = device.clientVersion,
            platform = device.platform,
            deviceModel = device.deviceModel,
            operatingSystem = device.operatingSystem,
        };
    }

    static EmptyResponse LogIn(Call call, UserAuthRequest request)
    {
        call.Token = call.Accounts.LogIn(call.Player.Id);
        return new();
    }
}
