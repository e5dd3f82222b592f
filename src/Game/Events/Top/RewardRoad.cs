/*
 * Draws a window of up to five reward stops over a gauge. Setup is the entry point: it clears the
 * old stops, picks the window from the number of rewards reached, lets AddStop build each stop,
 * and then animates the gauge. Stops and gauge share one scale, on which neighbouring stops lie a
 * quarter of the bar apart.
 */
using Lanelight.Protocol;
using static Lanelight.Frame.ThumbnailBase;

namespace Lanelight.Events;

/// <summary>Five of an event's rewards, with the next one in the middle, along a road that fills up to the player's points.</summary>
public sealed class RewardRoad : Component
{
    const int Stops = 5;
    const float FillTime = 0.5f;

    public required Sprite Bar { get; init; }
    public required SceneObject StopsRoot { get; init; }

    public static RewardRoad Template(float width)
    {
        var (bar, stops) = (Picture("Bar", "gauge_gold", width, 12), Group("Stops"));
        bar.Fill = FillDirection.Horizontal;
        return Group("Road", Picture("Rail", "rail", width, 12), bar, stops).Put(new RewardRoad { Bar = bar, StopsRoot = stops });
    }

    public void Setup(MasterEventPointReward[] tiers, ulong points)
    {
        // Setup may run again on the same road. The loop ends only because DestroyNow takes the
        // child out of Children at once.
        while (StopsRoot.Children is [.., var last])
            last.DestroyNow();
        // Counts the leading rewards up to the first one not reached, so the tiers must come in
        // ascending order of points. The count is also the index of the next reward.
        var reached = tiers.TakeWhile(tier => tier.point <= points).Count();
        // Puts the next reward third, except near the ends. With 12 tiers, 4 reached gives 2
        // (stops 2 to 6), while 11 reached gives 9, held down to 7 (stops 7 to 11).
        var first = Math.Clamp(reached - (Stops / 2), 0, Math.Max(0, tiers.Length - Stops));
        foreach (var (index, tier) in tiers.Index().Skip(first).Take(Stops))
            AddStop(tier, index.CompareTo(reached)).X = Bar.Width * (((index - first) / (Stops - 1f)) - 0.5f);

        // Progress in gaps between stops. With first 2, 4 reached, tiers at 300 and 500 and 350
        // points: 1 + 50/200 = 1.25 gaps, a share of 0.3125. When everything is reached, 5 gaps
        // are cut to a full bar by the Min below.
        var way = reached == tiers.Length ? Stops
            : reached == 0 ? 0
            : reached - 1 - first + ((float)(points - tiers[reached - 1].point) / (tiers[reached].point - tiers[reached - 1].point));
        Bar.FillAmount = 0;
        Object.Animate(0, Math.Min(1, way / (Stops - 1)), FillTime, share => Bar.FillAmount = share, Ease.QuadInOut).Named("Fill");
    }

    /// <param name="ahead">Below 0 for a reward that is reached, 0 for the next one.</param>
    SceneObject AddStop(MasterEventPointReward tier, int ahead)
    {
        // The thumbnail is scaled by size / 76, so it is full size on the next reward and about
        // 0.79 on the others.
        var (size, rim) = ahead switch { < 0 => (60f, Palette.Sun), 0 => (76f, Palette.Pink), _ => (60f, Palette.Line) };
        var thumbnailRoot = Group("Thumbnail").Sized(size / 76);
        var disc = Group("Disc",
            Picture("Glow", "glow", 150, 150).Tinted(Palette.Sun.WithAlpha(ahead == 0 ? 0.6f : 0)),
            Picture("Rim", "tray", size, size).Tinted(rim),
            thumbnailRoot,
            Picture("Check", "check_on_normal", 24, 24).At(26, -22).Tinted(Color.White.WithAlpha(ahead < 0 ? 1 : 0)));
        var points = Label("Points", Type.Strong.Sized(16).In(ahead == 0 ? Palette.Ink : Palette.Ink2), $"{tier.point:#,##0}").At(0, -56);
        var stop = WidgetUtil.InstantiateTemplate(() => Group("", disc, points), StopsRoot, $"Stop{tier.point}");
        PlayerResourceUtility.CreateThumbnail(tier.rewardType ?? "", tier.rewardId, tier.rewardQuantity, thumbnailRoot,
            ThumbnailSizeType.SL)?.WithoutQuantity().DisableCollider();
        // Half a sine wave lifts the next reward by up to 10 and sets it back at 0.
        if (ahead == 0)
            disc.Animate(0, MathF.PI, 0.3f, angle => disc.Y = 10 * MathF.Sin(angle), Ease.Linear).After(FillTime);
        return stop;
    }
}
