using System.Collections;
using System.Numerics;

namespace Lanelight.Content;

/// <summary>A person of the town. All share one skeleton, so a copy of one becomes another by exchanging its atlases.</summary>
public sealed class VaskSkeletalModelCharacter : VaskSkeletalModel
{
    static readonly Vector2 FullSize = new(800, 1000);

    /// <summary>An object with a renderer and a model in the map's size, yet to be built.</summary>
    public static VaskSkeletalModelCharacter Template(string name = "BoneAnimObject") =>
        new SceneObject(name, new SkeletonRenderer()).Put(new VaskSkeletalModelCharacter { PixcelSize = FullSize * SCALE_RATIO });

    /// <param name="isCacheJson">Whether copies of this model will get other atlases.</param>
    public void BuildFromCharacterCacheData(CharacterCacheData boneCharaAsset, Vector2 scaleRatio, bool isCacheJson)
    {
        Attach(boneCharaAsset);
        boneCharaAsset.modelData!.KeepsParse = isCacheJson;
        InitialSkinName = boneCharaAsset.buildData!.skinName;
        BuildFinalize();
        ScaleTo(scaleRatio);
    }

    /// <summary>For a copy of a built model, whose skeleton and skin it keeps.</summary>
    public void BuildTextureCharacterCacheData(CharacterCacheData boneCharaAsset, Vector2 scaleRatio)
    {
        for (var i = 0; i < boneCharaAsset.textureAssets?.Count; i++)
            ReplaceTexture(i, boneCharaAsset.textureAssets[i]);
        BuildFinalize();
        ScaleTo(scaleRatio);
    }

    /// <summary>Loads a character and builds it in the template's size. After a failure, which is logged, nobody is called.</summary>
    public IEnumerator LoadModelFromLocalChache(uint characterResourceId, Action<VaskSkeletalModelCharacter>? onFinished)
    {
        var (assets, hasFailed) = (new CharacterCacheData(), false);
        assets.Init(characterResourceId);
        // Stepped from here, since each nested routine would cost a frame.
        foreach (var load in new[] { assets.LoadBundleAsync(this, Fail), assets.LoadResourceAsync(this, Fail) })
            while (!hasFailed && load.MoveNext())
                yield return null;
        if (hasFailed)
            yield break;
        Attach(assets);
        BuildFinalize();
        onFinished?.Invoke(this);

        void Fail() => hasFailed = true;
    }

    void Attach(CharacterCacheData assets)
    {
        SkeletonDataAsset = assets.modelData;
        for (var i = 0; i < assets.textureAssets?.Count; i++)
            AttachTexture(i, assets.textureAssets[i]);
        if (assets.animAssets is [var skeleton, ..])
            AttachAnimationAsset(skeleton);
    }

    void ScaleTo(Vector2 scaleRatio) => (PixcelSize, Object.Scale) = (FullSize * scaleRatio, scaleRatio);
}
