using System.Collections;
using Lanelight.Protocol;
using static Lanelight.Play.InGameSDChara;

namespace Lanelight.Play;

/// <summary>
/// Puts the members on the stage and lets them follow the play: they play on the beat, move as the command chart says,
/// answer the notes of their lanes and stagger when the life runs low. Spotlights follow the chart and the skills.
/// </summary>
public sealed class InGameSDCharaContoller : PlayPart
{
    /// <summary>What moves the members between their notes: the beat, or the command chart.</summary>
    public enum SyncMode { BPM, CommandBms }

    public enum FeverState { None, FeverChance, FeverLevel1, FeverLevel2, FeverFailed }

    const float LOAD_TIMEOUT = 5;
    const float NameFade = 0.5f, NameSeconds = 3;

    static readonly Color startColor = new(0.12f, 0.12f, 0.12f), defaultColor = new(0.8f, 0.77f, 0.86f);

    /// <summary>In the order in which they were loaded.</summary>
    readonly List<InGameSDChara> present = [];
    readonly InGameSDChara?[] sdCharacters = new InGameSDChara?[GameDefine.DeckMemberMaxCount];

    /// <summary>Whom the command chart wants in a spotlight.</summary>
    readonly bool[] isFeatured = new bool[GameDefine.DeckMemberMaxCount];
    InGameSDChara? myChara;
    FeverState currentSDFeverState;

    public required Func<InGameSDChara> SdCharaTemplate { get; init; }

    /// <summary>Five, from the left.</summary>
    public required SceneObject[] StandPoints { get; init; }
    public required Panel Panel { get; init; }

    public SyncMode AnimationSyncMode { get; set; }

    /// <summary>The member of a display index; none for an empty place.</summary>
    public InGameSDChara? this[int index] => (uint)index < sdCharacters.Length ? sdCharacters[index] : null;

    public override void OnAwakeStart()
    {
        var play = InGameManager_;
        play.SituationSkillManager_.RegisterPlaySituationSkillCallback(OnStartSkill);
        play.SituationSkillManager_.RegisterFinishSituationSkillCallback(OnFinishSkill);
        play.FeverTimeManager.RegisterCallbackFeverTimeCommandChanged(onFeverCommandChanged);
        play.FeverTimeManager.RegisterCallbackFeverStatePassConditionsChanged(onPassConditionsChanged);
        play.StageCommandManager.OnBpm2Beat += onBpm2Beat;
        play.OnJudgeNote += onJudgeNote;
        play.OnLifeChanged += UpdateMyLife;
    }

    public override IEnumerator LoadResources()
    {
        foreach (var member in InGameManager_.Members)
            LoadCharacter(member);
        return WaitAllLoadCompleted();
    }

    public void LoadCharacter(StageMember member)
    {
        var chara = SdCharaTemplate();
        chara.Object.Name = $"SDChara{member.UserId}-{member.SituationId}-{member.SdResourceName}";
        Object.AddChild(chara.Object.SetLayerBelow(Object.Layer));
        // Names stand before the lanes; they are gone when the first note comes.
        chara.NamePlate.Object.SetLayerBelow(RenderLayer.UI);
        chara.Initialize(member.UserId, member.UserName, member.Index);
        chara.Load(member.SdResourceName, StandPointOf(member));
        chara.HideName();
        chara.IsNPC = present.Exists(other => other.UserId == member.UserId);
        if (chara is { IsNPC: false, IsMine: true })
            myChara = chara;
        present.Add(sdCharacters[member.Index] = chara);
    }

    /// <summary>A figure that takes too long doesn't hold the play up.</summary>
    public IEnumerator WaitAllLoadCompleted()
    {
        for (var waited = 0f; !present.TrueForAll(static chara => chara.CurrentObjectStatus == ObjectStatus.Ready); waited += Time.Delta)
        {
            if (waited >= LOAD_TIMEOUT)
            {
                Log.Error("[InGameSDCharaContoller]waitAllLoadCompleted Timeout.");
                yield break;
            }
            yield return null;
        }
        foreach (var chara in present)
            chara.ColorChanger.Set(startColor);
    }

