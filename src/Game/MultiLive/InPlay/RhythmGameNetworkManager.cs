using Lanelight.MultiLive.Rooms;
using Lanelight.Play;
using Lanelight.Protocol;
using Lanelight.Protocol.Rooms;

namespace Lanelight.MultiLive;

/// <summary>A member of a running play.</summary>
public sealed class MultiPlayRhythmGameSyncUserInfo(ulong userId, int displayIndex)
{
    public int DisplayIndex => displayIndex;

    /// <summary>The last that is known of its play; it stays when the member leaves.</summary>
    public SocketRhythmGameUserInfoData SocketUserInfoData { get; set; } = new(userId);
}

/// <summary>The room during a play: who takes part, what they send, and the message while some aren't ready.</summary>
public sealed class RhythmGameNetworkManager : RealTimeNetworkBase
{
    readonly Dictionary<ulong, MultiPlayRhythmGameSyncUserInfo> userInfoDictionary = [];
    OtherUserWaitMessage? otherUserWaitMessage;

    public required MultiPlaySocketSender Sender { get; init; }
    public required MultiPlaySocketReceiver Receiver { get; init; }

    /// <summary>Those who were in the room when the scene woke, by user id and in the order of their coming.</summary>
    public IReadOnlyDictionary<ulong, MultiPlayRhythmGameSyncUserInfo> UserInfoDictionary => userInfoDictionary;

    /// <summary>On the master, for each state that a member sends; the member holds it by then.</summary>
    public List<Action<MultiPlayRhythmGameSyncUserInfo>> OnRecvRhythmGameUserInfoCallbackList { get; } = [];

    /// <summary>On the others, for each broadcast of the master.</summary>
    public List<Action<SocketRhythmGameAllUserInfoData>> OnReceiveRhythmGameAllUserInfoDataCallbackList { get; } = [];

    public RealTimeNetworkExceptionHandler? onErrorDisconected { get; set; }
    public RealTimeNetworkPlayerHandler? onMasterClientSwitched { get; set; }

    public MultiPlayRhythmGameSyncUserInfo? GetUserInfo(ulong userId) => userInfoDictionary.GetValueOrDefault(userId);

    /// <summary>0 for a player whom the party table lacks.</summary>
    public int GetMyDisplayIndex() => GetUserInfo(MyPlayer.UserId)?.DisplayIndex ?? 0;

    public void OpenOtherUserWaitMessage(SceneObject parent)
    {
        if (!otherUserWaitMessage.Exists())
            otherUserWaitMessage = WidgetUtil.InstantiateTemplate(OtherUserWaitMessage.Template, parent, nameof(OtherUserWaitMessage))
                .Get<OtherUserWaitMessage>()!;
        otherUserWaitMessage.Open();
    }

    public void CloseOtherUserWaitMessage()
    {
        if (otherUserWaitMessage.Exists())
            otherUserWaitMessage.Close();
    }

    public override void OnMasterSwitched(RoomPlayer master) => onMasterClientSwitched?.Invoke(master);

    public override void OnConnectionFailed(DisconnectCause cause)
    {
        base.OnConnectionFailed(cause);
        onErrorDisconected?.Invoke(errorInfo);
    }

    protected override void OnKickPlayer(RoomPlayer player) => Sender.SendKick($"{player.UserId}");

    protected override void OnWake()
    {
        RhythmGameStartData.Instance.RhythmGameMode = RhythmGameMode.Normal;
        Receiver.OnRecvRhythmGameUserInfo = onRecvRhythmGameUserInfoHandler;
        Receiver.OnReceiveRhythmGameAllUserInfoData = all => OnReceiveRhythmGameAllUserInfoDataCallbackList.ForEach(hear => hear(all));
        setupUserInfoDictionary();
    }

    /// <summary>A player without a slot in the party table takes no part.</summary>
    void setupUserInfoDictionary()
    {
        var party = GetRoomMemberArray();
        if (party == null && MyRoom != null)
            Log.Error("member array is null.");
        foreach (var player in Players)
            if (party?.FirstOrDefault(slot => slot.UserId == player.UserId) is { } slot)
                userInfoDictionary[player.UserId] = new(player.UserId, slot.idx);
    }

    void onRecvRhythmGameUserInfoHandler(SocketRhythmGameUserInfoData state)
    {
        if (GetUserInfo(state.UserId) is not { } member)
            return;
        member.SocketUserInfoData = state;
        OnRecvRhythmGameUserInfoCallbackList.ForEach(hear => hear(member));
    }
}

/// <summary>Says that the music waits for other members. It destroys itself when it has closed.</summary>
public sealed class OtherUserWaitMessage : Component
{
    const float Seconds = 0.2f;

    public static SceneObject Template() => Group(nameof(OtherUserWaitMessage),
        Picture("Plate", "pill", 440, 64).Tinted(Palette.Night.WithAlpha(0.85f)),
        Label("Text", Type.Heading.In(Palette.Paper), Word("multiPlay_messageWaitingMember_label")).Within(400))
        .Add(new Panel { Depth = 9 }).Add(new OtherUserWaitMessage());

    public void Open()
    {
        Object.Sized(0).StopTweens();
        Object.ScaleTo(1, Seconds, Ease.Linear);
    }

    public void Close()
    {
        Object.StopTweens();
        Object.ScaleTo(0, Seconds, Ease.Linear).Then(Object.Destroy);
    }
}
