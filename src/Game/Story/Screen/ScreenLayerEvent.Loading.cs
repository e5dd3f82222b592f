/*
 * Takes the screen from a requested scene to its first step, and on to later scenes. The routine
 * load waits on loadStatus, which the file and download callbacks change, then starts sound banks
 * and models side by side and has the player build the first layout. Scenes reached by a choice
 * skip load and go through Attach directly. Failures end in GiveUp, which leaves the screen;
 * StopLoading and UnloadSounds then clear up whatever stage was reached.
 */
using System.Collections;
using Lanelight.Content;
using Lanelight.Events;
using Lanelight.Protocol;

namespace Lanelight.Story;

/// <summary>From the scene's file to its first step: downloads, sound banks and models.</summary>
public sealed partial class ScreenLayerEvent
{
    const float CoverTime = 0.5f;

    /// <summary>
    /// By scene id, so that a choice leading back to a scene needn't read it again.
    /// </summary>
    readonly Dictionary<string, ScenarioSceneData> scenarioScenes = [];
    /// <summary>
    /// Filled before anything is downloaded, so that leaving halfway still releases what was
    /// loaded.
    /// </summary>
    readonly List<string> useSoundBundles = [];
    Routine? loadRoutine, modelRoutine;
    Routine[] bankRoutines = [];
    ItemElement? fileRequest;

    public enum LoadStatus
    {
        Ready, LoadingScenario, LoadingScenarioFinish, Downloading, DownloadError, DownloadFinish, LoadBundles, LoadModels, AllFinish,
        Error,
    }

    public LoadStatus loadStatus { get; private set; }

    IEnumerator load()
    {
        // Must come before the request: a built-in scene is answered within the call, and its
        // status would be overwritten and waited for without end.
        loadStatus = LoadStatus.LoadingScenario;
        RequestScene();
        while (loadStatus == LoadStatus.LoadingScenario)
            yield return null;
        if (loadStatus == LoadStatus.Error || ScenarioPlayer.CurrentSceneData is not { } scene)
            yield break;

        useSoundBundles.AddRange(ScenarioFiles.MusicBundlesOf(scene));
        // OnInitComponent turns voices on only for a visit that names a voice bundle, so visit is
        // set here.
        if (ScenarioPlayer.IsPlayVoice)
            useSoundBundles.Add(visit!.VoiceBundleName);
        // Read from the queue that Attach has filled, and listed in full before LoadModels starts
        // to empty it.
        var models = cast.ModelKeys.Select(AssetBundleNames.GetDeformCharacterBundleName);
        string[] bundles = [.. useSoundBundles, .. models, .. ScenarioFiles.OtherBundlesOf(scene)];
        if (AssetBundleManager.Instance.InitBundleListDownloadInfo(bundles) > 0)
            yield return Download(bundles);

        // Banks and models are read beside the main thread, so none has to wait for another.
        (loadStatus, App.StaysAwake) = (LoadStatus.LoadBundles, true);
        modelRoutine = StartRoutine(cast.LoadModels());
        bankRoutines = [.. useSoundBundles.Select(bundle => StartRoutine(SoundManager.Instance.LoadSoundBundleAsync(bundle)))];
        while (!Array.TrueForAll(bankRoutines, bank => bank.HasEnded))
            yield return null;
        loadStatus = LoadStatus.LoadModels;
        // Waits only for the first layout. With six actors, two of them in that layout, the scene
        // opens after two models, and modelRoutine goes on with the other four.
        while (!cast.enablePutWorld)
            yield return null;
        ScenarioPlayer.CreateFirstLayout(onFinishedFirstLayout);
    }

    void RequestScene()
    {
        // A named bundle answers later through the callback; a built-in scene, or no visit at all,
        // answers at once. A resource that isn't bytes counts as no scene.
        if (visit is { BundleName.Length: > 0 })
            fileRequest = SpotAssetManager.Instance.LoadAsset(visit.BundleName, AssetBundleNames.GetScenarioFileName(visit.ScenarioId),
                doCache: false, showDLIndicator: true,
                file => onSceneLoaded(file.loadedResource is byte[] bytes ? ScenarioFiles.Parse(bytes) : null));
        else
            onSceneLoaded(visit == null ? null : ScenarioFiles.LoadBuiltIn(visit.ScenarioId));
    }

    void onSceneLoaded(ScenarioSceneData? scene)
    {
        if (scene == null)
        {
            Fail();
            return;
        }
        Attach(scene);
        // Comes after Attach, since load reads the scene and the model queue as soon as it sees
        // this status.
        loadStatus = LoadStatus.LoadingScenarioFinish;
    }

    void Attach(ScenarioSceneData scene)
    {
        scenarioScenes[scene.scenarioSceneId] = scene;
        ScenarioPlayer.AttachSceneData(scene);
        cast.Enqueue(scene);
    }

