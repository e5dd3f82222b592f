/*
 * Runs the waiting room from a player's entry until matching ends or the player leaves. OnBoot
 * prepares the cells and the message hub, OnInitComponent subscribes through Listen and draws the
 * room as it stands, and OnFinishStartAnimation reports this player as matching. After that, room
 * events drive the screen: arrivals and departures make the master rewrite the party table in
 * WriteParty, and changed room properties make updateUserInfoCell redraw the cells from it.
 * OnUpdate measures how long the room has been full. That time decides when a member gives up and
 * when the back button works, while isFinishing marks the point after which matching isn't
 * reopened.
 */
using System.Numerics;
using Lanelight.Home;
using Lanelight.MultiLive.Rooms;
using Lanelight.Protocol;
using static Lanelight.MultiLive.VaskRoomProperties;
using static Lanelight.Protocol.MultiPlayState;
using static Lanelight.Protocol.RoomKeys;

namespace Lanelight.MultiLive;

/// <summary>The room while it fills. Its master keeps the members' order in the party table, from which all draw the cells.</summary>
public sealed partial class ScreenLayerMultiPlayMatching : ScreenLayer, IMenuScreen
{
    const int STAMP_DEPTH = 15;
    static readonly Vector3 STAMP_LOCAL_POSITION = new(70, 180, 0);

    readonly VaskMatchingManager matchingManager = new();
    readonly SlideInMessageController messagePlateController = new();
    readonly Grid userInfoGrid = RoomStage.CellGrid();
    readonly SceneObject componentRoot = Group("Notice");
    readonly VaskUIButton startButton = Button("Start", Look.Primary, Word("matching_start"), 290, 72);
    readonly Label waitMessageObject = Label("Waiting", Type.Heading.Sized(24).In(Palette.Paper)).Within(620);
    readonly Grid roomPasswordGrid = Group("Digits").At(40, 0).Put(new Grid { CellWidth = 50 });
    readonly Label roomNameLabel = Label("RoomName", Type.Heading.In(Palette.Paper)).AsWritten().ToTheRight().Within(270).At(-275, 0);
    /// <summary>
    /// Filled once in OnBoot. The index of a cell is its place number, which updateUserInfoCell
    /// compares with the idx of a party slot.
    /// </summary>
    readonly List<MatchingUserCell> userInfoCellList = [];
    /// <summary>
    /// User ids by place, the first at index 0. WriteParty uses it only on the master; the other
    /// members draw from the party table.
    /// </summary>
    readonly List<ulong> userDisplayOrderList = [];
    /// <summary>
    /// Set in OnBoot. Listen uses it without a null check, so it must not run earlier.
    /// </summary>
    MultiPlayMenuSocketManager socketManager = null!;
    ScreenLayerStampSelect? stampSelect;
    DegreeDetailDialog? degreeDetailDialog;
    /// <summary>
    /// Unbroken time for which the room has been full without finishing; it falls back to 0 as soon
    /// as either condition fails.
    /// </summary>
    float secondsFull;
    /// <summary>
    /// The value the waiting text was last built with, so that OnUpdate can tell when the day has
    /// changed.
    /// </summary>
    bool isDayOver;

    public static ScreenLayerData Record { get; } = ScreenLayerData.Page(MenuScreenType.MultiPlayMatching, Template, "roomLevel_title");

    static ScreenManager Screens => ScreenManager.Instance;

    static ScreenLayerHeader? Header => Screens.GetLayerComponent<ScreenLayerHeader>(MenuScreenType.Header);

    static DisconnectedMessageManager Disconnects => DisconnectedMessageManager.Instance;

    RoomProperties Room => matchingManager.RoomProperties;

    bool IsPrivate => (MatchingMode)Room.Int(KEY_MATCHING_MODE) == MatchingMode.PRIVATE;

    /// <summary>After midnight nobody finds a room of the day before, but those who are in it can play on.</summary>
    bool IsDayOver => !RoomLevels.IsOpenToday((RoomType)Room.Int(KEY_ROOM_TYPE), Room.Id(KEY_LIVE_DIFFICULTY_ID));

    bool IsFull => matchingManager.Players.Count >= RealTimeNetworkBase.MAX_PLAYERS;

