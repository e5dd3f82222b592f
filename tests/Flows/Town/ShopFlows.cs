/*
 * Checks the town's shops and the overlay that shows rewards, with offers and gains set up by
 * hand. The constructor brings a regular player to area 3, where the tests begin. Some change
 * master data or call a screen directly and then go on with a script, while others move the camera
 * and compare what can be seen or tapped from there.
 */
using System.Numerics;
using Lanelight.Client;
using Lanelight.Engine;
using Lanelight.Frame;
using Lanelight.Home;
using Lanelight.Map;
using static Lanelight.Protocol.GameDefine;

namespace Lanelight.Flows;

/// <summary>Offers and rewards of the town that the demo world doesn't have.</summary>
public sealed class ShopFlows : BuiltInServerTest
{
    public ShopFlows()
    {
        Start("--player", "regular");
        Play("area 3");
    }

    [Fact]
    public void An_unpublished_song_has_no_cell_and_one_that_is_too_dear_cannot_be_confirmed()
    {
        // Both changes come before the shop is opened, so that its cells are built from them. The
        // price is one more than the player owns, the smallest amount that is too dear whatever
        // the player has.
        var master = MasterDataManager.Instance;
        master.LoadMasterData()!.masterMusicList!.entries!.Single(song => song.musicId == 3).publishedAt = ulong.MaxValue;
        master.GetMasterMusicShop(9)!.costs!.entries![0].quantity = UserDataManager.Instance.GetItemQuantity(21) + 1;
        Play("""
            shop 3
            tap TutorialSlideWindow/Next
            tap TutorialSlideWindow/Close
            tap cell3/Buy
            shot song-too-dear
            gone cell1
            """);

        Assert.False(Scene.Find<MusicShopConfirmDialog>()!.OkButton.Enabled);
    }

    [Fact]
    public void A_shop_opens_by_its_pin_wherever_the_player_looks_and_by_a_tap_on_itself_unless_a_member_stands_before_it()
    {
        // Reading closes the slides that come when Shop3 and Shop2 are opened for the first time.
        // Later visits have none, so it is left out there.
        const string Reading = "tap TutorialSlideWindow/Next\ntap TutorialSlideWindow/Close", Leaving = "key Escape\ngone Offers";
        Play("sets 8");
        LookAt(0, 0);
        Play($"tap Shop3/shop\nexpect Offers/cell0\n{Reading}\n{Leaving}");
        LookAt(3000, 2000);
        Play($"shot pins-from-afar\ntap Shop3/shop\nexpect Offers/cell0\n{Leaving}");
        LookAt(0, 2000);
        Play($"tap Shop2/shop\nexpect Offers/cell0\n{Reading}\n{Leaving}");
        foreach (var shop in MapController.Instance!.Object.GetAllBelow<MapObjectIconShop>())
        {
            // The camera's Y runs opposite to that of objects in the town, hence the minus.
            LookAt(shop.Object.X, -shop.Object.Y);
            Play($"tap {shop.Object.Name}/Stall\nexpect Offers/cell0\n{Leaving}");
        }

        // Here a member stands before the stall, so the same tap leads to a talk and not to the
        // offers.
        Play("sets 49\ntap Shop1/Stall\nexpect ScreenLayerEvent");
    }

    [Theory]
    [InlineData("1334x750")]
    [InlineData("4:3")]
    public void On_arrival_the_talk_is_in_sight_and_homes_buttons_cover_no_shop(string window)
    {
        Play($"resize {window}");
        foreach (var talk in (int[])[8, 38, 49])
        {
            Play($"sets {talk}");
            var town = MapController.Instance!;
            var (position, zoom) = (town.MapCamera.ScrollPosition * new Vector2(1, -1), town.MapCamera.Pinch);
            Box[] things =
            [
                .. town.SpawnCharacters.Values.Where(member => member.HaveScenarioId != "").Select(member => member.Outline),
                .. town.CurrentAreaDataController!.Shops.Select(shop => shop.Outline),
            ];
            Assert.All(things, thing =>
            {
                // Turns a place in the town into one in the view: with the camera at 100 and a
                // zoom of 2, a thing at 300 is 100 from the middle. Sizes shrink by the same zoom.
                var (place, size) = ((thing.Center - position) / zoom, new Vector2(thing.Width, thing.Height) / zoom);
                // ClearPlace moves a place away from Home's buttons, so a result that is the same
                // within 1 means that nothing covers the thing.
                Assert.Equal(0, Vector2.Distance(place, ScreenLayerHome.ClearPlace(place, size)), 1f);
            });
        }
    }

    [Fact]
    public void Chips_of_any_kind_land_and_the_overlay_leaves()
    {
        var screens = ScreenManager.Instance;
        // Adding and setting up happen within one game step, so the overlay isn't stepped while it
        // is still empty.
        Game.StepWith(() =>
        {
            screens.AddScreen(MenuScreenType.AreaReward);
            screens.GetLayerComponent<ScreenLayerAreaReward>(MenuScreenType.AreaReward)!.Setup(default,
            [
                new(ResourceType.coin, 0, 12500), new(ResourceType.item, 11, 3),
                new(ResourceType.band_exp, 9, 15), new(ResourceType.star, 0, 1),
            ]);
        });
        Play("wait 0.85\nshot chips-of-any-kind now");

        Game.WaitUntil(() => screens.IsActiveScreen(MenuScreenType.AreaReward) ? "The overlay stays" : null);
    }

    [Fact]
    public void A_talk_that_follows_at_once_takes_no_new_rank_away()
    {
        var screens = ScreenManager.Instance;
        Game.StepWith(() =>
        {
            screens.AddScreen(MenuScreenType.AreaReward);
            var gains = screens.GetLayerComponent<ScreenLayerAreaReward>(MenuScreenType.AreaReward)!;
            gains.Setup(default, [new(ResourceType.band_exp, 1, 15)]);
            gains.BandRankContoller.AddBandCell(1, currentRank: 2, currentExp: 0, targetRank: 3, targetExp: 5, addExp: 15, null);
            gains.BandRankContoller.Open();
            // A second Setup comes while the new rank is still open. The dialog must survive it to
            // be confirmed below, and the overlay must still leave afterwards.
            gains.Setup(default, [new(ResourceType.coin, 0, 1)]);
        });
        Play("tap BandRankUpDialog/ConfirmButton");

        Game.WaitUntil(() => screens.IsActiveScreen(MenuScreenType.AreaReward) ? "The overlay stays" : null);
    }

    void LookAt(float x, float y) => Game.StepWith(() => MapController.Instance!.MapCamera.SetPosition(new(x, y)));
}
