namespace Lanelight.Frame;

partial class ScreenManager
{
    static readonly DisplayLayerType[] UpperLayers =
    [
        DisplayLayerType.Layer_Header, DisplayLayerType.Layer_Dialog, DisplayLayerType.Layer_DialogTop,
        DisplayLayerType.Layer_TopMost, DisplayLayerType.Layer_Loading,
    ];

    /// <summary>Covers the whole screen with a colour.</summary>
    public required ColorFader FadeController { get; init; }

    /// <summary>Whether the cover is on its way to another colour.</summary>
    public bool IsFading => FadeController.CurrentState == ColorFader.State.Fading;

    public void SetScreenCoverDirect(Color color) => FadeController.Set(color);

    /// <summary>Out of the dark.</summary>
    public void FadeIn(float delay, float duration, Action? onFinish = null) =>
        FadeController.Play(this, Color.Black.WithAlpha(0), delay, duration, onFinish);

    /// <summary>Into the dark.</summary>
    public void FadeOut(float delay, float duration, Action? onFinish = null) =>
        FadeController.Play(this, Color.Black, delay, duration, onFinish);

    /// <summary>
    /// Blurs what the main or the back camera shows, over so many seconds. It is blurred more by halving it more often, by
    /// larger steps, and by more of them; 1, 1 and 2 make the ground on which something else stands out.
    /// </summary>
    public void AttachBlur(int downsample, float size, int iterations, bool isMainCamera = true, float sequenceTime = 0) =>
        Blur(isMainCamera ? GetCamera() : GetBackCamera(), (1 << downsample) * size * iterations / 4, sequenceTime);

    public void AttachBlurToBackCamera(int downsample, float size, int iterations, float sequenceTime = 0) =>
        AttachBlur(downsample, size, iterations, isMainCamera: false, sequenceTime);

    public void DetachBlur(float sequenceTime = 0)
    {
        Blur(GetCamera(), 0, sequenceTime);
        Blur(GetBackCamera(), 0, sequenceTime);
    }

    /// <summary>Keeps header, dialogs and overlays in front of the characters that a screen shows.</summary>
    public void SetupModelLayerMode() => SetUpperLayers(MenuFrame.ModelUpper);

    public void RevertModelLayerMode() => SetUpperLayers(RenderLayer.UI);

    void SetUpperLayers(RenderLayer layer)
    {
        foreach (var type in UpperLayers)
            GetLayerObject(type)?.SetLayerBelow(layer);
    }

    static void Blur(Camera? camera, float size, float seconds)
    {
        if (camera == null)
            return;
        camera.Object.StopTween("CameraBlur");
        if (seconds > 0)
            camera.Object.Animate(camera.Blur, size, seconds, blur => camera.Blur = blur, Ease.CubicOut).Named("CameraBlur");
        else
            camera.Blur = size;
    }
}
