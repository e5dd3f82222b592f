/*
 * Draws one overview picture of a song and one picture of lanes for each chart. Draw reads the
 * score, the recording and the charts of the whole song, so rendering and charting must come
 * first. It then stacks the panels on one canvas, each given its top and height in pixels. Form,
 * melody and density place ticks through the score's tempo, while waveform and loudness go by the
 * recording's time, so all five share one time axis. The spectrum has an axis of its own, in
 * hertz.
 */
using Lanelight.Studio.Songs.Charts;
using Lanelight.Studio.Songs.Scores;
using Lanelight.Studio.Sounds;
using Lanelight.Studio.Sounds.Ogg;
using SkiaSharp;

namespace Lanelight.Studio.Songs;

/// <summary>
/// Shows what can't be heard while working on a song: form, waveform, loudness, spectrum, melody, and how the
/// charts follow them.
/// </summary>
public static class SongPicture
{
    const int Width = 1800, Left = 90, Right = 20;

    /// <summary>
    /// One for each difficulty, by its index in Difficulty.All. These values have no alpha, which
    /// DrawDensity adds.
    /// </summary>
    static readonly SKColor[] Colours = [new(0x3D9BFF), new(0x21C08B), new(0xFFA020), new(0xFF3366)];

    public static void Draw(SongFolder song, string file)
    {
        var (score, sound) = (song.ReadScore(""), Vorbis.Decode(Vorbis.Read(song.RecordingOf(""))));
        var charts = Difficulty.All
            .Select(d => ChartFile.Read(song.ChartOf(d.Name, ""), File.ReadAllText(song.ChartOf(d.Name, ""))))
            .ToArray();
        using var surface = SKSurface.Create(new SKImageInfo(Width, 1180));
        var canvas = surface.Canvas;
        canvas.Clear(SKColors.White);

        // Goes by seconds rather than ticks, so that notes stay above their sound when the tempo
        // changes. Half of the recording's time falls on 90 + 845 = 935.
        double X(int tick) => Left + score.Tempo.SecondsAt(tick) / sound.Seconds * (Width - Left - Right);
        DrawForm(canvas, score, X);
        DrawWave(canvas, sound, 40, 150);
        DrawLoudness(canvas, sound, 200, 130);
        DrawMelody(canvas, score, X, 340, 260);
        // Rows are 75 pixels apart: the fourth ends at 835 + 70 = 905, and a fifth would run into
        // the spectrum at 920.
        for (var i = 0; i < charts.Length; i++)
            DrawDensity(canvas, charts[i], Difficulty.All[i].Name, Colours[i], X, 610 + i * 75, 70);
        DrawSpectrum(canvas, sound, 920, 240);
        Save(surface, file);
        // Puts the difficulty before the extension: `song.png` becomes `song.hard.png`.
        for (var i = 0; i < charts.Length; i++)
            DrawChart(charts[i], Path.ChangeExtension(file, Difficulty.All[i].Name + ".png"));
    }

    static void Save(SKSurface surface, string file)
    {
        using var data = surface.Snapshot().Encode(SKEncodedImageFormat.Png, 90);
        // The full path has a folder even where `file` is a bare name.
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
        File.WriteAllBytes(file, data.ToArray());
    }

