/*
 * Draws a tray with a string of beads and a count of the goals reached in a song. Template puts
 * the component's own beads and label into the object tree, and Show later recolours them. Show
 * sets every bead afresh, so it can be called again for another song.
 */
namespace Lanelight.Home;

/// <summary>A button with a bead for each of a song's twelve goals; as many are lit as the player has reached.</summary>
public sealed class AchievementBeads : Component
{
    const int Count = 12;
    const float Width = 578, Height = 42, First = -196, Step = 33;

    /// <summary>
    /// The beads run from x -196 to -196 + 11 * 33 = 167. The string in Template is computed from
    /// the same constants, 363 wide around -14.5, so it ends at the outer beads' centres.
    /// </summary>
    readonly Sprite[] beads = [.. Enumerable.Range(0, Count).Select(i => Picture("Bead", "song_dot", 17, 17).At(First + i * Step, 0))];
    readonly Label countLabel = Label("Count", Type.Strong.Sized(17)).ToTheLeft();

    public required VaskUIButton Button { get; init; }

    public static AchievementBeads Template()
    {
        var pressed = Picture("Pressed", "tray_chosen", Width, Height).Hidden();
        var made = new AchievementBeads { Button = new() { EnableWidget = pressed, ClickSE = ClickSEType.Decide1 } };
        return Picture("Achievements", "tray", Width, Height).Object.AddChildren(
                pressed,
                Label("Name", Type.Strong.Sized(16).In(Palette.Ink2), Word("musicSelect_goals")).ToTheRight().Within(60).At(-273, 0),
                Fill("String", Palette.Line, Step * (Count - 1), 4).At(First + Step * (Count - 1) / 2, 0),
                Group("Beads", [.. made.beads.Select(bead => bead.Object)]),
                made.countLabel.At(250, 0),
                Picture("Arrow", "thin_right", 24, 24).Tinted(Palette.Pink).At(268, 0))
            .Add(new BoxCollider()).Add(made.Button).Put(made);
    }

    public void Show(uint musicId)
    {
        // Only the number counts, not which goals they are: three reached goals light the first
        // three beads.
        var reached = MusicAchievementDialog.ReachedIn(musicId).Count();
        foreach (var (i, bead) in beads.Index())
            bead.Color = i < reached ? Palette.Sun : Palette.Line;
        countLabel.Text = Word("musicSelect_goalCount", reached, Count);
    }
}
