/*
 * Serves an event's story: the player's points and place, the ranking, the open chapters, and the
 * reading of a chapter. Each route resolves its event with Shown, which refuses one that is
 * unknown or closed, and then works on a Standings made for that turn, which holds points, places
 * and read marks. Reached decides which chapters are open, and ReadFirstTime marks one and pays
 * for it. The top route runs Rank first and hands its result to Top.
 */
using Lanelight.Protocol;
using Lanelight.Server.Calls;
using Lanelight.Server.Players;
using static Lanelight.Protocol.UserStoryEventTopResponse;
using static Lanelight.Server.Calls.Endpoint;

namespace Lanelight.Server.Events;

/// <summary>Events with a story: how far a player has come in one, and who is before them.</summary>
sealed class StoryEventEndpoints : EndpointGroup
{
    const int RowsAround = 10;

    public override IEnumerable<Endpoint> Endpoints =>
    [
        Prepared<EmptyRequest, uint?>("GET", "user/{user}/event/{event}/story/top", Rank, Top),
        Get("user/{user}/event/{event}/story/ranking", Ranking),
        Get("user/{user}/event/{event}/story/storylist", call => Reached(call, Shown(call))) with { Access = Access.PlayerInLive },
        Post("user/{user}/event/{event}/story/readstory/{seq}", ReadChapter),
    ];

    public override IEnumerable<Order> Orders =>
    [
        new("points PLAYER EVENT POINTS", "adds to a player's points of an event, without the rewards on the way", AddPoints),
    ];

    /// <summary>
    /// Looks the event up with Turn.Of instead of Shown, so points can also be added while players
    /// can't see the event.
    /// </summary>
    static void AddPoints(Call call)
    {
        var turn = Turn.Of(call, call.Number("EVENT")) ?? throw new FormatException("There is no such event");
        new Standings(call, turn, call.Find(call.Number("PLAYER")).Id).Add(call.Number("POINTS"));
    }

    static Task<uint?> Rank(Call call, EmptyRequest _) => Task.FromResult(new Standings(call, Shown(call)).Rank);

    static UserStoryEventTopResponse Top(Call call, uint? rank)
    {
        var turn = Shown(call);
        var (phase, standings) = (turn.PhaseAt(call.Now), new Standings(call, turn));
        EventClosing.PayPlaces(call);
        // The initializers run from top to bottom, so the opening chapter is marked as read before
        // Reached builds its list. In the other order the first visit would list that chapter as
        // unread.
        return new()
        {
            eventStatus = phase,
            eventPoint = standings.Points,
            eventRank = rank,
            // The first visit begins with the first chapter.
            openingReadStoryResponse = phase == EVENT_STATUS_OPEN ? ReadFirstTime(call, standings, Chapters(call, turn)[0]) : null,
            userStoryEventStories = Reached(call, turn),
        };
    }

    static UserStoryEventRankingResponse Ranking(Call call)
    {
        var standings = new Standings(call, Shown(call));
        return new()
        {
            topUsers = Rows(standings.Best((int)Turn.Setting(call, "ranking_rows"))),
            nearUsers = Rows(standings.Around(RowsAround)),
        };

        RankingUserList Rows(List<Place> places) => new() { entries = [.. places.Select(Row)] };

        RankingUser Row(Place place)
        {
            // A guest's row comes ready from Standings, and only other players are described from
            // their tables. Describe leaves rank and points out, so they are set here for both
            // kinds.
            var row = standings.Guests.GetValueOrDefault(place.Player) ?? Describe(call, place.Player);
            (row.rank, row.point) = (place.Rank, place.Points);
            return row;
        }
    }

    /// <summary>The event of the address, if players can see it now.</summary>
    static Turn Shown(Call call) =>
        Turn.Of(call, call.Number("event")) is { } turn && turn.PhaseAt(call.Now) != EVENT_STATUS_CLOSE
            ? turn
            : throw Refusal.NotFound("event");

