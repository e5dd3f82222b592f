using System.Numerics;
using Lanelight.Client;
using Lanelight.Protocol;

namespace Lanelight.Events;

/// <summary>Celebrates the player's new rank, and tells how many live boosts came with it.</summary>
public sealed class PlayerRankUpDialog : RewardDialog, ITemplate, IRankNotice
{
    const string ShowAnimation = "player_rank_up_dialog_show";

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
    public required SceneObject ParticleRoot { get; init; }
    public required Animator Animator { get; init; }

    protected override string Fanfare => "SE_RANKUP";

    public static new SceneObject Template()
    {
        var dialog = new PlayerRankUpDialog
        {
            BeforeRankLabel = Label("BeforeRank", Type.Page.Sized(60).In(Palette.Ink2)).ToTheLeft().Within(130).At(-104, 48),
            AfterRankLabel = Label("AfterRank", Type.Page.Sized(58).In(Palette.Paper)).Within(112).At(0, -8),
            LiveBoostDescription = Label("Boosts", Type.Heading.Sized(24)).ToTheRight().Within(300).At(-116, -74),
            LiveBoostCautionLabel = Label("Caution", Type.Caption).Within(540).At(0, -112),
            ParticleRoot = Group("Particles").At(100, 52),
            Animator = new Animator { Controller = new AnimatorController(Entrance()), Enabled = false },
        };
        var number = dialog.AfterRankLabel.Outlined(Palette.GoldRim, 4);
        var medal = Group("Medal",
            Rays("Rays", 250),
            Picture("Face", "rank", 156, 163),
            Label("Word", Type.Strong.Sized(18).In(Palette.GoldInk), Word("word_rank")).At(0, 36),
            number);
        var contents = Group("Contents",
            medal.At(100, 52).Sized(0),
            dialog.BeforeRankLabel,
            Chevrons("Chevrons").At(-48, 48),
            Picture("Icon", "icon_boost", 40, 40).At(-142, -74),
            dialog.LiveBoostDescription,
            dialog.LiveBoostCautionLabel,
            dialog.ParticleRoot);
        return Window(dialog, DialogSize.M, "dialog_rankUp_title", contents, "dialog_button_ok").Add(dialog.Animator);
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
        for (var rank = beforeRank + 1; rank <= afterRank; rank++)
            boosts += master.GetMasterPlayerExpTableMap()?.Get(rank)?.recoverValue ?? 0;
        LiveBoostDescription.Text = Word("dialog_rankUp_recoveryLiveBoost", boosts);
        LiveBoostCautionLabel.Text = Word("dialog_rankUp_liveBoostLimitCaution", master.GetConstants()?.BoostCapacity());
        foreach (var (rank, key) in Achievements)
            checkAndSendRankAchieve(beforeRank, afterRank, rank, key);
        ScreenManager.Instance.UpdateHeader();
    }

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

    protected override void onFinishOpenAnimationCallback()
    {
        Animator.Enabled = true;
        Animator.Play(ShowAnimation);
    }

    static Clip Entrance() => new Clip(ShowAnimation, 0.4f)
        .Scale("Window/Contents/Medal", (0, 0), (0.4f, 1, Ease.BackOut))
        .Call(0.15f, nameof(instantiateParticle));

    static void checkAndSendRankAchieve(uint beforeRank, uint afterRank, uint targetValue, string key)
    {
        if (beforeRank < targetValue && targetValue <= afterRank)
            GameServiceInterface.SendAchievementWithScenarioId(key);
    }
}
