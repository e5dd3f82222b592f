/*
 * Walks the tree under each root depth first and builds one string, a line for each active object,
 * indented by two spaces a level.
 */
using System.Text;
using Lanelight.Engine;

namespace Lanelight.Drive;

/// <summary>Prints the live objects as indented lines, with their components and texts.</summary>
static class Tree
{
    public static string Of(List<SceneObject> roots)
    {
        var text = new StringBuilder();
        foreach (var root in roots)
            Add(text, root, 0);
        return text.ToString().TrimEnd();
    }

    static void Add(StringBuilder text, SceneObject item, int depth)
    {
        // Returning before the children are visited leaves out the whole branch below an inactive
        // object.
        if (!item.ActiveInScene)
            return;
        text.Append(' ', depth * 2).Append(item.Name);
        // Line breaks in a label become a visible \n, which keeps the object on one line.
        foreach (var component in item.Components)
            text.Append(component is Label label ? $" \"{label.Text.ReplaceLineEndings("\\n")}\"" : $" {component.GetType().Name}");
        text.AppendLine();
        foreach (var child in item.Children)
            Add(text, child, depth + 1);
    }
}
