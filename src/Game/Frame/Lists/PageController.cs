namespace Lanelight.Frame;

/// <summary>The row of dots below pages; the one of the present page is long and pink.</summary>
public sealed class PageController : Component
{
    const float Step = 20;

    readonly List<Sprite> slideShowIconList = [];

    public void Init(int dataCount)
    {
        foreach (var icon in slideShowIconList)
            icon.Object.DestroyNow();
        slideShowIconList.Clear();
        for (var i = 0; i < dataCount; i++)
        {
            slideShowIconList.Add(Picture($"Dot{i}", "icon_slideshow_pink"));
            slideShowIconList[i].Object.SetLayerBelow(Object.Layer).SetParent(Object);
        }
        ChangeIconIndex(0);
    }

    public void ChangeIconIndex(int index)
    {
        for (var i = 0; i < slideShowIconList.Count; i++)
        {
            slideShowIconList[i].Image = Art.Image(i == index ? "icon_slideshow" : "icon_slideshow_pink");
            slideShowIconList[i].At((i - (slideShowIconList.Count - 1) / 2f) * Step, 0);
        }
    }
}
