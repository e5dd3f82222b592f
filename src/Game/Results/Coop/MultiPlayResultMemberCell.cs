/*
 * Builds and fills one row that shows a member beside their score. Template assembles the scene
 * tree, SetupUserInfo fills it from a room slot, SetScoreLabel writes the number, and DisableCell
 * empties the row for reuse. The member half is a cell of its own, whose overrides also decide
 * whether the thanks button shows.
 */
using Lanelight.Client;
using Lanelight.MultiLive;

namespace Lanelight.Results;

/// <summary>A member and their score in one row.</summary>
public sealed class MultiPlayResultMemberCell : Component
{
    readonly SceneObject scoreRoot = Group("Score");
    readonly Label scoreLabel = Label("Number", Type.Heading.Sized(26)).ToTheLeft().Within(140);

    public required MultiPlayRoomMemberCell RoomMemberCell { get; init; }

    public ulong UserId { get; private set; }

    public static MultiPlayResultMemberCell Template(string name)
    {
        // The property has the base type but holds the derived cell, so Setup and SetupCellToEmpty
        // reach the overrides that switch btnThanks.
        var cell = new MultiPlayResultMemberCell { RoomMemberCell = MultiPlayResultRoomMemberCell.Template() };
        return Group(name, cell.RoomMemberCell, cell.scoreRoot.AddChild(cell.scoreLabel).At(256, 0)).Put(cell);
    }

    public void SetupUserInfo(ulong userId, string userName, uint situationId, uint characterId, uint level, VaskRoomMember slot)
    {
        var party = MultiPlayUtil.DeserializeRoomPlayerParty(slot.pij);
        (UserId, scoreRoot.Active) = (userId, true);
        // Init and Setup come before the thumbnail is touched, since Thumbnail is read below as
        // never null.
        RoomMemberCell.Init();
        RoomMemberCell.Setup(userId, userName, characterId, slot.idx, situationId, party.lis);
        var card = RoomMemberCell.Thumbnail!;
        card.SetThumbnailSize(ThumbnailBase.ThumbnailSizeType.S);
        card.SetCardInfo(situationId, party.lsts);
        card.SetLevel(level);
    }

    /// <summary>
    /// N0 groups the digits by the current culture, so 1234567 may read 1,234,567.
    /// </summary>
    public void SetScoreLabel(int score) => scoreLabel.Text = $"{score:N0}";

    /// <summary>
    /// SetupUserInfo shows scoreRoot again; UserId keeps its last value here.
    /// </summary>
    public void DisableCell()
    {
        RoomMemberCell.SetupCellToEmpty();
        scoreRoot.Active = false;
    }
}

/// <summary>A member's row with a button for thanks beside it, which the player's own row lacks. Its owner binds the button.</summary>
public sealed class MultiPlayResultRoomMemberCell : MultiPlayRoomMemberCell
{
    public VaskUIButton btnThanks { get; } = Button("Thanks", Look.Second, Word("result_thanks"), 160, 54).Hidden();

    public static MultiPlayResultRoomMemberCell Template()
    {
        var cell = new MultiPlayResultRoomMemberCell();
        cell.cellSprite.At(0, 0).Size = new(580, 84);
        cell.nameLabel.FontSize = 26;
        return Group("Member",
            cell.cellSprite,
            cell.thumbnailRoot.At(-216, 0).Sized(1.25f),
            cell.nameLabel.ToTheRight().Within(260).At(-162, 0),
            cell.btnThanks.At(386, 0)).Put(cell);
    }

    public override void Setup(ulong userId, string userName, uint characterId, int displayOrder, uint situationId, string illustStatus)
    {
        base.Setup(userId, userName, characterId, displayOrder, situationId, illustStatus);
        // With no UserInfo the right side is null, which differs from every id, so the button
        // shows.
        btnThanks.Object.Active = userId != UserDataManager.Instance.UserInfo?.userId;
    }

    public override void SetupCellToEmpty()
    {
        base.SetupCellToEmpty();
        btnThanks.Hidden();
    }
}
