/*
 * Drives the map as other screens do: covers, area changes, placed items, unlock dialogs, the
 * tutorial and failed loads. A test starts a game with a chosen player and lets the map come up
 * before it touches Map. Direct calls go through Game.StepWith, and what a player can do goes
 * through scripts in Play. Requests take time, so results are checked after a wait; a WaitUntil
 * function returns null once its condition holds, and otherwise the text of the failure.
 */
using Lanelight.Cards;
using Lanelight.Client;
using Lanelight.Engine;
using Lanelight.Frame;
using Lanelight.Map;
using Lanelight.Protocol;
using Lanelight.Tutorial;

namespace Lanelight.Flows;

/// <summary>What other screens ask of the map, in orders and at speeds that no script can.</summary>
public sealed class MapFlows : BuiltInServerTest
{
    /// <summary>
    /// Put into longer scripts after a talk has been opened. It ends only when the scene's layer is
    /// gone, so the next command meets the map.
    /// </summary>
    const string SkipScene = """
        expect MenuButton
        key Escape
        tap OkButton
        gone ScreenLayerEvent
        """;

    static MapController Map => MapController.Instance!;

    static ScreenManager Screens => ScreenManager.Instance;

    static TutorialManager Tutorial => TutorialManager.Instance;

    [Fact]
    public void However_fast_covers_and_areas_change_the_last_request_holds()
    {
        Start("--player", "regular");
        Play("area 1");
        // A fixed seed, so that a failing order of requests comes again in the next run.
        var chance = new Random(7);
        string[] covers = ["", "normalBG", "deckBG", "rhythmBG"];
        for (var round = 0; round < 8; round++)
        {
            var (cover, area) = ("", Map.CurrentAreaId);
            for (var i = 0; i < 12; i++)
            {
                // The last of the twelve goes by the round, so eight rounds end twice on each of
                // the four choices, no cover among them.
                cover = covers[i == 11 ? round % covers.Length : chance.Next(covers.Length)];
                Game.StepWith(cover == "" ? Screens.HideCoverBg : () => Screens.ShowCoverBg(cover));
                if (chance.Next(6) == 0)
                    Game.StepWith(() => Map.ChangeArea(area = (uint)chance.Next(1, 6), default));
                // From 0 to 13 steps, so that a request often meets the one before it still under
                // way.
                Game.Step(chance.Next(14));
            }
            Game.WaitUntil(() => Screens.IsAtRest && Screens.IsCoverBgShowCompleted == (cover != "") ? null : "It doesn't come to rest");
            Play("wait 1");

            Assert.Equal((area, cover == ""), (Map.CurrentAreaId, Map.IsLive));
            Assert.Equal(cover == "" ? 0 : 1, Scene.Find<MapBgController>()!.Object.GetAllBelow<Panel>().Count);
            // Inactive ones count too, or an old area that was merely switched off would go
            // unnoticed.
            Assert.Single(Map.Object.GetAllBelow<AreaDataController>(withInactive: true));
            Assert.False(Scene.Find<AreaChangeEffecter>()!.IsActive);
            Assert.NotEmpty(Map.SpawnCharacters);
        }
    }

    [Fact]
    public void An_area_that_is_built_again_while_the_day_turns_has_its_members()
    {
        Start("--player", "regular");
        Play("area 1");
        var members = Map.SpawnCharacters.Count;
        Map.Get<MapClock>()!.SetTime(22, 57);
        // Builds the same area once more with the clock at 22:57. The count from before is the
        // measure, so members may be neither missing nor doubled.
        Play("area 1");

        Assert.Equal(members, Map.SpawnCharacters.Count);
    }

