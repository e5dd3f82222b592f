/*
 * Plays hand-made action sets in the town and checks where characters stand, what they say and
 * which balloons remain. The constructor starts a game and clears the area. A test then builds
 * steps with Step, joins them into a Part and gives the parts to Start, which plays them by the
 * map clock, so a test that needs a certain hour sets the clock first. Results are read from the
 * static map, and Game.Step lets time pass.
 */
using System.Numerics;
using Lanelight.Cards;
using Lanelight.Client;
using Lanelight.Engine;
using Lanelight.Map;
using Lanelight.Protocol;
using static Lanelight.Protocol.ActionSetDetail;
using static Lanelight.Protocol.ActionSetPath.ActionType;
using Mode = Lanelight.Map.ActionSetController.ActionSetPlanPlayMode;

namespace Lanelight.Flows;

/// <summary>Parts that the town's own action sets never have, played by four members in the emptied café.</summary>
public sealed class MapCharacterFlows : BuiltInServerTest
{
    /// <summary>
    /// Game steps in one tick of a part. A part's timeProgress grows by 300 in a tick, so by 10 in
    /// a game step.
    /// </summary>
    const int Tick = 30;
    const uint Isolde = 1, Silas = 4, Oona = 8, Nalani = 18;

    public MapCharacterFlows()
    {
        Start("--player", "regular");
        Game.Play(["sets 31 32"]);
        Empty();
    }

    static MapController Map => MapController.Instance!;

    static ActionSetController Sets => Map.Get<ActionSetController>()!;

    static MapClock Clock => Map.Get<MapClock>()!;

    static IEnumerable<string> Said => Scene.FindAll<TalkBalloon>().Select(balloon => balloon.Text).Order();

    [Fact]
    public void An_area_that_is_built_late_shows_every_part_where_it_has_come_to()
    {
        // A function, since the third step gets a balloon index below that the later part must not
        // share. The steps add up to 48 ticks.
        ActionSetPath[] Day() => [Step(Stay, 1, 1, 12), Step(Stay, 2, 1, 6), Step(Stay, 3, 1, 30)];
        var talker = Part(Isolde, Day());
        (talker.actionPaths[2].balloonIndex, talker.balloons) = (0, [new() { message = "Late", delayTick = 11, showTick = 2 }]);
        var walker = Part(Nalani, Step(Move, 2, 4, 12), Step(Move, 8, 4, 12));
        (walker.playType, walker.reactionType) = (PlayType.Loop, ReactionType.None);
        Clock.SetTime(9, 30);
        var talk = Start(Mode.Reproduction, 1, talker, walker);

        // At 9:30 the parts are 30 ticks in. The talker has 12 + 6 behind it and 12 in its third
        // step: 12 * 300 = 3600. The walker's loop takes 24 ticks, which leaves 6 in its first
        // step: 6 * 300 = 1800.
        Assert.Equal([(2, 3600f), (0, 1800f)], talk.detailPlayers.Select(part => (part.currentPathIndex, part.timeProgress)));
        // The walker's loop leads from (8, 4) back to (2, 4); with 6 of 12 ticks gone it is half
        // way, at column 5.
        Assert.Equal([new(3, 1), new IntVector2(5, 4)], talk.detailPlayers.Select(part => part.chara.CellPosition));
        Assert.Equal([true, false], talk.detailPlayers.Select(part => part.chara.infoIcon.Object.Active));
        Assert.Equal(("Walk", true), (Member(Nalani).Model.GetCurrentAnimation(0)!.Name, Member(Nalani).Model.FlipX));
        // A balloon that was due before the area was built has its full width at once.
        Assert.Equal(1, Scene.Find<TalkBalloon>()!.Object.Scale.X);
        // The balloon is due from tick 11 to 13 of the third step, which is at tick 12, so one
        // tick is left.
        Game.Step(Tick - 2);
        Assert.Equal(["Late"], Said);
        Game.Step(Tick);
        Assert.Empty(Said);

        Empty();
        // By 13:00 the 48 ticks are over, so neither a player nor a character is made.
        Clock.SetTime(13, 0);
        Start(Mode.Reproduction, 2, Part(Isolde, Day()));
        Assert.Empty(Sets.CurrentPlayers);
        Assert.Empty(Map.SpawnCharacters);
    }

