/*
 * Turns the strokes of a part's clips into notes in part.Notes, placed from section.Start in
 * 192nds of a bar. Play reads a line's options and lays its clips over the section; Add then
 * resolves each stroke to keys and force, splitting long chords where the harmony changes. Voicing
 * depends on the chord voiced before, so the order in which strokes arrive shapes the result.
 */
namespace Lanelight.Studio.Songs.Scores;

/// <summary>Lets one part play its clips in one section: finds the keys of chords and steps, and their force.</summary>
sealed class Arranger(Score score, Section section, Part part, int[] scale, int up)
{
    readonly Instrument instrument = part.Instrument;
    /// <summary>
    /// The key around which Voice seeks its next chord; Play puts it back to mid-range for each
    /// line.
    /// </summary>
    double lastCentre;

    /// <summary>`lead hook*2 tail up 12`: behind the clips may stand up, below, above or force.</summary>
    public void Play(Line line, ScoreReader reader)
    {
        var (shift, harmony, force) = (up, 0, 1.0);
        var words = line.Words.ToList();
        // Runs backwards because the numbers are read from the untouched line: removing from the
        // end keeps earlier positions equal in both. Several `up` add together; of several `force`
        // the leftmost wins.
        for (var i = words.Count - 1; i > 0; i--)
        {
            if (words[i] is not ("up" or "below" or "above" or "force"))
                continue;
            if (words[i] == "up")
                shift += line.Int(i + 1);
            else if (words[i] == "force")
                force = line.Double(i + 1) / 100;
            else
                harmony = words[i] == "below" ? -1 : 1;
            words.RemoveRange(i, words[i] is "up" or "force" ? 2 : 1);
        }

        var clips = reader.ClipsOf(part);
        lastCentre = (instrument.Low + instrument.High) / 2.0;
        foreach (var (name, bar, from, bars) in reader.Sequence(line, section, string.Join(' ', words.Skip(1)),
            name => clips.GetValueOrDefault(name)?.Bars ?? 0))
        {
            var clip = clips[name];
            // Where the clip's own bar 0 would lie. With bar 4, from 1 and bars 2, a stroke at 192
            // lands 768 after the section's start, and one at 576 meets the end at 1152 and is
            // dropped.
            var offset = section.Start + (bar - from) * Clip.Bar;
            var end = section.Start + (bar + bars) * Clip.Bar;
            foreach (var stroke in clip.Strokes)
                if (stroke.Start >= from * Clip.Bar && offset + stroke.Start < end)
                    Add(line, stroke, offset + stroke.Start, Math.Min(stroke.Length, end - offset - stroke.Start), shift, harmony, force);
        }
    }

    void Add(Line line, Stroke stroke, int start, int length, int shift, int harmony, double force)
    {
        var chord = score.ChordAt(start);
        if (stroke.Tone == Tone.Chord
            && section.Chords.Find(change => change.Tick > start && change.Tick < start + length) is { Chord: { } next } change)
        {
            // a held chord goes along with the harmony; a short one is early
            if (length > Clip.Bar / 4)
            {
                Add(line, stroke, start, change.Tick - start, shift, harmony, force);
                // Recursion splits the rest again at later changes: 192 ticks from 0 with a change
                // at 96 give two notes of 96.
                Add(line, stroke, change.Tick, start + length - change.Tick, shift, harmony, force);
                return;
            }
            chord = next;
        }
        // Only written keys take shift and harmony; drum keys stay as they are, and the other
        // tones follow from chord and range.
        var keys = stroke.Tone switch
        {
            Tone.Keys when part.IsDrums => stroke.Values,
            Tone.Keys => [.. stroke.Values.Select(key => Harmonise(key + shift, chord, harmony, length))],
            Tone.Degree => [.. stroke.Values.Select(step => StepOf(chord, step))],
            Tone.Approach => [ApproachTo(score.ChordAt(start + length), stroke.Values[0])],
            _ => Voice(chord),
        };
        var level = section.Force * force * Stressed(stroke.Stress) * (part.IsDrums ? 1 : Metre(start));
        for (var i = 0; i < keys.Length; i++)
        {
            // Steps, approaches, shifted keys and power chords can leave the range; they are
            // refused, not folded back by octaves.
            if (!part.IsDrums && (keys[i] < instrument.Low || keys[i] > instrument.High))
                throw line.Wrong(
                    $"{Pitch.Name(keys[i])} in bar {(start - section.Start) / Clip.Bar + 1} is outside the range of '{instrument.Name}'");
            part.Notes.Add(new Note(start, stroke.Short ? Math.Max(6, length / 2) : length, keys[i], Math.Clamp(level, 0.05, 1))
            {
                Accent = stroke.Stress == Stress.Accent,
                Glides = stroke.Glides,
                // down on the beat, up between
                String = start % 48 == 0 ? i : keys.Length - 1 - i,
            });
        }
    }

