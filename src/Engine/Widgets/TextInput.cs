using System.Numerics;

namespace Lanelight.Engine;

/// <summary>
/// A line that the player writes, with the system's input method and clipboard. A press on its collider takes the
/// focus. Enter submits, and so does a press elsewhere when the text has changed; Escape brings back what stood there.
/// </summary>
public sealed class TextInput : Component, ITouchable
{
    const float CaretWidth = 2;

    string value = "";
    string composition = "";

    /// <summary>As it was when the focus came, or when it was last submitted.</summary>
    string submitted = "";

    /// <summary>A refused text, which comes back with the next focus.</summary>
    string? refused;

    /// <summary>The refused text that this focus has brought back.</summary>
    string? returned;

    /// <summary>The selection lies between the caret and this, both counted in characters of the value.</summary>
    int anchor;
    int caret;
    float blink;
    Image? caretMark;
    Image? selectionMark;

    /// <summary>The field that has the focus.</summary>
    public static TextInput? Focused { get; private set; }

    /// <summary>The field whose submit or change is being told at this moment.</summary>
    public static TextInput? Current { get; private set; }

    public required Label Label { get; init; }

    /// <summary>The text that shows, paler, while nothing is written.</summary>
    public string DefaultText { get; set { field = value; Show(); } } = "";

    /// <summary>The most characters that the field takes; 0 for no limit.</summary>
    public int Limit { get; set; }

    public Action? OnChange { get; set; }

    public Action? OnSubmit { get; set; }

    public string Value
    {
        get => value;
        set
        {
            refused = null;
            Write(Fitting(value, Limit), value.Length);
        }
    }

    public bool IsFocused
    {
        get => Focused == this;
        set
        {
            if (value == IsFocused)
                return;
            Focused?.Leave();
            if (value)
                Enter();
        }
    }

    /// <summary>Whether only a press on something that answers takes the focus: for a field that is all there is to fill in.</summary>
    public bool KeepsFocus { get; set; }

    /// <summary>
    /// Shows another text, or else the default, and gives up the focus. What was written comes back with the next focus, so that
    /// the player can mend it.
    /// </summary>
    public void Refuse(string? instead = null)
    {
        var written = value;
        (Value, IsFocused) = (instead ?? DefaultText, false);
        refused = string.IsNullOrWhiteSpace(written) ? null : written;
    }

    protected internal override void OnWake()
    {
        Label.ShowsBrackets = true;
        caretMark ??= Mark("Caret");
        selectionMark ??= Mark("Selection");
        Show();
    }

    protected internal override void OnDisable() => IsFocused = false;

    protected internal override void OnUpdate()
    {
        if (!IsFocused)
            return;
        // The second half of a double click that has brought the field takes nothing from it.
        foreach (var touch in Touches.Now)
            if (touch.Phase == TouchPhase.Began && Finger.WithId(touch.FingerId) is { IsTooSoon: false } finger
                && TakesFocus(finger.Pressed))
            {
                // Who leaves a refused text as it was has given it up, and isn't told of it again.
                if (value == returned && !KeepsFocus)
                    Value = submitted;
                else if (value != submitted)
                    Submit();
                IsFocused = false;
                return;
            }
        blink += Time.UnscaledDelta;
        caretMark!.Object.Active = blink % 1 < 0.5f;
    }

    void ITouchable.OnPress(bool isPressed)
    {
        if (!isPressed || Finger.Current is not { IsTooSoon: false } finger || Camera.Of(Object.Layer) is not { } camera)
            return;
        IsFocused = true;
        var point = Label.Object.ToLocal(camera.ToWorld(finger.Position));
        Select(IndexAt(point.X));
    }

    /// <summary>Replaces the selection with a finished text.</summary>
    internal void Type(string text)
    {
        composition = "";
        var line = string.Concat(text.Where(letter => !char.IsControl(letter) && letter is not ('\u2028' or '\u2029')));
        var (start, end) = Selection;
        var room = Limit > 0 ? Limit - (value.Length - (end - start)) : 0;
        line = Limit > 0 && room <= 0 ? "" : Fitting(line, room);
        Write(value[..start] + line + value[end..], start + line.Length);
    }

    /// <summary>Shows a text that the input method still works on.</summary>
    internal void Compose(string text)
    {
        composition = text;
        Show();
    }

    internal void Press(Key key)
    {
        if (composition.Length > 0)
            return;
        var isExtending = Keys.IsDown(Key.Shift);
        var (start, end) = Selection;
        switch (key)
        {
            case Key.Escape:
                Value = submitted;
                IsFocused = false;
                break;
            case Key.Enter:
                Submit();
                // A text that stands leads on, as the key does everywhere.
                if (IsFocused)
                    Keys.Take(Key.Enter, isDown: true);
                break;
            case Key.Left:
                Select(start < end && !isExtending ? start : Before(caret), isExtending);
                break;
            case Key.Right:
                Select(start < end && !isExtending ? end : After(caret), isExtending);
                break;
            case Key.Home:
                Select(0, isExtending);
                break;
            case Key.End:
                Select(value.Length, isExtending);
                break;
            case Key.Backspace:
                Cut(start < end ? start : Before(caret), end);
                break;
            case Key.Delete:
                Cut(start, start < end ? end : After(caret));
                break;
            default:
                if (Keys.IsDown(Key.Control))
                    Edit(key, start, end);
                break;
        }
    }

