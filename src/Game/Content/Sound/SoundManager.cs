using System.Collections;
using Lanelight.Engine.Formats;

namespace Lanelight.Content;

/// <summary>A sound bundle and the cue that was wanted from it, kept to remove the bundle later.</summary>
public sealed record SoundAssetBundleFileElement(string bundleName, string fileName);

/// <summary>
/// The one place through which the game is heard. Sounds are asked for by cue alone: it knows which cue sheet holds
/// each; where two do, the one that was added first plays. Fades are in seconds, starts in milliseconds.
/// </summary>
public class SoundManager : SingletonComponent<SoundManager>
{
    const int CuesPerFrame = 100;

    readonly Dictionary<string, string> queSheetDictionary = [];
    readonly Dictionary<string, string[]> bundleNameCueSheetMap = [];
    readonly List<string> cueSheets = [];
    readonly HashSet<string> loading = [];
    BgmPlayer bgmPlayer = null!;
    SePlayer sePlayer = null!;
    VoicePlayer voicePlayer = null!;

    /// <summary>The music that is to play once its bundle has loaded. Whoever asks for other music or for silence calls it off.</summary>
    string? awaitedMusic;

    /// <summary>How many of the cue sheets that ship with the game are still being read.</summary>
    int sheetsToCome;

    /// <summary>None before any music was played.</summary>
    public SoundResource? CurrentBGMResource => bgmPlayer.CurrentResource;

    public bool IsPlayingBGM => bgmPlayer.isPlaying();

    /// <summary>The cue that plays, or played last; empty before any music was played.</summary>
    public string CurrentPlayingBGMName => CurrentBGMResource?.source.Cue ?? "";

    protected override void OnWake()
    {
        if (!DontDestroyOnLoad())
            return;
        (bgmPlayer, sePlayer, voicePlayer) = (AddPlayer<BgmPlayer>(), AddPlayer<SePlayer>(), AddPlayer<VoicePlayer>());
        AudioInitializeRuntime();
    }

    /// <summary>Adds what must be there from the start.</summary>
    protected virtual void AudioInitializeRuntime() { }

    /// <summary>Adds a cue sheet that ships with the game.</summary>
    public void AddCueSheet(string cueSheetName, string cueFileName) =>
        StartRoutine(AddBuiltInCueSheet(cueSheetName, cueFileName));

    /// <summary>Adds a cue sheet from its bytes; whoever calls it runs the routine.</summary>
    public IEnumerator AddCueSheet(string cueSheetName, byte[] cueFileData) =>
        AddCueSheet(cueSheetName, CueSheet.Read(cueFileData));

    /// <summary>What plays goes on to its end. Where another sheet has a cue of the same name, that one takes over.</summary>
    public void RemoveCueSheet(string cueSheetName)
    {
        if (Mixer.Main.Find(cueSheetName) is not { } bank)
            return;
        Mixer.Main.Unload(cueSheetName);
        cueSheets.Remove(cueSheetName);
        foreach (var cue in bank.Cues)
        {
            if (queSheetDictionary.GetValueOrDefault(cue) != cueSheetName)
                continue;
            queSheetDictionary.Remove(cue);
            if (cueSheets.Find(sheet => Mixer.Main.Find(sheet)!.Has(cue)) is { } next)
                queSheetDictionary[cue] = next;
        }
    }

    public bool ExistsCueName(string cueName) => queSheetDictionary.ContainsKey(cueName);

    public bool IsExistBgm(string bgmId) => bgmPlayer.IsExistBgm(bgmId);

    /// <summary>In milliseconds.</summary>
    public long GetSoundLength(string cueSheet, string cueName)
    {
        if (Mixer.Main.Find(cueSheet)?.LengthOf(cueName) is { } seconds)
            return (long)Math.Round(seconds * 1000);
        Log.Error($"The length of the sound '{cueName}' in '{cueSheet}' is unknown");
        return 0;
    }

    /// <summary>
    /// Adds all cue sheets of a bundle and its dependencies, downloaded first where needed. One that can't be had is logged and
    /// may be asked for again. Where cues are named, only those are kept, and none of them is streamed: playing one costs nothing.
    /// </summary>
    public IEnumerator LoadSoundBundleAsync(string bundleName, IReadOnlySet<string>? onlyCues = null)
    {
        // A load that is under way serves this caller too, unless it is stopped before its end.
        while (!loading.Add(bundleName))
        {
            yield return null;
            if (!loading.Contains(bundleName) && IsSoundBundleLoaded(bundleName))
                yield break;
        }
        try
        {
            (string Name, CueSheet Sheet)[]? sheets = null;
            foreach (var frame in FetchCueSheets(bundleName, read => sheets = read))
                yield return frame;
            var wanted = (sheets ?? []).Select(each => (each.Name, onlyCues == null ? each.Sheet : Excerpt(each.Sheet, onlyCues)));
            foreach (var frame in AddCueSheets(wanted))
                yield return frame;
            if (sheets == null)
                Log.Error($"SoundManager LoadSoundBundleAsync Error:{bundleName}");
            else if (sheets is [])
                Log.Error($"There are no sounds in the bundle '{bundleName}'");
            else
                bundleNameCueSheetMap[bundleName] = [.. sheets.Select(static sheet => sheet.Name)];
        }
        finally
        {
            loading.Remove(bundleName);
        }
    }

