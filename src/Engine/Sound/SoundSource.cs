namespace Lanelight.Engine;

/// <summary>A paused sound still counts as playing. One that came to its end stays "ended" until it is stopped.</summary>
public enum SoundStatus { Stopped, Preparing, Playing, PlayEnded, Error }

/// <summary>
/// Plays one cue at a time. What is asked for shows in its properties at once and is heard from the next buffer on;
/// all that one step of the game asks for, of any source, is heard together.
/// With more than one layer, sounds that play when the next one starts ring out as they were, up to that number.
/// </summary>
public sealed class SoundSource
{
    readonly Mixer mixer;
    readonly Deck[] decks;
    int turn;
    SoundStatus status;
    double start;

    public SoundSource(Mixer? mixer = null, int layers = 1)
    {
        this.mixer = mixer ?? Mixer.Main;
        // One more, so that the sound that makes room can fade out.
        decks = [.. Enumerable.Range(0, layers + 1).Select(_ => new Deck())];
        this.mixer.Add(this, decks);
    }

    /// <summary>The bank of the cue that plays, or played last.</summary>
    public string Bank { get; private set; } = "";

    public string Cue { get; private set; } = "";

    /// <summary>
    /// The volume as a factor; 1 plays as recorded. A change glides over 1/60 s, so that setting it once a frame makes a smooth fade.
    /// </summary>
    public float Volume
    {
        get;
        set
        {
            field = value;
            Tune();
        }
    } = 1;

    /// <summary>The place between left, -1, and right, 1.</summary>
    public float Pan
    {
        get;
        set
        {
            field = Math.Clamp(value, -1, 1);
            Tune();
        }
    }

    /// <summary>The pitch in hundredths of a semitone; 0 plays as recorded.</summary>
    public float Pitch
    {
        get;
        set
        {
            field = Math.Clamp(value, -2400, 2400);
            Tune();
        }
    }

    /// <summary>Whether the next sound starts again at its end. Cues with a loop of their own loop all the same.</summary>
    public bool Loop { get; set; }

    public bool IsPaused { get; private set; }

    public SoundStatus Status
    {
        get
        {
            if (status != SoundStatus.Playing)
                return status;
            if (Deck.Wish.Sound is { IsDamaged: true })
                return SoundStatus.Error;
            if (Deck.HasEnded)
                return SoundStatus.PlayEnded;
            return Deck.IsReady ? SoundStatus.Playing : SoundStatus.Preparing;
        }
    }

    /// <summary>
    /// Seconds into the cue that the output has taken at the moment of the present step; it grows on over loops.
    /// The listener hears them <see cref="Mixer.Latency"/> later.
    /// </summary>
    public double Time => Deck.TimeAt(mixer.Now) ?? start;

    /// <summary>How loud the recording is just now, whatever the volume: the root mean square of its first channel.</summary>
    public float Level => Status == SoundStatus.Playing ? Deck.Level : 0;

    /// <summary>Starts a cue, some seconds in if wished. An unknown one is logged and stays silent.</summary>
    public void Play(string bank, string cue, double start = 0)
    {
        start = Math.Max(0, start);
        (Bank, Cue, this.start) = (bank, cue, start);
        IsPaused = false;
        turn = (turn + 1) % decks.Length;
        Silence(decks[(turn + 1) % decks.Length]);

        var sound = mixer.Take(bank, cue);
        var loops = Loop || sound is { HasLoop: true };
        status = sound == null ? SoundStatus.Error : SoundStatus.Playing;
        Deck.Wish.Put(sound, mixer.Prepare(sound, start, loops), start, loops);
        Tune();
    }

    public void Stop()
    {
        status = SoundStatus.Stopped;
        IsPaused = false;
        foreach (var deck in decks)
            Silence(deck);
    }

    public void Pause() => SetPaused(true);

    public void Resume() => SetPaused(false);

    Deck Deck => decks[turn];

    void SetPaused(bool paused)
    {
        if (IsPaused == paused || status != SoundStatus.Playing)
            return;
        IsPaused = paused;
        foreach (var deck in decks)
        {
            deck.Wish.IsPaused = paused;
            mixer.Tell(deck);
        }
    }

    void Silence(Deck deck)
    {
        deck.Wish.Stop();
        mixer.Tell(deck);
    }

    void Tune()
    {
        Deck.Wish.Tune(Volume, Pan, Pitch);
        mixer.Tell(Deck);
    }
}
