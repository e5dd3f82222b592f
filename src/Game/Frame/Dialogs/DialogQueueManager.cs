using System.Collections;

namespace Lanelight.Frame;

/// <summary>Shows prepared dialogs one after another: rewards, unlocks, new ranks. Stands on the object of its name.</summary>
public sealed class DialogQueueManager : Component
{
    public enum QueueState { Play, Stop }

    public const string DIALOG_QUEUE_MANAGER_OBJECT_NAME = "DialogQueueManager";

    static readonly WeakComponent<DialogQueueManager> dialogQueueManagerInstance = new();

    readonly Queue<AbstractDialog> dialogQueue = new();
    AbstractDialog? currentDialog;

    public static DialogQueueManager Instance
    {
        get
        {
            dialogQueueManagerInstance.Target ??= Scene.Find(DIALOG_QUEUE_MANAGER_OBJECT_NAME)?.Get<DialogQueueManager>();
            if (dialogQueueManagerInstance.Target == null)
                Log.Error("<DialogQueueManager.GetDialogQueueManager> DialogQueueManager GameObject is not exist in Scene");
            return dialogQueueManagerInstance.Target!;
        }
    }

    public static DialogQueueManager GetDialogQueueManager() => Instance;

    public QueueState CurrentState { get; private set; } = QueueState.Stop;

    /// <summary>How many dialogs wait in the queue.</summary>
    public int QueueCount => dialogQueue.Count;

    /// <summary>Adds a dialog to the queue. A playing queue that had run empty shows it at once.</summary>
    public void Enqueue(AbstractDialog dialog)
    {
        dialogQueue.Enqueue(dialog);
        if (currentDialog == null && dialogQueue.Count == 1 && CurrentState == QueueState.Play)
            showDialog();
    }

    /// <summary>Shows all waiting dialogs one by one, then stops. Call it only when some wait.</summary>
    public void Play()
    {
        CurrentState = QueueState.Play;
        if (currentDialog == null && dialogQueue.Count > 0)
            showDialog();
    }

    /// <summary>Stops the queue: the open dialog stays, and no other follows until the next play.</summary>
    public void Stop() => CurrentState = QueueState.Stop;

    public IEnumerator WaitFinished()
    {
        while (CurrentState != QueueState.Stop || dialogQueue.Count > 0)
            yield return null;
    }

    protected override void OnUpdate()
    {
        if (currentDialog == null ? QueueCount == 0
            : currentDialog.Exists() && currentDialog.CurrentState != AbstractDialog.DialogState.Closed)
            return;
        currentDialog = null;
        if (CurrentState == QueueState.Play)
            showDialog();
    }

    /// <summary>What comes during a story waits for its end.</summary>
    static bool IsStoryOpen => ScreenManager.Instance.Exists() && ScreenManager.Instance.IsActiveScreen(MenuScreenType.Event);

    /// <summary>Passes over dialogs that went before their turn, and stops when none is left.</summary>
    void showDialog()
    {
        if (QueueCount > 0 && IsStoryOpen)
            return;
        while (dialogQueue.TryDequeue(out var next))
        {
            if (!next.Exists() || next.CurrentState >= AbstractDialog.DialogState.PlayCloseAnimation)
                continue;
            currentDialog = next;
            next.Open();
            next.SetupGestureState();
            return;
        }
        CurrentState = QueueState.Stop;
    }
}
