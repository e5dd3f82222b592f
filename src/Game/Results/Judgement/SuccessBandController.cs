/*
 * Plays a verdict once and then removes itself. Template gives the animator a waiting clip that
 * leads to one of two crossings, depending on the trigger. The crossing moves its word through the
 * ribbon and calls ResultCallBack at its end, which destroys the object and tells OnEnd.
 */
using System.Numerics;
using static Lanelight.Results.ResultTemplates;

namespace Lanelight.Results;

/// <summary>The band that crosses the screen with the verdict. The trigger "success" or "failed" starts it; it goes by itself.</summary>
public sealed class SuccessBandController : Component, ITemplate
{
    /// <summary>
    /// Each word is the trigger, the clip's name and the picture's name at once, so Cross can build
    /// its path from it.
    /// </summary>
    public const string Success = "success", Failed = "failed";

    /// <summary>Below the feet of a room's members.</summary>
    public const float Height = 76;

    const float Seconds = 1.5f;

    public Action? OnEnd { private get; set; }

    public static SceneObject Template()
    {
        var waiting = new Clip("waiting", 0).Then(Success, Success).Then(Failed, Failed);
        var band = Group("Band",
            Fill("Ribbon", Palette.Dusk.WithAlpha(0.8f), 1500, Height),
            PlayPicture(Success, "PlayAtlas", "word_clear", 0.47f).Hidden(),
            PlayPicture(Failed, "PlayAtlas", "word_failed", 0.54f).Hidden());
        // The panel starts at alpha 0, which keeps the ribbon unseen until a crossing fades it in.
        return Group("SuccesBand", band.At(0, -337).KeepsBottom().Add(new Panel { Alpha = 0 }))
            .Add(new SuccessBandController())
            .Add(new Animator { Controller = new AnimatorController(waiting, Cross(Success), Cross(Failed)) });
    }

    [CalledBy(Success, Failed)]
    public void ResultCallBack()
    {
        Object.Destroy();
        OnEnd?.Invoke();
    }

    /// <summary>
    /// The word comes from x 700 to 20 in 0.3 s, drifts to -20 until 1.25 s and is gone at -700
    /// after 1.5 s.
    /// </summary>
    static Clip Cross(string word) => new Clip(word, Seconds)
        .Fade("Band", (0, 0), (0.12f, 1), (Seconds - 0.2f, 1), (Seconds, 0))
        .Scale("Band/Ribbon", (0, new Vector2(1, 0)), (0.2f, Vector2.One, Ease.CubicOut))
        .Show($"Band/{word}", (0, true))
        .Move($"Band/{word}",
            (0, new Vector2(700, 0)), (0.3f, new Vector2(20, 0), Ease.CubicOut),
            (Seconds - 0.25f, new Vector2(-20, 0)), (Seconds, new Vector2(-700, 0), Ease.CubicIn))
        .Call(Seconds, nameof(ResultCallBack));
}
