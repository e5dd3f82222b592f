/*
 * Presents a band's old and new rank around its logo. Init fills in the ranks, picks the colour of
 * the grains and loads the logo, then the mask that shapes the sheen. Apart from that, the end of
 * the opening animation starts the entrance clip, which grows the new rank, sets off sparks and
 * hands over to a looping clip that moves the sheen. The sheen's panel stays off until the mask is
 * there, so loading and animation may finish in either order.
 */
using System.Numerics;
using Lanelight.Content;
using Lanelight.Events;

namespace Lanelight.Results;

/// <summary>Celebrates a band's new rank: a sheen runs over its logo, and grains of light in its colour rise behind it.</summary>
public sealed class BandRankUpDialog : RewardDialog, ITemplate
{
    const string ShowAnimation = "band_rank_up_dialog_show", StayAnimation = "band_rank_up_dialog_stay";
    /// <summary>
    /// Has to match the names of the nested groups in Template, or the looping clip won't find the
    /// sheen.
    /// </summary>
    const string SheenPath = "Window/Contents/Logo/Mask/Sheen";

    /// <summary>
    /// Used for both the logo and the clip area, so that the mask covers the logo exactly.
    /// </summary>
    static readonly Vector2 LogoSize = new(336, 176);

    /// <summary>
    /// Init picks these by band id, whose order differs from this list: 3 is Tamberlux, 4
    /// Solvinette and 5 Nightvane.
    /// </summary>
    static readonly Color effectColorCorvanta = Color.FromBytes(225, 61, 134);
    static readonly Color effectColorEbbenhall = Color.FromBytes(210, 21, 21);
    static readonly Color effectColorSolvinette = Color.FromBytes(29, 186, 186);
    static readonly Color effectColorNightvane = Color.FromBytes(42, 26, 176);
    static readonly Color effectColorTamberlux = Color.FromBytes(228, 204, 28);

    public required Label BeforeRankLabel { get; init; }
    public required Label AfterRankLabel { get; init; }
    public required UITextureLoader BandLogoLoader { get; init; }
    public required SceneObject LoadingContainer { get; init; }

    /// <summary>Clips the sheen to the logo's shape; off until that has loaded.</summary>
    public required Panel MaskPanel { get; init; }
    public required Animator Animator { get; init; }
    public required SceneObject ParticleRoot { get; init; }
    public required ParticleSystem LightGrainParticle { get; init; }

    protected override string Fanfare => "SE_RANKUP";

    public static new SceneObject Template()
    {
        // The sheen waits centred at x -260, well to the left of the logo's edge at -168.
        var sheen = Picture("Sheen", "glow", 110, 420).Tinted(Palette.Paper.WithAlpha(0.9f)).At(-260, 0);
        sheen.Object.Rotation = -20;
        var dialog = new BandRankUpDialog
        {
            BandLogoLoader = LoadedPicture("Logo", LogoSize.X, LogoSize.Y).At(0, 52),
            MaskPanel = Group("Mask", sheen).Hidden().Put(new Panel { Clips = true, ClipSize = LogoSize }),
            LoadingContainer = LoadingLanes("Loading", 0.7f).At(0, 52),
            BeforeRankLabel = Label("BeforeRank", Type.Page.Sized(52).In(Palette.Ink2)).ToTheLeft().Within(130).At(-58, -84),
            AfterRankLabel = Label("AfterRank", Type.Page.Sized(72).In(Palette.Pink)).Within(130).At(108, -82),
            ParticleRoot = Group("Particles").At(108, -82),
            LightGrainParticle = Group("Grains").At(0, -20).Put(Grains()),
            Animator = new Animator { Controller = new AnimatorController(Entrance(), Stay()), Enabled = false },
        };
        // The mask hangs under the logo, so the sheen's positions count from the logo's middle.
        // The new rank starts at scale zero and stays unseen until the entrance grows it.
        var contents = Group("Contents",
            dialog.LightGrainParticle,
            dialog.BandLogoLoader.Object.AddChild(dialog.MaskPanel),
            dialog.LoadingContainer,
            dialog.BeforeRankLabel,
            PlayerRankUpDialog.Chevrons("Chevrons").At(0, -84),
            dialog.AfterRankLabel.Object.Sized(0),
            dialog.ParticleRoot);
        return Window(dialog, DialogSize.M, "dialog_bandRankUp_title", contents, "dialog_button_ok").Add(dialog.Animator);
    }

