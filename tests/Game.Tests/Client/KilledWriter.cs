/*
 * Checks that a kill in the middle of saving leaves the master tables, the account and the stamp
 * history readable and whole. The test starts this same assembly as a second process, whose Main
 * writes the three files over and over into the test's folder. After each kill the test reads them
 * back and compares their lengths with what was written.
 */
using System.Diagnostics;
using Lanelight.Client;
using Lanelight.Engine;
using Lanelight.Protocol;

namespace Lanelight.Game.Tests.Client;

/// <summary>Keeps writing the player's files until it is killed; a program of its own for that.</summary>
public sealed class KilledWriter : ClientTest
{
    const int Length = 3000;

    [Fact]
    public void Files_are_whole_whenever_the_program_is_killed()
    {
        for (var i = 0; i < 5; i++)
        {
            using var writer = Process.Start(
                new ProcessStartInfo("dotnet", [typeof(KilledWriter).Assembly.Location, Folder]) { RedirectStandardOutput = true })!;
            // Blocks until the writer has finished its first round, so that all the files exist
            // before the kill.
            writer.StandardOutput.ReadLine();
            // A random delay makes each kill hit a different moment of the writing.
            Thread.Sleep(Random.Shared.Next(60));
            writer.Kill();
            writer.WaitForExit();

            // Forces the next read to come from the file and not from the tables of an earlier
            // round.
            Master.DeleteMasterOnMemoryCache();
            Assert.Equal(Length, Master.GetMasterBand(1)!.bandName!.Length);
            var account = Ciphers.Account.DecryptBytes(File.ReadAllBytes(AccountFile), 0)!;
            Assert.Equal(Length, new QovSerializer().Deserialize<UserPostResponse>(account).hash!.Length);
            Assert.Equal(Length, PersistentDataUtility.LoadStampHistoryCacheData()!.Count);
        }
        Assert.Empty(Errors);
    }

    internal static void Main(string[] folder)
    {
        App.DataFolder = folder[0];
        Scene.Add(new SceneObject("Managers", new MasterDataManager(), new UserAccountManager()));
        var text = new string('a', Length);
        var master = Sent(new SuiteMasterGetResponse { masterBandMap = new() { entries = new() { [1] = new() { bandName = text } } } });
        var account = Sent(new UserPostResponse { userId = 1, hash = text });
        Master.SetAppGetResponseData(Sent(new AppGetResponse { masterDataVersion = "1" }));
        for (var i = 0; ; i++)
        {
            Master.SaveMasterData(master);
            Account.SaveAccountData(account, isAPI: true);
            PersistentDataUtility.SaveStampHistoryCacheData([.. new uint[Length]]);
            // Ends the stamp history's saving before the line is printed, since that line promises
            // the file.
            PersistentDataUtility.FinishSaving();
            if (i == 0)
                Console.WriteLine("All files are there");
        }
    }
}
