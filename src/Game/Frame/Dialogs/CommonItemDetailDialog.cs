namespace Lanelight.Frame;

/// <summary>Tells about a thing: a copy of the picture that was touched, its name, its description.</summary>
public sealed class CommonItemDetailDialog : ConfirmCommonDialog, ITemplate
{
    SceneObject? showObject;

    /// <summary>Holds the copy of the picture that was touched.</summary>
    public required SceneObject ShowObjectParent { get; init; }

    public required Label Description { get; init; }

    public static new SceneObject Template()
    {
        var place = Group("Thumbnail").At(0, 54);
        var description = Label("Description", Type.Body).Within(540, 3).At(0, -80);
        var dialog = new CommonItemDetailDialog { ShowObjectParent = place, Description = description };
        return Window(dialog, DialogSize.M, null, Group("Contents", place, description));
    }

    /// <summary>Gives the copy back, for those who have more to do with it.</summary>
    public SceneObject Setup(SceneObject targetObject, string title, string description)
    {
        showObject?.DestroyNow();
        showObject = targetObject.Copy();
        showObject.SetLayerBelow(ShowObjectParent.Layer).SetParent(ShowObjectParent);
        showObject.Position = default;
        showObject.Active = true;
        (TitleLabel.Text, Description.Text) = (title, description);
        return showObject;
    }
}
