/*
 * Shows a rise in rank and reports the rank achievements that it passes. Template builds the
 * window with the medal scaled to nothing and the animator disabled. Init fills in the ranks and
 * boosts, sends the achievements, refreshes the header and requests the leader's figure. Once the
 * window has opened, onFinishOpenAnimationCallback starts the entrance clip, which swaps the
 * numbers and calls Cheer and instantiateParticle by name. The figure's own events then carry it
 * from the jump to the wave.
 */
using System.Numerics;
using Lanelight.Cards;
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Protocol;

namespace Lanelight.Events;

/// <summary>
/// Celebrates the player's new rank: on a large badge the old number makes way for the new one, and the leader of the main deck jumps
/// on the window's edge. It also tells how many live boosts came with the rank.
/// </summary>
public sealed class PlayerRankUpDialog : RewardDialog, ITemplate, IRankNotice
{
    /// <summary>
    /// The first names the clip that Entrance builds and that the open callback plays; the other
    /// two are animations of the leader's figure.
    /// </summary>
    const string ShowAnimation = "player_rank_up_dialog_show", Jump = "chara_appealJump", Wave = "chara_wave";

    /// <summary>Low enough for somebody to stand on it.</summary>
    static readonly DialogSize Size = new(640, 430);

    /// <summary>
    /// Each rank is paired with the key that is sent when a rise reaches or passes it.
    /// </summary>
    static readonly (uint Rank, string Key)[] Achievements =
    [
        (3, GameDefine.ACHIEVE_KEY_RANK_3), (5, GameDefine.ACHIEVE_KEY_RANK_5), (10, GameDefine.ACHIEVE_KEY_RANK_10),
        (15, GameDefine.ACHIEVE_KEY_RANK_15), (20, GameDefine.ACHIEVE_KEY_RANK_20), (25, GameDefine.ACHIEVE_KEY_RANK_25),
        (30, GameDefine.ACHIEVE_KEY_RANK_30),
    ];

    public required Label BeforeRankLabel { get; init; }
    public required Label AfterRankLabel { get; init; }
    public required Label LiveBoostDescription { get; init; }
    public required Label LiveBoostCautionLabel { get; init; }
    /// <summary>
    /// Has no atlas until the load in Init delivers one.
    /// </summary>
    public required SDFigure Leader { get; init; }
    public required SceneObject ParticleRoot { get; init; }
    public required Animator Animator { get; init; }

    protected override string Fanfare => "SE_RANKUP";

    public static new SceneObject Template()
    {
        // The leader's place is 430 / 2 - 17 = 198, a little below the window's top edge at 215.
        var dialog = new PlayerRankUpDialog
        {
            BeforeRankLabel = Number("BeforeRank"),
            AfterRankLabel = Number("AfterRank"),
            LiveBoostDescription = Label("Boosts", Type.Heading.Sized(24)).ToTheRight().Within(300).At(-116, -80),
            LiveBoostCautionLabel = Label("Caution", Type.Caption).Within(540).At(0, -110),
            Leader = Group("Leader").At(226, Size.Height / 2 - 17).Sized(0.43f).Put(new SDFigure()),
            ParticleRoot = Group("Particles").At(0, 46),
            Animator = new Animator { Controller = new AnimatorController(Entrance()), Enabled = false },
        };
        // Events in the figure's animations choose its sprite, and the end of the jump starts the
        // wave, so Cheer needs to start only the jump.
        dialog.Leader.On("OnSpriteChangeJumpAppeal", () => dialog.Leader.SpriteName = SDFigure.CheeringPose)
            .On("OnChangeSDSprite", pose => dialog.Leader.SpriteName = pose)
            .On("OnFinishJumpAppeal", () => dialog.Leader.Play(Wave));
        var medal = Group("Medal",
            Rays("Rays", 400),
            Picture("Face", "rank", 196, 205),
            Group("Old", dialog.BeforeRankLabel),
            Group("New", dialog.AfterRankLabel),
            Group("Ribbon",
                Picture("Left", "leaning", 62, 34).Tinted(Palette.Grape).At(-92, -70),
                Picture("Right", "leaning", 62, 34).Tinted(Palette.Grape).At(92, -70),
                Picture("Front", "leaning", 190, 42).Tinted(Palette.Pink).At(0, -62),
                Label("Word", Type.Strong.Sized(24).In(Palette.Paper), Word("word_rank")).At(0, -62)));
        // The medal's size of 0 keeps it unseen while the window opens; the first track of
        // Entrance scales it up.
        var contents = Group("Contents",
            medal.At(0, 46).Sized(0),
            Picture("Icon", "icon_boost", 40, 40).At(-142, -80),
            dialog.LiveBoostDescription,
            dialog.LiveBoostCautionLabel,
            dialog.ParticleRoot,
            dialog.Leader);
        return Window(dialog, Size, "dialog_rankUp_title", contents, "dialog_button_ok").Add(dialog.Animator);
    }

