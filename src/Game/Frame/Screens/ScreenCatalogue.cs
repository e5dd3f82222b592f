namespace Lanelight.Frame;

/// <summary>The screens and dialogs of the whole game, found by their classes.</summary>
public static class ScreenCatalogue
{
    static readonly Lazy<(List<ScreenLayerData> Screens, Dictionary<string, Func<SceneObject>> Dialogs)> Found = new(Find);

    public static IReadOnlyList<ScreenLayerData> All => Found.Value.Screens;

    /// <summary>The template of each dialog class, by its name.</summary>
    public static IReadOnlyDictionary<string, Func<SceneObject>> Dialogs => Found.Value.Dialogs;

    /// <summary>Looks through the program ahead of the first use; may be called beside the main thread.</summary>
    public static void Load() => _ = Found.Value;

    static (List<ScreenLayerData>, Dictionary<string, Func<SceneObject>>) Find()
    {
        List<ScreenLayerData> screens = [];
        Dictionary<string, Func<SceneObject>> dialogs = [];
        foreach (var type in typeof(ScreenCatalogue).Assembly.GetTypes())
        {
            if (!type.IsClass || type.IsAbstract)
                continue;
            if (type.IsAssignableTo(typeof(IMenuScreen)))
                screens.Add((ScreenLayerData)type.GetProperty(nameof(IMenuScreen.Record))!.GetValue(null)!);
            else if (type.IsAssignableTo(typeof(IDialogTemplate)) && type.GetMethod(nameof(IDialogTemplate.Template)) is { } template)
                dialogs.Add(type.Name, template.CreateDelegate<Func<SceneObject>>());
        }
        return (screens, dialogs);
    }
}

/// <summary>
/// Makes a dialog known: its class builds its template, and the dialog manager finds both by the class's name.
/// </summary>
public interface IDialogTemplate
{
    static abstract SceneObject Template();
}
