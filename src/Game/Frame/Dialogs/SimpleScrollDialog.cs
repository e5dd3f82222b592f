/*
 * Shows a text resource as a column of labels inside a scroll view, in a window with one button.
 * The caller makes the dialog and then calls Init with the path of the text; the view loads it and
 * a routine lays out the lines over several frames. IsInitialized turns true only when the last
 * line is placed.
 */
using System.Collections;
using Lanelight.Client;

namespace Lanelight.Frame;

/// <summary>Shows a long text that comes with the game, such as the terms.</summary>
public class SimpleScrollDialog : ConfirmCommonDialog, ITemplate
{
    public required SimpleScrollTextView SimpleScrollTextView { get; init; }

    public static new SceneObject Template()
    {
        var text = ScrollText("Text", 780, 390);
        // Passes the parent of the text's object, so that Window places the whole scroll area and
        // not just its inner part.
        return Window(new SimpleScrollDialog { SimpleScrollTextView = text }, DialogSize.L, null, text.Object.Parent!);
    }

    public void Init(string dataPath) => SimpleScrollTextView.Init(dataPath, 22);
}

/// <summary>A text in a scroll view, a label for each paragraph. Long texts come in over several frames.</summary>
public sealed class SimpleScrollTextView : Component
{
    const int ParagraphsPerFrame = 4;

    readonly List<Label> paragraphs = [];
    Routine? loading;

    public bool IsProcessing => loading is { HasEnded: false };

    public bool IsInitialized { get; private set; }

    /// <summary>The depth of the panel that the text shows in.</summary>
    public int Depth { set => Get<Panel>()!.Depth = value; }

    public void Init(string dataPath, int fontSize)
    {
        // The old routine has to stop first, or it would go on adding its lines to the list that
        // is emptied here.
        loading?.Stop();
        foreach (var paragraph in paragraphs)
            paragraph.Object.DestroyNow();
        paragraphs.Clear();
        IsInitialized = false;
        if (TextResources.Load("builtin/texts", dataPath) is { } text)
            loading = StartRoutine(Fill(text, fontSize));
        else
            Log.Error($"textAsset path = {dataPath} is null.");
    }

    IEnumerator Fill(string text, int fontSize)
    {
        var view = Get<ScrollView>()!;
        var panel = view.Panel;
        // y is the upper edge of the next paragraph, starting at the top of the clip and going
        // down.
        var y = panel.ClipCenter.Y + panel.ClipSize.Y / 2;
        foreach (var line in text.Split('\n'))
        {
            var paragraph = Label($"cell{paragraphs.Count}", Type.Body.Sized(fontSize), line.TrimEnd('\r')).ToTheRight();
            (paragraph.Overflow, paragraph.Width) = (Overflow.ResizeHeight, panel.ClipSize.X - 10);
            // A blank line keeps its space: at size 22 it takes at least 27.5, and with the gap of
            // 4 the next starts 31.5 lower.
            var height = MathF.Max(paragraph.Height, fontSize * 1.25f);
            paragraph.Object.SetLayerBelow(Object.Layer).At(panel.ClipCenter.X - panel.ClipSize.X / 2, y - height / 2).SetParent(Object);
            y -= height + 4;
            paragraphs.Add(paragraph);
            // Ten lines come in as 4, 4 and 2, with a frame's pause between.
            if (paragraphs.Count % ParagraphsPerFrame == 0)
                yield return null;
        }
        view.ResetPosition();
        IsInitialized = true;
    }
}

partial class Templates
{
    /// <summary>
    /// The view goes on the scroll area's own object, where Fill looks for the ScrollView.
    /// </summary>
    public static SimpleScrollTextView ScrollText(string name, float width, float height) =>
        ScrollArea(name, width, height).Object.Put(new SimpleScrollTextView());
}
