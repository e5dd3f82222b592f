/*
 * Turns co-op messages into remote calls of the room service and back. Write picks the target and
 * lays the message out as a flat row of arguments; Read checks such a row and rebuilds the
 * message, or gives null. Calls about a single member begin with that member's id, which must be
 * the sender's, while broadcasts about the whole room hold one array per kind of number and are
 * taken only from the master. Nothing on the wire names the arguments, so the order in Write and
 * Columns must match the one in ReadOwn, Member and Result. The class keeps no state.
 */
using System.Globalization;
using Lanelight.Protocol.Rooms;
using MemberInfo = Lanelight.Protocol.SocketRhythmGameAllUserInfoData.MemberInfo;

namespace Lanelight.Protocol;

/// <summary>The nine remote calls of co-op play: their names, targets and arguments, and what a sound one looks like.</summary>
public static class SocketMessages
{
    /// <summary>A call reaches the menus or the play scene, by its view.</summary>
    public const int RELAY_VIEW_ID = 1, PLAY_VIEW_ID = 2;

    /// <summary>Seconds between two messages about a running play.</summary>
    public const float USER_STATE_UPDATE_INTERVAL = 1;

    /// <summary>No score or count is larger, so that those of a whole room can be added up.</summary>
    public const int LargestNumber = 99_999_999;

    /// <summary>
    /// Bounds the rows and skill notes of a broadcast as well as the display indexes, and is the
    /// length of the arrays that Columns fills by slot.
    /// </summary>
    const int Slots = GameDefine.DeckMemberMaxCount;

    /// <summary>
    /// Write sends these names and Read compares them exactly, so both ends of a call need the same
    /// spelling.
    /// </summary>
    const string UserInfo = "RelayRecv_RhythmGameUserInfo", AllUserInfo = "RelayRecv_RhythmGameAllUserInfoData";
    const string OneResult = "RelayRecv_OnePersonResult", AllResults = "RelayRecv_AllUserResult";
    const string Kick = "RelayRecv_Kick", Difficulty = "RelayRecv_CurrentMusicDifficulty", Stamp = "RelayRecv_Stamp";
    const string MatchingFinish = "RelayRecv_MatchingFinish", Progress = "RelayRecv_DownloadProgress";

    /// <summary>
    /// The kind of message decides who hears it: a member's own play and result go to the master, a
    /// kick to all, the rest to the others. The view is the caller's choice and isn't checked
    /// against the message.
    /// </summary>
    public static RoomRequest.Call Write(int view, SocketDataCore message)
    {
        // Columns returns a whole argument array, which params takes as it stands, so each column
        // becomes an argument of its own. A stamp id keeps its bits as an int: 4294967295 travels
        // as -1, and ReadOwn turns it back.
        return message switch
        {
            SocketRhythmGameUserInfoData state => Call(CallTarget.Master, UserInfo, $"{state.UserId}", state.CurrentComboCount,
                state.Life, state.MaxLife, state.Score, state.MissCount, state.BadCount, state.GoodCount, state.GreatCount,
                state.PerfectCount, state.FeverPoint, state.PlayedSkillNote, state.IsSkillFailed),
            SocketRhythmGameAllUserInfoData all => Call(CallTarget.Others, AllUserInfo, Columns(all)),
            SocketOnePersonResultData result => Call(CallTarget.Master, OneResult, $"{result.UserId}", result.MaxCombo, result.Score,
                result.MissCount, result.BadCount, result.GoodCount, result.GreatCount, result.PerfectCount, result.MaxNotes),
            SocketAllUserResultData all => Call(CallTarget.Others, AllResults, Columns(all.UserResultList)),
            SocketKickData kick => Call(CallTarget.All, Kick, [kick.UserId]),
            SocketCurrentMusicDifficultyData chosen => Call(CallTarget.Others, Difficulty, $"{chosen.UserId}", chosen.CurrentDifficulty),
            SocketStampData stamp => Call(CallTarget.Others, Stamp, $"{stamp.UserId}", unchecked((int)stamp.StampId)),
            SocketMatchingFinishData finish => Call(CallTarget.Others, MatchingFinish, $"{finish.UserId}"),
            SocketDownloadProgressData download => Call(CallTarget.Others, Progress, $"{download.UserId}", download.DownloadProgress),
            _ => throw new ArgumentException($"{message} is no co-op message", nameof(message)),
        };

        RoomRequest.Call Call(CallTarget target, string method, params object?[] arguments) =>
            new(target, view, method, Array.ConvertAll(arguments, RoomValue.Of));
    }