    void Edit(Key key, int start, int end)
    {
        if (key == Key.A)
        {
            anchor = 0;
            Select(value.Length, isExtending: true);
        }
        else if (key == Key.V)
        {
            Type(Clipboard.Text);
        }
        else if (key is Key.C or Key.X && start < end)
        {
            Clipboard.Text = value[start..end];
            if (key == Key.X)
                Cut(start, end);
        }
    }

    (int Start, int End) Selection => (Math.Min(anchor, caret), Math.Max(anchor, caret));

    void Cut(int start, int end) => Write(value.Remove(start, end - start), start);

    void Write(string text, int newCaret)
    {
        var isChanged = value != text;
        value = text;
        Select(Math.Min(newCaret, text.Length));
        if (isChanged)
            Tell(OnChange);
    }

    void Select(int newCaret, bool isExtending = false)
    {
        caret = newCaret;
        if (!isExtending)
            anchor = caret;
        blink = 0;
        Show();
    }

    bool TakesFocus(SceneObject? pressed) => pressed != Object && !(KeepsFocus && pressed?.Get<ITouchable>() == null);

    void Submit()
    {
        submitted = value;
        Tell(OnSubmit);
    }

    void Enter()
    {
        Focused = this;
        (submitted, returned) = (value, refused);
        if (refused != null)
            Value = refused;
        Select(value.Length);
    }

    void Leave()
    {
        Focused = null;
        composition = "";
        Clipboard.Services?.StopWriting();
        Show();
    }

    void Tell(Action? listener)
    {
        Current = this;
        Guard.Call(listener, this, "as its text changed");
        Current = null;
    }

    void Show()
    {
        if (caretMark == null || selectionMark == null)
            return;
        var isEmpty = value.Length == 0 && !IsFocused;
        Label.Text = isEmpty ? DefaultText : value.Insert(caret, composition);
        Label.Alpha = isEmpty ? 0.5f : 1;
        caretMark.Object.Active = IsFocused;
        selectionMark.Object.Active = IsFocused && (composition.Length > 0 || anchor != caret);
        if (!IsFocused)
            return;

        var height = Label.FontSize * 1.2f;
        var place = Label.PlaceOf(caret + composition.Length);
        Lay(caretMark, place, place + CaretWidth, height);
        if (composition.Length > 0)
            Lay(selectionMark, Label.PlaceOf(caret), place, CaretWidth, -height / 2);
        else
            Lay(selectionMark, Label.PlaceOf(Selection.Start), Label.PlaceOf(Selection.End), height);
        ReportCaret();
    }

    void Lay(Image mark, float left, float right, float height, float y = 0)
    {
        (mark.Width, mark.Height) = (right - left, height);
        mark.Object.Position = new Vector3((left + right) / 2, Label.Bounds.Center.Y + y, 0);
        mark.Color = Label.Color.WithAlpha(mark == caretMark || height == CaretWidth ? 1 : 0.3f);
        mark.Object.Jump();
    }

    void ReportCaret()
    {
        if (Clipboard.Services == null || Camera.Of(Object.Layer) is not { } camera)
            return;
        var corners = caretMark!.WorldCorners;
        var (low, high) = (camera.ToScreen(corners.BottomLeft), camera.ToScreen(corners.TopRight));
        Clipboard.Services.Write(new Box(low.X, low.Y, high.X - low.X, high.Y - low.Y));
    }

    Image Mark(string name)
    {
        var mark = new Image { Texture = Texture.White, Depth = Label.Depth + 1 };
        Label.Object.AddChild(new SceneObject(name, mark) { Layer = Label.Object.Layer, Active = false });
        return mark;
    }

    int IndexAt(float x)
    {
        var index = 0;
        while (index < value.Length && x > (Label.PlaceOf(index) + Label.PlaceOf(After(index))) / 2)
            index = After(index);
        return index;
    }

    /// <summary>A letter may take two characters.</summary>
    int Before(int index) => Math.Max(0, index - (index > 1 && char.IsLowSurrogate(value[index - 1]) ? 2 : 1));

    int After(int index) =>
        Math.Min(value.Length, index + (index < value.Length && char.IsHighSurrogate(value[index]) ? 2 : 1));

    static string Fitting(string text, int limit)
    {
        if (limit <= 0 || text.Length <= limit)
            return text;
        return text[..(char.IsHighSurrogate(text[limit - 1]) ? limit - 1 : limit)];
    }
}
