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
    /// <summary>Tells about a higher rank, and what it changes. The end is reported once, however it goes; without a rise it isn't.</summary>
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
            var layer = ScreenManager.Instance.GetLayerObject(DisplayLayerType.Layer_DialogTop);
            var rankUp = Make<IRankNotice>(layer, eDialogType.PlayerRankUpDialog, "", changed ? null : onFinished, notice => notice.Init(before, after));
            var recovery = changed ? RecoveryNotice(layer, reached, onFinished) : null;
            DialogQueueManager.Instance.Enqueue(rankUp);
            if (recovery != null)
                DialogQueueManager.Instance.Enqueue(recovery);
            DialogQueueManager.Instance.Play();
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
                    Queue<IUnlockNotice>(eDialogType.AreaUnlockDialog, "dialog_unlockArea_title", notice => notice.Init(content.contentId));
                    break;
                case NewlyOpenedContent.SHOP_LIST:
                    if (MasterDataManager.Instance.GetMasterAreaItem(content.contentId) is { } item && toldCategories.Add(item.categoryId))
                        Queue<IUnlockNotice>(eDialogType.AreaItemUnlockDialog, "dialog_unlockAreaItem_title", notice => notice.Init(content.contentId));
                    break;
                case NewlyOpenedContent.BAND_STORY:
                    if (MasterDataManager.Instance.GetMasterBandStory(content.contentId) is { } story)
                        Queue<IBandStoryNotice>(eDialogType.StoryUnlockDialog, "dialog_unlockBandStory_title", notice => notice.Init(story.bandId, story.bandStoryId));
                    else
                        Log.Error($"[UserGameDataUtility.NotifyUnlockNewlyContents] band story is null > band story id : {content.contentId}");
                    break;
                case NewlyOpenedContent.MAIN_STORY:
                    Queue<IUnlockNotice>(eDialogType.StoryUnlockDialog, "dialog_unlockMainStory_title", notice => notice.Init(content.contentId));
                    break;
            }
        }
        PlayQueue();
    }

    /// <summary>Tells about the rewards of a story: first all that fits in one dialog, then each area item and each song.</summary>
    public static void NotifyCompleteRewards(PlayerResourceList? resourceList)
    {
        const string Title = "dialog_storyReward_title";
        var rewards = resourceList?.entries ?? [];
        if (rewards.Any(IsShownWithOthers))
            Queue<IRewardNotice<PlayerResourceList>>(eDialogType.GetRewardItemDialog, Title, notice => notice.SetupRewards(resourceList!));
        foreach (var item in rewards.Where(reward => reward.resourceType == nameof(ResourceType.area_item)))
            Queue<IRewardNotice<uint>>(eDialogType.GetRewardAreaItemDialog, Title, notice => notice.SetupRewards(item.resourceId));
        foreach (var song in rewards.Where(reward => reward.resourceType == nameof(ResourceType.music)))
            Queue<IRewardNotice<uint>>(eDialogType.GetRewardMusicDialog, Title, notice => notice.SetupRewards(song.resourceId));
        PlayQueue();
    }

    /// <summary>Whether a reward has its place in the dialog that lists several.</summary>
    public static bool IsShownWithOthers(PlayerResource reward) =>
        MasterDataManager.Instance.ConvertPlayerResourceTypeToEnumType(reward.resourceType) is ResourceType.coin or ResourceType.star
            or ResourceType.paid_star or ResourceType.item or ResourceType.situation or ResourceType.practice_ticket;

    static AbstractDialog RecoveryNotice(SceneObject? layer, MasterPlayerExpTable reached, Action? onFinished)
    {
        var text = string.Format(Word("dialog_rankUp_recoveryLiveBoostChange"), reached.rank, reached.recoverValue);
        return DialogManager.Instance.InstantiateConfirmCommonDialog(layer, Word("menuList_notice_button"), text, onFinished,
            Word("dialog_button_ok"), dialogSize: eDialogSize.Small) ?? throw new InvalidOperationException("The scene has no dialogs");
    }

    static void Queue<T>(eDialogType type, string title, Action<T> setUp) where T : class
    {
        try
        {
            DialogQueueManager.Instance.Enqueue(Make(ScreenManager.Instance.GetLayerObject(DisplayLayerType.Layer_Dialog), type, Word(title), null, setUp));
        }
        catch (Exception e)
        {
            Log.Error($"{type} can't be shown", e);
        }
    }

    static AbstractDialog Make<T>(SceneObject? layer, eDialogType type, string title, Action? onConfirm, Action<T> setUp) where T : class
    {
        if (DialogManager.Instance.InstantiateConfirmCommonDialog(layer, title, "", onConfirm, dialogType: type) is not { } dialog)
            throw new InvalidOperationException($"{type} can't be made");
        setUp(dialog as T ?? throw new InvalidOperationException($"{type} is no {typeof(T).Name}"));
        return dialog;
    }

    static void PlayQueue()
    {
        if (DialogQueueManager.Instance.QueueCount > 0)
            DialogQueueManager.Instance.Play();
    }
}
