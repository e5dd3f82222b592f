using Lanelight.Content;

namespace Lanelight.Frame;

/// <summary>
/// A small picture of something that the player owns or may get. It loads by itself, and can be tapped and held. Its
/// class builds its template.
/// </summary>
public abstract class ThumbnailBase : UITextureLoader
{
    public enum ThumbnailSizeType { L, M, SL, SM, S }

    /// <summary>Width and height in size L.</summary>
    public const float Side = 160;

    protected ThumbnailBase() => SetLoadOption(doCache: true, showIndicator: false, unloadAB: false, adjustTextureSize: false);

    /// <summary>Turns while the picture is on its way.</summary>
    public SceneObject? LoadingContainer => Object.Child("Loading");

    public VaskUIButton? Button => Get<VaskUIButton>();

    /// <summary>Loads the picture; the callback also comes when there is none.</summary>
    public abstract void LoadThumbnail(Action<ItemElement>? onFinish = null);

    public void SetThumbnailSize(ThumbnailSizeType sizeType) => Object.Sized(sizeType switch
    {
        ThumbnailSizeType.L => 1,
        ThumbnailSizeType.M => 0.8f,
        ThumbnailSizeType.SM => 0.6f,
        ThumbnailSizeType.SL => 0.4f,
        _ => 0.35f,
    });

    /// <summary>For where the number stands beside it in words.</summary>
    public virtual ThumbnailBase WithoutQuantity() => this;

    public virtual void HideThumbnail()
    {
        ClearTexture();
        showLoading(false);
    }

    public void SetEnabledThumbnailButton(bool isEnable) => Button?.Enabled = isEnable;

    public void EnableButton() => Button?.Enabled = true;

    public void DisableButton() => Button?.Enabled = false;

    public void EnableCollider() => SetColliders(true);

    /// <summary>Touches go through to what lies behind.</summary>
    public void DisableCollider() => SetColliders(false);

    /// <summary>Drags that begin on it scroll the view that it lies in.</summary>
    public void AddDragScrollView()
    {
        if (Get<DragToScroll>() == null && Object.GetAbove<ScrollView>() is { } view)
            Object.Add(new DragToScroll { View = view });
    }

    protected abstract void onClickThumbnail();

    protected abstract void onLongTapThumbnail();

    protected override void OnWake()
    {
        if (Button is not { } button)
            return;
        // A copy brings these calls along.
        button.OnClickEvent -= onClickThumbnail;
        button.OnClickEvent += onClickThumbnail;
        button.OnLongPressEventList -= onLongTapThumbnail;
        button.OnLongPressEventList += onLongTapThumbnail;
    }

    /// <summary>A reused thumbnail never shows its old picture while the new one is on its way.</summary>
    protected void LoadPicture(string bundleName, string fileName, Action<ItemElement>? onFinish)
    {
        ClearTexture();
        showLoading(true);
        Load(bundleName, fileName, End, End);

        void End(ItemElement element)
        {
            showLoading(false);
            onFinish?.Invoke(element);
        }
    }

    protected void showLoading(bool isShown) => LoadingContainer?.Active = isShown;

    void SetColliders(bool areEnabled)
    {
        foreach (var collider in Object.GetAllBelow<BoxCollider>(withInactive: true))
            collider.Enabled = areEnabled;
    }
}

/// <summary>A thumbnail that tells its owner of taps and long presses.</summary>
public abstract class ThumbnailBase<TSelf> : ThumbnailBase where TSelf : ThumbnailBase<TSelf>
{
    Action<TSelf>? onClick;
    Action<TSelf>? onLongTap;

    public void RegisterClickCallback(Action<TSelf>? onClick, Action<TSelf>? onLongTap) =>
        (this.onClick, this.onLongTap) = (onClick, onLongTap);

    public void RegisterThumbnailLongTapCallback(Action<TSelf>? onLongTap) => this.onLongTap = onLongTap;

    protected override void onClickThumbnail() => onClick?.Invoke((TSelf)this);

    protected override void onLongTapThumbnail() => onLongTap?.Invoke((TSelf)this);
}

public static class ThumbnailFactory
{
    public static T Instantiate<T>(SceneObject parent, string objectName) where T : ThumbnailBase, ITemplate =>
        WidgetUtil.InstantiateTemplate(T.Template, parent, objectName).Get<T>()!;
}
