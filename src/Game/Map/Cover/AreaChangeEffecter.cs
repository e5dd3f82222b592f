using System.Numerics;

namespace Lanelight.Map;

/// <summary>Covers the screen between two areas: a hole closes on one point, and opens again on another.</summary>
public sealed class AreaChangeEffecter : Component
{
    public enum State { None, FadeIn, FadeOut, FadeOutFinished }

    /// <summary>At this scale the hole is larger than the screen.</summary>
    const float maxScale = 10;
    const float OpeningSeconds = 0.75f, ClosingSeconds = 0.5f;

    /// <summary>A screen that has been closed for so many seconds tells that something is under way.</summary>
    const float Patience = 0.6f;

    readonly SceneObject waiting = LoadingLanes("Waiting").Hidden();
    Tween? ts;
    float closed;

    public required HoleCover maskTexture { get; init; }

    public State CurrentState { get; private set; }

    public bool IsActive => CurrentState != State.None;

    /// <summary>The shape of the hole.</summary>
    public SpriteImage? MaskTextureBody { get => maskTexture.Hole; set => maskTexture.Hole = value; }

    public static AreaChangeEffecter Template()
    {
        var star = Art.Texture("Images/Cover/star");
        var mask = Group("Mask").Hidden().Put(new HoleCover
        {
            Size = new(1500, 1100),
            Color = Palette.Dusk,
            Hole = SpriteImage.Of(star, star.Scale),
            HoleSize = new(440),
        });
        var effecter = new AreaChangeEffecter { maskTexture = mask };
        return Group("AreaChangeEffecter", mask, effecter.waiting).Add(new Panel { Depth = 5 }).Put(effecter);
    }

    public void SetMaskTextureSize(float width, float height) => maskTexture.HoleSize = new(width, height);

    /// <summary>Opens from a closed screen.</summary>
    public void FadeIn(Vector3 worldPosition, Action? onFinish = null) =>
        Play(State.FadeIn, Object.ToLocal(worldPosition), 0, OpeningSeconds, Ease.CubicIn, () =>
        {
            Reset();
            onFinish?.Invoke();
        });

    /// <summary>Closes, and stays closed until <see cref="FadeIn"/> or <see cref="Reset"/>.</summary>
    public void FadeOut(Vector3 localPosition, Action? onFinish = null) =>
        Play(State.FadeOut, localPosition, maxScale, ClosingSeconds, Ease.CubicOut, () =>
        {
            CurrentState = State.FadeOutFinished;
            onFinish?.Invoke();
        });

    /// <summary>Takes the cover away at once; a fade that is running doesn't call back.</summary>
    public void Reset()
    {
        Stop();
        (CurrentState, maskTexture.Object.Active) = (State.None, false);
    }

    /// <summary>Covers the screen at once.</summary>
    public void Fill() => (maskTexture.HoleScale, maskTexture.Object.Active) = (0, true);

    protected override void OnUpdate()
    {
        closed = CurrentState == State.FadeOutFinished ? closed + Time.Delta : 0;
        waiting.Active = closed > Patience;
    }

    /// <summary>A fade that is replaced doesn't call back.</summary>
    void Play(State state, Vector3 center, float from, float seconds, Curve curve, Action onFinished)
    {
        Stop();
        (CurrentState, maskTexture.Object.Active) = (state, true);
        (maskTexture.HoleCenter, maskTexture.HoleScale) = (new(center.X, center.Y), from);
        var fade = ts = Object.Animate(from, maxScale - from, seconds, scale => maskTexture.HoleScale = scale, curve);
        fade.Then(() =>
        {
            if (ts == fade)
                onFinished();
        });
    }

    void Stop()
    {
        ts?.Stop();
        ts = null;
    }
}
