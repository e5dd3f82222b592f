/*
 * Gives typed access to single tables of the one bundle that UserDataManager keeps, and lets an
 * answer replace one of them. A getter reads the shared bundle at each call, so it may be null and
 * may return another object after an update. An updater puts its table into a new bundle and hands
 * that to UpdateAll, which walks through the properties and stores those that aren't null. This
 * relies on the other properties of the new bundle being null. The table is stored by reference,
 * so a caller that goes on changing it changes the player's data too.
 */
using Lanelight.Protocol;

namespace Lanelight.Client;

/// <summary>The player's tables one by one, and their replacements from answers that carry a single table.</summary>
partial class UserDataManager
{
    public UserCharacterMap? Character => tables.userCharacterMap;
    /// <summary>
    /// With map A stored, an update with map B makes the getter return B, while an update with null
    /// leaves A in place, because UpdateAll skips null. To empty a table, pass one without entries.
    /// </summary>
    public void UpdateUserCharacterMap(UserCharacterMap? table) => UpdateAll(new() { userCharacterMap = table });

    public UserSituationMap? Situation => tables.userSituationMap;
    /// <summary>
    /// Replaces the whole map, and with it the card objects. UpdateUserSituation instead writes
    /// into the stored card, so a card that was read before this call no longer follows later
    /// changes.
    /// </summary>
    public void UpdateUserSituationMap(UserSituationMap? table) => UpdateAll(new() { userSituationMap = table });

    public UserDeckMap? Deck => tables.userDeckMap;
    /// <summary>
    /// Takes the decks as a whole, new ones included. UpdateUserDeck changes one entry of this same
    /// map, and only if its deck id is already there.
    /// </summary>
    public void UpdateUserDeckMap(UserDeckMap? table) => UpdateAll(new() { userDeckMap = table });

    public UserMainStoryList? UserMainStoryList => tables.userMainStoryList;
    public void UpdateUserMainStoryList(UserMainStoryList? table) => UpdateAll(new() { userMainStoryList = table });

    public UserPracticeTicketList? PracticeTickets => tables.userPracticeTicketList;
    public void UpdatePracticeTicketList(UserPracticeTicketList? table) => UpdateAll(new() { userPracticeTicketList = table });

    public UserBondsList? BondsList => tables.userBondsList;
    public void UpdateUserBondsList(UserBondsList? table) => UpdateAll(new() { userBondsList = table });

    public UserBandRankMap? BandRankMap => tables.userBandRankMap;
    public void UpdateBandRankMap(UserBandRankMap? table) => UpdateAll(new() { userBandRankMap = table });

    public UserItemList? ItemList => tables.userItemList;
    /// <summary>
    /// GetItemQuantity searches this list, so the item prices that HaveEnoughPlayerResouces checks
    /// follow it. An item without an entry counts as 0.
    /// </summary>
    public void UpdateItemList(UserItemList? table) => UpdateAll(new() { userItemList = table });

    public UserCommonsLookMap? CommonsLookMap => tables.userCommonsLookMap;
    public void UpdateCommonsLookMap(UserCommonsLookMap? table) => UpdateAll(new() { userCommonsLookMap = table });

    public UserEpisodeMap? EpisodeMap => tables.userEpisodeMap;
    public void UpdateEpisodeMap(UserEpisodeMap? table) => UpdateAll(new() { userEpisodeMap = table });

    public UserAppendParameterMap? AppendParameterMap => tables.userAppendParameterMap;
    public void UpdateAppendParameterMap(UserAppendParameterMap? table) => UpdateAll(new() { userAppendParameterMap = table });

    public UserMusicInventoryList? MusicInventoryList => tables.userMusicInventoryList;
    public void UpdateMusicInventoryList(UserMusicInventoryList? table) => UpdateAll(new() { userMusicInventoryList = table });

    public UserCostumeMap? CostumeMap => tables.userCostumeMap;
    /// <summary>
    /// Goes through UpdateAll like the rest, which also sets CostumeMapBefore. The first map
    /// becomes its own predecessor, as nothing was stored; after a second one, CostumeMapBefore
    /// holds the first.
    /// </summary>
    public void UpdateCostumeMap(UserCostumeMap? table) => UpdateAll(new() { userCostumeMap = table });

