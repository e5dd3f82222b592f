using System.Text.Json;

namespace Lanelight.Engine.Deforming;

/// <summary>
/// A face that stays until the next one: it adds to or multiplies the parameters as they were last saved, after the motions.
/// Its JSON is <c>{ "fadeIn": 0.2, "add": { "CHEEK": 1 }, "multiply": { "EYE_L_OPEN": 0.5 } }</c>, each member optional.
/// </summary>
public sealed class DeformExpression : IDeformMotion
{
    public float FadeIn { get; private init; }

    public required KeyValuePair<string, float>[] Added { get; init; }

    public required KeyValuePair<string, float>[] Multiplied { get; init; }

    public bool HasEnded(float time) => false;

    public void Sample(DeformParameters parameters, float time, Span<float> pose)
    {
        parameters.Saved.CopyTo(pose);
        foreach (var (name, factor) in Multiplied)
            if (parameters.IndexOf(name) is >= 0 and var index)
                pose[index] *= factor;
        foreach (var (name, amount) in Added)
            if (parameters.IndexOf(name) is >= 0 and var index)
                pose[index] += amount;
    }

    /// <exception cref="InvalidDataException">The bytes are no expression.</exception>
    public static DeformExpression FromJson(byte[] data)
    {
        try
        {
            using var document = JsonDocument.Parse(data);
            var root = document.RootElement;
            return new DeformExpression
            {
                FadeIn = root.TryGetProperty("fadeIn", out var seconds) ? seconds.GetSingle() : 0.2f,
                Added = NumbersIn(root, "add"),
                Multiplied = NumbersIn(root, "multiply"),
            };
        }
        catch (Exception e) when (e is JsonException or InvalidOperationException or FormatException)
        {
            throw new InvalidDataException($"The data is no expression: {e.Message}", e);
        }
    }

    static KeyValuePair<string, float>[] NumbersIn(JsonElement root, string member)
    {
        var numbers = new List<KeyValuePair<string, float>>();
        if (root.TryGetProperty(member, out var element))
            foreach (var number in element.EnumerateObject())
                numbers.Add(new(number.Name, number.Value.GetSingle()));
        return [.. numbers];
    }
}
