using Lanelight.Studio.Songs.Scores;
using Lanelight.Studio.Sounds;
using MeltySynth;
using Instrument = Lanelight.Studio.Songs.Scores.Instrument;

namespace Lanelight.Studio.Songs.Recording;

/// <summary>Plays one part on the sound font the way a person would: with breath, and not quite on the grid.</summary>
sealed class Player(SoundFont font, Score score, int rate)
{
    const double Tail = 4;

    readonly Random hand = new(StableSeed(score.Header.Text));
    readonly List<(double Seconds, int Channel, int Command, int First, int Second)> events = [];

    /// <summary>A loop's tail sounds on over its own beginning, so nothing is added behind it.</summary>
    public static double SecondsOf(Score score) => score.Tempo.SecondsAt(score.Bars * Clip.Bar) + Tail;

    /// <summary>Plays all of the part's notes, or one group of a drum kit.</summary>
    public Sound Play(Part part, List<Note> notes)
    {
        events.Clear();
        var instrument = part.Instrument;
        for (var i = 0; i < instrument.Layers.Count; i++)
            if (!instrument.Layers[i].Sings)
                SetUp(part.IsDrums ? 9 : i < 9 ? i : i + 1, instrument.Layers[i]);
        if (part.IsDrums)
            PlayDrums(notes);
        else
            PlayPhrases(instrument, notes);
        var sound = Render();
        foreach (var layer in instrument.Layers.Where(layer => layer.Sings))
            Sing(part.Singer!, layer, notes, sound);
        return sound;
    }

    /// <summary>Invented syllables: each part of the song begins with its own, and has them again when it returns.</summary>
    void Sing(Singer singer, Layer layer, List<Note> notes, Sound sound)
    {
        const int Apart = 5;
        var (place, section, sung) = (0, (Section?)null, new List<Syllable>());
        for (var i = 0; i < notes.Count; i++)
        {
            if (score.SectionAt(notes[i].Start) is var now && now != section)
                (place, section) = (now.Words * Apart, now);
            var (consonant, vowel) = i > 0 && notes[i - 1].Glides
                ? ("", sung[^1].Vowel)
                : singer.Syllables[place++ % singer.Syllables.Count];
            sung.Add(new Syllable(consonant, vowel, SecondsAt(notes[i].Start) + layer.Late / 1000,
                score.Tempo.Between(notes[i].Start, notes[i].End) * 0.95,
                440 * Math.Pow(2, (notes[i].Key + layer.Up + layer.Cents / 100 - 69) / 12))
            { Force = Math.Pow(notes[i].Force, 1.5) });
        }

        var voice = new Voice(singer.Voice, rate, hand.Next()).Sing(sung, sound.Seconds).Channels[0];
        var gain = 0.07 * Decibel.ToFactor(layer.Gain);
        var (left, right) = (gain * Math.Min(1, 1 - layer.Pan / 100), gain * Math.Min(1, 1 + layer.Pan / 100));
        for (var i = 0; i < voice.Length; i++)
        {
            sound.Channels[0][i] += (float)(voice[i] * left);
            sound.Channels[1][i] += (float)(voice[i] * right);
        }
    }

    void SetUp(int channel, Layer layer)
    {
        void Control(int number, int value) => events.Add((-1, channel, 0xB0, number, value));

        Control(0, layer.Bank == 128 ? 0 : layer.Bank);
        events.Add((-1, channel, 0xC0, layer.Program, 0));
        Control(7, (int)Math.Round(100 * Math.Pow(10, Math.Min(4, layer.Gain) / 40)));
        Control(10, (int)Math.Round(64 + layer.Pan * 0.63));

        // bends of an octave, then the fine tuning
        Control(101, 0);
        Control(100, 0);
        Control(6, 12);
        var tuning = (int)Math.Round(8192 + layer.Cents * 81.92);
        Control(100, 1);
        Control(6, tuning >> 7);
        Control(38, tuning & 127);
    }

    void PlayDrums(List<Note> notes)
    {
        foreach (var note in notes)
        {
            var late = note.Key == Drums.Kick ? 0 : Wobble(note.Force < 0.5 ? 5 : 2.5);
            Strike(9, SecondsAt(note.Start) + late, 0.2, note.Key, note.Force * (1 + Wobble(60)));
        }
    }

    void PlayPhrases(Instrument instrument, List<Note> notes)
    {
        var melody = notes.GroupBy(note => note.Start).All(chord => chord.Count() == 1);
        for (var first = 0; first < notes.Count;)
        {
            var end = first + 1;
            while (end < notes.Count && notes[end].Start - notes[end - 1].End < 48)
                end++;
            var phrase = notes[first..end];
            var (low, high) = (phrase.Min(note => note.Key), phrase.Max(note => note.Key));
            for (var i = 0; i < phrase.Count; i++)
            {
                // a line grows towards its top note and lets go of its last
                var shape = !melody ? 1 : 0.9 + 0.12 * (phrase[i].Key - low) / Math.Max(1, high - low) - (i == phrase.Count - 1 ? 0.06 : 0);
                i += PlayNote(instrument, phrase, i, shape);
            }
            first = end;
        }
    }

