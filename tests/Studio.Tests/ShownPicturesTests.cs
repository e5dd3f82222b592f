/*
 * Runs ShownPictures.Check on the real tables and steps and reads the faults that it gathers into
 * one BadAssetsException. One test takes steps away so that pictures go missing; the other hands
 * over a folder of its own with a faulty colours.txt. Both rest on the repository's assets, the
 * first on jacket 07 and main cover 003 in particular.
 */
using Lanelight.Studio.Pictures;
using Lanelight.Studio.Skeletons;
using Lanelight.Studio.World;

namespace Lanelight.Studio.Tests;

public class ShownPicturesTests
{
    /// <summary>A new card, song or stamp in the tables shows nothing until somebody draws it.</summary>
    [Fact]
    public void AnEntryWithoutAPictureIsNamedWithTheMissingDrawing()
    {
        var assets = Path.Combine(Repository.Root, "assets");
        var (tables, pictures) = (new Tables($"{assets}/world"), $"{assets}/pictures");
        List<IStep> steps = [.. PictureSteps.All(pictures), .. SkeletonSteps.All(assets)];
        // Has to pass with the full list, or the faults below couldn't be put down to the removed
        // steps.
        ShownPictures.Check(tables, steps, pictures);

        steps.RemoveAll(step => step.Bundle == "musicjacket/07" || step.Asset == "MainStoryScreenImage003");
        var faults = Assert.Throws<BadAssetsException>(() => ShownPictures.Check(tables, steps, pictures)).Faults;

        // Two faults show that the check goes on after the first one and names nothing else.
        Assert.Equal(2, faults.Count);
        Assert.Contains("songs.csv", faults[1]);
        Assert.EndsWith("assets/pictures/jackets/07.svg isn't drawn", faults[1]);
        Assert.EndsWith("assets/pictures/covers/main_003.svg isn't drawn", faults[0]);
    }

    /// <summary>The game would only stumble over them in the song list.</summary>
    [Theory]
    [InlineData("07  FFE08A  FF8A3C", "(1): error STUDIO: expected a jacket and three colours")]
    [InlineData("07  red  FF8A3C  0B6C7E", "(1): error STUDIO: expected a jacket and three colours")]
    [InlineData("07  FFE08A  FF8A3C  0B6C7E\n07  FFE08A  FF8A3C  0B6C7E", "(2): error STUDIO: the jacket 07 has colours already")]
    public void AJacketHasThreeColoursOnce(string colours, string fault)
    {
        var assets = Path.Combine(Repository.Root, "assets");
        var pictures = Directory.CreateTempSubdirectory().FullName;
        Directory.CreateDirectory($"{pictures}/jackets");
        File.WriteAllText($"{pictures}/jackets/colours.txt", colours);
        List<IStep> steps = [.. PictureSteps.All($"{assets}/pictures"), .. SkeletonSteps.All(assets)];

        var faults = Assert.Throws<BadAssetsException>(() => ShownPictures.Check(new Tables($"{assets}/world"), steps, pictures)).Faults;

        // Other faults may stand beside the expected one, so their number isn't tested.
        Assert.Contains(faults, text => text.Contains(fault));
        Directory.Delete(pictures, recursive: true);
    }
}
