/*
 * Fills the plate beside the song list. The screen calls SetMusicInfo with a song and a
 * difficulty, and SetlLockState with whether the song is still to be got. ShowSong changes jacket,
 * title and band only when the song does, while frame, level and best result are renewed on each
 * call. The song and its chorus name are kept between calls: the one tells whether ShowSong is
 * needed, the other lets OnUpdate turn the disc while that chorus is heard.
 */
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Protocol;
using static Lanelight.Protocol.GameDefine;

namespace Lanelight.Home;

/// <summary>The plate of the chosen song: jacket and record, the best result, and the difficulties or else how to get the song.</summary>
public sealed class MusicInfoController : Component
{
    const string ICON_SCORE_RANK = "icon_scorerank_";
    /// <summary>
    /// Left edge of the texts. Its negative is the right edge, where the band's name ends, so the
    /// two span 578, the row's width, and leave 24 on each side of a plate of 626.
    /// </summary>
    const float Left = -289;
    /// <summary>
    /// The disc rests at DiscX, 103 to the right of the jacket's centre, and slides to JacketX and
    /// back when the song changes.
    /// </summary>
    const float JacketX = -165, DiscX = -62, JacketY = 114;
    const float SecondsPerTurn = 1.8f;

    readonly UITextureLoader jacketLoader = LoadedPicture("Jacket", 234, 234);
    readonly Sprite difficultyBgSprite = Picture("Frame", "bg_jacket_frame_rank_1_easy", 248, 248);
    readonly Sprite disc = Picture("Disc", "song_disc");
    readonly Sprite discLabel = Picture("Label", "song_disc_label");
    readonly Label titleLabel = Label("Title", Type.Page).ToTheRight().Within(400);
    readonly Label bandLabel = Label("Band", Type.Strong).ToTheLeft().Within(160);
    readonly MusicLevelController musicLevelController = MusicLevelController.Template();
    readonly Label highScoreLabel = Label("HighScore", Type.Page.Sized(34)).ToTheRight().Within(210);
    readonly Sprite clearRank = Picture("Rank", ICON_SCORE_RANK + "d");
    readonly SceneObject noRank = Label("NoRank", Type.Caption.In(Palette.Ink3), Word("musicSelect_notPlayed")).Within(190);
    readonly SceneObject fullComboSprite = Group("FullCombo",
        Picture("Crown", "icon_fullclear").At(0, 10),
        Label("Name", Type.Strong.Sized(13).In(Palette.Ink2), Word("musicSelect_fullCombo")).Within(84).At(0, -28));
    readonly Label musicInfoTabCaptionLabel = Label("Caption", Type.Strong.Sized(15).In(Palette.Ink2)).ToTheRight();
    readonly Label howToGetLabel = Label("HowToGet", Type.Body).ToTheRight().Within(460, 2);
    readonly SceneObject lockObjectRoot = Group("Locked");
    /// <summary>
    /// Null until the first song is shown, so that the first call of SetMusicInfo takes any known
    /// id for a new song.
    /// </summary>
    MusicData? shown;
    string chorus = "";

    /// <summary>Holds the difficulty buttons; it shows only for a song that the player owns.</summary>
    public SceneObject UnlockObjectRoot { get; } = Group("Unlocked");

    /// <summary>A plate of 626 by 520, with room for a row of 578 by 40 that the screen brings.</summary>
    public static MusicInfoController Template(SceneObject row)
    {
        // The parts are fields of the component and are only placed here, so later calls can
        // change them without searching the tree. Both bottom groups lie in the same place, and
        // SetlLockState has to choose one.
        var info = new MusicInfoController();
        info.lockObjectRoot.AddChildren(
            Picture("Sign", "thin_lock", 40, 40).Tinted(Palette.Ink2).At(Left + 20, 0),
            info.howToGetLabel.At(Left + 60, 0));
        var best = Group("Best",
            Label("Name", Type.Strong.Sized(15).In(Palette.Ink2), Word("musicSelect_bestScore")).ToTheRight().At(0, 222),
            info.highScoreLabel.At(0, 190),
            Picture("Tray", "tray", 215, 124).At(107, 98),
            info.noRank.At(107, 98),
            info.clearRank.At(60, 98),
            info.fullComboSprite.At(160, 98),
            info.musicLevelController.At(0, 8));
        return Group("MusicInfo",
            Plate("Plate", 626, 520),
            info.disc.At(DiscX, JacketY).Object.AddChild(info.discLabel),
            Picture("Sleeve", "tray", 240, 240).At(JacketX, JacketY),
            info.jacketLoader.At(JacketX, JacketY),
            info.difficultyBgSprite.At(JacketX, JacketY),
            best.At(74, 0),
            info.titleLabel.At(Left, -40),
            info.bandLabel.At(-Left, -43),
            row.At(0, -88),
            info.musicInfoTabCaptionLabel.At(Left, -130),
            info.UnlockObjectRoot.At(0, -196),
            info.lockObjectRoot.At(0, -194)).Put(info);
    }

