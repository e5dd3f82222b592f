using System.IO.Enumeration;
using System.Text.RegularExpressions;
using Lanelight.Engine;
using Lanelight.Frame;

namespace Lanelight.Drive;

/// <summary>Reads what a player sees at this moment: objects by path or text, and what screens and dialogs say.</summary>
static partial class ScreenReader
{
    /// <summary>Whether no screen and no dialog is on its way in or out, and taps are let through.</summary>
    public static bool IsAtRest => ScreenManager.Instance is not { IsTapDisabled: true } && !Scene.FindAll<AbstractDialog>().Any(IsMoving);

    public static IEnumerable<AbstractDialog> OpenDialogs => Scene.FindAll<AbstractDialog>().Where(IsOpen);

    /// <summary>Whether a dialog is open. One that waits in the queue is there, but not open.</summary>
    public static bool IsOpen(AbstractDialog dialog) => dialog.CurrentState >= AbstractDialog.DialogState.PlayOpenAnimation;

    public static bool IsMoving(AbstractDialog dialog) =>
        dialog.CurrentState is AbstractDialog.DialogState.PlayOpenAnimation or AbstractDialog.DialogState.PlayCloseAnimation;

    /// <summary>The active objects that a script's word stands for: those of that path, then the labels with that text.</summary>
    public static IEnumerable<SceneObject> Find(string target) => AtPath(target)
        .Concat(Scene.FindAll<Label>().Where(label => IsShown(label) && Reads(label, target)).Select(label => label.Object));

    /// <summary>
    /// The active objects at a path. Each of its names is an object's or one of its components' classes, and levels between them may be
    /// left out.
    /// </summary>
    public static List<SceneObject> AtPath(string path)
    {
        var names = path.Split('/', StringSplitOptions.RemoveEmptyEntries);
        List<SceneObject> found = [];
        if (names.Length > 0)
            foreach (var root in Scene.Roots)
                Collect(root, names, found);
        return [.. found.OrderBy(item => !item.Path.EndsWith(path))];
    }

    public static IEnumerable<Label> LabelsBelow(SceneObject item) => item.GetAllBelow<Label>().Where(IsShown);

    /// <summary>Whether a label reads like a pattern, in which a star stands for any text.</summary>
    public static bool Reads(Label label, string pattern) => TextOf(label) is var text &&
        (text == pattern || pattern.Contains('*') && FileSystemName.MatchesSimpleExpression(pattern, text, false));

    /// <summary>A label's text on one line, without colour marks.</summary>
    public static string TextOf(Label label) =>
        (label.ShowsBrackets ? label.Text : ColorMarks().Replace(label.Text, "")).ReplaceLineEndings(" ");

    /// <summary>The text of the first label at or below a path.</summary>
    public static string TextAt(string path) =>
        TextOf(AtPath(path).SelectMany(LabelsBelow).FirstOrDefault() ?? throw new ScriptException($"'{path}' has no text"));

    /// <summary>Lists the screens and dialogs that show, each with its texts.</summary>
    public static string Describe() => string.Join('\n',
        from label in Scene.FindAll<Label>()
        where IsShown(label) && label.Text.Length > 0
        group $"\"{TextOf(label)}\"" by ScreenOf(label.Object) into texts
        select $"  {texts.Key.Name}: {string.Join(' ', texts.Take(60))}");

    /// <summary>The screen or dialog that an object belongs to; outside the menus, its ancestor on their level.</summary>
    public static SceneObject ScreenOf(SceneObject item)
    {
        while (item.Parent?.Parent?.Parent != null && item.Get<AbstractDialog>() == null)
            item = item.Parent;
        return item;
    }

    static bool IsShown(Label label)
    {
        for (var item = label.Object; item != null; item = item.Parent)
            if (item.Scale.X == 0 || item.Get<Panel>() is { Alpha: 0 })
                return false;
        return label is { IsLive: true, Alpha: > 0 };
    }

    static void Collect(SceneObject item, ReadOnlySpan<string> names, List<SceneObject> found)
    {
        if (!item.ActiveInScene)
            return;
        var isNamed = IsNamed(item, names[0]);
        if (isNamed && names.Length == 1)
            found.Add(item);
        foreach (var child in item.Children)
            Collect(child, isNamed && names.Length > 1 ? names[1..] : names, found);
    }

    /// <summary>
    /// Whether an object has this name or a component of this class. A wait asks this of every object in every step, so it allocates
    /// nothing.
    /// </summary>
    static bool IsNamed(SceneObject item, string name)
    {
        for (var i = 0; i < item.Components.Count; i++)
            if (item.Components[i].GetType().Name == name)
                return true;
        return item.Name == name;
    }

    [GeneratedRegex(@"\[(-|[0-9A-Fa-f]{6}|[0-9A-Fa-f]{8})\]")]
    private static partial Regex ColorMarks();
}