    public void Init(uint beforeRank, uint afterRank, uint bandId)
    {
        (BeforeRankLabel.Text, AfterRankLabel.Text) = ($"{beforeRank}", $"{afterRank}");
        // An id outside 1 to 5 gets white grains.
        LightGrainParticle.StartColor = bandId switch
        {
            1 => effectColorCorvanta,
            2 => effectColorEbbenhall,
            3 => effectColorTamberlux,
            4 => effectColorSolvinette,
            5 => effectColorNightvane,
            _ => Color.White,
        };
        var bundle = AssetBundleNames.GetBandLogoBundleName(bandId);
        BandLogoLoader.ClearTexture();
        BandLogoLoader.SetLoadOption(doCache: true, showIndicator: false, unloadAB: false, adjustTextureSize: false);
        // The mask is requested from the same bundle once the logo's callback comes, which also
        // ends the loading display.
        BandLogoLoader.Load(bundle, "logoL", _ =>
        {
            LoadingContainer.Active = false;
            SpotAssetManager.Instance.LoadAsset(bundle, "logoL_Mask", doCache: false, showDLIndicator: false, ShowMask);
        });
    }

    /// <summary>
    /// The entrance clip calls this by name. ParticleRoot lies at the same place as the new rank,
    /// so the sparks burst around the number.
    /// </summary>
    [CalledBy(ShowAnimation)]
    public void instantiateParticle() =>
        WidgetUtil.InstantiateTemplate(PlayerRankUpDialog.Sparks, ParticleRoot, "effect_PlayerBandRankUp_Dialog");

    [CalledBy(ShowAnimation)]
    public void playIdle() => Animator.Play(StayAnimation);

    /// <summary>
    /// The animator was built switched off, so the entrance doesn't run behind the opening window.
    /// </summary>
    protected override void onFinishOpenAnimationCallback() => Animator.Start(ShowAnimation);

    void ShowMask(ItemElement loaded)
    {
        // The dialog may be gone by the time the mask arrives. If something other than a texture
        // comes, the panel stays off and no unshaped sheen is seen.
        if (this.Exists() && loaded.loadedResource is Texture mask)
            (MaskPanel.Mask, MaskPanel.Object.Active) = (SpriteImage.Of(mask), true);
    }

    /// <summary>
    /// The sparks start at 0.15 s, while the number is still growing, and the last key at 0.4 s
    /// passes on to the looping clip.
    /// </summary>
    static Clip Entrance() => new Clip(ShowAnimation, 0.4f)
        .Scale("Window/Contents/AfterRank", (0, 0), (0.4f, 1, Ease.BackOut))
        .Call(0.15f, nameof(instantiateParticle))
        .Call(0.4f, nameof(playIdle));

    /// <summary>
    /// The sweep takes 0.9 s of 2.4 s, so the sheen rests for 1.5 s at x 260, beyond the logo's
    /// right edge at 168. The jump back to -260 at the loop is therefore out of sight.
    /// </summary>
    static Clip Stay() => new Clip(StayAnimation, 2.4f, loops: true)
        .Move(SheenPath, (0, new Vector2(-260, 0)), (0.9f, new Vector2(260, 0), Ease.QuadInOut));

    /// <summary>
    /// The colour is left to Init. A grain grows from nothing to full size in the first 30% of its
    /// life and then shrinks away, so it neither pops in nor out.
    /// </summary>
    static ParticleSystem Grains() => new()
    {
        Image = Art.Image("spark"),
        Loops = true,
        Rate = 16,
        Area = new Vector2(520, 120),
        Direction = (80, 100),
        Speed = (40, 90),
        Lifetime = (1, 1.6f),
        Size = (18, 38),
        SizeOverLife = [(0, 0), (0.3f, 1), (1, 0)],
    };
}
