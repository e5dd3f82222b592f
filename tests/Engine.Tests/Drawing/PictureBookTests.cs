using Lanelight.Engine.Formats;

namespace Lanelight.Engine.Tests;

public sealed class PictureBookTests : EngineTest
{
    readonly string path = Path.GetTempFileName();

    [Fact]
    public void What_is_missing_or_damaged_is_reported_once_and_shows_as_such()
    {
        var picture = new Picture(2, 1, new byte[8], Scale: 2);
        Bundle.Write(path,
        [
            new("Images/ground", AssetType.Picture, picture.ToBytes()),
            new("Atlas/good", AssetType.Atlas, new Atlas(1, [picture], [new AtlasSprite("star", 0, 0, 0, 1, 1)]).ToBytes()),
            new("Atlas/later", AssetType.Atlas, new byte[50]),
        ]);
        var book = new PictureBook(path);
        Assert.Equal(1, book.Picture("Images/ground").Width);
        Assert.NotSame(SpriteImage.Missing, book.Atlas("Atlas/good")["star"]);
        Assert.Empty(Errors);

        for (var i = 0; i < 2; i++)
        {
            Assert.Same(SpriteImage.Missing, book.Picture("Images/nothing"));
            Assert.Same(SpriteImage.Missing, book.Atlas("Atlas/later")["star"]);
            Assert.Same(SpriteImage.Missing, book.Atlas("Atlas/good")["moon"]);
        }
        Assert.Equal(3, Errors.Count);
        File.Delete(path);
    }

    [Fact]
    public void Without_its_file_everything_is_missing_and_one_line_says_so()
    {
        File.Delete(path);
        var book = new PictureBook(path);
        Assert.Same(SpriteImage.Missing, book.Picture("Images/ground"));
        Assert.Same(SpriteImage.Missing, book.Atlas("Atlas/good")["star"]);
        Assert.True(Assert.Single(book.Atlases).IsMissing);
        Assert.Contains(path, Assert.Single(Errors));
    }
}
