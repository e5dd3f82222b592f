using Lanelight.Protocol;
using Lanelight.Server.Calls;
using Lanelight.Server.Players;
using static Lanelight.Server.Calls.Endpoint;
using ResourceType = Lanelight.Protocol.GameDefine.ResourceType;

namespace Lanelight.Server.Events;

/// <summary>Offers for seals and for the badges of events. A player's record of an offer says how many are left, and until when.</summary>
sealed class ExchangeEndpoints : EndpointGroup
{
    public override IEnumerable<Endpoint> Endpoints =>
    [
        Put("suite/user/{user}/exchanges/{offer}", ForSeals),
        Put("suite/user/{user}/eventexchanges/{event}/{seq}", ForBadges),
    ];

    /// <summary>The id of an event's badge.</summary>
    public static uint BadgeOf(Call call, uint eventId) =>
        call.Master.masterEventItemMap!.entries!.Values.First(badge => badge.eventId == eventId).eventItemId;

    /// <summary>
    /// Forgets the limits whose time is over, so that those offers are whole again. What can be owned only once is sold out for
    /// good to a player who has it, wherever they got it. Each call that changes a player ends with this, so a game that hears of
    /// a new thing hears in the same answer that no exchange has it for them any more.
    /// </summary>
    public static void Renew(Call call, Player player)
    {
        var (forSeals, forBadges) = (player.Tables.userExchangesList!, player.Tables.userEventExchangesList!);
        var ownedForSeals =
            from offer in call.Master.masterExchangesMap!.entries!.Values
            where Owns(player, offer.resourceType, offer.resourceId)
            select new UserExchanges { exchangesId = offer.exchangesId };
        var ownedForBadges =
            from offer in call.Master.masterEventExchangesList!.entries!
            where Owns(player, offer.resourceType, offer.resourceId)
            select new UserEventExchanges { eventId = offer.eventId, seq = offer.seq };
        forSeals.entries = [.. ownedForSeals.UnionBy(forSeals.entries?.Where(HoldsForSeals) ?? [], own => own.exchangesId)];
        forBadges.entries = [.. ownedForBadges.UnionBy(forBadges.entries?.Where(HoldsForBadges) ?? [], own => (own.eventId, own.seq))];

        // A limit that ends later than one of today was kept by a clock that was ahead.
        bool HoldsForSeals(UserExchanges own) => call.Now < own.resetAt
            && call.Master.masterExchangesMap!.Get(own.exchangesId) is { } offer && own.resetAt <= ResetOf(call, offer);

        bool HoldsForBadges(UserEventExchanges own) => call.Now < own.resetAt
            && call.Master.masterEventExchangesList!.entries!.FirstOrDefault(offer => (offer.eventId, offer.seq) == (own.eventId, own.seq))
                is { } offer && own.resetAt <= ResetOf(call, offer);
    }

    static SuiteUserExchanges ForSeals(Call call)
    {
        var offer = call.Master.masterExchangesMap!.Get(call.Number("offer")) ?? throw Refusal.NotFound("offer");
        RequireOpen(call, offer.publishedAt, offer.closedAt);
        Renew(call, call.Player);
        var records = call.Player.Tables.userExchangesList!;
        if (records.entries!.FirstOrDefault(own => own.exchangesId == offer.exchangesId) is not { } record)
        {
            record = new() { exchangesId = offer.exchangesId, remain = offer.exchangeLimit, resetAt = ResetOf(call, offer) };
            records.entries = [.. records.entries!, record];
        }
        record.remain = OneLess(record.remain);
        call.Player.Gamedata.seal -= call.Player.Gamedata.seal >= offer.amount ? offer.amount : throw CantPay;
        call.Player.Give(offer.resourceType!, offer.resourceId, offer.quantity);
        return new() { userExchanges = record };
    }

    static SuiteUserExchanges ForBadges(Call call)
    {
        var offer = call.Master.masterEventExchangesList!.entries!
            .FirstOrDefault(offer => (offer.eventId, offer.seq) == (call.Number("event"), call.Number("seq")))
            ?? throw Refusal.NotFound("offer");
        var known = call.Master.masterEventMap!.Get(offer.eventId)!;
        var end = known.eventExchangesEndAt ?? throw Refusal.NotFound("offer");
        RequireOpen(call, known.publicStartAt, end);
        RequireOpen(call, offer.publishedAt, offer.closedAt);
        Renew(call, call.Player);
        var records = call.Player.Tables.userEventExchangesList!.entries!;
        var record = records.Find(own => (own.eventId, own.seq) == (offer.eventId, offer.seq));
        if (record == null && offer.exchangeLimit is { } limit)
        {
            record = new() { eventId = offer.eventId, seq = offer.seq, remain = limit, resetAt = ResetOf(call, offer) };
            records.Add(record);
        }
        record?.remain = OneLess(record.remain);

        var badges = call.Player.Tables.userEventItemList!.entries?.Find(own => own.eventItemId == BadgeOf(call, offer.eventId));
        if (badges == null || badges.quantity < offer.amount)
            throw CantPay;
        badges.quantity -= offer.amount;
        call.Player.Give(offer.resourceType!, offer.resourceId, offer.quantity);
        return new();
    }

    /// <summary>Not 409: games take that to mean that the offer has ended.</summary>
    static Refusal CantPay => new(400, "not_enough");

    /// <summary>Both ends count, and a missing one is no limit.</summary>
    static void RequireOpen(Call call, ulong? from, ulong? to)
    {
        if (call.Now < from || call.Now > to)
            throw new Refusal(409, "offer_closed");
    }

    static uint OneLess(uint remain) => remain > 0 ? remain - 1 : throw new Refusal(409, "sold_out");

    static ulong ResetOf(Call call, MasterExchanges offer) => NextReset(call, offer.reset) ?? Season.StartOf(call.Season + 1);

    static ulong ResetOf(Call call, MasterEventExchanges offer) =>
        NextReset(call, offer.reset) ?? (call.Master.masterEventMap!.Get(offer.eventId)!.eventExchangesEndAt ?? 0) + 1;

    /// <summary>
    /// When the game's day begins that is the next Monday or first of a month; null for an offer that begins anew only when it returns.
    /// </summary>
    static ulong? NextReset(Call call, string? reset)
    {
        var today = DateTime.UnixEpoch.AddDays(call.Today);
        DateTime? next = reset switch
        {
            "weekly" => today.AddDays(7 - ((today - Season.First).Days % 7)),
            "monthly" => today.AddDays(1 - today.Day).AddMonths(1),
            _ => null,
        };
        return next is { } date ? call.StartOf((ulong)(date - DateTime.UnixEpoch).Days) : null;
    }

    static bool Owns(Player player, string? type, uint id) => type switch
    {
        nameof(ResourceType.stamp) => player.Tables.userStampMap!.Get(id) != null,
        nameof(ResourceType.costume) => player.Tables.userCostumeMap!.Get(id) != null,
        nameof(ResourceType.degree) => player.Tables.userDegreeMap!.Get(id) != null,
        _ => false,
    };
}
