/*
 * Sends the chosen tickets and duplicates as one request and shows the card's skill before and
 * after it. Init first shows the state before, then turns both lists into entries of the same type
 * and hands them to SendPractice with the way to find the card in the answer. ProgressOf and
 * ShowEffect supply the skill's side of the shared dialog.
 */
using Lanelight.Client;
using Lanelight.Protocol;

namespace Lanelight.Cards;

/// <summary>Spends tickets or duplicates on a card's skill, and shows how its level and its effect rise.</summary>
public sealed class SkillPracticeResultDialog : PracticeResultDialog, ITemplate
{
    readonly SkillText skill = SkillText.Template(EffectWidth - 44);

    public static new SceneObject Template()
    {
        var dialog = new SkillPracticeResultDialog();
        var effect = Group("Effect", Picture("Tray", "tray", EffectWidth, EffectHeight), dialog.skill);
        return dialog.Build("skillPractice_title", "skillPractice_level", effect);
    }

    /// <param name="situationList">An entry for each duplicate that is spent.</param>
    public void Init(uint situationId, uint acquiredExp, IReadOnlyList<PracticeTicketCellBase>? ticketList,
        IReadOnlyList<SituationData>? situationList)
    {
        ShowBefore(situationId, acquiredExp);
        // Cells without a chosen ticket are left out, so no entry has a quantity of zero.
        var tickets = (ticketList ?? []).Where(cell => cell.SelectedCount > 0)
            .Select(cell => new UserSkillPractice { skillPracticeTicketId = cell.PracticeTicketId, quantity = cell.SelectedCount });
        // Thumbnails stand for single copies, but the request counts them by card: three of card 7
        // and one of card 9 become two entries with the quantities 3 and 1.
        var duplicates = (situationList ?? []).GroupBy(entry => entry.CharacterSituation.situationId)
            .Select(copies => new UserSkillPractice { situationId = copies.Key, quantity = (uint)copies.Count() });
        SendPractice(new PostUserSituationSkillAPI(situationId, new() { entries = [.. tickets, .. duplicates] }),
            answer => answer.userSituation!);
    }

    protected override LevelProgress ProgressOf(CardGrowth growth) => growth.Skill;

    protected override void ShowEffect(uint level, bool hasRisen) => skill.updateSkillDescription(situationId, level, hasRisen);
}

/// <summary>Spends tickets or duplicates on a card's skill.</summary>
public sealed class PostUserSituationSkillAPI(ulong userSituationId, UserSkillPracticeList request)
    : APICaller<UserSkillPracticeList, SkillPracticeUserSituation>(APICoreParam.Method.POST, request)
{
    /// <summary>
    /// The path names the card that is raised, by the situation id that Init passes on; the body
    /// holds what is spent for it.
    /// </summary>
    protected override string Path => $"suite/user/{PlayerId}/situation/skill/{userSituationId}";
}
