/*
 * Serves the map with its characters and records the reading of talks. ReadTalk checks the talk,
 * then marks it read, and the result of MarkRead decides whether Pay runs. The newly opened
 * chapters are gathered last, when the experience has been added.
 */
using Lanelight.Protocol;
using Lanelight.Server.Calls;
using static Lanelight.Server.Calls.Endpoint;

namespace Lanelight.Server.Town;

/// <summary>What the map shows, and its talks. Only a first reading pays.</summary>
sealed class TownEndpoints : EndpointGroup
{
    /// <summary>What a talk pays: to the player's rank, and for each member in it to that member's band.</summary>
    const uint RankExp = 20, BandExpPerMember = 15;

    public override IEnumerable<Endpoint> Endpoints =>
    [
        Get("suite/user/{user}/area", call => new UserAreaCharacterResponse { userAreaMap = call.Player.Town.Areas() })
            with { Access = Access.PlayerInLive },
        Post("suite/user/{user}/area/{area}/actionset/{set}", ReadTalk),
    ];

    static SuitePlayActionSetResponse ReadTalk(Call call)
    {
        var (player, talk) = (call.Player, call.Master.masterActionSetMap!.Get(call.Number("set")));
        if (talk == null || talk.areaId != call.Number("area") || !PlayerTown.IsTalk(talk))
            throw Refusal.NotFound("action_set");
        if (!player.Town.CanMeet(talk))
            throw new Refusal(400, "action_set_locked");

        // When MarkRead returns false the answer has no bands, but the tutorial step and the
        // resending of the user still happen.
        UserBandRank[] bands = player.Town.MarkRead(talk) ? Pay(call, talk) : [];
        player.PassTutorial(TutorialState.area_talk);
        player.SendAgain(nameof(SuiteUserGetResponse.user));
        return new()
        {
            userActionSet = new() { actionSetId = talk.actionSetId, status = UserActionSet.ACTION_SET_STATUS_ALREADY_READ },
            userBandRankList = new() { entries = bands },
            newlyOpenedContents = new() { entries = [.. player.OpenChapters()] },
        };
    }

    /// <summary>
    /// A talk between three members of one band and one of another adds 20 to the player's rank
    /// once, 45 to the first band and 15 to the second. Bands for which the player has no rank row
    /// are left out.
    /// </summary>
    static UserBandRank[] Pay(Call call, MasterActionSet talk)
    {
        call.Player.AddExperience(RankExp);
        return
        [
            .. talk.characterIds!.CountBy(member => call.Master.masterCharacterInfoMap!.Get(member)!.bandId)
                .Where(band => call.Player.Tables.userBandRankMap!.IsExist(band.Key))
                .Select(band => call.Player.AddBandExperience(band.Key, BandExpPerMember * (uint)band.Value)).OfType<UserBandRank>(),
        ];
    }
}
