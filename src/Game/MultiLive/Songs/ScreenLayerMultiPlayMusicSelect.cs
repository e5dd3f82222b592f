/*
 * Lets the player pick a song within a time limit, or has one drawn, and shows which members have
 * chosen. OnInitComponent fills the drum, empties the cells, hooks up the room and the stamps and
 * prepares the limit and its message; OnScreenStart then starts the countdown. The two buttons and
 * the timeout all begin with EndChoosing, and a choice ends in Vote, which publishes the song and
 * changes to the shuffle screen. Changes of members or of room properties lead to
 * updateUserNameList, which reads each member's state into its cell.
 */
using System.Numerics;
using Lanelight.Client;
using Lanelight.Home;
using Lanelight.Play;
using Lanelight.Protocol;
using static Lanelight.MultiLive.MultiUserCellMusicSelect;
using static Lanelight.Protocol.MultiPlayState;

namespace Lanelight.MultiLive;

/// <summary>Each member votes for one of its own songs, or leaves it to chance, and goes on without waiting for the others.</summary>
public sealed class ScreenLayerMultiPlayMusicSelect : ScreenLayerRoomStage<MusicSelectNetworkManager>, IMenuScreen
{
    const int STAMP_DEPTH = 15;
    const float STAMP_DISTANCE_X = 50;

    static readonly Vector3 STAMP_LOCAL_POSITION = new(150, -20, 0);

    readonly SongBackdrop backdrop = SongBackdrop.Template();
    readonly SceneObject musicListRoot = Group("MusicList");
    readonly SceneObject componentRoot = Group("Message");
    readonly SlideInMessageController messagePlateController = new();

    /// <summary>By display index.</summary>
    readonly MultiUserCellMusicSelect[] memberCellList =
        [.. Enumerable.Range(0, RealTimeNetworkBase.MAX_PLAYERS).Select(i => MultiUserCellMusicSelect.Template($"UserCell{i}"))];

    MusicSelectController? musicSelectController;
    string userSelectedBgmId = "";

    public static ScreenLayerData Record { get; } = Page(MenuScreenType.MultiPlayMusicSelect, Template, "header_title_multiMusicSelect");

    /// <summary>The song in the middle of the drum.</summary>
    public MusicData? CurrentSong => musicSelectController?.GetCurrentMusicData();

    static SceneObject Template()
    {
        var screen = new ScreenLayerMultiPlayMusicSelect();
        // Rows go down from the grid's origin by height and gap: 0, -94, -188 and so on.
        var userNameGrid = Group("Members", [.. screen.memberCellList.Select((cell, i) => cell.Object.At(0, -(Height + 10) * i))]);
        var foot = RoomStage.Foot(
            Fill("Strip", Palette.Dusk, Display.ManualWidth, 106).Object.Add(new BoxCollider()),
            Button("Random", Look.Second, Word("word_randomSelect"), 270, 64).Calls(screen.OnClickRandomSelect).At(142, 0),
            Button("Decide", Look.Primary, Word("multiPlay_musicSelect_decide"), 334, 72).Calls(screen.OnClickMusicSelect).At(460, 0));
        var root = Group("Root",
            screen.backdrop,
            screen.musicListRoot.At(-372, -17),
            userNameGrid.At(347, 222),
            RoomNotice("Hint", 420, Word("multiPlay_musicSelect_hint")).At(347, -230),
            foot.Add(new Panel()),
            screen.componentRoot);
        return Group("MultiPlayMusicSelect", root).Add(new Panel()).Add(screen.Room).Add(screen.messagePlateController).Add(screen);
    }

    public void OnClickMusicSelect()
    {
        // Checked before EndChoosing, so that a press without a song in the middle leaves the taps
        // and the countdown running.
        if (CurrentSong is not { } song)
            return;
        EndChoosing();
        musicSelectController!.PlayCurrentMusicBgm();
        // Only a song picked by hand is saved to the cache; a drawn one is remembered in
        // userSelectedBgmId alone.
        PersistentDataUtility.ChangeInAppCacheData(cache => cache.lastSelectedMultiPlayMusicId = song.BgmId);
        Vote(song, isRandom: false);
    }

    public void OnClickRandomSelect()
    {
        EndChoosing();
        selectMusicRandom();
    }

