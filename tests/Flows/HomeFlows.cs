/*
 * Plays flows around the home screen: moving an account to another device, login bonuses, the
 * request for a review, and another player's profile. LogIn brings a device to the home screen.
 * From there the tests change the game's data directly and let Home.Initialize react to it, or
 * open a screen themselves. Scripts then do what the player would do and check what shows.
 */
using Lanelight.Client;
using Lanelight.Engine;
using Lanelight.Frame;
using Lanelight.Home;
using Lanelight.Play;
using Lanelight.Protocol;

namespace Lanelight.Flows;

public sealed class HomeFlows : FlowTest
{
    /// <summary>
    /// Looked up at each use, because Start replaces the running game and its screens with it.
    /// </summary>
    static ScreenLayerHome Home => Scene.Find<ScreenLayerHome>()!;

    [Fact]
    public void An_account_moves_to_another_device_through_the_screens_alone()
    {
        LogIn("old");
        // "first-try" is refused for its hyphen. "forgotten1" is accepted and then replaced by
        // "Lantern42" in a second round, so the copied text has to hold the later password.
        Play("""
            allow Failure:
            tap NamePlate
            key Backspace
            key Backspace
            key Enter
            expect ConfirmCommonDialog "Nice to meet you"
            tap "OK"
            tap Header/Menu
            tap MenuListDialog/TakeOver
            tap Setting/Password
            type first-try
            tap Setting/OkButton
            expect ConfirmCommonDialog "The password can hold letters and digits only."
            tap ConfirmCommonDialog/ConfirmButton
            shot takeover-setting
            tap Setting/CancelButton
            tap MenuListDialog/TakeOver
            tap Setting/Password
            type forgotten1
            tap Setting/OkButton
            tap FinishButton
            tap MenuListDialog/TakeOver
            tap SelectableCommonDialog/OkButton
            gone Front/Cover
            tap Setting/Password
            type Lantern42
            tap Setting/OkButton
            tap CopyButton
            shot takeover-finished
            """);
        // The last word of each copied line is its value: the id in the first line and the
        // password in the second.
        var copied = Clipboard.Text.Split('\n').Select(line => line.Split(' ')[^1]).ToList();
        Assert.Equal("Lantern42", copied[1]);

        // This device has a folder of its own and knows nothing of the account, so the name on the
        // plate at the end can only have come with the id and password.
        Start("new");
        Play($"""
            wait 1.5
            tap MenuButton
            tap "Bring your account here"
            tap TakeoverInputDialog/Id
            type {copied[0]}
            tap TakeoverInputDialog/Password
            type {copied[1]}
            tap "Find my account"
            tap "Yes. Bring it here"
            tap "OK"
            wait 2
            tap Title/Touch
            tap "Not now"
            wait for ScreenLayerHome
            expect NamePlate "Mina"
            """);
    }

    [Fact]
    public void Bonuses_without_a_day_a_member_or_a_row_still_end()
    {
        LogIn("device");
        var master = MasterDataManager.Instance;
        master.GetMasterLoginBonus(1)!.loginBonusType = MasterLoginBonus.TYPE_EVENT;
        master.GetMasterLoginBonus(1)!.assetBundleName = master.GetMasterLoginBonus(2)!.assetBundleName;
        // The three entries are a day of 99, bonus 1 turned into an event with the bundle of bonus
        // 2, and the id 77. Two taps must be enough to end them all, so one of them shows nothing
        // to tap.
        Due((2, 99), (1, 3), (77, 1));
        Play("""
            expect EventLoginBonus/day10
            tap EventLoginBonus/OkButton
            gone EventLoginBonus/day10
            tap EventLoginBonus/OkButton
            gone EventLoginBonus
            """);

        master.GetMasterLoginBonus(1)!.loginBonusType = MasterLoginBonus.TYPE_NORMAL;
        // Empties the look map before bonus 1 is due again, now as a normal bonus and also with a
        // day of 99. The tap on Home/Band then shows that nothing covers the home screen any more.
        UserDataManager.Instance.UpdateCommonsLookMap(new());
        Due((1, 99));
        Play("tap LoginBonus/OkButton\ntap Home/Band");
    }

