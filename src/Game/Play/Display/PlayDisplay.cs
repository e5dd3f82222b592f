/*
 * Builds the scene objects that show score, life, combo, judgement and the pause button, and hands
 * them over as components with their parts filled in. Build joins the panels into one tree that
 * hangs from the top of the screen, around a pause button that the caller has made with Pause.
 * Combo and judgement go into a separate group, Words, which is not a child of that tree. Places
 * are given in units of the drawing, from its top left, and PlayTemplates turns them into offsets
 * from the middle; children of a moved group are set from that group instead.
 */
using System.Numerics;
using Lanelight.Protocol;

namespace Lanelight.Play;

/// <summary>Builds what stands over the lanes, in the places of the drawings.</summary>
static class PlayDisplay
{
    /// <summary>
    /// The bar, its rail and its glow are measured from these, and the rank marks from the bar's
    /// width, so a change here carries through.
    /// </summary>
    const float ScoreGaugeWidth = 306, LifeGaugeWidth = 176;

    static readonly Color Quiet = Color.FromHex("B9AEEB");

    /// <summary>Score and life slide in from the sides. The scene lays combo and judgement on the lanes.</summary>
    public static InGamePlayDisplay Build(PauseButton pause)
    {
        var (score, life, combo, result) = (ScorePanel(), LifePanel(), ComboNumber(), JudgeWord());
        var left = Group("Left", score);
        var right = Group("Right", life, pause);
        // The children are placed from the middle of a drawing 750 high, whose top edge is at 375.
        // The offset takes that off again: what was drawn 42 below the top has Y 333, and 333 -
        // 375 leaves it 42 below the real top edge at other screen heights too.
        var top = Group("Top", left, right)
            .Add(new CameraAnchor { Vertical = CameraAnchor.SideVertical.Top, PixelOffset = new Vector2(0, -375) });

        var panel = new Panel { Depth = 1 };
        return Group("Display", top).Add(panel).Put(new InGamePlayDisplay
        {
            Panel_ = panel,
            Words = Group("Words", combo, result).Put(new Panel()),
            Score_ = score,
            IPower_ = life,
            Combo_ = combo,
            Result_ = result,
            CenterLeftAnchor = left,
            CenterRightAnchor = right,
        });
    }

    public static AddScoreManager AddScore()
    {
        // In three rows, so that quick hits stay readable.
        const int Ring = 9, Rows = 3;
        // Neighbours in the array never share a row: number 1 lies at 60, 2 at 86, 3 at 34, and 4
        // is back at 60.
        var numbers = Enumerable.Range(1, Ring).Select(i =>
        {
            var label = PlayTemplates.Text($"AddScore{i}", "", 20, Fonts.Heavy, Palette.Sun, 500, 34 + 26 * (i % Rows));
            label.Outlined(Palette.Night, 2);
            return label.ToTheRight().Object.Put(new AddScoreObject { AddScoreLabel = label });
        }).ToArray();
        return Group("AddScore", [.. numbers.Select(number => number.Object)]).Put(new AddScoreManager { AddScoreObjectArray = numbers });
    }

    static Score ScorePanel()
    {
        const float Left = 102, Top = 64;
        var panel = PlayTemplates.Stretched("Panel", "panel_score", 16, 14, 420, 84);
        var rank = PlayTemplates.Shown("Rank", "rank_small_d", 60, 56);
        var total = PlayTemplates.Text("TotalScore", "0", 34, Fonts.Heavy, Palette.Paper, 408, 40).ToTheLeft();
        var progress = PlayTemplates.Stretched("Progress", "score_meter_blue", Left, Top, ScoreGaugeWidth, 14);
        // The shares cover the same box as the solo bar. Their place in the array is the display
        // index, so the first has the picture score_share_1.
        Sprite[] shares = [.. Enumerable.Range(1, GameDefine.DeckMemberMaxCount)
            .Select(player => PlayTemplates.Stretched($"Share{player}", $"score_share_{player}", Left, Top, ScoreGaugeWidth, 14))];
        var head = PlayTemplates.Shown("Head", "gauge_head", 0, 0);

        // The marks and the bar's end are placed from the gauge's left end.
        var gauge = Group("Gauge", head);
        // The group's origin is the left end of the bar, halfway up: 64 from the top and half of
        // the height of 14 give 71, so Y is 304. Score can then set the X of a mark or of the head
        // as a plain distance along the bar.
        gauge.At(Left - Display.ManualWidth / 2, 375 - Top - 7);
        // Shown has put the head at the drawing's top left corner, which inside this group would
        // be far off. The marks' lines are reset in the same way.
        head.Object.At(0, 0);
        // The order has to stay C, B, A, S, since Score pairs these by index with its thresholds
        // and rank colours.
        var names = Array.ConvertAll(["C", "B", "A", "S"],
            static name => Label("Name", new Type(13, Fonts.Heavy, Quiet), name).At(0, -17));
        // The marks start together at the left end; Score.AwakeStart moves them to their
        // thresholds once the tables are read.
        SceneObject[] marks =
            [.. names.Select(name => Group($"Rank{name.Text}", PlayTemplates.Shown("Line", "gauge_mark", 0, 0).At(0, 0), name))];
        gauge.AddChildren(marks);

        // Later children lie over earlier ones, so the glow comes before the rail, and the rail
        // before the bars. The shares are added in reverse to bring the first to the top, while
        // the array keeps its order.
        return Group("Score", panel, rank, total, PlayTemplates.Text("Caption", "SCORE", 15, Fonts.Heavy, Quiet, Left, 42).ToTheRight(),
            Glow("ScoreUpGauge", "FFD75A", Left + ScoreGaugeWidth / 2, Top + 7, ScoreGaugeWidth + 12, 24, SkillGlow.RaisesScore),
            PlayTemplates.Stretched("Rail", "gauge_back", Left - 2, Top - 2, ScoreGaugeWidth + 4, 18),
            Group("Shares", [.. shares.Reverse().Select(share => share.Object)]), progress, gauge).Put(new Score
            {
                TotalScore = total,
                Progress = progress.Object.Put(new ProgressBar { Foreground = progress }),
                MemberGaugeSpriteList = shares,
                ProgressHead = head,
                RankSprite = rank,
                RankObjects = marks,
                RankNames = names,
            });
    }