    [Fact]
    public void A_queued_part_is_walked_to_and_can_be_tapped_and_who_exits_is_removed()
    {
        // Both plans have the same character, so the second waits until the first part's tick is
        // over. Only the second has a reaction, which tells them apart.
        var first = Part(Isolde, Step(Stay, 2, 3, 1));
        first.reactionType = ReactionType.None;
        Start(Mode.Blend, 1, first);
        Start(Mode.Blend, 2, Part(Isolde, Step(Stay, 4, 1, 2), Step(Exit, 4, 1, 1)));
        var (isolde, way) = (Member(Isolde), new List<IntVector2>());
        Assert.False(isolde.IsTapEvent);

        Game.WaitUntil(() => isolde.ActionSetId == 2 ? null : "The second part doesn't start");
        Assert.Equal((true, "scene"), (isolde.IsTapEvent, isolde.HaveScenarioId));
        Assert.Equal([2u], Sets.CurrentPlayers.Keys);
        // At one tick a cell, four cells, 2 ticks of staying and 1 of leaving make 7, so 8 ticks
        // are enough.
        for (var i = 0; i < 8 * Tick && isolde.Exists(); i++, Game.Step())
            way.Add(isolde.CellPosition);

        // Distinct keeps the first sight of each cell in order: along the row to column 4, then to
        // row 1, without a jump or a diagonal.
        Assert.Equal([new(2, 3), new(3, 3), new(4, 3), new(4, 2), new IntVector2(4, 1)], way.Distinct());
        Assert.False(isolde.Exists());
        Assert.Empty(Sets.CurrentPlayers);
    }

    [Fact]
    public void Who_waits_for_another_is_out_of_sight_and_reach_and_comes_back()
    {
        // Waits for the second step (index 1) of Isolde's part, which begins after 3 ticks.
        // Nalani's own first step takes only 1.
        var waiting = Step(Stay, 5, 5, 9);
        (waiting.waitActionSetId, waiting.waitCharacterId, waiting.waitPathIndex) = (1, (int)Isolde, 1);
        var part = Start(Mode.Blend, 1, Part(Isolde, Step(Stay, 1, 1, 3), Step(Stay, 1, 1, 9)), Part(Nalani, Step(Stay, 5, 5, 1), waiting))
            .detailPlayers[1];

        Game.Step(2 * Tick);
        Assert.Equal((0f, 0f, false), (part.timeProgress, part.chara.Model.BaseColor.A, part.chara.colliderObject!.Active));
        Game.Step(2 * Tick);
        Assert.Equal((1f, true), (part.chara.Model.BaseColor.A, part.chara.colliderObject.Active));
        // The wait ended at tick 3, so at tick 4 about 300 is counted; the range allows one game
        // step less and two more.
        Assert.InRange(part.timeProgress, 290, 320);
    }

    [Fact]
    public void Only_a_fourth_speaker_cuts_another_short_and_balloons_rest_with_the_clock()
    {
        Start(Mode.Blend, 1, [.. new[] { Isolde, Silas, Oona, Nalani }.Select(id => Part(id, Step(Stay, (int)id % 7, 4, 99)))]);
        LookAt(Member(Silas), 1.75f);
        Say(Isolde, 9, "A");
        Say(Silas, 1, "B");
        Say(Oona, 9, "C");
        Game.Step(2 * Tick);
        Say(Nalani, 9, "D");
        Assert.Equal(["A", "C", "D"], Said);
        Say(Oona, 9, "E");
        Say(Silas, 1, "F");
        // B ended by itself after its one tick. E takes the place of Oona's own C, at nobody
        // else's cost. F is a fourth speaker's, so the oldest, A, has to go.
        Assert.Equal(["D", "E", "F"], Said);

        // F has one tick, yet outlasts three while the world is paused. E goes with its destroyed
        // speaker, which needs no running clock.
        Map.PauseWorld();
        Game.Step(3 * Tick);
        Member(Oona).Object.Destroy();
        Game.Step();
        Assert.Equal(["D", "F"], Said);
    }

