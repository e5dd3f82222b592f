using System.Collections;
using Lanelight.Content;

namespace Lanelight.Story;

/// <summary>Changes its image through black: fades out, waits for the new picture, fades in. The latest request wins.</summary>
public sealed class FadingPicture : Component
{
    public const float FadeTime = 0.25f;

    Routine? changing;

    ColorFader Fader => Get<ColorFader>()!;

    public Image Image => Get<Image>()!;

    public static FadingPicture On(Image image) =>
        image.Object.Add(new ColorFader { IsAlphaZeroDeactive = false }).Put(new FadingPicture());

    /// <summary>Hides at once, and forgets the picture and what is on its way.</summary>
    public void Clear()
    {
        changing?.Stop();
        Image.Texture = null;
        Fader.Set(ColorUtility.BLACK_ALPHA_0);
    }

    /// <summary>A picture that can't be loaded leaves the former one.</summary>
    /// <param name="onFadeIn">Called when the wait is over.</param>
    public void Change(string bundleName, string fileName, Action? onFadeIn = null)
    {
        changing?.Stop();
        var load = SpotAssetManager.Instance.LoadAsset(bundleName, fileName, doCache: false, showDLIndicator: true, null);
        changing = StartRoutine(ChangeTo(load, onFadeIn));
    }

    /// <summary>Fades to nothing.</summary>
    public void Hide()
    {
        changing?.Stop();
        Fader.Play(ColorUtility.BLACK_ALPHA_0, 0, FadeTime);
    }

    IEnumerator ChangeTo(ItemElement load, Action? onFadeIn)
    {
        if (Fader.CurrentColor.A > 0)
            Fader.Play(ColorUtility.BLACK_ALPHA_1, 0, FadeTime);
        while (Fader.IsPlayFading || load.loadStatus is not (LoadStatus.Success or LoadStatus.Error or LoadStatus.Abort))
            yield return null;
        Image.Texture = load.Texture ?? Image.Texture;
        Fader.Play(ColorUtility.WHITE_ALPHA_1, 0, FadeTime);
        onFadeIn?.Invoke();
    }
}
