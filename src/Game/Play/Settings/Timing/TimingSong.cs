using System.Collections;
using Lanelight.Content;

namespace Lanelight.Play;

/// <summary>A short song at 120 beats a minute that takes the place of the menus' music, and the pad that lights up to it.</summary>
public sealed class TimingSong : Component
{
    /// <summary>Units of progress in a bar, and in a second.</summary>
    public const int MUSIC_BAR_DIVISION = 19200, UnitsPerSecond = 9600;

    const double Length = 6.5;
    const float MenuFade = 0.25f, BurstSeconds = 0.35f;

    readonly MusicManager musicManager = new();
    readonly Sprite burst = Drawing("Burst", "timing_burst", 300, 150).At(0, -30);

    /// <summary>The music to bring back; none while no song of its own has taken over.</summary>
    string? cachedBgmName;

    /// <summary>Where in the song the player's ears are, in units of progress: the moment that a play would judge a touch by.</summary>
    public int Progress => (int)(Seconds * UnitsPerSecond);

    public bool IsOver => !musicManager.HasStarted || !musicManager.IsPlaying || Seconds >= Length;

    double Seconds => musicManager.PlaybackTime - musicManager.LatencySec_;

    static SoundManager Sounds => SoundManager.Instance;

    public static TimingSong Pad()
    {
        var song = new TimingSong();
        song.burst.Alpha = 0;
        Drawing("Pad", "timing_pad", 780, 220).Object.AddChild(song.burst).Add(song.musicManager).Add(song);
        return song;
    }

    /// <summary>Loads the song and starts it after a silence.</summary>
    public IEnumerator Start(string cue, float silence)
    {
        yield return PlayContent.LoadSounds();
        Mixer.Main.IsPrompt = true;
        cachedBgmName = Sounds.IsPlayingBGM ? Sounds.CurrentPlayingBGMName : "";
        musicManager.AwakeStart();
        if (!musicManager.LoadMusic(cue))
            yield break;
        yield return Wait.Seconds(silence);
        musicManager.PlayMusic();
    }

    /// <summary>Brings the menus' music back; a second call does nothing.</summary>
    public void Stop()
    {
        if (cachedBgmName is not { } menuMusic)
            return;
        cachedBgmName = null;
        Mixer.Main.IsPrompt = false;
        if (menuMusic.Length > 0)
            Sounds.PlayBGM(menuMusic, MenuFade, 0);
        else
            Sounds.StopBGM(MenuFade);
    }

    public void Flash()
    {
        burst.Alpha = 1;
        burst.Object.Sized(0.7f).Jump();
        burst.Object.FadeTo(0, BurstSeconds, Ease.QuadIn).Named("Fade");
        burst.Object.ScaleTo(1.25f, BurstSeconds).Named("Grow");
    }

    /// <summary>A scene that goes while the song plays is followed by music of its own.</summary>
    protected override void OnDestroy()
    {
        if (cachedBgmName != null)
            Mixer.Main.IsPrompt = false;
    }

    static Sprite Drawing(string name, string picture, float width, float height) =>
        Group(name).Put(new Sprite { Image = PlayArt.Picture($"Images/BMS/Line/{picture}"), Width = width, Height = height });
}
