namespace Lanelight.Studio.Songs.Scores;

/// <summary>One program of the sound font; several together make an instrument.</summary>
public sealed record Layer(int Bank, int Program)
{
    /// <summary>−100 is left, 100 right.</summary>
    public double Pan { get; init; }
    public double Gain { get; init; }
    /// <summary>Milliseconds behind the beat.</summary>
    public double Late { get; init; }
    public int Up { get; init; }
    /// <summary>Not the font's: the song's own singer.</summary>
    public bool Sings { get; init; }
    /// <summary>Out of tune by so many hundredths of a semitone.</summary>
    public double Cents { get; init; }
}

/// <summary>
/// How a part sounds: its programs, its range, how it voices a chord, and its way through the mixing desk.
/// </summary>
public sealed record Instrument(string Name)
{
    public List<Layer> Layers { get; } = [];
    public int Low { get; set; } = 48;
    public int High { get; set; } = 84;
    /// <summary>How many notes a chord has, and the milliseconds that a strum takes to cross them.</summary>
    public int Voices { get; set; } = 4;
    public double Strum { get; set; }
    /// <summary>Plays root and fifth alone: for distorted guitars.</summary>
    public bool Power { get; set; }
    /// <summary>Keeps exactly to the beat: charts follow it.</summary>
    public bool Exact { get; set; }
    /// <summary>How much of a note's length sounds.</summary>
    public double Hold { get; set; } = 0.95;
    public bool Swells { get; set; }

    public double Gain { get; set; }
    public double LowCut { get; set; } = 100;
    public List<(double Hertz, double Decibels, double Width)> Bells { get; } = [];
    public double Air { get; set; }
    /// <summary>Decibels by which the loudest parts are pressed together.</summary>
    public double Press { get; set; }
    public double Room { get; set; }
    public double Hall { get; set; }
    /// <summary>Decibels by which each kick pushes it down.</summary>
    public double Duck { get; set; }
    /// <summary>An echo on the dotted eighth.</summary>
    public double Echo { get; set; }
    /// <summary>Of a drum kit: the gain of kick, snare, toms, hats, cymbals and hands.</summary>
    public Dictionary<string, double> Pieces { get; } = [];

    public static Dictionary<string, Instrument> ReadAll(string file)
    {
        var all = new Dictionary<string, Instrument>();
        foreach (var line in Line.Read(file))
        {
            if (line.Name != "instrument" || line.Words.Length != 2)
                throw line.Wrong("expected 'instrument' and a name");
            if (!all.TryAdd(line.Words[1], Read(line)))
                throw line.Wrong($"'{line.Words[1]}' is there twice");
        }
        return all;
    }

    static Instrument Read(Line header)
    {
        var result = new Instrument(header.Words[1]);
        foreach (var line in header.Inner)
            switch (line.Name)
            {
                case "program": result.Layers.Add(ReadLayer(line, 2)); break;
                case "voice": result.Layers.Add(ReadLayer(line, 1)); break;
                case "range": (result.Low, result.High) = (Key(line, 1), Key(line, 2)); break;
                case "voices": result.Voices = line.Int(1); break;
                case "strum": result.Strum = line.Double(1); break;
                case "power": result.Power = true; break;
                case "exact": result.Exact = true; break;
                case "hold": result.Hold = line.Double(1); break;
                case "swells": result.Swells = true; break;
                case "gain": result.Gain = line.Double(1); break;
                case "lowcut": result.LowCut = line.Double(1); break;
                case "bell": result.Bells.Add((line.Double(1), line.Double(2), line.Words.Length > 3 ? line.Double(3) : 1)); break;
                case "air": result.Air = line.Double(1); break;
                case "press": result.Press = line.Double(1); break;
                case "room": result.Room = line.Double(1); break;
                case "hall": result.Hall = line.Double(1); break;
                case "duck": result.Duck = line.Double(1); break;
                case "echo": result.Echo = line.Double(1); break;
                case "kick" or "snare" or "toms" or "hats" or "cymbals" or "hands":
                    result.Pieces[line.Name] = line.Double(1);
                    break;
                default: throw line.Wrong($"an instrument has no '{line.Name}'");
            }
        return result.Layers.Count > 0 ? result : throw header.Wrong($"'{result.Name}' has no program");
    }

    static Layer ReadLayer(Line line, int first)
    {
        var layer = new Layer(0, 0) { Sings = line.Name == "voice" };
        if (!layer.Sings)
        {
            var number = line.Words.Length > 1 ? line.Words[1].Split(':') : [];
            if (number.Length is 0 or > 2 || !int.TryParse(number[^1], out var program) || !int.TryParse(number[0], out var bank))
                throw line.Wrong("'program' needs a number, or a bank and a number: 8:25");
            layer = new Layer(number.Length == 2 ? bank : 0, program);
        }
        for (var i = first; i < line.Words.Length; i += 2)
            layer = line.Words[i] switch
            {
                "pan" => layer with { Pan = line.Double(i + 1) },
                "gain" => layer with { Gain = line.Double(i + 1) },
                "late" => layer with { Late = line.Double(i + 1) },
                "up" => layer with { Up = line.Int(i + 1) },
                "cents" => layer with { Cents = line.Double(i + 1) },
                _ => throw line.Wrong($"a program has no '{line.Words[i]}'"),
            };
        return layer;
    }

    static int Key(Line line, int word) =>
        word < line.Words.Length && Pitch.ReadClass(line.Words[word], out var used) is { } tone
        && int.TryParse(line.Words[word][used..], out var octave)
            ? 12 * (octave + 1) + tone
            : throw line.Wrong($"'{line.Name}' needs notes such as E2");
}
