/*
 * Switches one place of the room between an empty and a filled look. Init numbers the cell and
 * empties it; SetUserInfo has the base class load the card and turns to the matched look only when
 * that is done; SetupEmpty goes back. Both directions end in setMatchingState, which keeps
 * MatchingState, the visible parts and the blinking in step.
 */
using Lanelight.Client;

namespace Lanelight.MultiLive;

/// <summary>One of the five places of a room that is filling: free, or a member with card and title.</summary>
public sealed class MatchingUserCell : MultiPlayCardThumbnailUserCell, ITemplate
{
    public enum MatchingStateType { NotMatching, Matched }

    const string USER_INDEX_BACKGROUND_SPRITE_BASE = "bg_user_index_";
    const float DropHeight = 90, DropSeconds = 0.35f;

    readonly SceneObject notMatchingUIRoot = MatchingSpriteAnimator.Template().At(0, RoomStage.CardY);
    readonly SceneObject degreeThumbnailRoot = Group("Title").At(2, RoomStage.PlateY - 17).Sized(0.74f);
    readonly Sprite userIndexBackgroundSprite = Picture("Index", "bg_user_index_1", 96, 26).At(-50, RoomStage.PlateY + 46);
    readonly Label userIndexLabel = Label("Label", Type.Strong.Sized(15).In(Palette.Paper)).Within(78);
    /// <summary>
    /// Null until a member with a known title has been set.
    /// </summary>
    DegreeThumbnail? degreeThumbanil;

    public MatchingStateType MatchingState { get; private set; }

    public static SceneObject Template()
    {
        var cell = new MatchingUserCell();
        cell.userIndexBackgroundSprite.Object.AddChild(cell.userIndexLabel);
        return Group("MatchingUserCell", [.. cell.Parts, cell.notMatchingUIRoot, cell.degreeThumbnailRoot, cell.userIndexBackgroundSprite])
            .Add(cell);
    }

    /// <summary>
    /// Display orders count from 0 and labels from 1, so order 0 becomes player 1 with
    /// bg_user_index_1.
    /// </summary>
    public void Init(int displayOrder)
    {
        userIndexLabel.Text = Word("word_player") + (displayOrder + 1);
        userIndexBackgroundSprite.ImageName = USER_INDEX_BACKGROUND_SPRITE_BASE + (displayOrder + 1);
        SetupEmpty(displayOrder);
    }

    public void SetupEmpty(int displayOrder)
    {
        (syncUserInfo, userNameLabel.Text) = (null, "");
        setupCellSprite(displayOrder);
        cellBackgroundSprite.ImageName = "bg_user_empty";
        // Only the card is destroyed here. The title is merely hidden with its root, and the next
        // SetUserInfo replaces it.
        cardThumbnail?.Object.Destroy();
        cardThumbnail = null;
        setMatchingState(MatchingStateType.NotMatching);
    }

    /// <summary>The cell counts as matched once the card has loaded.</summary>
    public override void SetUserInfo(VaskSyncMatchingUserInfo syncUserInfo, uint level, int displayOrder,
        Action<ItemElement>? onFinishLoadThumbnail = null)
    {
        base.SetUserInfo(syncUserInfo, level, displayOrder, element =>
        {
            // Set before the caller's callback runs, so that the callback already finds the cell
            // matched.
            setMatchingState(MatchingStateType.Matched);
            onFinishLoadThumbnail?.Invoke(element);
        });
        // Puts the card 90 above its place, from where it drops to CardY in 0.35 seconds.
        cardThumbnailRoot.At(0, RoomStage.CardY + DropHeight).Jump();
        cardThumbnailRoot.MoveTo(new(0, RoomStage.CardY, 0), DropSeconds, Ease.BackOut);

        // The cell can be filled again without being emptied, so the old title has to go or two
        // would lie on each other.
        degreeThumbanil?.Object.Destroy();
        // An id that isn't a number, or that the master data doesn't know, leaves the member
        // without a title.
        degreeThumbanil = uint.TryParse(syncUserInfo.DegreeId, out var id) && MasterDataManager.Instance.GetMasterDegree(id) != null
            ? PlayerResourceUtility.CreateDegreeImageBody(id, degreeThumbnailRoot, ThumbnailBase.ThumbnailSizeType.M)
            : null;
    }

    /// <summary>
    /// Has to be called after each SetUserInfo, which makes a new title; without a title it does
    /// nothing.
    /// </summary>
    public void RegisterOnClickDegreeEvent(Action<DegreeThumbnail> onClick, Action<DegreeThumbnail> onLongTap) =>
        degreeThumbanil?.RegisterClickCallback(onClick, onLongTap);

    /// <summary>The blinking plate tells which look is on, so that neither starts again.</summary>
    void setMatchingState(MatchingStateType state)
    {
        var isMatched = state == MatchingStateType.Matched;
        (MatchingState, notMatchingUIRoot.Active, degreeThumbnailRoot.Active) = (state, !isMatched, isMatched);
        // An enabled tween stands for the empty look, so emptying an already empty cell leaves its
        // blinking undisturbed.
        if (isMatched && stateTweenAlpha.Enabled)
            playStateReadyAnimation(Word("multiPlay_userCell_waitingState"));
        else if (!isMatched && !stateTweenAlpha.Enabled)
            playStateNotReadyAnimation(Word("multiPlay_userCell_waitingEmptyState"));
    }
}
