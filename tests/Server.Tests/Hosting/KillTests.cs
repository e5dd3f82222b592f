/*
 * Starts the server as a separate process, kills it in the middle of a run of purchases and starts
 * it again on the same folder. The purchase that was cut off is then sent once more under its id,
 * after which it must have been paid exactly once. The folder is what the processes have in
 * common; the address changes with each start.
 */
using System.Diagnostics;
using System.Net;
using Lanelight.Protocol;

namespace Lanelight.Server.Tests;

/// <summary>The server as a program of its own, killed while it writes.</summary>
public sealed class KillTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("lanelight-server-").FullName;

    [Fact]
    public async Task Every_purchase_is_paid_exactly_once_whenever_the_server_is_killed()
    {
        var (server, address) = Start();
        for (var round = 0; round < 5; round++)
        {
            var caller = await Caller.Register(address);
            var (stars, id) = (await Stars(caller), "");
            // Fires once, after 0 to 24 milliseconds. Registering and reading the balance come
            // before it, so only purchases are cut off.
            using var killer = new Timer(_ => server.Kill(), null, Random.Shared.Next(25), Timeout.Infinite);
            try
            {
                // The price is taken off only after an answer, while id is set before sending. If
                // the third purchase is cut off, stars lacks two prices and id is the third one's.
                for (; ; stars -= GameDefine.CONTINUE_STAR)
                    await Pay(caller, id = Guid.NewGuid().ToString("N"));
            }
            catch (HttpRequestException)
            {
                // Whether the last one had been paid for is for the server to know.
            }
            server.Dispose();
            (server, address) = Start();
            caller = caller.At(address);
            // If the purchase was saved, this returns its kept answer, otherwise it pays now;
            // either way one more price is gone.
            await Pay(caller, id);
            Assert.Equal(stars - GameDefine.CONTINUE_STAR, await Stars(caller));
        }
        server.Kill();
        server.Dispose();
    }

    public void Dispose() => Directory.Delete(folder, recursive: true);

    static async Task<long> Stars(Caller caller) =>
        (await caller.Get<UserGetResponse>($"user/{caller.Account.userId}")).Answer!.userGamedata!.freeStar;

    static async Task Pay(Caller caller, string id)
    {
        var path = $"user/{caller.Account.userId}/music/24/continue";
        Assert.Equal(HttpStatusCode.OK, (await caller.Call<UserGamedata>(HttpMethod.Post, path, new EmptyRequest(), id)).Status);
    }

    (Process Server, Uri Address) Start()
    {
        var program = typeof(LocalServer).Assembly.Location;
        var server = Process.Start(new ProcessStartInfo("dotnet", [program, "--port", "0", "--data", folder])
        {
            RedirectStandardOutput = true,
            RedirectStandardInput = true,
        })!;
        // Waits for the first line of output, which is the address with the port the system chose
        // for 0.
        return (server, new Uri(server.StandardOutput.ReadLine()!));
    }
}
