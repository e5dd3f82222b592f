using System.Collections;
using System.Numerics;
using Lanelight.Home;
using Lanelight.MultiLive.Rooms;
using Lanelight.Protocol;

namespace Lanelight.MultiLive;

/// <summary>
/// A screen between the end of matching and the play, which needs every member. When one leaves, the connection breaks or the window
/// is minimised, the screen stops where it is and one dialog leads back to the choice of a level.
/// </summary>
public abstract class ScreenLayerRoomStage<TManager> : ScreenLayer where TManager : RoomStageManager, new()
{
    Routine? course;

    protected static ScreenManager Screens => ScreenManager.Instance;

    protected static DisconnectedMessageManager Messages => DisconnectedMessageManager.Instance;

    /// <summary>The template puts it on the screen's object.</summary>
    protected TManager Room { get; } = new();

    /// <summary>Whether this visit has come to a bad end.</summary>
    protected bool IsBrokenOff { get; private set; }

    /// <summary>There after <see cref="OpenStamps"/>.</summary>
    protected StampSelector? Stamps { get; private set; }

    /// <summary>Who is in the party table and in the room, with the display index.</summary>
    protected IEnumerable<RoomSeat> Party =>
        from slot in Room.GetRoomMemberArray() ?? []
        let member = Room.GetUserSyncInfo(slot.UserId)
        where member != null
        select new RoomSeat(member, slot.idx);

    /// <summary>A page that can't be left by the header.</summary>
    protected static ScreenLayerData Page(MenuScreenType type, Func<SceneObject> template, string titleKey) =>
        ScreenLayerData.Page(type, template, titleKey) with { DisplayHeaderBackButton = HeaderBackButtonDisplay.Hide };

    /// <summary>A line of white words on a dark chip; its child "Label" holds them.</summary>
    protected static SceneObject RoomNotice(string name, float width, string text) => Picture(name, "plate_dark", width, 40).Object
        .AddChild(Label("Label", Type.Strong.Sized(18).In(Palette.Paper), text).Within(width - 36));

    protected override void OnBoot()
    {
        screenBootDone();
        (IsBrokenOff, Room.IsAnyUserDisconnected) = (false, false);
        Room.onRelayPlayerPropertiesChanged = onRelayPlayerPropertiesChanged;
        // A kick counts at once: a wait would pass over the kicked member, and the master go on alone while the others are told.
        Room.onRelayPlayerDisconnected = Room.onKickPlayer = player => OnMemberLeft(VaskSyncMatchingUserInfo.NameOf(player));
        Room.onErrorDisconected = _ => onErrorDisconnected();
        Room.UpdateMemberSyncInfo();
    }

    /// <summary>Catches up with what has happened while the screens changed.</summary>
    protected override void OnScreenStart()
    {
        var matched = Room.GetRoomCustomProperty(RoomKeys.KEY_MATCHING_USER_MAP) as Dictionary<string, string> ?? [];
        var missing = matched.FirstOrDefault(user => !ulong.TryParse(user.Key, out var id) || !Room.IsMatchedUser(id));
        if (missing.Key != null)
            OnMemberLeft(VaskSyncMatchingUserInfo.NameOf(missing.Value ?? ""));
        else if (!Room.IsConnectRoom || Messages.IsActiveDisconnectedErrorDialog
            || !Party.Any(seat => seat.Member.Player == Room.MyPlayer))
            onErrorDisconnected();
    }

    protected override void OnExiting()
    {
        course?.Stop();
        Stamps?.OnReceiveStamp = null;
    }

    protected override void OnExit() => Stamps?.DestoryStampBody();

    protected override void OnPause(bool paused) => Room.ApplicationPauseBackGroundProcess(paused, () =>
    {
        if (BreakOff())
            Messages.ShowDisconnectedDialogForBackgroundApplication();
    });

    /// <summary>The snapshots are fresh by now.</summary>
    protected virtual void OnMemberChanged() { }

    /// <summary>For what the screen has to stop beside its routine and the count-down.</summary>
    protected virtual void OnBrokenOff() { }

    protected virtual void OnMemberLeft(string userName)
    {
        if (BreakOff())
            Messages.ShowOtherUserDisconnectedDialog(userName);
    }

    protected void onErrorDisconnected()
    {
        if (BreakOff())
            Messages.ShowDisconnectedDialogToLevelSelect();
    }

    /// <summary>False when the visit has been broken off before, so that the player is told only once.</summary>
    protected bool BreakOff()
    {
        if (IsBrokenOff)
            return false;
        IsBrokenOff = true;
        course?.Stop();
        LimitedTimeController.Destroy();
        OnBrokenOff();
        return true;
    }

    /// <summary>Runs the screen's one routine, in place of the last, until the screen exits or breaks off.</summary>
    protected void Follow(IEnumerator routine)
    {
        course?.Stop();
        if (!IsBrokenOff)
            course = StartRoutine(Guarded());

        // A routine's first step runs before its handle is known.
        IEnumerator Guarded()
        {
            while (!IsBrokenOff && routine.MoveNext())
                yield return routine.Current;
        }
    }

    /// <summary>Shows the dial at its full time; it stands until <see cref="LimitedTimeController.StartCountDown"/>.</summary>
    protected void ShowLimitedTime(long seconds, Action onFinish)
    {
        // The visit may have been broken off while the screen before was still leaving.
        if (IsBrokenOff)
            return;
        var timer = LimitedTimeController.CreateInstance();
        timer.Init(seconds, onFinish);
        timer.Show();
    }

    protected static IEnumerator startLimitedTimeCountDown()
    {
        yield return Wait.Seconds(0.7f);
        LimitedTimeController.Instance?.StartCountDown();
    }

    protected static void stopLimitedTime()
    {
        LimitedTimeController.Instance?.Stop();
        LimitedTimeController.Instance?.Hide();
    }

    protected void OpenStamps(Action<SocketStampData> onReceiveStamp) => Stamps = ScreenLayerStampSelect.Open(onReceiveStamp).Selector;

    /// <summary>Without a name plate; a stamp whose sender has no cell is dropped.</summary>
    protected void ShowStampAt(Component? cell, SocketStampData stamp, int depth, Vector3 place)
    {
        if (cell is { Object.Active: true })
            Stamps!.GenerateStampBody(stamp.UserId, "", stamp.StampId, depth, cell.Object, place, 0);
    }

    /// <summary>Without a dialog of the room: the player has been told already.</summary>
    protected void returnLiveSelect()
    {
        BreakOff();
        Room.DisconnectRelay(true);
        ScreenLayerStampSelect.Remove();
        SampleMusicController.Instance.RemoveAllSoundBundle(isRemoveCurrentBgm: true);
        Screens.ChangeUIScreen(MenuScreenType.MultiPlayLiveLevelSelect);
    }

    void onRelayPlayerPropertiesChanged(RoomPlayer player)
    {
        if (IsBrokenOff)
            return;
        Room.UpdateMemberSyncInfo();
        if (Room.IsMaster)
            Room.UpdateRoomMemberInfo();
        OnMemberChanged();
    }
}

/// <summary>A member of the party with their display index. A class, since LINQ over values would be compiled as a screen opens.</summary>
public sealed record RoomSeat(VaskSyncMatchingUserInfo Member, int Index);
