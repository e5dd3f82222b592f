/*
 * Runs the draw as one coroutine, DrawTheme, in step with the other members through flags in the
 * room. Votes are collected into two lists as they are seen, the master draws from them, and the
 * others wait for its flag and read the result from the room. The result is thus known before the
 * show starts: the flight of the cells and the roll of titles only present it. When the roll ends,
 * its callback plays the song, waits for all members and shows the message that leads on to deck
 * selection.
 */
using System.Collections;
using System.Numerics;
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Home;
using Lanelight.Protocol;
using static Lanelight.MultiLive.MultiUserCellMusicSelect;
using static Lanelight.Protocol.MultiPlayState;

namespace Lanelight.MultiLive;

/// <summary>Shows the votes as they come in. The master draws one of them, and every member sees the draw as the same show.</summary>
public sealed class ScreenLayerMultiPlayMusicShuffle : ScreenLayerRoomStage<MusicShuffleNetworkManager>, IMenuScreen
{
    const int STAMP_DEPTH = 15, STAMP_DEPTH_OFFSET = 10, STAMP_CREATE_TRIAL_COUNT = 10;
    const float STAMP_DISTANCE_MIN = 100;
    const float FlightTime = 0.3f, FlightInterval = 0.2f;
    const string DrumRoll = "music_shuffle_drum_roll";

    static readonly Vector3 STAMP_LOCAL_POSITION = new(52, 150, 0);

    /// <summary>By display index.</summary>
    readonly MultiUserCellShuffle[] userCellList =
        [.. Enumerable.Range(0, RealTimeNetworkBase.MAX_PLAYERS).Select(i => MultiUserCellShuffle.Template($"MultiUserCell{i}"))];

    readonly Grid userCellGrid = RoomStage.CellGrid(-130);
    readonly SceneObject waitMessageObject = RoomNotice("WaitMessage", 420, Word("multiPlay_messageWaitingMember_label"));
    readonly SceneObject shuffleAnimationRoot = Group("Shuffle"), componentRoot = Group("Message");
    readonly SlideInMessageController themeDecidedMessageController = new();

    /// <summary>Where stamps pop up while the cells are gone: above and below the roll.</summary>
    readonly Widget[] stampRangeList = [StampRange("UpperStamps", 222), StampRange("LowerStamps", -232)];

    /// <summary>The votes of those who picked a song, and of those who left it to chance.</summary>
    readonly List<SelectedMusicData> selectedMusicDataMap = [], randomSelectedMusicDataMap = [];

    /// <summary>
    /// Null until the roll starts. Kept in a field so that OnBrokenOff can silence it and OnExit
    /// can destroy it.
    /// </summary>
    ShuffleController? shuffleController;
    int stampDepthIndex;

    public static ScreenLayerData Record { get; } = Page(MenuScreenType.MultiPlayMusicShuffle, Template, "header_title_multiMusicShuffle");

    static SoundManager Sound => SoundManager.Instance;

    static SceneObject Template()
    {
        var screen = new ScreenLayerMultiPlayMusicShuffle();
        var root = Group("Root",
            screen.userCellGrid.Object.AddChildren([.. screen.userCellList.Select(cell => cell.Object)]),
            RoomStage.Foot(screen.waitMessageObject),
            screen.shuffleAnimationRoot,
            screen.stampRangeList[0],
            screen.stampRangeList[1],
            screen.componentRoot.At(0, -210));
        return Group("MultiPlayMusicShuffle", root)
            .Add(new Panel()).Add(screen.Room).Add(screen.themeDecidedMessageController).Add(screen);
    }

    protected override void OnInitComponent()
    {
        RoomStage.ShowFloor();
        // Votes left from an earlier showing would take part in this draw.
        selectedMusicDataMap.Clear();
        randomSelectedMusicDataMap.Clear();
        (stampDepthIndex, waitMessageObject.Active) = (0, true);
        // Init empties each cell, so it must come before the members are filled in. Cells beyond
        // the size of the party stay empty.
        Array.ForEach(userCellList, cell => cell.Init());
        userCellGrid.Reposition();
        foreach (var (member, index) in Party)
            userCellList[index].SetUserInfo(member, index);
        OpenStamps(onReceiveStampAtWaitStartShuffle);
        themeDecidedMessageController.CreateMessagePlate(componentRoot, "MusicDecidedMessage");
        themeDecidedMessageController.Setup(Word("multiPlay_musicShuffle_musicDecision"), changeDeckSelectScreen);
    }

    protected override void OnFinishStartAnimation() => Follow(DrawTheme());

    protected override void OnMemberChanged() => updateSelectedMusicCell();

    protected override void OnBrokenOff()
    {
        themeDecidedMessageController.Cancel();
        // The animation may still be running. Without its callback it can't go on to play the song
        // and change the screen.
        shuffleController?.CallBack = null;
        Sound.StopSE(DrumRoll, 0);
    }

