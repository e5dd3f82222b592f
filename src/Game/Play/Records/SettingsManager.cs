/*
 * Moves settings between the saved data and the objects that use them. Each Load method reads one
 * saved group and, when there is none, builds the usual values and saves them before going on, so
 * the next load finds them. The live and core settings are copied into the shared
 * RhythmGameStartData, and their Save methods write back what stands there at that moment. The
 * live volumes are only returned to the caller, while the system volumes are also handed to
 * SoundManager.
 */
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Protocol;

namespace Lanelight.Play;

/// <summary>
/// Puts the player's saved settings to work: those of the play into <see cref="RhythmGameStartData"/>, the volumes into
/// the sound. A player who has none yet gets the usual ones, saved at once.
/// </summary>
public sealed class SettingsManager : SingletonComponent<SettingsManager>
{
    /// <summary>
    /// Builds a new object at each read, so changing one that was handed out leaves the usual
    /// values as they are.
    /// </summary>
    public static LiveVolumeSettingsProtoData UsualLiveVolumes => new()
    {
        seVolume = GameDefine.SETTING_DEFAULT_VALUE_SE_VOLUME,
        bgmVolume = GameDefine.SETTING_DEFAULT_VALUE_BGM_VOLUME,
        voiceVolume = GameDefine.SETTING_DEFAULT_VALUE_VOICE_VOLUME,
    };

    public void LoadLiveSettings()
    {
        if (PersistentDataUtility.LoadLiveSettingsData() is not { } settings)
        {
            // Only these four are given a value of their own; the skin, note colour and hit sound
            // keep what a new settings object holds.
            settings = new()
            {
                hiSpeed = GameDefine.SETTING_DEFAULT_VALUE_HI_SPEED,
                noteSize = GameDefine.SETTING_DEFAULT_VALUE_NOTE_SIZE,
                syncLine = true,
                isShowSkillWindow = 1,
            };
            PersistentDataUtility.SaveLiveSettingsData(settings);
        }

        var play = RhythmGameStartData.Instance;
        (play.HiSpeed, play.NoteSize, play.NoteSkin) = (settings.hiSpeed, settings.noteSize, settings.noteSkin);
        (play.NoteColor, play.JudgeSEIndex, play.IsSyncLineEnabled) = (settings.noteColor, settings.judgeSE, settings.syncLine);
        // A stored 0 is neither of the two values that the setting knows, so it counts as "show":
        // 0 becomes 1, while 1 and -1 pass unchanged.
        play.IsShowSkillWindow = settings.isShowSkillWindow == 0 ? 1 : settings.isShowSkillWindow;
    }

    public void SaveLiveSettings()
    {
        var play = RhythmGameStartData.Instance;
        // Writes a whole new object and not a change to the saved one. A setting added to the load
        // must be added here too, or the next save drops it.
        PersistentDataUtility.SaveLiveSettingsData(new()
        {
            hiSpeed = play.HiSpeed,
            noteSize = play.NoteSize,
            noteSkin = play.NoteSkin,
            noteColor = play.NoteColor,
            judgeSE = play.JudgeSEIndex,
            syncLine = play.IsSyncLineEnabled,
            isShowSkillWindow = play.IsShowSkillWindow,
        });
    }

    public void LoadLiveCoreSettings()
    {
        if (PersistentDataUtility.LoadLiveCoreSettingsData() is not { } settings)
            PersistentDataUtility.SaveLiveCoreSettingsData(settings = new());

        var play = RhythmGameStartData.Instance;
        (play.GameStyle, play.GameLightMode) = (settings.gameStyle, settings.gameLightMode);
        (play.JudgementAdjustValue, play.CharacterCutIn) = (settings.judgementAdjustValue, settings.characterCutIn);
    }

    public void SaveLiveCoreSettings()
    {
        // Call LoadLiveCoreSettings before this: it saves whatever the start data holds, which
        // until then are that object's own first values.
        var play = RhythmGameStartData.Instance;
        PersistentDataUtility.SaveLiveCoreSettingsData(new()
        {
            gameStyle = play.GameStyle,
            gameLightMode = play.GameLightMode,
            judgementAdjustValue = play.JudgementAdjustValue,
            characterCutIn = play.CharacterCutIn,
        });
    }

    /// <summary>The volumes of a play. Whoever plays sets them.</summary>
    public LiveVolumeSettingsProtoData LoadLiveVolumeSettings()
    {
        // The assignment inside the call fills the variable and saves the same object, so the
        // return below has a value on both paths.
        if (PersistentDataUtility.LoadLiveVolumeSettingsData() is not { } settings)
            PersistentDataUtility.SaveLiveVolumeSettingsData(settings = UsualLiveVolumes);
        return settings;
    }

    /// <summary>Sets the volumes outside a play. The way the screen is held is kept for other devices.</summary>
    public SystemSettingsProtoData LoadSystemSettings()
    {
        if (PersistentDataUtility.LoadSystemSettingsData() is not { } settings)
        {
            settings = new()
            {
                seVolume = GameDefine.SETTING_DEFAULT_VALUE_SE_VOLUME,
                bgmVolume = GameDefine.SETTING_DEFAULT_VALUE_BGM_VOLUME,
                voiceVolume = GameDefine.SETTING_DEFAULT_VALUE_VOICE_VOLUME,
                screenOrientation = "",
            };
            PersistentDataUtility.SaveSystemSettingsData(settings);
        }
        // Runs for saved and new settings alike. The order here is music, effects, voices, unlike
        // the order in which they are set above.
        SoundManager.Instance.SetOptionVolume(1, settings.bgmVolume, settings.seVolume, settings.voiceVolume);
        return settings;
    }
}
