/*
 * Draws the larger plate that marks the selected place in the chapter list. Template builds it
 * once, and the story screen calls Setup again whenever scrolling brings another chapter to that
 * place.
 */
namespace Lanelight.Story;

/// <summary>Lies over the list at its selection point, and names the chapter that is there. Touches go through it.</summary>
public sealed class ActiveStoryCell : Component
{
    /// <summary>
    /// Larger than a StoryCell's 520 by 76, so the plate covers the cell beneath it.
    /// </summary>
    const float Width = 640, Height = 100;

    readonly Label captionLabel = Label("Caption", Type.Strong.In(Palette.Pink)).ToTheRight().Within(400);
    readonly Label titleLabel = Label("Title", Type.Page).ToTheRight().Within(440);
    readonly SceneObject lockSprite = Picture("Lock", "thin_lock", 40, 40).Tinted(Palette.Ink2).Hidden();
    readonly SceneObject newSprite = NewMark();

    public static ActiveStoryCell Template()
    {
        var cell = new ActiveStoryCell();
        return Group("ActiveCell",
            Picture("Rim", "leaning", Width + 14, Height + 10).Tinted(Palette.Pink),
            Picture("Plate", "leaning", Width, Height),
            cell.captionLabel.At(-230, 22),
            cell.titleLabel.At(-234, -14),
            cell.newSprite.At(260, 0).Sized(1.15f),
            cell.lockSprite.At(264, 0)).Add(new Panel()).Put(cell);
    }

    /// <summary>
    /// Overwrites every text and mark, so nothing of the former chapter stays; a null chapter
    /// leaves an empty plate.
    /// </summary>
    public void Setup(Chapter? chapter, bool isLock, bool isNew)
    {
        (captionLabel.Text, titleLabel.Text) = (chapter?.Caption ?? "", chapter?.Title ?? "");
        (lockSprite.Active, newSprite.Active) = (isLock, isNew);
    }
}
