namespace Lanelight.Tutorial;

/// <summary>Keeps a highlight of its own on an object that another camera shows, while that camera scrolls and zooms.</summary>
public sealed class TutorialHighlightHUD : Component
{
    TutorialHighlight? highLight;
    SceneObject? targetTransform;
    Camera? srcCamera, destCamera;
    float distanceBase;

    /// <summary>Mask size and distance hold for a source camera of size 1. A second call replaces the first highlight.</summary>
    public void Setup(SceneObject target, Camera srcCamera, Camera destCamera, int maskWidth, int maskHeight, float distance)
    {
        CloseHighlight();
        (targetTransform, this.srcCamera, this.destCamera, distanceBase) = (target, srcCamera, destCamera, distance);
        var parent = TutorialHighlight.DefaultParent;
        highLight = TutorialHighlight.Create(parent);
        highLight.Init(parent);
        highLight.SetArrow(Object, 0, distance);
        if (maskWidth + maskHeight >= 1)
            highLight.HighLight(maskWidth, maskHeight);
        Follow();
    }

    /// <summary>Closes the highlight and removes this component.</summary>
    public void Destroy()
    {
        CloseHighlight();
        Remove();
    }

    protected override void OnLateUpdate() => Follow();

    protected override void OnDestroy() => CloseHighlight();

    void Follow()
    {
        if (!highLight.Exists())
            return;
        if (!targetTransform.Exists() || !srcCamera.Exists() || !destCamera.Exists())
        {
            Destroy();
            return;
        }
        var place = destCamera.FromCamera(srcCamera, targetTransform.WorldPosition);
        var zoom = 1 / srcCamera.Size;
        highLight.SetArrowPosition(highLight.Object.ToLocal(place), zoom * distanceBase);
        highLight.SetMaskScale(zoom, zoom);
    }

    void CloseHighlight()
    {
        if (highLight.Exists())
            highLight.Close();
        highLight = null;
    }
}
