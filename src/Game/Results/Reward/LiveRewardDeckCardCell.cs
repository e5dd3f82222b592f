/*
 * Builds and runs one deck card: its picture, level, experience gauge and level-up effects. The
 * screen instantiates Template, calls Setup with the values from before the play and, if the card
 * has a result, SetAnimTargetLevelExp. Show then lets the card enter, and PlayLevelExpAnimation
 * fills the gauge. The ExpClimb made in Setup drives the gauge and calls back at each level and at
 * the end, so Setup has to come first. The screen polls CurrentState and CanPlayLevelUpSe in each
 * frame to learn when the cells are done and when a sound is due.
 */
using System.Numerics;
using Lanelight.Cards;
using Lanelight.Client;
using Lanelight.Events;
using static Lanelight.Results.ResultTemplates;

namespace Lanelight.Results;

/// <summary>A card of the deck on the reward screen, whose gauge runs through every level gained.</summary>
public sealed class LiveRewardDeckCardCell : Component, ITemplate
{
    public enum State { None, Ready, GaugeAnimation, Finish }

    public const float Width = 166, Height = 308;

    const string ShowCard = "show_member_card", LevelUp = "member_level_up";

    static readonly Color Flash = new(1, 1, 0.5f);

    ExpClimb climb = null!;
    CardThumbnail thumb = null!;
    Action<LiveRewardDeckCardCell>? onFinish;
    /// <summary>
    /// Stays 0 for a card that got no target, so its gain counts up to 0.
    /// </summary>
    int addExp;

    public required SceneObject ThumbnailRoot { get; init; }
    public required GaugeController ExpGauge { get; init; }
    public required Label RestWord { get; init; }
    public required LabelNumber ExpRest { get; init; }
    public required LabelNumber UpExp { get; init; }
    public required ColorFader FlashFader { get; init; }
    public required SceneObject AnimationPutPosition { get; init; }
    public required Animator CellAnimator { get; init; }
    public required Animator ExpGaugeAnimator { get; init; }

    /// <summary>
    /// Goes from None to GaugeAnimation to Finish. The screen's member step ends only when all
    /// cells stand at Finish, so a cell that never got there would hold up the results.
    /// </summary>
    public State CurrentState { get; private set; }

    /// <summary>Set at each level-up; the screen clears it and plays one sound for all cells.</summary>
    public bool CanPlayLevelUpSe { get; set; }

    public static SceneObject Template()
    {
        // The path "Card" is resolved from the object that holds CellAnimator, so the plate below
        // has to keep that name.
        var entrance = new Clip(ShowCard, 0.25f).Enter("Card", Vector2.Zero, new Vector2(0, -40), 0.25f);
        var cell = new LiveRewardDeckCardCell
        {
            ThumbnailRoot = Group("Thumbnail").At(0, 53).Sized(1.1f),
            ExpGauge = Gauge("Gauge", Width - 28, 14, "gauge_gold").At(0, -94),
            RestWord = Label("RestWord", Type.Caption.Sized(15), Word("result_next")).ToTheRight().At(14 - Width / 2, -124),
            ExpRest = Rest("Rest").At(Width / 2 - 14, -124),
            UpExp = Gain("UpExp", Palette.Coral).At(0, -64),
            FlashFader = Picture("Flash", "tray", Width, Height).Object.Put(new ColorFader { DefaultColor = Flash.WithAlpha(0) }),
            AnimationPutPosition = Group("Effects").At(0, 70).Sized(0.7f),
            CellAnimator = new Animator { Controller = new AnimatorController(entrance), Enabled = false },
            ExpGaugeAnimator = new Animator { Controller = new AnimatorController(TagPop(LevelUp)), Enabled = false },
        };
        var card = Plate("Card", Width, Height).Object.AddChildren(
            cell.ThumbnailRoot,
            cell.UpExp,
            cell.ExpGauge,
            cell.RestWord,
            cell.ExpRest,
            cell.FlashFader,
            Tag("Tag", "result_levelUp").At(0, 152).Sized(0).Add(new Panel()),
            cell.AnimationPutPosition.Add(new Panel()));
        return Group("cell", card.Add(new Panel { Alpha = 0 }).Add(cell.ExpGaugeAnimator)).Add(cell).Add(cell.CellAnimator);
    }

