/*
 * Paints small SVG drawings that carry a light attribute and checks single pixels of the result.
 * Each test writes its drawing into a temporary folder, hands the path to Drawing and then looks
 * at the painted colours or at the fault that was thrown. xUnit makes a new instance for each
 * case, so cases don't share the folder, and Dispose removes it.
 */
using Lanelight.Studio.Pictures;

namespace Lanelight.Studio.Tests;

public sealed class LightTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("lanelight-light-").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Theory]
    [InlineData("left", 52, 147)]
    [InlineData("right", 147, 52)]
    public void A_lit_figure_is_bright_towards_the_lamp_and_leaves_what_lies_behind_and_before_it(string side, int near, int far)
    {
        using var drawing = new Drawing(Written($"""
            <svg xmlns="http://www.w3.org/2000/svg" width="200" height="200">
            <rect width="200" height="200" fill="#404040"/>
            <g transform="translate(50 0)"><g light="#FFE0A0 #1A1058 {side} 0"><rect y="50" width="100" height="100" fill="#808080"/></g></g>
            <rect x="90" y="90" width="20" height="20" fill="#00FF00"/>
            </svg>
            """));
        using var picture = drawing.Paint(1);

        // The figure spans 50 to 150 both ways, so x 52 and 147 lie just inside its edges. Rows
        // 120 and 130 keep clear of the green square, which ends at 110.
        var (bright, middle, dark) = (picture.GetPixel(near, 120), picture.GetPixel(100, 130), picture.GetPixel(far, 120));
        Assert.True(bright.Red > middle.Red + 40 && dark.Red < middle.Red - 20, $"{bright} {middle} {dark}");
        Assert.Equal(0xFF404040, (uint)picture.GetPixel(20, 100));
        Assert.Equal(0xFF00FF00, (uint)picture.GetPixel(100, 100));
    }

    [Fact]
    public void No_edge_shines_where_a_frame_or_a_clip_cuts_the_figure()
    {
        using var drawing = new Drawing(Written("""
            <svg xmlns="http://www.w3.org/2000/svg" width="200" height="200">
            <clipPath id="a"><rect x="50" width="150" height="200"/></clipPath>
            <g clip-path="url(#a)">
            <rect width="200" height="200" fill="#404040"/>
            <rect light="#FFE0A0 #1A1058 left 0" width="400" height="100" fill="#808080"/>
            </g>
            </svg>
            """));
        using var picture = drawing.Paint(1);

        // The lit rectangle begins at x 0 and the clip at 50, so x 52 lies beside a cut and not
        // beside an edge of the figure. It must look like x 120, which is far from both.
        Assert.Equal(picture.GetPixel(120, 2), picture.GetPixel(52, 2));
        Assert.Equal(0, picture.GetPixel(48, 2).Alpha);
    }

    [Fact]
    public void A_misspelt_light_names_its_file()
    {
        var file = Written("""<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9"><g light="#FFF #000 above 1"><path d="M0 0h9v9Z"/></g></svg>""");
        Assert.StartsWith(file, Assert.Throws<BadAssetException>(() => new Drawing(file)).Message, StringComparison.Ordinal);
    }

    string Written(string drawing)
    {
        var file = $"{folder}/drawing.svg";
        File.WriteAllText(file, drawing);
        return file;
    }
}
