using System.Globalization;
using System.Reflection;

namespace Lanelight.Bench;

/// <summary>Makes a static method a command of the bench. The words after the name are its arguments.</summary>
[AttributeUsage(AttributeTargets.Method)]
sealed class MeasureAttribute(string name) : Attribute
{
    public string[] Words => name.Split(' ');
}

/// <summary>Finds the measures by their attribute, so that adding one edits no list.</summary>
static class Measures
{
    static IEnumerable<(string[] Words, MethodInfo Method)> All =>
        from type in typeof(Measures).Assembly.GetTypes()
        from method in type.GetMethods(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic)
        from measure in method.GetCustomAttributes<MeasureAttribute>()
        orderby measure.Words[0]
        select (measure.Words, method);

    /// <summary>Runs the measure that the command line names, or lists them all. Returns the exit code.</summary>
    public static int Run(string[] line)
    {
        foreach (var (words, method) in All)
        {
            if (!line.Take(words.Length).SequenceEqual(words) || Arguments(method, line[words.Length..]) is not { } arguments)
                continue;
            (method.Invoke(null, BindingFlags.DoNotWrapExceptions, null, arguments, null) as Task)?.GetAwaiter().GetResult();
            return 0;
        }
        foreach (var (words, method) in All)
            Console.WriteLine(string.Join(' ', words.Concat(method.GetParameters().Select(Usage))));
        return line.Length == 0 ? 0 : 2;
    }

    /// <summary>None when there are too few or too many words.</summary>
    static object?[]? Arguments(MethodInfo method, string[] given)
    {
        var parameters = method.GetParameters();
        if (given.Length > parameters.Length || parameters.Skip(given.Length).Any(parameter => !parameter.IsOptional))
            return null;
        return [.. parameters.Select((parameter, i) => i < given.Length ? Parse(given[i], parameter) : parameter.DefaultValue)];
    }

    static object Parse(string word, ParameterInfo parameter) => Convert.ChangeType(
        word, Nullable.GetUnderlyingType(parameter.ParameterType) ?? parameter.ParameterType, CultureInfo.InvariantCulture);

    static string Usage(ParameterInfo parameter) => parameter.IsOptional ? $"[{parameter.Name}]" : $"<{parameter.Name}>";
}
