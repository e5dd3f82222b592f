/*
 * Builds a synthetic master bundle whose size, not its wording, matters. Make fills three tables:
 * songs, one chart for each song and difficulty, and cards with their levels, episodes and costs.
 * All values are constants or computed from the row's id, so every call yields the same content.
 * Ids supplies the numbers and Map turns them into keyed rows, which ties the tables together
 * through shared ids.
 */
using Lanelight.Protocol;

namespace Lanelight.Bench.Protocol;

/// <summary>A master bundle as large as the game's grows: 5,000 cards with 60 levels each, and 300 songs.</summary>
static class MasterData
{
    static readonly string[] Difficulties = ["easy", "normal", "hard", "expert"];

    /// <summary>
    /// The counts multiply: 300 songs give 1,200 charts, and 5,000 cards with 60 levels give
    /// 300,000 parameter rows, by far the largest share. Changing a count here or in Card changes
    /// what the codec benchmark measures.
    /// </summary>
    public static SuiteMasterGetResponse Make() => new()
    {
        masterMusicList = new() { entries = [.. Ids(300).Select(Song)] },
        masterMusicDifficultyList = new()
        {
            entries = [.. Ids(300).SelectMany(song => Difficulties.Select(difficulty => Chart(song, difficulty)))],
        },
        masterCharacterSituationMap = new() { entries = Map(5000, Card) },
    };

    /// <summary>
    /// Three goals times four difficulties give each song 12 achievements, from score_rank_easy to
    /// full_combo_expert.
    /// </summary>
    static MasterMusicGetResponse Song(uint id) => new()
    {
        musicId = id,
        musicTitle = $"Song number {id} of the lanes",
        bgmId = $"bgm{id:000}",
        bgmFile = $"{id:000}_lane",
        lyricist = "A. Writer",
        composer = "B. Player",
        arranger = "C. Builder",
        tag = "Normal",
        bandId = id % 5 + 1,
        howToGet = "Buy it in the music shop",
        jacketImage = $"jacket{id:000}",
        seq = id,
        publishedAt = 1_760_000_000_000,
        achievements = [.. from goal in (string[])["score_rank", "combo", "full_combo"]
            from difficulty in Difficulties
            select new MasterMusicAchievement
            {
                musicId = id,
                achievementType = $"{goal}_{difficulty}",
                rewardType = "star",
                quantity = 50,
            }],
    };

    /// <summary>
    /// The remainder keeps playLevel between 1 and 28: song 27 gets 28, song 28 starts again at 1,
    /// and song 300 gets 21. Each chart also carries five multi-live score rows, keyed 1 to 5.
    /// </summary>
    static MasterMusicDifficultyGetResponse Chart(uint song, string difficulty) => new()
    {
        musicId = song,
        difficulty = difficulty,
        playLevel = song % 28 + 1,
        notesQuantity = 400 + song,
        scoreS = 1_200_000,
        scoreA = 800_000,
        scoreB = 400_000,
        scoreC = 50_000,
        multiLiveScoreMap = Map(5, room => new MasterMultiLiveScore
        {
            musicId = song,
            musicDifficulty = difficulty,
            multiLiveDifficultyId = room,
            scoreS = 6_000_000,
            scoreA = 4_000_000,
            scoreB = 2_000_000,
            scoreC = 250_000,
            multiLiveDifficultyType = "daily",
        }),
    };

    /// <summary>
    /// Remainders plus one spread the cards over small id ranges that start at 1, such as 25
    /// characters and 4 rarities: card 25 has character 1 and rarity 2. The parameters rise with
    /// the level, performance from 2,090 at level 1 to 7,400 at level 60.
    /// </summary>
    static MasterCharacterSituation Card(uint id) => new()
    {
        situationId = id,
        characterId = id % 25 + 1,
        rarity = id % 4 + 1,
        gachaText = $"Line {id}: shall we play it once more?",
        attribute = "powerful",
        leaderSkillId = id % 40 + 1,
        situationSkillId = id % 90 + 1,
        parameterMap = Map(60, level => new MasterSituationParameter
        {
            situationId = id,
            level = level,
            performance = 2000 + level * 90,
            technique = 1800 + level * 85,
            visual = 1900 + level * 88,
        }),
        prefix = $"Title of card {id}",
        levelLimit = 50,
        resourceSetName = $"res{id:000000}",
        sdResourceName = $"sd{id:000000}",
        costumeId = id,
        episodes = new() { entries = [Episode(id, "standard"), Episode(id, "memorial")] },
        training = new()
        {
            situationId = id,
            trainingLevelLimit = 10,
            trainingPerformance = 300,
            trainingTechnique = 300,
            trainingVisual = 300,
            costs = Costs(),
        },
    };

    /// <summary>
    /// The type becomes part of the scenario id, so card 7 gets standard000007 and memorial000007.
    /// </summary>
    static MasterEpisode Episode(uint card, string type) => new()
    {
        episodeId = card * 2,
        episodeType = type,
        situationId = card,
        scenarioId = $"{type}{card:000000}",
        appendPerformance = 100,
        appendTechnique = 100,
        appendVisual = 100,
        releaseLevel = 20,
        costs = Costs(),
        rewards = new() { entries = [new() { resourceType = "star", quantity = 25 }] },
        title = $"An evening with card {card}",
    };

    /// <summary>
    /// Makes new objects on each call. A card calls it three times, once for its training and once
    /// for each of its two episodes, so no two rows share a list.
    /// </summary>
    static PlayerResourceList Costs() => new()
    {
        entries =
        [
            new() { resourceType = "item", resourceId = 3, quantity = 20 },
            new() { resourceType = "item", resourceId = 8, quantity = 5 },
        ],
    };

    /// <summary>
    /// Starts at 1, so Ids(3) gives 1, 2, 3 and zero is never an id; a count of 0 gives none.
    /// </summary>
    static IEnumerable<uint> Ids(int count) => Enumerable.Range(1, count).Select(id => (uint)id);

    /// <summary>
    /// Passes each key to the row function as well, so that a row can store the id it is filed
    /// under. The keys are distinct and ascending, and the constructor runs through them at once,
    /// so the rows exist when this returns.
    /// </summary>
    static OrderedDictionary<uint, T> Map<T>(int count, Func<uint, T> row) =>
        new(Ids(count).Select(id => KeyValuePair.Create(id, row(id))));
}