    protected override void OnBoot()
    {
        RoomStage.ShowFloor();
        // Starting at the current count means that a repeated boot adds only cells that are
        // lacking, not a second row.
        for (var i = userInfoCellList.Count; i < RealTimeNetworkBase.MAX_PLAYERS; i++)
            userInfoCellList.Add(WidgetUtil.InstantiateTemplate(MatchingUserCell.Template, userInfoGrid.Object, $"MatchingUserCell_{i}")
                .Get<MatchingUserCell>()!);
        userInfoGrid.Reposition();
        socketManager = MultiPlayMenuSocketManager.FindOrCreate();
        (hasArrived, isFinishing) = (false, false);
        screenBootDone();
    }

    protected override void OnInitComponent()
    {
        foreach (var (i, cell) in userInfoCellList.Index())
            cell.Init(i);
        messagePlateController.CreateMessagePlate(componentRoot, "MatchingFinishMessage");
        // The way to music selection hangs on this callback: once all have answered,
        // waitAllUserMatchingFinished only shows the plate.
        messagePlateController.Setup(Word("multiPlay_matching_memberDecision"), changeMusicSelectScreen);
        setupRoomPassword();
        if (RoomLevels.Find((RoomType)Room.Int(KEY_ROOM_TYPE), Room.Id(KEY_LIVE_DIFFICULTY_ID))?.difficulty is { } level)
            Header?.SetScreenNameDirectValue(level);
        Screens.DisableHeaderButton();
        Header?.EnableBackButton();
        Screens.SetHeaderBackButtonEvent(onClickBackButton);
        stampSelect = ScreenLayerStampSelect.Open(onReceiveStamp);

        // Subscribing comes before the master's first writes, so that the changes they cause are
        // heard. The direct updateUserInfoCell afterwards draws what the room already held, for
        // which no change need arrive.
        Listen(true);
        TakeChargeIfMaster();
        updateUserInfoCell();
        // A connection lost before Listen had no callback to report to, so the state is checked
        // once by hand.
        if (!matchingManager.IsConnectRoom)
            onErrorDisconnected(matchingManager.LastError);
    }

    /// <summary>The flags of an earlier round go with the whole word.</summary>
    protected override void OnFinishStartAnimation()
    {
        // Until this is true FinishMatching returns without effect. A finish message that comes
        // during the start animation is therefore ignored, but the master repeats it each second,
        // and a later one is answered.
        hasArrived = true;
        if (!matchingManager.IsNullPlayerCustomProperty(matchingManager.MyPlayer))
            matchingManager.SetMultiPlayState(MULTIPLAY_STATE_MATCHING);
    }

    protected override void OnExiting()
    {
        Listen(false);
        stampSelect?.OnReceiveStamp = null;
        Screens.SetBackButtonEventToDefault();
    }

    protected override void OnExit()
    {
        stampSelect?.Selector.DestoryStampBody();
        CloseDegreeDialog();
        Screens.EnableTapScreen(this);
    }

    /// <summary>A full room starts by itself; one that doesn't has a master who hangs, and is given up.</summary>
    protected override void OnUpdate()
    {
        // Someone leaving a full room sets the time to 0, so the next full room gets the whole
        // waiting time again.
        secondsFull = IsFull && !isFinishing ? secondsFull + Time.Delta : 0;
        if (secondsFull >= RealTimeNetworkBase.GIVE_UP_SECOND && !matchingManager.IsMaster)
            matchingManager.Client.Abandon();
        // setupStartNowButton stores the new value in isDayOver, so this runs once per change and
        // not in each frame.
        if (isDayOver != IsDayOver)
            setupStartNowButton();
    }

    /// <summary>During the exit it is the next screen that tells the player.</summary>
    protected override void OnPause(bool paused)
    {
        // The room is left on going to the background, so the return has nothing to do.
        if (!paused)
            return;
        matchingManager.DisconnectRelay(false);
        if (ScreenLayerState != State.Exiting)
            Disconnects.ShowDisconnectedDialogForBackgroundApplication();
    }

