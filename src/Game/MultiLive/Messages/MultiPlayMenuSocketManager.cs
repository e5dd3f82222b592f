/*
 * Joins one sender and one receiver and lets several screens hear the same kind of message.
 * FindOrCreate keeps a single hub in the scene under a fixed object name, and OnWake ties the
 * receiver's single callbacks to the hub's lists. Stamps are the exception: they go to one
 * callback, which the next owner replaces.
 */
using Lanelight.Client;
using Lanelight.Play;
using Lanelight.Protocol;

namespace Lanelight.MultiLive;

/// <summary>
/// The hub of the co-op messages on the screens before and after a live; it ends with the menu scene. Callbacks are called in the order
/// of adding, and a screen removes its own when it leaves.
/// </summary>
public sealed class MultiPlayMenuSocketManager : RealTimeNetworkBase
{
    public const string MENU_SOCKET_MANAGER_OBJECT_NAME = "MultiPlayMenuSocketManager";

    /// <summary>
    /// Sender and receiver share the view id, because the receiver ignores calls for other views.
    /// </summary>
    readonly MultiPlaySocketSender socketSender = new(SocketMessages.RELAY_VIEW_ID);
    readonly MultiPlaySocketReceiver socketReceiver = new(SocketMessages.RELAY_VIEW_ID);

    /// <summary>
    /// OnWake hands these list objects to the receiver's callbacks. Entries may come and go at any
    /// time, but a list itself must not be exchanged, or its callbacks would no longer be reached.
    /// </summary>
    public List<Action<SocketOnePersonResultData>> OnReceiveOnePersonResultCallbackList { get; } = [];
    public List<Action<SocketAllUserResultData>> OnReceiveAllUserResultCallbackList { get; } = [];
    public List<Action<SocketCurrentMusicDifficultyData>> OnReceiveCurrentMusicDifficultyCallbackList { get; } = [];
    public List<Action<SocketMatchingFinishData>> OnReceiveMatchingFinishCallbackList { get; } = [];
    public List<Action<SocketDownloadProgressData>> OnReceiveDownloadProgressCallbackList { get; } = [];
    /// <summary>
    /// Holds one listener only, so setting it displaces the previous one; while it is null, stamps
    /// are dropped.
    /// </summary>
    public Action<SocketStampData>? OnRecvStamp { get; set; }

    /// <summary>The scene's one hub, if it has one.</summary>
    public static MultiPlayMenuSocketManager? Find() => Scene.Find(MENU_SOCKET_MANAGER_OBJECT_NAME)?.Get<MultiPlayMenuSocketManager>();

    public static MultiPlayMenuSocketManager FindOrCreate()
    {
        if (Find() is { } existing)
            return existing;
        var hub = new MultiPlayMenuSocketManager();
        // The name is what Find searches for, so it must stay the same constant for a second call
        // to get this hub back.
        Scene.Add(new SceneObject(MENU_SOCKET_MANAGER_OBJECT_NAME, hub, hub.socketSender, hub.socketReceiver));
        return hub;
    }

    public void SendOnePersonResult(InGameRecord gameRecord) => socketSender.SendOnePersonResult(gameRecord);

    public void SendAllUserResult(IEnumerable<SocketOnePersonResultData> results) => socketSender.SendAllUserResult(results);

    public void SendCurrentMusicDifficulty(DifficultyType difficulty) => socketSender.SendCurrentMusicDifficulty(difficulty);

    public void SendStamp(uint stampId) => socketSender.SendStamp(stampId);

    public void SendMatchingFinish() => socketSender.SendMatchingFinish();

    public void SendDownloadProgress(float downloadRate) => socketSender.SendDownloadProgress(downloadRate);

    protected override void OnWake()
    {
        // The list is copied when a message arrives, not here, so callbacks added later are heard.
        // One removed while a message is being handed out still gets that message.
        socketReceiver.OnReceiveOnePersonResultData = FanOut(OnReceiveOnePersonResultCallbackList);
        socketReceiver.OnReceiveAllUserResultData = FanOut(OnReceiveAllUserResultCallbackList);
        socketReceiver.OnReceiveCurrentMusicDifficultyData = FanOut(OnReceiveCurrentMusicDifficultyCallbackList);
        socketReceiver.OnReceiveMatchingFinishData = FanOut(OnReceiveMatchingFinishCallbackList);
        socketReceiver.OnReceiveDownloadProgressData = FanOut(OnReceiveDownloadProgressCallbackList);
        // The property is read for each stamp, so a listener set after waking is reached too.
        socketReceiver.OnReceiveStamp = stamp => OnRecvStamp?.Invoke(stamp);
    }

    /// <summary>Walks a copy, so that a callback may change the list.</summary>
    static Action<T> FanOut<T>(List<Action<T>> callbacks) => message => Array.ForEach([.. callbacks], callback => callback(message));
}