    static IPower LifePanel()
    {
        const float Left = 1058, Top = 49;
        var slider = PlayTemplates.Stretched("hp_gauge_round", "hp_gauge_round", Left, Top, LifeGaugeWidth, 10);
        var second = PlayTemplates.Stretched("hp_gauge_second", "hp_gauge_second", Left, Top, 10, 10);
        var total = PlayTemplates.Text("Total", "1000", 20, Fonts.Heavy, Palette.Paper, 1234, 31).ToTheLeft();
        var heart = PlayTemplates.Shown("Heart", "heart", 1026, 42);
        // The same picture in the same box as the panel, tinted red and laid over it, so the two
        // must be moved or resized together.
        var warning = PlayTemplates.Stretched("Warning", "panel_life", 986, 14, 262, 56);
        warning.Color = Color.FromHex("FF4C5E");
        return Group("IPower", PlayTemplates.Stretched("Panel", "panel_life", 986, 14, 262, 56), warning, heart, total,
            PlayTemplates.Text("Caption", "LIFE", 14, Fonts.Heavy, Quiet, Left, 32).ToTheRight(),
            Glow("LifeHealGauge", "7DF5A0", Left + LifeGaugeWidth / 2, Top + 5, LifeGaugeWidth + 12, 20, SkillGlow.Heals),
            PlayTemplates.Stretched("Rail", "gauge_back", Left - 2, Top - 2, LifeGaugeWidth + 4, 14), slider, second).Put(new IPower
            {
                Slider = slider,
                SecondSlider = second,
                Total = total,
                Heart = heart,
                WarningGaugeContent = warning,
                GaugeWidth = LifeGaugeWidth,
            });
    }

    /// <summary>Shines out from under a gauge.</summary>
    static SceneObject Glow(
        string name, string color, float x, float y, float width, float height, Predicate<SituationSkillMaster> concerns)
    {
        var light = Picture(name, "pill", width, height).Placed(x, y);
        light.Color = Color.FromHex(color);
        // Starts switched off. SkillGlow gets the test for the skills that concern this gauge.
        light.Object.Active = false;
        return light.Object.Add(new Animator { Controller = SkillGlow.Pulse }).Add(new SkillGlow { Concerns = concerns });
    }

    public static PauseButton Pause()
    {
        var picture = PlayTemplates.Shown("Picture", "pause", 1290, 42);
        var cover = PlayTemplates.Shown("Cover", "pause_pressed", 1290, 42);
        var pause = new SceneObject("Pause").AddChildren(picture, cover);
        // The group carries the place on the screen and the two pictures are set back to its
        // origin; otherwise the offset that Shown gave them would count twice.
        pause.At(1290 - Display.ManualWidth / 2, 375 - 42);
        picture.Object.At(0, 0);
        cover.Object.At(0, 0);
        return pause.Put(new PauseButton { ButtonType_ = ButtonType.Pause, CoverSprite = cover, Radius = 40 });
    }

    static Combo ComboNumber()
    {
        // Each figure's picture reaches over its neighbours.
        const float Advance = 60, DrawnWidth = 88;
        const int Places = 4;
        // Blue and violet notes pass over it, and stay brighter than figures of their own colour.
        var dusk = Color.FromHex("BAB4E0");
        // Each colour has its own set of four figures, in the order of Combo.Colors. Pictures 88
        // wide that advance by 60 need a padding of -28, and half of that, -14, shifts the number
        // left to even out the overhang. White leaves the gold pictures as they are drawn.
        var numbers = Combo.Colors.Select(color => Group($"Number_{color}",
            [.. Enumerable.Range(0, Places).Select(i => new SceneObject($"{i}",
                new Sprite { Pivot = new Vector2(0, 0.5f), Color = color == "gold" ? Color.White : dusk }))])
            .Put(new UISpriteNumber
            {
                NumberNameBase = $"combo_{color}_",
                Atlas = PlayTemplates.Atlas,
                Align = UISpriteNumber.NUMBER_ALINE.CENTER,
                IsPaddingZero = false,
                Padding = Advance - DrawnWidth,
            }).At((Advance - DrawnWidth) / 2, 0)).ToArray();
        var unit = PlayTemplates.Shown("Unit", Combo.Units[0], 0, 0).At(0, -58);
        var animator = new Animator { Controller = Combo.Motion };
        // The middle of the drawing is at 667, 375, so the combo stands 13 above it and the
        // judgement, placed at 459, stands 84 below.
        return Group("Combo", [.. numbers.Select(number => number.Object), unit]).Add(animator)
            .Put(new Combo { Numbers = numbers, Unit = unit, Animator = animator }).Placed(667, 362);
    }

    static Result JudgeWord()
    {
        var sprite = new Sprite { Atlas = PlayTemplates.Atlas, ImageName = "judge_perfect" };
        var animator = new Animator { Controller = Result.Motion };
        return new SceneObject("other", sprite.AtNaturalSize(), animator)
            .Put(new Result { Sprite = sprite, Animator = animator }).Placed(667, 459);
    }
}
