using Lanelight.Cards;

namespace Lanelight.MultiLive;

/// <summary>A member's place on the screens that only show who is there: leader card, podium and name.</summary>
public abstract class MultiPlayRoomMemberCell : Component
{
    const string EMPTY_CELL_SPRITE_NAME = "bg_user_empty", CELL_SPRITE_NAME = "bg_user_";

    protected readonly Sprite podium = RoomStage.Podium();
    protected readonly Sprite thumbnailEmpty = Picture("NoCard", "glow", 170, 170).Tinted(Palette.Paper.WithAlpha(0.15f))
        .At(0, RoomStage.CardY);
    protected readonly SceneObject thumbnailRoot = RoomStage.CardRoot();
    protected readonly Sprite cellSprite = RoomStage.NamePlate();
    protected readonly Label nameLabel = RoomStage.NameLabel();

    public ulong UserId { get; private set; }

    public string UserName { get; private set; } = "";

    /// <summary>There after <see cref="Init"/>. Its frame and level are the caller's to set.</summary>
    public CardThumbnail? Thumbnail { get; private set; }

    public bool IsShow { get => Object.Active; set => Object.Active = value; }

    /// <summary>A cell that is a row has no podium, and room for a small square card only.</summary>
    bool IsOnPodium => podium.Object.Parent != null;

    /// <summary>For the template of a derived cell, from back to front.</summary>
    protected SceneObject[] Parts => [podium, thumbnailEmpty, thumbnailRoot, cellSprite, nameLabel];

    public virtual void Init() => Thumbnail ??= IsOnPodium
        ? RoomStage.AddCard(thumbnailRoot, "Thumbnail")
        : ThumbnailFactory.Instantiate<CardThumbnail>(thumbnailRoot, "Thumbnail");

    public virtual void SetupCellToEmpty()
    {
        (UserId, UserName, nameLabel.Text) = (0, "", "");
        Thumbnail?.Object.Active = false;
        thumbnailEmpty.Object.Active = true;
        cellSprite.ImageName = EMPTY_CELL_SPRITE_NAME;
        podium.Color = Palette.Ink2;
    }

    public virtual void Setup(ulong userId, string userName, uint characterId, int displayOrder, uint situationId, string illustStatus)
    {
        (UserId, UserName, nameLabel.Text) = (userId, userName, userName);
        if (Thumbnail is { } card)
        {
            card.Object.Active = true;
            card.Setup(situationId, characterId, illustStatus);
            card.LoadThumbnail();
            card.DisableCollider();
        }
        thumbnailEmpty.Object.Active = false;
        SetupCellSprite(displayOrder);
        nameLabel.Color = ColorUtility.GetPlayerColor(displayOrder);
    }

    /// <summary>The whole set-up from a member's snapshot, with the card's frame and level.</summary>
    public void Setup(VaskSyncMatchingUserInfo member, int displayOrder)
    {
        Setup(member.NumericalUserId, member.userName, member.Leader.characterId, displayOrder, member.Leader.situationId,
            member.Party.lis);
        Thumbnail?.SetCardInfo(member.Leader.situationId, member.Party.lsts);
        Thumbnail?.SetLevel(member.LeaderLevel);
    }

    public void SetupCellSprite(int displayOrder) => (cellSprite.ImageName, podium.ImageName, podium.Color) =
        (CELL_SPRITE_NAME + (displayOrder + 1), $"podium_{displayOrder + 1}", Color.White);

    protected void setDefaultUserNameColor() => nameLabel.Color = ColorUtility.GetVaskBlack();
}
