using System.Numerics;

namespace Lanelight.Cards;

/// <summary>
/// The thumbnail as a cell of a list: it follows the selection of its row. Without a selection cursor it shows a tick of its
/// own; a cursor is one object for the whole list, and sits on the thumbnail that claimed it last.
/// </summary>
partial class CardThumbnail
{
    (SceneObject Object, Vector2 Position)? selectionCursor;
    (SceneObject Object, Vector2 Position)? leaderCursor;
    SceneObject? usedCursor;

    public SituationData? SituationData { get; private set; }

    public void Setup(SituationData cardSituation, Action<CardThumbnail>? onClick, Action<CardThumbnail>? onLongTap)
    {
        DestroyView();
        SituationData = cardSituation;
        cardSituation.isSelectedChanged += OnSelectionChanged;
        var owned = cardSituation.UserSituation;
        Setup(owned.situationId, cardSituation.CharacterSituation.characterId, owned.illust, onClick, onLongTap);

        ShowSelection(cardSituation.IsSelected);
        Claim(leaderCursor, cardSituation.IsLeader);
        usedCursor?.Active = cardSituation.IsUsed;
    }

    /// <summary>Shows an empty ring where the tick will be.</summary>
    public void SetupSelectMode() => SelectedPointer.Active = true;

    public void SetupSelectionCursor(SceneObject selectionCursor, Vector2 cursorPosition) =>
        this.selectionCursor = (selectionCursor, cursorPosition);

    public void SetupLeaderCursor(SceneObject leaderCursor, Vector2 cursorPosition) => this.leaderCursor = (leaderCursor, cursorPosition);

    /// <summary>Gives it a mark of its own, for rows that are in the deck.</summary>
    public void SetupUsedCursor(Func<SceneObject> usedCursorTemplate, Vector2 cursorPosition, float cursorScale)
    {
        usedCursor?.Destroy();
        usedCursor = WidgetUtil.InstantiateTemplate(usedCursorTemplate, Object, "UsedCursor")
            .At(cursorPosition.X, cursorPosition.Y).Sized(cursorScale).Hidden();
    }

    public bool IsSelected() => SituationData?.IsSelected ?? false;

    /// <summary>Turns the row's selection over; forced, it only selects.</summary>
    public void Select(bool isForceSelect)
    {
        if (!isForceSelect || !IsSelected())
            SituationData?.Select();
    }

    /// <summary>Stops following the row.</summary>
    public void DestroyView() => SituationData?.isSelectedChanged -= OnSelectionChanged;

    protected override void OnDestroy()
    {
        DestroyView();
        base.OnDestroy();
    }

    void OnSelectionChanged(bool isSelected)
    {
        ShowSelection(isSelected);
        if (!SelectedOnPointer.ActiveInScene)
            return;
        SelectedOnPointer.Sized(1.1f);
        SelectedOnPointer.ScaleTo(1, 0.18f, Ease.BackOut).Named("Tick");
    }

    void ShowSelection(bool isSelected)
    {
        SelectedOnPointer.Active = isSelected && selectionCursor == null;
        Claim(selectionCursor, isSelected);
    }

    /// <summary>A cursor that has moved on to another thumbnail isn't this one's to hide.</summary>
    void Claim((SceneObject Object, Vector2 Position)? cursor, bool isWanted)
    {
        if (cursor is not var (shared, position))
            return;
        if (isWanted)
        {
            shared.SetParent(Object);
            shared.At(position.X, position.Y).Jump();
        }
        if (shared.Parent == Object)
            shared.Active = isWanted;
    }
}
