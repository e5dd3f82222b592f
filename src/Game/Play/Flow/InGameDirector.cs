namespace Lanelight.Play;

/// <summary>Hands the engine's calls to the play on the same object.</summary>
public sealed class InGameDirector : Component
{
    InGameManager? manager_;

    /// <summary>The player went to another window, and the song hasn't stopped for it yet: it may still be about to begin.</summary>
    bool isAway;

    protected override void OnWake()
    {
        isAway = !Scene.HasFocus;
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

    protected override void OnUpdate()
    {
        manager_?.ExecUpdate();
        if (!isAway || manager_?.GameStateCurrent_.IsPlaying() != true)
            return;
        isAway = false;
        manager_.Suspend();
    }

    protected override void OnPause(bool paused)
    {
        if (paused)
            manager_?.Suspend();
    }

    protected override void OnFocus(bool hasFocus) => isAway = !hasFocus;
}
