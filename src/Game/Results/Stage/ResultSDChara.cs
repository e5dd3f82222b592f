/*
 * Builds one figure of the result stage and plays its wave, its jumps, its counting score and its
 * plate. Template wires the parts and the animation callbacks once. Load fills in the member's
 * data and starts a costume load, whose callback sets CurrentObjectStatus to Ready. The PlayLive
 * methods start an animation on BodySprite, and OnFinishJumpAppeal leads back to the wave. The hop
 * and the final slide both move InfoObject, which carries the whole plate.
 */
using System.Collections;
using System.Numerics;
using Lanelight.Content;
using static Lanelight.Results.ResultTemplates;

namespace Lanelight.Results;

/// <summary>A member as a small figure on the result's stage. In co-op a plate above it shows its player's name and score.</summary>
public sealed class ResultSDChara : Component, ITemplate
{
    public enum ObjectStatus { None, Loading, Ready, Destroy }

    const float MEMBER_SCORE_FADEOUT_POSITION_X = -1400, SHOW_ANIMATION_DURATION = 0.3f;
    const string Wave = "chara_wave", Jump = "chara_appealJump", Pinch = "chara_pinch", FullCombo = "result_sd_chara_full_combo";

    /// <summary>
    /// Null until the first hop, then the latest one, running or ended.
    /// </summary>
    Routine? hop;

    public required SDFigure BodySprite { get; init; }
    public required Sprite ShadowSprite { get; init; }
    public required SceneObject InfoObject { get; init; }
    public required Sprite BgFrame { get; init; }
    public required Label NameLabel { get; init; }
    public required Label ScoreLabel { get; init; }
    public required Animator FullComboAnimator { get; init; }
    /// <summary>
    /// Stands at the plate's place but beside it in the tree, so hiding InfoObject or sliding it
    /// away leaves the stamps alone.
    /// </summary>
    public required SceneObject StampRoot { get; init; }

    public ulong UserId { get; private set; }
    public string UserName { get; private set; } = "";
    public string SDResourceName { get; private set; } = "";

    /// <summary>It stands for no player of its own, like the members of a solo deck.</summary>
    public bool IsDummy { get; private set; }

    /// <summary>Ready once the costume has arrived or has failed to.</summary>
    public ObjectStatus CurrentObjectStatus { get; private set; }

    public static SceneObject Template()
    {
        var pop = new Clip(FullCombo, 0.3f).Scale("", (0, 0), (0.3f, 1, Ease.BackOut));
        var chara = new ResultSDChara
        {
            BodySprite = Group("Body").Put(new SDFigure()),
            ShadowSprite = Picture("Shadow", "glow", 170, 44).Tinted(Palette.Night.WithAlpha(0.55f)),
            InfoObject = Group("Information").At(0, 352).Add(new Panel()).Hidden(),
            BgFrame = Picture("Frame", "bg_user_1", 213, 76),
            NameLabel = Label("Name", Type.Strong.Sized(17)).AsWritten().Within(164).At(6, 18),
            ScoreLabel = Digits("Score", 30).At(4, -14),
            FullComboAnimator = PlayPicture("FullCombo", "PlayAtlas", "word_full_combo", 0.19f).At(0, 48).Hidden().Object
                .Put(new Animator { Controller = new AnimatorController(pop) }),
            StampRoot = Group("Stamps").At(0, 352),
        };
        chara.ShadowSprite.Depth = -10;
        chara.BodySprite
            .On(nameof(OnChangeSDSprite), chara.OnChangeSDSprite)
            .On(nameof(OnSpriteChangeJumpAppeal), chara.OnSpriteChangeJumpAppeal)
            .On(nameof(OnFinishJumpAppeal), chara.OnFinishJumpAppeal);
        chara.InfoObject.AddChildren(chara.BgFrame, chara.NameLabel, chara.ScoreLabel, chara.FullComboAnimator);
        return Group("SDChara", chara.ShadowSprite, chara.BodySprite, chara.InfoObject, chara.StampRoot).Add(chara);
    }

