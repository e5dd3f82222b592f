/*
 * Checks the build from drawings to bundles: what is built again after a change, and which file
 * and line a mistake is blamed on. Each test writes a small asset folder with Write and runs Build
 * on it, whose result is the number of pictures built. The content folder lies inside the same
 * temporary folder and is deleted with it.
 */
using Lanelight.Engine.Formats;
using Lanelight.Studio.Pictures;

namespace Lanelight.Studio.Tests;

public sealed class BuilderTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("studio").FullName;

    string Content => Path.Combine(folder, "content");

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void OnlyWhatChangedIsBuiltAgain()
    {
        Write("bundles.txt", "cards/{set}/{state}.svg  cards/{set}  card_{state}  1\nsigns/*.svg  builtin/menu  Signs  1");
        Write("cards/rose/normal.svg", Square(8));
        Write("cards/rose/trained.svg", Square(9));
        Write("signs/plus.svg", Square(4));
        // Counts pictures, not bundles: two cards in one bundle and one sign make 3.
        Assert.Equal(3, Build());
        Assert.Equal(0, Build());

        Write("cards/rose/trained.svg", Square(10));
        Assert.Equal(1, Build());
        // The sizes tell the pictures apart: 8 is the untouched card, 10 the redrawn one. The
        // bundle is closed before the next build has to replace it.
        using (var bundle = new Bundle(Path.Combine(Content, "cards/rose.bundle")))
        {
            Assert.Equal(8, Picture.FromBytes(bundle.Read("card_normal")).Width);
            Assert.Equal(10, Picture.FromBytes(bundle.Read("card_trained")).Width);
        }

        File.Delete(Path.Combine(folder, "cards/rose/trained.svg"));
        // Taking a picture out draws nothing, hence 0, yet the bundle has to be written again
        // without it.
        Assert.Equal(0, Build());
        using (var bundle = new Bundle(Path.Combine(Content, "cards/rose.bundle")))
            Assert.Equal("card_normal", Assert.Single(bundle.Entries).Name);

        Write("bundles.txt", "signs/*.svg  builtin/menu  Signs  1");
        // Without its line in bundles.txt the bundle has no source any more, so the build must
        // remove it, though the drawing is still there.
        Assert.Equal(0, Build());
        Assert.False(File.Exists(Path.Combine(Content, "cards/rose.bundle")));
    }

    [Theory]
    [InlineData("signs/plus.svg", "<svg xmlns='http://www.w3.org/2000/svg'>\n<path>\n</svg>", 3)]
    [InlineData("signs/plus.svg", "<svg xmlns='http://www.w3.org/2000/svg' width='4' height='4'>\n<rect fill='url(#sky)'/></svg>", 2)]
    [InlineData("signs/plus.svg", "<svg xmlns='http://www.w3.org/2000/svg' width='4' height='4'>\n<image href=\"minus.svg\"/></svg>", 2)]
    [InlineData("signs/plus.svg", "<svg xmlns='http://www.w3.org/2000/svg' width='4' height='4'><image href=\"plus.svg\"/></svg>", 1)]
    [InlineData("more/plus.svg", "<svg xmlns='http://www.w3.org/2000/svg' width='4' height='4'/>", 1)]
    [InlineData("signs/stretch.txt", "plus 1 1 1 1\nplus 1 one 1 1", 2)]
    [InlineData("bundles.txt", "signs/*.svg  builtin/menu  Signs\n\nstars/*.svg  builtin/menu  Stars", 3)]
    public void MistakesAreReportedWithFileAndLine(string file, string text, int line)
    {
        Write("bundles.txt", "signs/*.svg  builtin/menu  Signs\nmore/*.svg  builtin/menu  Signs");
        Write("signs/plus.svg", Square(4));
        Write("more/minus.svg", Square(4));
        // Comes last, so that it can replace one of the good files above and leave exactly one
        // mistake.
        Write(file, text);

        var faults = Assert.Throws<BadAssetsException>(() => Build()).Faults;

        Assert.StartsWith($"{folder}/{file}({line}): error", Assert.Single(faults));
    }

    [Fact]
    public void ADamagedPhotoIsNamedAndNotTheDrawingThatShowsIt()
    {
        Write("bundles.txt", "signs/*.svg  builtin/menu  Signs");
        Write("signs/plus.svg", "<svg xmlns='http://www.w3.org/2000/svg' width='4' height='4'><image href=\"photo.jpg\"/></svg>");
        // An empty file is no picture. The pattern takes only drawings, so the photo is reached
        // just through the link in plus.svg.
        Write("signs/photo.jpg", "");

        var faults = Assert.Throws<BadAssetsException>(() => Build()).Faults;

        Assert.StartsWith($"{folder}/signs/photo.jpg(1): error", Assert.Single(faults));
    }

    /// <summary>
    /// Makes a new Builder each time, so no object carries over what was built before.
    /// </summary>
    int Build() => new Builder(Content).Build(PictureSteps.All(folder));

    void Write(string file, string text)
    {
        var path = Path.Combine(folder, file);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text);
    }

    static string Square(int size) =>
        $"<svg xmlns='http://www.w3.org/2000/svg' width='{size}' height='{size}'>"
        + $"<rect width='{size}' height='{size}' fill='#FF4080'/></svg>";
}
