/*
 * Composes the title board, the cover for low life, and the announcements of a clear and of a full
 * combo. Each builder returns the component that later runs its object, already given the parts it
 * changes. The clips address parts by name, such as "Back", "Word" and "Star1", so these names
 * must agree with those in the Motion of each animator. Back and Word are shared by both
 * announcements and start invisible.
 */
using System.Numerics;

namespace Lanelight.Play;

/// <summary>Builds what covers the whole play at its beginning and its end.</summary>
static class Overlays
{
    /// <summary>
    /// Height of the words above the middle: 338 from the top of a window 750 high, whose middle is
    /// at 375, gives 37.
    /// </summary>
    const float WordY = 375 - 338;

    static readonly Color Quiet = Color.FromHex("B9AEEB");

    public static RhythmGameStartAnimation TitleBoard()
    {
        const float Left = 540;
        var start = RhythmGameStartData.Instance;
        // Becomes part of picture names, so it is lowered without regard to the system's language.
        var difficulty = start.Difficulty.ToLowerInvariant();
        var title = Group("Title",
            PlayTemplates.Text("SongTitle", start.MusicTitle, 54, Fonts.Heavy, Palette.Paper, Left, 352).ToTheRight().Within(680));
        var targetCaption = PlayTemplates.Text("Caption", Frame.Templates.Word("multiPlay_deckSelect_target"),
            30, Fonts.Heavy, Palette.Paper, Left, 354).ToTheRight().Within(216);
        // Begins 16 after the caption's 216 and stays empty until the animation writes the score.
        var target = PlayTemplates.Text("TargetScore", "", 54, Fonts.Heavy, Palette.Sun, Left + 232, 352).ToTheRight();
        // Title and target have panels of their own because they take turns in the same place:
        // each fades by itself while the board around them stays.
        var titlePanel = new Panel { Depth = 11 };
        var targetPanel = new Panel { Depth = 11 };
        var board = new Panel { Depth = 10 };

        return Group("GameStartInfo",
            PlayTemplates.Stretched("Back", "title_board", 0, 214, Display.ManualWidth, 300),
            Framed(PlayTemplates.Jacket(232)).At(369 - Display.ManualWidth / 2, 11),
            PlayTemplates.Stretched("LineAbove", $"title_line_{difficulty}", 160, 212, 1000, 5),
            PlayTemplates.Stretched("LineBelow", $"title_line_{difficulty}", 170, 511, 1000, 5),
            Picture("Difficulty", $"button_difficulty_{difficulty}_on").Placed(Left + 68, 280),
            PlayTemplates.Text("Level", $"{start.PlayLevel}", 30, Fonts.Heavy, Palette.Paper, Left + 172, 280),
            PlayTemplates.Text("Credits", Credits(start), 21, Fonts.Medium, Quiet, Left, 450).ToTheRight().Within(680, 3),
            title.Add(titlePanel), Group("Target", targetCaption, target).Add(targetPanel)).Add(board).Put(new RhythmGameStartAnimation
            {
                Board = board,
                TitleComponent = titlePanel,
                ScoreTargetComponent = targetPanel,
                TargetScoreLabel = target,
            });
    }

    /// <summary>Darkness around the lanes, and below the fever's gauge a plate for co-op players without life.</summary>
    public static GameOverCoverManager Cover()
    {
        // GameOverCoverManager scales this picture from 3 down to 1, which brings its dark edges
        // into view.
        var dark = PlayTemplates.Whole("Dark", "Images/BMS/Overlay/danger", Display.ManualWidth, 1000);
        const float Top = 142;
        var word = PlayTemplates.Shown("Word", "word_game_over", 1117, Top + 20);
        word.Object.Sized(0.24f);
        // The plate is laid out for a height of 750. Hung from the top edge with an offset of half
        // that, it keeps its distance of 142 from the top in a higher window.
        var plate = Group("GameOverScorePlate", PlayTemplates.Stretched("Panel", "panel_life", 986, Top, 262, 56), word,
            PlayTemplates.Text("Meaning", Frame.Templates.Word("rhythmgame_outOfBreath"), 15, Fonts.Heavy, Palette.Paper, 1117, Top + 41).Within(236))
            .Add(new CameraAnchor { Vertical = CameraAnchor.SideVertical.Top, PixelOffset = new Vector2(0, -375) });
        return Group("GameOverCover", dark, plate).Put(new GameOverCoverManager { BgTexture = dark, GameOverScorePlate = plate });
    }

