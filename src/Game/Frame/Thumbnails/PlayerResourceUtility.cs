using Lanelight.Client;
using static Lanelight.Protocol.GameDefine;

namespace Lanelight.Frame;

/// <summary>What the tables say about a thing: what it is called, what it does, and where its picture is.</summary>
public sealed record ResourceInfo(string? Name, string? Description, string File, string Bundle = "thumb/common");

/// <summary>
/// How the resources of one type show and answer a tap. The subsystem that a type belongs to has a class of these; it is
/// found by itself. Types without one show as common items.
/// </summary>
public interface IResourceKind
{
    ResourceType Type { get; }

    ThumbnailBase? CreateThumbnail(uint resourceId, uint quantity, SceneObject parent);

    /// <summary>Shows more about it; the thumbnail is the one that was tapped.</summary>
    void Tap(uint resourceId, SceneObject dialogLayer, SceneObject thumbnail);
}

/// <summary>Rewards, costs and presents as the player sees them: a type, an id and how many.</summary>
public static class PlayerResourceUtility
{
    public static ThumbnailBase? CreateThumbnail(string resourceType, uint resourceId, uint quantity, SceneObject parentTrans, ThumbnailBase.ThumbnailSizeType sizeType) =>
        CreateThumbnail(TypeOf(resourceType), resourceId, quantity, parentTrans, sizeType);

    /// <summary>None for what has no picture, such as experience, and for what can't be shown; that is logged.</summary>
    public static ThumbnailBase? CreateThumbnail(ResourceType resourceType, uint resourceId, uint quantity, SceneObject parentTrans, ThumbnailBase.ThumbnailSizeType sizeType)
    {
        if (resourceType is ResourceType.none or ResourceType.rank_exp or ResourceType.band_exp or ResourceType.live_boost)
            return null;
        try
        {
            var thumbnail = KindOf(resourceType) is { } kind
                ? kind.CreateThumbnail(resourceId, quantity, parentTrans)
                : Common(resourceType, resourceId, quantity, parentTrans);
            thumbnail?.SetThumbnailSize(sizeType);
            thumbnail?.LoadThumbnail();
            return thumbnail;
        }
        catch (Exception e)
        {
            Log.Error("[PlayerResourceUtility CreateThumbnail]", e);
            return null;
        }
    }

    public static string GetResourceName(string resourceType, uint resourceId) => GetResourceName(TypeOf(resourceType), resourceId);

    public static string GetResourceName(ResourceType resourceType, uint resourceId) => resourceType switch
    {
        ResourceType.coin => Word("word_coin"),
        ResourceType.star or ResourceType.paid_star => Word("word_star"),
        _ => InfoOf(resourceType, resourceId)?.Name ?? "",
    };

    /// <summary>What a tap on a thumbnail opens. Coins and stars just stop to answer.</summary>
    public static void TapResourceInfo(ResourceType resourceType, SceneObject dialogLayer, uint resourceId, SceneObject thumbnail)
    {
        if (KindOf(resourceType) is { } kind)
            kind.Tap(resourceId, dialogLayer, thumbnail);
        else if (resourceType is ResourceType.coin or ResourceType.star)
            thumbnail.Get<ThumbnailBase>()?.DisableCollider();
        else if (resourceType is ResourceType.item or ResourceType.practice_ticket or ResourceType.gacha_ticket)
            ShowDetails(InfoOf(resourceType, resourceId), dialogLayer, thumbnail);
    }

    /// <summary>The dialog with a copy of the thumbnail, for kinds that have no better one.</summary>
    public static CommonItemDetailDialog? ShowDetails(ResourceInfo? info, SceneObject dialogLayer, SceneObject thumbnail)
    {
        if (info == null)
            return null;
        var dialog = (CommonItemDetailDialog?)DialogManager.Instance.ShowConfirmCommonDialog(dialogLayer, null, DialogManager.eDialogType.CommonItemDetailDialog);
        dialog?.Setup(thumbnail, info.Name ?? "", info.Description ?? "").Get<ThumbnailBase>()?.DisableCollider();
        return dialog;
    }

    internal static (string Bundle, string File) PictureOf(ResourceType resourceType, uint resourceId) => resourceType switch
    {
        ResourceType.coin => ("thumb/common", "coin"),
        ResourceType.star or ResourceType.paid_star => ("thumb/common", "star"),
        ResourceType.live_boost => ("thumb/common", "liveBoost"),
        ResourceType.degree => ("thumb/common", "degree"),
        _ => InfoOf(resourceType, resourceId) is { } info ? (info.Bundle, info.File) : ("thumb/common", ""),
    };

    static ThumbnailBase Common(ResourceType resourceType, uint resourceId, uint quantity, SceneObject parent)
    {
        var thumbnail = ThumbnailFactory.Instantiate<CommonItemThumbnail>(parent, $"Common:{resourceId}");
        thumbnail.Setup(resourceType, resourceId);
        thumbnail.IsShowQuantity = resourceType != ResourceType.music;
        thumbnail.SetQuantity(quantity);
        return thumbnail;
    }

    static ResourceInfo? InfoOf(ResourceType resourceType, uint resourceId)
    {
        var master = MasterDataManager.Instance;
        ResourceInfo? info = resourceType switch
        {
            ResourceType.item when master.GetMasterItem(resourceId) is { } item =>
                new(item.itemName, item.description, $"material{item.resourceId:000}"),
            ResourceType.practice_ticket when master.GetMasterPracticeTicketMap()?.Get(resourceId) is { } ticket =>
                new(ticket.name, ticket.description, $"{(ticket.ticketType == "practice" ? "practiceTicket" : "skillticket_")}{resourceId}"),
            ResourceType.gacha_ticket when master.GetMasterGachaTicket(resourceId) is { } ticket =>
                new(ticket.name, ticket.description, $"gachaTicket{resourceId}"),
            ResourceType.event_item when master.GetMasterEventItem(resourceId) is { } item =>
                new(item.itemName, item.description, item.resourceName ?? ""),
            ResourceType.music when MasterMusicUtil.GetMusicData(resourceId) is { } music =>
                new(music.Title, "", MasterMusicUtil.JACKET_THUMB_NAME, MasterMusicUtil.GetJacketAssetBundleName(resourceId)),
            _ => null,
        };
        if (info == null)
            Log.Error($"There is no {resourceType} {resourceId}");
        return info;
    }

    static IResourceKind? KindOf(ResourceType type) => Catalogue.ResourceKinds.GetValueOrDefault(type);

    static ResourceType TypeOf(string name) => MasterDataManager.Instance.ConvertPlayerResourceTypeToEnumType(name);
}