    /// <summary>Null for a call that is malformed, that speaks for somebody else, or that only the master may make.</summary>
    /// <param name="sender">The account that the caller proved to the room service.</param>
    public static SocketDataCore? Read(string method, object?[] arguments, ulong sender, bool isFromMaster)
    {
        // A mismatch here doesn't end the reading. A master that kicks its own id passes the id
        // check, but ReadOwn knows no kick, and the call must still reach the switch below.
        if (arguments is [string id, .. var rest] && IdOf(id) == sender && ReadOwn(method, rest, sender, isFromMaster) is { } own)
            return own;
        // These calls speak about other members, so the id can't vouch for them and only the
        // master's word counts. In a play broadcast the last four arguments are fixed and the
        // slice takes what lies between: 11 arguments leave 6 columns, whose count Rows checks.
        return !isFromMaster ? null : (method, arguments) switch
        {
            (AllUserInfo, [string?[] ids, .. var columns, int played, int encore, int passed, int[] order]) =>
                ReadBroadcast(ids, columns, played, encore, passed, order),
            (AllResults, [string?[] ids, .. var columns]) => ReadResults(ids, columns),
            (Kick, [null or string]) => new SocketKickData((string?)arguments[0]),
            _ => null,
        };
    }

    /// <summary>
    /// Gets the arguments after the id, and builds the message with the proven sender. A play has
    /// 11 numbers and a flag, a result 8 numbers; any other count gives null.
    /// </summary>
    static SocketDataCore? ReadOwn(string method, object?[] values, ulong user, bool isFromMaster) => (method, values) switch
    {
        (UserInfo, [.. var counts, bool failed]) when Numbers(counts, 11) is { } n =>
            new SocketRhythmGameUserInfoData(user, n[0], n[1], n[2], n[3], n[4], n[5], n[6], n[7], n[8], n[9], n[10], failed),
        (OneResult, _) when Numbers(values, 8) is { } row => Result(user, row),
        (Difficulty, [int difficulty and >= 0 and <= 3]) => new SocketCurrentMusicDifficultyData(user, difficulty),
        (Stamp, [int stamp]) => new SocketStampData(user, unchecked((uint)stamp)),
        (MatchingFinish, []) when isFromMaster => new SocketMatchingFinishData(user),
        (Progress, [float rate]) => new SocketDownloadProgressData(user, Math.Clamp(rate, 0, 1)),
        _ => null,
    };

    /// <summary>A slot without a member has an empty id.</summary>
    static SocketDataCore? ReadBroadcast(string?[] ids, object?[] columns, int played, int encore, int passed, int[] order)
    {
        // Numbers[0] is the display index, the first column. One index out of range rejects the
        // whole broadcast, not just its row.
        if (Rows(ids, columns, 6) is not { } rows || rows.Exists(row => row.Numbers[0] >= Slots))
            return null;
        // For the first two, -1 means nobody and is let through; the count of passed notes has no
        // such value and must be 0 or more.
        if (played is < -1 or >= Slots || encore is < -1 or >= Slots || !IsNumber(passed))
            return null;
        // The order may be shorter than the room or empty, but each entry must be a valid display
        // index.
        if (order.Length > Slots || !order.All(index => index is >= 0 and < Slots))
            return null;
        var members = rows.ConvertAll(row => Member(row.UserId, row.Numbers));
        return new SocketRhythmGameAllUserInfoData(members, played, encore, passed, order);
    }

    static SocketAllUserResultData? ReadResults(string?[] ids, object?[] columns) =>
        Rows(ids, columns, 8) is { } rows ? new(rows.ConvertAll(row => Result(row.UserId, row.Numbers))) : null;

