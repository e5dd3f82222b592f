/*
 * Loads a scene's picture and fades it in or out, with one fade and one stored callback at a time.
 * Show and Hide start with Begin, which stops the running fade and swaps the callback; FadeTo runs
 * Begin again when its alpha is reached, and so reports the end. Fit sizes the picture by the type
 * last faded in, and again when the display is resized.
 */
using System.Numerics;
using Lanelight.Content;
using static Lanelight.Story.ScenarioPlayer;

namespace Lanelight.Story;

/// <summary>The picture behind a scene. Every change calls back once: at its end, or when the next one overtakes it.</summary>
public sealed class ScenarioBackground : Component
{
    /// <summary>A place is a tenth wider than the screen, so that a shake shows no edge.</summary>
    const float BackgroundWidth = 1467, StillWidth = 1334;

    const string Fallback = "Images/Menu/normalBG";

    Action? changeBgFinished;
    Tween? fade;
    BgType shownType;

    public required UITextureLoader bgTexture { get; init; }

    public bool IsShown => Image is { Texture: not null, Alpha: 1 };

    Image Image => bgTexture.Texture;

    public static ScenarioBackground Template()
    {
        var loader = Group("Background").Add(new Image()).Put(new UITextureLoader());
        loader.SetLoadOption(doCache: false, showIndicator: false, unloadAB: true, adjustTextureSize: false);
        return loader.Object.Put(new ScenarioBackground { bgTexture = loader });
    }

    /// <summary>
    /// A picture that is already loaded is not loaded again, but still fades in from 0. A failed
    /// load fades in the fallback, so the callback comes then too.
    /// </summary>
    public void Show(BgType type, string bundleName, string fileName, float duration, Action? onFinished)
    {
        var isShown = bgTexture.Status == LoadStatus.Success && (bgTexture.BundleName, bgTexture.FileName) == (bundleName, fileName);
        Begin(onFinished);
        if (isShown)
        {
            bgAlphaIn(type, duration);
            return;
        }
        bgTexture.ResetStatus();
        bgTexture.Load(bundleName, fileName, _ => bgAlphaIn(type, duration), _ =>
        {
            Image.Texture = Art.Texture(Fallback);
            bgAlphaIn(type, duration);
        });
    }

    public void Hide(float duration, Action? onFinished)
    {
        Begin(onFinished);
        // Otherwise a load still under way could end later and fade its picture in again.
        bgTexture.AbortPending();
        FadeTo(0, duration);
    }

    /// <summary>Shows nothing, and calls nobody.</summary>
    public void Clear()
    {
        changeBgFinished = null;
        Begin(null);
        bgTexture.ClearTexture();
    }

    protected override void OnEnable() => Display.Resized += Fit;

    protected override void OnDisable() => Display.Resized -= Fit;

    void Begin(Action? onFinished)
    {
        fade?.Stop();
        // The new callback is stored before the old one runs, so whatever change the old one
        // starts keeps its own callback.
        var overtaken = changeBgFinished;
        (fade, changeBgFinished) = (null, onFinished);
        overtaken?.Invoke();
    }

    void bgAlphaIn(BgType type, float duration)
    {
        (shownType, Image.Alpha) = (type, 0);
        Fit();
        FadeTo(1, duration);
    }

    void FadeTo(float alpha, float duration)
    {
        if (duration <= 0)
        {
            Image.Alpha = alpha;
            Begin(null);
            return;
        }
        var own = fade = Object.FadeTo(alpha, duration, Ease.Linear);
        own.Then(() =>
        {
            // A fade that was replaced no longer matches, and so can't end the change that
            // followed it.
            if (fade == own)
                Begin(null);
        });
    }

    /// <summary>A picture keeps its proportions: one that is too flat for the window grows beyond its sides.</summary>
    void Fit()
    {
        if (Image.Texture is not { } texture)
            return;
        var width = shownType == BgType.Still ? StillWidth : BackgroundWidth;
        // The least height grows by the same factor as the width. For a place at an active height
        // of 1000 it is about 1100, so a 1334 x 750 texture is scaled by 1.466 to 1956 x 1100.
        var leastHeight = Display.ActiveHeight * width / StillWidth;
        Image.Size = new Vector2(texture.Width, texture.Height) * MathF.Max(width / texture.Width, leastHeight / texture.Height);
    }
}
