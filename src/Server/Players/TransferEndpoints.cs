using Lanelight.Protocol;
using Lanelight.Server.Calls;
using static Lanelight.Server.Calls.Endpoint;

namespace Lanelight.Server.Players;

/// <summary>Moving an account to another device.</summary>
sealed class TransferEndpoints(World world) : EndpointGroup
{
    readonly Passwords passwords = new(world);

    public override IEnumerable<Endpoint> Endpoints =>
    [
        Get("user/{user}/inherit", call => new UserInherit
        {
            inheritId = new Transfers(call.Database).IdOf(call.Player.Id) ?? throw Refusal.NotFound("transfer"),
        }),
        Prepared<UserInherit, NewPassword>("POST", "user/{user}/inherit", Hash, Allow) with { IsIdempotent = true },
        Prepared<UserInherit, NewPassword>("PUT", "user/{user}/inherit/{id}", Hash, Allow) with { IsIdempotent = true },
        Prepared<UserInherit, ulong>("POST", "inherit/{id}", (call, request) => Owner(call, request.password), Show)
            with { Access = Access.Anyone, Changes = false },
        Prepared<InheritRequest, Claim>("PUT", "inherit/{id}", Verify, Move) with { Access = Access.Anyone },
    ];

    async Task<NewPassword> Hash(Call call, UserInherit request) => request.password is { Length: > 0 } password
        ? new(password, await passwords.Hash(call.Player.Id, password))
        : throw new Refusal(400, "empty_password");

    static UserInherit Allow(Call call, NewPassword password) => new()
    {
        inheritId = new Transfers(call.Database).Allow(call.Player.Id, password.Hashed),
        password = password.Text,
    };

    /// <summary>Whose account the id and the password open.</summary>
    async Task<ulong> Owner(Call call, string? password)
    {
        // Each id that is tried is remembered for a while, so it must be a short one.
        var id = call.Text("id") is { Length: <= Transfers.IdLength } possible ? possible : throw Refusal.NotFound("transfer");
        var (player, right) = new Transfers(call.Database).Find(id);
        await passwords.Check(id, call.Network, password is { Length: > 0 } ? password : throw new Refusal(400, "empty_password"), right);
        return player;
    }

    async Task<Claim> Verify(Call call, InheritRequest device) => new(await Owner(call, device.password), device);

    public static InheritResponse Show(Call call, ulong player) => new()
    {
        userId = player,
        userName = call.Find(player).Registration.userName,
        rank = call.Find(player).Gamedata.rank,
    };

    /// <summary>
    /// From then on the account is played on the calling device alone. The id stays good: a device that never got the
    /// answer can take the account again.
    /// </summary>
    static InheritResponse Move(Call call, Claim claim)
    {
        var (player, device) = claim;
        call.Find(player).UseDevice(device.platform, device.deviceModel, device.operatingSystem);
        var account = Show(call, player);
        account.hash = call.Accounts.MoveToNewDevice(player);
        return account;
    }

    sealed record NewPassword(string Text, HashedPassword Hashed);

    sealed record Claim(ulong Player, InheritRequest Device);
}
