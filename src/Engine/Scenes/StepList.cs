using System.Collections.Concurrent;
using System.Runtime.CompilerServices;

namespace Lanelight.Engine;

enum StepKind { Update, LateUpdate, FixedUpdate }

[InlineArray(3)]
struct StepPlaces
{
    int first;
}

/// <summary>The components that take one kind of step, in the order in which they were enabled. May change while it runs.</summary>
sealed class StepList(StepKind kind)
{
    readonly List<Component?> entries = new(2048);
    int gaps;

    public void Add(Component component)
    {
        if (component.StepPlaces[(int)kind] != 0)
            return;
        entries.Add(component);
        component.StepPlaces[(int)kind] = entries.Count;
    }

    public void Remove(Component component)
    {
        var place = component.StepPlaces[(int)kind];
        if (place == 0)
            return;
        entries[place - 1] = null;
        component.StepPlaces[(int)kind] = 0;
        gaps++;
    }

    public void Run()
    {
        if (gaps > 16 && gaps > entries.Count / 4)
            CloseGaps();

        // Whoever joins during this run takes its first step in the next one.
        var count = entries.Count;
        for (var i = 0; i < count; i++)
        {
            if (entries[i] is not { } component)
                continue;
            try
            {
                if (kind == StepKind.Update)
                    component.OnUpdate();
                else if (kind == StepKind.LateUpdate)
                    component.OnLateUpdate();
                else
                    component.OnFixedUpdate();
            }
            catch (Exception e)
            {
                Log.Error($"{component} failed in its {kind}", e);
            }
        }
    }

    void CloseGaps()
    {
        entries.RemoveAll(entry => entry == null);
        for (var i = 0; i < entries.Count; i++)
            entries[i]!.StepPlaces[(int)kind] = i + 1;
        gaps = 0;
    }
}

/// <summary>Which callbacks a class has, looked up once for each class, so that nobody is called for nothing.</summary>
readonly record struct Callbacks(bool Start, bool Update, bool LateUpdate, bool FixedUpdate)
{
    static readonly ConcurrentDictionary<Type, Callbacks> Known = [];

    public static Callbacks Of(Type type) => Known.GetOrAdd(type, static type => new Callbacks(
        Overrides(type, nameof(Component.OnStart)), Overrides(type, nameof(Component.OnUpdate)),
        Overrides(type, nameof(Component.OnLateUpdate)), Overrides(type, nameof(Component.OnFixedUpdate))));

    static bool Overrides(Type type, string method)
    {
        const System.Reflection.BindingFlags Own =
            System.Reflection.BindingFlags.Instance | System.Reflection.BindingFlags.Public |
            System.Reflection.BindingFlags.NonPublic;
        return type.GetMethod(method, Own, [])!.DeclaringType != typeof(Component);
    }
}
