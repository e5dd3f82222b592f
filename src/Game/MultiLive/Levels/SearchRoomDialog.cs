namespace Lanelight.MultiLive;

/// <summary>Shows while a quick match looks for a room. It can only be cancelled.</summary>
public sealed class SearchRoomDialog : SelectableCommonDialog, ITemplate
{
    public static new SceneObject Template()
    {
        var dialog = new SearchRoomDialog();
        return Window(dialog, DialogSize.S, "dialog_matching_title", LoadingLanes("Lanes", 1), [dialog.CancelButton]);
    }
}
