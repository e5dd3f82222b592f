using System.Collections;

namespace Lanelight.Content;

/// <summary>
/// One place for a sound to play in, with fades and a call at the end. Whoever started a sound may keep it, to fade,
/// stop or follow it; once all places are taken, another sound may follow in it.
/// </summary>
public sealed class SoundResource(Component host, SoundSource source)
{
    /// <summary>After this long nobody waits for the end any more.</summary>
    const float LongestEndWait = 120;

    /// <summary>Pan is an angle between two speakers, which stand so many degrees to either side.</summary>
    const float SpeakerAngle = 30;

    public delegate void SoundResourceEventHandler(SoundResource? resource);

    float targetVolume;
    bool isVolumeZeroStop;
    SoundResourceEventHandler? onFinished;
    Routine? running;

    public SoundSource source { get; } = source;

    public ExpandStaus expandStatus { get; private set; }

    public enum ExpandStaus { None, Fading }

    /// <summary>Also while it is paused. One that is still being decoded counts too, so that no stop comes too early.</summary>
    public bool IsPlaying() => source.Status is SoundStatus.Playing or SoundStatus.Preparing;

    /// <summary>On its way to silence, where it stops.</summary>
    public bool IsFadingOut => expandStatus == ExpandStaus.Fading && isVolumeZeroStop && targetVolume <= 0;

    /// <summary>Volume 1 is full; pitch 0 as recorded; pan in degrees, 0 in the middle; the start in milliseconds.</summary>
    public void Play(string cueSheet, string cueName, float volume, float pitch, float pan = 0, int seekTime = 0,
        SoundResourceEventHandler? onFinished = null)
    {
        Begin(cueSheet, cueName, volume, pitch, pan, seekTime);
        this.onFinished = onFinished;
        if (onFinished != null)
            running = host.StartRoutine(WaitForEnd());
    }

    public void PlayFade(string cueSheet, string cueName, float start, float target, float fadeTime,
        bool isVolumeZeroStop, SoundResourceEventHandler? onFinished = null, int seekTime = 0)
    {
        Begin(cueSheet, cueName, start, 0, 0, seekTime);
        FadeVolume(start, target, fadeTime, isVolumeZeroStop, onFinished);
    }

    /// <summary>At zero the sound stops, or else pauses.</summary>
    public void FadeVolume(float start, float target, float fadeTime, bool isVolumeZeroStop, SoundResourceEventHandler? onFinished = null)
    {
        EndTask();
        this.onFinished = onFinished;
        (targetVolume, this.isVolumeZeroStop) = (target, isVolumeZeroStop);
        running = host.StartRoutine(Fade(start, fadeTime));
    }

    /// <summary>From wherever its volume is now to silence, and stops there.</summary>
    public void FadeOut(float fadeTime, bool isVolumeZeroStop = true) => FadeVolume(source.Volume, 0, fadeTime, isVolumeZeroStop);

    /// <summary>A fade that runs only gets a lower end from it, never a higher one.</summary>
    public void ChangeVolume(float volume)
    {
        if (!IsPlaying())
            return;
        if (expandStatus == ExpandStaus.Fading)
            targetVolume = Math.Min(targetVolume, volume);
        else
            source.Volume = volume;
    }

    public void Stop()
    {
        source.Stop();
        EndTask();
        Finish();
    }

    public void Pause() => source.Pause();

    public void Resume() => source.Resume();

    /// <summary>How loud the sound is just now; silence between words is below 0.03, a full voice around 0.25.</summary>
    public float GetAnalyzingOutputLevel(int channnel) => channnel == 0 ? source.Level : 0;

    void Begin(string cueSheet, string cueName, float volume, float pitch, float pan, int seekTime)
    {
        EndTask();
        // In this order, so that what still rings out in this source stays as it was.
        source.Play(cueSheet, cueName, seekTime / 1000.0);
        (source.Volume, source.Pitch, source.Pan) = (volume, pitch, pan / SpeakerAngle);
    }

    IEnumerator Fade(float start, float fadeTime)
    {
        expandStatus = ExpandStaus.Fading;
        for (var passed = 0f; passed <= fadeTime;)
        {
            passed += Time.Delta;
            source.Volume = start + (targetVolume - start) * Math.Clamp(passed / fadeTime, 0, 1);
            yield return null;
        }
        source.Volume = targetVolume;
        (running, expandStatus) = (null, ExpandStaus.None);
        if (targetVolume > 0)
            Finish();
        else if (isVolumeZeroStop)
            Stop();
        else
        {
            Pause();
            Finish();
        }
    }

    IEnumerator WaitForEnd()
    {
        for (var passed = 0f; IsPlaying() && passed < LongestEndWait; passed += source.IsPaused ? 0 : Time.Delta)
            yield return null;
        running = null;
        if (!IsPlaying())
            Finish();
    }

    /// <summary>Each play reports its end once.</summary>
    void Finish()
    {
        var handler = onFinished;
        onFinished = null;
        handler?.Invoke(this);
    }

    void EndTask()
    {
        running?.Stop();
        (running, expandStatus) = (null, ExpandStaus.None);
    }
}
