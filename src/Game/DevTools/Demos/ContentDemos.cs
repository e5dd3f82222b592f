/*
 * Shows three ways in which content reaches the device: a whole category of bundles, single
 * bundles on demand, and the master data. In each demo a static Build makes the component and
 * stages its parts, and OnStart or a button then starts the work. The work runs through callbacks
 * and routines, so a step that needs an earlier result sits in that step's callback or after its
 * wait. The first two demos empty the shared bundle cache, and after that they initialize the
 * manager and fetch the resource list again before going on.
 */
using System.Collections;
using Lanelight.Client;
using Lanelight.Content;
using static Lanelight.Content.AssetBundleManager;
using static Lanelight.DevTools.DebugParts;

namespace Lanelight.DevTools;

/// <summary>The first download with its two bars, then a figure of each kind out of the cache. The key C empties the cache.</summary>
public sealed class demoAssetBundle : Demo
{
    readonly GaugeController allProgress = Gauge("All", 500, 16), oneProgress = Gauge("One", 500, 16, "gauge_blue");
    readonly Label allLabel = Label("AllLabel", Type.Strong).At(300, 0), oneLabel = Label("OneLabel", Type.Strong).At(300, 0);
    readonly VaskDeformModel deformModel = new();
    readonly VaskSkeletalModelCharacter boneAnimObj = VaskSkeletalModelCharacter.Template();

    static AssetBundleManager Bundles => AssetBundleManager.Instance;

    public static IEnumerable<SceneObject> Build()
    {
        var demo = new demoAssetBundle();
        var bars = Plate("Bars", 700, 130).Object.AddChildren(
            Group("AllFiles", demo.allProgress, demo.allLabel).At(-40, 26),
            Group("ThisFile", demo.oneProgress, demo.oneLabel).At(-40, -26));
        return demo.Stage(
            new SceneObject("Model", demo.deformModel).At(-380, 0),
            Group("Bones", demo.boneAnimObj).At(280, -280),
            bars.At(280, 240));
    }

    /// <summary>The log-in has fetched everything, so the cache is emptied first: else there would be nothing to see.</summary>
    protected override void OnStart() => StartRoutine(FetchAnew());

    /// <summary>
    /// The steps must keep this order: the cache is emptied, the manager is initialized anew, the
    /// list is fetched, and only a list that came starts the category download. Progress, end and
    /// error of that download come back through ShowProgress, Finish and Retry.
    /// </summary>
    IEnumerator FetchAnew()
    {
        var clearing = Bundles.ClearCache();
        // Waits for the emptying to end, so that it does not run alongside the new download.
        yield return Wait.Until(() => clearing.IsCompleted);
        Bundles.Initialize();
        Bundles.DownloadResourceList(result =>
        {
            if (result.HttpStatus == HttpResult.Status.Success)
                Bundles.StartCategoryDownload([nameof(AssetBundleCategory.StartApp)], ShowProgress, Finish,
                    info => StartRoutine(Retry(info)));
        });
    }

    protected override void OnUpdate()
    {
        if (Keys.WentDown(Engine.Key.C))
            _ = Bundles.ClearCache();
    }

    /// <summary>
    /// Answers through the info object that the download handed over: None while two seconds pass,
    /// then Retry. No attempts are counted, so a later error gets the same answer.
    /// </summary>
    static IEnumerator Retry(DownloadInfo info)
    {
        Log.Error("onDownloadError");
        info.errorAction = DownloadErrorAction.None;
        yield return Wait.Seconds(2);
        info.errorAction = DownloadErrorAction.Retry;
    }

    /// <summary>
    /// The casts cut off and do not round: a progress of 0.996 shows 99%, where rounding would
    /// already show 100%.
    /// </summary>
    void ShowProgress(DownloadInfo info)
    {
        (allProgress.GaugeSprite.FillAmount, allLabel.Text) = (info.allProgress, $"{(int)(info.allProgress * 100)}%");
        (oneProgress.GaugeSprite.FillAmount, oneLabel.Text) = (info.singleProgress, $"{(int)(info.singleProgress * 100)}%");
    }

    /// <summary>
    /// Draws the bars once more from the final info before the figures are loaded, so they do not
    /// stay at an earlier report.
    /// </summary>
    void Finish(DownloadInfo info)
    {
        ShowProgress(info);
        StartRoutine(LoadFigures());
    }

    /// <summary>
    /// The figures come one after the other: the second is loaded only when the routine of the
    /// first has ended.
    /// </summary>
    IEnumerator LoadFigures()
    {
        yield return DeformDemo.Show(deformModel);
        yield return boneAnimObj.LoadModelFromLocalChache(1, model => model.ChangeAnimation("Idle", loop: true, blendDuration: 0.2f));
    }
}

/// <summary>Two pictures that are downloaded when they are asked for: one by a texture loader, one by hand.</summary>
public sealed class SpotDownloadDemo : Demo
{
    const string Asset = "card";

    /// <summary>
    /// The first bundle feeds the texture loader and the second the picture that is filled by hand.
    /// Both are asked for the same asset name.
    /// </summary>
    static readonly string[] CardBundles = ["chara/card/00000", "chara/card/00001"];

