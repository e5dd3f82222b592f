/*
 * Puts together the objects of the skill notice and hands the same labels and portrait to the
 * player that shows them. Labels and portrait start empty: SituationSkillDisplayManager, added to
 * the stack's object at the end, fills in name and face, and passes the other texts to the stack's
 * manager. The animator moves the finished band as one piece.
 */
namespace Lanelight.Play;

/// <summary>Builds the band that announces a skill, below the score.</summary>
static class NoticeTemplates
{
    const float Left = 108, TextWidth = 226;

    public static InGameStackNoticeManager Build()
    {
        var headline = Line("First", 15, Color.FromHex("FFF3C8"), 123).AsWritten();
        var skill = Line("Second", 21, Palette.Paper, 146);
        var effect = Line("Third", 14, Palette.Paper, 177).Within(TextWidth, 2);
        var name = PlayTemplates.Text("Name", "", 14, Fonts.Heavy, Palette.Paper, 56, 193);
        name.Outlined(Palette.Night, 2);
        // The portrait covers the ground, both 76 wide; the ring's 84 leave a rim of 4 on each
        // side.
        var portrait = Disc("Portrait", null, Color.White, 76);
        portrait.Region = CutinTemplates.Face;

        var animator = new Animator { Controller = SkillNoticePlayer.Motion };
        // SkillNoticePlayer.Motion finds its target by the name "Band", so renaming the group here
        // alone would stop the slide.
        var notice = Group("SkillNotice", Group("Band",
            PlayTemplates.Stretched("Base", "skill_notice", -30, 106, 392, 106),
            Disc("Ring", Texture.White, Palette.Paper, 84),
            Disc("Ground", Texture.White, Color.FromHex("FFB86B"), 76),
            portrait,
            name,
            headline,
            skill,
            effect)).Add(animator).Put(new SkillNoticePlayer
            {
                Animator = animator,
                FirstLabel = headline,
                SecondLabel = skill,
                ThirdLabel = effect,
                NameLabel = name,
                Portrait = portrait,
            });
        // The panel must sit on the manager's own object: Rehearse fetches it from there to make
        // the whole notice faint while it is drawn in advance.
        var stack = Group("StackNotice", notice).Add(new Panel { Depth = 2 }).Put(new InGameStackNoticeManager { SkillPlayer = notice });
        stack.Object.Add(new SituationSkillDisplayManager { StackNoticeManager = stack });
        return stack;
    }

    static Label Line(string name, float size, Color color, float y) =>
        PlayTemplates.Text(name, "", size, Fonts.Heavy, color, Left, y).ToTheRight().Within(TextWidth);

    static RoundImage Disc(string name, Texture? texture, Color color, float size) =>
        new SceneObject(name).Put(new RoundImage { Texture = texture, Color = color, Width = size, Height = size }).Placed(56, 150);
}