    protected override void OnInitComponent()
    {
        // The id of this screen's own last vote goes first, a drawn song included; the cache is
        // asked only while there is none.
        if (userSelectedBgmId == "")
            userSelectedBgmId = PersistentDataUtility.LoadInAppCacheData()?.lastSelectedMultiPlayMusicId ?? "";
        // The controller is made once, but gets the songs and the start position anew at each
        // initialisation.
        musicSelectController ??= MusicSelectController.InstantiateSelectMusicListController(musicListRoot);
        musicSelectController.Init([.. ScreenLayerMusicSelect.OwnedSongs().OrderBy(song => song.Seq)], userSelectedBgmId,
            RhythmGamePlayMode.Multi, onSwitchMusicCallback: () => backdrop.Show(CurrentSong, fades: true));
        musicSelectController.SetEnableTouch(true);
        backdrop.Show(CurrentSong);

        foreach (var cell in memberCellList)
        {
            cell.Init();
            cell.DisableCell();
        }
        updateUserNameList();
        // The votes of the others arrive as property changes, so this is what turns their plates
        // while the screen is open.
        Room.onRelayCustomRoomPropertiesChanged = updateUserNameList;
        OpenStamps(onReceiveStamp);
        ShowLimitedTime(GameDefine.MUSIC_SELECT_LIMITED_TIME, onFinishLimitedTimeCountDown);
        messagePlateController.CreateMessagePlate(componentRoot, "RandomSelectMessage");
        // The draw is handed over as the message's callback; the message itself is shown only when
        // the time has run out.
        messagePlateController.Setup(Word("multiPlay_musicSelect_randomSelect"), selectMusicRandom);
    }

    protected override void OnScreenStart()
    {
        base.OnScreenStart();
        Follow(startLimitedTimeCountDown());
    }

    protected override void OnMemberChanged() => updateUserNameList();

    /// <summary>
    /// The message carries the random pick, so it is called off with the room.
    /// </summary>
    protected override void OnBrokenOff() => messagePlateController.Cancel();

    protected override void OnExit()
    {
        base.OnExit();
        musicSelectController?.DestroyCell();
    }

    void updateUserNameList()
    {
        foreach (var (member, index) in Party)
        {
            var cell = memberCellList[index];
            // The member is set up only when the seat's user id differs; the state below is
            // refreshed each time.
            if (cell.UserId != member.NumericalUserId)
                cell.Setup(member, index);
            var hasChosen = CheckMultiPlayState(member.multiPlayState, MULTIPLAY_STATE_SELECTED_MUSIC);
            cell.SetState(hasChosen ? StateType.MusicSelected : StateType.MusicSelecting);
        }
    }

    void onFinishLimitedTimeCountDown()
    {
        // Taps and list are closed before the message appears, so that no button can vote while it
        // shows.
        EndChoosing();
        messagePlateController.ShowMessage();
    }

    /// <summary>The screen's exit gives the taps back.</summary>
    void EndChoosing()
    {
        Screens.DisableTapScreen(this);
        // Needs the controller from OnInitComponent, so nothing may end the choosing before the
        // screen is initialised.
        musicSelectController!.SetEnableTouch(false);
        stopLimitedTime();
    }

    /// <summary>The songs that chance may pick: neither 98 nor 99, which have no chorus, unless there are no others.</summary>
    static List<MusicData> RandomCandidates(List<MusicData> owned) =>
        owned.FindAll(song => song.MusicId is not (98 or 99)) is { Count: > 0 } songs ? songs : owned;

    void selectMusicRandom()
    {
        // Owning 7 and 98 leaves only 7 to draw from, owning 98 alone still gives 98. The list is
        // thus empty only for a player without songs, and that is handled like a lost connection.
        if (RandomCandidates([.. ScreenLayerMusicSelect.OwnedSongs()]) is { Count: > 0 } songs)
            Vote(songs[Random.Shared.Next(songs.Count)], isRandom: true);
        else
            onErrorDisconnected();
    }

    void Vote(MusicData song, bool isRandom)
    {
        // The message or a button may still get here after the room broke off; then neither the
        // vote nor the change of screen may follow.
        if (IsBrokenOff)
            return;
        userSelectedBgmId = song.BgmId;
        Room.EnableMultiPlayStateSelectedMusic(song.MusicId, isRandom);
        Screens.ChangeUIScreen(MenuScreenType.MultiPlayMusicShuffle);
        // The current tune is spared, so the song started by OnClickMusicSelect plays on into the
        // next screen.
        SampleMusicController.Instance.RemoveAllSoundBundle(isRemoveCurrentBgm: false);
    }

    /// <summary>Neighbours' stamps stand apart, so that they don't cover each other.</summary>
    void onReceiveStamp(SocketStampData stamp)
    {
        // A sender without a cell gives -1, for which ElementAtOrDefault hands null to ShowStampAt
        // instead of throwing.
        var index = Array.FindIndex(memberCellList, cell => cell.UserId == stamp.UserId);
        // Even rows go left and odd rows right of x 150: cell 0 has its stamp at 100, cell 1 at
        // 200.
        var aside = new Vector3(index % 2 == 1 ? STAMP_DISTANCE_X : -STAMP_DISTANCE_X, 0, 0);
        ShowStampAt(memberCellList.ElementAtOrDefault(index), stamp, STAMP_DEPTH, STAMP_LOCAL_POSITION + aside);
    }
}