    /// <summary>
    /// The event needs a row with stories in masterStoryEventMap. Their order counts: Top takes
    /// element 0 as the opening chapter, and Reached keeps the order.
    /// </summary>
    static MasterStoryEventStory[] Chapters(Call call, Turn turn) => call.Master.masterStoryEventMap!.Get(turn.Id)!.stories!;

    /// <summary>
    /// The chapters that the player's points have opened, in this turn or an earlier one, in story order; none before the event has
    /// started.
    /// </summary>
    static UserStoryEventStoryList Reached(Call call, Turn turn)
    {
        var standings = new Standings(call, turn);
        var (points, hasStarted) = (standings.MostPoints, turn.PhaseAt(call.Now) != EVENT_STATUS_PREOPEN);
        // Meeting the points exactly is enough: with chapters at 0, 100 and 250 points and a best
        // of 100, the first two are open. Before the start even the one at 0 stays shut.
        var reached = Chapters(call, turn).Where(chapter => hasStarted && chapter.releasePt <= points);
        return new() { entries = [.. reached.Select(chapter => StateOf(chapter, standings))] };
    }

    static UserStoryEventReadStoryResponse ReadChapter(Call call)
    {
        var turn = Shown(call);
        var standings = new Standings(call, turn);
        var chapter = Chapters(call, turn).FirstOrDefault(chapter => chapter.seq == call.Number("seq"))
            ?? throw Refusal.NotFound("chapter");
        // Before the event starts the reached list is empty, and All is true for an empty list, so
        // the chapter is refused as locked. After the open phase chapters can still be read, until
        // Shown refuses the event.
        if (Reached(call, turn).entries!.All(reached => reached.seq != chapter.seq))
            throw new Refusal(400, "chapter_locked");
        return ReadFirstTime(call, standings, chapter) ?? new() { readUserStoryEventStory = StateOf(chapter, standings) };
    }

    /// <summary>Marks a chapter as read and pays its rewards; null for one that had been read before.</summary>
    static UserStoryEventReadStoryResponse? ReadFirstTime(Call call, Standings standings, MasterStoryEventStory chapter)
    {
        // Read both sets the mark and tells whether it is new. It comes before the rewards, so
        // that a repeated call pays nothing, and before StateOf, so that the answer shows the
        // chapter as read.
        if (!standings.Read(chapter.seq))
            return null;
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
    /// Knows only read and unread and doesn't look at points, so Reached filters out locked
    /// chapters before it calls this.
    /// </summary>
    static UserStoryEventStory StateOf(MasterStoryEventStory chapter, Standings standings) => new()
    {
        eventId = chapter.eventId,
        seq = chapter.seq,
        status = standings.HasRead(chapter.seq) ? UserStory.STATUS_ALREADY_READ : UserStory.STATUS_UNREAD,
    };

    /// <summary>A ranking has many rows, so it reads no more of each player than it shows.</summary>
    static RankingUser Describe(Call call, ulong player)
    {
        var user = Player.Peek<UserGetResponse>(call, player, nameof(SuiteUserGetResponse.user));
        var decks = Player.Peek<UserDeckMap>(call, player, nameof(SuiteUserGetResponse.userDeckMap));
        var cards = Player.Peek<UserSituationMap>(call, player, nameof(SuiteUserGetResponse.userSituationMap));
        // The main deck must exist. Cards of it that the player's table lacks come out as null
        // below and are dropped by OfType, so the list can be shorter than the deck.
        var deck = decks.Get(user.userGamedata!.mainDeck)!;
        return new()
        {
            userId = player,
            ownFlg = player == call.CallerId,
            name = user.userRegistration!.userName,
            introduction = user.userRegistration.introduction,
            rankLevel = user.userGamedata.rank,
            degreeId = user.userGamedata.degree,
            userDeck = deck,
            userSituationList = [.. DeckRules.CardsOf(deck).Select(cards.Get).OfType<UserSituation>()],
        };
    }
}