    public void RemoveSoundBundle(string bundleName)
    {
        if (!bundleNameCueSheetMap.Remove(bundleName, out var sheets))
            return;
        // The sheets of a dependency may serve another loaded bundle too.
        foreach (var sheet in sheets.Except(bundleNameCueSheetMap.Values.SelectMany(static others => others)))
            RemoveCueSheet(sheet);
    }

    /// <summary>Removes all bundles. The cue sheets that ship with the game stay.</summary>
    public void RemoveSoundBundles()
    {
        foreach (var bundle in bundleNameCueSheetMap.Keys.ToArray())
            RemoveSoundBundle(bundle);
    }

    /// <summary>The sounds of a bundle that is loaded; none of any other.</summary>
    public IEnumerable<SoundBank> BanksOf(string bundleName) =>
        bundleNameCueSheetMap.GetValueOrDefault(bundleName, []).Select(Mixer.Main.Find).OfType<SoundBank>();

    public bool IsSoundBundleLoaded(string bundleName) => bundleNameCueSheetMap.ContainsKey(bundleName);

    public void PlayBgmAfterLoadBundle(string bundleName, string cueName, float fadeTime, int seekTime, bool rewind)
    {
        awaitedMusic = cueName;
        StartRoutine(LoadAndPlayBgm(bundleName, cueName, fadeTime, seekTime, rewind));
    }

    public void SetOptionVolume(float master, float bgm, float se, float voice)
    {
        bgmPlayer.SetDefaultVolume(master, bgm);
        sePlayer.SetDefaultVolume(master, se);
        voicePlayer.SetDefaultVolume(master, voice);
    }

    /// <summary>Holds what sounds at this moment, but one-shots; what begins later is heard.</summary>
    public void Pause(bool isPause)
    {
        if (isPause)
        {
            bgmPlayer.Pause();
            sePlayer.Pause();
            voicePlayer.Pause();
        }
        else
        {
            bgmPlayer.Resume();
            sePlayer.Resume();
            voicePlayer.Resume();
        }
    }

    /// <summary>Fades from the present music to another, or to the beginning of the same.</summary>
    public void PlayBGM(string cueName, float fadeTime, int seekTime)
    {
        awaitedMusic = null;
        bgmPlayer.ChangeBGM(cueName, fadeTime, seekTime);
    }

    /// <summary>The same, but music that plays already just goes on.</summary>
    public void PlayBGMNoRewind(string cueName, float fadeTime, int seekTime)
    {
        awaitedMusic = null;
        if (CurrentPlayingBGMName != cueName || !CurrentBGMResource!.IsPlaying() || CurrentBGMResource.IsFadingOut)
            PlayBGM(cueName, fadeTime, seekTime);
    }

    public void StopBGM(float fadeTime)
    {
        awaitedMusic = null;
        bgmPlayer.AllStop(fadeTime);
    }

    public void StopAll(float fadeTime)
    {
        StopBGM(fadeTime);
        sePlayer.AllStop();
        voicePlayer.AllStop();
    }

    /// <summary>Another piece takes over until <see cref="PopBGM"/> brings the present one back.</summary>
    public void PushBGM(string cueName, float fadeTime, int seekTime) => bgmPlayer.PushBGM(cueName, fadeTime, seekTime);

    public void PopBGM(float fadeTime) => bgmPlayer.PopBGM(fadeTime);

    /// <summary>A tap in the program's first moment may come before its sound, and is silent.</summary>
    public void PlaySEOneShot(string cueName, float pitch = 0, float volume = 1)
    {
        if (sheetsToCome == 0 || ExistsCueName(cueName))
            sePlayer.PlayOneShot(cueName, pitch, volume);
    }

    public SoundResource PlaySE(string cueName, float volume, float pitch, float pan, int seekTime) =>
        sePlayer.Play(cueName, volume, pitch, pan, seekTime);

    public SoundResource PlaySELoop(string cueName, float volume, float fadeTime) => sePlayer.PlayLoop(cueName, volume, fadeTime);

