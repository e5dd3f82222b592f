/*
 * Plays a rank's letter as a chain of two clips: a fall that ends in a flash, then an endless
 * loop. Template builds the parts and a controller of six clips, and Play picks one by composing
 * its name from the rank and from whether the fall is wanted. At the moment of landing the fall
 * calls Land, which passes it on to OnLanded. The clips address parts by path, such as
 * "Icon/Letter", so the names given in Template must match them.
 */
using Lanelight.Play;
using Lanelight.Protocol;
using static Lanelight.Protocol.GameDefine;
using static Lanelight.Results.ResultTemplates;

namespace Lanelight.Results;

/// <summary>The large letter of a clear rank, over a ribbon that says whether it is the player's own or the team's.</summary>
public sealed class ScoreRankIconAnimator : Component, ITemplate
{
    /// <summary>
    /// State names are put together as Show, then "_rank_s" or "_rank_d" for those two ranks, then
    /// Loop for the resting clip.
    /// </summary>
    const string Show = "result_score_icon_show", Loop = "_loop";
    /// <summary>
    /// In seconds: the letter lands at 0.35 + 0.25 = 0.6, when the flash is at its brightest and
    /// Land is called.
    /// </summary>
    const float FallStart = 0.35f, FallSeconds = 0.25f;

    public required Sprite ScoreRankIcon { get; init; }
    public required Animator Animator { get; init; }
    public required SceneObject RibbonSolo { get; init; }
    public required SceneObject RibbonMulti { get; init; }

    /// <summary>Called each time the letter has fallen into its place.</summary>
    public Action? OnLanded { private get; set; }

    public static SceneObject Template()
    {
        // The falls also reset the rays and the letter's tilt, which the loops of S and D change,
        // so a second Play starts from a clean state.
        var clips = new AnimatorController(
            Fall(Show),
            Fall(Show + "_rank_s"),
            Fall(Show + "_rank_d"),
            Breathe(Show, 1.03f),
            Breathe(Show + "_rank_s", 1.07f).Fade("Icon/Rays", (0, 0.8f)).Rotate("Icon/Rays", (0, 0), (2, -30)),
            Breathe(Show + "_rank_d", 1).Rotate("Icon/Letter", (0, 0), (1, -6, Ease.QuadInOut), (2, 0, Ease.QuadInOut)));
        var icon = new ScoreRankIconAnimator
        {
            ScoreRankIcon = PlayPicture("Letter", "RankAtlas", "rank_s"),
            RibbonSolo = Ribbon("RibbonSolo", "result_ribbonSolo", Palette.Dusk),
            RibbonMulti = Ribbon("RibbonMulti", "result_ribbonMulti", Palette.Grape),
            Animator = new Animator { Controller = clips, Enabled = false },
        };
        // Unseen until Play, as the panel starts at alpha 0 and the animator is off; the clips
        // then fade it in.
        var parts = Group("Icon",
            Picture("Rays", "rays", 460, 460).Tinted(Palette.Paper.WithAlpha(0)),
            icon.ScoreRankIcon,
            icon.RibbonSolo,
            icon.RibbonMulti,
            Picture("Flash", "glow", 620, 620).Tinted(Palette.Paper.WithAlpha(0)));
        return Group(nameof(ScoreRankIconAnimator), parts.Add(new Panel { Alpha = 0 })).Add(icon).Add(icon.Animator);

        static SceneObject Ribbon(string name, string key, Color color) => Picture(name, "leaning", 230, 46).Tinted(color).At(0, -138)
            .Object.AddChild(Label("Text", Type.Page.In(Palette.Paper), Word(key)).Within(190));
    }

    /// <param name="onlyLoop">Leaves out the letter's fall.</param>
    public void Play(LiveClearRank clearRank, bool onlyLoop)
    {
        ScoreRankIcon.ImageName = $"rank_{clearRank.Letter()}";
        // A, B and C share the plain clips and differ only in the letter's image.
        var kind = clearRank is LiveClearRank.S or LiveClearRank.D ? $"_rank_{clearRank.Letter()}" : "";
        // Starting at the loop skips the call to Land, so OnLanded isn't invoked then.
        Animator.Start(Show + kind + (onlyLoop ? Loop : ""));
    }

    /// <summary>
    /// A mode that is neither of the two hides both ribbons.
    /// </summary>
    public void SetRibbon(RhythmGamePlayMode playMode) =>
        (RibbonSolo.Active, RibbonMulti.Active) = (playMode == RhythmGamePlayMode.Single, playMode == RhythmGamePlayMode.Multi);

    /// <summary>
    /// The names are those of the three falls; a new fall clip needs its own here.
    /// </summary>
    [CalledBy(Show, Show + "_rank_s", Show + "_rank_d")]
    public void Land() => OnLanded?.Invoke();

    /// <summary>
    /// Takes the mode of the play as a first setting, which a later SetRibbon can replace.
    /// </summary>
    protected override void OnWake() => SetRibbon(RhythmGameStartData.Instance.PlayMode);

    /// <summary>The letter falls when the score beside it has been counted.</summary>
    static Clip Fall(string state) => new Clip(state, 1.1f)
        .Fade("Icon", (0, 0), (FallStart, 0), (FallStart + FallSeconds, 1))
        .Fade("Icon/Rays", (0, 0))
        .Rotate("Icon/Letter", (0, 0))
        .Scale("Icon/Letter", (0, 2.4f), (FallStart, 2.4f), (FallStart + FallSeconds, 1, Ease.QuadIn))
        .Fade("Icon/Flash", (0, 0), (FallStart + FallSeconds - 0.02f, 0), (FallStart + FallSeconds, 1), (1.1f, 0, Ease.QuadOut))
        .Call(FallStart + FallSeconds, nameof(Land))
        .Then(state + Loop);

    /// <summary>
    /// Sets the icon visible and the flash dark from its first moment, because it may start without
    /// a fall before it. The letter is largest at 1 second and back at 1 after 2, so the loop has
    /// no jump; a largest of 1, as for D, leaves only the tilting.
    /// </summary>
    static Clip Breathe(string state, float largest) => new Clip(state + Loop, 2, loops: true)
        .Fade("Icon", (0, 1))
        .Fade("Icon/Flash", (0, 0))
        .Scale("Icon/Letter", (0, 1), (1, largest, Ease.QuadInOut), (2, 1, Ease.QuadInOut));
}
