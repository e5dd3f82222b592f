/*
 * Puts together the object tree of a play and wires its managers to each other. Build is an
 * iterator: nothing happens until it is stepped through, it yields null between portions of the
 * work, and the finished root comes as its last item. It makes the back stage first, then the
 * lanes, then the display, since InGameManager at the end takes references to parts of all three.
 * The helper methods below make the floor, whose pictures share the far point as their pivot and
 * are layered by the order constants.
 */
using System.Numerics;
using Lanelight.Client;

namespace Lanelight.Play;

/// <summary>The scene of a play: the stage, the lanes over it, and the display over both.</summary>
public static class RhythmGameScene
{
    /// <summary>The floor lies below the words, and those below all notes; the line lies over the bodies of notes.</summary>
    const int FloorOrder = 0, WordOrder = 30, LineOrder = 65;

    /// <summary>Builds the play part by part, each in a frame of its own.</summary>
    /// <param name="complete">Adds to the whole play before it wakes.</param>
    public static IEnumerable<SceneObject?> Build(Action<SceneObject>? complete = null)
    {
        Background.Run(Content.SDFigure.Prepare);
        var play = new SceneObject("GamePlay", new PlayArt.Keeper());
        // Three cameras split the work by layer: the back at depth 0, the lanes at 1, the display
        // at 2. A part shows up in the right one only if its layer is set, which the SetLayerBelow
        // calls below do for whole groups. These two cameras are kept in variables because
        // InGameManager needs them.
        var gameCamera = new Camera { Depth = 1, Mask = RenderLayer.Default.Mask, Size = PlayField.CameraSize };
        var uiCamera = new Camera { Depth = 2, Mask = RenderLayer.UI.Mask };
        play.AddChildren(
            new SceneObject("Back_Camera", new Camera { Depth = 0, Mask = StageTemplates.Back.Mask, Background = Palette.Night }),
            new SceneObject("Default_Camera", gameCamera),
            new SceneObject("UI_Camera", uiCamera));

        // Behind the lanes, in interface units. The parts take their turns in a pass in this order.
        var band = BandTemplates.Build();
        yield return null;
        var (stage, bgCover) = (StageTemplates.Build(band), StageTemplates.Cover());
        yield return null;
        var cutins = CutinTemplates.Build();
        yield return null;
        var (crowd, sticks) = CrowdTemplates.Build();
        yield return null;
        var commands = new SceneObject("Commands").Put(new CommandNoteManager());
        var fever = new SceneObject("FeverTimeManager").Put(new FeverTimeManager());
        var feverDisplay = FeverTemplates.Build();
        // The layer is set after the group has its children, so that it reaches them. The two
        // fever objects hang on the root and are not touched by it.
        play.AddChildren(
            Group("Back_Root", crowd, commands, stage, bgCover, cutins).Add(new UIRoot()).SetLayerBelow(StageTemplates.Back),
            fever,
            feverDisplay);
        yield return null;

        // The lanes, in world units.
        var buttons = Enumerable.Range(0, BMSDefine.GameButtonCount).Select(LaneTemplates.Button).ToArray();
        // The buttons must exist by now: the floor takes in each button's light, while the button
        // itself goes into the field below. The lights thus lie with the highway and the buttons
        // beside the notes.
        var (floor, lines, judgeLine) = Floor(buttons);
        var launcher = new SceneObject("Launcher") { Position = PlayField.Far }.Put(new NotesLauncher());
        var notes = new SceneObject("Notes").Put(new NoteManager { NotesLauncher_ = launcher });
        var field = new Panel();
        play.AddChild(Group("Field", floor, launcher, notes).Add(field).AddChildren([.. buttons.Select(button => button.Object)]));
        yield return null;

        // The display, in interface units.
        var pause = PlayDisplay.Pause();
        var display = PlayDisplay.Build(pause);
        // The display's words hang on the floor, not in the UI group, so the lanes' camera draws
        // them and notes can cover them. The later switch of the UI group to its own layer does
        // not reach them here.
        floor.AddChildren(BelowTheNotes(display.Words.Object), BelowTheNotes(KeyNames.Template()));
        var addScore = PlayDisplay.AddScore();
        yield return null;
        var cover = Overlays.Cover();
        var countDown = ContinueCountDown.Template();
        var (title, clear, fullCombo) = (Overlays.TitleBoard(), Overlays.Clear(), Overlays.FullCombo());
        yield return null;
        var dialogs = Group("Layer_Dialog").Add(new Panel { Depth = 20 });
        var notices = NoticeTemplates.Build();
        // Must come before the UI group gets its layer two statements on, or these two would stay
        // out of it.
        display.Object.AddChildren(addScore, notices);
        var presentations = Group("Animator", title, clear, fullCombo, countDown);
        play.AddChild(Group("UI_Root", cover, display, presentations, Group("Layer_TopMost"), dialogs)
            .Add(new UIRoot()).Add(new VaskAPIExecutor { DialogLayer = DisplayLayerType.Layer_Dialog }).SetLayerBelow(RenderLayer.UI));

        // Each Put adds a component to the play and returns it. The initializer is evaluated
        // before the last Add, so the helpers join the play in the order written, after the
        // director and the screen manager, and InGameManager comes after them all. Moving a line
        // with play.Put therefore changes the order of the components.
        play.Add(new InGameDirector()).Add(new InGameScreenManager()).Add(new InGameManager
        {
            GameCamera_ = gameCamera,
            UICamera_ = uiCamera,
            Field = field,
            NoteManager_ = notes,
            ButtonManager_ = play.Put(new ButtonPlayManager { Floor = floor, RhythmGameLines = lines, JudgeLineSprite = judgeLine }),
            InputManager_ = play.Put(new InputManager()),
            MusicManager_ = play.Put(new MusicManager()),
            SlideNoteManager = play.Put(new SlideNoteManager()),
            SituationSkillManager_ = play.Put(new SituationSkillManager()),
            FeverTimeManager = fever,
            ComboCharacterEffectManager = play.Put(new ComboCharacterEffectManager()),
            GameOverManager = play.Put(new GameOverManager { CountDown = countDown }),
            UIManager_ = display,
            AddScoreManager = addScore,
            GameOverCoverManager = cover,
            GameStartAnimation = title,
            GameClearAnimController = clear,
            FullComboAnimator = fullCombo,
            BondsEffectManager = play.Put(new BondsEffectManager()),
            CommandNoteManager_ = commands,
            StageCommandManager = commands.Object.Put(new InGameStageCommandManager()),
            StageManager = stage,
            BgCoverManager = bgCover,
            SDCharaContoller = band,
            PsylliumManager = sticks,
            InGameCutInController = cutins,
            StackNoticeManager = notices,
            FeverDisplayController = feverDisplay,
        });
        // The caller's additions see the full tree with all references set, before the root is
        // handed out.
        complete?.Invoke(play);
        yield return play;
    }

