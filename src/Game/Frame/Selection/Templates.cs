/*
 * Builds the controls for choosing and entering values out of sprites, labels, colliders and
 * components. Each method lays out a face, puts the button or input on the same object and returns
 * the component that drives it. The groups of check boxes and radio buttons start empty: their
 * managers run the template for each name when Init is called. Tabs are made at once, but none is
 * lit before the controller's Init. Sliders and fields also get a small component that polls their
 * state and swaps pictures.
 */
using System.Numerics;

namespace Lanelight.Frame;

partial class Templates
{
    /// <summary>A box of 32 with words to its right; both can be touched.</summary>
    public static VaskUICheckBox CheckBox(string name, string text = "", float width = 180)
    {
        var button = Marked(name, Look.CheckOff, text, width);
        return button.Object.Put(new VaskUICheckBox { Button = button, On = Look.CheckOn, Off = Look.CheckOff });
    }

    public static VaskUIRadioButton RadioButton(string name, string text = "", float width = 180)
    {
        var button = Marked(name, Look.RadioOff, text, width);
        return button.Object.Put(new VaskUIRadioButton { Button = button, On = Look.RadioOn, Off = Look.RadioOff });
    }

    /// <summary>Radio buttons below or beside each other, from the group's place on.</summary>
    public static VaskUIRadioButtonManager RadioGroup(string name, int columns, float step, params string[] names) =>
        New(name).Put(new VaskUIRadioButtonManager
        {
            RadioButtonNameList = names,
            ButtonTemplate = () => RadioButton("Radio", "", step - 36),
            ColumnCount = columns,
            WidthMargin = step,
            RawNameFlag = true,
        });

    /// <summary>
    /// With a step of 216 each label gets 180, so the words keep to their own column.
    /// </summary>
    public static VaskUICheckBoxManager CheckBoxes(string name, int columns, float step, params string[] names) =>
        New(name).Put(new VaskUICheckBoxManager
        {
            CheckBoxNameList = names,
            ButtonTemplate = () => CheckBox("Check", "", step - 36),
            ColumnCount = columns,
            WidthMargin = step,
        });

    /// <summary>Two or three answers in one bar, one of them lit; the bar stands around the group's place.</summary>
    public static VaskUIRadioButtonManager ChoiceBar(string name, float width, params string[] names)
    {
        // The rail keeps 3 free at either end: a width of 306 with three names gives answers of
        // 100.
        var each = (width - 6) / names.Length;
        // The group runs this for each name and then fills in the label. It looks for the radio
        // button on the object returned here, so the button must sit on the face itself.
        SceneObject Answer()
        {
            var face = New("Answer").Put(new Sprite { Width = each, Height = 38 });
            var label = Label("Label", Type.Strong.Sized(18)).Within(each - 16);
            face.Object.AddChild(label).Add(new BoxCollider());
            var button = face.Object.Put(new VaskUIButton { Look = Look.ChoiceOff, Label = label, ClickSE = ClickSEType.Decide1 });
            return face.Object.Add(new VaskUIRadioButton { Button = button, On = Look.ChoiceOn, Off = Look.ChoiceOff });
        }
        // The group puts its first answer at its own place, so it has to stand at the first
        // centre: (100 - 306) / 2 + 3 = -100, and the answers come to -100, 0 and 100.
        var answers = Group("Answers").At((each - width) / 2 + 3, 0).Put(new VaskUIRadioButtonManager
        {
            RadioButtonNameList = names,
            ButtonTemplate = Answer,
            ColumnCount = names.Length,
            WidthMargin = each,
            RawNameFlag = true,
        });
        // The rail bears the name and holds the group, but the caller gets the inner manager. To
        // move the whole bar, move the rail and not the manager's own object.
        Picture(name, "choice_rail", width, 44).Object.AddChild(answers);
        return answers;
    }

    /// <summary>Tabs that lean against each other on a line; they stand on the upper edge of what they are for.</summary>
    public static TabController Tabs(string name, float width, params string[] names)
    {
        var each = width / names.Length;
        var bar = Group(name);
        List<TabButton> tabs = [];
        foreach (var text in names)
        {
            // Each face is 4 wider than its share, so neighbours overlap by 4.
            var face = New($"Tab{tabs.Count}").Put(new Sprite
            {
                Image = Look.TabOff.In(ButtonState.Normal),
                Width = each + 4,
                Height = 52
            });
            // For a width of 600 and three tabs the centres are -200, 0 and 200.
            face.Object.At(-width / 2 + (tabs.Count + 0.5f) * each, 0);
            var label = Label("Label", Type.Strong, text).Within(each - 40);
            face.Object.AddChild(label).Add(new BoxCollider());
            var button = face.Object.Put(new VaskUIButton { Look = Look.TabOff, Label = label, ClickSE = ClickSEType.Decide1 });
            // Count is read before the tab is added, so TabIndex equals the place in the list;
            // TabController uses both.
            tabs.Add(face.Object.Put(new TabButton { Button = button, TabIndex = tabs.Count }));
            bar.AddChild(face);
        }
        // The line runs along the lower edge of the tabs, 26 being half their height, and its
        // extra 4 reaches the outer edges of the first and last tab.
        return bar.AddChild(Picture("Line", "tab_line", width + 4, 4).At(0, -26)).Put(new TabController { Tabs = tabs });
    }

