/*
 * Serves the pages of a story event: the overview, the ranking, the chapter list and the reading
 * of a chapter. Handlers pass through Open, which refuses events that aren't public and tells the
 * phase, and then ask Standings for points, places and read chapters. Both ways of reading, the
 * first visit in Top and ReadChapter, meet in ReadFirstTime, which alone pays rewards.
 */
using Lanelight.Protocol;
using Lanelight.Server.Calls;
using Lanelight.Server.Players;
using static Lanelight.Protocol.UserStoryEventTopResponse;
using static Lanelight.Server.Calls.Endpoint;

namespace Lanelight.Server.Endpoints;

/// <summary>Events with a story: how far a player has come in one, and who is before them.</summary>
sealed class StoryEvents : EndpointGroup
{
    /// <summary>
    /// Counts for each side: with the player's own row, nearUsers has at most 21.
    /// </summary>
    const int RowsAround = 10;

    /// <summary>
    /// The top page comes in two steps: Rank's result is handed to Top. Counting everybody ahead is
    /// slow work that Standings wants done outside a change, and Top can change the player.
    /// </summary>
    public override IEnumerable<Endpoint> Endpoints =>
    [
        Prepared<EmptyRequest, uint?>("GET", "user/{user}/event/{event}/story/top", Rank, Top),
        Get("user/{user}/event/{event}/story/ranking", Ranking),
        Get("user/{user}/event/{event}/story/storylist", call => Reached(Open(call).Story, new Standings(call, call.Number("event")))),
        Post("user/{user}/event/{event}/story/readstory/{seq}", ReadChapter),
    ];

    static Task<uint?> Rank(Call call, EmptyRequest _) => Task.FromResult(new Standings(call, call.Number("event")).Rank);

    static UserStoryEventTopResponse Top(Call call, uint? rank)
    {
        var (status, story) = Open(call);
        var standings = new Standings(call, story.eventId);
        // The order of these initializers matters: the opening is marked as read before Reached
        // looks, so the list already shows it so. On later visits the opening is null.
        return new()
        {
            eventStatus = status,
            eventPoint = standings.Points,
            eventRank = rank,
            // The first visit begins with the first chapter.
            openingReadStoryResponse = status == EVENT_STATUS_OPEN ? ReadFirstTime(call, standings, story.stories![0]) : null,
            userStoryEventStories = Reached(story, standings),
        };
    }

    static UserStoryEventRankingResponse Ranking(Call call)
    {
        var (_, story) = Open(call);
        var standings = new Standings(call, story.eventId);
        // Comes from the master data and must be a whole number, or Parse throws.
        var shown = int.Parse(call.Master.masterEventConfigMap!.Get("ranking_rows")!.value!);
        return new()
        {
            topUsers = Rows(standings.Best(shown)),
            nearUsers = Rows(standings.Around(RowsAround)),
        };

        RankingUserList Rows(List<Place> places) => new() { entries = [.. places.Select(place => Row(call, place))] };
    }

    /// <summary>An event that players can see, and its phase.</summary>
    static (string Status, MasterStoryEvent Story) Open(Call call)
    {
        // Starts count and ends don't. With a start at 100, an end at 200 and an aggregate end at
        // 300, the event is open at 100, in collection at 200 and has its result at 300.
        var id = call.Number("event");
        if (call.Master.masterEventMap!.Get(id) is not { } happening
            || call.Now < happening.publicStartAt || call.Now >= happening.publicEndAt)
            throw Refusal.NotFound("event");
        var status = call.Now < happening.startAt ? EVENT_STATUS_PREOPEN
            : call.Now < happening.endAt ? EVENT_STATUS_OPEN
            : call.Now < happening.aggregateEndAt ? EVENT_STATUS_COLLECTION
            : EVENT_STATUS_RESULT;
        // Callers use the story without a check, so each event that gets here needs one under the
        // same id.
        return (status, call.Master.masterStoryEventMap!.Get(id)!);
    }

    /// <summary>The chapters that the player's points have opened, in story order.</summary>
    static UserStoryEventStoryList Reached(MasterStoryEvent story, Standings standings) => new()
    {
        entries = [.. story.stories!.Where(chapter => chapter.releasePt <= standings.Points)
            .Select(chapter => StateOf(chapter, standings))],
    };

    static UserStoryEventReadStoryResponse ReadChapter(Call call)
    {
        var (status, story) = Open(call);
        var standings = new Standings(call, story.eventId);
        var chapter = story.stories!.FirstOrDefault(chapter => chapter.seq == call.Number("seq")) ?? throw Refusal.NotFound("chapter");
        // Having exactly releasePt is enough. Only the phase before the start is closed, so
        // chapters can still be read after the event ends, while it is public.
        if (status == EVENT_STATUS_PREOPEN || chapter.releasePt > standings.Points)
            throw new Refusal(400, "chapter_locked");
        // A chapter read before is answered with its state alone, without rewards.
        return ReadFirstTime(call, standings, chapter) ?? new() { readUserStoryEventStory = StateOf(chapter, standings) };
    }

    /// <summary>Marks a chapter as read and pays its rewards; null for one that had been read before.</summary>
    static UserStoryEventReadStoryResponse? ReadFirstTime(Call call, Standings standings, MasterStoryEventStory chapter)
    {
        // Read both checks and records, so a repeated call stops here and can't pay twice. It
        // looks at all turns of the event, so a chapter read in an earlier one pays nothing
        // either.
        if (!standings.Read(chapter.seq))
            return null;
        // A chapter without rewards gives an empty list, not null.
        var rewards = new PlayerResourceList
        {
            entries = [.. chapter.rewards?.Select(reward => new PlayerResource
            {
                resourceType = reward.rewardType,
                resourceId = reward.rewardId,
                quantity = reward.rewardQuantity,
            }) ?? []],
        };
        call.Player.Give(rewards);
        return new() { readUserStoryEventStory = StateOf(chapter, standings), rewards = rewards };
    }

    /// <summary>
    /// Asks the database at each call, so after Read it reports the chapter as already read.
    /// </summary>
    static UserStoryEventStory StateOf(MasterStoryEventStory chapter, Standings standings) => new()
    {
        eventId = chapter.eventId,
        seq = chapter.seq,
        status = standings.HasRead(chapter.seq) ? UserStory.STATUS_ALREADY_READ : UserStory.STATUS_UNREAD,
    };

    /// <summary>
    /// Rank and points come from the place, the rest from the player as they are now. The main deck
    /// must exist. Members whose card isn't found are dropped by OfType, so the list can have fewer
    /// than five.
    /// </summary>
    static RankingUser Row(Call call, Place place)
    {
        var player = call.Find(place.Player);
        var deck = player.Tables.userDeckMap!.Get(player.Gamedata.mainDeck)!;
        uint[] members = [deck.leader, deck.member1, deck.member2, deck.member3, deck.member4];
        return new()
        {
            userId = player.Id,
            ownFlg = player.Id == call.CallerId,
            rank = place.Rank,
            point = place.Points,
            name = player.Registration.userName,
            introduction = player.Registration.introduction,
            rankLevel = player.Gamedata.rank,
            degreeId = player.Gamedata.degree,
            userDeck = deck,
            userSituationList = [.. members.Select(player.Tables.userSituationMap!.Get).OfType<UserSituation>()],
        };
    }
}
