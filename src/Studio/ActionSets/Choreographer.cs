/*
 * Compile plays a sketch through once and returns the action set's data. It makes an actor for
 * each start cue, puts the actors in their first places, plays the beats in order and then brings
 * everybody back. Within a beat members first move and then turn, and whoever is done early stays
 * until the longest cue ends, so that all actors show the same time when the next beat begins. The
 * actors carry cell, facing, kept motion and time from beat to beat, while their details gather
 * the steps, balloons, emotes and links to the thing.
 */
using Lanelight.Protocol;
using Lanelight.Studio.Areas;
using static Lanelight.Protocol.ActionSetDetail;

namespace Lanelight.Studio.ActionSets;

/// <summary>
/// Turns a sketch into one loop for each member. All loops are equally long and end where they began, so that the members stay
/// in step all day. Times are tenths of a second.
/// </summary>
sealed class Choreographer(Sketch sketch, Ways ways, HashSet<string> motions)
{
    /// <summary>
    /// UsualBeat and Breath are tenths of a second, so 2 s and 0.4 s; MinutesPerTick turns a loop's
    /// ticks into minutes of the day.
    /// </summary>
    const int UsualBeat = 20, Breath = 4, DayStartHour = 7, MinutesPerTick = 5;

    readonly Dictionary<string, Actor> actors = [];
    /// <summary>
    /// Outlives the beat, so that Attend can turn the next speaker to this one.
    /// </summary>
    Actor? lastSpeaker;

    /// <summary>The member whose step set the thing going, while it plays.</summary>
    Actor? thingUser;

    public ActionSetData Compile()
    {
        // All actors must exist before the first is placed, since Arrive turns each to the middle
        // of the others.
        foreach (var start in sketch.Starts)
            actors[start.Who] = new(start, NewDetail(start.Who));
        TakeFirstPlaces();
        sketch.Beats.ForEach(Play);
        GoHome();

        // Any actor's total would do, as the loops are equally long. 30 ticks make 150 minutes,
        // and timeTo is then (7 + 2) * 100 + 30 = 930.
        var minutes = (int)(actors.Values.First().Detail.totalTick * MinutesPerTick);
        return new()
        {
            areaId = sketch.Casting.Area.Id,
            actionSetId = sketch.Casting.Id,
            timeFrom = DayStartHour * 100,
            timeTo = (DayStartHour + minutes / 60) * 100 + minutes % 60,
            details = [.. actors.Values.Select(actor => actor.Detail)],
        };
    }

    /// <summary>A group has a scene to read; somebody alone may keep a shop.</summary>
    ActionSetDetail NewDetail(string who)
    {
        // A heading of exactly four words names a shop by the last of them, and this case wins
        // even for a group.
        var (reaction, belongs) = sketch.Heading.Words is [_, _, _, _] ? (ReactionType.Shop, $"{sketch.Heading.Int(3)}")
            : sketch.Starts.Count > 1 ? (ReactionType.Scenario, ScenarioSceneData.IdOfActionSet(sketch.Casting.Id))
            : (ReactionType.None, "");
        if (reaction == ReactionType.Shop && !sketch.Casting.Area.Data.shops.Exists(shop => $"{shop.id}" == belongs))
            throw sketch.Heading.Wrong($"the area has no shop {belongs}");
        return new()
        {
            characterId = sketch.Casting.Members[who],
            reactionType = reaction,
            reactionTypeBelongId = belongs,
            playType = PlayType.Loop,
        };
    }

    /// <summary>
    /// Runs before the first beat and again at the end, so that facing and kept motion are then
    /// what they were at the beginning.
    /// </summary>
    void TakeFirstPlaces()
    {
        foreach (var actor in actors.Values)
        {
            actor.Keeps = actor.Start.Keeps ?? "";
            Arrive(actor, actor.Start);
            Turn(actor, actor.Start);
        }
        CheckRoom(sketch.Starts);
    }