    /// <summary>Takes pictures in interface units onto the lanes, where notes pass over them.</summary>
    static SceneObject BelowTheNotes(SceneObject words)
    {
        // Hidden pictures are included, since one that is shown later must already have the right
        // order.
        foreach (var picture in words.GetAllBelow<Drawable>(withInactive: true))
            picture.Order = WordOrder;
        return words.Sized(PlayField.Unit).SetLayerBelow(RenderLayer.Default);
    }

    /// <summary>Measured from the far point, where all lines meet.</summary>
    static SceneObject Highway()
    {
        // Heights run downwards from the top of a screen 750 high, so the picture covers 140 to
        // 750. The pivot is a share of its height counted from its lower edge: a FarY of 79 would
        // give 1 + 61 / 610 = 1.1, a tenth of the height above the picture.
        const float Top = 140, Height = 610;
        return new SceneObject("Highway", new SpriteRenderer
        {
            Image = PlayArt.Picture("Images/BMS/Line/highway"),
            Order = FloorOrder,
            UnitSize = PlayField.Unit,
            Pivot = new Vector2(0.5f, 1 + (Top - PlayField.FarY) / Height),
        })
        { Position = PlayField.Far };
    }

    /// <summary>A taller window shows more below: there a larger copy looks out from under the highway, with its lines in line.</summary>
    static SceneObject LowerHighway()
    {
        var copy = Highway();
        var picture = copy.Get<SpriteRenderer>()!;
        picture.Enabled = false;
        // The copy becomes a child of the first highway, which already stands at the far point, so
        // its own place is set back to zero. Scaling then spreads it from that point, and its
        // lines keep their directions.
        return copy.At(0, 0, 0.1f).Add(new FollowsHeight(_ =>
        {
            // Distance from the far point to the window's lower edge, as a multiple of that on a
            // screen 750 high. At 750 it is exactly 1 and the copy stays hidden; with a FarY of 0,
            // a height of 900 gives 825 / 750 = 1.1.
            var tall = (Display.ActiveHeight / 2 + 375 - PlayField.FarY) / (750 - PlayField.FarY);
            (copy.Scale, picture.Enabled) = (new Vector2(tall), tall > 1);
        }));
    }

    static (SceneObject Floor, Panel Lines, SpriteRenderer JudgeLine) Floor(GamePlayButton[] buttons)
    {
        // Read once, while the scene is built, so the skin must be in the start data by then.
        var skin = NoteTemplates.SkinPath(RhythmGameStartData.Instance.NoteSkin);
        var line = new SpriteRenderer
        {
            Image = PlayArt.Picture($"{skin}game_play_line"),
            Order = LineOrder,
            UnitSize = PlayField.Unit,
            Alpha = 0,
        };
        // Lies one step above the judge line and hangs on it, so it shares its place. It begins
        // inactive.
        var golden = new SceneObject("SkillAdjustEffect", new SpriteRenderer
        {
            Image = PlayArt.Picture($"{skin}game_play_line_skill_adjust_effect"),
            Order = LineOrder + 1,
            UnitSize = PlayField.Unit,
        }, new Animator { Controller = SkillGlow.FadeIn }, new SkillGlow { Concerns = SkillGlow.HelpsJudging })
        { Active = false };
        var lines = new Panel { Alpha = 0 };
        var floor = Group("Floor", Highway().AddChild(LowerHighway())).Add(lines)
            .AddChildren([.. buttons.Select(button => button.Light.Object)]);
        // Build's "floor" is this outer "Lanes" object. The panel returned with it sits on the
        // inner "Floor" group only, so the judge line, with its own alpha, and the words added
        // later are outside it.
        return (Group("Lanes", floor, new SceneObject("JudgeLine", line) { Position = PlayField.Line }.AddChild(golden)), lines, line);
    }
}
