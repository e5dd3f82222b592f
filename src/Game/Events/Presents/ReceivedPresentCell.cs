using Lanelight.Cards;
using Lanelight.Client;
using Lanelight.Protocol;
using static Lanelight.Frame.ThumbnailBase;
using static Lanelight.Protocol.GameDefine;

namespace Lanelight.Events;

/// <summary>
/// Something that the player has received: its thumbnail and its name. A card has its title and below it its member's
/// name.
/// </summary>
public sealed class ReceivedPresentCell : Component
{
    public required SceneObject ThumbnailRoot { get; init; }
    public required Label PrefixLabel { get; init; }
    public required Label NameLabel { get; init; }

    public ThumbnailBase? Thumbnail { get; private set; }

    /// <summary>Coins, stars and live boosts are named by their amount.</summary>
    public static string NameOf(string type, uint id, uint quantity) => type switch
    {
        nameof(ResourceType.coin) => Word("word_coinCount", $"{quantity:#,##0}"),
        nameof(ResourceType.star) or nameof(ResourceType.paid_star) => Word("word_starCount", $"{quantity:#,##0}"),
        nameof(ResourceType.live_boost) => Word("word_itemCount", Word("word_liveBoost"), quantity),
        _ => PlayerResourceUtility.GetResourceName(type, id),
    };

    public void Setup(PlayerResource resource, ThumbnailSizeType size)
    {
        var (type, id) = (resource.resourceType ?? "", resource.resourceId);
        Thumbnail = PlayerResourceUtility.CreateThumbnail(type, id, resource.quantity, ThumbnailRoot, size);
        Thumbnail?.DisableCollider();
        (PrefixLabel.Text, NameLabel.Text) = type == nameof(ResourceType.situation) && DeckUtility.GetMasterSituationData(id) is { } card
            ? (card.prefix ?? "", MasterDataManager.Instance.GetMasterCharacterInfo(card.characterId)?.characterName ?? "")
            : (NameOf(type, id, resource.quantity), "");
        // A single line stands between the places of the two.
        if (NameLabel.Text == "")
            PrefixLabel.Object.Y = (PrefixLabel.Object.Y + NameLabel.Object.Y) / 2;
    }
}