    void Play(List<Cue> beat)
    {
        var start = actors.Values.First().Time;
        // The number of steps that a member has now is the index of the first one that this beat
        // adds. Balloon, emote and thing are put on that step once the beat's length is known.
        var firstSteps = actors.Values.ToDictionary(actor => actor, actor => actor.Detail.actionPaths.Count);
        beat.ForEach(Come);
        // Checked only after everyone has come, so that two members may swap cells in one beat.
        CheckRoom(beat);
        // The beat's first speech alone draws the looks. Attend goes before Turn, so that a cue's
        // own direction has the last word.
        if (beat.Find(cue => cue.Text.Length > 0) is { } speech)
            Attend(speech);
        beat.ForEach(cue => Turn(actors[cue.Who], cue));

        // The slowest cue sets the length: if one member walks for 35 and another's cue takes 20,
        // the beat lasts 35 and the second stays for all of it. A cue takes at least 1, so whoever
        // didn't walk gets a stay here, which Show and MoveThing then rely on.
        var end = beat.Max(cue => Math.Max(actors[cue.Who].Time, start + LengthOf(cue)));
        foreach (var (who, actor) in actors.Where(each => each.Value.Time < end))
            actor.Stay(end - actor.Time, MotionOf(actor, beat.Find(cue => cue.Who == who)), beat[0].Line.Number);
        beat.ForEach(cue => Show(cue, actors[cue.Who].Detail.actionPaths[firstSteps[actors[cue.Who]]], end - start));
        MoveThing(beat.Find(cue => cue.UsesThing), actor => actor.Detail.actionPaths[firstSteps[actor]]);
    }

    /// <summary>The last beat is a short rest, which gives a last walk the cell that it ends on.</summary>
    void GoHome()
    {
        var away = actors.Values.Where(actor => actor.IsHidden || actor.Cell != actor.Start.Place.Cell)
            .Select(actor => new Cue(actor.Start.Line, actor.Start.Who)
            {
                Comes = actor.IsHidden ? Cue.Way.Appears : Cue.Way.To,
                Place = actor.Start.Place,
            })
            .ToList();
        // A beat without cues can't be played, because Max and beat[0] need one.
        if (away.Count > 0)
            Play(away);
        TakeFirstPlaces();
        Play([new Cue(sketch.Heading, sketch.Starts[0].Who) { Length = UsualBeat / 2 }]);
    }

    /// <summary>
    /// A text of 20 letters is read in 13 + 11 = 24, so its cue takes 28, or longer if the script
    /// says so. A silent walk counts as 1, which leaves the length to the walk itself.
    /// </summary>
    static int LengthOf(Cue cue) =>
        Math.Max(cue.Length ?? (cue.Walks || cue.Text.Length > 0 ? 1 : UsualBeat), cue.Text.Length > 0 ? cue.ReadingTime + Breath : 0);

    void Come(Cue cue)
    {
        var actor = actors[cue.Who];
        // Appearing is the one way out of hiding and is open to the hidden alone; any other cue
        // for a hidden member fails here, even a mere motion.
        if (actor.IsHidden != (cue.Comes == Cue.Way.Appears))
            throw cue.Line.Wrong(actor.IsHidden ? $"{cue.Who} is hidden and has to appear first" : $"{cue.Who} has to hide first");
        if (cue.Walks)
        {
            // Cues come one after another, so members who moved earlier in this beat count at
            // their new cells.
            var others = actors.Values.Where(other => !other.IsHidden).Select(other => other.Cell).ToHashSet();
            var way = ways.Find(actor.Cell, cue.Place.Cell, others)
                ?? throw cue.Line.Wrong($"no way leads from {actor.Cell.x},{actor.Cell.y} to {cue.Place.Cell.x},{cue.Place.Cell.y}");
            actor.Walk(ways.Corners(way), cue.Comes == Cue.Way.Runs ? Actor.RunTime : Actor.WalkTime, cue.Line.Number);
        }
        // A new place ends the kept motion, which is why it is cleared before the cue's own is
        // read below. The cell has to be set before Arrive, which asks whether it is a seat.
        if (cue.Comes != Cue.Way.None)
        {
            (actor.Cell, actor.Keeps) = (cue.Place.Cell, "");
            Arrive(actor, cue);
        }
        (actor.IsHidden, actor.Keeps) = (cue.Hides, cue.Keeps == "Idle" ? "" : cue.Keeps ?? actor.Keeps);
    }

    /// <summary>Looks where the spot says; in a group to the others, unless it sits.</summary>
    void Arrive(Actor actor, Cue cue)
    {
        if (cue.Place.Facing != CharacterDirection.None)
            actor.Facing = cue.Place.Facing;
        if (actors.Count > 1 && !Sits(actor))
            actor.TurnTo(MiddleOfOthers(actor));
    }

    void CheckRoom(List<Cue> cues)
    {
        // A visible member counts itself, so one on the cell is right and two are too many.
        foreach (var cue in cues)
            if (actors.Values.Count(actor => !actor.IsHidden && actor.Cell == actors[cue.Who].Cell) > 1)
                throw cue.Line.Wrong($"somebody is standing where {cue.Who} is to be");
    }

