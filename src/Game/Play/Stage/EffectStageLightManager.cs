namespace Lanelight.Play;

/// <summary>A row of lamps whose colours keep changing: blue as a rule, yellow in a fever chance, all colours in a fever.</summary>
public sealed class EffectStageLightManager : Component
{
    const int TableLength = 7;

    static readonly Color blueColor = Color.FromBytes(0, 55, 255), skyBlueColor = Color.FromBytes(213, 255, 255);
    static readonly Color yellowColor = Color.FromBytes(255, 255, 0), orangeColor = Color.FromBytes(155, 155, 0);

    /// <summary>Each scheme has a table of colours for each lamp.</summary>
    IReadOnlyList<Color>[] blueColorTables = [], yellowColorTables = [], rainbowColorsList = [];

    /// <summary>The tables that they are built with are the fever's.</summary>
    public required ColorFader[] LightColorFaderArray { get; init; }

    public bool IsInitialized { get; private set; }

    public void PlayNormal() => play(blueColorTables);

    public void PlayFeverChance() => play(yellowColorTables);

    public void PlayFeverTime() => play(rainbowColorsList);

    protected override void OnStart()
    {
        rainbowColorsList = [.. LightColorFaderArray.Select(static fader => fader.DefaultColorTable)];
        blueColorTables = [.. LightColorFaderArray.Select(static _ => TableOf(blueColor, skyBlueColor))];
        yellowColorTables = [.. LightColorFaderArray.Select(static _ => TableOf(yellowColor, orangeColor))];
        PlayNormal();
        IsInitialized = true;
    }

    /// <summary>One colour throughout, but for an accent at a place by chance.</summary>
    static Color[] TableOf(Color color, Color accent)
    {
        var table = Enumerable.Repeat(color, TableLength).ToArray();
        table[Random.Shared.Next(TableLength)] = accent;
        return table;
    }

    void play(IReadOnlyList<Color>[] scheme)
    {
        for (var i = 0; i < scheme.Length; i++)
            LightColorFaderArray[i].ChangeColorTable(scheme[i]);
    }
}
