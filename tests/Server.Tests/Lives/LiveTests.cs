/*
 * Plays single-player lives over HTTP and checks what a result pays, records and unlocks. A test
 * registers a caller, may choose boosts through Begin, sends a result through Finish and compares
 * the answer with the tables read back from the server. Finish works without a Begin before it and
 * then uses no boosts. Chart reads the thresholds from the server's own song data, and Result
 * builds requests from them. Orders, SQL and Save bring about states that playing alone would
 * reach slowly or not at all.
 */
using System.Net;
using Lanelight.Protocol;

namespace Lanelight.Server.Tests;

public sealed class LiveTests : ServerTest
{
    const uint Song = 24;

    [Fact]
    public async Task Boosts_multiply_all_that_a_live_pays_and_are_spent_once()
    {
        var caller = await Caller.Register(Server.Address);
        var before = await caller.Tables();
        await Begin(caller, boosts: 3);
        var paid = (await Finish(caller, Result(await Chart(caller)), id: "once")).Answer!;
        var repeated = (await Finish(caller, Result(await Chart(caller)), id: "once")).Answer!;
        var after = await caller.Tables();
        // The tables were read just before this live, so they show the effect of one payment. No
        // Begin precedes it, so it uses no boosts and serves as the measure for the boosted one.
        var plain = (await Finish(caller, Result(await Chart(caller)))).Answer!;

        // Three boosts give a factor of 15, and no boosts a factor of 1.
        Assert.Equal((3u, 15u, 0u, 1u), (paid.lbUseCount, paid.lbBonus, plain.lbUseCount, plain.lbBonus));
        Assert.Equal(Coins(plain.drops) * 15, Coins(paid.drops));
        Assert.Equal(plain.userSituationList!.entries![0].addExp * 15, paid.userSituationList!.entries![0].addExp);
        Assert.Equal(plain.userBandRankList!.entries![0].addExp * 15, paid.userBandRankList!.entries![0].addExp);
        Assert.All(paid.drops!.entries!, drop => Assert.Equal(0u, drop.quantity % 15));
        // Comparing the bytes compares the whole answers, drops included, so the repeat was not
        // drawn anew.
        Assert.Equal(new QovSerializer().Serialize(paid), new QovSerializer().Serialize(repeated));

        var (had, has) = (before.user!.userGamedata!, after.user!.userGamedata!);
        Assert.Equal(had.coin + Coins(paid.drops) + Coins(paid.achievementRewards), has.coin);
        Assert.True(has.rank > had.rank);
        // Three of the 10 boosts are spent and each rank gained adds 2, so one rank would leave 9.
        // The check above makes sure that a rank was gained at all.
        Assert.Equal(10 - 3 + 2 * (has.rank - had.rank), after.userLiveBoost!.liveBoost);
        Assert.All(paid.userSituationList.entries, card => Assert.Equal(card.level, after.userSituationMap!.Get(card.situationId)!.level));
    }

    /// <summary>A player who heard no answer has begun with other boosts meanwhile.</summary>
    [Fact]
    public async Task A_live_that_is_begun_once_more_spends_what_was_chosen_last()
    {
        var caller = await Caller.Register(Server.Address);
        await Begin(caller, boosts: 1, id: "lost");
        await Begin(caller, boosts: 3);
        // This repeat of an old id has to take effect. If it were answered from memory, as a
        // repeated result is, 3 boosts would stay chosen instead of 1.
        await Begin(caller, boosts: 1, id: "lost");

        Assert.Equal(1u, (await Finish(caller, Result(await Chart(caller)))).Answer!.lbUseCount);
    }

    [Fact]
    public async Task A_result_that_comes_again_after_its_answer_has_expired_is_not_paid_again()
    {
        var caller = await Caller.Register(Server.Address);
        var result = Result(await Chart(caller));
        var paid = (await Finish(caller, result, id: "late")).Answer!;
        // Many later results may lie between.
        Sql("DELETE FROM answers");
        // The stored answer is gone, so only the record of paid requests can tell that this one
        // was paid. The 99 rows added after it make sure that it is found even when it is far from
        // the latest.
        for (var i = 0; i < 99; i++)
            Sql($"INSERT INTO paid_results (player, request) VALUES ({caller.Account.userId}, 'later {i}')");

        Assert.Equal(HttpStatusCode.Conflict, (await Finish(caller, result, id: "late")).Status);
        Assert.Equal(paid.updateResources!.user!.userGamedata!.coin, (await caller.Tables()).user!.userGamedata!.coin);
        Assert.Equal(HttpStatusCode.BadRequest, (await Finish(caller, result, id: new string('x', 65))).Status);
    }

