using Lanelight.Content;
using Lanelight.Protocol;

namespace Lanelight.Play;

/// <summary>
/// Deals the skill notes out among the members and plays the skills that they set off: one at a time, in the order in
/// which they were hit, with a short gap between.
/// </summary>
public sealed partial class SituationSkillManager : PlayComponent
{
    const int PoolSize = 8;
    const int EncoreNote = 6;
    const float GapSeconds = 0.75f;

    readonly Stack<SituationSkillData> situationSkillDataStockList =
        new([.. Enumerable.Range(0, PoolSize).Select(static _ => new SituationSkillData())]);
    readonly Queue<SituationSkillData> situationSkillDataPlayList = new(PoolSize);
    readonly List<SituationSkillMaster?> situationSkillList = [];
    readonly List<int> skillCharaList = new(EncoreNote);
    Action<SituationSkillData, bool>? onPlaySkill;
    Action? onFinishSkill;

    /// <summary>Seconds left of the playing skill, or of the gap after it.</summary>
    float skillTimer;
    long triggerFrame;

    /// <summary>Whether a skill plays or the gap after one still lasts.</summary>
    bool isBusy;

    /// <summary>Whether the sixth skill note began this run of skills; those that waited behind another one count with it.</summary>
    bool isEncore;

    /// <summary>The player has hit a skill note or failed it: whose it was, or -1, and whether it was hit.</summary>
    public event Action<int, bool>? SkillNoteJudged;

    public SituationSkillData? CurrentPlayingSkillData { get; private set; }

    /// <summary>Of the playing skill, or of the gap after it.</summary>
    public float SecondsLeft => skillTimer;

    /// <summary>By deck position; in a co-op play only the own leader's. None where the tables lack a skill.</summary>
    public IReadOnlyList<SituationSkillMaster?> SituationSkillList => situationSkillList;

    /// <summary>Whose skill each skill note sets off, by display index. A room's member has none until the master has told.</summary>
    public IReadOnlyList<int> SkillCharaList => skillCharaList;

    IPlayRoom? Room => InGameManager_.Room;

    public void ExecAwakeStart()
    {
        var start = RhythmGameStartData.Instance;
        var members =
            Room == null ? start.DeckUserSituationArray : start.DeckUserSituationArray.Skip(RhythmGameStartData.LeaderIndex).Take(1);
        situationSkillList.AddRange(start.RhythmGameMode == RhythmGameMode.Debug
            ? Enumerable.Range(1, GameDefine.DeckMemberMaxCount).Select(static id => GetMasterSkillData((uint)id, 1))
            : members.Select(static member => GetMasterSkillData(member.SituationSkillId, member.SituationSkillLevel)));
        if (Room is not { IsMaster: false })
            DealSkillNotes();
    }

    /// <summary>Puts other skills in place of the deck's, by deck position.</summary>
    public void ReplaceSkills(IEnumerable<SituationSkillMaster> skills)
    {
        situationSkillList.Clear();
        situationSkillList.AddRange(skills);
    }

    /// <summary>The listener gets the skill that begins, and true for an encore that hasn't waited behind another skill.</summary>
    public void RegisterPlaySituationSkillCallback(Action<SituationSkillData, bool> callback) => onPlaySkill += callback;

    public void RegisterFinishSituationSkillCallback(Action callback) => onFinishSkill += callback;

    public int GetMyDisplayIndex() => Room?.GetMyDisplayIndex() ?? RhythmGameStartData.LeaderIndex;

    /// <summary>Whether this player's skill hangs on a skill note; in a co-op play they are dealt out.</summary>
    public bool IsOwnSkillNote(int skillNoteIndex) => Room == null || OwnerOf(skillNoteIndex) == GetMyDisplayIndex();

    /// <summary>The player hit a skill note well enough. A note beyond the sixth, or a member without a skill, sets nothing off.</summary>
    public void AddSituationSkillToPlayList(int skillNoteIndex)
    {
        if (InGameManager_.IsRehearsing)
            return;
        var member = Room?.GetMyDisplayIndex() ?? OwnerOf(skillNoteIndex);
        Room?.PlayedSkillNote = skillNoteIndex;
        SkillNoteJudged?.Invoke(member, true);
        if (situationSkillList.ElementAtOrDefault(Room == null ? member : 0) is { } skill)
            Enqueue(member, skill, skillNoteIndex);
    }