    /// <summary>Three arrowheads that lead from an old value to a new one.</summary>
    public static SceneObject Chevrons(string name) => Group(name,
        [.. Enumerable.Range(1, 3).Select(i =>
            Picture($"Head{i}", "thin_right", 48, 48).Tinted(Palette.Pink.WithAlpha(i / 3f)).Object.At(20 * (i - 2), 0))]);

    public void Init(uint beforeRank, uint afterRank)
    {
        var master = MasterDataManager.Instance;
        (BeforeRankLabel.Text, AfterRankLabel.Text) = ($"{beforeRank}", $"{afterRank}");
        // Every rank brings its own, and one live may bring several ranks.
        uint boosts = 0;
        // Starts above the old rank, which has already paid: a rise from 9 to 11 adds the values
        // of 10 and 11. A rank without a row adds 0.
        for (var rank = beforeRank + 1; rank <= afterRank; rank++)
            boosts += master.GetMasterPlayerExpTableMap()?.Get(rank)?.recoverValue ?? 0;
        LiveBoostDescription.Text = Word("dialog_rankUp_recoveryLiveBoost", boosts);
        LiveBoostCautionLabel.Text = Word("dialog_rankUp_liveBoostLimitCaution", master.GetConstants()?.BoostCapacity());
        // The whole table is checked because one rise may pass several of its ranks.
        foreach (var (rank, key) in Achievements)
            checkAndSendRankAchieve(beforeRank, afterRank, rank, key);
        ScreenManager.Instance.UpdateHeader();
        // Without a main deck or a leader nothing is loaded. Otherwise the atlas is set in the
        // callback, which need not have run when Init returns.
        if (DeckUtility.GetMainUserDeck() is { leader: > 0 } deck)
            SpotAssetManager.Instance.LoadAsset(AssetBundleNames.GetLiveSDCharacterBundleName(CostumeUtility.SmallFigureOf(deck.leader)),
                SDFigure.AssetName, doCache: true, showDLIndicator: false, loaded => Leader.Atlas = loaded.loadedResource as SkeletonAtlas);
    }

    [CalledBy(ShowAnimation)]
    public void Cheer() => Leader.Play(Jump);

    [CalledBy(ShowAnimation)]
    public void instantiateParticle() => WidgetUtil.InstantiateTemplate(Sparks, ParticleRoot, "effect_PlayerBandRankUp_Dialog");

    /// <summary>A burst of golden sparks, for a new rank of any kind.</summary>
    public static SceneObject Sparks() => Group("Sparks").Add(new ParticleSystem
    {
        Image = Art.Image("spark"),
        Burst = 36,
        Lifetime = (0.6f, 1.1f),
        Distance = (40, 70),
        Speed = (90, 260),
        Gravity = new Vector2(0, -180),
        Size = (14, 36),
        Spin = (-180, 180),
        StartColor = Palette.Sun,
        SizeOverLife = [(0, 0.4f), (0.2f, 1), (1, 0)],
    });

    /// <summary>
    /// The clip waits for the open window, so that the change of numbers is not lost during the
    /// opening.
    /// </summary>
    protected override void onFinishOpenAnimationCallback()
    {
        Animator.Enabled = true;
        Animator.Play(ShowAnimation);
    }

    static Label Number(string name) => Label(name, Type.Page.Sized(84).In(Palette.Paper)).Outlined(Palette.GoldRim, 5).Within(140).At(0, 8);

    /// <summary>
    /// The paths must match the group names in Template, counted from the object that holds the
    /// animator. The ribbon unrolls from 0.2 to 0.45 s. The old number rises from 0.6 s and has
    /// faded by 0.8 s, while the new one grows from 0.75 to 1.05 s, within the clip's 1.1 s. The
    /// jump starts with the new number and the sparks follow 0.05 s later.
    /// </summary>
    static Clip Entrance()
    {
        const string Medal = "Window/Contents/Medal";
        const float Change = 0.75f;
        return new Clip(ShowAnimation, Change + 0.35f)
            .Scale(Medal, (0, 0), (0.35f, 1, Ease.BackOut))
            .Scale($"{Medal}/Ribbon", (0.2f, new Vector2(0, 1)), (0.45f, Vector2.One, Ease.BackOut))
            .Move($"{Medal}/Old", (Change - 0.15f, Vector2.Zero), (Change + 0.05f, new Vector2(0, 70), Ease.QuadIn))
            .Fade($"{Medal}/Old/BeforeRank", (Change - 0.05f, 1), (Change + 0.05f, 0))
            .Scale($"{Medal}/New", (Change, 0), (Change + 0.3f, 1, Ease.BackOut))
            .Call(Change, nameof(Cheer))
            .Call(Change + 0.05f, nameof(instantiateParticle));
    }

    static void checkAndSendRankAchieve(uint beforeRank, uint afterRank, uint targetValue, string key)
    {
        // The old rank is excluded and the new one included, so no rank is reported by two
        // successive rises: 4 to 10 sends the keys of 5 and 10, and 10 to 11 sends none.
        if (beforeRank < targetValue && targetValue <= afterRank)
            GameServiceInterface.SendAchievementWithScenarioId(key);
    }
}
