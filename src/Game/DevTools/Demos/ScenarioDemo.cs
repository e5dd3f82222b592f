/*
 * Runs a fixed list of stories in an endless loop and lets the user look into the one that plays.
 * PlayForEver opens each story screen, listens to its player and waits for the screen to exit.
 * Each change of snippet updates currentSnippetCell, whose SeqNum is then the shared record of
 * where the story stands. The scroll list holds only snippet indices; bindEntry turns them into
 * rows from the current scene, and a click on a row makes the player jump to its index.
 */
using System.Collections;
using Lanelight.Protocol;
using Lanelight.Story;
using static Lanelight.DevTools.DebugParts;

namespace Lanelight.DevTools;

/// <summary>
/// Plays a list of scenes for ever on the game's own scenario screen. Over it lie a list of the scene's snippets, from which any
/// can be jumped to, and a description of the one that runs.
/// </summary>
public sealed class ScenarioDemo : DynamicScrollController<int, SnippetInfoCell>
{
    /// <summary>
    /// RowHeight is the distance from one row to the next, 40 + 4 = 44. The 4 must equal the
    /// cellSpacing given to the list in Build, else the list opens at the wrong place.
    /// </summary>
    const float blackOutTime = 0.5f, ListHeight = 440, RowHeight = SnippetInfoCell.Height + 4;

    static readonly string[] playScenarioIds = ["main002", "lantern01"];

    /// <summary>What shows between two scenes.</summary>
    static readonly ScreenLayerData Dark = new(MenuScreenType.Home, DisplayLayerType.Layer_UI,
        static () => Group("Dark", Fill("Black", Color.Black, 1500, 1100)).Add(new ScreenLayerTemplate()))
    {
        DisplayHeader = HeaderDisplay.Hide,
    };

    /// <summary>
    /// Kept up to date while hidden too, since the list reads the running index from its SeqNum.
    /// </summary>
    readonly SnippetInfoCell currentSnippetCell = SnippetInfoCell.Template().At(0, 270).Hidden().Get<SnippetInfoCell>()!;
    SceneObject snippetListContainer = null!;
    /// <summary>
    /// Null until the first story opens, and so is Player. Between two stories it still refers to
    /// the one that ended.
    /// </summary>
    ScreenLayerEvent? screen;

    ScenarioPlayer? Player => screen?.ScenarioPlayer;

    static ScreenManager Screens => ScreenManager.Instance;

    public static IEnumerable<SceneObject> Build()
    {
        var list = DynamicList("Snippets", SnippetInfoCell.Width, ListHeight, cellSpacing: 4);
        var demo = new ScenarioDemo { DynamicScrollView = list, EntryTemplate = SnippetInfoCell.Template };
        demo.snippetListContainer = Plate("List", SnippetInfoCell.Width + 70, ListHeight + 40).Object
            .AddChild(list.Object.Parent!).At(0, -10).Hidden();
        var keys = Row(Key("Snippets", demo.OnClickSnippetListOnOff, 150), Key("Current", demo.OnClickCurrentSnippetCellOnOff, 150));
        var frame = MenuFrame.Build([Dark, .. Catalogue.All]).ToList();
        // The keys and both views go into the header's layer, which puts them above the story's
        // screen.
        frame[0].Child(nameof(DisplayLayerType.Layer_Header))!
            .AddChild(Group(nameof(ScenarioDemo), keys.At(-480, 336), demo.currentSnippetCell, demo.snippetListContainer).Add(demo));
        return frame;
    }

    /// <summary>The list opens with the running snippet at its top.</summary>
    public void OnClickSnippetListOnOff()
    {
        // A hidden list opens only if a scene is loaded; without one it stays hidden. An open list
        // is closed in either case.
        snippetListContainer.Active = !snippetListContainer.Active && Player?.CurrentSceneData != null;
        if (!snippetListContainer.Active)
            return;
        // The old indices go first, because scenes differ in their number of snippets.
        clear();
        entriesFilteredModel.AddRange(Enumerable.Range(0, Player!.CurrentSceneData!.snippets.Count));
        loadEntriesView();
        // With snippet 10 running, the list is moved by 10 * 44 = 440, just its own height, so
        // that row 10 comes to the top.
        resetScrollPosition(new(0, currentSnippetCell.SeqNum * RowHeight, 0));
    }

    public void OnClickCurrentSnippetCellOnOff() => currentSnippetCell.Object.Active = !currentSnippetCell.Object.Active;

    protected override void OnStart() => StartRoutine(PlayForEver());

    protected override void bindEntry(SnippetInfoCell entryView, int entryModel)
    {
        // A row may be bound when no scene is loaded or when its index lies beyond the present
        // scene; it is then left as it is.
        if (Player?.CurrentSceneData is not { } scene || entryModel >= scene.snippets.Count)
            return;
        entryView.Object.Name = $"snippet_{scene.snippets[entryModel].actionType}";
        entryView.SetSnippetInfo(entryModel, scene, scene.snippets[entryModel], showExpandInfo: false);
        (entryView.IsPickup, entryView.OnClick) = (entryModel == currentSnippetCell.SeqNum, onClickSnippetListCell);
    }

