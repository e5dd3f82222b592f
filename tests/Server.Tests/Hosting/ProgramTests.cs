/*
 * Starts the server with various command lines and deals with it as a user would, through its
 * output, its input and HTTP. Run starts a process on the folder Own, and WhileRunning reads the
 * address from its first line, hands both to the test and kills the process at the end. The server
 * of the base class runs beside it, which gives the tests a port and a database file that are
 * already in use.
 */
using System.Diagnostics;
using System.Net;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;

namespace Lanelight.Server.Tests;

/// <summary>The server as a program of its own.</summary>
public sealed class ProgramTests : ServerTest
{
    /// <summary>
    /// Apart from the base class's database. Starts within one test share it, which the test of the
    /// certificate needs.
    /// </summary>
    string Own => Path.Combine(Folder, "own");

    [Fact]
    public async Task A_server_that_cannot_serve_says_why_and_ends()
    {
        // Only a server that has started surely holds the port and the file named below.
        await Server.Started;
        // Among these are a port in use, a file in place of a folder, plain http for other
        // machines, misspelt names, missing or senseless values, and a port together with
        // addresses.
        string[][] hopeless =
        [
            ["--port", $"{Server.Address.Port}"], ["--port", "0", "--data", DatabaseFile], ["--urls", "http://0.0.0.0:0"],
            ["--gusts", "on"], ["--guests", "maybe"], ["--player=master"], ["guests", "on"], ["--port", "0", "--guests"],
            ["--port", "many"], ["--port", "0", "--data", ""], ["--port", "0", "--urls", "https://127.0.0.1:0"],
        ];
        foreach (var arguments in hopeless)
        {
            using var server = Run(arguments);
            Assert.StartsWith("The server can't start", await server.StandardError.ReadLineAsync());
            await server.WaitForExitAsync();
            // Output stays empty, so a program that waits there for an address can't mistake the
            // reason for one.
            Assert.Equal((1, ""), (server.ExitCode, await server.StandardOutput.ReadToEndAsync()));
        }
    }

    [Fact]
    public async Task Other_machines_are_served_over_https()
    {
        using var key = ECDsa.Create(ECCurve.NamedCurves.nistP256);
        using var certificate = new CertificateRequest("CN=friends.example", key, HashAlgorithmName.SHA256)
            .CreateSelfSigned(DateTimeOffset.UtcNow.AddDays(-1), DateTimeOffset.UtcNow.AddDays(1));
        var file = Path.Combine(Folder, "server.pfx");
        File.WriteAllBytes(file, certificate.Export(X509ContentType.Pfx));

        // Accepts this one certificate only, so a successful call proves that the given file is in
        // use.
        using var http = new HttpClient(
            new HttpClientHandler { ServerCertificateCustomValidationCallback = (_, shown, _, _) => certificate.Equals(shown) });
        http.DefaultRequestHeaders.Host = "friends.example";
        await WhileRunning(["--urls", "https://127.0.0.1:0", "--Kestrel:Certificates:Default:Path", file], async (_, address) =>
            Assert.Equal(HttpStatusCode.OK, (await http.GetAsync($"{address}api/application")).StatusCode));
    }

