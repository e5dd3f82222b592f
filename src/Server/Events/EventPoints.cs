using Lanelight.Protocol;
using Lanelight.Server.Calls;
using Lanelight.Server.Lives;

namespace Lanelight.Server.Events;

/// <summary>What a live brings in an event.</summary>
static class EventPoints
{
    /// <summary>
    /// Counts a live for the event that was open when it began, and gives the badges, chapters and rewards that come with its
    /// points. Null, and nothing is given, if there was none, or if its places are final by now.
    /// </summary>
    /// <param name="boosts">How many the live has spent.</param>
    /// <param name="cards">Of the deck that played.</param>
    public static UserStoryEventLiveClearResponse? CountLive(
        Call call, BegunLive live, uint basePoint, uint score, uint boosts, IEnumerable<MasterCharacterSituation> cards)
    {
        if (Turn.Of(call, live.EventId) is not { } turn || turn.Season != live.Season || turn.HasFinalPlacesAt(call.Now))
            return null;
        var story = call.Master.masterStoryEventMap!.Get(turn.Id)!;
        var rate = cards.Sum(card => BonusOf(card, story));
        var scoreBonus = score / Turn.Setting(call, "score_per_point");
        var memberBonus = (basePoint + scoreBonus) * (uint)rate / 100;
        var percent = call.Master.masterStoryEventLiveBoostMap!.Get(boosts)?.percent ?? 100;
        var points = (basePoint + scoreBonus + memberBonus) * (uint)(percent / 100);

        var standings = new Standings(call, turn);
        var (before, most) = (standings.Points, standings.MostPoints);
        standings.Add(points);
        // One behind an unread chapter isn't open yet. The opening is read as the event is first visited.
        var chapters = story.stories!.Where(chapter => most < chapter.releasePt && chapter.releasePt <= before + points
            && (chapter.seq <= 2 || standings.HasRead(chapter.seq - 1)));
        var tiers = turn.Event.pointRewards?.Where(tier => before < tier.point && tier.point <= before + points) ?? [];
        return new()
        {
            basePoint = basePoint,
            scoreBonus = scoreBonus,
            memberBonus = memberBonus,
            memberBonusRate = rate,
            liveBoostUseCount = boosts,
            point = points,
            eventPoint = before + points,
            releasedUserStoryEventStories = new() { entries = [.. chapters.Select(Unread)] },
            pointRewards = new() { entries = [.. tiers.Select(tier => Give(call, tier))] },
            eventItems = GiveBadges(call, turn.Id, before, before + points),
        };
    }

    /// <summary>In percent.</summary>
    static double BonusOf(MasterCharacterSituation card, MasterStoryEvent story) =>
        (story.characters?.FirstOrDefault(bonus => bonus.characterId == card.characterId)?.percent ?? 0)
        + (story.attributes?.FirstOrDefault(bonus => bonus.attribute == card.attribute)?.percent ?? 0);

    static UserStoryEventStory Unread(MasterStoryEventStory chapter) =>
        new() { eventId = chapter.eventId, seq = chapter.seq, status = UserStory.STATUS_UNREAD };

    static EventPointRewardPlayerResource Give(Call call, MasterEventPointReward tier)
    {
        call.Player.Give(tier.rewardType!, tier.rewardId, tier.rewardQuantity);
        return new()
        {
            resourceType = tier.rewardType,
            resourceId = tier.rewardId,
            quantity = tier.rewardQuantity,
            eventPointRewardId = tier.id,
        };
    }

    /// <summary>Badges follow the total, so that the points that a live has left over count towards the next.</summary>
    static PlayerResourceList GiveBadges(Call call, uint eventId, ulong before, ulong after)
    {
        var price = Turn.Setting(call, "points_per_badge");
        PlayerResource badges = new()
        {
            resourceType = nameof(GameDefine.ResourceType.event_item),
            resourceId = ExchangeEndpoints.BadgeOf(call, eventId),
            quantity = (uint)((after / price) - (before / price)),
        };
        PlayerResourceList given = new() { entries = [badges] };
        call.Player.Give(given);
        return given;
    }
}
