/*
 * Carries out the steps of a scene. `Act` picks a method through `HandlerOf` and passes it a
 * callback that takes the step out of `executeSnippets`; `play` holds back a `WaitFinished` step
 * until that table is empty, so a step that doesn't call back holds up the scene. The payload
 * comes from one of the scene's tables, at the step's `referenceIndex`. If a method throws, `Act`
 * logs it and finishes the step.
 */
using System.Collections;
using System.Numerics;
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Home;
using Lanelight.Protocol;
using static Lanelight.Protocol.ScenarioCharacterLayout;
using static Lanelight.Protocol.ScenarioSnippet;
using static Lanelight.Protocol.ScenarioSnippetSpecialEffect;
using LayoutType = Lanelight.Protocol.ScenarioSnippetCharacterLayout.ActionType;

namespace Lanelight.Story;

/// <summary>What each kind of step does once its delay has passed.</summary>
public sealed partial class ScenarioPlayer
{
    const string ShakeTween = "shake";

    static readonly Vector2 ShakeAmount = new(8, 8);

    /// <summary>
    /// The page now being read, or null between pages. `init` abandons it, so that a new scene
    /// starts without one.
    /// </summary>
    TalkPage? page;

    /// <summary>Carries a step out, and calls <paramref name="finish"/> when the steps that wait for it may start.</summary>
    delegate void Handler(ScenarioSnippet snippet, Action finish);

    /// <summary>
    /// An unknown kind throws, which `Act` turns into a logged and finished step.
    /// </summary>
    Handler HandlerOf(ActionType kind) => kind switch
    {
        ActionType.None => static (_, finish) => finish(),
        ActionType.Talk => snippetActionTalk,
        ActionType.CharacerLayout => snippetActionCharacterLayout,
        ActionType.InputName => snippetActionInputName,
        ActionType.CharacterMotion => snippetActionChangeMotion,
        ActionType.Selectable => snippetActionPopupSelectable,
        ActionType.SpecialEffect => snippetActionSpecialEffect,
        ActionType.Sound => snippetActionSound,
        _ => throw new InvalidDataException($"There is no kind of step {kind}"),
    };

    static string UserName => UserDataManager.Instance?.RegistrationInfo?.userName ?? "";

    void snippetActionTalk(ScenarioSnippet snippet, Action finish)
    {
        // A page that another one replaces before it was read counts as done.
        page?.End();
        // The callback clears `page`, so the old page has to end before the new one is stored, or
        // it would wipe out its successor.
        page = new(scenarioScene.talkData[snippet.referenceIndex], talkWindow, eventCharacters, IsPlayVoice, () =>
        {
            page = null;
            // Motions still in their delay belong to the page that just ended. The flag cuts their
            // delay short in `Execute` and makes `snippetActionChangeMotion` leave the motion out.
            foreach (var (running, step) in executeSnippets)
                step.IsAborted |= running.actionType == ActionType.CharacterMotion;
            finish();
        });
        page.Start(UserName);
    }

    /// <summary>The payload of a step that brings somebody on; none for any other step.</summary>
    ScenarioSnippetCharacterLayout? EntranceOf(ScenarioSnippet snippet) => snippet.actionType == ActionType.CharacerLayout
        && scenarioScene.layoutData.ElementAtOrDefault(snippet.referenceIndex) is { type: LayoutType.Apper } layout ? layout : null;

    void snippetActionCharacterLayout(ScenarioSnippet snippet, Action finish)
    {
        var layout = scenarioScene.layoutData[snippet.referenceIndex];
        // Comes before the lookup, because a change of costume puts another actor under the same
        // id.
        checkAndChangeCostume(layout.characterId, layout.costumeType);
        if (!eventCharacters.TryGetValue(layout.characterId, out var actor))
        {
            // Reached when an entrance gave up waiting for its actor, or when another kind of
            // layout names one who isn't loaded.
            finish();
            return;
        }
        actor.Act(layout.motionName, layout.expressionName);
        Stage(actor, layout, finish);
    }

    void Stage(EventCharacter actor, ScenarioSnippetCharacterLayout layout, Action finish)
    {
        // `MoveSpeed` serves as a duration in seconds. It goes on unhurried, since
        // `CharacterMoveTo` already halves it in skip mode.
        var (id, from, seconds) = (layout.characterId, layout.sideFrom, layout.MoveSpeed);
        // An entrance is left out because `apperCharacter` handles the starting side itself: it
        // walks somebody already on stage there, whom this line would make jump.
        if (from != Side.None && layout.type != LayoutType.Apper)
            actor.SetPositionX(getSidePosition(from).X);
        switch (layout.type)
        {
            case LayoutType.None when from == Side.None || actor.IsOnStage:
                finish();
                break;
            case LayoutType.None:
                apperCharacter(id, from, finish);
                break;
            case LayoutType.Move:
                CharacterMoveTo(id, layout.sideTo, seconds, Ease.Linear, finish);
                break;
            case LayoutType.Apper:
                // The entrance finishes the step, not the walk that follows, so later steps may
                // start while the actor is still walking.
                apperCharacter(id, from, finish);
                CharacterMoveTo(id, layout.sideTo, seconds, Ease.Linear, null);
                break;
            case LayoutType.Hide:
                CharacterMoveTo(id, layout.sideTo, seconds, Ease.Linear, null);
                // The fade is delayed so that, at normal speed, it ends together with the walk. An
                // actor who isn't on stage finishes the step at once.
                hideCharacter(id, seconds - VaskDeformModel.FADE_OPACITY_TIME, finish);
                break;
            default:
                throw new InvalidDataException($"There is no kind of layout {layout.type}");
        }
    }

