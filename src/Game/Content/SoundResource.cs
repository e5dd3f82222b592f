/*
 * Plays one sound through its source and fades its volume. Play starts the source and hands over
 * to FadeVolume; Step then moves the fade on until its time is up. The source gets Volume times
 * optionVolume, so either can change without losing the other.
 */
namespace Lanelight.Content;

/// <summary>One place for a sound to play in. Its own volume, which may fade, counts on top of the player's.</summary>
public sealed class SoundResource(SoundSource source)
{
    float optionVolume = 1;
    float from;
    float to;
    float fadeTime;
    float passed;
    bool stopsAtZero;
    Action? onFinished;

    public SoundSource source { get; } = source;

    public float Volume { get; private set; } = 1;

    /// <summary>Also while it is paused; not after its end.</summary>
    public bool IsPlaying => source.Status is SoundStatus.Playing or SoundStatus.Preparing;

    public void FadeVolume(float start, float target, float fadeTime, bool isVolumeZeroStop = false, Action? onFinished = null)
    {
        (from, to, this.fadeTime, passed) = (start, target, fadeTime, 0);
        (stopsAtZero, this.onFinished) = (isVolumeZeroStop, onFinished);
        // Sets the start volume at once; with a fadeTime of 0 the fade ends here, callback
        // included.
        Move();
    }

    internal void Play(string sheet, string cue, float volume, float fadeTime, bool loops, double start = 0)
    {
        source.Loop = loops;
        source.Play(sheet, cue, start);
        FadeVolume(fadeTime > 0 ? 0 : volume, volume, fadeTime);
    }

    internal void SetOptionVolume(float volume)
    {
        optionVolume = volume;
        source.Volume = Volume * optionVolume;
    }

    internal void Step()
    {
        // Keeps a finished fade from calling onFinished again.
        if (passed >= fadeTime)
            return;
        passed += Time.Delta;
        Move();
    }

    void Move()
    {
        var isOver = passed >= fadeTime;
        // From 0 to 1 over 2, passed 0.5 gives 0.25; isOver keeps a zero fadeTime out of the
        // division.
        Volume = isOver ? to : from + (to - from) * passed / fadeTime;
        source.Volume = Volume * optionVolume;
        if (!isOver)
            return;
        if (stopsAtZero && to == 0)
            source.Stop();
        onFinished?.Invoke();
    }
}
