using static Lanelight.Protocol.GameDefine;

namespace Lanelight.Cards;

/// <summary>
/// The values of a slot's card beside those of the chosen one, which are pink where they are higher and blue where lower.
/// </summary>
public sealed class DeckEditSituationParameterDiffController : Component
{
    const string Nothing = "---";

    uint[] current = [0, 0, 0, 0];

    public required SceneObject LeaderIcon { get; init; }

    /// <summary>The total, then performance, technique and visual.</summary>
    public required (Label From, Label To)[] Rows { get; init; }

    /// <summary>The four rows, 380 by 220, around the object's place.</summary>
    public static DeckEditSituationParameterDiffController Template(SceneObject leaderIcon)
    {
        string[] kinds = ["All", "Performance", "Technique", "Visual"];
        var rows = kinds.Select((_, i) => Type.Strong.Sized(i == 0 ? 26 : 21))
            .Select(type => (From: Label("From", type).ToTheLeft().Within(84), To: Label("To", type).ToTheLeft().Within(84))).ToArray();
        var lines = kinds.Select((kind, i) => Group(kind,
            i == 0 ? Picture("Tray", "tray", 380, 56) : Fill("Line", i < 3 ? Palette.Line : Palette.Paper, 348, 2).At(0, -25),
            Label("Name", Type.Strong.Sized(18).In(Palette.Ink2), Word($"band_sortingKind_param{kind}")).ToTheRight().Within(124)
                .At(-174, 0),
            rows[i].From.At(42, 0),
            Picture("Arrow", "thin_right", 20, 20).Tinted(Palette.Ink3).At(68, 0),
            rows[i].To.At(174, 0)).At(0, i == 0 ? 82 : 74 - 50 * i));
        return Group("Difference", [.. lines]).Put(new DeckEditSituationParameterDiffController { LeaderIcon = leaderIcon, Rows = rows });
    }

    public void SetActive(bool isActive) => Object.Active = isActive;

    public void SetActiveLeaderIcon(bool isActive) => LeaderIcon.Active = isActive;

    /// <summary>Shows what the slot has now, and nothing to compare it with.</summary>
    public void SetupSituationParameterLabel(uint performance, uint technique, uint visual)
    {
        current = [performance + technique + visual, performance, technique, visual];
        foreach (var ((from, to), value) in Rows.Zip(current))
        {
            (from.Text, to.Text) = ($"{value:N0}", Nothing);
            from.Color = to.Color = ColorUtility.GetVaskBlack();
        }
    }

    /// <summary>Shows the values of the chosen card.</summary>
    public void SetSituationInfo(uint situationId)
    {
        var (performance, technique, visual) = ValuesOf(situationId);
        uint[] chosen = [performance + technique + visual, performance, technique, visual];
        foreach (var ((_, to), before, value) in Rows.Zip(current, chosen))
        {
            to.Text = $"{value:N0}";
            to.Color = value > before ? ColorUtility.GetVaskPinkColor()
                : value < before ? ColorUtility.GetParameterDownBlue()
                : ColorUtility.GetVaskBlack();
        }
    }

    /// <summary>Of a card that the player owns; an empty slot is worth nothing.</summary>
    public static (uint Performance, uint Technique, uint Visual) ValuesOf(uint situationId) =>
        DeckUtility.GetUserSituationData(situationId) is { } card
            ? (SituationUtility.GetParameter(card, SituationParameter.Performance),
                SituationUtility.GetParameter(card, SituationParameter.Technique),
                SituationUtility.GetParameter(card, SituationParameter.Visual))
            : default;
}
