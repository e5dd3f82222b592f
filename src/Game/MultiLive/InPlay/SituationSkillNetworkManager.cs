using Lanelight.Play;
using Lanelight.Protocol;
using MemberInfo = Lanelight.Protocol.SocketRhythmGameAllUserInfoData.MemberInfo;

namespace Lanelight.MultiLive;

/// <summary>
/// Plays every member's skill in every member's play. The master deals the five skill notes out, passes on each hit once, and gives the
/// sixth, the encore, to the best score as soon as all members but one have had their note.
/// </summary>
public sealed class SituationSkillNetworkManager : PlayPart
{
    const int Nobody = -1, EncoreNote = 6;

    /// <summary>Its own and the encore; what a member reports beyond them is ignored.</summary>
    const int MostNotesOfOne = 2;

    readonly Dictionary<int, SituationSkillMaster?> memberSkillDictionary = [];
    readonly int[] notesPassed = new int[RealTimeNetworkBase.MAX_PLAYERS];
    readonly Queue<int> untoldSkills = [];
    int skillNotePassingThroughCount;
    bool isEncoreDecided;

    public required RhythmGameNetworkManager Network { get; init; }

    /// <summary>The number of the own skill note that was hit since the last message; 0 for none.</summary>
    public int PlayedSkillNote { get; set; }

    public bool IsSkillFailed { get; set; }

    /// <summary>Whether the master has heard of a skill that no broadcast has named yet.</summary>
    public bool HasUntoldSkill => untoldSkills.Count > 0;

    SituationSkillManager Play => InGameManager_.SituationSkillManager_;

    public override void OnAwakeStart() => SetupAllMemberSkillData();

    public void ResetMemberFlagsAfterSendToMaster() => (PlayedSkillNote, IsSkillFailed) = (0, false);

    /// <summary>The master takes each state once, its own too.</summary>
    public void onReceiveMasterPlayerFromMemberInfo(MultiPlayRhythmGameSyncUserInfo member)
    {
        var (index, state) = (member.DisplayIndex, member.SocketUserInfoData);
        if (state is { PlayedSkillNote: 0, IsSkillFailed: false } || !TakeNoteOf(index))
            return;
        skillNotePassingThroughCount++;
        if (state.PlayedSkillNote == 0)
            return;
        untoldSkills.Enqueue(index);
        PlaySkillOf(index, state.PlayedSkillNote);
    }

    /// <summary>The master's word on the skills, around the members' states. One who took over before any was said deals anew.</summary>
    public SocketRhythmGameAllUserInfoData NextBroadcast(MemberInfo[] members)
    {
        if (Play.SkillCharaList.Count == 0)
            Play.DealSkillNotes();
        var played = untoldSkills.TryDequeue(out var index) ? index : Nobody;
        return new(members, played, DecideEncore(members), skillNotePassingThroughCount, [.. Play.SkillCharaList.Take(EncoreNote - 1)]);
    }

    /// <summary>A note beyond one for each member is the encore.</summary>
    public void onReceiveMemberPlayerFromAllPlayerInfo(SocketRhythmGameAllUserInfoData all)
    {
        var (passed, members) = (all.SkillNotePassingThroughCount, all.MemberInfoDictionary.Count);
        Play.SetupSkillCharaList(all.SkillCharaArray, all.EncoreSkillPlayerIndex);
        (skillNotePassingThroughCount, isEncoreDecided) = (passed, passed >= members - 1);
        if (all.SkillPlayedIndex != Nobody && TakeNoteOf(all.SkillPlayedIndex))
            PlaySkillOf(all.SkillPlayedIndex, passed > members ? EncoreNote : passed);
    }

    void SetupAllMemberSkillData()
    {
        foreach (var slot in Network.GetRoomMemberArray()?.Where(slot => !slot.IsEmpty) ?? [])
            memberSkillDictionary[slot.idx] = SituationSkillManager.GetMasterSkillData(uint.Parse(slot.ssid), (uint)slot.sslv);
    }

    SituationSkillMaster? getOtherPlayerSkill(int displayIndex) => memberSkillDictionary.GetValueOrDefault(displayIndex);

    /// <summary>Counts a skill note of that member, unless it has had all that it can have.</summary>
    bool TakeNoteOf(int displayIndex)
    {
        if (notesPassed[displayIndex] == MostNotesOfOne)
            return false;
        notesPassed[displayIndex]++;
        return true;
    }

    /// <summary>The own skill has played since its note was hit, and none plays outside the song.</summary>
    void PlaySkillOf(int displayIndex, int skillNoteIndex)
    {
        if (displayIndex != Network.GetMyDisplayIndex() && InGameManager_.GameStateCurrent_.IsPlaying()
            && getOtherPlayerSkill(displayIndex) is { } skill)
            Play.AddOtherPlayerSituationSkillToPlayListForMultiPlay(displayIndex, skill, skillNoteIndex);
    }

    /// <summary>Whom the others are told, once; the master keeps an encore of its own to itself.</summary>
    int DecideEncore(MemberInfo[] members)
    {
        if (isEncoreDecided || skillNotePassingThroughCount < members.Length - 1)
            return Nobody;
        isEncoreDecided = true;
        var best = calcHighestScorePlayerIndex(members);
        Play.SetupSkillCharaList([], best);
        return best == Network.GetMyDisplayIndex() ? Nobody : best;
    }

    /// <summary>A tie goes to the master, else to whoever came first. A member who has left can't play it.</summary>
    int calcHighestScorePlayerIndex(MemberInfo[] members) => members.Where(member => Network.IsMatchedUser(member.UserId))
        .OrderByDescending(member => (member.Score, member.UserId == Network.MyPlayer.UserId))
        .FirstOrDefault()?.DisplayIndex ?? Nobody;
}
