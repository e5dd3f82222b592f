using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;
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
    /// Whether methods are still being loaded. Meanwhile the runtime's locks hold up whoever calls something for the first time.
    /// </summary>
    public static bool IsLoading => loading is { IsCompleted: false };

    /// <summary>
    /// Loads all methods of these assemblies on a thread of its own, once in a process. One that wasn't compiled ahead of time
    /// is left out: compiling all of it would take many seconds.
    /// </summary>
    /// <param name="then">Uses once what makes its code only as it runs.</param>
    public static void Start(Assembly[] assemblies, Action then) => loading ??= Background.Track(Task.Factory.StartNew(() =>
    {
        foreach (var assembly in assemblies.Where(static assembly => assembly.Location.Length > 0))
            Load(assembly);
        UseFill<object>();
        UseFill<float>();
        UseFill<Color>();
        then();
    }, TaskCreationOptions.LongRunning));

    static void Load(Assembly assembly)
    {
        using var image = new PEReader(File.OpenRead(assembly.Location));
        if (image.PEHeaders.CorHeader is not { ManagedNativeHeaderDirectory.Size: > 0 })
            return;
        var types = assembly.GetTypes();
        Array.ForEach(types, Load);
        foreach (var type in types.Where(type => type.IsEnum && !type.ContainsGenericParameters))
            Use.MakeGenericMethod(type).Invoke(null, null);

        var metadata = image.GetMetadataReader();
        foreach (var table in (ReadOnlySpan<TableIndex>)[TableIndex.MemberRef, TableIndex.MethodSpec])
            for (var row = 1; row <= metadata.GetTableRowCount(table); row++)
                LoadGeneric(assembly.ManifestModule, MetadataTokens.GetToken(MetadataTokens.Handle(table, row)));
    }

    static void Load(Type type)
    {
        if (type.ContainsGenericParameters || type.IsSubclassOf(typeof(Delegate)))
            return;
        foreach (var method in type.GetMethods(Declared).Concat<MethodBase>(type.GetConstructors(Declared)))
            if (method is { IsAbstract: false, ContainsGenericParameters: false })
                RuntimeHelpers.PrepareMethod(method.MethodHandle);
    }

    /// <summary>
    /// Loads a generic method or a method of a generic type as this module calls it. Others' generics with its own types, such as
    /// LINQ over tuples or a dictionary of enums, are often compiled only then.
    /// </summary>
    static void LoadGeneric(Module module, int token)
    {
        try
        {
            if (module.ResolveMember(token) is not MethodBase { IsAbstract: false, ContainsGenericParameters: false } method)
                return;
            Type[] types = [.. method.DeclaringType!.GetGenericArguments(), .. method.IsGenericMethod ? method.GetGenericArguments() : []];
            if (types.Length > 0)
                RuntimeHelpers.PrepareMethod(method.MethodHandle, [.. types.Select(static type => type.TypeHandle)]);
        }
        catch (ArgumentException)
        {
            // A call within generic code, whose types are still open.
        }
    }

    /// <summary>How an array is filled depends on the processor's vectors, so that is compiled at its first use.</summary>
    static void UseFill<T>() => new T[1].AsSpan().Fill(default!);

    /// <summary>What a dictionary and a text do with an enum can't be compiled ahead, and takes a millisecond or two.</summary>
    static void UseEnum<T>() where T : struct, Enum
    {
        _ = EqualityComparer<T>.Default.GetHashCode(default);
        _ = EqualityComparer<T>.Default.Equals(default, default);
        _ = $"{default(T)}";
    }
}
