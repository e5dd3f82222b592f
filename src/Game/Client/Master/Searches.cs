using Lanelight.Protocol;

namespace Lanelight.Client;

/// <summary>Rows that aren't found by the key of their table; of several that fit, the first in the table's order.</summary>
partial class MasterDataManager
{
    /// <summary>Finds a chapter whatever band it belongs to, and whether it is published or not.</summary>
    public MasterBandStory? GetMasterBandStory(uint bandStoryId) => LoadMasterData() is { } master
        ? master.masterCorvantaStoryMap?.Get(bandStoryId)
            ?? master.masterEbbenhallStoryMap?.Get(bandStoryId)
            ?? master.masterSolvinetteStoryMap?.Get(bandStoryId)
            ?? master.masterNightvaneStoryMap?.Get(bandStoryId)
            ?? master.masterTamberluxStoryMap?.Get(bandStoryId)
        : null;

    /// <summary>None before the chapter is published.</summary>
    public MasterBandStory? GetMasterBandStory(uint bandId, uint bandStoryId) =>
        GetMasterBandStoryMap(bandId)?.Get(bandStoryId) is { } story && IsPublished(story.publishedAt) ? story : null;

    /// <summary>None before the chapter is published.</summary>
    public MasterMainStory? GetMasterMainStory(uint mainStoryId) =>
        GetMasterMainStoryMap()?.Get(mainStoryId) is { } story && IsPublished(story.publishedAt) ? story : null;

    public MasterMusicAchievement[]? GetMasterMusicAchievements(uint musicId) =>
        Array.Find(LoadMasterData()?.masterMusicList?.entries ?? [], music => music.musicId == musicId)?.achievements;

    public MasterGachaTicket? GetMasterGachaTicket(string gachaTicketType) =>
        GetMasterGachaTicketMap()?.entries?.Values.FirstOrDefault(ticket => ticket.gachaTicketType == gachaTicketType);

    public MasterSituationSkillEffect? GetMasterSituationSkillEffect(uint situationSkillEffectId, uint skillLevel)
    {
        if (LoadMasterData()?.masterSituationSkillEffectList?.entries is { } effects)
            return Array.Find(effects, effect =>
                effect.situationSkillEffectId == situationSkillEffectId && effect.skillLevel == skillLevel);
        Log.Error("[MasterSituationSkillEffectList] GetMasterSituationSkillEffect is empty");
        return null;
    }

    /// <summary>What a card's skill does at a level.</summary>
    public MasterSituationSkillEffect? GetMasterSituationSkillEffectWithSituationIdAndSkillLevel(uint situationId, uint skillLevel) =>
        GetMasterCharacterSituation()?.Get(situationId) is { } card && GetMasterSituationSkill(card.situationSkillId) is { } skill
            ? GetMasterSituationSkillEffect(skill.situationSkillEffectId, skillLevel)
            : null;

    public MasterSituationSkillExpTable? GetMasterSituationSkillExpTable(uint skillLevel, uint rarity) =>
        GetMasterSituationSkillExpTableList(rarity)?.Find(step => step.skillLevel == skillLevel);

    /// <summary>None only where there is no such table at all.</summary>
    public List<MasterSituationSkillExpTable>? GetMasterSituationSkillExpTableList(uint rarity)
    {
        if (LoadMasterData()?.masterSituationSkillExpTableList?.entries is { } steps)
            return [.. steps.Where(step => step.rarity == rarity)];
        Log.Error("[masterSituationSkillExpTableList] GetMasterSituationSkillExpTableList is empty");
        return null;
    }

    public MasterEventItem? GetMasterEventItemByEventId(uint eventId) =>
        LoadMasterData()?.masterEventItemMap?.entries?.Values.FirstOrDefault(item => item.eventId == eventId);

    public MasterEventItem? GetMasterEventItem(uint eventItemId) =>
        LoadMasterData()?.masterEventItemMap?.entries?.Values.FirstOrDefault(item => item.eventItemId == eventItemId);

    public MasterStoryEventStory? GetMasterStoryEventStory(uint eventId, uint seq)
    {
        if (GetMasterStoryEvent(eventId)?.stories is { } stories)
            return Array.Find(stories, story => story.eventId == eventId && story.seq == seq);
        Log.Error($"The event {eventId} has no stories");
        return null;
    }

    public string AreaItemSpawnPointToName(string spawnPoint)
    {
        if (GetrMasterAreaItemSpawn(spawnPoint)?.spawnName is { } name)
            return name;
        Log.Error($"There is no place '{spawnPoint}'");
        return "";
    }

    /// <summary>The type of a reward or a price; none for a text that names no type.</summary>
    public GameDefine.ResourceType ConvertPlayerResourceTypeToEnumType(string? resourceType) =>
        resourceType != null && ResourceTypes.TryGetValue(resourceType, out var type) ? type : GameDefine.ResourceType.none;

    static readonly Dictionary<string, GameDefine.ResourceType> ResourceTypes =
        Enum.GetValues<GameDefine.ResourceType>().ToDictionary(type => type.ToString());

    /// <summary>Chapters open by the device's clock, unlike everything else.</summary>
    static bool IsPublished(ulong publishedAt) => (ulong)DateTimeOffset.UtcNow.ToUnixTimeMilliseconds() >= publishedAt;
}
