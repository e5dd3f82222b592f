namespace Lanelight.Results;

/// <summary>Stays until all members of a room want to play once more, or the player stops waiting for them.</summary>
public sealed class LivePlayOnceMoreWaitDialog : ConfirmCommonDialog, ITemplate
{
    public static new SceneObject Template() => Window(new LivePlayOnceMoreWaitDialog(), DialogSize.S, "dialog_onceMoreWait_title",
        Column(20, Label("Text", Type.Body, Word("dialog_onceMoreWait_message")).Within(540), LoadingLanes("Waiting", 0.8f)),
        "dialog_onceMoreWait_leave");
}
