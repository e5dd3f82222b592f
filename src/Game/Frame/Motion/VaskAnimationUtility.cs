using System.Collections;
using System.Globalization;
using Lanelight.Content;

namespace Lanelight.Frame;

/// <summary>Routines with which results are told; whoever starts one owns it.</summary>
public static class VaskAnimationUtility
{
    /// <summary>Reveals a number digit by digit from the ones on, each rolling up from 1, with grey zeros before it.</summary>
    public static IEnumerator CountUpLabel(Label label, int targetValue, int maxDigit, ColorUtility.StringColorType colorType,
        Action<Label>? onFinish = null)
    {
        var shown = "";
        for (var rest = targetValue; rest > 0; rest /= 10)
        {
            for (var digit = 1; digit < rest % 10; digit++)
            {
                StringUtility.SetLabelNumberZeroFill(label, digit + shown, maxDigit, colorType);
                yield return null;
            }
            shown = rest % 10 + shown;
            StringUtility.SetLabelNumberZeroFill(label, shown, maxDigit, colorType);
            yield return null;
        }
        StringUtility.SetLabelNumberZeroFill(label, targetValue.ToString(CultureInfo.InvariantCulture), maxDigit, colorType);
        onFinish?.Invoke(label);
    }

    /// <summary>The sound of a filling gauge, every so many frames.</summary>
    public static IEnumerator PlayGaugeSE(float duration, string soundKey, int intervalFrame)
    {
        var frames = 0;
        for (var passed = 0f; passed < duration; passed += Time.Delta)
        {
            if (++frames % Math.Max(1, intervalFrame) == 0)
                SoundManager.Instance?.PlaySEOneShot(soundKey);
            yield return null;
        }
    }

    /// <summary>Lets dots grow after a word, without an end: from none to one less than the count, then from none again.</summary>
    public static IEnumerator playPeriodIncreaseAnimation(Label label, string fixedLabel, float interval, int periodMaxCount)
    {
        var periods = 0;
        while (true)
        {
            yield return Wait.Seconds(interval);
            periods = (periods + 1) % periodMaxCount;
            label.Text = fixedLabel + new string('.', periods);
        }
    }
}
