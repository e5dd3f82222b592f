/*
 * Answers the story routes by looking up a story in the world's data, then the player's own entry
 * for it: without the first it is refused as not found, without the second, when reading, as
 * locked. The three reading handlers keep one order: pay by the old status, then mark the entry as
 * read, so that a repeated request gets empty rewards. They change the player's entries in place,
 * and the answers carry those same objects. An episode takes two calls, as unlocking it creates
 * the entry that reading looks for.
 */
using Lanelight.Protocol;
using Lanelight.Server.Calls;
using Lanelight.Server.Players;
using static Lanelight.Protocol.UserStory;
using static Lanelight.Server.Calls.Endpoint;

namespace Lanelight.Server.Stories;

/// <summary>Chapters of the main story and the bands' stories, and the episodes of cards. Only a first reading pays.</summary>
sealed class StoryEndpoints : EndpointGroup
{
    /// <summary>
    /// The two episode routes share a path and differ by verb alone: POST unlocks, PUT reads.
    /// </summary>
    public override IEnumerable<Endpoint> Endpoints =>
    [
        Get("user/{user}/story/main", MainChapters),
        Post("suite/user/{user}/mainstory/{chapter}", ReadMainChapter),
        Get("user/{user}/bandstory/{band}", call => BandStory(call).Open),
        Post("suite/user/{user}/bandstory/{band}/id/{chapter}", ReadBandChapter),
        Post("suite/user/{user}/episode/{episode}", UnlockEpisode),
        Put("suite/user/{user}/episode/{episode}", ReadEpisode),
    ];

    static UserStoryList MainChapters(Call call) => new()
    {
        entries = [.. (call.Player.Tables.userMainStoryList!.entries ?? []).Select(own =>
            new UserStory { userId = call.Player.Id, storyType = STORY_TYPE_MAIN, storyId = own.storyId, status = own.status })],
    };

    static SuiteUserMainStoryResponse ReadMainChapter(Call call)
    {
        var (player, open) = (call.Player, call.Player.Tables.userMainStoryList!);
        var chapter = call.Master.masterMainStoryMap!.Get(call.Number("chapter")) ?? throw Refusal.NotFound("chapter");
        var own = open.entries?.FirstOrDefault(own => own.storyId == chapter.mainStoryId) ?? throw Locked("chapter");
        var rewards = Pay(call, own.status, chapter.rewards);
        // Must come before the status is overwritten below, as a chapter that was read already
        // announces nothing for the shops again.
        NewlyOpenedContent[] things = own.status == STATUS_ALREADY_READ ? [] : [.. player.Town.ReleasedBy(chapter.mainStoryId)];
        own.status = STATUS_ALREADY_READ;
        // The first chapter asks for the player's name; storing that is what ends the tutorial's start.
        if (Player.TutorialStateOf(chapter) is { } state and not TutorialState.start)
            player.PassTutorial(state);
        var opened = new NewlyOpenedContentList { entries = [.. player.OpenChapters(), .. things] };
        return new() { userMainStoryList = open, rewards = rewards, newlyOpenedContents = opened };
    }

    static SuiteUserBandStoryResponse ReadBandChapter(Call call)
    {
        var (player, (all, open)) = (call.Player, BandStory(call));
        var chapter = all.Get(call.Number("chapter")) ?? throw Refusal.NotFound("chapter");
        var own = open.entries?.FirstOrDefault(own => own.bandStoryId == chapter.bandStoryId) ?? throw Locked("chapter");
        var rewards = Pay(call, own.status, chapter.rewards);
        own.status = STATUS_ALREADY_READ;
        return new() { userBandStoryList = open, rewards = rewards, newlyOpenedContents = new() { entries = [.. player.OpenChapters()] } };
    }

    /// <summary>An episode that is unlocked already costs nothing.</summary>
    static SuitePostUserEpisodeResponse UnlockEpisode(Call call)
    {
        var (player, episode) = (call.Player, Episode(call));
        // Stores a new map in the player's tables if there was none, so that the entry added below
        // belongs to the player.
        var unlocked = player.Tables.userEpisodeMap!.entries ??= [];
        if (!unlocked.ContainsKey(episode.episodeId))
        {
            var card = player.Tables.userSituationMap!.Get(episode.situationId) ?? throw new Refusal(400, "card_not_owned");
            // With a release level of 20, a card at 19 is refused and one at 20 passes.
            if (card.level < episode.releaseLevel)
                throw new Refusal(409, "level_too_low");
            // Both refusals come before the costs are taken, and the entry only after, so a throw
            // on the way leaves the episode locked.
            player.Take(episode.costs);
            unlocked[episode.episodeId] = new() { userId = player.Id, episodeId = episode.episodeId, episodeStatus = STATUS_UNREAD };
        }
        // For an episode unlocked earlier this is the existing entry, so one that was read stays
        // read.
        return new() { userEpisode = unlocked[episode.episodeId] };
    }

    static SuitePutUserEpisodeResponse ReadEpisode(Call call)
    {
        var episode = Episode(call);
        var own = call.Player.Tables.userEpisodeMap!.Get(episode.episodeId) ?? throw Locked("episode");
        var rewards = Pay(call, own.episodeStatus, episode.rewards?.entries);
        // Tests the old status, like the payment: the card gains its strength once, however often
        // the episode is read.
        if (own.episodeStatus == STATUS_UNREAD)
            call.Player.Strengthen(episode.situationId, episode.appendPerformance, episode.appendTechnique, episode.appendVisual);
        own.episodeStatus = STATUS_ALREADY_READ;
        return new() { userEpisode = own, rewards = rewards };
    }

    /// <summary>Gives the rewards of a story that was unread until now, and returns what it gave.</summary>
    static PlayerResourceList Pay(Call call, string? status, IEnumerable<PlayerResource>? rewards)
    {
        // A null status pays nothing either. The rewards go into a new list, so the world's own
        // list isn't handed out.
        var paid = new PlayerResourceList { entries = status == STATUS_UNREAD ? [.. rewards ?? []] : [] };
        call.Player.Give(paid);
        return paid;
    }

    static (MasterBandStoryMap All, UserBandStoryList Open) BandStory(Call call) =>
        call.Player.BandStory(call.Number("band")) ?? throw Refusal.NotFound("band");

    static MasterEpisode Episode(Call call)
    {
        var id = call.Number("episode");
        // Searches the episodes of all cards one by one, as they are kept under their cards; a
        // card without any is passed over.
        return call.Master.masterCharacterSituationMap!.entries!.Values.SelectMany(card => card.episodes?.entries ?? [])
            .FirstOrDefault(episode => episode.episodeId == id) ?? throw Refusal.NotFound("episode");
    }

    static Refusal Locked(string what) => new(400, $"{what}_locked");
}
