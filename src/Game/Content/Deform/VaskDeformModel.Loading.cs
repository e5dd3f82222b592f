using System.Collections;
using System.Numerics;
using Lanelight.Client;
using Lanelight.Engine.Deforming;
using Lanelight.Engine.Formats;

namespace Lanelight.Content;

/// <summary>A named file of a model that is built without bundles.</summary>
public sealed record ModelFile(string name, byte[] bytes);

public sealed partial class VaskDeformModel
{
    const int SETUP_STATE_LOADED_MODEL = 1, SETUP_STATE_LOADED_TEXTURE = 2, SETUP_STATE_LOADED_MOTION = 4,
        SETUP_STATE_LOADED_EXPRESSION = 8, SETUP_STATE_LOADED_FINISH = 16, SETUP_STATE_COMPLETE = 31;

    const int MotionsPerFrame = 10, ExpressionsPerFrame = 16, GentleUpload = 4 << 20;

    readonly Dictionary<string, AssetLoader> useAssetLoaders = [];

    /// <summary>Models of one member share their textures, which are freed when the last of them lets go.</summary>
    readonly Dictionary<int, SpriteAtlas> loadedTexture = [];

    int setupState;
    int textureNumber;

    /// <summary>Grows with each release, which ends a set-up that is still under way.</summary>
    int generation;

    /// <summary>This and the next five are for <see cref="LoadModelForDebugMode"/> alone.</summary>
    public ModelFile? modelFile { get; set; }

    public ModelFile? physicsFile { get; set; }

    public SpriteAtlas[] textures { get; set; } = [];

    public ModelFile[] motionFiles { get; set; } = [];

    public ModelFile[] expressionFiles { get; set; } = [];

    public VaskDeformMotionTransitionData? motionTransitionData { get; set; }

    /// <summary>Spreads each texture's upload over several frames: for a model that loads while others are on show.</summary>
    public bool LoadsGently { get; set; }

    public bool IsLoadSuccess => (setupState & SETUP_STATE_COMPLETE) == SETUP_STATE_COMPLETE;

    /// <summary>
    /// Builds the model of a key such as "001_casual" from bundles that are downloaded already. The routine always ends, but calls back
    /// only after a success. A failure is one error line.
    /// </summary>
    public IEnumerator LoadModelFromLocalCache(string characterId, Action<VaskDeformModel>? onFinished = null)
    {
        Destroy();
        var own = generation;
        if (getCharacterAssetLoader(characterId)?.LoadResource<byte[]>(VaskDeformBuildData.AssetName) is not { } bytes)
            yield break;

        var build = VaskDeformBuildData.FromBytes(bytes);
        foreach (var _ in LoadSteps(build))
        {
            yield return null;
            if (generation != own)
                yield break;
        }
        if (IsLoadSuccess)
            onFinished?.Invoke(this);
    }

    /// <summary>Builds the model at once from the files that are set on this component.</summary>
    public void LoadModelForDebugMode()
    {
        Destroy();
        uiRoot = Object.GetAbove<UIRoot>();
        SetUpModel(DeformRig.FromBytes(modelFile!.bytes));
        SetUpPhysics(physicsFile?.bytes);
        for (var slot = 0; slot < textures.Length; slot++)
            attachTexture(slot, textures[slot]);
        FinishTextures(textures.Length);
        var motions = SetUpMotions();
        foreach (var file in motionFiles)
            motions.LoadMotion(file.name, file.bytes);
        if (motionTransitionData != null)
            motions.AttachTransitionData(motionTransitionData);
        Expression = new();
        foreach (var file in expressionFiles)
            Expression.LoadMotion(file.name, file.bytes);
        setupState |= SETUP_STATE_LOADED_MOTION | SETUP_STATE_LOADED_EXPRESSION;
        FinishSetUp();
    }

    /// <summary>Lets go of the model, also of one that is half built. The component may then load another.</summary>
    public void Destroy()
    {
        generation++;
        destoryTextureMap();
        Voice?.Destory();
        Motion?.Destroy();
        Expression?.Destroy();
        (model, physics, IsRender, setupState, textureNumber) = (null, null, false, 0, 0);
    }

