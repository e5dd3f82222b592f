namespace Lanelight.Frame;

/// <summary>
/// Holds the edges of a widget at places of the view, each at a side, in the middle or at a share of the way, and so many
/// units on from there. New values count when the component is switched on again.
/// </summary>
public sealed class CameraAnchorSetting : Component
{
    public enum eVerticalAnchorBaseType { None, Top, Center, Bottom, Custom }

    public enum eHorizonAnchorBaseType { None, Left, Center, Right, Custom }

    public required Widget TargetWidget { get; set; }

    /// <summary>None leaves the edge alone. The relative value is the share of a custom base, from the left or from below.</summary>
    public eHorizonAnchorBaseType AnchorBaseLeft { get; set; }
    public float RelativeLeft { get; set; }
    public int AbsoluteLeft { get; set; }

    public eHorizonAnchorBaseType AnchorBaseRight { get; set; }
    public float RelativeRight { get; set; }
    public int AbsoluteRight { get; set; }

    public eVerticalAnchorBaseType AnchorBaseBottom { get; set; }
    public float RelativeBottom { get; set; }
    public int AbsoluteBottom { get; set; }

    public eVerticalAnchorBaseType AnchorBaseTop { get; set; }
    public float RelativeTop { get; set; }
    public int AbsoluteTop { get; set; }

    protected override void OnEnable() => setupAnchors();

    void setupAnchors()
    {
        var anchors = TargetWidget.Get<Anchors>() ?? TargetWidget.Object.Put(new Anchors());
        anchors.Top = At(AnchorBaseTop, RelativeTop, AbsoluteTop) ?? anchors.Top;
        anchors.Bottom = At(AnchorBaseBottom, RelativeBottom, AbsoluteBottom) ?? anchors.Bottom;
        anchors.Left = At(AnchorBaseLeft, RelativeLeft, AbsoluteLeft) ?? anchors.Left;
        anchors.Right = At(AnchorBaseRight, RelativeRight, AbsoluteRight) ?? anchors.Right;
        anchors.Refresh();
    }

    static Edge? At(eVerticalAnchorBaseType side, float relative, int absolute) => side switch
    {
        eVerticalAnchorBaseType.None => null,
        eVerticalAnchorBaseType.Top => new Edge(1, absolute),
        eVerticalAnchorBaseType.Center => new Edge(0.5f, absolute),
        eVerticalAnchorBaseType.Bottom => new Edge(0, absolute),
        _ => new Edge(relative, absolute),
    };

    static Edge? At(eHorizonAnchorBaseType side, float relative, int absolute) => side switch
    {
        eHorizonAnchorBaseType.None => null,
        eHorizonAnchorBaseType.Left => new Edge(0, absolute),
        eHorizonAnchorBaseType.Center => new Edge(0.5f, absolute),
        eHorizonAnchorBaseType.Right => new Edge(1, absolute),
        _ => new Edge(relative, absolute),
    };
}
