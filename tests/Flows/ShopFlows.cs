/*
 * Changes offers in the master data, or hands rewards straight to their overlay, and checks how
 * the town's screens show them. The constructor starts a game with its data in a temporary folder
 * and goes to area 3; Dispose ends the game before it deletes that folder. Scripts do the tapping,
 * and StepWith runs code within the game's step.
 */
using Lanelight.Boot;
using Lanelight.Client;
using Lanelight.Drive;
using Lanelight.Engine;
using Lanelight.Frame;
using Lanelight.Map;
using static Lanelight.Protocol.GameDefine;

namespace Lanelight.Flows;

/// <summary>Offers and rewards of the town that the demo world doesn't have.</summary>
public sealed class ShopFlows : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("lanelight-flow-").FullName;
    readonly Driver game;

    public ShopFlows()
    {
        game = new Driver(new DriveOptions("")
        {
            Out = Path.Combine(AppContext.BaseDirectory, "pictures"),
            Data = folder,
            Program = new ProgramOptions().With(["--player", "regular"]),
        });
        game.Start();
        Play("area 3");
    }

    public void Dispose()
    {
        game.Dispose();
        App.Begin();
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>
    /// Both changes come before the shop opens, so that its cells are built from them.
    /// </summary>
    [Fact]
    public void An_unpublished_song_has_no_cell_and_one_that_is_too_dear_cannot_be_confirmed()
    {
        var master = MasterDataManager.Instance;
        master.LoadMasterData()!.masterMusicList!.entries!.Single(song => song.musicId == 3).publishedAt = ulong.MaxValue;
        // One more than the player holds is the smallest price that is too high. The cell can
        // still be tapped, but the dialog's OK button must be disabled.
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
    public void Chips_of_any_kind_land_and_the_overlay_leaves()
    {
        var screens = ScreenManager.Instance;
        // The overlay is added and filled within one call, so no step comes between in which it
        // would have nothing to show.
        game.StepWith(() =>
        {
            screens.AddScreen(MenuScreenType.AreaReward);
            // One reward for each of four resource types, of which coin and star come with the id
            // 0.
            screens.GetLayerComponent<ScreenLayerAreaReward>(MenuScreenType.AreaReward)!.Setup(default,
            [
                new(ResourceType.coin, 0, 12500), new(ResourceType.item, 11, 3),
                new(ResourceType.band_exp, 9, 15), new(ResourceType.star, 0, 1),
            ]);
        });
        Play("wait 0.85\nshot chips-of-any-kind now");

        // The overlay must leave by itself, as nothing taps it away. The text is what a timeout
        // reports.
        game.WaitUntil(() => screens.IsActiveScreen(MenuScreenType.AreaReward) ? "The overlay stays" : null);
    }

    void Play(string script) => game.Play(script.Split('\n'));
}
