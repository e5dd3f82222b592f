using System.Globalization;
using Lanelight.Protocol;

namespace Lanelight.Studio.World;

/// <summary>Where the bands walk about, what stands there, who talks about it and where it is sold.</summary>
static class Town
{
    public static void AddTo(SuiteMasterGetResponse master, Tables tables)
    {
        var places = tables.All<MasterAreaItemSpawn>("spawn_points").ToDictionary(place => place.spawnPoint!);
        master.masterAreaMap = new() { entries = tables.ById<MasterArea>("areas", row => row.areaId) };

        var things = tables["area_items"].SelectMany(entry => Levels(entry, places)).ToList();
        // The storeroom lists every spawn point that it is told of, and one that no thing fits would stay empty for good.
        master.masterAreaItemSpawnMap = new()
        {
            entries = new(places.Where(place => things.Exists(thing => thing.Item.spawnPoint == place.Key))),
        };
        master.masterAreaItemMap = new() { entries = things.ToOrdered(thing => thing.Item.areaItemId, thing => thing.Item) };
        master.masterShopListMap = new() { entries = things.ToOrdered(thing => thing.Item.areaItemId, thing => thing.Offer) };
        master.masterShopMap = new() { entries = tables.ById<MasterShop>("shops", row => row.shopId) };

        var scenes = tables.ById("action_sets", row => row.actionSetId, entry => Scene(entry));
        foreach (var (item, _) in things)
            scenes.Add(TalkAbout(item.areaItemId), new()
            {
                actionSetId = TalkAbout(item.areaItemId),
                areaId = item.areaId,
                characterIds = item.characterIds,
                actionSetType = MasterActionSet.TYPE_AREAITEM,
                areaItemId = item.areaItemId,
            });
        master.masterActionSetMap = new() { entries = scenes };
    }

    /// <summary>The action set in which members talk about one level of a thing.</summary>
    public static uint TalkAbout(uint areaItemId) => 1000 + areaItemId;

    /// <summary>A shop's price in one material.</summary>
    public static PlayerResourceList Costs(uint itemId, uint quantity) =>
        new() { entries = [new() { resourceType = nameof(GameDefine.ResourceType.item), resourceId = itemId, quantity = quantity }] };

    static MasterActionSet Scene(Entry entry)
    {
        var scene = entry.As<MasterActionSet>();
        scene.actionSetType = MasterActionSet.TYPE_NORMAL;
        return scene;
    }

    static IEnumerable<(MasterAreaItem Item, MasterShoplist Offer)> Levels(Entry entry, Dictionary<string, MasterAreaItemSpawn> places)
    {
        var talks = entry["talks"].Split('/');
        for (var level = 1; level <= talks.Length; level++)
        {
            var item = entry.As<MasterAreaItem>("bonus", "bands", "attributes", "shop", "chapter", "price", "material", "talks");
            item.areaItemId = (item.categoryId * 10) + (uint)level;
            item.level = (uint)level;
            item.areaId = places[item.spawnPoint!].areaId;
            item.performance = item.technique = item.visual = entry.Between("bonus", level, talks.Length);
            item.description = item.description?.Replace("{0}", item.performance.ToString("0.#", CultureInfo.InvariantCulture));
            item.targetBandIds = entry["bands"] == "all" ? [1, 2, 3, 4, 5] : entry.Numbers("bands");
            item.targetAttributes = entry["attributes"] == "all" ? ["powerful", "cool", "pure", "happy"] : entry.Words("attributes");
            item.characterIds = [.. talks[level - 1].Split(' ').Select(who => entry.Parse<uint>(who, "talks"))];
            yield return (item, new()
            {
                shopListId = item.areaItemId,
                shopId = entry.Number("shop"),
                seq = item.areaItemId,
                areaItemId = item.areaItemId,
                releaseMainStory = entry.Number("chapter"),
                amount = entry.Number("price") * (uint)(level * level),
                costs = level > 1 && entry["material"] != "" ? Costs(entry.Number("material"), (uint)level) : null,
            });
        }
    }
}
