using System.Numerics;

namespace Lanelight.Frame;

/// <summary>
/// Lets a part that was laid out for 16:9 follow a higher window. It reports by how many units the view's height has changed:
/// when the part is first shown, and whenever the window changes its shape.
/// </summary>
public sealed class FollowsHeight(Action<float> onChange) : Component
{
    /// <summary>The view's height at 4:3.</summary>
    public const float Highest = 1000;

    float followed = ScreenManager.ACTIVE_HEIGHT_16_9;

    protected override void OnEnable()
    {
        Display.Resized += Follow;
        Follow();
    }

    protected override void OnDisable() => Display.Resized -= Follow;

    void Follow()
    {
        // Even heights keep both edges of a centred part on whole units.
        var height = 2 * MathF.Round(Display.ActiveHeight / 2);
        if (height == followed)
            return;
        onChange(height - followed);
        followed = height;
    }
}

partial class Templates
{
    /// <summary>Lets a part keep its distance from the view's upper edge in a higher window.</summary>
    public static SceneObject KeepsTop(this SceneObject part) => part.MovesWithHeight(0.5f);

    public static T KeepsTop<T>(this T part) where T : Component
    {
        part.Object.KeepsTop();
        return part;
    }

    /// <summary>Lets a part keep its distance from the view's lower edge in a higher window.</summary>
    public static SceneObject KeepsBottom(this SceneObject part) => part.MovesWithHeight(-0.5f);

    public static T KeepsBottom<T>(this T part) where T : Component
    {
        part.Object.KeepsBottom();
        return part;
    }

    /// <summary>Lets a part rise by a share of what the view is higher than at 16:9.</summary>
    public static SceneObject MovesWithHeight(this SceneObject part, float share) => part.Add(new FollowsHeight(more =>
    {
        part.Y += more * share;
        part.Jump();
    }));

    /// <summary>
    /// Lets a widget grow around its middle in a higher window, so that it keeps its distances from the view's upper and lower edge.
    /// </summary>
    public static T Grows<T>(this T widget) where T : Widget
    {
        widget.Object.Add(new FollowsHeight(more => widget.Height += more));
        return widget;
    }

    /// <summary>The same for a <see cref="ScrollArea"/>. Its group keeps the top, with the contents and all else that was added.</summary>
    public static ScrollView Grows(this ScrollView view)
    {
        var (area, rail) = (view.Object.Parent!, view.Bar!.Track);
        var touch = area.Child("Touch")!.Get<BoxCollider>()!;
        area.KeepsTop();
        rail.Grows().KeepsBottom();
        // By now the rail has its new length.
        rail.Object.Add(new FollowsHeight(_ => view.ShowBar()));
        area.Child("Edges")?.Child("Lower")!.MovesWithHeight(-1);
        view.Object.Add(new FollowsHeight(more =>
        {
            var (growth, drop) = (new Vector2(0, more), new Vector2(0, more / 2));
            (view.Panel.ClipSize, view.Panel.ClipCenter) = (view.Panel.ClipSize + growth, view.Panel.ClipCenter - drop);
            (touch.Size, touch.Offset) = (touch.Size + growth, touch.Offset - drop);
            rail.Get<BoxCollider>()!.Size += growth;
            view.RestrictWithinBounds();
        }));
        return view;
    }

    public static DynamicScrollView Grows(this DynamicScrollView list)
    {
        list.Container.ScrollView.Grows();
        return list;
    }
}
