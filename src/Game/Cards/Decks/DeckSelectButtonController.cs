/*
 * Shows one deck's number as a button and reports a press with its index and deck id. The owner
 * calls Setup for the number and the callback, then sets two marks that don't depend on each
 * other: the crown of the main deck, and the look of the selected one. Show applies that look and
 * switches the button on or off along with it.
 */
namespace Lanelight.Cards;

/// <summary>One numbered button of the deck selector. That of the main deck wears a crown.</summary>
public sealed class DeckSelectButtonController : Component, ITemplate
{
    public delegate void OnClickDeckSelectDelegate(int buttonIndex, uint deckId);

    public const float Width = 108;

    const string NOT_SELECTED_DECK_BUTTON_NAME = "button_thin_small";
    const string SELECTED_DECK_BUTTON_NAME = "button_thin_small_active";

    public required VaskUIButton Button { get; init; }

    public required Label ButtonLabel { get; init; }

    public required Label ButtonIndexLabel { get; init; }

    public required SceneObject MainIcon { get; init; }

    public int ButtonIndex { get; private set; }

    /// <summary>
    /// Deck ids start at 1 and button indexes at 0, so index 0 stands for deck 1. The same number
    /// is printed on the button.
    /// </summary>
    public uint DeckId => (uint)ButtonIndex + 1;

    public OnClickDeckSelectDelegate? OnClickDeckSelectCallback { private get; set; }

    public static SceneObject Template()
    {
        var face = Picture("DeckSelectButton", NOT_SELECTED_DECK_BUTTON_NAME, Width, 46);
        // Three smaller than the face on each side, so the tint stays inside the button's edge.
        var pressed = Picture("Pressed", "box", Width - 6, 40).Tinted(Palette.Pink.WithAlpha(0.15f)).Hidden();
        var made = new DeckSelectButtonController
        {
            Button = face.Object.Add(new BoxCollider()).Put(new VaskUIButton { EnableWidget = pressed, ClickSE = ClickSEType.Decide1 }),
            ButtonLabel = Label("Word", Type.Caption, Word("word_band").Trim()).Within(50).At(-16, -1),
            ButtonIndexLabel = Label("Number", Type.Strong.Sized(23)).At(24, 0),
            MainIcon = Group("Main",
                Picture("Disc", "pill", 28, 28).Tinted(Palette.Sun),
                Picture("Crown", "thin_crown", 20, 20).Tinted(Palette.Ink)).At(8 - Width / 2, 20),
        };
        made.Button.Calls(made.OnClickDeckSelectButton);
        return face.Object.AddChildren(pressed, made.ButtonLabel, made.ButtonIndexLabel, made.MainIcon).Add(made);
    }

    /// <summary>
    /// Changes neither the crown nor the selected look, so a button that is given another deck
    /// needs both set again.
    /// </summary>
    public void Setup(int buttonIndex, OnClickDeckSelectDelegate callback)
    {
        (ButtonIndex, OnClickDeckSelectCallback) = (buttonIndex, callback);
        ButtonIndexLabel.Text = $"{DeckId}";
    }

    public void OnClickDeckSelectButton() => OnClickDeckSelectCallback?.Invoke(ButtonIndex, DeckId);

    /// <summary>
    /// Holds only until the look is next set, as Show writes the same switch:
    /// EnableNotSelectedDeckUI turns a disabled button on again.
    /// </summary>
    public void SetEnableButton(bool isEnabled) => Button.Enabled = isEnabled;

    /// <summary>
    /// The template doesn't hide the crown, so the buttons of other decks need DisableMainDeckUI.
    /// </summary>
    public void EnableMainDeckUI() => MainIcon.Active = true;

    public void DisableMainDeckUI() => MainIcon.Active = false;

    /// <summary>The selected deck can't be pressed again.</summary>
    public void EnableSelectedDeckUI() => Show(SELECTED_DECK_BUTTON_NAME, ColorUtility.GetVaskPinkColor(), isEnabled: false);

    public void EnableNotSelectedDeckUI() => Show(NOT_SELECTED_DECK_BUTTON_NAME, ColorUtility.GetVaskBlack(), isEnabled: true);

    void Show(string spriteName, Color ink, bool isEnabled)
    {
        WidgetUtil.SetButtonSprite(Button, spriteName);
        ButtonLabel.Color = ButtonIndexLabel.Color = ink;
        SetEnableButton(isEnabled);
    }
}
