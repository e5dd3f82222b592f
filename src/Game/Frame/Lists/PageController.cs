/*
 * Shows one dot per page in a row centred on its own object. Init replaces the dots, then
 * ChangeIconIndex picks their images and lays the row out anew, as the images may differ in width.
 * Later page changes need only the latter, which reuses the dots and scale that Init stored.
 */
using System.Numerics;

namespace Lanelight.Frame;

/// <summary>The row of dots below pages; the one of the present page is long and pink.</summary>
public sealed class PageController : Component
{
    const float PAGE_SUGGEST_WIDTH = 20, Gap = 9;
    const string ICON_IMAGE_ACTIVE = "icon_slideshow", ICON_IMAGE_NON_ACTIVE = "icon_slideshow_pink";

    readonly List<Sprite> slideShowIconList = [];
    Vector3 scale = Vector3.One;

    /// <summary>A plate behind the dots, as wide as they are.</summary>
    public Sprite? BaseSprite { get; init; }

    public void Init(int dataCount, Vector3? scale = null)
    {
        this.scale = scale ?? Vector3.One;
        foreach (var icon in slideShowIconList)
            icon.Object.DestroyNow();
        slideShowIconList.Clear();
        for (var i = 0; i < dataCount; i++)
        {
            slideShowIconList.Add(Picture($"Dot{i}", ICON_IMAGE_NON_ACTIVE));
            slideShowIconList[i].Object.Scale = new Vector2(this.scale.X, this.scale.Y);
            slideShowIconList[i].Object.SetLayerBelow(Object.Layer).SetParent(Object);
        }
        ChangeIconIndex(0);
        BaseSprite?.Width = this.scale.X * PAGE_SUGGEST_WIDTH * (dataCount + 1);
        BaseSprite?.Object.Active = dataCount > 0;
    }

    /// <summary>
    /// An index outside the row gives no dot the active image.
    /// </summary>
    public void ChangeIconIndex(int index)
    {
        // Starting at minus one gap cancels the surplus one: widths 30, 12 and 12 give 72, so the
        // row runs from -36 to 36.
        var width = -Gap;
        for (var i = 0; i < slideShowIconList.Count; i++)
        {
            slideShowIconList[i].Image = Art.Image(i == index ? ICON_IMAGE_ACTIVE : ICON_IMAGE_NON_ACTIVE);
            width += slideShowIconList[i].AtNaturalSize().Width + Gap;
        }
        var left = -width / 2;
        foreach (var icon in slideShowIconList)
        {
            icon.At((left + icon.Width / 2) * scale.X, 0);
            left += icon.Width + Gap;
        }
    }

    public void SetActiveBaseSprite(bool isActive) => BaseSprite?.Enabled = isActive;
}
