/*
 * Checks the compiler that turns short scripts of who stands, walks, talks and uses what into
 * timed steps on an area's grid. Compile feeds it one-line scripts on the small Room with a
 * made-up cast; two tests trace the resulting steps, and a table of mistakes pins the line and
 * wording of the faults. The last test compiles the repository's own assets instead and follows
 * everybody through a whole round with PlaceAt.
 */
using System.Numerics;
using Lanelight.Protocol;
using Lanelight.Studio.ActionSets;
using Lanelight.Studio.Areas;
using static Lanelight.Protocol.ActionSetPath;
using static Lanelight.Protocol.CharacterDirection;

namespace Lanelight.Studio.Tests;

public sealed class ActionSetTests
{
    static readonly string Assets = Path.Combine(Repository.Root, "assets");

    /// <summary>
    /// Places are column,row from the top left. The cupboard at 4,0 is shut in by walls, and east
    /// at 2,0 can be reached only over the seat at 2,1; the refused ways below rest on this.
    /// </summary>
    static readonly AreaFile Room = new("room.txt", """
        area 1
        size 100 100
        corner 0 0
        camera 0 0
        grid
          . # . # .
          . # s # #
          . . . 1 2
          . . . . 3
        spawn shelf 0,3
        spot west 0,0 up
        spot east 2,0 left
        spot chair 2,1 down
        spot floor 2,2 down
        spot stage 4,2 down
        spot cupboard 4,0 down
        """);

    /// <summary>
    /// Ann goes down two cells, right two, then over the cells 1 and 2 to the stage, and back the
    /// same way, ending with the look up that her spot asks for. Each leg is two cells and takes 4
    /// ticks, so the seventh step starts at 24.
    /// </summary>
    [Fact]
    public void AWayGoesRoundWallsClimbsStepByStepAndLeadsBack()
    {
        var steps = Compile("set 1|Ann at west|Ann to stage")[0].details[0].actionPaths;

        Assert.Equal([(0, 0), (0, 2), (2, 2), (4, 2), (2, 2), (0, 2), (0, 0)], steps.Select(step => (step.column, step.row)));
        Assert.Equal([Down, Right, Right, Left, Left, Up, Up], steps.Select(step => step.direction));
        Assert.Equal([0, 4, 8, 12, 16, 20, 24], steps.Select(step => step.tickToPlayProgress));
    }

    [Fact]
    public void ListenersTurnToTheSpeakerAndTheThingPlaysOnlyWhileItIsUsed()
    {
        var compiled = Compile("set 2|Ann at chair|Bo at west+0,2|Bo up|Ann heart: Hello.|Bo uses Wave")[0];
        // Goes through bytes and back, so that the checks see what a reader of the stored form
        // gets.
        var set = new QovSerializer().Deserialize<ActionSetData>(new QovSerializer().Serialize(compiled))!;
        var (ann, bo) = (set.details[0], set.details[1]);

        Assert.Equal(["Sit", "SitTalk", "Sit", "Sit"], ann.actionPaths.Select(step => step.motionName));
        // Bo at 0,2 first looks up as told. Ann speaks from 2,1, two columns to the right but only
        // one row up, so he turns right and stays that way.
        Assert.Equal([Up, Right, Right, Right], bo.actionPaths.Select(step => step.direction));
        Assert.Equal("Hello.", ann.balloons[ann.actionPaths[1].balloonIndex].message);
        // An index outside the list gives null, which stands for a step without a thing.
        Assert.Equal([null, null, "Play", "Idle"],
            bo.actionPaths.Select(step => bo.syncAreaItems.ElementAtOrDefault(step.areaItemIndex)?.animatonName));
        Assert.All(set.details, part => Assert.Equal("actionset2", part.reactionTypeBelongId));
    }