    /// <summary>Still in the dark, all go once through the poses and faces of their motions.</summary>
    public override IEnumerator Rehearse()
    {
        foreach (var motion in (string[])["chara_jumpMNoAnim", "chara_note_spin", "chara_skill", "chara_point", "chara_pinch"])
        {
            foreach (var chara in present)
                chara.Body.Play(motion, 0.3f);
            yield return null;
        }
        present.ForEach(static chara => chara.FeverChanceSucccess());
        yield return null;
        present.ForEach(static chara => chara.StopFeverChance());
        present.ForEach(static chara => chara.Body.Stop());
    }

    /// <summary>The members step out of the dark; in a co-op play their players' names show for a while.</summary>
    public override void IntroAnimation()
    {
        foreach (var chara in present)
            chara.ColorChanger.Play(defaultColor, 0.25f, 1.25f);
        if (InGameManager_.Room != null)
            StartRoutine(IntroducePlayers());
    }

    public override void ExecUpdate(float deltaTime)
    {
        var notes = InGameManager_.NoteManager_;
        foreach (var chara in present)
            chara.Body.KeepTime(notes.MusicBeats, 60f / notes.CurrentBpm);
    }

    /// <summary>They stop playing and take a bow.</summary>
    public override void OutroAnimation()
    {
        foreach (var chara in present)
        {
            chara.Body.StopPlaying();
            chara.PlayAnimation("chara_bow");
            chara.SpotLight.Active();
        }
    }

    public void ShowNames(float duration, float delay)
    {
        foreach (var chara in present)
            if (!chara.IsNPC)
                chara.ShowName(duration, delay);
    }

    public void HideNames(float duration, float delay)
    {
        foreach (var chara in present)
            chara.HideName(duration, delay);
    }

    /// <summary>Alone, all five share the player's life; in a co-op play only the own member has it.</summary>
    public void UpdateMyLife(int current, int max)
    {
        if (InGameManager_.Room != null)
            UpdateLife(myChara?.ShowIndex ?? 0, current, max);
        else
            foreach (var chara in present)
                UpdateLife(chara.ShowIndex, current, max);
    }

    public void UpdateLife(int targetIndex, int current, int max) => this[targetIndex]?.LifeRate = (float)current / max;

    /// <summary>The lives of the master's broadcast.</summary>
    public void UpdateLifeRateForMember(IEnumerable<(int DisplayIndex, int Life, int MaxLife)> members)
    {
        foreach (var (index, life, max) in members)
            UpdateLife(index, life, max);
    }

    /// <summary>A motion is dropped when its member is busy with another.</summary>
    public void OnExecuteCommandNote(CommandNoteInformation commandNote)
    {
        var (index, command) = (commandNote.TargetSdCharaIndex, commandNote.SoundValue);
        if (index < 0)
            return;
        if (command is "spot_on" or "spot_off")
        {
            isFeatured[index] = command == "spot_on";
            AimSpotLights(InGameManager_.SituationSkillManager_.CurrentPlayingSkillData?.charaIndex);
        }
        else if (command.StartsWith("chara_", StringComparison.Ordinal))
        {
            AnimationSyncMode = SyncMode.CommandBms;
            if (this[index] is { CurrentActionStatus: ActionStatus.Normal } chara)
                chara.PlayAnimation(command);
        }
    }

    /// <summary>The band holds still while the play waits for the player.</summary>
    protected override void OnUpdate()
    {
        foreach (var chara in present)
            chara.Body.Speed = InGameManager_.GameStateCurrent_.IsHeld() ? 0 : 1;
    }

