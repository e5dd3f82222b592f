/*
 * Answers as the room of a co-op play and acts for the absent players. OnAwakeEnd must run first:
 * it queues the chart's skill notes and looks up the others' skills. From then on ExecUpdate
 * starts a skill when the music reaches its note, and derives the others' fever points from the
 * player's own.
 */
namespace Lanelight.Play;

/// <summary>
/// A co-op room without a network, for a play that is started without the menus: the deck's members take the seats.
/// The others hit all their skill notes and collect fever points a little faster than the player.
/// </summary>
sealed class PracticeRoom(int players) : PlayPart, IPlayRoom
{
    /// <summary>
    /// Holds the notes in chart order; only the head is compared with the music, so a later note
    /// waits behind it.
    /// </summary>
    readonly Queue<NoteInformation> skillNotes = [];
    /// <summary>
    /// Keyed by seat. The player's own seat is left out, which keeps PlayOthersSkill from starting
    /// the player's skill.
    /// </summary>
    readonly Dictionary<int, SituationSkillMaster?> skills = [];

    public IReadOnlyList<StageMember> Members =>
        field ??= [.. StageMember.OfDeck(RhythmGameStartData.Instance).Take(players).Select(Seat)];

    public bool IsMaster => true;

    public int PlayedSkillNote { get; set; }

    public bool IsSkillFailed { get; set; }

    SituationSkillManager Skills => InGameManager_.SituationSkillManager_;

    public bool HasBegun(StageMember member) => true;

    /// <summary>
    /// The leader's place, or the last seat when there are fewer: leader index 2 with two players
    /// gives seat 1.
    /// </summary>
    public int GetMyDisplayIndex() => Math.Min(RhythmGameStartData.LeaderIndex, players - 1);

    public override void OnAwakeEnd()
    {
        Skills.SetEncoreSkillChara(GetMyDisplayIndex());
        foreach (var (index, member) in RhythmGameStartData.Instance.DeckUserSituationArray.Take(players).Index())
            if (index != GetMyDisplayIndex())
                skills[index] = SituationSkillManager.GetMasterSkillData(member.SituationSkillId, member.SituationSkillLevel);
        foreach (var note in InGameManager_.NoteManager_.Chart.Moments.SelectMany(static moment => moment.informationList_))
            if (note.SkillNoteIndex > 0)
                skillNotes.Enqueue(note);
    }

    public override void ExecUpdate(float deltaTime)
    {
        // At most one note is taken in each update; a second one that is due follows in the next.
        if (skillNotes.TryPeek(out var note) && note.AbsolutePos <= InGameManager_.NoteManager_.MusicPos)
            PlayOthersSkill(skillNotes.Dequeue().SkillNoteIndex);

        var fever = InGameManager_.FeverTimeManager;
        for (var seat = 0; seat < players; seat++)
            if (seat != GetMyDisplayIndex())
                fever.UpdateFeverPointForOneMember(seat, fever.MyFeverPoint * (12 + 2 * seat) / 10);
        fever.GetFeverPointFromMaster(GetMyDisplayIndex());
    }

    /// <summary>
    /// The others get user ids counted down from the largest value, so that they differ from one
    /// another; the player keeps the real one.
    /// </summary>
    StageMember Seat(StageMember member) => member.Index == GetMyDisplayIndex()
        ? member with { UserName = FirstName(member) }
        : member with { UserName = FirstName(member), UserId = ulong.MaxValue - (ulong)member.Index };

    static string FirstName(StageMember member) => SituationSkillDisplayManager.FirstNameOf(member.SituationId);

    void PlayOthersSkill(int number)
    {
        // Numbers start at 1, the list at 0. A number beyond the list, the player's seat or a
        // skill that wasn't found starts nothing.
        if (number <= Skills.SkillCharaList.Count && Skills.SkillCharaList[number - 1] is var seat &&
            skills.GetValueOrDefault(seat) is { } skill)
            Skills.AddOtherPlayerSituationSkillToPlayListForMultiPlay(seat, skill, number);
    }
}
