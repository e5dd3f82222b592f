namespace Lanelight.Protocol;

/// <summary>A gacha: the cards that it may give, at which rates, and what a spin costs.</summary>
[Message]
public sealed class MasterGacha
{
    [Field(1)] public uint gachaId { get; set; }
    [Field(2)] public string? gachaName { get; set; }
    /// <summary>Milliseconds since 1970; open from the beginning without it, and for ever without an end.</summary>
    [Field(4)] public ulong? publishedAt { get; set; }
    [Field(5)] public ulong? closedAt { get; set; }
    [Field(6)] public MasterGachaDetail[]? details { get; set; }
    [Field(7)] public MasterGachaRarityRate[]? rates { get; set; }
    [Field(8)] public MasterGachaPaymentMethod[]? paymentMethods { get; set; }
    [Field(9)] public string? description { get; set; }
    [Field(10)] public uint seq { get; set; }
    [Field(11)] public string? resourceName { get; set; }
    /// <summary>Notes under the rates, one a line.</summary>
    [Field(12)] public string? annotation { get; set; }
    [Field(13)] public string? gachaPeriod { get; set; }
    /// <summary>Days for which a new player can use it.</summary>
    [Field(14)] public uint? rookieAt { get; set; }
    /// <summary>The text of the badge on the home screen.</summary>
    [Field(15)] public string? gachaSubName { get; set; }
    /// <summary>The lowest takes the badge.</summary>
    [Field(16)] public uint? priority { get; set; }

    /// <summary>Whether it is open for some days after a player's tutorial, instead of a period.</summary>
    public bool IsRookie => rookieAt is not null;

    public ulong RookieAtSecond => 86_400ul * (rookieAt ?? 0);

    /// <summary>A gacha for newcomers is open for some days after a tutorial that ended within its period. Both ends count.</summary>
    public bool IsOpen(ulong now, ulong? tutorialEndedAt)
    {
        if (!IsRookie)
            return IsInPeriod(now);
        return tutorialEndedAt is { } ended && IsInPeriod(ended) && ended <= now && now <= ended + RookieAtSecond * 1000;

        bool IsInPeriod(ulong time) => (publishedAt ?? 0) <= time && time <= (closedAt ?? now);
    }

    /// <summary>
    /// How often a rarity comes, in percent, for a card that has at least <paramref name="guaranteedRarity"/>: that rarity takes
    /// over the rates of all below it.
    /// </summary>
    public float RateOf(uint rarity, uint guaranteedRarity = 0) => rarity < guaranteedRarity ? 0 : (rates ?? [])
        .Where(row => row.rarityIndex == rarity || (rarity == guaranteedRarity && row.rarityIndex < rarity))
        .Sum(row => row.rate);
}

[Message] public sealed class MasterGachaList : ArrayMessage<MasterGacha>;
[Message] public sealed class MasterGachaMap : MapMessage<ulong, MasterGacha>;

/// <summary>A card that a gacha may give.</summary>
[Message]
public sealed class MasterGachaDetail
{
    [Field(1)] public uint gachaId { get; set; }
    /// <summary>The group whose rate it shares.</summary>
    [Field(2)] public uint rarityIndex { get; set; }
    [Field(3)] public uint situationId { get; set; }
    /// <summary>Its share within the group.</summary>
    [Field(4)] public uint weight { get; set; }
    [Field(5)] public bool pickup { get; set; }
}

[Message] public sealed class MasterGachaDetailList : ArrayMessage<MasterGachaDetail>;

/// <summary>How often a group of cards comes.</summary>
[Message]
public sealed class MasterGachaRarityRate
{
    [Field(1)] public uint gachaId { get; set; }
    [Field(2)] public uint rarityIndex { get; set; }
    /// <summary>Percent.</summary>
    [Field(3)] public float rate { get; set; }
    /// <summary>The sum of the weights of all cards of the group.</summary>
    [Field(4)] public uint weightTotal { get; set; }
}

[Message] public sealed class MasterGachaRarityRateList : ArrayMessage<MasterGachaRarityRate>;

/// <summary>A way to pay for a spin.</summary>
[Message]
public sealed class MasterGachaPaymentMethod
{
    public const string METHOD_FREE_STAR = "free_star";
    public const string METHOD_PAID_STAR = "paid_star";
    public const string METHOD_NORMAL_TICKET = "normal_ticket";
    public const string METHOD_3_TICKET = "over_the_3_star_ticket";
    public const string METHOD_4_TICKET = "fixed_4_star_ticket";

    public const string BEHAVIOR_NORMAL = "normal";
    public const string BEHAVIOR_ONCE_A_DAY = "once_a_day";
    public const string BEHAVIOR_ONE_TIME_ONLY = "one_time_only";
    public const string BEHAVIOR_OVER_THE_3_STAR_ONCE = "over_the_3_star_once";
    public const string BEHAVIOR_OVER_THE_3_STAR_ALL = "over_the_3_star_all";
    public const string BEHAVIOR_FIXED_4_STAR_ONCE = "fixed_4_star_once";
    public const string BEHAVIOR_FIXED_4_STAR_ALL = "fixed_4_star_all";

    [Field(1)] public uint gachaId { get; set; }
    [Field(2)] public string? paymentMethod { get; set; }
    /// <summary>The price of one card; a spin draws as many as count says.</summary>
    [Field(3)] public uint quantity { get; set; }
    [Field(4)] public uint paymentMethodId { get; set; }
    [Field(5)] public uint count { get; set; }
    [Field(6)] public string? behavior { get; set; }
    [Field(7)] public bool pickup { get; set; }
    /// <summary>How often a player may take it.</summary>
    [Field(8)] public uint? maxSpinLimit { get; set; }

    public bool IsLimitedSpin => maxSpinLimit > 0;

    public bool IsPaidWithStars => paymentMethod is METHOD_FREE_STAR or METHOD_PAID_STAR;

    public bool IsPaidWithTickets => paymentMethod is METHOD_NORMAL_TICKET or METHOD_3_TICKET or METHOD_4_TICKET;

    /// <summary>What one spin costs, in stars or tickets.</summary>
    public long Price => (long)count * quantity;

    /// <summary>Whether the guarantee holds for one card of a spin only, and not for all of them.</summary>
    public bool GuaranteesOneCard => behavior is BEHAVIOR_OVER_THE_3_STAR_ONCE or BEHAVIOR_FIXED_4_STAR_ONCE;

    /// <summary>The least rarity of a guaranteed card; 0 without a guarantee.</summary>
    public uint GuaranteedRarity => behavior switch
    {
        BEHAVIOR_OVER_THE_3_STAR_ONCE or BEHAVIOR_OVER_THE_3_STAR_ALL => 3,
        BEHAVIOR_FIXED_4_STAR_ONCE or BEHAVIOR_FIXED_4_STAR_ALL => 4,
        _ => 0,
    };
}

[Message] public sealed class MasterGachaPaymentMethodList : ArrayMessage<MasterGachaPaymentMethod>;

/// <summary>A ticket that pays for a spin.</summary>
[Message]
public sealed class MasterGachaTicket
{
    [Field(1)] public uint gachaTicketId { get; set; }
    /// <summary>The way to pay that takes it.</summary>
    [Field(2)] public string? gachaTicketType { get; set; }
    [Field(3)] public string? name { get; set; }
    [Field(4)] public string? description { get; set; }
    [Field(5)] public uint resourceId { get; set; }
}

[Message] public sealed class MasterGachaTicketList : ArrayMessage<MasterGachaTicket>;
[Message] public sealed class MasterGachaTicketMap : MapMessage<uint, MasterGachaTicket>;
