using System.Numerics;

namespace Lanelight.Frame;

/// <summary>
/// A list of any length out of a few cells, which move on and show other models as it scrolls. It stands on the scroll
/// view's object. Derived classes say how a cell shows a model.
/// </summary>
public abstract class DynamicScrollController<TModel, TView> : Component where TView : Component
{
    readonly List<TView> entriesView = [];

    /// <summary>For each view the index of the model that it shows; -1 for none.</summary>
    readonly List<int> shown = [];
    Widget? content;
    Vector3 savedPosition;
    Vector2 savedOffset;
    float lastOffset;

    public required Func<SceneObject> EntryTemplate { get; init; }

    public required Vector2 CellSize { get; init; }

    public int EntriesPerRow { get; init; } = 1;

    /// <summary>Room above the first row and below the last.</summary>
    public float TopSpacing { get; init; }
    public float BottomSpacing { get; init; }

    public ScrollView ListScrollView => Get<ScrollView>()!;

    /// <summary>All models, for those who filter and sort them.</summary>
    public List<TModel> entriesModel { get; } = [];

    /// <summary>What the list shows, in its order. Call <see cref="ResetScroll"/> after a change.</summary>
    public List<TModel> entriesFilteredModel { get; } = [];

    /// <summary>The cells that exist.</summary>
    public IReadOnlyList<TView> EntriesView => entriesView;

    /// <summary>Shows the models anew, from the first one on.</summary>
    public void ResetScroll()
    {
        Fill();
        ListScrollView.ResetPosition();
        ShowRows(afresh: true);
    }

    /// <summary>Shows the models anew where the list stands.</summary>
    public void Refresh()
    {
        Fill();
        ListScrollView.RestrictWithinBounds();
        ShowRows(afresh: true);
    }

    public void saveScrollResetPosition() =>
        (savedPosition, savedOffset) = (Object.Position, ListScrollView.Panel.ClipOffset);

    public void resetScrollPositionToSavedPosition()
    {
        (Object.Position, ListScrollView.Panel.ClipOffset) = (savedPosition, savedOffset);
        Refresh();
    }

    /// <summary>Removes all cells and models.</summary>
    public void DestroyScroll()
    {
        foreach (var view in entriesView)
            view.Object.DestroyNow();
        entriesView.Clear();
        shown.Clear();
        entriesModel.Clear();
        entriesFilteredModel.Clear();
    }

    protected abstract void bindEntry(TView entryView, TModel entryModel);

    /// <summary>Called once for each cell that is made.</summary>
    protected virtual void OnCreateEntry(TView entryView) { }

    protected override void OnLateUpdate()
    {
        if (ListScrollView.Panel.ClipOffset.Y != lastOffset)
            ShowRows(afresh: false);
    }

    Box View => Box.Around(ListScrollView.Panel.ClipCenter, ListScrollView.Panel.ClipSize);

    int Rows => (entriesFilteredModel.Count + EntriesPerRow - 1) / EntriesPerRow;

    /// <summary>The scroll view measures what it holds; this stands for the rows that don't exist.</summary>
    void Fill()
    {
        content ??= AddContent();
        var height = TopSpacing + Rows * CellSize.Y + BottomSpacing;
        (content.Width, content.Height) = (CellSize.X * EntriesPerRow, height);
        content.Object.At(View.Center.X, View.Top - height / 2);
    }

    Widget AddContent()
    {
        var widget = new SceneObject("Content") { Layer = Object.Layer }.Put(new Image());
        Object.AddChild(widget);
        return widget;
    }

    void ShowRows(bool afresh)
    {
        lastOffset = ListScrollView.Panel.ClipOffset.Y;
        var passed = -lastOffset - TopSpacing;
        var rowsInView = (int)MathF.Ceiling(View.Height / CellSize.Y) + 1;
        var firstRow = Math.Clamp((int)MathF.Floor(passed / CellSize.Y), 0, Math.Max(0, Rows - rowsInView));
        var first = firstRow * EntriesPerRow;
        var last = Math.Min(first + rowsInView * EntriesPerRow, entriesFilteredModel.Count);
        MakeViews(last - first);

        if (afresh)
            for (var i = 0; i < shown.Count; i++)
                shown[i] = -1;
        for (var i = first; i < last; i++)
            Show(i);
        for (var i = 0; i < shown.Count; i++)
            entriesView[i].Object.Active = shown[i] >= first && shown[i] < last;
    }

    void Show(int index)
    {
        var slot = index % shown.Count;
        if (shown[slot] == index)
            return;
        shown[slot] = index;
        var view = entriesView[slot];
        var (row, column) = (index / EntriesPerRow, index % EntriesPerRow);
        view.Object.At(View.Center.X + (column - (EntriesPerRow - 1) / 2f) * CellSize.X, View.Top - TopSpacing - (row + 0.5f) * CellSize.Y);
        view.Object.Active = true;
        view.Object.Jump();
        bindEntry(view, entriesFilteredModel[index]);
    }

    void MakeViews(int count)
    {
        if (count <= entriesView.Count)
            return;
        while (entriesView.Count < count)
        {
            var made = WidgetUtil.InstantiateTemplate(EntryTemplate, Object, $"cell{entriesView.Count}");
            foreach (var collider in made.GetAllBelow<BoxCollider>(withInactive: true))
                collider.Object.Add(new DragToScroll { View = ListScrollView });
            entriesView.Add(made.Get<TView>()!);
            shown.Add(-1);
            OnCreateEntry(entriesView[^1]);
        }
        for (var i = 0; i < shown.Count; i++)
            shown[i] = -1;
    }
}