    IEnumerator PlayForEver()
    {
        Screens.AddScreen(MenuScreenType.Header);
        // In this frame Home is the Dark layer, so the screen is black before the first story
        // opens.
        Screens.ChangeUIScreen(MenuScreenType.Home);
        // With two stories the index goes 0, 1, 0, 1 and so on; the loop has no end of its own.
        for (var index = 0; ; index = (index + 1) % playScenarioIds.Length)
        {
            yield return Wait.Seconds(blackOutTime);
            screen = StoryScenes.Open(playScenarioIds[index]);
            screen.ScenarioPlayer.SetDebugMode(true);
            screen.ScenarioPlayer.onChangeCurrentSnippet += onChangeCurrentSnippet;
            // Looks once a frame whether the screen has exited. Only then is the handler taken off
            // and the list closed, as its indices belong to the scene that ended.
            while (screen.ScreenLayerState != ScreenLayer.State.Exit)
                yield return null;
            screen.ScenarioPlayer.onChangeCurrentSnippet -= onChangeCurrentSnippet;
            snippetListContainer.Active = false;
        }
    }

    /// <summary>
    /// The cell is set before the rows are marked, because they are compared with its new SeqNum.
    /// Rows that are bound later get their mark in bindEntry.
    /// </summary>
    void onChangeCurrentSnippet(ScenarioSnippet snippet)
    {
        var scene = Player!.CurrentSceneData!;
        currentSnippetCell.SetSnippetInfo(scene.snippets.IndexOf(snippet), scene, snippet, showExpandInfo: true);
        foreach (var row in entriesView)
            row.IsPickup = row.SeqNum == currentSnippetCell.SeqNum;
    }

    void onClickSnippetListCell(SnippetInfoCell cell)
    {
        snippetListContainer.Active = false;
        Player!.PlayAt(cell.SeqNum, screen!.OnBackButtonClick);
    }
}

/// <summary>One snippet of a scene: its number, its kind, and of a talk its words and, where asked for, its motions.</summary>
public sealed class SnippetInfoCell : Component, IDynamicScrollEntryView
{
    public const float Width = 1000, Height = 40;

    readonly Label labelSeqNum = Label("Number", Type.Strong).At(-460, 0);
    readonly Label labelActionType = Label("Kind", Type.Caption).ToTheRight().Within(150).At(-420, 0);
    readonly Label labelEtcText = Label("Text", Type.Caption.In(Palette.Ink)).AsWritten().ToTheRight().Within(740).At(-260, 0);
    readonly Sprite pickupCover = Picture("Pickup", "tray_chosen", Width, Height).Hidden();
    readonly Label expandText = Lines("Motions", 460, 5).At(-230, 52);
    readonly SceneObject expandWindow;

    /// <summary>
    /// Built in the constructor since it takes in expandText, and a field's initializer cannot
    /// refer to another instance field.
    /// </summary>
    SnippetInfoCell() => expandWindow = Picture("Expand", "plate_dark", 500, 130).Object.AddChild(expandText).At(250, -90).Hidden();

    public int SeqNum { get; private set; }

    /// <summary>Whether it is marked as the snippet that runs.</summary>
    public bool IsPickup { get => pickupCover.Object.Active; set => pickupCover.Object.Active = value; }

    public Action<SnippetInfoCell>? OnClick { get; set; }

    public static SceneObject Template()
    {
        var cell = new SnippetInfoCell();
        var row = Picture("Cell", "tray", Width, Height).Object
            .AddChildren(cell.pickupCover, cell.labelSeqNum, cell.labelActionType, cell.labelEtcText, cell.expandWindow);
        // OnClick is read at the moment of the press, so bindEntry can set it after the row was
        // made. Until it is set, a press does nothing.
        return Pressable(row, () => cell.OnClick?.Invoke(cell)).Add(cell);
    }

    /// <summary>
    /// Only a Talk's referenceIndex is used to look into talkData; for other kinds talk is null,
    /// and the text and motions are empty. Numbers are padded to three digits, 7 to 007, and line
    /// breaks become spaces because the row has one line.
    /// </summary>
    public void SetSnippetInfo(int seqNum, ScenarioSceneData scene, ScenarioSnippet snippet, bool showExpandInfo)
    {
        var talk = snippet.actionType == ScenarioSnippet.ActionType.Talk ? scene.talkData[snippet.referenceIndex] : null;
        (SeqNum, labelSeqNum.Text, labelActionType.Text) = (seqNum, $"{seqNum:D3}", $"{snippet.actionType}");
        labelEtcText.Text = talk?.body.ReplaceLineEndings(" ") ?? "";
        // The window needs both the caller's wish and at least one motion. The comparison with
        // true also turns the null of a missing talk into false.
        expandWindow.Active = showExpandInfo && talk?.motions.Any() == true;
        expandText.Text = string.Join('\n', talk?.motions.Select(motion =>
            $"{motion.characterId} / {motion.motionName} / {motion.expressionName} / {motion.timingSyncValue}") ?? []);
    }

    public Widget GetUIWidget() => Get<Widget>()!;

    public void DestroyView() { }
}
