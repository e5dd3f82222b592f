/*
 * Checks the packer that lays rectangles out on atlas pages, with random sizes for correctness and
 * one fixed set for tightness.
 */
using CsCheck;
using Lanelight.Studio.Pictures;

namespace Lanelight.Studio.Tests;

public class AtlasTests
{
    [Theory]
    [InlineData(false, 900)]
    [InlineData(true, 400)]
    public void PackedRectanglesNeverOverlapAndStayOnTheirPage(bool onSmallPages, int longest)
    {
        Gen.Select(Gen.Int[1, longest], Gen.Int[1, longest]).List[1, 60].Sample(sizes =>
        {
            var (pages, places) = onSmallPages ? Packer.PackOnSmallPages(sizes) : Packer.Pack(sizes);
            for (var i = 0; i < sizes.Count; i++)
            {
                var (place, size, page) = (places[i], sizes[i], pages[places[i].Page]);
                Assert.True(place.X + size.Item1 <= page.Width && place.Y + size.Item2 <= page.Height);
                // Two rectangles are apart if their pages differ or one ends at or before the
                // start of the other in x or y, so touching edges are allowed.
                for (var k = 0; k < i; k++)
                    Assert.True(places[k].Page != place.Page
                        || places[k].X >= place.X + size.Item1 || place.X >= places[k].X + sizes[k].Item1
                        || places[k].Y >= place.Y + size.Item2 || place.Y >= places[k].Y + sizes[k].Item2);
            }
        }, iter: 200);
    }

    [Fact]
    public void A_page_is_little_larger_than_what_it_holds()
    {
        (int Width, int Height)[] costume = [(460, 900), (100, 340), (90, 270), (80, 44)];
        var page = Assert.Single(Packer.Pack(costume).Pages);
        // The areas add up to 475,820, which allows 523,402 pixels. A page of 560 by 900 would do,
        // with the small ones stacked beside the large one; 1024 by 1024 wouldn't.
        Assert.InRange(page.Width * page.Height, 0, 1.1 * costume.Sum(size => size.Width * size.Height));
    }
}