    public void StopSE(SoundResource? resource, float fadeTime) => sePlayer.Stop(resource, fadeTime);

    public void StopSE(string cueName, float fadeTime) => sePlayer.Stop(cueName, fadeTime);

    public SoundResource? PlayVoice(string cueName, float volume) => voicePlayer.Play(cueName, volume);

    public SoundResource? PlayVoice(string cueName, SoundResource.SoundResourceEventHandler? onFinished, float volume) =>
        voicePlayer.Play(cueName, onFinished, volume);

    public void StopVoice() => voicePlayer.AllStop();

    public void StopVoice(SoundResource? resource) => voicePlayer.Stop(resource);

    static CueSheet Excerpt(CueSheet sheet, IReadOnlySet<string> cues) =>
        new([.. sheet.Cues.Where(cue => cues.Contains(cue.Name)).Select(static cue => cue with { Streamed = false })]);

    T AddPlayer<T>() where T : SoundPlayerBase, new()
    {
        var player = new T();
        Object.AddChild(new SceneObject(typeof(T).Name, player));
        player.SetReferenceQueSheetDictionary(queSheetDictionary);
        return player;
    }

    IEnumerator AddBuiltInCueSheet(string name, string fileName)
    {
        sheetsToCome++;
        var reading = Background.Run(() => ReadBuiltIn(Path.GetFileNameWithoutExtension(fileName)));
        while (!reading.IsCompleted)
            yield return null;
        if (reading.IsCompletedSuccessfully)
            yield return AddCueSheet(name, reading.Result);
        else
            Log.Error($"The sounds '{fileName}' can't be had", reading.Exception?.InnerException);
        sheetsToCome--;
    }

    IEnumerator AddCueSheet(string name, CueSheet sheet) => AddCueSheets([(name, sheet)]).GetEnumerator();

    /// <summary>An item for each frame that it takes. Small sheets share a frame: a chapter has one for each speaker.</summary>
    IEnumerable AddCueSheets(IEnumerable<(string Name, CueSheet Sheet)> sheets)
    {
        var added = 0;
        foreach (var (name, sheet) in sheets)
        {
            RemoveCueSheet(name);
            var cues = Mixer.Main.Load(name, sheet).Cues;
            cueSheets.Add(name);
            foreach (var cue in cues)
            {
                queSheetDictionary.TryAdd(cue, name);
                if (++added % CuesPerFrame == 0)
                    yield return null;
            }
        }
        yield return null;
    }

    IEnumerator LoadAndPlayBgm(string bundleName, string cueName, float fadeTime, int seekTime, bool rewind)
    {
        if (!IsSoundBundleLoaded(bundleName))
            yield return LoadSoundBundleAsync(bundleName);
        if (awaitedMusic != cueName)
            yield break;
        if (rewind)
            PlayBGM(cueName, fadeTime, seekTime);
        else
            PlayBGMNoRewind(cueName, fadeTime, seekTime);
    }

    static CueSheet ReadBuiltIn(string asset)
    {
        using var bundle = new Bundle(ContentFolder.FileOf("builtin/sounds"));
        return CueSheet.Read(bundle.Locate(asset));
    }

    /// <summary>A cached bundle that turns out damaged is downloaded once more.</summary>
    static IEnumerable FetchCueSheets(string bundleName, Action<(string Name, CueSheet Sheet)[]?> receive)
    {
        var bundles = AssetBundleManager.Instance;
        for (var tries = 0; tries < 2; tries++)
        {
            var download = SpotAssetManager.Instance.DownloadAsset(bundleName, showDLIndicator: true, null);
            while (download.loadStatus == LoadStatus.Downloading)
                yield return null;
            if (download.loadStatus == LoadStatus.Error)
                yield break;

            var reading = Background.Run(() => ReadCueSheets(bundleName));
            while (!reading.IsCompleted)
                yield return null;
            receive(reading.Result);
            if (reading.Result != null || !bundles.CheckNeedsDownload(bundleName))
                yield break;
        }
    }

    /// <summary>None when the bundle or one of its dependencies is missing or damaged. May be called beside the main thread.</summary>
    internal static (string Name, CueSheet Sheet)[]? ReadCueSheets(string bundleName)
    {
        if (AssetBundleManager.Open(bundleName) is not { } bundle)
            return null;
        var own = bundle.Entries.Where(static entry => entry.Type == AssetType.CueSheet)
            .Select(entry => (entry.Name, bundle.Load<CueSheet>(entry.Name)!)).ToList();
        var needed = bundle.Dependencies.Select(ReadCueSheets).ToList();
        bundle.Unload(false);
        return bundle.IsDamaged || needed.Contains(null) ? null : [.. own, .. needed.SelectMany(static sheets => sheets!)];
    }
}
