namespace Lanelight.Cards;

/// <summary>Shows something that is still locked, and how to get it. Whoever shows it names the title.</summary>
public sealed class UnlockConditionDialog : ConfirmCommonDialog, ITemplate
{
    public required SceneObject ThumbnailRoot { get; init; }

    public required Label UnlockCondition { get; init; }

    public static new SceneObject Template()
    {
        var dialog = new UnlockConditionDialog
        {
            ThumbnailRoot = Group("Thumbnail").At(0, 54),
            UnlockCondition = Label("Condition", Type.Body).Within(540, 3).At(0, -80),
        };
        return Window(dialog, DialogSize.M, null, Group("Contents", dialog.ThumbnailRoot, dialog.UnlockCondition));
    }

    /// <summary>The dialog takes the thumbnail over, and destroys it with itself.</summary>
    public void Setup(SceneObject thumbnailObj, string unlockConditionText)
    {
        thumbnailObj.SetLayerBelow(ThumbnailRoot.Layer).SetParent(ThumbnailRoot);
        thumbnailObj.Position = default;
        UnlockCondition.Text = unlockConditionText;
    }
}
