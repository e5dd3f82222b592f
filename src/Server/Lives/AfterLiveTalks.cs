using Lanelight.Protocol;
using Lanelight.Server.Calls;
using static Lanelight.Protocol.GameDefine;

namespace Lanelight.Server.Lives;

/// <summary>Members talk about some lives only, and don't repeat themselves: so a talk stays something to look forward to.</summary>
static class AfterLiveTalks
{
    const int LivesBetween = 4;
    const ulong Day = 24 * 60 * 60 * 1000, RestsFor = 7 * Day;

    /// <summary>Lists the talk that follows the live which was just counted, or none. The game plays what is listed.</summary>
    public static void List(Call call, LiveClearRank rank, bool isTutorial)
    {
        var player = call.Player;
        var lives = call.Database.Number("SELECT sum(total) FROM lives_played WHERE player = ?1", player.Id);
        var talk = isTutorial || lives % LivesBetween != 1 ? null : Choose(call, rank.Outcome().ToString());
        player.Tables.userAfterLiveTalkListMap!.entries = talk == null ? [] : new([new(talk.afterLiveTalkType!, new() { entries = [talk] })]);
        if (talk != null)
            call.Database.Do("REPLACE INTO after_live_talks VALUES (?1, ?2, ?3)", player.Id, talk.afterLiveTalkId, call.Now);
    }

    /// <summary>One that the player hasn't heard yet, if there is any; else the one heard longest ago, unless that was lately.</summary>
    static UserAfterLiveTalk? Choose(Call call, string outcome)
    {
        var heard = call.Database.List(row => ((uint)row.GetInt64(0), (ulong)row.GetInt64(1)),
            "SELECT talk, heard FROM after_live_talks WHERE player = ?1", call.Player.Id).ToDictionary();
        var talks = call.World.LivePay.talks!.Where(talk => talk.afterLiveTalkType == outcome).ToArray();
        call.World.Random.Shuffle(talks);
        var rested = talks.MinBy(talk => heard.GetValueOrDefault(talk.afterLiveTalkId));
        return rested != null && heard.GetValueOrDefault(rested.afterLiveTalkId) + RestsFor <= call.Now ? rested : null;
    }
}
