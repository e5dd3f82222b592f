using System.Collections;
using System.Numerics;
using Lanelight.Engine.Deforming;

namespace Lanelight.Content;

/// <summary>
/// A half-figure that breathes, blinks, moves and speaks. Run <see cref="LoadModelFromLocalCache"/>, test <see cref="IsLoadSuccess"/>,
/// then set its opacity and <see cref="IsRender"/>. At the UI root's origin it stands on the screen's lower edge, whatever the window's
/// shape.
/// </summary>
public sealed partial class VaskDeformModel : Component
{
    public const float FADE_OPACITY_TIME = 0.1f;

    const float BreathClockPeriod = 360;

    DeformRenderer renderer = null!;
    UIRoot? uiRoot;
    DeformModel? model;
    DeformPhysics? physics;
    EyeBlink? eyeBlink;
    Matrix3x2 modelMatrix;
    Vector3 textureColor = Vector3.One;
    float opacity = 1;
    float deltaDegree;
    Routine? opacityFade;
    Routine? colorFade;
    float lastMotionEyeParamL;
    float lastMotionEyeParamR;

    public enum SideHorizonal { Left, Center, Right }

    public enum SideVertical { Top, Center, Bottom }

    public SideHorizonal horizonal { get; init; } = SideHorizonal.Center;

    public SideVertical vertical { get; init; } = SideVertical.Center;

    /// <summary>The length of the canvas's longer side, where the screen is 2 high.</summary>
    public float modelScale { get; init; } = 2.5f;

    /// <summary>Moves the figure within its object: x to the right, z upwards.</summary>
    public Vector3 innerPositionOffset { get; init; }

    /// <summary>Whether it is drawn. Hidden and without a running motion it costs next to nothing.</summary>
    public bool IsRender
    {
        get;
        set
        {
            field = value;
            if (!value)
                renderer?.Model = null;
        }
    }

    /// <summary>This and the next two are there once the model has loaded.</summary>
    public VaskDeformMotionManager? Motion { get; private set; }

    public VaskDeformExpressionManager? Expression { get; private set; }

    public VaskDeformVoice? Voice { get; private set; }

    /// <summary>As they stood at the end of the last step.</summary>
    public DeformParameters? Parameters => model?.Parameters;

    public void SetColor(float r, float g, float b)
    {
        if ((setupState & SETUP_STATE_LOADED_TEXTURE) != 0)
            updateTextureColor(new(r, g, b));
    }

    /// <summary>Replaces a running colour fade, whose callback then never comes.</summary>
    public void FadeColor(float r, float g, float b, float duration, Action? callback = null)
    {
        if ((setupState & SETUP_STATE_LOADED_TEXTURE) == 0)
            return;
        colorFade?.Stop();
        colorFade = StartRoutine(fadeColor(new(r, g, b), duration, callback));
    }

    /// <summary>Ignored before the model has loaded.</summary>
    public void SetOpacity(float opacity) => updateOpacity(opacity);

    public void FadeOpacity(float target, float duration, Action? callback = null) => FadeOpacity(target, duration, 0, callback);

    /// <summary>
    /// Replaces a running opacity fade, whose callback then never comes. Even without a delay it begins in the next frame.
    /// </summary>
    public void FadeOpacity(float target, float duration, float delay, Action? callback)
    {
        if (model == null)
            return;
        opacityFade?.Stop();
        opacityFade = StartRoutine(fadeOpacity(target, duration, delay, callback));
    }

    protected override void OnWake() => renderer = Get<DeformRenderer>() ?? Object.Put(new DeformRenderer());

    protected override void OnStart() => uiRoot = Object.GetAbove<UIRoot>();

    protected override void OnUpdate()
    {
        if (!IsLoadSuccess || model == null)
            return;
        deltaDegree += Time.Delta;
        if (deltaDegree > BreathClockPeriod)
            deltaDegree -= BreathClockPeriod;

        model.Parameters.Restore();
        var isMoving = Motion!.updateParam(model);
        if (!isMoving && IsRender)
            eyeBlink!.Update(model, lastMotionEyeParamL, lastMotionEyeParamR);
        model.Parameters.Save();
        if (!isMoving && !IsRender)
        {
            physics?.Update(model);
            return;
        }

        Expression!.updateParam(model);
        physics?.Update(model);
        updateBreath(model);
        Voice!.UpdateParam();

        // Whoever waited for the end of the voice may have released the model just now.
        if (model == null)
            return;
        updateMatrix(model);
        model.Update();
        renderer.Model = IsRender ? model : null;
    }

    /// <summary>Blinking goes on from the openness that the motion left.</summary>
    void onFinishedMotion(CurrentMotion motionData) =>
        (lastMotionEyeParamL, lastMotionEyeParamR) = (model!.Parameters[EyeBlink.LeftEye], model.Parameters[EyeBlink.RightEye]);

    void updateBreath(DeformModel shown) => shown.Parameters.Set("BREATH", 0.5f + 0.5f * MathF.Sin(2 * deltaDegree));

    void initModelMatrix(Vector2 canvas)
    {
        var scale = modelScale / MathF.Max(canvas.X, canvas.Y);
        modelMatrix = Matrix3x2.CreateScale(scale, -scale) * Matrix3x2.CreateTranslation((int)horizonal - 1, (int)vertical - 1);
    }

    /// <summary>Takes the UI root's scale out again, so that the figure keeps its share of the screen's height.</summary>
    void updateMatrix(DeformModel shown) => shown.Matrix = modelMatrix
        * Matrix3x2.CreateScale(uiRoot.Exists() ? 1 / uiRoot.Object.Scale.X : 1)
        * Matrix3x2.CreateTranslation(innerPositionOffset.X, innerPositionOffset.Z);

    void updateTextureColor(Vector3 color)
    {
        textureColor = color;
        for (var slot = 0; slot < textureNumber; slot++)
            model?.SetTextureColor(slot, color.X, color.Y, color.Z);
    }

    void updateOpacity(float value)
    {
        if (model == null)
            return;
        opacity = value;
        for (var i = 0; i < model.PartIds.Count; i++)
            model.SetPartOpacity(model.PartIds[i], value);
    }

    IEnumerator fadeColor(Vector3 target, float duration, Action? callback)
    {
        var start = textureColor;
        for (var time = 0f; time < duration; time += Time.Delta)
        {
            updateTextureColor(Between.At(start, target, time / duration));
            yield return null;
        }
        updateTextureColor(target);
        callback?.Invoke();
    }

    IEnumerator fadeOpacity(float target, float duration, float delay, Action? callback)
    {
        yield return Wait.Seconds(delay);
        var start = opacity;
        for (var time = 0f; time < duration; time += Time.Delta)
        {
            updateOpacity(Between.At(start, target, time / duration));
            yield return null;
        }
        updateOpacity(target);
        callback?.Invoke();
    }
}
