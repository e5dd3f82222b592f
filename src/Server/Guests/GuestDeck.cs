/*
 * Turns a ranking profile into what a guest needs to play. GuestHost compares Power with a room's
 * requirement and prefers weak decks; Guest sends Introduce when it joins and later uses the
 * difficulty to pick its chart. Power is computed once, on construction, so the master tables must
 * know each card of the profile by then.
 */
using System.Text.Json;
using Lanelight.Protocol;
using Lanelight.Protocol.Rooms;
using static Lanelight.Protocol.PlayerKeys;

namespace Lanelight.Server.Guests;

/// <summary>What a guest brings into a room.</summary>
sealed class GuestDeck(RankingUser profile, SuiteMasterGetResponse master)
{
    /// <summary>
    /// The order must match the numbers of Difficulty, which index this array: rank 16 gives 2, so
    /// "hard".
    /// </summary>
    static readonly string[] Difficulties = ["easy", "normal", "hard", "expert"];

    public ulong UserId => profile.userId;

    /// <summary>All parameters of the five cards.</summary>
    public long Power { get; } =
        profile.userSituationList!.Sum(owned => PowerOf(master.masterCharacterSituationMap!.Get(owned.situationId)!, owned));

    /// <summary>From 0 for easy to 3 for expert: who has played longer plays harder charts.</summary>
    public int Difficulty => profile.rankLevel switch { < 8 => 0, < 16 => 1, < 45 => 2, _ => 3 };

    public string DifficultyName => Difficulties[Difficulty];

    /// <summary>The properties that a game publishes for its player.</summary>
    public Introduction Introduce()
    {
        // The first card is the leader, so the profile needs at least one, although Power would
        // accept an empty list.
        var leader = profile.userSituationList![0];
        var card = master.masterCharacterSituationMap!.Get(leader.situationId)!;
        // The song difficulty starts at 0 whatever the deck's own is; Guest publishes the real one
        // once the song is drawn.
        Dictionary<string, object?> table = new()
        {
            [KEY_MULTI_PLAY_STATE] = MultiPlayState.MULTIPLAY_STATE_LOBBY,
            [KEY_USER_ID] = $"{profile.userId}",
            [KEY_USER_NAME] = profile.name,
            [KEY_LEADER_SITUATION_ID] = $"{card.situationId}",
            [KEY_USER_RANK] = $"{profile.rankLevel}",
            [KEY_MY_PARTY_INFO_JSON] = JsonSerializer.Serialize(StartRoomPlayerParty.Of(leader)),
            [KEY_MUSIC_DIFFICULTY] = 0,
            [KEY_SITUATION_SKILL_ID] = $"{card.situationSkillId}",
            [KEY_BONDS_EFFECT_SKILL_EFFECT_RATE_VALUE] = 1f,
            [KEY_MUSIC_RANDOM_SELECT] = false,
            [KEY_RHYTHM_GAME_SCORE] = 0,
            [KEY_DEGREE_ID] = $"{profile.degreeId}",
            [KEY_LEADER_SD_RESOURCE_NAME] = card.sdResourceName,
            [KEY_SITUATION_SKILL_LEVEL] = (int)leader.skillLevel,
        };
        return new(profile.name!, table.ToDictionary(entry => entry.Key, entry => RoomValue.Of(entry.Value)));
    }

    static long PowerOf(MasterCharacterSituation card, UserSituation owned)
    {
        // Training counts only above the level limit: with a limit of 50, a card at level 50 has
        // just its grown parameters, and one at 51 adds the three training values, if the card has
        // any. The parameter map needs an entry for the exact level.
        var (grown, training) = (card.parameterMap![owned.level], owned.level > card.levelLimit ? card.training : null);
        return grown.performance + grown.technique + grown.visual
            + (training == null ? 0 : training.trainingPerformance + training.trainingTechnique + training.trainingVisual);
    }
}
