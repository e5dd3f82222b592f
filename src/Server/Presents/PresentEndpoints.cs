/*
 * Serves a player's present box page by page, gives out the presents that a request names, and
 * carries out two orders that send presents to everybody. The methods here check sizes and shape
 * the answers, while each player's PresentBox reads and changes the rows. Paging keeps no state: a
 * page goes on from the id that the request passes as start.
 */
using Lanelight.Protocol;
using Lanelight.Server.Calls;
using Lanelight.Server.Players;
using static Lanelight.Server.Calls.Endpoint;

namespace Lanelight.Server.Presents;

/// <summary>The present box: what waits in it, what has been received, and receiving.</summary>
sealed class PresentEndpoints : EndpointGroup
{
    const uint PageSize = 100, MostPerOrder = 10_000;

    public override IEnumerable<Endpoint> Endpoints =>
    [
        Get("user/{user}/present", Waiting),
        Get("user/{user}/presenthistory", History),
        Post<UserPresentList, ObtainPresentResponse>("suite/user/{user}/present", Receive),
    ];

    public override IEnumerable<Order> Orders =>
    [
        new("present TYPE ID QUANTITY", "sends every player a present, such as: present costume 163 1", SendOne),
        new("presents COUNT", "sends every player so many presents: those that players begin with, over and over", SendMany),
    ];

    static UserPresentList Waiting(Call call)
    {
        // The id in start is itself left out: start 40 lists ids from 41 up.
        var (box, start, limit) = (call.Player.Presents, call.Query("start"), Limit(call));
        return new()
        {
            entries = [.. box.WaitingAfter(start, limit)],
            pagination = new() { start = start ?? 0, limit = limit, record = box.WaitingCount },
        };
    }

    static UserPresentHistoryList History(Call call)
    {
        // History runs downwards: start 40 lists ids from 39 down, and no start begins with the
        // latest.
        var (box, start, limit) = (call.Player.Presents, call.Query("start"), Limit(call));
        return new()
        {
            entries = [.. box.ReceivedAfter(start, limit)],
            pagination = new() { start = start ?? 0, limit = limit, record = box.ReceivedCount },
        };
    }

    /// <summary>Presents that are gone are passed over, so that one that another request has taken doesn't hold up its page.</summary>
    static ObtainPresentResponse Receive(Call call, UserPresentList request)
    {
        var asked = request.entries ?? [];
        if (asked.Length > PageSize)
            throw new Refusal(400, "too_many_presents");
        var box = call.Player.Presents;
        // An id that is named twice gives its present once: the first Receive deletes the row, the
        // second finds none and returns null, which OfType drops.
        PlayerResource[] received = [.. asked.Select(present => box.Receive(present.presentId)).OfType<PlayerResource>()];
        // Receive doesn't lower the count in the player's tables, so it is set here, after the
        // last present is taken.
        box.Count();
        return new() { resources = new() { entries = received } };
    }

    /// <summary>
    /// 30 stays 30 and 500 becomes 100. The minimum comes before the cast, so a huge number can't
    /// wrap round to a small one.
    /// </summary>
    static uint Limit(Call call) => (uint)Math.Min(call.Query("limit") ?? PageSize, PageSize);

    static void SendOne(Call call)
    {
        var (type, id) = (call.Text("TYPE"), call.Number("ID"));
        // Checked before sending, because Receive deletes a present whose thing the world doesn't
        // have and gives nothing for it.
        if (!Player.IsGift(call.Master, type, id))
            throw Refusal.NotFound(type);
        var resource = new PlayerResource { resourceType = type, resourceId = id, quantity = call.Number("QUANTITY") };
        foreach (var player in call.Everybody())
            player.Presents.Send(resource, "From the Lanelight team");
    }

    static void SendMany(Call call)
    {
        var (samples, count) = (call.World.FirstPresents, call.Number("COUNT"));
        if (count > MostPerOrder)
            throw new Refusal(400, "too_many_presents");
        foreach (var player in call.Everybody())
            for (var i = 0; i < count; i++)
                player.Presents.Send(samples[i % samples.Count].Resource, $"Parcel {i + 1}");
    }
}
