using System.Reflection;
using System.Reflection.PortableExecutable;
using System.Runtime.CompilerServices;

namespace Lanelight.Engine;

/// <summary>
/// Gets methods ready before their first call. Even one that was compiled ahead of time has to be found and linked to the types
/// that it uses, and a screen that opens for the first time calls hundreds of them.
/// </summary>
public static class CodeLoader
{
    const BindingFlags Declared =
        BindingFlags.DeclaredOnly | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static;

    static readonly MethodInfo Use = ((Action)UseEnum<BindingFlags>).Method.GetGenericMethodDefinition();

    static Task? loading;

    /// <summary>
    /// Loads all methods of these assemblies on a thread of its own, once in a process. One that wasn't compiled ahead of time
    /// is left out: compiling all of it would take many seconds.
    /// </summary>
    public static void Start(params Assembly[] assemblies) => loading ??= Background.Track(Task.Factory.StartNew(() =>
    {
        var types = assemblies.Where(IsCompiledAhead).SelectMany(assembly => assembly.GetTypes()).ToList();
        types.ForEach(Load);
        foreach (var type in types.Where(type => type.IsEnum && !type.ContainsGenericParameters))
            Use.MakeGenericMethod(type).Invoke(null, null);
    }, TaskCreationOptions.LongRunning));

    static bool IsCompiledAhead(Assembly assembly)
    {
        if (assembly.Location.Length == 0)
            return false;
        using var image = new PEReader(File.OpenRead(assembly.Location));
        return image.PEHeaders.CorHeader is { ManagedNativeHeaderDirectory.Size: > 0 };
    }

    static void Load(Type type)
    {
        if (type.ContainsGenericParameters || type.IsSubclassOf(typeof(Delegate)))
            return;
        foreach (var method in type.GetMethods(Declared).Concat<MethodBase>(type.GetConstructors(Declared)))
            if (method is { IsAbstract: false, ContainsGenericParameters: false })
                RuntimeHelpers.PrepareMethod(method.MethodHandle);
    }

    /// <summary>What a dictionary and a text do with an enum can't be compiled ahead, and takes a millisecond or two.</summary>
    static void UseEnum<T>() where T : struct, Enum
    {
        _ = EqualityComparer<T>.Default.GetHashCode(default);
        _ = EqualityComparer<T>.Default.Equals(default, default);
        _ = $"{default(T)}";
    }
}
