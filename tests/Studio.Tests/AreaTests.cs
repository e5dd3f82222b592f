/*
 * Checks how an area's text becomes places and a grid, and that mistakes in it are reported with
 * file and line. The tests use Room as it is or with one piece of text replaced; the constructor
 * writes the small tables that it is checked against into a temporary folder.
 */
using System.Numerics;
using Lanelight.Protocol;
using Lanelight.Studio.Areas;

namespace Lanelight.Studio.Tests;

public sealed class AreaTests : IDisposable
{
    const string Room = """
        area 1
        size 900 600
        corner 400 100
        camera 450 300
        grid
          . 2 #
          s . .
        spawn shelf 2,0 40
        shop 7 1,1 200
        """;

    readonly string world = Directory.CreateTempSubdirectory("lanelight-areas-").FullName;

    public AreaTests()
    {
        File.WriteAllText($"{world}/areas.csv", "areaId,areaType\n1,open\n2,main_story_3");
        File.WriteAllText($"{world}/spawn_points.csv", "spawnPoint,areaId\nshelf,1");
        File.WriteAllText($"{world}/shops.csv", "shopId,areaId\n7,1");
    }

    public void Dispose() => Directory.Delete(world, recursive: true);

    [Fact]
    public void Places_and_the_grid_agree_on_where_a_cell_is()
    {
        var area = new AreaFile("room.txt", Room).Data;
        var (grid, shelf) = (area.Grid(), area.PlaceOf(area.spawns[0]));

        // The shelf's height of 40 raises y and lowers z. On the grid it stands in the middle of
        // cell 2,0: with cells of 100 that is 2.5 across and half a cell down.
        Assert.Equal(new Vector3(400 + 200, -100 - 150 + 40, -40), shelf);
        Assert.Equal(new Vector3(grid.offset.X + 250, 40, grid.offset.Y - 50), MapGridData.ToCalc(shelf));
        // The 2 in the grid comes out 60 high, and cells off the grid are null.
        Assert.Equal((60f, null, null), (grid.Cell(1, 0)!.height, grid.Cell(3, 0), grid.Cell(0, -1)));
    }

    [Theory]
    [InlineData("  s . .", "  s .", 7, "2 cells in a grid of 3")]
    [InlineData("  s . .", "  s x .", 7, "'x' is no cell")]
    [InlineData("size 900 600", "", 1, "exactly one line 'size'")]
    [InlineData("shelf 2,0 40", "shelf 3,0", 8, "no cell of the grid")]
    [InlineData("shelf 2,0 40", "shelves 2,0", 8, "doesn't have it in this area")]
    [InlineData("shop 7 1,1 200", "", 1, "'7' of")]
    [InlineData("1,1 200", "1,1 200\nspot door 0,2 up", 10, "no cell of the grid")]
    [InlineData("1,1 200", "1,1 200\nspot door 2,0 up", 10, "its cell is blocked")]
    [InlineData("1,1 200", "1,1 200\nspot door 0,0 north", 10, "'north' is none of")]
    [InlineData("1,1 200", "1,1 200\nexit 3 0,0 TopLeft", 10, "no other area")]
    [InlineData("1,1 200", "1,1 200\nexit 2 0,0 TopLeft", 10, "before the story has opened it")]
    [InlineData("1,1 200", "1,1 200\nscenery lamp 1", 10, "'1' is no place")]
    public void A_mistake_stops_the_build_with_its_file_and_line(string good, string bad, int line, string complaint)
    {
        var fault = Assert.Throws<BadAssetException>(() => AreaSteps.Check([new AreaFile("room.txt", Room.Replace(good, bad))], world));

        Assert.StartsWith($"room.txt({line})", fault.Message);
        Assert.Contains(complaint, fault.Message);
    }
}
