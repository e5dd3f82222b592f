using Lanelight.Content;

namespace Lanelight.Map;

/// <summary>Shows one of a static object's views: its children, each named after a time zone.</summary>
public sealed class MapObjectViewController : Component
{
    const float FadeSeconds = 1;

    readonly Dictionary<DailyTimeZone, ViewContainer> viewContainers = [];
    DailyTimeZone currentDailyTimeZone = DailyTimeZone.DayTime;

    public IVaskSpriteRenderer? CurrentSprite => Current?.mainSprites.FirstOrDefault();

    ViewContainer? Current => viewContainers.GetValueOrDefault(currentDailyTimeZone);

    public static MapObjectViewController Template(params SceneObject[] views) =>
        new SceneObject("View").AddChildren(views).Put(new MapObjectViewController());

    /// <summary>The sprites of one time zone; see <see cref="MapSprites.Sprite"/>. The first gives the object its size.</summary>
    public static SceneObject View(DailyTimeZone zone, params SceneObject[] sprites) =>
        new SceneObject(zone.ToString()).AddChildren(sprites).Add(new ColorFader { ContainChildren = true });

    public void SetUp()
    {
        currentDailyTimeZone = DailyTimeZone.DayTime;
        viewContainers.Clear();
        foreach (var zone in Enum.GetValues<DailyTimeZone>())
            if (Object.Child(zone.ToString()) is { } view && view.Get<ColorFader>() is { } fader)
                viewContainers[zone] = new(fader, view, view.GetAllBelow<IVaskSpriteRenderer>());
        if (Current == null)
            Log.Error($"'{Object.Path}' has no view for the daytime");
    }

    /// <summary>A zone without a view of its own shows the daytime's.</summary>
    public void SetupTimeZone(DailyTimeZone dailyTimeZone)
    {
        currentDailyTimeZone = viewContainers.ContainsKey(dailyTimeZone) ? dailyTimeZone : DailyTimeZone.DayTime;
        foreach (var view in viewContainers.Values)
            view.containerObj.Active = view == Current;
        Current?.fader.Set(AreaBgController.activeColor);
    }

    /// <summary>Cross-fades to the zone's view, if it has one. The old view's fader switches it off.</summary>
    public void ChangeTimeZone(DailyTimeZone dailyTimeZone)
    {
        if (!viewContainers.TryGetValue(dailyTimeZone, out var next) || next == Current)
            return;
        Current?.fader.Play(AreaBgController.deactiveColor, 0, FadeSeconds);
        currentDailyTimeZone = dailyTimeZone;
        next.fader.Set(AreaBgController.deactiveColor);
        next.fader.Play(AreaBgController.activeColor, 0, FadeSeconds);
    }

    public void SetDrawOrder(int orderInLayer)
    {
        foreach (var sprite in Current?.mainSprites ?? [])
        {
            sprite.SortingOrder = orderInLayer;
            sprite.SetOrderInLayerOfGroup(orderInLayer);
        }
    }

    sealed record ViewContainer(ColorFader fader, SceneObject containerObj, List<IVaskSpriteRenderer> mainSprites);
}