    /// <summary>The lanes as they come towards the player, four bars to a column, from the bottom up.</summary>
    static void DrawChart(Chart chart, string file)
    {
        // A tick is one pixel high, so a column is 768 high. Beside its seven lanes it has 30
        // pixels on the left for the bar numbers and 4 on the right.
        const int Lane = 14, Column = 7 * Lane + 34, High = 4 * Clip.Bar, Top = 20;
        // Needs at least one note, as Max fails on none. An end at tick 768 already belongs to the
        // second column, hence the + 1.
        var columns = chart.Notes.Max(note => note.End) / High + 1;
        using var surface = SKSurface.Create(new SKImageInfo(columns * Column + 10, High + 2 * Top));
        var canvas = surface.Canvas;
        canvas.Clear(new SKColor(0xFF1B1B30));
        // The whole-number division picks the column, and the remainder in Y the height within it:
        // tick 0 is at 788, the foot, and tick 767 at 21. Lanes 0 to 6 fall within the grid.
        float X(int tick, int lane) => tick / High * Column + 30 + lane * Lane;
        float Y(int tick) => Top + High - tick % High;

        for (var column = 0; column < columns; column++)
            for (var beat = 0; beat <= 16; beat++)
            {
                using var line = Ink(beat % 4 == 0 ? 0xFF8888AA : 0xFF3A3A55, 1);
                canvas.DrawLine(
                    column * Column + 30, Top + High - beat * 48, column * Column + 30 + 7 * Lane, Top + High - beat * 48, line);
                // Bars are numbered from 0 through the song. The line at beat 16 is the next
                // column's first, so it gets no number here.
                if (beat % 4 == 0 && beat < 16)
                    Write(canvas, $"{column * 4 + beat / 4}", column * Column + 8, Top + High - beat * 48, 12, 0xFFAAAACC);
            }
        foreach (var note in chart.Notes)
        {
            var colour = note.Mark switch
            {
                NoteMark.Skill => 0xFFFFE14Du,
                NoteMark.Fever => 0xFFFF9030u,
                _ => note.Kind switch
                {
                    NoteKind.Flick => 0xFFFF5C9Au,
                    NoteKind.Long => 0xFF5CE08Cu,
                    NoteKind.Slide => 0xFFB070FFu,
                    _ => 0xFF66B8FFu,
                },
            };
            // The mask lowers the alpha from FF to 70 and keeps the colour, so the grid shows
            // through.
            using var band = Ink(colour & 0x70FFFFFF, Lane - 5);
            var from = new Stop(note.Tick, note.Lane);
            foreach (var stop in note.Way)
            {
                // a band that runs over a column's top goes on at the foot of the next
                for (var tick = from.Tick; tick < stop.Tick; tick += 4)
                {
                    // Goes evenly from stop to stop: between lanes 1 and 3, 96 ticks apart, the
                    // band is at lane 2 after 48. Two stops on one tick never get here, so nothing
                    // is divided by zero.
                    var lane = from.Lane + (stop.Lane - from.Lane) * (tick - from.Tick) / (float)(stop.Tick - from.Tick);
                    var x = X(tick, 0) + (lane + 0.5f) * Lane;
                    canvas.DrawLine(x, Y(tick), x, Y(tick) - 4, band);
                }
                from = stop;
            }
            using var head = Ink(colour);
            canvas.DrawRect(X(note.Tick, note.Lane) + 1, Y(note.Tick) - 6, Lane - 2, 6, head);
            foreach (var stop in note.Way)
                canvas.DrawRect(X(stop.Tick, stop.Lane) + 1, Y(stop.Tick) - 4, Lane - 2, 4, head);
            using var flick = Ink(0xFFFF5C9A);
            if (note.EndsInFlick)
                canvas.DrawRect(X(note.End, note.Way[^1].Lane) + 1, Y(note.End) - 6, Lane - 2, 6, flick);
        }
        Save(surface, file);
    }

    /// <summary>
    /// A width of 0 fills shapes, any other draws lines. The caller disposes of the paint.
    /// </summary>
    static SKPaint Ink(uint colour, float width = 0) =>
        new()
        {
            Color = new SKColor(colour),
            IsAntialias = true,
            StrokeWidth = width,
            Style = width > 0 ? SKPaintStyle.Stroke : SKPaintStyle.Fill,
        };

    static void Write(SKCanvas canvas, string text, double x, double y, float size = 14, uint colour = 0xFF333344)
    {
        using var font = new SKFont(SKTypeface.Default, size);
        using var ink = Ink(colour);
        canvas.DrawText(text, (float)x, (float)y, SKTextAlign.Left, font, ink);
    }

    static void DrawForm(SKCanvas canvas, Score score, Func<int, double> x)
    {
        foreach (var section in score.Sections)
        {
            // More force means a deeper violet: force 0 gives FFE8FF and force 1 gives C388FF.
            // Green is cut to a whole number before it is shifted into place, so it can't spill
            // into blue.
            using var fill = Ink(0xFF000000 | (uint)(0xFF - section.Force * 60) << 16 | 0xE8FFu - (uint)(section.Force * 0x60) * 0x100);
            canvas.DrawRect((float)x(section.Start), 8, (float)(x(section.End) - x(section.Start)) - 2, 24, fill);
            Write(canvas, section.Name, x(section.Start) + 4, 25);
        }
    }

    static void DrawWave(SKCanvas canvas, Sound sound, int top, int height)
    {
        using var ink = Ink(0xFF5566CC, 1);
        var columns = Width - Left - Right;
        for (var x = 0; x < columns; x++)
        {
            // Each slice ends where the next begins, so no sample is left out. The products are
            // long because column times length can pass the range of int.
            var part = sound.Channels[0].AsSpan((int)((long)x * sound.Length / columns)..(int)((x + 1L) * sound.Length / columns));
            // Starting from 0 makes each line touch the middle, and an empty slice gives a point
            // there.
            var (low, high) = (0f, 0f);
            foreach (var sample in part)
                (low, high) = (Math.Min(low, sample), Math.Max(high, sample));
            canvas.DrawLine(Left + x, top + height / 2 * (1 - high), Left + x, top + height / 2 * (1 - low), ink);
        }
    }

    static void DrawLoudness(SKCanvas canvas, Sound sound, int top, int height)
    {
        Grid(canvas, top, height, [-30, -24, -18, -12, -6], value => (value + 34) / 30, " LUFS");
        var curve = Loudness.Curve(sound, 1.5, 0.1);
        // Runs from -34 at the foot to -4 at the top, as in the grid above. A value stands at the
        // middle of its window: 0.75 is half of the 1.5 seconds, so change them together.
        Plot(canvas, curve.Select((value, i) => ((0.75 + i * 0.1) / sound.Seconds, (value + 34) / 30)), top, height, 0xFFCC3377);
    }