    [Fact]
    public async Task Bests_never_fall_and_each_goal_is_paid_once()
    {
        var caller = await Caller.Register(Server.Address);
        var chart = await Chart(caller);
        async Task<string> Goals(uint score, uint combo, string status) => string.Join(" ",
            (await Finish(caller, Result(chart, score, combo, status))).Answer!.userAchievements?.entries?
                .Select(goal => goal.achievementType) ?? []);

        Assert.Equal("", await Goals(chart.scoreC - 1, 1, "cleared"));
        // A jump past two thresholds pays both goals, C and B. A combo one note short of the whole
        // chart pays the combo goal but not the full one.
        Assert.Equal("score_rank_c score_rank_b combo_easy", await Goals(chart.scoreB, chart.notesQuantity - 1, "cleared"));
        // One point below S is still rank A, and the goals for B and C are not paid again.
        Assert.Equal("score_rank_a full_combo_easy", await Goals(chart.scoreS - 1, chart.notesQuantity, "full_combo"));
        // Rank A was paid before, and this lower score and combo must not replace the bests read
        // below.
        Assert.Equal("", await Goals(chart.scoreA, 3, "cleared"));

        var best = Assert.Single((await caller.Tables()).userMusicScoreList!.entries!);
        Assert.Equal((chart.scoreS - 1, chart.notesQuantity, "full_combo"), (best.highScore, best.maxCombo, best.clearStatus));
    }

    [Theory]
    [InlineData(9999, "easy", "cleared", HttpStatusCode.NotFound)]
    [InlineData(Song, "special", "cleared", HttpStatusCode.NotFound)]
    [InlineData(1, "easy", "cleared", HttpStatusCode.Conflict)]
    [InlineData(Song, "easy", "won", HttpStatusCode.BadRequest)]
    public async Task A_result_that_cannot_be_is_refused_and_pays_nothing(uint song, string difficulty, string status, HttpStatusCode code)
    {
        var caller = await Caller.Register(Server.Address);
        // One boost is chosen here, yet 10 are left at the end: boosts are spent by an accepted
        // result, not by the start or by a refused one.
        await Begin(caller, boosts: 1);

        Assert.Equal(code, (await Finish(caller, new() { musicDifficulty = difficulty, clearStatus = status, score = 1 }, song)).Status);
        var tables = await caller.Tables();
        Assert.Equal((0u, 10u), (tables.user!.userGamedata!.exp, tables.userLiveBoost!.liveBoost));
    }

    [Fact]
    public async Task Lives_drop_the_picks_forks_and_pins_of_the_deck()
    {
        var caller = await Caller.Register(Server.Address);
        var master = await caller.Master();
        var deck = (await caller.Tables()).userDeckMap!.Get(1)!;
        // Collects what the episodes of the deck's cards cost. The 80 lives below have to drop
        // each of these resources at least once; other drops do not matter.
        var needed = DeckRules.CardsOf(deck)
            .Select(id => master.masterCharacterSituationMap!.Get(id)!)
            .SelectMany(card => card.episodes!.entries!.SelectMany(episode => episode.costs!.entries!))
            .Select(cost => cost.resourceId).ToHashSet();
        Server.Order("seed 1");

        HashSet<uint> dropped = [];
        var result = new MusicClearRequest { musicDifficulty = "expert", clearStatus = "cleared", score = uint.MaxValue };
        for (var live = 0; live < 80; live++)
            dropped.UnionWith((await Finish(caller, result)).Answer!.drops!.entries!
                .Where(drop => drop.resourceType == "item").Select(drop => drop.resourceId));

        Assert.Empty(needed.Except(dropped));
    }

    [Fact]
    public async Task The_tutorials_short_song_is_rank_C_and_counts_by_its_own_notes()
    {
        var caller = await Caller.Register(Server.Address);
        Server.Order($"tutorial {caller.Account.userId} live");
        // The highest possible score still earns no more than rank C here, and 30 notes make the
        // full combo of the short song.
        var result = Result(await Chart(caller), score: uint.MaxValue, combo: 30, status: "full_combo");
        result.perfectCount = 30;

        var paid = (await Finish(caller, result)).Answer!;

        Assert.Equal("read_story_1", paid.updateResources!.user!.userRegistration!.tutorialStatus);
        Assert.Equal(["score_rank_c", "combo_easy", "full_combo_easy"], paid.userAchievements!.entries!.Select(goal => goal.achievementType));
        Assert.Equal("full_combo", Assert.Single((await caller.Tables()).userMusicScoreList!.entries!).clearStatus);
        Assert.Contains(paid.newlyOpenedContents!.entries!, opened => opened is { contentType: "main_story", contentId: 2 });
    }

