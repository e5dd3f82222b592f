/*
 * Builds the score sheet's picture from code: the properties create its labels, buttons and marks,
 * and Sheet wires two of the buttons and hangs the parts on one plate. Counted gives a number the
 * pop that the Count routine later starts by name, and Mark makes a hidden badge that CountScore
 * or CountCombo switches on. Those routines rely on the clip names and animators set up here, so
 * both have to change together.
 */
using static Lanelight.Results.ResultTemplates;

namespace Lanelight.Results;

partial class LiveResultMyScore
{
    /// <summary>
    /// Edge is where the content ends on the right, 32 inside the plate's border, and -Edge the
    /// same on the left. PopSeconds is both the pop's length and the wait before a badge appears,
    /// so the badge follows the pop.
    /// </summary>
    const float PopSeconds = 0.2f, Edge = SheetWidth / 2 - 32;

    public Label MyScore { get; } = Counted("Score", 64).ToTheLeft().At(Edge, 146);
    /// <summary>
    /// Plain Digits without the pop, as this number is set at once and not counted.
    /// </summary>
    public Label MyBestScore { get; } = Digits("Best", 22).ToTheLeft().At(Edge, 0);
    public Label PerfectCount { get; } = Counted("Perfect", 26);
    public Label GreatCount { get; } = Counted("Great", 26);
    public Label GoodCount { get; } = Counted("Good", 26);
    public Label BadCount { get; } = Counted("Bad", 26);
    public Label MissCount { get; } = Counted("Miss", 26);
    public Label MaxCombo { get; } = Counted("Combo", 54).At(0, 4);
    public SceneObject MyScoreComponent { get; } = Group("MyScore");
    public SceneObject HighScoreComponent { get; } = Group("HighScore").At(0, 112);
    public SceneObject HighScoreParticleRoot { get; } = Group("Particles").At(-44, 206);
    /// <summary>
    /// Sheet neither wires nor places it; LiveResultScoreDetail does both.
    /// </summary>
    public VaskUIButton NextButton { get; } = ResultTemplates.NextButton();
    public VaskUIButton AchievementButton { get; } = Button("Achievements", Look.Quiet, Word("result_achievements"), 196, 52).At(0, -208);
    /// <summary>
    /// When this one is shown, OnWake puts the achievements button at the mirrored x, -106.
    /// </summary>
    public VaskUIButton MemberDetailButton { get; } =
        Button("Members", Look.Second, Word("result_allMembers"), 196, 52).At(106, -208);

    public Animator HighScoreAnimator { get; } =
        Mark(Tag("HiScoreAnimator", "result_newRecord", 150).At(-44, 206), HI_SCORE_ANIMAITON_NAME);
    public Animator FullComboAnimator { get; } =
        Mark(PlayPicture("FullComboAnimator", "PlayAtlas", "word_full_combo", 0.165f).At(0, -62), FULL_COMBO_ANIMATION_NAME);

    /// <summary>The plate; its frame places the next button.</summary>
    internal static LiveResultMyScore Sheet()
    {
        var sheet = new LiveResultMyScore();
        var caption = Type.Strong.Sized(19).In(Palette.Ink2);
        sheet.AchievementButton.Calls(sheet.OnClickAchievementFeeButton);
        sheet.MemberDetailButton.Calls(sheet.OnClickAllMemberScore);
        // The combo box is 176 wide and centred at Edge - 88, so its right side meets Edge.
        return Plate("Sheet", SheetWidth, 530).Object.AddChildren(
            sheet.MyScoreComponent.AddChildren(
                Label("Caption", caption, Word("result_score")).ToTheRight().At(-Edge, 206),
                sheet.MyScore,
                sheet.HighScoreAnimator,
                sheet.HighScoreParticleRoot),
            sheet.HighScoreComponent.AddChildren(
                Label("Caption", caption.Sized(17), Word("result_best")).ToTheLeft().At(Edge - 112, -1),
                sheet.MyBestScore),
            Fill("UpperLine", Palette.Line, 2 * Edge, 2).At(0, 84),
            Judged("perfect", sheet.PerfectCount, 0),
            Judged("great", sheet.GreatCount, 1),
            Judged("good", sheet.GoodCount, 2),
            Judged("bad", sheet.BadCount, 3),
            Judged("miss", sheet.MissCount, 4),
            Picture("MaxCombo", "box", 176, 206).Tinted(Palette.Sun.WithAlpha(0.3f)).At(Edge - 88, -38).Object.AddChildren(
                Label("Caption", caption.In(Palette.OfBand("solvin").Deep), Word("result_maxCombo")).At(0, 66),
                sheet.MaxCombo,
                sheet.FullComboAnimator),
            Fill("LowerLine", Palette.Line, 2 * Edge, 2).At(0, -160),
            sheet.AchievementButton,
            sheet.MemberDetailButton).Add(new Panel()).Put(sheet);
    }

    /// <summary>
    /// Rows are 44 apart from y 50 down: row 0 lies at 50 and row 4 at 50 - 176 = -126, between the
    /// lines at 84 and -160.
    /// </summary>
    static SceneObject Judged(string judgement, Label count, int row) => Group(judgement,
        PlayPicture("Word", "PlayAtlas", $"judge_{judgement}", 0.48f).At(62 - Edge, 0),
        count.At(-26, 0)).At(0, 50 - 44 * row);

    /// <summary>A number that pops when its count has ended.</summary>
    static Label Counted(string name, float size)
    {
        var pop = new Clip(COUNT_UP_FINISH_ANIMATION_NAME, PopSeconds).Scale("", (0, 1), (0.07f, 1.15f, Ease.QuadOut), (PopSeconds, 1));
        var label = Digits(name, size);
        // Disabled, so that the number does not pop before its count has ended and Start is
        // called.
        label.Object.Add(new Animator { Controller = new AnimatorController(pop), Enabled = false });
        return label;
    }

    /// <summary>Hidden; it pops up when it is switched on.</summary>
    static Animator Mark(SceneObject mark, string state) => mark.Hidden()
        .Put(new Animator { Controller = new AnimatorController(new Clip(state, 0.3f).Scale("", (0, 0), (0.3f, 1, Ease.BackOut))) });
}