    [Fact]
    public void Balloons_in_view_come_before_those_out_of_view()
    {
        Start(Mode.Blend, 1,
            Part(Isolde, Step(Stay, 1, 10, 99)), Part(Silas, Step(Stay, 2, 10, 99)), Part(Oona, Step(Stay, 1, 9, 99)),
            Part(Nalani, Step(Stay, 12, 0, 99)));
        LookAt(Member(Isolde), 1);
        Say(Isolde, 9, "A");
        Say(Nalani, 9, "far away");
        Say(Silas, 9, "B");
        Say(Oona, 9, "C");

        // C is the fourth balloon. A is the oldest, but the one out of view has to go before it.
        Assert.Equal(["A", "B", "C"], Said);
        Assert.False(Map.TalkBalloonController.HasRoomFor(Nalani));
    }

    [Fact]
    public void Balloons_of_neighbours_give_way_to_each_other()
    {
        Start(Mode.Blend, 1, Part(Isolde, Step(Stay, 4, 4, 99)), Part(Silas, Step(Stay, 5, 4, 99)), Part(Oona, Step(Stay, 5, 3, 99)));
        LookAt(Member(Silas), 1.75f);
        foreach (var speaker in new[] { Silas, Isolde, Oona })
            Say(speaker, 9, "Everybody says this at the same time.");
        Game.Step(2 * Tick);

        var backs = Scene.FindAll<TalkBalloon>().Select(balloon => balloon.backSprite.WorldCorners)
            .OrderBy(back => back.BottomLeft.Y).ToList();
        Assert.Equal(3, backs.Count);
        // From the lowest up, each balloon ends below the start of the next. The count above
        // matters, since fewer balloons would mean fewer pairs to check.
        Assert.All(backs.Zip(backs.Skip(1)), pair => Assert.True(pair.First.TopRight.Y < pair.Second.BottomLeft.Y));
    }

    [Fact]
    public void A_balloon_leaves_the_town_to_the_wheel_and_to_drags()
    {
        Start(Mode.Blend, 1, Part(Isolde, Step(Stay, 4, 4, 99)));
        LookAt(Member(Isolde), 1.5f);
        Map.MapCamera.FreeScroll();
        Say(Isolde, 99, "Tap me.");
        var taps = 0;
        // The drag must add no tap; the last tap must add one, which shows that the handler was in
        // place all along.
        Scene.Find<TalkBalloon>()!.SetClickEvent(() => taps++);
        Game.Step(Tick);

        Game.Play(["wheel TalkBalloon/Touch 2"]);
        Game.Step(Tick);
        Assert.Equal(1.3f, Map.MapCamera.Pinch, 0.001f);

        var before = Map.MapCamera.ScrollPosition;
        Game.Play(["drag TalkBalloon/Touch -100 0"]);
        Assert.NotEqual(before, Map.MapCamera.ScrollPosition);
        Assert.Equal(0, taps);

        Game.Play(["tap TalkBalloon/Touch"]);
        Assert.Equal(1, taps);
    }

    [Fact]
    public void A_balloon_stands_beside_the_face_of_who_stands_behind()
    {
        Start(Mode.Blend, 1, Part(Isolde, Step(Stay, 4, 4, 99)), Part(Silas, Step(Stay, 2, 3, 99)));
        LookAt(Member(Isolde), 1.5f);
        Say(Isolde, 9, "See him?");
        Game.Step(Tick);

        var (text, face) = (Scene.Find<TalkBalloon>()!, Member(Silas).FaceInView);
        var (middle, bottom) = (text.Object.X + text.Body.X, text.Object.Y + text.backSprite.Object.Y);
        // The face is level with the balloon, so only distance to the side keeps it clear: half of
        // both widths, less 1 for tolerance. Widths of 200 and 60 need centres at least 129 apart.
        Assert.InRange(face.Center.Y, bottom, bottom + text.ContentSize.Y);
        Assert.True(MathF.Abs(middle - face.Center.X) >= (text.ContentSize.X + face.Width) / 2 - 1);
    }