    [Fact]
    public void Nobody_moves_until_all_talks_are_read_and_then_the_town_is_asked_until_it_answers()
    {
        Start("--player", "newcomer");
        Play("area 1");
        var (cafe, studio) = (Map.GetAreaResponseInfo(1)!.actionSets!, Map.GetAreaResponseInfo(4)!.actionSets!);
        Play($"talk 31\n{SkipScene}\narea 4\narea 1");
        // The very same list object: with other talks still unread, reading one has not made the
        // map take a new answer.
        Assert.Same(studio, Map.GetAreaResponseInfo(4)!.actionSets);

        // Marks the talks as read in the lists that the map itself holds. Only 32 is left, so
        // reading it in the script is what makes the map ask the server, and that request fails
        // until "Try again".
        foreach (var talk in cafe.Concat(studio).Where(talk => talk.actionSetId != 32))
            talk.status = UserActionSet.ACTION_SET_STATUS_ALREADY_READ;
        Play($"""
            talk 32
            {SkipScene}
            allow Failure:
            server fail GET * 500
            wheel ScreenCollider -8
            drag ScreenCollider -300 300
            tap Way4
            shot no-answer
            tap "Try again"
            expect Area00004
            """);
        // The studio's old talks were marked as read above, so an unread one can only come from
        // the new answer.
        Assert.Contains(Map.GetAreaResponseInfo(4)!.actionSets!, talk => talk.status == UserActionSet.ACTION_SET_STATUS_UNREAD);
    }

    [Fact]
    public void An_area_that_has_just_opened_has_its_members_at_the_first_visit()
    {
        Start("--player", "newcomer");
        Play("area 1");
        Map.GetAreaResponseInfo(4)!.actionSets = [];
        Play("area 4");

        Assert.NotEmpty(Map.SpawnCharacters);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(4)]
    public void A_placed_item_is_shown_in_its_area_and_counts_and_the_player_is_back_where_they_were(uint from)
    {
        const uint Microphone = 11;
        Start("--player", "regular");
        Play($"area {from}");
        var (view, isDone, wasCovered) = (Map.MapCamera.ScrollPosition, false, false);
        // The answer with the new item is stashed first; the scene started below then brings the
        // item into area 4 and leads back to where the player was.
        Map.StashUserAreaResponse(new() { entries = [new() { areaId = 4, areaItemIds = [Microphone] }] });
        Game.StepWith(() => Map.PlayAreaItemFocusCamera(Microphone, () => isDone = true));

        Game.WaitUntil(() => Map.CurrentAreaDataController?.FindAreaItem(Microphone) != null ? null : "The item doesn't appear");
        Play($"wait 0.3\nshot placing-from-{from} now");
        Game.WaitUntil(() =>
        {
            // Collected while waiting, because the cover is over by the time taps are allowed
            // again and a single look at the end would miss it.
            wasCovered |= Scene.Find<AreaChangeEffecter>()!.IsActive;
            return Screens.IsTapDisabled ? "The scene doesn't end" : null;
        });
        // The area changes on the way back, also where it is the same one.
        Assert.Equal((true, true), (isDone, wasCovered));

        Assert.Equal((from, view), (Map.CurrentAreaId, Map.MapCamera.ScrollPosition));
        Assert.Contains(Microphone, DeckUtility.PlacedAreaItems!.Keys);

        Play("area 4");
        Game.StepWith(() => Map.AreaItemLevelUp(Microphone + 1));
        Game.WaitUntil(() => Map.CurrentAreaDataController?.FindAreaItem(Microphone + 1) != null ? null : "The item isn't raised");
        // Raising replaces item 11 by item 12, so the old id no longer counts as placed.
        Assert.Equal((false, true), (Map.IsPutAreaItem(Microphone), Map.IsPutAreaItem(Microphone + 1)));
    }

    [Fact]
    public void A_new_area_and_a_new_thing_are_told_one_after_the_other()
    {
        Start("--player", "newcomer");
        Play("area 1");
        Game.StepWith(() => UserGameDataUtility.NotifyUnlockNewlyContents(new()
        {
            entries = [new() { contentType = "area", contentId = 2 }, new() { contentType = "shop_list", contentId = 21 }],
        }));
        Play("""
            expect AreaUnlockDialog "New on your map: School hall"
            shot new-area
            tap AreaUnlockDialog/ConfirmButton
            expect AreaItemUnlockDialog "Gerald's Younger Brother On sale at Second-Hand Wonders (Record shop)"
            shot new-thing
            tap AreaItemUnlockDialog/ConfirmButton
            """);
    }