    /// <summary>
    /// Closes the bundles that it was built from. Other models of those bundles go on, and a later load opens them again.
    /// </summary>
    public void UnloadAssetBundles()
    {
        foreach (var (bundleName, loader) in useAssetLoaders)
        {
            VaskDeformUtil.Instance.DestroyCache(bundleName);
            AssetLoaderManager.Instance.Dispose(loader, false);
        }
        useAssetLoaders.Clear();
    }

    protected override void OnDestroy() => Destroy();

    /// <summary>The set-up, with an item for each frame that it waits. It stops at the first stage that leaves its bit unset.</summary>
    IEnumerable LoadSteps(VaskDeformBuildData build)
    {
        // The motions come first, so that the pictures are decoded and uploaded during their pauses.
        var (modelRead, physicsRead) = (Read<byte[]>(build.model), build.physics.bundleName == "" ? null : Read<byte[]>(build.physics));
        var textureReads = Array.ConvertAll(build.textures, Read<SpriteAtlas>);
        var uploads = textureReads.OfType<Task<SpriteAtlas?>>().ToList();
        (int Bit, IEnumerable Steps)[] stages =
        [
            (SETUP_STATE_LOADED_MOTION, LoadMotions(build)),
            (SETUP_STATE_LOADED_EXPRESSION, LoadExpressions(build.expressions)),
            (SETUP_STATE_LOADED_MODEL, LoadRig(modelRead, physicsRead, build.physics)),
            (SETUP_STATE_LOADED_TEXTURE, LoadTextures(textureReads, uploads, build.textures)),
        ];
        foreach (var (bit, steps) in stages)
        {
            foreach (var wait in steps)
            {
                yield return wait;
                UploadNext(uploads);
            }
            if ((setupState & bit) == 0)
                yield break;
        }
        FinishSetUp();
    }

    /// <summary>At most one atlas in a frame, instead of all in the first frame that shows the figure.</summary>
    void UploadNext(List<Task<SpriteAtlas?>> uploads)
    {
        if (uploads.Find(read => read.IsCompleted) is not { } decoded || !Texture.PrepareUpload(decoded.Result?.Pages ?? []))
            return;
        if (LoadsGently && decoded.Result?.ReadyInParts(GentleUpload) == false)
            return;
        decoded.Result?.Ready();
        uploads.Remove(decoded);
    }

    IEnumerable LoadRig(Task<byte[]?>? modelRead, Task<byte[]?>? physicsRead, BundlePathData physicsPath)
    {
        while (modelRead is { IsCompleted: false } || physicsRead is { IsCompleted: false })
            yield return null;
        if (modelRead?.Result is not { } bytes)
        {
            Fail(modelRead == null ? "modelLoader is null." : "modelAsset is null.");
            yield break;
        }
        SetUpModel(DeformRig.FromBytes(bytes));
        if (physicsRead == null && physicsPath.bundleName != "")
            Fail("physics is null.");
        SetUpPhysics(physicsRead?.Result);
    }

    IEnumerable LoadTextures(Task<SpriteAtlas?>?[] reads, List<Task<SpriteAtlas?>> uploads, BundlePathData[] paths)
    {
        while (uploads.Count > 0)
            yield return null;
        for (var slot = 0; slot < reads.Length; slot++)
        {
            if (reads[slot]?.Result is not { } texture)
            {
                Fail(reads[slot] == null
                    ? $"textureLoader is null. bundleName={paths[slot].bundleName}"
                    : $"texture is null. textureName={paths[slot].fileName}");
                yield break;
            }
            attachTexture(slot, texture);
        }
        FinishTextures(reads.Length);
    }

    IEnumerable LoadMotions(VaskDeformBuildData build)
    {
        var motions = SetUpMotions();
        for (var i = 0; i < build.motions.Length; i++)
        {
            if (!LoadInto(motions, build.motions[i], "motion"))
                yield break;
            if ((i + 1) % MotionsPerFrame == 0)
                yield return null;
        }
        if (build.transition.bundleName != "")
            LoadTransitionLocalChache(build.transition.bundleName, build.transition.fileName);
        setupState |= SETUP_STATE_LOADED_MOTION;
    }