    [Theory]
    [InlineData(-540, -450, "Warehouse/Face/Label")]
    [InlineData(100, 40, "Header/Right/Bar/Menu")]
    public void Home_covers_no_text_of_a_speaker_who_stands_beside_its_buttons(float x, float y, string button)
    {
        Start(Mode.Blend, 1, Part(Isolde, Step(Stay, 4, 4, 99)));
        // Where the speaker is to appear, from the middle of the view. Aiming the camera at the
        // speaker's position minus this place puts them there.
        var place = new Vector3(x * Display.UnitScale, y * Display.UnitScale, 0);
        Map.MapCamera.FocusTarget(Member(Isolde).Object.WorldPosition - place, 1, 0, 0, null);
        Game.Step();
        Say(Isolde, 9, "Everybody can read this.");
        Game.Step(Tick);

        var (text, covering) = (Scene.Find<TalkBalloon>()!, Scene.Find(button)!.Get<Widget>()!.WorldCorners);
        Assert.False(text.IsCovered);
        var (low, high) = (text.textLabel.WorldCorners.BottomLeft, text.textLabel.WorldCorners.TopRight);
        // The text stays near the button's height, so it has to avoid the button sideways and
        // can't do so by moving far up or down.
        Assert.InRange((low.Y + high.Y) / 2, covering.BottomLeft.Y - 60 * Display.UnitScale, covering.TopRight.Y + 60 * Display.UnitScale);
        Assert.True(x < 0 ? covering.TopRight.X < low.X : high.X < covering.BottomLeft.X);
    }

    /// <summary>Their words stand just below it, so that it reaches over the corners where the mark usually is.</summary>
    [Theory]
    [InlineData(300)]
    [InlineData(420)]
    [InlineData(560)]
    public void Home_s_banner_covers_no_new_mark_of_a_speaker_below_it(float x)
    {
        Start(Mode.Blend, 1, Part(Isolde, Step(Stay, 4, 4, 99)));
        var place = new Vector3(x * Display.UnitScale, 0, 0);
        void Focus() => Map.MapCamera.FocusTarget(Member(Isolde).Object.WorldPosition - place, 1, 0, 0, null);
        Focus();
        Game.Step();
        Say(Isolde, 9, "In, two, three, four.");
        var text = Scene.Find<TalkBalloon>()!;
        text.NewMark.Active = true;
        Game.Step(Tick);
        var banner = Scene.Find("HomeBanner/Ground")!.Get<Widget>()!.WorldCorners;
        var dots = Scene.Find("HomeBanner/Dots/Ground")!.Get<Widget>()!.WorldCorners;
        // The first pass, with Y at 0, shows how high the balloon reaches. With the dots' lower
        // edge at 200, the balloon's top at 90 and a scale of 1, Y becomes 106, which leaves a gap
        // of 4.
        place.Y = dots.BottomLeft.Y - text.backSprite.WorldCorners.TopRight.Y - 4 * Display.UnitScale;
        Focus();
        Game.Step(Tick);

        var (mark, back) = (text.NewMark.Get<Widget>()!.WorldCorners, text.backSprite.WorldCorners);
        Assert.False(text.IsCovered);
        Assert.Equal(dots.BottomLeft.Y - 4 * Display.UnitScale, back.TopRight.Y, 0.01f);
        Assert.True(mark.TopRight.Y < dots.BottomLeft.Y || mark.TopRight.X < banner.BottomLeft.X);
        Assert.True(mark.BottomLeft.Y >= back.TopRight.Y - 10 * Display.UnitScale || mark.TopRight.X <= back.BottomLeft.X + 0.001f);
    }

    [Fact]
    public void The_parts_of_a_talk_keep_in_step_for_days()
    {
        Game.Play(["sets 35"]);
        Game.Step(3 * 96 * 60);

        // Parts can be in different steps, so moments are compared from the start of the part: 18
        // ticks before the current step and 3600 in it make 18 * 300 + 3600 = 9000.
        var moments = Sets.CurrentPlayers[35].detailPlayers
            .Select(part => part.CurrentPath.tickToPlayProgress * 300 + part.timeProgress).ToList();
        Assert.InRange(moments.Max() - moments.Min(), 0, 1);
    }