    [Fact]
    public void A_key_press_at_the_daily_present_counts_before_the_member_has_begun_to_talk()
    {
        LogIn("device");
        Due((1, 1));
        // The button isn't there yet when Enter is pressed. That the key counted shows in the
        // button being active 0.75 seconds later.
        Play("""
            wait for LoginBonus/Focus
            gone LoginBonus/OkButton
            key Enter
            wait 0.75
            """);
        Assert.True(Scene.Find("LoginBonus/Contents/OkButton")!.ActiveInScene);
    }

    [Fact]
    public void A_review_is_asked_for_once_from_rank_five_on()
    {
        LogIn("device");
        // The flag is set again in each round, so at rank 6 it can't be what holds the request
        // back; having asked at 5 is.
        foreach (var (rank, isAsked) in ((uint, bool)[])[(4, false), (5, true), (6, false)])
        {
            (UserDataManager.Instance.UserInfo!.rank, RhythmGameClearData.Instance.ReviewRequestDialogCheckFlag) = (rank, true);
            Home.Initialize();
            // While the request is open the live button is disabled, which tells whether the
            // player was asked.
            Assert.Equal(isAsked, !Home.btnLive.Enabled);
            if (isAsked)
                Play("expect ReviewRequestDialog\nshot review\ntap \"Gladly\"\nopened /webview/update/");
        }
    }

    [Fact]
    public void Another_players_profile_can_only_be_looked_at_and_a_missing_page_says_so()
    {
        LogIn("device");
        // The deck names five cards but the list holds four: 203 is missing, so Member4 must show
        // as empty. The name begins like a colour code and has to appear as it was written.
        ScreenLayerOthersProfile.Open(new()
        {
            name = "[FF0000]Jo",
            introduction = "See you on the pier",
            rankLevel = 31,
            degreeId = 9,
            userDeck = new() { leader = 164, member1 = 174, member2 = 184, member3 = 193, member4 = 203 },
            userSituationList = [.. ((uint[])[164, 174, 184, 193]).Select(id =>
                new UserSituation { situationId = id, level = 20, skillLevel = 1, illust = "normal", trainingStatus = "not_doing" })],
        });
        Play("""
            expect OthersProfile "[FF0000]Jo"
            expect Members/Member4/Empty
            gone ChangeTitle
            gone BandRanks
            gone Members/Leader/Loading
            wait 0.5
            shot profile-others
            tap Members/Leader
            tap "Got it"
            key Escape
            expect OthersProfile "See you on the pier"
            allow can't be shown
            """);

        // The script before ends by allowing the error that this page causes.
        Dialogs.Show<WebViewDialog>().Init(ClientConfig.WEB_ROOT_DOMAIN + "/gone.html");
        Play("expect WebViewDialog \"This page isn't there.*\"");
    }

    /// <summary>
    /// Waits longer than StartAtHome does, until Loading is gone and a second has passed, so that
    /// what a test sets up next meets a settled home screen.
    /// </summary>
    void LogIn(string device)
    {
        Start(device);
        Play("wait 1.5\ntap Title/Touch\ntap \"I agree\"\nwait for ScreenLayerHome\ngone Loading\nwait 1");
    }

    /// <summary>
    /// Makes these the player's login bonuses and lets the home screen start them. An id can occur
    /// once in a call, as ToDictionary throws on a second one.
    /// </summary>
    static void Due(params (uint Id, uint Day)[] bonuses)
    {
        UserDataManager.Instance.UpdateUserLoginBonus(new()
        {
            entries = new(bonuses.ToDictionary(bonus => bonus.Id,
                bonus => new UserLoginBonus { loginBonusId = bonus.Id, days = bonus.Day })),
        });
        Home.Initialize();
    }
}
