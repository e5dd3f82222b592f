using Lanelight.Client;
using Lanelight.Protocol;

namespace Lanelight.Events;

/// <summary>An offer for seals or for an event's badges, with how often the player may still take it.</summary>
public sealed record ExchangeItemData
{
    public enum ExchangeItemDataType { MurvetteSeal, EventItem }

    public const string NewFlagString = "new", MurvetteSealStringFormat = "{0}";

    /// <param name="own">None before the player has taken the offer.</param>
    public ExchangeItemData(MasterExchanges offer, UserExchanges? own)
    {
        (ExchangeItemType, ExchangeId, Seq, Amount) = (ExchangeItemDataType.MurvetteSeal, offer.exchangesId, offer.seq, offer.amount);
        (ResourceType, ResourceId, Quantity, Caption) = (offer.resourceType ?? "", offer.resourceId, offer.quantity, offer.caption ?? "");
        (PublishedAt, ClosedAt, ResetType) = (DateOf(offer.publishedAt), DateOf(offer.closedAt), offer.reset);
        (IsNew, UserRemain) = (offer.badge == NewFlagString, own?.remain ?? offer.exchangeLimit);
    }

    public ExchangeItemData(MasterEventExchanges offer, MasterEventItem badge, UserEventExchanges? own)
    {
        (ExchangeItemType, EventId, EventItemId) = (ExchangeItemDataType.EventItem, offer.eventId, badge.eventItemId);
        (Seq, Amount) = (offer.seq, offer.amount);
        (ResourceType, ResourceId, Quantity, Caption) = (offer.resourceType ?? "", offer.resourceId, offer.quantity, offer.caption ?? "");
        (PublishedAt, ClosedAt, ResetType) = (DateOf(offer.publishedAt), DateOf(offer.closedAt), offer.reset);
        (IsNew, UserRemain) = (offer.badge == NewFlagString, own?.remain ?? offer.exchangeLimit);
    }

    public static string EventItemStringFormat => "{0}" + Word("word_event_item_badge_count");

    public ExchangeItemDataType ExchangeItemType { get; }

    /// <summary>Of an offer for seals; one for badges is known by its event and its <see cref="Seq"/>.</summary>
    public uint ExchangeId { get; }
    public uint EventId { get; }
    public uint EventItemId { get; }
    public uint Seq { get; }

    public string ResourceType { get; }
    public uint ResourceId { get; }
    public uint Quantity { get; }
    public string Caption { get; }
    public bool IsNew { get; }

    /// <summary>The price.</summary>
    public uint Amount { get; }

    public DateTimeUtc? PublishedAt { get; }
    public DateTimeUtc? ClosedAt { get; }

    /// <summary>When the limit starts anew: "none", "weekly" or "monthly".</summary>
    public string? ResetType { get; }

    /// <summary>None without a limit; 0 when it is sold out.</summary>
    public uint? UserRemain { get; }

    public bool IsForSeals => ExchangeItemType == ExchangeItemDataType.MurvetteSeal;

    public string AmountStringFormat => IsForSeals ? MurvetteSealStringFormat : EventItemStringFormat;

    public GameDefine.ResourceType Type => MasterDataManager.Instance.ConvertPlayerResourceTypeToEnumType(ResourceType);

    /// <summary>The caption, and how many there are if more than one.</summary>
    public string FullName =>
        Quantity < 2 ? Caption : Caption == "" ? $"{Quantity}" : Word("word_itemCount", Caption, $"{Quantity:#,##0}");

    /// <summary>The player's own of the card that is offered.</summary>
    public UserSituation? OwnCard =>
        Type == GameDefine.ResourceType.situation ? UserDataManager.Instance.Situation?.Get(ResourceId) : null;

    /// <summary>How much the player holds now of what this is paid with.</summary>
    public long Money => IsForSeals ? UserDataMoneyUtility.GetMurvetteSeals() : UserDataMoneyUtility.GetEventItemBadges((int)EventItemId);

    /// <summary>Both ends count.</summary>
    public bool IsShownAt(DateTimeUtc now) => !(now.Date < PublishedAt?.Date || now.Date > ClosedAt?.Date);

    public string FormatAmount(long amount) => string.Format(AmountStringFormat, $"{amount:#,##0}");

    /// <summary>None for a reward that has no picture.</summary>
    public ThumbnailBase? CreateThumbnail(SceneObject parent) =>
        PlayerResourceUtility.CreateThumbnail(Type, ResourceId, Quantity, parent, ThumbnailBase.ThumbnailSizeType.L)?.WithoutQuantity();

    static DateTimeUtc? DateOf(ulong? time) => time is { } set ? new(set) : null;
}
