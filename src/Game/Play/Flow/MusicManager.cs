using Lanelight.Content;
using Lanelight.Protocol;

namespace Lanelight.Play;

/// <summary>The play's song, which waits at its beginning until the notes set off, and the sounds of hits.</summary>
public sealed class MusicManager : PlayComponent
{
    readonly string[] hitSounds = new string[8];
    string emptyTap = "";
    TapSoundPool? tapSounds;

    static SoundManager Sounds => SoundManager.Instance;

    static SoundSource Song => Sounds.CurrentBGMResource!.source;

    /// <summary>The name of the song that the play is about.</summary>
    public static string Cue =>
        RhythmGameStartData.Instance.BgmId + (Tutorial.TutorialManager.Instance.IsComplete ? "" : "_tutorial");

    /// <summary>Seconds between the device's taking a sound and its being heard.</summary>
    public double LatencySec_ => Mixer.Main.Latency;

    public bool HasStarted { get; private set; }

    /// <summary>Seconds of the song that the device has taken; the player hears them later by the latency.</summary>
    public double PlaybackTime => Song.Time;

    /// <summary>Of the whole song, in seconds.</summary>
    public double Length => Mixer.Main.Find(Song.Bank)?.LengthOf(Song.Cue) ?? 0;

    public bool IsPlaying => Sounds.IsPlayingBGM;

    /// <summary>The recording turned out to be damaged.</summary>
    public bool HasFailed => Song.Status == SoundStatus.Error;

    /// <summary>How loud the tap sounds of the data folder are.</summary>
    public float seVolume_ { get; init; } = GameDefine.SETTING_DEFAULT_VALUE_SE_VOLUME;

    /// <summary>How loud hits are; 0 while nobody plays yet.</summary>
    public float HitVolume { get; set; } = 1;

    /// <summary>Puts the names of the hit sounds together for the set that the player chose.</summary>
    public void AwakeStart()
    {
        var set = RhythmGameStartData.Instance.JudgeSEIndex + 1;
        string[] names = ["miss", "bad", $"good{set}", $"great{set}", $"perfect{set}", $"flick{set}", $"flick{set}", $"flick{set}"];
        names.CopyTo(hitSounds, 0);
        emptyTap = $"game_button{set}";
        tapSounds ??= new TapSoundPool(seVolume_);
    }

    /// <summary>Gets the song ready, paused at its start; in the tutorial its short version. False when there is none.</summary>
    public bool LoadMusic() => LoadMusic(Cue);

    /// <summary>The same for any piece of music, also outside a play.</summary>
    public bool LoadMusic(string cue)
    {
        HasStarted = false;
        if (!Sounds.ExistsCueName(cue))
            return false;
        Sounds.PlayBGM(cue, 0, 0);
        Song.Pause();
        return true;
    }

    public void PlayMusic()
    {
        HasStarted = true;
        Song.Resume();
    }

    /// <summary>All sound goes on, but a song that hadn't started still waits.</summary>
    public void ResumeAfterPause()
    {
        Sounds.Pause(false);
        if (!HasStarted)
            Song.Pause();
    }

    public void PlayEmptyTap() => Sounds.PlaySEOneShot(emptyTap, volume: HitVolume);

    public void PlaySkillTap() => Sounds.PlaySEOneShot("SE_RHYTHM_TAP_SKILL", volume: HitVolume);

    /// <summary>Lasts as long as a note is held.</summary>
    public SoundResource? PlayHold() => Sounds.PlaySELoop("SE_RHYTHM_TAP_LONG", HitVolume, 0);

    public void PlaySE(JudgeSounds wanted)
    {
        for (var i = 0; i < hitSounds.Length; i++)
            if (((int)wanted >> i & 1) != 0)
                Sounds.PlaySEOneShot(hitSounds[i], volume: HitVolume);
    }

    /// <summary>Plays a tap sound of the data folder, past the sound manager. The play itself uses the chosen set.</summary>
    public void PlaySE_AndroidTerminal(NoteResultType resultType) => tapSounds?.Play(resultType);

    public void ReleaseSoundPool()
    {
        tapSounds?.Dispose();
        tapSounds = null;
    }

    protected override void OnDestroy() => ReleaseSoundPool();
}
