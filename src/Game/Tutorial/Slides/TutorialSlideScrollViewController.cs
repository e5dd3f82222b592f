using System.Numerics;
using Lanelight.Content;

namespace Lanelight.Tutorial;

/// <summary>A strip of pictures behind a window of one page's size. Requests to slide are ignored while a slide runs.</summary>
public sealed class TutorialSlideScrollViewController : Component
{
    public const int FIRST_PAGE = 1;
    const float SLIDE_TIME = 0.25f;

    readonly List<UITextureLoader> pageList = [];
    int currentPage = FIRST_PAGE;

    public required Grid slideRootGrid { get; init; }

    public required Panel scrollPanel { get; init; }

    public bool IsSliding { get; private set; }

    public static TutorialSlideScrollViewController Template(Vector2 pageSize)
    {
        var grid = Group("Grid").Put(new Grid { CellWidth = pageSize.X });
        var panel = Group("View", grid).Put(new Panel { Clips = true, ClipSize = pageSize });
        return Group("Pages", Picture("Ground", "tray", pageSize.X, pageSize.Y), panel)
            .Put(new TutorialSlideScrollViewController { slideRootGrid = grid, scrollPanel = panel });
    }

    /// <summary>Counted from 1. It names the new page as soon as a slide begins.</summary>
    public int GetCurrentPage() => currentPage;

    public int GetMaxPage() => pageList.Count;

    /// <summary>The page counts at once, also while its picture is on its way.</summary>
    public void AddPage(string bundleName, string fileName)
    {
        var loader = new UITextureLoader { DoCache = false, AdjustTextureSize = false };
        var picture = new Image { Size = scrollPanel.ClipSize };
        slideRootGrid.Add(new SceneObject($"page{pageList.Count}", picture, loader) { Layer = Object.Layer });
        pageList.Add(loader);
        loader.Load(bundleName, fileName);
    }

    /// <summary>Adds all pages that a build-data asset lists. One that can't be had, or lists none, adds nothing.</summary>
    public void CreatePageFromBuildData(string bundleName, string buildDataName, Action<TutorialSlideBuildData> onFinished,
        Action? onFailed = null) =>
        SpotAssetManager.Instance.LoadAsset(bundleName, buildDataName, doCache: false, showDLIndicator: false, element =>
        {
            if (!this.Exists())
                return;
            if (element.loadedResource is not string text || TutorialSlideBuildData.Parse(text) is not { textures.Length: > 0 } data)
            {
                onFailed?.Invoke();
                return;
            }
            foreach (var picture in data.textures)
                AddPage(bundleName, picture);
            onFinished(data);
        });

    public void NextPage() => SlideTo(currentPage + 1);

    public void PrevPage() => SlideTo(currentPage - 1);

    public void FirstPage() => SlideTo(FIRST_PAGE);

    /// <summary>Lets go of all pictures.</summary>
    public void Unload() => pageList.ForEach(page => page.ClearTexture());

    void SlideTo(int page)
    {
        if (IsSliding || page < FIRST_PAGE || page > pageList.Count || page == currentPage)
            return;
        (IsSliding, currentPage) = (true, page);
        var strip = slideRootGrid.Object;
        strip.MoveTo(new Vector3((FIRST_PAGE - page) * slideRootGrid.CellWidth, 0, 0), SLIDE_TIME, Ease.CubicOut)
            .Then(() => IsSliding = false);
    }
}

/// <summary>A title and its pages. The asset is a text: the title's key first, then one picture of its bundle a line.</summary>
public sealed record TutorialSlideBuildData(string titleWordId, string[] textures)
{
    public static TutorialSlideBuildData? Parse(string text) =>
        text.Split('\n', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries) is [var title, .. var pages]
            ? new(title, pages)
            : null;
}
