using Lanelight.Client;
using static Lanelight.Frame.ColorUtility;

namespace Lanelight.Cards;

/// <summary>The name of a card's skill over what it does at some level.</summary>
public sealed class SkillText : Component
{
    readonly Label skillNameLabel = Label("Name", Type.Heading.Sized(24)).ToTheRight();

    /// <summary>White, since the colour marks of its text are multiplied by it.</summary>
    readonly Label skillDescriptionLabel = Label("Description", Type.Row.In(Color.White)).ToTheRight();

    /// <summary>Around its place, 120 high.</summary>
    public static SkillText Template(float width)
    {
        var text = new SkillText();
        text.skillDescriptionLabel.Pivot = new(0, 1);
        return Group("Skill",
            text.skillNameLabel.Within(width).At(-width / 2, 42),
            text.skillDescriptionLabel.Within(width, 3).At(-width / 2, 18)).Put(text);
    }

    /// <param name="hasRisen">Writes the part that grows with the level in pink.</param>
    public void updateSkillDescription(uint situationId, uint skillLevel, bool hasRisen)
    {
        var master = MasterDataManager.Instance;
        var card = DeckUtility.GetMasterSituationData(situationId)!;
        var effect = master.GetMasterSituationSkillEffectWithSituationIdAndSkillLevel(situationId, skillLevel);
        var (black, pink) = (StringColorTypeDictionary[StringColorType.Black], StringColorTypeDictionary[StringColorType.Pink]);
        var growing = hasRisen ? $"[-]{pink}{effect?.colorDescription}[-]{black}" : effect?.colorDescription;
        skillNameLabel.Text = master.GetMasterSituationSkill(card.situationSkillId)?.skillName ?? "";
        skillDescriptionLabel.Text = $"{black}{string.Format(effect?.description ?? "", growing)}[-]";
    }
}
