/*
 * Tests moving an account to another device with an id and a password. The old device makes the
 * pair and changes its password, a second caller looks the account up and takes it over, and then
 * only the new hash may log in.
 */
using System.Net;
using Lanelight.Protocol;

namespace Lanelight.Server.Tests;

public sealed class TransferTests : ServerTest
{
    [Fact]
    public async Task An_account_moves_to_another_device_and_leaves_the_old_one()
    {
        var (old, other) = (await Caller.Register(Server.Address), new Caller(Server.Address));
        var own = $"user/{old.Account.userId}/inherit";
        // There is nothing to fetch until the player has made a transfer id.
        Assert.Equal(HttpStatusCode.NotFound, (await old.Get<UserInherit>(own)).Status);
        var (_, first) = await old.Call<UserInherit>(HttpMethod.Post, own, new UserInherit { inheritId = "", password = "first" });
        // A new password keeps the id, and from then on the first password finds nothing.
        var (_, second) = await old.Call<UserInherit>(HttpMethod.Put, $"{own}/{first!.inheritId}", new UserInherit { password = "second" });
        Assert.Equal(first.inheritId, second!.inheritId);

        var address = $"inherit/{first.inheritId}";
        Assert.Equal(HttpStatusCode.NotFound, (await other.Call<InheritResponse>(HttpMethod.Post, address, new UserInherit { password = "first" })).Status);
        var (_, found) = await other.Call<InheritResponse>(HttpMethod.Post, address, new UserInherit { password = "second" });
        // Looking up only tells whose account it is. The hash comes with the takeover.
        Assert.Equal((old.Account.userId, (string?)null), (found!.userId, found.hash));

        // The answer gets lost, and the call is repeated.
        var request = new InheritRequest { password = "second", deviceModel = "new" };
        await other.Call<InheritResponse>(HttpMethod.Put, address, request, "once");
        // Takes its hash from the repeated call, so the repeat must hand out one that logs in.
        var (_, moved) = await other.Call<InheritResponse>(HttpMethod.Put, address, request, "once");
        other.Account = new() { userId = moved!.userId, hash = moved.hash };
        Assert.Equal(HttpStatusCode.OK, (await other.LogIn()).Status);
        // The takeover shuts out the hash of the old device.
        Assert.Equal(HttpStatusCode.Forbidden, (await old.LogIn()).Status);

        // It got lost for good: the player types it all in again.
        Assert.Equal(HttpStatusCode.OK, (await new Caller(Server.Address).Call<InheritResponse>(HttpMethod.Put, address, request)).Status);
    }
}
