/*
 * Setup stores the id that LoadThumbnail turns into a picture's file name, so it must come first,
 * while SetState swaps the ribbon for a padlocked tray.
 */
using Lanelight.Content;

namespace Lanelight.Frame;

/// <summary>The ribbon of a title, or an empty place for one that the player hasn't earned.</summary>
public sealed class DegreeThumbnail : ThumbnailBase<DegreeThumbnail>, ITemplate
{
    public enum State { Acquired, NotAcquired }

    public const float Width = 300, Height = 48;

    public required SceneObject NotAcquiredRoot { get; init; }

    public uint DegreeId { get; private set; }

    public static SceneObject Template()
    {
        var padlock = Picture("Lock", "thin_lock").Tinted(Palette.OffInk);
        // Starts hidden, so the tray stays away until SetState asks for it.
        var empty = Group("NotAcquired", Picture("Tray", "leaning", Width, Height).Tinted(Palette.Tray), padlock).Hidden();
        return Thumbnail(new DegreeThumbnail { NotAcquiredRoot = empty }, Width, Height, empty);
    }

    public void Setup(uint degreeId) => DegreeId = degreeId;

    /// <summary>
    /// Pads the id to at least three digits: 7 loads degree007, and 1234 loads degree1234.
    /// </summary>
    public override void LoadThumbnail(Action<ItemElement>? onFinish = null) =>
        LoadPicture(AssetBundleNames.DegreeThumbBundleName, $"degree{DegreeId:D3}", onFinish);

    public void SetState(State state) => (Texture.Enabled, NotAcquiredRoot.Active) = (state == State.Acquired, state == State.NotAcquired);
}
