using System.Numerics;

namespace Lanelight.Engine;

/// <summary>Makes the scroll view above rest only with one of this object's children in its middle.</summary>
public sealed class CenterOnChild : Component
{
    /// <summary>Faster than this, in units a step, a drag goes on to the next child.</summary>
    const float Swift = 6;

    /// <summary>Called when a child has come to rest in the middle.</summary>
    public Action<SceneObject>? OnCenter { get; set; }

    /// <summary>The child that stands in the middle, or is on its way there.</summary>
    public SceneObject? Centered { get; private set; }

    ScrollView? View => Object.GetAbove<ScrollView>();

    /// <summary>Scrolls until a child stands in the middle.</summary>
    public void Center(SceneObject child)
    {
        Centered = child;
        if (View is { } view)
            view.Glide(-FromMiddle(view, child));
    }

    protected internal override void OnEnable()
    {
        if (View is not { } view)
            return;
        (view.Aim, view.AimOn) = (Aim, AimOn);
        view.OnStop += Report;
    }

    protected internal override void OnDisable()
    {
        if (View is not { } view)
            return;
        (view.Aim, view.AimOn) = (null, null);
        view.OnStop -= Report;
    }

    float Aim(float speed)
    {
        if (View is not { } view)
            return 0;
        Centered = Nearest(view, speed) ?? Nearest(view, 0);
        return Centered == null ? 0 : -FromMiddle(view, Centered);
    }

    float AimOn(int places)
    {
        if (View is not { } view || (Centered ?? Nearest(view, 0)) is not { } next)
            return 0;
        for (; places != 0 && Neighbour(view, next, places) is { } further; places -= Math.Sign(places))
            next = further;
        Centered = next;
        return -FromMiddle(view, next);
    }

    SceneObject? Neighbour(ScrollView view, SceneObject of, int side)
    {
        SceneObject? nearest = null;
        var shortest = float.MaxValue;
        foreach (var child in Object.ChildrenList)
        {
            var apart = (FromMiddle(view, child) - FromMiddle(view, of)) * Math.Sign(side);
            if (child.Active && apart > 0 && apart < shortest)
                (nearest, shortest) = (child, apart);
        }
        return nearest;
    }

    /// <summary>The child that is closest to the middle; of those that still come, when the content moves on.</summary>
    SceneObject? Nearest(ScrollView view, float speed)
    {
        SceneObject? nearest = null;
        var shortest = float.MaxValue;
        foreach (var child in Object.ChildrenList)
        {
            var away = FromMiddle(view, child);
            if (!child.Active || (MathF.Abs(speed) > Swift && away * speed >= 0) || MathF.Abs(away) >= shortest)
                continue;
            (nearest, shortest) = (child, MathF.Abs(away));
        }
        return nearest;
    }

    void Report()
    {
        if (Centered.Exists())
            OnCenter?.Invoke(Centered);
    }

    internal static float FromMiddle(ScrollView view, SceneObject child)
    {
        var place = view.Object.ToLocal(child.WorldPosition);
        var away = new Vector2(place.X, place.Y) - view.Panel.FinalClip.Center;
        return view.IsHorizontal ? away.X : away.Y;
    }
}

/// <summary>A row of equal children without an end: who leaves the view on one side comes in again on the other.</summary>
public sealed class EndlessRow : Component
{
    public float ItemSize { get; set; } = 100;

    /// <summary>Puts the children in a row again, in their order.</summary>
    public void Sort()
    {
        if (Object.GetAbove<ScrollView>() is not { } view)
            return;
        for (var i = 0; i < Object.Children.Count; i++)
            Object.Children[i].Position = view.IsHorizontal ? new(i * ItemSize, 0, 0) : new(0, -i * ItemSize, 0);
        Wrap(view);
    }

    protected internal override void OnStart()
    {
        if (Object.GetAbove<ScrollView>() is { } view)
            view.IsEndless = true;
    }

    protected internal override void OnLateUpdate()
    {
        if (Object.GetAbove<ScrollView>() is { } view)
            Wrap(view);
    }

    void Wrap(ScrollView view)
    {
        var length = ItemSize * Object.Children.Count;
        if (Object.Children.Count < 2)
            return;
        foreach (var child in Object.ChildrenList)
        {
            var rounds = MathF.Round(CenterOnChild.FromMiddle(view, child) / length);
            if (rounds == 0)
                continue;
            child.Position -= (view.IsHorizontal ? Vector3.UnitX : Vector3.UnitY) * rounds * length;
            child.Jump();
        }
    }
}