    /// <summary>Fewer than five stand around the middle, and leave it free when they are two or four.</summary>
    SceneObject StandPointOf(StageMember member)
    {
        var members = InGameManager_.Members;
        ReadOnlySpan<int> points = members.Count switch { 1 => [2], 2 => [1, 3], 3 => [1, 2, 3], 4 => [0, 1, 3, 4], _ => [0, 1, 2, 3, 4] };
        return StandPoints[points[members.Count(other => other.Index < member.Index)]];
    }

    IEnumerator IntroducePlayers()
    {
        ShowNames(NameFade, 0);
        yield return Wait.Seconds(NameSeconds);
        HideNames(NameFade, 0);
    }

    void OnStartSkill(SituationSkillData data, bool isEncore) => AimSpotLights(data.charaIndex);

    void OnFinishSkill() => AimSpotLights(null);

    /// <summary>A skill's member has the light alone; else those have it whom the chart features.</summary>
    void AimSpotLights(int? skillMember)
    {
        foreach (var chara in present)
        {
            var isLit = skillMember is { } index ? chara.ShowIndex == index : isFeatured[chara.ShowIndex];
            if (isLit && !chara.SpotLight.IsActive)
                chara.SpotLight.Active();
            else if (!isLit && chara.SpotLight.IsActive)
                chara.SpotLight.Deactive();
        }
    }

    /// <summary>The five inner lanes belong to the five members.</summary>
    void onJudgeNote(ButtonType lane, JudgeNoteType type, NoteResultType result, bool isSync)
    {
        if (this[(int)lane - 1] is not { } chara || (result == NoteResultType.Miss && type != JudgeNoteType.LongMiss))
            return;
        switch (type)
        {
            case JudgeNoteType.Normal when isSync: chara.PlayEffectSyncNote(); break;
            case JudgeNoteType.LongMiss: chara.PlayEffectMissLongNote(); break;
            case JudgeNoteType.LongEnd: chara.PlayEffectAfterLongNote(); break;
            case JudgeNoteType.Flick or JudgeNoteType.LongEndFlick: chara.PlayEffectFlickNote(); break;
            case JudgeNoteType.LongFront: chara.PlayEffectStartLongNote(); break;
            case JudgeNoteType.Slide: chara.PlayEffectSlideNote(); break;
        }
    }

    /// <summary>In a fever all jump; without a command chart they nod the rest of the time.</summary>
    void onBpm2Beat()
    {
        var isFever = currentSDFeverState is FeverState.FeverLevel1 or FeverState.FeverLevel2;
        foreach (var chara in present)
        {
            var isFree = chara.CurrentActionStatus == ActionStatus.Normal;
            if (isFever && isFree)
                chara.PlayAnimation("chara_jumpMNoAnim");
            else if (!isFever && AnimationSyncMode == SyncMode.BPM && (isFree || chara.IsFeverChanceSuccess))
                chara.PlayAnimation("chara_zun");
        }
    }

    /// <summary>During a fever chance the members stand before the cover that darkens the stage.</summary>
    void onFeverCommandChanged(GameCommandType command, FeverTimeState before, FeverTimeState after)
    {
        currentSDFeverState = command switch
        {
            GameCommandType.FeverReady => before == FeverTimeState.FeverTimeFailed ? FeverState.FeverFailed : FeverState.FeverChance,
            GameCommandType.FeverStart => after == FeverTimeState.FeverTimeFailed ? FeverState.FeverFailed : FeverState.FeverLevel1,
            _ => FeverState.None,
        };
        Panel.StartingQueue = currentSDFeverState == FeverState.FeverChance ? StageQueue.BandBeforeCover : StageQueue.Band;
        if (command != GameCommandType.FeverReady)
            foreach (var chara in present)
                chara.StopFeverChance();
    }

    void onPassConditionsChanged(int index, FeverTimeState state, int rest)
    {
        if (currentSDFeverState == FeverState.FeverChance && rest <= 0)
            this[index]?.FeverChanceSucccess();
    }
}