    static MemberInfo Member(ulong user, int[] n) => new(user, n[0], n[1], n[2], n[3], n[4], n[5]);

    /// <summary>On the wire the count of notes comes last.</summary>
    static SocketOnePersonResultData Result(ulong user, int[] n) => new(user, n[0], n[7], n[1], n[2], n[3], n[4], n[5], n[6]);

    /// <summary>The numbers that belong to each id, from one array for each kind of number.</summary>
    static List<(ulong UserId, int[] Numbers)>? Rows(string?[] ids, object?[] columns, int count)
    {
        // Column counts are exact: 6 for a play broadcast, 8 for results.
        if (ids.Length > Slots || columns.Length != count)
            return null;
        // Columns may be longer than the ids but not shorter, or the lookup by slot below would
        // run past their end. Numbers in slots without a member are checked too.
        if (!columns.All(column => column is int[] numbers && numbers.Length >= ids.Length && numbers.All(IsNumber)))
            return null;
        // A slot whose id is no number is left out, yet the others keep their own position: ids
        // "7", "", "9" with columns 0,0,2 and 50,0,80 give 7 the numbers 0,50 and 9 the numbers
        // 2,80.
        List<(ulong, int[])> rows = [];
        foreach (var (slot, id) in ids.Index())
            if (IdOf(id) is { } user)
                rows.Add((user, Array.ConvertAll(columns, column => ((int[])column!)[slot])));
        return rows;
    }

    static object?[] Columns(SocketRhythmGameAllUserInfoData all)
    {
        // Members are placed by display index, so gaps stay visible as empty slots. An index
        // outside the array throws, and of two members with the same index the later one stays.
        var slots = new MemberInfo?[Slots];
        foreach (var member in all.MemberInfoDictionary)
            slots[member.DisplayIndex] = member;
        return
        [
            Array.ConvertAll(slots, member => $"{member?.UserId}"), Column(m => m.DisplayIndex), Column(m => m.CurrentComboCount),
            Column(m => m.Life), Column(m => m.MaxLife), Column(m => m.Score), Column(m => m.FeverPoint),
            all.SkillPlayedIndex, all.EncoreSkillPlayerIndex, all.SkillNotePassingThroughCount, all.SkillCharaArray,
        ];

        // Empty slots send 0, which keeps each column as long as the ids and passes the reader's
        // range check.
        int[] Column(Func<MemberInfo, int> number) => Array.ConvertAll(slots, member => member == null ? 0 : number(member));
    }

    /// <summary>
    /// Unlike the play broadcast, this has one row per result in list order, without empty slots.
    /// </summary>
    static object?[] Columns(IReadOnlyList<SocketOnePersonResultData> results)
    {
        return
        [
            results.Select(result => $"{result.UserId}").ToArray(), Column(r => r.MaxCombo), Column(r => r.Score), Column(r => r.MissCount),
            Column(r => r.BadCount), Column(r => r.GoodCount), Column(r => r.GreatCount), Column(r => r.PerfectCount),
            Column(r => r.MaxNotes),
        ];

        int[] Column(Func<SocketOnePersonResultData, int> number) => [.. results.Select(number)];
    }

    /// <summary>
    /// Gives null unless the count is exact and each value is an int in range; another numeric
    /// type, such as a float, is refused and not converted.
    /// </summary>
    static int[]? Numbers(object?[] values, int count) =>
        values.Length == count && values.All(value => value is int number && IsNumber(number)) ? [.. values.Cast<int>()] : null;

    /// <summary>
    /// With this limit an int can hold the sum of 21 such numbers, 2,099,999,979.
    /// </summary>
    static bool IsNumber(int number) => number is >= 0 and <= LargestNumber;

    /// <summary>
    /// Takes digits only: a sign, a space, an empty or missing text, or a number beyond 64 bits
    /// gives null, which equals no sender. Leading zeros pass, so "007" is 7.
    /// </summary>
    static ulong? IdOf(string? text) => ulong.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out var id) ? id : null;
}