    public UserMusicScoreList? MusicScoreList => tables.userMusicScoreList;
    public void UpdateMusicScoreList(UserMusicScoreList? table) => UpdateAll(new() { userMusicScoreList = table });

    public UserAfterLiveTalkListMap? AfterLiveTalkListMap => tables.userAfterLiveTalkListMap;
    public void UpdateAfterLiveTalkListMap(UserAfterLiveTalkListMap? table) => UpdateAll(new() { userAfterLiveTalkListMap = table });

    public UserAreaItemMap? AreaItemMap => tables.userAreaItemMap;
    public void UpdateUserAreaItemMap(UserAreaItemMap? table) => UpdateAll(new() { userAreaItemMap = table });

    public UserResourceCount? ResourceCount => tables.userResourceCount;
    public void UpdateUserResourceCount(UserResourceCount? table) => UpdateAll(new() { userResourceCount = table });

    public UserLiveBoost? LiveBoost => tables.userLiveBoost;
    public void UpdateUserLiveBoost(UserLiveBoost? table) => UpdateAll(new() { userLiveBoost = table });

    public UserExchangesList? ExchangesList => tables.userExchangesList;
    public void UpdateUserExchangesList(UserExchangesList? table) => UpdateAll(new() { userExchangesList = table });

    public UserGachaTicketList? GachaTicketList => tables.userGachaTicketList;
    /// <summary>
    /// The quantities by ticket id and by ticket type are both looked up in this list, so they
    /// change together with it.
    /// </summary>
    public void UpdateUserGachaTicketList(UserGachaTicketList? table) => UpdateAll(new() { userGachaTicketList = table });

    /// <summary>
    /// The stored map has no getter here: GetGachaPaymentMethodStatus reads single entries of it by
    /// the id of the payment method.
    /// </summary>
    public void UpdateUesrGachaStatus(UserGachaStatusMap? table) => UpdateAll(new() { userGachaStatusMap = table });

    /// <summary>
    /// Read back through GetUserMusicAchievementList, which returns null both for a missing list
    /// and for one whose entries are null.
    /// </summary>
    public void UpdateUserMusicAchievementList(UserMusicAchievementList? table) => UpdateAll(new() { userMusicAchievementList = table });

    public UserAreaStatusMap? AreaStatusMap => tables.userAreaStatusMap;
    /// <summary>
    /// IsUnlockArea only asks whether an area's id is in this map. A map that leaves out an area
    /// therefore locks it again.
    /// </summary>
    public void UpdateUserAreaStatus(UserAreaStatusMap? table) => UpdateAll(new() { userAreaStatusMap = table });

    public UserLoginBonusMap? LoginBonusMap => tables.userLoginBonusMap;
    public void UpdateUserLoginBonus(UserLoginBonusMap? table) => UpdateAll(new() { userLoginBonusMap = table });

    public UserHomeBannerList? UserHomeBannerList => tables.userHomeBannerList;
    public void UpdateUserHomeBannerList(UserHomeBannerList? table) => UpdateAll(new() { userHomeBannerList = table });

    public UserStampMap? UserStampMap => tables.userStampMap;
    public void UpdateUserStampMap(UserStampMap? table) => UpdateAll(new() { userStampMap = table });

    public UserDegreeMap? DegreeMap => tables.userDegreeMap;
    public void UpdateUserDegreeMap(UserDegreeMap? table) => UpdateAll(new() { userDegreeMap = table });

    public UserBadPenalty? UserBadPenalty => tables.userBadPenalty;
    public void UpdateUserBadPenalty(UserBadPenalty? table) => UpdateAll(new() { userBadPenalty = table });

    public UserCharacterProfileLookMap? CharacterProfileLookMap => tables.userCharacterProfileLookMap;
    public void UpdateUserCharacterProfileLook(UserCharacterProfileLookMap? table) =>
        UpdateAll(new() { userCharacterProfileLookMap = table });

    public UserEventExchangesList? EventExchangesList => tables.userEventExchangesList;
    public void UpdateUserEventExchangesList(UserEventExchangesList? table) => UpdateAll(new() { userEventExchangesList = table });

    public UserEventItemList? UserEventItemList => tables.userEventItemList;
    /// <summary>
    /// GetEventItemBadges takes its count from this list, and gives 0 for an item that isn't in it.
    /// </summary>
    public void UpdateUserEventItemList(UserEventItemList? table) => UpdateAll(new() { userEventItemList = table });
}
