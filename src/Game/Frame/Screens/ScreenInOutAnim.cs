using System.Numerics;

namespace Lanelight.Frame;

/// <summary>Moves a screen in or out, once. Set it up and give it its ends before it plays; there it stands at the first one.</summary>
public interface IScreenInOutAnim
{
    /// <summary>The callback comes at the end, and never when the animation was destroyed before.</summary>
    void Play(Action? callback);

    void Setup(SceneObject obj);

    /// <summary>The first and last place or size, for those that move or grow.</summary>
    void SetVector(Vector3 start, Vector3 end);

    /// <summary>The first and last opacity, for those that fade.</summary>
    void SetValue(float start, float end);

    void Destory();
}

public abstract class ScreenInOutAnimBase : IScreenInOutAnim
{
    protected const float animationTime = 0.2f;

    Tween? tween;

    protected SceneObject attachObject { get; private set; } = null!;

    public void Play(Action? callback)
    {
        var own = tween = Begin();
        own.Then(() =>
        {
            if (own.HasArrived)
                callback?.Invoke();
        });
    }

    public virtual void Setup(SceneObject obj) => attachObject = obj;

    public virtual void SetVector(Vector3 start, Vector3 end) { }

    public virtual void SetValue(float start, float end) { }

    public void Destory() => tween?.Stop();

    protected abstract Tween Begin();
}

public sealed class ScreenSlideInOut : ScreenInOutAnimBase
{
    Vector3 end;

    public override void SetVector(Vector3 start, Vector3 end)
    {
        this.end = end;
        attachObject.Position = start;
        attachObject.Jump();
    }

    protected override Tween Begin() => attachObject.MoveTo(end, animationTime, Ease.CubicOut).Unscaled();
}

public sealed class ScreenScaleInOut : ScreenInOutAnimBase
{
    Vector2 end;

    public override void SetVector(Vector3 start, Vector3 end)
    {
        this.end = new Vector2(end.X, end.Y);
        attachObject.Scale = new Vector2(start.X, start.Y);
        attachObject.Jump();
    }

    protected override Tween Begin() => attachObject.ScaleTo(end, animationTime, Ease.QuadIn).Unscaled();
}

public sealed class ScreenAlphaInOut : ScreenInOutAnimBase
{
    float end;

    /// <summary>A screen without a panel gets one for good.</summary>
    public override void Setup(SceneObject obj)
    {
        base.Setup(obj);
        if (obj.Get<Panel>() == null)
            obj.Add(new Panel { Depth = Panel.Of(obj)?.Depth ?? 0 });
    }

    public override void SetValue(float start, float end)
    {
        this.end = end;
        attachObject.Get<Panel>()!.Alpha = start;
    }

    protected override Tween Begin() => attachObject.FadeTo(end, animationTime, Ease.Linear);
}
