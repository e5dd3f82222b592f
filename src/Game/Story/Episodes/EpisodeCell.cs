/*
 * Shows one episode of a card as a button whose marks follow the player's episode table. Setup
 * binds the cell to an episode, or to none, and calls UpdateMarks, which can be called again alone
 * after an unlock or a reading. The lock sprite doubles as the state behind IsLocked, so that
 * answer is as old as the last UpdateMarks.
 */
using Lanelight.Client;
using Lanelight.Protocol;

namespace Lanelight.Story;

/// <summary>One of a card's two episodes as a button: its title, a lock until it is unlocked, a mark until it is read.</summary>
public sealed class EpisodeCell : Component
{
    public const float Height = 76;

    readonly Label nameLabel = Label("Title", Type.Strong.Sized(16));
    readonly Sprite lockSprite = Picture("Lock", "thin_lock", 24, 24).Tinted(Palette.Ink2);
    readonly Sprite bookSprite = Picture("Book", "thin_book", 24, 24).Tinted(Palette.Pink);
    readonly SceneObject newMark = NewMark();

    public VaskUIButton Button => Get<VaskUIButton>()!;

    /// <summary>Null for a card without an episode of this kind.</summary>
    public MasterEpisode? Episode { get; private set; }

    /// <summary>
    /// A cell without an episode counts as locked too.
    /// </summary>
    public bool IsLocked => lockSprite.Object.Active;

    public static EpisodeCell Template(string name, string captionKey, float width)
    {
        var cell = new EpisodeCell();
        var left = -width / 2;
        var pressed = Picture("Pressed", "tray_chosen", width, Height).Hidden();
        // Lock and book share one place, because UpdateMarks shows just one of them. At a width of
        // 300 they stand at -126 and the texts begin at -106.
        Picture(name, "tray", width, Height).Object.AddChildren(
            pressed,
            cell.lockSprite.At(left + 24, 0),
            cell.bookSprite.At(left + 24, 0),
            Label("Caption", Type.Caption.Sized(14), Word(captionKey)).ToTheRight().At(left + 44, 22),
            cell.nameLabel.ToTheRight().Within(width - 60, 2).At(left + 44, -10),
            cell.newMark.At(width / 2 - 40, Height / 2 - 4))
            .Add(new BoxCollider()).Add(new VaskUIButton { EnableWidget = pressed, ClickSE = ClickSEType.Decide1 }).Add(cell);
        return cell;
    }

    public static bool IsUnread(UserEpisode? own) => StringUtility.CompareStringToLower(own?.episodeStatus, UserStory.STATUS_UNREAD);

    public void Setup(MasterEpisode? episode)
    {
        Episode = episode;
        (nameLabel.Text, nameLabel.Color) = episode == null ? (Word("episode_none"), Palette.Ink3) : (episode.title ?? "", Palette.Ink);
        // This also undoes an earlier Disable; UpdateMarks alone does not.
        Button.Enabled = episode != null;
        UpdateMarks();
    }

    /// <summary>Until the next <see cref="Setup"/>.</summary>
    public void Disable() => (Button.Enabled, nameLabel.Color) = (false, Palette.Ink3);

    /// <summary>Shows what the player's episode table says now.</summary>
    public void UpdateMarks()
    {
        // Having a record at all means unlocked, whatever its status; the status only decides the
        // new mark.
        var own = Episode == null ? null : UserDataManager.Instance.EpisodeMap?.Get(Episode.episodeId);
        (lockSprite.Object.Active, bookSprite.Object.Active, newMark.Active) = (own == null, own != null, IsUnread(own));
    }
}
