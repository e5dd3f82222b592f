using System.Numerics;
using Lanelight.Content;

namespace Lanelight.Frame;

/// <summary>
/// A value out of a list that drops down at a click, above or below, in front of everything. Only one is open at a
/// time; a touch beside it, the back key or anything that comes over its button closes it.
/// </summary>
public sealed class VaskUIPopupList : Component
{
    const float AnimSpeed = 0.15f, HighlightSpeed = 0.1f;
    const float RowHeight = 46, Padding = 6, Distance = 6;

    static VaskUIPopupList? open;

    readonly List<SceneObject> rows = [];
    SceneObject? dropDown;
    SceneObject? highlight;

    /// <summary>What a finger met at the button's place when the list opened.</summary>
    SceneObject? beneath;
    int highlighted;
    long openedFrame;
    string value = "";

    public required VaskUIButton Button { get; init; }

    public List<string> Items { get; init; } = [];

    /// <summary>Moves the open list from where it would hang.</summary>
    public Vector2 FixPosition { get; init; }

    /// <summary>Called when the player chooses, and when the code sets another value.</summary>
    public Action<string>? OnChange { get; set; }

    public string Value
    {
        get => value;
        set
        {
            if (this.value == value)
                return;
            this.value = value;
            Button.Label!.Text = value;
            OnChange?.Invoke(value);
        }
    }

    public bool IsOpen => open == this;

    public void Show()
    {
        if (open.Exists() || Items.Count == 0 || !Button.IsLive)
            return;
        open = this;
        openedFrame = Time.Frame;
        beneath = Scene.ObjectAt(Object);
        var face = Get<Widget>()!;
        var height = Items.Count * RowHeight + 2 * Padding;
        var isAbove = Camera.Of(Object.Layer)?.ToViewport(Object.WorldPosition).Y < 0.5f;

        var window = Picture("Window", "list_window", face.Width, height);
        highlight = Picture("Highlight", "list_row", face.Width - 2 * Padding, RowHeight);
        window.Object.AddChild(highlight);
        rows.Clear();
        for (var i = 0; i < Items.Count; i++)
            window.Object.AddChild(Row(i, face.Width).At(0, height / 2 - Padding - (i + 0.5f) * RowHeight));

        // A cover behind the list takes every touch that doesn't choose.
        var cover = Group("Cover").Add(new BoxCollider { Size = new(4000, 4000) })
            .Put(new VaskUIButton { EnableDoubleTap = true, ClickSE = ClickSEType.Cancel }).Calls(CloseSelf);
        dropDown = Group("Drop-down List", cover, window).Add(new Panel { Depth = 1000000, Alpha = 0 });
        dropDown.SetLayerBelow(Object.Layer).SetParent(Object);
        dropDown.SetParent(OutsideOfClips(), keepWorldPlace: true);
        window.Object.At(FixPosition.X, FixPosition.Y + (isAbove ? 1 : -1) * ((face.Height + height) / 2 + Distance));
        KeepInView(window);
        dropDown.FadeTo(1, AnimSpeed, Ease.CubicOut);
        MarkChosen(Items.IndexOf(value));
        Highlight(Math.Max(0, Items.IndexOf(value)), instant: true);
        Button.SetState(ButtonState.Pressed);
    }

    public void CloseSelf()
    {
        if (!IsOpen || Time.Frame == openedFrame)
            return;
        open = null;
        Button.SetState(Button.Enabled ? ButtonState.Normal : ButtonState.Disabled);
        foreach (var collider in dropDown!.GetAllBelow<BoxCollider>())
            collider.Enabled = false;
        var closing = dropDown;
        closing.FadeTo(0, AnimSpeed, Ease.CubicOut).Then(closing.Destroy);
    }

    protected override void OnWake()
    {
        Button.Calls(Show);
        if (value.Length == 0 && Items.Count > 0)
            Button.Label!.Text = value = Items[0];
    }

