namespace Lanelight.Frame;

/// <summary>What screens do with widgets, grids and buttons as a whole.</summary>
public static class WidgetUtil
{
    /// <summary>
    /// Builds a template below a parent, at its origin, drawn by the cameras that draw the parent; or as a root of the scene.
    /// </summary>
    public static SceneObject InstantiateTemplate(Func<SceneObject> template, SceneObject? parent, string name)
    {
        var made = template();
        made.Name = name;
        (made.Position, made.Scale) = (default, System.Numerics.Vector2.One);
        if (parent != null)
            made.SetLayerBelow(parent.Layer);
        made.SetParent(parent);
        return made;
    }

    public static void RegisterButtonClickEvent(VaskUIButton button, Action pressEvent) => button.Calls(pressEvent);

    /// <summary>No text leaves the label as it is.</summary>
    public static void SetTextSafety(Label? label, string? labelText)
    {
        if (label != null && !string.IsNullOrEmpty(labelText))
            label.Text = labelText;
    }

    /// <summary>The first drawn of the cameras that show an object.</summary>
    public static Camera? GetDisplayedCamera(SceneObject targetObject) =>
        Camera.All.FirstOrDefault(camera => camera.Draws(targetObject.Layer));

    /// <summary>By where they stand: a horizontal grid's by columns from the left, a vertical one's by rows from the top.</summary>
    public static List<SceneObject> GetGridChildren(Grid grid) => grid.Arrangement == GridArrangement.Horizontal
        ? [.. grid.Object.Children.OrderBy(child => child.X).ThenByDescending(child => child.Y)]
        : [.. grid.Object.Children.OrderByDescending(child => child.Y).ThenBy(child => child.X)];

    public static List<T> GetGridChildrenScript<T>(Grid grid) where T : class => GetAttachedScriptList<T>(GetGridChildren(grid));

    /// <summary>Leaves out the objects that have none, and reports them.</summary>
    public static List<T> GetAttachedScriptList<T>(IEnumerable<SceneObject> objects) where T : class
    {
        List<T> found = [];
        foreach (var item in objects)
        {
            if (item.Get<T>() is { } script)
                found.Add(script);
            else
                Log.Error($"<WidgetUtil.GetGridChildren> target script is not exist in child '{item.Path}'");
        }
        return found;
    }

    public static void DeleteGridCells(Grid grid) => grid.Object.DestroyChildren();

    /// <summary>Shows one picture in all states of a button.</summary>
    public static void SetButtonSprite(VaskUIButton button, string spriteName)
    {
        button.Look = null;
        button.Get<Sprite>()?.Image = Art.Image(spriteName);
    }

    public static void OffsetDepth(SceneObject obj, int offset, bool includeChildren)
    {
        foreach (var widget in Widgets(obj, includeChildren))
            widget.Depth += offset;
    }

    /// <summary>The greatest depth that is above 0; else 0.</summary>
    public static int GetMaxDepth(SceneObject obj, bool includeChildren)
    {
        var greatest = 0;
        foreach (var widget in Widgets(obj, includeChildren))
            greatest = Math.Max(greatest, widget.Depth);
        return greatest;
    }

    static IEnumerable<Widget> Widgets(SceneObject obj, bool includeChildren) =>
        includeChildren ? obj.GetAllBelow<Widget>(withInactive: true) : obj.GetAll<Widget>();
}
