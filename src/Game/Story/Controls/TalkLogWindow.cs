/*
 * Keeps the scene's back-log as a column of cells in a scroll view and opens and closes it with a
 * short scaling. AddLog works while the window is closed too, placing each cell under the last one
 * by means of pushPosition. Open and Close share ScaleTo, which blocks the close button during the
 * movement and finishes the change only on arrival. Init destroys the cells and must run before
 * the log of another scene is gathered.
 */
using System.Numerics;

namespace Lanelight.Story;

/// <summary>The back-log: every page of the scene so far, the newest at the bottom. It is switched off while it is closed.</summary>
public sealed class TalkLogWindow : Component
{
    const string ScaleTween = "WindowScale";
    const float ScaleTime = 0.125f, ViewHeight = 480;

    readonly List<TalkLogCell> cells = [];
    readonly BackKeyGuard backKey = new();

    /// <summary>Where the next cell's upper edge goes.</summary>
    float pushPosition;

    public required SceneObject cellRoot { get; init; }

    /// <summary>The window, which is scaled to open and to close.</summary>
    public required SceneObject contentRoot { get; init; }

    public required ColorFader coverFader { get; init; }

    public required ScrollView scrollView { get; init; }

    public required VaskUIButton closeButton { get; init; }

    public IReadOnlyList<TalkLogCell> Cells => cells;

    /// <summary>Enabled only while the window is fully open.</summary>
    BoxCollider closeButtonCollider => closeButton.Get<BoxCollider>()!;

    public static TalkLogWindow Template()
    {
        var (width, height) = DialogSize.XL;
        // The cells' origin lies on the view's upper edge, 240 above its centre, and the column
        // grows downwards from there.
        var cells = Group("Cells").At(0, ViewHeight / 2);
        var view = ScrollArea("List", TalkLogCell.Width, ViewHeight, cells);
        view.Object.Parent!.At(-8, 16);
        var close = Button("CloseButton", Look.Quiet, Word("dialog_button_close")).Sounds(VaskUIButton.ClickSEType.Cancel);
        var title = Label("Title", Type.Heading, Word("scenarioLog_title"));
        var (frame, band) = (Picture("Window", "window", width, height), Picture("Header", "window_header", width - 80, 48));
        band.Object.AddChild(title).Add(new DialogHeader { BaseSprite = frame, HeaderImageSprite = band, TextLabel = title });
        var window = frame.Object.AddChildren(band, view.Object.Parent, close.At(0, 65 - height / 2)).Add(new Panel());
        var cover = Fill("Cover", Color.Clear, 1500, 1100).Object.Add(new BoxCollider())
            .Put(new ColorFader { DefaultColor = Color.Clear, IsAlphaZeroDeactive = false });

        var log = new TalkLogWindow { cellRoot = cells, contentRoot = window, coverFader = cover, scrollView = view, closeButton = close };
        close.Calls(log.Close);
        return Group("TalkLogWindow", cover, window).Add(new Panel()).Put(log).Hidden();
    }

    /// <summary>Empty and closed.</summary>
    public void Init()
    {
        foreach (var cell in cells)
            cell.Object.Destroy();
        cells.Clear();
        // An opening or closing still under way would otherwise go on scaling the window that is
        // reset here.
        Object.StopTween(ScaleTween);
        (pushPosition, contentRoot.Scale, closeButtonCollider.Enabled, Object.Active) = (0, Vector2.Zero, false, false);
    }

    /// <summary>Opens at the newest entry.</summary>
    public void Open()
    {
        (Object.Active, contentRoot.Scale) = (true, Vector2.Zero);
        // The cover starts from clear black, so the fade changes only its alpha and not its
        // colour.
        coverFader.Set(ColorUtility.BLACK_ALPHA_0);
        scrollView.ScrollTo(1);
        ScaleTo(1, ColorUtility.BLACK_ALPHA_0_5, () => closeButtonCollider.Enabled = true);
    }