    IEnumerable LoadExpressions(BundlePathData[] paths)
    {
        Expression = new();
        for (var i = 0; i < paths.Length; i++)
        {
            if (!LoadInto(Expression, paths[i], "expression"))
                yield break;
            if ((i + 1) % ExpressionsPerFrame == 0)
                yield return null;
        }
        setupState |= SETUP_STATE_LOADED_EXPRESSION;
    }

    /// <summary>A file that is there but can't be parsed is only reported.</summary>
    bool LoadInto(IVaskDeformMotionManager manager, BundlePathData path, string kind)
    {
        if (getAssetLoader(path.bundleName) is not { } loader)
            return Fail($"{kind}Loader is null. bundleName={path.bundleName}");
        if (loader.LoadResource<byte[]>(path.fileName) is not { } bytes)
            return Fail($"{kind} is null. motionName={path.fileName}");
        manager.LoadMotion(path.fileName, bytes);
        return true;
    }

    bool LoadTransitionLocalChache(string bundleName, string fileName)
    {
        var loader = getAssetLoader(bundleName);
        if (loader?.LoadResource<byte[]>(fileName) is not { } bytes)
        {
            Debug.LogError(loader == null
                ? $"LoadTransitionLocalChache Loader is null. bundleName={bundleName}"
                : $"LoadTransitionLocalChache VaskDeformMotionTransitionData is null. fileName={fileName}");
            return false;
        }
        var table = VaskDeformMotionTransitionData.FromBytes(bytes);
        Motion![table.defaultMotion]?.Loops = true;
        return Motion.AttachTransitionData(table);
    }

    void SetUpModel(DeformRig rig)
    {
        model = new DeformModel(rig);
        initModelMatrix(model.CanvasSize);

        // Figures that are loaded together would otherwise breathe as one.
        (opacity, textureColor, deltaDegree) = (1, Vector3.One, MathF.PI * Random.Shared.NextSingle());
        setupState |= SETUP_STATE_LOADED_MODEL;
    }

    void SetUpPhysics(byte[]? bytes) => physics = bytes == null ? null : DeformPhysics.FromBytes(bytes, Random.Shared.Next());

    VaskDeformMotionManager SetUpMotions()
    {
        Motion = new();
        Motion.RegisterOnFinishMotion(onFinishedMotion);
        return Motion;
    }

    void FinishTextures(int count)
    {
        textureNumber = count;
        setupState |= SETUP_STATE_LOADED_TEXTURE;
    }

    void FinishSetUp()
    {
        eyeBlink = new EyeBlink(Random.Shared);
        Voice = new VaskDeformVoice(model!, this);
        Motion!.SetVoiceReference(Voice);
        setupState |= SETUP_STATE_LOADED_FINISH;
    }

    void attachTexture(int slotNum, SpriteAtlas tex)
    {
        model!.SetTexture(slotNum, tex);
        loadedTexture[slotNum] = tex;
    }

    void destoryTextureMap()
    {
        foreach (var slot in loadedTexture.Keys)
            model!.SetTexture(slot, null);
        loadedTexture.Clear();
    }

    /// <summary>None when the bundle can't be opened.</summary>
    Task<T?>? Read<T>(BundlePathData path) where T : class => getAssetLoader(path.bundleName)?.AB?.LoadAsync<T>(path.fileName);

    AssetLoader? getCharacterAssetLoader(string characterId) => getAssetLoader(AssetBundleNames.GetDeformCharacterBundleName(characterId));

    AssetLoader? getAssetLoader(string bundleName)
    {
        var cache = VaskDeformUtil.Instance;
        if (!cache.checkCache(bundleName) && cache.load(bundleName).resultState != VaskDeformUtil.LoadResultState.Success)
            return null;
        return useAssetLoaders[bundleName] = cache.GetLoader(bundleName)!;
    }

    static bool Fail(string what)
    {
        Debug.LogError($"LoadModelFromLocalChache {what}");
        return false;
    }
}
