using System.Collections;

namespace Lanelight.Home;

/// <summary>
/// An endless row of banners that can be swiped and moves on by itself. A subclass makes the banners; its owner calls
/// <see cref="Init"/>, <see cref="Show"/> and, once its screen is ready, <see cref="EnableTap"/>.
/// </summary>
public abstract class BannerControllerBase : Component
{
    const float AUTO_SCROLL_LIMIT_SEC = 3, Between = 16;

    protected readonly List<CommonBannerContent> bannerList = [];
    ScrollView scrollView = null!;
    EndlessRow bannerGrid = null!;
    CenterOnChild centerOnChild = null!;
    PageController pageController = null!;
    Routine? autoScrollCoroutine;
    bool wantsTaps;

    /// <summary>Whether a tap on a banner counts: the owner allows it, and no picture is still on its way.</summary>
    protected bool enableTap => wantsTaps && bannerList.TrueForAll(banner => banner.IsLoadDone);

    /// <summary>Builds the window, for banners of this size, and its dots below.</summary>
    protected static T Carousel<T>(T carousel, float width, float height) where T : BannerControllerBase
    {
        var row = Group("Grid");
        carousel.bannerGrid = row.Put(new EndlessRow { ItemSize = width + Between });
        carousel.centerOnChild = row.Put(new CenterOnChild { OnCenter = carousel.onCenter });
        carousel.scrollView = Group("View", row).Add(new Panel { Clips = true, ClipSize = new(width, height) })
            .Put(new ScrollView { IsHorizontal = true, IsEndless = true, OnDragStart = carousel.onDragStartScrollView });
        var ground = Picture("Ground", "pill", 0, 22).Tinted(Palette.Night.WithAlpha(0.5f));
        carousel.pageController = Group("Dots", ground).At(0, -height / 2 - 19).Put(new PageController { BaseSprite = ground });
        var frame = Group("Frame", Picture("Rim", "banner_frame", width + 10, height + 10)).Add(new Panel());
        return Group(typeof(T).Name,
            Picture("Shadow", "plate", width, height),
            Fill("Ground", Palette.Paper, width, height),
            carousel.scrollView,
            frame,
            carousel.pageController).Put(carousel);
    }

    /// <summary>Makes the banners anew. A single one has no dots and never moves.</summary>
    public virtual void Init()
    {
        DestoryBannerContents();
        CreateBannerContents();
        for (var i = 0; i < bannerList.Count; i++)
            bannerList[i].Index = i;
        scrollView.Stop();
        scrollView.Move(-scrollView.Object.X);
        bannerGrid.Sort();
        pageController.Init(bannerList.Count > 1 ? bannerList.Count : 0);
    }

    public void Show()
    {
        Object.Active = true;
        if (Object.ActiveInScene)
            StartRoutine(resetPos());
    }

    public void Hide() => Object.Active = false;

    public void DisableTap() => wantsTaps = false;

    public void EnableTap() => wantsTaps = true;

    public void DestoryBannerContents()
    {
        foreach (var banner in bannerList)
            banner.Object.DestroyNow();
        bannerList.Clear();
    }

    /// <summary>Fills <see cref="bannerList"/> with banners from <see cref="instantiateBanner"/>.</summary>
    protected abstract void CreateBannerContents();

    protected CommonBannerContent instantiateBanner(string objectName = "")
    {
        var size = scrollView.Panel.ClipSize;
        var name = objectName.Length > 0 ? objectName : nameof(CommonBannerContent);
        return WidgetUtil.InstantiateTemplate(() => CommonBannerContent.Template(size.X, size.Y), bannerGrid, name)
            .Get<CommonBannerContent>()!;
    }

    IEnumerator resetPos()
    {
        yield return null;
        if (bannerList is [var first, ..])
            centerOnChild.Center(centerOnChild.Centered.Exists() ? centerOnChild.Centered : first);
    }

    void onCenter(SceneObject centered)
    {
        var banner = centered.Get<CommonBannerContent>()!;
        pageController.ChangeIconIndex(banner.Index);
        autoScrollCoroutine?.Stop();
        if (bannerList.Count > 1)
            autoScrollCoroutine = StartRoutine(autoScroll(banner));
    }

    void onDragStartScrollView() => autoScrollCoroutine?.Stop();

    /// <summary>One step, always forwards, but not while the mouse lies on the banner. Coming to rest begins the next wait.</summary>
    IEnumerator autoScroll(CommonBannerContent centered)
    {
        yield return Wait.Seconds(AUTO_SCROLL_LIMIT_SEC);
        while (centered.Exists() && centered.Get<VaskUIButton>()!.IsHovered)
            yield return null;
        if (!centered.Exists())
            yield break;
        var next = bannerList[(centered.Index + 1) % bannerList.Count];
        next.Object.X = centered.Object.X + bannerGrid.ItemSize;
        next.Object.Jump();
        pageController.ChangeIconIndex(next.Index);
        centerOnChild.Center(next);
    }
}
