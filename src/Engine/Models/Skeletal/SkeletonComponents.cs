namespace Lanelight.Engine;

/// <summary>Builds a skeleton from an asset and moves it in every step; a <see cref="SkeletonRenderer"/> on its object draws it.</summary>
public class SkeletonAnimation : Component
{
    public SkeletonDataAsset? SkeletonDataAsset { get; set; }

    /// <summary>The name of the skin that the skeleton is built with; empty for the default skin.</summary>
    public string InitialSkinName { get; set; } = "";

    /// <summary>The animation that plays once the skeleton is built; may be empty.</summary>
    public string StartingAnimation { get; set; } = "";

    public bool StartingLoop { get; set; }

    /// <summary>The speed of the animations as a factor; 0 pauses.</summary>
    public float TimeScale { get; set; } = 1;

    public Skeleton? Skeleton { get; private set; }

    public AnimationState? State { get; private set; }

    /// <summary>Builds skeleton and state, unless they exist and are not to be overwritten, or there is nothing to build from.</summary>
    public void Initialize(bool overwrite)
    {
        if ((Skeleton != null && !overwrite) || SkeletonDataAsset?.GetSkeletonData() is not { } data)
            return;
        Skeleton?.ReleaseTextures();
        (Skeleton, State) = (new Skeleton(data), new AnimationState(data));
        try
        {
            if (InitialSkinName.Length > 0)
                Skeleton.SetSkin(InitialSkinName);
            if (StartingAnimation.Length > 0)
                State.SetAnimation(0, StartingAnimation, StartingLoop);
        }
        catch (ArgumentException e)
        {
            Log.Error(e.Message);
        }
    }

    /// <summary>Drops skeleton and state: nothing is drawn until it is built again.</summary>
    protected void Clear()
    {
        Skeleton?.ReleaseTextures();
        (Skeleton, State) = (null, null);
    }

    protected internal override void OnWake() => Initialize(overwrite: false);

    protected internal override void OnLateUpdate()
    {
        var seconds = Time.Delta * TimeScale;
        State?.Update(seconds);
        // A listener may have unloaded or rebuilt it.
        if (Skeleton == null)
            return;
        State!.Apply(Skeleton);
        Skeleton.Update(seconds);
    }

    protected internal override void OnDestroy() => Clear();

    internal override void OnCopied()
    {
        if (Skeleton != null)
            (Skeleton, State) = (Skeleton.Twin(), new AnimationState(Skeleton.Data));
    }
}

/// <summary>Draws the skeleton of its object, which stands on the object's place.</summary>
public sealed class SkeletonRenderer : Drawable
{
    SkeletonAnimation? source;

    public override Box Bounds => Skeleton?.Data is { } data ? new Box(-data.Width / 2, 0, data.Width, data.Height) : default;

    Skeleton? Skeleton => (source ??= Get<SkeletonAnimation>())?.Skeleton;

    protected internal override void Draw(Canvas canvas, float alpha) => Skeleton?.Draw(canvas, alpha);
}

/// <summary>A skeleton among the widgets of the interface. It stands on its object's place, as high as the widget is.</summary>
public abstract class SkeletonWidget : Widget
{
    protected SkeletonWidget(SkeletonData data)
    {
        Pivot = new(0.5f, 0);
        (Skeleton, State) = (new Skeleton(data), new AnimationState(data));
    }

    /// <summary>The speed of the animations as a factor; 0 pauses.</summary>
    public float Speed { get; set; } = 1;

    public Skeleton Skeleton { get; private set; }

    protected AnimationState State { get; private set; }

    /// <summary>Exchanges the figure's pictures and measures; what plays goes on.</summary>
    protected void Dress(SkeletonAtlas? atlas)
    {
        Skeleton.ReleaseTextures();
        Skeleton = new Skeleton(new SkeletonData(State.Data.File, atlas)) { FlipX = Skeleton.FlipX };
    }

    /// <summary>Shows the present moment of its animations at once, without waiting for the next step.</summary>
    protected void ShowPose(float seconds = 0)
    {
        State.Apply(Skeleton);
        Skeleton.Update(seconds);
    }

    protected internal override void OnLateUpdate()
    {
        State.Update(Time.Delta * Speed);
        ShowPose(Time.Delta * Speed);
    }

    protected internal override void OnDestroy() => Skeleton.ReleaseTextures();

    protected internal override void Draw(Canvas canvas, float alpha)
    {
        var before = canvas.Transform;
        canvas.Transform = System.Numerics.Matrix3x2.CreateScale(Height / Skeleton.Data.Height) * before;
        Skeleton.Color = Color;
        Skeleton.Draw(canvas, alpha);
        canvas.Transform = before;
    }

    internal override void OnCopied() => (Skeleton, State) = (Skeleton.Twin(), new AnimationState(Skeleton.Data));
}
