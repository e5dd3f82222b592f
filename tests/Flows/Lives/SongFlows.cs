/*
 * Drives the game from the home screen into a live and checks the song previews, the music select
 * list, the deck, the tutorial's live and the multiplayer entrance. Tests mix two ways in: script
 * lines given to Play act on the screens as a player would, while direct calls to the managers set
 * up data or ask for what the screens don't show. Data is changed before the screen that reads it
 * opens. Loading runs on while the game steps, so Until and UntilLoaded wait for a state before it
 * is asserted.
 */
using Lanelight.Cards;
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Engine;
using Lanelight.Frame;
using Lanelight.Home;
using Lanelight.MultiLive;
using Lanelight.Play;
using Lanelight.Protocol;
using Lanelight.Tutorial;

namespace Lanelight.Flows;

/// <summary>The way into a live for a new player, who owns songs 24 and 7 of six.</summary>
public sealed class SongFlows : FlowTest
{
    /// <summary>
    /// xUnit makes a new instance for each test, so each of them starts at home anew and none sees
    /// the inventory or the master data that another one changed.
    /// </summary>
    public SongFlows() => StartAtHome();

    static SampleMusicController Previews => SampleMusicController.Instance;

    static UserDataManager User => UserDataManager.Instance;

    /// <summary>
    /// Takes the preview through three cases: released while still loading, overtaken by later
    /// requests, and released while playing.
    /// </summary>
    [Fact]
    public void Only_the_latest_preview_plays_and_none_after_the_release()
    {
        // The music from before the preview is the measure: it must still be the current one after
        // song 1 has come and gone.
        var music = SoundManager.Instance.CurrentPlayingBGMName;
        Preview(1);
        // Song 1 is released right after the request, before its sound is there. The two waits
        // below follow the load as it finishes late and is then dropped again, without ever having
        // become the music.
        Previews.RemoveAllSoundBundle(isRemoveCurrentBgm: false);
        Until(() => SoundManager.Instance.IsExistBgm(Chorus(1)));
        Until(() => !SoundManager.Instance.IsExistBgm(Chorus(1)));
        Assert.Equal(music, SoundManager.Instance.CurrentPlayingBGMName);

        Preview(24);
        Until(() => SoundManager.Instance.CurrentPlayingBGMName == Chorus(24));
        // Keeps hold of the resource itself, because after the last release the manager can no
        // longer be asked whether that sound is still playing.
        var playing = SoundManager.Instance.CurrentBGMResource;
        // The last request goes back to song 24, which plays already. Songs 7 and 3 load all the
        // same but must not take over, and 24 must neither start again nor be listed twice, so the
        // list reads 24, 7, 3.
        Array.ForEach([7u, 3u, 24u], Preview);
        UntilLoaded(7, 3);
        Assert.Equal(["sound/chorus024", "sound/chorus007", "sound/chorus003"], Previews.sampleMusicList);
        Assert.Equal((playing, Chorus(24)), (SoundManager.Instance.CurrentBGMResource, SoundManager.Instance.CurrentPlayingBGMName));

        // With false the bundles go but for the one that is playing, so one of three is left. With
        // true that one goes too, and its sound stops.
        Previews.RemoveAllSoundBundle(isRemoveCurrentBgm: false);
        Assert.Equal(["sound/chorus024"], Previews.sampleMusicList);
        Previews.RemoveAllSoundBundle(isRemoveCurrentBgm: true);
        Assert.Equal((0, false), (Previews.sampleMusicList.Count, playing!.IsPlaying()));
    }

    /// <summary>
    /// Six previews are held at most. The seventh request drops song 24, the first of the six, at
    /// once, so the count stays at 6. When the load of the seventh fails, its own entry goes as
    /// well, which leaves 5, and song 9 plays on.
    /// </summary>
    [Fact]
    public void A_seventh_preview_pushes_the_oldest_out_and_one_that_fails_leaves_the_last_repeating()
    {
        Play("allow chorus011");
        Array.ForEach([24u, 7u, 1u, 3u, 5u, 9u], Preview);
        UntilLoaded(24, 7, 1, 3, 5, 9);
        Previews.PlaySampleMusic("missing_chorus", 11);
        Assert.Equal((6, false), (Previews.sampleMusicList.Count, SoundManager.Instance.IsExistBgm(Chorus(24))));
        Until(() => Previews.sampleMusicList.Count == 5);
        // Longer than a chorus lasts.
        Play("wait 22");
        Assert.Equal((Chorus(9), true), (SoundManager.Instance.CurrentPlayingBGMName, SoundManager.Instance.IsPlayingBGM));
    }

