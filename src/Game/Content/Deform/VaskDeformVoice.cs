using System.Collections;
using Lanelight.Client;
using Lanelight.Engine.Deforming;

namespace Lanelight.Content;

/// <summary>Plays a half-figure's lines and moves its mouth: with the loudness of the voice, or by a level that the caller sets.</summary>
public sealed class VaskDeformVoice(DeformModel model, Component parent)
{
    /// <summary>The parameter that all half-figures speak with.</summary>
    public const string Mouth = "MOUTH_OPEN";

    const float BLEND_THRESHOLD = 0.1f;
    const float LongestStartWait = 3;

    DeformParameters? parameters = model.Parameters;
    Component? host = parent;
    SoundResource? soundResource;
    string cueName = "";
    bool useLipSync;
    float backupLipParam;
    float lipSyncScale = 1;
    string lipParamName = "";
    float beforeLevel;
    float manualLevel;
    Routine? playStart;

    public enum LipMode { SyncVoice, Manual }

    public enum LipSyncState { None, Ready, Sync, Finished }

    public LipMode LipControlMode { get; set; }

    public LipSyncState CurrentLipSyncState { get; private set; }

    /// <summary>The mouth value last written while following the voice.</summary>
    public float LipSyncParam { get; private set; }

    /// <summary>When it is turned on, the parameter's present value is kept as that of the resting mouth.</summary>
    public void SetLipSyncParam(bool use, float scale, string lipParamName)
    {
        useLipSync = use;
        if (use)
            (this.lipParamName, backupLipParam, lipSyncScale) = (lipParamName, parameters?[lipParamName] ?? 0, scale);
    }

    /// <summary>Ends the line before it. An unknown cue is an error line: it finishes at once and never starts.</summary>
    public void Play(string voiceName, float volume, Action? onPlayStart, SoundResource.SoundResourceEventHandler? onPlayFinish)
    {
        if (IsSpeaking)
            soundResource!.Stop();
        soundResource = SoundManager.Instance.PlayVoice(voiceName, onPlayFinish, volume);
        cueName = voiceName;
        if (useLipSync)
            CurrentLipSyncState = LipSyncState.Ready;
        if (soundResource == null)
        {
            Debug.LogError($"The voice '{voiceName}' is not found.");
            onPlayFinish?.Invoke(null);
        }
        if (onPlayStart == null)
            return;
        playStart?.Stop();
        playStart = host?.StartRoutine(playinAndCallEvent(onPlayStart));
    }

    /// <summary>Once a frame, after all else that writes parameters.</summary>
    public void UpdateParam()
    {
        if (LipControlMode == LipMode.Manual)
        {
            updateManualLipParam();
            return;
        }
        if (soundResource == null)
            return;
        if (CurrentLipSyncState == LipSyncState.Ready)
            CurrentLipSyncState = StateWhileReady();
        if (CurrentLipSyncState == LipSyncState.Sync && lipSync())
            CurrentLipSyncState = LipSyncState.None;
    }

    public void MoveLipManual(float outputLevel) => manualLevel = outputLevel;

    public void ResetLip()
    {
        parameters?.Set(lipParamName, backupLipParam);
        manualLevel = backupLipParam;
    }

    public void Destory() => (parameters, host, soundResource) = (null, null, null);

    /// <summary>The mouth level that follows <paramref name="before"/> at this loudness. It opens faster than it closes.</summary>
    public static float NextLevel(float before, float outputLevel)
    {
        var loudness = 1.2f * outputLevel;
        var currentLevel = loudness * MathF.Pow(loudness + 1, 6);
        currentLevel = currentLevel < 0.06f ? 0 : Math.Clamp(currentLevel, 0.125f, 1);
        var fall = before - currentLevel;
        return MathF.Abs(fall) < BLEND_THRESHOLD || fall > BLEND_THRESHOLD
            ? 0.5f * currentLevel + 0.5f * before
            : 0.7f * currentLevel + 0.3f * before;
    }

    /// <summary>Sound resources are pooled: one that has gone on to another cue is no longer this figure's.</summary>
    SoundStatus Status => soundResource?.source is { } source && source.Cue == cueName ? source.Status : SoundStatus.Stopped;

    bool IsSpeaking => Status is SoundStatus.Playing or SoundStatus.Preparing;

    LipSyncState StateWhileReady()
    {
        if (Status == SoundStatus.Error)
            Debug.LogError("LipSync soundResource status is Error.");
        return Status switch
        {
            SoundStatus.Playing => LipSyncState.Sync,
            SoundStatus.Preparing => LipSyncState.Ready,
            _ => LipSyncState.None,
        };
    }

    /// <returns>Whether the voice has ended.</returns>
    bool lipSync()
    {
        beforeLevel = NextLevel(beforeLevel, soundResource!.GetAnalyzingOutputLevel(0));
        LipSyncParam = Math.Clamp(beforeLevel * lipSyncScale, 0, 1);
        parameters?.Set(lipParamName, LipSyncParam);
        if (Status == SoundStatus.PlayEnded)
            SoundManager.Instance.StopVoice(soundResource);
        if (Status != SoundStatus.Stopped)
            return false;
        parameters?.Set(lipParamName, backupLipParam);
        return true;
    }

    void updateManualLipParam() => parameters?.Set(lipParamName, Math.Clamp(manualLevel * lipSyncScale, 0, 1));

    IEnumerator playinAndCallEvent(Action onPlayStart)
    {
        if (soundResource == null)
            yield break;
        yield return waitPlayStart();
        if (Status == SoundStatus.Playing)
            onPlayStart();
        else if (soundResource != null)
            Debug.LogError($"playinAndCallEvent:Error SoundResource Status ={Status}");
    }

    IEnumerator waitPlayStart()
    {
        for (var waited = 0f; soundResource != null && Status != SoundStatus.Playing && waited < LongestStartWait; waited += Time.Delta)
            yield return null;
    }
}
