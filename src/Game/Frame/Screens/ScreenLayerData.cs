namespace Lanelight.Frame;

public enum ScreenInAnimType { None, SlideIn_Left, SlideIn_Right, SlideIn_Top, SlideIn_Bottom, AlphaIn, ScaleIn, Original }

public enum ScreenOutAnimType { None, SlideOut_Left, SlideOut_Right, SlideOut_Top, SlideOut_Bottom, AlphaOut, ScaleOut, Original }

public enum HeaderDisplay { Unrelated, Show, ShowWithAnimation, Hide, HideWithAnimation }

public enum HeaderBackButtonDisplay { Unrelated, Show, Hide }

public enum HeaderMenuButtonDisplay { Unrelated, Show, Hide }

public enum HeaderScreenNameDisplay { Unrelated, Show, Hide }

/// <summary>The record of a screen: where and how it shows. "Original" animations are the screen's own.</summary>
public sealed record ScreenLayerData(MenuScreenType ScreenType, DisplayLayerType DisplayLayer, Func<SceneObject> ScreenTemplate)
{
    public ScreenInAnimType StartAnimationType { get; init; }
    public ScreenOutAnimType ExitAnimationType { get; init; }

    /// <summary>What the header does when the screen opens.</summary>
    public HeaderDisplay DisplayHeader { get; init; }
    public HeaderBackButtonDisplay DisplayHeaderBackButton { get; init; }
    public HeaderMenuButtonDisplay DisplayHeaderMenuButton { get; init; }
    public HeaderScreenNameDisplay DisplayHeaderScreenName { get; init; }

    /// <summary>Keys of the header's title and sub-title.</summary>
    public string ScreenName { get; init; } = "";
    public string ScreenSubName { get; init; } = "";

    /// <summary>Lets the player tap while the screen boots and moves.</summary>
    public bool EnableTapScreenAnimation { get; init; }

    /// <summary>The usual record: a screen that fades in and out, below a header with its title and the back button.</summary>
    public static ScreenLayerData Page(MenuScreenType type, Func<SceneObject> template, string titleKey) =>
        new(type, DisplayLayerType.Layer_UI, template)
        {
            StartAnimationType = ScreenInAnimType.AlphaIn,
            ExitAnimationType = ScreenOutAnimType.AlphaOut,
            DisplayHeader = HeaderDisplay.Show,
            DisplayHeaderBackButton = HeaderBackButtonDisplay.Show,
            DisplayHeaderScreenName = HeaderScreenNameDisplay.Show,
            ScreenName = titleKey,
        };
}

/// <summary>
/// Makes a screen known: a class that implements it is found when the menus open, and needs to be entered nowhere else.
/// </summary>
public interface IMenuScreen
{
    static abstract ScreenLayerData Record { get; }
}
