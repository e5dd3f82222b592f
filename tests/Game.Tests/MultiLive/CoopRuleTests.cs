/*
 * Checks the rules of co-operative play without a server: how messages are written and read back,
 * which calls are refused, and how stored texts and score shares are worked out. Messages are
 * turned into a call by SocketMessages.Write and go back through the Read helper, which supplies a
 * fixed sender and, unless told otherwise, the rights of a master. A refused call or text reads as
 * null.
 */
using Lanelight.MultiLive;
using Lanelight.Protocol;
using Lanelight.Protocol.Rooms;
using MemberInfo = Lanelight.Protocol.SocketRhythmGameAllUserInfoData.MemberInfo;

namespace Lanelight.Game.Tests.MultiLive;

public sealed class CoopRuleTests
{
    const ulong Sender = 101;

    static readonly SocketOnePersonResultData Result = new(Sender, 1, 2, 3, 4, 5, 6, 7, 8);
    /// <summary>
    /// Describes the places 0 and 2, so a gap between members has to survive the trip too.
    /// </summary>
    static readonly SocketRhythmGameAllUserInfoData Broadcast =
        new([new MemberInfo(Sender, 0, 1, 2, 3, 4, 5), new MemberInfo(103, 2, 6, 7, 8, 9, 10)], 2, -1, 1, [4, 2, 0, 1, 3]);

    [Fact]
    public void Every_message_arrives_as_it_was_sent()
    {
        SocketDataCore[] messages =
        [
            new SocketRhythmGameUserInfoData(Sender, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, true), Broadcast, Result,
            new SocketAllUserResultData([Result, Result with { UserId = 7, MaxNotes = 0 }]), new SocketKickData(null),
            new SocketCurrentMusicDifficultyData(Sender, 3), new SocketStampData(Sender, uint.MaxValue),
            new SocketMatchingFinishData(Sender), new SocketDownloadProgressData(Sender, 0.5f),
        ];
        Assert.All(messages, message => Assert.Equivalent(message, Read(SocketMessages.Write(1, message)), strict: true));
        // Pins the layout of the call: the user id travels as text, and the third constructor
        // argument, 2, moves to the end.
        Assert.Equal(["101", 1, 3, 4, 5, 6, 7, 8, 2], SocketMessages.Write(1, Result).Arguments.Select(argument => argument.Value));
    }

    [Fact]
    public void Calls_that_are_malformed_or_not_the_senders_to_make_are_dropped()
    {
        var all = SocketMessages.Write(1, Broadcast);
        // These three are sound but reserved to the master, so the same calls from an ordinary
        // member read as null.
        Assert.All(new SocketDataCore[] { Broadcast, new SocketAllUserResultData([]), new SocketMatchingFinishData(Sender) },
            message => Assert.Null(Read(SocketMessages.Write(1, message), isFromMaster: false)));
        // Even a master may not send these. The result for user 7 is not the sender's own, and the
        // others hold values out of range, such as difficulty 4, where 3 passes in the test above.
        Assert.All(new SocketDataCore[]
        {
            Result with { UserId = 7 }, Result with { Score = -1 }, Result with { Score = int.MaxValue },
            new SocketCurrentMusicDifficultyData(Sender, 4), Broadcast with { SkillPlayedIndex = 5 },
            Broadcast with { SkillCharaArray = [9] },
        }, message => Assert.Null(Read(SocketMessages.Write(1, message))));
        Assert.All(new[]
        {
            all with { Method = "Dispose" }, all with { Arguments = [] }, all with { Arguments = all.Arguments[..^1] },
            With(1, new[] { 0, 0, 5, 0, 0 }), With(5, new[] { 1 }), With(2, "text"), With(0, null),
        }, call => Assert.Null(Read(call)));

        // Swaps one argument and keeps the rest, so the count stays right and the one bad value
        // must cause the refusal.
        RoomRequest.Call With(int place, object? value) =>
            all with { Arguments = [.. all.Arguments[..place], RoomValue.Of(value), .. all.Arguments[(place + 1)..]] };
    }

    [Theory]
    [InlineData("")]
    [InlineData("null")]
    [InlineData("[1,2,3,4,5]")]
    [InlineData("[{},{}]")]
    [InlineData("{\"entries\":{\"1\":null}}")]
    [InlineData("{\"entries\":{\"1\":{\"score\":-5}}}")]
    public void Texts_that_are_no_party_table_and_no_result_read_as_none(string json)
    {
        // Both readers get each text. Valid JSON is not enough: two objects are no party of five,
        // and a score of -5 is no result.
        Assert.Null(MultiPlayUtil.DeserializeRoomMemberInfo(json));
        Assert.Null(MultiPlayUtil.DeserializeRoomGameResult(json));
    }

    /// <summary>
    /// Each width is the running total of the scores times 600, divided by the larger of the
    /// maximum and the sum. 10000 of 120000 gives 50, and the next 20000 bring it to 150. In the
    /// second row the sum of 500000 exceeds 400000, so the last share ends at 600. A maximum of 0
    /// gives zeros.
    /// </summary>
    [Theory]
    [InlineData(new[] { 10000, 20000, 30000, 0, 0 }, 120000, new[] { 50, 150, 300, 300, 300 })]
    [InlineData(new[] { 100000, 100000, 100000, 100000, 100000 }, 400000, new[] { 120, 240, 360, 480, 600 })]
    [InlineData(new[] { 5, 0, 0, 0, 0 }, 0, new[] { 0, 0, 0, 0, 0 })]
    public void Shares_lie_end_to_end_and_never_overflow_the_gauge(int[] scores, int most, int[] widths) =>
        Assert.Equal(widths, MultiPlayUtil.GetScoreGaugeWidthList(scores, most, 600));

    static SocketDataCore? Read(RoomRequest.Call call, bool isFromMaster = true) =>
        SocketMessages.Read(call.Method, Array.ConvertAll(call.Arguments, argument => argument.Value), Sender, isFromMaster);
}
