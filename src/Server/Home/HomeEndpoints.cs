/*
 * Answers from two sources: receiving a bonus or wearing a title changes the player's tables,
 * while notices come from a folder of text files. That folder is read whenever the notice handler
 * runs, so a changed file needs no reload.
 */
using Lanelight.Protocol;
using Lanelight.Server.Calls;
using Lanelight.Server.Content;
using static Lanelight.Server.Calls.Endpoint;

namespace Lanelight.Server.Home;

/// <summary>What the home screen and its menu ask for: log-in bonuses, notices, and the title that the player wears.</summary>
sealed class HomeEndpoints : EndpointGroup
{
    public override IEnumerable<Endpoint> Endpoints =>
    [
        Put("suite/user/{user}/loginbonus/{id}", ReceiveLoginBonus),
        Put("user/{user}/degree/{id}", WearTitle) with { IsIdempotent = true },
        Get("notice", _ => new NoticeListResponse { noticeList = [.. Notices().OrderBy(notice => notice.noticeId)] }),
    ];

    static SuiteUserLoginBonus ReceiveLoginBonus(Call call) => new() { bonus = call.Player.LoginBonuses.Receive(call.Number("id")) };

    static UserGamedata WearTitle(Call call)
    {
        var player = call.Player;
        // Only a title in the player's own map can be worn. The refusal is thrown before the
        // assignment, so the old title stays on.
        player.Gamedata.degree = player.Tables.userDegreeMap!.Get(call.Number("id"))?.degreeId ?? throw Refusal.NotFound("degree");
        return player.Gamedata;
    }

    /// <summary>Files named NUMBER.KIND.txt, with the title in their first line.</summary>
    static IEnumerable<NoticeDataResponse> Notices() =>
        from file in Directory.EnumerateFiles(Path.Combine(PageEndpoints.Folder, "notices"), "*.*.txt")
        let name = Path.GetFileName(file).Split('.')
        let lines = File.ReadAllLines(file)
        select new NoticeDataResponse
        {
            // For example, 7.event.txt gives notice 7 of type event. A first part that isn't a
            // number, or a file without lines, fails the whole list.
            noticeId = uint.Parse(name[0]),
            type = name[1],
            title = lines[0],
            contents = string.Join('\n', lines[1..]),
        };
}
