namespace Lanelight.Frame;

partial class Templates
{
    /// <summary>A bar on its rail, around its place; empty at first.</summary>
    public static GaugeController Gauge(string name, float width, float height, string fill = "gauge_pink")
    {
        var rail = Picture(name, "rail", width, height);
        var bar = Picture("Bar", fill, width, height);
        (bar.Fill, bar.FillAmount) = (FillDirection.Horizontal, 0);
        rail.Object.AddChild(bar);
        return rail.Object.Put(new GaugeController { GaugeSprite = bar });
    }

    /// <summary>A player's rank on its medal.</summary>
    public static SceneObject RankMedal(Label rank) => Picture("Medal", "rank").Object.AddChildren(
        Label("Word", Type.Strong.Sized(11).In(Palette.GoldInk), Word("word_rank")).At(0, 20),
        rank.Within(60).Outlined(Palette.GoldRim, 2.5f).At(0, -5));

    /// <summary>A whole number, in groups of three.</summary>
    public static LabelNumber Number(string name, Type type, string format = "#,##0") =>
        Label(name, type, "0").Object.Put(new LabelNumber { Format = format });
}
