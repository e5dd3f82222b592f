using Lanelight.Client;
using Lanelight.Content;

namespace Lanelight.Frame;

/// <summary>What lies behind the loading screen: a quiet ground, or on the first start one that drifts and turns.</summary>
public sealed class LoadingBgController : Component
{
    public enum LoadingBgType { StartApp, Other }

    /// <summary>Seconds in which the ground drifts from one corner to the other, and in which the rays turn once.</summary>
    const float SCROLL_DURATION = 70, ROTATION_DURATION = 40;

    /// <summary>The share of the ground that lies out of view, and lets it drift.</summary>
    const float Unseen = 0.2f;

    const string QuietGround = "Images/Loading/background";

    bool isDrifting;
    float drift;

    public required Image LoadingBg { get; init; }

    public required SceneObject NormalBgRotationObject { get; init; }

    /// <summary>Decodes the ground ahead of the first download; may be called beside the main thread.</summary>
    public static void Load() => Art.Texture(QuietGround);

    public void ChangeBg(LoadingBgType type)
    {
        var isStartApp = type == LoadingBgType.StartApp;
        (isDrifting, drift) = (isStartApp, 0);
        NormalBgRotationObject.Active = isStartApp;
        LoadingBg.Texture = Art.Texture(isStartApp ? "Images/Menu/normalBG" : QuietGround);
        LoadingBg.Region = isStartApp ? new Region(0, 0, 1 - Unseen, 1 - Unseen) : Region.Whole;
    }

    protected override void OnUpdate()
    {
        if (!isDrifting)
            return;
        drift = (drift + Time.Delta / SCROLL_DURATION) % 2;
        var start = MathF.Min(drift, 2 - drift) * Unseen;
        LoadingBg.Region = new Region(start, start, start + 1 - Unseen, start + 1 - Unseen);
        NormalBgRotationObject.Rotation -= 360 / ROTATION_DURATION * Time.Delta;
    }
}

/// <summary>A comic of one picture, another one each time.</summary>
public sealed class ComicController : Component
{
    public enum ExecuteMode { Normal, UnusedMaster }

    public required Label ComicTitle { get; init; }

    public required UITextureLoader ComicTexLoader { get; init; }

    /// <summary>It comes with the picture, and never stands empty.</summary>
    public required SceneObject Frame { get; init; }

    /// <summary>UnusedMaster shows always the same, for players whose tables aren't there yet.</summary>
    public ExecuteMode Mode { get; set; }

    public void ShowCommicWindow() => Object.Active = true;

    public void HideCommicWindow() => Object.Active = false;

    public void LoadComic()
    {
        var comics = Mode == ExecuteMode.Normal ? MasterDataManager.Instance?.GetMasterSingleFrameCartoonList()?.entries ?? [] : [];
        var comic = comics.Length == 0 ? null : comics[Random.Shared.Next(comics.Length)];
        ComicTitle.Text = comic?.title ?? "";
        ComicTexLoader.ClearTexture();
        Frame.Active = false;
        ComicTexLoader.Load(AssetBundleNames.DownloadingBundleName, comic?.assetBundleName ?? "comic_001", _ => Frame.Active = true);
    }
}
