/*
 * Builds a small skeleton atlas from bones, joints and a sheet, and checks the result and the
 * faults. The constructor writes a valid set of files into a temporary folder; a test then
 * overwrites or deletes one of them, so a fault can be traced to that file. Step ties the paths
 * together for the build.
 */
using System.Numerics;
using Lanelight.Engine;
using Lanelight.Studio.Skeletons;

namespace Lanelight.Studio.Tests;

public sealed class SkeletonTests : IDisposable
{
    const string Svg = "<svg xmlns='http://www.w3.org/2000/svg' width='20' height='20' viewBox='-10 -20 20 20'>\n";
    const string Hat = "<g id='hat' display='none'><rect y='-9' width='4' height='4'/></g>";

    readonly string folder = Directory.CreateTempSubdirectory("skeleton").FullName;

    public SkeletonTests()
    {
        Write("bones.txt", "bone head - 0 10\nslot hat head\nskin drums");
        Write("joints.txt", "skin drums\nhead 1 12.5");
        Write("sheet.svg", $"{Svg}{Hat}</svg>");
    }

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void AnAtlasKeepsJointsAndSkinAndTakesHiddenParts()
    {
        var atlas = SkeletonAtlas.FromBytes(Build());

        Assert.Equal(("drums", new Vector2(1, 12.5f)), (atlas.Skin, atlas.Joints["head"]));
    }

    [Theory]
    [InlineData("bones.txt", "bone head - 0 10\n\nslot hat neck", 3)]
    [InlineData("joints.txt", "skin drums\nneck 0 0", 2)]
    [InlineData("joints.txt", "skin harp", 1)]
    [InlineData("sheet.svg", $"{Svg}{Hat}\n<g id='cap'><circle r='4'/></g></svg>", 3)]
    [InlineData("sheet.svg", $"{Svg}<g id='hat'><circle cx='90' r='4'/></g></svg>", 2)]
    [InlineData("sheet.svg", $"{Svg}<circle r='4'/></svg>", 2)]
    public void AMistakeStopsTheBuildWithFileAndLine(string file, string text, int line)
    {
        Write(file, text);

        Assert.StartsWith($"{In(file)}({line}):", Assert.Throws<BadAssetException>(Build).Message);
    }

    [Fact]
    public void AMissingSheetStopsTheBuildWithItsName()
    {
        File.Delete(In("sheet.svg"));

        // Builder gathers its faults in a BadAssetsException, whereas the step alone throws a
        // single BadAssetException.
        var faults = Assert.Throws<BadAssetsException>(() => new Builder(In("content")).Build([Step])).Faults;

        Assert.StartsWith($"{In("sheet.svg")}(1):", Assert.Single(faults));
    }

    byte[] Build() => Step.Build();

    /// <summary>
    /// Each access makes a new step with new Sheets, so nothing held by an earlier one gets into a
    /// build.
    /// </summary>
    SkeletonAtlasStep Step => new("figure", "atlas", new Sheets(), 1)
    {
        SkeletonText = In("bones.txt"),
        JointsText = In("joints.txt"),
        SheetFiles = [In("sheet.svg")],
    };

    string In(string file) => Path.Combine(folder, file);

    void Write(string file, string text) => File.WriteAllText(In(file), text);
}