    static void DrawMelody(SKCanvas canvas, Score score, Func<int, double> x, int top, int height)
    {
        var parts = score.Parts.Where(part => !part.IsDrums && part.Notes.Count > 0).ToList();
        var (low, high) = (parts.Min(part => part.Notes.Min(note => note.Key)), parts.Max(part => part.Notes.Max(note => note.Key)));
        // Backwards, so that the first part, in opaque red, lies on top of the half-transparent
        // others.
        for (var i = parts.Count - 1; i >= 0; i--)
        {
            using var ink = Ink(i == 0 ? 0xFFE0204F : 0x80000000 | (uint)SKColor.FromHsl(i * 67 % 360, 60, 55) & 0xFFFFFF);
            foreach (var note in parts[i].Notes)
                canvas.DrawRect((float)x(note.Start), top + (float)((high - note.Key) * height / (high - low + 1.0)),
                    (float)Math.Max(1.5, x(note.End) - x(note.Start) - 1), Math.Max(2, height / (high - low + 1) - 0.5f), ink);
        }
        Write(canvas, Pitch.Name(high), 40, top + 12);
        Write(canvas, Pitch.Name(low), 40, top + height);
    }

    static void DrawDensity(SKCanvas canvas, Chart chart, string name, SKColor colour, Func<int, double> x, int top, int height)
    {
        using var ink = Ink((uint)colour | 0xFF000000);
        // Counts the head of a note and each stop on its way. The full height stands for 12 a
        // second: at 120 beats a minute a bar lasts 2 seconds, so 12 in it fill half.
        foreach (var bar in chart.Notes.SelectMany(note => note.Way.Select(stop => stop.Tick).Prepend(note.Tick))
            .GroupBy(tick => tick / Clip.Bar))
        {
            var (start, end) = (bar.Key * Clip.Bar, (bar.Key + 1) * Clip.Bar);
            var tall = (float)Math.Min(height, bar.Count() / chart.Tempo.Between(start, end) / 12 * height);
            canvas.DrawRect((float)x(start), top + height - tall, (float)(x(end) - x(start)) - 1, tall, ink);
        }
        foreach (var note in chart.Notes.Where(note => note.Mark == NoteMark.Skill))
            Write(canvas, "*", x(note.Tick) - 6, top + 12, 13, 0xFF885500);
        Write(canvas, $"{name} {chart.Level}", 6, top + height / 2);
    }

    /// <summary>Thirds of octaves; the dotted line is the colour that the desk aims at.</summary>
    static void DrawSpectrum(SKCanvas canvas, Sound sound, int top, int height)
    {
        Grid(canvas, top, height, [-30, -20, -10, 0], value => (value + 36) / 42, " dB");
        // 28 centres, a third of an octave apart, from about 39 Hz to 20 kHz.
        var hertz = Enumerable.Range(-14, 28).Select(third => 1000 * Math.Pow(2, third / 3.0)).ToArray();
        // AsOrdered keeps each level at the index of its centre, which the plot relies on.
        var levels = hertz.AsParallel().AsOrdered().Select(centre => Spectrum.Level(sound, centre, 1 / 3.0)).ToArray();
        var highest = levels.Max();
        Plot(canvas, levels.Select((level, i) => ((i + 0.5) / hertz.Length, (level - highest + 36) / 42)), top, height, 0xFF2277AA);
        // On the same scale, where 36 is 0 dB: -2 dB up to 150 Hz, then 1.3 dB less for each
        // octave, which makes -5.9 dB at 1200 Hz.
        Plot(canvas, hertz.Select((centre, i) => ((i + 0.5) / hertz.Length, (34 - 1.3 * Math.Max(0, Math.Log2(centre / 150))) / 42)),
            top, height, 0x602277AA);
        for (var i = 0; i < hertz.Length; i += 3)
            Write(canvas, $"{hertz[i]:0}", Left + (i + 0.5) / hertz.Length * (Width - Left - Right) - 10, top + height + 14, 12);
    }

    /// <summary>
    /// `place` turns a value into a height from 0 to 1 and must match the scale of the curve
    /// plotted over it.
    /// </summary>
    static void Grid(SKCanvas canvas, int top, int height, int[] values, Func<double, double> place, string unit)
    {
        using var ink = Ink(0xFFDDDDE6, 1);
        foreach (var value in values)
        {
            var y = top + height * (float)(1 - place(value));
            canvas.DrawLine(Left, y, Width - Right, y, ink);
            Write(canvas, value + unit, 10, y + 5, 12);
        }
    }

    /// <summary>
    /// Points are fractions of the panel, with Y upwards. Heights beyond 0 to 1 run along the edge
    /// instead of into the next panel.
    /// </summary>
    static void Plot(SKCanvas canvas, IEnumerable<(double X, double Y)> points, int top, int height, uint colour)
    {
        using var ink = Ink(colour, 2);
        canvas.DrawPoints(SKPointMode.Polygon, [.. points.Select(point => new SKPoint(
            (float)(Left + point.X * (Width - Left - Right)), top + height * (float)(1 - Math.Clamp(point.Y, 0, 1))))], ink);
    }
}
