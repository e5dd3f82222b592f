using Lanelight.Cards;
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Protocol;
using Lanelight.Story;
using static Lanelight.Client.UserDataManager;

namespace Lanelight.Events;

/// <summary>The events' calendar by the server's clock, and what the screens that show an event have in common.</summary>
public static class EventUtility
{
    public enum EventState { None, BeforePreOpen, PreOpen, Open, Aggregate, Result, AfterResult }

    static MasterDataManager Master => MasterDataManager.Instance;

    /// <summary>The music of events that has played in these menus, by cue. Stories leave its bundles loaded.</summary>
    static Dictionary<string, SoundAssetBundleFileElement>? PlayedMusic
    {
        get => UserDataManager.Instance.GetTemporaryCache(TemporaryCacheType.UnloadSoundBundleCheckMap)
            as Dictionary<string, SoundAssetBundleFileElement>;
        set => UserDataManager.Instance.SetTemporaryCache(TemporaryCacheType.UnloadSoundBundleCheckMap, value);
    }

    /// <summary>The events that players can see now, in the order of their table.</summary>
    public static MasterEventList GetPublishingEventList() => new() { entries = [.. PublishedAt(TimeUtility.GetNowTime())] };

    /// <summary>The moment at which a phase begins belongs to it. An event that doesn't exist has none.</summary>
    public static EventState GetEventState(uint eventId) =>
        Master.GetMasterEvent(eventId) is { } found ? StateAt(found, TimeUtility.GetNowTime()) : EventState.None;

    /// <summary>The first published event of this type that is in this phase.</summary>
    public static MasterEvent? GetEvent(MasterEvent.EventType type, EventState state)
    {
        var now = TimeUtility.GetNowTime();
        return PublishedAt(now).FirstOrDefault(published =>
            type.ToString().Equals(published.eventType, StringComparison.OrdinalIgnoreCase) && StateAt(published, now) == state);
    }

    /// <summary>Whether this member's cards earn more points.</summary>
    public static bool IsEventEffectCharacter(uint eventId, uint characterId) =>
        Master.GetMasterStoryEvent(eventId)?.characters?.Any(bonus => bonus.characterId == characterId) == true;

    /// <summary>Whether this card's attribute earns more points.</summary>
    public static bool IsEventEffectAttribute(uint eventId, uint situationId)
    {
        if (DeckUtility.GetMasterSituationData(situationId) is { } card)
            return Master.GetMasterStoryEvent(eventId)?.attributes?.Any(bonus => bonus.attribute == card.attribute) == true;
        Log.Error($"[IsEventEffectAttribute] situation is not exist > situation id : {situationId}");
        return false;
    }

    /// <summary>
    /// Asks which chapters the player's points have opened, in this turn of the event or an earlier one. Who shows the next chapter does
    /// without the answer if there is none.
    /// </summary>
    public static void FetchReachedChapters(uint eventId) => new GetUserEventStoryAPI(eventId).Execute(ended =>
    {
        if (ended.Succeeded(out var reached))
            KeepReachedChapters(eventId, reached);
    });

    /// <summary>For the screens that follow; only one event's are kept.</summary>
    public static void KeepReachedChapters(uint eventId, UserStoryEventStoryList? reached) => UserDataManager.Instance.SetTemporaryCache(
        TemporaryCacheType.UserEventStory, new Dictionary<uint, UserStoryEventStoryList> { [eventId] = reached ?? new() });

    /// <summary>Queues a dialog for each reward that the player's points have reached, in the order of the list.</summary>
    public static void NotifyEventPointRewards(EventPointRewardPlayerResourceList? rewards, uint eventId)
    {
        var tiers = Master.GetMasterEvent(eventId)?.pointRewards;
        foreach (var reward in rewards?.entries ?? [])
        {
            var needed = tiers?.FirstOrDefault(tier => tier.id == reward.eventPointRewardId)?.point ?? 0;
            Dialogs.Queue<GetTotalEventPointRewardDialog>().SetupReward(
                new() { resourceType = reward.resourceType, resourceId = reward.resourceId, quantity = reward.quantity },
                needed);
        }
    }

    /// <summary>Announces each of these chapters in a dialog, after those that are queued already.</summary>
    public static void NotifyUnlockEventStories(UserStoryEventStoryList? releasedStories)
    {
        foreach (var chapter in releasedStories?.entries ?? [])
            Dialogs.Queue<StoryUnlockDialog>(title: "dialog_unlockEventStory_title").SeupEventStory(chapter.eventId, chapter.seq);
    }

    public static void PlayEventBgm(string bundleName, string cueName, float fadeTime, int seekTime, bool rewind)
    {
        SoundManager.Instance.PlayBgmAfterLoadBundle(bundleName, cueName, fadeTime, seekTime, rewind);
        (PlayedMusic ??= [])[cueName] = new(bundleName, cueName);
    }

    /// <summary>Whether a sound bundle holds an event's music, and so must stay when a story ends.</summary>
    public static bool IsExistSoundBundleUnloadCheckMap(string bundleName) =>
        PlayedMusic?.Values.Any(music => music.bundleName == bundleName) == true;

    public static void ShowEventCloseDialog(Action? onFinished) =>
        Dialogs.Tell("word_error", "dialog_event_close", onFinished, layer: DisplayLayerType.Layer_TopMost);

    static IEnumerable<MasterEvent> PublishedAt(ulong now) =>
        Master.GetMasterEventMap()?.entries?.Values.Where(known => known.publicStartAt <= now && now < known.publicEndAt) ?? [];

    static EventState StateAt(MasterEvent known, ulong now) =>
        now < known.publicStartAt ? EventState.BeforePreOpen
        : now < known.startAt ? EventState.PreOpen
        : now < known.endAt ? EventState.Open
        : now < known.aggregateEndAt ? EventState.Aggregate
        : now < known.publicEndAt ? EventState.Result
        : EventState.AfterResult;
}