    /// <summary>Plays a note and all that it glides into; returns how many those are.</summary>
    int PlayNote(Instrument instrument, List<Note> phrase, int index, double shape)
    {
        var glides = 0;
        while (phrase[index + glides].Glides && index + glides + 1 < phrase.Count)
            glides++;

        var (note, last) = (phrase[index], phrase[index + glides]);
        var force = note.Force * shape * (instrument.Exact ? 1 : 1 + Wobble(40));
        var offset = (instrument.Exact ? 0 : ChordWobble(note.Start))
            + note.String * instrument.Strum / 1000 / Math.Max(1, instrument.Voices - 1);
        var start = SecondsAt(note.Start) + offset;
        var length = (SecondsAt(last.End) - SecondsAt(note.Start)) * instrument.Hold;

        for (var i = 0; i < instrument.Layers.Count; i++)
        {
            var (layer, channel) = (instrument.Layers[i], i < 9 ? i : i + 1);
            if (layer.Sings)
                continue;
            Strike(channel, start + layer.Late / 1000, length, note.Key + layer.Up, force);
            if (instrument.Swells)
                Swell(channel, start, length);
            if (glides > 0)
                Glide(channel, phrase, index, glides);
        }
        return glides;
    }

    void Strike(int channel, double seconds, double length, int key, double force)
    {
        events.Add((Math.Max(0, seconds), channel, 0x90, key, Math.Clamp((int)(force * 127), 1, 127)));
        events.Add((Math.Max(0, seconds) + Math.Max(0.03, length), channel, 0x80, key, 0));
    }

    /// <summary>Long notes open up, then tremble a little.</summary>
    void Swell(int channel, double start, double length)
    {
        events.Add((start - 0.001, channel, 0xB0, 11, 118));
        events.Add((start - 0.001, channel, 0xB0, 1, 0));
        if (length < 0.45)
            return;
        for (var time = 0.0; time < length; time += 0.02)
        {
            var part = time / length;
            events.Add((start + time, channel, 0xB0, 11, (int)(100 + 27 * Math.Sin(Math.PI * Math.Min(1, 0.15 + part * 0.8)))));
            events.Add((start + time, channel, 0xB0, 1, (int)(34 * Math.Clamp((time - 0.25) / 0.4, 0, 1))));
        }
    }

    void Glide(int channel, List<Note> phrase, int index, int glides)
    {
        const double Time = 0.09;
        var origin = phrase[index].Key;
        for (var i = 1; i <= glides; i++)
        {
            var (from, to) = (phrase[index + i - 1].Key - origin, phrase[index + i].Key - origin);
            var arrival = SecondsAt(phrase[index + i].Start);
            for (var step = 0; step <= 18; step++)
                Bend(arrival - Time + step * Time / 18, from + (to - from) * (0.5 - 0.5 * Math.Cos(Math.PI * step / 18)));
        }
        Bend(SecondsAt(phrase[index + glides].End) + 0.001, 0);

        void Bend(double seconds, double semitones)
        {
            var value = Math.Clamp((int)Math.Round(8192 + semitones / 12 * 8192), 0, 16383);
            events.Add((seconds, channel, 0xE0, value & 127, value >> 7));
        }
    }

    Sound Render()
    {
        var synthesizer = new Synthesizer(font, new SynthesizerSettings(rate)
        {
            EnableReverbAndChorus = false,
            BlockSize = 16,
            MaximumPolyphony = 128,
        });
        var sound = Sound.Silence(rate, 2, (int)(SecondsOf(score) * rate));
        var at = 0;
        foreach (var (seconds, channel, command, first, second) in events.OrderBy(e => e.Seconds))
        {
            var next = Math.Clamp((int)(seconds * rate), at, sound.Length);
            synthesizer.Render(sound.Channels[0].AsSpan(at..next), sound.Channels[1].AsSpan(at..next));
            synthesizer.ProcessMidiMessage(channel, command, first, second);
            at = next;
        }
        synthesizer.Render(sound.Channels[0].AsSpan(at), sound.Channels[1].AsSpan(at));
        return sound;
    }

    double SecondsAt(int tick) => score.Tempo.SecondsAt(tick);

    /// <summary>Thousandths to either side, mostly small ones.</summary>
    double Wobble(double most) => (hand.NextDouble() + hand.NextDouble() - 1) * most / 1000;

    readonly Dictionary<int, double> wobbles = [];

    /// <summary>The notes of one chord are late together.</summary>
    double ChordWobble(int tick) => wobbles.TryGetValue(tick, out var late) ? late : wobbles[tick] = Wobble(8);

    static int StableSeed(string text) => text.Aggregate(17, (sum, letter) => unchecked(sum * 31 + letter));
}
