/*
 * Takes a number from the player and joins the listed private room that has it. OK starts
 * SearchPrivateRooms of the base; when the list is there, onFinishSearchRoom picks a room and
 * either joins it or refuses with the reason, after which another number can be tried.
 */
using Lanelight.Client;
using Lanelight.Protocol;
using static Lanelight.MultiLive.VaskRoomProperties;

namespace Lanelight.MultiLive;

/// <summary>Joins a private room by its number.</summary>
public sealed class PrivateRoomJoinDialog : PrivateRoomDialogBase, ITemplate
{
    /// <summary>It has room for a number that is pasted with spaces.</summary>
    readonly TextInput numberInput = Field("Number", 260, Word("privateRoom_numberHint"), limit: 2 * Digits);

    public static new SceneObject Template()
    {
        var dialog = new PrivateRoomJoinDialog();
        var about = Label("About", Type.Body, Word("privateRoom_askNumber")).Within(560);
        return Window(dialog, new DialogSize(640, 360), "privateRoom_join", Column(about, dialog.numberInput), "privateRoom_joinButton");
    }

    public void OnClickJoinButton() => SearchPrivateRooms();

    protected override void OnPressOKButton() => OnClickJoinButton();

    protected override void onFinishOpenAnimationCallback() => numberInput.KeepsFocus = numberInput.IsFocused = true;

    /// <summary>The first room with the number decides, unless its level isn't open today.</summary>
    protected override void onFinishSearchRoom()
    {
        var number = numberInput.Value.Replace(" ", "");
        // A room in END_MATCHING is kept without regard to its level, so that the player hears
        // that it is full or playing, not that it wasn't found.
        var room = lobbyNetworkManager.SearchedRoomResultData.Find(room =>
            room.matchingMode == MatchingMode.PRIVATE && room.password == number
            && (room.status == Status.END_MATCHING || (room.status == Status.MATHING && LevelOf(room) != null)));
        if (room == null)
        {
            Refuse("dialog_privateRoomNotFoundError_message");
            return;
        }

        var isFull = room.playerCount >= room.maxPlayer;
        // The order decides which reason is told: a full room in MATHING with the right version
        // that asks 200,000 of a deck of 150,000 is refused for the deck, not for being full.
        if (room.status == Status.END_MATCHING)
            Refuse(isFull ? "dialog_privateRoomOverError_message" : "dialog_privateRoomPlayingError_message");
        else if (room.clientVersion != ClientConfig.ClientVersionShort)
            Refuse("dialog_privateRoomVersionError_message");
        else if (LevelOf(room) is { } level && mainDeckTotalParam < level.requiredTotalParam)
            RefuseWeakDeck(level);
        else if (isFull)
            Refuse("dialog_privateRoomOverError_message");
        else
            lobbyNetworkManager.JoinRoom(room);
    }

    /// <summary>
    /// Null when the id is no number, the level isn't open today or RoomLevels doesn't find it.
    /// </summary>
    static MasterMultiLiveDifficulty? LevelOf(VaskSearchedRoomData room) =>
        uint.TryParse(room.multiLiveDifficultyId, out var id) && RoomLevels.IsOpenToday(room.roomType, id)
            ? RoomLevels.Find(room.roomType, id)
            : null;
}
