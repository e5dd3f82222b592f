namespace Lanelight.Client;

/// <summary>What the player can spend beside coins and stars.</summary>
public static class UserDataMoneyUtility
{
    /// <summary>What the player can spend in the seal exchange.</summary>
    public static int GetMurvetteSeals() => (int)(UserDataManager.Instance.UserInfo?.seal ?? 0);

    /// <summary>Badges of one event.</summary>
    public static int GetEventItemBadges(int eventItemId) =>
        (int)(UserDataManager.Instance.UserEventItemList?.entries?.Find(item => item.eventItemId == eventItemId)?.quantity ?? 0);
}