    public void Close()
    {
        // Closing a window that is already off would start a pointless tween.
        if (Object.Active)
            ScaleTo(0, ColorUtility.BLACK_ALPHA_0, () => Object.Active = false);
    }

    public void AddLog(uint characterId, string viewName, string selifText, string? voiceId)
    {
        var cell = TalkLogCell.Template($"Log{characterId}").At(0, pushPosition);
        cellRoot.AddChild(cell.Object.SetLayerBelow(cellRoot.Layer));
        cell.Setup(characterId, viewName, selifText, voiceId);
        cells.Add(cell);
        // This has to follow Setup, which gives the cell its height. After cells of 114 and 92 the
        // next upper edge is at -206.
        pushPosition -= cell.Size.Y;
        // While the window is closed no scrolling is needed, as Open goes to the newest entry
        // itself.
        if (Object.Active)
            scrollView.ScrollTo(1);
    }

    protected override void OnUpdate()
    {
        if (backKey.Accepts(closeButton))
            Close();
    }

    void ScaleTo(float scale, Color cover, Action onArrived)
    {
        // Both directions switch the collider off, and only the arrival of an opening switches it
        // on again.
        closeButtonCollider.Enabled = false;
        coverFader.Play(cover, 0, ScaleTime);
        var tween = Object.Animate(contentRoot.Scale.X, scale, ScaleTime, value => contentRoot.Scale = new(value), Ease.Linear);
        tween.Named(ScaleTween).Then(() =>
        {
            // A tween cut short must not act: if the window is reopened while it closes, the old
            // closing would switch it off.
            if (tween.HasArrived)
                onArrived();
        });
    }
}

/// <summary>One page in the back-log. It hangs from its place, and is as high as its text needs.</summary>
public sealed class TalkLogCell : Component
{
    public const float Width = 1080;

    const float TextLeft = 100 - Width / 2, NamedTextTop = -44, PlainTextTop = -22, BelowText = 30;

    public required Sprite faceIcon { get; init; }

    public required Label characterName { get; init; }

    public required Label selif { get; init; }

    public required Widget containerWidget { get; init; }

    /// <summary>
    /// The height is 0 until Setup has run.
    /// </summary>
    public Vector2 Size => containerWidget.Size;

    public static TalkLogCell Template(string name)
    {
        var face = Picture("Face", "", 68, 68).At(48 - Width / 2, -48);
        var speaker = Label("Name", Type.Strong.In(Palette.Violet)).AsWritten().ToTheRight().At(TextLeft, -27);
        var text = Label("Text", Type.Body).AsWritten().ToTheRight();
        (text.Pivot, text.Overflow, text.Width) = (new(0, 1), Overflow.ResizeHeight, Width - 120);
        var box = Fill(name, Color.Clear, Width, 0);
        // The pivot is on the upper edge, so the cell grows downwards when its height is set and
        // AddLog can place it by that edge.
        box.Pivot = new(0.5f, 1);
        box.Object.AddChildren(Fill("Rule", Palette.Line, Width - 16, 2).At(0, -1), face, speaker, text);
        return box.Object.Put(new TalkLogCell { faceIcon = face, characterName = speaker, selif = text, containerWidget = box });
    }

    /// <summary>Narration has neither face nor name, and is written fainter.</summary>
    public void Setup(uint characterId, string viewName, string selifText, string? voiceId)
    {
        // Character 7 looks for icon_character007. A character without such an image gets no face,
        // just as narration does.
        faceIcon.Image = characterId == 0 ? null : Art.Find($"icon_character{characterId:D3}");
        faceIcon.Object.Active = faceIcon.Image != null;
        (characterName.Text, selif.Text, selif.Color) = (viewName, selifText, viewName == "" ? Palette.Ink2 : Palette.Ink);
        selif.At(TextLeft, viewName == "" ? PlainTextTop : NamedTextTop);
        // The text must be set and placed first. Text 40 high needs 40 + 30 + 44 = 114 under a
        // name, and 40 + 30 + 22 = 92 without one.
        containerWidget.Height = (int)(selif.PrintedSize.Y + BelowText - selif.Object.Y);
    }
}