    protected override void OnExit()
    {
        base.OnExit();
        // The drum roll is a loop, so each way out has to stop it: this one, a break-off and the
        // normal end.
        Sound.StopSE(DrumRoll, 0);
        shuffleController?.Object.Destroy();
        shuffleController = null;
    }

    static Image StampRange(string name, float y) => Group(name).At(0, y).Put(new Image { Size = new(760, 20) });

    /// <summary>
    /// An empty cell has no UserInfo, and null equals no id, not even the 0 that ThemeUserId gives
    /// before the draw.
    /// </summary>
    MultiUserCellShuffle? CellOf(ulong userId) => Array.Find(userCellList, cell => cell.UserInfo?.NumericalUserId == userId);

    /// <summary>A vote counts as it was first seen.</summary>
    void updateSelectedMusicCell()
    {
        // May run any number of times. Show takes a cell out of MusicSelecting, so each vote
        // enters a list once, and a member whose vote isn't complete yet is looked at again next
        // time.
        foreach (var (userId, member) in Room.HashMatchingPlayerInfo)
        {
            // The flag is tested before the song id is read, because uint.Parse needs digits, and
            // they can be expected only once the member has voted.
            if (CellOf(userId) is not { CurrentState: StateType.MusicSelecting } cell
                || !CheckMultiPlayState(member.multiPlayState, MULTIPLAY_STATE_SELECTED_MUSIC)
                || MasterMusicUtil.GetMusicData(uint.Parse(member.SelectedMusicId)) is not { } song)
                continue;
            (member.MusicRandomSelect ? randomSelectedMusicDataMap : selectedMusicDataMap).Add(new(userId, member.userName, song));
            cell.SetMusicInfo(song, member.MusicRandomSelect);
            cell.Show();
        }
    }

    IEnumerator DrawTheme()
    {
        // Catches votes that were cast before this screen listened for changes.
        updateSelectedMusicCell();
        Room.EnableMultiPlayStateShuffleReady();
        // The master returns once it has written the draw. The others return when they see its
        // SHUFFLE_MUSIC flag, which it raises further down, after writing, so the draw is there to
        // be read.
        yield return Room.IsMaster ? startShuffleForMaster() : Room.WaitForMaster(MULTIPLAY_STATE_SHUFFLE_MUSIC);
        // Without a song, or a cell for the member who voted for it, there is nothing to show, and
        // the stage is broken off.
        if (Room.ThemeMusic is not { } theme || CellOf(Room.ThemeUserId) is not { } winner)
        {
            onErrorDisconnected();
            yield break;
        }
        waitMessageObject.Active = false;
        Room.EnableMultiPlayStateShuffleMusic();
        yield return waitAllUserStateShuffleMusic();
        // Raised before the show but waited for only after it, in waitChangeScreen. It says that
        // this member knows the song, not that its show is over.
        Room.EnableMultiPlayStateDecidedMusic();
        yield return Wait.Seconds(1.5f);
        yield return startShuffleDirection();
        playShuffleAnimation(winner, theme);
    }

    /// <summary>Votes that were left to chance count only when nobody has picked a song.</summary>
    IEnumerator startShuffleForMaster()
    {
        // Drawing only after all are ready gives votes still on their way time to reach the
        // master's lists.
        yield return Room.WaitForAll(MULTIPLAY_STATE_SHUFFLE_READY);
        // One picked song against three random votes: the picked one is sure to win. Within the
        // chosen list each vote has the same chance, so a song with two votes has twice that of a
        // song with one.
        var votes = selectedMusicDataMap.Count > 0 ? selectedMusicDataMap : randomSelectedMusicDataMap;
        if (votes.Count > 0)
            Room.setThemeMusicInfo(votes[Random.Shared.Next(votes.Count)]);
    }

    /// <summary>A member who has skipped the vote has nothing to reveal, and holds nobody up.</summary>
    IEnumerator waitAllUserStateShuffleMusic()
    {
        yield return Room.WaitForAll(MULTIPLAY_STATE_SHUFFLE_MUSIC);
        // A cell still choosing is let through, as its member may never vote. The wait is only for
        // cells in the middle of their reveal.
        yield return Wait.Until(() => userCellList.All(cell => cell.IsShowedCell || cell.CurrentState == StateType.MusicSelecting));
    }

