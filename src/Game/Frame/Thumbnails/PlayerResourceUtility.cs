using Lanelight.Client;
using static Lanelight.Frame.ThumbnailBase;
using static Lanelight.Protocol.GameDefine;

namespace Lanelight.Frame;

/// <summary>What the tables say about a thing: what it is called, what it does, and where its picture is as a common item.</summary>
public sealed record ResourceInfo(string? Name, string? Description, string File = "", string Bundle = "thumb/common");

/// <summary>
/// How the resources of one type show and answer a tap. The subsystem that a type belongs to has a class of these; it is
/// found by itself. Types without one show as common items.
/// </summary>
public interface IResourceKind
{
    ResourceType Type { get; }

    /// <summary>Set up, but neither sized nor loaded.</summary>
    ThumbnailBase CreateThumbnail(uint resourceId, uint quantity, SceneObject parent);

    /// <summary>The large form of what has one, 200 wide; it takes no taps.</summary>
    ThumbnailBase? CreateCard(uint resourceId, SceneObject parent) => null;

    /// <summary>Shows more about it, if there is more; the thumbnail is the one that was tapped.</summary>
    void Tap(uint resourceId, SceneObject thumbnail) { }
}

/// <summary>Rewards, costs and presents as the player sees them: a type, an id and how many.</summary>
public static class PlayerResourceUtility
{
    public static ThumbnailBase? CreateThumbnail(string resourceType, uint resourceId, uint quantity,
        SceneObject parentTrans, ThumbnailSizeType sizeType) =>
        CreateThumbnail(TypeOf(resourceType), resourceId, quantity, parentTrans, sizeType);

    /// <summary>None for what has no picture, such as experience, and for what can't be shown; that is logged.</summary>
    public static ThumbnailBase? CreateThumbnail(ResourceType resourceType, uint resourceId, uint quantity,
        SceneObject parentTrans, ThumbnailSizeType sizeType)
    {
        if (resourceType is ResourceType.none or ResourceType.rank_exp or ResourceType.band_exp or ResourceType.live_boost)
            return null;
        try
        {
            var thumbnail = KindOf(resourceType) is { } kind
                ? kind.CreateThumbnail(resourceId, quantity, parentTrans)
                : Common(resourceType, resourceId, quantity, parentTrans);
            thumbnail.SetThumbnailSize(sizeType);
            thumbnail.LoadThumbnail();
            return thumbnail;
        }
        catch (Exception e)
        {
            Log.Error("[PlayerResourceUtility CreateThumbnail]", e);
            return null;
        }
    }

    /// <summary>None for what shows as a thumbnail only.</summary>
    public static ThumbnailBase? CreateCard(string resourceType, uint resourceId, SceneObject parent) =>
        KindOf(TypeOf(resourceType))?.CreateCard(resourceId, parent);

    /// <summary>A title as its ribbon; as a reward it shows as a common item.</summary>
    public static DegreeThumbnail CreateDegreeImageBody(uint resourceId, SceneObject parentTrans, ThumbnailSizeType sizeType)
    {
        var ribbon = ThumbnailFactory.Instantiate<DegreeThumbnail>(parentTrans, $"degree:{resourceId}");
        ribbon.Setup(resourceId);
        ribbon.SetThumbnailSize(sizeType);
        ribbon.LoadThumbnail();
        return ribbon;
    }

    public static string GetResourceName(string resourceType, uint resourceId) => GetResourceName(TypeOf(resourceType), resourceId);

    public static string GetResourceName(ResourceType resourceType, uint resourceId) => resourceType switch
    {
        ResourceType.coin => Word("word_coin"),
        ResourceType.star or ResourceType.paid_star => Word("word_star"),
        ResourceType.none or ResourceType.rank_exp or ResourceType.band_exp or ResourceType.live_boost => "",
        _ => InfoOf(resourceType, resourceId)?.Name ?? "",
    };

    /// <summary>What a thing is and does; empty for types without details.</summary>
    public static string GetResourceDescription(string resourceType, uint resourceId) =>
        TypeOf(resourceType) is var type && HasDetails(type) ? InfoOf(type, resourceId)?.Description ?? "" : "";

    /// <summary>Whether a tap on a thing of this type opens anything, so that nothing else looks as if it did.</summary>
    public static bool HasDetails(ResourceType resourceType) => resourceType is ResourceType.item or ResourceType.area_item
        or ResourceType.situation or ResourceType.practice_ticket or ResourceType.gacha_ticket or ResourceType.degree;

