using static Lanelight.Protocol.MultiPlayState;
using static Lanelight.Protocol.PlayerKeys;

namespace Lanelight.MultiLive;

/// <summary>The room while its members choose their songs.</summary>
public sealed class MusicSelectNetworkManager : RoomStageManager
{
    /// <summary>The song and the flag travel in one push.</summary>
    public void EnableMultiPlayStateSelectedMusic(uint musicId, bool isRandom)
    {
        SetPlayerCustomProperty(MyPlayer, KEY_SELECTED_MUSIC_ID, $"{musicId}", false);
        SetPlayerCustomProperty(MyPlayer, KEY_MUSIC_RANDOM_SELECT, isRandom, false);
        VaskRelayUtil.AddMyMultiPlayState(this, MULTIPLAY_STATE_SELECTED_MUSIC);
    }
}
