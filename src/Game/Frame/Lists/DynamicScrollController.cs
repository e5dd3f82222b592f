using System.Collections;
using System.Numerics;

namespace Lanelight.Frame;

/// <summary>A cell of a long list.</summary>
public interface IDynamicScrollEntryView
{
    /// <summary>The widget on the cell's own object; it tells how large the cell is.</summary>
    Widget GetUIWidget();

    /// <summary>Releases what the cell holds, just before it is destroyed.</summary>
    void DestroyView();
}

/// <summary>
/// A list of any length out of a few cells, which take on other models as it scrolls. Derived classes say how a cell
/// shows a model. Fill the models, then call <see cref="loadEntriesView"/>.
/// </summary>
public abstract class DynamicScrollController<TModel, TView> : Component where TView : class, IDynamicScrollEntryView
{
    Vector3 scrollResetPosition;
    bool isScrollInit;
    int? poolSize;

    public required DynamicScrollView DynamicScrollView { get; init; }

    public required Func<SceneObject> EntryTemplate { get; init; }

    /// <summary>A change shows from the next load on, like that of <see cref="instantiatedEntries"/>.</summary>
    public int entriesPerRow { get; set => (field, isScrollInit) = (value, false); } = 1;

    public ScrollView ListScrollView => DynamicScrollView.Container.ScrollView;

    /// <summary>All models of the list, for those who filter and sort them.</summary>
    public List<TModel> entriesModel { get; } = [];

    /// <summary>The models that the list shows, in its order.</summary>
    public List<TModel> entriesFilteredModel { get; } = [];

    /// <summary>The cells that exist at this moment.</summary>
    public List<TView> entriesView { get; } = [];

    /// <summary>How many cells there are. Unless it is set, as many as the view can show at once, and one row more.</summary>
    public int instantiatedEntries { get => poolSize ?? entriesView.Count; set => (poolSize, isScrollInit) = (value, false); }

    /// <summary>Makes the cells ahead of the first load, a row in each step: for the rows that show and the spare ones.</summary>
    public IEnumerator InitScroll(int cellsPerRow, int visibleRows)
    {
        (entriesPerRow, instantiatedEntries) = (cellsPerRow, cellsPerRow * (visibleRows + SpareRows));
        for (var i = entriesView.Count; i < instantiatedEntries; i++)
        {
            entriesView.Add(CreateNewEntryView($"cell{i}"));
            if (i % cellsPerRow == 0)
                yield return null;
        }
    }

    /// <summary>Shows the models from the first one on.</summary>
    public void loadEntriesView()
    {
        initScroll();
        DynamicScrollView.ResetScroll(entriesFilteredModel.Count);
    }

    /// <summary>Shows changed models without moving the list.</summary>
    public void Refresh()
    {
        initScroll();
        DynamicScrollView.Refresh(entriesFilteredModel.Count);
    }

    public void clear() => entriesFilteredModel.Clear();

    public void saveScrollResetPosition() => scrollResetPosition = ListScrollView.Object.Position;

    public void resetScrollPositionToSavedPosition() => resetScrollPosition(scrollResetPosition);

    /// <summary>Moves the list's content; the view stays.</summary>
    public void resetScrollPosition(Vector3 offset)
    {
        ListScrollView.Object.Position = offset;
        ListScrollView.Panel.ClipOffset = new Vector2(-offset.X, -offset.Y);
        ListScrollView.RestrictWithinBounds();
        DynamicScrollView.RefreshScrollContentCheck();
    }

    /// <summary>Removes all cells and models.</summary>
    public void DestroyScroll()
    {
        DynamicScrollView.DestroyScroll();
        foreach (var view in entriesView)
        {
            view.DestroyView();
            view.GetUIWidget().Object.DestroyNow();
        }
        entriesView.Clear();
        entriesModel.Clear();
        entriesFilteredModel.Clear();
        isScrollInit = false;
    }

    protected abstract void bindEntry(TView entryView, TModel entryModel);

    /// <summary>Makes the cells that are missing, and hands all of them to the view; who wants others adds them before.</summary>
    protected virtual void initScroll()
    {
        if (isScrollInit)
            return;
        isScrollInit = true;
        while (entriesView.Count == 0 || entriesView.Count < (poolSize ?? RowsInView * entriesPerRow))
            entriesView.Add(CreateNewEntryView($"cell{entriesView.Count}"));

        DynamicScrollView.Init([.. entriesView.Select(view => view.GetUIWidget())], entriesPerRow);
        DynamicScrollView.OnSwitchCell = Bind;
    }

    protected TView CreateNewEntryView(string entryName)
    {
        var made = WidgetUtil.InstantiateTemplate(EntryTemplate, DynamicScrollView.Container.Grid, entryName);
        foreach (var collider in made.GetAllBelow<BoxCollider>(withInactive: true))
            collider.Object.Add(new DragToScroll { View = ListScrollView });
        made.Active = false;
        return made.Get<TView>() ?? throw new InvalidOperationException($"The template of {this} has no {typeof(TView).Name}");
    }

    /// <summary>Rows of cells beyond those that show at 16:9.</summary>
    protected int SpareRows => Grows ? 3 : 2;

    bool Grows => ListScrollView.Get<FollowsHeight>() != null;

    int RowsInView
    {
        get
        {
            var cell = entriesView[0].GetUIWidget();
            var rowHeight = cell.Height * cell.Object.Scale.Y + 2 * DynamicScrollView.Container.CellVerticalSpacing;
            // A list that grows has the cells for its greatest height, since the window may change its shape at any time.
            var growth = Grows ? FollowsHeight.Highest - Display.ActiveHeight : 0;
            return (int)MathF.Ceiling((ListScrollView.Panel.ClipSize.Y + growth) / rowHeight) + 1;
        }
    }

    /// <summary>Between <see cref="clear"/> and the next load, a list that still glides comes to entries that are gone.</summary>
    void Bind(int cell, int entry)
    {
        if (entry < entriesFilteredModel.Count)
            bindEntry(entriesView[cell], entriesFilteredModel[entry]);
    }
}
