/*
 * Tests the dialogs that tell of ranks, rewards and missing boosts by calling the utilities that
 * open them, with no live or story before them. Such a call opens the first dialog and leaves the
 * rest to follow as each is confirmed, so a test makes its calls first and then walks through the
 * dialogs with Play. Counters in the callbacks show when, and how often, the caller is told to go
 * on. Thing builds the reward entries shared by several tests.
 */
using Lanelight.Client;
using Lanelight.Engine;
using Lanelight.Events;
using Lanelight.Protocol;

namespace Lanelight.Flows;

/// <summary>Dialogs that lives and stories bring, called for as those do.</summary>
public sealed class RewardFlows : FlowTest
{
    public RewardFlows()
    {
        StartAtHome();
        Play("expect StaminaView/Amount \"10\"");
    }

    [Fact]
    public void A_jump_over_several_ranks_is_told_before_what_it_changes_and_ends_once()
    {
        List<string> achievements = [];
        // Takes the name out of a log entry by splitting at the word: "achievement rank5" yields
        // an empty piece, which is skipped, and "rank5". An entry without the word has one piece
        // and adds nothing.
        void Note(LogEntry entry) => achievements.AddRange(entry.ToString().Split("achievement ").Skip(1));
        var ends = 0;
        Log.Written += Note;
        UserGameDataUtility.NotifyRankup(2, 20, () => ends++);
        // Taken off right after the call, so the list holds just what was logged while
        // NotifyRankup ran, before any dialog was confirmed.
        Log.Written -= Note;
        // Going from 2 to 20 crosses five ranks that have an achievement, the last one being the
        // new rank itself. Rank 2, where the jump begins, isn't among them.
        Assert.Equal(["rank3", "rank5", "rank10", "rank15", "rank20"], achievements);

        Play("""
            expect PlayerRankUpDialog/AfterRank "20"
            expect PlayerRankUpDialog/Boosts "39 live boosts*"
            expect effect_PlayerBandRankUp_Dialog
            wait 0.3
            shot rank-up
            tap PlayerRankUpDialog/ConfirmButton
            expect "From rank 20 on you get 5 live boosts*"
            """);
        // The callback waits for the second dialog, about the change at rank 20, and not just for
        // the rank dialog.
        Assert.Equal(0, ends);
        Play("tap ConfirmCommonDialog/ConfirmButton");
        Assert.Equal(1, ends);
    }

    [Fact]
    public void Rewards_of_a_story_and_of_an_event_come_one_after_the_other()
    {
        // Of these four entries two stand in the grid of the first dialog, as the count below
        // checks. The song gets a dialog of its own after it.
        UserGameDataUtility.NotifyCompleteRewards(
            new() { entries = [Thing("music", 1), Thing("star", 0, 50), Thing("stamp", 15), Thing("item", 11, 3)] });
        var happening = MasterDataManager.Instance.GetMasterEvent(1)!;
        // The entry with this tier's id is shown with the tier's points. The other two carry no
        // reward id, which is why the last dialog speaks of 0 points.
        var tier = happening.pointRewards![3];
        EventUtility.NotifyEventPointRewards(new()
        {
            entries =
            [
                new() { resourceType = "coin", quantity = 3000, eventPointRewardId = tier.id },
                new() { resourceType = "event_item", resourceId = 1, quantity = 50 },
                new() { resourceType = "degree", resourceId = 5, quantity = 1 },
            ],
        }, happening.eventId);

        // Still the first dialog, although the event's rewards were also asked for: those wait
        // their turn.
        Assert.Equal(2, Scene.Find<GetRewardItemDialog>()!.Grid.Object.Children.Count);
        Play($"""
            shot reward-items
            tap GetRewardItemDialog/ConfirmButton
            wait 1
            shot reward-song
            tap GetRewardMusicDialog/ConfirmButton
            expect "Coins ×3,000"
            expect "You've earned {tier.point:#,##0} event points!"
            shot reward-event
            tap GetTotalEventPointRewardDialog/ConfirmButton
            expect "Lantern Badge ×50"
            expect GetTotalEventPointRewardDialog/Thumbnail/Common:1
            shot reward-badge
            tap GetTotalEventPointRewardDialog/ConfirmButton
            expect "You've earned 0 event points!"
            shot reward-title
            """);
    }

    [Fact]
    public void Each_area_item_among_the_rewards_has_a_dialog_after_the_one_that_lists_the_rest()
    {
        var items = MasterDataManager.Instance.GetMasterAreaItemMap()!.entries!.Values;
        // Chosen by their number of characters and not by id, to cover both the layout for a pair
        // and that for a band of five.
        var (pair, band) = (items.First(item => item.characterIds!.Length == 2), items.First(item => item.characterIds!.Length == 5));
        UserGameDataUtility.NotifyCompleteRewards(new()
        {
            entries =
            [
                Thing("area_item", pair.areaItemId), Thing("area_item", band.areaItemId),
                .. Enumerable.Range(1, 9).Select(i => Thing("coin", 0, (uint)i * 111_111)),
            ],
        });

        // Nine coin entries, from 111,111 to 999,999, fill the list that comes first. The area
        // items follow in the order in which they were passed, and the last is closed with Escape
        // to show that the key works there too.
        Play($"""
            wait 0.5
            shot reward-many
            tap GetRewardItemDialog/ConfirmButton
            expect GetRewardAreaItemDialog "{pair.areaItemName}"
            expect GetRewardAreaItemDialog "{Names(pair)}"
            wait 0.5
            shot reward-area-item
            tap GetRewardAreaItemDialog/ConfirmButton
            expect "{Names(band)}"
            wait 0.5
            shot reward-area-item-band
            key Escape
            gone GetRewardAreaItemDialog
            """);

        // Builds the text a dialog should show, in the order of the item's own ids: two characters
        // give "A × B".
        static string Names(MasterAreaItem item) =>
            string.Join(" × ", item.characterIds!.Select(id => MasterDataManager.Instance.GetMasterCharacterInfo(id)!.firstName));
    }

    [Fact]
    public void A_live_with_too_few_boosts_begins_only_when_the_player_agrees()
    {
        var lives = 0;
        // The player starts with 10 boosts, so 2 are left, one fewer than the 3 a live is set to
        // use.
        Server.Order("take live_boost 0 8");
        PersistentDataUtility.SaveInAppCacheData(new() { liveBoostUseCount = 3 });
        LiveBoostLackDialog.CheckBeforeLive(() => lives++);
        Play("""
            expect LiveBoostLackDialog/Setting "3"
            expect LiveBoostLackDialog/Held "2"
            shot boosts-short
            tap LiveBoostLackDialog/Change
            tap Use2
            tap LiveBoostExpendDialog/ConfirmButton
            gone LiveBoostExpendDialog
            """);
        // Lowering the setting to 2 doesn't start the live by itself; the player has to ask again.
        Assert.Equal(0, lives);

        // Now 2 are held and 2 are needed, so the callback runs with no dialog between.
        LiveBoostLackDialog.CheckBeforeLive(() => lives++);
        Play("wait 1");
        Assert.Equal(1, lives);

        // One boost is left against a setting of 2. The dialog comes back, and this time agreeing
        // to it starts the live.
        Server.Order("take live_boost 0 1");
        LiveBoostLackDialog.CheckBeforeLive(() => lives++);
        Play("tap LiveBoostLackDialog/OkButton");
        Assert.Equal(2, lives);
    }

    static PlayerResource Thing(string type, uint id, uint quantity = 1) =>
        new() { resourceType = type, resourceId = id, quantity = quantity };
}
