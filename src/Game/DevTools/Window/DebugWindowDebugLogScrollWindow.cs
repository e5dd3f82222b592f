/*
 * Lists the log's history in a scrolling view and opens a whole line at a tap. The controller
 * copies the history into its model on start and binds each entry to a cell through Show; the cell
 * keeps the full text for OnClick while its label shows a shortened one.
 */
using Lanelight.Client;

namespace Lanelight.DevTools;

/// <summary>The last lines of the log, the newest first.</summary>
public sealed class DebugWindowDebugLogScrollWindow : DynamicScrollController<string, DebugWindowDebugLogScrollCell>
{
    public static SceneObject Template()
    {
        var view = DynamicList("Log", DebugWindowDebugLogScrollCell.Width, 400, cellSpacing: 4);
        return view.Object.Parent!.At(-10, -24)
            .Add(new DebugWindowDebugLogScrollWindow { DynamicScrollView = view, EntryTemplate = DebugWindowDebugLogScrollCell.Template });
    }

    protected override void OnStart()
    {
        // Copied once, so lines logged later do not appear in this list. Enumerable.Reverse leaves
        // the history itself in its order.
        entriesFilteredModel.AddRange(Enumerable.Reverse(Debug.debugLogHistoryList));
        loadEntriesView();
    }

    protected override void bindEntry(DebugWindowDebugLogScrollCell entryView, string entryModel) => entryView.Show(entryModel);
}

/// <summary>The beginning of a line of the log; a tap shows all of it.</summary>
public sealed class DebugWindowDebugLogScrollCell : Component, IDynamicScrollEntryView
{
    public const float Width = 1060;

    const int ShownLetters = 120;

    /// <summary>
    /// The label is 1028 wide and starts at -514, 16 inside the cell's left edge at -530, which
    /// leaves 16 on the right as well.
    /// </summary>
    readonly Label label = Label("Line", Type.Caption.In(Palette.Ink)).AsWritten().ToTheRight().Within(Width - 32).At(16 - (Width / 2), 0);
    string line = "";

    public static SceneObject Template()
    {
        var cell = new DebugWindowDebugLogScrollCell();
        return Pressable(Picture("Cell", "tray", Width, 36).Object.AddChild(cell.label), cell.OnClick).Add(cell);
    }

    /// <summary>
    /// A text of 120 letters stays whole; one of 121 is cut to 120 and an ellipsis. Line breaks
    /// become blanks to keep the row on one line. Both values are set together, so a cell shown
    /// again with another text opens the right one.
    /// </summary>
    public void Show(string text) =>
        (line, label.Text) = (text, (text.Length > ShownLetters ? $"{text[..ShownLetters]}…" : text).ReplaceLineEndings(" "));

    public void OnClick() =>
        Dialogs.Tell(new Phrase("DEBUG LOG"), new Phrase(line), layer: DisplayLayerType.Layer_TopMost).ContentsText!.AsWritten();

    public Widget GetUIWidget() => Get<Widget>()!;

    public void DestroyView() { }
}
