/*
 * Opens a window about one title: Show takes only the id from the thumbnail it is given, and Setup
 * then draws another ribbon under the root that Template laid out.
 */
using Lanelight.Client;

namespace Lanelight.Home;

/// <summary>A title's ribbon, and how it is earned.</summary>
public sealed class DegreeDetailDialog : ConfirmCommonDialog, ITemplate
{
    public required Label descriptionLabel { get; init; }

    public required SceneObject thumbRoot { get; init; }

    public static new SceneObject Template()
    {
        var dialog = new DegreeDetailDialog
        {
            thumbRoot = Group("Ribbon").At(0, 36).Sized(1.3f),
            descriptionLabel = Label("Description", Type.Body).Within(560, 2).At(0, -44),
        };
        return Window(dialog, new DialogSize(640, 380), "word_degree", Group("Contents", dialog.thumbRoot, dialog.descriptionLabel));
    }

    public static void Show(DegreeThumbnail thumbnail) => Dialogs.Show<DegreeDetailDialog>().Setup(thumbnail.DegreeId);

    public void Setup(uint degreeId)
    {
        PlayerResourceUtility.CreateDegreeImageBody(degreeId, thumbRoot, ThumbnailBase.ThumbnailSizeType.L).DisableCollider();
        // A title that the master data lacks, or one without a description, leaves the text empty.
        descriptionLabel.Text = MasterDataManager.Instance.GetMasterDegree(degreeId)?.description ?? "";
    }
}
