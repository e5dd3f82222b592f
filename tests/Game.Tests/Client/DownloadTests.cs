/*
 * Tests the download clients against a small TCP server on the loopback address, which sends raw
 * HTTP text and so can also stall or leave out a length. Answer serves one connection in the
 * background, while Finish steps the client's wait to its end and records the progress. Some tests
 * drive the waiting themselves, to block the calling thread or to control how game time passes
 * between bytes.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;
using Lanelight.Client;
using Lanelight.Engine;
using Lanelight.Game.Tests.Frame;

namespace Lanelight.Game.Tests.Client;

public sealed class DownloadTests : FrameTest
{
    /// <summary>
    /// Port 0 lets the system pick a free port, so tests can run side by side; Address reads the
    /// port that was picked.
    /// </summary>
    readonly TcpListener server = new(IPAddress.Loopback, 0);
    readonly List<float> progress = [];

    /// <summary>Held, for a connection that nobody knows any more is closed by the next garbage collection.</summary>
    TcpClient? waiting;

    public DownloadTests() => server.Start();

    public override void Dispose()
    {
        server.Dispose();
        waiting?.Dispose();
        base.Dispose();
    }

    [Theory]
    [InlineData("200 OK", HttpResult.Status.Success)]
    [InlineData("200 ", HttpResult.Status.Success)]
    [InlineData("404 Not Found", HttpResult.Status.ClientError)]
    [InlineData("500 ", HttpResult.Status.ServerError)]
    public void The_outcome_follows_from_the_code(string line, HttpResult.Status status)
    {
        // The length of 4 matches "data", so the body is complete whatever the status code says.
        // Error answers keep their body and headers too.
        Answer($"HTTP/1.1 {line}\r\nContent-Length: 4\r\nX-Kind: song\r\n\r\ndata");
        var client = new WwwClient();
        client.Get(Address);
        Finish(client);
        // The header was sent as "X-Kind" and is looked up as "x-kind", so names are found in any
        // case. The last progress reported must be 1.
        Assert.Equal((status, "data", "song", 1f),
            (client.ResultInfo.HttpStatus, client.ResponseText, client.ResponseHeaders!["x-kind"], progress[^1]));
    }

    [Fact]
    public void A_caller_may_wait_on_its_own_thread()
    {
        Answer("HTTP/1.1 200 OK\r\nContent-Length: 4\r\n\r\ndata");
        var client = new WwwClient();
        client.Get(Address);
        client.WaitForResponseSync(10);
        Assert.Equal((HttpResult.Status.Success, "data"), (client.ResultInfo.HttpStatus, client.ResponseText));
        Assert.Null(client.ResponseTexture);

        // Eight bytes are promised, four are sent, and the connection stays open. The client sees
        // neither the end of the body nor a broken connection, so only its time limit can end the
        // wait.
        Answer("HTTP/1.1 200 OK\r\nContent-Length: 8\r\n\r\nhalf", thenCloses: false);
        client.Get(Address);
        client.WaitForResponseSync(1);
        Assert.Equal(HttpResult.Status.Timeout, client.ResultInfo.HttpStatus);
    }

    [Fact]
    public void A_download_that_stands_still_is_given_up()
    {
        Answer("HTTP/1.1 200 OK\r\nContent-Length: 8\r\n\r\nhalf", thenCloses: false);
        var taken = new Taken();
        var client = new WebRequestClient();
        client.Get(Address, taken);
        client.SendRequest();
        Finish(client);
        // The four bytes that came reached the handler, but it must not be told that the content
        // is complete.
        Assert.Equal((HttpResult.Status.Timeout, "half", false), (client.ResultInfo.HttpStatus, taken.Text.ToString(), taken.IsComplete));
    }

    [Fact]
    public async Task A_download_without_a_length_goes_on_while_data_arrives()
    {
        var client = new WwwClient();
        client.Get(Address);
        using var caller = await server.AcceptTcpClientAsync();
        // Waits for the request to arrive before answering it.
        await caller.GetStream().ReadAtLeastAsync(new byte[4096], 1);
        await caller.GetStream().WriteAsync("HTTP/1.1 200 OK\r\n\r\n"u8.ToArray());
        var wait = client.WaitForResponse(download => progress.Add(download.Progress));

        // A byte every four seconds of game time, for twelve in all.
        for (var sent = 1; sent <= 3; sent++)
        {
            await caller.GetStream().WriteAsync("x"u8.ToArray());
            // Real time for the byte to come in through the socket; the steps below advance game
            // time only.
            await Task.Delay(200);
            // The wait must go on at each step. Four seconds pass between bytes and twelve in all,
            // so what counts is the time since the last data and not the whole duration.
            for (var steps = 0; steps < 4 * Time.StepsPerSecond; steps++)
                Assert.True(wait.MoveNext());
        }
        // Without a length and with the connection still open the download would not end by
        // itself.
        client.Close();
    }

    [Fact]
    public void Files_are_read_like_downloads()
    {
        var file = Path.Combine(App.DataFolder, "a file");
        File.WriteAllText(file, "words");
        var client = new WwwClient();
        // The URI form escapes the space in the file's name, so this also checks that the client
        // turns it back into a path.
        client.Get(new Uri(file).AbsoluteUri);
        Finish(client);
        Assert.Equal((HttpResult.Status.Success, "words"), (client.ResultInfo.HttpStatus, client.ResponseText));

        client.Get(new Uri(file + " that is missing").AbsoluteUri);
        Finish(client);
        Assert.NotEqual(HttpResult.Status.Success, client.ResultInfo.HttpStatus);
    }

    string Address => $"http://{server.LocalEndpoint}/file";

    /// <summary>
    /// Takes a single connection, so each request needs a call of its own. The listener already
    /// runs, and a client that connects early waits in its queue.
    /// </summary>
    void Answer(string answer, bool thenCloses = true) => _ = Task.Run(async () =>
    {
        var caller = await server.AcceptTcpClientAsync();
        await caller.GetStream().ReadAtLeastAsync(new byte[4096], 1);
        await caller.GetStream().WriteAsync(Encoding.ASCII.GetBytes(answer));
        if (thenCloses)
            caller.Dispose();
        else
            waiting = caller;
    });

    /// <summary>
    /// Waiting up to a millisecond between steps gives the network's background work real time;
    /// otherwise the steps could use up the client's time limit before the answer arrives.
    /// </summary>
    void Finish(DownloadClient client)
    {
        var wait = client.WaitForResponse(download => progress.Add(download.Progress));
        while (wait.MoveNext())
            Background.WaitForIdle(TimeSpan.FromMilliseconds(1));
    }

    sealed class Taken : DownloadHandler
    {
        public StringBuilder Text { get; } = new();

        public bool IsComplete { get; private set; }

        protected internal override void ReceiveContentLength(long contentLength) { }

        protected internal override bool ReceiveData(byte[] data, int dataLength)
        {
            // Only the first dataLength bytes belong to this call; the array may be longer.
            Text.Append(Encoding.ASCII.GetString(data, 0, dataLength));
            return true;
        }

        protected internal override void CompleteContent() => IsComplete = true;
    }
}
