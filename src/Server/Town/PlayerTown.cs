using Lanelight.Protocol;
using Lanelight.Server.Calls;
using Lanelight.Server.Players;

namespace Lanelight.Server.Town;

/// <summary>One player's town: which areas are open, what stands in them, and who is there.</summary>
sealed class PlayerTown(Call call, Player player)
{
    /// <summary>The talk that the tutorial points at.</summary>
    public const uint TutorialTalk = 99901;

    /// <summary>Milliseconds after which other read talks and other members who are alone take their turn.</summary>
    const ulong Turn = 20 * 60 * 1000;

    IEnumerable<UserAreaItem> Owned => player.Tables.userAreaItemMap!.entries?.Values.AsEnumerable() ?? [];

    /// <summary>All areas as the map shows them. Nobody waits where the player can't go yet.</summary>
    public UserAreaMap Areas()
    {
        var (placed, read, areas) = (Placed(), ReadTalks(), call.Master.masterAreaMap!.entries!.Keys);
        bool IsUnread(MasterActionSet set) => IsTalk(set) && !read.Contains(set.actionSetId);

        var open = InTurn(areas.Where(player.Tables.userAreaStatusMap!.IsExist)).ConvertAll(id => ChoicesOf(id, placed, IsUnread));
        var present = Gathering.Share(open).ToDictionary(area => area.AreaId, area => area.Present);
        return new()
        {
            entries = new(areas.Select(id => KeyValuePair.Create(id, new UserAreaResponse
            {
                areaId = id,
                areaItemIds = [.. placed.Where(thing => thing.areaId == id).Select(thing => thing.areaItemId).Order()],
                actionSets = [.. (present.GetValueOrDefault(id) ?? []).Select(set => new UserActionSet
                {
                    actionSetId = set.actionSetId,
                    status = IsUnread(set) ? UserActionSet.ACTION_SET_STATUS_UNREAD : UserActionSet.ACTION_SET_STATUS_ALREADY_READ,
                })],
            }))),
        };
    }

    /// <summary>The things that stand in the town, each at the highest level that the player owns; the last placed first.</summary>
    public List<MasterAreaItem> Placed() =>
    [
        .. call.Database.List(row => (uint)row.GetInt64(0),
                "SELECT category FROM placed_things WHERE player = ?1 ORDER BY id DESC", player.Id)
            .Select(BestOwned).OfType<MasterAreaItem>(),
    ];

    /// <summary>Puts a thing on its spawn point. What stood there is in the warehouse from now on.</summary>
    public void Place(MasterAreaItem thing) => call.Database.Do(
        "REPLACE INTO placed_things (player, spawn_point, category) VALUES (?1, ?2, ?3)", player.Id, thing.spawnPoint, thing.categoryId);

    /// <summary>The town of a prepared player, whose things stand in it already.</summary>
    public void PlaceAll()
    {
        foreach (var thing in Owned.Select(own => BestOwned(own.areaItemCategory)).OfType<MasterAreaItem>())
            Place(thing);
    }

    /// <summary>Opens the areas whose chapters of the main story have been read, and returns them for the answer.</summary>
    public IEnumerable<NewlyOpenedContent> OpenAreas()
    {
        var open = player.Tables.userAreaStatusMap!.entries ??= [];
        var read = (player.Tables.userMainStoryList!.entries ?? []).Where(own => own.status == UserStory.STATUS_ALREADY_READ)
            .Select(own => call.Master.masterMainStoryMap!.Get(own.storyId)?.seq).Append(0u).ToHashSet();
        foreach (var area in call.Master.masterAreaMap!.entries!.Values)
            if (read.Contains(area.OpeningChapter()) && open.TryAdd(area.areaId, new() { userId = player.Id, areaId = area.areaId }))
                yield return new() { contentType = NewlyOpenedContent.AREA, contentId = area.areaId };
    }

    /// <summary>Whether the chapter of the main story that brings an offer into its shop has been read.</summary>
    public bool IsReleased(MasterShoplist offer) => offer.releaseMainStory == 0 || (player.Tables.userMainStoryList!.entries ?? [])
        .Any(own => own.storyId == offer.releaseMainStory && own.status == UserStory.STATUS_ALREADY_READ);

