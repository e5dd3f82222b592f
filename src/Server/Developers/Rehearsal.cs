/*
 * Turns text orders into changes of the running server. Each entry in Orders pairs a pattern with
 * a handler that reads its arguments from the call by name. Some handlers alter the shared World
 * or Faults, others go through call.Everybody() and change one player after another.
 */
using System.Globalization;
using Lanelight.Protocol;
using Lanelight.Server.Calls;
using Lanelight.Server.Players;

namespace Lanelight.Server.Developers;

/// <summary>Orders for trying out how games take failures, closed features, another day and another luck.</summary>
sealed class Rehearsal(World world, Faults faults) : EndpointGroup
{
    /// <summary>
    /// The words in capitals are the keys that the handlers pass to call.Text and call.Number, so
    /// rename them in both places.
    /// </summary>
    public override IEnumerable<Order> Orders =>
    [
        new("fail METHOD PATH HOW", "the next such call fails; * * is any. HOW is 503, 426 application_update_required, stall, cut",
            call => faults.Add(call.Text("METHOD"), call.Text("PATH"), call.Text("HOW"))),
        new("set NAME VALUE", "what games are told of the server: clientStatus obsolete, gacha maintenance", SetStatus),
        new("time WHEN", "moves the world's clock: +1d, -2h, +30m, +10s, to a UTC time such as 2031-05-04T12:00, or back to now", SetTime),
        new("seed NUMBER", "draws and drops follow from this number", call => world.Random = new Random((int)call.Number("NUMBER"))),
        new("give TYPE ID QUANTITY", "every player gets this, as in: give star 0 500; games learn of it when they ask",
            call => ForEverybody(call, player => player.Give)),
        new("take TYPE ID QUANTITY", "every player loses this", call => ForEverybody(call, player => player.Take)),
        new("penalty MINUTES", "bars every player from co-op lives for so long; games learn of it at their next start", Penalize),
    ];

    /// <summary>
    /// The bar counts from now in milliseconds and replaces an earlier one instead of adding to it:
    /// 30 gives now + 1,800,000.
    /// </summary>
    static void Penalize(Call call)
    {
        foreach (var player in call.Everybody())
            player.Tables.userBadPenalty = new() { userId = player.Id, penaltyDate = call.Now + (call.Number("MINUTES") * 60_000UL) };
    }

    static void ForEverybody(Call call, Func<Player, Action<string, uint, uint>> change)
    {
        foreach (var player in call.Everybody())
            change(player)(call.Text("TYPE"), call.Number("ID"), call.Number("QUANTITY"));
    }

    /// <summary>
    /// NAME must match a public property exactly, case included. The value is set as text, so only
    /// a string property takes it.
    /// </summary>
    void SetStatus(Call call)
    {
        var member = typeof(AppGetResponse).GetProperty(call.Text("NAME"))
            ?? throw new FormatException($"No status is named {call.Text("NAME")}");
        member.SetValue(world.Status, call.Text("VALUE"));
    }

    /// <summary>
    /// Shifts start from the world's present time, so they add up. The last character is the unit
    /// and the rest, sign included, the factor: +1.5h is 1.5 times an hour, 90 minutes ahead.
    /// </summary>
    void SetTime(Call call) => world.Now = call.Text("WHEN") switch
    {
        "now" => world.Clock.GetUtcNow(),
        ['+' or '-', .., var unit] shift => world.Now + (double.Parse(shift[..^1], CultureInfo.InvariantCulture) * LengthOf(unit)),
        var time => DateTimeOffset.Parse(time, CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal),
    };

    static TimeSpan LengthOf(char unit) => unit switch
    {
        'd' => TimeSpan.FromDays(1),
        'h' => TimeSpan.FromHours(1),
        'm' => TimeSpan.FromMinutes(1),
        's' => TimeSpan.FromSeconds(1),
        _ => throw new FormatException("A time ends in d, h, m or s"),
    };
}
