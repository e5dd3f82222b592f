/*
 * Compiles one script into the steps of a scene. Compile first reads all lines into beats, then
 * Direct performs them in order, and each beat writes its steps through SceneWriter. Three records
 * must agree: Stage holds who is there and in which order, standing holds the side that the steps
 * have last given each of them, and faces holds the look last shown. Decisions about entrances and
 * exits look along the beats in both directions from next, within the current place when looking
 * ahead. Steps play in the order in which they are written, so the order of calls within a method
 * matters.
 */
using Lanelight.Protocol;
using static Lanelight.Protocol.ScenarioCharacterLayout;
using static Lanelight.Protocol.ScenarioSnippetCharacterLayout;
using static Lanelight.Protocol.ScenarioSnippetSpecialEffect;

namespace Lanelight.Studio.Stories;

/// <summary>Turns a script into a scene, and stages what the script leaves open: entrances, exits, places, looks and gestures.</summary>
public sealed class Director
{
    const float CutSeconds = 0.4f, BusinessSeconds = 0.5f;
    const string FirstFace = "neutral", LookLeft = "look_left", LookRight = "look_right";

    readonly List<(Line Line, Beat Beat)> beats;
    readonly ScenarioSceneData scene;
    readonly SceneWriter steps;
    readonly Stage stage = new();
    /// <summary>
    /// Both outlast an exit, so that somebody who returns keeps their clothes and, unless a line
    /// says otherwise, their look.
    /// </summary>
    readonly Dictionary<Role, string> faces = [], wears = [];
    /// <summary>
    /// The side last written for each role. Spread compares it with Stage.SideOf to find who has to
    /// walk; for somebody off stage it is out of date.
    /// </summary>
    readonly Dictionary<Role, Side> standing = [];
    /// <summary>Who was in view before the last cut, from left to right; a still changes nothing about it.</summary>
    List<Role> company = [];
    /// <summary>
    /// Null at the start and after a cut, so that the first line in a place makes the listeners
    /// turn to its speaker.
    /// </summary>
    Role? lastSpeaker;
    /// <summary>The fade that takes away the colour which the script has put over the stage, if any.</summary>
    EffectType? uncover;
    /// <summary>
    /// Index of the first beat that isn't performed yet. While a beat is performed, it is already
    /// one past it: Ahead starts after the current beat, and Behind starts with it.
    /// </summary>
    int next;

    Director(List<(Line, Beat)> beats, ScenarioSceneData scene) => (this.beats, this.scene, steps) = (beats, scene, new(scene));

    /// <exception cref="BadAssetsException">Every line that can't be played.</exception>
    public static ScenarioSceneData Compile(Script script, Vocabulary known)
    {
        var faults = new Faults();
        var beats = new List<(Line, Beat)>();
        var scene = new ScenarioSceneData { scenarioSceneId = script.Id };
        faults.Try(() => ReadHeading(script, known, scene));
        foreach (var line in script.Lines)
            faults.Try(() => beats.Add((line, new BeatReader(known, line).Read())));
        // Directing needs a complete list of beats, so the faults of reading are reported before
        // it starts, all together.
        faults.Stop();
        faults.Try(new Director(beats, scene).Direct);
        faults.Stop();
        return scene;
    }

    static void ReadHeading(Script script, Vocabulary known, ScenarioSceneData scene)
    {
        var (reader, words) = (new BeatReader(known, script.Heading), script.Heading.Words);
        var place = reader.PlaceOf(words[2]);
        (scene.firstBackgroundBundleName, scene.firstBackground) = (place.Bundle, place.Picture);
        scene.firstBgm = words is [_, _, _, var music] ? reader.MusicOf(music) : place.Music;
        // Direct relies on this: it looks at the last beat without asking whether there is one.
        if (script.Lines is [])
            throw script.Heading.Wrong($"'{script.Id}' has no lines");
    }

    IEnumerable<Beat> Ahead => beats.Skip(next).Select(beat => beat.Beat).TakeWhile(beat => beat is not Cut);

    IEnumerable<Beat> Behind => beats.Take(next).Select(beat => beat.Beat).Reverse();

    /// <summary>
    /// The distance to the first beat that needs this role, or the length of the whole sequence if
    /// none does. With beats for A, a wait and B, it is 0 for A, 2 for B and 3 for C.
    /// </summary>
    static int BeatsWithout(Role who, IEnumerable<Beat> beats) => beats.TakeWhile(beat => !NeededFor(beat).Contains(who)).Count();