    public static RhythmGameClearAnimController Clear()
    {
        // Stays off until the controller's short delay has passed; otherwise the clip would start
        // as soon as the object is active.
        var animator = new Animator { Controller = RhythmGameClearAnimController.Motion, Enabled = false };
        var (back, word) = (Back("clear_back"), Word("word_clear", WordY));
        // The controller gets the picture inside the word's group. For a full combo it shrinks and
        // lowers that picture, while the clip scales the group, so neither overwrites the other.
        return Group("GameClear", back, word).Add(new Panel { Depth = 12 }).Add(animator)
            .Put(new RhythmGameClearAnimController { Animator = animator, Back = back, Word = word.Children[0] });
    }

    /// <summary>The word with three stars over it, in a shower of paper.</summary>
    public static RhythmGameFullComboAnimator FullCombo()
    {
        // The clip scales each star's group from 0 to 1. The final size therefore belongs to the
        // picture inside, 2.3 for the middle star and 1.6 for its neighbours.
        var stars = new[] { (-112f, 161f, 1.6f), (0, 179, 2.3f), (112, 161, 1.6f) }
            .Select((star, i) => Group($"Star{i + 1}", Picture("Picture", "icon_header_star").Object.Sized(star.Item3))
                .At(star.Item1, star.Item2));
        return Group("FullComboAnimation", [Back("full_combo_back"), Papers(), Word("word_full_combo", WordY), .. stars])
            .Add(new Panel { Depth = 11 })
            .Add(new Animator { Controller = RhythmGameFullComboAnimator.Motion }).Put(new RhythmGameFullComboAnimator());
    }

    /// <summary>Confetti that falls from above the screen for two seconds.</summary>
    public static SceneObject Papers()
    {
        var atlas = PlayArt.Atlas("Atlas/Play/EffectAtlas");
        ReadOnlySpan<(string Shape, string Color)> papers =
            [("slip", "FF4C83"), ("star", "FFC42E"), ("wave", "2FB6F6"), ("note", "22CDA2"), ("dot", "A97BFF"), ("slip", "FFFFFF")];
        // In a window 750 high the top edge is at 375, so the papers start around 25 above it.
        var shower = Group("Papers").At(0, 400);
        foreach (var (shape, color) in papers)
            shower.AddChild(new SceneObject(shape, new ParticleSystem
            {
                Image = atlas[$"paper_{shape}"],
                StartColor = Color.FromHex(color),
                Duration = 2,
                Rate = 20,
                Lifetime = (2, 3.5f),
                Size = (16, 40),
                Speed = (80, 260),
                Direction = (250, 290),
                Area = new(Display.ManualWidth, 60),
                Angle = (0, 360),
                Spin = (-240, 240),
                Gravity = new(0, -60),
            }));
        return shower;
    }

    /// <summary>It grows with a higher window, and its band of light stays behind the word.</summary>
    static Image Back(string picture)
    {
        var back = PlayTemplates.Whole("Back", $"Images/BMS/Overlay/{picture}", Display.ManualWidth, 750);
        back.Object.Add(new FollowsHeight(_ =>
        {
            // Measured from the word to the top edge: 1 at a height of 750, and (500 - 37) / 338,
            // about 1.37, at 1000.
            var scale = (Display.ActiveHeight / 2 - WordY) / (375 - WordY);
            back.Size = new(Display.ManualWidth * scale, 750 * scale);
            // Scaling about the middle would lift the band of light from 37 to about 51 at a scale
            // of 1.37. The pivot moves up by the same 14, as a share of the new height, to about
            // 0.513; the picture's top then meets the window's edge at 500.
            back.Pivot = new(0.5f, 0.5f + (1 - 1 / scale) * WordY / 750);
        }));
        // Hides the picture until the clip fades it in, also during the delay before a clear's
        // animator starts.
        back.Alpha = 0;
        return back;
    }

    static SceneObject Word(string image, float y)
    {
        // The height is set on the picture, not on the group: the full combo's clip moves the
        // group to 0 and would wipe it out.
        var word = new SceneObject("Picture").Put(new Sprite { Image = PlayTemplates.Image(image) }).AtNaturalSize().At(0, y);
        return Group("Word", word).Add(new Panel { Depth = 13, Alpha = 0 });
    }

    /// <summary>Three lines; one that nobody is named for stays empty.</summary>
    static string Credits(RhythmGameStartData start)
    {
        // A missing name drops its caption too, but the line break remains, so the composer is on
        // the second line even without a lyricist.
        static string Line(string key, string name) => name.Length == 0 ? "" : Frame.Templates.Word($"rhythmgame_titleBoard_{key}") + name;
        return $"{Line("lyricist", start.Lyricist)}\n{Line("composer", start.Composer)}\n{Line("arranger", start.Arranger)}";
    }
}
