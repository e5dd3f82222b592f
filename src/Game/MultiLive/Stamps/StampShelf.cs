namespace Lanelight.MultiLive;

/// <summary>The stamps of one tab, in pages of one row. Only the icons of the page that shows are made and loaded.</summary>
sealed class StampShelf(string name, Action<StampIcon> onClick)
{
    public const int PageSize = 10;
    const float Step = 116;

    public Grid Grid { get; } = Group(name).At(-Step * (PageSize - 1) / 2, 8).Put(new Grid { CellWidth = Step });

    public List<uint> StampIds { get; set; } = [];

    public int PageCount => (StampIds.Count + PageSize - 1) / PageSize;

    /// <summary>Reads as a page that exists, whatever was remembered.</summary>
    public int Page { get => Math.Clamp(field, 0, Math.Max(0, PageCount - 1)); set; }

    public void Show(bool isShown)
    {
        WidgetUtil.DeleteGridCells(Grid);
        if (!isShown)
            return;
        foreach (var id in StampIds.Skip(Page * PageSize).Take(PageSize))
        {
            var icon = WidgetUtil.InstantiateTemplate(StampIcon.Template, Grid.Object, $"stampIcon{id}").Get<StampIcon>()!;
            icon.Get<VaskUIButton>()!.Calls(() => onClick(icon));
            icon.Setup(id);
        }
        Grid.Reposition();
    }
}
