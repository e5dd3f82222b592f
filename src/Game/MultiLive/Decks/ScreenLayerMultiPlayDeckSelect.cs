/*
 * Runs the stage on which the members pick a difficulty and report ready. OnInitComponent fills
 * the cells, the song plate and the target score and starts the time limit; once the entrance
 * animation is over, waitAllUserStateStartLive waits for the room and leads on to loading. Ready,
 * cancel and the end of the time all pass through setUIDisplayByUserState, which writes the state
 * to the room first and then redraws buttons and cells from it. The chosen difficulty is held by
 * difficultyManager alone, and everything else reads it from there.
 */
using System.Numerics;
using Lanelight.Client;
using Lanelight.Events;
using Lanelight.Home;
using Lanelight.Play;
using Lanelight.Protocol;
using static Lanelight.Protocol.MultiPlayState;

namespace Lanelight.MultiLive;

/// <summary>Each member chooses a difficulty for the room's song and gets ready; who doesn't is made ready when the time is up.</summary>
public sealed partial class ScreenLayerMultiPlayDeckSelect : ScreenLayerRoomStage<DeckSelectNetworkManager>, IMenuScreen
{
    enum UserState { NotReady, Ready }

    const int STAMP_DEPTH = 30;

    static readonly Vector3 STAMP_LOCAL_POSITION = new(70, 90, 0);

    /// <summary>By display index.</summary>
    readonly DeckSelectUserCell[] userCellList =
        [.. Enumerable.Range(0, RealTimeNetworkBase.MAX_PLAYERS).Select(i => DeckSelectUserCell.Template($"UserCell{i}"))];

    readonly SongPlate songPlate = SongPlate.Template(x: -170);
    readonly MultiPlayMenuTopInfoController topInfoController = MultiPlayMenuTopInfoController.Template();
    readonly DifficultyManager difficultyManager = DifficultyManager.Template().Get<DifficultyManager>()!;
    readonly SceneObject messageObject = RoomNotice("Message", 320, "");
    readonly VaskUIButton readyButton = Button("Ready", Look.Primary, Word("multiPlay_deckSelect_ready"), 334, 72);
    readonly VaskUIButton cancelButton = Button("Cancel", Look.Quiet, Word("multiPlay_deckSelect_cancel"), 334, 72);
    readonly VaskUIButton liveSettingButton = Button("Settings", Look.Quiet, Word("soloDeckSelect_settings"), 236, 54);
    readonly TemplateInstantiator lbSettingButtonInstantiator =
        new() { Template = LBSettingButton.Template, ObjectNameOnHierarchy = nameof(LBSettingButton) };
    readonly LBUseBadge lbUseBadge = LBUseBadge.Template().Get<LBUseBadge>()!;

    /// <summary>
    /// Null until OnInitComponent has found the room's song. The click handler and FillStartData
    /// use it without a check, so they rely on that having succeeded.
    /// </summary>
    MusicData? themeMusicData;

    public static ScreenLayerData Record { get; } = Page(MenuScreenType.MultiPlayDeckSelect, Template, "header_title_multiDeckSelect");

    DifficultyType Difficulty => difficultyManager.CurrentDifficulty;

    /// <summary>
    /// Read from the room's state and not from a flag of the screen, so both click handlers judge
    /// by what has been announced.
    /// </summary>
    bool IsReady => CheckMultiPlayState(Room.MyMultiPlayState, MULTIPLAY_STATE_READY_LIVE);

    /// <summary>
    /// Ready and cancel share one place in the foot, at 460, 0. Only setUIDisplayByUserState
    /// decides which of them is active, so a new state must go through it.
    /// </summary>
    static SceneObject Template()
    {
        var screen = new ScreenLayerMultiPlayDeckSelect();
        var userCellGrid = RoomStage.CellGrid(6).Object.AddChildren([.. screen.userCellList.Select(cell => cell.Object)]);
        var buttons = RoomStage.Foot(
            screen.liveSettingButton.Calls(OnClickLiveSetting).At(-126, 0),
            Group("Boost").Add(screen.lbSettingButtonInstantiator).At(126, 0),
            screen.lbUseBadge.At(211, 32),
            screen.messageObject.At(467, 70),
            screen.readyButton.Calls(screen.OnClickNext).At(460, 0),
            screen.cancelButton.Sounds(ClickSEType.Cancel).Calls(screen.OnClickCancel).At(460, 0));
        var root = Group("Root",
            screen.songPlate,
            userCellGrid,
            screen.topInfoController.At(-487, -253).KeepsBottom(),
            screen.difficultyManager.At(0, -210).KeepsBottom(),
            buttons);
        return Group("MultiPlayDeckSelect", root).Add(new Panel()).Add(screen.Room).Add(screen);
    }

    public static void OnClickLiveSetting() => Dialogs.Show<RhythmGameSettingDialog>();

    /// <summary>
    /// Unless the cache says that the speed dialog is no longer wanted, the player becomes ready
    /// only through that dialog's callback. A cache that is null doesn't match the pattern and
    /// leads to the dialog too.
    /// </summary>
    public void OnClickNext()
    {
        if (IsReady)
            return;
        if (PersistentDataUtility.LoadInAppCacheData() is { isNeverShowHiSpeedDialog: true })
            readyButtonPressed();
        else
            Dialogs.Show<HiSpeedSettingDialog>(readyButtonPressed);
    }

    public void OnClickCancel()
    {
        if (IsReady)
            setUIDisplayByUserState(UserState.NotReady);
    }

