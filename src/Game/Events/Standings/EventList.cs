using System.Collections;

namespace Lanelight.Events;

/// <summary>A scrolling list of an event, whose rows are made a few at a time so that no step is long.</summary>
public abstract class EventList(float viewHeight) : Component
{
    /// <summary>Where every list begins, below the tabs.</summary>
    public const float Top = 194;

    Routine? building;

    /// <summary>At 16:9; the view grows with a higher window.</summary>
    public float ViewHeight => viewHeight;

    /// <summary>Whether the last build has come to its end.</summary>
    public bool IsBuilt { get; private set; }

    /// <summary>Hangs from the middle of the view's upper edge.</summary>
    protected SceneObject Rows { get; } = Group("Rows").At(0, viewHeight / 2);

    protected ScrollView View { get; private set; } = null!;

    /// <summary>Removes all rows, and goes back to the top.</summary>
    public void Initialize()
    {
        building?.Stop();
        IsBuilt = false;
        while (Rows.Children is [.., var last])
            last.DestroyNow();
        View.Stop();
        View.Move(-View.Object.Y);
    }

    /// <summary>The whole template of a list, with further parts that don't scroll.</summary>
    protected SceneObject Page(string name, float width, params SceneObject[] parts)
    {
        View = ScrollArea("List", width, ViewHeight, Rows);
        View.Object.Parent!.At(-10, Top - (ViewHeight / 2));
        return Group(name, [View.Grows().Object.Parent!, .. parts]).Add(this);
    }

    /// <param name="runner">Stays active, while the list may lie on a tab that isn't shown.</param>
    protected void Build(IEnumerator build, Component runner)
    {
        Initialize();
        building = runner.StartRoutine(Run());

        IEnumerator Run()
        {
            while (build.MoveNext())
            {
                View.ShowBar();
                yield return null;
            }
            View.ShowBar();
            IsBuilt = true;
        }
    }

    /// <summary>Makes a row with its middle so far below the top of the list.</summary>
    protected T AddRow<T>(float x, float down, string name = "cell") where T : Component, ITemplate
    {
        var row = WidgetUtil.InstantiateTemplate(T.Template, Rows, name).At(x, -down);
        foreach (var collider in row.GetAllBelow<BoxCollider>(withInactive: true))
            collider.Object.Add(new DragToScroll { View = View });
        return row.Get<T>()!;
    }
}
