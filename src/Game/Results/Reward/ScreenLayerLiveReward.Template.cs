/*
 * Builds the object tree of the reward screen and the clips that pace it. The clips address
 * objects by path and call the screen's methods by name, so group names, path constants and method
 * names have to agree. Each clip brings in one part of the screen and, at its end, calls a method
 * that starts a routine; when that routine is done it starts the next clip on RewardAnimator. The
 * last clip only brings the buttons, and another one shows the finished state at once.
 */
using System.Numerics;
using Lanelight.Events;
using Lanelight.MultiLive;
using static Lanelight.Results.ResultTemplates;

namespace Lanelight.Results;

partial class ScreenLayerLiveReward
{
    const string ShowPlayerExp = "show_player_exp", ShowMemberExp = "show_member_exp", ShowBandExp = "show_band_exp";
    const string ShowNextButton = "show_next_button", ShowAll = "show_result_reward_all_contents";
    /// <summary>
    /// Paths from the object that holds RewardAnimator. Renaming a group in Template, or the plate
    /// of the player's rank, breaks the clips that use them.
    /// </summary>
    const string Player = "ComponentRoot/PlayerRank", Bands = "ComponentRoot/Bands", Floor = "ComponentRoot/Floor/Parts/";

    /// <summary>
    /// Shared by the entrances and by ShowAll, so both ways end with the parts in the same place.
    /// </summary>
    static readonly Vector2 PlayerPlace = new(-463, 109), BandsPlace = new(-515, -167);

    public static ScreenLayerData Record => new(MenuScreenType.LiveReward, DisplayLayerType.Layer_UI, Template)
    {
        ExitAnimationType = ScreenOutAnimType.AlphaOut,
        DisplayHeader = HeaderDisplay.Hide,
    };

    public required LiveRewardPlayerRankController PlayerRankController { get; init; }
    public required Grid Grid { get; init; }
    public required Grid BandExpGaugeGrid { get; init; }

    /// <summary>What each card gains, and what all bands gain; both run down as the gauges fill.</summary>
    public required LabelNumber CardExpTotal { get; init; }
    public required LabelNumber BandRankExpTotal { get; init; }
    public required LiveBoostLabelLarge LbLabelLarge { get; init; }
    public required VaskUIButton ButtonNext { get; init; }
    /// <summary>
    /// Lies over the whole screen as the last child of the root and takes the taps that skip a
    /// step. It is switched off after the bands' step, which leaves the buttons free.
    /// </summary>
    public required SceneObject SkipColliderObj { get; init; }
    public required Animator RewardAnimator { get; init; }

    public MultiPlayResultRelayManager ResultRelayManager { get; } = new();
    /// <summary>
    /// Holds the once-more button. The clips show that button in any mode, so it is this parent,
    /// switched off outside co-op, that keeps it hidden there.
    /// </summary>
    public SceneObject OnceMoreRoot { get; } = Group("Together");
    public StampAreas StampAreaRange { get; } = StampAreas.Of(0.6f, (-10, 312, 120, 8), (180, 312, 120, 8), (370, 312, 120, 8));

