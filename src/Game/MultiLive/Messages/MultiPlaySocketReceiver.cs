/*
 * Turns the room's calls for one view into typed messages and delivers them in the order of
 * arrival. OnCall has SocketMessages.Read check and convert a call and puts the result in the
 * queue; OnFixedUpdate takes the oldest one out and picks the callback by its type. Calls are
 * heard only while the component is enabled.
 */
using Lanelight.MultiLive.Rooms;
using Lanelight.Protocol;

namespace Lanelight.MultiLive;

/// <summary>
/// Queues the sound co-op messages of one view, and hands out one in each fixed step while the player is in a room. One without a
/// callback is dropped.
/// </summary>
public sealed class MultiPlaySocketReceiver(int viewId) : Component, IRoomListener
{
    /// <summary>Beyond so many waiting messages a sender loses its oldest, so that its flood can't hold up those of the others.</summary>
    const int MostFromOne = 16;

    /// <summary>
    /// One queue for all senders, oldest first. The sender is kept only to count how many messages
    /// each has waiting.
    /// </summary>
    readonly List<(RoomPlayer? Sender, SocketDataCore Data)> _recvQueue = [];
    /// <summary>
    /// Players already named in a warning, so that repeated bad calls by one player don't fill the
    /// log.
    /// </summary>
    readonly HashSet<RoomPlayer> reported = [];

    public Action<SocketRhythmGameUserInfoData>? OnRecvRhythmGameUserInfo { private get; set; }
    public Action<SocketRhythmGameAllUserInfoData>? OnReceiveRhythmGameAllUserInfoData { private get; set; }
    public Action<SocketOnePersonResultData>? OnReceiveOnePersonResultData { private get; set; }
    public Action<SocketAllUserResultData>? OnReceiveAllUserResultData { private get; set; }
    public Action<SocketKickData>? OnKick { private get; set; }
    public Action<SocketCurrentMusicDifficultyData>? OnReceiveCurrentMusicDifficultyData { private get; set; }
    public Action<SocketStampData>? OnReceiveStamp { private get; set; }
    public Action<SocketMatchingFinishData>? OnReceiveMatchingFinishData { private get; set; }
    public Action<SocketDownloadProgressData>? OnReceiveDownloadProgressData { private get; set; }

    public int QueueCount => _recvQueue.Count;

    /// <summary>
    /// Fetched at the first use and then kept, so OnEnable and OnDisable register and unregister
    /// with the same client.
    /// </summary>
    RoomClient Client => field ??= RoomNetwork.Instance.Client;

    public void EnqueueRecvData(SocketDataCore data, RoomPlayer? sender = null)
    {
        // With 16 messages of one sender waiting, the 17th removes that sender's oldest, so 16
        // remain and the other senders' messages keep their order. Messages without a sender count
        // together as one.
        if (_recvQueue.Count(waiting => waiting.Sender == sender) >= MostFromOne)
            _recvQueue.RemoveAt(_recvQueue.FindIndex(waiting => waiting.Sender == sender));
        _recvQueue.Add((sender, data));
    }

    /// <summary>The oldest message; null when none waits.</summary>
    public SocketDataCore? DequeueRecvData()
    {
        if (_recvQueue is not [var oldest, ..])
            return null;
        _recvQueue.RemoveAt(0);
        return oldest.Data;
    }

    void IRoomListener.OnCall(RoomPlayer sender, int view, string method, object?[] arguments)
    {
        if (view != viewId)
            return;
        // Read is also told whether the sender is the room's master at this moment. A null result
        // is dropped, and Add returns true only for a player not yet reported.
        if (SocketMessages.Read(method, arguments, sender.UserId, sender == Client.Room?.Master) is { } data)
            EnqueueRecvData(data, sender);
        else if (reported.Add(sender))
            Log.Warning($"The player {sender.UserId} sends calls that are no co-op messages; they are dropped");
    }

    protected override void OnEnable() => Client.Listen(this);

    protected override void OnDisable() => Client.StopListening(this);

    protected override void OnFixedUpdate()
    {
        // Outside a room nothing is taken out, so waiting messages stay in the queue.
        if (Client.State != RoomClientState.InRoom)
            return;
        // An empty queue gives null, which matches no case. Three waiting messages need three
        // fixed steps, even if the first has no callback, because it is taken out all the same.
        switch (DequeueRecvData())
        {
            case SocketRhythmGameUserInfoData state: OnRecvRhythmGameUserInfo?.Invoke(state); break;
            case SocketRhythmGameAllUserInfoData all: OnReceiveRhythmGameAllUserInfoData?.Invoke(all); break;
            case SocketOnePersonResultData result: OnReceiveOnePersonResultData?.Invoke(result); break;
            case SocketAllUserResultData results: OnReceiveAllUserResultData?.Invoke(results); break;
            case SocketKickData kick: OnKick?.Invoke(kick); break;
            case SocketCurrentMusicDifficultyData chosen: OnReceiveCurrentMusicDifficultyData?.Invoke(chosen); break;
            case SocketStampData stamp: OnReceiveStamp?.Invoke(stamp); break;
            case SocketMatchingFinishData finish: OnReceiveMatchingFinishData?.Invoke(finish); break;
            case SocketDownloadProgressData download: OnReceiveDownloadProgressData?.Invoke(download); break;
        }
    }
}
