/*
 * Collects the kind, level and name of a private room, draws its number and creates it once the
 * checks are passed. Pressing OK tests the level's day and the name, then hands the name to the
 * word check; only its success starts SearchPrivateRooms of the base, which leads to
 * onFinishSearchRoom. There the number is compared with the listed rooms before CreateRoom is
 * called. The offered levels and the popup's items are filled together and must keep the same
 * order, because ChosenLevel goes from one to the other by index.
 */
using Lanelight.Client;
using Lanelight.Home;
using Lanelight.Protocol;
using static Lanelight.MultiLive.VaskRoomProperties;

namespace Lanelight.MultiLive;

/// <summary>Opens a private room: its kind, level and name, and the number to pass on.</summary>
public sealed class PrivateRoomCreateDialog : PrivateRoomDialogBase, ITemplate
{
    const float FieldWidth = 400, FieldX = 70;

    readonly VaskUIRadioButtonManager roomTypeRadioButtonManger =
        ChoiceBar("Kind", FieldWidth, Word("roomLevel_normal"), Word("roomLevel_weekly"));
    readonly VaskUIPopupList difficultyPopupList = PopupList("Level", FieldWidth);
    readonly TextInput roomNameInput = WrittenText.CountedField("RoomName", FieldWidth, GameDefine.ROOM_NAME_LENGTH);
    readonly Label roomPasswordLabel = Label("Number", Type.Page.Sized(40).In(Palette.Pink)).ToTheRight();
    readonly VaskUIButton copyButton = Button("Copy", Look.Quiet, Word("privateRoom_copy"), 150, SmallButtonHeight);
    IReadOnlyList<MasterWeeklyMultiLiveDifficulty> weeklyLevels = [];
    List<MasterMultiLiveDifficulty> offered = [];
    RoomType currentRoomType;

    /// <summary>
    /// Throws when nothing is offered, since IndexOf then gives -1; the OK button is disabled in
    /// that case. Of two levels with the same name the first is taken.
    /// </summary>
    MasterMultiLiveDifficulty ChosenLevel => offered[difficultyPopupList.Items.IndexOf(difficultyPopupList.Value)];

    public static new SceneObject Template()
    {
        var dialog = new PrivateRoomCreateDialog();
        dialog.roomNameInput.OnSubmit = () => dialog.CheckRoomName();
        dialog.roomNameInput.DefaultText = Word("privateRoom_nameHint");
        var number = Group("RoomNumber",
            dialog.roomPasswordLabel.At(-196, 0),
            Label("About", Type.Caption, Word("privateRoom_numberAbout")).ToTheRight().Within(400).At(-196, -36),
            dialog.copyButton.Calls(dialog.OnClickCopyNumber).At(125, 0));
        var form = Group("Form",
            Line("privateRoom_kind", dialog.roomTypeRadioButtonManger.Object.Parent!, 105),
            Line("privateRoom_level", dialog.difficultyPopupList, 38),
            Line("privateRoom_name", dialog.roomNameInput, -32),
            Line("privateRoom_number", number, -104));
        return Window(dialog, new DialogSize(640, 520), "privateRoom_create", form, "privateRoom_createButton");

        static SceneObject Line(string key, SceneObject field, float y) =>
            Group("Line", Label("Caption", Type.Strong, Word(key)).ToTheRight().Within(130).At(-270, 0), field.At(FieldX, 0)).At(0, y);
    }

    /// <summary>Begins with the kind that was opened last.</summary>
    /// <param name="weeklyLevels">Those of today.</param>
    public void Init(LobbyManager lobbyNetworkManager, IReadOnlyList<MasterWeeklyMultiLiveDifficulty> weeklyLevels, uint totalParam)
    {
        // Has to come first: it stores mainDeckTotalParam, which the level filter needs when the
        // kind is applied below.
        Init(lobbyNetworkManager, totalParam);
        this.weeklyLevels = weeklyLevels;
        createRoomPassword();
        roomTypeRadioButtonManger.Init(onClickRoomTypeRadioButton);
        // Only a saved 1 selects the second button; no cache or another value selects the first.
        roomTypeRadioButtonManger.Check(PersistentDataUtility.LoadInAppCacheData()?.lastRoomTypePrivate == 1 ? 1 : 0);
        onClickRoomTypeRadioButton();
    }