    static SceneObject Template()
    {
        var skip = new VaskUIButton { EnableDoubleTap = true };
        var screen = new ScreenLayerLiveReward
        {
            PlayerRankController = LiveRewardPlayerRankController.Template().Add(new Panel()).Get<LiveRewardPlayerRankController>()!,
            Grid = Group("Cards").At(-176, PlayerPlace.Y).Put(new Grid { CellWidth = LiveRewardDeckCardCell.Width + Gap }),
            BandExpGaugeGrid = Group("Bands").Add(new Panel { Alpha = 0 }).Put(new Grid { CellWidth = 257.5f }),
            CardExpTotal = Gain("Total", Palette.Sun),
            BandRankExpTotal = Gain("Total", Palette.Sun),
            LbLabelLarge = LiveBoostLabelLarge.Template().At(-495, -323).Hidden().Get<LiveBoostLabelLarge>()!,
            ButtonNext = NextButton(),
            SkipColliderObj = Group("Skip").Add(new Panel()).Add(new BoxCollider { Size = new(1500, 1100) }).Add(skip),
            RewardAnimator = new Animator { Controller = Steps(), Enabled = false },
        };
        // Handlers are attached only now because they need the finished screen.
        skip.Calls(screen.OnClickSkip);
        screen.ButtonNext.Calls(screen.OnClickNext);
        var onceMore = PopButton("OnceMore", Look.Second, "result_onceMore", 285).Calls(screen.onClickPlayLiveOnceMore);
        var root = Group("ComponentRoot",
            screen.PlayerRankController,
            screen.Grid,
            screen.BandExpGaugeGrid,
            OnFloor("Floor",
                screen.LbLabelLarge,
                Total("CardExp", "result_cardExp", screen.CardExpTotal),
                Total("BandExp", "result_bandExp", screen.BandRankExpTotal),
                screen.OnceMoreRoot.AddChild(onceMore),
                screen.ButtonNext),
            screen.StampAreaRange,
            screen.SkipColliderObj);
        // Screen and animator share one object, so that the clips find both the paths below it and
        // the methods they call.
        return Group(nameof(ScreenLayerLiveReward), root).Add(new Panel()).Add(screen).Add(screen.RewardAnimator)
            .Add(screen.ResultRelayManager);
    }

    /// <summary>
    /// Both totals lie on the same spot and start out invisible; the clips decide which one can be
    /// seen.
    /// </summary>
    static SceneObject Total(string name, string key, LabelNumber number)
    {
        number.Label.ToTheLeft();
        return Picture(name, "plate_dark", 300, 44).At(0, -323).Object
            .AddChildren(Label("Caption", Type.Row.Sized(18).In(Palette.Paper), Word(key)).ToTheRight().At(-126, 0), number.At(126, 0))
            .Add(new Panel { Alpha = 0 });
    }

    static AnimatorController Steps()
    {
        // Five calls, at 0.02, 0.07, 0.12, 0.17 and 0.22 s, each let one card in. An entrance
        // takes 0.25 s, so the fifth ends at 0.47 s, shortly after the gauges have started at 0.4
        // s. A deck with fewer cells leaves the later calls without effect.
        var members = new Clip(ShowMemberExp, 0.4f).Fade(Floor + "CardExp", (0, 0), (0.2f, 1));
        for (var i = 0; i < 5; i++)
            members.Call(0.02f + 0.05f * i, nameof(showMemberThumbnail));
        // The card total is gone at 0.15 s, just when the band total begins to appear, so the two
        // never overlap. ShowAll has no length: its keys all lie at 0 and set the end state, with
        // the band total hidden.
        return new(
            new Clip(ShowPlayerExp, 0.3f)
                .Enter(Player, PlayerPlace, new Vector2(-120, 0))
                .Call(0.05f, nameof(playPopRankSe))
                .Call(0.2f, nameof(ActivateLiveBoost))
                .Call(0.3f, nameof(startPlayerRankUp)),
            members.Call(0.4f, nameof(startMemberExpUp)),
            new Clip(ShowBandExp, 0.35f)
                .Enter(Bands, BandsPlace, new Vector2(0, -40))
                .Fade(Floor + "CardExp", (0, 1), (0.15f, 0))
                .Fade(Floor + "BandExp", (0.15f, 0), (0.3f, 1))
                .Call(0.35f, nameof(startBandExpUp)),
            WithButtons(new Clip(ShowNextButton, 0.2f).Fade(Floor + "BandExp", (0, 1), (0.2f, 0))),
            WithButtons(new Clip(ShowAll, 0)
                .Move(Player, (0, PlayerPlace)).Fade(Player, (0, 1))
                .Move(Bands, (0, BandsPlace)).Fade(Bands, (0, 1))
                .Fade(Floor + "BandExp", (0, 0))));

        // Used by both clips that can end the sequence, so a screen that is shown again offers the
        // same buttons.
        static Clip WithButtons(Clip clip) => clip.Show(Floor + "Next", (0, true)).Show(Floor + "Together/OnceMore", (0, true));
    }
}