    static SceneObject Template()
    {
        var screen = new ScreenLayerMultiPlayMatching();
        // setupRoomPassword finds each digit by the child name "Label" and fills the boxes in this
        // order.
        for (var i = 0; i < PrivateRoomDialogBase.Digits; i++)
            screen.roomPasswordGrid.Add(Picture("Digit", "box", 44, 52).Object.AddChild(Label("Label", Type.Page.Sized(34))));
        var password = Picture("RoomNumber", "plate_dark", 600, 72).At(0, 226).Object
            .AddChildren(screen.roomNameLabel, screen.roomPasswordGrid);
        var foot = RoomStage.Foot(screen.waitMessageObject, screen.startButton.Calls(screen.OnClickStartNow).At(482, 0));
        return Group("Matching", Group("Root", password, screen.userInfoGrid, foot, screen.componentRoot))
            .Add(new Panel()).Add(screen.matchingManager).Add(screen.messagePlateController).Add(screen);
    }

    /// <summary>The screen reacts to the room only from its set-up until it begins to leave.</summary>
    void Listen(bool isOn)
    {
        matchingManager.onMasterClientSwitched = isOn ? _ => TakeChargeIfMaster() : null;
        matchingManager.onRelayCustomRoomPropertiesChanged = isOn ? onRoomPropertiesChanged : null;
        // A changed player property and a new connection both lead to WriteParty, which also
        // refreshes the start button on clients that aren't the master.
        matchingManager.onRelayPlayerPropertiesChanged = matchingManager.onRelayPlayerConnected = isOn ? _ => WriteParty() : null;
        matchingManager.onRelayPlayerDisconnected = isOn ? onPlayerLeft : null;
        matchingManager.onErrorDisconected = isOn ? onErrorDisconnected : null;
        // The hub's list is shared by screens, so only the own entry is taken out. Delegates of
        // the same method and object are equal, so Remove finds it, and removing before adding
        // keeps a single entry if Listen(true) runs twice.
        socketManager.OnReceiveMatchingFinishCallbackList.Remove(onReceiveMatchingFinish);
        if (isOn)
            socketManager.OnReceiveMatchingFinishCallbackList.Add(onReceiveMatchingFinish);
    }

    void setupRoomPassword()
    {
        // The parent is the whole plate, so in a room that isn't private the room name disappears
        // along with the digits.
        roomPasswordGrid.Object.Parent!.Active = IsPrivate;
        var name = Room.Text(KEY_ROOM_NAME);
        roomNameLabel.Text = WrittenText.Keeps(name, GameDefine.ROOM_NAME_LENGTH) ? name : Word("privateRoom_title");
        // Padding gives each box a character to read. From "4x2" the digits 4 and 2 go to the
        // first two boxes and blanks to the rest; digits beyond the last box aren't shown.
        var number = string.Concat(Room.Text(KEY_PASSWORD).Where(char.IsAsciiDigit)).PadRight(PrivateRoomDialogBase.Digits);
        foreach (var (i, digit) in roomPasswordGrid.Object.Children.Index())
            digit.Child("Label")!.Get<Label>()!.Text = $"{number[i]}";
    }

    /// <summary>A master takes the first place, and opens the room again unless matching has ended.</summary>
    void TakeChargeIfMaster()
    {
        // Starting again with only the own id puts a new master first. With players C, B, D and B
        // as master, WriteParty turns [B] into [B, C, D].
        userDisplayOrderList.Clear();
        userDisplayOrderList.Add(matchingManager.MyPlayer.UserId);
        WriteParty();
        // While finishing, the party is still brought up to date above, but the status and the
        // closed room stay as CloseRoom left them.
        if (!matchingManager.IsMaster || isFinishing)
            return;
        matchingManager.SetRoomCustomProperty(KEY_THEME_MUSIC_ID, "", false);
        matchingManager.SetRoomCustomProperty(KEY_THEME_SELECTED_USER_ID, "", false);
        matchingManager.SetRoomCustomProperty(KEY_STATUS, Status.MATHING, true);
        matchingManager.Client.SetOpen(!IsFull);
        matchingManager.Client.SetVisible(true);
    }

    /// <summary>Who has left gives up the place, who is new takes the last.</summary>
    void WriteParty()
    {
        // Done before the master check, because the button and the waiting text depend on the
        // player count and the role on each client.
        setupStartNowButton();
        if (!matchingManager.IsMaster)
            return;
        var present = matchingManager.Players.Select(player => player.UserId).ToList();
        // With the order [A, B, C] and A, C, D present, this leaves [A, C] and the next line
        // appends D. Those who stay keep their relative order, and the places behind a gap move
        // up.
        userDisplayOrderList.RemoveAll(userId => !present.Contains(userId));
        userDisplayOrderList.AddRange([.. present.Except(userDisplayOrderList)]);
        matchingManager.UpdateRoomMemberInfo(userDisplayOrderList);
    }

