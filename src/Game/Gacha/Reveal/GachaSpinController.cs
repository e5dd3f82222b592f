using System.Collections;
using Lanelight.Cards;
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Protocol;
using static Lanelight.Gacha.GachaPsylliumManager;
using static Lanelight.Play.PsylliumObject;

namespace Lanelight.Gacha;

/// <summary>
/// Runs the reveal: the envelope once, then the stage and the card for each card that was drawn. Call
/// <see cref="Initialize"/>, <see cref="Setup"/> and <see cref="Play"/>; the scenes' clips do the rest.
/// </summary>
public sealed class GachaSpinController : Component
{
    /// <summary>The scene with which each card after the first begins.</summary>
    public enum LoopMode { Scene2, Scene3 }

    /// <summary>A drawn card; its master rows are null if the master data lacks them.</summary>
    public sealed class GachaSpinElement
    {
        public GachaSpinElement(UserGachaResponse drawn)
        {
            (response, situationMaster) = (drawn, DeckUtility.GetMasterSituationData(drawn.situationId));
            if (situationMaster != null)
                characterMaster = MasterDataManager.Instance.GetMasterCharacterInfo(situationMaster.characterId);
        }

        public UserGachaResponse response { get; }
        public MasterCharacterSituation? situationMaster { get; }
        public MasterCharacterInfo? characterMaster { get; }

        public uint Rarity => situationMaster?.rarity ?? 0;

        /// <summary>Which of the three presentations it gets.</summary>
        public uint Stars => StarsOf(Rarity);
    }

    readonly RevealArt art;
    readonly GachaSpinScene1 scene1;
    readonly GachaSpinScene2 scene2;
    readonly GachaSpinScene3 scene3;
    List<GachaSpinElement> spinElementList = [];
    int currentIndex;
    LoopMode loopMode;
    GachaPsylliumManager? psyllium;

    GachaSpinController(RevealArt art)
    {
        this.art = art;
        (scene1, scene2, scene3) = (GachaSpinScene1.Template(art), GachaSpinScene2.Template(art), GachaSpinScene3.Template(art));
        (scene1.onNextSceneReady, scene1.onAnimationFinished) = (onScene1NextSceneReady, onScene1AnimationFinished);
        (scene2.onLightON, scene2.onAnimationFinished) = (onLightON, onScene2AnimationFinished);
        (scene2.onStayAnimationFinished, scene3.onAnimationFinished) = (onStayAnimationCheckPoint, onScene3AnimationFinished);
    }

    /// <summary>The parent for the crowd, at the lower edge of the view.</summary>
    public SceneObject PsylliumRoot { get; } = RevealParts.Sheet("Crowd").At(0, -375).KeepsBottom();

    /// <summary>For developers: cards come without pictures and voices, and with sample texts.</summary>
    public bool IsDebugMode { get; set; }

    /// <summary>Called after the last card.</summary>
    public Action? OnFinished { get; set; }

    GachaSpinElement Current => spinElementList[currentIndex];

    /// <summary>All but the hall is on the upper layer, so that a blur of the main camera leaves it sharp.</summary>
    public static GachaSpinController Template(RevealArt art)
    {
        var controller = new GachaSpinController(art);
        var stage = Group("Stage", controller.scene2.Hidden(), controller.scene1, controller.PsylliumRoot, controller.scene3.Hidden());
        return Group("SpinTop", Ground("Hall", art.Hall), stage.SetLayerBelow(MenuFrame.ModelUpper)).Put(controller);
    }

    public void Initialize(LoopMode mode)
    {
        (loopMode, spinElementList, currentIndex) = (mode, [], 0);
        scene1.Object.Active = scene2.Object.Active = scene3.Object.Active = true;
        scene1.Initialize();
        scene2.Animator.Play("scene2_Init");
        scene3.Initialize();
        scene3.PlayInit();
    }

