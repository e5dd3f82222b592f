using Lanelight.Protocol;
using Lanelight.Server.Calls;
using static Lanelight.Server.Calls.Endpoint;

namespace Lanelight.Server.Endpoints;

/// <summary>A player's account: made, logged in, read, described.</summary>
sealed class Account : EndpointGroup
{
    public override IEnumerable<Endpoint> Endpoints =>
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
        var (player, signature) = call.Register();
        var registration = player.Registration;
        registration.clientVersion = Texts.OfDevice(device.clientVersion);
        player.UseDevice(device.platform, device.deviceModel, device.operatingSystem);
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
        var (player, registration) = (call.Player, call.Player.Registration);
        // A game sends the name along with other changes, also while the player has none yet.
        if (request.userName != registration.userName)
            registration.userName = Texts.Name(request.userName, GameDefine.USER_NAME_LENGTH) ?? registration.userName;
        registration.introduction = Texts.Line(request.introduction, GameDefine.USER_INTRODUCTION_LENGTH) ?? registration.introduction;
        if (request.mainDeck != 0)
            player.Gamedata.mainDeck = request.mainDeck <= uint.MaxValue && player.Tables.userDeckMap!.IsExist((uint)request.mainDeck)
                ? (uint)request.mainDeck
                : throw Refusal.NotFound("deck");
        return new();
    }
}
