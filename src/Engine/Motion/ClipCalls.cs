using System.Reflection;

namespace Lanelight.Engine;

/// <summary>A method that a clip calls, with nothing or with a text or a number.</summary>
readonly record struct ClipCall(float Time, string Method, object? Argument);

/// <summary>
/// Marks a method that its component waits for: these clips must call it, or the flow would stall. An animator that has
/// a clip without the call reports it as soon as it wakes.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class CalledByAttribute(params string[] states) : Attribute
{
    public IReadOnlyList<string> States => states;
}

/// <summary>Finds the methods that clips name.</summary>
static class ClipCalls
{
    const BindingFlags Own =
        BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    static readonly Dictionary<Type, List<(string Method, string State)>> Awaited = [];

    public static Action Bind(SceneObject item, Clip clip, ClipCall call)
    {
        Type[] arguments = call.Argument == null ? [] : [call.Argument.GetType()];
        foreach (var component in item.Components)
            foreach (var level in LevelsOf(component.GetType()))
                if (level.GetMethod(call.Method, Own, arguments) is { } method)
                    return Guarded(component, clip, method, Call(component, method, call.Argument));
        Log.Error($"The clip '{clip.Name}' calls {call.Method}, which no component of '{item.Path}' has");
        return static () => { };
    }

    public static IEnumerable<string> Missing(Animator animator)
    {
        foreach (var component in animator.Object.Components)
            foreach (var (method, state) in AwaitedBy(component.GetType()))
            {
                var clip = animator.Controller?.Clips.FirstOrDefault(clip => clip.Name == state);
                if (clip == null || !clip.Calls.Exists(call => call.Method == method))
                    yield return $"{component} waits for a call of {method}, but the clip '{state}' " +
                                 (clip == null ? "is missing" : "never makes it");
            }
    }

    static List<(string Method, string State)> AwaitedBy(Type type)
    {
        if (Awaited.TryGetValue(type, out var awaited))
            return awaited;
        Awaited[type] = awaited = [];
        foreach (var level in LevelsOf(type))
            foreach (var method in level.GetMethods(Own))
                foreach (var state in method.GetCustomAttribute<CalledByAttribute>()?.States ?? [])
                    awaited.Add((method.Name, state));
        return awaited;
    }

    static Action Call(Component component, MethodInfo method, object? argument) => argument switch
    {
        string text => With(method.CreateDelegate<Action<string>>(component), text),
        float number => With(method.CreateDelegate<Action<float>>(component), number),
        int number => With(method.CreateDelegate<Action<int>>(component), number),
        _ => method.CreateDelegate<Action>(component),
    };

    static Action With<T>(Action<T> method, T argument) => () => method(argument);

    static Action Guarded(Component component, Clip clip, MethodInfo method, Action run)
    {
        var moment = $"in {method.Name}, called by the clip '{clip.Name}'";
        return () =>
        {
            if (component.Exists())
                Guard.Call(run, component, moment);
        };
    }

    /// <summary>A class and those that it derives from, up to the game's own base.</summary>
    static IEnumerable<Type> LevelsOf(Type type)
    {
        for (var level = type; level != null && level != typeof(Component); level = level.BaseType)
            yield return level;
    }
}
