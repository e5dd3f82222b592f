using Lanelight.Protocol;
using Lanelight.Server.Calls;
using Lanelight.Server.Cards;
using Lanelight.Server.Events;
using static Lanelight.Protocol.GameDefine;

namespace Lanelight.Server.Lives;

/// <summary>How a live went, as the player reports it.</summary>
sealed record LiveOutcome(uint MusicId, string? Difficulty, uint Score, uint Combo, string? ClearStatus)
{
    /// <summary>None for a solo live.</summary>
    public TeamOutcome? Team { get; init; }

    /// <summary>How many notes were judged.</summary>
    public uint Notes { get; init; }
}

/// <summary>A co-op live pays by the rank of the whole team, times the bonus rate of its room.</summary>
sealed record TeamOutcome(LiveClearRank Rank, uint Score, float BonusRate);

/// <summary>A card of the deck that played.</summary>
sealed record Performer(UserSituation Owned, MasterCharacterSituation Card, uint BandId);

/// <summary>Pays for a live, solo or co-op: spends its boosts and gives all that it brings.</summary>
static class Payment
{
    /// <summary>A result that comes after the player has begun another song is paid without boosts, and counts for no event.</summary>
    public static TAnswer Settle<TAnswer>(Call call, LiveOutcome outcome) where TAnswer : ILiveRewards, new()
    {
        var player = call.Player;
        var chart = ChartOf(call, outcome);
        var begun = BegunLive.Take(call, outcome.MusicId);
        var isTutorial = player.Registration.tutorialStatus == nameof(TutorialState.live);
        var ownRank = isTutorial ? LiveClearRank.C : chart.RankOf(outcome.Score);
        var (achievements, prizes) = SongRecords.Keep(call, chart, outcome, ownRank, isTutorial);

        var pay = PayFor(call, chart, outcome.Team?.Rank ?? ownRank, outcome.Team?.BonusRate ?? 1);
        var deck = MainDeck(call);
        // Before the experience, so that a new rank's boosts don't pay for the live that brought it.
        var boosts = player.SpendBoosts(begun?.Boosts ?? 0);
        var rate = call.Master.constants!.RewardRate(boosts);
        var drops = Drops.Draw(call.World, pay, deck, rate);
        player.Give(drops);
        player.AddExperience(pay.playerExp * rate);
        UserSituation[] cards = [.. deck.Select(member => Raise(call, member, pay.cardExp * rate))];
        UserBandRank[] bands = [.. deck.CountBy(member => member.BandId)
            .Select(band => player.AddBandExperience(band.Key, pay.bandExp * (uint)band.Value * rate)).OfType<UserBandRank>()];
        DeckEndpoints.GrowBonds(call, [.. deck.Select(member => member.Card.characterId)]);
        player.PassTutorial(TutorialState.live);
        player.Titles.CountLive(outcome.MusicId, isTogether: outcome.Team != null);
        AfterLiveTalks.List(call, outcome.Team?.Rank ?? ownRank, isTutorial);

        return new()
        {
            drops = drops,
            userSituationList = new() { entries = [.. cards] },
            userBandRankList = new() { entries = [.. bands] },
            newlyOpenedContents = new() { entries = [.. player.OpenChapters()] },
            userAchievements = achievements,
            achievementRewards = prizes,
            lbBonus = rate,
            lbUseCount = boosts,
            storyEventResponse = begun == null ? null : EventPoints.CountLive(
                call, begun, pay.eventPoints, outcome.Team?.Score ?? outcome.Score, boosts, deck.Select(member => member.Card)),
        };
    }

    public static MasterMusicDifficultyGetResponse ChartOf(Call call, LiveOutcome outcome) =>
        call.Master.masterMusicDifficultyList!.entries!
            .FirstOrDefault(chart => chart.musicId == outcome.MusicId && chart.difficulty == outcome.Difficulty)
        ?? throw Refusal.NotFound("difficulty");

    /// <summary>The room's bonus is rounded before boosts multiply it, so that the game can divide by their rate.</summary>
    static LivePay PayFor(Call call, MasterMusicDifficultyGetResponse chart, LiveClearRank rank, float bonusRate)
    {
        var plain = call.World.LivePay.rewards!.First(pay => pay.difficulty == chart.difficulty && pay.clearRank == rank.Letter());
        return new()
        {
            difficulty = plain.difficulty,
            playerExp = WithBonus(plain.playerExp),
            cardExp = WithBonus(plain.cardExp),
            bandExp = WithBonus(plain.bandExp),
            coins = WithBonus(plain.coins),
            eventPoints = WithBonus(plain.eventPoints),
            boxes = plain.boxes,
        };

        uint WithBonus(uint amount) => (uint)MathF.Round(amount * bonusRate);
    }

    static List<Performer> MainDeck(Call call)
    {
        var tables = call.Player.Tables;
        var deck = tables.userDeckMap!.Get(call.Player.Gamedata.mainDeck)!;
        return
        [
            .. from id in DeckRules.CardsOf(deck)
               let owned = tables.userSituationMap!.Get(id)
               let card = call.Master.masterCharacterSituationMap!.Get(id)
               where owned != null && card != null
               select new Performer(owned, card, call.Master.masterCharacterInfoMap!.Get(card.characterId)!.bandId),
        ];
    }

    /// <summary>The card's new level with what it gained, for the answer to show. A card at its limit gains nothing.</summary>
    static UserSituation Raise(Call call, Performer member, uint exp)
    {
        var (owned, before) = (member.Owned, new CardGrowth(call.Master, member.Card, member.Owned).Level);
        var after = before.Plus(exp);
        (owned.level, owned.exp) = (after.Level, after.Exp);
        return new()
        {
            userId = call.Player.Id,
            situationId = owned.situationId,
            level = owned.level,
            exp = owned.exp,
            addExp = before.IsAtLimit ? 0 : exp,
        };
    }
}
