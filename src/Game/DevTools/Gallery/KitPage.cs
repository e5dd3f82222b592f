/*
 * Shows the basic pieces of the interface on three titled sheets and supplies Sheet, the titled
 * plate on which other gallery pages build too. Sheet measures the title from the plate's upper
 * left corner, 30 in and 38 down, so a plate of 600 by 290 has it at (-270, 107). Parts passed to
 * it are placed from the plate's middle.
 */
namespace Lanelight.DevTools;

/// <summary>Buttons, icons, chips, gauges, bands and type.</summary>
static class KitPage
{
    /// <summary>
    /// The sheets share their outer edges: 600 wide at -327 begins at -627, 614 wide at 320 ends at
    /// 627, and the lower one spans both with 1254. A change to one width or position needs the
    /// others changed to match. The Runs label nests one colour tag in another, each closed by its
    /// own [-].
    /// </summary>
    public static SceneObject Template() => Group("Kit",
        Sheet("Buttons", -327, 120, 600, 290,
            Button("Start", Look.Primary, "Start live", 250, 74).At(-145, 40),
            Button("Change", Look.Second, "Change band", 250, 74).At(135, 40),
            Button("Draw", Look.Gold, "Draw ten", 250, 74).At(-145, -65),
            Button("Close", Look.Quiet, "Close", 250, 74).At(135, -65)),
        Sheet("Icons, chips, gauges", 320, 120, 614, 290,
            FromLeft(-277, 48, Row(34, Picture("Star", "icon_header_star"), Picture("Coin", "icon_money_middle"),
                Picture("Boost", "icon_boost"), Picture("Ticket", "ticket_r_middle"), Badge("3"), Badge("!"))),
            FromLeft(-277, -10, Row(24, Chip("EASY", "easy"), Chip("NORMAL", "normal"), Chip("HARD", "hard"), Chip("EXPERT", "expert"))),
            Filled("Life", 540, 18, "gauge_pink", 64).At(-7, -60),
            Filled("Exp", 540, 10, "gauge_mint", 35).At(-7, -92)),
        Sheet("Bands and type", 0, -197, 1254, 280,
            Row(26, Band("corv", "Corvanta"), Band("ebbenhall", "Ebbenhall"), Band("tbx", "Tamberlux"),
                Band("solvin", "Solvinette"), Band("nightvane", "Nightvane")).At(0, 30),
            Label("Heading", Type.Page.Sized(34), "Heading 34 ExtraBold").ToTheRight().At(-597, -58),
            Label("Body", Type.Body, "Body 22 Medium: the quick brown fox").ToTheRight().At(-187, -62),
            Label("Caption", Type.Caption, "Caption 16: second ink").ToTheRight().At(233, -62),
            Label("Japanese", Type.Heading.In(Palette.Grape), "夜空のメロディ").ToTheRight().At(-597, -108),
            Label("Runs", Type.Row.In(Color.White), "[625A8C]Japanese names show, and [FF4C83]colours[-] run within a line[-]")
                .ToTheRight().At(-330, -108)));

    /// <summary>A plate of the page with its title.</summary>
    internal static SceneObject Sheet(string title, float x, float y, float width, float height, params SceneObject[] parts) =>
        Group(title, Plate("Plate", width, height),
            Label("Title", Type.Page.Sized(28), title).ToTheRight().At(30 - width / 2, height / 2 - 38))
        .AddChildren(parts).At(x, y);

    static SceneObject Badge(string text)
    {
        var badge = Picture("Badge", "badge");
        // The text is a child of the picture, so it moves with the badge when Row places it.
        badge.Object.AddChild(Label("Text", Type.Caption.In(Palette.Paper), text));
        return badge;
    }

    static SceneObject Chip(string text, string difficulty)
    {
        // The label comes first because its measured width sets the pill's: text 60 wide gives a
        // pill of 86, with 13 to spare on either side.
        var label = Label("Text", Type.Strong.In(Palette.Paper).Sized(17), text);
        var chip = Picture(text, "pill", label.Width + 26, 28);
        chip.Color = Palette.OfDifficulty(difficulty);
        chip.Object.AddChild(label);
        return chip;
    }

    static GaugeController Filled(string name, float width, float height, string fill, int value)
    {
        var gauge = Gauge(name, width, height, fill);
        // The range is 0 to 100, so the value reads as a percentage: the Life gauge stands at 64
        // of 100.
        gauge.Init(0, 100, value);
        return gauge;
    }

    static SceneObject Band(string band, string name)
    {
        // The key completes the picture's name, so "corv" needs a picture called
        // "name_plate_corv"; the second argument is just the text shown.
        var plate = Picture(name, $"name_plate_{band}", 210, 70);
        plate.Object.AddChild(Label("Name", Type.Strong.In(Palette.Paper), name));
        return plate;
    }

    /// <summary>
    /// Lines up rows whose widths depend on their pictures and text. A row whose bounds begin at
    /// -150 goes to -277 + 150 = -127, which puts its left edge at -277.
    /// </summary>
    static SceneObject FromLeft(float left, float y, SceneObject row) => row.At(left - BoundsOf(row).Left, y);
}
