/*
 * Wraps the local player's state, results and choices in co-op messages and hands them to the room
 * client. The public send methods each build or take one message and pass it to Send, which writes
 * it out together with the view id given at construction. StateOf and ResultOf only build records
 * from an InGameRecord and send nothing.
 */
using Lanelight.Client;
using Lanelight.MultiLive.Rooms;
using Lanelight.Play;
using Lanelight.Protocol;

namespace Lanelight.MultiLive;

/// <summary>Sends the co-op messages in the player's name, to the same view at the others. Outside a room it sends nothing.</summary>
public sealed class MultiPlaySocketSender(int viewId) : Component
{
    static RoomClient Client => RoomNetwork.Instance.Client;

    static ulong Me => Client.LocalPlayer.UserId;

    /// <summary>
    /// The counts go in by position, from miss up to perfect. MultiPlayRoomGameResultUser lists
    /// them the other way round, so an argument list can't be copied from one to the other.
    /// </summary>
    public static SocketRhythmGameUserInfoData StateOf(InGameRecord play, int feverPoint, int playedSkillNote, bool isSkillFailed) =>
        new(Me, play.currentCombo, play.iPower, play.PlayerMaxLife, play.score, play.missCount, play.badCount, play.goodCount,
            play.greatCount, play.perfectCount, feverPoint, playedSkillNote, isSkillFailed);

    public static SocketOnePersonResultData ResultOf(InGameRecord play) => new(Me, play.maxCombo, play.maxNoteCount, play.score,
        play.missCount, play.badCount, play.goodCount, play.greatCount, play.perfectCount);

    public void SendRhythmGameUserInfo(SocketRhythmGameUserInfoData state) => Send(state);

    public void SendRhythmGameAllUserInfoData(SocketRhythmGameAllUserInfoData all) => Send(all);

    public void SendOnePersonResult(InGameRecord gameRecord) => Send(ResultOf(gameRecord));

    /// <summary>
    /// The sequence is read out here, so a lazy query is evaluated before the message is written.
    /// </summary>
    public void SendAllUserResult(IEnumerable<SocketOnePersonResultData> results) => Send(new SocketAllUserResultData([.. results]));

    public void SendKick(string? userId) => Send(new SocketKickData(userId));

    public void SendCurrentMusicDifficulty(DifficultyType difficulty) => Send(new SocketCurrentMusicDifficultyData(Me, (int)difficulty));

    public void SendStamp(uint stampId) => Send(new SocketStampData(Me, stampId));

    public void SendMatchingFinish() => Send(new SocketMatchingFinishData(Me));

    public void SendDownloadProgress(float downloadProgress) => Send(new SocketDownloadProgressData(Me, downloadProgress));

    void Send(SocketDataCore message) => Client.Call(SocketMessages.Write(viewId, message));
}
