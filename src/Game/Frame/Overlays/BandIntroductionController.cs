/*
 * Lays the band pictures side by side in a clipped panel and slides them as a ring, so that the
 * first follows the last. LoadBandIntroduction has to run before a turn does anything, since it
 * fills the page list and sets up the page control. Swipes, NextPage and PrevPage all end in Turn,
 * which changes CurrentPage at once and then animates the strip through Place. While isSliding is
 * set, further turns are ignored.
 */
using System.Numerics;
using Lanelight.Content;

namespace Lanelight.Frame;

/// <summary>Five pages without an end, one for each band. A swipe turns them.</summary>
public sealed class BandIntroductionController : Component
{
    const float SLIDE_TIME = 0.25f, SwipeDistance = 3;

    static readonly string[] Files = ["download_corvanta", "download_ebbenhall", "download_solvinette", "download_nightvane",
        "download_tamberlux"];

    readonly List<Image> pageList = [];
    float position;
    bool isSliding;

    public required PageController PageController { get; init; }

    /// <summary>Holds the pages and lets one of them show.</summary>
    public required Panel ScrollPanel { get; init; }

    /// <summary>The page that shows, from 0.</summary>
    public int CurrentPage { get; private set; }

    public void LoadBandIntroduction()
    {
        foreach (var page in pageList)
            page.Object.DestroyNow();
        pageList.Clear();
        foreach (var file in Files)
        {
            var page = new SceneObject(file) { Layer = Object.Layer }.Put(new Image { Size = ScrollPanel.ClipSize });
            page.Object.Put(new UITextureLoader { AdjustTextureSize = false, DoCache = false })
                .Load(AssetBundleNames.StartAppDownloadingBundleName, file);
            ScrollPanel.Object.AddChild(page);
            pageList.Add(page);
        }
        (CurrentPage, isSliding) = (0, false);
        PageController.Init(pageList.Count);
        Place(0);
    }

    public void ShowBandIntroduction() => Object.Active = true;

    public void HideBandIntroduction() => Object.Active = false;

    public void NextPage() => Turn(1);

    public void PrevPage() => Turn(-1);

    /// <summary>The end of a swipe over the pages.</summary>
    public void OnSwipeEnd(Gesture gesture)
    {
        // Only a mainly sideways swipe counts: a travel of (-5, 2) turns to the next page, (-5, 6)
        // turns none.
        if (MathF.Abs(gesture.Travel.X) > SwipeDistance && MathF.Abs(gesture.Travel.X) > MathF.Abs(gesture.Travel.Y))
            Turn(gesture.Travel.X < 0 ? 1 : -1);
    }

    void Turn(int direction)
    {
        if (isSliding || pageList.Count < 2)
            return;
        isSliding = true;
        // Adding the count keeps the remainder from going below 0: back from page 0 gives (0 - 1 +
        // 5) % 5 = 4.
        CurrentPage = (CurrentPage + direction + pageList.Count) % pageList.Count;
        PageController.ChangeIconIndex(CurrentPage);
        // Unlike CurrentPage, position isn't wrapped: from page 4 onwards it runs from 4 to 5, so
        // the strip moves on by one page instead of back over four.
        Object.Animate(position, position + direction, SLIDE_TIME, Place, Ease.CubicOut).Then(() => isSliding = false);
    }

    /// <summary>Shows the strip from this page on, counted without an end.</summary>
    void Place(float newPosition)
    {
        position = newPosition;
        for (var i = 0; i < pageList.Count; i++)
        {
            var away = i - position;
            // Takes each page the shorter way round the ring. At position 4.5 page 0 is -4.5 away;
            // -4.5 / 5 rounds to -1, which makes it 0.5, just right of the middle.
            away -= MathF.Round(away / pageList.Count) * pageList.Count;
            pageList[i].Object.Position = new Vector3(away * ScrollPanel.ClipSize.X, 0, 0);
        }
    }
}
