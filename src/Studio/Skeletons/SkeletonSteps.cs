using System.Text;
using Lanelight.Engine;
using Lanelight.Engine.Formats;

namespace Lanelight.Studio.Skeletons;

/// <summary>The figures on bones: people for the town and the stage, and the town's things. See assets/skeletons/README.md.</summary>
public sealed class SkeletonSteps(string assets)
{
    const string Shared = "sdchara/model", BuiltIn = "builtin/figures";

    /// <summary>Pixels for one unit of a drawing. People are drawn at twice the size in which the stage shows them.</summary>
    const float PeopleScale = 1, ThingScale = 3;

    /// <summary>In the order of the costumes' numbers.</summary>
    static readonly string[] Wears = ["casual", "stage", "lantern", "winter"];

    /// <summary>The singers, who are on the title before anything is downloaded.</summary>
    static readonly int[] OnTitle = [1, 6, 11, 16, 21];

    static readonly string[] TextNames = ["bones", "faces", "town", "stage"];

    readonly string[] peopleTexts = [.. TextNames.Select(name => $"{assets}/skeletons/people/{name}.txt")];
    readonly Sheets sheets = new();

    public static IEnumerable<IStep> All(string assets = "assets") => new SkeletonSteps(assets).Steps();

    IEnumerable<IStep> Steps() =>
    [
        new SkeletonStep(Shared, "people", [], atlasSlots: 1),
        new SkeletonStep(Shared, "motions", peopleTexts),
        new SkeletonStep(BuiltIn, "people", peopleTexts),
        .. new DirectoryInfo($"{assets}/pictures/members").EnumerateDirectories().SelectMany(member => Person(member.Name)),
        .. Directory.EnumerateFiles($"{assets}/skeletons/things").SelectMany(text => Thing(Path.GetFileNameWithoutExtension(text))),
    ];

    /// <param name="member">A folder's name, such as "001_isolde".</param>
    IEnumerable<IStep> Person(string member)
    {
        var folder = $"{assets}/pictures/members/{member}/small";
        SkeletonAtlasStep Atlas(string bundle, string asset, string wear, string carried) => new(bundle, asset, sheets, PeopleScale)
        {
            SkeletonText = peopleTexts[0],
            JointsText = $"{folder}/joints.txt",
            SheetFiles = [$"{folder}/head.svg", $"{folder}/{wear}.svg", $"{folder}/{carried}.svg"],
        };

        if (!Directory.Exists(folder) || !int.TryParse(member.Split('_')[0], out var id))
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

    IEnumerable<IStep> Thing(string name)
    {
        var (text, sheet) = ($"{assets}/skeletons/things/{name}.txt", $"{assets}/pictures/town/things/{name}.svg");
        if (!File.Exists(sheet))
            throw new BadAssetException(text, 1, $"there is no drawing {sheet}");
        var levels = $"{assets}/pictures/town/things/levels/{name}.svg";
        string[] files = File.Exists(levels) ? [sheet, levels] : [sheet];
        var bundle = $"map/areaitem/{name.Replace("AreaItem", "")}";
        yield return new SkeletonStep(bundle, $"{name}_skeleton", [text], atlasSlots: 1);
        yield return new SkeletonAtlasStep(bundle, $"{name}_atlas", sheets, ThingScale) { SkeletonText = text, SheetFiles = files };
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

/// <summary>The texts of a skeleton, checked and joined. With atlas slots it is a skeleton data asset, and needs no text.</summary>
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
