using Lanelight.Protocol;

namespace Lanelight.Client;

/// <summary>Single rows by their key; none where there is no such row.</summary>
partial class MasterDataManager
{
    public MasterCharacterInfo? GetMasterCharacterInfo(uint characterId) => LoadMasterData()?.masterCharacterInfoMap?.Get(characterId);
    public MasterGacha? GetMasterGacha(uint gachaId) => LoadMasterData()?.masterGachaMap?.Get(gachaId);
    public MasterSituationSkill? GetMasterSituationSkill(uint skillId) => LoadMasterData()?.masterSituationSkillMap?.Get(skillId);
    public MasterAreaItem? GetMasterAreaItem(uint areaItemId) => LoadMasterData()?.masterAreaItemMap?.Get(areaItemId);
    public MasterBondsEffect? GetMasterBondsEffect(uint bondsEffectId) => LoadMasterData()?.masterBondsEffectMap?.Get(bondsEffectId);
    public MasterBonds? GetMasterBonds(uint bondsId) => LoadMasterData()?.masterBondsMap?.Get(bondsId);
    public MasterShop? GetMasterShop(uint shopId) => LoadMasterData()?.masterShopMap?.Get(shopId);
    public MasterShoplist? GetMasterShoplist(uint shopListId) => LoadMasterData()?.masterShopListMap?.Get(shopListId);
    public MasterShoplist? GetMasterShoplist(uint shopId, uint areaItemId) => LoadMasterData()?.masterShopListMap?.Get(shopId, areaItemId);
    public MasterMusicShop? GetMasterMusicShop(uint musicShopId) => LoadMasterData()?.masterMusicShopMap?.Get(musicShopId);
    public MasterMusicShop? GetMasterMusicShop(uint shopId, uint musicId) => LoadMasterData()?.masterMusicShopMap?.Get(shopId, musicId);
    public MasterActionSet? GetMasterActionSet(uint actionSetId) => LoadMasterData()?.masterActionSetMap?.Get(actionSetId);
    public MasterArea? GetMasterArea(uint areaId) => LoadMasterData()?.masterAreaMap?.Get(areaId);
    public MasterBand? GetMasterBand(uint bandId) => LoadMasterData()?.masterBandMap?.Get(bandId);
    public MasterCostume? GetMasterCostume(uint costumeId) => LoadMasterData()?.masterCostumeMap?.Get(costumeId);
    public MasterCommonsLook? GetMasterCommonsLook(uint lookId) => LoadMasterData()?.masterCommonsLookMap?.Get(lookId);
    public MasterItem? GetMasterItem(uint itemId) => LoadMasterData()?.masterItemMap?.Get(itemId);
    public MasterMultiLiveDifficulty? GetMasterMultiLiveDifficulty(uint id) => LoadMasterData()?.masterMultiLiveDifficultyMap?.Get(id);
    public MasterAfterLiveTalk? GetMasterAfterLiveTalk(uint id) => LoadMasterData()?.masterAfterLiveTalkMap?.Get(id);
    public MasterAreaItemSpawn? GetrMasterAreaItemSpawn(string spawnPoint) => LoadMasterData()?.masterAreaItemSpawnMap?.Get(spawnPoint);
    public MasterGachaTicket? GetMasterGachaTicket(uint gachaTicketId) => LoadMasterData()?.masterGachaTicketMap?.Get(gachaTicketId);
    public MasterLoginBonus? GetMasterLoginBonus(uint loginBonusId) => LoadMasterData()?.masterLoginBonusMap?.Get(loginBonusId);
    public MasterEventConfig? GetMasterEventConfig(string configKeyType) => LoadMasterData()?.masterEventConfigMap?.Get(configKeyType);
    public MasterEvent? GetMasterEvent(uint eventId) => LoadMasterData()?.masterEventMap?.Get(eventId);
    public MasterEvent? GetMasterEventForExchanges(uint eventId) => LoadMasterData()?.masterEventMapForExchanges?.Get(eventId);
    public MasterStoryEvent? GetMasterStoryEvent(uint eventId) => LoadMasterData()?.masterStoryEventMap?.Get(eventId);
    public MasterStamp? GetMasterStampMap(uint id) => LoadMasterData()?.masterStampMap?.Get(id);

    public MasterDegree? GetMasterDegree(uint degreeId)
    {
        if (LoadMasterData()?.masterDegreeMap?.entries is { Count: > 0 } degrees)
            return degrees.GetValueOrDefault(degreeId);
        Log.Error("[GetMasterDegree] masterDegreeMap is empty");
        return null;
    }

    public MasterCharacterProfileLook? GetMasterCharacterProfileLook(uint characterProfileLookId)
    {
        if (LoadMasterData()?.masterCharacterProfileLookMap?.entries is { Count: > 0 } looks)
            return looks.GetValueOrDefault(characterProfileLookId);
        Log.Error("[MasterCharacterProfileLook] GetMasterCharacterProfileLook is empty");
        return null;
    }
}
