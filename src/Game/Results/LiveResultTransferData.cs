using Lanelight.Cards;
using Lanelight.Client;
using Lanelight.Play;
using Lanelight.Protocol;
using static Lanelight.Protocol.GameDefine;

namespace Lanelight.Results;

/// <summary>
/// What a result screen hands to the score panel and the reward screen. The "before" tables keep their values because an
/// answer replaces the player's tables and never changes them.
/// </summary>
public sealed class LiveResultTransferData
{
    public required UserGamedata BeforeRhythmGameUserGameData { get; set; }
    public UserBandRankMap? BeforeBankRankMap { get; set; }
    public Dictionary<uint, UserSituation> BeforeDeckSituationMap { get; set; } = [];

    /// <summary>Zero without an earlier score, and in co-op.</summary>
    public uint BeforeHighScore { get; set; }
    public ClearStatus BeforeClearStatus { get; set; }

    public LiveClearRank ClearRank { get; set; }
    public uint MultiPlayTotalScore { get; set; }

    public UserBandRankList? ApiResponseBandRankList { get; set; }
    public UserSituationList? ApiResponseUserSituationList { get; set; }
    public UserMusicAchievementList? ApiResponseUserAchievementList { get; set; }
    public PlayerResourceList? ApiResponseUserAchievementRewards { get; set; }

    /// <summary>None when the live counted for no event.</summary>
    public UserStoryEventLiveClearResponse? ApiResponseUserStoryEventLiveClear { get; set; }
    public NewlyOpenedContentList? UnlockContents { get; set; }

    /// <summary>By how much the boosts multiplied the rewards.</summary>
    public uint LbBonus { get; set; }
    public uint LbUseCount { get; set; }

    public bool HasUsedLiveBoost => LbBonus > 1;

    /// <summary>The player's rank, bands, main deck and bests as they are now; to be called before the result is sent.</summary>
    public static LiveResultTransferData BeforeResult()
    {
        var (user, song) = (UserDataManager.Instance, RhythmGameStartData.Instance);
        var best = user.MusicScoreList?.entries?
            .FirstOrDefault(score => score.musicId == song.MusicId && score.musicDifficulty == song.Difficulty);
        return new()
        {
            BeforeRhythmGameUserGameData = user.UserInfo!,
            BeforeBankRankMap = user.BandRankMap,
            BeforeDeckSituationMap = DeckUtility.OwnedCardsOf(DeckUtility.GetMainUserDeck()).ToDictionary(static card => card.situationId),
            BeforeHighScore = song.PlayMode == RhythmGamePlayMode.Single ? best?.highScore ?? 0 : 0,
            BeforeClearStatus = best == null ? ClearStatus.not_cleared : MusicUtility.ConvertStringToClearStatus(best.clearStatus),
        };
    }

    public void Take(ILiveRewards answer)
    {
        (ApiResponseBandRankList, ApiResponseUserSituationList) = (answer.userBandRankList, answer.userSituationList);
        (ApiResponseUserAchievementList, ApiResponseUserAchievementRewards) = (answer.userAchievements, answer.achievementRewards);
        (ApiResponseUserStoryEventLiveClear, UnlockContents) = (answer.storyEventResponse, answer.newlyOpenedContents);
        (LbBonus, LbUseCount) = (answer.lbBonus, answer.lbUseCount);
    }
}