    /// <summary>Shows the card as it was before the play. One that the play has brought to its limit shows that from the start.</summary>
    public void Setup(uint situationId, uint currentLevel, uint currentExp)
    {
        var master = MasterDataManager.Instance;
        thumb = CardThumbnail.LeaningTemplate("cardThumbnail", 178, 218, slope: 0);
        ThumbnailRoot.AddChild(thumb);
        // The user data is looked up now and may already hold the level after the play, so
        // SetLevel must follow to put the earlier one on the picture.
        thumb.ShowPlain(DeckUtility.GetUserSituationData(situationId)!, ThumbnailBase.ThumbnailSizeType.M);
        thumb.IsShowLevel = true;
        thumb.SetLevel(currentLevel);
        UpExp.Object.Active = false;

        var isAtCap = SituationUtility.NeedExpForLevelMax(situationId) == 0;
        // Gives the experience needed to get from a level to the next, read from the row of level
        // + 1. A card at its limit needs 0 at any level; a missing row counts as 1.
        climb = new(ExpGauge, level => isAtCap ? 0 : master.GetMasterSituationExpTableMap()?.Get(level + 1)?.exp ?? 1);
        // Hooked up before Begin, so that the first values put into the gauge can reach the rest
        // display too.
        ExpGauge.OnUpdateView = _ => ShowRest(climb, RestWord, ExpRest);
        climb.Begin(currentLevel, currentExp);
    }

    public void SetAnimTargetLevelExp(uint targetLevel, uint targetExp, int addExp, Action<LiveRewardDeckCardCell>? onFinish = null)
    {
        (this.addExp, this.onFinish) = (addExp, onFinish);
        climb.Aim(targetLevel, targetExp);
        UpExp.SetNumber(0);
    }

    public void PlayLevelExpAnimation(float duration)
    {
        // Set before the climb starts: if the end callback ran within Play, setting it afterwards
        // would overwrite Finish.
        CurrentState = State.GaugeAnimation;
        UpExp.Object.Active = true;
        UpExp.SetNumber(addExp, LabelNumber.TargetMode.Leap, duration);
        // The time is shared among the levels gained plus the last, partly filled one. From level
        // 10 to 12 that makes 3 stretches, each about 0.17 s of a 0.5 s duration.
        climb.Play(duration / (climb.TargetLevel - climb.Level + 1), playLevelup, () =>
        {
            CurrentState = State.Finish;
            onFinish?.Invoke(this);
        });
    }

    public void SkipLevelExpAnimation() => climb.Skip();

    public void Show() => CellAnimator.Start(ShowCard);

    /// <summary>Leaves the card as its animators do in the end. They have begun anew if the screen is shown again.</summary>
    public void StopAnimation()
    {
        // Position 1 is the end of the clip. The pose has to be set before the animators are
        // switched off below, and the pop only where a level-up has switched its animator on.
        CellAnimator.Play(ShowCard, 1);
        if (ExpGaugeAnimator.Enabled)
            ExpGaugeAnimator.Play(LevelUp, 1);
        CellAnimator.Enabled = ExpGaugeAnimator.Enabled = false;
    }

    void playLevelup()
    {
        // Runs once for each level the climb reports, and reads the level from the climb. Effects
        // of the previous level are removed first, so that several quick levels don't pile up
        // sparks.
        CanPlayLevelUpSe = true;
        thumb.SetLevel(climb.Level);
        AnimationPutPosition.DestroyChildren();
        WidgetUtil.InstantiateTemplate(PlayerRankUpDialog.Sparks, AnimationPutPosition, "LevelUp");
        ExpGaugeAnimator.Start(LevelUp);
        FlashFader.Set(Flash.WithAlpha(0.75f));
        FlashFader.Play(this, Flash.WithAlpha(0), 0, 0.5f);
    }
}
