/*
 * Builds a two-column list of goals without buttons of its own, one for the finished tutorial and
 * one for each rank in Ranks, and marks each as reached or locked by the player's state at the
 * moment the template is built.
 */
using Lanelight.Client;
using Lanelight.Tutorial;

namespace Lanelight.Home;

/// <summary>The achievements that the game reports to the system's service, for systems that have none.</summary>
public sealed class AchievementListDialog : ConfirmCommonDialog, ITemplate
{
    const float CellWidth = 396;

    static readonly uint[] Ranks = [3, 5, 10, 15, 20, 25, 30];

    public static new SceneObject Template()
    {
        // Without user data the rank counts as 0, which leaves every rank goal locked.
        var rank = UserDataManager.Instance?.UserInfo?.rank ?? 0;
        SceneObject[] cells =
        [
            Cell("Tutorial", Word("dialog_achievementList_tutorial"), TutorialManager.Instance?.IsComplete == true),
            .. Ranks.Select(goal => Cell($"Rank{goal}", Word("dialog_achievementList_rank", goal), rank >= goal)),
        ];
        // One tutorial cell and seven ranks give eight cells, so four rows of two; an odd number
        // would end in a row of one.
        var list = Column(12, [.. cells.Chunk(2).Select(pair => Row(12, pair))]);
        return Window(new AchievementListDialog(), DialogSize.L, "menuList_achievement_button", list);
    }

    /// <summary>
    /// Places count from the cell's middle: the icon sits 50 from the left edge, at 50 - 198 =
    /// -148.
    /// </summary>
    static SceneObject Cell(string name, string text, bool isReached) =>
        Picture(name, isReached ? "tray_chosen" : "tray", CellWidth, 84).Object.AddChildren(
            (isReached ? Picture("Reached", "icon_achievement") : Picture("Locked", "thin_lock").Tinted(Palette.OffInk))
                .At(50 - CellWidth / 2, 0),
            Label("Text", Type.Strong.In(isReached ? Palette.Ink : Palette.Ink3), text).ToTheRight().Within(280).At(96 - CellWidth / 2, 0));
}
