using Lanelight.Protocol;

namespace Lanelight.Frame;

/// <summary>What the subsystems offer the frame, found by its classes: screens, dialogs, kinds of resources, the boost gauge.</summary>
public static class Catalogue
{
    static readonly Lazy<Contents> Found = new(Find);

    public static IReadOnlyList<ScreenLayerData> All => Found.Value.Screens;

    /// <summary>The template of each dialog class, by its name.</summary>
    public static IReadOnlyDictionary<string, Func<SceneObject>> Dialogs => Found.Value.Dialogs;

    public static IReadOnlyDictionary<GameDefine.ResourceType, IResourceKind> ResourceKinds => Found.Value.ResourceKinds;

    /// <summary>The template of the header's <see cref="IStaminaView"/>.</summary>
    public static Func<SceneObject> StaminaView => Found.Value.StaminaView!;

    /// <summary>Looks through the program ahead of the first use; may be called beside the main thread.</summary>
    public static void Load() => _ = Found.Value;

    static Contents Find()
    {
        var contents = new Contents([], [], []);
        foreach (var type in typeof(Catalogue).Assembly.GetTypes())
        {
            if (!type.IsClass || type.IsAbstract)
                continue;
            if (type.IsSubclassOf(typeof(Component)) && !type.ContainsGenericParameters)
                Component.Prepare(type);
            if (type.IsAssignableTo(typeof(IMenuScreen)))
                contents.Screens.Add((ScreenLayerData)type.GetProperty(nameof(IMenuScreen.Record))!.GetValue(null)!);
            else if (type.IsSubclassOf(typeof(AbstractDialog)) && type.GetMethod(nameof(ITemplate.Template)) is { } template)
                contents.Dialogs.Add(type.Name, template.CreateDelegate<Func<SceneObject>>());
            else if (type.IsAssignableTo(typeof(IResourceKind)) && Activator.CreateInstance(type) is IResourceKind kind)
                contents.ResourceKinds.Add(kind.Type, kind);
            else if (type.IsAssignableTo(typeof(IStaminaView)))
                contents.StaminaView = type.GetMethod(nameof(ITemplate.Template))!.CreateDelegate<Func<SceneObject>>();
        }
        return contents;
    }

    sealed record Contents(List<ScreenLayerData> Screens, Dictionary<string, Func<SceneObject>> Dialogs,
        Dictionary<GameDefine.ResourceType, IResourceKind> ResourceKinds)
    {
        public Func<SceneObject>? StaminaView { get; set; }
    }
}

/// <summary>A class that builds the tree it stands on. A dialog with a template is found by its class's name.</summary>
public interface ITemplate
{
    static abstract SceneObject Template();
}
