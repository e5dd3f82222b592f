using Lanelight.Studio.Songs.Scores;

namespace Lanelight.Studio.Tests.Songs;

public sealed class ScoreTests : IDisposable
{
    const string Head = """
        tempo 120
        key C major
        part lead piano
        part drums kit
        chords home
          C | G/B F

        """;

    readonly string folder = Directory.CreateTempSubdirectory("songs").FullName;

    readonly Dictionary<string, Instrument> instruments = new()
    {
        ["piano"] = new Instrument("piano") { Low = 48, High = 84, Voices = 3, Layers = { new Layer(0, 0) } },
        ["kit"] = new Instrument("kit") { Layers = { new Layer(128, 0) } },
    };

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Theory]
    [InlineData("C5 - E5 G", "0+96:72 96+48:76 144+48:79")]                 // the octave stays
    [InlineData("C5 . . [E5 G5]", "0+48:72 144+24:76 168+24:79")]
    [InlineData("C5 D5 E5", "0+64:72 64+64:74 128+64:76")]
    [InlineData("C5 | - . E5 -", "0+240:72 288+96:76")]                     // held over the bar line
    [InlineData("1 5 8 <", "0+48:48 48+48:55 96+48:60 144+48:58")]          // leads into the next bar's B
    [InlineData("rest", null)]
    public void ALineSharesOutItsBars(string line, string? expected)
    {
        var rest = line.Contains('|') ? "" : " rest";
        var text = $"{Head}line tune\n  {line}\nsection A 2 force 100\n  chords home\n  lead tune[1]{rest}\n";
        if (line.Contains('|'))
            text = text.Replace("tune[1]", "tune");
        if (expected is null)
        {
            Assert.Throws<BadAssetException>(() => Read(text));
            return;
        }

        var notes = Read(text).Find("lead")!.Notes;

        Assert.Equal(expected, string.Join(' ', notes.Select(note => $"{note.Start}+{note.Length}:{note.Key}")));
    }

    [Fact]
    public void SwingMakesEighthsUnevenAndLeavesTriplets()
    {
        var score = Read(Head + """
            swing
            line tune
              C5 C C C C C C C | C5 C C C C C C C C C C C
            section A 2 force 100
              chords home
              lead tune
            """);

        var starts = score.Find("lead")!.Notes.Select(note => note.Start).ToList();

        Assert.Equal([0, 32, 48, 80, 96, 128, 144, 176], starts[..8]);
        Assert.Equal(Enumerable.Range(12, 12).Select(i => i * 16), starts[8..]);
    }

    [Fact]
    public void SectionsCanBeHigherAndPartsCanSingAThirdBelow()
    {
        var score = Read(Head + """
            line tune
              E5
            section A 1 force 100
              chords home[1]
              lead tune
            section B 1 force 100 up 2
              chords home[1]
              lead tune below
            """);

        Assert.Equal([76, 74], score.Find("lead")!.Notes.Select(note => note.Key));
        Assert.Equal(2, score.ChordAt(192).Root);
    }

    [Theory]
    [InlineData("line tune\n  C5 H5", 8, "'H5'")]
    [InlineData("line tune\n  C5 D5 E5 F5 G5", 8, "5 signs")]
    [InlineData("beat rock\n  kick x...\n  gong x...", 9, "'gong'")]
    [InlineData("beat rock\n  kick x... x... x... x...\n  clap .... x...", 9, "8 steps beside bars of 16")]
    [InlineData("secton A 8 force 80", 7, "'secton'")]
    [InlineData("section A 8 force 80\n  lead tune", 7, "no chords")]
    [InlineData("section A 2 force 80\n  chords home\n  lead tune", 9, "'tune'")]
    [InlineData("line tune\n  C2\nsection A 1 force 80\n  chords home[1]\n  lead tune", 11, "C2 in bar 1")]
    [InlineData("chords away\n  C | Hm", 8, "'Hm'")]
    public void MistakesNameTheirLine(string text, int line, string what)
    {
        var fault = Assert.Throws<BadAssetException>(() => Read(Head + text));

        Assert.Contains($"({line}): ", fault.Message);
        Assert.Contains(what, fault.Message);
    }

    Score Read(string text)
    {
        var file = Path.Combine(folder, "score.txt");
        File.WriteAllText(file, text);
        return ScoreReader.Read(file, instruments);
    }
}