    /// <summary>The things that a chapter's first reading brings into the shops, for the answer.</summary>
    public IEnumerable<NewlyOpenedContent> ReleasedBy(uint mainStoryId) => call.Master.masterShopListMap!.entries!.Values
        .Where(offer => offer.releaseMainStory == mainStoryId).Select(offer => call.Master.masterAreaItemMap!.Get(offer.areaItemId)!)
        .Where(thing => thing.level == 1 && BestOwned(thing.categoryId) == null)
        .Select(thing => new NewlyOpenedContent { contentType = NewlyOpenedContent.SHOP_LIST, contentId = thing.areaItemId });

    /// <summary>Whether the player could have met this talk: its area is open, and its thing is theirs at its level or above.</summary>
    public bool CanMeet(MasterActionSet talk) => player.Tables.userAreaStatusMap!.IsExist(talk.areaId)
        && (ThingOf(talk) is not { } thing || BestOwned(thing.categoryId)?.level >= thing.level);

    /// <returns>Whether it was unread until now.</returns>
    public bool MarkRead(MasterActionSet talk)
    {
        var isFirst = !ReadTalks().Contains(talk.actionSetId);
        call.Database.Do("REPLACE INTO read_talks VALUES (?1, ?2)", player.Id, talk.actionSetId);
        return isFirst;
    }

    /// <summary>One member alone has no scene to read.</summary>
    public static bool IsTalk(MasterActionSet set) => set.characterIds!.Length > 1;

    /// <summary>What could happen in an area now.</summary>
    Gathering ChoicesOf(uint areaId, List<MasterAreaItem> placed, Predicate<MasterActionSet> isUnread)
    {
        var sets = call.Master.masterActionSetMap!.entries!.Values.Where(set => set.areaId == areaId).ToList();
        var normal = sets.FindAll(set => ThingOf(set) == null);
        var talks = player.Registration.tutorialStatus == nameof(TutorialState.area_talk)
            ? normal.FindAll(set => set.actionSetId == TutorialTalk)
            : [.. placed.Where(thing => thing.areaId == areaId).Select(thing => TalkAbout(thing, sets, isUnread)).OfType<MasterActionSet>(),
                .. normal.Where(IsTalk)];
        var inOrder = talks.FindAll(isUnread).Concat(InTurn(talks.Where(talk => !isUnread(talk))));
        return new(areaId, [.. inOrder], InTurn(normal.Where(set => !IsTalk(set))));
    }

    /// <summary>One talk for a thing at a time: the first unread one up to its level, or else that of its level.</summary>
    MasterActionSet? TalkAbout(MasterAreaItem thing, List<MasterActionSet> sets, Predicate<MasterActionSet> isUnread)
    {
        var talks = sets.FindAll(set => ThingOf(set) is { } about && about.categoryId == thing.categoryId && about.level <= thing.level);
        return talks.Find(isUnread) ?? talks.LastOrDefault();
    }

    List<T> InTurn<T>(IEnumerable<T> waiting)
    {
        var all = waiting.ToList();
        var first = (int)(call.Now / Turn % (ulong)Math.Max(1, all.Count));
        return [.. all[first..], .. all[..first]];
    }

    HashSet<uint> ReadTalks() =>
        [.. call.Database.List(row => (uint)row.GetInt64(0), "SELECT action_set FROM read_talks WHERE player = ?1", player.Id)];

    MasterAreaItem? ThingOf(MasterActionSet set) => call.Master.masterAreaItemMap!.Get(set.areaItemId);

    /// <summary>The highest level that the player owns of a thing, of those that the world has.</summary>
    public MasterAreaItem? BestOwned(uint category) => Owned.Where(own => own.areaItemCategory == category)
        .Select(own => call.Master.masterAreaItemMap!.Get(own.areaItemId)).OfType<MasterAreaItem>().MaxBy(thing => thing.level);
}
