/*
 * Boots the event's screen in steps. OnBoot asks the server, onFinishgetEventInfoAPI keeps the
 * answer and starts bootLoading, and that coroutine downloads the bundles, reads the pictures and
 * calls FinishBoot. An event that is gone takes the short way through BootClosed. The download
 * callbacks talk to the waiting coroutine through loadStatus alone. loadResources and
 * unloadResources later put the pictures on the screen and take them off.
 */
using System.Collections;
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Protocol;
using static Lanelight.Client.APICoreParam;
using static Lanelight.Content.AssetBundleManager;
using static Lanelight.Protocol.UserStoryEventTopResponse;

namespace Lanelight.Events;

// The boot: the server's word on the event, the download of its bundles, the reading of its pictures.
partial class ScreenLayerStoryEvent
{
    public enum LoadStatus { Ready, FirstAPI, Downloading, DownloadError, DownloadFinish }

    LoadStatus loadStatus;
    Dictionary<string, Texture> pictures = [];
    StoryEventTopScreen? backScreen;

    /// <summary>
    /// Set by bootLoading from the event's bundle name. The ground and light come from the first,
    /// the logo and banner from the second, the rules' slides from the third.
    /// </summary>
    string screenBundleName = "", imageBundleName = "", slideBundleName = "";

    protected override void OnBoot()
    {
        // Without a boot argument the id of the last visit is kept, which is how coming back to
        // the screen works.
        if (HasBootArg<BootData>(out var boot))
            eventId = boot.eventId;
        loadStatus = LoadStatus.FirstAPI;
        VaskAPIExecutor.Instance.Execute(new UserStoryEventTopAPI(eventId), onFinishgetEventInfoAPI,
                errorDialogType: AfterErrorDetectionType.RetryCancel, afterInterruptionType: AfterInterruptionType.Restart)
            .ErrorHandlingMessageChange = onErrorHandlingMessageChangeForEventTop;
    }

    void onFinishgetEventInfoAPI(APICore<EmptyRequest, UserStoryEventTopResponse> request)
    {
        // A failed request is left to the error handling given in OnBoot; for a 404 that has
        // already ended the boot by way of BootClosed.
        if (!request.Succeeded(out var answer))
            return;
        // Without master data there are no bundle names to load, so the event is treated as
        // closed.
        if (masterEvent is not { } shown)
        {
            BootClosed();
            return;
        }
        eventTopResponse = answer;
        EventUtility.KeepReachedChapters(eventId, answer.userStoryEventStories);
        // The server may just have sent the rewards of the final place. Home's badge shows how many presents wait.
        if (answer.eventStatus == EVENT_STATUS_RESULT)
            new GetPresentListAPI(after: null, limit: 1).Execute(null);
        StartRoutine(bootLoading(shown.assetBundleName ?? ""));
    }

    /// <summary>An event that the server no longer shows is no failure: the screen says that it is over.</summary>
    APIErrorHandleActionAssign? onErrorHandlingMessageChangeForEventTop(Client.HttpClient http, ClientErrorInfomation error)
    {
        if (http.ResultInfo.StatusCode != 404)
            return null;
        BootClosed();
        return new("", AfterErrorDetectionType.Through, AfterInterruptionType.Stay);
    }

    void BootClosed()
    {
        // The fresh response carries only the status, so IsClosed holds and nothing from an
        // earlier visit is left to show.
        eventTopResponse = new() { eventStatus = EVENT_STATUS_CLOSE };
        screenBootDone();
    }

    IEnumerator bootLoading(string eventBundleName)
    {
        screenBundleName = AssetBundleNames.GetEventTopScreenBundleName(eventBundleName);
        imageBundleName = AssetBundleNames.GetEventImageBundleName(eventBundleName);
        slideBundleName = AssetBundleNames.GetEventSlideBundleName(eventBundleName);
        List<string> needBundleNames = [screenBundleName, imageBundleName, slideBundleName];
        if (bgmElement is { } music)
            needBundleNames.Add(music.bundleName);

        var downloads = AssetBundleManager.Instance.InitBundleListDownloadInfo(needBundleNames) > 0;
        // Must be set before the loading screen starts, because its callbacks change this status
        // and the loop below waits on it.
        loadStatus = downloads ? LoadStatus.Downloading : LoadStatus.DownloadFinish;
        if (downloads)
            Screens.ShowLoadingScreen(this).SetupFileListDownload(needBundleNames, onDownloadFinished, onDownloadError);
        while (loadStatus == LoadStatus.Downloading)
            yield return null;
        // FinishBoot is not called here: the error dialog does so when it is closed, and the boot
        // must end only once.
        if (loadStatus == LoadStatus.DownloadError)
            yield break;
        yield return ReadPictures();
        FinishBoot();
    }

    /// <summary>Beside the main thread, since the ground fills the screen.</summary>
    IEnumerator ReadPictures()
    {
        pictures = [];
        var loader = AssetLoaderManager.Instance.CreateAssetLoader(screenBundleName);
        foreach (var name in (string[])[StoryEventTopScreen.GroundName, StoryEventTopScreen.LightName])
        {
            // The loader is asked for its result without a name, so each picture is collected
            // before the next load begins. One that isn't found is left out of the dictionary.
            yield return loader.LoadResourceAsync<Texture>(name);
            if (loader.GetAsyncLoadedResource<Texture>() is { } picture)
                pictures[name] = picture;
        }
    }

    void onDownloadFinished(DownloadInfo info)
    {
        // A failure is passed on only while the status is still Downloading; if onDownloadError
        // has already run, a second dialog would open and end the boot twice.
        if (info.resultCode == DownloadResultCode.Success)
            loadStatus = LoadStatus.DownloadFinish;
        else if (loadStatus == LoadStatus.Downloading)
            onDownloadError(info);
    }

    void onDownloadError(DownloadInfo info)
    {
        (loadStatus, info.errorAction) = (LoadStatus.DownloadError, DownloadErrorAction.Cancel);
        Log.Error("ScreenLayerStoryEvent:onDownloadError");
        Dialogs.Tell("word_error", FailureText(info.resultCode), FinishBoot, layer: DisplayLayerType.Layer_TopMost);
    }

    void FinishBoot()
    {
        Screens.ReleaseLoadingScreen(this);
        screenBootDone();
    }

    void loadResources()
    {
        backScreen = WidgetUtil.InstantiateTemplate(() => StoryEventTopScreen.Template(pictures), screenParent, "screen")
            .Get<StoryEventTopScreen>();
        logoTexture.ClearTexture();
        logoTexture.Load(imageBundleName, "logo");
        pointUpBanner.Load(imageBundleName, "event_point_banner_balloon");
    }

    void unloadResources()
    {
        // Also runs when loadResources was skipped, hence the null check.
        backScreen?.Destory();
        backScreen = null;
        AssetLoaderManager.Instance.Dispose(screenBundleName, unloadLoadedAssets: false);
    }
}
