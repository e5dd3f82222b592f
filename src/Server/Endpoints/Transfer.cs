/*
 * Lets a player set a password for a transfer and lets another device use it. Allow stores the
 * password and returns the transfer id. With both, a device can look at the account by POST, which
 * changes nothing, or take it by PUT through Move.
 */
using Lanelight.Protocol;
using Lanelight.Server.Calls;
using Lanelight.Server.Players;
using static Lanelight.Server.Calls.Endpoint;

namespace Lanelight.Server.Endpoints;

/// <summary>Moving an account to another device.</summary>
static class Transfer
{
    public static IEnumerable<Endpoint> All =>
    [
        Get("user/{user}/inherit", call => new UserInherit
        {
            inheritId = new Transfers(call.Store).IdOf(call.Player.Id) ?? throw Refusal.NotFound("transfer"),
        }),
        Post<UserInherit, UserInherit>("user/{user}/inherit", Allow),
        Put<UserInherit, UserInherit>("user/{user}/inherit/{id}", Allow),
        Post<UserInherit, InheritResponse>("inherit/{id}", (call, request) => AccountOf(Find(call, request.password))) with { Access = Access.Anyone },
        Put<InheritRequest, InheritResponse>("inherit/{id}", Move) with { Access = Access.Anyone },
    ];

    /// <summary>
    /// Serves POST and PUT alike: the player decides which transfer is meant, and the id in the PUT
    /// path isn't read.
    /// </summary>
    static UserInherit Allow(Call call, UserInherit request) => new()
    {
        inheritId = new Transfers(call.Store).Allow(call.Player.Id, request.password ?? ""),
        password = request.password,
    };

    /// <summary>
    /// From then on the account is played on the calling device alone. The id stays good: a device that never got the
    /// answer can take the account again.
    /// </summary>
    static InheritResponse Move(Call call, InheritRequest device)
    {
        var player = Find(call, device.password);
        player.Registration.platform = device.platform;
        player.Registration.deviceModel = device.deviceModel;
        player.Registration.operatingSystem = device.operatingSystem;
        // This player comes from Find, not from call.Player, and is saved by hand before the
        // account moves.
        player.Save();

        var account = AccountOf(player);
        // Only a move fills in the hash. Merely looking at the account returns AccountOf without
        // it.
        account.hash = call.Accounts.MoveToNewDevice(player.Id);
        return account;
    }

    /// <summary>
    /// Shared by looking and moving, so both need the same id and password.
    /// </summary>
    static Player Find(Call call, string? password) =>
        call.Find(new Transfers(call.Store).PlayerOf(call.Text("id"), password ?? ""));

    static InheritResponse AccountOf(Player player) => new()
    {
        userId = player.Id,
        userName = player.Registration.userName,
        rank = player.Gamedata.rank,
    };
}
