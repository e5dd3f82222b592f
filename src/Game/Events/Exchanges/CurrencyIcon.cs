/*
 * Shows what a price is paid in by switching between two pictures in the same place. Both start
 * hidden, so nothing is seen until one of the Show methods runs. ShowSeal and ShowBadge each set
 * the state of both pictures, which lets one icon serve offer after offer without a trace of the
 * last.
 */
using Lanelight.Client;
using Lanelight.Content;

namespace Lanelight.Events;

/// <summary>The picture of what is paid with: a seal, or the badge of an event.</summary>
public sealed class CurrencyIcon : Component
{
    public required Sprite CostSealImage { get; init; }
    public required UITextureLoader CostImage { get; init; }

    public static CurrencyIcon Template(float size)
    {
        var (seal, badge) = (Picture("Seal", "icon_seal", size, size).Hidden(), LoadedPicture("Badge", size, size).Hidden());
        return Group("Currency", seal, badge).Put(new CurrencyIcon { CostSealImage = seal, CostImage = badge });
    }

    public void Show(ExchangeItemData offer)
    {
        if (offer.IsForSeals)
            ShowSeal();
        else
            ShowBadge(offer.EventId);
    }

    public void ShowSeal() => (CostSealImage.Object.Active, CostImage.Object.Active) = (true, false);

    /// <summary>Shows nothing for an event without a badge.</summary>
    public void ShowBadge(uint eventId)
    {
        var badge = MasterDataManager.Instance.GetMasterEventItemByEventId(eventId);
        (CostSealImage.Object.Active, CostImage.Object.Active) = (false, badge != null);
        // Only an existing badge is loaded; one whose resourceName is null is requested with an
        // empty name.
        if (badge != null)
            CostImage.Load(AssetBundleNames.GetEventItemBadgeName(), badge.resourceName ?? "");
    }
}
