namespace Lanelight.Server.Calls;

/// <summary>
/// A line that changes the server while it runs. It is carried out like a call that nobody makes, and may change
/// players.
/// </summary>
/// <param name="Usage">
/// Such as "set NAME VALUE": a word in capitals is read with <see cref="Call.Text"/> or <see cref="Call.Number"/>, and the
/// last takes the rest of the line.
/// </param>
sealed record Order(string Usage, string Help, Action<Call> Run)
{
    /// <summary>The values that a line gives, or null if it is another order.</summary>
    public RouteValueDictionary? Match(string line)
    {
        var names = Usage.Split(' ');
        var words = line.Split(' ', names.Length, StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
        if (words.Length != names.Length)
            return null;
        RouteValueDictionary values = [];
        foreach (var (name, word) in names.Zip(words))
            if (name.All(char.IsUpper))
                values[name] = word;
            else if (name != word)
                return null;
        return values;
    }
}
