/*
 * Checks how a UISpriteNumber spreads a number over a row of digit sprites, both at once and while
 * it is animated. Make builds the display with a given count of places and hangs it into the UI
 * layer, and Shown reads the active sprites back as text. In that text "p" stands for a comma,
 * which is narrower than the other signs.
 */
using Lanelight.Engine;
using Lanelight.Engine.Formats;
using Lanelight.Frame;

namespace Lanelight.Game.Tests.Frame;

public sealed class SpriteNumberTests : FrameTest
{
    /// <summary>Digits and signs of 10 units, commas of 4.</summary>
    static readonly SpriteAtlas Digits = new("Digits", new Atlas(1, [new Picture(10, 10, new byte[400])],
        [.. "0,1,2,3,4,5,6,7,8,9,p,plus,minus".Split(',').Select(name => new AtlasSprite("n" + name, 0, 0, 0, name == "p" ? 4 : 10, 10))]));

    UISpriteNumber number = null!;

    /// <summary>
    /// Commas take up places as well: 1234 in seven filled places gives two zeros, four digits and
    /// one comma. With too few places the leading digits are lost, as in "234", and with no place
    /// to spare the sign is left out. Zero has no sign.
    /// </summary>
    [Theory]
    [InlineData(7, true, true, 1234, "001p234")]
    [InlineData(3, true, false, 1234, "234")]
    [InlineData(9, false, true, 1234567, "1p234p567")]
    [InlineData(4, false, false, 25, "plus25")]
    [InlineData(4, false, false, -25, "minus25")]
    [InlineData(4, false, false, 0, "0")]
    public void It_reads_as_the_number(int places, bool isFilled, bool hasCommas, int value, string shown)
    {
        Make(places, isFilled, hasCommas, UISpriteNumber.NUMBER_ALINE.LEFT);
        number.SetNumber(value);
        Assert.Equal(shown, Shown);
        Assert.Equal(0, number.Object.Children.Where(place => place.Active).Min(place => place.X));
        Assert.Empty(Errors);
    }

    [Fact]
    public void It_counts_and_hops_to_its_end()
    {
        Make(5, false, false, UISpriteNumber.NUMBER_ALINE.RIGHT);
        number.SetNumber(100, UISpriteNumber.TARGET_MODE.LERP, 0.5f);
        Seconds(0.2);
        Assert.InRange(number.Number, 1, 99);
        Seconds(0.5);
        Assert.Equal("plus100", Shown);

        number.SetNumber(321, UISpriteNumber.TARGET_MODE.ANIM_FLOW);
        // Four steps in, the lowest digit is already hopping while the next one is still hidden.
        Step(4);
        Assert.True(number.Object.Children[0].Y > 0);
        Assert.False(number.Object.Children[1].Get<Sprite>()!.Enabled);
        Seconds(1);
        Assert.Equal("plus321", Shown);
        Assert.All(number.Object.Children, place => Assert.True(place.Y == 0 && place.Get<Sprite>()!.Enabled));
    }

    /// <summary>
    /// The children run from the lowest place upwards, so they are reversed for reading. The cut
    /// takes off the "n" that NumberNameBase puts before each image name.
    /// </summary>
    string Shown => string.Concat(number.Object.Children.Where(place => place.Active).Reverse()
        .Select(place => place.Get<Sprite>()!.ImageName[1..]));

    void Make(int places, bool isFilled, bool hasCommas, UISpriteNumber.NUMBER_ALINE align)
    {
        Open();
        var display = new SceneObject("Number");
        for (var i = 0; i < places; i++)
            display.AddChild(new SceneObject($"{i}", new Sprite()));
        number = display.Put(new UISpriteNumber
        {
            NumberNameBase = "n",
            Atlas = Digits,
            Align = align,
            IsPaddingZero = isFilled,
            UseComma = hasCommas,
            UsePlusMinus = true,
        });
        display.SetParent(Screens.GetLayerObject(DisplayLayerType.Layer_UI));
    }
}