    void Direct()
    {
        // Clothes named before anything else happens are only recorded, as nobody is on stage yet;
        // the first layout then shows them.
        for (; beats.ElementAtOrDefault(next).Beat is Dress dress; next++)
            Change(dress);
        SetStage();
        scene.firstLayout = [.. stage.Row.Select(FirstLayoutOf)];

        while (next < beats.Count)
        {
            // The index moves on before the beat is performed, because Ahead must not count the
            // current beat as one still to come.
            var (line, beat) = beats[next++];
            Perform(beat, line);
        }
        // A choice at the very end keeps the talk window open.
        if (beats[^1].Beat is not Choice)
            steps.CloseWindow();
    }

    /// <summary>
    /// Stands in for Appear at the start of a scene, so it must fill standing and faces too; later
    /// steps read both without a check.
    /// </summary>
    ScenarioCharacterLayout FirstLayoutOf(Role who) =>
        new(standing[who] = stage.SideOf(who), who.Id, CostumeOf(who), "", EntranceFace(who));

    void Perform(Beat beat, Line line)
    {
        // These beats cover the stage or take over the screen, so the page before them is told to
        // close its window.
        if (beat is Cut or AskName or Effect { Type: EffectType.Telop or EffectType.BlackOut or EffectType.WhiteOut })
            steps.CloseWindow();

        switch (beat)
        {
            case Say say: Speak(say); break;
            // This case must stay above the plain Enter, which would otherwise put the same role
            // into the row twice.
            case Enter enter when stage.Has(enter.Who): throw line.Wrong($"{enter.Who.Name} is on stage already");
            case Enter enter: BringOn(enter.Who, [], enter.Side, enter.Speed); break;
            case Leave leave: SendOff(leave.Who, leave.Speed); break;
            case Move move: Cross(move.Who, move.Side, move.Speed); break;
            case Act act: Mime(act.Who, act.Acting); break;
            case Dress dress: Change(dress); break;
            case Cut cut: CutTo(cut); break;
            case Effect effect: Apply(effect); break;
            case Play play: steps.Sound(play.Music, play.Sound); break;
            case Wait wait: steps.Wait(wait.Seconds); break;
            case Choice choice: steps.Choice(choice.Answers); break;
            case AskName: steps.AskName(); break;
        }
    }

    /// <summary>
    /// A place opens with the first two who are needed before any entrance, unless they are first heard from off. Those who were in view
    /// before the cut are there too, as they stood.
    /// </summary>
    void SetStage()
    {
        var opening = Ahead.TakeWhile(beat => beat is not Enter).ToList();
        // True if a line of this role comes before the first beat that needs their figure. They
        // then stay away until that beat brings them on.
        bool IsHeardFirst(Role who) =>
            opening.Take(BeatsWithout(who, opening)).Any(beat => beat is Say say && say.Speakers.Contains(who));
        var needed = opening.SelectMany(NeededFor).Distinct().ToList();
        // The first two are counted before those heard first are dropped. If A, B and C are
        // needed, A is heard first and nobody was there before, only B is on stage at the opening.
        var there = needed.Where((who, i) => (i < 2 || company.Contains(who)) && !IsHeardFirst(who)).Take(Stage.Room);
        // Those from before keep their order, and Stage.Room sorts newcomers behind them, as it is
        // greater than any index in a full row. A former row of B, A and a newcomer C give B, A,
        // C, whoever speaks first.
        foreach (var who in there.OrderBy(who => company.Contains(who) ? company.IndexOf(who) : Stage.Room))
            stage.Add(who, Side.None);
    }

    static IEnumerable<Role> NeededFor(Beat beat) => beat switch
    {
        Say say => say.Figures,
        Act act => [act.Who],
        Move move => [move.Who],
        Leave leave => [leave.Who],
        _ => [],
    };

    void Speak(Say say)
    {
        var figures = say.Figures.ToList();
        // Speakers without a figure in this line leave first, which may free a place for those who
        // come on next.
        foreach (var who in say.Speakers.Except(figures))
            SendOff(who, MoveSpeedType.Fast);
        foreach (var who in figures.Where(who => !stage.Has(who)))
            BringOn(who, figures, speed: MoveSpeedType.Slow, face: say.Acting.Face);

        var first = say.Speakers[0];
        // Settled before the motions are worked out, since those change faces. A line without a
        // face is spoken in the mood that the first speaker already shows.
        var mood = say.Acting.Face is "" ? faces.GetValueOrDefault(first, FirstFace) : say.Acting.Face;
        var seen = figures.Contains(first);
        steps.Talk(new()
        {
            talkCharacters = [.. say.Speakers.Select(who => new ScenarioSnippetTalkCharacter(who.Id))],
            windowDisplayName = string.Join(" & ", say.Speakers.Select(who => who.Name)),
            body = say.Body,
            lipSyncMode = LipsFor(say),
            motions = [.. MotionsFor(say, figures)],
            voices = first.HasFigure && HasWords(say) ? [new(seen ? first.Id : 0, VoiceStock.CueFor(first, mood, say.Body), 1)] : [],
        });
    }

    static bool HasWords(Say say) => say.Body.Any(char.IsLetter);

