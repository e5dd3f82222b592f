/*
 * Shows one member and its vote, in either of two layouts that share the same parts: Template
 * builds the upright card, Wide the broad plate. Init empties a cell, SetUserInfo gives it to a
 * member and opens it for a vote, SetMusicInfo fills the vote in, and Show plays the reveal.
 * CurrentState and the title's tween together tell the screen, through IsShowedCell, whether it
 * has to wait for this cell.
 */
using System.Numerics;
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Home;
using static Lanelight.MultiLive.MultiUserCellMusicSelect;

namespace Lanelight.MultiLive;

/// <summary>A member with its vote: on a podium while the votes come in, and as a wide plate in the draw.</summary>
public sealed class MultiUserCellShuffle : MultiPlayRoomMemberCell
{
    const string BG_START_SPRITE_NAME_BASE = "bg_request_star_", EMPTY_CELL_BG_STAR_SPRITE_NAME = "bg_request_star_empty";
    const float VoteY = 296;

    readonly Label musicTitleLabel = Label("Title", Type.Strong.Sized(17));
    /// <summary>
    /// Starts disabled, so the title grows only when Show restarts it. IsShowedCell takes Enabled
    /// as a sign that the reveal is still running.
    /// </summary>
    readonly ScaleTweener musicTitleScale = new() { From = Vector2.Zero, Duration = 0.2f, Curve = Ease.BackOut, Enabled = false };
    readonly Sprite backgroundStarSprite = Picture("Star", EMPTY_CELL_BG_STAR_SPRITE_NAME, 220, 220);
    readonly SceneObject stateObject = Group("Choosing");
    readonly UITextureLoader jacket = LoadedPicture("Jacket", 112, 112);
    readonly Sprite dice = Picture("Dice", "thin_random", 72, 72).Tinted(Palette.Grape);
    readonly SceneObject vote = Group("Vote");
    readonly ParticleSystem decideEffect = Sparks("DropOpenEffect", 14, 240);
    /// <summary>
    /// Which jacket image SetMusicInfo loads. Wide replaces it on creation, before any song can be
    /// loaded.
    /// </summary>
    string jacketName = MasterMusicUtil.JACKET_THUMB_NAME;

    /// <summary>
    /// Private, so cells come only from Template and Wide. Dice and jacket share one place in the
    /// frame, and SetMusicInfo turns on just one of them.
    /// </summary>
    MultiUserCellShuffle() => vote.AddChildren(Picture("Frame", "plate", 128, 128), dice, jacket);

    /// <summary>
    /// None in an empty cell, MusicSelecting while the vote is awaited, MusicSelected from Show on.
    /// </summary>
    public StateType CurrentState { get; private set; }

    public VaskSyncMatchingUserInfo? UserInfo { get; private set; }

    /// <summary>
    /// Counts from 0. Emptying the cell doesn't reset it, so it has a meaning only while UserInfo
    /// is set.
    /// </summary>
    public int DisplayOrder { get; private set; }

    /// <summary>Whether nothing is left to reveal, as in an empty cell.</summary>
    public bool IsShowedCell => CurrentState != StateType.MusicSelecting && !musicTitleScale.Enabled;

    public string NameLabel { set => nameLabel.Text = value; }

    public string MusicTitle { get => musicTitleLabel.Text; set => musicTitleLabel.Text = value; }

    /// <summary>The vote hangs above the card, its title stands below the name.</summary>
    public static MultiUserCellShuffle Template(string name)
    {
        var cell = new MultiUserCellShuffle();
        cell.stateObject.AddChildren(
            Picture("Back", "tray", 128, 128).Tinted(Palette.Night.WithAlpha(0.7f)),
            Disc(72).At(0, 14),
            Label("Label", Type.Strong.Sized(16).In(Palette.Paper), Word("multiPlay_userCell_selectingMusic")).Within(112).At(0, -42));
        // Star, choosing sign and vote share one spot. SetState and SetMusicInfo decide which of
        // the last two is active over the star.
        return Group(name,
        [
            cell.backgroundStarSprite.At(0, VoteY),
            .. cell.Parts,
            cell.musicTitleLabel.Within(180).At(2, RoomStage.PlateY - 15).Object.Add(cell.musicTitleScale),
            cell.stateObject.At(0, VoteY),
            cell.vote.At(0, VoteY),
            cell.decideEffect.At(0, VoteY),
        ]).Put(cell);
    }