    [Fact]
    public async Task A_server_makes_itself_one_certificate_and_tells_its_fingerprint()
    {
        var shown = "";
        // Accepts whatever certificate is shown and notes its fingerprint, to be compared with the
        // one in the address.
        using var http = new HttpClient(new HttpClientHandler
        {
            ServerCertificateCustomValidationCallback = (_, certificate, _, _) =>
                (shown = certificate!.GetCertHashString(HashAlgorithmName.SHA256)) != "",
        });
        List<string> told = [];
        // The second start finds the folder of the first and must tell the same fingerprint, not
        // make a new certificate.
        for (var start = 0; start < 2; start++)
            await WhileRunning(["--urls", "https://127.0.0.1:0"], async (_, address) =>
            {
                told.Add(address.Fragment);
                // Resolving against the address drops its fragment; text that is simply appended
                // would end up behind the "#".
                Assert.Equal(HttpStatusCode.OK, (await http.GetAsync(new Uri(address, "api/application"))).StatusCode);
                Assert.Equal($"#{shown}", address.Fragment);
            });
        Assert.Single(told.Distinct());
        if (!OperatingSystem.IsWindows())
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(Path.Combine(Own, "certificate.pfx")));
    }

    [Fact]
    public Task Friends_are_told_the_https_address_wherever_it_stands() =>
        WhileRunning(["--urls", "http://127.0.0.1:0;https://127.0.0.1:0"], (_, address) =>
        {
            // The fragment is "#" and the 64 hexadecimal digits of a SHA-256 hash. Plain http
            // stands first in the list and still isn't the one told.
            Assert.Equal(("https", 1 + 64), (address.Scheme, address.Fragment.Length));
            return Task.CompletedTask;
        });

    /// <summary>As after "nohup … &amp;", where reading fails at once.</summary>
    [Fact]
    public async Task A_server_whose_input_cannot_be_read_goes_on()
    {
        if (OperatingSystem.IsWindows())
            return;
        // Opens the input for writing only, so reading from it fails. With exec the server takes
        // the shell's place, and Kill reaches it directly.
        const string ClosedInput = "exec \"$0\" \"$@\" 0> /dev/null";
        await WhileRunning(Run("sh", ["-c", ClosedInput, "dotnet", .. Arguments(["--port", "0"])]), async (server, address) =>
        {
            await Caller.Register(address);
            Assert.False(server.WaitForExit(500));
        });
    }

    /// <summary>As after "&amp;", "fg" and Ctrl+C in a shell. Its database is closed, when SQLite leaves no index of its log.</summary>
    [Fact]
    public async Task A_server_that_was_in_the_background_takes_orders_and_ends_by_a_key()
    {
        if (!OperatingSystem.IsLinux())
            return;
        // With job control on, the server starts in the background, is stopped, continued and
        // brought to the front. $SERVER is split at spaces, so no argument may contain one.
        const string Jobs = "set -m; dotnet $SERVER & read; kill -STOP %1; kill -CONT %1; fg";
        // The tool "script" provides the terminal that job control needs, and --return passes on
        // the exit code of what ran in it.
        var terminal = new ProcessStartInfo("script", ["--quiet", "--return", "--command", Jobs, "/dev/null"])
        {
            RedirectStandardInput = true,
            RedirectStandardOutput = true,
            Environment = { ["SHELL"] = "/bin/bash", ["TERM"] = "dumb", ["SERVER"] = string.Join(' ', Arguments(["--port", "0"])) },
        };
        using var patience = new CancellationTokenSource(TimeSpan.FromMinutes(1));
        await WhileRunning(Process.Start(terminal)!, async (shell, address) =>
        {
            // The empty line ends the shell's "read"; "help" is then for the server.
            await shell.StandardInput.WriteLineAsync("\nhelp");
            while (await shell.StandardOutput.ReadLineAsync(patience.Token) is { } line && !line.StartsWith("off, on", StringComparison.Ordinal))
                continue;
            await Caller.Register(address);
            // The terminal turns this character, Ctrl+C, into an interrupt for the job in front.
            await shell.StandardInput.WriteAsync('\x03');
            await shell.WaitForExitAsync(patience.Token);
            Assert.Equal((0, false), (shell.ExitCode, File.Exists(Path.Combine(Own, "players.db-shm"))));
        });
    }

    [Fact]
    public Task No_order_ends_the_server() => WhileRunning(["--port", "0"], async (server, address) =>
    {
        // The orders before "help" are unusable or incomplete. The answer to "help" shows that the
        // server has got past them.
        foreach (var order in (string[])["on", "time +1e99d", "time 1999-01-01", "seed x", "set nothing 1", "help"])
            await server.StandardInput.WriteLineAsync(order);
        while (await server.StandardOutput.ReadLineAsync() is { } line && !line.StartsWith("off, on", StringComparison.Ordinal))
            continue;
        await Caller.Register(address);
    });

    Task WhileRunning(string[] arguments, Func<Process, Uri, Task> test) => WhileRunning(Run(arguments), test);

    static async Task WhileRunning(Process running, Func<Process, Uri, Task> test)
    {
        using var server = running;
        try
        {
            // If the server ends without a line of output, its errors are read instead. The
            // address is the last word of what it tells.
            var told = await server.StandardOutput.ReadLineAsync() ?? await server.StandardError.ReadToEndAsync();
            await test(server, new Uri(told.Split(' ')[^1]));
        }
        finally
        {
            server.Kill();
            // Until the process is gone its files may be in use, which would hinder the next start
            // or the removal of the folder.
            await server.WaitForExitAsync();
        }
    }

    Process Run(string[] arguments) => Run("dotnet", Arguments(arguments));

    /// <summary>
    /// A test's own arguments come last, so a --data among them overrides this one.
    /// </summary>
    string[] Arguments(string[] own) => [typeof(LocalServer).Assembly.Location, "--data", Own, .. own];

    /// <summary>With a proxy that leads nowhere, which must not matter.</summary>
    static Process Run(string program, string[] arguments) =>
        Process.Start(new ProcessStartInfo(program, arguments)
        {
            RedirectStandardInput = true,
            RedirectStandardOutput = true,
            RedirectStandardError = true,
            Environment = { ["http_proxy"] = "http://127.0.0.1:1", ["no_proxy"] = "", ["NO_PROXY"] = "" },
        })!;
}