    /// <summary>
    /// Changes the master data in memory step by step and reads the list after each change, first
    /// from ListSongs and then from the screen.
    /// </summary>
    [Fact]
    public void The_list_has_own_songs_first_and_shows_best_results_missing_charts_and_no_songs_at_all()
    {
        // With all songs but 7 unpublished, 24 and 5 can be listed only because the player owns
        // them. Song 404 is owned too but brings no row. The three songs that remain come three
        // times over, as nine rows, and 24 stands before 5 although the inventory has them the
        // other way round.
        var master = MasterDataManager.Instance.LoadMasterData()!;
        foreach (var song in master.masterMusicList!.entries!.Where(song => song.musicId != 7))
            song.publishedAt = ulong.MaxValue;
        User.UpdateMusicInventoryList(new() { entries = [new() { musicId = 5 }, new() { musicId = 404 }, new() { musicId = 24 }] });
        Assert.Equal([24, 5, 7, 24, 5, 7, 24, 5, 7], ScreenLayerMusicSelect.ListSongs().Select(song => (int)song.MusicId));

        var charts = master.masterMusicDifficultyList!;
        // Takes away only the hard chart of song 5, so that the row next to song 24 has no level
        // at the difficulty chosen below.
        charts.entries = [.. charts.entries!.Where(chart => chart is not { musicId: 5, difficulty: "hard" })];
        // The high score is exactly the limit for an A, which shows that the limit itself already
        // earns the rank.
        var scoreA = MasterMusicUtil.GetMusicDifficulty(24, DifficultyType.hard)!.scoreA;
        User.UpdateMusicScoreList(new()
        {
            entries = [new() { musicId = 24, musicDifficulty = "hard", highScore = scoreA, clearStatus = "full_combo" }],
        });
        Play("""
            open MusicSelect
            expect MusicInfo/NoRank
            tap DifficultyButtonhard
            expect MusicInfo/FullCombo
            shot songs-best
            """);
        Assert.Equal(("icon_scorerank_a", "icon_fullclear"), (Picture("Best/Rank"), Picture("CurrentCell/SingleMode/Clear")));

        // The arrow leads from 24 to song 5 with hard still chosen: the level is a dash, the full
        // combo of 24 is gone, and Start is disabled because there is no chart to play.
        Play("tap UpperArrow\nexpect CurrentCell/Level -\ngone MusicInfo/FullCombo");
        Assert.False(Scene.Find("MusicSelect/Root/Start")!.Get<VaskUIButton>()!.Enabled);

        Play("key Escape\nexpect ScreenLayerHome");
        // The list is emptied while the home screen is up, so the select screen opens on nothing.
        // The drag shows that an empty drum can be pulled without an error.
        master.masterMusicList.entries = [];
        Play("open MusicSelect\nexpect NoSongs\ndrag MusicSelectController 0 200\nkey Escape\nexpect ScreenLayerHome");
    }

    /// <summary>
    /// The deck is entered, left with Cancel and entered again. The second Start must find the
    /// tutorial where it was, so that the checkpoint is "play" after the deck and not one further.
    /// </summary>
    [Fact]
    public void Going_back_from_the_deck_skips_no_step_of_the_tutorial_whose_live_has_its_own_charts()
    {
        TutorialManager.Instance.Initialize("live");
        Play("""
            open MusicSelect
            tap TutorialSlideWindow/Close
            tap MusicSelect/Start
            tap SoloLiveDeckSelect/Cancel
            tap MusicSelect/Start
            tap SoloLiveDeckSelect/Start
            """);
        Assert.Equal("play", TutorialManager.Instance.CurrentCheckPointName);
        // By the time the live is running, the tutorial already stands at the result checkpoint.
        // The names of both chart files end in "_tutorial.bms", so the ordinary charts of the song
        // are not the ones in use.
        Play("tap HiSpeedSettingDialog/OkButton\nwait for InGameManager");
        Assert.True(TutorialManager.Instance.IsAt(TutorialState.live, TutorialManager.RESULT_CHECKPOINT_NAME));
        Assert.EndsWith("_easy_tutorial.bms", RhythmGameStartData.Instance.BMSFileName);
        Assert.EndsWith("_command_tutorial.bms", RhythmGameStartData.Instance.BMSCommandFileName);
    }

