using System.Globalization;
using System.Reflection;

namespace Lanelight.Drive;

/// <summary>A line of a script could not be carried out, or what it expected was not so.</summary>
public sealed class ScriptException(string message) : Exception(message);

/// <summary>
/// Makes a static method a command of scripts; it needs to be entered nowhere else. The method takes the
/// <see cref="Driver"/>, then one parameter for each word in capitals: a text, a number or an enum.
/// </summary>
/// <param name="form">As in "hold FINGER TARGET". A last word that ends in "..." takes the rest of the line.</param>
[AttributeUsage(AttributeTargets.Method)]
sealed class CommandAttribute(string form, string help) : Attribute
{
    public string Form => form;

    public string Help => help;

    /// <summary>Whether the command says how the game starts, and so stands before all commands that play it.</summary>
    public bool IsOpening { get; init; }
}

/// <summary>A command of scripts, and the method that carries it out.</summary>
sealed class Command(CommandAttribute about, MethodInfo method)
{
    static readonly Command[] All =
    [
        .. from type in typeof(Command).Assembly.GetTypes()
           from method in type.GetMethods(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic)
           from about in method.GetCustomAttributes<CommandAttribute>()
           select new Command(about, method),
    ];

    readonly string[] form = about.Form.Split(' ');

    public static string Help => string.Join("\n\n", All.GroupBy(command => command.Family).Select(family => string.Join('\n', family)));

    public bool IsOpening => about.IsOpening;

    Type? Family => method.DeclaringType;

    /// <summary>
    /// Finds the command that a line means. Of the forms that fit it is the one with the most fixed words: "wait end" before "wait
    /// SECONDS".
    /// </summary>
    public static Command For(IReadOnlyList<string> words)
    {
        if (All.Where(command => command.Fits(words)).MaxBy(command => command.form.Count(word => !IsBlank(word))) is { } found)
            return found;
        var alike = All.Where(command => command.form[0] == words[0]).ToList();
        throw new ScriptException(alike.Count == 0 ? "There is no such command" : $"It is written so:\n{string.Join('\n', alike)}");
    }

    public void Run(Driver driver, IReadOnlyList<string> words)
    {
        var given = Enumerable.Range(0, form.Length).Where(i => IsBlank(form[i]))
            .Select(i => i == form.Length - 1 ? string.Join(' ', words.Skip(i)) : words[i]);
        var values = given.Zip(method.GetParameters().Skip(1), (word, parameter) => Parse(word, parameter.ParameterType));
        method.Invoke(null, BindingFlags.DoNotWrapExceptions, null, [driver, .. values], null);
    }

    public override string ToString() => $"  {about.Form,-26} {about.Help}";

    bool Fits(IReadOnlyList<string> words) =>
        (words.Count == form.Length || words.Count > form.Length && form[^1].EndsWith("...")) &&
        form.Zip(words).All(pair => IsBlank(pair.First) || pair.First == pair.Second);

    static bool IsBlank(string word) => char.IsUpper(word[0]);

    static object Parse(string word, Type type)
    {
        try
        {
            return type.IsEnum ? Enum.Parse(type, word) : Convert.ChangeType(word, type, CultureInfo.InvariantCulture);
        }
        catch (Exception e) when (e is FormatException or ArgumentException or OverflowException)
        {
            throw new ScriptException($"'{word}' is no {(type.IsEnum ? type.Name : "number that fits here")}");
        }
    }
}