    /// <summary>What a tap on a thumbnail opens, in front of the dialogs that are open. Coins and stars just stop to answer.</summary>
    public static void TapResourceInfo(ResourceType resourceType, uint resourceId, SceneObject thumbnail)
    {
        if (KindOf(resourceType) is { } kind)
            kind.Tap(resourceId, thumbnail);
        else if (resourceType is ResourceType.coin or ResourceType.star)
            thumbnail.Get<ThumbnailBase>()?.DisableCollider();
        else if (resourceType is ResourceType.practice_ticket or ResourceType.gacha_ticket)
            ShowDetails(resourceType, resourceId, thumbnail);
        else if (resourceType is ResourceType.degree)
            ShowDegree(resourceId);
    }

    /// <summary>A copy of the thumbnail with the thing's name and description, for kinds that have no better dialog.</summary>
    public static void ShowDetails(ResourceType resourceType, uint resourceId, SceneObject thumbnail)
    {
        if (InfoOf(resourceType, resourceId) is not { } info)
            return;
        var copy = Dialogs.Show<CommonItemDetailDialog>().Setup(thumbnail, info.Name ?? "", info.Description ?? "").Get<ThumbnailBase>();
        copy?.SetThumbnailSize(ThumbnailSizeType.L);
        copy?.DisableCollider();
    }

    internal static (string Bundle, string File) PictureOf(ResourceType resourceType, uint resourceId) => resourceType switch
    {
        ResourceType.coin => ("thumb/common", "coin"),
        ResourceType.star or ResourceType.paid_star => ("thumb/common", "star"),
        ResourceType.live_boost => ("thumb/common", "liveBoost"),
        ResourceType.degree => ("thumb/common", "degree"),
        _ => InfoOf(resourceType, resourceId) is { } info ? (info.Bundle, info.File) : ("thumb/common", ""),
    };

    static void ShowDegree(uint degreeId)
    {
        if (InfoOf(ResourceType.degree, degreeId) is not { } info)
            return;
        var dialog = Dialogs.Show<CommonItemDetailDialog>(title: "word_degree");
        dialog.Description.Text = info.Description ?? "";
        CreateDegreeImageBody(degreeId, dialog.ShowObjectParent, ThumbnailSizeType.L).DisableCollider();
    }

    static ThumbnailBase Common(ResourceType resourceType, uint resourceId, uint quantity, SceneObject parent)
    {
        var thumbnail = ThumbnailFactory.Instantiate<CommonItemThumbnail>(parent, $"Common:{resourceId}");
        thumbnail.Setup(resourceType, resourceId);
        thumbnail.IsShowQuantity = resourceType != ResourceType.music;
        thumbnail.SetQuantity(quantity);
        return thumbnail;
    }

    internal static ResourceInfo? InfoOf(ResourceType resourceType, uint resourceId)
    {
        var master = MasterDataManager.Instance;
        ResourceInfo? info = resourceType switch
        {
            ResourceType.item when master.GetMasterItem(resourceId) is { } item =>
                new(item.itemName, item.description),
            ResourceType.area_item when master.GetMasterAreaItem(resourceId) is { } item =>
                new(item.areaItemName, item.description),
            ResourceType.situation when master.GetMasterCharacterSituation()?.Get(resourceId) is { } card =>
                new($"[{card.prefix}] {master.GetMasterCharacterInfo(card.characterId)?.characterName}", card.gachaText),
            ResourceType.degree when master.GetMasterDegree(resourceId) is { } degree =>
                new(degree.degreeName, degree.description),
            ResourceType.stamp when master.GetMasterStampMap(resourceId) is { } stamp =>
                new(Word(stamp.stampType == nameof(StampType.rare) ? "word_stampRare" : "word_stamp"), ""),
            ResourceType.costume when master.GetMasterCostume(resourceId) is { } costume =>
                new(costume.description, costume.flavorText),
            ResourceType.practice_ticket when master.GetMasterPracticeTicketMap()?.Get(resourceId) is { } ticket =>
                new(ticket.name, ticket.description,
                    $"{(ticket.ticketType == "practice" ? "practiceTicket" : "skillticket_")}{resourceId}"),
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
