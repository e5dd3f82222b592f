namespace Lanelight.Frame;

/// <summary>Words for the player. A string in its place is a key and is looked up; <c>new Phrase(text)</c> is shown as it is.</summary>
public readonly record struct Phrase(string Text)
{
    public static implicit operator Phrase(string key) => new(Word(key));

    /// <summary>The text of a key, with the values in place of {0}, {1} and so on.</summary>
    public static Phrase Of(string key, params ReadOnlySpan<object?> values) => new(Word(key, values));
}
