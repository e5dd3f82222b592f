using System.Collections;
using Lanelight.Client;
using Lanelight.Content;

namespace Lanelight.Cards;

/// <summary>Fetches and loads the member's model and voices, one costume at a time.</summary>
partial class CharacterCostumeViewer
{
    string completeLookResourceKey = "";
    string voiceBundleName = "";
    ItemElement? download;
    Routine? loading;
    double loadingSince;

    public string CurrentLoadingLookResourceKey { get; private set; } = "";

    string loadingLookBundlePath => AssetBundleNames.GetDeformCharacterBundleName(CurrentLoadingLookResourceKey);

    void Load(string key)
    {
        loadingSince = Time.RealTime;
        if (key == completeLookResourceKey)
        {
            CurrentState = State.LoadComplete;
            return;
        }
        Release();
        CurrentLoadingLookResourceKey = key;
        if (!AssetBundleManager.Instance.CheckNeedsDownload(loadingLookBundlePath))
        {
            StartLoading();
            return;
        }
        CurrentState = State.Downloading;
        download = SpotAssetManager.Instance.DownloadAsset(loadingLookBundlePath, showDLIndicator: true, OnDownloaded);
        if (download.loadStatus is LoadStatus.Success or LoadStatus.Error)
            OnDownloaded(download);
    }

    /// <summary>A download goes on after the viewer has lost interest in it; only the latest counts.</summary>
    void OnDownloaded(ItemElement element)
    {
        if (element != download)
            return;
        download = null;
        if (element.loadStatus == LoadStatus.Success)
            StartLoading();
        else
            FinishLoading();
    }

    void StartLoading()
    {
        CurrentState = State.Loading;
        loading = AssetBundleManager.Instance.StartRoutine(LoadModel());
    }

    IEnumerator LoadModel()
    {
        var hasVoices = ClientConfig.IsAdditionalVoiceDL && CharacterId != 0;
        UseVoices(hasVoices ? AssetBundleNames.GetSystemDeformVoiceBundleName(CharacterId) : "");
        if (voiceBundleName != "" && !SoundManager.Instance.IsSoundBundleLoaded(voiceBundleName))
            yield return SoundManager.Instance.LoadSoundBundleAsync(voiceBundleName);
        yield return Model.LoadModelFromLocalCache(CurrentLoadingLookResourceKey);
        Hide();
        FinishLoading();
    }

    /// <summary>A key that failed is forgotten, so that choosing the same costume again tries it again.</summary>
    void FinishLoading()
    {
        if (!Model.IsLoadSuccess)
            CurrentLoadingLookResourceKey = "";
        (completeLookResourceKey, CurrentState) = (CurrentLoadingLookResourceKey, State.LoadComplete);
    }

    void UseVoices(string bundleName)
    {
        if (voiceBundleName != "" && voiceBundleName != bundleName)
            SoundManager.Instance.RemoveSoundBundle(voiceBundleName);
        voiceBundleName = bundleName;
    }

    /// <summary>Lets go of the model, whether it is loaded or still on its way. Its bundle stays open.</summary>
    void Release()
    {
        if (download != null)
            SpotAssetManager.Instance.AbortDownload(loadingLookBundlePath);
        loading?.Stop();
        character.Destroy(isUnloadAB: false);
        (download, completeLookResourceKey, CurrentState) = (null, "", State.Ready);
    }
}
