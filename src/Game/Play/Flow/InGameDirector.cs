namespace Lanelight.Play;

/// <summary>Hands the engine's calls to the play on the same object.</summary>
public sealed class InGameDirector : Component
{
    InGameManager? manager_;

    protected override void OnWake()
    {
        SettingsManager.Instance?.LoadLiveSettings();
        SettingsManager.Instance?.LoadLiveCoreSettings();
        manager_ = Get<InGameManager>();
        if (manager_ == null)
            Log.Error("InGameManager is null.");
        manager_?.ExecAwake();
    }

    protected override void OnStart()
    {
        if (manager_ != null)
            StartRoutine(manager_.ExecStart());
    }

    protected override void OnUpdate() => manager_?.ExecUpdate();

    protected override void OnPause(bool paused)
    {
        if (paused)
            manager_?.Suspend();
    }
}
