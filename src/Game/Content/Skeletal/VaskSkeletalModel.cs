using System.Collections;
using System.Numerics;

namespace Lanelight.Content;

/// <summary>
/// A figure on bones in the scene, beside a <see cref="SkeletonRenderer"/>. Size, colour and order may be set at any time;
/// animations, skins and flips need <see cref="BuildFinalize"/> first.
/// </summary>
public class VaskSkeletalModel : SkeletonAnimation, IVaskSpriteRenderer
{
    /// <summary>The scale in which the map shows its figures.</summary>
    public static readonly Vector2 SCALE_RATIO = new(0.33f);

    Vector2 pixcelSize;
    Color color = Color.White;
    Color multiplicationColor = Color.White;
    int orderInLayer;
    int orderInLayerOffset;
    string sortingLayerName = default(SortingLayer).Name;
    Action<TrackEntry?>? onAnimationCompletedHandler;
    SkeletonRenderer? sRenderer;

    public Vector2 PixcelSize
    {
        get => pixcelSize;
        set
        {
            pixcelSize = value;
            updatePixcelSize();
        }
    }

    public float Width { get => pixcelSize.X; set => PixcelSize = pixcelSize with { X = value }; }

    public float Height { get => pixcelSize.Y; set => PixcelSize = pixcelSize with { Y = value }; }

    public Color BaseColor
    {
        get => color;
        set
        {
            color = value;
            UpdateColor();
        }
    }

    public Color MultiplicationColor
    {
        get => multiplicationColor;
        set
        {
            multiplicationColor = value;
            UpdateColor();
        }
    }

    public int SortingOrder
    {
        get => orderInLayer;
        set
        {
            orderInLayer = value;
            Renderer?.Order = orderInLayer + orderInLayerOffset;
        }
    }

    public int OrderInLayerOffset { get => orderInLayerOffset; set => (orderInLayerOffset, SortingOrder) = (value, orderInLayer); }

    public string SortingLayerName
    {
        get => sortingLayerName;
        set
        {
            sortingLayerName = value;
            Renderer?.SortingLayer = SortingLayer.Named(value);
        }
    }

    public Vector2 Pivot => default;

    /// <summary>0 pauses.</summary>
    public float AnimationTimeScale { get => TimeScale; set => TimeScale = value; }

    public bool FlipX { get => Skeleton is { FlipX: true }; set => Skeleton?.FlipX = value; }

    public bool FlipY { get => Skeleton is { FlipY: true }; set => Skeleton?.FlipY = value; }

    SkeletonRenderer? Renderer => sRenderer.Exists() ? sRenderer : sRenderer = Get<SkeletonRenderer>();

    SkeletonDataAsset Asset => SkeletonDataAsset ?? throw new InvalidOperationException($"{this} has no skeleton data asset");

    public void UpdateColor() => Skeleton?.Color = color * multiplicationColor;

    /// <summary>Nothing is grouped with a skeleton: set <see cref="SortingOrder"/> instead.</summary>
    public void SetOrderInLayerOfGroup(int orderInLayer) { }

    public void SetSortingLayerNameOfGroup(string sortingLayerName) { }

    public void UpdateProperty()
    {
        UpdateColor();
        updatePixcelSize();
        (SortingOrder, SortingLayerName) = (orderInLayer, sortingLayerName);
    }

    /// <summary>Builds the skeleton anew from the asset as it is now; what was playing is dropped.</summary>
    public void BuildFinalize()
    {
        Initialize(overwrite: true);
        UpdateProperty();
        State?.Complete -= onAnimationCompleted;
        State?.Complete += onAnimationCompleted;
    }

    public void Setup() => BuildFinalize();

    public void AttachAnimationAsset(SkeletonFile animAsset)
    {
        (Asset.File, StartingAnimation) = (animAsset, "");
        Asset.Reset();
    }

    public void AttachTexture(int index, SkeletonAtlas atlasAsset)
    {
        Asset.Atlases[index] = atlasAsset;
        Asset.Reset();
    }

    /// <summary>Shows after the next <see cref="BuildFinalize"/>. A failure is only logged.</summary>
    public void ReplaceTexture(int index, SkeletonAtlas atlasAsset)
    {
        try
        {
            Asset.Atlases[index] = atlasAsset;
            Asset.Replace();
        }
        catch (Exception e) when (e is IndexOutOfRangeException or InvalidOperationException)
        {
            Log.Error(e.Message + e.Source + e.StackTrace);
        }
    }

    public void ChangeSkin(string skinName)
    {
        Skeleton?.SetSkin(skinName);
        Skeleton?.SetSlotsToSetupPose();
    }

    public TrackEntry? ChangeAnimation(string animationName, bool loop, Action<TrackEntry?>? onComplete = null, float blendDuration = 0) =>
        ChangeAnimation(0, animationName, loop, onComplete, blendDuration);

    /// <param name="onComplete">
    /// Hears of the end of every animation and cycle until the next change. If this one can't be played, it is called once with
    /// none in the next frame, and the handler from before stays.
    /// </param>
    /// <param name="blendDuration">Seconds of the animation's mix that count as over already.</param>
    /// <returns>None after a logged error.</returns>
    public TrackEntry? ChangeAnimation(
        int trackIndex, string animationName, bool loop, Action<TrackEntry?>? onComplete = null, float blendDuration = 0)
    {
        try
        {
            var state = State ?? throw new InvalidOperationException($"{this} can't play {animationName} before it is built");
            var entry = state.SetAnimation(trackIndex, animationName, loop);
            (entry.MixTime, onAnimationCompletedHandler) = (blendDuration, onComplete);
            return entry;
        }
        catch (Exception e) when (e is ArgumentException or InvalidOperationException)
        {
            Log.Error(e.Message);
            if (onComplete != null)
                VaskSkeletalUtil.Instance.StartRoutine(ReportFailure(onComplete));
            return null;
        }
    }

    public SkeletalAnimation? GetCurrentAnimation(int trackIndex) => State?.GetCurrent(trackIndex)?.Animation;

    public SkeletalAnimation? FindAnimation(string animationName) => State?.Data.File.FindAnimation(animationName);

    /// <summary>It isn't drawn any more. Its textures go, unless another model still shows them.</summary>
    public void Unload() => Clear();

    void updatePixcelSize()
    {
        if (Skeleton?.Data is { Width: not 0, Height: not 0 } data)
            Object.Scale = pixcelSize / new Vector2(data.Width, data.Height);
    }

    void onAnimationCompleted(TrackEntry entry) => onAnimationCompletedHandler?.Invoke(entry);

    IEnumerator ReportFailure(Action<TrackEntry?> onComplete)
    {
        yield return null;
        if (this.Exists())
            onComplete(null);
    }
}
