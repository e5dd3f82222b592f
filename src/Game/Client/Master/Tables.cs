/*
 * Gives the rest of the client its way to single tables of the master data. Each getter asks
 * LoadMasterData and reads one field, keeping no table of its own, so what it returns depends on
 * what LoadMasterData gives at that moment. A null can mean that there is no master data or that
 * this table is absent, and callers have to cope with both. Two members do more: one replaces the
 * exchanges in the loaded data, the other picks a story table by band.
 */
using Lanelight.Protocol;

namespace Lanelight.Client;

/// <summary>Whole tables; none where the master data lacks one.</summary>
partial class MasterDataManager
{
    public MasterCharacterInfoMap? GetMasterCharacterInfo() => LoadMasterData()?.masterCharacterInfoMap;
    public MasterCharacterSituationMap? GetMasterCharacterSituation() => LoadMasterData()?.masterCharacterSituationMap;
    public MasterGachaMap? GetMasterGacha() => LoadMasterData()?.masterGachaMap;
    public MasterAreaItemMap? GetMasterAreaItemMap() => LoadMasterData()?.masterAreaItemMap;
    public MasterShoplistMap? GetMasterShoplistMap() => LoadMasterData()?.masterShopListMap;
    public MasterActionSetMap? GetMasterActionSetMap() => LoadMasterData()?.masterActionSetMap;
    public MasterAreaMap? GetMasterAreaMap() => LoadMasterData()?.masterAreaMap;
    public MasterBandMap? GetMasterBandMap() => LoadMasterData()?.masterBandMap;
    public MasterPracticeTicketMap? GetMasterPracticeTicketMap() => LoadMasterData()?.masterPracticeTicketMap;
    public MasterSituationExpTableMap? GetMasterSituationExpTableMap() => LoadMasterData()?.masterSituationExpTableMap;
    public MasterMainStoryMap? GetMasterMainStoryMap() => LoadMasterData()?.masterMainStoryMap;
    public MasterPlayerExpTableMap? GetMasterPlayerExpTableMap() => LoadMasterData()?.masterPlayerExpTableMap;
    public MasterBandExpTableMap? GetMasterBandExpTableMap() => LoadMasterData()?.masterBandExpTableMap;
    public MasterItemMap? GetMasterItemMap() => LoadMasterData()?.masterItemMap;
    public MasterCostumeMap? GetMasterCostumeMap() => LoadMasterData()?.masterCostumeMap;
    public MasterCommonsLookMap? GetMasterCommonsLookMap() => LoadMasterData()?.masterCommonsLookMap;
    public MasterMultiLiveDifficultyMap? GetMasterMultiLiveDifficultyMap() => LoadMasterData()?.masterMultiLiveDifficultyMap;
    public MasterWeeklyMultiLiveDifficultyMap? GetMasterWeeklyMultiLiveDifficultyMap() =>
        LoadMasterData()?.masterWeeklyMultiLiveDifficultyMap;
    /// <summary>
    /// One flat list with the charts of all songs; MasterMusicUtil sorts them to their songs by
    /// musicId.
    /// </summary>
    public MasterMusicDifficultyListGetResponse? GetMasterMusicDifficultyList() => LoadMasterData()?.masterMusicDifficultyList;
    public MasterAreaItemSpawnMap? GetMasterAreaItemSpawnMap() => LoadMasterData()?.masterAreaItemSpawnMap;
    /// <summary>
    /// UpdateServerDate writes into the system record of the cached master data, so serverDate can
    /// be newer than the rest of the record.
    /// </summary>
    public ServerSystem? GetServerSystem() => LoadMasterData()?.system;
    public MasterCharacterRarityMap? GetMasterCharacterRarityMap() => LoadMasterData()?.masterCharacterRarityMap;
    public MasterExchangesMap? GetMasterExchangesMap() => LoadMasterData()?.masterExchangesMap;
    public MasterGachaTicketMap? GetMasterGachaTicketMap() => LoadMasterData()?.masterGachaTicketMap;
    public MasterSingleFrameCartoonList? GetMasterSingleFrameCartoonList() => LoadMasterData()?.masterSingleFrameCartoonList;
    public MasterHomeBannerList? GetMasterHomeBannerList() => LoadMasterData()?.masterHomeBannerList;
    /// <summary>
    /// The manager's own Constants property puts a new Constants in place of null, so its day
    /// reckoning goes on without master data. Other callers get the null and need their own
    /// fallback.
    /// </summary>
    public Constants? GetConstants() => LoadMasterData()?.constants;
    public MasterDegreeMap? GetMasterDegreeMap() => LoadMasterData()?.masterDegreeMap;
    public MasterStampMap? GetMasterStampMap() => LoadMasterData()?.masterStampMap;
    public MasterEventExchangesList? GetMasterEventExchangesList() => LoadMasterData()?.masterEventExchangesList;
    public MasterStoryEventLiveBoostMap? GetMasterStoryEventLiveBoostMap() => LoadMasterData()?.masterStoryEventLiveBoostMap;
    public MasterCommonConfigMap? GetMasterCommonConfigMap() => LoadMasterData()?.masterCommonConfigMap;
    public MasterEventMap? GetMasterEventMap() => LoadMasterData()?.masterEventMap;
    /// <summary>
    /// Has the same type as the table of GetMasterEventMap but comes from another field, so the
    /// compiler won't notice when the two are mixed up.
    /// </summary>
    public MasterEventMap? GetMasterEventForExchangesMap() => LoadMasterData()?.masterEventMapForExchanges;

    /// <summary>Changes the table in memory alone; the stored one stays as it is.</summary>
    public void UpdateMasterExchangesMap(MasterExchangesMap map)
    {
        // Without master data the given map is dropped silently, and a later load doesn't bring it
        // back. Otherwise the loaded object itself is changed, so whoever reads the exchanges from
        // that object afterwards gets the new map.
        if (LoadMasterData() is { } master)
            master.masterExchangesMap = map;
    }

    /// <summary>
    /// The cast accepts any number, even one that BandIdName doesn't define; such an id ends in the
    /// last arm and gives null without asking for the master data. A known band gives null too when
    /// its table is absent. Each band has a field of its own, so another band with a story needs
    /// another arm here.
    /// </summary>
    public MasterBandStoryMap? GetMasterBandStoryMap(uint bandId) => (GameDefine.BandIdName)bandId switch
    {
        GameDefine.BandIdName.Corvanta => LoadMasterData()?.masterCorvantaStoryMap,
        GameDefine.BandIdName.Ebbenhall => LoadMasterData()?.masterEbbenhallStoryMap,
        GameDefine.BandIdName.Tamberlux => LoadMasterData()?.masterTamberluxStoryMap,
        GameDefine.BandIdName.Solvinette => LoadMasterData()?.masterSolvinetteStoryMap,
        GameDefine.BandIdName.Nightvane => LoadMasterData()?.masterNightvaneStoryMap,
        _ => null,
    };
}