    /// <summary>The player let a skill note pass, or hit it badly.</summary>
    public void SkillNoteFailed()
    {
        if (InGameManager_.IsRehearsing)
            return;
        Room?.IsSkillFailed = true;
        SkillNoteJudged?.Invoke(-1, false);
    }

    public void AddOtherPlayerSituationSkillToPlayListForMultiPlay(int playerIndex, SituationSkillMaster skill, int skillNoteIndex) =>
        Enqueue(playerIndex, skill, skillNoteIndex);

    /// <summary>The room's master learns who plays the sixth skill note.</summary>
    public void SetEncoreSkillChara(int playerIndex)
    {
        if (skillCharaList.Count == EncoreNote - 1)
            skillCharaList.Add(playerIndex);
        else
            Log.Error($"The encore belongs to the sixth skill note, but {skillCharaList.Count} have an owner");
    }

    /// <summary>A room's member takes over the master's order once, and the encore if it is his.</summary>
    public void SetupSkillCharaList(ReadOnlySpan<int> order, int encorePlayerIndex)
    {
        if (skillCharaList.Count == 0)
            skillCharaList.AddRange(order);
        if (encorePlayerIndex == GetMyDisplayIndex() && skillCharaList.Count == EncoreNote - 1)
            skillCharaList.Add(encorePlayerIndex);
    }

    /// <summary>The timer runs after the play's pass, and rests while the play waits for the player.</summary>
    protected override void OnLateUpdate()
    {
        if (!isBusy || triggerFrame == Time.Frame || InGameManager_.GameStateCurrent_.IsHeld())
            return;
        if (skillTimer > 0)
            skillTimer -= Time.Delta;
        else if (CurrentPlayingSkillData != null)
            Finish();
        else if (isBusy = situationSkillDataPlayList.Count > 0)
            Trigger();
    }

    /// <summary>Each member once, in an order by chance; a player alone gets the leader's skill again as the encore.</summary>
    internal void DealSkillNotes()
    {
        skillCharaList.AddRange(Enumerable.Range(0, GameDefine.DeckMemberMaxCount));
        for (var position = 0; position < skillCharaList.Count; position++)
        {
            var member = skillCharaList[position];
            skillCharaList.RemoveAt(position);
            skillCharaList.Insert(Random.Shared.Next(skillCharaList.Count), member);
        }
        if (Room == null)
            skillCharaList.Add(RhythmGameStartData.LeaderIndex);
    }

    int OwnerOf(int skillNoteIndex) =>
        skillNoteIndex >= 1 && skillNoteIndex <= skillCharaList.Count ? skillCharaList[skillNoteIndex - 1] : -1;

    void Enqueue(int charaIndex, SituationSkillMaster skill, int skillNoteIndex)
    {
        if (!situationSkillDataStockList.TryPop(out var data))
        {
            Log.Error("More skills wait at once than there are places");
            return;
        }
        (data.skill, data.charaIndex) = (skill, charaIndex);
        situationSkillDataPlayList.Enqueue(data);
        if (isBusy)
            return;
        isEncore = skillNoteIndex == EncoreNote;
        Trigger();
    }

    void Trigger()
    {
        var data = CurrentPlayingSkillData = situationSkillDataPlayList.Dequeue();
        (isBusy, skillTimer, triggerFrame) = (true, data.skill!.duration, Time.Frame);
        SoundManager.Instance.PlaySEOneShot("SE_RHYTHM_CUTIN_AUDIENCE");
        SoundManager.Instance.PlaySEOneShot("SE_RHYTHM_CUTIN_SKILL");
        onPlaySkill?.Invoke(data, isEncore);
        if (data.skill.onceEffect is { onceEffectType: SituationSkillOnceEffectType.life } effect)
            ChangeLife(effect);
    }

    void ChangeLife(SituationSkillOnceEffect effect)
    {
        var record = InGameManager_.InGameRecord_;
        if (effect.onceEffectValueType == SituationSkillValueType.real_value)
            record.AddIPower(effect.onceEffectValue);
        else if (effect.onceEffectValueType == SituationSkillValueType.rate)
            record.AddIPower(record.PlayerMaxLife * effect.onceEffectValue / 100);
        else
            Log.Error("A skill changes life by neither a number nor a rate");
        InGameManager_.ShowLife();
    }

    void Finish()
    {
        onFinishSkill?.Invoke();
        CurrentPlayingSkillData!.skill = null;
        situationSkillDataStockList.Push(CurrentPlayingSkillData);
        (CurrentPlayingSkillData, skillTimer) = (null, GapSeconds);
    }
}
