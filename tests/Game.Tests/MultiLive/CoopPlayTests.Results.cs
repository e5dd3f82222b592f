/*
 * Checks how members agree on the final scores when the master or another member drops out or
 * stays silent. A test joins scripted peers, starts an exchange with BeginExchange, then sends
 * results or cuts connections and lets time pass on the road. The exchange reports its end through
 * a callback that raises a counter, and its total shows whose numbers were taken.
 */
using Lanelight.Engine;
using Lanelight.Frame;
using Lanelight.MultiLive;
using Lanelight.MultiLive.Rooms;
using Lanelight.Play;
using Lanelight.Protocol;
using Lanelight.Results;
using static Lanelight.Protocol.MultiPlayState;
using static Lanelight.Protocol.PlayerKeys;

namespace Lanelight.Game.Tests.MultiLive;

/// <summary>The exchange of results after a play, in which the player has scored 100.</summary>
public sealed partial class CoopPlayTests
{
    /// <summary>
    /// Counts the calls of the exchange's callback, so that a second call shows as well as a
    /// missing one.
    /// </summary>
    int agreements;

    [Fact]
    public void A_new_master_collects_the_results_kicks_the_silent_and_counts_leavers_as_last_seen()
    {
        var (master, talker, silent) = JoinPeers(3) is [var a, var b, var c] ? (a, b, c) : default;
        var table = new MultiPlayRoomGameResult();
        // These are the scores as last seen, keyed by user id as text. They stand in the total for
        // the master and the silent member, while the talker's 1 gives way to the result sent
        // later.
        foreach (var (peer, score) in new[] { (master, 20), (talker, 1), (silent, 3) })
            table.entries[$"{peer.LocalPlayer.UserId}"] = new(score: score, maxCombo: 5);
        master.Room!.Properties[RoomKeys.KEY_INGAME_RESULT_JSON] = JsonMapper.ToJson(table);
        master.PushRoomProperties();
        var exchange = BeginExchange();
        road.Pass(2);

        master.Disconnect();
        road.Until(() => Own.IsMaster);
        // Sends two results from one member. The later one, 4000, is the one that counts.
        foreach (var score in (int[])[9000, 4000])
            talker.Call(SocketMessages.Write(SocketMessages.RELAY_VIEW_ID, ResultOf(talker, score)));
        Write(talker, (KEY_MULTI_PLAY_STATE, MULTIPLAY_STATE_RESULT_SHOW_READY));
        // The silent member never reports ready, so the new master must still be waiting one
        // second before the limit and finish soon after it.
        road.Pass(RealTimeNetworkBase.RESULT_WAIT_SECOND - 1);
        Assert.Equal(0, agreements);
        road.Until(() => agreements == 1, atMost: 10);

        Assert.Equal([(20, false), (100, true), (4000, true), (3, false)],
            exchange.Members.Select(member => (member.ResultData.Score, member.IsConnected)));
        // 20 + 100 + 4000 + 3, where 20 and 3 come from the table written before the exchange.
        Assert.Equal(4123u, exchange.TotalScore);
    }

    [Fact]
    public void A_master_who_was_lost_just_before_the_end_counts_as_the_others_last_saw_them()
    {
        var master = JoinPeers(1)[0];
        var exchange = BeginExchange();
        // Here the last seen score comes from the player's own clear data, as the room's table
        // holds no results. 7000 + 100 gives 7100.
        RhythmGameClearData.Instance.OthersAsSeen = new() { entries = { [$"{master.LocalPlayer.UserId}"] = new(score: 7000) } };
        master.Disconnect();
        road.Until(() => agreements == 1, atMost: 10);
        Assert.Equal(7100u, exchange.TotalScore);
    }

    [Fact]
    public void The_first_full_set_of_results_outlasts_its_master()
    {
        var (master, third) = JoinPeers(2) is [var a, var b] ? (a, b) : default;
        var exchange = BeginExchange();
        SocketOnePersonResultData[] results = [ResultOf(master, 20), ResultOf(Own, 100), ResultOf(third, 3)];
        master.Call(SocketMessages.Write(SocketMessages.RELAY_VIEW_ID, new SocketAllUserResultData(results)));
        road.Until(() => exchange.TotalScore == 123);

        master.Disconnect();
        road.Until(() => Own.IsMaster);
        // The full set, 20 + 100 + 3 = 123, has already arrived, so this later 7000 must not
        // change the total.
        third.Call(SocketMessages.Write(SocketMessages.RELAY_VIEW_ID, ResultOf(third, 7000)));
        road.Pass(1);
        Write(third, (KEY_MULTI_PLAY_STATE, MULTIPLAY_STATE_RESULT_SHOW_READY));
        road.Until(() => agreements > 0, atMost: 10);
        // Leaves time for a second callback, which the count of 1 below would reveal.
        road.Pass(1);
        Assert.Equal((1, 123u), (agreements, exchange.TotalScore));
    }

    [Fact]
    public void A_master_who_never_hands_the_results_round_is_given_up()
    {
        JoinPeers(1);
        BeginExchange();
        // The master stays connected but sends nothing. The player's client must drop the
        // connection by itself, and without reporting an agreement.
        road.Until(() => !Own.IsConnected, atMost: RealTimeNetworkBase.GIVE_UP_SECOND + 1);
        Assert.Equal(0, agreements);
    }

    static SocketOnePersonResultData ResultOf(RoomClient member, int score) => new(member.LocalPlayer.UserId, 5, 5, score, 0, 0, 0, 0, 5);

    /// <summary>
    /// Gives the player a score of 100 before the exchange is set up, puts exchange and room on one
    /// scene object, and calls Setup before Begin.
    /// </summary>
    ResultExchange BeginExchange()
    {
        (RhythmGameClearData.Instance.UserInGameRecord = new(RhythmGamePlayMode.Multi)).AddScore(100);
        var exchange = new ResultExchange { Room = new() };
        Scene.Add(new SceneObject("Result", exchange.Room, exchange));
        exchange.Setup(null);
        exchange.Begin(() => agreements++);
        return exchange;
    }
}
