/*
 * Shows a level's name and the total it requires, both filled in by Init once Template has built
 * the dialog.
 */
namespace Lanelight.MultiLive;

/// <summary>Tells that the main deck is too weak for a room's level.</summary>
public sealed class PrivateRoomTotalParamShortageDialog : ConfirmCommonDialog, ITemplate
{
    readonly Label roomLevelLabel = Label("Level", Type.Heading);
    readonly Label totalParamLabel = Label("Required", Type.Page.In(Palette.Pink));

    public static new SceneObject Template()
    {
        var dialog = new PrivateRoomTotalParamShortageDialog();
        var text = Label("Text", Type.Body, Word("privateRoom_shortage_message")).Within(560);
        return Window(dialog, new DialogSize(640, 380), "privateRoom_shortage_title",
            Column(8, dialog.roomLevelLabel, text, dialog.totalParamLabel));
    }

    /// <summary>
    /// N0 groups the digits in the manner of the current culture, so 150000 reads 150,000 in
    /// English.
    /// </summary>
    public void Init(uint requiredTotalParam, string difficulty) =>
        (totalParamLabel.Text, roomLevelLabel.Text) = ($"{requiredTotalParam:N0}", difficulty);
}
