using Lanelight.Client;

namespace Lanelight.Frame;

/// <summary>What lies behind the loading screen: a quiet ground, or on the first start one that drifts and turns.</summary>
public sealed class LoadingBgController : Component
{
    public enum LoadingBgType { StartApp, Other }

    /// <summary>Seconds in which the ground drifts by its own size, and in which the rays turn once.</summary>
    const float SCROLL_DURATION = 70, ROTATION_DURATION = 40;

    bool isDrifting;
    float drift;

    public required Image LoadingBg { get; init; }

    public required SceneObject NormalBgRotationObject { get; init; }

    public void ChangeBg(LoadingBgType type)
    {
        var isStartApp = type == LoadingBgType.StartApp;
        (isDrifting, drift) = (isStartApp, 0);
        NormalBgRotationObject.Active = isStartApp;
        LoadingBg.Texture = Art.Texture(isStartApp ? "Images/Menu/normalBG" : "Images/Loading/background");
        LoadingBg.Texture?.Repeats = isStartApp;
        LoadingBg.Region = Region.Whole;
    }

    protected override void OnUpdate()
    {
        if (!isDrifting)
            return;
        drift = (drift + Time.Delta / SCROLL_DURATION) % 1;
        LoadingBg.Region = new Region(1 - drift, 1 - drift, 2 - drift, 2 - drift);
        NormalBgRotationObject.Rotation -= 360 / ROTATION_DURATION * Time.Delta;
    }
}

/// <summary>A comic of one picture, another one each time.</summary>
public sealed class ComicController : Component
{
    public enum ExecuteMode { Normal, UnusedMaster }

    public required Label ComicTitle { get; init; }

    public required Image ComicTex { get; init; }

    /// <summary>UnusedMaster shows always the same, for players whose tables aren't there yet.</summary>
    public ExecuteMode Mode { get; set; }

    public void ShowCommicWindow() => Object.Active = true;

    public void HideCommicWindow() => Object.Active = false;

    public void LoadComic()
    {
        var comics = Mode == ExecuteMode.Normal ? MasterDataManager.Instance?.GetMasterSingleFrameCartoonList()?.entries ?? [] : [];
        var comic = comics.Length == 0 ? null : comics[Random.Shared.Next(comics.Length)];
        ComicTitle.Text = comic?.title ?? "";
        ComicTex.Texture = null;
        Services.RequestTexture("loading/downloading", comic?.assetBundleName ?? "comic_001", texture => ComicTex.Texture = texture);
    }
}