    static double Stressed(Stress stress) => stress switch
    {
        Stress.Ghost => 0.35,
        Stress.Soft => 0.65,
        Stress.Plain => 0.85,
        _ => 1,
    };

    static double Metre(int tick) => (tick % Clip.Bar) switch { 0 => 1, 96 => 0.98, 48 or 144 => 0.96, _ => 0.92 };

    int StepOf(Chord chord, int step)
    {
        var root = FromBelow(instrument.Low, chord.Root);
        if (step % 7 != 1)
            return root + chord.Degree(step);
        // Steps 1, 8 and 15 follow the bass, not the root: for D/F# with Low 40, step 1 is 42 and
        // step 8 is 54, while step 3 counts from D at 50 and also gives 54.
        return FromBelow(instrument.Low, chord.Bass) + 12 * (step / 7);
    }

    int ApproachTo(Chord next, int side)
    {
        var key = FromBelow(instrument.Low, next.Bass) + side;
        // With Low 40 and a bass of E, the key below would be 39, so it becomes 51.
        return key < instrument.Low ? key + 12 : key;
    }

    /// <summary>
    /// The lowest key of that pitch class at or above low, at most 11 higher.
    /// </summary>
    static int FromBelow(int low, int tone) => low + Pitch.Class(tone - low);

    /// <summary>The chord's tones closest to where the last chord lay.</summary>
    int[] Voice(Chord chord)
    {
        if (instrument.Power)
        {
            var root = FromBelow(instrument.Low, chord.Root);
            return chord.Tones.Contains(7) ? [root, root + 7, root + 12] : [root, root + 6, root + 12];
        }

        var tones = Enumerable.Range(instrument.Low, instrument.High - instrument.Low + 1).Where(chord.Holds).ToArray();
        var voices = Math.Min(instrument.Voices, tones.Length);
        // Slides a window over neighbouring chord tones; on a tie the lower one wins.
        var best = Enumerable.Range(0, tones.Length - voices + 1)
            .Select(first => tones[first..(first + voices)])
            .MinBy(choice => Math.Abs(choice.Average() - lastCentre))!;
        // The pull towards mid-range keeps voicings from drifting: an average of 60 in 48 to 84
        // leaves 61.8.
        lastCentre = 0.7 * best.Average() + 0.3 * (instrument.Low + instrument.High) / 2.0;
        return best;
    }

    /// <summary>A third away within the key; on a chord's tone, or a long one, the chord's next tone.</summary>
    int Harmonise(int key, Chord chord, int side, int length)
    {
        if (side == 0)
            return key;
        // The scale is stored untransposed, hence the subtraction of `up`.
        var within = length >= 48 || chord.Holds(key) ? chord.Holds : (Func<int, bool>)(tone => scale.Contains(Pitch.Class(tone - up)));
        var third = key + 3 * side;
        // Over a C chord, E goes up to 67 from 64, but down past 61 to 60.
        while (!within(third))
            third += side;
        return third;
    }
}
