namespace Lanelight.Frame;

/// <summary>What many screens do with objects of the interface.</summary>
public static class WidgetUtil
{
    /// <summary>Builds a template below a parent, at its origin, drawn by the cameras that draw the parent.</summary>
    public static SceneObject InstantiateTemplate(Func<SceneObject> template, SceneObject parent, string name)
    {
        var made = template();
        made.Name = name;
        (made.Position, made.Scale) = (default, System.Numerics.Vector2.One);
        made.SetLayerBelow(parent.Layer);
        made.SetParent(parent);
        return made;
    }

    /// <summary>No text leaves the label as it is.</summary>
    public static void SetTextSafety(Label? label, string? labelText)
    {
        if (label != null && !string.IsNullOrEmpty(labelText))
            label.Text = labelText;
    }
}
