namespace Lanelight.Client;

/// <summary>Writes the text of a key on a label when its object wakes.</summary>
public sealed class WordingSetter : Component
{
    public required Label targetLabel { get; init; }

    public required string wordingKey { get; init; }

    protected override void OnWake() => targetLabel.Text = WordingManager.LoadWord(wordingKey);
}