    [Fact]
    public void The_rows_of_the_tutorial_stay_locked_when_the_window_grows()
    {
        TutorialManager.Instance.Initialize("live");
        Play("open MusicSelect\nwait 0.5");
        var drum = Scene.Roots.SelectMany(root => root.GetAllBelow<MusicSelectController>()).Single();
        // Searches afresh at each call, since growing the window adds rows that an earlier list
        // wouldn't hold. The current cell is left out because it is a MusicSelectCell as well.
        List<MusicSelectCell> Rows() => [.. drum.Object.GetAllBelow<MusicSelectCell>().Where(row => row is not MusicSelectCellCurrent)];
        var before = Rows().Count;
        // Going from 750 to 1000 in height makes room for more rows. The count is asserted first,
        // as otherwise the check of the locks could pass without a single new row.
        Display.Resize(1334, 1000);
        Play("wait 0.2");
        Assert.True(Rows().Count > before);
        Assert.All(Rows(), static row => Assert.True(row.LockObject.Active));
        Display.Resize(1334, 750);
    }

    /// <summary>
    /// The missing member stops only MultiLive. FreeLive goes on to the warning about boosts, which
    /// is left in three ways: by Escape, by the change of the boosts to spend, and by OK, which
    /// still leads to the song list with none held.
    /// </summary>
    [Fact]
    public void The_entrance_warns_of_too_few_boosts_and_keeps_an_incomplete_band_out_of_the_rooms()
    {
        Server.Order("take live_boost 0 10");
        Play("open MultiPlayEntrance\nwait for MultiPlayEntrance/TalkWindow");
        // A member of 0 is an empty place in the band. It is set in the game's own deck once the
        // entrance is open, before the first tap asks for it.
        DeckUtility.GetMainUserDeck()!.member3 = 0;
        Play("""
            tap MultiLive
            expect ConfirmCommonDialog "Somebody's missing"
            tap ConfirmButton
            tap FreeLive
            expect LiveBoostLackDialog/Held "0"
            shot boosts-lacking
            key Escape
            gone LiveBoostLackDialog
            tap FreeLive
            tap LiveBoostLackDialog/Change
            tap LiveBoostExpendDialog/ConfirmButton
            tap FreeLive
            tap LiveBoostLackDialog/OkButton
            expect ScreenLayerMusicSelect
            """);
    }

    [Fact]
    public void A_penalty_bars_the_rooms_until_its_dialog_has_counted_down()
    {
        // A unit gives way to the next only above its limit: 3725 is 3600 + 2 * 60 + 5 and shows
        // hours, while exactly 3600 is still 60 minutes and exactly 60 is still 60 seconds.
        Assert.Equal(["1 h 2 min 5 s", "60 min 0 s", "60 s"], new ulong[] { 3725, 3600, 60 }.Select(PenaltyMessageDialog.TimeText));
        Play("open MultiPlayEntrance\nwait for MultiPlayEntrance/TalkWindow");
        // Long enough for a slow machine: the next answer sets the game's clock to the server's, which is the real one.
        User.UpdateUserBadPenalty(new() { penaltyDate = TimeUtility.GetNowTime() + 120_000 });
        // The dialog is opened at once and then waited out for about two minutes. At the end it
        // must close by itself and leave the player at the entrance.
        Play("""
            tap MultiLive
            wait for "2 s"
            expect PenaltyMessageDialog/LeftTime "2 s"
            shot penalty
            gone PenaltyMessageDialog
            expect ScreenLayerMultiPlayEntrance
            """);
    }

    /// <summary>And a little longer, in which a chorus that was waited for would begin.</summary>
    void UntilLoaded(params uint[] musicIds)
    {
        // All the sounds must be there at the same moment, so this fits only up to as many songs
        // as the previews hold together.
        Until(() => musicIds.All(id => SoundManager.Instance.IsExistBgm(Chorus(id))));
        Play("wait 0.2");
    }

    /// <summary>
    /// The song must be in the master data, for the result of the lookup is used without a check.
    /// </summary>
    static string Chorus(uint musicId) => MasterMusicUtil.GetMusicData(musicId)!.BgmChorousId;

    static void Preview(uint musicId) => Previews.PlaySampleMusic(Chorus(musicId), musicId);

    static string Picture(string path) => Scene.Find(path)!.Get<Sprite>()!.ImageName;
}