    /// <summary>A plate of 960 by 230. A record turns in the jacket's place until it has a song.</summary>
    public static MultiUserCellShuffle Wide(string name)
    {
        var cell = new MultiUserCellShuffle { jacketName = MasterMusicUtil.JACKET_IMAGE_NAME };
        (cell.musicTitleLabel.FontSize, cell.nameLabel.FontSize) = (44, 26);
        // The choosing sign isn't placed in this layout, so SetState changes CurrentState here
        // without anything to see.
        return Group(name,
            cell.backgroundStarSprite.At(-350, 0).Object.Sized(2.1f),
            Plate("Plate", 960, 230),
            Disc(190).At(-350, 0),
            cell.vote.At(-350, 0).Sized(2),
            cell.musicTitleLabel.ToTheRight().Within(640).At(-194, 46).Object.Add(cell.musicTitleScale),
            cell.thumbnailRoot.At(-150, -46).Sized(0.52f),
            cell.nameLabel.ToTheRight().Within(400).At(-92, -46),
            cell.decideEffect.At(-350, 0)).Put(cell);
    }

    /// <summary>Sparks that burst from their place at each play.</summary>
    public static ParticleSystem Sparks(string name, int count, float speed) => Group(name).Put(new ParticleSystem
    {
        Image = Art.Image("spark"),
        PlaysByItself = false,
        Burst = count,
        Lifetime = (0.4f, 0.9f),
        Distance = (speed / 6, speed / 3),
        Speed = (speed / 3, speed),
        Size = (18, 44),
        StartColor = Palette.Sun,
        SizeOverLife = [(0, 1), (1, 0)],
    });

    public override void Init()
    {
        base.Init();
        // The flight at the end of the vote shrinks the cell to nothing. A tween still running
        // would overwrite the scale that is restored next.
        Object.StopTweens();
        (Object.Scale, IsShow, MusicTitle, vote.Active) = (Vector2.One, true, "", false);
        // Brings the title to full size without playing, in case an earlier reveal was cut short.
        musicTitleScale.Restart(skipToEnd: true);
        SetupCellToEmpty();
    }

    public override void SetupCellToEmpty()
    {
        base.SetupCellToEmpty();
        // With None the cell counts as shown, so an empty place holds nobody up.
        SetState(StateType.None);
        (UserInfo, backgroundStarSprite.ImageName) = (null, EMPTY_CELL_BG_STAR_SPRITE_NAME);
    }

    public void HideStar() => backgroundStarSprite.Hidden();

    public void SetState(StateType state) => (CurrentState, stateObject.Active) = (state, state == StateType.MusicSelecting);

    public void SetUserInfo(VaskSyncMatchingUserInfo userInfo, int userDisplayOrder)
    {
        (UserInfo, DisplayOrder) = (userInfo, userDisplayOrder);
        Setup(userInfo, userDisplayOrder);
        SetUserColor(userDisplayOrder);
        // Opens the cell for a vote: the screen accepts one only in this state.
        SetState(StateType.MusicSelecting);
    }

    /// <summary>
    /// Image names count from 1: display order 0 gives "bg_request_star_1".
    /// </summary>
    public void SetUserColor(int userDisplayOrder) => backgroundStarSprite.ImageName = BG_START_SPRITE_NAME_BASE + (userDisplayOrder + 1);

    /// <summary>A song that chance has picked stays a secret.</summary>
    public void SetMusicInfo(MusicData song, bool isRandomSelected)
    {
        MusicTitle = isRandomSelected ? Word("word_randomSelect") : song.Title;
        (dice.Object.Active, jacket.Object.Active, vote.Active) = (isRandomSelected, !isRandomSelected, true);
        // For a random pick the jacket isn't loaded at all, and the title above is the general
        // word, so nothing in the cell gives the song away.
        if (!isRandomSelected)
            jacket.LoadJacket(song, jacketName);
    }

    /// <summary>Reveals the vote.</summary>
    public void Show()
    {
        // Leaving MusicSelecting keeps the same vote from being taken twice. The cell still isn't
        // counted as shown until the title's tween, 0.2 seconds long, is over.
        SetState(StateType.MusicSelected);
        decideEffect.Play();
        musicTitleScale.Restart();
        vote.PopFrom(0, 0.2f).Named("Pop");
    }

    /// <summary>
    /// The label keeps its proportion at any size: a disc of 72 gets one of about 26, a disc of 190
    /// one of about 68.
    /// </summary>
    static SceneObject Disc(float size) => Picture("Disc", "song_disc", size, size).Object
        .AddChild(Picture("Label", "song_disc_label", size * 0.36f, size * 0.36f).Tinted(Palette.Pink))
        .Add(new SimpleRotate { RotateVector = -4 });
}
