/*
 * Moves about the town, taps its people and shops, and stages chosen action sets. The commands
 * first wait for the town to rest, since areas load over many steps. Stage swaps the area's data
 * for a made-up answer, sets the clock back and enters the area through Go, so that it is built
 * from that answer; Round stages one set and takes pictures while it plays.
 */
using System.Numerics;
using Lanelight.Client;
using Lanelight.Engine;
using Lanelight.Map;
using Lanelight.Protocol;

namespace Lanelight.Drive;

/// <summary>Commands for the town, which opens in an area that chance picks.</summary>
static class TownCommands
{
    static MasterDataManager Master => MasterDataManager.Instance;

    [Command("area ID", "changes to that area of the town, and waits until its camera is the player's")]
    static void Go(Driver driver, int id)
    {
        WaitForTown(driver);
        driver.StepWith(() => MapController.Instance!.ChangeArea((uint)id, default));
        // The change has only begun in the step above; without this wait the next command could
        // still meet the old area.
        WaitForTown(driver);
    }

    [Command("talk ID", "turns the town's camera to that action set, and taps the member who opens it")]
    static void Talk(Driver driver, int id)
    {
        WaitForTown(driver);
        var town = MapController.Instance!;
        // A function rather than a value, because members appear and become touchable over time;
        // those with an inactive collider don't count, as a tap couldn't reach them.
        MapObjectCharacter? Member() =>
            town.SpawnCharacters.Values.FirstOrDefault(member => member.ActionSetId == id && member.colliderObject!.Active);
        driver.WaitUntil(() => Member() == null ? $"Nobody in area {town.CurrentAreaId} plays action set {id}" : null);
        var member = Member()!.Object;
        // The camera's height runs against the member's: one at X 50, Y 300 puts it at 50, -420.
        driver.StepWith(() => town.MapCamera.SetPosition(new(member.X, -member.Y - 120)));
        driver.Play([$"tap {member.Name}/Collider"]);
    }

    [Command("shop ID", "turns the town's camera to that shop's sign, taps it, and waits for the offers")]
    static void Shop(Driver driver, int id)
    {
        WaitForTown(driver);
        var town = MapController.Instance!;
        var sign = town.Object.GetAllBelow<MapObjectIconShop>().Find(shop => shop.ShopId == id)?.Object
            ?? throw new ArgumentException($"Area {town.CurrentAreaId} has no shop {id}");
        driver.StepWith(() => town.MapCamera.SetPosition(new(sign.X, -sign.Y)));
        driver.Play([$"tap {sign.Name}/shop", "expect Offers/cell0"]);
    }

    /// <summary>
    /// The area is that of the first set, so the others should belong to it too. Sets whose
    /// areaItemId is 0 add no thing.
    /// </summary>
    [Command("sets IDS...", "fills an area with just these action sets and their things, unread and from their beginning")]
    static void Stage(Driver driver, string ids)
    {
        var sets = Array.ConvertAll(ids.Split(' '), ActionSet);
        Stage(driver, sets, sets.Select(set => set.areaItemId).Where(item => item != 0));
    }

    [Command("round ID", "plays that action set once among its area's things at their last level; ID-NN.png of each place it comes to")]
    static void Round(Driver driver, string id)
    {
        var set = ActionSet(id);
        var about = Master.GetMasterAreaItem(set.areaItemId)?.categoryId;
        // Only one thing can stand at a spawn point. The pair is compared from the left, and true
        // ranks above false: a level 1 thing of the set's own category beats a level 5 thing of
        // another, and among equals the higher level wins.
        Stage(driver, [set], Master.GetMasterAreaItemMap()!.entries!.Values.Where(thing => thing.areaId == set.areaId)
            .GroupBy(thing => thing.spawnPoint)
            .Select(rivals => rivals.MaxBy(thing => (thing.categoryId == about, thing.level))!.areaItemId));

        var town = MapController.Instance!;
        var (members, seen) = (town.SpawnCharacters.Values, new HashSet<string>());
        // Clock time divided by the clock's speed gives game seconds: 60 at speed 2 takes 30. A
        // fraction gets one more pass of the loop, so 30.5 makes 31.
        var seconds = MapClock.TickToTime(members.First().CurrentActionSetDetailPlayer!.detail.totalTick) / town.Get<MapClock>()!.TimeSpeed;
        for (var second = 0; second < seconds; second++)
        {
            driver.Step(Time.StepsPerSecond);
            // The joined cells of all members form the key, so a picture is taken only when the
            // group stands as it hasn't before; coming back to an earlier arrangement adds none.
            if (!seen.Add(string.Concat(members.Select(member => member.CellPosition))))
                continue;
            // The mean of the members' positions, so that the camera looks at the middle of the
            // group.
            var middle = members.Aggregate(Vector3.Zero, (sum, member) => sum + member.Object.WorldPosition) / members.Count;
            town.MapCamera.FocusTarget(middle + new Vector3(0, 0.4f, 0), 1.1f, 0, 0, town.MapCamera.FreeScroll);
            driver.Step();
            // The set already holds this arrangement, so the numbers begin at 01 and have no gaps.
            driver.SavePicture(driver.OutFile($"{id}-{seen.Count:D2}.png"));
        }
    }

    static MasterActionSet ActionSet(string id) =>
        Master.GetMasterActionSet(uint.Parse(id)) ?? throw new ArgumentException($"There is no action set {id}");

    static void Stage(Driver driver, MasterActionSet[] sets, IEnumerable<uint> things)
    {
        WaitForTown(driver);
        var town = MapController.Instance!;
        UserAreaResponse area = new()
        {
            areaId = sets[0].areaId,
            actionSets = [.. sets.Select(set => new UserActionSet { actionSetId = set.actionSetId, status = "unread" })],
            areaItemIds = [.. things],
        };
        // The data and the clock must be in place before Go, because entering the area is what
        // puts them to use.
        town.ReplaceUserAreaResponse(new() { entries = [area] });
        town.Get<MapClock>()!.SetTime(MapClock.DAILY_START_TIME);
        Go(driver, (int)area.areaId);
    }

    /// <summary>
    /// A missing MapController fails the pattern as well, so this also waits for the town to open.
    /// Callers may use Instance without a check afterwards.
    /// </summary>
    static void WaitForTown(Driver driver) => driver.WaitUntil(() =>
        ScreenReader.IsAtRest && MapController.Instance is { CurrentAreaDataController: not null, IsChangingArea: false, CurrentCutsceneType: 0 }
            ? null
            : "The town doesn't come to rest");
}
