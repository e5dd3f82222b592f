using System.Collections;
using Lanelight.Client;
using Lanelight.Protocol;

namespace Lanelight.Home;

/// <summary>All titles or those that the player has, each above what it asks for. They are made a few in each frame.</summary>
public sealed class DegreeList : Component
{
    public enum ListType { Acquired, All }

    const int Columns = 2, PerFrame = 12;
    const float Width = 790, Height = 520, CellHeight = 100;

    readonly List<DegreeThumbnail> thumbnailList = [];

    public required Grid grid { get; init; }

    public required ListType listType { get; init; }

    /// <summary>Whether the building has begun.</summary>
    public bool IsCreatedCell { get; private set; }

    public static bool IsOwned(uint degreeId) => UserDataManager.Instance.DegreeMap?.IsExist(degreeId) == true;

    public static SceneObject Template(ListType type)
    {
        var grid = Group("Grid").At(-Width / 4, Height / 2 - 46)
            .Put(new Grid { CellWidth = Width / Columns, CellHeight = CellHeight, CellsPerLine = Columns });
        return ScrollArea($"DegreeList_{type}", Width, Height, grid).Grows().Object.Parent!
            .Add(new DegreeList { grid = grid, listType = type });
    }

    /// <summary>A build that was cut off when the list was hidden begins again.</summary>
    public void CreateList(Action<DegreeThumbnail> onClickThumbnail, Action<DegreeThumbnail> onLongTap, Action onFinishCreateListCallback)
    {
        WidgetUtil.DeleteGridCells(grid);
        thumbnailList.Clear();
        IsCreatedCell = true;
        StartRoutine(Build(onClickThumbnail, onLongTap, onFinishCreateListCallback));
    }

    public DegreeThumbnail? GetThumbnail(uint degreeId) => thumbnailList.Find(thumbnail => thumbnail.DegreeId == degreeId);

    protected override void OnDisable() => IsCreatedCell &= thumbnailList.Count == Degrees().Count();

    IEnumerable<MasterDegree> Degrees() =>
        from degree in MasterDataManager.Instance?.GetMasterDegreeMap()?.entries?.Values.AsEnumerable() ?? []
        where listType == ListType.All || IsOwned(degree.degreeId)
        orderby degree.seq
        select degree;

    IEnumerator Build(Action<DegreeThumbnail> onClick, Action<DegreeThumbnail> onLongTap, Action onFinish)
    {
        foreach (var batch in Degrees().Chunk(PerFrame))
        {
            if (thumbnailList.Count > 0)
                yield return null;
            foreach (var degree in batch)
                Add(degree).RegisterClickCallback(onClick, onLongTap);
            grid.Reposition();
        }
        Object.GetBelow<ScrollView>()!.ShowBar();
        onFinish();
    }

    DegreeThumbnail Add(MasterDegree degree)
    {
        var cell = WidgetUtil.InstantiateTemplate(() => Cell(degree), grid, $"Title{degree.degreeId}");
        var thumbnail = PlayerResourceUtility.CreateDegreeImageBody(degree.degreeId, cell, ThumbnailBase.ThumbnailSizeType.L);
        thumbnail.SetState(IsOwned(degree.degreeId) ? DegreeThumbnail.State.Acquired : DegreeThumbnail.State.NotAcquired);
        thumbnail.AddDragScrollView();
        thumbnailList.Add(thumbnail);
        return thumbnail;
    }

    /// <summary>
    /// A title that isn't earned yet says how to earn it; the others tell that in their details. The clear box keeps room for the markers
    /// when the list rests at one of its ends.
    /// </summary>
    static SceneObject Cell(MasterDegree degree)
    {
        var hint = IsOwned(degree.degreeId) ? "" : degree.description ?? "";
        return Fill("Cell", Color.Clear, Width / Columns, 92).Object
            .AddChild(Label("Description", Type.Caption, hint).Within(Width / Columns - 24).At(0, -44));
    }
}
