namespace Lanelight.Play;

/// <summary>The running combo in large figures, whose colour turns warmer as it grows.</summary>
public sealed class Combo : PlayComponent
{
    const string ShowAnimation = "combo_number";

    /// <summary>The figures are drawn 88 high and shown 76.</summary>
    const float Size = 76 / 88f;

    /// <summary>The combos from which the next colour counts.</summary>
    static readonly int[] Steps = [100, 300];

    int shown;

    /// <summary>One for each colour.</summary>
    public required UISpriteNumber[] Numbers { get; init; }
    public required Sprite Unit { get; init; }
    public required Animator Animator { get; init; }

    public static string[] Colors { get; } = ["blue", "violet", "gold"];

    /// <summary>The word below the figures, in their colours.</summary>
    public static string[] Units { get; } = [.. Colors.Select(static color => $"combo_{color}")];

    public static AnimatorController Motion { get; } =
        new(new Clip(ShowAnimation, 0.1f).Scale("", (0, 1.15f * Size), (0.1f, Size, Ease.QuadOut)));

    /// <summary>Below 1 there is none to show.</summary>
    public void ExecUpdate(int currentCombo)
    {
        if (currentCombo < 1)
        {
            Hide();
            return;
        }
        if (currentCombo == shown)
            return;

        shown = currentCombo;
        var color = currentCombo < Steps[0] ? 0 : currentCombo < Steps[1] ? 1 : 2;
        for (var i = 0; i < Numbers.Length; i++)
            Numbers[i].Object.Active = i == color;
        Numbers[color].SetNumber(currentCombo);
        (Unit.ImageName, Unit.Color) = (Units[color], Numbers[color].GetColor());
        Object.Active = true;
        Animator.Play(ShowAnimation);
    }

    public void Hide()
    {
        shown = 0;
        Object.Active = false;
    }
}

/// <summary>Tells when the combo reaches a milestone of the difficulty.</summary>
public sealed class ComboCharacterEffectManager : PlayComponent
{
    int comboInterval;

    /// <summary>Called with the combo at each milestone; there is one listener.</summary>
    public Action<int>? ComboCharacterEffectCallback { get; set; }

    public void UpdateCombo(int combo)
    {
        if (comboInterval > 0 && combo > 0 && combo % comboInterval == 0)
            ComboCharacterEffectCallback?.Invoke(combo);
    }

    protected override void OnStart() => comboInterval = RhythmGameStartData.Instance.Difficulty.ToLowerInvariant() switch
    {
        "easy" => 10,
        "normal" => 30,
        "hard" => 50,
        "expert" => 100,
        _ => 0,
    };
}
