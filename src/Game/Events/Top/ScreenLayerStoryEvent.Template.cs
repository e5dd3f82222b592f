/*
 * Lays out the event's screen. The parts that change with the event are fields, so that the rest
 * of the class can fill them; Template makes the instance, arranges those fields among fixed
 * captions and buttons, and connects the taps. Texts, pictures and the choice between the middle
 * plates come later, from loadResources and createScreenInfo.
 */
using Lanelight.Content;

namespace Lanelight.Events;

partial class ScreenLayerStoryEvent
{
    /// <summary>
    /// The right column spans x from 1 to 627. Its middle plate reaches from y -262 to 168, which
    /// leaves 14 below the standing plate.
    /// </summary>
    const float ColumnX = 314, ColumnWidth = 626, MiddleY = -47, MiddleHeight = 430, FooterY = -320;

    readonly SceneObject screenParent = Group("ScreenParent");
    readonly UITextureLoader logoTexture = LoadedPicture("Logo", 434, 210).At(-340, -175);
    readonly UITextureLoader pointUpBanner = LoadedPicture("PointUp", 189, 45).At(76, 52);
    readonly Label currentTotalPoint = Label("Points", Type.Page.Sized(32).In(Palette.Pink)).ToTheRight().Within(264).At(-285, -14);
    readonly Label currentRanking = Label("Place", Type.Page.Sized(32).In(Palette.Grape)).ToTheRight().Within(124).At(22, -14);
    readonly Label currentPeriod = Label("Period", Type.Strong.In(Palette.Paper)).Within(380);
    readonly VaskUIButton btnRanking = Button("Ranking", Look.Quiet, Word("ranking_title"), 136, 52).At(226, 2);
    readonly StoryEventNextRewardContainer nextRewardContainer = StoryEventNextRewardContainer.Template(ColumnWidth, MiddleHeight);
    readonly Label noticeLabel = Label("Text", Type.Body).Within(ColumnWidth - 56, 2).At(0, -54);
    /// <summary>
    /// Empty until CreateMenu puts the story and exchange tiles in.
    /// </summary>
    readonly SceneObject basicMenuContainer = Group("Menu").At(-338, -238).KeepsBottom();
    readonly VaskUIButton rewardButton = Button("Rewards", Look.Second, Word("storyEvent_rewards"), 250, 68);
    readonly SceneObject notice = Plate("Notice", ColumnWidth, MiddleHeight).Object;
    /// <summary>
    /// Built in Template rather than here, since their children include other fields and handlers
    /// of the instance. Both are set before the screen is returned.
    /// </summary>
    SceneObject liveContainer = null!, componentRoot = null!;

    static SceneObject Template()
    {
        var screen = new ScreenLayerStoryEvent();
        var standing = Plate("Standing", ColumnWidth, 100).Object.AddChildren(
            Label("PointsCaption", Type.Caption, Word("storyEvent_points")).ToTheRight().At(-285, 22),
            screen.currentTotalPoint,
            Fill("Line", Palette.Line, 2, 52),
            Label("PlaceCaption", Type.Caption, Word("storyEvent_place")).ToTheRight().At(22, 22),
            screen.currentRanking,
            screen.btnRanking.Calls(screen.OnClickRankingButton));
        screen.notice.AddChildren(
            Picture("Sign", "thin_crown", 84, 84).Tinted(Palette.Sun).At(0, 50),
            screen.noticeLabel);
        screen.liveContainer = Group("LiveContainer",
            Button("Live", Look.Primary, Word("storyEvent_live"), 356, 72).Calls(OnClickLiveButton),
            screen.pointUpBanner);
        // The next-reward plate and the notice have the same place and size; createScreenInfo
        // shows just one of them.
        screen.componentRoot = Group("Root",
            screen.screenParent,
            Group("Sky", screen.logoTexture).Add(new CameraAnchor { Vertical = CameraAnchor.SideVertical.Top }),
            Group("PeriodPlate", Picture("Plate", "pill", 420, 48).Tinted(Palette.Night.WithAlpha(0.72f)), screen.currentPeriod)
                .At(-417, FooterY).KeepsBottom(),
            Button("Rules", Look.Quiet, Word("storyEvent_rules"), 140, 52).Calls(screen.OnClickRuleButton).At(-119, FooterY).KeepsBottom(),
            standing.At(ColumnX, 232),
            screen.nextRewardContainer.At(ColumnX, MiddleY),
            screen.notice.At(ColumnX, MiddleY),
            screen.basicMenuContainer,
            screen.rewardButton.Calls(screen.OnClickRewardListButton).At(126, FooterY).KeepsBottom(),
            screen.liveContainer.At(449, FooterY).KeepsBottom());
        // The component sits on the outer object, above componentRoot, so hiding the root for a
        // closed event or a failed download doesn't switch off the screen itself.
        return Group("StoryEvent", Group("Contents", screen.componentRoot)).Add(screen);
    }
}
