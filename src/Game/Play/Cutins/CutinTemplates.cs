using System.Numerics;

namespace Lanelight.Play;

/// <summary>
/// Builds the cut-ins. Each shows its member whole from the waist up, standing out of a band of colour: the small ones
/// over the crowd, the skill's beside the lanes, the fever's on the big screen. They lie behind the lanes and their notes.
/// </summary>
static class CutinTemplates
{
    /// <summary>The size that the members' pictures are drawn in.</summary>
    const float PictureWidth = 760, PictureHeight = 720;

    /// <summary>How far beyond its place a band waits.</summary>
    const float Aside = 550;

    /// <summary>Where the face is in a member's picture.</summary>
    public static readonly Region Face = new(235 / PictureWidth, 100 / PictureHeight, 525 / PictureWidth, 390 / PictureHeight);

    static readonly string[] FeverCards = ["left", "center_left", "center", "center_right", "right"];

    static readonly AnimatorController Motion = Controller();

    public static InGameCutinController Build()
    {
        var (left, right) = (Small("ComboLeft", "combo_left", -1), Small("ComboRight", "combo_right", 1));
        var big = Big();
        InGameCutinElement[] fevers = [.. Enumerable.Range(0, FeverCards.Length).Select(FeverSlot)];
        var animator = new Animator { Controller = Motion };
        SceneObject[] slots = [left, right, big, .. fevers.Select(static slot => slot.Object)];
        return Group("InGameCutin", slots).Add(animator).Put(new InGameCutinController
        {
            Animator = animator,
            ElementLeft = left,
            ElementRight = right,
            ElementCenterBig = big,
            ElementFevers = fevers,
            Brightness = 0.92f,
        });
    }

    static InGameCutinElement Small(string name, string band, int side)
    {
        const float Floor = 375 - 588;
        return Element(name, Member(0.4f).At(side * 574, Floor),
            Rays(230).At(side * 574, Floor + 170),
            Fixed(band, 276, 132).At(side * (667 - 138), Floor + 66 - 5));
    }

    /// <summary>Its band is high enough to cover the two members behind it whole.</summary>
    static InGameCutinElement Big()
    {
        const float Floor = 375 - 500;
        return Element("SkillCenter", Member(0.6f).At(510, Floor),
            Fixed("skill_cutin", 544, 335).At(667 - 272, Floor + 167.5f - 5),
            Rays(440).At(510, Floor + 250));
    }

    static InGameCutinElement FeverSlot(int index)
    {
        var card = Fixed($"fever_mask_{FeverCards[index]}", 130, 182);
        return Element(InGameCutinController.FeverSlots[index].Slot, Member(0.245f).At(0, -87), card).At((index - 2) * 116, 375 - 176);
    }

    /// <summary>The element's object is a panel, and all that moves lies in its child.</summary>
    static InGameCutinElement Element(string name, Image member, params SceneObject[] behind) =>
        Group(name, Group("Body", [.. behind, Group("Member", member)]))
            .Add(StageTemplates.Layer(StageQueue.Cutins, 0)).Put(new InGameCutinElement { Texture = member });

    static Image Member(float scale) =>
        new SceneObject("Picture")
            .Put(new Image { Width = PictureWidth * scale, Height = PictureHeight * scale, Pivot = new Vector2(0.5f, 0) });

    static Image Fixed(string picture, float width, float height) =>
        PlayTemplates.Whole(picture, $"Images/BMS/Cutin/{picture}", width, height);

    static Image Rays(float size)
    {
        var rays = Fixed("IngameCutinEffect", size, size);
        (rays.Blend, rays.Color) = (Blend.Additive, Color.FromHex("B08A70"));
        rays.Object.Add(new InGameCutinVaskSharedAnim { Widget = rays });
        return rays;
    }

    static AnimatorController Controller()
    {
        var controller = new AnimatorController(Hidden("SkillCenter"), SkillActive())
            .Layer("Layer_ComboLeft", Hidden("ComboLeft"), SlideIn("ComboLeft", -1), SlideOut("ComboLeft", "Finish", -1),
                SlideOut("ComboLeft", "FinishL", -1))
            .Layer("Layer_ComboRight", Hidden("ComboRight"), SlideIn("ComboRight", 1), SlideOut("ComboRight", "Finish", 1));
        foreach (var (slot, _, active, finish) in InGameCutinController.FeverSlots)
            controller.Layer($"Layer_{slot}",
                Hidden(slot),
                Shown(active, slot, 0.3f).Fade(slot, (0, 0), (0.1f, 0.85f)).Scale($"{slot}/Body", (0, 1.4f), (0.3f, 1, Ease.BackOut)),
                Leaving(finish, slot, 0.35f).Fade(slot, (0, 1), (0.35f, 0)).Scale($"{slot}/Body", (0, 1), (0.35f, 1.5f, Ease.QuadOut)));
        return controller;
    }

    static Clip Hidden(string slot) => new Clip($"{slot}Init", 0).Show($"{slot}/Body", (0, false));

    static Clip Shown(string state, string slot, float seconds) => new Clip(state, seconds).Show($"{slot}/Body", (0, true));

    static Clip Leaving(string state, string slot, float seconds) =>
        new Clip(state, seconds).Show($"{slot}/Body", (0, true), (seconds, false));

    /// <summary>The member comes a moment after the band, and drifts on while speaking.</summary>
    static Clip SlideIn(string slot, int side) => Shown($"{slot}Active", slot, 4)
        .Fade(slot, (0, 0), (0.08f, 1))
        .Move($"{slot}/Body", (0, new(side * Aside, 0)), (0.22f, default, Ease.CubicOut))
        .Move($"{slot}/Body/Member", (0, new(side * 120, 0)), (0.35f, default, Ease.CubicOut), (4, new(side * -12, 0)));

    static Clip SlideOut(string slot, string state, int side) => Leaving(slot + state, slot, 0.25f)
        .Fade(slot, (0.1f, 1), (0.25f, 0))
        .Move($"{slot}/Body", (0, default), (0.25f, new(side * Aside, 0), Ease.CubicIn));

    static Clip SkillActive() => Leaving("SkillCenterActive", "SkillCenter", 2.5f)
        .Fade("SkillCenter", (0, 0), (0.08f, 1), (2.3f, 1), (2.5f, 0))
        .Move("SkillCenter/Body", (0, new(Aside, 0)), (0.22f, default, Ease.CubicOut), (2.25f, default),
            (2.5f, new(Aside, 0), Ease.CubicIn))
        .Move("SkillCenter/Body/Member", (0, new(160, 0)), (0.35f, default, Ease.CubicOut), (2.5f, new(-14, 0)));
}
