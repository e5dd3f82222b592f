/*
 * Builds one row of the song drum and fills it from a song. Template makes the parts and Assemble
 * joins them under one object; the controller then keeps the row and gives it another song at each
 * turn. SetupForSingle runs SetupForMulti first, so an override of that method serves both modes,
 * and SetClearMark then adds level and result. MusicData holds the song last set up, which later
 * calls of SetClearMark read.
 */
using Lanelight.Client;
using Lanelight.Content;
using static Lanelight.Protocol.GameDefine;

namespace Lanelight.Home;

/// <summary>A row of the song drum. In solo mode it also shows the level and the best result of one difficulty.</summary>
public class MusicSelectCell : Component
{
    public enum PlayResultType { NotClear, Clear, FullComboClear, PerfectFullCombo }

    protected const float MarkWidth = 55, MarkHeight = 53;
    /// <summary>
    /// A mark of 55 by 53 is thus shown at about 38 by 37.
    /// </summary>
    const float MarkScale = 0.6938f;

    public required UITextureLoader JacketLoader { get; init; }
    public required Label MusicTitleLabel { get; init; }
    public required Label BandNameLabel { get; init; }
    public required SceneObject SingleModeObject { get; init; }
    public required Sprite ClearSprite { get; init; }
    public required LevelBadge Level { get; init; }
    public required SceneObject LockObject { get; init; }

    /// <summary>None until it has been set up.</summary>
    public MusicData? MusicData { get; private set; }

    protected SceneObject Tag { get; } = Group("Tag");
    Sprite TagSprite { get; } = SongArt.LeaningBack(Picture("Plate", "bg_tag_blue"));
    Label TagLabel { get; } = Label("Label", Type.Strong.Sized(14).In(Palette.Paper)).Within(64);

    public static SceneObject Template()
    {
        // Each is needed twice: as a child of SingleModeObject, and as the property that updates
        // it later.
        var (mark, level) = (Picture("Clear", "icon_clear").At(158, 0), LevelBadge.Template().At(210, 0));
        var cell = new MusicSelectCell
        {
            JacketLoader = SongArt.LeaningJacket("song_window", 92, 60).At(-189, 0),
            MusicTitleLabel = Label("Title", Type.Strong).ToTheRight().Within(262).At(-134, 14),
            BandNameLabel = Label("Band", Type.Strong.Sized(15)).ToTheRight().Within(180).At(-52, -15),
            SingleModeObject = Group("SingleMode", mark, level),
            ClearSprite = mark,
            Level = level,
            LockObject = Lock(40).At(-189, 0),
        };
        cell.Tag.At(-97, -15).Sized(0.9f);
        return cell.Assemble(Picture("Background", "song_row", 500, 72));
    }

    public virtual void SetupForMulti(MusicData song)
    {
        // Compares with the song shown before, so it must run before MusicData is replaced. The
        // same song keeps its jacket, and a new cell, having no id yet, loads one.
        if (song.MusicId != MusicData?.MusicId)
            JacketLoader.LoadJacket(song, MasterMusicUtil.JACKET_THUMB_NAME);
        MusicData = song;
        MusicTitleLabel.Text = song.Title;
        BandNameLabel.ShowBandOf(song);
        // Sets the lock anew from ownership, which also ends a ForcedLock.
        LockObject.Active = !MusicUtility.IsOwned(song.MusicId);
        (TagSprite.ImageName, TagLabel.Text) = (MasterMusicUtil.GetTagBackgroundSpriteName(song), MasterMusicUtil.GetTagLabel(song));
        // Read after ImageName has been set: without an image, the label is hidden too.
        Tag.Active = TagSprite.Image != null;
        // SetClearMark shows it again, so SetupForSingle has to call that second.
        SingleModeObject.Active = false;
    }

    public void SetupForSingle(MusicData song, DifficultyType difficulty)
    {
        SetupForMulti(song);
        SetClearMark(difficulty);
    }

    public void SetClearMark(DifficultyType difficulty)
    {
        if (MusicData == null)
            return;
        SingleModeObject.Active = true;
        Level.Show(MusicData, difficulty);
        // Statuses other than cleared and full_combo count as not cleared.
        setClearMark(MusicUtility.GetPlayClearStatus(MusicData.MusicId, difficulty) switch
        {
            ClearStatus.cleared => PlayResultType.Clear,
            ClearStatus.full_combo => PlayResultType.FullComboClear,
            _ => PlayResultType.NotClear,
        });
    }

    public void ForcedLock() => LockObject.Active = true;

    protected virtual void setClearMark(PlayResultType result)
    {
        var isCleared = result != PlayResultType.NotClear;
        ClearSprite.ImageName = MarkName(result, "icon_notclear_inactive");
        // Both cases set size and scale, since the same sprite changes between them as its row
        // gets other songs.
        ClearSprite.Size = isCleared ? new(MarkWidth, MarkHeight) : new(26, 25);
        ClearSprite.Object.Sized(isCleared ? MarkScale : 1).Jump();
    }

    protected static string MarkName(PlayResultType result, string notClear) => result switch
    {
        PlayResultType.NotClear => notClear,
        PlayResultType.Clear => "icon_clear",
        PlayResultType.FullComboClear => "icon_fullclear",
        _ => "",
    };

    protected static SceneObject Lock(float size) => Group("Lock",
        Picture("Disc", "song_dot", size, size).Tinted(Palette.Night.WithAlpha(0.8f)),
        Picture("Sign", "thin_lock", size * 0.7f, size * 0.7f));

    /// <summary>
    /// The controller fades upper rows through this Panel's Alpha, and finds the cell itself by Get
    /// on the object.
    /// </summary>
    protected SceneObject Assemble(Sprite background, params SceneObject[] more) =>
        Group("MusicCell", background, JacketLoader, LockObject, MusicTitleLabel, Tag.AddChildren(TagSprite, TagLabel), BandNameLabel,
            SingleModeObject.Hidden()).AddChildren(more).Add(new Panel()).Add(this);
}
