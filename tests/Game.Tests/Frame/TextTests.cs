/*
 * Covers the text, time and colour helpers: which characters a name may hold, numbers padded with
 * coloured zeros, time left, the server's clock and colour fades. Most tests compare one call with
 * a fixed result; the clock and the fader also need frames to pass.
 */
using System.Text;
using Lanelight.Engine;
using Lanelight.Frame;

namespace Lanelight.Game.Tests.Frame;

public sealed class TextTests : FrameTest
{
    /// <summary>
    /// An empty text counts as unusable too.
    /// </summary>
    [Theory]
    [InlineData("", true)]
    [InlineData("Abc 12!", false)]
    [InlineData("café", true)]
    [InlineData("×", false)]
    [InlineData("夜空♪", false)]
    [InlineData("🎸", true)]
    public void Names_hold_only_letters_that_the_game_can_show(string text, bool isRefused) =>
        Assert.Equal(isRefused, StringUtility.ContainUnusableCharacter(text));

    /// <summary>
    /// "12" in four places gets two grey zeros. 12345 is wider than its three places: it is not
    /// cut, the grey part stays empty, and the builder's old text is replaced.
    /// </summary>
    [Fact]
    public void Numbers_are_filled_with_grey_zeros()
    {
        var label = new Label();
        StringUtility.SetLabelNumberZeroFill(label, "12", 4, ColorUtility.StringColorType.Red);
        Assert.Equal("[AAAAAA]00[-][FE2349]12[-]", label.Text);
        var built = StringUtility.ZeroFilledNumberString(
            new StringBuilder("old"), 12345, 3, ColorUtility.StringColorType.Gray, ColorUtility.StringColorType.Pink);
        Assert.Equal("[AAAAAA][-][FF3B72]12345[-]", built.ToString());
    }

    /// <summary>
    /// Days begin only 61 seconds past 24 hours; one millisecond less still reads "24 h".
    /// </summary>
    [Theory]
    [InlineData(86_461_000UL, "1 d")]
    [InlineData(86_460_999UL, "24 h")]
    [InlineData(3_660_999UL, "61 min")]
    [InlineData(60_999UL, "0 min")]
    public void What_is_left_shows_in_its_largest_unit(ulong milliseconds, string text) =>
        Assert.Equal(text, TimeUtility.ConvertLeftTimeMaxUnit(milliseconds));

    [Fact]
    public void The_servers_time_goes_on_by_itself()
    {
        TimeUtility.UpdateServerDate(1_000_000);
        Seconds(2);
        Assert.Equal(1_002_000UL, TimeUtility.GetNowTime());
        // Both ends belong to the period, so one that starts and ends at this very millisecond is
        // open.
        Assert.True(TimeUtility.IsThePeriod(1_002_000, 1_002_000));
        Assert.False(TimeUtility.IsThePeriod(0, 1_001_999));
    }

    [Fact]
    public void Fades_take_turns_and_tell_their_end_once()
    {
        Open();
        var ends = 0;
        var box = Templates.Fill("Box", Color.White, 10, 10);
        var fader = box.Object.Put(new ColorFader());
        box.Object.SetParent(Screens.GetLayerObject(DisplayLayerType.Layer_UI));
        fader.PlayColorTable([Palette.Pink, Palette.Sky, Palette.Mint], 0, 0.1f, ColorFader.Style.PingPong, () => ends++);
        Seconds(3);
        // A ping-pong goes on until another fade replaces it, so its callback is never called and
        // ends stays 0.
        Assert.Equal((0, true), (ends, fader.IsPlayFading));
        fader.PlayColorTable([Palette.Pink], 0, 0, ColorFader.Style.PingPong);
        Step(5);

        // A fade to a clear colour switches the object off at its end, and a later fade to a
        // visible one switches it on again.
        fader.Play(Color.Clear, 0, 0.2f, () => ends++);
        Seconds(0.5);
        Assert.Equal((1, false, ColorFader.State.None), (ends, box.Object.Active, fader.CurrentState));
        fader.Play(Color.White, 0, 0);
        Step(3);
        Assert.True(box.Object.Active);
    }
}