    void setupStartNowButton()
    {
        var isMaster = matchingManager.IsMaster;
        startButton.Object.Active = isMaster;
        startButton.Enabled = matchingManager.Players.Count > 1 && !isFinishing;
        waitMessageObject.Object.Active = !isFinishing;
        // Stored before the text is chosen, since the choice below reads it.
        isDayOver = IsDayOver;
        // The role is decided first, then the day, then privacy: after midnight the master of a
        // private room reads the day-over text, while the other members still read that they wait
        // for the master.
        waitMessageObject.Text = Word(!isMaster ? "matching_waitForMaster" : isDayOver ? "matching_dayOver"
            : IsPrivate ? "matching_passNumberOn" : "matching_waitForPlayers");
    }

    void onRoomPropertiesChanged()
    {
        updateUserInfoCell();
        // The automatic start needs each player's state to be exactly the matching state, so
        // someone still carrying flags of an earlier round holds it up. The others finish on the
        // master's message.
        if (matchingManager.IsMaster && IsFull && matchingManager.Players.All(HasArrived))
            FinishMatching();
    }

    void updateUserInfoCell()
    {
        // Refreshed before the loop, which looks up each new member's snapshot.
        matchingManager.UpdateMemberSyncInfo();
        var party = matchingManager.GetPartyMember() ?? [];
        foreach (var (i, cell) in userInfoCellList.Index())
        {
            // Slots are matched by idx, not by their position in the array; without a party table
            // all cells become empty. A cell that already shows the right user is left alone, and
            // one whose member has no snapshot yet keeps its content until a later property
            // change.
            if (Array.Find(party, slot => !slot.IsEmpty && slot.idx == i) is not { } slot)
            {
                cell.SetupEmpty(i);
            }
            else if (cell.UserId != slot.UserId && matchingManager.GetUserSyncInfo(slot.UserId) is { } member)
            {
                cell.SetUserInfo(member, member.LeaderLevel, i);
                cell.RegisterOnClickDegreeEvent(showDegreeDetailDialog, showDegreeDetailDialog);
            }
        }
    }

    /// <summary>Who is told that the room has ended leaves it at once, so that nobody waits until the dialog has been read.</summary>
    void onPlayerLeft(RoomPlayer player)
    {
        WriteParty();
        if (!isFinishing)
            return;
        Disconnects.ShowOtherUserDisconnectedDialog(VaskSyncMatchingUserInfo.NameOf(player));
        matchingManager.DisconnectRelay(true);
    }

    /// <summary>
    /// Reached from the relay's callback and from OnInitComponent when the connection was already
    /// gone on entry.
    /// </summary>
    void onErrorDisconnected(RealTimeNetworkErrorInfo error)
    {
        CloseDegreeDialog();
        Disconnects.ShowDisconnectedDialogToLevelSelect();
    }

    void onReceiveStamp(SocketStampData stamp)
    {
        // A stamp from a user who has no cell is dropped.
        if (userInfoCellList.Find(cell => cell.UserId == stamp.UserId) is { } cell)
            stampSelect!.Selector.GenerateStampBody(stamp.UserId, "", stamp.StampId, STAMP_DEPTH, cell.Object, STAMP_LOCAL_POSITION, 0);
    }

    void showDegreeDetailDialog(DegreeThumbnail thumbnail) =>
        (degreeDetailDialog = Dialogs.Show<DegreeDetailDialog>()).Setup(thumbnail.DegreeId);

    void CloseDegreeDialog()
    {
        if (degreeDetailDialog.Exists())
            degreeDetailDialog.Close();
    }

    /// <summary>A full room is about to start, and nobody leaves it unless that start is overdue.</summary>
    void onClickBackButton()
    {
        // While finishing, secondsFull is held at 0, so in a full room the button stays without
        // effect until the screen changes or someone leaves. A room with a free place can be left
        // at once.
        if (IsFull && secondsFull < RealTimeNetworkBase.DELAY_NOTICE_SECOND)
            return;
        matchingManager.DisconnectRelay(true);
        ScreenLayerStampSelect.Remove();
        Screens.ChangeUIScreen(MenuScreenType.MultiPlayLiveLevelSelect, isForward: false, nextScreenAnimationIsForward: false);
    }
}