    [Fact]
    public void The_tutorial_points_at_its_talk_waits_for_a_reading_that_counts_and_ends_in_the_studio()
    {
        Start("--player", "newcomer", "--tutorial", "area_talk");
        Game.WaitUntil(() => Tutorial.IsAt(TutorialState.area_talk, "worldMap") ? null : "The map doesn't take its step");
        Assert.Empty(Map.Object.GetAllBelow<MapObjectIconBase>());
        Play("""
            tap Home/World
            wait 0.6
            shot tutorial-world
            tap Area1
            """);
        CloseSlides(2);
        // The same talk is read twice. The first time its report fails and is cancelled, so the
        // scene can be seen but the highlight stays. The second time "Try again" gets through, and
        // only then does the story open and the tutorial go on.
        Play($"""
            wait 0.6
            shot tutorial-talk
            allow Failure:
            server fail POST * 500
            talk 99901
            tap CancelButton
            {SkipScene}
            expect TutorialHighlight
            server fail POST * 500
            talk 99901
            tap "Try again"
            {SkipScene}
            tap StoryUnlockDialog/ConfirmButton
            expect Stories/Badge "8"
            tap Home/Stories
            """);
        Assert.Equal(TutorialState.read_story_2, Tutorial.CurrentTutorialState);

        // Skips the points in between by hand. The arrow of the step that was left has to be
        // removed as well, and Home is opened anew so that it takes up the slides.
        while (Tutorial.CurrentCheckPointName != "slide")
            Tutorial.Next();
        Tutorial.DestoryUIHighlightArrow();
        Play("open Home");
        CloseSlides(3);
        Play("""
            wait 0.6
            shot tutorial-live
            tap TextWindow
            tap VoiceDLConfirmDialog/CancelButton
            gone TutorialHighlight
            expect Area00004
            """);
        Assert.True(Tutorial.IsComplete);
        Assert.NotEmpty(Map.Object.GetAllBelow<MapObjectIconBase>());
    }

    [Fact]
    public void An_area_that_changes_its_time_of_day_twice_ends_with_one_look_of_everything()
    {
        Start("--player", "regular");
        Play("area 5");
        var area = Map.CurrentAreaDataController!;
        Game.StepWith(() => area.ChangeDailyTimeZone(DailyTimeZone.Night));
        Play("wait 0.5");
        Game.StepWith(() => area.ChangeDailyTimeZone(DailyTimeZone.Evening));
        // The grid is made while the second change is under way, so it has to end with the same
        // look as everything else.
        Game.StepWith(area.CreateGridObjectForDebug);
        Play("wait 1.2\nshot evening-with-grid");

        var looks = area.Object.GetAllBelow<ColorFader>().Where(view => Enum.IsDefined(typeof(DailyTimeZone), view.Object.Name)).ToList();
        // One look for each static object and one more. A look of the night that stayed behind, or
        // a doubled one, would raise the count.
        Assert.Equal(area.StaticObjectParent.Children.Count + 1, looks.Count);
        Assert.All(looks, view => Assert.Equal(("Evening", 1f), (view.Object.Name, view.CurrentColor.A)));
    }

    [Fact]
    public void An_area_that_cannot_be_loaded_is_told_once_and_leads_to_the_title()
    {
        Start("--player", "regular");
        Play("area 1\nallow onLocationResourceLoadError");
        // Two sets that can't be loaded, so there are two occasions for an error but only one
        // dialog may come. The current area must stay 1, since area 2 was never reached.
        Map.GetAreaResponseInfo(2)!.actionSets = [new() { actionSetId = 98 }, new() { actionSetId = 99 }];
        Game.StepWith(() => Map.ChangeArea(2, default));
        Play("wait 2\nshot no-way");

        Assert.Single(Scene.FindAll<AbstractDialog>());
        Assert.Equal(1u, Map.CurrentAreaId);
        Play("tap ConfirmButton\nexpect TitleController");
    }

    /// <summary>
    /// Goes through all pages before closing: 3 pages give Next, Next, Close. There must be at
    /// least one page, as Repeat throws on a negative count.
    /// </summary>
    void CloseSlides(int pages) =>
        Play(string.Concat(Enumerable.Repeat("tap TutorialSlide/Next\nwait 0.5\n", pages - 1)) + "tap TutorialSlide/Close");
}
