using System.Collections;
using System.Numerics;
using Lanelight.Content;
using static Lanelight.Content.VaskDeformModel;
using static Lanelight.Protocol.ScenarioCharacterLayout;
using static Lanelight.Story.EventCharacter;

namespace Lanelight.Story;

/// <summary>The stage: how a scene opens, and how actors come, go, move and change clothes.</summary>
public sealed partial class ScenarioPlayer
{
    const float StepAsideTime = 0.2f, FirstBgFade = 0.2f, OpeningFade = 0.5f, LongestModelWait = 10;

    /// <summary>The black of the opening is still there, and no step has taken the cover over.</summary>
    bool isOpeningCovered;

    PlaceLight light = PlaceLight.Plain;

    public enum BgType { Background, Still }

    /// <summary>Runs when a scene's first background has faded in, and hides all that lies behind the player.</summary>
    public event Action? FirstBgShown;

    /// <summary>Puts the black of the opening up ahead of the first layout, unless scenes open without it.</summary>
    public void CoverForOpening()
    {
        isOpeningCovered = showCoverStillBgloaded;
        coverColorFader.Set(Color.Black.WithAlpha(isOpeningCovered ? 1 : 0));
    }

    public void CreateFirstLayout(Action? onFinished) => StartRoutine(createFirstLayout(onFinished));

    /// <summary>Starts the music, shows the place and brings on the first actors. Calls back once, when they have faded in.</summary>
    public IEnumerator createFirstLayout(Action? onFinished)
    {
        var scene = scenarioScene;
        CoverForOpening();
        scenarioMenu.SetVisible(true);
        foreach (var id in eventCharacters.Keys.Except(scene.firstLayout.Select(entry => entry.characterId)))
            hideCharacter(id, 0, null);
        if (scene.firstBgm.Length > 0)
            SoundManager.Instance.PlayBGMNoRewind(scene.firstBgm, MusicFade, 0);
        if (scene.firstBackground.Length > 0)
            ShowBg(BgType.Background, scene.firstBackgroundBundleName, scene.firstBackground, FirstBgFade, onFinishFirstBgLoaded);
        else
            coverColorFader.Set(Color.Clear);

        var appearing = 0;
        foreach (var entry in scene.firstLayout)
        {
            foreach (var frame in waitCharacterLoaded(entry.characterId, entry.costumeType))
                yield return frame;
            checkAndChangeCostume(entry.characterId, entry.costumeType);
            appearing++;
            apperCharacter(entry.characterId, entry.side, () => appearing--);
            eventCharacters.GetValueOrDefault(entry.characterId)?.Act(entry.motionName, entry.expressionName);
        }
        while (appearing > 0)
            yield return null;
        onFinished?.Invoke();
    }

    /// <summary>Fades a picture in, loaded first where needed. Calls back in any case, also when another change overtakes it.</summary>
    public void ShowBg(BgType bgType, string bundleName, string fileName, float duration, Action? onFinished)
    {
        var bundle = bundleName.Length > 0 ? bundleName : AssetBundleNames.GetScenarioBackgroundBundleName(fileName);
        light = PlaceLight.Of(fileName);
        foreach (var actor in eventCharacters.Values)
            actor.Light = light;
        background.Show(bgType, bundle, fileName, duration, onFinished);
    }

    public void HideBg(float duration, Action? onFinished) => background.Hide(duration, onFinished);

    /// <summary>In skip mode it takes half the time.</summary>
    public void CharacterMoveTo(int characterId, Side targetSide, float duration, Curve easeType, Action? onFinished)
    {
        if (eventCharacters.TryGetValue(characterId, out var actor))
            actor.MoveToSide(getSidePosition(targetSide).X, Hurried(duration), easeType, onFinished);
        else
            onFinished?.Invoke();
    }

    void onFinishFirstBgLoaded()
    {
        if (isOpeningCovered)
            coverColorFader.Play(this, Color.Black.WithAlpha(0), 0, OpeningFade);
        if (background.IsShown)
            FirstBgShown?.Invoke();
    }

    /// <summary>The outer two lie beyond the screen's edges, where an actor fades as it comes and goes.</summary>
    static Vector2 getSidePosition(Side side) => new(side switch
    {
        Side.LeftOver => -780,
        Side.Left => -410,
        Side.LeftInside => -240,
        Side.RightInside => 240,
        Side.Right => 410,
        Side.RightOver => 780,
        _ => 0,
    }, 0);

    static void initCharacterIfNoneApper(EventCharacter chara)
    {
        if (chara.CurrentDisplayStatus != DisplayStatus.NoneAppear)
            return;
        chara.Model.Voice?.SetLipSyncParam(true, 1, VaskDeformVoice.Mouth);
        chara.CurrentDisplayStatus = DisplayStatus.Hide;
    }

    /// <summary>Somebody who is on stage already walks over instead.</summary>
    void apperCharacter(int characterId, Side apperSide, Action? onFinished)
    {
        if (eventCharacters.GetValueOrDefault(characterId) is not { IsOnStage: false } actor)
        {
            CharacterMoveTo(characterId, apperSide, StepAsideTime, Ease.Linear, onFinished);
            return;
        }
        initCharacterIfNoneApper(actor);
        actor.Light = light;
        actor.Enter(getSidePosition(apperSide).X, onFinished);
    }

    void hideCharacter(int characterId, float delay, Action? onFinished)
    {
        if (eventCharacters.GetValueOrDefault(characterId) is { IsOnStage: true } actor)
            actor.Leave(FADE_OPACITY_TIME, delay, onFinished);
        else
            onFinished?.Invoke();
    }

    /// <summary>The present costume vanishes; the new one shows with the next appearance.</summary>
    void checkAndChangeCostume(int characterId, string costumeType)
    {
        if (!eventCharacters.TryGetValue(characterId, out var present) || present.CostumeType == costumeType
            || !eventCharacterAllResources.TryGetValue(costumeType, out var next))
            return;
        if (present.IsOnStage)
            present.Leave(0, 0, null);
        eventCharacters[characterId] = next;
    }

    /// <summary>An item for each frame until the actor is there in that costume, or won't come any more.</summary>
    IEnumerable waitCharacterLoaded(int characterId, string costumeType)
    {
        bool IsThere() => eventCharacters.ContainsKey(characterId)
            && (costumeType == "" || eventCharacterAllResources.ContainsKey(costumeType));
        for (var waited = 0f; !IsThere() && IsLoadingModels(); waited += Time.Delta)
        {
            if (waited >= LongestModelWait)
            {
                Log.Error($"onErrorCharacterLoaded! characterId={characterId}");
                yield break;
            }
            yield return null;
        }
    }
}
