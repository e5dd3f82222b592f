/*
 * Shows one member of a multiplayer room before the live, on top of the card and plate that its
 * base class provides. Init empties the cell, SetUserInfo fills it for a member and adds the
 * title, and SetPlayerState and the difficulty methods follow that member's choice. The cell
 * remembers the last state shown, so repeated updates don't restart the animation.
 */
using Lanelight.Client;

namespace Lanelight.MultiLive;

/// <summary>A member before the live: its title, whether it is ready, and then at which difficulty.</summary>
public sealed class DeckSelectUserCell : MultiPlayCardThumbnailUserCell
{
    const string EMPTY_CELL_SPRITE = "bg_user_empty";

    readonly Sprite difficultyRootSprite = Picture("Difficulty", "button_difficulty_easy_on").At(0, -24);
    readonly SceneObject degreeThumbnailRoot = Group("Title").At(0, RoomStage.PlateY - 16).Sized(0.72f);
    /// <summary>
    /// Null until a member with a known title has been shown.
    /// </summary>
    DegreeThumbnail? degreeThumbanil;

    /// <summary>None until a state has been shown.</summary>
    bool? isDecidedDifficulty;

    public static DeckSelectUserCell Template(string name)
    {
        var cell = new DeckSelectUserCell();
        return Group(name, [.. cell.Parts, cell.difficultyRootSprite, cell.degreeThumbnailRoot]).Put(cell);
    }

    /// <summary>Empties the cell.</summary>
    public void Init()
    {
        (syncUserInfo, isDecidedDifficulty, userNameLabel.Text) = (null, null, "");
        (cellBackgroundSprite.ImageName, podium.Color) = (EMPTY_CELL_SPRITE, Palette.Ink2);
        // There may be no card yet, when the cell is emptied before its first member.
        cardThumbnail?.HideThumbnail();
        cardThumbnailRoot.Active = stateBackgroundSprite.Object.Active = degreeThumbnailRoot.Active = false;
        DisableDifficulty();
    }

    public override void SetUserInfo(VaskSyncMatchingUserInfo syncUserInfo, uint level, int displayOrder,
        Action<ItemElement>? onFinishLoadThumbnail = null)
    {
        (cardThumbnailRoot.Active, stateBackgroundSprite.Object.Active, podium.Color) = (true, true, Color.White);
        base.SetUserInfo(syncUserInfo, level, displayOrder);
        // An id that isn't a number, or that the tables lack, ends here and leaves the title root
        // as it was, which is hidden after Init.
        if (!uint.TryParse(syncUserInfo.DegreeId, out var degreeId) || MasterDataManager.Instance.GetMasterDegree(degreeId) == null)
            return;
        degreeThumbnailRoot.Active = true;
        // The old title is destroyed first, or the two would lie on top of each other under the
        // same root.
        degreeThumbanil?.Object.Destroy();
        degreeThumbanil = PlayerResourceUtility.CreateDegreeImageBody(degreeId, degreeThumbnailRoot, ThumbnailBase.ThumbnailSizeType.M);
    }

    /// <summary>
    /// Does nothing while there is no title. The callbacks belong to the present thumbnail, so they
    /// have to be registered after SetUserInfo, and again when it has made a new one.
    /// </summary>
    public void RegisterOnClickDegreeEvent(Action<DegreeThumbnail> onClick, Action<DegreeThumbnail> onLongTap) =>
        degreeThumbanil?.RegisterClickCallback(onClick, onLongTap);

    /// <summary>The plate pops once when the member gets ready.</summary>
    public void SetPlayerState(bool isDecidedDifficulty)
    {
        // The stored null equals neither true nor false, so the first call after Init gets
        // through; a second true in a row stops here and the plate doesn't pop again.
        if (isDecidedDifficulty == this.isDecidedDifficulty)
            return;
        this.isDecidedDifficulty = isDecidedDifficulty;
        if (isDecidedDifficulty)
            playStateReadyAnimation(Word("multiPlay_userCell_selectedState"));
        else
            playStateNotReadyAnimation(Word("multiPlay_userCell_notSelectState"));
    }

    /// <summary>
    /// Turns the plate on as well as choosing its picture, since Init and DisableDifficulty leave
    /// it hidden.
    /// </summary>
    public void SetDifficultyLabel(DifficultyType difficulty) => (difficultyRootSprite.Object.Active, difficultyRootSprite.ImageName) =
        (true, MasterMusicUtil.GetDifficultySpriteName(MasterMusicUtil.ConvertToString(difficulty)));

    public void DisableDifficulty() => difficultyRootSprite.Object.Active = false;

    /// <summary>A dark plate that stands still: five that blink would draw the eye from the choice.</summary>
    protected override void playStateNotReadyAnimation(string labelText)
    {
        setStateBackground("label_round_black");
        setStateLabel(labelText, Palette.Paper);
        setDisableStateReadyAnimation();
    }
}
