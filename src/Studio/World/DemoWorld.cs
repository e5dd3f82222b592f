/*
 * Reads the tables of a folder into all that the demo server hands out. Read builds the master
 * data first, then has Rules and Economy check it, and only then makes the players, presents, live
 * rewards and guests, which rest on it or on the same tables. Faults are gathered in the Tables
 * object along the way, and Stop stands between the stages so that none begins on data already
 * known to be bad.
 */
using Lanelight.Protocol;

namespace Lanelight.Studio.World;

/// <summary>What the server hands out: the game's tables, and those of a newcomer and of a regular player.</summary>
public sealed record DemoWorld(SuiteMasterGetResponse Master, SuiteUserGetResponse Newcomer, SuiteUserGetResponse Regular)
{
    /// <summary>What waits in the present box at first, by the player's name: "newcomer" or "regular".</summary>
    public required ILookup<string, UserPresent> Presents { get; init; }

    public required LivePayTables LivePay { get; init; }

    public required RankingUserList Guests { get; init; }

    /// <exception cref="BadAssetsException">Lines that can't be used, or that break a rule of the game.</exception>
    public static DemoWorld Read(string folder, IReadOnlyList<Song> songs)
    {
        var tables = new Tables(folder);
        tables.Faults.Stop();
        try
        {
            var master = MasterOf(tables, songs);
            // The checks look things up in the finished master data, so faults from building it
            // have to be dealt with first. Rules and Economy share the next Stop, which lets one
            // run report the faults of both.
            tables.Faults.Stop();
            Rules.Check(master, tables);
            Economy.Check(master, tables);
            tables.Faults.Stop();
            return new(master, Player.Of(master, tables, "newcomer"), Player.Of(master, tables, "regular"))
            {
                Presents = tables["presents"].ToLookup(entry => entry["player"], entry => entry.As<UserPresent>("player")),
                LivePay = new()
                {
                    rewards = [.. tables.All<LivePay>("live_rewards")],
                    drops = [.. tables.All<LiveDrop>("live_drops")],
                    talks = [.. tables["after_live_talks"].Select(talk =>
                        new UserAfterLiveTalk { afterLiveTalkId = talk.Number("afterLiveTalkId"), afterLiveTalkType = talk["outcome"] })],
                },
                Guests = World.Guests.Of(master, tables),
            };
        }
        catch (BadAssetException fault)
        {
            // A fault that is thrown ends the reading at once. It is put after those gathered so
            // far, so that they aren't lost.
            throw new BadAssetsException([.. tables.Faults.All, fault]);
        }
    }

    static SuiteMasterGetResponse MasterOf(Tables tables, IReadOnlyList<Song> songs)
    {
        // Simple tables are copied here. The AddTo methods then each add their maps to this same
        // object, which Economy, Player and Guests receive once it is filled.
        var master = new SuiteMasterGetResponse
        {
            system = new(),
            constants = Constants(tables),
            masterCommonConfigMap = new() { entries = tables.ById<MasterCommonConfig>("common_config", row => row.commonConfigId) },
            masterItemMap = new() { entries = tables.ById<MasterItem>("items", row => row.itemId) },
            masterPracticeTicketMap = new() { entries = tables.ById<MasterPracticeTicket>("tickets", row => row.practiceTicketId) },
            masterDegreeMap = new() { entries = tables.ById<MasterDegree>("degrees", row => row.degreeId) },
            masterPlayerExpTableMap = new()
            {
                entries = Curve.Of(tables, "player").ToOrdered(step => step.Number, step => new MasterPlayerExpTable
                {
                    rank = step.Number,
                    exp = step.Exp,
                    recoverValue = step.Recover,
                }),
            },
        };
        People.AddTo(master, tables);
        Cards.AddTo(master, tables);
        Music.AddTo(master, tables, songs);
        Stories.AddTo(master, tables);
        Town.AddTo(master, tables);
        Offers.AddTo(master, tables);
        return master;
    }

    static Constants Constants(Tables tables)
    {
        var constants = new Constants();
        // A constant is set by the name of its property, which must match in upper and lower case
        // and be able to take an unsigned number. If a name comes twice, the later line wins.
        foreach (var entry in tables["constants"])
            (typeof(Constants).GetProperty(entry["name"]) ?? throw entry.Fault($"there is no constant '{entry["name"]}'"))
                .SetValue(constants, entry.Number("value"));
        return constants;
    }
}
