using System.Text;
using Lanelight.Engine;
using Lanelight.Engine.Formats;

namespace Lanelight.Studio.Skeletons;

/// <summary>The figures on bones: people for the town and the stage, and the town's things. See assets/skeletons/README.md.</summary>
public static class SkeletonSteps
{
    const string Members = "assets/pictures/members", ThingSheets = "assets/pictures/town/moving", Skeletons = "assets/skeletons";
    const string Shared = "sdchara/model", BuiltIn = "builtin/figures";

    /// <summary>Pixels for one unit of a drawing. People are drawn at twice the size in which the stage shows them.</summary>
    const float PeopleScale = 1, ThingScale = 3;

    /// <summary>In the order of the costumes' numbers.</summary>
    static readonly string[] Wears = ["casual", "stage", "lantern", "winter"];

    /// <summary>The singers, who are on the title before anything is downloaded.</summary>
    static readonly int[] OnTitle = [1, 6, 11, 16, 21];

    static readonly string[] PeopleTexts = [.. new[] { "bones", "faces", "town", "stage" }.Select(name => $"{Skeletons}/people/{name}.txt")];

    public static IEnumerable<IStep> All()
    {
        var sheets = new Sheets();
        yield return new SkeletonStep(Shared, "people", [], atlasSlots: 1);
        yield return new SkeletonStep(Shared, "motions", PeopleTexts);
        yield return new SkeletonStep(BuiltIn, "people", PeopleTexts);
        foreach (var folder in Directory.EnumerateDirectories(Members).Select(folder => $"{Members}/{Path.GetFileName(folder)}/small"))
            foreach (var step in Person(folder, sheets))
                yield return step;
        foreach (var sheet in Directory.Exists(ThingSheets) ? Directory.EnumerateFiles(ThingSheets, "*.svg") : [])
            foreach (var step in Thing(Path.GetFileNameWithoutExtension(sheet), sheets))
                yield return step;
    }

    static IEnumerable<IStep> Person(string folder, Sheets sheets)
    {
        var id = int.Parse(folder.AsSpan(Members.Length + 1, 3));
        SkeletonAtlasStep Atlas(string bundle, string asset, string wear, string carried) => new(bundle, asset, sheets, PeopleScale)
        {
            SkeletonText = PeopleTexts[0],
            JointsText = $"{folder}/joints.txt",
            SheetFiles = [$"{folder}/head.svg", $"{folder}/{wear}.svg", $"{folder}/{carried}.svg"],
        };

        if (!File.Exists($"{folder}/joints.txt"))
            yield break;
        yield return Atlas($"sdchara/{id:D5}", "atlas", Wears[0], "props");
        yield return BuildData($"sdchara/{id:D5}", $"sdchara/{id:D5}");
        // The town builds its first figure from 00000, and dresses copies of it.
        if (id == 1)
            yield return BuildData("sdchara/00000", "sdchara/00001");
        if (!File.Exists($"{folder}/instrument.svg"))
            yield break;
        foreach (var (index, wear) in Wears.Index().Where(wear => File.Exists($"{folder}/{wear.Item}.svg")))
            yield return Atlas($"characters/livesd/sd{id:D3}{index + 1:D3}", "sdchara.prefab", wear, "instrument");
        if (OnTitle.Contains(id))
            yield return Atlas(BuiltIn, $"singer{id}", "stage", "instrument");
    }

    static IEnumerable<IStep> Thing(string name, Sheets sheets)
    {
        var text = $"{Skeletons}/things/{name}.txt";
        yield return new SkeletonStep("sdchara/things", $"{name}_skeleton", [text], atlasSlots: 1);
        yield return new SkeletonAtlasStep("sdchara/things", $"{name}_atlas", sheets, ThingScale)
        {
            SkeletonText = text,
            SheetFiles = [$"{ThingSheets}/{name}.svg"],
        };
    }

    static BuildDataStep BuildData(string bundle, string atlasBundle) =>
        new(bundle, new VaskSkeletalBuildData(new(Shared, "people"), "default", [new(atlasBundle, "atlas")], [new(Shared, "motions")]));

    sealed record BuildDataStep(string Bundle, VaskSkeletalBuildData Data) : IStep
    {
        public string Asset => VaskSkeletalBuildData.AssetName;
        public AssetType Type => AssetType.Text;
        public IReadOnlyList<string> Inputs => [];
        public string Settings => Data.ToText();

        public byte[] Build() => Encoding.UTF8.GetBytes(Settings);
    }
}

/// <summary>The texts of a skeleton, checked and joined. With atlas slots it is a skeleton data asset, which may come without a text.</summary>
public sealed class SkeletonStep(string bundle, string asset, IReadOnlyList<string> texts, int? atlasSlots = null) : IStep
{
    public string Bundle => bundle;
    public string Asset => asset;
    public AssetType Type => AssetType.Text;
    public IReadOnlyList<string> Inputs => texts;
    public string Settings => atlasSlots is { } slots ? $"{slots}\n" : "";

    /// <exception cref="BadAssetException">A text holds a mistake.</exception>
    public static SkeletonFile Read(params IEnumerable<string> texts)
    {
        try
        {
            return SkeletonFile.Parse(texts.Select(file => (file, File.ReadAllText(file))));
        }
        catch (SkeletonException e)
        {
            throw new BadAssetException(e.File, e.Line, e.What);
        }
    }

    public byte[] Build()
    {
        Read(texts);
        return Encoding.UTF8.GetBytes(Settings + string.Join('\n', texts.Select(File.ReadAllText)));
    }
}
