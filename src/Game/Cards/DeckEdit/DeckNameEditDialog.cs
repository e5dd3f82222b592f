/*
 * Renames one deck through a single text field. Template builds the window and wires the field's
 * submit event; Init must then supply the deck's id, its present name and the opener's callback
 * before OK is pressed. OK passes the name rules to reach Store, which writes the name to the deck
 * on the device or sends an edit request. Either way OnStored tells the opener, shows a notice and
 * leads to the dialog closing.
 */
using System.Collections;
using Lanelight.Client;
using Lanelight.Home;
using Lanelight.Protocol;

namespace Lanelight.Cards;

/// <summary>Asks for a deck's name, and stays open until that is stored or the player cancels.</summary>
public sealed class DeckNameEditDialog : SelectableCommonDialog, ITemplate
{
    const int Longest = GameDefine.DECK_NAME_LENGTH;
    const float FieldWidth = 520, CloseDelay = 0.2f;

    uint deckId;

    public required TextInput DeckNameInput { get; init; }

    public Action? OnSucceedUpdateDeckNameCallback { get; private set; }

    /// <summary>
    /// Built on first use, because the input it wraps is only assigned by the object initializer.
    /// </summary>
    NameField CheckedName => field ??= new(DeckNameInput, Longest);

    public static new SceneObject Template()
    {
        var dialog = new DeckNameEditDialog { DeckNameInput = WrittenText.CountedField("Name", FieldWidth, Longest) };
        dialog.DeckNameInput.OnSubmit = dialog.OnSubmitInput;
        return Window(dialog, DialogSize.S, "dialog_deckEditBandName_title", dialog.DeckNameInput);
    }

    public void Init(uint deckId, string deckName, Action onSucceedUpdateDeckName)
    {
        (this.deckId, OnSucceedUpdateDeckNameCallback) = (deckId, onSucceedUpdateDeckName);
        // The old name is both the editable text and the input's default text.
        DeckNameInput.Value = DeckNameInput.DefaultText = deckName;
    }

    /// <summary>
    /// Submitting from the keyboard only checks the name; storing it takes the OK button.
    /// </summary>
    public void OnSubmitInput() => checkInputValid();

    protected override void onFinishOpenAnimationCallback() => DeckNameInput.KeepsFocus = DeckNameInput.IsFocused = true;

    protected override void OnPressOKButton() => CheckedName.Confirm(Store);

    protected override void OnPressCancelButton()
    {
        CheckedName.Cancel();
        base.OnPressCancelButton();
    }

    bool checkInputValid() => CheckedName.PassesRules();

    /// <summary>An unfinished main deck exists only on the device; its name goes to the server with its last member.</summary>
    void Store(string name)
    {
        var deck = DeckUtility.GetUserDeckData(deckId);
        if (deck != null && deck == DeckUtility.GetMainUserDeck() && !DeckUtility.IsExistAllMemberInDeck(deck))
        {
            // The name is set before OnStored, so the opener's callback already reads the new one.
            deck.deckName = name;
            OnStored();
            Close();
            return;
        }
        new EditUserDeckAPI(EditUserDeckAPI.RequestFor(deck, name), deckId)
            .Save(OnStored, APICoreParam.AfterErrorDetectionType.RetryCancel, APICoreParam.AfterInterruptionType.Stay);
    }

    void OnStored()
    {
        OnSucceedUpdateDeckNameCallback?.Invoke();
        // Keeps OK from storing again while the notice is up and the closing delay runs.
        OkButton.Enabled = false;
        Dialogs.Tell("dialog_bandNameChange_title", "dialog_bandNameChange_message", () =>
        {
            // On the device-only path Close has been called before the notice is answered, so the
            // dialog may be gone by now, and a routine needs a living object.
            if (this.Exists())
                StartRoutine(CloseSoon());
        }, layer: DisplayLayerType.Layer_DialogTop);
    }

    IEnumerator CloseSoon()
    {
        yield return Wait.Seconds(CloseDelay);
        Close();
    }
}
