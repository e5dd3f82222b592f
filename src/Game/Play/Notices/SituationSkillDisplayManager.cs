using Lanelight.Cards;
using Lanelight.Client;
using Lanelight.Protocol;

namespace Lanelight.Play;

/// <summary>Announces each skill that begins. All its words are put together before the music.</summary>
public sealed class SituationSkillDisplayManager : PlayPart
{
    (string Name, string Skill, string Encore)[] wordsByMember = [];

    public required InGameStackNoticeManager StackNoticeManager { get; init; }

    SkillNoticePlayer Notice => StackNoticeManager.SkillPlayer;

    /// <summary>The first name of a card's character; empty when the tables lack one of them.</summary>
    public static string FirstNameOf(uint situationId) =>
        DeckUtility.GetMasterSituationData(situationId) is { } card
            ? MasterDataManager.Instance.GetMasterCharacterInfo(card.characterId)?.firstName ?? ""
            : "";

    public override void OnAwakeStart() => wordsByMember = [.. Enumerable.Range(0, GameDefine.DeckMemberMaxCount).Select(WordsOf)];

    /// <summary>Each of the deck's notices is drawn once, so that its letters are there when it is needed.</summary>
    public override System.Collections.IEnumerator Rehearse()
    {
        var panel = StackNoticeManager.Get<Panel>()!;
        panel.Alpha = Rehearsal.Faint;
        Notice.Play();
        // Other players' skills aren't known yet; the labels make room for longer words than any.
        var longest = new string('x', 80);
        Notice.NameLabel.Text = longest;
        StackNoticeManager.SetUpSkill(longest, longest, longest);
        foreach (var (member, skill) in InGameManager_.SituationSkillManager_.SituationSkillList.Index())
        {
            if (skill == null)
                continue;
            Introduce(new SituationSkillData { skill = skill, charaIndex = member });
            StackNoticeManager.SetUpSkill(wordsByMember[member].Skill + wordsByMember[member].Encore, skill.skillName,
                skill.simpleDescription);
            yield return Wait.Seconds(0.03f);
        }
        Notice.OnAnimationEnd();
        panel.Alpha = 1;
    }

    public override void OnAwakeEnd() => InGameManager_.SituationSkillManager_.RegisterPlaySituationSkillCallback(OnStartSituationSkill);

    void OnStartSituationSkill(SituationSkillData data, bool isEncore)
    {
        Introduce(data);
        var (_, plain, encore) = wordsByMember[data.charaIndex];
        StackNoticeManager.Play(isEncore ? encore : plain, data.skill!.skillName, data.skill.simpleDescription);
    }

    void Introduce(SituationSkillData data)
    {
        StackNoticeManager.SetSkillData(data);
        Notice.NameLabel.Text = wordsByMember[data.charaIndex].Name;
        Notice.Portrait.Texture = InGameManager_.InGameCutInController.SmallPictureOf(data.charaIndex);
    }

    (string, string, string) WordsOf(int index)
    {
        var (name, player) = (FirstNameOf(InGameManager_.GetSituationIdWithCharaIndex(index)), InGameManager_.UserNameArray[index]);
        return InGameManager_.Room == null
            ? (name, Word("rhythmgame_skillTelop_playSkill"), Word("rhythmgame_skillTelop_playEncoreSkill"))
            : (name, Word("rhythmgame_skillTelop_playMultiSkill", player), Word("rhythmgame_skillTelop_playMultiEncoreSkill", player));
    }
}
