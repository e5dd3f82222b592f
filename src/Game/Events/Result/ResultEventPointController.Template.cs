/*
 * Builds the sheet on which the other half of the class shows a live's event points: the logo,
 * five rows of parts, three sums, the next reward and two buttons. Template composes the fields
 * into a tree and adds an animator whose clip calls the reveal steps of the other half by name.
 * Setup fills these same labels and counters through the fields, so a part that is replaced here
 * must stay reachable there.
 */
using Lanelight.Content;
using static Lanelight.Results.ResultTemplates;

namespace Lanelight.Events;

partial class ResultEventPointController
{
    /// <summary>
    /// Left and Right are measured from the middle of a plate: 686 / 2 - 313 leaves a margin of 30
    /// on both sides.
    /// </summary>
    const float ColumnX = 292, ColumnWidth = 686, Left = -313, Right = 313, RowStep = 56;

    readonly UITextureLoader logo = LoadedPicture("Logo", 496, 240).At(-356, -200);
    /// <summary>
    /// Its words depend on the play mode, so ShowScore sets them.
    /// </summary>
    readonly Label scoreCaption = Caption("");
    readonly Label scoreLabel = Digits("Score", 32).ToTheLeft().At(Right, 0);
    readonly Label basePointLabel = Value("Base"), scoreBonusLabel = Value("ScoreBonus"), memberBonusLabel = Value("Value");
    readonly LabelNumber memberBonusRate = Number("Rate", Type.Strong.In(Palette.Mint), "+0'%'").At(180, 0);
    /// <summary>
    /// The slots stand 56 apart from -114 to 110, left of the rate at 180. Their number also limits
    /// how many cards ShowMemberBonus can place.
    /// </summary>
    readonly SceneObject thumbnailSlots =
        Group("Slots", [.. Enumerable.Range(0, 5).Select(i => Group($"Slot{i}").Sized(0.92f).At(-114 + (i * 56), 0))]);
    /// <summary>
    /// Each shares its row with a bonus group and is active only when that group has nothing to
    /// show.
    /// </summary>
    readonly Label noMemberBonus = Absence("storyEvent_result_noMemberBonus"), noBoost = Absence("storyEvent_result_noBoost");
    readonly Label useCountLabel = Label("Count", Type.Heading).ToTheRight().At(-92, 0), multiplierLabel = Value("Multiplier");
    readonly LabelNumber gotPointCounter = Counter("Earned", Palette.Pink), totalPointCounter = Counter("Total", Palette.Grape);
    readonly LabelNumber badgeCounter = Counter("Badges", Palette.Coral);
    readonly CurrencyIcon badgeIcon = CurrencyIcon.Template(56);
    readonly StoryEventNextRewardResultContainer nextRewardContainer = StoryEventNextRewardResultContainer.Template(ColumnWidth);
    /// <summary>
    /// Both are made in Template because a field initializer cannot use other instance fields.
    /// </summary>
    SceneObject memberBonusGroup = null!, liveBoostGroup = null!;

    public VaskUIButton NextButton { get; } = Results.ResultTemplates.NextButton();

    public VaskUIButton SkipButton { get; } = Button("Skip", Look.Quiet, Word("storyEvent_result_skip"), 220, 64).At(525, -323);

    public static ResultEventPointController Template()
    {
        var sheet = new ResultEventPointController();
        sheet.memberBonusGroup = PopsUp("MemberBonus", sheet.thumbnailSlots, sheet.memberBonusRate, sheet.memberBonusLabel);
        sheet.liveBoostGroup = PopsUp("LiveBoost",
            Picture("Sign", "icon_boost", 36, 36).At(-120, 0), sheet.useCountLabel, sheet.multiplierLabel);
        // Rows 0 and 1 stand at 112 and 56, so the rule at 84 runs halfway between them.
        var parts = Plate("Parts", ColumnWidth, 304).Object.AddChildren(
            Line(0, sheet.scoreCaption, sheet.scoreLabel),
            Fill("Rule", Palette.Line, Right - Left, 2).At(0, 1.5f * RowStep),
            Line(1, Caption("storyEvent_result_base"), sheet.basePointLabel),
            Line(2, Caption("storyEvent_result_scoreBonus"), sheet.scoreBonusLabel),
            Line(3, Caption("storyEvent_result_memberBonus"), sheet.noMemberBonus, sheet.memberBonusGroup),
            Line(4, Caption("storyEvent_result_boosts"), sheet.noBoost, sheet.liveBoostGroup));
        var sums = Plate("Sums", ColumnWidth, 100).Object.AddChildren(
            Sum("storyEvent_result_earned", sheet.gotPointCounter).At(Left, 0),
            Sum("storyEvent_result_total", sheet.totalPointCounter).At(-112, 0),
            Sum("storyEvent_result_badges", sheet.badgeCounter).At(184, 0),
            sheet.badgeIcon.At(142, 0));
        // The count starts at 0.65 s and takes 0.5 s, so it ends at 1.15 s, before AnimationFinish
        // at 1.3 s. Skip relies on the last call lying beyond 0.99 and the others before it.
        var reveal = new Clip(PlayState, 1.3f)
            .Call(0.15f, nameof(MemberBonuseActivate))
            .Call(0.4f, nameof(LiveBoostBonuseActivate))
            .Call(0.65f, nameof(CountEventPointAnimation))
            .Call(1.3f, nameof(AnimationFinish));
        return Group("Contents",
                sheet.logo,
                parts.At(ColumnX, 120),
                sums.At(ColumnX, -94),
                sheet.nextRewardContainer.At(ColumnX, -216),
                OnFloor("Floor", sheet.SkipButton, sheet.NextButton))
            .Add(new Animator { Controller = new AnimatorController(reveal), Enabled = false }).Put(sheet);
    }

    /// <summary>
    /// Rows are centred on the plate: row 0 is at 112, row 2 at 0 and row 4 at -112.
    /// </summary>
    static SceneObject Line(int row, params SceneObject[] parts) => Group($"Line{row}", parts).At(0, (2 - row) * RowStep);

    static Label Caption(string key) => Label("Caption", Type.Body.In(Palette.Ink2), key == "" ? "" : Word(key)).ToTheRight().At(Left, 0);

    static Label Value(string name) => Label(name, Type.Heading).ToTheLeft().Within(96).At(Right, 0);

    static Label Absence(string key) => Label("None", Type.Row.In(Palette.Ink3), Word(key)).ToTheLeft().At(Right, 0);

    static LabelNumber Counter(string name, Color color)
    {
        var counter = Number(name, Type.Page.Sized(36).In(color));
        // The badges start at 184, so a width of 130 ends them at 314, about the right margin. The
        // other two have 190 before the next part begins.
        counter.Label.ToTheRight().Within(name == "Badges" ? 130 : 190).At(0, -14);
        return counter;
    }

    static SceneObject Sum(string key, LabelNumber counter) =>
        Group("Sum", Label("Caption", Type.Caption, Word(key)).ToTheRight().At(0, 24), counter);

    /// <summary>Parts that slide in whenever they are switched on.</summary>
    static SceneObject PopsUp(string name, params SceneObject[] parts) => Group(name, parts).Add(new Panel())
        .Add(new Animator { Controller = new AnimatorController(new Clip("enter", 0.3f).Enter("", default, new(40, 0))) }).Hidden();
}