    public void OnClickCopyNumber() => (Clipboard.Text, copyButton.Label!.Text) = (roomPasswordLabel.Text, Word("privateRoom_copied"));

    public void OnClickCreateButton()
    {
        // Asked again at the press, because the dialog may have stayed open past the change of
        // day.
        if (!RoomLevels.IsOpenToday(currentRoomType, ChosenLevel.id))
            RoomLevels.RefuseOtherDay(Close);
        else if (CheckRoomName())
            WrittenText.CheckWords(roomNameInput.Value, onFinishCheckNgWord);
    }

    protected override void OnPressOKButton() => OnClickCreateButton();

    /// <summary>A number that is taken is drawn anew and shown first: the player may have passed the old one on.</summary>
    protected override void onFinishSearchRoom()
    {
        if (lobbyNetworkManager.SearchedRoomResultData.Exists(room => room.password == roomPasswordLabel.Text))
        {
            // The new number isn't compared with the list here; the next press of OK lists the
            // rooms again and tests it.
            createRoomPassword();
            Refuse("privateRoom_numberTaken");
            return;
        }
        lobbyNetworkManager.CreateRoom(MatchingMode.PRIVATE, roomPasswordLabel.Text, currentRoomType, ChosenLevel.id, roomNameInput.Value,
            RoomLevels.LiveDifficultyTypeOf(currentRoomType, ChosenLevel.id));
    }

    protected override void onJoinedRoom()
    {
        // Saved only when a room has been entered, so a cancelled or refused try leaves the
        // earlier choice in place.
        PersistentDataUtility.ChangeInAppCacheData(cache => cache.lastRoomTypePrivate = (uint)currentRoomType);
        base.onJoinedRoom();
    }

    /// <summary>
    /// Draws 0 to 99,999 and pads to five digits, so 42 becomes 00042. The copy button gets its
    /// first caption back, as a number copied before is no longer the one shown.
    /// </summary>
    void createRoomPassword() =>
        (roomPasswordLabel.Text, copyButton.Label!.Text) = ($"{Random.Shared.Next(100_000):D5}", Word("privateRoom_copy"));

    /// <summary>Offers the levels that the deck reaches, and chooses the one that asks most.</summary>
    void onClickRoomTypeRadioButton()
    {
        // The button's index is used as the RoomType value, so the buttons must stand in the order
        // of that enum.
        currentRoomType = (RoomType)roomTypeRadioButtonManger.GetCheckedRadioButtonIndex();
        var levels = currentRoomType == RoomType.Weekly
            ? [.. weeklyLevels.Select(level => new MasterMultiLiveDifficulty(level))]
            : RoomLevels.Everyday;
        // The limit itself is enough: of levels that ask 100,000, 150,000 and 200,000, a deck of
        // 150,000 is offered the first two, and the second is chosen.
        offered = levels.FindAll(level => level.requiredTotalParam <= mainDeckTotalParam);
        difficultyPopupList.Items.Clear();
        difficultyPopupList.Items.AddRange(offered.Select(level => level.difficulty ?? ""));
        difficultyPopupList.Value = offered.OrderBy(level => level.requiredTotalParam).LastOrDefault()?.difficulty ?? "";
        difficultyPopupList.Button.Enabled = OkButton.Enabled = offered.Count > 0;
    }

    /// <summary>Whether the name keeps the rules; one that doesn't is wiped, and the player is told. A room needs no name.</summary>
    bool CheckRoomName()
    {
        if (roomNameInput.Value.Length == 0 || WrittenText.ShowFault(roomNameInput, GameDefine.ROOM_NAME_LENGTH) == null)
            return true;
        (roomNameInput.Value, roomNameInput.IsFocused) = ("", false);
        return false;
    }

    void onFinishCheckNgWord(APICore<NgWordRequest, EmptyResponse> request)
    {
        // On failure nothing is connected from here, and the form keeps its contents.
        if (request.Succeeded())
            SearchPrivateRooms();
    }
}
