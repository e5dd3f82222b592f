using Lanelight.Protocol;

namespace Lanelight.Server.Players;

/// <summary>Live boosts. Those that come back with time are booked whenever the amount is looked at or changed.</summary>
partial class Player
{
    Constants Constants => call.Master.constants!;

    /// <summary>The boosts as of now. Booking them is a change.</summary>
    public UserLiveBoost BookBoosts() => Tables.userLiveBoost = Tables.userLiveBoost!.RecoveredUntil(call.Now, Constants);

    /// <summary>
    /// Pays for a live with as many boosts as were asked for, or with all that are left, and returns how many that were.
    /// </summary>
    /// <seealso cref="LiveBoostRules.RewardRate"/>
    public uint SpendBoosts(uint asked)
    {
        var spent = Math.Min(Math.Min(asked, LiveBoostRules.MostPerLive), BookBoosts().liveBoost);
        ChangeBoosts(-spent);
        return spent;
    }

    /// <summary>What goes beyond the capacity is lost. A countdown that runs goes on; crossing the limit starts or ends it.</summary>
    void ChangeBoosts(long by)
    {
        var boosts = BookBoosts();
        boosts.liveBoost = (uint)Math.Min(Left(boosts.liveBoost, by), Constants.BoostCapacity());
        BookBoosts();
    }
}
