using Lanelight.Content;

namespace Lanelight.Frame;

/// <summary>
/// A small picture of something that the player owns or may get. It loads by itself, and can be tapped and held. Its
/// class builds its template.
/// </summary>
public abstract class ThumbnailBase : UITextureLoader
{
    public enum ThumbnailSizeType { L, M, SL, SM, S }

    protected ThumbnailBase() => AdjustTextureSize = false;

    /// <summary>Turns while the picture is on its way.</summary>
    public SceneObject? LoadingContainer { get; init; }

    public VaskUIButton? Button => Get<VaskUIButton>();

    /// <summary>Loads the picture; the callback also comes when there is none.</summary>
    public abstract void LoadThumbnail(Action? onFinish = null);

    public void SetThumbnailSize(ThumbnailSizeType sizeType) => Object.Sized(sizeType switch
    {
        ThumbnailSizeType.L => 1,
        ThumbnailSizeType.M => 0.8f,
        ThumbnailSizeType.SM => 0.6f,
        ThumbnailSizeType.SL => 0.4f,
        _ => 0.35f,
    });

    public virtual void HideThumbnail() => ClearTexture();

    public void EnableButton() => Button?.Enabled = true;

    public void DisableButton() => Button?.Enabled = false;

    public void EnableCollider() => SetColliders(true);

    /// <summary>Touches go through to what lies behind.</summary>
    public void DisableCollider() => SetColliders(false);

    protected abstract void onClickThumbnail();

    protected abstract void onLongTapThumbnail();

    protected override void OnWake()
    {
        showLoading(false);
        if (Button is not { } button)
            return;
        // A copy brings these calls along.
        button.OnClickEvent -= onClickThumbnail;
        button.OnClickEvent += onClickThumbnail;
        button.OnLongPressEventList -= onLongTapThumbnail;
        button.OnLongPressEventList += onLongTapThumbnail;
    }

    /// <summary>A reused thumbnail never shows its old picture while the new one is on its way.</summary>
    protected void LoadPicture(string bundleName, string fileName, Action? onFinish)
    {
        ClearTexture();
        showLoading(true);
        Load(bundleName, fileName, End, End);

        void End(ItemElement element)
        {
            showLoading(false);
            onFinish?.Invoke();
        }
    }

    protected void showLoading(bool isShown) => LoadingContainer?.Active = isShown;

    void SetColliders(bool areEnabled)
    {
        foreach (var collider in Object.GetAllBelow<BoxCollider>(withInactive: true))
            collider.Enabled = areEnabled;
    }
}

public static class ThumbnailFactory
{
    public static T Instantiate<T>(SceneObject parent, string objectName) where T : ThumbnailBase, ITemplate =>
        WidgetUtil.InstantiateTemplate(T.Template, parent, objectName).Get<T>()!;
}