    [Fact]
    public void The_map_opens_where_the_deck_has_an_unread_talk_and_the_focus_goes_by_its_preferences()
    {
        var member = DeckUtility.GetMasterSituationData(DeckUtility.GetMainDeckCharacterSituationIdArray()[0])!.characterId;
        var talk = MasterDataManager.Instance.GetMasterActionSetMap()!.entries!.Values
            .First(set => set.characterIds is [_, _, ..] cast && cast.Contains(member));
        UserAreaResponse Area(uint id, uint set, string status) =>
            new() { areaId = id, actionSets = [new() { actionSetId = set, status = status }] };
        UserAreaResponse[] areas = [Area(3, 424242, "unread"), Area(1, member, "already_read"), Area(4, talk.actionSetId, "unread")];
        var selector = new ActionSetSelector();
        uint BootArea(UserAreaResponse[] all) => selector.GetBootArea(
            new() { userAreaMap = new() { entries = new(all.Select(area => KeyValuePair.Create(area.areaId, area))) } });
        // An unread talk with the deck's member wins, wherever it is in the list; without one, the
        // area whose set has the member's id. Set 424242 alone, though unread, gives 0.
        Assert.Equal([4u, 1u, 0u], [BootArea([areas[0], areas[2], areas[1]]), BootArea(areas[..2]), BootArea(areas[..1])]);

        Assert.Null(selector.GetFocusActionSet(Sets));
        // Puts players straight into the controller with no character behind them, so the game is
        // not stepped after this.
        void Run(uint id, string status, params uint[] cast) => Sets.CurrentPlayers[id] = new(
            new() { actionSetId = id },
            new() { status = status },
            [.. cast.Select(who => new ActionSetDetailPlayer { actionSetId = id, detail = Part(who), chara = null!, controller = Sets })]);
        Run(1, "unread", 90);
        Run(2, "already_read", 91, 92);
        Run(3, "already_read", member);
        // The selector remembers what it gave: set 3, with the deck's member, comes first and
        // once. Then set 2, with a cast of two, comes before set 1, which is unread but has a cast
        // of one.
        Assert.Equal([3u, 2u, 2u], Enumerable.Range(0, 3).Select(_ => selector.GetFocusActionSet(Sets)!.data.actionSetId));
    }

    static MapObjectCharacter Member(uint id) => Map.SpawnCharacters[id];

    static void Say(uint who, float ticks, string text) => Map.TalkBalloonController.ShowDependMapClock(who, ticks, text, "", false);

    void LookAt(MapObjectCharacter member, float zoom)
    {
        Map.MapCamera.FocusTarget(member.Object.WorldPosition, zoom, 0, 0, null);
        Game.Step();
    }

    static ActionSetPath Step(ActionSetPath.ActionType type, int column, int row, float ticks) =>
        new() { type = type, column = column, row = row, durationTick = ticks, oneCellMoveTick = 1 };

    static ActionSetDetail Part(uint who, params ActionSetPath[] steps) =>
        new() { characterId = who, reactionType = ReactionType.Scenario, reactionTypeBelongId = "scene", actionPaths = [.. steps] };

    /// <summary>
    /// AddPlans queues the set for loading; taking it off the queue and filling in its data by hand
    /// replaces that load. The queue must be empty before, or the data would go to another entry.
    /// Returns null if the set has no player at this hour.
    /// </summary>
    static ActionSetPlayer Start(Mode mode, uint id, params ActionSetDetail[] parts)
    {
        Sets.AddPlans([new() { actionSetId = id, status = "unread" }], Map.CurrentAreaId);
        Sets.LoadQueue.Dequeue().data = new() { actionSetId = id, details = [.. parts] };
        Sets.PlayPlan(Map.CurrentAreaId, Clock.Hour, Clock.Minute, mode);
        return Sets.CurrentPlayers.GetValueOrDefault(id)!;
    }

    static void Empty()
    {
        foreach (var member in Map.SpawnCharacters.Values)
            member.Object.Destroy();
        Map.SpawnCharacters.Clear();
        Map.TalkBalloonController.Hide();
        Sets.DestroyPlayer();
    }
}
