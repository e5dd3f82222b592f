using Lanelight.Protocol;
using static Lanelight.Frame.DialogManager;
using static Lanelight.Protocol.GameDefine;

namespace Lanelight.Client;

/// <summary>The dialog of a new rank, of the player or of one that is counted likewise.</summary>
public interface IRankNotice
{
    void Init(uint beforeRank, uint afterRank);
}

/// <summary>A dialog about one thing that is open from now on, by its id.</summary>
public interface IUnlockNotice
{
    void Init(uint contentId);
}

/// <summary>A dialog about a chapter of a band's story.</summary>
public interface IBandStoryNotice
{
    void Init(uint bandId, uint bandStoryId);
}

/// <summary>A dialog about a reward: the id of a song or an area item, or a list of other things.</summary>
public interface IRewardNotice<in T>
{
    void SetupRewards(T reward);
}

/// <summary>
/// What an action brought beyond its purpose, told in dialogs one after the other. The dialogs belong to the subsystems
/// of what they tell about and take it through the interfaces above.
/// </summary>
partial class UserGameDataUtility
{
    /// <summary>
    /// Tells about a higher rank, and what it changes. The end is reported once, however it goes; without a rise it isn't.
    /// </summary>
    public static void NotifyRankup(uint before, uint after, Action? onFinished)
    {
        if (before >= after)
            return;
        try
        {
            var ranks = MasterDataManager.Instance.GetMasterPlayerExpTableMap();
            var (old, reached) = (ranks?.Get(before), ranks?.Get(after));
            if (old == null || reached == null)
                throw new InvalidOperationException($"There is no rank {before} or {after}");

            var changed = old.recoverValue != reached.recoverValue;
            Dialogs.Queue<IRankNotice>(eDialogType.PlayerRankUpDialog, changed ? null : onFinished, layer: DisplayLayerType.Layer_DialogTop)
                .Init(before, after);
            if (changed)
                Dialogs.QueueTell("menuList_notice_button",
                    Phrase.Of("dialog_rankUp_recoveryLiveBoostChange", reached.rank, reached.recoverValue),
                    onFinished, layer: DisplayLayerType.Layer_DialogTop);
        }
        catch (Exception e)
        {
            Log.Error("The new rank can't be told", e);
            onFinished?.Invoke();
        }
    }

    /// <summary>Tells about what an action opened; of several area items of one kind only about the first.</summary>
    public static void NotifyUnlockNewlyContents(NewlyOpenedContentList? newlyOpenedContents)
    {
        HashSet<uint> toldCategories = [];
        foreach (var content in newlyOpenedContents?.entries ?? [])
        {
            switch (content.contentType)
            {
                case NewlyOpenedContent.AREA:
                    Dialogs.Queue<IUnlockNotice>(eDialogType.AreaUnlockDialog, title: "dialog_unlockArea_title").Init(content.contentId);
                    break;
                case NewlyOpenedContent.SHOP_LIST:
                    if (MasterDataManager.Instance.GetMasterAreaItem(content.contentId) is { } item && toldCategories.Add(item.categoryId))
                        Dialogs.Queue<IUnlockNotice>(eDialogType.AreaItemUnlockDialog, title: "dialog_unlockAreaItem_title")
                            .Init(content.contentId);
                    break;
                case NewlyOpenedContent.BAND_STORY:
                    if (MasterDataManager.Instance.GetMasterBandStory(content.contentId) is { } story)
                        Dialogs.Queue<IBandStoryNotice>(eDialogType.StoryUnlockDialog, title: "dialog_unlockBandStory_title")
                            .Init(story.bandId, story.bandStoryId);
                    else
                        Log.Error(
                            $"[UserGameDataUtility.NotifyUnlockNewlyContents] band story is null > band story id : {content.contentId}");
                    break;
                case NewlyOpenedContent.MAIN_STORY:
                    Dialogs.Queue<IUnlockNotice>(eDialogType.StoryUnlockDialog, title: "dialog_unlockMainStory_title")
                        .Init(content.contentId);
                    break;
            }
        }
    }

    /// <summary>Tells about the rewards of a story: first all that fits in one dialog, then each area item and each song.</summary>
    public static void NotifyCompleteRewards(PlayerResourceList? resourceList, string titleKey = "dialog_storyReward_title")
    {
        var rewards = resourceList?.entries ?? [];
        if (rewards.Any(IsShownWithOthers))
            Dialogs.Queue<IRewardNotice<PlayerResourceList>>(eDialogType.GetRewardItemDialog, title: titleKey).SetupRewards(resourceList!);
        foreach (var item in rewards.Where(reward => reward.resourceType == nameof(ResourceType.area_item)))
            Dialogs.Queue<IRewardNotice<uint>>(eDialogType.GetRewardAreaItemDialog, title: titleKey).SetupRewards(item.resourceId);
        foreach (var song in rewards.Where(reward => reward.resourceType == nameof(ResourceType.music)))
            Dialogs.Queue<IRewardNotice<uint>>(eDialogType.GetRewardMusicDialog, title: titleKey).SetupRewards(song.resourceId);
    }

    /// <summary>Whether a reward has its place in the dialog that lists several.</summary>
    public static bool IsShownWithOthers(PlayerResource reward) =>
        MasterDataManager.Instance.ConvertPlayerResourceTypeToEnumType(reward.resourceType) is ResourceType.coin or ResourceType.star
            or ResourceType.paid_star or ResourceType.item or ResourceType.situation or ResourceType.practice_ticket;
}