    /// <summary>The music fades, the drum rolls, and the cells fly into the middle one after another.</summary>
    IEnumerator startShuffleDirection()
    {
        Sound.StopBGM(1);
        yield return Wait.Seconds(1);
        // The cells are about to go, so from here on stamps appear in the ranges above and below
        // the roll instead of on the sender's card.
        Stamps!.OnReceiveStamp = onReceiveStampAtPlayShuffle;
        Sound.PlaySELoop(DrumRoll, 1, 0);
        foreach (var (i, cell) in userCellList.Index())
        {
            // Positions count from the grid, so the negated position of the grid is the middle of
            // its parent. Each cell starts 0.2 seconds after the one before.
            cell.Object.MoveTo(-userCellGrid.Object.Position, FlightTime, Ease.BackIn).After(FlightInterval * i);
            cell.Object.ScaleTo(0, FlightTime, Ease.BackIn).After(FlightInterval * i);
        }
        // The last cell's delay plus its flight: five cells, for example, would take 0.2 * 4 + 0.3
        // = 1.1 seconds.
        yield return Wait.Seconds((FlightInterval * (userCellList.Length - 1)) + FlightTime);
        Array.ForEach(userCellList, cell => cell.IsShow = false);
    }

    /// <summary>When nobody has picked a song, the player's own songs roll by.</summary>
    void playShuffleAnimation(MultiUserCellShuffle winner, MusicData theme)
    {
        var shuffle = shuffleController =
            WidgetUtil.InstantiateTemplate(ShuffleController.Template, shuffleAnimationRoot, "ShuffleAnimation").Get<ShuffleController>()!;
        foreach (var vote in selectedMusicDataMap)
            shuffle.AddShuffleData(vote.UserId, vote.UserName, vote.SelectedMusic.Title);
        // These entries have no voter, so the index stands in for the user id and the name stays
        // empty.
        if (selectedMusicDataMap.Count == 0)
            foreach (var (i, song) in ScreenLayerMusicSelect.OwnedSongs().Index())
                shuffle.AddShuffleData((ulong)i, "", song.Title);
        // Set before Play, so that the end of the roll finds it. The song is passed in from the
        // draw; the roll has no say in it.
        shuffle.CallBack = () => onDecidedThemeMusic(theme);
        shuffle.Play(winner, theme);
    }

    void onDecidedThemeMusic(MusicData theme)
    {
        Sound.StopSE(DrumRoll, 0);
        Sound.PlaySEOneShot("music_shuffle_decide");
        // Clears the loaded sounds, the current music included, before the chorus of the drawn
        // song starts.
        SampleMusicController.Instance.RemoveAllSoundBundle(isRemoveCurrentBgm: true);
        SampleMusicController.Instance.PlaySampleMusic(theme.BgmChorousId, theme.MusicId);
        Follow(waitChangeScreen());
    }

    IEnumerator waitChangeScreen()
    {
        yield return Wait.Seconds(1);
        // Slower members may not have raised the flag yet. Nobody is led on before all know the
        // song.
        yield return Room.WaitForAll(MULTIPLAY_STATE_DECIDED_MUSIC);
        themeDecidedMessageController.ShowMessage();
    }

    static void changeDeckSelectScreen() => Screens.ChangeUIScreen(MenuScreenType.MultiPlayDeckSelect);

    void onReceiveStampAtWaitStartShuffle(SocketStampData stamp) =>
        ShowStampAt(CellOf(stamp.UserId), stamp, STAMP_DEPTH, STAMP_LOCAL_POSITION);

    /// <summary>With the sender's name, on a free spot if a few tries find one. Later ones lie in front.</summary>
    void onReceiveStampAtPlayShuffle(SocketStampData stamp)
    {
        var (range, spot) = (stampRangeList[0], Vector3.Zero);
        // The first try always runs, and more follow only while the last spot is taken. After ten
        // tries the tenth spot is used even if it overlaps.
        for (var trial = 0; trial == 0 || (trial < STAMP_CREATE_TRIAL_COUNT && IsTaken()); trial++)
        {
            range = stampRangeList[Random.Shared.Next(stampRangeList.Length)];
            spot = SceneObjectUtility.GetRandomPositionInUIWidget(range);
        }
        // The first stamps get depths 15, 25, 35 and so on. The sender may have no cell, and then
        // gets an empty name and order 0.
        var (sender, depth) = (CellOf(stamp.UserId), (stampDepthIndex * STAMP_DEPTH_OFFSET) + STAMP_DEPTH);
        Stamps!.GenerateStampBody(stamp.UserId, sender?.UserName ?? "", stamp.StampId, depth, range.Object, spot,
            sender?.DisplayOrder ?? 0);
        // Starts again after as many stamps as there are cells, which keeps the depth bounded:
        // with five cells, 55 is followed by 15.
        stampDepthIndex = (stampDepthIndex + 1) % userCellList.Length;

        // Looks only at active stamps in the range just chosen. A distance of exactly 100 counts
        // as free.
        bool IsTaken() => range.Object.Children.Any(other => other.Active && Vector3.Distance(other.Position, spot) < STAMP_DISTANCE_MIN);
    }
}
