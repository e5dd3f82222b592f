using Lanelight.Content;
using Lanelight.Protocol;

namespace Lanelight.Cards;

/// <summary>Fills the view while the materials fly into a card and turn it into its trained picture; then it waits for a tap.</summary>
public sealed partial class SpecialTrainingAnimation : Component
{
    /// <summary>Seconds after which nothing behind it is seen.</summary>
    public const float CoverSeconds = 0.3f;

    const string State = "SpecialTrainingAnimation";

    readonly BackKeyGuard backKey = new();
    Texture? beforeTexture;
    Texture? afterTexture;
    UserSituation trained = null!;
    Action? nextCallback;
    SoundResource? loopSeSoundResource;
    bool isAnimationFinished;

    /// <param name="trained">The card after its training, for its frame and its stars.</param>
    public void Setup(Action nextCallback, Texture? beforeTexture, Texture? afterTexture, Texture?[] materialTextureArray,
        UserSituation trained)
    {
        (this.nextCallback, this.beforeTexture, this.afterTexture, this.trained) = (nextCallback, beforeTexture, afterTexture, trained);
        foreach (var (i, material) in materials.Index())
            material.Texture = materialTextureArray.ElementAtOrDefault(i);
        OnAnimationEventSetupFirstCard();
    }

    /// <summary>The header slides away meanwhile, since it lies in front and would lead off the screen.</summary>
    public void Play()
    {
        ScreenManager.Instance.HideHeader(isAnimate: true);
        (isAnimationFinished, animator.Enabled) = (false, true);
        animator.Play(State);
    }

    /// <summary>Only the first tap after the end counts.</summary>
    public void OnClickWindow()
    {
        if (!isAnimationFinished)
            return;
        isAnimationFinished = false;
        loopSeSoundResource?.FadeOut(0.3f);
        loopSeSoundResource = null;
        Object.FadeTo(0, 1, Ease.QuadOut).Then(() => Object.Active = false);
        ScreenManager.Instance.ShowHeader(isAnimate: true);
        nextCallback?.Invoke();
    }

    public void OnAnimationEventSetupFirstCard() =>
        ShowCard(beforeTexture, SituationUtility.GetExchangeItemInfoModeUserSituation(trained.situationId));

    public void OnAnimationEventCardChange() => ShowCard(afterTexture, trained);

    [CalledBy(State)]
    public void OnAnimationEventFinish()
    {
        animator.Stop();
        (animator.Enabled, isAnimationFinished) = (false, true);
    }

    public void OnAnimationEventPlaySeMaterial() => SoundManager.Instance.PlaySEOneShot("SE_SPECIALTRAINING_MATERIAL");

    public void OnAnimationEventPlaySeConversion() => SoundManager.Instance.PlaySEOneShot("SE_SPECIALTRAINING_CONVERSION");

    public void OnAnimationEventPlayLoopSeShining() =>
        loopSeSoundResource = SoundManager.Instance.PlaySELoop("SE_SPECIALTRAINING_SHINING", volume: 1, fadeTime: 0);

    protected override void OnUpdate()
    {
        if (isAnimationFinished && backKey.AcceptsAt(Object))
            OnClickWindow();
    }

    protected override void OnDisable() => loopSeSoundResource?.Stop();

    void ShowCard(Texture? art, UserSituation card)
    {
        cardTexture.Texture = art;
        frame.SetInfo(card.situationId, card);
    }
}
