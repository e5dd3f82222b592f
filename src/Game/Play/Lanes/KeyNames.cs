namespace Lanelight.Play;

/// <summary>Names each lane's key below its button, from when the lanes come in until the player has hit a note.</summary>
public sealed class KeyNames : PlayPart
{
    const float FadeDelay = 2.5f, FadeSeconds = 0.5f;

    /// <summary>The height of the names in the drawings, and the distance between two lanes there.</summary>
    const float Y = 688, LanePitch = 170;

    readonly Panel panel = new() { Alpha = 0 };
    bool isKnown;

    public static SceneObject Template()
    {
        var names = Enumerable.Range(0, BMSDefine.GameButtonCount).Select(lane => PlayTemplates.Text($"Key{lane + 1}",
            LaneKeys.NameOf(lane, Fonts.Heavy), 28, Fonts.Heavy, Palette.Paper, 667 + (lane - 3) * LanePitch, Y).Within(LanePitch - 40));
        var part = new KeyNames();
        return Group("KeyNames", [.. names.Select(name => name.Outlined(Palette.Night, 3).Object)]).Add(part.panel).Add(part);
    }

    public override void OnAwakeEnd() =>
        InGameManager_.OnJudgeNote += (_, _, result, _) => isKnown |= result > NoteResultType.Miss;

    public override void IntroAnimation() => Object.FadeTo(1, FadeSeconds).After(FadeDelay);

    public override void ExecUpdate(float deltaTime)
    {
        if (isKnown && panel.Alpha > 0)
            panel.Alpha = Math.Max(0, panel.Alpha - deltaTime / FadeSeconds);
    }
}
