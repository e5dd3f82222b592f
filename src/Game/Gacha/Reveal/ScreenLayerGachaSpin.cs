/*
 * Plays the reveal of the last spin and then moves on to the result screen. The boot routine reads
 * the pictures of the drawn cards, builds the controller and its psyllium manager over several
 * frames, and only then reports the boot as done. Initialisation relies on those objects: it lifts
 * the spin's cover, starts the music and hands the cards to the controller. The skip button, the
 * back key, the controller's finish and an empty draw all leave through the same method, and the
 * exit undoes the screen modes and destroys the controller.
 */
using System.Collections;
using Lanelight.Cards;
using Lanelight.Content;
using static Lanelight.Play.PsylliumObject;

namespace Lanelight.Gacha;

/// <summary>The reveal of the drawn cards. It is built anew for each spin, and leads to the result screen.</summary>
public sealed class ScreenLayerGachaSpin : ScreenLayer, IMenuScreen
{
    public static ScreenLayerData Record { get; } = new(MenuScreenType.GachaSpin, DisplayLayerType.Layer_UI, Template)
    {
        ExitAnimationType = ScreenOutAnimType.AlphaOut,
        DisplayHeader = HeaderDisplay.Hide,
    };

    readonly SceneObject contentParent = Group("Reveal");
    readonly VaskUIButton skipButton = Button("Skip", Look.Quiet, Word("gacha_spin_skip"), 120, SmallButtonHeight)
        .At(580, 375 - 48).KeepsTop();
    readonly BackKeyGuard backKey = new();
    GachaSpinController? spinController;
    GachaPsylliumManager? psylliumManager;

    static ScreenManager Screens => ScreenManager.Instance;

    /// <summary>Leaves once only, also when the skip and the end of the last card come together.</summary>
    public void OnSkip()
    {
        // The state is the guard: once the screen has left these two states, a further call
        // returns here and changes nothing.
        if (ScreenLayerState is not (State.InitComponent or State.Playing))
            return;
        Screens.ChangeUIScreen(MenuScreenType.GachaResult);
        Screens.ShowCoverBg("normalBG");
    }

    static SceneObject Template()
    {
        var screen = new ScreenLayerGachaSpin();
        var controls = RevealParts.Sheet("Controls", screen.skipButton.Calls(screen.OnSkip));
        return Group("GachaSpin", screen.contentParent, controls).Add(screen);
    }

    protected override void OnBoot() => StartRoutine(onBootProcess());

    protected override void OnInitComponent()
    {
        Screens.AttachBlur(downsample: 1, size: 1, iterations: 2);
        Screens.SetupModelLayerMode();
        skipButton.Object.SetLayerBelow(MenuFrame.ModelUpper);
        GachaExecutor.Uncover();
        SoundManager.Instance.PlayBGM("19_Gacha_Play", 0.25f, 0);
        spinController!.Initialize(GachaSpinController.LoopMode.Scene2);
        // Without cards the controller is neither set up nor played; OnScreenStart makes the same
        // test and goes straight on to the result.
        if (GachaExecutor.DrawnCards is not { entries.Length: > 0 } drawn)
            return;
        spinController.Setup(drawn, psylliumManager);
        spinController.Play();
    }

    protected override void OnScreenStart()
    {
        if (GachaExecutor.DrawnCards is not { entries.Length: > 0 })
            OnSkip();
    }

    /// <summary>The back key skips: a step back would leave the player without a look at the cards.</summary>
    protected override void OnUpdate()
    {
        if (backKey.Accepts(skipButton))
            OnSkip();
    }

    protected override void OnExiting() => Screens.DetachBlur();

    protected override void OnExit()
    {
        Screens.RevertModelLayerMode();
        // The controller is null if the boot never got as far as building it. Its resources are
        // unloaded while its object still exists.
        spinController?.UnloadResources();
        spinController?.Object.Destroy();
        (spinController, psylliumManager) = (null, null);
    }

    /// <summary>Spreads the building over some frames, behind the spin's black cover.</summary>
    IEnumerator onBootProcess()
    {
        var art = new RevealArt();
        // A card without master data yields null, which OfType drops. With no ids left, Prepare
        // still reads the atlas and the hall.
        yield return art.Prepare((GachaExecutor.DrawnCards?.entries ?? [])
            .Select(drawn => DeckUtility.GetMasterSituationData(drawn.situationId)?.characterId).OfType<uint>());
        spinController = GachaSpinController.Template(art);
        // The end of the last card takes the same way out as a skip.
        spinController.OnFinished = OnSkip;
        yield return null;
        contentParent.AddChild(spinController);
        yield return null;

        var root = spinController.PsylliumRoot;
        psylliumManager = WidgetUtil.InstantiateTemplate(() => GachaPsylliumManager.Template(art), root, "psyllium")
            .Get<GachaPsylliumManager>()!;
        psylliumManager.Setup(PsylliumMoveMode.IdleLoop, GachaPsylliumManager.PsylliumColor.White, 1);
        root.SetLayerBelow(root.Layer);
        yield return null;
        screenBootDone();
    }
}
