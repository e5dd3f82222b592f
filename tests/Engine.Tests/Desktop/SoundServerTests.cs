using System.Net.Sockets;
using Lanelight.Engine.Desktop;

namespace Lanelight.Engine.Tests.Desktop;

public sealed class SoundServerTests : IDisposable
{
    readonly string address = Path.Combine(Path.GetTempPath(), Path.GetRandomFileName());
    readonly Socket server = new(AddressFamily.Unix, SocketType.Stream, ProtocolType.Unspecified);

    public SoundServerTests()
    {
        server.Bind(new UnixDomainSocketEndPoint(address));
        server.Listen(0);
    }

    public void Dispose()
    {
        server.Dispose();
        File.Delete(address);
    }

    [Fact]
    public void A_server_answers_by_ending_the_connection()
    {
        server.AcceptAsync().ContinueWith(static client => client.Result.Dispose(), TaskScheduler.Default);
        Assert.True(SoundServer.Answers(address));
    }

    [Fact]
    public void A_server_that_hangs_doesnt_answer_and_lets_no_second_client_in()
    {
        Assert.False(SoundServer.Answers(address));
        Assert.False(SoundServer.Answers(address));
    }

    [Fact]
    public void A_server_that_has_gone_doesnt_hang()
    {
        server.Dispose();
        Assert.Null(SoundServer.Answers(address));
        File.Delete(address);
        Assert.Null(SoundServer.Answers(address));
    }
}