    public void Setup(UserGachaResponseList gachaResults, GachaPsylliumManager? psyllium)
    {
        this.psyllium = psyllium;
        spinElementList = [.. (gachaResults.entries ?? []).Select(drawn => new GachaSpinElement(drawn))];
        scene1.Fill(spinElementList);
        if (spinElementList.Count > 0)
            StartRoutine(setupAsync());
    }

    public void Play()
    {
        var topRarity = 0u;
        foreach (var element in spinElementList)
            topRarity = Math.Max(topRarity, element.Rarity);
        psyllium?.Play(PsylliumMoveMode.IdleLoop);
        psyllium?.ChangeColor(OmenOf(topRarity, Random.Shared.Next(10000)));
        scene1.Animator.Play($"scene1_Star{StarsOf(topRarity)}");
    }

    public void UnloadResources()
    {
        art.Unload();
        SoundManager.Instance.RemoveSoundBundle(AssetBundleNames.GachaSpinVoiceBundleName);
        foreach (var card in spinElementList.Select(element => element.situationMaster).OfType<MasterCharacterSituation>())
            SpotAssetManager.Instance.ClearCache(GachaSpinScene3.ArtOf(card).Bundle);
    }

    /// <summary>The crowd's colour before the envelope opens, for a roll below 10000. It never promises too much.</summary>
    internal static PsylliumColor OmenOf(uint topRarity, int roll) => topRarity switch
    {
        4 => roll <= 2200 ? PsylliumColor.Gold : PsylliumColor.Rainbow,
        3 when roll > 1000 => PsylliumColor.Gold,
        _ => PsylliumColor.White,
    };

    static uint StarsOf(uint rarity) => rarity is 3 or 4 ? rarity : 2;

    static IEnumerator setupAsync()
    {
        if (AssetBundleManager.Instance.IsValid)
            yield return SoundManager.Instance.LoadSoundBundleAsync(AssetBundleNames.GachaSpinVoiceBundleName);
    }

    void onScene1NextSceneReady() => scene2.Object.Active = true;

    void onScene1AnimationFinished()
    {
        ScreenManager.Instance?.DetachBlur();
        playScene2("");
        StartRoutine(delayDeactive(scene1, 0.1f));
    }

    static IEnumerator delayDeactive(SceneObject scene, float seconds)
    {
        yield return Wait.Seconds(seconds);
        scene.Active = false;
    }

    /// <summary>Also has the card's picture decoded while its silhouette is on the stage.</summary>
    void playScene2(string variant)
    {
        psyllium?.ChangeColor(PsylliumColor.White);
        scene2.SetupElement(Current);
        scene2.Animator.Play($"scene2_Star{Current.Stars}{variant}");
        psyllium?.Play(PsylliumMoveMode.Cheer);
        if (IsDebugMode || Current.situationMaster is not { } card)
            return;
        var (bundle, file) = GachaSpinScene3.ArtOf(card);
        SpotAssetManager.Instance.LoadAsset(bundle, file, doCache: true, showDLIndicator: false, null);
    }

    void playScene2Loop()
    {
        playScene2("Stay");
        onLightON();
    }

    void onLightON()
    {
        if (scene2.GachaElement is not { Rarity: var rarity })
            return;
        psyllium?.ChangeColor(rarity switch { 4 => PsylliumColor.Rainbow, 3 => PsylliumColor.Gold, _ => PsylliumColor.White });
        if (rarity is >= 1 and <= 4)
            SoundManager.Instance.PlaySEOneShot("SE_CHEER_BIG");
    }

    void onScene2AnimationFinished() => scene3.PlayScene(Current);

    void onStayAnimationCheckPoint()
    {
        if (!scene3.IsPlay)
            scene3.PlayScene(Current);
    }

    void onScene3AnimationFinished()
    {
        if (currentIndex + 1 >= spinElementList.Count)
        {
            OnFinished?.Invoke();
            return;
        }
        currentIndex++;
        scene3.PlayInit();
        if (loopMode == LoopMode.Scene2)
            playScene2Loop();
        else
            scene3.PlayScene(Current);
    }
}
