/*
 * Shows which band a story list belongs to and how far the player has come with it. Template
 * builds the parts, and Setup fills them from the master data and the player's rank table.
 */
using Lanelight.Client;
using Lanelight.Content;

namespace Lanelight.Story;

/// <summary>A band's logo, and the player's rank with it on a plate in the band's colour.</summary>
public sealed class StoryBandIcon : Component
{
    /// <summary>
    /// The order follows the band ids, from 1 to 5.
    /// </summary>
    static readonly string[] Plates =
        ["bg_bandrank_corv", "bg_bandrank_ebben", "bg_bandrank_tbx", "bg_bandrank_solvin", "bg_bandrank_nightvane"];

    readonly Sprite backSprite = Picture("Plate", Plates[0], 150, 40);
    readonly UITextureLoader logoLoader = BandLogo(150);
    readonly Label rank = Label("Rank", Type.Heading.In(Palette.Paper)).ToTheLeft();

    public static StoryBandIcon Template()
    {
        var icon = new StoryBandIcon();
        return Group("BandIcon",
            icon.logoLoader.At(-80, 0),
            icon.backSprite.At(76, 0),
            Label("Caption", Type.Strong.Sized(14).In(Palette.Paper), Word("story_bandRank")).ToTheRight().At(18, 0),
            icon.rank.At(136, 0)).Put(icon);
    }

    public void Setup(uint bandId)
    {
        // An unknown band changes nothing, so the icon keeps what it showed.
        if (MasterDataManager.Instance.GetMasterBand(bandId) is not { } band)
            return;
        logoLoader.LoadLogo(band.resourceId);
        // Band 1 takes index 0; ids 0 and 6 fall outside, give null and leave the plate as it is.
        if (Plates.ElementAtOrDefault((int)bandId - 1) is { } plate)
            backSprite.Image = Art.Image(plate);
        // Without a rank table or an entry for the band, rank 1 is shown.
        rank.Text = $"{UserDataManager.Instance.BandRankMap?.Get(bandId)?.bandRank ?? 1}";
    }
}
