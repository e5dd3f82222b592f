/*
 * Builds a card's name plate and fills it for one card. Template makes the parts and lays them out
 * for size_normal. Setup then writes the two texts and asks for the band's logo, and can be called
 * again for another card. SetSize only places the parts, so it can come before or after Setup.
 */
using System.Numerics;
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Protocol;

namespace Lanelight.Cards;

/// <summary>The name plate of a card: the band's logo, the card's title and the member's name.</summary>
public sealed class CardTitle : Component, ITemplate
{
    const float LogoWidth = 118, LogoHeight = 62, Margin = 16;

    public static readonly Vector2 size_normal = new(507, 75);
    public static readonly Vector2 size_training_result = new(874, 68);

    public required Sprite BaseBg { get; init; }

    public required UITextureLoader LogoLoader { get; init; }

    public required Label PrefixLabel { get; init; }

    public required Label TitleLabel { get; init; }

    public static SceneObject Template()
    {
        var title = new CardTitle
        {
            BaseBg = Picture("Plate", "plate"),
            LogoLoader = Fill("Logo", Color.White, LogoWidth, LogoHeight).Object.Put(new UITextureLoader()),
            PrefixLabel = Label("Prefix", Type.Caption).ToTheRight(),
            TitleLabel = Label("Name", Type.Heading).ToTheRight(),
        };
        title.LogoLoader.SetLoadOption(doCache: true, showIndicator: false, unloadAB: false, adjustTextureSize: false);
        title.LogoLoader.ClearTexture();
        title.SetSize(size_normal);
        return Group(nameof(CardTitle), title.BaseBg, title.LogoLoader, title.PrefixLabel, title.TitleLabel).Add(title);
    }

    public void Setup(MasterCharacterInfo characterInfo, MasterCharacterSituation masterSituation)
    {
        (PrefixLabel.Text, TitleLabel.Text) = (masterSituation.prefix ?? "", characterInfo.characterName ?? "");
        // The old logo goes first, so that a card whose band isn't found shows none instead of the
        // previous card's.
        LogoLoader.ClearTexture();
        if (MasterDataManager.Instance.GetMasterBand(characterInfo.bandId) is { } band)
            LogoLoader.LoadLogo(band.resourceId);
    }

    /// <summary>
    /// Positions count from the plate's middle. At a width of 507 the logo's centre is at -178.5;
    /// the texts start at -103.5 and have 341 units, which ends them one Margin before the right
    /// edge.
    /// </summary>
    public void SetSize(Vector2 size)
    {
        BaseBg.Size = size;
        LogoLoader.At(Margin + (LogoWidth - size.X) / 2, 0);
        var left = 2 * Margin + LogoWidth - size.X / 2;
        var room = size.X / 2 - Margin - left;
        PrefixLabel.Within(room).At(left, 17);
        TitleLabel.Within(room).At(left, -10);
    }
}
