using Lanelight.Protocol;
using Lanelight.Server.Calls;
using static Lanelight.Protocol.MasterGachaPaymentMethod;

namespace Lanelight.Server.Gacha;

/// <summary>
/// What the caller's draws depend on over time: how much of each limit is used up, and the bought stars, which nobody can
/// buy here and which therefore come as a present: with the first draw, and then once a week.
/// </summary>
sealed class DrawLedger(Call call)
{
    const uint DaysBetweenGifts = 7;

    /// <summary>They pay for the daily draw until the next ones come.</summary>
    const uint GiftStars = 420;

    ulong PlayerId => call.Player.Id;

    /// <summary>Counts a spin, or refuses it if its limit is used up.</summary>
    public void Book(MasterGacha gacha, MasterGachaPaymentMethod method)
    {
        if (LimitOf(method) is { } limit)
        {
            var spins = SpinsOf(gacha, method) + 1;
            if (spins > limit)
                throw new Refusal(409, "spin_limit_reached");
            call.Database.Do("REPLACE INTO limited_draws VALUES (?1, ?2, ?3, ?4)",
                PlayerId, method.paymentMethodId, PeriodOf(gacha, method), spins);
        }
        call.Database.Do("INSERT OR IGNORE INTO star_gifts VALUES (?1, 0)", PlayerId);
        Renew();
    }

    /// <summary>Brings the player's limits and banners up to the present, and sends the stars if they are due.</summary>
    public void Renew()
    {
        var limits = Statuses().ToDictionary(status => status.paymentMethodId);
        call.Player.Tables.userGachaStatusMap!.entries = new(limits);
        call.Player.Tables.userHomeBannerList = new() { entries = [.. Banners(limits)] };

        // A gift ahead of now was sent by a clock that was wrong.
        call.Database.Do("UPDATE star_gifts SET sent = ?2 WHERE player = ?1 AND sent > ?2", PlayerId, call.Now);
        const string TakeTurn = "UPDATE star_gifts SET sent = ?2 WHERE player = ?1 AND sent < ?3 RETURNING sent";
        if (call.Database.List(row => row.GetInt64(0), TakeTurn, PlayerId, call.Now, call.StartOf(call.Today + 1 - DaysBetweenGifts)) is [_])
            call.Player.Presents.Send(new() { resourceType = nameof(GameDefine.ResourceType.paid_star), quantity = GiftStars },
                "Weekly stars from the box office, for your daily draws");
    }

    /// <summary>
    /// Everybody is offered every banner, also those that were added after they began. That of the newcomers' draws goes when these have
    /// been made.
    /// </summary>
    IEnumerable<UserHomeBanner> Banners(Dictionary<uint, UserGachaStatus> limits)
    {
        var hasDrawn = call.Master.masterGachaMap!.entries!.Values.Where(gacha => gacha.IsRookie).SelectMany(gacha => gacha.paymentMethods!)
            .All(method => limits.GetValueOrDefault(method.paymentMethodId) is { canSpin: false });
        return from banner in call.Master.masterHomeBannerList!.entries!
               where !(hasDrawn && banner.rookieAt != null && banner.transitionMethod == nameof(MasterHomeBanner.TransitionMethod.GACHA))
               select new UserHomeBanner { homeBannerId = banner.homeBannerId };
    }

    IEnumerable<UserGachaStatus> Statuses() =>
        from gacha in call.Master.masterGachaMap!.entries!.Values
        from method in gacha.paymentMethods!
        let limit = LimitOf(method) ?? 0
        where limit > 0
        let spins = SpinsOf(gacha, method)
        where spins > 0
        select new UserGachaStatus
        {
            userId = PlayerId,
            gachaId = gacha.gachaId,
            paymentMethodId = method.paymentMethodId,
            canSpin = spins < limit,
            canSpinLimit = limit - Math.Min(spins, limit),
        };

    uint SpinsOf(MasterGacha gacha, MasterGachaPaymentMethod method) => (uint)call.Database.Number(
        "SELECT coalesce(sum(spins), 0) FROM limited_draws WHERE player = ?1 AND method = ?2 AND period = ?3",
        PlayerId, method.paymentMethodId, PeriodOf(gacha, method));

    /// <summary>A limit begins anew with each day, with each season for a gacha that returns, or never.</summary>
    long PeriodOf(MasterGacha gacha, MasterGachaPaymentMethod method) =>
        method.behavior == BEHAVIOR_ONCE_A_DAY ? (long)call.Today
        : gacha is { closedAt: not null, IsRookie: false } ? call.Season
        : 0;

    static uint? LimitOf(MasterGachaPaymentMethod method) =>
        method.IsLimitedSpin ? method.maxSpinLimit : method.behavior is BEHAVIOR_ONCE_A_DAY or BEHAVIOR_ONE_TIME_ONLY ? 1 : null;
}
