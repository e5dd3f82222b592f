/*
 * Applies to the shared header what a screen's record asks for, and passes on calls from elsewhere
 * to it. As a screen is added, once its boot is done and before its parts show, setDisplayHeader
 * shows or hides the header, then setDisplayHeaderInformation sets its buttons and titles. Both
 * reach the header through Header(), which keeps the component it has found; without one, the
 * calls only log an error.
 */
namespace Lanelight.Frame;

partial class ScreenManager
{
    ScreenLayerHeader? headerLayer;

    public void ShowHeader(bool isAnimate) => Header()?.Show(isAnimate);

    public void HideHeader(bool isAnimate) => Header()?.Hide(isAnimate);

    /// <summary>Call it after a request that has changed the player's rank, coins, stars or live boosts.</summary>
    public void UpdateHeader() => Header()?.UpdateData();

    public void EnableHeaderButton() => Header()?.EnableButtons();

    public void DisableHeaderButton() => Header()?.DisableButtons();

    /// <summary>The back button goes back, as it does unless a screen asks for something else.</summary>
    public void SetBackButtonEventToDefault() => Header()?.SetBackButtonEventToDefault();

    public void SetHeaderBackButtonEvent(Action callbackEvent) => Header()?.SetBackButtonEvent(callbackEvent);

    ScreenLayerHeader? Header()
    {
        // Looks the header up again once the kept one is gone. The map has a component for it only
        // after the header screen was built, so an earlier call ends in the error below.
        if (!headerLayer.Exists())
            headerLayer = screenMap.GetValueOrDefault(MenuScreenType.Header)?.ScreenLayer as ScreenLayerHeader;
        if (headerLayer == null)
            Log.Error("[ScreenManager]ScreenLayerHeader is null");
        return headerLayer;
    }

    /// <summary>
    /// Unrelated matches neither branch, so the header stays as the screen before left it.
    /// </summary>
    void setDisplayHeader(ScreenLayerData data)
    {
        if (data.DisplayHeader is HeaderDisplay.Show or HeaderDisplay.ShowWithAnimation)
            ShowHeader(data.DisplayHeader == HeaderDisplay.ShowWithAnimation);
        else if (data.DisplayHeader is HeaderDisplay.Hide or HeaderDisplay.HideWithAnimation)
            HideHeader(data.DisplayHeader == HeaderDisplay.HideWithAnimation);
    }

    void setDisplayHeaderInformation(ScreenLayerData data)
    {
        // Unrelated is the zero value of all three enums, so a record that asks for nothing
        // returns before Header() could log an error in a scene without a header.
        if ((data.DisplayHeaderBackButton, data.DisplayHeaderScreenName, data.DisplayHeaderMenuButton) == default ||
            Header() is not { } header)
            return;

        if (data.DisplayHeaderBackButton == HeaderBackButtonDisplay.Show)
            header.ShowBackButton();
        else if (data.DisplayHeaderBackButton == HeaderBackButtonDisplay.Hide)
            header.HideBackButton();

        if (data.DisplayHeaderScreenName == HeaderScreenNameDisplay.Show)
        {
            header.SetScreenName(data.ScreenName);
            header.SetScreenSubName(data.ScreenSubName);
            header.ShowScreenName();
        }
        else if (data.DisplayHeaderScreenName == HeaderScreenNameDisplay.Hide)
        {
            header.HideScreenName();
        }

        // A record made by Page leaves this at Unrelated, so the menu button keeps its earlier
        // state.
        if (data.DisplayHeaderMenuButton == HeaderMenuButtonDisplay.Show)
            header.ShowMenuButton();
        else if (data.DisplayHeaderMenuButton == HeaderMenuButtonDisplay.Hide)
            header.HideMenuButton();
    }
}
