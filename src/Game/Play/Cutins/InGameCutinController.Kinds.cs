using Lanelight.Content;
using static Lanelight.Play.CutinLine;

namespace Lanelight.Play;

/// <summary>How each kind of cut-in begins, goes on and is put away.</summary>
partial class InGameCutinController
{
    /// <summary>The names of the fever slots' states, by display index.</summary>
    internal static readonly (string Slot, string Init, string Active, string Finish)[] FeverSlots =
        [.. new[] { "Left", "CenterLeft", "Center", "CenterRight", "Right" }
            .Select(static side => ($"Fever{side}", $"Fever{side}Init", $"Fever{side}Active", $"Fever{side}Finish"))];

    /// <summary>The step of the cut-in on screen, and the seconds since it began.</summary>
    int seq;
    float time;

    /// <summary>What the second member will say.</summary>
    string? answer;

    /// <summary>A bit for each slot that has lit up in this fever chance.</summary>
    int feverChanceMask;

    /// <summary>Lights a member's slot in the fever chance.</summary>
    public void AddFeverChanceCutin(int characterIndex)
    {
        if ((uint)characterIndex >= FeverSlots.Length)
            return;
        feverChanceMask |= 1 << characterIndex;
        ElementFevers[characterIndex].AttachTexture(SmallPictureOf(characterIndex));
        Say(voices.Line(feverClear, characterIndex));
        Show(FeverSlots[characterIndex].Active);
    }

    void Begin(CutinTypeResource cutin)
    {
        (currentResource, seq, time) = (cutin, 0, 0);
        switch (cutin.cutinType)
        {
            case CutinType.Combo:
                BeginCombo(RandomMember());
                break;
            case CutinType.Skill:
                BeginSkill(cutin.characterIndex);
                break;
            case CutinType.FeverChanceClear:
                feverChanceMask = 0;
                AddFeverChanceCutin(cutin.characterIndex);
                break;
            case CutinType.FeverChanceFinish:
                for (var slot = 0; slot < FeverSlots.Length; slot++)
                    if (IsLit(slot))
                        Show(FeverSlots[slot].Finish);
                break;
        }
    }

    /// <summary>One calls from the right; a partner in a bond answers from the left, or else anybody.</summary>
    void BeginCombo(int caller)
    {
        var (other, isPartner) = SomeoneFor(caller);
        ElementRight.AttachTexture(SmallPictureOf(caller));
        ElementLeft.AttachTexture(SmallPictureOf(other));
        answer = isPartner ? voices.Line(comboCPRespond, caller, other) : voices.Line(comboRespond, other);
        Cheer();
        Say(isPartner ? voices.Line(comboCPStart, caller, other) : voices.Line(comboStart, caller));
        Show("ComboRightActive");
    }

    /// <summary>Somebody calls on the member whose skill it is, who then answers in a large picture.</summary>
    void BeginSkill(int member)
    {
        var (caller, isPartner) = SomeoneFor(member);
        ElementCenterBig.AttachTexture(characterBigTextureMap.GetValueOrDefault(member));
        ElementLeft.AttachTexture(SmallPictureOf(caller));
        answer = isPartner ? voices.Line(skillCPRespond, caller, member) : voices.Line(skillRespond, member);
        Say(isPartner ? voices.Line(skillCPStart, caller, member) : voices.Line(skillStart, caller));
        Show("ComboLeftActive");
    }

    void Advance(CutinType kind)
    {
        time += Time.Delta;
        switch (kind, seq)
        {
            case (CutinType.Combo, 0) when Leaves(2):
                Say(answer);
                Show("ComboLeftActive");
                Cheer();
                break;
            case (CutinType.Combo, 1) when Leaves(2):
                Show("ComboRightFinish");
                Show("ComboLeftFinish");
                break;
            case (CutinType.Skill, 0) when Leaves(2):
                Say(answer);
                Show("SkillCenterActive");
                break;
            case (CutinType.Skill, 1) when Leaves(0.05f):
                Show("ComboLeftFinishL");
                break;
            case (CutinType.Combo, 2) when Leaves(0.25f):
            case (CutinType.Skill, 2) when Leaves(2.5f):
                Finish();
                break;
            case (CutinType.FeverChanceFinish, 0) when Leaves(1):
                StopCurrentCutin();
                break;
        }
    }

    /// <summary>Goes on to the next step if this one has lasted so long.</summary>
    bool Leaves(float seconds)
    {
        if (time < seconds)
            return false;
        (seq, time) = (seq + 1, 0);
        return true;
    }

    void ResetPictures()
    {
        switch (CurrentCutin)
        {
            case CutinType.Combo or CutinType.Skill:
                Animator.Play("ComboLeftInit");
                Animator.Play(CurrentCutin == CutinType.Combo ? "ComboRightInit" : "SkillCenterInit");
                break;
            case CutinType.FeverChanceClear or CutinType.FeverChanceFinish:
                foreach (var slot in FeverSlots)
                    Animator.Play(slot.Init);
                break;
        }
    }

    void CallOutChance()
    {
        feverChanceMask = 0;
        Say(members.Length >= 3 ? voices.Line(feverStart, RhythmGameStartData.LeaderIndex) : voices.Line(feverReady, RandomMember()));
    }

    bool IsLit(int slot) => (feverChanceMask >> slot & 1) != 0;

    /// <summary>Any of those who are there; -1 when nobody is.</summary>
    int RandomMember() => members.Length == 0 ? -1 : members[Random.Shared.Next(members.Length)];

    /// <summary>A partner in a bond if one is on the stage, or else any other member.</summary>
    (int Index, bool IsPartner) SomeoneFor(int member)
    {
        if (couplingTable.GetValueOrDefault(member) is [_, ..] partners)
            return (partners[Random.Shared.Next(partners.Length)], true);
        var pick = RandomMember();
        return (pick == member && pick >= 0 ? members[(members.IndexOf(pick) + 1) % members.Length] : pick, false);
    }

    void Show(string state)
    {
        if (cutinMode != Protocol.LiveCoreSettingsProtoData.CharacterCutIn.Off)
            Animator.Play(state);
    }

    static void Cheer()
    {
        SoundManager.Instance.PlaySEOneShot("SE_RHYTHM_CUTIN_AUDIENCE");
        SoundManager.Instance.PlaySEOneShot("SE_RHYTHM_CUTIN");
    }

    static void Say(string? cue)
    {
        if (cue != null)
            SoundManager.Instance.PlayVoice(cue, 1);
    }
}