    /// <summary>A value that is chosen from a list.</summary>
    public static VaskUIPopupList PopupList(string name, float width, params string[] items)
    {
        var face = Picture(name, "list_normal", width, 52);
        // The text starts 18 inside the left edge. At a width of 300 it runs from -132 to 98,
        // which leaves 52 free on the right.
        var label = Label("Label", Type.Row.Sized(21)).ToTheRight().Within(width - 70).At(18 - width / 2, 0);
        face.Object.AddChild(label).Add(new BoxCollider());
        var button = face.Object.Put(new VaskUIButton { Look = Look.List, Label = label, ClickSE = ClickSEType.Decide1 });
        // The items are copied into a new list, so later changes to the caller's array don't show.
        return face.Object.Put(new VaskUIPopupList { Button = button, Items = [.. items] });
    }

    /// <summary>An arrow that swings to its side.</summary>
    public static ArrowButton Arrow(string name, ArrowButton.ArrowDirectionType direction)
    {
        const float Swing = 8;
        // Init below replaces this picture with the one for the direction.
        var arrow = Picture("Arrow", "button_unit_slide_left");
        // Both tweeners sit on the picture's object, not on the button's, so the touch area
        // neither swings nor bounces.
        var swing = arrow.Object.Put(new PositionTweener { Duration = 0.6f, Curve = Ease.QuadInOut, Loop = LoopMode.PingPong });
        // It must start disabled: ArrowButton.Hide takes an enabled tweener for a running bounce
        // and would wait for its end.
        var bounce = arrow.Object.Put(new ScaleTweener
        {
            From = new Vector2(1.2f),
            Duration = 0.2f,
            Curve = Ease.BackOut,
            Enabled = false
        });
        var button = Group(name, arrow).Add(new BoxCollider { Size = new Vector2(70, 110) })
            .Put(new VaskUIButton { ClickSE = ClickSEType.Decide1 });
        var made = button.Object.Put(new ArrowButton { Button = button, ArrowSprite = arrow, TweenPosition = swing, TweenScale = bounce });
        made.Init(ArrowButton.ArrowSpriteType.UnitSlide, direction);
        made.SetTweenPosition(default, new Vector2(direction == ArrowButton.ArrowDirectionType.Left ? -Swing : Swing, 0));
        return made;
    }

    /// <summary>A rail with a knob that fingers move.</summary>
    public static Slider Slider(string name, float width)
    {
        var rail = Picture(name, "rail", width, 12);
        var bar = Picture("Bar", "rail_fill", width, 12);
        var knob = Picture("Knob", "knob_normal");
        // The touch area is larger than the thin rail: 20 more at either end and 16 more above and
        // below.
        rail.Object.AddChildren(bar, knob).Add(new BoxCollider { Size = new Vector2(width + 40, 44) });
        var slider = rail.Object.Put(new Slider { Foreground = bar, Thumb = knob });
        rail.Object.Add(new SliderLook { Slider = slider, Knob = knob });
        return slider;
    }

    /// <summary>A line that the player writes.</summary>
    public static TextInput Field(string name, float width, string hint = "", int limit = 0)
    {
        var face = Picture(name, "field_normal", width, 52);
        // Leaves 18 free on both sides: at a width of 300 the text runs from -132 to 132.
        var label = Label("Text", Type.Row.Sized(21)).ToTheRight().Within(width - 36).At(18 - width / 2, 0);
        face.Object.AddChild(label).Add(new BoxCollider());
        var input = face.Object.Put(new TextInput { Label = label, DefaultText = hint, Limit = limit });
        face.Object.Add(new FieldLook { Input = input });
        return input;
    }

    static VaskUIButton Marked(string name, Look look, string text, float width)
    {
        var face = New(name).Put(new Sprite { Image = look.In(ButtonState.Normal) }).AtNaturalSize();
        var label = Label("Label", Type.Row, text).ToTheRight().Within(width).At(30, 0);
        // Covers face, gap and words. For a face of 32 and a width of 180 it is 226; the offset of
        // 97 makes it run from -16, the left edge of the face, to 210, where the label ends.
        var touched = face.Width + 14 + width;
        face.Object.AddChild(label).Add(new BoxCollider
        {
            Size = new Vector2(touched, 48),
            Offset = new Vector2((touched - face.Width) / 2, 0)
        });
        return face.Object.Put(new VaskUIButton { Look = look, Label = label, ClickSE = ClickSEType.Decide1 });
    }

    /// <summary>A knob that is held has a halo; a slider that is switched off is grey.</summary>
    sealed class SliderLook : Component
    {
        ButtonState shown;

        public required Slider Slider { get; init; }

        public required Sprite Knob { get; init; }

        protected override void OnLateUpdate()
        {
            // Disabled comes first, so a slider switched off while held turns grey.
            var state = !Slider.Enabled ? ButtonState.Disabled : Slider.IsHeld ? ButtonState.Pressed : ButtonState.Normal;
            if (shown == state)
                return;
            shown = state;
            Knob.Image = Look.Knob.In(state);
            Slider.Foreground!.Image = Art.Image(state == ButtonState.Disabled ? "rail_fill_disabled" : "rail_fill");
        }
    }

    /// <summary>A field that is written in has a pink edge.</summary>
    sealed class FieldLook : Component
    {
        bool wasFocused;

        public required TextInput Input { get; init; }

        protected override void OnUpdate()
        {
            // Pictures change only when the focus does. The first value, false, fits the normal
            // picture that Field starts with.
            if (wasFocused == Input.IsFocused)
                return;
            wasFocused = Input.IsFocused;
            Get<Sprite>()!.Image = Art.Image(wasFocused ? "field_pressed" : "field_normal");
        }
    }
}