    protected override void OnUpdate()
    {
        if (!IsOpen)
            return;
        if (BackKey.WentDown)
        {
            BackKey.Use();
            CloseSelf();
        }
        else if (Keys.WentDown(Key.Down))
        {
            Highlight(Math.Min(highlighted + 1, rows.Count - 1));
        }
        else if (Keys.WentDown(Key.Up))
        {
            Highlight(Math.Max(highlighted - 1, 0));
        }
        else if (Keys.WentDown(Key.Enter))
        {
            MainKey.Use(Object);
            Choose(highlighted);
        }
    }

    /// <summary>The list lies in front of every layer, so it has to make way for a dialog or the tap cover.</summary>
    protected override void OnLateUpdate()
    {
        if (IsOpen && (!Button.Enabled || IsCovered))
            CloseSelf();
    }

    protected override void OnDisable()
    {
        if (!IsOpen)
            return;
        open = null;
        dropDown!.Destroy();
    }

    bool IsCovered => Scene.ObjectAt(Object, ignored: dropDown) is var front && front != beneath && front != Object;

    void Choose(int index)
    {
        SoundManager.Instance?.PlaySEOneShot("decide_1");
        Highlight(index, instant: true);
        MarkChosen(index);
        Value = Items[index];
        CloseSelf();
    }

    void MarkChosen(int index)
    {
        for (var i = 0; i < rows.Count; i++)
            rows[i].Get<PopupRow>()!.Show(i == index);
    }

    /// <summary>Pushes the list back from the edges of the view; one that is higher than the view shrinks.</summary>
    void KeepInView(Widget window)
    {
        if (Camera.Of(Object.Layer) is not { } camera)
            return;
        var low = dropDown!.ToLocal(camera.ToWorld(default)) + new Vector3(Distance);
        var high = dropDown.ToLocal(camera.ToWorld(new Vector2(Display.Width, Display.Height))) - new Vector3(Distance);
        var scale = MathF.Min(1, (high.Y - low.Y) / window.Height);
        var half = window.Size * scale / 2;
        window.Object.Sized(scale).At(
            MathF.Round(MathF.Max(low.X + half.X, MathF.Min(window.Object.X, high.X - half.X))),
            MathF.Round(MathF.Max(low.Y + half.Y, MathF.Min(window.Object.Y, high.Y - half.Y))));
    }

    void Highlight(int index, bool instant = false)
    {
        highlighted = index;
        highlight!.StopTween("Highlight");
        if (instant)
            highlight.Position = rows[index].Position;
        else
            highlight.MoveTo(rows[index].Position, HighlightSpeed, Ease.CubicOut).Named("Highlight");
    }

    SceneObject Row(int index, float width)
    {
        var label = Label("Label", Type.Row, Items[index]).ToTheRight().Within(width - 70).At(20 - width / 2, 0);
        var mark = Picture("Mark", "thin_check").At(width / 2 - 28, 0);
        mark.Color = Palette.Pink;
        var row = Group(index.ToString(), label, mark).Add(new BoxCollider { Size = new(width, RowHeight) })
            .Add(new PopupRow { Label = label, Mark = mark, OnOver = () => Highlight(index), OnChoose = () => Choose(index) });
        rows.Add(row);
        return row;
    }

    /// <summary>A list inside a scroll view must not be cut off by it.</summary>
    SceneObject OutsideOfClips()
    {
        var holder = Object;
        for (var node = Object; node != null; node = node.Parent)
            if (node.Get<Panel>() is { Clips: true } && node.Parent != null)
                holder = node.Parent;
        return holder;
    }
}

/// <summary>One value of an open list.</summary>
sealed class PopupRow : Component, ITouchable
{
    public required Label Label { get; init; }

    public required SceneObject Mark { get; init; }

    public required Action OnOver { get; init; }

    public required Action OnChoose { get; init; }

    public void Show(bool isChosen)
    {
        (Label.Font, Label.Color) = isChosen ? (Fonts.Heavy, Palette.Pink) : (Fonts.Medium, Palette.Ink);
        Mark.Active = isChosen;
    }

    void ITouchable.OnHover(bool isOver)
    {
        if (isOver)
            OnOver();
    }

    void ITouchable.OnClick() => OnChoose();
}