    readonly UITextureLoader targetTexture = LoadedPicture("First", 560, 420).At(-300, 40);
    readonly Image targetTexture2 = Group("Second").At(300, 40).Put(new Image { Width = 560, Height = 420 });

    static SpotAssetManager Spot => SpotAssetManager.Instance;

    public static IEnumerable<SceneObject> Build()
    {
        var demo = new SpotDownloadDemo();
        var keys = Row(
            Key("Load", demo.OnLoadTexture),
            Key("Download only", OnDownloadTexture),
            Key("Clear pictures", demo.OnClearTexture),
            Key("Clear cache", demo.OnCacheClear));
        return demo.Stage(Plate("Plate", 1220, 480).At(0, 40), demo.targetTexture, demo.targetTexture2, keys.At(0, -270));
    }

    /// <summary>
    /// Nothing is shown when a bundle arrives; HasArrived is called only for its dialog after a
    /// failure.
    /// </summary>
    public static void OnDownloadTexture()
    {
        foreach (var bundle in CardBundles)
            Spot.DownloadAsset(bundle, showDLIndicator: true, element => HasArrived(element));
    }

    public void OnLoadTexture()
    {
        targetTexture.Load(CardBundles[0], Asset);
        Spot.LoadAsset(CardBundles[1], Asset, doCache: true, showDLIndicator: true, element =>
        {
            // HasArrived has already opened the dialog by now, so a failed element only has to be
            // left alone.
            if (!HasArrived(element))
                return;
            // The texture is taken from the element before its bundle is unloaded.
            targetTexture2.Texture = element.Texture;
            element.UnloadBundle();
        });
    }

    public void OnClearTexture()
    {
        targetTexture.ClearTexture();
        targetTexture2.Texture = null;
    }

    public void OnCacheClear() => StartRoutine(ClearCache());

    /// <summary>
    /// Works from the user inward: the pictures let go of their textures, then the cached assets
    /// and loaders of both bundles are dropped, and last the bundle cache is emptied. The list has
    /// to be fetched again before the buttons are of use.
    /// </summary>
    IEnumerator ClearCache()
    {
        OnClearTexture();
        foreach (var bundle in CardBundles)
        {
            Spot.ClearCache(bundle, Asset);
            AssetLoaderManager.Instance.Dispose(bundle, unloadLoadedAssets: false);
        }
        // Taps stay blocked from here until the list's callback. The callback ignores its result,
        // so a failed list unblocks the screen too. Both calls pass this demo as the one that
        // blocks.
        Screens.DisableTapScreen(this);
        var clearing = AssetBundleManager.Instance.ClearCache();
        yield return Wait.Until(() => clearing.IsCompleted);
        AssetBundleManager.Instance.Initialize();
        AssetBundleManager.Instance.DownloadResourceList(_ => Screens.EnableTapScreen(this));
    }

    protected override void OnStart() => Screens.AddScreen(MenuScreenType.Header);

    /// <summary>
    /// Callers must not use the element when this returns false. The way to the title hangs on the
    /// dialog's callback, so the method returns before the scene changes.
    /// </summary>
    static bool HasArrived(ItemElement element)
    {
        // Whatever is not Success counts as a failure here, so this is meant for finished elements
        // only.
        if (element.loadStatus != LoadStatus.Success)
            Dialogs.Tell(new Phrase("Error"), new Phrase("The download has failed.\nWe go back to the title."),
                () => Scene.Load(SceneNames.Title));
        return element.loadStatus == LoadStatus.Success;
    }
}

/// <summary>Asks the server for its status, then for the master data if this device's are older, and stores them.</summary>
public sealed class demoMasterData : Demo
{
    readonly Label outcome = Label("Outcome", Type.Heading);

    static MasterDataManager Master => MasterDataManager.Instance;

    public static IEnumerable<SceneObject> Build()
    {
        var demo = new demoMasterData();
        return demo.Stage(demo.outcome);
    }

    protected override void OnStart() => Master.DownloadDataVersion(request =>
    {
        if (!request.Succeeded(out var status))
        {
            Log.Error("master data version download error.");
            return;
        }
        Master.SetAppGetResponseData(status);
        Master.DownloadMasterData(Store, static () => { });
    }, static () => { });

    /// <summary>
    /// A null request means that nothing had to be downloaded, and the label says "current". A
    /// request that succeeds and is saved gives "stored". If the request fails, tables stays null,
    /// so both errors are logged and the label stays as it was; if only the saving fails, just the
    /// second is logged.
    /// </summary>
    void Store(APICore<Protocol.SuiteMasterGetRequest, byte[]>? request)
    {
        byte[]? tables = null;
        if (request != null && !request.Succeeded(out tables))
            Log.Error("master data download error.");
        if (request != null && (tables == null || !Master.SaveMasterData(tables)))
            Log.Error("master data download failed.");
        else
            outcome.Text = $"Master data {ClientConfig.CurrentAppStatus?.masterDataVersion} are {(request == null ? "current" : "stored")}";
    }
}