    /// <summary>
    /// The number is the line of the fault once each bar has become a line break. Some rows hang on
    /// the grid: west+1,0 is the wall at 1,0, west-1,0 lies left of the grid, and the shelf's cell
    /// is drawn free but taken by the spawn.
    /// </summary>
    [Theory]
    [InlineData("set 1|Ann at west|Ann to cupboard", 3, "no way leads")]
    [InlineData("set 1|Ann at west|Ann to east", 3, "no way leads")]
    [InlineData("set 1|Ann at west+1,0|Ann 2", 2, "blocked or off the grid")]
    [InlineData("set 1|Ann at west|Ann to west-1,0", 3, "blocked or off the grid")]
    [InlineData("set 1|Ann at shelf|Ann 2", 2, "blocked or off the grid")]
    [InlineData("set 1|Ann at north|Ann 2", 2, "no spot")]
    [InlineData("set 1|Ann at west|Bo Wave", 3, "'Bo' isn't in this set")]
    [InlineData("set 1|Ann at west|Ann Fly", 3, "no motion")]
    [InlineData("set 1|Ann at west|Ann loudly", 3, "no word")]
    [InlineData("set 1|Ann at west|Ann uses", 3, "about no thing")]
    [InlineData("set 1|Ann at west|Ann 0", 3, "no time")]
    [InlineData("set 1|Ann at west|Ann hides|Ann Wave", 4, "has to appear")]
    [InlineData("set 1|Ann at west|Ann: This is a great deal more than any balloon on the map could hold.", 3, "a balloon holds")]
    [InlineData("set 1 shop 9|Ann at west|Ann 2", 1, "no shop")]
    [InlineData("set 2|Ann at west|Ann 2", 1, "Bo is in this set")]
    [InlineData("set 2|Ann at west|Bo at floor|Ann to floor", 4, "somebody is standing")]
    [InlineData("set 2|Ann at west|Bo at floor|Ann 2|& Ann Wave", 5, "two things at once")]
    [InlineData("set 1|Ann at west|Ann 2|set 3|Cy at floor|Cy to west", 6, "taken or hidden by set 1")]
    [InlineData("set 1|Ann at floor|Ann 2|set 3|Cy at floor+1,1|Cy 2", 5, "taken or hidden by set 1")]
    [InlineData("set 7|Ann at west|Ann 2", 1, "no table")]
    public void AMistakeNamesItsLine(string script, int line, string what)
    {
        var fault = Assert.Single(Assert.Throws<BadAssetsException>(() => Compile(script)).Faults);

        Assert.StartsWith($"sets.txt({line}):", fault);
        Assert.Contains(what, fault);
    }

    [Fact]
    public void AllDayNobodyInTheTownWalksThroughFurnitureOrAPartner()
    {
        var areas = AreaFile.All($"{Assets}/areas").ToDictionary(area => area.Id);
        List<string> faults = [];
        foreach (var set in ActionSetSteps.Compile(Assets))
        {
            Assert.True(set.IsPlayable);
            // The parts of a set must share one length, or they would drift apart when the round
            // repeats.
            var round = Assert.Single(set.details.Select(part => part.totalTick).Distinct());
            for (var tick = 0f; tick < round; tick += 0.25f)
            {
                var places = set.details.Select(part => PlaceAt(part, tick)).OfType<Vector2>().ToList();
                if (places.Select(Vector2.Round).Any(place => areas[set.areaId][new((int)place.X, (int)place.Y)] == AreaFile.Blocked))
                    faults.Add($"{set.actionSetId} is in furniture");
                // Each place also counts itself at distance 0, so more than one means a partner
                // nearer than 0.7 of a cell. People on neighbouring cells are 1 apart and pass.
                if (places.Exists(place => places.Count(other => Vector2.Distance(place, other) < 0.7f) > 1))
                    faults.Add($"{set.actionSetId} collides");
            }
        }
        Assert.True(faults.Count == 0, string.Join(", ", faults.Distinct()));
    }

    /// <summary>
    /// Takes the last step begun by this tick and, for a move, goes evenly toward the next step's
    /// cell: a move of 4 ticks from (0,0) to (0,2) is at (0,1) after 2. The first step must start
    /// at 0 and a move can't come last, or the index leaves the list. Somebody hidden has no place.
    /// </summary>
    static Vector2? PlaceAt(ActionSetDetail part, float tick)
    {
        var index = part.actionPaths.FindLastIndex(step => step.tickToPlayProgress <= tick);
        var step = part.actionPaths[index];
        var next = step.type == ActionType.Move ? part.actionPaths[index + 1] : step;
        var share = (tick - step.tickToPlayProgress) / step.durationTick;
        return step.type == ActionType.HideStay ? null : Vector2.Lerp(new(step.column, step.row), new(next.column, next.row), share);
    }

    /// <summary>Set 1 is Ann, 2 is Ann and Bo about a thing, 3 is Cy. A bar parts the lines.</summary>
    static List<ActionSetData> Compile(string script)
    {
        // A bar becomes a line break with an indent, and 'set' loses that indent again, so a new
        // set is a top line and what follows belongs to it.
        var lines = Line.Parse("sets.txt", script.Replace("|", "\n  ").Replace("  set", "set"));
        Casting[] castings = [Cast(1, "Ann"), Cast(2, "Ann", "Bo") with { Thing = (5, "shelf") }, Cast(3, "Cy")];
        // Set 7 finds no casting here, which leads to the 'no table' fault.
        var written = castings.Where(casting => lines.Exists(line => line.Int(1) == casting.Id));
        return ActionSetSteps.Compile(lines, written, ["Talk", "Wave", "Sit", "SitTalk"]);

        // The first letter serves as the id, 65 for Ann and 66 for Bo, so the names need different
        // initials.
        static Casting Cast(uint id, params string[] names) =>
            new(id, Room, names.ToDictionary(name => name, name => (uint)name[0]), what => new("table.csv", 1, what));
    }
}
