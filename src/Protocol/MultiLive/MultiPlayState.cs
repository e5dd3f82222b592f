namespace Lanelight.Protocol;

/// <summary>
/// The flags of the word by which each member of a co-op room tells how far it has come. Flags pile up through a live, until the word
/// is replaced for the next one.
/// </summary>
public static class MultiPlayState
{
    public const int MULTIPLAY_STATE_LOBBY = 1 << 0;
    public const int MULTIPLAY_STATE_MATCHING = 1 << 1;
    public const int MULTIPLAY_STATE_MATCHING_FINISHED = 1 << 2;
    public const int MULTIPLAY_STATE_SELECTED_MUSIC = 1 << 3;
    public const int MULTIPLAY_STATE_SHUFFLE_READY = 1 << 4;
    public const int MULTIPLAY_STATE_SHUFFLE_MUSIC = 1 << 5;
    public const int MULTIPLAY_STATE_DECIDED_MUSIC = 1 << 6;
    public const int MULTIPLAY_STATE_READY_LIVE = 1 << 7;
    public const int MULTIPLAY_STATE_START_LIVE = 1 << 8;
    public const int MULTIPLAY_STATE_CREATE_ROOM_INFO_FINISHED = 1 << 9;
    public const int MULTIPLAY_STATE_DONWLOAD_COMPLETE = 1 << 10;
    public const int MULTIPlAY_STATE_WAIT_MUSIC_START = 1 << 11;
    public const int MULTIPLAY_STATE_PLAY_LIVE = 1 << 12;
    public const int MULTIPLAY_STATE_FINISH_LIVE = 1 << 13;
    public const int MULTIPLAY_STATE_QUIT_LIVE = 1 << 14;
    public const int MULTIPLAY_STATE_RESULT_MATCHING_WAIT = 1 << 15;
    public const int MULTIPLAY_STATE_RESULT_SHOW_READY = 1 << 16;
    public const int MULTIPLAY_STATE_RESULT_SHOW = 1 << 17;
    public const int MULTIPLAY_STATE_RESULT_FINISH = 1 << 18;

    /// <summary>A member with one of these two holds up no wait.</summary>
    public const int MULTIPLAY_STATE_KICKING = 1 << 20, MULTIPLAY_STATE_KICKED = 1 << 21;

    /// <summary>Whether the word has any of the flags.</summary>
    public static bool CheckMultiPlayState(int multiPlayState, int flags) => (multiPlayState & flags) > 0;

    public static int AddMultiPlayState(int multiPlayState, int flags) => multiPlayState | flags;

    public static int SubMultiPlayState(int multiPlayState, int flags) => multiPlayState & ~flags;
}