    /// <summary>Only one voice plays, so several speakers follow the letters.</summary>
    static ScenarioSnippetTalk.LipSyncMode LipsFor(Say say) =>
        !HasWords(say) || say.IsOffStage ? ScenarioSnippetTalk.LipSyncMode.Close
        : say.Speakers.Length > 1 ? ScenarioSnippetTalk.LipSyncMode.Text
        : ScenarioSnippetTalk.LipSyncMode.Voice;

    /// <summary>
    /// Changes faces and lastSpeaker as it runs, so it must be enumerated exactly once and in
    /// order. A line without figures ends it at once: nobody turns to a voice from off, and
    /// lastSpeaker stays.
    /// </summary>
    IEnumerable<ScenarioSnippetTalkMotion> MotionsFor(Say say, List<Role> figures)
    {
        if (figures is not [var speaker, ..])
            yield break;
        foreach (var who in figures)
            yield return Show(who, say.Acting, 0);
        // Listeners turn only when the leading speaker changes. In a row A, B, C with B speaking,
        // A looks right (1 - 0) and C looks left (1 - 2).
        if (speaker != lastSpeaker)
            foreach (var listener in stage.Row.Except(figures))
                yield return new(listener.Id, stage.DirectionTo(speaker, listener) < 0 ? LookLeft : LookRight, "", 0);
        lastSpeaker = speaker;
        foreach (var (letters, acting) in say.Changes)
            foreach (var who in figures)
                yield return Show(who, acting, letters);
    }

    ScenarioSnippetTalkMotion Show(Role who, Acting acting, int letters)
    {
        // Needs an entry in faces, which every way onto the stage makes.
        var isNew = acting.Face != "" && acting.Face != faces[who];
        if (isNew)
            faces[who] = acting.Face;
        // A new face without a motion picks a gesture by position and id, so that speakers of one
        // line can differ. For "smile" with next 7, id 5 gets 12 % 3 = 0, "nod", and id 6 gets
        // "explain".
        var motion = acting.Motion == "" && isNew ? Moods.GestureFor(acting.Face, next + who.Id) : acting.Motion;
        return new(who.Id, motion == "point" && IsHemmedIn(who) ? "explain" : motion, faces[who], letters);
    }

    /// <summary>On a full stage, a hand that points ends in the next one's.</summary>
    bool IsHemmedIn(Role who) => stage.IsFull && stage.Row[^1] != who;

    /// <summary>Acting without words, with a moment to see it.</summary>
    void Mime(Role who, Acting acting)
    {
        if (!stage.Has(who))
            BringOn(who, [], speed: MoveSpeedType.Slow);
        var shown = Show(who, acting, 0);
        if (acting.Face != "")
            steps.Layout(new() { characterId = who.Id, expressionName = shown.expressionName }, together: false);
        if (shown.motionName != "")
            steps.Motion(who.Id, shown.motionName);
        steps.Wait(BusinessSeconds);
    }

    /// <summary>On a full stage the newcomer replaces whoever isn't needed for longest, or else has been silent longest.</summary>
    void BringOn(Role who, List<Role> staying, Side side = Side.None, MoveSpeedType speed = MoveSpeedType.Normal, string face = "")
    {
        if (stage.IsFull)
        {
            // The wait until the next need counts first, and the silence so far only breaks a tie,
            // as when two aren't needed again in this place. The roles in staying are never
            // chosen, so the row must hold somebody else.
            var idle = stage.Row.Except(staying).MaxBy(other => (BeatsWithout(other, Ahead), BeatsWithout(other, Behind)))!;
            // Comes before Replace, since the wing is found from the place in the row.
            Hide(idle, stage.WingOf(idle), MoveSpeedType.Normal, together: false);
            stage.Replace(idle, who);
        }
        else
        {
            stage.Add(who, side);
        }
        // Matters after a replacement: the newcomer holds the place of the one who left, and moves
        // from there to the side that the script names.
        if (side != Side.None)
        {
            stage.Remove(who);
            stage.Add(who, side);
        }
        // The row must be final here, as both the wing and the goal depend on it. Appear updates
        // standing, so Spread then moves only the others.
        Appear(who, stage.WingOf(who, side), speed, face);
        Spread(speed);
    }

    /// <summary>Somebody who has already made room for another has nothing left to do.</summary>
    void SendOff(Role who, MoveSpeedType speed)
    {
        if (!stage.Has(who))
            return;
        // Worked out while the role is still in the row. Somebody alone who has crossed to the
        // left goes out on the left, which standing knows and Stage doesn't.
        Hide(who, stage.WingOf(who, standing[who]), speed, together: false);
        stage.Remove(who);
        Spread(MoveSpeedType.Slow);
    }

