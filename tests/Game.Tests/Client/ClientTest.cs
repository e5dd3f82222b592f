/*
 * Sets up the master, user and account managers for the tests derived from it and feeds them data
 * from the demo world's files. Receive follows the way of a server's answer: it reads the tables,
 * lets the test change them, encrypts them and has the master manager save them. Player reads a
 * player's data in the same format, but leaves it to the test to hand it to the user manager.
 */
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Engine;
using Lanelight.Game.Tests.Frame;
using Lanelight.Protocol;

namespace Lanelight.Game.Tests.Client;

/// <summary>The client's managers with the demo world's tables.</summary>
public abstract class ClientTest : FrameTest
{
    static readonly QovSerializer Serializer = new();

    protected ClientTest()
    {
        App.CacheFolder = Path.Combine(Folder, "temporary");
        Scene.Add(new SceneObject("Managers", new MasterDataManager(), new UserDataManager(), new UserAccountManager()));
    }

    protected static string Folder => App.DataFolder;

    protected static string AccountFile => Path.Combine(Folder, "EhNfQ7brV3f3cCIcW9O4OaZxwC0V6UH1");

    protected static MasterDataManager Master => MasterDataManager.Instance;

    protected static UserDataManager User => UserDataManager.Instance;

    protected static UserAccountManager Account => UserAccountManager.Instance;

    /// <summary>The tables as the server would send them, changed before they go out.</summary>
    protected static void Receive(Action<SuiteMasterGetResponse>? change = null, string version = "1")
    {
        // Read from the file anew on each call, so one test's changes never reach another.
        var master = Serializer.Deserialize<SuiteMasterGetResponse>(World("master"));
        change?.Invoke(master);
        // The version is announced before the tables are saved, the same order that KilledWriter
        // keeps.
        Master.SetAppGetResponseData(Sent(new AppGetResponse { masterDataVersion = version }));
        Assert.True(Master.SaveMasterData(Sent(master)));
    }

    protected static SuiteUserGetResponse Player(string name) => Serializer.Deserialize<SuiteUserGetResponse>(World(name));

    /// <summary>A message as it comes over the wire.</summary>
    protected static byte[] Sent(object message) => Ciphers.Calls.Encrypt(Serializer.Serialize(message), 0)!;

    static byte[] World(string file) => File.ReadAllBytes(Path.Combine(ContentFolder.Path, "world", file + ".bin"));
}