    public void SetMusicInfo(uint musicId, DifficultyType difficulty)
    {
        // A change of difficulty alone comes with the same id and must not load the jacket or
        // slide the disc again. An id without a song in the tables leaves the earlier song's title
        // and jacket in place.
        if (musicId != shown?.MusicId && MasterMusicUtil.GetMusicData(musicId) is { } song)
            ShowSong(song);
        difficultyBgSprite.ImageName = DifficultyManager.GetDifficultyJacketBgFrameImageName(difficulty.ToString());
        // Null when the song has no chart of this difficulty; the level then shows as 0.
        var chart = MasterMusicUtil.GetMusicDifficultyList(musicId).Find(row => row.difficulty == difficulty.ToString());
        musicLevelController.SetMusicLevel(chart?.playLevel ?? 0);
        ShowBest(chart, UserDataManager.Instance.MusicScoreList?.entries?
            .FirstOrDefault(score => score.musicId == musicId && score.musicDifficulty == chart?.difficulty));
    }

    public void SetlLockState(bool isLock)
    {
        musicInfoTabCaptionLabel.Text = Word($"musicSelect_musicInfoTabCaption_{(isLock ? "howToGet" : "difficulty")}");
        (lockObjectRoot.Active, UnlockObjectRoot.Active) = (isLock, !isLock);
    }

    protected override void OnUpdate()
    {
        // Comparing names keeps the disc still while another song's chorus or the menu's music
        // plays. A full turn takes 1.8 seconds, so a frame of 0.018 seconds turns it by 3.6
        // degrees.
        if (SoundManager.Instance is { IsPlayingBGM: true } sound && sound.CurrentPlayingBGMName == chorus)
            disc.Object.Rotation -= 360 * Time.Delta / SecondsPerTurn;
    }

    void ShowSong(MusicData song)
    {
        (shown, chorus, titleLabel.Text, howToGetLabel.Text) = (song, song.BgmChorousId, song.Title, song.HowToGet);
        bandLabel.ShowBandOf(song);
        jacketLoader.LoadJacket(song, MasterMusicUtil.JACKET_IMAGE_NAME);
        // The disc goes in behind the jacket first, so that its label changes colour there and it
        // comes out as the new song's disc.
        var back = disc.Object.MoveTo(new(JacketX, JacketY, 0), 0.12f, Ease.QuadIn).Named("Slide");
        back.Then(() =>
        {
            // A slide that was cut short, as by the next song coming quickly, must not recolour
            // the label or send the disc out.
            if (!back.HasArrived)
                return;
            discLabel.Color = SongArt.ColoursOf(song).Main;
            disc.Object.MoveTo(new(DiscX, JacketY, 0), 0.3f, Ease.BackOut).Named("Slide");
        });
    }

    void ShowBest(MasterMusicDifficultyGetResponse? chart, UserMusicScore? best)
    {
        // Null means no result at all, which is not the same as a score of 0: both read "0", but
        // only null brings up the sign for not played.
        var score = best?.highScore;
        highScoreLabel.Text = $"{score ?? 0:#,##0}";
        (clearRank.Object.Active, noRank.Active) = (score != null, score == null);
        // A score that is not null proves that there is a record, which is why best can be read
        // here without a check.
        fullComboSprite.Active = score != null && best!.clearStatus == nameof(ClearStatus.full_combo);
        if (score == null || chart == null)
            return;
        // The picture's name is the prefix with the rank in small letters, so a rank named S would
        // give "icon_scorerank_s".
        clearRank.ImageName = ICON_SCORE_RANK + chart.RankOf(score.Value).ToString().ToLowerInvariant();
        // Alone, the rank sits in the tray's middle at 107; beside the crown at 160 it moves left
        // to 60.
        clearRank.Object.X = fullComboSprite.Active ? 60 : 107;
    }
}
