using System.Reflection;
using Lanelight.Protocol;

namespace Lanelight.Client;

/// <summary>
/// The player's own data, as the server last sent it. An answer that carries a table replaces it whole; what was read
/// before stays as it was, so that screens can compare. Nothing of it is kept on the device.
/// </summary>
public sealed partial class UserDataManager : SingletonComponent<UserDataManager>
{
    /// <summary>What one screen leaves for a later one.</summary>
    public enum TemporaryCacheType
    {
        /// <summary>The results of the last draw.</summary>
        GachaResponseData,

        /// <summary>The gacha that was chosen for it.</summary>
        GachaSpinData,

        /// <summary>The player's event stories by event.</summary>
        UserEventStory,

        /// <summary>Sound bundles that the menus let go of when they end.</summary>
        UnloadSoundBundleCheckMap,
    }

    static readonly PropertyInfo[] Tables = typeof(SuiteUserGetResponse).GetProperties();

    readonly SuiteUserGetResponse tables = new();
    readonly Dictionary<TemporaryCacheType, object?> tempCache = [];

    public UserGamedata? UserInfo => tables.user?.userGamedata;

    public UserRegistration? RegistrationInfo => tables.user?.userRegistration;

    /// <summary>The costumes before the last answer that brought any.</summary>
    public UserCostumeMap? CostumeMapBefore { get; private set; }

    /// <summary>Takes over the tables that a bundle carries; an empty one empties what was there.</summary>
    public void UpdateAll(SuiteUserGetResponse? bundle)
    {
        if (bundle?.userCostumeMap is { } costumes)
            CostumeMapBefore = tables.userCostumeMap ?? costumes;
        foreach (var table in Tables)
            if (bundle != null && table.GetValue(bundle) is { } sent)
                table.SetValue(tables, sent);
    }

    public void UpdateUserInfoData(UserGetResponse? user) => UpdateAll(new() { user = user });

    public void UpdateGamedata(UserGamedata gamedata) =>
        UpdateUserInfoData(new() { userRegistration = RegistrationInfo, userGamedata = gamedata });

    /// <summary>Changes the stored card itself, so that whoever holds it sees the new values.</summary>
    public void UpdateUserSituation(UserSituation card)
    {
        if (Situation?.Get(card.situationId) is not { } stored)
            return;
        foreach (var member in typeof(UserSituation).GetProperties())
            member.SetValue(stored, member.GetValue(card));
    }

    /// <summary>Replaces a deck that the player has.</summary>
    public void UpdateUserDeck(UserDeck? deck)
    {
        if (deck != null && Deck is { } decks && decks.IsExist(deck.deckId))
            decks.entries![deck.deckId] = deck;
    }

    public UserBandStoryList? GetUserBandStoryList(uint bandId) => (GameDefine.BandIdName)bandId switch
    {
        GameDefine.BandIdName.Corvanta => tables.userCorvantaStoryList,
        GameDefine.BandIdName.Ebbenhall => tables.userEbbenhallStoryList,
        GameDefine.BandIdName.Tamberlux => tables.userTamberluxStoryList,
        GameDefine.BandIdName.Solvinette => tables.userSolvinetteStoryList,
        GameDefine.BandIdName.Nightvane => tables.userNightvaneStoryList,
        _ => null,
    };

    public void UpdateBandStory(uint bandId, UserBandStoryList? list) => UpdateAll((GameDefine.BandIdName)bandId switch
    {
        GameDefine.BandIdName.Corvanta => new() { userCorvantaStoryList = list },
        GameDefine.BandIdName.Ebbenhall => new() { userEbbenhallStoryList = list },
        GameDefine.BandIdName.Tamberlux => new() { userTamberluxStoryList = list },
        GameDefine.BandIdName.Solvinette => new() { userSolvinetteStoryList = list },
        GameDefine.BandIdName.Nightvane => new() { userNightvaneStoryList = list },
        _ => null,
    });

    public uint GetItemQuantity(uint itemId) =>
        Array.Find(ItemList?.entries ?? [], item => item.itemId == itemId)?.quantity ?? 0;

    public uint GetGachaTicketQuantity(uint gachaTicketId) =>
        Array.Find(GachaTicketList?.entries ?? [], ticket => ticket.gachaTicketId == gachaTicketId)?.quantity ?? 0;

    /// <summary>The player's tickets of a type, as the master data calls it.</summary>
    public UserGachaTicket? GetUserGachaTicket(string gachaTicketType)
    {
        if (MasterDataManager.Instance.GetMasterGachaTicket(gachaTicketType) is { } type)
            return Array.Find(GachaTicketList?.entries ?? [], ticket => ticket.gachaTicketId == type.gachaTicketId);
        Log.Error($"gachaTicketType is not found.{gachaTicketType}");
        return null;
    }

    public uint GetGachaTicketQuantity(string gachaTicketType) => GetUserGachaTicket(gachaTicketType)?.quantity ?? 0;

    public UserGachaStatus? GetGachaPaymentMethodStatus(uint paymentMethodId) => tables.userGachaStatusMap?.Get(paymentMethodId);

    public UserMusicAchievementList? GetUserMusicAchievementList() =>
        tables.userMusicAchievementList is { entries: not null } achievements ? achievements : null;

    public bool IsUnlockArea(uint areaId) => AreaStatusMap?.IsExist(areaId) ?? false;

    public void SetTemporaryCache(TemporaryCacheType type, object? cached) => tempCache[type] = cached;

    public object? GetTemporaryCache(TemporaryCacheType type) => tempCache.GetValueOrDefault(type);

    public void DeleteTemporaryCache(TemporaryCacheType type) => tempCache.Remove(type);

    public void ClearTemporaryCache() => tempCache.Clear();
}
