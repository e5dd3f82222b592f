namespace Lanelight.Protocol;

/// <summary>
/// How live boosts come back, what they cost and what they bring. The game counts ahead by the rules that the server
/// books by.
/// </summary>
public static class LiveBoostRules
{
    /// <summary>The most boosts that one live spends.</summary>
    public const uint MostPerLive = 3;

    /// <summary>The most boosts that a player can hold.</summary>
    public static uint BoostCapacity(this Constants constants) => constants.limitLiveBoost + constants.limitLiveBoostStack;

    /// <summary>What the rewards of a live are multiplied by when it spends so many boosts.</summary>
    public static uint RewardRate(this Constants constants, uint spent) => spent switch
    {
        0 => 1,
        1 => constants.liveBoostBonus,
        2 => constants.doubleLiveBoostBonus,
        _ => constants.tripleLiveBoostBonus,
    };

    /// <summary>The price of so many boosts in stars; null for an amount that isn't on offer.</summary>
    public static uint? StarsFor(uint boosts) => boosts switch
    {
        3 => GameDefine.LIVE_BOOST_RECOVER_3_COST,
        10 => GameDefine.LIVE_BOOST_RECOVER_10_COST,
        _ => null,
    };

    /// <summary>
    /// A copy with all boosts that have come back until now. Below the limit it always names the time of the next one,
    /// a whole interval from now if none was on its way; at the limit it never does.
    /// </summary>
    public static UserLiveBoost RecoveredUntil(this UserLiveBoost held, ulong now, Constants constants)
    {
        var recovered = new UserLiveBoost { userId = held.userId, liveBoost = held.liveBoost };
        var interval = constants.recoverLiveBoostMinute * 60_000UL;
        if (held.liveBoost >= constants.limitLiveBoost || interval == 0)
            return recovered;

        // A clock that was set back must not leave the next boost more than an interval away.
        var next = Math.Min(held.recoverAt ?? ulong.MaxValue, now + interval);
        var due = now < next ? 0 : (now - next) / interval + 1;
        recovered.liveBoost = (uint)Math.Min(held.liveBoost + due, constants.limitLiveBoost);
        recovered.recoverAt = recovered.liveBoost < constants.limitLiveBoost ? next + due * interval : null;
        return recovered;
    }
}
