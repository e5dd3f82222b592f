/*
 * Builds a window with three rows of star counts and a hint. The numbers are read from the
 * player's record once, while the template is built, so an open window doesn't follow later
 * changes.
 */
using Lanelight.Client;

namespace Lanelight.Home;

/// <summary>How many stars the player holds: bought ones, given ones, and both together.</summary>
public sealed class PossessionStarDialog : ConfirmCommonDialog, ITemplate
{
    const float Wide = 520;

    public static new SceneObject Template()
    {
        // Without a manager or a record, a new record stands in and the window still opens.
        var user = UserDataManager.Instance?.UserInfo ?? new();
        var counts = Column(10,
            Count("Paid", "dialog_possessionStar_paid", user.paidStar, "tray"),
            Count("Free", "dialog_possessionStar_free", user.freeStar, "tray"),
            Count("Total", "dialog_possessionStar_total", user.Stars, "tray_chosen"),
            Label("Hint", Type.Caption, Word("dialog_possessionStar_hint")).Within(Wide, 2));
        return Window(new PossessionStarDialog(), DialogSize.M, "menuList_playerStar_button", counts);
    }

    /// <summary>
    /// Positions count from the row's middle: with 520 for the width, the star stands at -222, the
    /// caption at -188 and the number at 234.
    /// </summary>
    static SceneObject Count(string name, string textKey, long stars, string tray) => Picture(name, tray, Wide, 62).Object.AddChildren(
        Picture("Star", "icon_header_star").At(38 - Wide / 2, 0),
        Label("Label", Type.Row, Word(textKey)).ToTheRight().At(72 - Wide / 2, 0),
        Label("Count", Type.Heading, $"{stars:N0}").ToTheLeft().At(Wide / 2 - 26, 0));
}
