using Lanelight.Engine.Formats;

namespace Lanelight.Content;

/// <summary>Shows a picture of a bundle, downloaded first where needed. Only the latest request shows and calls back.</summary>
public abstract class TextureLoader : Component
{
    public sealed record BundleContainor(string bundleName, string fileName);

    /// <summary>Returns whether the picture that has arrived is to be shown.</summary>
    public delegate bool PreFinishHandler(ItemElement element);

    ItemElement? pending;
    Action<ItemElement>? onFinish;
    Action<ItemElement>? onError;

    /// <summary>The faint, even tint that stands where a picture can't be had.</summary>
    public static Texture StandIn { get; } = new(new Picture(1, 1, [20, 19, 28, 40]));

    /// <summary>Loaded when the component starts.</summary>
    public BundleContainor? onStartLoadAsset { get; init; }

    public bool DoCache { get; set; } = true;

    /// <summary>Whether the network indicator shows while the bundle is downloaded.</summary>
    public bool ShowIndicator { get; set; } = true;

    /// <summary>Whether the bundle is closed once the picture is there.</summary>
    public bool UnloadAssetBundle { get; set; } = true;

    /// <summary>Whether what shows the picture takes the size that it was drawn in.</summary>
    public bool AdjustTextureSize { get; set; } = true;

    public PreFinishHandler? OnPreFinish { private get; set; }

    /// <summary>Of the request that ended last.</summary>
    public LoadStatus Status { get; private set; }

    /// <summary>Of the picture that shows.</summary>
    public string BundleName { get; private set; } = "";

    public string FileName { get; private set; } = "";

    /// <summary>Whether there is something to show the picture in.</summary>
    protected abstract bool HasTarget { get; }

    /// <summary>A cached picture shows and calls back before this returns; until another one arrives, the present one stays.</summary>
    public void Load(string bundleName, string fileName, Action<ItemElement>? onFinish = null, Action<ItemElement>? onError = null)
    {
        AbortPending();
        if (!HasTarget)
        {
            new ItemElement(SpotAssetManager.LoadMode.AllLoad, bundleName, fileName, DoCache, ShowIndicator, onError)
                .Finish(LoadStatus.Error);
            return;
        }
        (this.onFinish, this.onError) = (onFinish, onError);
        var request = SpotAssetManager.Instance.LoadAsset(bundleName, fileName, DoCache, ShowIndicator, onLoadFinished);
        if (request.loadStatus != LoadStatus.Success)
            pending = request;
    }

    public void SetLoadOption(bool doCache, bool showIndicator, bool unloadAB, bool adjustTextureSize) =>
        (DoCache, ShowIndicator, UnloadAssetBundle, AdjustTextureSize) = (doCache, showIndicator, unloadAB, adjustTextureSize);

    /// <summary>Shows nothing, and gives up a picture that is still on its way.</summary>
    public void ClearTexture()
    {
        AbortPending();
        (BundleName, FileName) = ("", "");
        if (HasTarget)
            Show(null, adjustSize: false);
    }

    /// <summary>Gives up a picture that is still on its way; the present one stays.</summary>
    public void AbortPending()
    {
        if (pending != null && IsOwn(pending))
            pending.Abort();
        pending = null;
    }

    public void ResetStatus() => Status = LoadStatus.Ready;

    protected abstract void Show(Texture? texture, bool adjustSize);

    /// <summary>A picture that wasn't there at once is about to show.</summary>
    protected virtual void FadeInWhereEmpty() { }

    protected override void OnStart()
    {
        // A copy that was made while the picture was on its way asks for it by itself.
        if (pending != null && !IsOwn(pending))
            Load(pending.bundleName, pending.fileName, onFinish, onError);
        else if (pending == null && Status == LoadStatus.Ready && onStartLoadAsset is ({ Length: > 0 } bundle, { Length: > 0 } file))
            Load(bundle, file);
    }

    protected override void OnDestroy() => AbortPending();

    bool IsOwn(ItemElement request) => request.onLoadFinished?.Target == this;

    void onLoadFinished(ItemElement element)
    {
        var isLate = pending != null;
        pending = null;
        if (!this.Exists())
            return;
        if (element.Texture is not { } texture)
        {
            Fail(element);
            return;
        }
        Status = LoadStatus.Success;
        if (OnPreFinish?.Invoke(element) != false)
        {
            if (isLate)
                FadeInWhereEmpty();
            Show(texture, AdjustTextureSize);
            (BundleName, FileName) = (element.bundleName, element.fileName);
        }
        if (UnloadAssetBundle)
            element.UnloadBundle();
        onFinish?.Invoke(element);
    }

    void Fail(ItemElement element)
    {
        if (element.loadedResource != null)
            Log.Error($"'{element.fileName}' of {element.bundleName} is no picture");
        Status = element.loadStatus = LoadStatus.Error;
        (BundleName, FileName) = ("", "");
        Show(StandIn, adjustSize: false);
        onError?.Invoke(element);
    }
}

/// <summary>Loads a picture into an image of the interface.</summary>
public class UITextureLoader : TextureLoader
{
    const float FadeSeconds = 0.12f;

    Image? texture;
    float fade = 1;
    float fullAlpha;

    /// <summary>The image on the same object, unless another one is set.</summary>
    public Image Texture
    {
        get => (texture ??= Get<Image>())!;
        init => texture = value;
    }

    protected override bool HasTarget => Texture != null;

    /// <summary>Where nothing is to be seen, the owner has other plans.</summary>
    protected override void FadeInWhereEmpty()
    {
        if (Texture is { Texture: null, Alpha: > 0 } && fade >= 1)
            (fade, fullAlpha, Texture.Alpha) = (0, Texture.Alpha, 0);
    }

    protected override void OnUpdate()
    {
        if (fade >= 1)
            return;
        fade = MathF.Min(1, fade + Time.Delta / FadeSeconds);
        Texture.Alpha = fullAlpha * fade;
    }

    protected override void Show(Texture? texture, bool adjustSize)
    {
        Texture.Texture = texture;
        if (adjustSize && texture != null)
            (Texture.Width, Texture.Height) = (texture.Width / texture.Scale, texture.Height / texture.Scale);
    }
}

/// <summary>Loads a picture into a sprite of the scene.</summary>
public sealed class SpriteTextureLoader : TextureLoader
{
    public SpriteRenderer Texture => Get<SpriteRenderer>()!;

    public VaskSpriteRenderer? VaskSprite => Get<VaskSpriteRenderer>();

    protected override bool HasTarget => Texture != null;

    protected override void Show(Texture? texture, bool adjustSize)
    {
        Texture.Image = texture == null ? null : SpriteImage.Of(texture, texture.Scale);
        // Set even where it stays, since the scale follows from the picture's own size.
        if (VaskSprite is { } sprite && Texture.Image is { } image && (adjustSize || sprite.PixcelSize != default))
            sprite.PixcelSize = adjustSize ? new(image.Width, image.Height) : sprite.PixcelSize;
    }
}
