/*
 * Builds the profile card: the leader's portrait on the left, a column of plates on the right.
 * Template creates the component first, because the parts place its labels and store its picture
 * loader, and adds it to the finished group at the end. The player's own card gets inputs with a
 * ProfileTextEditor, a button for the title, the total and the band ranks; another player's card
 * gets plain labels.
 */
using System.Numerics;
using Lanelight.Content;
using Lanelight.Story;

namespace Lanelight.Home;

partial class UserProfileController
{
    const float Top = 279, PortraitWidth = 420, PortraitHeight = 630, Wide = 850, FieldWidth = 500;
    const float CaptionX = -250, ValueX = -116;

    /// <summary>Another player's card has no band ranks, so who they are takes more room.</summary>
    public static SceneObject Template(ProfileType type)
    {
        var isOwn = type == ProfileType.Own;
        var card = new UserProfileController();
        // The heights are matched to the portrait's 630: 236 + 226 + 136 = 598 leaves 32 for two
        // gaps, and 374 + 240 = 614 leaves 16 for one. A plate that grows needs another to shrink.
        SceneObject[] plates = isOwn
            ? [card.Identity(236, isOwn), card.Deck(226, isOwn), BandRanks(136)]
            : [card.Identity(374, isOwn), card.Deck(240, isOwn)];
        // Portrait and column share this middle: 279 - 315 = -36.
        const float Middle = Top - PortraitHeight / 2;
        return Group(nameof(UserProfileController), card.Portrait().At(-433, Middle), Column(plates).At(218, Middle)).Add(card);
    }

    SceneObject Portrait()
    {
        var picture = Group("Leader").At(0, -22).Add(new Image { Width = 570, Height = 600 });
        situationPortrait = picture.Put(new UITextureLoader { AdjustTextureSize = false, DoCache = false });
        // The view is 396 by 606, narrower than the picture's 570, so the panel below cuts off the
        // sides.
        var size = new Vector2(PortraitWidth - 24, PortraitHeight - 24);
        var view = Group("View",
            Fill("Ground", Palette.Chosen, size.X, size.Y),
            rays.At(0, 60),
            picture).Add(new Panel { Clips = true, ClipSize = size });
        // The frame is 12 larger than the view each way and stands outside it, so the clipping
        // doesn't touch it.
        var frame = Picture("Frame", "cover_frame", size.X + 12, size.Y + 12).Object.Add(new Panel());
        var name = Group("LeaderName", Picture("Plate", "leaning", PortraitWidth - 68, 52).Tinted(Palette.Violet), leaderName)
            .Add(new Panel()).At(0, 52 - PortraitHeight / 2);
        return Plate("Portrait", PortraitWidth, PortraitHeight).Object.AddChildren(view, frame, name);
    }

    SceneObject Identity(float height, bool isOwn)
    {
        // Three rows lie at step, 0 and -step: about 67 apart on the own card, about 113 on
        // another player's.
        var step = (height - 36) / 3;
        var plate = Plate("Identity", Wide, height).Object.AddChildren(
            RankMedal(rankLabel).Sized(isOwn ? 1.4f : 1.6f).At(-340, 0),
            Caption("profile_name").At(CaptionX, step),
            Caption("profile_comment").At(CaptionX, 0),
            Caption("word_degree").At(CaptionX, -step),
            degreeThumbRoot.At(ValueX + DegreeThumbnail.Width / 2, -step));
        // Another player's card ends here, without inputs or an editor, so nothing on it can be
        // submitted.
        if (!isOwn)
            return plate.AddChildren(nameLabel.At(ValueX, step), commentLabel.At(ValueX, 0));

        // The input is placed by its middle: -116 + 250 = 134 puts its left edge at ValueX, where
        // the plain labels begin.
        var name = WrittenText.CountedField("Name", FieldWidth, Protocol.GameDefine.USER_NAME_LENGTH).At(ValueX + FieldWidth / 2, step);
        var comment = WrittenText.CountedField("Comment", FieldWidth, Protocol.GameDefine.USER_INTRODUCTION_LENGTH)
            .At(ValueX + FieldWidth / 2, 0);
        var degreeEditButton = Button("ChangeTitle", Look.Second, Word("profile_changeTitle"), 170, SmallButtonHeight);
        // The button is 170 wide, so taking off 85 lines its right edge up with that of the
        // inputs, at 384.
        return plate.AddChildren(name, comment, degreeEditButton.Calls(OnClickEditDegreeButton).At(ValueX + FieldWidth - 85, -step))
            .Add(new ProfileTextEditor { nameInput = name, commentInput = comment });
    }

    SceneObject Deck(float height, bool isOwn)
    {
        var headingY = height / 2 - 32;
        var plate = Plate("Deck", Wide, height).Object.AddChildren(
            Label("Heading", Type.Strong, Word("profile_mainBand")).ToTheRight().At(32 - Wide / 2, headingY),
            memberThumbnailController.At(0, -26));
        // The total belongs to the own card only; another player's deck shows just the members.
        return isOwn ? plate.AddChildren(Caption("profile_total").At(210, headingY), totalStatusLabel.At(Wide / 2 - 32, headingY)) : plate;
    }

    /// <summary>
    /// Index 2 is the middle, so five bands stand centred, from two steps left to two steps right.
    /// </summary>
    static SceneObject BandRanks(float height) => Plate("BandRanks", Wide, height).Object.AddChildren(
        [.. UnreadChapters.BandIds.Select((band, index) => BandRank(band).At((index - 2) * MemberStep, 0))]);

    static SceneObject BandRank(uint band)
    {
        var logo = Group("Logo").At(0, 18).Sized(0.3f).Add(new Image())
            .Add(new UITextureLoader { onStartLoadAsset = new(AssetBundleNames.GetBandLogoBundleName(band), "logoL") });
        // The rank label starts without a text and is kept in no field, so the names of the group
        // and the label are what identifies it.
        return Group($"Band{band}", logo, Label("Rank", Type.Strong).At(0, -40));
    }

    static Label Caption(string textKey) => Label("Caption", Type.Row.In(Palette.Ink2), Word(textKey)).ToTheRight();
}
