/*
 * Shows one member's card, name, difficulty, score and judgement counts as a column. Template
 * builds the column, and MultiUserResultDetail then drives it: SetEnable(false) first, and for a
 * place with a member Setup, which enables the column and fills in who they are, then SetCellInfo
 * for the numbers. Identity comes from the local matching record, the numbers from the exchanged
 * result.
 */
using Lanelight.Cards;
using Lanelight.Client;
using Lanelight.Home;
using Lanelight.MultiLive;
using Lanelight.Protocol;
using static Lanelight.Results.ResultTemplates;

namespace Lanelight.Results;

/// <summary>One member's column among all members' results.</summary>
public sealed class MultiUserCellResultDetail : MultiPlayRoomMemberCell, ITemplate
{
    /// <summary>
    /// Offsets from the column's centre. Words start from -96 and counts stand at 96, which leaves
    /// 21 on each side of the ground, 234 wide.
    /// </summary>
    const float Edge = 96, CardY = 152, PlateY = 44;

    /// <summary>
    /// Grouped so that SetEnable can switch many parts at once.
    /// </summary>
    readonly SceneObject mainContents = Group("Main"), bottomContents = Group("Counts");
    readonly SceneObject youIcon = Tag("You", "result_you", 62).At(-76, 210);
    readonly SceneObject fullComboObject = PlayPicture("FullCombo", "PlayAtlas", "word_full_combo", 0.15f).At(0, -209);
    readonly Sprite difficultyImage;
    readonly Label difficultyLabel = Label("Text", Type.Strong.Sized(15).In(Palette.Paper)).Within(88);
    readonly Label scoreLabel = Digits("Score", 36).At(0, -20);
    readonly LabelNumber perfectCountLabelNumber = Count(), greatCountLabelNumber = Count(), goodCountLabelNumber = Count();
    readonly LabelNumber badCountLabelNumber = Count(), missCountLabelNumber = Count(), maxComboLabelNumber = Count();

    /// <summary>
    /// The plate wraps difficultyLabel, and a field initialiser cannot read another instance field,
    /// so it is made here, after the label exists.
    /// </summary>
    MultiUserCellResultDetail() => difficultyImage = ResultTemplates.DifficultyPlate(difficultyLabel).At(0, PlateY - 16);

    public static SceneObject Template()
    {
        var cell = new MultiUserCellResultDetail();
        return Group("UserCell",
            Picture("Ground", "box", 234, 460).Tinted(Palette.Line.WithAlpha(0.4f)),
            cell.thumbnailRoot.At(0, CardY).Sized(0.85f),
            cell.cellSprite.At(0, PlateY),
            cell.nameLabel.At(8, PlateY + 17),
            cell.mainContents.AddChildren(cell.difficultyImage, cell.scoreLabel, cell.youIcon),
            cell.bottomContents.AddChildren(
                Judged("perfect", cell.perfectCountLabelNumber, 0),
                Judged("great", cell.greatCountLabelNumber, 1),
                Judged("good", cell.goodCountLabelNumber, 2),
                Judged("bad", cell.badCountLabelNumber, 3),
                Judged("miss", cell.missCountLabelNumber, 4),
                Row("combo", Label("Word", Type.Strong.Sized(15).In(Palette.Ink2), Word("result_maxCombo")).ToTheRight().At(-Edge, 0),
                    cell.maxComboLabelNumber, 5),
                cell.fullComboObject)).Add(cell);
    }

    public void Setup(LocalMatchingDataMember member, int displayOrder)
    {
        Init();
        // Undoes the disabled state in which the owner leaves each new cell.
        SetEnable(true);
        // This is the inherited six-argument overload. A leader without master data is passed as
        // character 0, and a missing name as empty text.
        Setup(member.userId, member.userName ?? "", DeckUtility.GetMasterSituationData(member.leaderSituationId)?.characterId ?? 0,
            displayOrder, member.leaderSituationId, member.leaderIllustStatus ?? "");
        setDefaultUserNameColor();
        Thumbnail!.SetCardInfo(member.leaderSituationId, member.leaderSpecialTrainingStatus);
        Thumbnail.SetLevel(member.leaderSituationLevel);
        ResultTemplates.ShowDifficulty(difficultyImage, difficultyLabel, MusicUtility.ConvertStringToDifficulty(member.musicDifficulty ?? ""));
        youIcon.Active = member.userId == UserDataManager.Instance.UserInfo!.userId;
    }

    public void SetCellInfo(MultiPlayResultUserInfo member)
    {
        var result = member.ResultData;
        perfectCountLabelNumber.SetNumber(result.PerfectCount);
        greatCountLabelNumber.SetNumber(result.GreatCount);
        goodCountLabelNumber.SetNumber(result.GoodCount);
        badCountLabelNumber.SetNumber(result.BadCount);
        missCountLabelNumber.SetNumber(result.MissCount);
        maxComboLabelNumber.SetNumber(result.MaxCombo);
        StringUtility.SetLabelNumberZeroFill(scoreLabel, $"{result.Score}", 8, ColorUtility.StringColorType.Pink);
        // A result still at its zeros gives no mark, because IsFullCombo needs a combo above 0 and
        // not merely 0 of 0.
        fullComboObject.Active = member.IsFullCombo;
    }

    /// <summary>
    /// Enabling only makes the parts visible; Setup must fill them. The ground is not switched, so
    /// an empty place still shows its box.
    /// </summary>
    public void SetEnable(bool isEnabled)
    {
        thumbnailRoot.Active = mainContents.Active = bottomContents.Active = nameLabel.Object.Active = isEnabled;
        if (!isEnabled)
            SetupCellToEmpty();
    }

    static LabelNumber Count()
    {
        var count = Number("Count", Type.Strong.Sized(19)).At(Edge, 0);
        count.Label.ToTheLeft();
        return count;
    }

    /// <summary>
    /// The judgement also forms the sprite's name, as in judge_perfect, so it must match a picture
    /// in PlayAtlas.
    /// </summary>
    static SceneObject Judged(string judgement, LabelNumber count, int row) =>
        Row(judgement, PlayPicture("Word", "PlayAtlas", $"judge_{judgement}", 0.36f).At(46 - Edge, 0), count, row);

    /// <summary>
    /// Rows go down in steps of 25: row 0 lies at -58 and row 5 at -183, just above the full combo
    /// mark at -209.
    /// </summary>
    static SceneObject Row(string name, SceneObject word, LabelNumber count, int row) => Group(name, word, count).At(0, -58 - 25 * row);
}
