namespace Lanelight.Content;

/// <summary>
/// One place for a sound to play in, with fades and a call at the end. Whoever started a sound may keep it, to fade,
/// stop or follow it; once all places are taken, another sound may follow in it.
/// </summary>
public sealed class SoundResource(SoundSource source)
{
    /// <summary>After this long nobody waits for the end any more.</summary>
    const float LongestEndWait = 120;

    /// <summary>Pan is an angle between two speakers, which stand so many degrees to either side.</summary>
    const float SpeakerAngle = 30;

    /// <summary>Voices are made at -20 LUFS, where a stressed syllable has an RMS of 0.11; the meter reads that as a full voice.</summary>
    const float MeterGain = 2.2f;

    public delegate void SoundResourceEventHandler(SoundResource? resource);

    float startVolume;
    float targetVolume;
    float fadeTime;
    float passed;
    long advanced;
    bool isVolumeZeroStop;
    SoundResourceEventHandler? onFinished;

    public SoundSource source { get; } = source;

    public ExpandStaus expandStatus { get; private set; }

    public enum ExpandStaus { None, Fading }

    /// <summary>True also while it is paused, and while it is still being decoded, so that no stop comes too early.</summary>
    public bool IsPlaying() => source.Status is SoundStatus.Playing or SoundStatus.Preparing;

    /// <summary>Whether it is on its way to silence, where it stops.</summary>
    public bool IsFadingOut => expandStatus == ExpandStaus.Fading && isVolumeZeroStop && targetVolume <= 0;

    /// <summary>Volume 1 is full; pitch 0 as recorded; pan in degrees, 0 in the middle; the start in milliseconds.</summary>
    public void Play(string cueSheet, string cueName, float volume, float pitch, float pan = 0, int seekTime = 0,
        SoundResourceEventHandler? onFinished = null)
    {
        Begin(cueSheet, cueName, volume, pitch, pan, seekTime);
        this.onFinished = onFinished;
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
        this.onFinished = onFinished;
        (startVolume, targetVolume, this.fadeTime, passed) = (start, target, fadeTime, 0);
        this.isVolumeZeroStop = isVolumeZeroStop;
        expandStatus = ExpandStaus.Fading;
        Fade();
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
        expandStatus = ExpandStaus.None;
        Finish();
    }

    public void Pause() => source.Pause();

    public void Resume() => source.Resume();

    /// <summary>How loud the sound is just now; silence between words is below 0.03, a full voice around 0.25.</summary>
    public float GetAnalyzingOutputLevel(int channnel) => channnel == 0 ? source.Level * MeterGain : 0;

    /// <summary>Once a frame, by the player that it belongs to: goes on with a fade, or looks whether the sound has ended.</summary>
    internal void Advance()
    {
        if (advanced == Time.Frame)
            return;
        if (expandStatus == ExpandStaus.Fading)
            Fade();
        else if (onFinished != null)
            WaitForEnd();
    }

    void Begin(string cueSheet, string cueName, float volume, float pitch, float pan, int seekTime)
    {
        (expandStatus, passed) = (ExpandStaus.None, 0);
        // In this order, so that what still rings out in this source stays as it was.
        source.Play(cueSheet, cueName, seekTime / 1000.0);
        (source.Volume, source.Pitch, source.Pan) = (volume, pitch, pan / SpeakerAngle);
    }

    void Fade()
    {
        advanced = Time.Frame;
        if (passed <= fadeTime)
        {
            passed += Time.Delta;
            source.Volume = startVolume + (targetVolume - startVolume) * Math.Clamp(passed / fadeTime, 0, 1);
            return;
        }
        source.Volume = targetVolume;
        expandStatus = ExpandStaus.None;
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

    void WaitForEnd()
    {
        passed += source.IsPaused ? 0 : Time.Delta;
        if (!IsPlaying())
            Finish();
        else if (passed >= LongestEndWait)
            onFinished = null;
    }

    /// <summary>Each play reports its end once.</summary>
    void Finish()
    {
        var handler = onFinished;
        onFinished = null;
        handler?.Invoke(this);
    }
}
