/*
 * Fills a cell from a member's snapshot and switches its state plate between waiting and ready.
 * Derived cells build their template from Parts, call SetUserInfo for the member, and play one of
 * the two state animations. Both tweeners work on the same plate, so each animation stops the
 * other and undoes what that one changed: the colour after blinking, the scale after popping.
 */
using System.Numerics;
using Lanelight.Cards;

namespace Lanelight.MultiLive;

/// <summary>A member's place on the screens that wait for everybody: leader card, podium, name, and whether the member is ready.</summary>
public abstract class MultiPlayCardThumbnailUserCell : Component
{
    const string CELL_SPRITE_NAME_BASE = "bg_user_";
    const string USER_STATE_NG_SPRITE_NAME = "bg_user_status_ng", USER_STATE_OK_SPRITE_NAME = "bg_user_status_ok";

    protected readonly Sprite podium = RoomStage.Podium();
    protected readonly SceneObject cardThumbnailRoot = RoomStage.CardRoot();
    protected readonly Sprite cellBackgroundSprite = RoomStage.NamePlate();
    protected readonly Label userNameLabel = RoomStage.NameLabel();
    protected readonly Sprite stateBackgroundSprite = Picture("State", USER_STATE_NG_SPRITE_NAME, 124, 30).At(0, RoomStage.CardY + 126);
    protected readonly Label stateLabel = Label("Label", Type.Strong.Sized(17)).Within(100);
    protected readonly AlphaTweener stateTweenAlpha =
        new() { To = 0.7f, Duration = 0.7f, Curve = Ease.QuadInOut, Loop = LoopMode.PingPong, Enabled = false };
    protected readonly ScaleTweener stateTweenScale = new() { From = new(1.5f), Duration = 0.25f, Curve = Ease.BackOut, Enabled = false };
    protected CardThumbnail? cardThumbnail;
    protected VaskSyncMatchingUserInfo? syncUserInfo;

    /// <summary>
    /// Both tweeners sit on the state plate and start disabled, so the plate is still until a state
    /// is played.
    /// </summary>
    protected MultiPlayCardThumbnailUserCell() =>
        stateBackgroundSprite.Object.AddChild(stateLabel).Add(stateTweenAlpha).Add(stateTweenScale);

    /// <summary>0 in a cell that holds no member.</summary>
    public ulong UserId => syncUserInfo?.NumericalUserId ?? 0;

    public string UserName => syncUserInfo?.userName ?? "";

    /// <summary>For the template of a derived cell, from back to front.</summary>
    protected SceneObject[] Parts => [podium, cardThumbnailRoot, cellBackgroundSprite, userNameLabel, stateBackgroundSprite];

    public virtual void SetUserInfo(VaskSyncMatchingUserInfo syncUserInfo, uint level, int displayOrder,
        Action<ItemElement>? onFinishLoadThumbnail = null)
    {
        // A copy of its own keeps UserId and UserName from following later changes to the caller's
        // object.
        this.syncUserInfo = syncUserInfo.Copy();
        userNameLabel.Text = syncUserInfo.userName;
        // The card is built for the first member and reused for later ones, who only set it up
        // anew.
        if (!cardThumbnail.Exists())
            cardThumbnail = RoomStage.AddCard(cardThumbnailRoot, "CardThumbnail");
        var (card, party) = (syncUserInfo.Leader, syncUserInfo.Party);
        cardThumbnail.Setup(card.situationId, card.characterId, party.lis);
        cardThumbnail.SetCardInfo(card.situationId, party.lsts);
        cardThumbnail.SetLevel(level);
        cardThumbnail.IsNew = false;
        cardThumbnail.LoadThumbnail(onFinishLoadThumbnail);
        cardThumbnail.DisableCollider();
        setupCellSprite(displayOrder);
    }

    /// <summary>
    /// Places count from 0 and images from 1: displayOrder 0 gives bg_user_1 and podium_1.
    /// </summary>
    protected void setupCellSprite(int displayOrder) =>
        (cellBackgroundSprite.ImageName, podium.ImageName) = (CELL_SPRITE_NAME_BASE + (displayOrder + 1), $"podium_{displayOrder + 1}");

    protected void setStateBackground(string backgroundSpriteName) => stateBackgroundSprite.ImageName = backgroundSpriteName;

    protected void setStateLabel(string label, Color labelColor) => (stateLabel.Text, stateLabel.Color) = (label, labelColor);

    /// <summary>A grey plate that blinks.</summary>
    protected virtual void playStateNotReadyAnimation(string labelText)
    {
        setStateBackground(USER_STATE_NG_SPRITE_NAME);
        setStateLabel(labelText, Palette.Ink);
        // Rewinding first lets a repeated call blink from the start instead of going on from the
        // middle.
        stateTweenAlpha.ResetToBeginning();
        stateTweenAlpha.PlayForward();
        setDisableStateReadyAnimation();
    }

    /// <summary>A green plate that pops.</summary>
    protected virtual void playStateReadyAnimation(string labelText)
    {
        setStateBackground(USER_STATE_OK_SPRITE_NAME);
        setStateLabel(labelText, Palette.Paper);
        // Without this the blinking would go on under the ready plate, as both use the same
        // sprite.
        stopStateNotReadyAnimation();
        stateTweenScale.ResetToBeginning();
        stateTweenScale.PlayForward();
    }

    /// <summary>
    /// Disabling alone would leave the plate at the transparency the blink had just reached, so the
    /// colour is set back to full white.
    /// </summary>
    protected void stopStateNotReadyAnimation() => (stateTweenAlpha.Enabled, stateBackgroundSprite.Color) = (false, Color.White);

    /// <summary>
    /// A pop starts at 1.5 times the size; if it is cut short, the plate would stay too large
    /// without the reset to one.
    /// </summary>
    protected void setDisableStateReadyAnimation() => (stateTweenScale.Enabled, stateBackgroundSprite.Object.Scale) = (false, Vector2.One);
}
