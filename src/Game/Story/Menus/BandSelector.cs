/*
 * Keeps one cell of a row selected and reports each selection to its owner. BootSetup must come
 * first, as it maps the bands to cells and connects the buttons; Initialize then sets the callback
 * and fills the cells, and Select makes the first choice.
 */
namespace Lanelight.Story;

/// <summary>A row of band cells, of which one is selected.</summary>
public sealed class BandSelector : Component
{
    public sealed record PreloadCell(BandSelectorCell cell, uint bandId);

    Dictionary<uint, BandSelectorCell> cellMap = [];

    /// <summary>In the order in which they are shown.</summary>
    public required IReadOnlyList<PreloadCell> CellList { get; init; }

    public Action<BandSelectorCell>? OnSelectCell { get; set; }

    /// <summary>
    /// Null until something has been selected, and also before BootSetup has filled the map.
    /// </summary>
    public BandSelectorCell? CurrentSelectCell => cellMap.Values.FirstOrDefault(cell => cell.IsSelect);

    public BandSelectorCell? this[uint bandId] => cellMap.GetValueOrDefault(bandId);

    public void BootSetup()
    {
        OnSelectCell = null;
        // Throws if two entries share a band id.
        cellMap = CellList.ToDictionary(entry => entry.bandId, entry => entry.cell);
        foreach (var (cell, _) in CellList)
            cell.Button.Calls(() => selectCell(cell));
    }

    public void Initialize(bool isLogoLoad, Action<BandSelectorCell>? onSelectCell)
    {
        OnSelectCell = onSelectCell;
        foreach (var (cell, bandId) in CellList)
            cell.Setup(bandId, isLogoLoad);
    }

    /// <summary>A band without a cell selects the first.</summary>
    public void Select(uint selectBandId) => selectCell(this[selectBandId] ?? CellList[0].cell);

    /// <summary>
    /// Presses and Select both end here. The callback also runs when the selected cell is chosen
    /// again.
    /// </summary>
    void selectCell(BandSelectorCell selected)
    {
        foreach (var (cell, _) in CellList)
            cell.IsSelect = cell == selected;
        OnSelectCell?.Invoke(selected);
    }
}
