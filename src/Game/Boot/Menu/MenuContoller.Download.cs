/*
 * Runs the start-up download as a chain in which each step starts the next. OnStart asks for the
 * catalogue with onFinishedDownloadResourceList as its callback; the path then leads through the
 * voice question, if it is due, to the loading pictures and to startCategoryDL, which counts the
 * missing files. Whether files had to be downloaded or not, processAfterFirstDownloading follows,
 * sets BootData.Initialized and opens the first screen. A step that fails calls Fail and starts no
 * other.
 */
using System.Collections;
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Protocol;
using Lanelight.Tutorial;
using static Lanelight.Content.AssetBundleManager;

namespace Lanelight.Boot;

/// <summary>
/// The start-up download: the catalogue, the question about the voices, the loading screen's own pictures, then all that the
/// first screens need. What fails for good leads back to the title; the next try goes on with the files that are still missing.
/// </summary>
partial class MenuContoller
{
    static readonly string[] CommonSounds = ["sound/common", "sound/ingame"];

    static AssetBundleManager Bundles => AssetBundleManager.Instance;

    void onFinishedDownloadResourceList(HttpResult result)
    {
        // The answer can come after the scene has ended, and a destroyed component must not open
        // dialogs or start routines.
        if (!this.Exists())
            return;
        if (result.HttpStatus != HttpResult.Status.Success)
            Fail("dialog_downLoadError_body");
        else if (TutorialManager.Instance.IsComplete && !ClientConfig.IsAdditionalVoiceDL
            && PersistentDataUtility.LoadAdditionalDLSettings() is { isConfirmAdditionalDL: true })
            AskAboutVoices();
        else
            DownloadLoadingPictures();
    }

    void AskAboutVoices()
    {
        openScreen();
        // Both answers lead to the same step, because the dialog keeps the choice in
        // ClientConfig.IsAdditionalVoiceDL, which startCategoryDL reads later. Given false, OK
        // closes the dialog instead of loading the title, which would break off this download.
        Dialogs.Show<VoiceDLConfirmDialog>(DownloadLoadingPictures, DownloadLoadingPictures).Setup(false, "dialog_voiceDL_description");
    }

    void DownloadLoadingPictures() =>
        SpotAssetManager.Instance.DownloadAsset(AssetBundleNames.StartAppDownloadingBundleName, showDLIndicator: true, onFinisedDLforDL);

    void onFinisedDLforDL(ItemElement element)
    {
        if (!this.Exists())
            return;
        if (element.loadStatus == LoadStatus.Success)
            StartRoutine(startCategoryDL());
        else
            Fail(element.downloadResult);
    }

    IEnumerator startCategoryDL()
    {
        yield return SpotAssetManager.Instance.WaitForAllLoadFinished();
        string[] categories = ClientConfig.IsAdditionalVoiceDL
            ? [nameof(AssetBundleCategory.StartApp), nameof(AssetBundleCategory.AdditionalVoice)]
            : [nameof(AssetBundleCategory.StartApp)];
        // Below zero it failed; at zero nothing is missing and no loading screen is needed.
        // TotalDownloadFileSize is read only after this call. The shift by 20 turns its bytes into
        // whole megabytes, rounded down: 5,500,000 bytes count as 5, to which the reserve is
        // added.
        var files = Bundles.InitCategoryDownloadInfo(categories);
        if (files < 0)
            Fail("dialog_downLoadError_body");
        else if (files == 0)
            StartRoutine(processAfterFirstDownloading());
        else if (PluginInterface.GetStorageAvailableMB() < (Bundles.TotalDownloadFileSize >> 20) + GameDefine.STORAGE_LACK_MB_WITH_DL_DATA)
            Fail("dialog_error_lackStorageErrorMessage");
        else
        {
            Screens.ShowLoadingScreen(this).SetupCategoryDownload(categories, onDownloadFinished, onDownloadError);
            openScreen();
        }
    }

    /// <summary>It comes at every end, also after the error callback, so that it alone tells the player.</summary>
    void onDownloadFinished(DownloadInfo info)
    {
        if (info.resultCode == DownloadResultCode.Success)
            StartRoutine(processAfterFirstDownloading());
        else
            Fail(info.resultCode);
    }

    static void onDownloadError(DownloadInfo info) => Log.Error("MenuController:onDownloadError");

    IEnumerator processAfterFirstDownloading()
    {
        CollectGarbage();
        Screens.BuildScreen(MenuScreenType.Map);
        yield return null;
        Screens.BuildScreen(MenuScreenType.Header);
        yield return null;
        loadStartScreen();
        foreach (var bundle in CommonSounds)
            yield return SoundManager.Instance.LoadSoundBundleAsync(bundle);
        // Set once the common sounds are loaded. From here on OnStart takes its short way and
        // OnPause asks for the server's time; until then a new menu scene goes through the
        // download again.
        BootData.Initialized = true;
        preLoadBundles();
        openScreen();
        Screens.ReleaseLoadingScreen(this);

        var version = ClientConfig.CurrentAppStatus?.dataVersion;
        if (PersistentDataUtility.LoadInAppCacheData() is { } cache && cache.abDataVersion != version)
        {
            cache.abDataVersion = version;
            PersistentDataUtility.SaveInAppCacheData(cache);
        }
    }

    static void Fail(DownloadResultCode result) => Fail(FailureText(result));

    /// <summary>In front of the loading screen, which stays until the scene ends.</summary>
    static void Fail(Phrase text)
    {
        // A failure can come while the scene is still dark, and the message would stay unseen.
        openScreen();
        Dialogs.Tell("word_error", text, () => Scene.Load(SceneNames.Title), layer: DisplayLayerType.Layer_TopMost);
    }
}
