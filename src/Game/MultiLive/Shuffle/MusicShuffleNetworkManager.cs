using Lanelight.Client;
using static Lanelight.Protocol.MultiPlayState;
using static Lanelight.Protocol.RoomKeys;

namespace Lanelight.MultiLive;

/// <summary>A member's vote.</summary>
public sealed record SelectedMusicData(ulong UserId, string UserName, MusicData SelectedMusic);

/// <summary>The room while its song is drawn.</summary>
public sealed class MusicShuffleNetworkManager : RoomStageManager
{
    /// <summary>Whose vote was drawn; 0 before the draw.</summary>
    public ulong ThemeUserId => ulong.TryParse(RoomProperties.Text(KEY_THEME_SELECTED_USER_ID), out var id) ? id : 0;

    public void EnableMultiPlayStateShuffleReady() => VaskRelayUtil.AddMyMultiPlayState(this, MULTIPLAY_STATE_SHUFFLE_READY);

    public void EnableMultiPlayStateShuffleMusic() => VaskRelayUtil.AddMyMultiPlayState(this, MULTIPLAY_STATE_SHUFFLE_MUSIC);

    /// <summary>The difficulty that the player chose last travels with the flag.</summary>
    public void EnableMultiPlayStateDecidedMusic()
    {
        if (PersistentDataUtility.LoadInAppCacheData() is { } cache)
            SetPlayerCustomProperty(MyPlayer, Protocol.PlayerKeys.KEY_MUSIC_DIFFICULTY, (DifficultyType)cache.rhythmGameDifficulty, false);
        VaskRelayUtil.AddMyMultiPlayState(this, MULTIPLAY_STATE_DECIDED_MUSIC);
    }

    /// <summary>The master's draw. It is pushed before the flag that announces it, so that nobody reads that of the last live.</summary>
    public void setThemeMusicInfo(SelectedMusicData drawn)
    {
        SetRoomCustomProperty(KEY_THEME_MUSIC_ID, $"{drawn.SelectedMusic.MusicId}", false);
        SetRoomCustomProperty(KEY_THEME_SELECTED_USER_ID, $"{drawn.UserId}", true);
    }
}