    void snippetActionInputName(ScenarioSnippet snippet, Action finish)
    {
        showInputNameDialog(finish);
        // Auto or skip could otherwise turn a page behind the dialog.
        TurnModesOff();
        talkLogWindow.Close();
    }

    /// <summary>
    /// Also used by `SkipToEnd`, where the callback ends the whole scenario instead of one step.
    /// </summary>
    void showInputNameDialog(Action onFinishedInputName)
    {
        var dialog = Dialogs.Show<EditUserNameDialog>(onFinishedInputName, layer: DisplayLayerType.Layer_DialogTop);
        dialog.Setup(EditUserNameDialog.Mode.Tutorial, UserName);
        dialog.IsDemo = isDemoMode;
    }

    void snippetActionChangeMotion(ScenarioSnippet snippet, Action finish)
    {
        var layout = scenarioScene.layoutData[snippet.referenceIndex];
        if (getSnippetParam(snippet) is not { IsAborted: true })
            eventCharacters.GetValueOrDefault(layout.characterId)?.Act(layout.motionName, "");
        // An aborted motion or a missing actor must still finish, or the steps waiting for it
        // would never start.
        finish();
    }

    /// <summary>Never finishes: the story goes on in the scene that the answer leads to.</summary>
    void snippetActionPopupSelectable(ScenarioSnippet snippet, Action finish)
    {
        // The step stays in `executeSnippets`, which keeps `play` from reaching the end of the
        // scene, until `init` clears the table for the next one.
        var choice = scenarioScene.selectableData[snippet.referenceIndex];
        if (choice.type == ScenarioSnippetSelectable.Type.Talk)
            choices.Show(choice.itemTitle);
        else
            CharacterMoveTo(scenarioScene.appearCharacters[0].characterId, Side.Right, StepAsideTime, Ease.Linear, null);
    }

    void snippetActionSpecialEffect(ScenarioSnippet snippet, Action finish)
    {
        var effect = scenarioScene.specialEffectData[snippet.referenceIndex];
        var seconds = Hurried(effect.duration);
        switch (effect.effectType)
        {
            case EffectType.BlackIn or EffectType.WhiteIn:
                var color = effect.effectType == EffectType.BlackIn ? Color.Black : Color.White;
                StartRoutine(FadeCover(color, color.WithAlpha(0), seconds, finish));
                break;
            case EffectType.BlackOut or EffectType.WhiteOut:
                color = effect.effectType == EffectType.BlackOut ? Color.Black : Color.White;
                // A clear cover takes the new colour first, or a fade to white would pass through grey.
                var present = coverColorFader.CurrentColor;
                // A cover that is partly up is the starting point, so a `BlackOut` that overtakes
                // a half-done `BlackIn` goes on from the alpha reached instead of jumping to
                // clear.
                StartRoutine(FadeCover(present.A > 0 ? present : color.WithAlpha(0), color, seconds, finish));
                break;
            case EffectType.ShakeScreen or EffectType.ShakeWindow:
                Shake(effect.effectType == EffectType.ShakeScreen ? stage : talkWindow.WindowObject, seconds, finish);
                break;
            case EffectType.ChangeBackground or EffectType.ChangeBackgroundStill:
                var type = effect.effectType == EffectType.ChangeBackground ? BgType.Background : BgType.Still;
                // The picture changes without a fade; the effect's duration plays no part.
                ShowBg(type, effect.stringVal, effect.stringValSub, 0, finish);
                break;
            case EffectType.Telop:
                // `finish` isn't passed on: the telop player gets the step itself and reports its
                // end through `OnFinish`, which `OnWake` ties to `finishSnippet`.
                telopPlayer.Init(snippet, effect.stringVal, scenarioMenu);
                telopPlayer.PlayStartAnimation();
                break;
            case EffectType.FlashbackIn or EffectType.FlashbackOut:
                postColorAdjuster.Active(effect.effectType == EffectType.FlashbackIn);
                finish();
                break;
            default:
                finish();
                break;
        }
    }

    /// <summary>Also finishes when another fade has taken over, together with that one.</summary>
    IEnumerator FadeCover(Color from, Color to, float seconds, Action finish)
    {
        // Keeps `onFinishFirstBgLoaded` from starting the opening's fade over this one when the
        // first background arrives late.
        isOpeningCovered = false;
        coverColorFader.Set(from);
        coverColorFader.Play(to, 0, seconds);
        yield return Wait.While(() => coverColorFader.IsPlayFading);
        finish();
    }

    /// <summary>What doesn't show can't move, and is done at once.</summary>
    static void Shake(SceneObject target, float seconds, Action finish)
    {
        if (!target.ActiveInScene)
        {
            finish();
            return;
        }
        // The target goes back to its zero position before the step finishes, so whatever shakes
        // must have its resting place there.
        target.Shake(ShakeAmount, seconds).Named(ShakeTween).Then(() => target.Position = default).Then(finish);
    }

    void snippetActionSound(ScenarioSnippet snippet, Action finish)
    {
        var sound = scenarioScene.soundData[snippet.referenceIndex];
        // An empty name leaves the music as it is. The step doesn't wait for either sound to end.
        if (sound.bgm.Length > 0)
            SoundManager.Instance.PlayBGM(sound.bgm, MusicFade, 0);
        if (sound.se.Length > 0)
            SoundManager.Instance.PlaySEOneShot(sound.se);
        finish();
    }

    /// <summary>
    /// The mode is read once, as the effect or move starts: one second becomes half a second, and
    /// switching skip mode later doesn't change that figure.
    /// </summary>
    float Hurried(float seconds) => scenarioMenu.IsSkipMode ? seconds / 2 : seconds;
}
