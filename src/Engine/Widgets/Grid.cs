using System.Numerics;

namespace Lanelight.Engine;

public enum GridArrangement { Horizontal, Vertical }

/// <summary>
/// Puts its children into cells, in their order: the first one's middle lies at the grid's own place, the next follow
/// to the right or downwards. It does so once when it starts, and whenever it is asked.
/// </summary>
public sealed class Grid : Component
{
    bool isDue = true;

    public GridArrangement Arrangement { get; set; }

    public float CellWidth { get; set; } = 200;

    public float CellHeight { get; set; } = 200;

    /// <summary>How many cells a line has; 0 for a single line.</summary>
    public int CellsPerLine { get; set; }

    /// <summary>Whether inactive children keep their cells.</summary>
    public bool CountsInactive { get; set; }

    /// <summary>Adds a child and lays the grid out anew.</summary>
    public void Add(SceneObject child)
    {
        Object.AddChild(child);
        Reposition();
    }

    /// <summary>Lays the grid out now, also when it is switched off.</summary>
    public void Reposition()
    {
        isDue = false;
        var cell = 0;
        foreach (var child in Object.Children)
            if (child.Active || CountsInactive)
                child.Position = new Vector3(PlaceOf(cell++), child.Z);
    }

    public Vector2 PlaceOf(int cell)
    {
        var (along, across) = CellsPerLine > 0 ? (cell % CellsPerLine, cell / CellsPerLine) : (cell, 0);
        var (column, row) = Arrangement == GridArrangement.Horizontal ? (along, across) : (across, along);
        return new Vector2(column * CellWidth, -row * CellHeight);
    }

    protected internal override void OnStart() => RepositionIfDue();

    /// <summary>A grid that was made during this step's updates has not started yet.</summary>
    protected internal override void OnLateUpdate() => RepositionIfDue();

    void RepositionIfDue()
    {
        if (isDue)
            Reposition();
    }
}
