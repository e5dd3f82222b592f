using Lanelight.Protocol;
using Lanelight.Server.Calls;
using static Lanelight.Server.Calls.Endpoint;

namespace Lanelight.Server.Endpoints;

/// <summary>A player's account: made, logged in, read, described.</summary>
static class Account
{
    public static IEnumerable<Endpoint> All =>
    [
        Post<UserPostRequest, UserPostResponse>("user", Register) with { Access = Access.Anyone },
        Put<UserAuthRequest, EmptyResponse>("user/{user}/auth", LogIn) with { Access = Access.Account },
        Get("suite/user/{user}", call => call.Player.Tables),
        Get("user/{user}", call => call.Player.Tables.user!),
        Put<UserPutRequest, UserPutResponse>("user/{user}", Describe),
        Get("user/{user}/practiceticket", call => call.Player.Tables.userPracticeTicketList!),
    ];

    static UserPostResponse Register(Call call, UserPostRequest device)
    {
        var (player, signature) = call.Accounts.Create();
        player.Begin(call.Now);
        var registration = player.Registration;
        (registration.clientVersion, registration.platform) = (device.clientVersion, device.platform);
        (registration.deviceModel, registration.operatingSystem) = (device.deviceModel, device.operatingSystem);
        player.Save();
        return new()
        {
            userId = player.Id,
            hash = signature,
            userName = registration.userName,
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

    /// <summary>
    /// Changes what the game sent of its player. The tutorial's progress is not for the game to say: it only repeats
    /// what it heard at log-in.
    /// </summary>
    static UserPutResponse Describe(Call call, UserPutRequest request)
    {
        var player = call.Player;
        player.Registration.userName = Text(request.userName, GameDefine.USER_NAME_LENGTH) ?? player.Registration.userName;
        player.Registration.introduction = Text(request.introduction, GameDefine.USER_INTRODUCTION_LENGTH) ?? player.Registration.introduction;
        if (request.mainDeck != 0)
            player.Gamedata.mainDeck = player.Tables.userDeckMap!.IsExist((uint)request.mainDeck) ? (uint)request.mainDeck : throw Refusal.NotFound("deck");
        return new();
    }

    static string? Text(string? text, int longest) => text?.Length > longest ? throw new Refusal(400, "text_too_long") : text;
}
