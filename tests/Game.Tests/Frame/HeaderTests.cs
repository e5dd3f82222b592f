/*
 * Checks the menus' header against a player whose rank and money are set by hand. The constructor
 * puts the tables and the player into the scene, opens the frame with the header's layer and keeps
 * its component, so a test starts from a header at rank 10 and 50%. The tests call the header or
 * ScreenManager, let steps pass, and compare labels, images and the log in Errors. Time moves just
 * by steps, so the waits between calls are part of what is checked.
 */
using Lanelight.Client;
using Lanelight.Engine;
using Lanelight.Frame;
using Lanelight.Protocol;

namespace Lanelight.Game.Tests.Frame;

public sealed class HeaderTests : FrameTest
{
    readonly ScreenLayerHeader header;

    public HeaderTests()
    {
        // Thirteen ranks of 100 exp each make exp read directly as a percentage, and make 13 the
        // last rank, where the gauge says MAX.
        Store(new SuiteMasterGetResponse
        {
            masterPlayerExpTableMap = new()
            {
                entries = new(Enumerable.Range(1, 13).ToDictionary(rank => (uint)rank, _ => new MasterPlayerExpTable { exp = 100 })),
            },
        });
        var player = new UserDataManager();
        player.UpdateUserInfoData(new()
        {
            userGamedata = new() { rank = 10, exp = 50, coin = 99_999_999_999, paidStar = 1, freeStar = 2 },
        });
        Scene.Add(new SceneObject("UserDataManager", player));
        Open(ScreenLayerHeader.Record);
        Screens.AddScreen(MenuScreenType.Header);
        // The added screen gets a few steps to come up before its component is fetched; the tests
        // use the field without a null check.
        Step(5);
        header = Screens.GetLayerComponent<ScreenLayerHeader>(MenuScreenType.Header)!;
    }

    /// <summary>How often a new rank was told; a notice whose dialog can't be made is logged instead.</summary>
    int RankNotices =>
        Find("UI Root").GetAllBelow<IRankNotice>(withInactive: true).Count() + Errors.Count(error => error.Contains("new rank"));

    [Fact]
    public void It_shows_what_the_player_has()
    {
        // The star label shows paid and free stars as one sum, 1 + 2 = 3, and the exp label shows
        // 50 of 100 as 50%.
        Assert.Equal(("10", "50%", "99,999,999,999", "3"),
            (header.RankLabel.Text, header.ExpLabel.Text, header.CoinLabel.Label.Text, header.StarLabel.Label.Text));
        Assert.Empty(Errors);
    }

    [Fact]
    public void New_ranks_run_through_the_gauge_and_are_told_once()
    {
        UserDataManager.Instance.UpdateGamedata(new() { rank = 12, exp = 30 });
        header.SetAnimTargetRankExp(12, 30, []);
        header.PlayRankExpAnimation();
        Step(12);
        // The gauge passes through rank 11 on its way from 10 to 12; a jump straight to the target
        // would fail here.
        Assert.Equal("11", header.RankLabel.Text);
        // The gain of the next talk comes while this one still counts.
        Step(12);
        // The same target is set again in mid-run and played after the first run has had time to
        // end, so a header that counted from rank 10 twice would give a second notice.
        header.SetAnimTargetRankExp(12, 30, []);
        Seconds(0.5);
        header.PlayRankExpAnimation();
        Seconds(0.6);
        Assert.Equal(("12", "30%"), (header.RankLabel.Text, header.ExpLabel.Text));
        Assert.Equal(1, RankNotices);

        // Rank 13 has no rank after it in the table, so the label must read MAX although exp is 0.
        UserDataManager.Instance.UpdateGamedata(new() { rank = 13, exp = 0 });
        header.SetAnimTargetRankExp(13, 0, []);
        header.PlayRankExpAnimation();
        Seconds(0.6);
        Assert.Equal(("13", "MAX"), (header.RankLabel.Text, header.ExpLabel.Text));
    }

    [Fact]
    public void It_slides_away_and_the_back_key_presses_what_a_screen_asked_for()
    {
        var presses = 0;
        Screens.SetHeaderBackButtonEvent(() => presses++);
        // Two presses in quick succession count as one. The callback stays registered all the
        // same, since the press after the header's return brings the count to 2.
        Back();
        Back();
        Assert.Equal(1, presses);
        Seconds(0.3);

        Screens.HideHeader(isAnimate: true);
        Seconds(0.3);
        Back();
        Assert.Equal(1, presses);
        Screens.ShowHeader(isAnimate: true);
        Seconds(0.3);
        Back();
        Assert.Equal(2, presses);
    }

    /// <summary>
    /// With 0 the name is shown before the gauge starts and once more after, with 10 while the
    /// gauge is running. Both must end at 80% with NotifyUnlockContents back at null.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(10)]
    public void The_gauge_runs_to_its_end_behind_a_screens_name(int stepsBeforeName)
    {
        header.SetAnimTargetRankExp(10, 80, []);
        if (stepsBeforeName == 0)
            header.ShowScreenName();
        header.PlayRankExpAnimation();
        Step(stepsBeforeName);
        header.ShowScreenName();
        Seconds(0.6);
        Assert.Equal(("80%", null), (header.ExpLabel.Text, header.NotifyUnlockContents));
        Assert.Empty(Errors);
    }

    [Fact]
    public void A_back_button_that_was_switched_off_while_hidden_looks_so()
    {
        // The button is hidden first, so the disabled state has to be kept and drawn when it is
        // shown again.
        header.HideBackButton();
        header.DisableButtons();
        header.ShowBackButton();
        Assert.Equal(Look.Back.In(ButtonState.Disabled), header.HeaderBackButton.Get<Sprite>()!.Image);

        header.EnableButtons();
        Assert.Equal(Look.Back.In(ButtonState.Normal), header.HeaderBackButton.Get<Sprite>()!.Image);
    }

    [Fact]
    public void The_rank_stands_beside_the_back_button_and_goes_with_the_main_info()
    {
        header.HideScreenName();
        header.ShowBackButton();
        var (back, medal) = (header.HeaderBackButton.Get<Widget>()!, Find("RankInfo/Medal").Get<Widget>()!);
        Assert.True(medal.WorldCorners.BottomLeft.X > back.Object.WorldPosition.X);

        // Hiding the screen's name must not bring back a main info that was hidden on its own
        // account.
        header.HideMainInfo();
        header.HideScreenName();
        Assert.False(medal.IsLive);
        header.ShowMainInfo();
        Assert.True(medal.IsLive);
    }

    [Fact]
    public void A_name_shows_with_its_brackets()
    {
        header.PlayerName.Text = "Al";
        var plain = header.PlayerName.PrintedSize.X;
        // Were the brackets taken as a colour code, both texts would print equally wide; as plain
        // text, ten characters stand against two.
        header.PlayerName.Text = "[FFFFFF]Al";
        Assert.True(header.PlayerName.PrintedSize.X > plain * 2);
    }
}
