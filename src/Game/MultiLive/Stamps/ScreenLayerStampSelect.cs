using Lanelight.Protocol;

namespace Lanelight.MultiLive;

/// <summary>The overlay with the stamp window. It stays over the screens of a room until one of them removes it.</summary>
public sealed class ScreenLayerStampSelect : ScreenLayer, IMenuScreen, IStampSelect<SocketStampData>
{
    const MenuScreenType Self = MenuScreenType.MultiPlayStampSelect;

    public static ScreenLayerData Record { get; } = new(Self, DisplayLayerType.Layer_Header, Template) { EnableTapScreenAnimation = true };

    public required StampSelector Selector { get; init; }

    public Action<SocketStampData>? OnReceiveStamp { get => Selector.OnReceiveStamp; set => Selector.OnReceiveStamp = value; }

    /// <summary>Adds the overlay unless it shows, and passes all stamps to the caller, the player's own too.</summary>
    public static ScreenLayerStampSelect Open(Action<SocketStampData> onReceiveStamp)
    {
        ScreenManager.Instance.AddScreen(Self);
        return ScreenManager.Instance.InitStampSelect<ScreenLayerStampSelect, SocketStampData>(onReceiveStamp)!;
    }

    /// <summary>Removes the overlay if it shows.</summary>
    public static new void Remove() => ScreenManager.Instance.RemoveScreen(Self);

    protected override void OnInitComponent() => Selector.Initialize();

    static SceneObject Template()
    {
        var window = StampSelector.Template();
        return Group("StampSelect", window).Add(new Panel()).Add(new ScreenLayerStampSelect { Selector = window.Get<StampSelector>()! });
    }
}
