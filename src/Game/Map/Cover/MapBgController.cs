using System.Collections;
using Lanelight.Content;

namespace Lanelight.Map;

/// <summary>
/// The picture that covers the map while other screens are open. A request cancels the one before it, so the cover always
/// ends as it was last asked for. Its routines run on the screen manager, and go on while the map screen still boots.
/// </summary>
public sealed class MapBgController : Component
{
    /// <summary>The first ships with the game; the others are in the common bundle.</summary>
    public enum BgType { normalBG, rhythmBG, deckBG, costumeBG, coopBG }

    /// <summary>So long the cover stays at most until what lies below it is sharp.</summary>
    const float LongestWait = 0.4f;

    readonly Dictionary<string, Texture> textureCacheMap = [];
    readonly Sheet[] bgTextures = [new("BgTexture0"), new("BgTexture1")];
    readonly SceneObject normalBgObject = NormalBgAnimation.Template();
    Sheet? nextTexture;
    Routine? fadeRoutine;
    bool isWanted;

    public bool IsShowComplete => nextTexture is { Alpha: >= 1 };

    public float CurrentCoverBGAlpha => bgTextures.Max(sheet => sheet.Alpha);

    /// <summary>Whether anybody has asked to show or to hide the cover yet.</summary>
    public bool WasAsked => fadeRoutine != null;

    /// <summary>Whether a picture has been asked for that doesn't cover the map yet.</summary>
    public bool IsComing => isWanted && !IsShowComplete;

    public static MapBgController Template()
    {
        var cover = new MapBgController();
        cover.bgTextures[0].Picture.Object.AddChild(cover.normalBgObject);
        return Group("CoverBg", [.. cover.bgTextures.Select(sheet => sheet.Picture.Object)]).Put(cover);
    }

    public void ChangeTexture(string textureName, float fadeTime, Action? onFinish) => ChangeTexture("", textureName, fadeTime, onFinish);

    /// <summary>Loads the picture and fades it in over what shows now. Without a bundle it is one of <see cref="BgType"/>.</summary>
    public void ChangeTexture(string assetBundleName, string textureName, float fadeTime, Action? onFinish) =>
        Run(Change(assetBundleName, textureName, fadeTime, onFinish), shows: true);

    public void HideTexture(float fadeTime, Action? onFinish = null) => Run(Hide(fadeTime, onFinish), shows: false);

    public void AttachBlurCoverBg(float sequenceTime) => Array.ForEach(bgTextures, sheet => sheet.Blur.AttachFastBlur(sequenceTime));

    public void DettachBlurCoverBg(float sequenceTime) => Array.ForEach(bgTextures, sheet => sheet.Blur.DettachFastBlur(sequenceTime));

    /// <summary>Lets go of the pictures that aren't showing; the last one goes with the scene.</summary>
    public void Unload() => textureCacheMap.Clear();

    /// <summary>Waits for the pictures of what has been drawn below a cover, but not for long.</summary>
    public static IEnumerator UntilSharp()
    {
        for (var waited = 0f; waited < LongestWait && TextureMemory.WasShort; waited += Time.Delta)
            yield return null;
    }

    void Run(IEnumerator steps, bool shows)
    {
        fadeRoutine?.Stop();
        (nextTexture, isWanted) = (null, shows);
        fadeRoutine = ScreenManager.Instance.StartRoutine(steps);
    }

    IEnumerator Change(string bundle, string name, float fadeTime, Action? onFinish)
    {
        var key = bundle.Length == 0 ? name : $"{bundle}_on_demand_ab_{name}";
        var sheet = Array.Find(bgTextures, sheet => sheet.Key == key);
        if (sheet == null)
        {
            var picture = key == nameof(BgType.normalBG) ? Art.Texture("Images/Menu/normalBG") : textureCacheMap.GetValueOrDefault(key);
            if (picture == null)
                yield return Load(bundle, name, loaded => picture = loaded);
            sheet = Prepare(key, picture);
        }
        nextTexture = sheet;
        for (var fade = Fade(sheet, fadeTime, onFinish); fade.MoveNext();)
            yield return null;
    }

    /// <summary>Pictures of the common bundle are kept. One that can't be had gives way to the normal background's.</summary>
    IEnumerator Load(string bundle, string name, Action<Texture> take)
    {
        var isCommon = bundle.Length == 0;
        var from = isCommon ? AssetBundleNames.CommonBgBundleName : bundle;
        var request = SpotAssetManager.Instance.LoadAsset(from, name, doCache: false, showDLIndicator: !isCommon,
            done => done.UnloadBundle());
        while (request.loadStatus is not (LoadStatus.Success or LoadStatus.Error or LoadStatus.Abort))
            yield return null;
        while (request.Texture is { } picture && !Texture.PrepareUpload(picture))
            yield return null;
        if (request.Texture == null)
            Log.Error($"MapBgController {name} is null.");
        else if (isCommon)
            textureCacheMap[name] = request.Texture;
        take(request.Texture ?? Art.Texture("Images/Menu/normalBG"));
    }

    /// <summary>Puts the picture on the sheet that shows least, and that one on top.</summary>
    Sheet Prepare(string key, Texture? picture)
    {
        var next = bgTextures.MinBy(sheet => sheet.Alpha)!;
        (next.Alpha, next.Key, next.Picture.Texture) = (0, key, picture);
        foreach (var sheet in bgTextures)
            sheet.Panel.Depth = sheet == next ? 11 : 10;
        if (key == nameof(BgType.normalBG))
            normalBgObject.SetParent(next.Picture);
        if (normalBgObject.Parent == next.Picture.Object)
            normalBgObject.Active = key == nameof(BgType.normalBG);
        return next;
    }

    /// <summary>What it uncovers has been drawn below it before, with all its pictures.</summary>
    IEnumerator Hide(float fadeTime, Action? onFinish)
    {
        yield return null;
        if (CurrentCoverBGAlpha >= 1)
            yield return UntilSharp();
        for (var fade = Fade(null, fadeTime, onFinish); fade.MoveNext();)
            yield return null;
    }

    /// <summary>Fades until only one sheet shows, or none. A sheet below the wanted one stays until it is covered.</summary>
    IEnumerator Fade(Sheet? wanted, float fadeTime, Action? onFinish)
    {
        for (var passed = 0f; passed < fadeTime; passed += Time.Delta)
        {
            foreach (var sheet in bgTextures)
                if (wanted == null || sheet.Panel.Depth >= wanted.Panel.Depth)
                    sheet.Alpha = Between.At(sheet.Alpha, sheet == wanted ? 1 : 0, passed / fadeTime);
            yield return null;
        }
        foreach (var sheet in bgTextures)
            if (sheet != wanted)
                (sheet.Alpha, sheet.Key, sheet.Picture.Texture) = (0, null, null);
        wanted?.Alpha = 1;
        onFinish?.Invoke();
    }

    /// <summary>One of the two pictures between which the cover fades. It is off while it is clear.</summary>
    sealed class Sheet
    {
        public Sheet(string name) => Picture = Ground(name, null).Hidden().Object.Add(Panel).Add(Blur).Get<Image>()!;

        public Image Picture { get; }

        public Panel Panel { get; } = new() { Alpha = 0 };

        public FastImageBlurController Blur { get; } = new();

        public string? Key { get; set; }

        public float Alpha { get => Panel.Alpha; set => (Panel.Alpha, Picture.Object.Active) = (value, value > 0); }
    }
}