    [Fact]
    public async Task A_bond_grows_with_the_lives_that_all_its_members_play()
    {
        const uint Singers = 21;
        var caller = await Caller.Register(Server.Address);
        EditUserDeckRequest deck = new() { leader = 162, member1 = 101, member2 = 111, member3 = 211, member4 = 181 };
        await caller.Call<EditUserDeckResponse>(HttpMethod.Put, $"suite/user/{caller.Account.userId}/deck/1", deck);
        var result = Result(await Chart(caller));

        // Nine lives stay one short of the step. The tenth changes the deck's effect from 121 to
        // 122 and sets the count of the bond back to 0.
        for (var live = 0; live < 9; live++)
            await Finish(caller, result);
        var ninth = await caller.Tables();
        var tenth = (await Finish(caller, result)).Answer!.updateResources!;

        Assert.Equal([121u], ninth.userDeckMap!.Get(1)!.bondsEffectIds!);
        Assert.Equal([122u], tenth.userDeckMap!.Get(1)!.bondsEffectIds!);
        Assert.Equal(0u, tenth.userBondsList!.entries!.Single(bond => bond.bondsId == Singers).bonds);
    }

    [Fact]
    public async Task A_talk_follows_every_fourth_live_and_none_comes_again_within_a_week()
    {
        var caller = await Caller.Register(Server.Address);
        var result = Result(await Chart(caller));
        // The server goes on counting lives from one call to the next. The talk map may be missing
        // from an answer, which then adds nothing.
        async Task<List<uint>> TalksAfter(int lives)
        {
            List<uint> talks = [];
            for (var live = 0; live < lives; live++)
                talks.AddRange((await Finish(caller, result)).Answer!.updateResources!.userAfterLiveTalkListMap?.entries?
                    .SelectMany(outcome => outcome.Value.entries!).Select(talk => talk.afterLiveTalkId) ?? []);
            return talks;
        }

        Assert.Single(await TalksAfter(lives: 4));
        var rest = await TalksAfter(lives: 60);
        // Sixty lives give 15 turns for a talk, but only 9 bring one. A talk heard within the week
        // is not repeated, so once the supply is used up a turn passes in silence.
        Assert.Equal(9, rest.Distinct().Count());
        Assert.Equal(9, rest.Count);
        Server.Order("time +8d");
        Assert.Single(await TalksAfter(lives: 4));
    }

    [Fact]
    public async Task A_card_that_a_version_drops_leaves_nobody_unpaid()
    {
        var caller = await Caller.Register(Server.Address);
        var tables = await caller.Tables();
        var (decks, cards, main) = (tables.userDeckMap!, tables.userSituationMap!, tables.userDeckMap!.Get(1)!);
        main.member4 = 999_991;
        // The player must own the card as well as have it in the deck, so both tables are changed
        // and saved. The changed deck belongs to decks, so saving decks stores it.
        cards.entries![main.member4] = new() { situationId = main.member4, level = 1, skillLevel = 1 };
        Save(caller, nameof(tables.userDeckMap), decks);
        Save(caller, nameof(tables.userSituationMap), cards);

        var paid = (await Finish(caller, Result(await Chart(caller)))).Answer!;

        // Four of the five cards gain experience; the unknown one is passed over and does not stop
        // the pay.
        Assert.Equal(4, paid.userSituationList!.entries!.Length);
    }

    /// <summary>
    /// Sum has no overload for uint and adds as long, hence the cast back for the comparison with
    /// the balance.
    /// </summary>
    static ulong Coins(PlayerResourceList? list) =>
        (ulong)list!.entries!.Where(entry => entry.resourceType == "coin").Sum(entry => entry.quantity);

    /// <summary>
    /// The claimed rank is s even though the default score only reaches B, so a server that
    /// believed the claim would pay goals that the tests do not expect.
    /// </summary>
    static MusicClearRequest Result(
        MasterMusicDifficultyGetResponse chart, uint? score = null, uint combo = 1, string status = "cleared") =>
        new() { musicDifficulty = chart.difficulty, clearRank = "s", score = score ?? chart.scoreB, combo = combo, clearStatus = status };

    static async Task<MasterMusicDifficultyGetResponse> Chart(Caller caller) =>
        (await caller.Master()).masterMusicDifficultyList!.entries!
            .First(chart => chart is { musicId: Song, difficulty: "easy" });

    static Task Begin(Caller caller, uint boosts, string? id = null) => caller.Call<EmptyResponse>(HttpMethod.Post,
        $"user/{caller.Account.userId}/music/{Song}",
        new UserMusicPreProcessRequest { liveType = "free_live", liveBoostUseCount = boosts }, id);

    static Task<(HttpStatusCode Status, SuiteUserMusic? Answer)> Finish(
        Caller caller, MusicClearRequest result, uint song = Song, string? id = null) =>
        caller.Call<SuiteUserMusic>(HttpMethod.Put, $"suite/user/{caller.Account.userId}/music/{song}", result, id);
}
