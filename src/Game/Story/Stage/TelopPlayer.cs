/*
 * Plays a caption through a small state machine driven by its own animation clips. Init stores the
 * step and its text, then PlayStartAnimation runs the opening clip, whose last event reports
 * StartFinish. From there a tap, a key, skip mode or the automatic wait leads to PlayEndAnimation,
 * and the closing clip's event hides the caption and hands the step to OnFinish. The playState
 * decides which of these requests count.
 */
using System.Collections;
using System.Numerics;
using Lanelight.Protocol;

namespace Lanelight.Story;

/// <summary>A caption across the scene. It stays until a tap, for a second in automatic mode, and not at all in skip mode.</summary>
public sealed class TelopPlayer : Component
{
    const string StartState = "TelopStart", EndState = "TelopEnd";
    const float AutoStay = 1, BandHeight = 112, BelowFaces = -110;

    ScenarioMenu? scenarioMenu;
    ScenarioSnippet? snippet;
    Routine? waitCoroutinue;

    public enum PlayState { Ready, Start, StartFinish, End, EndFinish }

    public required Animator animator { get; init; }

    public required SceneObject contentRootObj { get; init; }

    public required Label telopText { get; init; }

    public required SceneObject tapCollider { get; init; }

    /// <summary>Shows while a tap leads on.</summary>
    public required SceneObject EndIcon { get; init; }

    public PlayState playState { get; private set; }

    /// <summary>Gets the caption's step when the caption has left.</summary>
    public Action<ScenarioSnippet>? OnFinish { get; set; }

    public static TelopPlayer Template()
    {
        var text = Label("Text", Type.Page.Sized(38).In(Palette.Paper)).AsWritten().Within(1100);
        var band = Group("Band",
            Fill("Night", Palette.Night.WithAlpha(0.82f), 1400, BandHeight),
            Fill("Above", Palette.Pink, 1400, 3).At(0, BandHeight / 2),
            Fill("Below", Palette.Sun, 1400, 3).At(0, -BandHeight / 2));
        var more = TalkWindow.EndIcon().At(588, -36);
        var content = Group("Content", band, text, more).At(0, BelowFaces).Add(new Panel());
        var tap = Group("ClickArea").Add(new BoxCollider { Size = new(1500, 1100) });
        var animator = new Animator { Controller = Clips() };
        var telop = new TelopPlayer { animator = animator, contentRootObj = content, telopText = text, tapCollider = tap, EndIcon = more };
        tap.Put(new VaskUIButton { EnableDoubleTap = true }).Calls(telop.OnTap);
        return Group("TelopPlayer", content, tap).Add(new Panel()).Add(animator).Put(telop).Hidden();
    }

    /// <summary>A caption that still shows gives way, and counts as finished.</summary>
    public void Init(ScenarioSnippet snippet, string text, ScenarioMenu menu)
    {
        // Comes before the fields are overwritten, so that OnFinish gets the old caption's step
        // and not the new one.
        if (Object.Active)
            OnStateChange(PlayState.EndFinish);
        (this.snippet, telopText.Text, scenarioMenu, playState) = (snippet, text, menu, PlayState.Ready);
        (Object.Active, tapCollider.Active, contentRootObj.Active) = (true, false, false);
    }

    /// <summary>
    /// Content and tap area stay off from Init until this call, so the new text can't be seen
    /// before its clip starts.
    /// </summary>
    public void PlayStartAnimation()
    {
        (tapCollider.Active, contentRootObj.Active, EndIcon.Active, playState) = (true, true, false, PlayState.Start);
        animator.Play(StartState);
    }

    public void PlayEndAnimation()
    {
        // A tap or skip mode can get here before the automatic wait is over; left running, that
        // wait would play the closing clip a second time.
        waitCoroutinue?.Stop();
        playState = PlayState.End;
        animator.Play(EndState);
    }

    public void OnTap() => EndIf(true);

    public void UpdateSkip() => EndIf(scenarioMenu is { IsSkipMode: true });

    public void UpdateAuto() => EndIf(scenarioMenu is { IsAutoMode: true });

    public void OnStateChange(PlayState state)
    {
        playState = state;
        if (state == PlayState.StartFinish)
        {
            EndIcon.Active = true;
            waitCoroutinue = StartRoutine(waitAutoFinish());
            // Skip mode may have been turned on during the opening clip, when EndIf ignored it, so
            // it is asked for again here. The wait is stored first, so that PlayEndAnimation can
            // stop it.
            UpdateSkip();
        }
        else if (state == PlayState.EndFinish)
        {
            Hide();
            OnFinish?.Invoke(snippet!);
        }
    }

    /// <summary>
    /// Returns to Ready without calling OnFinish. After the closing clip it runs first, so OnFinish
    /// already finds the caption hidden and may start another.
    /// </summary>
    public void Hide() => (Object.Active, playState) = (false, PlayState.Ready);

    protected override void OnUpdate()
    {
        // The key is used up even while a clip runs and EndIf ignores the tap.
        if (TalkWindow.IsTurnedByKey(tapCollider))
            OnTap();
    }

    /// <summary>
    /// The paths must match the group and label names in Template, and each closing event must sit
    /// at its clip's end, since it alone moves the state on. Even a skipped caption takes both
    /// clips, 0.4 and 0.25 seconds.
    /// </summary>
    static AnimatorController Clips() => new(
        new Clip("Ready", 0),
        new Clip(StartState, 0.4f)
            .Fade("Content", (0, 1))
            .Scale("Content/Band", (0, new Vector2(1, 0)), (0.2f, Vector2.One, Ease.CubicOut))
            .Fade("Content/Text", (0.1f, 0), (0.3f, 1))
            .Move("Content/Text", (0.1f, new Vector2(60, 0)), (0.4f, Vector2.Zero, Ease.CubicOut))
            .Call(0.4f, nameof(OnClipEnd), (int)PlayState.StartFinish),
        new Clip(EndState, 0.25f)
            .Fade("Content", (0, 1), (0.25f, 0))
            .Move("Content/Text", (0, Vector2.Zero), (0.25f, new Vector2(-60, 0), Ease.CubicIn))
            .Call(0.25f, nameof(OnClipEnd), (int)PlayState.EndFinish));

    [CalledBy(StartState, EndState)]
    void OnClipEnd(int state) => OnStateChange((PlayState)state);

    /// <summary>
    /// Only a caption that is fully open can be ended, so a tap during the opening is dropped and a
    /// second tap doesn't restart the closing clip.
    /// </summary>
    void EndIf(bool isWanted)
    {
        if (isWanted && playState == PlayState.StartFinish)
            PlayEndAnimation();
    }

    IEnumerator waitAutoFinish()
    {
        // The clock also runs while automatic mode is off: if the mode comes on after three
        // seconds, the caption leaves at the next check and not a second later.
        for (var clock = 0f; clock < AutoStay || scenarioMenu is not { IsAutoMode: true }; clock += Time.Delta)
            yield return null;
        PlayEndAnimation();
    }
}
