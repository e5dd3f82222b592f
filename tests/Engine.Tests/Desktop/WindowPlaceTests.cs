using Lanelight.Engine.Desktop;

namespace Lanelight.Engine.Tests.Desktop;

public sealed class WindowPlaceTests
{
    [Theory]
    [InlineData("as it was", 300, 150, 900, 520, 300, 150, 900, 520)]
    [InlineData("pushed over the far corner", 1200, 700, 900, 520, 375, 175, 900, 520)]
    [InlineData("on a screen that is gone, its title bar above", -1900, 0, 900, 520, 5, 25, 900, 520)]
    [InlineData("larger than the room", 100, 100, 1334, 750, 5, 25, 1270, 670)]
    public void A_window_lies_wholly_in_its_room(
        string was, int x, int y, int width, int height, int newX, int newY, int newWidth, int newHeight)
    {
        var room = new WindowPlace(5, 25, 1270, 670);

        Assert.True(new WindowPlace(x, y, width, height).Within(room) == new WindowPlace(newX, newY, newWidth, newHeight), was);
    }
}
