/*
 * Draws one row of an event ranking and passes a tap on its info button up to the screen. Template
 * builds the row from the fields of a fresh cell and hangs that cell on it; the list then places
 * the row, and Setup fills it in the same step. Setup keeps the player's data, which
 * OnClickInfoButton later hands to the ranking screen above. The pictures of the degree and the
 * leader are made only in Setup, below empty groups that wait for them.
 */
using Lanelight.Cards;
using Lanelight.Protocol;
using static Lanelight.Frame.ThumbnailBase;

namespace Lanelight.Events;

/// <summary>One player of a ranking: place, leader, name, title and points, and the way to their profile.</summary>
public sealed class EventRankingCell : Component, ITemplate
{
    public const float Width = 1210, Height = 104;

    static readonly Color OwnRow = ColorUtility.GetColorWithHex(255, 254, 204, 255);

    readonly Sprite background = Picture("EventRankingCell", "tray", Width, Height);
    readonly Sprite medal = Picture("Medal", "round_normal", 62, 62).At(-540, 0);
    readonly Label place = Label("Place", Type.Page).Within(104).At(-540, 1);
    readonly SceneObject thumbnailParent = Group("Thumbnail").At(-430, 0).Sized(0.92f);
    readonly Label playerName = Label("Name", Type.Heading.Sized(24)).AsWritten().ToTheRight().Within(290).At(-368, 18);
    readonly Label comment = Label("Comment", Type.Caption.Sized(18)).AsWritten().ToTheRight().Within(360).At(-368, -18);
    readonly Label playerRank = Label("Rank", Type.Strong).At(50, -12);
    readonly SceneObject degreeParent = Group("Degree").At(226, 0).Sized(0.86f);
    readonly Label points = Label("Points", Type.Heading).ToTheLeft().Within(150).At(524, 0);

    readonly SceneObject objYou = Group("You",
        Picture("Plate", "leaning_small", 62, 26).Tinted(Palette.Pink),
        Label("Text", Type.Strong.Sized(16).In(Palette.Paper), Word("ranking_you")).Within(48)).At(-36, 18);

    /// <summary>
    /// Null until Setup, which AddRows calls as soon as the row is made, so that a tap finds its
    /// player.
    /// </summary>
    RankingUser data = null!;

    public static SceneObject Template()
    {
        var cell = new EventRankingCell();
        return cell.background.Object.AddChildren(
            cell.medal,
            cell.place,
            cell.thumbnailParent,
            cell.playerName,
            cell.objYou,
            cell.comment,
            Label("RankCaption", Type.Caption.Sized(14), Word("word_rank")).At(50, 14),
            cell.playerRank,
            cell.degreeParent,
            cell.points,
            RoundButton("Info", "thin_info").Calls(cell.OnClickInfoButton).At(566, 0)).Add(cell);
    }

    /// <summary>
    /// Meant for one call per row: the degree and the leader's card are added below their parents,
    /// and nothing here takes older ones away. The list makes new rows instead of refilling old
    /// ones.
    /// </summary>
    public void Setup(RankingUser row)
    {
        data = row;
        (place.Text, points.Text) = ($"{row.rank:#,##0}", $"{row.point:#,##0}");
        (playerName.Text, comment.Text, playerRank.Text) = (row.name ?? "", row.introduction ?? "", $"{row.rankLevel}");
        // The tray's own tint would make the yellow muddy.
        (objYou.Active, background.Color, background.ImageName) = row.ownFlg ? (true, OwnRow, "pill") : (false, Color.White, "tray");
        // Without an introduction the line below is empty, so name and plate move from 18 down to
        // the middle at 0.
        playerName.Object.Y = objYou.Y = comment.Text.Length > 0 ? 18 : 0;
        medal.Object.Active = row.rank <= 3;
        // Places from 4 on get the bronze blend too, but their medal is off, so it doesn't show.
        medal.Color = MedalColor(row.rank);
        if (row.degreeId != 0)
            PlayerResourceUtility.CreateDegreeImageBody(row.degreeId, degreeParent, ThumbnailSizeType.L).DisableCollider();
        ShowLeader(row);
    }

    /// <summary>Gold, silver and bronze.</summary>
    static Color MedalColor(uint place) =>
        place switch { 1 => Palette.Sun, 2 => Palette.Line, _ => Color.Blend(Palette.Coral, Palette.OldPaper, 0.5f) };

    /// <summary>
    /// The row must stand below a ranking screen, as the result of GetAbove is used without a
    /// check.
    /// </summary>
    public void OnClickInfoButton() => Object.GetAbove<ScreenLayerStoryEventRanking>()!.ShowProfile(data);

    /// <summary>A row that lacks its leader's card shows none.</summary>
    void ShowLeader(RankingUser row)
    {
        // A missing list, a missing deck and a leader who isn't in the list all end here, with the
        // thumbnail's group left empty.
        if (row.userSituationList?.FirstOrDefault(card => card.situationId == row.userDeck?.leader) is not { } leader)
            return;
        var thumbnail = ThumbnailFactory.Instantiate<CardThumbnail>(thumbnailParent, $"Situation:{leader.situationId}");
        thumbnail.ShowPlain(leader, ThumbnailSizeType.SM);
        thumbnail.IsShowLevel = true;
        thumbnail.SetLevel(leader.level);
    }
}
