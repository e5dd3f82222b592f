/*
 * Shows the days of the daily bonus as a row of boxes and plays the figure's jump onto today's.
 * Setup builds the boxes, scrolls the row and places the figure; Play then stores the callback and
 * starts the jump after a second. From there events of the figure's clip take over: one moves it
 * to TargetBox, another calls back and stamps the box. Setup must come before Play, since
 * TargetBox decides whether there is a jump.
 */
using System.Collections;
using System.Numerics;
using Lanelight.Content;
using Lanelight.Protocol;

namespace Lanelight.Events;

/// <summary>The row of days of the daily bonus, and the small figure that jumps from yesterday's box onto today's.</summary>
public sealed class LoginBonusAnimationController : Component
{
    const int BoxesInView = 5;
    /// <summary>
    /// Step is the distance between boxes, so the box of day n stands at n * 134, with the start
    /// box at 0.
    /// </summary>
    const float Step = 134, BoxY = -76, JumpSeconds = 0.45f;

    Action? onFinishJump;

    public required SceneObject scrollRoot { get; init; }

    public required Grid grid { get; init; }

    public required SDFigure LiveSD { get; init; }

    /// <summary>None for a day that the bonus doesn't have.</summary>
    public LoginBonusDayBox? TargetBox { get; private set; }

    public static LoginBonusAnimationController Template()
    {
        var grid = Group("Days").Put(new Grid { CellWidth = Step });
        var figure = Group("liveSD").Sized(0.52f).Put(new SDFigure());
        var sheet = new LoginBonusAnimationController { scrollRoot = Group("Scroll", grid, figure), grid = grid, LiveSD = figure };
        // The keys are event names of the figure's clips. Renaming a method given by nameof
        // changes its key too and cuts the link.
        figure.On(nameof(OnStartJumpAppeal), sheet.OnStartJumpAppeal)
            .On("OnSpriteChangeJumpAppeal", () => figure.SpriteName = SDFigure.CheeringPose)
            .On("OnChangeSDSprite", name => figure.SpriteName = name)
            .On(nameof(OnLoginJumpKick), sheet.OnLoginJumpKick)
            .On("OnFinishJumpAppeal", () => figure.Play("chara_wave"));
        // Places box 0 at -268, so that five boxes stand centred from -268 to 268.
        var view = Group("View", Group("FirstBox", sheet.scrollRoot).At(-Step * (BoxesInView - 1) / 2, BoxY))
            .Add(new Panel { Clips = true, ClipSize = new(Step * BoxesInView, 600) });
        return Group("Sheet", Plate("Shelf", 700, LoginBonusDayBox.Height + 36).At(0, BoxY), view).Put(sheet);
    }

    /// <summary>Yesterday's box comes first in view, as long as enough boxes follow it to fill the sheet.</summary>
    public void Setup(MasterLoginBonus bonus, uint today, SkeletonAtlas? atlas)
    {
        Clear();
        var details = bonus.details ?? [];
        // Gives the figure a place to start from on day 1, and makes a box's index equal its day.
        LoginBonusDayBox.Create(grid, 0, null, isGot: false);
        foreach (var detail in details)
        {
            var isGot = detail.days < today;
            // A past day gets no detail, so its box shows the stamp without a reward.
            var box = LoginBonusDayBox.Create(grid, detail.days, isGot ? null : detail, isGot);
            TargetBox = detail.days == today ? box : TargetBox;
        }
        // The signed cast lets day 0 become -1, which is clamped to the start box. With 10 days
        // there are 11 boxes and the row scrolls by at most 6: on day 4 it scrolls by 3 and the
        // figure stands leftmost; on day 9 it scrolls by 6 and the figure, on box 8, stands third.
        var yesterday = Math.Clamp((int)today - 1, 0, details.Length);
        scrollRoot.X = -Step * Math.Min(yesterday, Math.Max(0, details.Length + 1 - BoxesInView));
        LiveSD.Object.Position = OnTopOf(yesterday * Step);
        Object.Jump();
        LiveSD.Atlas = atlas;
        LiveSD.Play("chara_wave");
    }

    /// <summary>The callback comes at the landing; without a box for today it comes without a jump.</summary>
    public void Play(Action onFinishJump)
    {
        this.onFinishJump = onFinishJump;
        StartRoutine(Jump());
    }

    /// <summary>
    /// Also forgets TargetBox, so that a later Play can't aim at a deleted box.
    /// </summary>
    public void Clear()
    {
        WidgetUtil.DeleteGridCells(grid);
        (TargetBox, LiveSD.Atlas) = (null, null);
    }

    static Vector3 OnTopOf(float boxX) => new(boxX, LoginBonusDayBox.Height / 2 - 4, 0);

    IEnumerator Jump()
    {
        yield return Wait.Seconds(1);
        if (TargetBox != null)
            LiveSD.Play("chara_loginJump");
        else
            onFinishJump?.Invoke();
    }

    /// <summary>
    /// Jump starts the clip only when there is a TargetBox, on which the ! here and in
    /// OnLoginJumpKick relies.
    /// </summary>
    void OnStartJumpAppeal()
    {
        LiveSD.Object.MoveTo(OnTopOf(TargetBox!.Object.X), JumpSeconds, Ease.Linear);
        SoundManager.Instance.PlaySEOneShot("SE_RESULT_REWARD");
    }

    /// <summary>
    /// The callback runs before the box's animation, so it must not call Clear, which would leave
    /// TargetBox null for the last line.
    /// </summary>
    void OnLoginJumpKick()
    {
        SoundManager.Instance.PlaySEOneShot("SE_RESULT_MEMBER_LEVELUP");
        onFinishJump?.Invoke();
        TargetBox!.PlayGetAnimation();
    }
}
