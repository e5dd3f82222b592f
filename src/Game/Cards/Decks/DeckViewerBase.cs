using Lanelight.Protocol;
using static Lanelight.Cards.DeckSelectButtonController;
using static Lanelight.Protocol.GameDefine;

namespace Lanelight.Cards;

/// <summary>A screen with a deck viewer. The slot screen hands it the edited deck before it goes back to it.</summary>
public interface IDeckScreen
{
    /// <summary>Says which deck the next visit shows first; there is none in an empty slot.</summary>
    void Setup(uint deckId, UserDeck? editDeck);
}

/// <summary>
/// Shows one of the player's ten decks, with the selector that leads to the others. A screen calls <see cref="Init"/> at each
/// entry and <see cref="DestoryDeckSelectButton"/> at each exit.
/// </summary>
public abstract class DeckViewerBase : Component
{
    /// <summary>The life that every deck begins a play with.</summary>
    protected const string Life = "1000";

    Action<CardThumbnail>? onClickThumbnailCallback;
    Action<CardThumbnail>? onLongTapThumbnailCallback;
    OnClickDeckSelectDelegate? onClickDeckSelectCallback;

    public required Label DeckNameLabel { get; init; }

    public required DeckMemberThumbnailController MemberThumbnailController { get; init; }

    public required DeckSelector DeckSelector { get; init; }

    public int SelectedDeckIndex => DeckSelector.SelectedDeckIndex;

    public uint SelectedDeckId => DeckSelector.SelectedDeckId;

    /// <summary>None in an empty slot.</summary>
    public UserDeck? SelectedDeck => DeckUtility.GetUserDeckData(SelectedDeckId);

    /// <summary>In an empty slot, the name that a new deck there would get.</summary>
    public string DeckName => DeckNameLabel.Text;

    /// <summary>Selects a slot and shows the deck that is given for it.</summary>
    public void Init(uint initDeckId, UserDeck? initialDeck, Action<CardThumbnail>? onClickThumbnail,
        Action<CardThumbnail>? onLongTapThumbnail)
    {
        (onClickThumbnailCallback, onLongTapThumbnailCallback) = (onClickThumbnail, onLongTapThumbnail);
        MemberThumbnailController.Init(onClickThumbnail, onLongTapThumbnail);
        DeckSelector.Init(initDeckId, onClickDeckSelectButton);
        SetDeckInfo(initialDeck);
        onInitCallback();
    }

    /// <summary>The callback comes when the player has chosen another deck and the viewer shows it.</summary>
    public void RegisterOnClickDeckSelectCallback(OnClickDeckSelectDelegate callback) => onClickDeckSelectCallback = callback;

    public void SetDeckInfo(UserDeck? userDeck)
    {
        if (userDeck == null)
        {
            SetupNotExistDeckInfo();
            return;
        }
        foreach (var (index, id) in DeckUtility.GetDeckCharacterSituationIdArray(userDeck).Index())
            MemberThumbnailController.LoadThumbnail(index, id, ThumbnailBase.ThumbnailSizeType.M, onClickThumbnailCallback,
                onLongTapThumbnailCallback);
        DeckNameLabel.Text = userDeck.deckName ?? "";
        onSetupDeckInfoCallback(userDeck);
    }

    public void SetupNotExistDeckInfo()
    {
        MemberThumbnailController.HideThumbnailAll();
        DeckNameLabel.Text = $"{Word("word_band")}{SelectedDeckId}";
        onSetupNotExistDeckInfoCallback();
    }

    public DeckMemberType GetThumbnailMemberType(CardThumbnail thumbnail) => MemberThumbnailController.GetThumbnailMemberType(thumbnail);

    public void DestoryDeckSelectButton() => DeckSelector.DestoryDeckSelectButton();

    protected virtual void onInitCallback() { }

    protected virtual void onSetupDeckInfoCallback(UserDeck currentDeck) { }

    protected virtual void onSetupNotExistDeckInfoCallback() { }

    /// <summary>Comes after the hook of the deck that has been chosen, or of its empty slot.</summary>
    protected virtual void onClickDeckSelectButtonCallback(int buttonIndex, uint deckId) =>
        onClickDeckSelectCallback?.Invoke(buttonIndex, deckId);

    /// <summary>A heart, "Life" and the number, from the row's place to the right.</summary>
    protected static SceneObject LifeRow(Label value, float width) => Group("Life",
        Picture("Heart", "thin_heart", 24, 24).Tinted(Palette.Mint).At(11, 0),
        Label("Name", Type.Strong.Sized(17).In(Palette.Ink2), Word("deck_life")).ToTheRight().At(30, 0),
        value.ToTheLeft().At(width, 0));

    void onClickDeckSelectButton(int buttonIndex, uint deckId)
    {
        SetDeckInfo(SelectedDeck);
        onClickDeckSelectButtonCallback(buttonIndex, deckId);
    }
}