    /// <summary>Ends only after a success: every other way leaves the screen, which stops it.</summary>
    IEnumerator Download(string[] bundles)
    {
        loadStatus = LoadStatus.Downloading;
        var loading = Screens.ShowLoadingScreen(this);
        loading.SetupFileListDownload(bundles, onDownloadFinished, onDownloadError);
        // The cover is lifted only when the loading screen stands, and closed again before that
        // screen is released. The picture then stays black until onFinishedFirstLayout lights it.
        while (loading.ScreenLayerState != State.Playing)
            yield return null;
        Screens.FadeIn(0, 0);
        while (loadStatus != LoadStatus.DownloadFinish)
            yield return null;
        Screens.FadeOut(0, CoverTime);
        yield return Wait.Seconds(CoverTime);
        Screens.SetScreenCoverDirect(Color.Black);
        yield return null;
        Screens.ReleaseLoadingScreen(this);
    }

    void onDownloadFinished(DownloadInfo info)
    {
        // After a cancelled download the status is already DownloadError, so the player isn't
        // shown a second dialog.
        if (info.resultCode == DownloadResultCode.Success)
            loadStatus = LoadStatus.DownloadFinish;
        else if (loadStatus == LoadStatus.Downloading)
            Fail();
    }

    /// <summary>The download waits for the player's answer.</summary>
    void onDownloadError(DownloadInfo info)
    {
        Log.Error("ScreenLayerEvent:onDownloadError");
        // None holds the download until one of the dialog's buttons sets Retry or Cancel.
        info.errorAction = DownloadErrorAction.None;
        var text = AssetBundleManager.FailureText(info.resultCode);
        Dialogs.Ask("word_error", text, () => info.errorAction = DownloadErrorAction.Retry, () =>
        {
            (loadStatus, info.errorAction) = (LoadStatus.DownloadError, DownloadErrorAction.Cancel);
            GiveUp();
        }, okButton: "dialog_button_retry", layer: DisplayLayerType.Layer_TopMost);
    }

    void Fail()
    {
        // Ends the wait in load, which then breaks off without a message of its own.
        loadStatus = LoadStatus.Error;
        Dialogs.Tell("word_error", "dialog_downLoadError_body", GiveUp, layer: DisplayLayerType.Layer_TopMost);
    }

    /// <summary>A caller that has darkened the screen counts on this one to light it again.</summary>
    void GiveUp()
    {
        Screens.FadeIn(0, CoverTime);
        endScreen();
    }

    void onFinishedFirstLayout()
    {
        // The layout may be finished when the screen is already leaving; then it must neither
        // light up nor play.
        if (ScreenLayerState != State.Playing)
            return;
        Screens.FadeIn(0, CoverTime);
        ScenarioPlayer.Play(onFinishedScenario);
    }

    /// <summary>A choice that leads to no scene ends the story.</summary>
    void onChangeScenarioScene(string nextScenarioSceneId)
    {
        if ((scenarioScenes.GetValueOrDefault(nextScenarioSceneId) ?? ScenarioFiles.LoadBuiltIn(nextScenarioSceneId)) is not { } scene)
        {
            onFinishedScenario();
            return;
        }
        Attach(scene);
        // A routine that still runs finds the new entries in the same queue. A second one beside
        // it would load the entry at the head twice.
        if (modelRoutine is not { HasEnded: false })
            modelRoutine = StartRoutine(cast.LoadModels());
        ScenarioPlayer.CreateFirstLayout(onFinishedFirstLayout);
    }

    void StopLoading()
    {
        // The screen can leave at any stage, so each of these may be missing or done. A stopped
        // Download never reaches its own release of the loading screen, which is why that is done
        // here.
        fileRequest?.Abort();
        loadRoutine?.Stop();
        modelRoutine?.Stop();
        Array.ForEach(bankRoutines, bank => bank.Stop());
        fileRequest = null;
        Screens.ReleaseLoadingScreen(this);
    }

    /// <summary>A scene may end without the screen's exit, and the sounds would outlive it.</summary>
    protected override void OnDestroy()
    {
        base.OnDestroy();
        // When the program closes, the managers may be gone before this screen.
        if (SoundManager.Instance.Exists() && Client.UserDataManager.Instance.Exists())
            UnloadSounds();
    }

    void UnloadSounds()
    {
        foreach (var bundle in useSoundBundles.Where(bundle => !EventUtility.IsExistSoundBundleUnloadCheckMap(bundle)))
            SoundManager.Instance.RemoveSoundBundle(bundle);
        // OnExit and OnDestroy both come here; the emptied list leaves the second call nothing to
        // remove.
        useSoundBundles.Clear();
    }
}
