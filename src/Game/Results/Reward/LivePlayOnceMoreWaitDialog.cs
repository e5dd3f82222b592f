namespace Lanelight.Results;

/// <summary>Stays until all members of a room want to play once more. It has no button: whoever opens it closes it.</summary>
public sealed class LivePlayOnceMoreWaitDialog : AbstractDialog, ITemplate
{
    public static SceneObject Template() => Window(new LivePlayOnceMoreWaitDialog(), DialogSize.S, "dialog_onceMoreWait_title",
        Column(28, Label("Text", Type.Body, Word("dialog_onceMoreWait_message")).Within(540), LoadingLanes("Waiting", 1)), []);
}
