/*
 * Calls the map, its covers and its area items directly while stepping the game by hand, and
 * checks the state in which they come to rest. A Driver runs the game with its data in a temporary
 * folder, made for each test case and deleted after it. StepWith runs a call as part of a step,
 * and WaitUntil steps on until its function returns null; any text it returns says what is still
 * lacking.
 */
using Lanelight.Boot;
using Lanelight.Cards;
using Lanelight.Drive;
using Lanelight.Engine;
using Lanelight.Frame;
using Lanelight.Map;

namespace Lanelight.Flows;

/// <summary>What other screens ask of the map, in orders and at speeds that no script can.</summary>
public sealed class MapFlows : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("lanelight-flow-").FullName;
    readonly Driver game;

    public MapFlows()
    {
        game = new Driver(new DriveOptions("")
        {
            Out = Path.Combine(AppContext.BaseDirectory, "pictures"),
            Data = folder,
            Program = new ProgramOptions().With(["--player", "regular"]),
        });
        game.Start();
        // Opens the map first, because the Map property below relies on its instance being there.
        Play("area 1");
    }

    static MapController Map => MapController.Instance!;

    static ScreenManager Screens => ScreenManager.Instance;

    public void Dispose()
    {
        // The game has to end before its data folder can be deleted under it.
        game.Dispose();
        App.Begin();
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>
    /// Each of eight rounds fires twelve cover changes, with area changes among them, 0 to 13 steps
    /// apart, and then compares what is shown with the last requests.
    /// </summary>
    [Fact]
    public void However_fast_covers_and_areas_change_the_last_request_holds()
    {
        // The fixed seed repeats the same choices in each run, so a failure can be looked into
        // again.
        var chance = new Random(7);
        string[] covers = ["", "normalBG", "deckBG", "rhythmBG"];
        for (var round = 0; round < 8; round++)
        {
            var (cover, area) = ("", Map.CurrentAreaId);
            for (var i = 0; i < 12; i++)
            {
                // The last cover of a round isn't left to chance: round % 4 makes each of the
                // four, no cover included, the final one twice.
                cover = covers[i == 11 ? round % covers.Length : chance.Next(covers.Length)];
                game.StepWith(cover == "" ? Screens.HideCoverBg : () => Screens.ShowCoverBg(cover));
                // An area from 1 to 5, asked for about every sixth time. The assignment inside the
                // call keeps the latest one for the assertion.
                if (chance.Next(6) == 0)
                    game.StepWith(() => Map.ChangeArea(area = (uint)chance.Next(1, 6), default));
                game.Step(chance.Next(14));
            }
            game.WaitUntil(() => Screens.IsAtRest && Screens.IsCoverBgShowCompleted == (cover != "") ? null : "It doesn't come to rest");
            Play("wait 1");

            Assert.Equal((area, cover == ""), (Map.CurrentAreaId, Map.IsLive));
            Assert.Equal(cover == "" ? 0 : 1, Scene.Find<MapBgController>()!.Object.GetAllBelow<Panel>().Count);
            // Counts inactive objects too, so that an area left behind hidden would be found.
            Assert.Single(Map.Object.GetAllBelow<AreaDataController>(withInactive: true));
            Assert.False(Scene.Find<AreaChangeEffecter>()!.IsActive);
        }
    }

    /// <summary>
    /// Starts once from another area and once from area 4, where the item belongs, since only the
    /// first needs a journey there and back.
    /// </summary>
    [Theory]
    [InlineData(1)]
    [InlineData(4)]
    public void A_placed_item_is_shown_in_its_area_and_counts_and_the_player_is_back_where_they_were(uint from)
    {
        const uint Microphone = 11;
        Play($"area {from}");
        var (view, isDone) = (Map.MapCamera.ScrollPosition, false);
        Map.StashUserAreaResponse(new() { entries = [new() { areaId = 4, areaItemIds = [Microphone] }] });
        game.StepWith(() => Map.PlayAreaItemFocusCamera(Microphone, () => isDone = true));

        game.WaitUntil(() => Map.CurrentAreaDataController!.FindAreaItem(Microphone) != null ? null : "The item doesn't appear");
        Play($"wait 0.3\nshot placing-from-{from} now");
        // Taps must stay disabled until the callback has come. Finding them enabled before that
        // throws at once instead of waiting on.
        game.WaitUntil(() => isDone ? null : Screens.IsTapDisabled ? "The scene doesn't end" : throw new InvalidOperationException("Taps"));

        Assert.Equal((from, view, false), (Map.CurrentAreaId, Map.MapCamera.ScrollPosition, Screens.IsTapDisabled));
        Assert.Contains(Microphone, DeckUtility.PlacedAreaItems!.Keys);

        Play("area 4");
        // A raised item has the next id, so 12 takes the place of 11 and 11 no longer counts as
        // placed.
        game.StepWith(() => Map.AreaItemLevelUp(Microphone + 1));
        game.WaitUntil(() => Map.CurrentAreaDataController!.FindAreaItem(Microphone + 1) != null ? null : "The item isn't raised");
        Assert.Equal((false, true), (Map.IsPutAreaItem(Microphone), Map.IsPutAreaItem(Microphone + 1)));
    }

    void Play(string script) => game.Play(script.Split('\n'));
}
