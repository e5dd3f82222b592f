using System.Reflection;
using Lanelight.Engine;
using Lanelight.Frame;

namespace Lanelight.Game.Tests.Frame;

/// <summary>
/// Builds every screen and dialog once and names what its code would miss: parts that a template left out, and calls
/// that a clip never makes. Templates may read the master tables, so those must be there.
/// </summary>
static class TemplateCheck
{
    public static List<string> Run() =>
    [
        .. Catalogue.All.SelectMany(screen => Check($"The screen {screen.ScreenType}", screen.ScreenTemplate, typeof(ScreenLayer))),
        .. Catalogue.Dialogs.SelectMany(dialog => Check($"The dialog {dialog.Key}", dialog.Value, typeof(AbstractDialog))),
    ];

    /// <summary>The base is what the template's root must carry.</summary>
    public static IEnumerable<string> Check(string name, Func<SceneObject> template, System.Type rootBase)
    {
        SceneObject tree;
        try
        {
            tree = template();
        }
        catch (Exception e)
        {
            return [$"{name} can't be built: {e.Message}"];
        }

        List<string> missing = [];
        if (!tree.Components.Any(rootBase.IsInstanceOfType))
            missing.Add($"has no {rootBase.Name} on '{tree.Name}'");
        if (rootBase == typeof(AbstractDialog))
            foreach (var part in (string[])["Background", "Window", "Window/Header"])
                if (tree.Find(part) == null)
                    missing.Add($"has no '{part}'");

        var nullability = new NullabilityInfoContext();
        foreach (var component in tree.GetAllBelow<Component>(withInactive: true))
            missing.AddRange(component.GetType().GetProperties()
                .Where(property => IsNeeded(property, nullability) && property.GetValue(component) == null)
                .Select(property => $"leaves {property.Name} of {component} empty"));
        missing.AddRange(Animator.MissingCalls(tree));
        return missing.Select(fault => $"{name} {fault}");
    }

    /// <summary>What a template sets, and the code uses without asking.</summary>
    static bool IsNeeded(PropertyInfo property, NullabilityInfoContext nullability) =>
        property.GetCustomAttribute<System.Runtime.CompilerServices.RequiredMemberAttribute>() != null &&
        !property.PropertyType.IsValueType && nullability.Create(property).ReadState == NullabilityState.NotNull;
}
