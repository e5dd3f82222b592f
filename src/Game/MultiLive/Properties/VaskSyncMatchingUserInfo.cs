using Lanelight.Cards;
using Lanelight.Client;
using Lanelight.MultiLive.Rooms;
using Lanelight.Play;
using Lanelight.Protocol;
using static Lanelight.Protocol.PlayerKeys;

namespace Lanelight.MultiLive;

/// <summary>
/// A member as its properties describe it at one moment. Whatever the member has written, a snapshot holds only what can be shown and
/// played: its proven account, a short name, and a card, figure, song and difficulty that exist.
/// </summary>
public sealed record VaskSyncMatchingUserInfo
{
    const float HighestBondsRate = 3;

    /// <summary>The player at this machine, with the leader of the main deck.</summary>
    public VaskSyncMatchingUserInfo(UserGamedata user, string name, UserSituation leader)
    {
        (NumericalUserId, userName, rank, DegreeId) = (user.userId, name, $"{user.rank}", $"{user.degree}");
        (Leader, Party, SituationSkillLevel) = (CardOf(leader.situationId), StartRoomPlayerParty.Of(leader), (int)leader.skillLevel);
        sdResourceName = FigureOf(Leader, CostumeUtility.GetEquipSDCharaBundleName(leader.situationId));
        bondsEffectSkillEffectRateValue = BondsEffectManager.GetSkillEffectUpRate(Leader.characterId);
    }

    public VaskSyncMatchingUserInfo(RoomPlayer player)
    {
        var told = player.Properties;
        (Player, NumericalUserId, userName) = (player, player.UserId, NameOf(player));
        (rank, DegreeId) = ($"{told.Id(KEY_USER_RANK)}", $"{told.Id(KEY_DEGREE_ID)}");
        Leader = CardOf(told.Id(KEY_LEADER_SITUATION_ID));
        Party = PartyOf(Leader, MultiPlayUtil.DeserializeRoomPlayerParty(told.Text(KEY_MY_PARTY_INFO_JSON)));
        SituationSkillLevel = SkillLevelOf(Leader, told.Int(KEY_SITUATION_SKILL_LEVEL));
        sdResourceName = FigureOf(Leader, told.Text(KEY_LEADER_SD_RESOURCE_NAME));
        bondsEffectSkillEffectRateValue = BondsRateOf(told[KEY_BONDS_EFFECT_SKILL_EFFECT_RATE_VALUE] as float? ?? 1);
        (multiPlayState, rhythmGameScore) = (told.Int(KEY_MULTI_PLAY_STATE), told.Int(KEY_RHYTHM_GAME_SCORE));
        musicDifficulty = (DifficultyType)Math.Clamp(told.Int(KEY_MUSIC_DIFFICULTY), 0, (int)DifficultyType.expert);
        (SelectedMusicId, MusicRandomSelect) = (SongOf(told, multiPlayState), told[KEY_MUSIC_RANDOM_SELECT] is true);
    }

    /// <summary>The player as the last answer of the server has left them.</summary>
    public static VaskSyncMatchingUserInfo Mine => new(UserDataManager.Instance.UserInfo!,
        UserDataManager.Instance.RegistrationInfo?.userName ?? "", DeckUtility.GetCurrentDeckLeaderUserSituation()!);

    /// <summary>Whom it was read from; none for the snapshot that is made before connecting.</summary>
    public RoomPlayer? Player { get; }

    public ulong NumericalUserId { get; }
    public string userId => $"{NumericalUserId}";

    /// <summary>Written by a player: for a label that shows it as written.</summary>
    public string userName { get; }
    public string rank { get; }

    /// <summary>The tables may lack it.</summary>
    public string DegreeId { get; init; }

    public MasterCharacterSituation Leader { get; }
    public string leaderSituationId => $"{Leader.situationId}";
    public StartRoomPlayerParty Party { get; }
    public string myPartyInfoJson => MultiPlayUtil.SerializeRoomPlayerParty(Party);
    public uint LeaderLevel => uint.Parse(Party.lslv);
    public string sdResourceName { get; }

    public string situationSkillId => $"{Leader.situationSkillId}";
    public int SituationSkillLevel { get; init; }
    public float bondsEffectSkillEffectRateValue { get; }

    public int multiPlayState { get; }
    public int rhythmGameScore { get; }
    public DifficultyType musicDifficulty { get; }

