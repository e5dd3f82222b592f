using System.Collections;
using System.Reflection;

namespace Lanelight.Engine;

partial class SceneObject
{
    /// <summary>
    /// A copy of a live tree as it is at this moment: it shares pictures and other assets but owns its state, and what
    /// pointed into the tree points into the copy. It sleeps until it is put into the scene, and wakes there afresh; the
    /// calls that its components have bound among themselves are there already.
    /// </summary>
    public SceneObject Copy() => new TreeCopy(this).Root;
}

/// <summary>Copies a tree, then turns every reference that led into the old tree to the new one.</summary>
sealed class TreeCopy
{
    const BindingFlags OwnFields =
        BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    static readonly Dictionary<Type, FieldInfo[]> FieldsOf = [];

    readonly Dictionary<object, object> twins = new(ReferenceEqualityComparer.Instance);

    public SceneObject Root { get; }

    public TreeCopy(SceneObject original)
    {
        Root = CopyNode(original);
        foreach (var twin in twins.Values.ToArray())
            if (twin is Component component)
                Redirect(component);
    }

    SceneObject CopyNode(SceneObject original)
    {
        var copy = new SceneObject(original.Name) { Layer = original.Layer, Active = original.Active, Place = original.Place };
        twins.Add(original, copy);
        foreach (var component in original.ComponentList)
        {
            var twin = component.CloneDetached();
            twin.OnCopied();
            twins.Add(component, twin);
            copy.Add(twin);
        }
        foreach (var child in original.ChildrenList)
            copy.AddChild(CopyNode(child));
        return copy;
    }

    void Redirect(Component component)
    {
        foreach (var field in Fields(component.GetType()))
            if (field.GetValue(component) is { } value && Twin(value) is var twin && !ReferenceEquals(twin, value))
                field.SetValue(component, twin);
    }

    object Twin(object value) => value switch
    {
        _ when twins.TryGetValue(value, out var known) => known,
        Delegate calls => TwinCalls(calls),
        Array array => TwinArray(array),
        IEnumerable when IsCollection(value.GetType()) => TwinCollection(value),
        _ => value,
    };

    static bool IsCollection(Type type) => type.IsGenericType && type.GetGenericTypeDefinition() is var kind &&
        (kind == typeof(List<>) || kind == typeof(Dictionary<,>) || kind == typeof(HashSet<>) || kind == typeof(Queue<>));

    /// <summary>A call to a component of the old tree becomes one to its twin; all others stay.</summary>
    Delegate TwinCalls(Delegate calls)
    {
        var all = calls.GetInvocationList();
        for (var i = 0; i < all.Length; i++)
            if (all[i].Target is { } target && twins.TryGetValue(target, out var twin))
                all[i] = Delegate.CreateDelegate(all[i].GetType(), twin, all[i].Method);
        return Delegate.Combine(all)!;
    }

    Array TwinArray(Array array)
    {
        var copy = (Array)array.Clone();
        if (copy.Rank == 1 && !copy.GetType().GetElementType()!.IsValueType)
            for (var i = 0; i < copy.Length; i++)
                if (copy.GetValue(i) is { } item)
                    copy.SetValue(twins.GetValueOrDefault(item, item), i);
        return copy;
    }

    object TwinCollection(object items)
    {
        var copy = Activator.CreateInstance(items.GetType(), items)!;
        if (copy is IList list)
            for (var i = 0; i < list.Count; i++)
                list[i] = list[i] is { } item ? twins.GetValueOrDefault(item, item) : null;
        else if (copy is IDictionary map)
            foreach (var key in map.Keys.Cast<object>().ToArray())
                map[key] = map[key] is { } item ? twins.GetValueOrDefault(item, item) : null;
        return copy;
    }

    /// <summary>Fields of the program's own component classes; the base's record of its life stays its own.</summary>
    static FieldInfo[] Fields(Type type)
    {
        if (FieldsOf.TryGetValue(type, out var known))
            return known;

        List<FieldInfo> fields = [];
        for (var level = type; level != null && level != typeof(Component); level = level.BaseType)
            fields.AddRange(level.GetFields(OwnFields).Where(field => !field.FieldType.IsPrimitive && field.FieldType != typeof(string)));
        return FieldsOf[type] = [.. fields];
    }
}