    /// <param name="registerIndex">0 to 4; it chooses the colour of the plate.</param>
    public void Load(ulong userId, string userName, string sdResourceName, Vector3 basePosition, int registerIndex, bool isDummy)
    {
        (UserId, UserName, SDResourceName, IsDummy) = (userId, userName, sdResourceName, isDummy);
        (NameLabel.Text, BgFrame.ImageName) = (userName, $"bg_user_{registerIndex + 1}");
        (Object.Position, CurrentObjectStatus) = (basePosition, ObjectStatus.Loading);
        // The figure at Center gets depth 0, and each step away from it lowers the depth by one,
        // so its neighbours get -1.
        BodySprite.Depth = -Math.Abs(registerIndex - (int)MultiPlayResultSDCharaController.StandPosition.Center);
        // Ready says only that the load has ended: the cast leaves Atlas null when the result
        // isn't a SkeletonAtlas, so don't read Ready as proof of a costume.
        SpotAssetManager.Instance.LoadAsset(AssetBundleNames.GetLiveSDCharacterBundleName(sdResourceName), SDFigure.AssetName,
            doCache: true, showDLIndicator: false,
            loaded => (BodySprite.Atlas, CurrentObjectStatus) = (loaded.loadedResource as SkeletonAtlas, ObjectStatus.Ready));
    }

    public void SetScore(int score) => StringUtility.SetLabelNumberZeroFill(ScoreLabel, $"{score}", 7, ColorUtility.StringColorType.Pink);

    /// <summary>The full-combo mark comes when the count has ended.</summary>
    public void PlayCountUpScore(int score, bool isFullCombo) => StartRoutine(VaskAnimationUtility.CountUpLabel(
        ScoreLabel, score, 7, ColorUtility.StringColorType.Pink, _ => FullComboAnimator.Object.Active = isFullCombo));

    /// <summary>Shows the plate with a hop.</summary>
    public void ActiveInformation()
    {
        InfoObject.Active = true;
        // A second hop would take its ground from a plate still in the air and leave it there, so
        // a call during a hop starts none.
        if (hop is not { HasEnded: false })
            hop = StartRoutine(Hop());
    }

    public void PlayLiveGreatSuccess() => BodySprite.Play(Jump);

    public void PlayLiveSuccess() => BodySprite.Play(Jump);

    public void PlayLiveFailed() => BodySprite.Play(Pinch);

    /// <summary>
    /// Slides the plate at its present height to X -1400 in 0.3 seconds; its alpha isn't touched.
    /// </summary>
    public void FadeOutScore() =>
        InfoObject.MoveTo(new(MEMBER_SCORE_FADEOUT_POSITION_X, InfoObject.Y, 0), SHOW_ANIMATION_DURATION, Ease.BackOut);

    public SceneObject GetBGFrameObject() => BgFrame;

    /// <summary>Each begins its wave somewhere else, so that the five don't move as one.</summary>
    protected override void OnStart()
    {
        // A figure that already plays something, such as the pinch, keeps it.
        if (BodySprite.CurrentState == "")
            BodySprite.Play(Wave, Random.Shared.NextSingle());
    }

    /// <summary>
    /// Template registers this under its own name through nameof, so renaming the method also
    /// changes the event name it answers to.
    /// </summary>
    void OnChangeSDSprite(string spriteName) => BodySprite.SpriteName = spriteName;

    void OnSpriteChangeJumpAppeal() => BodySprite.SpriteName = SDFigure.CheeringPose;

    void OnFinishJumpAppeal() => BodySprite.Play(Wave, Random.Shared.NextSingle());

    /// <summary>
    /// Lifts the plate by 5, then adds a speed that falls by 0.52 each frame: 5, 9.48, 13.44 and so
    /// on, up to 26.6 in the tenth frame. After 20 frames the height would be -4.2, which ends the
    /// loop.
    /// </summary>
    IEnumerator Hop()
    {
        var ground = InfoObject.Y;
        for (float speed = 5, height = 5; height > 0; height += speed -= 0.52f)
        {
            InfoObject.Y = ground + height;
            yield return null;
        }
        // The last height shown is about 1.2, so without this line each hop would leave the plate
        // a little higher.
        InfoObject.Y = ground;
    }
}