    /// <summary>
    /// The order counts: the difficulty buttons are set up before the plate and the target score
    /// read Difficulty, and the cells have their members before setUIDisplayByUserState looks them
    /// up by user id.
    /// </summary>
    protected override void OnInitComponent()
    {
        RoomStage.ShowFloor();
        Array.ForEach(userCellList, cell => cell.Init());
        if ((themeMusicData = Room.ThemeMusic) == null)
        {
            // Without a song there is nothing to choose, so the stage ends here, before the cells,
            // the stamps and the time limit are set up.
            onErrorDisconnected();
            return;
        }
        difficultyManager.InitDifficultyButton(themeMusicData.MusicId, onClickDifficulty);
        songPlate.Show(themeMusicData, Difficulty);
        setTargetScoreLabel();
        foreach (var (member, index) in Party)
        {
            userCellList[index].SetUserInfo(member, member.LeaderLevel, index);
            userCellList[index].RegisterOnClickDegreeEvent(DegreeDetailDialog.Show, DegreeDetailDialog.Show);
        }
        OpenStamps(onReveiveStamp);
        cancelButton.Enabled = messageObject.Active = true;
        // Besides drawing the buttons, this clears a ready mark in the room, so the stage begins
        // with the player not ready.
        setUIDisplayByUserState(UserState.NotReady);
        ShowLimitedTime(GameDefine.DIFFICULTY_SELECT_LIMITED_TIME, showPassedLimitedTimeDialog);
        StartRoutine(LBUseBadge.ExecProcess(lbSettingButtonInstantiator, lbUseBadge));
    }

    protected override void OnFinishStartAnimation() => Follow(waitAllUserStateStartLive());

    protected override void OnMemberChanged() => updateUserCell();

    protected override void OnBrokenOff() => CloseDialogs();

    /// <summary>
    /// The count-down is stopped first, because its end would call showPassedLimitedTimeDialog and
    /// mark the player ready on a screen that is being left.
    /// </summary>
    protected override void OnExiting()
    {
        base.OnExiting();
        stopLimitedTime();
        CloseDialogs();
        ScreenLayerStampSelect.Remove();
    }

    /// <summary>The settings and whatever they have opened, but not the dialog that ends the road.</summary>
    static void CloseDialogs()
    {
        if (Messages.IsActiveDisconnectedErrorDialog)
            return;
        // ToList takes the dialogs out of the layer before the first is closed, so closing can't
        // disturb the search that is still running.
        foreach (var layer in (DisplayLayerType[])[DisplayLayerType.Layer_Dialog, DisplayLayerType.Layer_DialogTop])
            foreach (var dialog in Screens.GetLayerObject(layer)!.GetAllBelow<AbstractDialog>().ToList())
                dialog.Close();
    }

    /// <summary>
    /// A cell whose user id isn't found in the room is skipped and keeps its last look. A
    /// difficulty shows only for members who are ready; until then it may still change.
    /// </summary>
    void updateUserCell()
    {
        foreach (var cell in userCellList)
        {
            if (Room.GetUserSyncInfo(cell.UserId) is not { } member)
                continue;
            var isReady = CheckMultiPlayState(member.multiPlayState, MULTIPLAY_STATE_READY_LIVE);
            cell.SetPlayerState(isReady);
            if (isReady)
                cell.SetDifficultyLabel(member.musicDifficulty);
            else
                cell.DisableDifficulty();
        }
    }

    /// <summary>
    /// A tap on the difficulty already chosen changes nothing. Otherwise the level and the target
    /// are read again through Difficulty, and the room hears of the choice only when the player
    /// gets ready.
    /// </summary>
    void onClickDifficulty(bool isChangeDifficulty, DifficultyButtonController clickedButton)
    {
        if (!isChangeDifficulty)
            return;
        songPlate.ShowLevel(themeMusicData!, Difficulty);
        setTargetScoreLabel();
    }

    void setTargetScoreLabel() => topInfoController.SetTargetScoreC(Room.getMultiLiveScore(Difficulty));

    void readyButtonPressed() => setUIDisplayByUserState(UserState.Ready);

    /// <summary>The player is ready for good, so that nobody can hold the room up by cancelling.</summary>
    void showPassedLimitedTimeDialog()
    {
        // Both the end of the time and waitAllUserStateStartLive come here, so it may run twice.
        // It skips the IsReady check of OnClickNext on purpose: the second run announces the
        // difficulty that shows at that moment.
        stopLimitedTime();
        readyButtonPressed();
        // Comes after readyButtonPressed, which makes the cancel button active: it stays visible
        // but can't be pressed.
        cancelButton.Enabled = false;
    }

    /// <summary>
    /// The room's state is set before the cells are drawn, since updateUserCell takes the player's
    /// own mark from the room like that of the others.
    /// </summary>
    void setUIDisplayByUserState(UserState state)
    {
        var isReady = state == UserState.Ready;
        if (isReady)
            Room.EnableMultiPlayStateReadyLive(Difficulty);
        else
            Room.DisableMultiPlayStateReadyLive();
        (readyButton.Object.Active, cancelButton.Object.Active, liveSettingButton.Enabled) = (!isReady, isReady, !isReady);
        // Locked while ready, so that the difficulty on the screen remains the one that was
        // announced with the ready mark. Cancelling opens it again.
        difficultyManager.SetEnableDifficultyButton(!isReady);
        messageObject.Child("Label")!.Get<Label>()!.Text =
            Word(isReady ? "multiPlay_messageWaitingMember_label" : "multiPlay_messageSelectDifficulty_label");
        Room.UpdateMemberSyncInfo();
        updateUserCell();
    }

    void onReveiveStamp(SocketStampData stamp) =>
        ShowStampAt(Array.Find(userCellList, cell => cell.UserId == stamp.UserId), stamp, STAMP_DEPTH, STAMP_LOCAL_POSITION);
}