    /// <summary>Empty until the member has chosen.</summary>
    public string SelectedMusicId { get; } = "";
    public bool MusicRandomSelect { get; }

    static SuiteMasterGetResponse Master => MasterDataManager.Instance.LoadMasterData()!;

    public VaskSyncMatchingUserInfo Copy() => this with { };

    /// <summary>One line of the length that a name may have.</summary>
    public static string NameOf(RoomPlayer player) => NameOf(player.Properties.Text(KEY_USER_NAME));

    public static string NameOf(string written) =>
        string.Concat(written.EnumerateRunes().Where(letter => !System.Text.Rune.IsControl(letter)).Take(GameDefine.USER_NAME_LENGTH));

    /// <summary>The first card of the tables stands in for one that they lack.</summary>
    internal static MasterCharacterSituation CardOf(uint id) =>
        DeckUtility.GetMasterSituationData(id) ?? Master.masterCharacterSituationMap!.entries!.GetAt(0).Value;

    internal static int SkillLevelOf(MasterCharacterSituation card, int level) =>
        Math.Clamp(level, 1, Math.Max(1, (int)new CardGrowth(Master, card, new()).SkillLevelLimit));

    internal static float BondsRateOf(float rate) => Math.Clamp(rate, 1, HighestBondsRate);

    /// <summary>Replaces the player's table with a member who has done nothing yet.</summary>
    internal void WriteTo(RoomProperties table)
    {
        table.Clear();
        table[KEY_MULTI_PLAY_STATE] = 0;
        table[KEY_MUSIC_DIFFICULTY] = DifficultyType.easy;
        table[KEY_MUSIC_RANDOM_SELECT] = false;
        table[KEY_RHYTHM_GAME_SCORE] = rhythmGameScore;
        Describe(table);
    }

    /// <summary>Writes who the member is, and leaves in the table what it does.</summary>
    internal void Describe(RoomProperties table)
    {
        table[KEY_USER_ID] = userId;
        table[KEY_USER_NAME] = userName;
        table[KEY_LEADER_SITUATION_ID] = leaderSituationId;
        table[KEY_USER_RANK] = rank;
        table[KEY_MY_PARTY_INFO_JSON] = myPartyInfoJson;
        table[KEY_SITUATION_SKILL_ID] = situationSkillId;
        table[KEY_BONDS_EFFECT_SKILL_EFFECT_RATE_VALUE] = bondsEffectSkillEffectRateValue;
        table[KEY_DEGREE_ID] = DegreeId;
        table[KEY_LEADER_SD_RESOURCE_NAME] = sdResourceName;
        table[KEY_SITUATION_SKILL_LEVEL] = SituationSkillLevel;
    }

    static StartRoomPlayerParty PartyOf(MasterCharacterSituation card, StartRoomPlayerParty told)
    {
        var level = uint.TryParse(told.lslv, out var number) && card.parameterMap!.ContainsKey(number) ? number : 1;
        var isTrained = card.training != null && told.lsts == nameof(SituationSpecialTrainingStatus.done);
        var picture = isTrained && told.lis == nameof(SituationSpecialTrainingResourceStatus.after_training)
            ? SituationSpecialTrainingResourceStatus.after_training
            : SituationSpecialTrainingResourceStatus.normal;
        return new($"{level}", isTrained ? told.lsts : nameof(SituationSpecialTrainingStatus.not_doing), $"{picture}");
    }

    /// <summary>The name becomes part of a bundle's path, so it must be that of one of the character's costumes.</summary>
    static string FigureOf(MasterCharacterSituation card, string name) =>
        Master.masterCostumeMap!.entries!.Values.Any(costume => costume.characterId == card.characterId && costume.sdResourceName == name)
            ? name
            : card.sdResourceName ?? "";

    /// <summary>A member who says that it has chosen has a song: the first one, when it names none that exists.</summary>
    static string SongOf(RoomProperties told, int state)
    {
        var (songs, id) = (Master.masterMusicList!.entries!, told.Id(KEY_SELECTED_MUSIC_ID));
        if (songs.Any(song => song.musicId == id))
            return $"{id}";
        return MultiPlayState.CheckMultiPlayState(state, MultiPlayState.MULTIPLAY_STATE_SELECTED_MUSIC) ? $"{songs[0].musicId}" : "";
    }
}