    void Cross(Role who, Side side, MoveSpeedType speed)
    {
        if (!stage.Has(who))
            BringOn(who, []);
        stage.Remove(who);
        stage.Add(who, side);
        // Somebody alone walks to the very side that is named, although Stage would put them in
        // the centre. That is why Spread is left out for them: it would walk them straight back.
        Walk(who, stage.Row.Count == 1 ? side : stage.SideOf(who), speed, together: false);
        if (stage.Row.Count > 1)
            Spread(speed);
    }

    /// <summary>Moves everybody who no longer stands at their share of the stage, together with the step before.</summary>
    void Spread(MoveSpeedType speed)
    {
        foreach (var who in stage.Row.Where(who => standing[who] != stage.SideOf(who)))
            Walk(who, stage.SideOf(who), speed, together: true);
    }

    /// <summary>Those on stage change at once, unless a cut follows: then they change in the dark.</summary>
    void Change(Dress dress)
    {
        foreach (var who in dress.Who.Where(who => wears.GetValueOrDefault(who, Vocabulary.EverydayWear) != dress.Wear))
        {
            // Recorded before Appear, which reads the costume from here. Somebody off stage, or
            // with nothing left to do in this place, shows it at their next entrance.
            wears[who] = dress.Wear;
            if (stage.Has(who) && Ahead.Any())
                Appear(who, stage.SideOf(who), MoveSpeedType.Normal, faces[who]);
        }
    }

    void Apply(Effect effect)
    {
        steps.Effect(effect.Type, effect.Seconds, effect.Text);
        uncover = effect.Type switch
        {
            EffectType.BlackOut => EffectType.BlackIn,
            EffectType.WhiteOut => EffectType.WhiteIn,
            EffectType.BlackIn or EffectType.WhiteIn => null,
            _ => uncover,
        };
    }

    /// <summary>Goes through black, or comes out of the colour that already covers the stage.</summary>
    void CutTo(Cut cut)
    {
        if (uncover is null)
            Apply(new(EffectType.BlackOut, CutSeconds));
        steps.Effect(cut.IsStill ? EffectType.ChangeBackgroundStill : EffectType.ChangeBackground, 0, cut.Place.Bundle, cut.Place.Picture);
        // A still empties the row, so the cut that follows it finds nobody and keeps the company
        // from before the still.
        if (stage.Row.Count > 0)
            company = [.. stage.Row];
        // Goes through a copy, because the loop removes from the row. Each one vanishes where they
        // stand instead of walking off.
        foreach (var who in stage.Row.ToList())
        {
            Hide(who, standing[who], MoveSpeedType.Fast, together: true);
            stage.Remove(who);
        }
        lastSpeaker = null;
        // Runs after the old row is emptied, and fills it from the beats after the cut.
        if (!cut.IsStill)
            SetStage();
        else if (!scene.needBundleNames.Contains(cut.Place.Bundle))
            scene.needBundleNames.Add(cut.Place.Bundle);
        foreach (var who in stage.Row)
            Appear(who, stage.SideOf(who), MoveSpeedType.Fast);
        // Never null here: either a colour already lay over the stage, or the black above has set
        // it. A white cover thus ends in WhiteIn.
        Apply(new(uncover!.Value, CutSeconds));
    }

    /// <summary>
    /// Expects the role in the row already, for SideOf gives the goal. A face that is handed in is
    /// remembered; without one, the role's next line decides.
    /// </summary>
    void Appear(Role who, Side from, MoveSpeedType speed, string face = "") => steps.Layout(
        new(who.Id, ActionType.Apper, from, standing[who] = stage.SideOf(who), speed)
        {
            costumeType = CostumeOf(who),
            expressionName = face == "" ? EntranceFace(who) : faces[who] = face,
        },
        together: false);

    void Walk(Role who, Side to, MoveSpeedType speed, bool together) =>
        steps.Layout(new(who.Id, ActionType.Move, Side.None, standing[who] = to, speed), together);

    /// <summary>
    /// Only writes the step. The caller takes the role out of the row.
    /// </summary>
    void Hide(Role who, Side to, MoveSpeedType speed, bool together) =>
        steps.Layout(new(who.Id, ActionType.Hide, Side.None, to, speed), together);

    /// <summary>Somebody comes in with the face of their next line.</summary>
    string EntranceFace(Role who) => faces[who] =
        Ahead.OfType<Say>().FirstOrDefault(say => say.Figures.Contains(who))?.Acting.Face is { Length: > 0 } face
            ? face
            : faces.GetValueOrDefault(who, FirstFace);

    /// <summary>
    /// Also lists the model for loading, so any costume that a layout shows must come from here.
    /// </summary>
    string CostumeOf(Role who)
    {
        var key = who.CostumeKey(wears.GetValueOrDefault(who, Vocabulary.EverydayWear));
        steps.Need(who.Id, key);
        return key;
    }
}