    /// <summary>The speaker turns to whoever spoke before, and all who are neither busy nor seated turn to the speaker.</summary>
    void Attend(Cue speech)
    {
        var speaker = actors[speech.Who];
        // Whoever speaks twice running addresses nobody, and looks to the middle of the others
        // instead.
        var addressed = lastSpeaker == speaker ? null : lastSpeaker;
        foreach (var actor in actors.Values.Where(actor => actors.Count > 1 && actor.Keeps.Length == 0 && !Sits(actor)))
            actor.TurnTo(actor != speaker ? speaker.Across : addressed?.Across ?? MiddleOfOthers(actor));
        lastSpeaker = speaker;
    }

    void Turn(Actor actor, Cue cue)
    {
        // The first case that fits wins. For a busy or speaking member a faced cell counts only by
        // x - y, so 7,3 gives 4; an idle one takes the direction from its own cell to that one.
        if (cue.FacedMember is { } member)
            actor.TurnTo(actors[member].Across);
        else if (cue.FacedCell is { } cell && cue.Motion.Length + actor.Keeps.Length + cue.Text.Length > 0)
            actor.TurnTo(cell.x - cell.y);
        else if (cue.FacedCell is { } seen)
            actor.Facing = Actor.Towards(seen - actor.Cell);
        else if (cue.Direction != CharacterDirection.None)
            actor.Facing = cue.Direction;
    }

    /// <summary>On a seat every motion is replaced by its seated form, or by sitting still.</summary>
    string MotionOf(Actor actor, Cue? cue)
    {
        var motion = cue is { Motion.Length: > 0 } ? cue.Motion
            : actor.Keeps.Length > 0 ? actor.Keeps
            : cue is { Text.Length: > 0 } ? "Talk" : "";
        // Seated, "Talk" becomes "SitTalk" if the skeleton has that motion and "Sit" if not; no
        // motion at all also gives "Sit".
        return !Sits(actor) || motion == "Sleep" ? motion : motions.Contains($"Sit{motion}") ? $"Sit{motion}" : "Sit";
    }

    void Show(Cue cue, ActionSetPath step, int length)
    {
        var detail = actors[cue.Who].Detail;
        if (cue.Text.Length > 0)
        {
            ActionSetBalloon balloon = new() { message = cue.Text, showTick = Actor.Ticks(cue.ReadingTime) };
            step.balloonIndex = IndexIn(detail.balloons, balloon, balloon.IsSame);
        }
        if (cue.Emote != ActionSetEmote.EmoteType.None)
        {
            // The emote goes 2 tenths before the beat ends, so after 18 in a beat of 20, but shows
            // for at least 1.
            ActionSetEmote emote = new() { emoteType = cue.Emote, showTick = Actor.Ticks(Math.Max(length - Breath / 2, 1)) };
            step.emoteIndex = IndexIn(detail.emotes, emote, emote.IsSame);
        }
    }

    /// <summary>The thing plays during the beats that use it, and comes to rest after them.</summary>
    void MoveThing(Cue? use, Func<Actor, ActionSetPath> firstStepOf)
    {
        var user = use == null ? null : actors[use.Who];
        // When no cue uses the thing any more, its last user's step gets "Idle". thingUser is null
        // after that, so later beats leave the thing alone.
        if ((user ?? thingUser) is { } actor)
        {
            var animation = user == null ? "Idle" : "Play";
            ActionSetAreaItem link = new() { categoryId = sketch.Casting.Thing!.Value.Category, animatonName = animation, isLoop = true };
            firstStepOf(actor).areaItemIndex = IndexIn(actor.Detail.syncAreaItems, link, link.IsSame);
        }
        thingUser = user;
    }

    /// <summary>
    /// Equal items share one entry, and steps refer to it by index, so entries must not be removed
    /// or reordered.
    /// </summary>
    static int IndexIn<T>(List<T> list, T item, Predicate<T> isSame)
    {
        if (!list.Exists(isSame))
            list.Add(item);
        return list.FindIndex(isSame);
    }

    bool Sits(Actor actor) => sketch.Casting.Area[actor.Cell] == AreaFile.Seat;

    /// <summary>
    /// Average throws when there is nobody else, so callers first check that the set has more than
    /// one member. Hidden members count too.
    /// </summary>
    double MiddleOfOthers(Actor actor) => actors.Values.Where(other => other != actor).Average(other => other.Across);
}
