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
        ShownPictures.Check(tables, steps, pictures);

        steps.RemoveAll(step => step.Bundle == "musicjacket/07" || step.Asset == "MainStoryScreenImage003");
        var faults = Assert.Throws<BadAssetsException>(() => ShownPictures.Check(tables, steps, pictures)).Faults;

        Assert.Equal(2, faults.Count);
        Assert.Contains("songs.csv", faults[1]);
        Assert.EndsWith("assets/pictures/jackets/07.svg isn't drawn", faults[1]);
        Assert.EndsWith("assets/pictures/covers/main_003.svg isn't drawn", faults[0]);
    }
}
