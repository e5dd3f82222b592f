/*
 * Moves the blur of the object's image to 1 or 0 from whatever it is now, so a reversal halfway
 * doesn't jump.
 */
namespace Lanelight.Frame;

/// <summary>Blurs the picture on its object, and makes it sharp again.</summary>
public sealed class FastImageBlurController : Component
{
    public void AttachFastBlur(float sequenceTime) => Blur(1, sequenceTime);

    public void DettachFastBlur(float sequenceTime) => Blur(0, sequenceTime);

    void Blur(float strength, float seconds)
    {
        var picture = Get<Image>()!;
        // An unfinished tween would go on writing over the new blur.
        Object.StopTween("BlurImage");
        if (seconds > 0 && Object.Active)
            Object.Animate(picture.Blur, strength, seconds, blur => picture.Blur = blur, Ease.CubicOut).Named("BlurImage");
        else
            picture.Blur = strength;
    }
}
